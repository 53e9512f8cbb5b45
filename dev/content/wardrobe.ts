/*
 * Checks the parts of the wardrobe and the tables that give them away. checkWardrobe begins with
 * checkWays, which holds each part's router against the item lists that ways gathers from the
 * other tables; then it goes on to ids, pictures, style points, suits and the shop. Findings are
 * collected and not thrown, so one does not hide the next.
 */
import { mgrCfg } from '../../script/qzframework/cfg/mgrCfg';
import { rowsOf } from '../../script/qzframework/cfg/rows';
import type { Finding } from './finding';

const PART_TYPES = [1, 2, 3, 4, 5, 6, 7, 8];
/** What a part's styles add up to, by its stars: no piece is better than its stars say. */
const STYLE_POINTS = [0, 10, 13, 15, 18, 21];
/**
 * The router of parts that a commission gives. In checkWays it goes before the other ways.
 */
const COMMISSION = 6;

/** Where the way leads that a part's `router` names, and the items that every player surely gets there. */
function ways(): Record<number, [place: string, itemIds: number[]]> {
  // Each entry of sign_db is a list, of which only the first row counts here.
  const firstGifts = Object.values(mgrCfg.getDb('sign_db')!).flatMap(([first]) => first.rewardItemId);
  // An id without a box becomes an empty list and adds nothing. Further down only boxes with a
  // single entry count, since with several entries the draw could bring something else.
  const gifts = rowsOf('task_round_db')
    .flatMap(({ rewardBoxId }) => rewardBoxId)
    .map((id) => mgrCfg.get_from_random_box_db(id) ?? []);
  return {
    0: ['her first clothes (bDefaultHave)', idsOf(rowsOf('part_db').filter((part) => part.bDefaultHave))],
    1: ["a day's first gift (sign_db, rewardItemId)", firstGifts],
    2: ['a wish pool (wish_pool_db, partId)', rowsOf('wish_pool_db').map(({ partId }) => partId)],
    3: [
      'a bubble stage (bubble_stage_db, rewards)',
      rowsOf('bubble_stage_db').flatMap(({ rewards }) => rewards.map(([itemId]) => itemId)),
    ],
    4: [
      'a gift of tasks (a box of its own in random_box_db, named in task_round_db, rewardBoxId)',
      gifts.flatMap((box) => (box.length === 1 ? box[0].itemId : [])),
    ],
    [COMMISSION]: [
      'a commission (stage_db, passReward)',
      rowsOf('stage_db').flatMap(({ passReward }) => passReward.map(([itemId]) => itemId)),
    ],
    10: [
      'the shop (shop_template_db, items)',
      rowsOf('shop_template_db').flatMap(({ items }) => items.map(([itemId]) => itemId)),
    ],
  };
}

const idsOf = (rows: { id: number }[]): number[] => rows.map(({ id }) => id);

/** A piece that is nowhere to be had leaves a gap in her wardrobe for ever. */
function checkWays(): Finding[] {
  const places = ways();
  return rowsOf('part_db').flatMap(({ id, router }) => {
    const at = `part_db ${id}, router`;
    const way = places[router];
    if (!way) return `${at}: ${router} leads nowhere; take one of ${Object.keys(places).join(', ')}`;
    const [place, itemIds] = way;
    if (!itemIds.includes(id)) return `${at}: ${router} leads to ${place}, which lacks it: put it there too`;
    // A part that some commission gives must name the commission, even when its own way has it
    // too. With router 10, and its id both in the shop and in a passReward, it is reported.
    const isWon = places[COMMISSION][1].includes(id);
    return isWon && router !== COMMISSION ? `${at}: a commission gives it, so ${COMMISSION}` : [];
  });
}

export function checkWardrobe(): Finding[] {
  const found = checkWays();
  // These parts are excused from the sum of style points, but their level must still be 1 to 5.
  const defaults = new Set(rowsOf('part_type_db').map(({ defaultPartId }) => defaultPartId));
  for (const part of rowsOf('part_db')) {
    const { id, type, level } = part;
    const at = `part_db ${id}`;
    // For types 1 to 8 the thousands of the id are 10 plus the type: 13042 fits type 3, 14042 does
    // not.
    if (PART_TYPES.includes(type) && Math.floor(id / 1000) !== 10 + type) {
      found.push(`${at}, type: ${type}, but the ids of that kind begin with ${10 + type}`);
    }
    // Only a smaller id counts as the model, so of two parts that share a picture the later one is
    // named. The values are compared as text, so a number and its string are equal.
    for (const column of ['icon', 'modelId'] as const) {
      const copied = rowsOf('part_db').find(
        (other) => other.id < id && `${other[column]}` === `${part[column]}`,
      );
      if (copied) found.push(`${at}, ${column}: that of ${copied.id}`);
    }
    if (id % 100 === 99) found.push(`${at}: the dress-up list hides ids that end in 99`);
    // Adds up the columns named score with digits after it; other columns leave the sum as it is.
    const points = Object.entries(part).reduce(
      (sum, [column, score]) => (/^score\d+$/.test(column) ? sum + Number(score) : sum),
      0,
    );
    // Three stars want 15 points. Level 0 finds a 0 and a level above 5 finds nothing; both are
    // falsy and get the finding about stars.
    const wanted = STYLE_POINTS[level];
    if (!wanted) found.push(`${at}, level: ${level} stars in place of 1 to 5`);
    else if (points !== wanted && !defaults.has(id)) {
      found.push(
        `${at}, score1 to score11: ${points} points in all; with ${level} stars it must be ${wanted}`,
      );
    }
  }
  for (const type of PART_TYPES) {
    const count = rowsOf('part_db').filter((part) => part.type === type).length;
    if (count < 2) found.push(`part_db, type: ${count} of type ${type}, needs two`);
  }
  for (const { id, partIds, collectionRewards } of rowsOf('suit_db')) {
    if (partIds.length < 7 || partIds.length > 8) {
      found.push(`suit_db ${id}, partIds: ${partIds.length} parts in place of 7 or 8`);
    }
    if (collectionRewards.length === 0) found.push(`suit_db ${id}, collectionRewards: empty`);
  }
  if (rowsOf('shop_template_db').filter(({ category }) => category === 2).length < 3) {
    found.push(
      'shop_template_db, category: fewer than three of 2, from which the offers of the day are drawn',
    );
  }
  return found;
}
