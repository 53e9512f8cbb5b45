import type { Label, Node2D } from '../../engine/2d';
import type { ScaleButton } from '../../script/qzframework/component/ScaleButton';
import { mgrChannel } from '../platform/mgrChannel';
import { mgrSdk } from '../platform/mgrSdk';

interface ShareNodes {
  buttonShare: ScaleButton;
  spriteShareIcon: Node2D;
  labelShareAmount: Label;
}

/** Shows a result's share button where the platform can share, with the diamonds that it brings today. */
export function offerShare({ buttonShare, spriteShareIcon, labelShareAmount }: ShareNodes): void {
  const button = buttonShare.__node;
  const amount = mgrChannel.getShareRewardAmount();
  button.visible = mgrChannel.canShare();
  spriteShareIcon.visible = amount > 0;
  labelShareAmount.visible = amount > 0;
  labelShareAmount.text = `+${amount}`;
  buttonShare.fOnClick = () => {
    button.visible = false;
    mgrSdk.openShare();
  };
}
