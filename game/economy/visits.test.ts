/*
 * Plays the economy's daily visits against the real tables: sign-in, pay for an absence, the shop,
 * payments and the ways to more of an item. Each test builds its game with `freshGame` from the
 * managers it names, and a record taken from `saved()` and passed to the next `freshGame` stands
 * for coming back later. The managers are shared objects, so after such a restart they hold the
 * state of the newest game.
 */
import { afterAll, expect, test, vi } from 'vitest';
import { mgrCfg, toolsState } from '../../script/qzframework';
import { neighbours } from '../../script/qzframework/view';
import { mgrAd } from '../platform/mgrAd';
import { mgrChannel } from '../platform/mgrChannel';
import { mgrCop } from '../platform/mgrCop';
import { mgrSdk } from '../platform/mgrSdk';
import { freshGame } from '../testing/freshGame';
import { mgrOfflineReward } from './mgrOfflineReward';
import { mgrPlayer } from './mgrPlayer';
import { mgrRole } from './mgrRole';
import { mgrShop, shopCategory } from './mgrShop';
import { mgrSign, SignState } from './mgrSign';

afterAll(() => vi.restoreAllMocks());

const DAY = 86400;
const GOLD = 2;

test('sign-in: four gifts a day, in order, with the pauses that the table has', () => {
  const game = freshGame([mgrPlayer, mgrSdk, mgrSign]);
  const signs = game.hear('MSG_SIGN');
  // Changes the table rows in place, giving the second to fourth gifts gaps of 60, 120 and 180, so
  // that every one of them has a pause to wait out.
  for (const index of [1, 2, 3]) Object.assign(mgrCfg.get_from_sign_db(1, index)!, { rewardGap: 60 * index });
  const { rewardItemId, rewardAmount } = mgrCfg.get_from_sign_db(1, 0)!;
  expect(mgrSign.sign()).toEqual({ bSuccessd: true, rewardItemId, rewardAmount });
  expect(mgrSign.getState()).toBe(SignState.waitGap);
  // A try during the pause is refused and must send no message either: the count of `MSG_SIGN` at
  // the end allows only the four gifts.
  expect(mgrSign.sign().bSuccessd).toBe(false);
  for (let index = 1; index < 4; index++) {
    // Waits exactly as long as the manager says remains, so the next gift has to be open at the
    // very end of the pause and not a second later.
    game.later(mgrSign.getRemainTime());
    expect(mgrSign.getSignIndex()).toBe(index);
    expect(mgrSign.sign().bSuccessd).toBe(true);
  }
  expect(mgrSign.getState()).toBe(SignState.signed);
  expect(mgrSign.getBadgeCout()).toBe(0);
  expect(signs).toHaveLength(4);

  // Five days on, the next gift is that of day 2, because the count goes by days signed and not by
  // the calendar.
  game.later(DAY * 5); // days that she missed don't count
  expect(mgrSign.getSignDay()).toBe(2);
  expect(mgrSign.getSignIndex()).toBe(0);
  // After 74 signed days the next would be day 75, but the answer is 68, seven days back, and that
  // day can be signed like any other.
  mgrSign.signedDay = 74;
  expect(mgrSign.getSignDay()).toBe(68);
  expect(mgrSign.getState()).toBe(SignState.canSign);
});

test('an absence earns a fifth of her output, five hours at most, and is paid once', () => {
  const managers = [mgrPlayer, mgrSdk, mgrOfflineReward, mgrRole];
  const game = freshGame(managers);
  expect(mgrOfflineReward.getOfflineReward()).toEqual([0, 0]);
  // Lengthens the absence by moving the saved time of leaving back by `after` seconds, then starts
  // a game from that record. The clock itself stays where it is.
  const comeBack = (record: { offline_reward: { goOfflineTime: number } }, after: number) => {
    record.offline_reward.goOfflineTime -= after;
    return freshGame(managers, record);
  };
  // One second short of an hour earns nothing.
  let visit = comeBack(game.saved(), 3599);
  expect(mgrOfflineReward.getOfflineReward()).toEqual([0, 0]);
  visit = comeBack(visit.saved(), 7200);
  const earned = mgrOfflineReward.getOfflineReward();
  // The 3599 seconds of the visit before are not added: only the latest absence counts.
  expect(earned[0]).toBe(7200);
  // A fifth of 7200 seconds is 1440 seconds of output. The tolerance leaves room for rounding.
  expect(Math.abs(earned[1] - 7200 * 0.2 * mgrRole.getUnitOutPut())).toBeLessThan(1.1);
  // A reward that was not collected must outlast another start with no absence of its own.
  visit = comeBack(visit.saved(), 0); // the game ended before a minute was over
  expect(mgrOfflineReward.getOfflineReward()).toEqual(earned);
  visit = comeBack(visit.saved(), DAY);
  // A day is 86400 seconds, but the pay stops at 5 * 3600 = 18000, even with the uncollected 7200
  // from before.
  expect(mgrOfflineReward.getOfflineReward()[0]).toBe(18000);
  // Must come before `visit.saved()` on the next line, since it is the record that has to carry
  // the mark into the next start.
  mgrOfflineReward.markOfflineRewardGeted();
  comeBack(visit.saved(), 0);
  expect(mgrOfflineReward.getOfflineReward()).toEqual([0, 0]);
});

