/*
 * Shows one pool: a figure wearing its pieces, a list of them to exchange for stones, and a button
 * for a free wish or one paid by a video. Opening builds the list and figure first, then fills in
 * the data, sets the buttons and starts the entrances. Both kinds of wish go through the same
 * dialog and refresh the list when it finishes, while an exchange happens at once. A timer keeps
 * the wish buttons up to date, and the figure walks in by herself once her clothes have loaded.
 */
import type { Image, Label, Node2D } from '../../../engine/2d';
import { Vector3 } from '../../../engine/3d';
import { Ease } from '../../../engine/core';
import {
  AD_EVENT_ID,
  ANIMATION_ID,
  CameraFollow,
  Const,
  CustomTween,
  formatTime,
  Layout,
  loadImg,
  MODEL_ID,
  mgrCfg,
  type ScaleButton,
  Timer,
} from '../../../script/qzframework';
import { mgrDirector, mgrTip, nodeNames, ReuseList, SceneBase } from '../../../script/qzframework/view';
import { addGroundShadow } from '../../avatar/groundShadow';
import { RoleAvatar } from '../../avatar/roleAvatar';
import { turnByDrag } from '../../avatar/turnByDrag';
import { Walker } from '../../avatar/walker';
import { mgrPlayer } from '../../economy/mgrPlayer';
import { mgrAd } from '../../platform/mgrAd';
import { mgrSdk } from '../../platform/mgrSdk';
import { reportOffer } from '../../platform/view/videoOffer';
import { pinBackButton } from '../../widgets/backButton';
import { isOwned } from '../mgrPart';
import { mgrWishPool, type Wish, wishesOf } from '../mgrWishPool';
import { vWishPoolPart, type WishPartData } from './vWishPoolPart';

const AD_EVENT_ID_WISH = AD_EVENT_ID.VIDEO.free_wish;
const STATIS_FREE = 403;
const MOST_ROWS = 10;
const SPACE = 10;
const OUTSIDE = 500;
/**
 * Seconds between two steps of the walk. At 1.2 metres a second this makes 0.0192 metres a step.
 */
const FRAME = 0.016;
/** Metres in a frame. */
const STEP = FRAME * 1.2;

/** One pool: the heroine in its clothes, the wishes, and what star stones buy. */
export class vWishPoolScene extends SceneBase<{ poolId: number }> {
  override sourceName = 'scene/vWishPoolScene';
  override exportNodeNames = nodeNames(`
    CC_spriteBg CC_buttonBack CC_boxButtonLayout CC_buttonFreeWish CC_buttonAdWish CC_labelAdWish
    CC_spriteCoinBg CC_imageExchangeIcon CC_labelExchangeCount CC_spriteEffect CC_spriteTag1 CC_spriteTag2
    CC_spriteListBg CC_labelSuitName CC_boxList CC_spritePool1 CC_spritePool2
  `);
  spriteBg!: Node2D;
  spritePool1!: Node2D;
  spritePool2!: Node2D;
  buttonBack!: ScaleButton;
  boxButtonLayout!: Node2D;
  buttonFreeWish!: ScaleButton;
  buttonAdWish!: ScaleButton;
  labelAdWish!: Label;
  spriteCoinBg!: Node2D;
  imageExchangeIcon!: Image;
  labelExchangeCount!: Label;
  spriteEffect!: Node2D;
  spriteTag1!: Node2D;
  spriteTag2!: Node2D;
  spriteListBg!: Node2D;
  labelSuitName!: Label;
  boxList!: Node2D;
  private avatar!: RoleAvatar;
  private reuseList!: ReuseList<WishPartData>;

  private get poolId(): number {
    return this.context.poolId;
  }

  /**
   * Goes by the pool's last wish. The result may be missing, for instance with an empty pool, so
   * the title and the final pose both check for it.
   */
  private get suit() {
    return mgrCfg.get_from_suit_db(wishesOf(this.poolId).at(-1)?.suitId ?? 0);
  }

