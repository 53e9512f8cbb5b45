/*
 * Drives the demo platform mostly as the game would, by sending commands and comparing the replies
 * taken afterwards. `withAnswers` opens a fresh SDK with mocked dialogs and queues the player's
 * decisions, so each test fixes beforehand how the simulated services turn out. The last tests
 * build their games directly, since they need carried-over storage, control over the start or a
 * host without storage.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { freshSdk } from '../../freshSdk';
import { QZModuleQzsdkDemo } from '../../modules/demo/QZModuleQzsdkDemo';
import { QZNativeControllerHtml5 } from '../../QZNativeControllerHtml5';

// No test here installs fake timers itself although one advances the clock; they come with
// `freshSdk` and must not leak into the next test.
afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

const ok = { code: 1, msg: '模拟成功' };
const no = { code: 0, msg: '模拟失败' };

/** A game whose player answers the questions in this order, and yes to all others. */
function withAnswers(...answers: boolean[]) {
  // `false` is not nullish, so a queued no survives `??`; only an exhausted queue falls back to
  // yes.
  const confirm = vi.fn(() => answers.shift() ?? true);
  const alert = vi.fn();
  const game = freshSdk({ confirm, alert });
  game.open();
  const ask = (cmd: string, data?: unknown) => {
    game.send(cmd, data);
    // Taking also empties the list, so each call of `ask` sees just the replies to its own
    // command.
    return game.take().map((reply) => [reply.cmd, reply.data]);
  };
  // Without queued answers the demo stays in its always-yes mode and never calls `confirm`. The
  // mode is changed after `open`, so the question at the start uses up none of the answers.
  if (answers.length > 0) game.send('/c/setQzsdkdemoDebugMode', { debugMode: 1 });
  return { game, ask, confirm, alert };
}

/**
 * Each row holds a command, its data, the reply to a yes and the reply to a no. Where `userData`
 * is expected though the request has none, the reply must hold empty text.
 */
const SERVICES: [path: string, request: object, yes: object, no: object][] = [
  ['/c/openShare', {}, { ...ok, userData: '' }, { ...no, userData: '' }],
  ['/c/userLogin', { userData: 'u' }, { code: 1, userData: 'u' }, { code: 0, userData: 'u' }],
  ['/c/userLoginReport', {}, { code: 1, userData: '' }, { code: 0, userData: '' }],
  ['/c/userIsLogin', {}, { code: 1 }, { code: 0 }],
  ['/c/loginOut', {}, { code: 1 }, { code: 0 }],
  ['/c/saveRankData', {}, ok, no],
  [
    '/c/getRankData',
    {},
    { ...ok, list: { 1: '第一名', 2: '第二名' } },
    { code: 0, msg: '模拟空白', list: {} },
  ],
  ['/c/recorderGameVideo', { action: 'start' }, { ...ok, action: 'start' }, { ...no, action: 'start' }],
  ['/c/shareGameVideo', { userData: 'u' }, { ...ok, userData: 'u' }, { ...no, userData: 'u' }],
  ['/c/openRecommendation', {}, ok, no],
  ['/c/closeRecommendation', {}, ok, no],
  ['/c/addGameToMyFavorite', {}, ok, no],
  ['/c/getUserInfoMsg', {}, ok, no],
  ['/c/installShortcut', { userData: 'u' }, { ...ok, userData: 'u' }, { ...no, userData: 'u' }],
  ['/c/closeAdv', { advId: '2' }, { ...ok, advId: '2', userData: '' }, { ...no, advId: '2', userData: '' }],
  [
    '/c/clickNativeAdv',
    { advId: '2' },
    { ...ok, advId: '2', userData: '' },
    { ...no, advId: '2', userData: '' },
  ],
  [
    '/c/closeNativeAdv',
    { advId: '2', closeType: 1 },
    { ...ok, advId: '2', userData: '' },
    { ...no, advId: '2', userData: '' },
  ],
];

/**
 * Replies come under the command's path plus "Result"; sharing alone among these rows departs from
 * that.
 */
const replyPath = (path: string) => (path === '/c/openShare' ? '/c/shareResult' : `${path}Result`);

