/*
 * Keeps the eating gauge together with two drawn foods: the one she longs for and the one the shop
 * commends for the day. Both are drawn only when somebody asks for them, and 0 stands for none
 * drawn yet. Eating takes the food from the player's items, raises the gauge and uses up the
 * longing, so that the next question draws a new favorite. The gauge itself, with its potion and
 * its config, comes from InteractionGauge.
 */
import {
  isOneDay,
  mgrCfg,
  mgrRecord,
  pickOne,
  type Row,
  rowsOf,
  stored,
  time,
} from '../../script/qzframework';
import { mgrPlayer } from '../economy/mgrPlayer';
import { mgrRole } from '../economy/mgrRole';
import { InteractionGauge, type PotionResult, type PotionRule } from '../needs/interactionGauge';
import { mgrSdk } from '../platform/mgrSdk';

/** Shares of a full belly. */
const NOT_HUNGRY = 0.8;
const FULL = 0.95;

const FAVORITE_FACTOR = 1.5;
const PLAIN_FACTOR = 0.5;

/** What came of offering her a food. */
export enum EatResult {
  eaten = 0,
  full = 1,
  missing = 2,
  favorite = 3,
}

function drawFood(isWanted: (food: Row<'food_db'>) => boolean): number {
  // Gives 0 when no food fits, which the callers treat as nothing drawn, so they try again at the
  // next question.
  return pickOne(rowsOf('food_db').filter(isWanted))?.id ?? 0;
}

/** How full she is, and what she likes to eat. Everything that she does makes her hungry. */
export class mgrEating extends InteractionGauge {
  static favoriteFoodId = 0;
  static todayRecommendFoodId = 0;
  static todayRecommendFoodIdRefreshTime = 0;

  protected static override readonly need = 'eating';
  protected static override readonly gaugeTable = 'eat_config_db';
  protected static override readonly potionRule: PotionRule = {
    isWasted: (share) => share >= NOT_HUNGRY,
    direction: 1,
    useReason: '增加饱腹度',
    advertReason: '看广告获得饥饿药水',
    statisticsId: 6028,
  };

  static override onLoad(): void {
    super.onLoad();
    mgrEating.loadRecord();
  }

  static override loadRecord(): void {
    super.loadRecord();
    // The two food ids are checked against food_db, so a food that the table no longer has is
    // dropped and drawn anew.
    const record = mgrRecord.read('mgrEating', {
      progress: stored.number,
      lastRefreshTime: stored.number,
      favoriteFoodId: stored.idOf('food_db'),
      todayRecommendFoodId: stored.idOf('food_db'),
      todayRecommendFoodIdRefreshTime: stored.number,
    });
    // Fields missing from the record become 0, here and below.
    mgrEating.progress = record.progress || 0;
    mgrEating.lastRefreshTime = record.lastRefreshTime || 0;
    mgrEating.favoriteFoodId = record.favoriteFoodId || 0;
    mgrEating.todayRecommendFoodId = record.todayRecommendFoodId || 0;
    mgrEating.todayRecommendFoodIdRefreshTime = record.todayRecommendFoodIdRefreshTime || 0;
  }

  static override saveRecord(): void {
    super.saveRecord();
    mgrRecord.setData('mgrEating', {
      progress: mgrEating.progress,
      lastRefreshTime: mgrEating.lastRefreshTime,
      favoriteFoodId: mgrEating.favoriteFoodId,
      todayRecommendFoodId: mgrEating.todayRecommendFoodId,
      todayRecommendFoodIdRefreshTime: mgrEating.todayRecommendFoodIdRefreshTime,
    });
  }

  /** The potion against hunger. It may fill her more than full. */
  static addProgress(bIgnoreConsume = false): PotionResult {
    return mgrEating.drinkPotion(bIgnoreConsume);
  }

  /** What she does costs strength. */
  static reduceProgressByOther(reduceValue: number): void {
    mgrEating.changeProgress(-reduceValue);
  }

  static isFull(): boolean {
    // Less strict than eatFood, which refuses only at the whole total: with a total of 100 and a
    // progress of 96 she counts as full here but can still eat.
    return mgrEating.getProgress() / mgrEating.config.totalProgress >= FULL;
  }

  /** The food she longs for, until she gets it. */
  static getFavoriteFoodId(): number {
    // Draws only while the id is 0, and only among foods unlocked at the present level. Once
    // drawn, the food stays the same even if the level rises.
    mgrEating.favoriteFoodId ||= drawFood(({ unlockLevel }) => unlockLevel <= mgrRole.level);
    return mgrEating.favoriteFoodId;
  }

  /** The food that the shop commends today. */
  static getTodayRecommendFoodId(): number {
    const now = time();
    // Draws again when there is no food yet or the last draw was on another day. The time is
    // stored with the food, so that further calls on the same day give the same one.
    if (!mgrEating.todayRecommendFoodId || !isOneDay(mgrEating.todayRecommendFoodIdRefreshTime, now)) {
      // Unlike the favorite, this one may be a food that her level has not unlocked.
      mgrEating.todayRecommendFoodId = drawFood(() => true);
      mgrEating.todayRecommendFoodIdRefreshTime = now;
    }
    return mgrEating.todayRecommendFoodId;
  }

  /** The food she longs for fills her three times as much as any other. */
  static eatFood(foodId: number): EatResult {
    const food = mgrCfg.get_from_food_db(foodId);
    if (!food || mgrPlayer.getItemAmount(foodId) <= 0) return EatResult.missing;
    const { totalProgress } = mgrEating.config;
    // Both refusals come before the food is taken, so a refused meal costs nothing.
    if (mgrEating.getProgress() >= totalProgress) return EatResult.full;
    mgrPlayer.addItemAmount(foodId, -1, '吃东西');
    mgrSdk.statisCommonEvent(food.eatStaticPoint);
    // Reads the field and not getFavoriteFoodId, so eating never draws a favorite: if none was
    // drawn before, the food counts as plain. The result is kept because the next line clears the
    // field.
    const isFavorite = foodId === mgrEating.favoriteFoodId;
    if (isFavorite) mgrEating.favoriteFoodId = 0;
    const factor = isFavorite ? FAVORITE_FACTOR : PLAIN_FACTOR;
    // With a total of 100 and a resumePersent of 0.2, the favorite adds 100 * 0.2 * 1.5 = 30 and
    // any other food 10. Fractions are cut off.
    mgrEating.changeProgress(Math.floor(totalProgress * food.resumePersent * factor), totalProgress);
    return isFavorite ? EatResult.favorite : EatResult.eaten;
  }
}
