/*
 * Tries out the two wish pools on a fresh game: free and paid wishes, buying with star stones, and
 * the badge. Owning a piece is arranged by adding it as an item to mgrPlayer, which is also where
 * the results are read.
 */
import { beforeEach, expect, test } from 'vitest';
import { Const } from '../../script/qzframework';
import { mgrTip } from '../../script/qzframework/view';
import { mgrPlayer } from '../economy/mgrPlayer';
import { freshGame } from '../testing/freshGame';
import { mgrPart } from './mgrPart';
import { mgrWishPool, wishesOf } from './mgrWishPool';

const STONES = Const.ITEM_ID_WISHPOOL_EXCHANGE;
const ownAll = (poolId: number) => {
  for (const { partId } of wishesOf(poolId)) mgrPlayer.addItemAmount(partId, 1, '');
};

let game: ReturnType<typeof freshGame>;
beforeEach(() => {
  game = freshGame([mgrPlayer, mgrPart, mgrWishPool]);
});

test('each pool gives one free wish a day; wishes paid by videos count too', () => {
  const wishes = game.hear('MSG_WISH');
  const won = mgrWishPool.wish(1)!;
  expect(wishesOf(1).map(({ partId }) => partId)).toContain(won.itemId);
  expect(mgrPlayer.getItemAmount(won.itemId)).toBe(1);
  expect(mgrWishPool.wish(1)).toBeNull();
  expect(mgrWishPool.wish(1, true)).not.toBeNull();
  expect(mgrWishPool.getFreeWishCount(1)).toEqual([2, 1]);
  expect(wishes).toHaveLength(2);
  // Moves the start of the pool's day back by 86400 seconds, so that init sees a new day and sets
  // the count to 0.
  mgrWishPool.lastWishTime[1] -= 86400;
  mgrWishPool.init();
  expect(mgrWishPool.getFreeWishCount(1)).toEqual([0, 1]);
});

test('star stones buy a piece, also with the last of them', () => {
  const [wish] = wishesOf(2);
  mgrWishPool.exchange(wish);
  expect(mgrTip.showMsgTip).toHaveBeenCalledWith('星石不足, 通过许愿获得哦!');
  expect(mgrPlayer.getItemAmount(wish.partId)).toBe(0);
  // Brings the stones to exactly the price, which must be enough and leave 0.
  mgrPlayer.addItemAmount(STONES, wish.buyConsumeItemAmount - mgrPlayer.getItemAmount(STONES), '');
  mgrWishPool.exchange(wish);
  expect(mgrPlayer.getItemAmount(wish.partId)).toBe(1);
  expect(mgrPlayer.getItemAmount(STONES)).toBe(0);
});

test('the pools call while a free wish can bring something new', () => {
  mgrWishPool.wish(1);
  expect(mgrWishPool.getBadegCount()).toBe(1);
  // Pool 2 still has its free wish, but nothing in it is missing any more.
  ownAll(2);
  expect(mgrWishPool.getBadegCount()).toBe(0);
});
