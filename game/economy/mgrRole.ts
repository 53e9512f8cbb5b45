import type { Texture2D } from '../../engine/2d';
import {
  Const,
  decodeTexture,
  encodeTexture,
  isOneDay,
  Manager,
  mgrCfg,
  mgrRecord,
  random,
  stored,
  Timer,
  time,
} from '../../script/qzframework';
import { DialogBase, mgrDirector, mgrTip, require } from '../../script/qzframework/view';
import { mgrCop } from '../platform/mgrCop';
import { mgrSdk } from '../platform/mgrSdk';
import { mgrPlayer } from './mgrPlayer';
import { readPhoto, type SavedPhoto, writePhoto } from './photoStore';
import { giveItem } from './rewardBoxes';
import { calcLevelAndProgress } from './roleLevel';

const LEVEL_UP_DIALOG = 'vRoleLevelUpDialog';
/** Its prize is hers before its lights have stopped: nothing may give that away, or open over them. */
const isLotteryOpen = () => DialogBase.ShowingDialog.includes('vAdFreeExtractDialog');

/** Reasons of a level's rewards; the numbers are statistics points. */
const REWARD_REASONS: Record<number, string> = {
  [Const.ITEM_ID_GOLD]: '40002',
  [Const.ITEM_ID_DIAMONDS]: '50005',
};

/**
 * The heroine's level, which follows from her experience, and what it brings: the gold that she earns a second.
 * That output is the scale of most prices and rewards. Also her money jar, the golden egg and her photos.
 */
export class mgrRole extends Manager {
  static bUnitOutputUnlocked = false;
  /** Since when the money jar fills. */
  static lastSettlementOutputTime = 0;
  static bBorn = false;
  static lastEggTime = 0;
  static todayEggCount = 0;
  /** The latest level whose reward was taken. */
  private static rewardedLevel = 0;

  /** Level and experience at the latest level check. */
  private static checkedLevel = 0;
  private static checkedExp = 0;
  private static photos = new Map<string, SavedPhoto>();
  private static readonly photoTextures = new Map<string, Texture2D>();

  static override onLoad(): void {
    super.onLoad();
    mgrRole.loadRecord();
    mgrRole.registerListeners({ MSG_ITEM_AMOUNT_CHANGED: mgrRole.onMsgItemAmountChanged });
  }

  static override loadRecord(): void {
    super.loadRecord();
    const record = mgrRecord.read('mgrRole', {
      bUnitOutputUnlocked: stored.flag,
      lastSettlementOutputTime: stored.number,
      bBorn: stored.flag,
      lastEggTime: stored.number,
      todayEggCount: stored.count,
      rewardedLevel: stored.idOf('role_level_db'),
    });
    mgrRole.bUnitOutputUnlocked = record.bUnitOutputUnlocked ?? false;
    mgrRole.lastSettlementOutputTime = record.lastSettlementOutputTime ?? 0;
    mgrRole.bBorn = record.bBorn ?? false;
    mgrRole.lastEggTime = record.lastEggTime ?? 0;
    mgrRole.todayEggCount = record.todayEggCount ?? 0;
    mgrRole.rewardedLevel = record.rewardedLevel ?? mgrRole.level;
    mgrRole.photos = new Map();
    mgrRole.checkedLevel = mgrRole.rewardedLevel;
    mgrRole.checkedExp = mgrRole.level > mgrRole.checkedLevel ? -1 : mgrRole.exp;
    // From now on a level whose reward she has not taken can be told from the record.
    if (record.rewardedLevel === undefined) mgrRole.saveRecord();
  }

  static override saveRecord(): void {
    super.saveRecord();
    mgrRecord.setData('mgrRole', {
      bUnitOutputUnlocked: mgrRole.bUnitOutputUnlocked,
      lastSettlementOutputTime: mgrRole.lastSettlementOutputTime,
      bBorn: mgrRole.bBorn,
      lastEggTime: mgrRole.lastEggTime,
      todayEggCount: mgrRole.todayEggCount,
      rewardedLevel: mgrRole.rewardedLevel,
    });
  }

  // ---- level

  private static get exp(): number {
    return mgrPlayer.getItemAmount(Const.ITEM_ID_INTERACTION_EXP);
  }

