/*
 * Plays the reward effect over whatever is on screen: icons fly from a stage point to the badge of
 * their item, and that badge counts up to the new amount. `playAction` is the way in. It picks a
 * target and a counting routine by item id, fades the view in, sends the icons off and starts the
 * count. The labels and the progress bar double as memory, since each count starts from what they
 * show. Amounts and levels are read from the managers when a count starts, so the item has to be
 * credited before the call.
 */
import type { Image, Label, Node2D } from '../../../engine/2d';
import {
  Const,
  CustomTween,
  isSeen,
  Layout,
  loadImg,
  mgrCfg,
  mgrSound,
  type QZProgressBar,
  random,
  type ScaleButton,
  widget,
} from '../../../script/qzframework';
import { DialogBase, mgrDirector, type Point, stagePointOf } from '../../../script/qzframework/view';
import { showRoleLevel } from '../../widgets/roleLevelBadge';
import { mgrPlayer } from '../mgrPlayer';
import { mgrRole } from '../mgrRole';
import { addIcon, scaled } from './motion';

const MOST_ICONS = 7;
const ICON_SIZE = 30;
const ICON_Z = 1000;
/**
 * Shared by the icons' flight and the badges' fade-in, so a counter starts to move just as the
 * icons arrive.
 */
const FLY_MS = 800;
const LANDED_MS = 100;
const COUNT_MS = 300;
const LEAVE_MS = 300;
const SIDEWAYS = 500;
const SOUND_MONEY = 109;
const LEVEL = 'CC_buttonLevel';
/** The badge's height where the scene shows none. */
const LEVEL_Y = 255;

/**
 * A level without a row counts as 0, which makes the label read "0/0" instead of failing.
 */
const upgradeExpOf = (level: number) => mgrCfg.get_from_role_level_db(level, 'upgradeExp') ?? 0;

/**
 * Flies what the player has got to where it is counted, and counts it. Made once at the start, hidden between uses.
 * Its counters begin to count at what they showed last.
 */
export class vItemGotEffectDialog extends DialogBase {
  override sourceName = 'dialog/vItemGotEffectDialog';
  override exportNodeNames = [
    'CC_spriteBg',
    'CC_boxTop',
    'CC_buttonGold',
    'CC_imageGoldIcon',
    'CC_labelGoldCount',
    'CC_imageDiamond',
    'CC_imageDiamondIcon',
    'CC_labelDiamondCount',
    'CC_boxEffect',
    'CC_spriteBottom',
    'CC_buttonSynthetise',
    LEVEL,
    'CC_progressBarLevel',
    'CC_labelLevel',
    'CC_labelExp',
  ];
  boxTop!: Node2D;
  buttonGold!: ScaleButton;
  imageGoldIcon!: Image;
  labelGoldCount!: Label;
  imageDiamond!: Node2D;
  imageDiamondIcon!: Image;
  labelDiamondCount!: Label;
  boxEffect!: Node2D;
  spriteBottom!: Node2D;
  buttonSynthetise!: ScaleButton;
  buttonLevel!: ScaleButton;
  progressBarLevel!: QZProgressBar;
  labelLevel!: Label;
  labelExp!: Label;

  override onOpened(): void {
    this.buildUI();
    this.widget();
    this.fillData();
  }

  private buildUI(): void {
    // It only shows: what lies below stays in the player's hands.
    this.touchEnabled = false;
    const { buttonGold, imageDiamond, buttonLevel, buttonSynthetise } = this;
    // All four badges start invisible; a flight raises the alpha of its own badge alone, so the
    // others stay unseen while the view is up.
    for (const node of [buttonGold.__node, imageDiamond, buttonLevel.__node, buttonSynthetise.__node])
      node.alpha = 0;
    loadImg(this.imageGoldIcon, mgrCfg.get_from_item_template_db(Const.ITEM_ID_GOLD)?.icon);
    loadImg(this.imageDiamondIcon, mgrCfg.get_from_item_template_db(Const.ITEM_ID_DIAMONDS)?.icon);
  }

