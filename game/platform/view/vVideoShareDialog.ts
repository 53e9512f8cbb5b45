import type { Label, Node2D, Texture2D } from '../../../engine/2d';
import { getBigNumberStr, type ScaleButton } from '../../../script/qzframework';
import { DialogBase } from '../../../script/qzframework/view';
import { mgrChannel } from '../mgrChannel';
import { mgrSdk } from '../mgrSdk';
import { showWayOut } from './videoOffer';

const WAY_OUT = { mode: 'video_share_mode', delay: 'video_share_delay_time', alpha: 0.5 };

/** Offers to share the video of what has just been played. */
export class vVideoShareDialog extends DialogBase<{
  texture2d?: Texture2D | null;
  fOnSure?(): void;
  fOnCancle?(): void;
}> {
  override sourceName = 'dialog/vVideoShareDialog';
  override exportNodeNames = [
    'CC_imagePic',
    'CC_boxRewardTip',
    'CC_labelRewardAmount',
    'CC_buttonShare',
    'CC_buttonTextClose',
    'CC_buttonClose',
  ];
  imagePic!: Node2D;
  boxRewardTip!: Node2D;
  labelRewardAmount!: Label;
  buttonShare!: ScaleButton;
  buttonTextClose!: ScaleButton;
  buttonClose!: ScaleButton;

  override onOpened(): void {
    this.buttonClose.fOnClick = () => this.decline();
    this.buttonTextClose.fOnClick = () => this.decline();
    this.buttonShare.fOnClick = () => this.share();
    const { texture2d } = this.context;
    const { width, height } = this.imagePic;
    if (texture2d) this.imagePic.graphics.texture(texture2d, 0, 0, width, height);
    const amount = mgrChannel.getRecordRewardAmount();
    this.labelRewardAmount.text = getBigNumberStr(amount);
    this.boxRewardTip.visible = amount > 0;
    showWayOut(this, this.buttonClose, this.buttonTextClose, WAY_OUT);
  }

  private decline(): void {
    this.context.fOnCancle?.();
    this.closeDialog();
  }

  private share(): void {
    this.context.fOnSure?.();
    mgrSdk.shareGameVideo();
    this.closeDialog();
  }
}
