import { Const, type ScaleButton } from '../../../script/qzframework';
import { DialogBase } from '../../../script/qzframework/view';
import { mgrPlayer } from '../../economy/mgrPlayer';
import { mgrAd } from '../mgrAd';
import { reportOffer, showWayOut } from './videoOffer';

const EVENT = 'pvp_like_count';
const LIKES = 5;

/** Likes for the contest, for a video. */
export class vPvpCountAdDialog extends DialogBase {
  override sourceName = 'dialog/vPvpCountAdDialog';
  override exportNodeNames = ['CC_buttonClose', 'CC_buttonAdGet', 'CC_buttonTextClose'];
  buttonClose!: ScaleButton;
  buttonAdGet!: ScaleButton;
  buttonTextClose!: ScaleButton;

  override onOpened(): void {
    this.buttonAdGet.fOnClick = () => mgrAd.triggerAdEvent(EVENT, null, true);
    this.buttonClose.fOnClick = () => this.closeDialog();
    this.buttonTextClose.fOnClick = () => this.closeDialog();
    showWayOut(this, this.buttonClose, this.buttonTextClose);
    this.registerListeners({
      MSG_AD_EVENT_SUCCESSD: ({ adEventId }) => {
        if (adEventId !== EVENT || this.__bClosing) return;
        mgrPlayer.addItemAmount(Const.ITEM_ID_PVP_LIKE_COUNT, LIKES, '看广告获得pvp次数');
        this.closeDialog();
      },
    });
    reportOffer(EVENT);
  }
}
