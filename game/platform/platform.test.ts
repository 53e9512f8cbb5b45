/*
 * Drives the game's managers together with the SDK layer and checks what the player ends up with:
 * items, tips, music and reports. Tests build a game with `play`, or with `start` where the time
 * before the handshake matters. They then act through `mgrSdk`, `mgrAd` or `mgrShop`, let answers
 * arrive with `game.wait`, or play the platform themselves with `game.send` and `dispatchCmd`. The
 * managers are shared by all tests, so state that one test leaves behind has to be put back before
 * the next.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { Node2D, stage } from '../../engine/2d';
import { sound } from '../../engine/core';
import { mgrCfg, mgrSound, toolsState } from '../../script/qzframework';
import { mgrGuide, mgrTip } from '../../script/qzframework/view';
import { freshSdk } from '../../sdk/freshSdk';
import { mgrPlayer } from '../economy/mgrPlayer';
import { mgrRole } from '../economy/mgrRole';
import { mgrShop } from '../economy/mgrShop';
import { freshGame } from '../testing/freshGame';
import { mgrAd } from './mgrAd';
import { mgrChannel } from './mgrChannel';
import { mgrCop } from './mgrCop';
import { mgrNative } from './mgrNative';
import { mgrSdk } from './mgrSdk';

const MANAGERS = [mgrNative, mgrSound, mgrPlayer, mgrSdk, mgrAd, mgrCop, mgrShop, mgrChannel, mgrRole];
const DIAMONDS = 1;
const GOLD = 2;

/** The game and the real SDK layer, as at a start: the platform has not introduced itself yet. */
function start(record: object = {}) {
  const sdk = freshSdk();
  // This flag and the payment sit on the shared manager and outlive a test. With `bInit` still
  // true, commands would go out before the handshake; the shop test, for one, ends with a payment
  // still open.
  mgrSdk.bInit = false;
  mgrSdk['payment'].end();
  Object.assign(mgrNative, { bRegisterNativeCallback: false });
  const game = freshGame(MANAGERS, record);
  mgrNative.init();
  return { ...game, sdk };
}

/** Goes through the handshake. */
function play(record?: object) {
  const game = start(record);
  mgrSdk.onLoadingComplete();
  game.sdk.requests[0].answer(200, '{}');
  // Two clocks have to move: the page's faked timers first, then the game's own time, in which the
  // replies are heard.
  vi.advanceTimersByTime(100);
  game.wait(0.1);
  // Empties the list of what was shown, so that a test sees only the tips it caused.
  game.takeShown();
  console.log = () => {}; // the SDK has given the page its output back
  return game;
}