  override onOpened(): void {
    this.buttonBack.fOnClick = () => mgrDirector.open2DScene('vWishPoolMianScene', { bFromWish: true });
    // The wish itself is made when the dialog finishes, but the event is reported right at the
    // press.
    this.buttonFreeWish.fOnClick = () => {
      this.startWish(() => mgrWishPool.wish(this.poolId, true));
      mgrSdk.statisCommonEvent(STATIS_FREE);
    };
    // A press just asks for the video. The wish starts from the success message below, so a video
    // that brings no such message gives none.
    this.buttonAdWish.fOnClick = () => mgrAd.triggerAdEvent(AD_EVENT_ID_WISH, null, true);
    // Has to come before fillData, which hands its rows to the list created here.
    this.buildUi();
    this.fillData();
    this.updateButtonStatus();
    this.fadeIn();
    Timer.callLoop(1, () => this.updateButtonStatus(), this);
    this.registerListeners({
      MSG_AD_EVENT_SUCCESSD: ({ adEventId }) => {
        // The message carries the id of the ad event it belongs to, and one for a different event
        // must not start a wish here.
        if (adEventId === AD_EVENT_ID_WISH) this.startVideoWish();
      },
    });
    this.add3DEffectAtFront(MODEL_ID.effect.eff_ui_yinghua, this.spriteEffect);
    // The petals fall behind her and the list.
    this.scene3DFront!.zOrder = -2;
    this.spriteBg.zOrder = -3;
    mgrSdk.statisCommonEvent(this.poolId === 1 ? 401 : 402);
    mgrTip.showJumpOtherGameDrag(this);
  }

  private buildUi(): void {
    this.reuseList = this.boxList.addChild(new ReuseList<WishPartData>(2, 0, MOST_ROWS));
    this.reuseList.size(this.boxList.width, this.boxList.height);
    this.reuseList.setItemClass(vWishPoolPart);
    this.reuseList.setSpaceX(SPACE);
    this.reuseList.setSpaceY(SPACE);
    this.reuseList.setVerticalMoveEnable(true);

    // Creates the back scene and its camera, which the figure and the camera settings below rely
    // on.
    this.initScene3DBack();
    this.avatar = this.scene3DBack!.addChild(new RoleAvatar());
    addGroundShadow(this, this.avatar);
    turnByDrag(this.spriteBg, this.avatar);
    Object.assign(this.cameraBack.getScript(CameraFollow)!, {
      fov: 60,
      distance: 2.9,
      endRotation: { x: -10, y: -13, z: 0 },
      offset: { x: 0, y: 0.6, z: 0 },
      lerpValue: 1,
    });
    // She wears every piece of the pool, owned or not.
    this.avatar.fillByPartIds(wishesOf(this.poolId).map(({ partId }) => partId));
    // Parked far to the left while her clothes load. The callback then puts her at the start of
    // her walk, so she sets off fully dressed.
    this.avatar.transform.setLocalPosition(-10, 0, -2);
    this.avatar.registerLoadEndCallback(() => {
      this.avatar.transform.setLocalPosition(-1.8, 0, -2);
      this.setAvatarTarget(new Vector3(0, 0, 0));
    });
  }

  private fillData(): void {
    this.labelSuitName.text = this.suit?.name ?? '';
    const stones = Const.ITEM_ID_WISHPOOL_EXCHANGE;
    this.labelExchangeCount.text = String(mgrPlayer.getItemAmount(stones));
    loadImg(this.imageExchangeIcon, mgrCfg.get_from_item_template_db(stones, 'icon'));
    const fOnClick = (wish: Wish) => this.onClickExchangePart(wish);
    // The cells get new data objects each time, so a refill after a wish or an exchange also
    // renews the owned marks.
    this.reuseList.setDatas(wishesOf(this.poolId).map((wishData) => ({ wishData, fOnClick })));
  }

  /**
   * Shows at most one of the two buttons. With an allowance of 1, none used shows the free one;
   * after that wish it goes, and the video button appears if the ad check passes. A remaining
   * cooldown does not hide the video button but replaces its caption with the time left, which the
   * one-second timer keeps counting down.
   */
  private updateButtonStatus(): void {
    const [used, free] = mgrWishPool.getFreeWishCount(this.poolId);
    const bFree = used < free;
    const bVideo = !bFree && mgrAd.preCheckAdNoCd(AD_EVENT_ID_WISH);
    this.buttonFreeWish.__node.visible = bFree;
    mgrTip.showBadgeWithNumber(this.buttonFreeWish.__node, 1);
    this.buttonAdWish.__node.visible = bVideo;
    if (!bVideo) return;
    reportOffer(AD_EVENT_ID_WISH);
    const wait = mgrAd.getAdEventRemainCd(AD_EVENT_ID_WISH);
    this.labelAdWish.text = wait > 0 ? formatTime(wait, '%M:%S') : '视频免费';
  }