  static get level(): number {
    return mgrRole.calcLevel(mgrRole.exp);
  }

  static get levelProgress(): number {
    return mgrRole.calcLevelProgress(mgrRole.exp);
  }

  static calcLevel(exp: number): number {
    return calcLevelAndProgress(exp).level;
  }

  static calcLevelProgress(exp: number): number {
    return calcLevelAndProgress(exp).progress;
  }

  /** The first copy of each clothing part is experience. */
  private static onMsgItemAmountChanged({ itemId }: { itemId: number }): void {
    const addExp = mgrCfg.get_from_part_db(itemId, 'addExp');
    if (!addExp || !mgrPlayer.isFirstCopy(itemId)) return;
    mgrPlayer.addItemAmount(Const.ITEM_ID_INTERACTION_EXP, addExp, '经验');
    const present = () => mgrTip.addGotItemTip(Const.ITEM_ID_INTERACTION_EXP, addExp);
    if (isLotteryOpen()) Timer.callWhen(() => !isLotteryOpen(), present, mgrRole);
    else Timer.callLater(0.1, present);
  }

  /** Called when new experience has been seen to arrive: celebrates a new level. */
  static tryUpgradeLevel(): void {
    const { exp, level } = mgrRole;
    if (exp === mgrRole.checkedExp) return;
    if (isLotteryOpen()) {
      const isQuiet = () => !isLotteryOpen() && mgrTip.isAllGotItemTipDisplayed();
      Timer.callWhen(isQuiet, mgrRole.tryUpgradeLevel, mgrRole);
      return;
    }
    if (level > mgrRole.checkedLevel) {
      // The dialog of an earlier level may have paid for this one already.
      const isOpen = require.requireModule(LEVEL_UP_DIALOG)?.instance;
      if (!isOpen && level > mgrRole.rewardedLevel) mgrDirector.openDialog(LEVEL_UP_DIALOG, undefined, true);
      mgrRole.sendMsg('MSG_LEVEL_UP', { level });
      mgrSdk.statisCommonEvent(mgrCfg.get_from_role_level_db(level, 'statisPoint') ?? 0);
    }
    mgrRole.checkedLevel = level;
    mgrRole.checkedExp = exp;
    mgrRole.sendMsg('MSG_ROLE_EXP_CHANGED');
  }

  /** The level check as soon as a celebration cuts into nothing: no dance, and no dialog but those `below` it. */
  static upgradeLevelWhenFree(below: readonly string[] = []): void {
    const isFree = () =>
      DialogBase.ShowingDialog.every((name) => name === 'vGuideMaskDialog' || below.includes(name)) &&
      !mgrDirector.isChangingScene() &&
      !mgrDirector.getTopView()?.isBusy();
    Timer.callWhen(isFree, () => mgrRole.tryUpgradeLevel(), mgrRole);
  }

  /** After a start: pays for a level that she reached in her last visit, if that ended before she took the reward. */
  static payMissedLevel(): void {
    if (mgrRole.level <= mgrRole.rewardedLevel) return;
    mgrRole.obtainLevelUpReward();
    mgrRole.tryUpgradeLevel();
  }

  /** Pays what the step to the present level brings, once. */
  static obtainLevelUpReward(bTip = true, ratio = 1): void {
    const newLevel = Math.max(mgrRole.level, 2);
    if (newLevel <= mgrRole.rewardedLevel) return;
    mgrRole.rewardedLevel = newLevel;
    mgrRole.saveRecord();
    for (const [itemId, amount] of mgrCfg.get_from_role_level_db(newLevel - 1, 'rewards') ?? []) {
      const paid = Math.floor(amount * ratio);
      mgrPlayer.addItemAmount(itemId, paid, REWARD_REASONS[itemId] ?? '升级奖励');
      if (bTip) mgrTip.addGotItemTip(itemId, paid, [], { bFromAd: ratio > 1 });
    }
  }

  // ---- gold output and the money jar

  /** Gold a second at the present level: the scale of all amounts that are given in seconds. */
  static getUnitOutPut(): number {
    return mgrCfg.get_from_role_level_db(mgrRole.level, 'unitOutput') ?? 0;
  }

