/*
 * Holds the room's 2D controls, gives the potion buttons their work and moves the controls in and
 * out. `placeButtons` and `addBars` set the starting state: the back button and both bars are
 * moved off their places, and the round buttons are made invisible. The `...In` and `...Out`
 * methods then animate from there, all through one private `Entrances` object. The table and the
 * desk have a set of round buttons each, and bringing in one set pops out the other, while the
 * level button comes with both. The bars exist only after `addBars`, so their slide methods need
 * it to have run.
 */
import type { Label, Node2D } from '../../../engine/2d';
import {
  Const,
  CustomTween,
  Layout,
  type QZProgressBar,
  type ScaleButton,
} from '../../../script/qzframework';
import { mgrDirector, nodeNames, vTopBar } from '../../../script/qzframework/view';
import { onTouchPotionButton, type PotionButton, showPotionCount } from '../../needs/view/potionButton';
import { vInteractionMainNode } from '../../needs/view/vInteractionMainNode';
import { pinBackButton } from '../../widgets/backButton';
import { Entrances } from '../../widgets/entrances';
import { mgrEating } from '../mgrEating';
import { mgrWork } from '../mgrWork';
import { RoomStage } from './roomStage';

/**
 * Used negated, both for the first hiding and for each later exit, so the back button and the top
 * bar leave by the same offset at which they first waited.
 */
const TOP_LIFT = 200;
const FOOT_DROP = 200;
/**
 * Offset of the main node before its first entrance; later exits use the smaller `FOOT_DROP`.
 */
const FOOT_START = 300;
const SLIDE_IN = 500;
const SLIDE_OUT = 300;
const POP_OUT = 200;
const TOP_BAR_Y = 20;

/**
 * Each name is a field of the class below with `CC_` in front, so a node added or renamed here
 * needs its field changed too.
 */
const NODE_NAMES = nodeNames(`
  CC_buttonBack CC_buttonLevel CC_progressBarLevel CC_labelLevel CC_buttonEatingPotion
  CC_spriteEatingPotionCountBg CC_labelEatingPotionCount CC_buttonEatingShop CC_buttonDanceChallengeEating
  CC_buttonDanceEditorEating CC_buttonReplacementEating CC_buttonWorkPotion CC_spriteWorkPotionCountBg
  CC_labelWorkPotionCount CC_buttonDanceChallengeWork CC_buttonDanceEditorWork CC_buttonReplacementWork
  CC_spriteJumpOtherGame CC_boxGuidemonster
`);

/** The room's buttons and bars, and how they come and go. */
export abstract class RoomButtons extends RoomStage {
  override exportNodeNames = NODE_NAMES;
  /**
   * The `!` on these fields only quiets the compiler. Nothing in this class assigns them, so
   * whatever reads them must wait until the nodes have been filled in.
   */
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

  /**
   * Unlike the nodes above, these two are not in `NODE_NAMES`; `addBars` creates them.
   */
  topBar!: vTopBar;
  mainNode!: vInteractionMainNode;
  private readonly entrances = new Entrances();

  protected placeButtons(): void {
    const back = this.buttonBack.__node;
    pinBackButton(back);
    this.entrances.hideAway(back, { y: -TOP_LIFT });
    // The round buttons start hidden by their visible flag, not by an offset as the back button
    // does. The level button is named apart because it is in neither list.
    for (const { __node } of [...this.eatingButtons, ...this.workButtons, this.buttonLevel])
      __node.visible = false;
    this.bindPotions();
  }

  protected addBars(): void {
    const root = this.nodeResource!;
    this.topBar = root.addChild(new vTopBar());
    Layout.widget(0.5, TOP_BAR_Y, this.topBar, { x: 0.5, y: 0 });
    this.entrances.hideAway(this.topBar, { y: -TOP_LIFT });
    this.mainNode = root.addChild(new vInteractionMainNode({ tagIndex: this.context.tagIndex }));
    // The main node gets a high order among the children of the root; the top bar keeps its
    // default.
    this.mainNode.zOrder = 1000;
    // Placed by its bottom centre on the lower edge of the screen, where the top bar is placed by
    // its top centre.
    Layout.widget(0.5, mgrDirector.height, this.mainNode, { x: 0.5, y: 1 });
    this.entrances.hideAway(this.mainNode, { y: FOOT_START });
  }

  // ---- potions

