/*
 * Drives the bridge through its public functions and checks what the game hears back. Each test
 * takes a new SDK from `freshSdk`, and those that need a handshake run it with `open`, whose
 * optional text is the answer to the request for switches. `take` hands over the replies gathered
 * so far and empties the list. The two property tests keep one SDK for all their runs, so whatever
 * a run leaves behind meets the next one; they drop old replies, and where needed old switches,
 * before they judge new ones.
 */
import fc from 'fast-check';
import { afterEach, expect, test, vi } from 'vitest';
import { QZConfig } from './config/QZConfig';
import { freshSdk } from './freshSdk';
import { replaceHost } from './host';
import { JAVACALLBACK, OCCALLBACK, QZConst, QZNativeControllerHtml5, setGameReplyEntries } from './index';

// Runs after a failed test too, so fake timers or spies left by one test don't reach the next.
afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

test('replies of a native shell come as Base64, or as they are when they are not', () => {
  freshSdk();
  const java = vi.fn();
  const objc = vi.fn();
  setGameReplyEntries({ java, objc, html5: () => {} });
  const reply = '{"cmd":"/c/payResult","data":{"msg":"支付成功"}}';
  // `Buffer.from` writes UTF-8, so each Chinese character becomes three bytes before Base64. The
  // comparison holds when decoding joins those bytes to characters again.
  JAVACALLBACK(Buffer.from(reply).toString('base64'));
  // A brace is no Base64 character. `decodeReply` keeps the raw text when the decoder throws, and
  // that is the path taken here.
  OCCALLBACK('{"cmd":"/c/payResult"}');
  expect(java).toHaveBeenCalledWith(reply);
  expect(objc).toHaveBeenCalledWith('{"cmd":"/c/payResult"}');
});

test('inside the native shell the page starts nothing', () => {
  const { replies, open } = freshSdk();
  // The host must change before `init`, because `init` asks `isEnabled` on entry and then returns
  // without storing the callback.
  replaceHost({ hasNativeShell: () => true });
  const lost = vi.fn();
  QZNativeControllerHtml5.init(lost);
  expect(QZNativeControllerHtml5.isEnabled()).toBe(false);
  open();
  expect(lost).not.toHaveBeenCalled();
  expect(replies).toEqual([]);
});

// The error travels from the callback through `sendMsgToGame` to the `guard` in
// `QZSdkMiddleware.onResponse`, which logs it and returns. Without that stop it would leave
// `_doResponseChannelInfoResult` after the first reply, and the held switch information would not
// go out.
test('a game that fails on a reply gets the next one', () => {
  const { open } = freshSdk();
  const heard: string[] = [];
  QZNativeControllerHtml5.init((text) => {
    heard.push(JSON.parse(text).cmd);
    throw new Error('the game is not ready');
  });
  open();
  expect(heard).toEqual(['/c/channelInfoResult', '/c/copInfoResult']);
});

/** Data as an attacker or a broken sender would write it. */
const strangeKey = fc.oneof(
  fc.constantFrom('__proto__', 'constructor', 'toString', 'prototype', 'advId', 'payId', 'userData', 'type'),
  fc.string(),
);
/**
 * Recursive generator of JSON-like values, limited in depth so that it ends. An array put into a
 * template joins its items with commas, so two entries give `{"a":1,"b":2}`; when a key comes
 * twice, the last one counts. NaN and the infinities, which `fc.double` may yield, become `null`
 * in the text.
 */
const strange = fc.letrec((tie) => ({
  value: fc.oneof(
    { maxDepth: 4 },
    fc.constantFrom(null, 0, -1, 1e308, '', '4', '1', 'reward', 'single', 'pointEvent', '__proto__'),
    fc.string({ unit: 'binary' }),
    fc.double(),
    fc.array(tie('value'), { maxLength: 4 }),
    // Built as text, so that "__proto__" becomes a key of its own as it does on the wire.
    fc
      .array(fc.tuple(strangeKey, tie('value')), { maxLength: 5 })
      .map((entries) =>
        JSON.parse(`{${entries.map(([k, v]) => `${JSON.stringify(k)}:${JSON.stringify(v) ?? 'null'}`)}}`),
      ),
  ),
})).value;

/**
 * A key written to `Object.prototype` would show on plain objects everywhere in the process and
 * outlive the test that caused it, so the shared prototype itself is looked at.
 */
function expectUntouchedPrototypes() {
  expect(Object.keys(Object.prototype)).toEqual([]);
  expect(Object.getPrototypeOf({})).toBe(Object.prototype);
  expect(({} as { polluted?: unknown }).polluted).toBeUndefined();
}

