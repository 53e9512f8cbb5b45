import { mgrRecord, stored } from '../../script/qzframework';
import { mgrTip } from '../../script/qzframework/view';
import { mgrPlayer } from './mgrPlayer';
import { type Reward, sumRewards } from './rewardBoxes';

const MEMBER = 'duePrizes';

const reward = stored.shape({ itemId: stored.idOf('item_template_db'), amount: stored.count });
const prizes = stored.mapOf(stored.shape({ rewards: stored.listOf(reward), reason: stored.text }));

const read = () => mgrRecord.read(MEMBER, { prizes }).prizes ?? {};

/**
 * Prizes that are earned and still wait for their button or the end of an animation. They stand in the save record,
 * so a page that is closed meanwhile loses none, and they leave it as they are paid, so none is paid twice.
 */
export const duePrizes = {
  /** Call it where the outcome is saved. `key` says what the prize is for; an older one of that key is paid now. */
  keep(key: string, rewards: readonly Reward[], reason: string): void {
    duePrizes.pay(key);
    mgrRecord.setData(MEMBER, { prizes: { ...read(), [key]: { rewards, reason } } });
  },

  /** Takes a prize out for a caller who pays it in its own way, at once. Nothing when it is paid already. */
  take(key: string): { rewards: Reward[]; reason: string } | undefined {
    const { [key]: prize, ...others } = read();
    if (prize) mgrRecord.setData(MEMBER, { prizes: others });
    return prize;
  },

  /** Pays a prize, `ratio` times over, and answers what was paid, for the caller to present. */
  pay(key: string, ratio = 1): Reward[] {
    const prize = duePrizes.take(key);
    if (!prize) return [];
    const paid = prize.rewards.map(({ itemId, amount }) => ({ itemId, amount: amount * ratio }));
    for (const { itemId, amount } of paid) mgrPlayer.addItemAmount(itemId, amount, prize.reason);
    return paid;
  },

  /** Pays and presents whatever she has left behind. The hub calls it when she comes. */
  payAll(): void {
    const paid = Object.keys(read()).flatMap((key) => duePrizes.pay(key));
    for (const { itemId, amount } of sumRewards(paid)) mgrTip.addGotItemTip(itemId, amount);
  },
};
