/*
 * Checks how the SDK's own modules behave when no channel takes a command, and how the tracer
 * records an engine's loads. The tests start from `freshSdk`, whose game object sends commands,
 * collects the replies with `take` and holds back server requests until the test answers them.
 * Most tests of a module go through `withoutChannel`, which brings the manager past its handshake
 * before the module under test is started.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { QZStorageManager } from '../core/QZStorageManager';
import { freshSdk } from '../freshSdk';
import { QZModuleCdk } from '../modules/QZModuleCdk';
import { QZModuleClipboard } from '../modules/QZModuleClipboard';
import { QZResLogTracer } from '../modules/QZResLogTracer';

afterEach(() => {
  // Spies and a changed clock must not reach the next test.
  vi.restoreAllMocks();
  vi.useRealTimers();
});

/** An SDK layer past its handshake whose channel answers no command, so that the SDK's own modules do. */
function withoutChannel(load: () => { init(): void }) {
  // `load` is a function because the module has to be made after the fresh SDK exists. The `take`
  // in between throws away the messages of the handshake, so that a test sees just the replies to
  // its own commands.
  const game = freshSdk();
  const manager = game.manager();
  manager._doResponseChannelInfoResult();
  game.take();
  load().init();
  return { game, manager };
}

// The server's code "0" means success and reaches the game as 1. In the first row the quotes
// inside `message` are not escaped, so the body is no valid JSON, yet the goods must still be
// found. The fourth row shows that brackets alone do not make a message a list of goods.
test.each([
  ['{"code":"0","message":"[{"goodsid":2,"count":100}]"}', 1, [{ goodsid: 2, count: 100 }], '兑换成功'],
  ['{"code":"0","message":"[{\\"goodsid\\":2,\\"count\\":0}]"}', 1, [{ goodsid: 2, count: 0 }], '兑换成功'],
  ['{"code":"2","message":"已使用"}', 0, [], '已使用'],
  ['{"code":"1","message":"[已使用]"}', 0, [], '[已使用]'],
  ['<html>', 0, [], '兑换失败'],
])('a gift code answered with %s', (body, code, data, message) => {
  const { game } = withoutChannel(() => new QZModuleCdk());
  game.send('/c/useCdkey', { userId: 'u', cdkStr: 'a&b=c', channelId: 5 });
  // The "&" and "=" of the code have to be encoded, or they would split it into further
  // parameters.
  expect(game.requests[0].url).toBe('commoncdk/usecdk?userId=u&cdkStr=a%26b%3Dc&appId=0&channelId=5');
  game.requests[0].answer(200, body);
  expect(game.take()).toEqual([{ cmd: '/c/useCdkey', data: { code, data, message } }]);
});

test('a gift code shows in no log, and its server may be away', () => {
  const { game } = withoutChannel(() => new QZModuleCdk());
  game.send('/c/useCdkey', { cdkStr: 'TREASURE' });
  // Turning the whole list of calls into text also finds a code nested inside a logged object.
  expect(JSON.stringify(vi.mocked(console.log).mock.calls)).not.toContain('TREASURE');
  game.requests[0].answer(null);
  expect(game.take()).toEqual([{ cmd: '/c/useCdkey', data: { code: 0, message: '请求超时' } }]);
});

test('the clipboard without a channel, and with one', () => {
  const { game, manager } = withoutChannel(() => new QZModuleClipboard());
  // The same commands run before and after a channel appears. The version command adds no reply,
  // since two rows are expected.
  const both = () => {
    game.send('/c/setClipboardData', { clipboardData: 'abc', userData: 'u' });
    game.send('/c/getClipboardData', { userData: 'u' });
    game.send('/c/setVersion', 2);
    return game.take().map(({ data }) => [data.msg, data.clipboardData]);
  };
  expect(both()).toEqual([
    ['保存失败', 'abc'],
    ['获取失败', null],
  ]);
  expect(manager.channelInfo.isSupportClipboardData).toBe(false);

  // From here the listeners act as a channel, with `text` as its clipboard.
  let text = '';
  const bus = game.bus();
  bus.addListener('/sdk/isSupportClipboard', -1, (event) => event.setReturnValue(true));
  bus.addListener('/sdk/getClipboardData', -1, ({ data }) => data.finishCallback(text));
  bus.addListener('/sdk/setClipboardData', -1, ({ data }) => {
    text = data.data;
    data.finishCallback(true);
  });
  expect(both()).toEqual([
    ['保存成功', 'abc'],
    ['获取成功', 'abc'],
  ]);
  // The value was false after the first round, so support must not be settled once and for all at
  // the start.
  expect(manager.channelInfo.isSupportClipboardData).toBe(true);
});

test('storage without a channel lasts for the run', () => {
  freshSdk();
  const storage = QZStorageManager.getInstance();
  storage.setStorage('key', 'alpha');
  // Keys differ by case, and an unknown one gives undefined.
  expect([storage.getStorage('key'), storage.getStorage('Key')]).toEqual(['alpha', undefined]);
});

test('the loads of an engine that offers its loader are recorded once each, in order', () => {
  const load = vi.fn((..._paths: unknown[]) => 'loaded');
  const loader = { loadOne: load, loadFolder: load, loadList: load };
  const download = vi.fn();
  const game = freshSdk(
    { tracedLoader: () => loader, download },
    { QZResLogTracer_record_1: '{"bEnabled":true}' },
  );
  game.open();
  // Recording must not change a load: the return value and the further argument have to pass
  // through.
  expect(loader.loadList(['a', 'b', 'a'], 'rest')).toBe('loaded');
  loader.loadOne('b');
  loader.loadFolder('c');
  expect(load).toHaveBeenCalledWith(['a', 'b', 'a'], 'rest');
  const tracer = game.manager().modules.find((module) => module instanceof QZResLogTracer);
  expect(tracer!.reportResLoadLog()).toBe(true);
  const [name, text] = download.mock.calls[0];
  expect(name).toBe('res_log.json');
  // Of a, b, a, b, c the repeats are dropped, and the first appearance sets the order.
  expect(JSON.parse(text)).toMatchObject({ res_log: ['a', 'b', 'c'], export_date: '2026-03-07 09:05:04' });
});
