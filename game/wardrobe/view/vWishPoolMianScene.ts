/*
 * Lets the player choose between pools 1 and 2, each a card with its suit's name, picture and free
 * wishes left. Opening fills both cards and repeats that on a timer, while chained tweens bring in
 * the left card, then the right one, then the back button and butterflies. A press on a card opens
 * the pool's scene with its id, and that scene returns here with bFromWish set.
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
  Timer,
} from '../../../script/qzframework';
import { mgrDirector, mgrTip, nodeNames, SceneBase } from '../../../script/qzframework/view';
import { mgrSdk } from '../../platform/mgrSdk';
import { pinBackButton } from '../../widgets/backButton';
import { mgrWishPool, wishesOf } from '../mgrWishPool';
import { sendButterfly } from './butterflies';

const STAGE_NAME = '10001';
const STATIS_OPEN = 400;
const SOUND = 229;
const OUTSIDE = 500;
const SLIDE = 500;
const NEXT_BUTTERFLIES = 8;

/** Two pools to choose from. */
export class vWishPoolMianScene extends SceneBase<{ bFromWish?: boolean }> {
  override sourceName = 'scene/vWishPoolMianScene';
  override exportNodeNames = nodeNames(`
    CC_spriteBg CC_buttonBack CC_spriteEffect CC_boxLeftContainer CC_spriteLeftSuitPreview CC_buttonWishLeft
    CC_labelLeftName CC_boxRightContainer CC_spriteRightSuitPreview CC_buttonWishRight CC_labelRightName
  `);
  spriteBg!: Node2D;
  buttonBack!: ScaleButton;
  spriteEffect!: Node2D;
  boxLeftContainer!: Node2D;
  spriteLeftSuitPreview!: Image;
  buttonWishLeft!: ScaleButton;
  labelLeftName!: Label;
  boxRightContainer!: Node2D;
  spriteRightSuitPreview!: Image;
  buttonWishRight!: ScaleButton;
  labelRightName!: Label;

  override onOpened(): void {
    const open = (poolId: number) => () => mgrDirector.open2DScene('vWishPoolScene', { poolId });
    this.buttonWishLeft.fOnClick = open(1);
    this.buttonWishRight.fOnClick = open(2);
    this.buttonBack.fOnClick = () => {
      mgrDirector.open2DScene('vHubScene');
      mgrSdk.statisOnStageEnd(STAGE_NAME, 1);
    };
    this.fillData();
    Timer.callLoop(1, () => this.fillData(), this);
    this.fadeIn();
    this.add3DEffectAtFront(MODEL_ID.effect.eff_ui_yinghua, this.spriteEffect);
    // The petals fall behind the cards.
    this.scene3DFront!.zOrder = -2;
    // Lower than the petals' -2, or the backdrop would cover them.
    this.spriteBg.zOrder = -4;
    mgrSound.playAfterClick(SOUND, this);
    mgrTip.showJumpOtherGameDrag(this);
    // The stage's end is reported on leaving for the hub, not on entering a pool. Coming back from
    // a pool therefore continues the same stage, and a second start would have no end of its own.
    if (this.context.bFromWish) return;
    mgrSdk.statisCommonEvent(STATIS_OPEN);
    mgrSdk.statisOnStageStart(STAGE_NAME);
  }

  private fillData(): void {
    this.showPool(1, this.labelLeftName, this.spriteLeftSuitPreview, this.buttonWishLeft);
    this.showPool(2, this.labelRightName, this.spriteRightSuitPreview, this.buttonWishRight);
  }

  private showPool(poolId: number, name: Label, picture: Image, { __node }: ScaleButton): void {
    // The first wish decides the suit. An empty pool asks for id 0, and without a row the name
    // becomes empty.
    const suit = mgrCfg.get_from_suit_db(wishesOf(poolId)[0]?.suitId ?? 0);
    name.text = suit?.name ?? '';
    loadImg(picture, suit?.icon);
    // The second number is the whole allowance, not the rest: 1 used of 3 puts 2 on the badge.
    const [used, free] = mgrWishPool.getFreeWishCount(poolId);
    mgrTip.showBadgeWithNumber(__node, free - used);
  }

  /**
   * Each step starts the next from its callback: left slides for 500 ms, right for 500 ms, then
   * after a pause of 600 ms the back button grows, about 1.6 seconds after opening.
   */
  private fadeIn(): void {
    const { boxLeftContainer: left, boxRightContainer: right } = this;
    const back = this.buttonBack.__node;
    pinBackButton(back);
    back.scale(0);
    // Read before the cards are moved out, since these are the places the tweens bring them back
    // to.
    const [leftHome, rightHome] = [left.x, right.x];
    left.x -= OUTSIDE;
    right.x += OUTSIDE;
    const end = () => {
      CustomTween.to(back, { scaleX: 1, scaleY: 1 }, 300, Ease.backOut).start();
      this.addButterFlyEffect();
      Timer.callLoop(NEXT_BUTTERFLIES, () => this.addButterFlyEffect(), this);
    };
    const comeRight = () =>
      CustomTween.to(right, { x: rightHome }, SLIDE, Ease.backOut).delayTime(600).callback(end).start();
    CustomTween.to(left, { x: leftHome }, SLIDE, Ease.backOut).callback(comeRight).start();
  }

  addButterFlyEffect(): void {
    for (const { __node } of [this.buttonWishLeft, this.buttonWishRight])
      sendButterfly(this.nodeResource!, __node);
  }
}
