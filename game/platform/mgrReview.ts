/*
 * Decides whether to show the rating dialog and keeps the times of the player's answers. The two
 * times are loaded from the 'review' record, checked before each automatic prompt, and saved again
 * when a button is pressed. A yes also sends the platform the command that opens its comment page.
 */
import { host } from '../../engine/core/host';
import { isOneDay, Manager, mgrRecord, stored, time } from '../../script/qzframework';
import { mgrTip } from '../../script/qzframework/view';
import { mgrSdk } from './mgrSdk';

const WARNING = '[warn] mgrReview.tryShowReviewDialog';

/** Asks the player of the iOS app to rate the game: once a day at most, and never again after a yes. */
export class mgrReview extends Manager {
  static lastAlertTime = 0;
  static lastReviewTime = 0;

  static override onLoad(): void {
    super.onLoad();
    mgrReview.loadRecord();
  }

  static override loadRecord(): void {
    super.loadRecord();
    const record = mgrRecord.read('review', {
      lastAlertTime: stored.number,
      lastReviewTime: stored.number,
    });
    // 0 stands for "not yet", also when the record holds no such value.
    mgrReview.lastAlertTime = record.lastAlertTime || 0;
    mgrReview.lastReviewTime = record.lastReviewTime || 0;
  }

  static override saveRecord(): void {
    super.saveRecord();
    const { lastAlertTime, lastReviewTime } = mgrReview;
    mgrRecord.setData('review', { lastAlertTime, lastReviewTime });
  }

  static tryShowReviewDialog(): void {
    if (!host.native) return;
    if (!host.isIOS) console.log(`${WARNING} mgrSdk.bHasReviewModule is false`);
    else if (mgrReview.lastReviewTime) console.log(`${WARNING} already reviewd`);
    else if (isOneDay(mgrReview.lastAlertTime, time())) console.log(`${WARNING} today already alerted`);
    else mgrReview.showReviewDialog();
  }

  static showReviewDialog(): void {
    const content = '喜欢我们的游戏吗？喜欢就给游戏5星好评吧！';
    mgrTip.alertPrompt2('温馨提示', content, '以后', '好的', mgrReview.onLater, mgrReview.onAgreed);
  }

  static markUnreview(): void {
    mgrReview.lastAlertTime = 0;
    mgrReview.lastReviewTime = 0;
    mgrReview.saveRecord();
  }

  private static onLater(): void {
    mgrReview.lastAlertTime = time();
    mgrReview.saveRecord();
  }

  private static onAgreed(): void {
    mgrReview.lastReviewTime = time();
    // Sets the alert time as well and saves both times in one write; lastReviewTime must be set
    // before this call or it would not be stored.
    mgrReview.onLater();
    mgrSdk.sendMsgToSdk({ cmd: '/c/openInviteComment', data: {} });
  }
}
