/*
 * Wires the hall's buttons and moves them in and out, together with the bar of her needs. The
 * constructor hides everything, and the owner then calls the entrance and exit methods when the
 * scene is ready for them. One Entrances object handles all these moves, so what is hidden through
 * it must also be shown through it. The back button has its own entrance, apart from the other
 * controls.
 */
import type { Label, Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import { Const, CustomTween, type ScaleButton } from '../../../script/qzframework';
import { mgrDirector } from '../../../script/qzframework/view';
import { onTouchPotionButton, type PotionButton, showPotionCount } from '../../needs/view/potionButton';
import { bindShortcuts } from '../../needs/view/shortcuts';
import { pinBackButton } from '../../widgets/backButton';
import { Entrances } from '../../widgets/entrances';
import { mgrDance } from '../mgrDance';

const BACK_WAY = { x: -300 };
const BACK_MS = 300;
/**
 * Used for hiding and for sliding out, so the bar leaves to the same place it waited in.
 */
const BAR_WAY = { y: 500 };
const BAR_MS = 500;
const POP_OUT_MS = 300;
const COMPOSER_DELAY = 200;
const DRESS_UP_DELAY = 400;

interface ControlNodes {
  buttonBack: ScaleButton;
  buttonLevel: ScaleButton;
  buttonPotion: ScaleButton;
  spritePotionCountBg: Node2D;
  labelPotionCount: Label;
  buttonDanceChallenge: ScaleButton;
  buttonFreeWear: ScaleButton;
  buttonDanceEditor: ScaleButton;
}

/** The buttons of the hall and the bar of her needs. They wait out of sight; for a practice all but the way back leave. */
export class HallControls {
  private readonly entrances = new Entrances();
  private readonly potion: PotionButton;

  constructor(
    private readonly nodes: ControlNodes,
    private readonly needsBar: Node2D,
  ) {
    const { buttonBack, buttonLevel, buttonPotion, spritePotionCountBg, labelPotionCount } = nodes;
    // These three get no click handler in this class; the level and potion buttons are wired
    // below.
    bindShortcuts('vDanceScene', nodes.buttonDanceChallenge, nodes.buttonDanceEditor, nodes.buttonFreeWear);
    buttonLevel.fOnClick = () => mgrDirector.openDialog('vSettingDialog');
    // Kept as a field because the click handler and showPotions must work on the same nodes and
    // potion id.
    this.potion = {
      potionId: Const.ITEM_ID_INTERACTION_DANCE,
      button: buttonPotion,
      countBg: spritePotionCountBg,
      count: labelPotionCount,
      drink: () => mgrDance.reduceProgress(),
    };
    buttonPotion.fOnClick = () => onTouchPotionButton(this.potion);
    CustomTween.heartBeat(spritePotionCountBg);
    // Pinning comes before hiding, so that the offset is applied to the button's final place.
    pinBackButton(buttonBack.__node);
    this.entrances.hideAway(buttonBack.__node, BACK_WAY);
    // The popping buttons are hidden by visibility, while the back button and the bar are moved
    // away by an offset.
    for (const { __node } of this.buttons) __node.visible = false;
    this.entrances.hideAway(needsBar, BAR_WAY);
  }

  /** Those that pop. */
  private get buttons(): ScaleButton[] {
    const { buttonLevel, buttonDanceChallenge, buttonPotion, buttonDanceEditor, buttonFreeWear } = this.nodes;
    return [buttonLevel, buttonDanceChallenge, buttonPotion, buttonDanceEditor, buttonFreeWear];
  }

  showPotions(): void {
    showPotionCount(this.potion);
  }

  /**
   * Separate from comeIn, so the way back can be offered before the other controls arrive.
   */
  backIn(): void {
    this.entrances.slideIn(this.nodes.buttonBack.__node, BACK_MS);
  }

  comeIn(): void {
    const { buttonDanceEditor, buttonFreeWear } = this.nodes;
    const delays = new Map([
      [buttonDanceEditor, COMPOSER_DELAY],
      [buttonFreeWear, DRESS_UP_DELAY],
    ]);
    // Buttons that are not in the map get undefined, which leaves the delay to popIn's own
    // default. The editor button is given 200 and the free wear button 400, so they follow one
    // after the other.
    for (const button of this.buttons) this.entrances.popIn(button, delays.get(button));
    this.entrances.slideIn(this.needsBar, BAR_MS, Ease.backOut);
  }

  /**
   * Leaves the back button and the needs bar where they are; the bar goes only through needsOut.
   */
  buttonsOut(): void {
    for (const button of this.buttons) this.entrances.popOut(button, POP_OUT_MS);
  }

  needsOut(): void {
    this.entrances.slideOut(this.needsBar, BAR_WAY, BAR_MS, Ease.backOut);
  }
}
