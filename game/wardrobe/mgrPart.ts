/*
 * Answers questions about parts and suits by joining the config tables with the item amounts held
 * by mgrPlayer, so ownership itself is not stored here. The record under 'mgr_part' holds the last
 * outfit, the claimed suits, the new parts and the comment counts; loadRecord fills these static
 * fields and saveRecord writes them back. When the amount of a part becomes 1, the listener marks
 * the part as new and reports a suit that it completes, whose reward obtainSuitReward can then pay
 * out. onLoad has to run first, because it restores the record and builds the map from part to
 * suit.
 */
import {
  Manager,
  mgrCfg,
  mgrLoader,
  mgrRecord,
  pickOne,
  type Row,
  random,
  rowsOf,
  sortArrayByField,
  stored,
  Timer,
} from '../../script/qzframework';
import { mgrTip } from '../../script/qzframework/view';
import { PartType } from '../avatar/partType';
import { mgrPlayer } from '../economy/mgrPlayer';
import { mgrSdk } from '../platform/mgrSdk';

type Part = Row<'part_db'>;
type Suit = Row<'suit_db'>;

/** The face that everybody has; no customer asks for it. */
const PLAIN_FACE = 1001000;
/** The last tag counts in the score of an outfit but is never shown on a part. */
const SHOWN_TAGS = 10;
const MINUTE = 60;
const REASON_REWARD = '50000';
const REASON_MULTIPLIED_REWARD = '50006';
const GENERATED_OUTFIT = [
  PartType.hair,
  PartType.dress,
  PartType.shoeAndSock,
  PartType.headDec,
  PartType.handDec,
  PartType.backDec,
];

/**
 * Part ids double as item ids, so a part is owned as soon as the player holds at least one item of
 * that id.
 */
export const isOwned = (partId: number) => mgrPlayer.getItemAmount(partId) > 0;

/** What a part scores in a style tag, 1 to 11. */
export function tagScore(part: Part, tag: number): number {
  // The column name is built from the tag number, so tag 3 reads score3. The cast only satisfies
  // the type checker, and a column without a value counts as 0.
  return part[`score${tag}` as 'score1'] ?? 0;
}

/** The clothes: what the player has of them, what she wore last, what is new, and the rewards of whole suits. */
export class mgrPart extends Manager {
  static mainPartIds: number[] = [];
  static stagePartIds: number[] = [];
  static getedRewardSuitIds: number[] = [];
  static newPartIds: number[] = [];
  static suitBarrageCounts: Record<number, number> = {};
  /**
   * Derived from suit_db at each load and therefore not part of the record.
   */
  static readonly part2SuitId: Record<number, number> = {};

  static override onLoad(): void {
    super.onLoad();
    // Comes before the listener and the timer, because loadRecord replaces the lists and would
    // drop whatever those two had already added.
    mgrPart.loadRecord();
    mgrPart.registerListeners({ MSG_ITEM_AMOUNT_CHANGED: mgrPart.onMsgItemAmountChanged });
    Timer.callLoop(MINUTE, mgrPart.growBarrageCounts, true);
    mgrCfg.forDb_from_suit_db((_key, suit) => {
      // A part listed in several suits keeps only the suit visited last.
      for (const partId of suit.partIds) mgrPart.part2SuitId[partId] = suit.id;
    });
  }

  static override loadRecord(): void {
    super.loadRecord();
    const record = mgrRecord.read('mgr_part', {
      mainPartIds: stored.listOf(stored.idOf('part_db')),
      stagePartIds: stored.listOf(stored.idOf('part_db')),
      getedRewardSuitIds: stored.listOf(stored.count),
      newPartIds: stored.listOf(stored.idOf('part_db')),
      suitBarrageCounts: stored.mapOf(stored.count),
    });
    // A field that the record lacks becomes empty here, so the other methods can search and loop
    // without checking for undefined.
    mgrPart.mainPartIds = record.mainPartIds ?? [];
    mgrPart.stagePartIds = record.stagePartIds ?? [];
    mgrPart.getedRewardSuitIds = record.getedRewardSuitIds ?? [];
    mgrPart.newPartIds = record.newPartIds ?? [];
    mgrPart.suitBarrageCounts = record.suitBarrageCounts ?? {};
  }

  static override saveRecord(): void {
    super.saveRecord();
    mgrRecord.setData('mgr_part', {
      mainPartIds: mgrPart.mainPartIds,
      stagePartIds: mgrPart.stagePartIds,
      getedRewardSuitIds: mgrPart.getedRewardSuitIds,
      newPartIds: mgrPart.newPartIds,
      suitBarrageCounts: mgrPart.suitBarrageCounts,
    });
  }

  // ---- the last outfit

  /** What she wore last. It may hold parts that were only tried on, unless only owned ones are wanted. */
  static getLastClothes(bHaved = false): number[] {
    return mgrPart.mainPartIds.filter((partId) => !bHaved || isOwned(partId));
  }