test('services answer with the decision and what they were given', () => {
  const { game, ask, confirm } = withAnswers();
  for (const [path, request, yes] of SERVICES) {
    expect(ask(path, request)).toEqual([[replyPath(path), yes]]);
  }
  expect(confirm).not.toHaveBeenCalled();
  game.send('/c/setQzsdkdemoDebugMode', { debugMode: '3' }); // a text is no mode: the player is asked
  confirm.mockReturnValue(false);
  // The gap in the pattern skips the yes reply, so the same table serves the refusals.
  for (const [path, request, , refused] of SERVICES) {
    expect(ask(path, request)).toEqual([[replyPath(path), refused]]);
  }
});

// The gift code is answered under the command's own path, without "Result", and the shortcut state
// has neither `code` nor `msg` and does not return `userData`.
test('gift codes, subscriptions and shortcuts have replies of their own form', () => {
  const { ask } = withAnswers();
  const goods = [{ goodsid: 2, count: 100 }];
  expect(ask('/c/useCdkey', { cdkStr: 'x' })).toEqual([
    ['/c/useCdkey', { code: 1, data: goods, message: '模拟成功' }],
  ]);
  expect(ask('/c/addSubscribe')).toEqual([['/c/addSubscribeResult', { ...ok, successTemplateIds: [] }]]);
  expect(ask('/c/getShortcutState', { userData: 'u' })).toEqual([
    ['/c/getShortcutStateResult', { state: 1, bHasPrompt: false }],
  ]);
});

test('what a page cannot do is said to the player', () => {
  const { ask, alert } = withAnswers();
  // The empty list matters: the player gets a message, the game gets no reply.
  expect(ask('/c/callPhone')).toEqual([]);
  expect(ask('/c/openMoreGame')).toEqual([]);
  expect(alert.mock.calls).toEqual([['h5 qzsdkv6 暂不支持CallPhone'], ['h5 qzsdkv6 暂不支持openMoreGame']]);
});

test('adverts: the ways that a decision can take', () => {
  const open = { advId: '4', userData: 'u', tag: 't' };
  // Shortens each reply to its path and code, such as "/c/openAdvResult 1", because only the
  // sequence of outcomes matters here.
  const names = (answers: unknown[][]) => answers.map(([cmd, data]) => `${cmd} ${(data as typeof ok).code}`);
  // A first yes leads to the native advert; the no that follows fails it under both paths.
  const nativeFailure = withAnswers(true, false);
  expect(names(nativeFailure.ask('/c/openAdv', open))).toEqual([
    '/c/openAdvResult 0',
    '/c/openNativeAdvResult 0',
  ]);
  // After a first no, the second answer decides whether the advert opens and the third whether it
  // is clicked. Not clicking adds no reply, as the next case shows.
  const clicked = withAnswers(false, true, true);
  expect(names(clicked.ask('/c/openAdv', open))).toEqual(['/c/openAdvResult 1', '/c/clickAdvResult 1']);
  const ignored = withAnswers(false, true, false);
  expect(names(ignored.ask('/c/openAdv', open))).toEqual(['/c/openAdvResult 1']);
  const failure = withAnswers(false, false);
  expect(names(failure.ask('/c/openAdv', open))).toEqual(['/c/openAdvResult 0']);
});

test('payment knows its pay ids; a failure has the text "0" for its code', () => {
  // One no is queued, so only the first payment is refused by decision. The later ones meet a yes,
  // which proves that the unknown ids fail by the lookup.
  const { ask } = withAnswers(false);
  expect(ask('/c/openPay', { payId: '1', userData: '{}' })).toEqual([
    ['/c/payResult', { code: '0', msg: '模拟失败', payId: '1', userData: '{}' }],
  ]);
  // The number 1 finds the same entry as the text "1", and the reply returns it in the type that
  // was sent.
  expect(ask('/c/openPay', { payId: 1 })).toEqual([['/c/payResult', { ...ok, payId: 1, userData: '' }]]);
  // Plain objects inherit "constructor" and "__proto__", so a careless lookup would take them for
  // pay ids.
  for (const payId of ['3', 'constructor', '__proto__', undefined]) {
    expect(ask('/c/openPay', { payId })).toEqual([
      ['/c/payResult', { code: '0', msg: '计费点未找到', payId, userData: '' }],
    ]);
  }
});

