/*
 * Celebrates a newly merged dance action with an icon that leaps from its tile to the middle of
 * the show and back again. On opening, the dialog fills in the action's data, asks by message
 * where the tile is, and starts the leap. Landing unfolds background, title, light and button; the
 * button then runs the same way in reverse. Each stage is started by the end of the one before,
 * and the last one reports the place and closes the dialog.
 */
import type { Image, Label, Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import {
  CustomTween,
  loadImg,
  MODEL_ID,
  mgrCfg,
  mgrSound,
  type ScaleButton,
} from '../../../script/qzframework';
import { DialogBase, mgrGuide, nodeNames, type Point, stagePointOf } from '../../../script/qzframework/view';
import { mgrMerge } from '../mgrMerge';

const LAND_SOUND = 103;
const LEAP_MS = 500;
const FADE_MS = 500;
const FOLD_MS = 250;
const BUTTON_MS = 300;
const TURN_MS = 10000;
const SHOWN_SCALE = 1.2;
/** The icon leaves its tile, and comes back to it, as large as the tile. */
const TILE_SCALE = 0.7;

interface ActionContext {
  /** Place of the board where it stands. */
  index: number;
  danceActionId: number;
}

/** Presents a dance action that was merged for the first time: it leaps out of its tile, and back into it. */
export class vDanceActionUnlockDialog extends DialogBase<ActionContext> {
  override sourceName = 'dialog/vDanceActionUnlockDialog';
  override exportNodeNames = nodeNames(`
    CC_spriteLight CC_spriteBg CC_spriteTitle CC_spriteIconBg CC_imageIcon CC_spriteLevelTip CC_labelLevel
    CC_labelName CC_buttonGet
  `);
  spriteLight!: Node2D;
  spriteBg!: Node2D;
  spriteTitle!: Node2D;
  spriteIconBg!: Image;
  imageIcon!: Image;
  labelLevel!: Label;
  labelName!: Label;
  buttonGet!: ScaleButton;
  /** Of the tile, on the stage. */
  private tilePlace: Point = { x: 0, y: 0 };
  /**
   * Set by the first fadeOut and not reset, so further clicks can't start a second way back or
   * close the dialog twice.
   */
  private bFadingOut = false;

  override onOpened(): void {
    const { index, danceActionId } = this.context;
    const action = mgrCfg.get_from_dance_action_db(danceActionId);
    loadImg(this.imageIcon, action?.icon);
    loadImg(this.spriteIconBg, action?.bgIcon);
    this.labelName.text = action?.name ?? '';
    this.labelLevel.text = String(mgrMerge.getLevelByPartId(danceActionId) ?? '');
    this.add3DEffectAtFront(MODEL_ID.effect.eff_ui_gongxihuode_loop, this.spriteIconBg);
    this.buttonGet.fOnClick = () => {
      this.sendMsg('MSG_GUIDE_EVENT', { id: 'vDanceActionUnlockDialog.clickButtonSure' });
      this.fadeOut();
    };
    // Title, light, background and button stay unseen until the icon has landed and unfold brings
    // them in.
    this.spriteTitle.alpha = 0;
    this.spriteLight.alpha = 0;
    this.spriteBg.scaleY = 0;
    this.buttonGet.__node.visible = false;
    const callback = (place: Point) => {
      this.tilePlace = place;
    };
    // The answer has to come before sendMsg returns, because leapIn reads tilePlace right after
    // it. Without an answer the icon would start from (0, 0) of the stage.
    this.sendMsg('MSG_GET_SYNTHETISE_ITEM_POSITION', { index, callback });
    this.leapIn();
  }

  private leapIn(): void {
    const icon = this.spriteIconBg;
    // Measured before the icon is moved onto the tile, or the leap would end where it begins.
    const home = stagePointOf(icon);
    // The icon's position is set in its parent's coordinates, while tilePlace is on the stage. The
    // leaps themselves are given stage points.
    const start = icon.parent!.stageToLocal({ ...this.tilePlace });
    icon.pos(start.x, start.y).scale(TILE_SCALE);
    CustomTween.jumpTo(icon, home, SHOWN_SCALE, LEAP_MS, () => this.unfold());
  }

  private unfold(): void {
    mgrSound.play(LAND_SOUND);
    CustomTween.to(this.spriteLight, { alpha: 1 }, FADE_MS)
      .callback(() => CustomTween.rotateForever(this.spriteLight, TURN_MS))
      .start();
    CustomTween.to(this.spriteTitle, { alpha: 1 }, FADE_MS).start();
    const button = this.buttonGet.__node;
    CustomTween.to(this.spriteBg, { scaleY: 1 }, FOLD_MS)
      .callback(() => {
        button.visible = true;
        button.scale(0.1);
        // The button pops up from a tenth of its size, and the guide learns of it only once it has
        // its full size.
        CustomTween.to(button, { scaleX: 1, scaleY: 1 }, BUTTON_MS, Ease.backOut)
          .callback(() => mgrGuide.registerGuideNode('vDanceActionUnlockDialog.buttonSure', button))
          .start();
      })
      .start();
  }

  private fadeOut(): void {
    if (this.bFadingOut) return;
    this.bFadingOut = true;
    this.buttonGet.__node.visible = false;
    for (const node of [this.spriteTitle, this.spriteLight, this.__dialogMask!])
      CustomTween.to(node, { alpha: 0 }, FADE_MS).start();
    // The function end is declared further down, which works because leapBack runs only after the
    // background has folded.
    const leapBack = () => CustomTween.jumpTo(this.spriteIconBg, this.tilePlace, TILE_SCALE, LEAP_MS, end);
    const end = () => {
      // The icon is back on its tile by now, and the index tells listeners which place that is.
      this.sendMsg('MSG_SYNTHETISE_ITEM_BACK', { index: this.context.index });
      this.closeDialog(true);
    };
    // Folding takes 250 ms and the leap 500, so the dialog closes about 750 ms after the click.
    // The fades above take 500 ms and are over by then.
    CustomTween.to(this.spriteBg, { scaleY: 0 }, FOLD_MS).callback(leapBack).start();
  }
}
