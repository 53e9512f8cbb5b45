/*
 * Plays through the shop, tasks, daily gifts, offline income and sharing, and names what each of
 * them pays. The setups force the wanted situation by writing to the managers or overriding remote
 * values, then open the dialog or scene that shows it. Purchases share one factory that picks a
 * shop cell by a test on its table row, and the task entries share one helper that sets
 * achievement states. Changes to state have to come before the screen that displays them is
 * opened.
 */
import { mgrAchievement } from '../../../../game/economy/mgrAchievement';
import { mgrOfflineReward } from '../../../../game/economy/mgrOfflineReward';
import { mgrPlayer } from '../../../../game/economy/mgrPlayer';
import { mgrRole } from '../../../../game/economy/mgrRole';
import { mgrSign } from '../../../../game/economy/mgrSign';
import { mgrTask } from '../../../../game/economy/mgrTask';
import { AchievementState } from '../../../../game/economy/sAchievement';
import type { ShopItemData } from '../../../../game/economy/view/shopItem';
import { vShopDialog } from '../../../../game/economy/view/vShopDialog';
import { mgrChannel } from '../../../../game/platform/mgrChannel';
import { mgrCop } from '../../../../game/platform/mgrCop';
import { mgrCfg, type Row } from '../../../../script/qzframework';
import { mgrTip } from '../../../../script/qzframework/view';
import { enter, find, go, isOpen, offer, opened, shown, takeAll, tap, tapAt, wait } from '../child';
import { inTurn, taps } from '../deeds';
import {
  answered,
  DIAMONDS,
  EXP,
  FOOD_POTION,
  GOLD,
  gift,
  has,
  item,
  type PaidAction,
  VIDEO,
  video,
} from './action';

/**
 * Builds a purchase from a tab button and a test that gets both the shop row and the cell's ad
 * flag, because the same row can matter differently as a video offer. The player gets 5000
 * diamonds first, so a diamond price can be met.
 */
const buy = (
  tab: string,
  isWanted: (row: Row<'shop_template_db'>, bAd: boolean) => boolean,
  prize: string[],
): PaidAction => ({
  given: inTurn(() => has({ [DIAMONDS]: 5000 }), taps('buttonShop', tab)),
  // Runs with the shop already open, as `given` leaves it; otherwise `shown(vShopDialog)!` has
  // nothing to read from.
  async earn() {
    const isCell = ({ shopId, bAd }: ShopItemData) =>
      isWanted(mgrCfg.get_from_shop_template_db(shopId)!, bAd);
    // Each tab's list is scrolled to the row of its first match, counting two cells to a row:
    // index 7 gives row 3. A list without a match yields -1, which is raised to 0, so it goes to
    // the top.
    const tabs = shown(vShopDialog)!['tabs'];
    for (const { list } of tabs)
      list.scrollTo(Math.floor(Math.max(list.getDatas().findIndex(isCell), 0) / 2));
    // The same test picks the button, so the cell tapped is one that satisfies it and not merely
    // the first on the page.
    await tap('Item/buttonBg', isCell);
    await answered();
  },
  prize,
});

/** The shop sells it where a publisher puts it on the page of gold. */
const goldForMoney = buy('buttonTagProp', (row, bAd) => !bAd && row.priceUnit === 0, [item(GOLD)]);

/**
 * Moves achievements behind the current round's tasks to the given state. With task ids [[11, 12],
 * [13]], `received` covers 11, 12 and 13, while another state touches only 11, which is enough for
 * one task to be claimed.
 */
function finishTasks(state: AchievementState): void {
  const turn = mgrCfg.get_from_task_round_db(mgrTask.curTurnCount)!;
  const ids = state === AchievementState.received ? turn.taskIds.flat() : turn.taskIds[0].slice(0, 1);
  for (const id of ids) mgrAchievement.getAchievement(mgrCfg.get_from_task_db(id)!.aid)!.setState(state);
}
/** The next turn begins with its story. */
const openTaskGift = inTurn(
  taps('buttonTask'),
  async () => {
    // Gives a story time to appear. The gift is tapped only if no story is open and the round
    // still counts as finished, so a round that has already moved on is not claimed again.
    await wait(3);
    if (!isOpen('vStoryDialog') && mgrTask.isCurTurnFinished()) await tap('spriteGift');
  },
  takeAll,
);

/**
 * The absence has to be queued before the hub is entered, because entering is what brings up the
 * settlement the two offline entries then tap.
 */
const absent = inTurn(
  () => mgrOfflineReward.willSettlementOfflineTimeQueue.push(7200),
  () => enter('vHubScene'),
);

/**
 * In 'gold for money' the spread comes first and `given` after it, so the replacement wins. It
 * changes the category of shop row 1 and then runs the original setup, which opens the shop on the
 * changed row.
 */