  private fillData(): void {
    this.labelGoldCount.text = String(mgrPlayer.getItemAmount(Const.ITEM_ID_GOLD));
    this.labelDiamondCount.text = String(mgrPlayer.getItemAmount(Const.ITEM_ID_DIAMONDS));
    showRoleLevel(this);
    this.showExp(mgrRole.levelProgress);
  }

  private showExp(progress: number): void {
    const upgradeExp = upgradeExpOf(mgrRole.level);
    this.progressBarLevel.progress = progress;
    // Rounded down, so a part of a point is not shown: 0.25 of 130 reads "32/130".
    this.labelExp.text = `${Math.floor(upgradeExp * progress)}/${upgradeExp}`;
  }

  private widget(): void {
    widget(0.5, 0.5, this);
    // Also the starting point of the fade: `fade` calls this method before each flight, and its
    // tween then rises from 0.
    this.nodeResource!.alpha = 0;
    Layout.widget(0.5, mgrDirector.height, this.spriteBottom, { x: 0.5, y: 1 });
    Layout.widget(0.5, 20, this.boxTop, { x: 0.5, y: 0 });
    this.placeLevel();
  }

  /** On the badge of the scene: she has one level, and its ring fills where it always stands. */
  private placeLevel(): void {
    const badge = this.buttonLevel.__node;
    // The fallback place comes first and stands if the scene shows no badge of that name.
    Layout.widget(0, LEVEL_Y, badge);
    const nodes = this.getAllChildList(mgrDirector.Layer2DScene);
    const shown = nodes.find((node) => node.name === LEVEL && isSeen(node));
    if (!shown) return;
    const { x, y } = badge.parent!.stageToLocal({ ...stagePointOf(shown) });
    // `pos` sets the corner, so half the size is taken off to centre the badge on the point found:
    // 400 with a width of 120 gives x 340.
    badge.pos(x - badge.width / 2, y - badge.height / 2);
  }

  /** `wPos` is the stage point where the item was shown. Items without a counter here are not shown. */
  playAction(itemId: number, amount: number, wPos: Point): void {
    // A call that comes before the nodes are loaded is dropped, not kept for later.
    if (!this.bResLoaded) return;
    const count = this.counterOf(itemId);
    if (!count) return;
    // Has to run before the icons are made: it puts the badges in place, and `flyIcon` measures
    // its target there.
    this.fade();
    const isMoney = itemId === Const.ITEM_ID_GOLD || itemId === Const.ITEM_ID_DIAMONDS;
    if (isMoney) mgrSound.play(SOUND_MONEY);
    // One icon for each unit up to seven: an amount of 3 sends 3, an amount of 5000 sends 7. With
    // 0 none fly, but the counter still runs.
    for (let i = 0; i < Math.min(amount, MOST_ICONS); i++) this.flyIcon(itemId, wPos, count.node);
    count.run();
  }

  private counterOf(itemId: number): { node: Node2D; run: () => void } | undefined {
    const { buttonGold, imageDiamond, buttonLevel, buttonSynthetise } = this;
    switch (itemId) {
      case Const.ITEM_ID_GOLD:
        return this.moneyCounter(itemId, buttonGold.__node, this.labelGoldCount);
      case Const.ITEM_ID_DIAMONDS:
        return this.moneyCounter(itemId, imageDiamond, this.labelDiamondCount);
      case Const.ITEM_ID_INTERACTION_EXP:
        return { node: buttonLevel.__node, run: () => this.countExp() };
      case Const.ITEM_ID_SYNTHETISE_MAT:
        return { node: buttonSynthetise.__node, run: () => this.hopSynthetise() };
      default:
        return undefined;
    }
  }

