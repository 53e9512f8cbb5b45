import type { Label } from '../../../engine/2d';
import { AD_EVENT_ID, formatTime, layoutH, type ScaleButton, Timer } from '../../../script/qzframework';
import { DialogBase, mgrTip } from '../../../script/qzframework/view';
import { mgrAd } from '../../platform/mgrAd';
import { mgrMerge } from '../mgrMerge';
import { offerVideo } from './videoDialog';

const { ad_free_unlock_synthetise: FREE_PLACE } = AD_EVENT_ID.VIDEO;
const SPACE = 8;

interface PlaceContext {
  type: number;
  /** Number of the place on its board. */
  soilId: number;
}

/** Opens a place of the merge board for a video. */
export class vSynthetiseSoilUnlockDialog extends DialogBase<PlaceContext> {
  override sourceName = 'dialog/vSynthetiseSoilUnlockDialog';
  override exportNodeNames = ['CC_buttonBack', 'CC_buttonUnlock', 'CC_label2', 'CC_buttonTextClose'];
  buttonBack!: ScaleButton;
  buttonUnlock!: ScaleButton;
  label2!: Label;
  buttonTextClose!: ScaleButton;

  override onOpened(): void {
    this.buttonUnlock.fOnClick = () => {
      if (mgrAd.getAdEventRemainCd(FREE_PLACE) > 0) mgrTip.showMsgTip('冷却中...');
      else mgrAd.triggerAdEvent(FREE_PLACE, null, true);
    };
    this.refresh();
    Timer.callLoop(1, () => this.refresh(), this);
    offerVideo(this, FREE_PLACE, [this.buttonBack, this.buttonTextClose], () => {
      mgrMerge.unlockSoil(this.context.type, this.context.soilId, true);
      this.closeDialog();
      this.sendMsg('MSG_SOIL_REFRESH');
    });
  }

  private refresh(): void {
    const wait = mgrAd.getAdEventRemainCd(FREE_PLACE);
    this.label2.text = wait > 0 ? formatTime(wait, '%M:%S') : '解锁';
    layoutH(this.buttonUnlock.__node, SPACE);
  }
}