export const economy: Record<string, PaidAction> = {
  'gold for diamonds': buy('buttonTagProp', (row, bAd) => !bAd && row.priceUnit === DIAMONDS, [
    item(DIAMONDS),
    item(GOLD),
  ]),
  'gold for money': {
    ...goldForMoney,
    given: inTurn(
      () => Object.assign(mgrCfg.get_from_shop_template_db(1)!, { category: 1 }),
      goldForMoney.given!,
    ),
  },
  'gold by a video': buy('buttonTagProp', (_row, bAd) => bAd, [VIDEO, item(GOLD)]),
  'garment in the shop': buy(
    'buttonTagPart',
    ({ id, category }) => category === 2 && !mgrPlayer.getItemAmount(id),
    [item(EXP)],
  ),
  'potion in the shop': buy('buttonTagPotion', ({ id }) => id === FOOD_POTION, [item(FOOD_POTION)]),
  'lucky gold': {
    given: () => offer('vLuckGoldDialog'),
    earn: video('buttonBuyAd'),
    prize: [VIDEO, item(GOLD)],
  },
  'bonus beside a gift': {
    given: inTurn(
      () => mgrCop.setRemoteValue('random_gold', '100'),
      () => mgrTip.addGotItemTip(FOOD_POTION, 1),
    ),
    earn: video('buttonAdGet'),
    prize: [VIDEO, item(GOLD)],
  },
  lottery: {
    given: inTurn(
      () => mgrCop.setRemoteValue('ad_free_extract_part', '100'),
      () => offer('vAdFreeExtractDialog'),
    ),
    earn: video('buttonAd'),
    prize: [VIDEO, item(EXP)],
  },
  'golden egg': {
    given: () => offer('vSmashEggConfirmDialog'),
    async earn() {
      await tap('vSmashEggConfirmDialog/buttonSmash');
      // The target is looked up once and its point reused, as the number of blows is not known
      // beforehand. The loop ends when the dialog closes, with a short pause after each blow.
      const hammer = await find('vSmashEggDialog/buttonSmash');
      while (isOpen('vSmashEggDialog')) await tapAt(hammer).then(() => wait(0.2));
    },
    prize: [item(GOLD), 'mgrRole.todayEggCount'],
  },
  'sign-in': {
    given: inTurn(
      () => Object.assign(mgrSign, { lastSignTime: 0 }),
      () => offer('vSignDialog'),
    ),
    earn: video('vSignDialog/buttonGet'),
    prize: ['sign', item(GOLD)],
  },
  jar: { earn: taps('buttonBottle'), prize: [item(GOLD)] },
  'offline income': { given: absent, earn: taps('buttonget'), collect: takeAll, prize: [] },
  'offline income, tripled': { given: absent, earn: video('buttonAd'), prize: [VIDEO, item(GOLD)] },
  task: {
    given: inTurn(() => finishTasks(AchievementState.finished), taps('buttonTask')),
    earn: taps('vTaskItem/buttonGet'),
    prize: ['achievement', 'player.items'],
  },
  'gift of a round of tasks': {
    // Every task of the round is marked as received, which leaves the round's own gift as the
    // thing to claim.
    given: () => finishTasks(AchievementState.received),
    earn: taps('buttonTask', 'spriteGift'),
    collect: openTaskGift,
    prize: [],
  },
  'level reward': {
    async given() {
      // Stops one point short of the next level: if that begins at 400, experience ends at 399,
      // and the smallest gain crosses the line. A higher level must exist, or the loop has no end.
      while (mgrRole.calcLevel(mgrPlayer.items[EXP] + 1) === mgrRole.level) mgrPlayer.items[EXP]++;
      await go('vSynthetiseScene');
    },
    earn: taps('buttonCreate'),
    // The reward belongs to the level-up dialog, so the claim lasts until that has opened.
    claim: () => opened('vRoleLevelUpDialog'),
    prize: ['mgrRole.rewardedLevel', item(DIAMONDS)],
  },

  share: {
    earn: video('vHubScene/buttonShare', 'vShareDilaog/buttonShare'),
    claim: gift,
    prize: [item(DIAMONDS)],
  },
  'shared recording': {
    given: inTurn(
      () => mgrCop.setRemoteValue('b_record_video', '1'),
      () => offer('vVideoShareDialog', {}),
    ),
    earn: video('vVideoShareDialog/buttonShare'),
    prize: [item(DIAMONDS)],
  },
  'icon on the home screen': {
    // Clears the flag that says the shortcut was already taken, so the reward can be earned again.
    given: () => Object.assign(mgrChannel, { bTakedInstallShortCut: false }),
    earn: video('buttonShortCut'),
    prize: [item(DIAMONDS)],
  },
  'visit to another game': {
    given: () => offer('vRewardMoreGame'),
    earn: video('vRewardMoreGameItem/imageIcon'),
    prize: [item(DIAMONDS)],
  },
};
