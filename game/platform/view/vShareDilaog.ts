import type { Label } from '../../../engine/2d';
import type { ScaleButton } from '../../../script/qzframework';
import { DialogBase } from '../../../script/qzframework/view';
import { mgrChannel } from '../mgrChannel';
import { mgrSdk } from '../mgrSdk';

/** Diamonds for sharing the game. They are paid when the platform says that it was shared. */
export class vShareDilaog extends DialogBase {
  override sourceName = 'dialog/vShareDilaog';
  override exportNodeNames = ['CC_buttonClose', 'CC_labelRewardAmount', 'CC_buttonShare'];
  buttonClose!: ScaleButton;
  labelRewardAmount!: Label;
  buttonShare!: ScaleButton;

  override onOpened(): void {
    this.buttonClose.fOnClick = () => this.closeDialog();
    this.buttonShare.fOnClick = () => mgrSdk.openShare();
    this.labelRewardAmount.text = String(mgrChannel.getShareRewardAmount());
    this.registerListeners({
      MSG_SDK_SHARE_RESULT: ({ bSuccessful }) => {
        if (bSuccessful) this.closeDialog();
      },
    });
  }
}