test('other games: one, some or all, each paying once', () => {
  const { game, ask } = withAnswers();
  const indexes = (data: object) => {
    game.send('/c/openJump', data);
    return game.take()[0].data.jumpInfo.map((entry: { index: string }) => entry.index);
  };
  // A count of 0 asks for the whole list, not for none.
  const all = indexes({ type: 'list', count: 0 });
  expect(all).toEqual(['01', '02', '03', '04', '05', '06', '07', '08', '09', '10']);
  // The type "single" outweighs the count of 5.
  expect(indexes({ type: 'single', count: 5 })).toHaveLength(1);
  const three = indexes({ type: 'list', count: 3 });
  // A set of size 3 rules out duplicates among the chosen games.
  expect(new Set(three).size).toBe(3);
  // Copied first because `sort` works in place. Two-digit indexes make text order equal to number
  // order, as "02" comes before "10".
  expect(three).toEqual([...three].sort());

  const jump = { gameIndex: '02', type: 'reward', userData: 'u' };
  const jumped = ['/c/jumpOtherGameResult', { ...ok, userData: 'u' }];
  expect(ask('/c/jumpOtherGame', jump)).toEqual([
    jumped,
    ['/c/jumpOtherGameRewardResult', { ...ok, userData: 'u', rewards: [[1, 10]] }],
  ]);
  // The second jump to the same game still succeeds; only its reward is refused.
  expect(ask('/c/jumpOtherGame', jump)).toEqual([
    jumped,
    ['/c/jumpOtherGameRewardResult', { code: 0, msg: '已领取', userData: 'u', rewards: [] }],
  ]);
  expect(ask('/c/jumpOtherGame', { ...jump, type: 'list' })).toEqual([jumped]);
  expect(ask('/c/jumpOtherGame', { gameIndex: '99' })).toEqual([
    ['/c/jumpOtherGameResult', { code: 0, msg: 'gameIndex错误，互推游戏未找到' }],
  ]);
});

test('saves outlast the run, the clipboard does not', () => {
  const { game, ask } = withAnswers();
  expect(ask('/c/getUserData')).toEqual([['/c/getUserDataResult', { ...ok, userData: '' }]]);
  ask('/c/saveUserData', { userData: '{"level":3}' });
  expect(ask('/c/getClipboardData')).toEqual([['/c/getClipboardDataResult', { ...ok, clipboardData: '' }]]);
  ask('/c/setClipboardData', { clipboardData: 'abc' });
  expect(ask('/c/getClipboardData')).toEqual([
    ['/c/getClipboardDataResult', { ...ok, clipboardData: 'abc' }],
  ]);

  // The second SDK starts with the first one's storage but a new module, so a value held only in a
  // field is gone.
  const next = freshSdk({}, Object.fromEntries(game.storage));
  next.open();
  next.send('/c/getUserData');
  next.send('/c/getClipboardData');
  // `??` skips missing members only, so the empty clipboard shows up as empty text.
  expect(next.take().map(({ data }) => data.userData ?? data.clipboardData)).toEqual(['{"level":3}', '']);
});

test('a player who may not start yet is asked again each second', () => {
  const confirm = vi.fn().mockReturnValueOnce(false).mockReturnValueOnce(false).mockReturnValue(true);
  const game = freshSdk({ confirm });
  const controller = QZNativeControllerHtml5;
  game.manager();
  const demo = new QZModuleQzsdkDemo();
  // The mode has to be set before `init`, which already asks the first question.
  demo.debugMode = QZModuleQzsdkDemo.DEBUG_MODE_CONFIRM;
  demo.init();
  expect(controller.isAllowStartGame()).toBe(false);
  vi.advanceTimersByTime(1000);
  expect(controller.isAllowStartGame()).toBe(false);
  vi.advanceTimersByTime(1000);
  expect(controller.isAllowStartGame()).toBe(true);
  // Questions fall at 0, 1000 and 2000 milliseconds. Five more seconds without a fourth prove that
  // a yes ends the repetition.
  vi.advanceTimersByTime(5000);
  expect(confirm).toHaveBeenCalledTimes(3);
});

test('a host without storage keeps things for the run', () => {
  const game = freshSdk({ storage: () => null });
  game.open();
  game.send('/c/saveUserData', { userData: 'kept' });
  game.send('/c/getUserData');
  // The newest reply is taken, since saving may have left one before it.
  expect(game.take().at(-1)!.data.userData).toBe('kept');
});