  private onClickExchangePart(wish: Wish): void {
    // An owned piece opens its details and returns, so it never reaches the exchange.
    if (isOwned(wish.partId)) {
      mgrTip.showItemDetailDialog(wish.partId, true);
      return;
    }
    mgrWishPool.exchange(wish);
    this.fillData();
  }

  /** The video is spent, so the wish is made now: she has its piece also if the page closes before her stroke. */
  private startVideoWish(): void {
    // Must precede the dialog's callback: grantWish takes no pool id and relies on the wish drawn
    // here.
    mgrWishPool.drawWish(this.poolId);
    this.startWish(() => mgrWishPool.grantWish());
  }

  /** First she draws on the water, then the wish comes true. */
  private startWish(comeTrue: () => void): void {
    const fOnFinish = () => {
      comeTrue();
      // The scene may be gone by the time the dialog finishes. The wish is still carried out, but
      // there is no list left to refill.
      if (!this.destroyed) this.fillData();
    };
    // Her wish is paid for.
    mgrDirector.openDialog('vWishDialog', { fOnFinish, bDisableInt: true }, true);
  }

  /**
   * The from tweens end where a node stands when they are created, so the back button and the
   * stone counter are pinned to their places first. The wish buttons are scaled through their
   * container and stay away for a second, which leaves their own visibility to updateButtonStatus.
   */
  private fadeIn(): void {
    const back = this.buttonBack.__node;
    pinBackButton(back);
    CustomTween.from(back, { x: back.x - 100 }, 500, Ease.backOut).start();
    const { spriteCoinBg, spriteListBg, spriteTag1, spriteTag2, boxButtonLayout } = this;
    Layout.widget(-1, 17, spriteCoinBg);
    CustomTween.from(spriteCoinBg, { x: spriteCoinBg.x + OUTSIDE }, 500, Ease.backOut).start();
    for (const node of [spriteListBg, spriteTag1, spriteTag2])
      CustomTween.from(node, { x: node.x + OUTSIDE }, 768, Ease.backOut).start();
    for (const node of [spriteTag1, this.spritePool1]) node.visible = this.poolId === 1;
    for (const node of [spriteTag2, this.spritePool2]) node.visible = this.poolId === 2;
    boxButtonLayout.scale(0);
    CustomTween.delayTime(boxButtonLayout, 1000).to({ scaleX: 1, scaleY: 1 }, 300, Ease.backOut).start();
  }

  // ---- she walks in

  private setAvatarTarget(target: Vector3): void {
    // Turns her to the target, walks her there in a straight line, then has her pose and face the
    // camera. The walking animation already runs during the turn.
    const { avatar } = this;
    const walker = new Walker(this, avatar);
    const arrive = () => {
      if (this.suit) avatar.playAnimation(this.suit.showAnimationId, 0.2);
      walker.lookAt(this.cameraBack.transform.position);
    };
    const walk = () => {
      // The direction is worked out once, after the turn. Cloning keeps the target unchanged, as
      // the distance check still needs it.
      const direction = target.clone().sub(avatar.transform.position).normalize();
      Timer.callLoop(
        FRAME,
        (timer) => {
          const { position } = avatar.transform;
          avatar.transform.position = position.add(direction.clone().multiplyScalar(STEP));
          // Near enough is about 0.32 metres, far more than one step, so she cannot jump past it.
          // From (-1.8, 0, -2) to the origin is about 2.69 metres, which takes 124 steps or
          // roughly two seconds.
          if (avatar.transform.position.distanceToSquared(target) > 0.1) return;
          timer.stop();
          arrive();
        },
        this,
      );
    };
    avatar.playAnimation(ANIMATION_ID.move, 0.1, null, null, true, false);
    walker.lookAt(target, walk);
  }
}
