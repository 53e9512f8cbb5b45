/*
 * Checks which rows the statistics manager files and when they are sent. The started function
 * opens a game on an optional stored list and hands out the uploads, told apart from other
 * requests by their address. A test answers an upload by hand, moves the clock and looks at
 * cacheItems, where rows wait until the server has accepted them. Many tests read the columns of a
 * row by position, so a moved column shows up as a wrong value.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { QZConfig } from '../config/QZConfig';
import { freshSdk } from '../freshSdk';
import type { StatisRecord } from './StatisUploader';

const ADDRESS = 'https://statistics.example/batchuploaddata';

beforeEach(() => {
  vi.stubEnv('VITE_SDK_SETTINGS', JSON.stringify({ s_sdk_megadata_url: ADDRESS }));
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllEnvs();
  vi.useRealTimers();
});

const row = (n: number): StatisRecord => ({ typeid: '61-3', updata: [String(n)] });
/**
 * The key ends in the game id, which is 1 in these tests.
 */
const stored = (rows: unknown) => ({ QZStatisManager_record_1: JSON.stringify({ cacheItems: rows }) });

function started(parts = {}, storage = {}) {
  const game = freshSdk(parts, storage);
  game.open();
  const { statisManager, channelInfo } = game.manager();
  // Evaluated anew at each call, because the list of requests grows as the clock moves.
  const uploads = () => game.requests.filter(({ url }) => url === ADDRESS);
  // The body is one form field that holds the rows as JSON; the field's name is cut off before
  // parsing.
  const batch = (upload: { body?: string }): StatisRecord[] =>
    JSON.parse(upload.body!.slice('updata='.length));
  return { game, statisManager, channelInfo, uploads, batch };
}

test('the start of the game is filed and sent at once', () => {
  const { uploads, batch, channelInfo } = started();
  const [start] = batch(uploads()[0]);
  expect(start).toEqual({
    typeid: '61-1',
    updata: [
      '2026-03-07 09:05:04',
      channelInfo.uuid,
      '',
      '',
      '',
      'Twirlvale',
      '1',
      'qzsdkdemo',
      '0',
      '101',
      '',
      'gameStart',
      '',
      'unknown',
      '',
      '',
    ],
  });
});

test('batches of a hundred, oldest first, that go only when the server says so', () => {
  const rows = Array.from({ length: 250 }, (_, n) => row(n));
  const { uploads, batch, statisManager, game } = started({}, stored(rows));
  expect(batch(uploads()[0])).toEqual(rows.slice(0, 100));
  // The reply has to match exactly: with a small letter at the start it does not count as
  // accepted, and the same hundred rows stay in the list.
  uploads()[0].answer(200, 'successful');
  const before = statisManager.cacheItems.length;
  vi.advanceTimersByTime(10_000);
  expect(uploads()).toHaveLength(2);
  uploads()[1].answer(200, 'Successful');
  expect(statisManager.cacheItems).toHaveLength(before - 100);
  // Rows 0 to 99 are gone from the storage too, so a restart would not send them again.
  expect(JSON.parse(game.storage.get('QZStatisManager_record_1')!).cacheItems[0]).toEqual(row(100));
  uploads()[1].answer(200, 'Successful'); // a late second answer changes nothing
  expect(statisManager.cacheItems).toHaveLength(before - 100);
});

test('a server in trouble is asked less and less often, and gets all rows when it is well', () => {
  const { uploads, statisManager } = started();
  // An hour of a failing server, answered every second. A steady retry every 10 seconds would make
  // about 360 requests; fewer than 25 are allowed.
  for (let second = 0; second < 3600; second++) {
    uploads().at(-1)!.answer(503, '');
    vi.advanceTimersByTime(1000);
  }
  const asked = uploads().length;
  expect(asked).toBeLessThan(25);
  // The pause may be long by now, so the clock runs until the next request goes out.
  while (uploads().length === asked) vi.advanceTimersByTime(1000);
  uploads().at(-1)!.answer(200, 'Successful');
  expect(statisManager.cacheItems).toEqual([]);
});

test('rows are still sent after the clock was set back', () => {
  const { uploads, statisManager } = started();
  uploads()[0].answer(200, 'Successful');
  vi.advanceTimersByTime(1000);
  // A day back, so a waiting time measured against the old clock would hold the rows for a whole
  // day.
  vi.setSystemTime(Date.now() - 24 * 3600 * 1000);
  statisManager._report('3', [1]);
  vi.advanceTimersByTime(60_000);
  expect(uploads().length).toBeGreaterThan(1);
});

test('without an address nothing is sent, and the list stops growing', () => {
  vi.unstubAllEnvs();
  // The 490 stored rows and those of this start and five adverts come to more than 500, so the cap
  // has to drop some.
  const { game, statisManager } = started({}, stored(Array.from({ length: 490 }, (_, n) => row(n))));
  for (let i = 0; i < 5; i++) game.send('/c/openAdv', { advId: '4' });
  vi.advanceTimersByTime(60_000);
  expect(game.requests).toHaveLength(1); // the switches
  expect(statisManager.cacheItems).toHaveLength(500);
  // The newest row is still there, so room was made among the older ones.
  expect(statisManager.cacheItems.at(-1)!.updata[5]).toBe('success');
});