test('the shop: two offers a day at half the price, and what is shown is charged', () => {
  const managers = [mgrPlayer, mgrSdk, mgrAd, mgrCop, mgrShop, mgrRole];
  const game = freshGame(managers);
  // Takes the first two rows as the offers, so this also checks that the list puts discounted
  // goods in front.
  const [first, second, ...others] = mgrShop.getAllShopItemListByCategory([shopCategory.part]);
  expect([first, second].map((row) => mgrShop.isDiscount(row.id))).toEqual([true, true]);
  expect(others.some((row) => mgrShop.isDiscount(row.id))).toBe(false);
  // The halving is rounded down before `calcAmount` turns the price into an amount: a price of 25
  // would count as 12, not 12.5.
  const [full, half] = [first.price, Math.floor(first.price / 2)].map((price) =>
    mgrShop.calcAmount(first.priceUnit, price),
  );
  expect(mgrShop.calcPrice(first.id)).toBe(half);
  // The purse holds exactly the full amount, so what is left, `full - half`, shows that the
  // discounted price was taken.
  mgrPlayer._setItemAmount(first.priceUnit, full);
  expect(mgrShop.requestBuy(first.id)).toBe(true);
  expect(mgrPlayer.getItemAmount(first.priceUnit)).toBe(full - half);
  // Once bought, the row moves from the head of the list to its end.
  expect(mgrShop.getAllShopItemListByCategory([shopCategory.part]).at(-1)!.id).toBe(first.id);

  const offers = mgrShop.todayDiscounShopIds;
  // A restart on the same day has to bring the offers back from the record instead of drawing new
  // ones.
  const sameDay = freshGame(managers, game.saved());
  expect(mgrShop.todayDiscounShopIds).toEqual(offers);
  // Fixes the chance near its upper end so that the draw of the new day is certain to differ from
  // the first. The offers change only when `onLoad` runs after the day has passed.
  toolsState.chance = () => 0.99;
  toolsState._debugTime! += DAY;
  mgrShop.onLoad();
  expect(mgrShop.todayDiscounShopIds).not.toEqual(offers);

  const meal = mgrCfg.get_from_shop_template_db(501)!;
  // The table's price for this item is multiplied by her output per unit and rounded down, so it
  // rises as she earns more. The purse is then filled with just that much and must end at 0.
  const price = Math.floor(meal.price * mgrRole.getUnitOutPut());
  mgrPlayer._setItemAmount(GOLD, price);
  // Clears away what the purchase of the part and the restart showed, so that the checks below see
  // only the meal.
  sameDay.takeShown();
  const held = mgrPlayer.getItemAmount(501);
  expect(mgrShop.requestBuy(501)).toBe(true);
  expect(mgrPlayer.getItemAmount(GOLD)).toBe(0);
  // Food falls into the shop's basket instead of opening a dialog for each bite.
  expect(mgrPlayer.getItemAmount(501) - held).toBe(1);
  expect(sameDay.takeShown('addGotItemTip')).toEqual([]);
  // With the purse empty the same purchase fails, tells what is lacking and leads to the shop.
  expect(mgrShop.requestBuy(501)).toBe(false);
  expect(sameDay.takeShown()).toEqual([
    ['showItemTip', GOLD, 0, '金币不足'],
    ['openDialog', 'vShopDialog', undefined, true],
  ]);
  // With this switch set, a lack of gold leads to the lucky gold dialog instead of the shop.
  mgrCop.onReceiveSdkCop('{"free_gold":"100"}');
  mgrShop.tipItemNotEnough();
  expect(sameDay.takeShown('openDialog')).toEqual([['vLuckGoldDialog']]);
});