beforeEach(() => {
  // Offers are drawn by chance, and one test changes the draw. A fixed 0.5 before each test lets a
  // switch of 100 pass every time.
  toolsState.chance = () => 0.5;
});
afterAll(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

test('commands wait for the handshake; what the platform says reaches its owners', () => {
  const game = start();
  const call = vi.spyOn(mgrNative, 'callNative');
  mgrSdk.openShare();
  // The command is dropped, not queued: `sendMsgToSdk` returns before `callNative` while `bInit`
  // is false, except for the version.
  expect(call).not.toHaveBeenCalled();
  expect(mgrChannel.getShareRewardAmount()).toBe(0);

  const ready = game.hear('MSG_SDK_CHANNEL_INFO_RESULT');
  mgrSdk.onLoadingComplete();
  game.sdk.requests[0].answer(200, '{"b_open_statics_item":"1"}');
  vi.advanceTimersByTime(100);
  // The page's timers alone announce nothing; the message needs the game's time to move as well.
  expect(ready).toEqual([]);
  game.wait(0.1);
  expect(ready).toHaveLength(1);
  expect(mgrChannel._channelName).toBe('qzsdkdemo');
  expect(mgrPlayer.getUid()).toBeTruthy();
  expect(mgrCop.getNumberValue('free_gold')).toBe(100);
  expect(mgrChannel.getShareRewardAmount()).toBe(10);
  expect(mgrShop.sdkPayInfo['1'].proName).toContain('金币');

  // Forgets the commands of the handshake, so that the first recorded call is the share.
  call.mockClear();
  mgrSdk.openShare();
  // `toEqual` passes over undefined fields, so the title, content, url and picture that were left
  // out do not count; the two defaults do.
  expect(call.mock.calls[0][1]).toEqual({ cmd: '/c/openShare', data: { userData: '', queryMsg: '1' } });
});

test('a rewarded video from the request to the reward', () => {
  const game = play();
  const successes = game.hear('MSG_AD_EVENT_SUCCESSD');
  const gold = mgrPlayer.getItemAmount(GOLD);
  const reward = Math.floor(600 * mgrRole.getUnitOutPut());
  mgrCop.setRemoteValue('random_gold', '100');
  expect(mgrAd.preCheckCanTriggerAdEvent('random_gold')).toBe(true);
  mgrAd.triggerAdEvent('random_gold', { partId: 7 }, true);
  // The music stops with the request, while the reward waits for the answer.
  expect(mgrSound.pauseMusicRouters).toEqual(['mgrAd']);
  expect(successes).toEqual([]);
  game.wait(0.1);

  expect(mgrPlayer.getItemAmount(GOLD)).toBe(gold + reward);
  // `partId` was given by the caller and went to the platform and back inside `userData`, so the
  // listener can tell which offer has paid.
  expect(successes).toEqual([
    {
      adEventId: 'random_gold',
      userData: expect.objectContaining({ adEventId: 'random_gold', partId: 7 }),
    },
  ]);
  expect(mgrSound.pauseMusicRouters).toEqual([]);
  const tip = { itemId: GOLD, amount: reward, amountSteps: [[reward, 0]], bFromAd: true };
  expect(game.takeShown()).toEqual([
    ['showLoadingTip', 'advertisement'],
    ['showMsgTip', '看完广告才能获得奖励哦!'],
    ['hideLoadingTip', 'advertisement'],
    ['addGotItemTipGroup', [expect.objectContaining(tip)]],
  ]);

  expect(mgrAd.getAdEventRemainCd('random_gold')).toBeGreaterThan(50);
  // Refused by the cool-down: it shows a tip only, and the count stays at the 2 that the first
  // video left of 3.
  mgrAd.triggerAdEvent('random_gold', null, true);
  expect(game.takeShown()).toEqual([['showMsgTip', '冷却中,请稍后再试']]);
  expect(mgrAd.getAdEventRemainCount('random_gold')).toBe(2);
  game.later(86400);
  expect(mgrAd.getAdEventRemainCount('random_gold')).toBe(3);
});

test('the tip to watch the advert goes with its answer, and leaves the next one free', () => {
  const game = play();
  const tip = new Node2D();
  // Only the next tip gets this node. The answer has to destroy the tip that belongs to its own
  // request.
  vi.mocked(mgrTip.showMsgTip).mockReturnValueOnce(tip);
  mgrAd.triggerAdEvent('free_gold', null, true);
  expect(tip.destroyed).toBe(false);
  game.wait(0.1);
  expect(tip.destroyed).toBe(true);
});

test('no reply pays twice, or what nobody asked for', () => {
  const game = play();
  const gold = mgrPlayer.getItemAmount(GOLD);
  const successes = game.hear('MSG_AD_EVENT_SUCCESSD');
  // Speaks as the platform: `userData` travels as text, and the code is success unless a test says
  // otherwise.
  const reply = (userData: unknown, code: unknown = 1) =>
    game.send('MSG_SDK_OPEN_ADV_RESULT', { code, userData: JSON.stringify(userData) });
  const rewards = [[GOLD, 1e9, 1e9]];
  // None of these five belongs to a request: no serial number, one never handed out, an unknown
  // event, null, and text that does not parse. Each must be ignored without an exception, whatever
  // rewards it names.
  reply({ adEventId: 'random_gold', rewards });
  reply({ adEventId: 'random_gold', rewards, serialNumber: 12345 });
  reply({ adEventId: 'nothing' });
  reply(null);
  game.send('MSG_SDK_OPEN_ADV_RESULT', { code: 1, userData: 'no JSON' });
  expect(successes).toEqual([]);

  // Keeps the request from being answered, so that the test can send the replies itself, using the
  // exact text the game sent.
  const openAdv = vi.spyOn(mgrSdk, 'openAdv').mockImplementation(() => {});
  mgrAd.lastFinishedTimes = {};
  mgrAd.triggerAdEvent('random_gold', null, true);
  const sent = JSON.parse(openAdv.mock.calls[0][1]!);
  reply(sent, 0);
  expect(successes).toEqual([]);
  // Two good answers to one request, the first with its code as text and rewards of 1e9. Together
  // they pay once, and the amount is that of the request, not of the altered reply.
  reply({ ...sent, rewards }, '1');
  reply(sent);
  expect(successes).toHaveLength(1);
  expect(mgrPlayer.getItemAmount(GOLD)).toBe(gold + mgrRole.calcGold(sent.rewards[0][1]));
});

test.each([
  ['a refusal', { code: 0, msg: '暂时无法播放广告' }],
  ['a code that nobody knows', { code: -7 }],
])('after %s the player has sound and touch again', (_name, reply) => {
  const game = play();
  const openAdv = vi.spyOn(mgrSdk, 'openAdv').mockImplementation(() => {});
  mgrAd.triggerAdEvent('free_gold', null, true);
  game.takeShown();
  // The reply carries the request's own `userData`; without it the game could not tell which video
  // was refused.
  game.send('MSG_SDK_OPEN_ADV_RESULT', { ...reply, userData: openAdv.mock.calls[0][1] });
  expect(mgrSound.pauseMusicRouters).toEqual([]);
  expect(game.takeShown('hideLoadingTip')).toEqual([['advertisement']]);
  // A refusal uses up none of the day's five.
  expect(mgrAd.getAdEventRemainCount('free_gold')).toBe(5);
});

test('while the platform is silent a long video may still play: music waits until she touches the game', () => {
  const game = play();
  vi.spyOn(mgrSdk, 'openAdv').mockImplementation(() => {});
  mgrAd.triggerAdEvent('free_gold', null, true);
  game.takeShown();
  game.wait(91);
  expect(game.takeShown('hideLoadingTip')).toEqual([['advertisement']]);
  // The loading tip is gone after 91 seconds, but the pause stays, since music would play over a
  // video that is still running. A touch on the stage shows that she is back.
  expect(mgrSound.pauseMusicRouters).toEqual(['mgrAd']);
  stage.event('touch');
  expect(mgrSound.pauseMusicRouters).toEqual([]);
});

test('an offer needs its switch, its chance, and a player who has finished the tutorial', () => {
  const game = play();
  const isOffered = () => mgrAd.preCheckCanTriggerAdEvent('free_gold');
  expect(isOffered()).toBe(true);
  // The switch is a percentage: at 50 a draw of 0.8 gives no offer and a draw of 0.2 does.
  mgrCop.setRemoteValue('free_gold', '50');
  toolsState.chance = () => 0.8;
  expect(isOffered()).toBe(false);
  toolsState.chance = () => 0.2;
  expect(isOffered()).toBe(true);
  game.send('MSG_SDK_ADV_VALID_COUNT', { video: 0 });
  expect(isOffered()).toBe(false);
  // Videos are available again, so the refusal that follows can only come from the missing switch.
  // A new set of switches replaces the old one: `{}` leaves `free_gold` without a value.
  game.send('MSG_SDK_ADV_VALID_COUNT', { video: 1 });
  mgrCop.onReceiveSdkCop('{}');
  expect(isOffered()).toBe(false);
  mgrCop.onReceiveSdkCop('{"free_gold":"100"}');
  expect(isOffered()).toBe(true);
  vi.mocked(mgrGuide.isAllGuideFinished).mockReturnValue(false);
  expect(isOffered()).toBe(false);
});

test('a video that was offered before midnight and seen after it is the first of the new day', () => {
  const game = play();
  const watch = () => {
    mgrAd.triggerAdEvent('free_gold', null, true);
    game.wait(0.1);
  };
  for (let i = 0; i < 4; i++) watch();
  expect(mgrAd.getAdEventRemainCount('free_gold')).toBe(1);
  game.later(86400);
  // Nobody asks for the count between midnight and this video, so finishing it must itself notice
  // the new day. The result is 5 - 1 = 4; counted on the old day it would be 0.
  watch();
  expect(mgrAd.getAdEventRemainCount('free_gold')).toBe(4);
});

test('a cool-down survives a clock that is set back', () => {
  const game = play();
  mgrAd.markFinished('random_gold');
  // The last video now lies ten days in the future. The wait is held to the full 1800 seconds
  // instead of growing by those ten days.
  toolsState._debugTime! -= 86400 * 10;
  expect(mgrAd.getAdEventRemainCd('random_gold')).toBe(1800);
  game.later(1801);
  expect(mgrAd.getAdEventRemainCd('random_gold')).toBe(0);
});

test('real money: goods come with the payment, and a second tap starts no second one', () => {
  const game = play();
  const call = vi.spyOn(mgrNative, 'callNative');
  const bought = game.hear('MSG_SHOP_BUY_SUCCESSED');
  const before = mgrPlayer.getItemAmount(GOLD);
  const [[, seconds]] = mgrCfg.get_from_shop_template_db(1)!.items;
  // The result is false even for the tap that starts the payment, so the number of native calls
  // shows what was started.
  expect(mgrShop.requestBuy(1)).toBe(false);
  expect(mgrShop.requestBuy(1)).toBe(false);
  expect(call).toHaveBeenCalledOnce();
  expect(game.takeShown('showMsgTip')).toEqual([['有商品正在支付中，请稍后再购买']]);
  game.wait(0.1);
  expect(bought).toEqual([{ shopId: 1 }]);
  expect(mgrPlayer.getItemAmount(GOLD)).toBe(before + mgrRole.calcGold(seconds));
  // With the first payment finished the shop is free again, and this tap makes the second call.
  expect(mgrShop.requestBuy(1)).toBe(false);
  expect(call).toHaveBeenCalledTimes(2);
});

test('sharing pays after a moment, three times a day', () => {
  const game = play();
  // Item 10 counts the rewards left. With one left, the first share uses it up and the second must
  // pay nothing.
  mgrPlayer._setItemAmount(10, 1);
  const before = mgrPlayer.getItemAmount(DIAMONDS);
  mgrSdk.openShare();
  game.wait(1);
  expect(game.takeShown()).toEqual([]);
  game.wait(2.5);
  expect(mgrPlayer.getItemAmount(DIAMONDS)).toBe(before + 10);
  expect(mgrChannel.getShareRewardAmount()).toBe(0);
  mgrSdk.openShare();
  game.wait(3.5);
  expect(mgrPlayer.getItemAmount(DIAMONDS)).toBe(before + 10);
  game.takeShown();
  game.send('MSG_SDK_SHARE_RESULT', { bSuccessful: false });
  expect(game.takeShown()).toEqual([['showMsgTip', '分享失败']]);
});

test('each of two shares in a row shows its own reward', () => {
  const game = play();
  const before = mgrPlayer.getItemAmount(DIAMONDS);
  mgrSdk.openShare();
  game.wait(1);
  // The first reward has not been shown yet after one second. The key of each prize holds the
  // count left at that moment, so the two stay apart and give two cards of 10 rather than one of
  // 20.
  mgrSdk.openShare();
  game.wait(3.5);
  expect(mgrPlayer.getItemAmount(DIAMONDS)).toBe(before + 20);
  const card = [expect.objectContaining({ itemId: DIAMONDS, amount: 10 })];
  expect(game.takeShown('addGotItemTipGroup')).toEqual([[card], [card]]);
});

test('a shortcut is offered once a run and pays once', () => {
  const game = play();
  expect(mgrChannel.tipInstallShortCut()).toBe(false);
  mgrSdk.getShortcutState();
  game.wait(0.1);
  // Puts the mark back so that the next call is the first of the run; the call after it is
  // refused.
  Object.assign(mgrChannel, { bTipedInstallShortCut: false });
  expect(mgrChannel.tipInstallShortCut()).toBe(true);
  expect(mgrChannel.tipInstallShortCut()).toBe(false);
  const before = mgrPlayer.getItemAmount(DIAMONDS);
  // Only code 1 is a success, so three replies bring 50 diamonds once.
  for (const code of [0, 2, 1])
    game.send('MSG_SDK_INSTALL_SHORTCUT_RESULT', { code, msg: '好', bSuccessful: code === 1 });
  expect(mgrPlayer.getItemAmount(DIAMONDS)).toBe(before + 50);
});

test('a subscription ends at six the next day, and takes its thread along once', () => {
  const game = play();
  game.send('MSG_ON_ADD_SUBSCRIBE_RESULT', {});
  // Months count from 0: this is 8 March, 18:00 local time.
  expect(new Date(mgrChannel.subscribeOutOfTheTime)).toEqual(new Date(2026, 2, 8, 18));
  const thread = mgrPlayer.getItemAmount(60);
  expect(thread).toBeGreaterThan(0);

  const record = game.saved();
  // Moves the end two days back in the saved record, so the next start finds the subscription over
  // and takes the thread.
  record.channel.subscribeOutOfTheTime -= 86400_000 * 2;
  const ended = play(record);
  expect(mgrPlayer.getItemAmount(60)).toBe(0);
  mgrPlayer.addItemAmount(60, 5, 'gift');
  // Threads that she gets afterwards are hers: another start with the same ended subscription must
  // leave all 5.
  play(ended.saved());
  expect(mgrPlayer.getItemAmount(60)).toBe(5);
});

test('statistics: numbered reasons, a switch, and silence within the tutorial', () => {
  play();
  const post = vi.spyOn(mgrSdk, 'postMegadata').mockImplementation(() => {});
  const change = (reason: string) => mgrPlayer.addItemAmount(GOLD, -30, reason);
  mgrCop.onReceiveSdkCop('{}');
  // Without its switch an item change is not reported.
  change('40011');
  mgrCop.onReceiveSdkCop('{"b_open_statics_item":"1"}');
  // This reason does not parse to a number above 0, so it is left out. The next one gives
  // `coinChange 2 0 30 40011`: item, 0 for a loss, amount without sign, reason.
  change('购买');
  change('40011');
  mgrSdk.statisCommonEvent(300);
  mgrSdk.statisOnStageEnd('10005', 0);
  // From here on only the forced stage start and the tutorial's own step get through.
  vi.mocked(mgrGuide.isAllGuideFinished).mockReturnValue(false);
  change('40011');
  mgrSdk.statisCommonEvent(300);
  mgrSdk.statisOnStageStart('10011', '', true);
  mgrSdk.statisGuideEvent(9, 1);
  expect(post.mock.calls.map(([record]) => record.join(' '))).toEqual([
    'coinChange 2 0 30 40011',
    'commonEvent 300 0 0',
    'levelComplete 10005 0  0 0 0 0 0',
    'levelStart 10011 ',
    'commonEvent 9 1 0',
  ]);
});

test('sound that several have paused comes back with the last of them', () => {
  const game = play();
  const lifeCycle = (name?: string) => mgrSdk.dispatchCmd('/c/lifeCycle', { lifeCycle: name });
  const heard = game.hear('MSG_SDK_LIFE_CYCLE');
  mgrSdk.dispatchCmd('/c/pauseSound', {});
  lifeCycle('onPause');
  lifeCycle('onResume');
  lifeCycle();
  // `onResume` lifts only the pause of `onPause`; the one from `pauseSound` still holds.
  expect(mgrSound.pauseMusicRouters).toEqual(['sdk']);
  mgrSdk.dispatchCmd('/c/resumeSound', {});
  expect(mgrSound.pauseMusicRouters).toEqual([]);
  expect(heard.map((e) => e.lifeCycle)).toEqual(['onPause', 'onResume', '']);
  expect(sound.musicVolume).toBe(1);
});

test('no log shows a gift code, or a credential that a switch sets', () => {
  const game = play();
  // Spied on after `play`, which replaces `console.log` and would otherwise remove the spy.
  const logs = (['log', 'warn', 'error'] as const).map((channel) => vi.spyOn(console, channel));
  mgrSdk.useCdk('HUSH');
  const copInfo = JSON.stringify({ s_sdk_weixin_appsecret: 'HUSH' });
  mgrNative._onNativeCallbackHtml5(JSON.stringify({ cmd: '/c/copInfoResult', data: { copInfo } }));
  // Cut off on purpose: a text that cannot be parsed must not be printed in full either.
  mgrNative._onNativeCallbackHtml5(`{"cdkStr":"HUSH"`);
  game.wait(0.1);
  // Proves that the value arrived; the count of printed calls below proves that something was
  // logged. Without both, the last check could pass on silence.
  expect(mgrCop.get('s_sdk_weixin_appsecret')).toBe('HUSH');
  const printed = logs.flatMap((log) => log.mock.calls);
  expect(printed.length).toBeGreaterThan(3);
  expect(JSON.stringify(printed)).not.toContain('HUSH');
});

test('gift codes and visits to other games pay known items in whole amounts', () => {
  const game = play();
  const before = mgrPlayer.getItemAmount(GOLD);
  // Only the first entry pays, its text '100' read as a number. A count that is no number, a
  // negative one, an unknown item and null are passed over without stopping the rest.
  const data = [
    { goodsid: 2, count: '100' },
    { goodsid: 2, count: 'many' },
    { goodsid: 2, count: -5 },
    { goodsid: 987654, count: 1 },
    null,
  ];
  mgrSdk.dispatchCmd('/c/useCdkey', { code: 1, data, message: '好' });
  // A success without any list must not fail.
  mgrSdk.dispatchCmd('/c/useCdkey', { code: 1 });
  expect(mgrPlayer.getItemAmount(GOLD)).toBe(before + 100);
  game.takeShown();
  // One reward to a reply, so each bad one is met alone. Only the 30 is paid, and only it shows a
  // tip.
  for (const reward of [[2, '30'], [2, -5], [987654, 1], null]) {
    mgrSdk.dispatchCmd('/c/jumpOtherGameRewardResult', { code: 1, rewards: [reward] });
  }
  expect(mgrPlayer.getItemAmount(GOLD)).toBe(before + 130);
  expect(game.takeShown()).toEqual([['addGotItemTip', GOLD, 30]]);
});