test.each(['null', '[]', '{"cacheItems":5}', '{"cacheItems":[null,{"typeid":1}]}', 'no json'])(
  'a stored list that cannot be used counts as none: %s',
  (text) => {
    const { statisManager } = started({}, { QZStatisManager_record_1: text });
    // Just the rows of this start are left, and a broken row inside a good list spoils the whole
    // list.
    expect(statisManager.cacheItems.map(({ typeid }) => typeid)).toEqual(['61-1', '61-4']);
  },
);

test('time online counts between eleven seconds and a day', () => {
  const { game, statisManager } = started();
  const online = () => statisManager.cacheItems.filter(({ typeid }) => typeid === '61-6');
  vi.advanceTimersByTime(10_000);
  // Hiding the game ends a stretch of time online, and ten seconds are too few to be filed.
  game.setHidden(true);
  expect(online()).toEqual([]);
  game.setHidden(false);
  vi.advanceTimersByTime(11_900);
  game.setHidden(true);
  // The 11.9 seconds are cut down to 11. The ten seconds before are not added, so each stretch
  // counts alone.
  expect(online().map(({ updata }) => updata[4])).toEqual(['11']);
  game.setHidden(false);
  vi.setSystemTime(Date.now() + 25 * 3600 * 1000);
  game.setHidden(true);
  // A stretch of 25 hours is left out, as after a clock that was moved; the one row is from
  // before.
  expect(online()).toHaveLength(1);
});

test('point events: open categories alone are filed and counted', () => {
  const { game, statisManager, channelInfo } = started();
  const points = () => statisManager.cacheItems.filter(({ typeid }) => typeid === '61-7');
  for (const data of [
    ['1001', '3'],
    ['1001', '3'],
    [-5, 'x'],
    ['12345abc', 1],
    [70000, 1],
  ]) {
    game.send('/c/megadataServer', ['pointEvent', ...data]);
  }
  const shortId = channelInfo._sdkUserId.slice(4, 24);
  // A negative category and a value that is no number are both filed as 0, while 12345abc and
  // 70000 leave no row at all.
  expect(points().map(({ updata }) => updata)).toEqual([
    [shortId, '0', '1001', '3'],
    [shortId, '0', '1001', '3'],
    [shortId, '0', '0', '0'],
  ]);
  // Equal pairs of category and value are counted together, here twice for 1001 with 3.
  expect(statisManager.genPointEventLog()).toEqual(['0-0: 1', '1001-3: 2']);
  expect(game.take()[0]).toEqual({ cmd: '/c/megadataServer', data: { code: 1, message: '上报成功' } });
});

test('user events are closed until a switch opens them; a level knows its seconds', () => {
  const { game, statisManager } = started();
  const events = () => statisManager.cacheItems.filter(({ typeid }) => typeid === '61-5');
  game.send('/c/megadataServer', ['gameLevelStart', 'ballroom']);
  expect(events()).toEqual([]);
  // An empty list closes nothing. The level start above was not filed, yet its time was
  // remembered.
  QZConfig.getConfig()['s_sdk_megadata_close_table_type_ids'] = '';
  vi.advanceTimersByTime(42_700);
  game.send('/c/megadataServer', ['gameLevelComplete', 'ballroom', 'win']);
  game.send('/c/megadataServer', ['gameLevelComplete', 'ballroom', 'win']);
  const items = events().map(({ updata }) => updata.slice(3, 7));
  // The 42.7 seconds are cut down to 42. The first completion uses up the start time, so the
  // second has nothing to measure from and says 0.
  expect(items).toEqual([
    ['gameLevelComplete', 'ballroom', 'win', '42'],
    ['gameLevelComplete', 'ballroom', 'win', '0'],
  ]);
  game.take();
  // An empty list, an object, a number and a text each get an error reply and do not throw.
  for (const data of [[], {}, 5, 'text']) game.send('/c/megadataServer', data);
  for (const { data } of game.take()) expect(data).toEqual({ code: 0, message: '数据异常' });
});

test('payments and adverts', () => {
  const { game, statisManager } = started();
  // Drops the rows of the start, so only the payment and the advert are compared.
  statisManager.cacheItems = [];
  game.send('/c/openPay', { payId: '2' });
  game.send('/c/openAdv', { advId: '4', tag: 'free_gold' });
  // The first three columns are cut off and the rest joined, so each empty column shows as a comma
  // with nothing before it.
  const values = statisManager.cacheItems.map(({ updata }) => updata.slice(3).join(','));
  expect(values).toEqual([
    'qzsdkdemo,,,requestPay,101,unknown',
    'qzsdkdemo,模拟,18.00,success,101,unknown',
    ',video,totalAdvRequest,,101,unknown,4,4,free_gold,,',
    'QZSdkDemoNative,,branchAdvRequest,,101,unknown,4,4,free_gold,,qzsdkdemo_nativeId',
    'QZSdkDemoNative,,success,,101,unknown,4,4,free_gold,原生标题,qzsdkdemo_nativeId',
  ]);
});
