/*
 * Places the room's controls out of sight and moves them in and out on request. Round buttons pop
 * by scale, while the back button, the top bar and the main node slide between a remembered home
 * and a place beyond it. `placeButtons` and `addBars` have to run before any slide, because they
 * record those homes. Touch is switched off as soon as a control starts to leave and on again when
 * it comes back.
 */
import type { Label, Node2D } from '../../engine/2d';
import { Ease } from '../../engine/core';
import { QZPROGRESSBAR_STYLE, type QZProgressBar } from '../../script/qzframework/component/QZProgressBar';
import type { ScaleButton } from '../../script/qzframework/component/ScaleButton';
import { Const } from '../../script/qzframework/const';
import { CustomTween } from '../../script/qzframework/customTween';
import { Layout } from '../../script/qzframework/layout';
import { mgrLoader } from '../../script/qzframework/mgrLoader';
import { mgrDirector } from '../../script/qzframework/view/mgrDirector';
import { vTopBar } from '../../script/qzframework/view/vTopBar';
import { mgrRole } from '../economy/mgrRole';
import { mgrEating } from './mgrEating';
import { mgrWork } from './mgrWork';
import { onTouchPotionButton, type PotionButton, showPotionCount } from './potionButton';
import { RoomStage } from './roomStage';
import { vInteractionMainNode } from './vInteractionMainNode';

/**
 * `y` grows downwards, so lifts are passed as negative distances and drops as positive ones.
 */
const TOP_LIFT = 200;
const FOOT_DROP = 200;
const FOOT_START = 300;
const SLIDE_IN = 500;
const SLIDE_OUT = 300;
const POP_IN = 300;
const POP_OUT = 200;
const SMALL = 0.1;
const CORNER = { x: 6, y: 12 };
const TOP_BAR_Y = 20;

/**
 * Names are parted by any white space and get the prefix `CC_`; the fields below bear the same
 * names without it.
 */
export const NODE_NAMES = `
  buttonBack buttonLevel progressBarLevel labelLevel
  buttonEatingPotion spriteEatingPotionCountBg labelEatingPotionCount buttonEatingShop
  buttonDanceChallengeEating buttonDanceEditorEating buttonReplacementEating
  buttonWorkPotion spriteWorkPotionCountBg labelWorkPotionCount
  buttonDanceChallengeWork buttonDanceEditorWork buttonReplacementWork
  spriteJumpOtherGame boxGuidemonster
`
  .trim()
  .split(/\s+/)
  .map((name) => `CC_${name}`);

/** The room's buttons and bars, and how they come and go. Of a control's movements the last one asked for wins. */
export abstract class RoomButtons extends RoomStage {
  override exportNodeNames = NODE_NAMES;
  buttonBack!: ScaleButton;
  buttonLevel!: ScaleButton;
  progressBarLevel!: QZProgressBar;
  labelLevel!: Label;
  buttonEatingPotion!: ScaleButton;
  spriteEatingPotionCountBg!: Node2D;
  labelEatingPotionCount!: Label;
  buttonEatingShop!: ScaleButton;
  buttonDanceChallengeEating!: ScaleButton;
  buttonDanceEditorEating!: ScaleButton;
  buttonReplacementEating!: ScaleButton;
  buttonWorkPotion!: ScaleButton;
  spriteWorkPotionCountBg!: Node2D;
  labelWorkPotionCount!: Label;
  buttonDanceChallengeWork!: ScaleButton;
  buttonDanceEditorWork!: ScaleButton;
  buttonReplacementWork!: ScaleButton;
  spriteJumpOtherGame!: Node2D;
  /** What the tutorial points at when it means something in the 3D room. */
  boxGuidemonster!: Node2D;

  topBar!: vTopBar;
  /**
   * Like `topBar`, it exists only after `addBars`.
   */
  mainNode!: vInteractionMainNode;
  /** Where what slides belongs. */
  private readonly homes = new Map<Node2D, number>();

  protected placeButtons(): void {
    const back = this.buttonBack.__node;
    // Layout comes first: `hideAway` takes the `y` it finds as the home.
    Layout.widget(CORNER.x, CORNER.y, back);
    this.hideAway(back, -TOP_LIFT);
    // These never slide, so they need no home; being invisible is enough until `popIn`.
    for (const { __node } of [...this.eatingButtons, ...this.workButtons, this.buttonLevel])
      __node.visible = false;
    this.bindPotions();
  }

