import {
  Const,
  isOneDay,
  Manager,
  mgrCfg,
  mgrRecord,
  mgrWordFilter,
  pickOne,
  RoundTableProbability,
  random,
  stored,
  Timer,
  time,
} from '../../script/qzframework';
import { mgrSdk } from '../platform/mgrSdk';
import {
  getRecoverMaxAmount,
  getRecoverRemainTime,
  type RecoveringWallet,
  refreshRecoverItems,
} from './recovery';

const NAME_TRIES = 1000;

/**
 * The player's wallet. Everything that can be counted is an item with a whole amount that is never below 0:
 * currencies, experience, tickets, potions, foods, dance actions and clothing parts (owned from 1 on). Every
 * change passes here and is announced as `MSG_ITEM_AMOUNT_CHANGED`. Holds the player's name and id too.
 */
export class mgrPlayer extends Manager {
  static playerName = '';
  static items: Record<string, number> = {};
  static lastDailyRefreshTime = 0;
  static recoverCostTimes: Record<string, number> = {};
  static uid: string | undefined;
  static beginGameTime = 0;
  static bRenamePlayerName: boolean | undefined;

  /** What the latest further copy of an item was turned into, by the item; for this run only. */
  static repeatSellItems: Record<number, number> = {};
  /** What she held of an item before its latest change. */
  private static readonly lastItemsCount: Record<number, number> = {};

  private static readonly recovering: RecoveringWallet = {
    getAmount: (itemId) => mgrPlayer.getItemAmount(itemId),
    setAmount: (itemId, amount) => mgrPlayer._setItemAmount(itemId, amount),
    getStart: (itemId) => mgrPlayer.recoverCostTimes[itemId] ?? 0,
    setStart: (itemId, start) => {
      if ((mgrPlayer.recoverCostTimes[itemId] ?? 0) === start) return;
      mgrPlayer.recoverCostTimes[itemId] = start;
      mgrPlayer.saveRecord();
    },
  };

  static override onLoad(): void {
    super.onLoad();
    mgrPlayer.loadRecord();
    Timer.callLoop(1, mgrPlayer.refresh, true);
  }

  static override loadRecord(): void {
    super.loadRecord();
    const record = mgrRecord.read('player', {
      playerName: stored.text,
      items: stored.mapOf(stored.count),
      lastDailyRefreshTime: stored.number,
      recoverCostTimes: stored.mapOf(stored.number),
      uid: stored.text,
      beginGameTime: stored.number,
      bRenamePlayerName: stored.flag,
    });
    mgrPlayer.playerName = record.playerName ?? '';
    mgrPlayer.items = record.items ?? {};
    mgrPlayer.lastDailyRefreshTime = record.lastDailyRefreshTime ?? 0;
    mgrPlayer.recoverCostTimes = record.recoverCostTimes ?? {};
    mgrPlayer.uid = record.uid;
    mgrPlayer.beginGameTime = record.beginGameTime ?? 0;
    mgrPlayer.bRenamePlayerName = record.bRenamePlayerName;
    if (!mgrPlayer.beginGameTime) {
      mgrPlayer.beginGameTime = time();
      mgrPlayer.saveRecord();
    }
    mgrCfg.forDb_from_item_template_db((_key, row) => {
      mgrPlayer.items[row.id] ??= row.defaultAmount;
    });
    mgrPlayer.refresh();
  }

  static override saveRecord(): void {
    super.saveRecord();
    mgrRecord.setData('player', {
      playerName: mgrPlayer.playerName,
      items: mgrPlayer.items,
      lastDailyRefreshTime: mgrPlayer.lastDailyRefreshTime,
      recoverCostTimes: mgrPlayer.recoverCostTimes,
      uid: mgrPlayer.uid,
      beginGameTime: mgrPlayer.beginGameTime,
      bRenamePlayerName: mgrPlayer.bRenamePlayerName,
    });
  }

  static getItemAmount(itemId: number): number {
    return mgrPlayer.items[itemId] ?? 0;
  }

