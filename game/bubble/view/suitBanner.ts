/*
 * Animates the suit picture, its halo, the titles and the buttons that are shown around a game.
 * The caller fills in the suit with showSuit and picks the scene; announce, stepBack and celebrate
 * report their end through callbacks, so the caller can chain them. All scenes move the same
 * nodes, and each starts from what the last one left unless it resets it. The picture's resting x
 * is the fixed point for all sideways moves.
 */
import type { Image, Label, Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import { CustomTween, loadImg, mgrCfg, type ScaleButton } from '../../../script/qzframework';
import { offerShare } from '../../widgets/shareButton';
import { mgrBubbleGame } from '../mgrBubbleGame';

/** How far pictures come and go. */
const OUTSIDE = 768;
const GROW = { scaleX: 1, scaleY: 1 };
const SHRINK = { scaleX: 0, scaleY: 0 };

interface BannerNodes {
  imageBackMagic: Node2D;
  spriteTitleUnlock: Node2D;
  spriteSuitNamebg: Node2D;
  labelSuitName: Label;
  spriteSuitPic: Image;
  spriteTitleFinished: Node2D;
  spriteAllFinishedTip: Node2D;
  buttonContinue: ScaleButton;
  buttonShare: ScaleButton;
  spriteShareIcon: Node2D;
  labelShareAmount: Label;
}

/** What stands before the laundry between two games: the stage's suit in its light, titles and buttons. */
export class SuitBanner {
  /** Where pictures stand between coming and going. */
  private readonly middle: number;

  /**
   * The picture must stand at its resting place now, as its x is read only this once.
   */
  constructor(private readonly nodes: BannerNodes) {
    this.middle = nodes.spriteSuitPic.x;
  }

  /**
   * Leaves halo and picture alone; each scene sets those itself.
   */
  hide(): void {
    const { nodes } = this;
    for (const node of [
      nodes.spriteTitleUnlock,
      nodes.spriteTitleFinished,
      nodes.spriteSuitNamebg,
      nodes.spriteAllFinishedTip,
      nodes.buttonContinue.__node,
      nodes.buttonShare.__node,
    ])
      node.visible = false;
  }

  showSuit(): void {
    // Without a stage the lookup uses id 0; if no suit is found, the name is emptied.
    const suit = mgrCfg.get_from_suit_db(mgrBubbleGame.stage?.suitId ?? 0);
    this.nodes.labelSuitName.text = suit?.name ?? '';
    loadImg(this.nodes.spriteSuitPic, suit?.icon);
  }

  /** The light behind the suit, which then turns for ever. */
  private shine(turnTime: number): void {
    const halo = this.nodes.imageBackMagic;
    halo.visible = true;
    // Only alpha starts afresh; the scale grows from wherever the last scene left it.
    halo.alpha = 0;
    CustomTween.to(halo, { ...GROW, alpha: 1 }, 500)
      .callback(() => CustomTween.rotateForever(halo, turnTime))
      .start();
  }

  /** A title waits unseen for a moment and then pops up. */
  private popUp(title: Node2D): CustomTween {
    // The tween is returned unstarted, so that callers can add steps; nothing moves until they
    // call start.
    title.visible = true;
    title.scale(0);
    return CustomTween.delayTime(title, 300).to(GROW, 300, Ease.backOut);
  }

  /** A new stage and its suit are announced. */
  announce(done: () => void): void {
    this.hide();
    this.shine(18_000);
    const { spriteSuitPic: picture, spriteSuitNamebg, spriteTitleUnlock } = this.nodes;
    picture.visible = true;
    picture.alpha = 1;
    // Begins 768 to the right of the middle and slides in from there.
    picture.scale(1).pos(this.middle + OUTSIDE, picture.y);
    CustomTween.delayTime(picture, 800)
      .to({ x: this.middle }, 300, Ease.backOut)
      .callback(() => {
        this.popUp(spriteSuitNamebg).delayTime(1400).to(SHRINK, 300).start();
        // This title outlasts the name: 300 + 300 + 2000 + 300 = 2900 against 2300. So done hangs
        // on it and runs when both are gone.
        this.popUp(spriteTitleUnlock).delayTime(2000).to(SHRINK, 300).callback(done).start();
      })
      .start();
  }

  /** Light and suit step back behind the game that begins. */
  stepBack(done: () => void): void {
    const { imageBackMagic: halo, spriteSuitPic: picture } = this.nodes;
    // Puts both in their full state first, so the step back looks the same whatever ran before.
    for (const node of [halo, picture]) {
      node.visible = true;
      node.alpha = 1;
      node.scale(1);
    }
    picture.x = this.middle;
    CustomTween.to(halo, { scaleX: 0.9, scaleY: 0.9, alpha: 0.3 }, 100).start();
    // The picture fades out fully while the halo stays at 0.3. done comes 1000 after the fade.
    CustomTween.to(picture, { scaleX: 0.9, scaleY: 0.9, alpha: 0 }, 100)
      .delayTime(1000)
      .callback(done)
      .start();
  }

  /** All bubbles have popped: the suit, and the way on. */
  celebrate(goOn: { begins: () => void; done: () => void }): void {
    this.hide();
    this.shine(10_000);
    const { nodes } = this;
    const { spriteSuitPic: picture, buttonContinue, buttonShare } = nodes;
    picture.visible = true;
    // x is not touched: the picture is expected in the middle, where stepBack puts it.
    CustomTween.to(picture, { ...GROW, alpha: 1 }, 500)
      .callback(() => {
        this.popUp(nodes.spriteTitleFinished).start();
        this.popUp(nodes.spriteSuitNamebg).start();
        offerShare(nodes);
        // Only this button is shown here; whether the share button appears is left to offerShare,
        // though both are scaled up.
        buttonContinue.__node.visible = true;
        for (const { __node } of [buttonContinue, buttonShare]) {
          __node.scale(0.1);
          CustomTween.to(__node, GROW, 300, Ease.backOut).start();
        }
      })
      .start();
    buttonContinue.fOnClick = () => {
      // Cleared at once, so a second click during the slide cannot run goOn again.
      buttonContinue.fOnClick = null;
      goOn.begins();
      // Leaves to the left, while announce brings the next picture in from the right.
      CustomTween.to(picture, { x: this.middle - OUTSIDE }, 300)
        .callback(goOn.done)
        .start();
    };
  }

  /** There is no further stage. */
  sayAllDone(): void {
    this.hide();
    const { spriteSuitPic, spriteAllFinishedTip: tip } = this.nodes;
    // announce, stepBack and celebrate each make the picture visible again.
    spriteSuitPic.visible = false;
    this.shine(5000);
    tip.visible = true;
    tip.x = this.middle + OUTSIDE;
    CustomTween.delayTime(tip, 300).to({ x: this.middle }, 300, Ease.backOut).start();
  }
}