// The columns are the message, the product as the platform names it, whether it was paid, the shop
// row that must be delivered and the tips shown. A shop row of 0 stands for no delivery. The
// product may come as text or as a number, and an unknown or empty one delivers nothing even when
// paid.
test.each([
  ['MSG_SDK_PAY_RESULT', '2', true, 2, []],
  ['MSG_SDK_PAY_RESULT', 1, true, 1, []],
  ['MSG_SDK_PAY_RESULT', '2', false, 0, []],
  ['MSG_SDK_PAY_RESULT', '99', true, 0, []],
  ['MSG_SDK_PAY_RESULT', '', true, 0, []],
  ['MSG_SDK_PRE_PAY_RESULT', '1', true, 1, [['补发订单...']]],
  ['MSG_SDK_PRE_PAY_RESULT', '1', false, 0, []],
] as const)('%s of product %j, paid: %s', (message, payId, bSuccessful, shopId, tips) => {
  const game = freshGame([mgrPlayer, mgrShop, mgrRole]);
  const deliveries = game.hear('MSG_SHOP_BUY_SUCCESSED');
  const before = mgrPlayer.getItemAmount(GOLD);
  // The cast only quiets the type check: the row with the number 1 still sends a number.
  game.send(message, {
    payId: payId as string,
    bSuccessful,
    code: Number(bSuccessful),
    msg: '',
    userData: '',
  });
  // Reads the first item of the row, whose second value is seconds of output rather than an amount
  // of gold. Without a row the fallback of 0 seconds makes the expected gain nothing and the
  // expected deliveries none.
  const [[, seconds]] = mgrCfg.get_from_shop_template_db(shopId)?.items ?? [[GOLD, 0]];
  expect(game.saved().player.items[GOLD] - before).toBe(mgrRole.calcGold(seconds));
  expect(deliveries).toHaveLength(seconds ? 1 : 0);
  expect(game.takeShown('showMsgTip')).toEqual(tips);
});

test('an order that the platform reports again at the next start is not delivered twice', () => {
  const order = { code: 1, payId: '1', userData: '', orderId: 'A7' };
  const start = (record?: object) => freshGame([mgrSdk, mgrPlayer, mgrShop, mgrRole], record);
  const first = start();
  mgrSdk.dispatchCmd('/c/payResult', order);
  const record = first.saved();
  // The second start knows of the order only through the saved record, so the order's id must have
  // been written there.
  const next = start(record);
  mgrSdk.dispatchCmd('/c/prePayResult', order);
  expect([next.saved().player.items[GOLD], next.takeShown()]).toEqual([record.player.items[GOLD], []]);
  // The same product under a new order id is delivered, which shows that repeats are told by the
  // order and not by the product.
  mgrSdk.dispatchCmd('/c/prePayResult', { ...order, orderId: 'A8' });
  expect(next.saved().player.items[GOLD]).toBeGreaterThan(record.player.items[GOLD]);
});

test.each([
  ['sells goods for money, which wait for the payment', true],
  ['without payment neither shows nor sells them', false],
])('a platform %s', (_what, isPayEnabled) => {
  const game = freshGame([mgrPlayer, mgrShop, mgrRole]);
  mgrChannel.setChannelFlags({ isPayEnabled });
  // Keeps the payment from really opening and records what was asked for.
  const openPay = vi.spyOn(mgrSdk, 'openPay').mockImplementation(() => {});
  const changes = game.hear('MSG_ITEM_AMOUNT_CHANGED');
  const { id, payId, category } = mgrCfg.get_from_shop_template_db(2)!;
  const isListed = mgrShop.getAllShopItemListByCategory([category]).some((row) => row.id === id);
  expect(isListed).toBe(isPayEnabled);
  // False in both cases: where payment exists the goods come only after its result, so no amount
  // may change yet either.
  expect(mgrShop.requestBuy(id)).toBe(false);
  expect(openPay.mock.calls).toEqual(isPayEnabled ? [[payId]] : []);
  expect(changes).toEqual([]);
});

/**
 * Ways 4 and 6 first go to the hub and then open a dialog there, in that order.
 */
const toHub = ['warpSceneWidthEffect', 'vHubScene'];

test.each([
  [1, [['openDialog', 'vSignDialog']]],
  [2, [['warpSceneWidthEffect', 'vWishPoolMianScene']]],
  [3, [['warpSceneWidthEffect', 'vBubbleGame']]],
  [4, [toHub, ['openDialog', 'vTaskDailog']]],
  [5, [['warpSceneWidthEffect', 'vSynthetiseScene']]],
  [6, [toHub, ['openDialog', 'vStagePreviewDialog', { stageId: 7 }]]],
  [10, [['openDialog', 'vShopDialog', { tag: shopCategory.part }, true]]],
  [7, []],
])('way %i to more of an item', (routerId, shown) => {
  const game = freshGame([mgrPlayer]);
  // A fixed stage gives way 6 a known `stageId` to hand over.
  vi.spyOn(neighbours.mgrStage, 'getCurrentStageId').mockReturnValue(7);
  mgrShop.goWidthRouterId(routerId, shopCategory.part);
  expect(game.takeShown()).toEqual(shown);
  // An unknown way such as 7 shows nothing but must log one error. `console.error` has to be a
  // mock by now, and this test does not set one.
  expect(console.error).toHaveBeenCalledTimes(shown.length > 0 ? 0 : 1);
});
