import { Const } from '../../script/qzframework';
import { mgrTip } from '../../script/qzframework/view';
import { duePrizes } from '../economy/duePrizes';
import { mgrPlayer } from '../economy/mgrPlayer';

const REASON = '分享成功';

/** A kind of sharing that pays diamonds a few times a day. */
export class RewardedShare {
  constructor(
    /** Item that counts the rewards left. */
    private readonly countItemId: number,
    private readonly getAmount: () => number,
    private readonly onPaid: () => void,
  ) {}

  /** The reward is safe at once: the page may not outlive her visit to another app. The answer pays and presents it. */
  earn(): () => void {
    const left = mgrPlayer.getItemAmount(this.countItemId);
    // The next share may come before this one is presented: each has its own prize.
    const key = `share${this.countItemId}-${left}`;
    if (left > 0) {
      duePrizes.keep(key, [{ itemId: Const.ITEM_ID_DIAMONDS, amount: this.getAmount() }], REASON);
      mgrPlayer.addItemAmount(this.countItemId, -1, REASON);
    }
    return () => {
      mgrTip.showMsgTip('分享成功');
      if (left <= 0) return;
      for (const paid of duePrizes.pay(key)) mgrTip.addGotItemTipGroup([{ ...paid, amountSteps: [] }]);
      this.onPaid();
    };
  }
}