  protected addBars(): void {
    const root = this.nodeResource!;
    this.topBar = root.addChild(new vTopBar());
    Layout.widget(0.5, TOP_BAR_Y, this.topBar, { x: 0.5, y: 0 });
    this.hideAway(this.topBar, -TOP_LIFT);
    this.mainNode = root.addChild(new vInteractionMainNode({ tagIndex: this.context.tagIndex }));
    this.mainNode.zOrder = 1000;
    Layout.widget(0.5, mgrDirector.height, this.mainNode, { x: 0.5, y: 1 });
    // It waits 300 below its home at first but later leaves by only 200. Both work, as `slideIn`
    // heads for the home and not by a distance.
    this.hideAway(this.mainNode, FOOT_START);
  }

  protected showLevel(): void {
    const { labelLevel, progressBarLevel } = this;
    mgrLoader.loadFont('level', labelLevel);
    // Level and progress are read once, so this has to be called again after they change.
    labelLevel.text = String(mgrRole.level);
    progressBarLevel.barName = progressBarLevel.__node.name;
    progressBarLevel.style = QZPROGRESSBAR_STYLE.ver;
    progressBarLevel.progress = mgrRole.levelProgress;
  }

  // ---- potions

  /** Against hunger, and to go on working. */
  private get potionButtons(): PotionButton[] {
    // Built anew at each call from the node fields, so it can be used only once those are filled.
    return [
      {
        potionId: Const.ITEM_ID_INTERACTION_ENERGY,
        button: this.buttonEatingPotion,
        countBg: this.spriteEatingPotionCountBg,
        count: this.labelEatingPotionCount,
        drink: () => mgrEating.addProgress(),
      },
      {
        potionId: Const.ITEM_ID_INTERACTION_WORK,
        button: this.buttonWorkPotion,
        countBg: this.spriteWorkPotionCountBg,
        count: this.labelWorkPotionCount,
        // The gauges run opposite ways: this potion takes progress off, the one for eating adds
        // it.
        drink: () => mgrWork.reduceProgress(),
      },
    ];
  }

  private bindPotions(): void {
    for (const potion of this.potionButtons) {
      // Only the click is bound here; the counts stay as they are until `showPotions`.
      potion.button.fOnClick = () => onTouchPotionButton(potion);
      CustomTween.heartBeat(potion.countBg);
    }
  }

  protected showPotions(): void {
    for (const potion of this.potionButtons) showPotionCount(potion);
  }

  // ---- round buttons pop in and out

  private get eatingButtons(): ScaleButton[] {
    return [
      this.buttonEatingPotion,
      this.buttonEatingShop,
      this.buttonDanceChallengeEating,
      this.buttonDanceEditorEating,
      this.buttonReplacementEating,
    ];
  }

  private get workButtons(): ScaleButton[] {
    return [
      this.buttonWorkPotion,
      this.buttonDanceChallengeWork,
      this.buttonDanceEditorWork,
      this.buttonReplacementWork,
    ];
  }

  eatingButtonsIn(): void {
    // The other place's buttons go first. The level button is in neither list, so changing places
    // doesn't send it away; it just pops in anew.
    for (const button of this.workButtons) this.popOut(button);
    // The delays make three waves: level and challenge at 0, potion and editor at 200, shop and
    // replacement at 400. With 300 for the pop itself, all stand after about 700.
    this.buttonLevelIn();
    this.buttonEatingPotionIn();
    this.buttonEatingShopIn();
    this.buttonDanceChallengeEatingIn();
    this.buttonDanceEditorEatingIn();
    this.buttonReplacementEatingIn();
  }

  workButtonsIn(): void {
    // Mirrors `eatingButtonsIn`, but the last wave has no shop.
    for (const button of this.eatingButtons) this.popOut(button);
    this.buttonLevelIn();
    this.buttonPotionWorkIn();
    this.buttonDanceChallengeWorkIn();
    this.buttonDanceEditorWorkIn();
    this.buttonReplacementWorkIn();
  }

  /** All that belongs to a place goes, the level too. */
  spotButtonsOut(): void {
    // The back button, the top bar and the main node stay; they have calls of their own.
    for (const button of [this.buttonLevel, ...this.eatingButtons, ...this.workButtons]) this.popOut(button);
  }

