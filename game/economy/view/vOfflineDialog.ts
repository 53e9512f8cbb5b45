/*
 * Shows how long the player was away and the gold earned meanwhile, then pays it out once. The
 * plain button and the success message of the video both end in `take`, which differs by its ratio
 * alone. `fillAdMode` decides which of the two offers are visible, from whether a video can be
 * had, whether videos come first and whether the box is ticked. When the record is taken over, the
 * reward is read again, and the dialog refills or closes.
 */
import type { Label, Node2D } from '../../../engine/2d';
import {
  Const,
  CustomTween,
  formatTime,
  getBigNumberStr,
  type QZCheckBox,
  type ScaleButton,
} from '../../../script/qzframework';
import { DialogBase } from '../../../script/qzframework/view';
import { mgrAd } from '../../platform/mgrAd';
import { mgrSdk } from '../../platform/mgrSdk';
import { isVideoFirst, reportOffer } from '../../platform/view/videoOffer';
import { mgrOfflineReward } from '../mgrOfflineReward';
import { giveItem } from '../rewardBoxes';

const EVENT = 'double_offline';
const STATIS_TAKEN = 30000;
const LIGHT_TURN_MS = 8000;
/** So small the sparkles stay off the texts. */
const SPARKLE_SCALE = 0.5;
/** An amount that stands alone is larger. */
const ALONE_SCALE = 1.15;
/** What a video makes of the gold. */
const VIDEO_RATIO = 3;

/** Gold that the heroine has earned while nobody was there: once, or three times for a video. */
export class vOfflineDialog extends DialogBase {
  override sourceName = 'dialog/vOfflineDialog';
  override exportNodeNames = [
    'CC_spriteTitle',
    'CC_labelTime',
    'CC_boxGet',
    'CC_spriteLightNormal',
    'CC_labelRewardCountNoraml',
    'CC_buttonget',
    'CC_boxAdGet',
    'CC_buttonAd',
    'CC_boxAd',
    'CC_labelRewardCountAd',
    'CC_labelAdModeTip',
    'CC_checkBoxAd',
  ];
  spriteTitle!: Node2D;
  labelTime!: Label;
  boxGet!: Node2D;
  spriteLightNormal!: Node2D;
  labelRewardCountNoraml!: Label;
  buttonget!: ScaleButton;
  boxAdGet!: Node2D;
  buttonAd!: ScaleButton;
  boxAd!: Node2D;
  labelRewardCountAd!: Label;
  labelAdModeTip!: Label;
  checkBoxAd!: QZCheckBox;

  override onOpened(): void {
    this.fillData();
    this.add3DEffectAtFront('eff_ui_baoxiang_loop', this.boxGet, 0, SPARKLE_SCALE);
    // Merely starts the video; the gold is paid by the listener below, when the success message
    // carries this event's id.
    this.buttonAd.fOnClick = () => mgrAd.triggerAdEvent(EVENT, null, true);
    this.buttonget.fOnClick = () => this.take(1);
    this.checkBoxAd.changeCallback = () => this.fillAdMode();
    // Set before `fillAdMode` runs, since that method takes this visibility as the answer to
    // whether a video can be had.
    this.boxAdGet.visible = mgrAd.preCheckCanTriggerAdEvent(EVENT);
    if (this.boxAdGet.visible) {
      this.add3DEffectAtFront('eff_ui_qiandao_lh', this.boxAd, 0, SPARKLE_SCALE);
      this.add3DEffectAtFront('eff_ui_gongxihuode_star', this.boxAd, 0, SPARKLE_SCALE);
    }
    this.fillAdMode();
    this.registerListeners({
      MSG_AD_EVENT_SUCCESSD: ({ adEventId }) => {
        if (adEventId === EVENT) this.take(VIDEO_RATIO);
      },
      MSG_RECORD_TAKEN_OVER: () => this.onTakenOver(),
    });
    CustomTween.roke(this.spriteTitle);
    CustomTween.rotateForever(this.spriteLightNormal, LIGHT_TURN_MS);
    reportOffer(EVENT);
  }

  private fillData(): void {
    const [seconds, gold] = mgrOfflineReward.getOfflineReward();
    this.labelTime.text = formatTime(seconds, '%H小时%M分%S秒');
    this.labelRewardCountNoraml.text = getBigNumberStr(gold);
    // Shows what the video adds, not the total: 500 gold reads "+1000" here, and `take` pays 1500.
    this.labelRewardCountAd.text = `+${getBigNumberStr(gold * (VIDEO_RATIO - 1))}`;
  }

  /** In the other page she may have taken the gold already. */
  private onTakenOver(): void {
    const [, gold] = mgrOfflineReward.getOfflineReward();
    if (gold > 0) this.fillData();
    else this.closeDialog();
  }

  /** Where the video comes first, the plain amount is there once the box is unticked. */
  private fillAdMode(): void {
    const bChoice = this.boxAdGet.visible && isVideoFirst();
    this.checkBoxAd.__node.visible = bChoice;
    this.labelAdModeTip.visible = bChoice;
    // The plain offer hides just when the video offer is visible, so one of the two is there to
    // take in every case. Ticked, the video stands alone at 1.15; unticked, both stand at 1;
    // without a video, the plain one stands alone at 1.15.
    this.boxGet.visible = !bChoice || !this.checkBoxAd.bCheck;
    const isAlone = !this.boxGet.visible || !this.boxAdGet.visible;
    for (const box of [this.boxGet, this.boxAdGet]) box.scale(isAlone ? ALONE_SCALE : 1);
  }

  private take(ratio: number): void {
    // A tap and a video's success can both arrive; whichever comes after closing has begun pays
    // nothing.
    if (this.__bClosing) return;
    // Read before the reward is marked as taken further down, because the payment depends on this
    // amount.
    const [, gold] = mgrOfflineReward.getOfflineReward();
    const isVideo = ratio > 1;
    giveItem(Const.ITEM_ID_GOLD, gold * ratio, isVideo ? '40006' : '40005');
    this.closeDialog();
    mgrOfflineReward.markOfflineRewardGeted();
    mgrSdk.statisCommonEvent(STATIS_TAKEN, isVideo ? '1' : '0');
  }
}