  /** Against hunger, and to go on working. */
  private get potionButtons(): PotionButton[] {
    // Built anew on each read, from the node fields as they are then. `bindPotions` and
    // `showPotions` therefore work on different objects, and anything stored on an entry would be
    // lost.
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
        drink: () => mgrWork.reduceProgress(),
      },
    ];
  }

  /**
   * Meant to run once for a set of nodes: another run would replace the click handlers, but also
   * start the heartbeat on each count again.
   */
  private bindPotions(): void {
    for (const potion of this.potionButtons) {
      potion.button.fOnClick = () => onTouchPotionButton(potion);
      CustomTween.heartBeat(potion.countBg);
    }
  }

  /**
   * Binding the buttons does not fill in the counts, so this has to be called for the first
   * display and again when the stock changes.
   */
  protected showPotions(): void {
    for (const potion of this.potionButtons) showPotionCount(potion);
  }

  // ---- round buttons pop in and out

  private get eatingButtons(): ScaleButton[] {
    // Serves the first hiding as well as the pop-outs. A button left out here would show from the
    // start and stay when she goes to work.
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

  /**
   * The level button is not in the list that pops out, so it can be asked in at either place. The
   * arguments to `popIn` come as two runs of 0, 200 and 400: level, potion, shop, and then
   * challenge, editor, replacement.
   */
  eatingButtonsIn(): void {
    for (const button of this.workButtons) this.entrances.popOut(button, POP_OUT);
    this.buttonLevelIn();
    this.buttonEatingPotionIn();
    this.buttonEatingShopIn();
    this.buttonDanceChallengeEatingIn();
    this.buttonDanceEditorEatingIn();
    this.buttonReplacementEatingIn();
  }

  /**
   * Mirror of `eatingButtonsIn`. There is no shop at work, so the first run ends with the potion
   * at 200.
   */
  workButtonsIn(): void {
    for (const button of this.eatingButtons) this.entrances.popOut(button, POP_OUT);
    this.buttonLevelIn();
    this.buttonPotionWorkIn();
    this.buttonDanceChallengeWorkIn();
    this.buttonDanceEditorWorkIn();
    this.buttonReplacementWorkIn();
  }

  /** All that belongs to a place goes, the level too. */
  spotButtonsOut(): void {
    // Takes both sets, so the caller need not know which of them is showing.
    for (const button of [this.buttonLevel, ...this.eatingButtons, ...this.workButtons])
      this.entrances.popOut(button, POP_OUT);
  }

  buttonLevelIn(): void {
    this.entrances.popIn(this.buttonLevel, 0);
  }
  buttonEatingPotionIn(): void {
    this.entrances.popIn(this.buttonEatingPotion, 200);
  }
  buttonEatingShopIn(): void {
    this.entrances.popIn(this.buttonEatingShop, 400);
  }
  buttonDanceChallengeEatingIn(): void {
    this.entrances.popIn(this.buttonDanceChallengeEating, 0);
  }
  buttonDanceEditorEatingIn(): void {
    this.entrances.popIn(this.buttonDanceEditorEating, 200);
  }
  buttonReplacementEatingIn(): void {
    this.entrances.popIn(this.buttonReplacementEating, 400);
  }
  buttonPotionWorkIn(): void {
    this.entrances.popIn(this.buttonWorkPotion, 200);
  }
  buttonDanceChallengeWorkIn(): void {
    this.entrances.popIn(this.buttonDanceChallengeWork, 0);
  }
  buttonDanceEditorWorkIn(): void {
    this.entrances.popIn(this.buttonDanceEditorWork, 200);
  }
  buttonReplacementWorkIn(): void {
    this.entrances.popIn(this.buttonReplacementWork, 400);
  }

  // ---- bars and the way back slide in and out

  buttonBackIn(): void {
    this.entrances.slideIn(this.buttonBack.__node, SLIDE_IN);
  }
  buttonBackOut(): void {
    // Leaves by the offset given in `placeButtons`, in 300 against the 500 of its entrance.
    this.entrances.slideOut(this.buttonBack.__node, { y: -TOP_LIFT }, SLIDE_OUT);
  }
  topBarIn(): void {
    this.entrances.slideIn(this.topBar, SLIDE_IN);
  }
  topBarOut(): void {
    this.entrances.slideOut(this.topBar, { y: -TOP_LIFT }, SLIDE_OUT);
  }
  mainNodeIn(): void {
    this.entrances.slideIn(this.mainNode, SLIDE_IN);
  }
  mainNodeOut(): void {
    this.entrances.slideOut(this.mainNode, { y: FOOT_DROP }, SLIDE_OUT);
  }
}
