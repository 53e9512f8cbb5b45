/*
 * Checks that a kept prize reaches the wallet once, whichever way it is paid, using `duePrizes`
 * with the real wallet and a saved record.
 */
import { expect, test } from 'vitest';
import { Const } from '../../script/qzframework';
import { freshGame } from '../testing/freshGame';
import { duePrizes } from './duePrizes';
import { mgrPlayer } from './mgrPlayer';

const gold = (amount: number) => [{ itemId: Const.ITEM_ID_GOLD, amount }];
const wallet = () => mgrPlayer.getItemAmount(Const.ITEM_ID_GOLD);

test('a prize is paid once, by its button or after a restart', () => {
  let game = freshGame([mgrPlayer]);
  const before = wallet();
  duePrizes.keep('exam', gold(10), '');
  duePrizes.keep('order', gold(300), '');
  // Paying takes the prize out of the record, so the second call finds nothing.
  expect(duePrizes.pay('exam', 2)).toEqual(gold(20));
  expect(duePrizes.pay('exam')).toEqual([]);
  expect(wallet() - before).toBe(20);

  // The first restart pays the waiting 300, making 20 + 300 = 320; the second finds no prize and
  // shows nothing.
  for (const shown of [[[Const.ITEM_ID_GOLD, 300]], []]) {
    game = freshGame([mgrPlayer], game.saved());
    duePrizes.payAll();
    expect(game.takeShown('addGotItemTip')).toEqual(shown);
    expect(wallet() - before).toBe(320);
  }
});

test('a second prize of a kind does not push out the first', () => {
  freshGame([mgrPlayer]);
  const before = wallet();
  duePrizes.keep('order', gold(1), '');
  // Keeping under the same key pays the older prize at once: 1 now and 10 with `pay`.
  duePrizes.keep('order', gold(10), '');
  duePrizes.pay('order');
  expect(wallet() - before).toBe(11);
});