  /** The gold of so many seconds of her output. */
  static calcGold(seconds: number): number {
    return Math.floor(seconds * mgrRole.getUnitOutPut());
  }

  static getMaxCumulativeOutTime(): number {
    return mgrCfg.get_from_role_level_db(mgrRole.level, 'maxCumulativeOutTime') ?? 0;
  }

  static isUnlockedUnitOutput(): boolean {
    return mgrRole.bUnitOutputUnlocked;
  }

  static unlockUnitOutput(): void {
    if (mgrRole.bUnitOutputUnlocked) return;
    mgrRole.bUnitOutputUnlocked = true;
    mgrRole.lastSettlementOutputTime = time();
    mgrRole.saveRecord();
  }

  /** Seconds for which the jar has been filling. */
  private static get fillTime(): number {
    const now = time();
    if (mgrRole.lastSettlementOutputTime > now) {
      // The clock was set back: the jar fills from now on, not only when the old time returns.
      mgrRole.lastSettlementOutputTime = now;
      mgrRole.saveRecord();
    }
    return Math.min(now - mgrRole.lastSettlementOutputTime, mgrRole.getMaxCumulativeOutTime());
  }

  static getProgress(): number {
    return mgrRole.fillTime / mgrRole.getMaxCumulativeOutTime();
  }

  static calcCurOutput(): number {
    return Math.ceil(mgrRole.fillTime * mgrRole.getUnitOutPut());
  }

  /** Empties the jar into the wallet. */
  static setttlementOutput(): number | undefined {
    if (!mgrRole.bUnitOutputUnlocked) return 0;
    const output = mgrRole.calcCurOutput();
    if (output <= 0) return undefined;
    giveItem(Const.ITEM_ID_GOLD, output, '40004');
    mgrRole.lastSettlementOutputTime = time();
    mgrRole.saveRecord();
    mgrRole.sendMsg('MSG_HARVEST_GOLD');
    return output;
  }

  // ---- the golden egg

  static tryShowGoldEgg(): void {
    const now = time();
    if (!isOneDay(mgrRole.lastEggTime, now)) {
      mgrRole.todayEggCount = 0;
      mgrRole.lastEggTime = 0;
      mgrRole.saveRecord();
    }
    // The clock was set back: the rest runs from now on.
    mgrRole.lastEggTime = Math.min(mgrRole.lastEggTime, now);
    if (mgrCop.getNumberValue('smash_egg_cd') > now - mgrRole.lastEggTime) {
      console.log('金蛋cd中...');
      return;
    }
    if (mgrCop.getNumberValue('smash_egg_daily_count') <= mgrRole.todayEggCount) return;
    if (random(0, 100) > mgrCop.getNumberValue('smash_egg_ratio')) return;
    mgrDirector.openDialog('vSmashEggConfirmDialog');
  }

  static addEggCount(): void {
    mgrRole.todayEggCount++;
    mgrRole.lastEggTime = time();
    mgrRole.saveRecord();
  }

  // ---- photos

  /** False when the device has no room: the photo is there until the game ends. */
  static savePhoto(key: string, texture: Texture2D): boolean {
    const photo = { width: texture.width, height: texture.height, base65Str: encodeTexture(texture) };
    mgrRole.photoTextures.set(key, texture);
    mgrRole.photos.set(key, photo);
    return writePhoto(key, photo);
  }

  static getPhoto(key: string): SavedPhoto | undefined {
    const photo = mgrRole.photos.get(key) ?? readPhoto(key);
    if (photo) mgrRole.photos.set(key, photo);
    return photo;
  }

  /** The photo as a texture; nothing when none is stored. */
  static parsePhoto(key: string, data = mgrRole.getPhoto(key)): Texture2D | undefined {
    const texture =
      mgrRole.photoTextures.get(key) ?? (data && decodeTexture(data.base65Str, data.width, data.height));
    if (texture) mgrRole.photoTextures.set(key, texture);
    return texture;
  }

  // ---- her first day

  static isBorned(): boolean {
    return mgrRole.bBorn;
  }

  static maskBorned(): void {
    mgrRole.bBorn = true;
    mgrRole.saveRecord();
  }
}
