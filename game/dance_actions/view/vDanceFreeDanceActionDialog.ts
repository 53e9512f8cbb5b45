import { AD_EVENT_ID, type ScaleButton } from '../../../script/qzframework';
import { DialogBase } from '../../../script/qzframework/view';
import { mgrAd } from '../../platform/mgrAd';
import { offerVideo } from './videoDialog';

const { ad_free_synthetise_item: FREE_STEP } = AD_EVENT_ID.VIDEO;

/** A new dance action for a video. The board makes it: it hears of the video itself. */
export class vDanceFreeDanceActionDialog extends DialogBase {
  override sourceName = 'dialog/vDanceFreeDanceActionDialog';
  override exportNodeNames = ['CC_buttonClose', 'CC_buttonAdGet', 'CC_buttonTextClose'];
  buttonClose!: ScaleButton;
  buttonAdGet!: ScaleButton;
  buttonTextClose!: ScaleButton;

  override onOpened(): void {
    this.buttonAdGet.fOnClick = () => mgrAd.triggerAdEvent(FREE_STEP, null, true);
    offerVideo(this, FREE_STEP, [this.buttonClose, this.buttonTextClose], () => this.closeDialog());
  }
}