test('no request breaks the bridge', () => {
  const game = freshSdk({ confirm: () => false, alert: () => {} });
  game.open();
  const { sendMsgToSdk } = QZNativeControllerHtml5;
  // `QZConst` holds numbers and flags beside the paths, hence `String`. The names of replies, such
  // as `/c/channelInfoResult`, pass the filter too and are sent as if they were requests.
  const paths = Object.values(QZConst).filter((path) => String(path).startsWith('/c/'));
  // Three depths of damage: a known command with odd data reaches the listeners, odd JSON mostly
  // ends at the check of `cmd`, and raw text mostly ends at `JSON.parse`.
  const request = fc.oneof(
    fc.record({ cmd: fc.constantFrom(...paths), data: strange }).map((value) => JSON.stringify(value)),
    strange.map((value) => JSON.stringify(value) ?? ''),
    fc.string({ unit: 'binary' }),
  );
  fc.assert(
    fc.property(request, (text) => {
      // `ret` tells that nothing was thrown, not that the request was understood: unreadable text
      // is logged by `onRequest` and still gives true. False would mean that `guard` caught an
      // error.
      expect(sendMsgToSdk(text)).toBe('{"ret":true}');
    }),
    { numRuns: 400 },
  );
  expectUntouchedPrototypes();
  // Drops what the 400 runs left, so that the first reply taken below belongs to the advert. The
  // same SDK must still serve an ordinary request after all of them.
  game.take();
  game.send('/c/setQzsdkdemoDebugMode', { debugMode: 3 });
  game.send('/c/openAdv', { advId: '4' });
  expect(game.take()[0]).toMatchObject({ cmd: '/c/openAdvResult', data: { code: 1 } });
});

test('no answer of the switch server stops the handshake', () => {
  const keys = ['i_net_timeout', 't_sdk_cop_simulate_city_data', 's_sdk_adv_info', 's_sdk_cop_game_id'];
  const settings = [
    'i_channel_info_timeout',
    's_game_name',
    's_sdk_megadata_url',
    '__proto__',
    'constructor',
  ];
  const game = freshSdk();
  game.open();
  const manager = game.manager();
  // The keys are plain names, so they go into the text without escaping. Up to six entries may
  // repeat a key, and `JSON.parse` then keeps the last.
  const switches = fc
    .array(fc.tuple(fc.constantFrom(...keys, ...settings), strange), { maxLength: 6 })
    .map((entries) => `{${entries.map(([k, v]) => `"${k}":${JSON.stringify(v) ?? 'null'}`)}}`);
  const answer = fc.oneof(
    switches,
    strange.map((value) => JSON.stringify(value) ?? ''),
    fc.string(),
  );
  fc.assert(
    fc.property(answer, (text) => {
      QZConfig.updateValueByCop({}); // a switch may end the requests for switches
      game.take();
      manager.copManager.requestServerCop(false);
      // Requests of earlier runs stay in the list, so the newest is the one just made.
      game.requests.at(-1)!.answer(200, text);
      game.send('/c/setVersion', 2);
      const replies = game.take().map(({ cmd }) => cmd);
      // The order is the reverse of a first handshake. `open` has already set
      // `bChannelInfoResultResponsed`, so the switch information leaves as soon as the answer
      // arrives, and `/c/setVersion` brings the channel information after it.
      expect(replies).toEqual(['/c/copInfoResult', '/c/channelInfoResult']);
    }),
    { numRuns: 100 },
  );
  expectUntouchedPrototypes();
});

// Sizes that strain a recursive walk or a slow pattern: 200,000 nested lists, for one, are as many
// levels for code that calls itself per level. In the last row the literal gives two backslashes,
// which JSON reads as one, so the value holds a million of them.
test.each([
  ['five megabytes of text', `{"long":"${'x'.repeat(5_000_000)}"}`],
  ['lists within lists', `{"t_deep":"${'['.repeat(200_000)}${']'.repeat(200_000)}"}`],
  ['backslashes', `{"cdkStr":"${'\\\\'.repeat(1_000_000)}"}`],
])('%s is taken without harm', (_name, text) => {
  // The same text is used twice: first as the answer with the switches, then as the data of a
  // request.
  const game = freshSdk();
  const replies = game.open(text).map(({ cmd }) => cmd);
  expect(replies).toEqual(['/c/channelInfoResult', '/c/copInfoResult']);
  expect(QZNativeControllerHtml5.sendMsgToSdk(`{"cmd":"/c/openShare","data":${text}}`)).toBe('{"ret":true}');
});
