import type { Image, Label, Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import { CustomTween, loadImg, mgrCfg, type ScaleButton } from '../../../script/qzframework';
import { SceneBase } from '../../../script/qzframework/view';
import { offerShare } from '../../widgets/shareButton';
import { showRewards } from '../../widgets/vDanceUpgradeSettlementReward';
import { mgrBubbleGame } from '../mgrBubbleGame';

/** How far pictures come and go. */
const OUTSIDE = 768;
const GROW = { scaleX: 1, scaleY: 1 };
const SHRINK = { scaleX: 0, scaleY: 0 };

/** What stands before the laundry between two games: the stage's suit in its light, titles and buttons. */
export class SuitBanner extends SceneBase<{ stageId?: number }> {
  imageBackMagic!: Node2D;
  spriteTitleUnlock!: Node2D;
  spriteSuitNamebg!: Node2D;
  labelSuitName!: Label;
  spriteSuitPic!: Image;
  spriteTitleFinished!: Node2D;
  spriteAllFinishedTip!: Node2D;
  boxRewards!: Node2D;
  buttonContinue!: ScaleButton;
  buttonShare!: ScaleButton;
  spriteShareIcon!: Node2D;
  labelShareAmount!: Label;
  boxProgress!: Node2D;
  private readonly homes = new Map<Node2D, { x: number; y: number }>();

  /** Where a node belongs, as it stood when that was first asked. */
  protected homeOf(node: Node2D): { x: number; y: number } {
    const home = this.homes.get(node) ?? { x: node.x, y: node.y };
    this.homes.set(node, home);
    return home;
  }

  protected hideBanner(): void {
    for (const node of [
      this.boxProgress,
      this.spriteTitleUnlock,
      this.spriteTitleFinished,
      this.spriteSuitNamebg,
      this.spriteAllFinishedTip,
      this.boxRewards,
      this.buttonContinue.__node,
      this.buttonShare.__node,
    ])
      node.visible = false;
  }

  protected showSuit(): void {
    const suit = mgrCfg.get_from_suit_db(mgrBubbleGame.stage?.suitId ?? 0);
    this.labelSuitName.text = suit?.name ?? '';
    loadImg(this.spriteSuitPic, suit?.icon);
  }

  /** The light behind the suit, which then turns for ever. */
  private shine(turnTime: number): void {
    const halo = this.imageBackMagic;
    halo.visible = true;
    halo.alpha = 0;
    CustomTween.to(halo, { ...GROW, alpha: 1 }, 500)
      .callback(() => CustomTween.rotateForever(halo, turnTime))
      .start();
  }

  /** A title waits unseen for a moment and then pops up. */
  private popUp(title: Node2D): CustomTween {
    title.visible = true;
    title.scale(0);
    return CustomTween.delayTime(title, 300).to(GROW, 300, Ease.backOut);
  }

  /** A new stage and its suit are announced. */
  protected announce(done: () => void): void {
    this.hideBanner();
    this.shine(18_000);
    const picture = this.spriteSuitPic;
    const { x } = this.homeOf(picture);
    picture.visible = true;
    picture.alpha = 1;
    picture.scale(1).pos(x + OUTSIDE, picture.y);
    CustomTween.delayTime(picture, 800)
      .to({ x }, 300, Ease.backOut)
      .callback(() => {
        this.popUp(this.spriteSuitNamebg).delayTime(1400).to(SHRINK, 300).start();
        this.popUp(this.spriteTitleUnlock).delayTime(2000).to(SHRINK, 300).callback(done).start();
      })
      .start();
  }

  /** Light and suit step back behind the game that begins. */
  protected stepBack(done: () => void): void {
    const [halo, picture] = [this.imageBackMagic, this.spriteSuitPic];
    for (const node of [halo, picture]) {
      node.visible = true;
      node.alpha = 1;
      node.scale(1);
    }
    picture.x = this.homeOf(picture).x;
    CustomTween.to(halo, { scaleX: 0.9, scaleY: 0.9, alpha: 0.3 }, 100).start();
    CustomTween.to(picture, { scaleX: 0.9, scaleY: 0.9, alpha: 0 }, 100)
      .delayTime(1000)
      .callback(done)
      .start();
  }

  /** All bubbles have popped: the suit, what of it she has won, and the way on. */
  protected celebrate(goOn: { begins: () => void; done: () => void }): void {
    this.hideBanner();
    this.shine(10_000);
    const picture = this.spriteSuitPic;
    picture.visible = true;
    CustomTween.to(picture, { ...GROW, alpha: 1 }, 500)
      .callback(() => {
        this.popUp(this.spriteTitleFinished).start();
        this.popUp(this.spriteSuitNamebg).start();
        showRewards(this.boxRewards, mgrBubbleGame.getStageRewards());
        this.popUp(this.boxRewards).start();
        offerShare(this);
        this.buttonContinue.__node.visible = true;
        for (const { __node } of [this.buttonContinue, this.buttonShare]) {
          __node.scale(0.1);
          CustomTween.to(__node, GROW, 300, Ease.backOut).start();
        }
      })
      .start();
    this.buttonContinue.fOnClick = () => {
      this.buttonContinue.fOnClick = null;
      goOn.begins();
      CustomTween.to(picture, { x: this.homeOf(picture).x - OUTSIDE }, 300)
        .callback(goOn.done)
        .start();
    };
  }

  /** There is no further stage. */
  protected sayAllDone(): void {
    this.hideBanner();
    this.spriteSuitPic.visible = false;
    this.shine(5000);
    const tip = this.spriteAllFinishedTip;
    const { x, y } = this.homeOf(tip);
    tip.visible = true;
    tip.pos(x + OUTSIDE, y);
    CustomTween.delayTime(tip, 300).to({ x }, 300, Ease.backOut).start();
  }
}