  static setLastClothes(partIds: number[]): void {
    // Keeps the caller's array itself, not a copy, so later changes to that array also change the
    // stored outfit.
    mgrPart.mainPartIds = partIds;
    mgrPart.saveRecord();
  }

  // ---- suits

  static isSuitRewardGeted(suitId: number): boolean {
    return mgrPart.getedRewardSuitIds.includes(suitId);
  }

  static isSuitCollectionCompleted(suitId: number): boolean {
    // An unknown suit counts as incomplete, whereas a suit with an empty part list would count as
    // complete, since every() holds for an empty list.
    return mgrCfg.get_from_suit_db(suitId)?.partIds.every(isOwned) ?? false;
  }

  static getSuitProgress(suitId: number): [owned: number, total: number] {
    const partIds = mgrCfg.get_from_suit_db(suitId)?.partIds ?? [];
    return [partIds.filter(isOwned).length, partIds.length];
  }

  /** All suits, the complete ones first. */
  static getSuitDatas(): Suit[] {
    const suits = rowsOf('suit_db');
    const isComplete = (suit: Suit) => mgrPart.isSuitCollectionCompleted(suit.id);
    // Both halves keep the order of the table: with suits 1, 2 and 3, of which only 3 is complete,
    // the result is 3, 1, 2.
    return [...suits.filter(isComplete), ...suits.filter((suit) => !isComplete(suit))];
  }

  /** Says why not when the answer is no. */
  static canObtainSuitReward(suitId: number): boolean {
    const isGeted = mgrPart.isSuitRewardGeted(suitId);
    // Being claimed is looked at first, so a suit that is both complete and claimed is refused
    // with the message for claimed ones.
    if (!isGeted && mgrPart.isSuitCollectionCompleted(suitId)) return true;
    mgrTip.showMsgTip(isGeted ? '已领取' : '还没有收集完毕, 点击卡片查看详情');
    return false;
  }

  /**
   * Pays a suit once and returns whether it did; a refusal has already shown its tip. The ratio
   * multiplies each amount and selects the reason: a reward of 5 with ratio 2 gives 10 under
   * REASON_MULTIPLIED_REWARD.
   */
  static obtainSuitReward(suitId: number, ratio = 1): boolean {
    if (!mgrPart.canObtainSuitReward(suitId)) return false;
    // The row must exist here, because an unknown suit never passes the check above.
    const { collectionRewards, staticPoint } = mgrCfg.get_from_suit_db(suitId)!;
    // Marked before the payout, so whoever asks while the items are being added already sees the
    // suit as claimed.
    mgrPart.getedRewardSuitIds.push(suitId);
    for (const [itemId, amount] of collectionRewards) {
      const reason = ratio === 1 ? REASON_REWARD : REASON_MULTIPLIED_REWARD;
      mgrPlayer.addItemAmount(itemId, amount * ratio, reason);
      mgrTip.addGotItemTip(itemId, amount * ratio);
    }
    mgrPart.saveRecord();
    mgrSdk.statisCommonEvent(staticPoint, '2');
    return true;
  }

  static getBadgeCount(): number {
    // Signals that something waits rather than how much: three waiting suits still give 1.
    return mgrPart.findWaitingReward() ? 1 : 0;
  }

  static getBadgeCountByCategory(category: number): number {
    return mgrPart.findWaitingReward(({ type }) => type === category) ? 1 : 0;
  }

  /** The first of these suits, in the order of the book, whose reward waits to be taken. */
  static findWaitingReward(counts: (suit: Suit) => boolean = () => true): Suit | undefined {
    const isWaiting = (suit: Suit) =>
      counts(suit) && !mgrPart.isSuitRewardGeted(suit.id) && mgrPart.isSuitCollectionCompleted(suit.id);
    return mgrPart.getSuitDatas().find(isWaiting);
  }

  // ---- new parts

  static onMsgItemAmountChanged({ itemId }: { itemId: number }): void {
    // Ignores items that are not clothes, and any amount other than exactly 1, so a second copy of
    // a part does not mark it as new.
    if (!mgrCfg.get_from_part_db(itemId) || mgrPlayer.getItemAmount(itemId) !== 1) return;
    mgrPart.newPartIds.push(itemId);
    mgrPart.saveRecord();
    const suitId = mgrPart.part2SuitId[itemId];
    if (!suitId || !mgrPart.isSuitCollectionCompleted(suitId)) return;
    mgrSdk.statisCommonEvent(mgrCfg.get_from_suit_db(suitId)!.staticPoint, '1');
  }

  static isNewPart(partId: number): boolean {
    return mgrPart.newPartIds.includes(partId);
  }

  static deleteNewPart(partId: number): void {
    const index = mgrPart.newPartIds.indexOf(partId);
    // Without this exit, splice would receive -1 and remove the last new part instead.
    if (index < 0) return;
    mgrPart.newPartIds.splice(index, 1);
    mgrPart.saveRecord();
  }

