import { isOneDay, mgrCfg, type Row } from '../../script/qzframework';
import { mgrCop } from '../platform/mgrCop';

/** How a row of the refill table counts time. */
const BY_PERIODS = 1;
const ONCE_A_DAY = 2;

/** What a refill needs of the wallet. `start` is when the running period began, 0 when none runs. */
export interface RecoveringWallet {
  getAmount(itemId: number): number;
  setAmount(itemId: number, amount: number): void;
  getStart(itemId: number): number;
  setStart(itemId: number, start: number): void;
}

type RecoverRow = Row<'item_recover_db'>;

export function getRecoverMaxAmount(row: RecoverRow, wallet: RecoveringWallet): number {
  return row.maxAmountRefItemId ? wallet.getAmount(row.maxAmountRefItemId) : row.maxAmount;
}

/** Seconds until the next refill; nothing while the item is full. */
export function getRecoverRemainTime(
  row: RecoverRow,
  wallet: RecoveringWallet,
  now: number,
): number | undefined {
  if (row.mode === BY_PERIODS) {
    const start = wallet.getStart(row.id);
    return start > 0 ? Math.max(row.recoverTime - (now - start), 0) : undefined;
  }
  if (row.mode === ONCE_A_DAY) {
    const isFull = wallet.getAmount(row.id) >= getRecoverMaxAmount(row, wallet);
    return isFull ? undefined : secondsToMidnight(now);
  }
  warnOfMode(row);
  return undefined;
}

function secondsToMidnight(now: number): number {
  const date = new Date(now * 1000);
  return new Date(date.getFullYear(), date.getMonth(), date.getDate() + 1).getTime() / 1000 - now;
}

/** Gives every recovering item what the time since the last look has brought. */
export function refreshRecoverItems(wallet: RecoveringWallet, now: number): void {
  mgrCfg.forDb_from_item_recover_db((_key, row) => {
    const refill = calcRefill(row, wallet, now);
    if (!refill) return;
    const cap = getRecoverMaxAmount(row, wallet);
    const amount = wallet.getAmount(row.id) + refill.count * getRefillAmount(row);
    const isFull = amount >= cap;
    wallet.setAmount(row.id, isFull ? cap : amount);
    wallet.setStart(row.id, isFull ? 0 : refill.start);
  });
}

const getRefillAmount = (row: RecoverRow) =>
  row.recoverCopValue ? mgrCop.getNumberValue(row.recoverCopValue) : row.recoverAmount;

/** How many refills are due, and where the next period begins; nothing when none is. */
function calcRefill(
  row: RecoverRow,
  wallet: RecoveringWallet,
  now: number,
): { count: number; start: number } | null {
  const start = wallet.getStart(row.id);
  if (row.mode === BY_PERIODS) {
    if (wallet.getAmount(row.id) >= getRecoverMaxAmount(row, wallet)) {
      wallet.setStart(row.id, 0);
      return null;
    }
    // No period runs yet, or the clock was set back.
    if (start <= 0 || now < start) {
      wallet.setStart(row.id, now);
      return null;
    }
    const count = Math.floor((now - start) / row.recoverTime);
    return count > 0 ? { count, start: start + row.recoverTime * count } : null;
  }
  if (row.mode === ONCE_A_DAY) {
    if (start <= 0) {
      wallet.setStart(row.id, now);
      return null;
    }
    return isOneDay(start, now) ? null : { count: 1, start: now };
  }
  warnOfMode(row);
  return null;
}

function warnOfMode(row: RecoverRow): void {
  console.warn('警告] mgrPlayer.refreshRecoverItem 未知mode', row.mode);
}
