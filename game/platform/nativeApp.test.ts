/*
 * Runs the platform managers against a fake native shell that records each call made to it.
 * startIn builds the shell, resets the static flags and initialises mgrNative; the tests then feed
 * replies in through the global callback functions or dispatchCmd and compare the recorded calls,
 * messages and dialogs. They cover the handshake, missing and broken controllers, the back key and
 * the rating prompt.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { type DialogBase, mgrTip } from '../../script/qzframework/view';
import { freshGame } from '../testing/freshGame';
import { mgrChannel } from './mgrChannel';
import { mgrNative } from './mgrNative';
import { mgrReview } from './mgrReview';
import { mgrSdk } from './mgrSdk';

afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

const page = globalThis as unknown as Record<string, (text: string) => void>;
/**
 * Buffer encodes the text as UTF-8 first, so the Chinese channel name comes through whole.
 */
const base64 = (text: string) => Buffer.from(text).toString('base64');

/** The game inside a native app that notes every call and answers none by itself. */
function startIn(os: string) {
  const calls: string[][] = [];
  const shell = {
    os,
    createClass: (name: string) => ({
      call: (method: string, text: string) => {
        calls.push([name, method, text]);
        // Must be JSON, since callNative parses the immediate answer.
        return '{"ret":true}';
      },
    }),
    onBackPressed: null as (() => void) | null,
    exit: vi.fn(),
  };
  // The shell must stand before init(), which creates its classes from it.
  vi.stubGlobal('nativeShell', shell);
  // Static flags outlive a test. Were this one still true, init() would return before it registers
  // the callback name.
  Object.assign(mgrNative, { bRegisterNativeCallback: false });
  Object.assign(mgrSdk, { bInit: false, __back_prompt_dialog: null });
  const game = freshGame([mgrNative, mgrSdk, mgrChannel, mgrReview]);
  mgrNative.init();
  // splice(0) hands out the calls and empties the list, so each look shows just what came since
  // the last one.
  return { ...game, shell, takeCalls: () => calls.splice(0) };
}

// The iOS method names end in a colon, which getController appends; the Android ones are passed as
// they are.
test.each([
  ['android', 'demo/QZNativeController', 'sendMsgToSdk', 'setCallFuncName', 'JAVACALLBACK', 'JAVACALLBACK'],
  [
    'ios',
    'QZNativeController',
    'sendMsgToSdk:',
    'setCallbackName:',
    '{"callbackName":"OCCALLBACK"}',
    'OCCALLBACK',
  ],
])('commands and replies in the %s app', (os, name, method, register, callback, entry) => {
  const game = startIn(os);
  expect(game.takeCalls()).toEqual([[name, register, callback]]);
  mgrSdk.onLoadingComplete();
  expect(game.takeCalls()).toEqual([[name, method, '{"cmd":"/c/setVersion","data":2}']]);

  const heard = game.hear('MSG_NATIVE_CALLBACK');
  page[entry](base64('{"cmd":"/c/channelInfoResult","data":{"copInfo":"{}","appName":"小米"}}'));
  // Parses to null, which is not queued. The unreadable text after it is, as {text}, and so two
  // messages are heard in the end, not three.
  page[entry](base64('null'));
  page[entry]('%%%');
  // Replies wait in the queue until the timer runs; 0.1 s is longer than its interval of 1/60 s.
  expect(heard).toEqual([]);
  game.wait(0.1);
  expect(heard).toHaveLength(2);
  expect(mgrSdk.bInit).toBe(true);
  expect(mgrChannel._channelName).toBe('小米');
  expect(mgrChannel.isOpenPay()).toBe(true);
});

test('whatever a field of the introduction holds, the platform takes commands afterwards', () => {
  const fields = ['copInfo', 'jumpInfo', 'payInfo', 'uuid', 'appName', 'packageVersion', 'cardType'];
  for (const field of fields) {
    for (const value of [null, 0, 7, 'text', '{}', {}, { a: null }, [], [null, 7, 'x'], true]) {
      // A fresh start for each of the 70 pairs, because bInit must be false again for the check to
      // mean anything.
      startIn('android');
      // The computed key comes last, so when the field is copInfo its value replaces the '{}'.
      mgrSdk.dispatchCmd('/c/channelInfoResult', { copInfo: '{}', [field]: value });
      expect(mgrSdk.bInit, `${field}: ${JSON.stringify(value)}`).toBe(true);
    }
  }
});

test('an app without a controller sends nothing, and a broken one breaks nothing', () => {
  // The shell is neither Android nor iOS, so getController finds nothing and callNative returns
  // null.
  startIn('windows');
  expect(mgrNative.callNative('sendMsgToSdk', {})).toBeNull();
  const broken = startIn('android');
  broken.shell.createClass = () => ({ call: () => 'no JSON' });
  // init() again, because the classes are created there and the old one would still answer with
  // JSON.
  mgrNative.init();
  expect(mgrNative.callNative('sendMsgToSdk', {})).toEqual({ error: expect.any(SyntaxError) });
});

test('the back key asks before it leaves the game; a platform with its own way out is told', () => {
  const game = startIn('android');
  const closeDialog = vi.fn();
  vi.mocked(mgrTip.alertPrompt2).mockReturnValue({ closeDialog } as unknown as DialogBase);
  const press = game.shell.onBackPressed!;
  // The first press opens the question, the second closes it, and the third, below, opens a new
  // one: two questions for three presses.
  press();
  press();
  expect(closeDialog).toHaveBeenCalledOnce();
  press();
  const calls = vi.mocked(mgrTip.alertPrompt2).mock.calls;
  expect(calls.map(([, question]) => question)).toEqual(['是否退出游戏', '是否退出游戏']);
  // Argument 5 is the callback of the leave button, argument 4 that of cancel.
  calls[1][5]!();
  expect(game.shell.exit).toHaveBeenCalledOnce();

  // Without it sendMsgToSdk would drop the exitGame command.
  mgrSdk.bInit = true;
  mgrChannel._isThirdExit = true;
  game.takeCalls();
  game.send('MSG_SDK_LIFE_CYCLE', { lifeCycle: 'onBackPressed' });
  expect(game.takeCalls().map(([, , text]) => text)).toEqual(['{"cmd":"/c/exitGame","data":{}}']);
  mgrChannel._isThirdExit = false;
});

test('a player on iOS is asked once a day for a rating, until she gives one', () => {
  const game = startIn('ios');
  mgrSdk.bInit = true;
  const ask = () => {
    mgrReview.tryShowReviewDialog();
    // The arguments of the dialog shown, or undefined when none was; 4 is the callback for later,
    // 5 the one for yes.
    return game.takeShown('alertPrompt2')[0] as (() => void)[] | undefined;
  };
  ask()![4](); // later
  expect(ask()).toBeUndefined();
  // 86400 seconds are one day, so the next question falls on another date.
  game.later(86400);
  game.takeCalls();
  ask()![5](); // yes
  expect(game.takeCalls()[0][2]).toBe('{"cmd":"/c/openInviteComment","data":{}}');
  game.later(86400);
  // A day has passed again, so it is the stored yes that holds the question back, not the date.
  expect(ask()).toBeUndefined();
});
