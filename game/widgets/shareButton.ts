import type { Label, Node2D } from '../../engine/2d';
import type { ScaleButton } from '../../script/qzframework';
import { mgrChannel } from '../platform/mgrChannel';
import { mgrSdk } from '../platform/mgrSdk';

interface ShareNodes {
  buttonShare: ScaleButton;
  spriteShareIcon: Node2D;
  labelShareAmount: Label;
}

/** Shows a share button where the platform can share, with the diamonds that it brings today. */
export function showShare({ buttonShare, spriteShareIcon, labelShareAmount }: ShareNodes): void {
  const amount = mgrChannel.getShareRewardAmount();
  buttonShare.__node.visible = mgrChannel.canShare();
  spriteShareIcon.visible = amount > 0;
  labelShareAmount.visible = amount > 0;
  labelShareAmount.text = `+${amount}`;
}

/** Lets the player share a result, once. */
export function offerShare(nodes: ShareNodes): void {
  const { buttonShare } = nodes;
  showShare(nodes);
  buttonShare.fOnClick = () => {
    buttonShare.__node.visible = false;
    mgrSdk.openShare();
  };
}
