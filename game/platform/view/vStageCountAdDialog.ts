import type { Label } from '../../../engine/2d';
import { mgrCfg, type ScaleButton } from '../../../script/qzframework';
import { DialogBase } from '../../../script/qzframework/view';
import { mgrAd } from '../mgrAd';

/** Without a row in the event table no video plays. */
const AD_EVENT_ID_COUNT = 'stage_count_add';

/** More tries at a stage, for a video. What it pays stands in the event's row. */
export class vStageCountAdDialog extends DialogBase {
  override sourceName = 'dialog/vStageCountAdDialog';
  override exportNodeNames = ['CC_buttonClose', 'CC_labelTip', 'CC_buttonAdGet'];
  buttonClose!: ScaleButton;
  labelTip!: Label;
  buttonAdGet!: ScaleButton;

  override onOpened(): void {
    const tries = mgrCfg.get_from_ad_event_db(AD_EVENT_ID_COUNT, 'param')?.rewards?.[0]?.[1];
    this.labelTip.text = tries ? `看广告恢复${tries}次关卡挑战次数` : '看广告恢复关卡挑战次数';
    this.buttonClose.fOnClick = () => this.closeDialog();
    this.buttonAdGet.fOnClick = () => mgrAd.triggerAdEvent(AD_EVENT_ID_COUNT, null, true);
    this.registerListeners({
      MSG_AD_EVENT_SUCCESSD: ({ adEventId }) => {
        if (adEventId === AD_EVENT_ID_COUNT) this.closeDialog();
      },
    });
  }
}