  /**
   * The one way to pay and to charge. A reason that is a number is a statistics point (4xxxx gold, 5xxxx
   * diamonds). Whoever charges looks first whether the player has enough.
   */
  static addItemAmount(itemId: number, amountDelta: number, reason: string): void {
    // A text or a fraction would spoil the wallet for good.
    if (!Number.isSafeInteger(itemId) || !Number.isSafeInteger(amountDelta)) {
      console.warn('警告] mgrPlayer.addItemAmount arg is wrong!', itemId, amountDelta);
      return;
    }
    let changedId = itemId;
    let delta = amountDelta;
    if (delta > 0) {
      const row = mgrCfg.get_from_item_template_db(itemId);
      if (!row) {
        console.warn('警告] mgrPlayer.addItemAmount itemId 不存在! itemId: ', itemId);
        return;
      }
      if (row.sellItemId && mgrPlayer.getItemAmount(itemId) >= 1) {
        changedId = row.sellItemId;
        delta *= row.sellItemAmount;
        mgrPlayer.repeatSellItems[itemId] = delta;
      }
    }
    mgrPlayer._setItemAmount(changedId, mgrPlayer.getItemAmount(changedId) + delta);
    if (changedId === Const.ITEM_ID_DIAMONDS || changedId === Const.ITEM_ID_GOLD) {
      mgrSdk.statisOnAddItemAmount(changedId, delta, reason);
    }
  }

  static _setItemAmount(itemId: number, amount: number): void {
    if (!Number.isSafeInteger(itemId) || !Number.isSafeInteger(amount)) {
      console.warn('警告] mgrPlayer.setItemAmount arg is wrong!', itemId, amount);
      return;
    }
    const previous = mgrPlayer.getItemAmount(itemId);
    if (previous === amount) return;
    mgrPlayer.items[itemId] = Math.max(amount, 0);
    mgrPlayer.lastItemsCount[itemId] = previous;
    mgrPlayer.sendMsg('MSG_ITEM_AMOUNT_CHANGED', { itemId, amountDelta: amount - previous });
    mgrPlayer.saveRecord();
  }

  /** Whether the item's latest change has brought her one where she had none. */
  static isFirstCopy(itemId: number): boolean {
    return mgrPlayer.lastItemsCount[itemId] === 0 && mgrPlayer.getItemAmount(itemId) > 0;
  }

  static getRepeatSellCount(itemId: number): number {
    return mgrPlayer.repeatSellItems[itemId] ?? 0;
  }

  static getRecoverMaxAmount(itemId: number): number {
    const row = mgrCfg.get_from_item_recover_db(itemId);
    return row ? getRecoverMaxAmount(row, mgrPlayer.recovering) : 0;
  }

  /** Seconds until the item's next refill; nothing when it is full. */
  static getRecoverRemainTime(itemId: number): number | undefined {
    const row = mgrCfg.get_from_item_recover_db(itemId);
    return row && getRecoverRemainTime(row, mgrPlayer.recovering, time());
  }

  static getRecoverTime(itemId: number): number {
    return mgrCfg.get_from_item_recover_db(itemId, 'recoverTime') ?? 0;
  }

  /** Draws what a box holds; the caller grants it. */
  static openItemBox(boxId: number): { itemId: number; amount: number } {
    const row = RoundTableProbability(mgrCfg.get_from_random_box_db(boxId), 'weight');
    if (!row) {
      console.warn('警告] mgrPlayer.openItemBox empty box', boxId);
      return { itemId: Const.ITEM_ID_GOLD, amount: 0 };
    }
    return { itemId: row.itemId, amount: random(row.minCount, row.maxCount) };
  }

  /** A name that nobody chose: the player's first one, and those of the generated players. */
  static calcRandomName(): string {
    const lists: string[][] = [[], [], []];
    mgrCfg.forDb_from_random_name_db((_key, row) => {
      for (const [index, word] of [row.word1, row.word2, row.word3].entries()) lists[index].push(word);
    });
    for (let i = 0; i < NAME_TRIES; i++) {
      const name = lists.map((words) => pickOne(words)).join('');
      if (!mgrWordFilter.hasSymbol(name) && mgrWordFilter.checkStr(name)) return name;
    }
    return '';
  }

  static getName(): string {
    mgrPlayer.playerName ||= mgrPlayer.calcRandomName();
    return mgrPlayer.playerName;
  }

  static setName(playerName: string): void {
    mgrPlayer.playerName = playerName;
    mgrPlayer.bRenamePlayerName = true;
    mgrPlayer.saveRecord();
    mgrPlayer.sendMsg('MSG_PLAYER_NAME_CHANGED');
  }

  static getUid(): string | undefined {
    return mgrPlayer.uid;
  }

  static setUid(uid: string | undefined): void {
    mgrPlayer.uid = uid;
  }

  private static refresh(): void {
    const now = time();
    if (!isOneDay(mgrPlayer.lastDailyRefreshTime, now)) {
      mgrPlayer.lastDailyRefreshTime = now;
      mgrPlayer.saveRecord();
    }
    refreshRecoverItems(mgrPlayer.recovering, now);
  }
}