  static isNewType(type: PartType): boolean {
    return mgrPart.newPartIds.some((partId) => mgrCfg.get_from_part_db(partId, 'type') === type);
  }

  static getPartBadgeCount(): number {
    return mgrPart.newPartIds.length;
  }

  // ---- single parts and outfits

  /** The two tags in which a part is best. */
  static getRecommendTagsByPartId(
    partId: number,
  ): { index: number; id: number; icon: string; score: number }[] {
    const part = mgrCfg.get_from_part_db(partId);
    if (!part) return [];
    // The index counts from 0 while tag ids and score columns count from 1, hence the + 1 in each
    // lookup.
    const tags = Array.from({ length: SHOWN_TAGS }, (_, index) => ({
      index,
      id: index + 1,
      icon: mgrCfg.get_from_part_tag_db(index + 1, 'icon') ?? '',
      score: tagScore(part, index + 1),
    }));
    return sortArrayByField(tags, '-score').slice(0, 2);
  }

  static calcWeight(partIds: readonly number[]): number {
    // Sums the levels; an id without a row adds 0, and a repeated id counts each time.
    return partIds.reduce((sum, partId) => sum + (mgrCfg.get_from_part_db(partId, 'level') ?? 0), 0);
  }

  private static ownedParts(): Part[] {
    return rowsOf('part_db').filter(({ id }) => isOwned(id));
  }

  static getPartAverageLevel(): number {
    const owned = mgrPart.ownedParts().map(({ id }) => id);
    // Avoids dividing by zero when nothing is owned. Owned parts of level 2, 3 and 4 give 9 / 3 =
    // 3.
    return owned.length > 0 ? mgrPart.calcWeight(owned) / owned.length : 0;
  }

  /** What a customer may ask for: owned parts, but not what everybody wears by default. */
  static getAllHavedPartIds(): number[] {
    const isDefault = ({ id, type }: Part) =>
      id === PLAIN_FACE || mgrCfg.get_from_part_type_db(type, 'defaultPartId') === id;
    return mgrPart
      .ownedParts()
      .filter((part) => !isDefault(part))
      .map(({ id }) => id);
  }

  static getOwnPartNum(): number {
    return mgrPart.ownedParts().length;
  }

  static getMaxPartNum(): number {
    return rowsOf('part_db').length;
  }

  static getCollectionProgress(): [owned: number, total: number] {
    return [mgrPart.getOwnPartNum(), mgrPart.getMaxPartNum()];
  }

  /** By type: the parts whose models are all in memory, as a list, and every part with the answer. */
  static getAllLoadedPartIds(): Record<number, { hash: Record<number, boolean>; array: number[] }> {
    const byType: ReturnType<typeof mgrPart.getAllLoadedPartIds> = {};
    for (const { id, type, modelId } of rowsOf('part_db')) {
      // The entry is created by the first part of a type, so a type without any parts has no key
      // and callers must expect undefined.
      byType[type] ??= { hash: {}, array: [] };
      const isLoaded = modelId.every((model) => mgrLoader.isLoadedWithModelId(model));
      byType[type].hash[id] = isLoaded;
      if (isLoaded) byType[type].array.push(id);
    }
    return byType;
  }

  /** An outfit for a generated player. */
  static _debugFillRandom(): number[] {
    // A type without a suitable part yields 0, which is dropped here, so the outfit can have fewer
    // than six parts.
    return GENERATED_OUTFIT.map(mgrPart._getRandomPartIdByPartType).filter((partId) => partId !== 0);
  }

  static _getRandomPartIdByPartType(wanted: PartType): number {
    const parts = rowsOf('part_db').filter(({ type, bIgnoreInGrade }) => type === wanted && !bIgnoreInGrade);
    return pickOne(parts)?.id ?? 0;
  }

  // ---- comments on suits: made-up numbers, so that a card never looks lonely

  static getBarrageCount(suitId: number): number {
    // A missing count, or one of 0, is replaced by a random start; after that the same number is
    // returned until something adds to it.
    mgrPart.suitBarrageCounts[suitId] ||= random(100, 1000);
    return mgrPart.suitBarrageCounts[suitId];
  }

  static addBarragetCount(suitId: number, count = 1): void {
    // Goes through getBarrageCount so that a suit without a count is seeded first: a start of 340
    // plus 1 stores 341.
    mgrPart.suitBarrageCounts[suitId] = mgrPart.getBarrageCount(suitId) + count;
    mgrPart.saveRecord();
  }

  private static growBarrageCounts(): void {
    // Only suits that already have a count grow. Object keys are strings, so they are turned back
    // into numbers.
    for (const suitId of Object.keys(mgrPart.suitBarrageCounts).map(Number)) {
      mgrPart.suitBarrageCounts[suitId] = mgrPart.getBarrageCount(suitId) + random(5, 10);
    }
    mgrPart.saveRecord();
  }
}