  buttonLevelIn(): void {
    this.popIn(this.buttonLevel, 0);
  }
  buttonEatingPotionIn(): void {
    this.popIn(this.buttonEatingPotion, 200);
  }
  buttonEatingShopIn(): void {
    this.popIn(this.buttonEatingShop, 400);
  }
  buttonDanceChallengeEatingIn(): void {
    this.popIn(this.buttonDanceChallengeEating, 0);
  }
  buttonDanceEditorEatingIn(): void {
    this.popIn(this.buttonDanceEditorEating, 200);
  }
  buttonReplacementEatingIn(): void {
    this.popIn(this.buttonReplacementEating, 400);
  }
  buttonPotionWorkIn(): void {
    this.popIn(this.buttonWorkPotion, 200);
  }
  buttonDanceChallengeWorkIn(): void {
    this.popIn(this.buttonDanceChallengeWork, 0);
  }
  buttonDanceEditorWorkIn(): void {
    this.popIn(this.buttonDanceEditorWork, 200);
  }
  buttonReplacementWorkIn(): void {
    this.popIn(this.buttonReplacementWork, 400);
  }

  private popIn({ __node }: ScaleButton, delay: number): void {
    // Runs after the delay, so a waiting button stays unseen, and one sent away in the meantime
    // doesn't appear. It also gives back the touch that `popOut` took. A button already on show
    // jumps to a tenth of its size and grows again.
    const appear = () => {
      __node.visible = true;
      __node.touchEnabled = true;
      __node.scale(SMALL);
    };
    CustomTween.delayTime(__node, delay)
      .callback(appear)
      .to({ scaleX: 1, scaleY: 1 }, POP_IN, Ease.backOut)
      .start();
  }

  /** From now on no finger can press it: that would end the tween and leave it standing there. */
  private popOut({ __node }: ScaleButton): void {
    __node.touchEnabled = false;
    // Hidden only when the tween is done, or the shrinking would not be seen. For a button that is
    // already hidden it all runs unseen.
    const hide = () => {
      __node.visible = false;
    };
    CustomTween.to(__node, { scaleX: SMALL, scaleY: SMALL }, POP_OUT).callback(hide).start();
  }

  // ---- bars and the way back slide in and out

  buttonBackIn(): void {
    this.slideIn(this.buttonBack.__node);
  }
  buttonBackOut(): void {
    // The same lift as in `placeButtons`, so it leaves to where it first waited.
    this.slideOut(this.buttonBack.__node, -TOP_LIFT);
  }
  topBarIn(): void {
    this.slideIn(this.topBar);
  }
  topBarOut(): void {
    this.slideOut(this.topBar, -TOP_LIFT);
  }
  mainNodeIn(): void {
    this.slideIn(this.mainNode);
  }
  mainNodeOut(): void {
    this.slideOut(this.mainNode, FOOT_DROP);
  }

  private hideAway(node: Node2D, distance: number): void {
    // Call this once for each node, after its layout: a second call would record the hidden place
    // as home. A node at `y` 20 with distance -200 keeps 20 and waits at -180.
    this.homes.set(node, node.y);
    node.y += distance;
    node.visible = false;
  }

  private slideIn(node: Node2D): void {
    // Visible before it moves, but open to touch only on arrival, so nobody presses it on the way.
    node.visible = true;
    const arrive = () => {
      node.touchEnabled = true;
    };
    // The goal is the stored home, not a step from the current `y`, so a slide that was cut short
    // still ends in the right place. A node without a home has no goal here: `hideAway` must have
    // seen it.
    CustomTween.to(node, { y: this.homes.get(node)!, scaleX: 1, scaleY: 1 }, SLIDE_IN)
      .callback(arrive)
      .start();
  }

  /** It comes back to its size too, which the press has made smaller. */
  private slideOut(node: Node2D, distance: number): void {
    node.touchEnabled = false;
    const hide = () => {
      node.visible = false;
    };
    // Measured from the home as well: calling it twice doesn't push the node further out.
    CustomTween.to(node, { y: this.homes.get(node)! + distance, scaleX: 1, scaleY: 1 }, SLIDE_OUT)
      .callback(hide)
      .start();
  }
}