  /** A newer flight drops the end of the older one, so the view stays up until the last has ended. */
  private fade(): void {
    this.widget();
    this.showTop();
    this.visible = true;
    CustomTween.to(this.nodeResource!, { alpha: 1 }, 400)
      .delayTime(500)
      .to({ alpha: 0 }, 400)
      .callback(() => {
        this.clearFrontScene();
        for (const icon of [...this.boxEffect.children]) icon.destroy();
        this.visible = false;
      })
      .start();
  }

  private flyIcon(itemId: number, wPos: Point, target: Node2D): void {
    const icon = addIcon(this.boxEffect, mgrCfg.get_from_item_template_db(itemId, 'icon'), ICON_SIZE, wPos);
    icon.zOrder = ICON_Z;
    const start = { x: icon.x, y: icon.y };
    this.add3DEffectAtFront(itemId === Const.ITEM_ID_GOLD ? 'eff_ui_jinbi_loop' : 'eff_ui_star_trail', icon);
    const end = target.localToStage({ x: target.width / 2, y: target.height / 2 });
    // Converts `end` in place; the result is not used, and the curve below reads the changed
    // object.
    this.boxEffect.stageToLocal(end);
    // The bend lies level with the start and up to 500 to either side, so icons from one point
    // spread out before they meet at the badge.
    const control = { x: start.x + random(-SIDEWAYS, SIDEWAYS), y: start.y };
    CustomTween.bezierCurveMotion(start, control, end, icon, FLY_MS)
      .delayTime(LANDED_MS)
      .callback(() => icon.destroy())
      .start();
  }

  // ---- counters

  private moneyCounter(itemId: number, node: Node2D, label: Label) {
    const show = (value: number) => {
      label.text = String(Math.floor(value));
    };
    // The label is read back as a number, so its text has to stay plain digits; a shortened form
    // such as "1.2K" would become NaN. While the badge fades in, the old amount stays on show.
    const run = () => {
      CustomTween.to(node, { alpha: 1 }, FLY_MS)
        .actionFloat(Number(label.text), mgrPlayer.getItemAmount(itemId), COUNT_MS, show)
        .to({ alpha: 0 }, LEAVE_MS)
        .start();
    };
    return { node, run };
  }

  private countExp(): void {
    // A copy, so dialogs that open or close during the count do not change what is handed on at
    // its end.
    const openBefore = [...DialogBase.ShowingDialog];
    const from = { level: Number(this.labelLevel.text), progress: this.progressBarLevel.progress };
    const to = { level: mgrRole.level, progress: mgrRole.levelProgress };
    const show = (progress: number) => {
      // The share of the way covered; the 0.001 keeps the division from being 0/0 when the
      // progress has not changed. From level 3 at 0.8 to level 4 at 0.2 the bar runs backwards,
      // and the share still climbs from 0 to about 1.
      const share = (progress - from.progress) / (to.progress - from.progress + 0.001);
      this.labelLevel.text = String(Math.floor(from.level * (1 - share) + to.level * share));
      this.showExp(progress);
    };
    CustomTween.to(this.buttonLevel.__node, { alpha: 1 }, FLY_MS)
      .actionFloat(from.progress, to.progress, COUNT_MS, show)
      .callback(() => {
        // The 0.001 can leave the share just below 1, and rounding down would then keep the old
        // level, so the exact one is written at the end.
        this.labelLevel.text = String(to.level);
      })
      .to({ alpha: 0 }, LEAVE_MS)
      .callback(() => mgrRole.upgradeLevelWhenFree(openBefore))
      .start();
  }

  private hopSynthetise(): void {
    // Nothing is counted here, so the button hops once the icons have arrived.
    CustomTween.to(this.buttonSynthetise.__node, { alpha: 1 }, FLY_MS)
      .to(scaled(0.8), 150)
      .to(scaled(1), 150)
      .to({ alpha: 0 }, LEAVE_MS)
      .start();
  }
}
