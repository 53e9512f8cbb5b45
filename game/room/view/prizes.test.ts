/*
 * Checks that a prize is paid exactly once, whether the player presses the button or the game is
 * reloaded first. Each case earns a prize in its own way and names the call behind its button; the
 * shared body then compares the game's saved records from before and after the press.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { mgrCfg, time } from '../../../script/qzframework';
import { mgrDirector } from '../../../script/qzframework/view';
import { mgrDance } from '../../dance/mgrDance';
import { duePrizes } from '../../economy/duePrizes';
import { mgrPlayer } from '../../economy/mgrPlayer';
import { mgrRole } from '../../economy/mgrRole';
import type { Reward } from '../../economy/rewardBoxes';
import { mgrAdExtract } from '../../platform/mgrAdExtract';
import { mgrSdk } from '../../platform/mgrSdk';
import { mgrLearn } from '../../quiz/mgrLearn';
import { freshGame } from '../../testing/freshGame';
import { freshStage } from '../../testing/freshStage';
import { mgrWork } from '../mgrWork';
import { vOrderSettlementDialog } from './order/vOrderSettlementDialog';

const MANAGERS = [mgrPlayer, mgrSdk, mgrRole, mgrWork, mgrLearn, mgrDance];
const [DRESS, SPECIAL_MONSTER, STRONG] = [12001, 1001, 1e6];

let game: ReturnType<typeof freshStage>;
beforeEach(() => {
  game = freshStage(MANAGERS, { vOrderSettlementDialog });
  // Replaced by nothing, so that no offer of an advertisement joins in after a settlement.
  vi.spyOn(mgrAdExtract, 'offerAfterSettlement').mockImplementation(() => {});
});

function showPackedOrder(): Reward[] {
  const customers = [{ icon: '', time: 30, bSpecial: false, partIds: [{ partId: DRESS, bSpecial: false }] }];
  const order = { orderId: 1, star: 1, totalTime: 30, customers };
  mgrWork.curOrder = order;
  // The order is settled by opening the dialog, without a press on its button; the saved record
  // must therefore have lost curOrder already.
  mgrDirector.openDialog('vOrderSettlementDialog', { bWin: true });
  game.wait(1);
  expect(game.saved().mgrWork.curOrder).toBeUndefined();
  return mgrWork.calcOrderRewards(order);
}

function winSpecialTask(): Reward[] {
  // Makes the special monster the current one, started just now, as the settlement below refers to
  // it.
  Object.assign(mgrWork, { specialMonsterId: SPECIAL_MONSTER, specialStartTime: time() });
  const { rewards } = mgrWork.settlementMonster({}, STRONG, { monsterId: SPECIAL_MONSTER, bSpecial: true });
  const [[itemId, amount]] = mgrCfg.get_from_monster_db(SPECIAL_MONSTER)!.specialReward;
  expect(rewards[0]).toEqual({ itemId, amount });
  expect(game.saved().mgrWork.specialMonsterId).toBe(0);
  return rewards;
}

test.each<[string, earn: () => Reward[], pressButton: () => Reward[]]>([
  ['a packed order', showPackedOrder, () => mgrWork.payPrize('order')],
  ['a happy monster', () => mgrWork.settlementMonster({}, STRONG).rewards, () => mgrWork.payPrize('monster')],
  [
    'a monster that stays sad',
    () => mgrWork.settlementMonster({}).rewards,
    () => mgrWork.payPrize('monster'),
  ],
  ['the special task', winSpecialTask, () => mgrWork.payPrize('monster')],
  ['a study exam', () => mgrLearn.settlementUpgrade(true).rewards, () => mgrLearn.payExamPrize()],
  ['a dance exam', () => mgrDance.settlementUpgrade(STRONG).rewards, () => mgrDance.payExamPrize()],
])('the prize of %s is paid once: by its button, or after a reload', (_what, earn, pressButton) => {
  // The prize is earned but not yet paid here, and the record saved at this point must still owe
  // it.
  const rewards = earn();
  const beforeButton = game.saved();
  // The second press finds nothing left and returns an empty list.
  expect([pressButton(), pressButton()]).toEqual([rewards, []]);
  const afterButton = game.saved();

  const [{ itemId, amount }] = rewards;
  // Starts a fresh game from a record and measures what payAll() adds. The difference is taken
  // because the record may already hold some of the item.
  const paidAfterReload = (record: object) => {
    freshGame(MANAGERS, record);
    const before = mgrPlayer.getItemAmount(itemId);
    duePrizes.payAll();
    return mgrPlayer.getItemAmount(itemId) - before;
  };
  // The record from before the press still pays the full amount after a reload, the one from after
  // it pays 0. Only the first reward's item is measured.
  expect([paidAfterReload(beforeButton), paidAfterReload(afterButton)]).toEqual([amount, 0]);
});
