/*
 * Shows the four gifts of the current day and takes them, directly or after a video. A loop runs
 * refresh, which reads mgrSign and redraws only when something has changed, so signing itself
 * redraws nothing. A tap either starts the ad event or calls sign, and the success message of that
 * event leads to the same sign. The visibility of spriteAd is also state: it says that an offer
 * stands, and both the refresh and the tap depend on it.
 */
import type { Image, Label, Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import {
  CustomTween,
  formatTime,
  layoutH,
  loadImg,
  mgrCfg,
  type ScaleButton,
  Timer,
} from '../../../script/qzframework';
import { DialogBase, mgrTip } from '../../../script/qzframework/view';
import { mgrAd } from '../../platform/mgrAd';
import { mgrSdk } from '../../platform/mgrSdk';
import { reportOffer } from '../../platform/view/videoOffer';
import { mgrSign, SignState } from '../mgrSign';
import { scaled } from './motion';

const EVENT = 'double_sign';
const STATIS_OPEN = 300;
const FRAME = 0.016;
const SLOT_STEP_MS = 200;
const APPEAR_MS = 300;
const BUTTONS_AFTER_MS = 800;
const ART_MS = 1000;
const FIRST_WEEK = 7;

/** The gifts of the day, taken one after the other with a pause between them. */
export class vSignDialog extends DialogBase {
  override sourceName = 'dialog/vSignDialog';
  override exportNodeNames = [
    'CC_spriteRole',
    'CC_spriteCoin',
    'CC_buttonClose',
    'CC_spriteItem1',
    'CC_spriteItem2',
    'CC_spriteItem3',
    'CC_spriteItem4',
    'CC_buttonGet',
    'CC_boxGetLayout',
    'CC_spriteAd',
    'CC_labelGet',
    'CC_labelRemainTime',
    'CC_spriteEffect1',
  ];
  spriteRole!: Node2D;
  spriteCoin!: Node2D;
  buttonClose!: ScaleButton;
  spriteItem1!: Node2D;
  spriteItem2!: Node2D;
  spriteItem3!: Node2D;
  spriteItem4!: Node2D;
  buttonGet!: ScaleButton;
  boxGetLayout!: Node2D;
  spriteAd!: Node2D;
  labelGet!: Label;
  labelRemainTime!: Label;
  spriteEffect1!: Node2D;
  /** Day, slot, state and offer that show: the nodes are filled anew when one of them changes. */
  private shown = '';

  override onOpened(): void {
    this.buttonClose.fOnClick = () => this.closeDialog();
    this.buttonGet.fOnClick = () => this.onTapGet();
    // Must be hidden before the first refresh: a visible sprite means that an offer already
    // stands, and the first offer would then be neither pre-checked nor reported.
    this.spriteAd.visible = false;
    this.refresh();
    Timer.callLoop(FRAME, () => this.refresh(), this);
    this.fadeIn();
    this.registerListeners({
      MSG_AD_EVENT_SUCCESSD: ({ adEventId }) => {
        // The message comes with the id of its event, so other videos are passed over. A dialog
        // that is already closing no longer signs.
        if (adEventId === EVENT && !this.__bClosing) this.sign();
      },
    });
    for (const slot of this.slots) this.add3DEffectAtFront('eff_ui_qiandao_bk', slot, 0, 0.8);
    this.add3DEffectAtFront('eff_ui_qiandao_lh', this.spriteEffect1);
    mgrSdk.statisCommonEvent(STATIS_OPEN);
  }

  override onAnimationFinished(): void {
    mgrTip.showJumpOtherGameBanner(this, 'sign_dialog');
  }

  private get slots(): Node2D[] {
    return [this.spriteItem1, this.spriteItem2, this.spriteItem3, this.spriteItem4];
  }

  private fadeIn(): void {
    for (const [index, slot] of this.slots.entries()) {
      slot.scale(0);
      // The slots start at 200, 400, 600 and 800 ms, so the last one appears together with the
      // buttons.
      CustomTween.delayTime(slot, (index + 1) * SLOT_STEP_MS)
        .to(scaled(1), APPEAR_MS, Ease.backOut)
        .start();
    }
    for (const node of [this.buttonGet.__node, this.labelRemainTime, this.buttonClose.__node]) {
      node.alpha = 0;
      CustomTween.delayTime(node, BUTTONS_AFTER_MS).to({ alpha: 1 }, APPEAR_MS).start();
    }
    for (const art of [this.spriteRole, this.spriteCoin]) {
      art.alpha = 0;
      CustomTween.to(art, { alpha: 1 }, ART_MS).start();
    }
  }

  private refresh(): void {
    const state = mgrSign.getState();
    const bWaiting = state === SignState.waitGap;
    // Written on each call, ahead of the early return below: the remaining time is not part of the
    // key, and the countdown would otherwise stand still.
    this.labelRemainTime.text = bWaiting ? `冷却中${formatTime(mgrSign.getRemainTime(), '%M:%S')}` : '';
    const day = mgrSign.getSignDay();
    const current = mgrSign.getSignIndex();
    const isOver = state === SignState.signed || state === SignState.signOver;
    const bNeedAd = mgrCfg.get_from_sign_db(day, current)?.bNeedAd === true;
    // The order matters: the video is asked about only when the gift is still open and its row
    // demands one.
    const bAd = !isOver && bNeedAd && this.canOfferVideo();
    const shown = `${day} ${current} ${state} ${bAd}`;
    if (shown === this.shown) return;
    this.shown = shown;
    // Days up to 7 show the role, later days the coin.
    this.spriteRole.visible = day <= FIRST_WEEK;
    this.spriteCoin.visible = day > FIRST_WEEK;
    this.fillButton(isOver, bAd);
    // The badge is for a gift that can be had right now without a video.
    mgrTip.showBadgeWithNumber(this.buttonGet.__node, state === SignState.canSign && !bNeedAd ? 1 : 0);
    for (const [index, slot] of this.slots.entries()) {
      const isCurrent = index === current;
      slot.getChildByName('on')!.visible = isCurrent && !isOver;
      // Slots before the current one count as taken, and the current one joins them once the day
      // is over. With current at 2 and signing possible, slots 0 and 1 are taken, 2 is lit and 3
      // is plain.
      this.fillSlot(slot, day, index, index < current || (isCurrent && isOver));
    }
  }

  /** An offer that stands is not left to chance again: the button would flicker. */
  private canOfferVideo(): boolean {
    if (!this.spriteAd.visible) return mgrAd.preCheckCanTriggerAdEvent(EVENT);
    // A standing offer goes only when the ad type is no longer valid, no tries remain or a
    // cooldown runs.
    const isLeft = mgrAd.isAdTypeValid(EVENT) && mgrAd.getAdEventRemainCount(EVENT) > 0;
    return isLeft && mgrAd.getAdEventRemainCd(EVENT) <= 0;
  }

  private fillButton(isOver: boolean, bAd: boolean): void {
    // Reported only on the change from hidden to shown, so this has to come before the visibility
    // is set.
    if (bAd && !this.spriteAd.visible) reportOffer(EVENT);
    this.spriteAd.visible = bAd;
    if (isOver) this.labelGet.text = '今日已签到';
    else this.labelGet.text = bAd ? '领取' : '签 到';
    layoutH(this.boxGetLayout);
  }

  private fillSlot(slot: Node2D, day: number, index: number, bTaken: boolean): void {
    const iconPart = slot.getChildByName('iconPart') as Image;
    const iconCoin = slot.getChildByName('iconCoin') as Image;
    const labelAmount = slot.getChildByName('labelAmount') as Label;
    slot.getChildByName('tagGeted')!.visible = bTaken;
    // Slots are filled again when the day changes, so both pictures are cleared first. Without a
    // row for the day they stay hidden.
    iconPart.visible = false;
    iconCoin.visible = false;
    const row = mgrCfg.get_from_sign_db(day, index);
    // The amounts lie parallel to the item ids, hence the shared index. A part always reads x1,
    // whatever its amount says.
    for (const [i, itemId] of (row?.rewardItemId ?? []).entries()) {
      const part = mgrCfg.get_from_part_db(itemId);
      const icon = part ? iconPart : iconCoin;
      icon.visible = true;
      loadImg(icon, part?.icon ?? mgrCfg.get_from_item_template_db(itemId, 'icon'));
      labelAmount.text = part ? 'x1' : `x${row!.rewardAmount[i]}`;
    }
  }

  // ---- signing

  private onTapGet(): void {
    // During the cooldown or after signing no video is started: the tap goes to sign, which tells
    // the player why nothing happens.
    if (this.spriteAd.visible && mgrSign.getState() === SignState.canSign)
      mgrAd.triggerAdEvent(EVENT, null, true);
    else this.sign();
  }

  private sign(): void {
    const state = mgrSign.getState();
    if (state === SignState.signed) mgrTip.showMsgTip('已签到');
    else if (state === SignState.waitGap) mgrTip.showMsgTip('冷却中, 请稍后');
    else {
      mgrSdk.statisCommonEvent(STATIS_OPEN + mgrSign.getSignIndex());
      mgrSign.sign();
    }
  }
}
