/*
 * Checks how the remote switches reach the game and the SDK, with the server's side played by
 * hand. Opening the game sends the first request for switches; a test answers it with a text, or
 * leaves it failed, and reads the report the game gets. The requests are kept in order, so a test
 * can look at the address of a later one to see what a setting changed.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { QZConfig } from '../config/QZConfig';
import { freshSdk } from '../freshSdk';

afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

const START = '?gameid=1&qudao=0&version=101';

test('the server types its switches by name, and they count for the SDK too', () => {
  const game = freshSdk();
  const [, copInfo] = game.open(
    '{"b_share":"0","i_net_timeout":"8000","i_odd":"soon","t_list":"[1,2]","t_bad":"[1","gone":null}',
  );
  const cop = JSON.parse(copInfo.data.copInfo);
  // The prefix decides: 8000 becomes a number, a text that is no number stays as it is, and a list
  // that cannot be parsed becomes an empty text.
  expect(cop).toMatchObject({ b_share: '0', i_net_timeout: 8000, i_odd: 'soon', t_list: [1, 2], t_bad: '' });
  expect(cop).toMatchObject({ ad_mode: '3', cop_game_id: '1', cop_channel_id: '0', cop_version: '101' });
  expect(cop).not.toHaveProperty('gone');
  expect(copInfo.data.referenceBannerHeight).toBe(200);
  expect(QZConfig.getNumber('i_net_timeout')).toBe(8000);
});

test('a new version of the switches counts from the next report and request on', () => {
  const game = freshSdk();
  const [, first] = game.open('{"s_sdk_cop_version":"102"}');
  // The report is written before the new values enter the configuration, so it still names 101;
  // the next request reads 102.
  expect(JSON.parse(first.data.copInfo).cop_version).toBe('101');
  game.manager().copManager.requestServerCop(false);
  expect(game.requests[1].url).toContain('version=102');
});

test('a failed request is repeated until it is answered; a reply that is no JSON is an answer', () => {
  const game = freshSdk();
  expect(game.open(null).map(({ cmd }) => cmd)).toEqual(['/c/channelInfoResult']);
  vi.advanceTimersByTime(29_000);
  // The retry comes after 30 seconds: nothing at 29, the second request one second later.
  expect(game.requests).toHaveLength(1);
  vi.advanceTimersByTime(1000);
  expect(game.requests[1].url).toBe(`switch/getdata/${START}`);
  game.requests[1].answer(200, '<html>');
  const [report] = game.take();
  expect(JSON.parse(report.data.copInfo)).toMatchObject({ ad_mode: '3' });
  vi.advanceTimersByTime(60_000);
  // Two more retry periods pass without a request, so the unreadable reply did end the retries.
  expect(game.requests).toHaveLength(2);
});

test('without a game id nobody asks or waits for switches', () => {
  vi.stubEnv('VITE_SDK_SETTINGS', '{"s_sdk_cop_game_id":""}');
  const game = freshSdk();
  // The switch report is missing on purpose, and the channel information is not held back for it.
  expect(game.open().map(({ cmd }) => cmd)).toEqual(['/c/channelInfoResult']);
  expect(game.requests).toEqual([]);
  vi.unstubAllEnvs();
});

test('a simulated city is kept for the next start', () => {
  const game = freshSdk();
  game.open();
  game.manager().copManager.setSimulateCityId(101);
  const record = game.storage.get('QZCopManager_record_1')!;
  expect(record).toBe('{"simulateCityId":101}');
  // Only the storage is carried over, so the city in the address below can come from nowhere else.
  const next = freshSdk({}, { QZCopManager_record_1: record });
  next.open();
  expect(next.requests[0].url).toBe(`switch/getdatadebug${START}&carrierid=0&zoneid=101`);
});

test('the defaults suit a child: features on, no advert by itself, plain ways out', () => {
  const game = freshSdk();
  const cop = JSON.parse(game.open()[0].data.copInfo);
  expect(cop).toMatchObject({ b_share: '1', b_record_video: '0', free_gold: '100', count_free_gold: '5' });
  expect(cop).toMatchObject({
    video_ad_mode: '0',
    native_insert_mode: '0',
    native_insert_scale_close_count: '0',
  });
  // No switch of these families may be among the defaults, whatever its value.
  expect(Object.keys(cop).filter((key) => /^(inter_|banner_v|em_|ad_.*_ratios)/.test(key))).toEqual([]);
});
