/*
 * Plays the part of the advert modules against the advert manager and compares the replies the
 * game would get. The start function builds an SDK and listens on the bus for videos and banners;
 * a record that is offered lands in the shown list, and the tests report show, close, click or
 * failure on that same object. The manager matches reports to its current record, so a test keeps
 * what open returned. Time is moved by hand, which makes time-outs, cool-downs and the change of
 * day exact.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { QZConfig } from '../config/QZConfig';
import { QZEvent } from '../core/QZEventDispatcher';
import { freshSdk } from '../freshSdk';
import type { QZAdvItem } from './QZAdvItem';
import type { QZAdvManager } from './QZAdvManager';

type Game = Awaited<ReturnType<typeof freshSdk>>;
let game: Game;
let manager: QZAdvManager;
/** What the channel's advert module was asked to show. */
let shown: QZAdvItem[];

/** Starts over, as on another day, with an advert module that takes videos and banners. */
function start(settings: object = {}, storage: Record<string, string> = {}) {
  // The stub comes before freshSdk, so whatever is read while the SDK is built already has these
  // settings.
  vi.stubEnv('VITE_SDK_SETTINGS', JSON.stringify(settings));
  game = freshSdk({}, storage);
  game.open();
  manager = game.manager().advManager;
  shown = [];
  const bus = game.bus();
  for (const [type, event] of [
    ['video', '/sdk/showVideoAdv'],
    ['banner', '/sdk/showBannerAdv'],
  ] as const) {
    bus.addListener(event, 1, ({ data }) => {
      // The manager reads showAdvType to tell a video from the rest; without it a video would be
      // answered as soon as it shows.
      data.showAdvType = type;
      shown.push(data);
    });
  }
}

beforeEach(() => start());
afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllEnvs();
  vi.useRealTimers();
});

/** The demo channel answers the game's own commands, so these go to the manager itself. */
function open(advId: string): QZAdvItem | undefined {
  manager.onCmdOpenAdv(new QZEvent('/c/openAdv', { advId, userData: `for ${advId}`, tag: 'test' }));
  // After a refused request this is still the record shown before it, or undefined if nothing was
  // shown since the start.
  return shown.at(-1);
}

const answers = () => game.take().map(({ cmd, data }) => `${cmd} ${data.code} ${data.msg}`);

function watchVideo(): void {
  const item = open('4')!;
  manager.onAdvShow(item);
  manager.onAdvClose(item);
}

test('a video pays when it was closed after it showed, or clicked', () => {
  const seen = open('4')!;
  manager.onAdvShow(seen);
  vi.advanceTimersByTime(60_000); // once it shows, it may take its time
  expect(answers()).toEqual([]);
  manager.onAdvClose(seen);
  expect(answers()).toEqual(['/c/openAdvResult 1 播放完成']);

  // Closed without a show report, so the video counts as not watched.
  manager.onAdvClose(open('4')!);
  expect(answers()).toEqual(['/c/openAdvResult 0 未播放完成']);

  manager.onAdvClicked(open('4')!);
  expect(answers()).toEqual(['/c/clickAdvResult 1 点击成功', '/c/openAdvResult 1 播放完成']);
});

test('other adverts are answered as soon as they show, and once', () => {
  const banner = open('2')!;
  manager.onAdvShow(banner);
  // The second show is skipped as a repeated state; the failure after it is a new state, but the
  // record already has its answer.
  manager.onAdvShow(banner);
  manager.onAdvFailed(banner);
  expect(answers()).toEqual(['/c/openAdvResult 1 播放成功']);
});

test('silence ends after the time-out', () => {
  const item = open('4')!;
  vi.advanceTimersByTime(30_000);
  expect(answers()).toEqual(['/c/openAdvResult 0 暂时无法播放广告 -105']);
  // The time-out was the answer, so a late show and close change nothing for the game.
  manager.onAdvShow(item);
  manager.onAdvClose(item);
  expect(answers()).toEqual([]);
});

test('one request at a time for an advert id; a replaced record is not answered', () => {
  const first = open('4')!;
  // Refused while the first record waits, so that record stays current and its failure below is
  // still answered.
  open('4');
  expect(answers()).toEqual(['/c/openAdvResult 0 广告请求中，请勿重复请求']);
  manager.onAdvFailed(first, 'sold out');
  expect(answers()).toEqual(['/c/openAdvResult 0 sold out']);
  open('4');
  // The failure freed the id and the next request put a new record in its place; the old serial id
  // no longer matches.
  manager.onAdvClicked(first);
  expect(answers()).toEqual([]);
});

test('who cannot be served is told why', () => {
  open('9');
  // Advert 1 has a type, but no listener took its show event. Its record stays in the map after
  // the failed answer, which is why closing it below succeeds.
  open('1');
  expect(answers()).toEqual(['/c/openAdvResult 0 advType not found', '/c/openAdvResult 0 无模块响应']);
  manager.onCmdCloseAdv(new QZEvent('/c/closeAdv', { advId: '5' }));
  manager.onCmdCloseNativeAdv(new QZEvent('/c/closeNativeAdv', { advId: '1' }));
  expect(answers()).toEqual(['/c/closeAdvResult 0 adv not found!', '/c/closeNativeAdvResult 1 关闭成功']);
});

test('a source that failed hands the advert on', () => {
  const item = open('4')!;
  manager.showNextAdv(item, 'nobody left');
  expect(shown).toEqual([item, item]);
  manager.onAdvShow(item);
  manager.onAdvClose(item);
  expect(answers()).toEqual(['/c/openAdvResult 1 播放完成']);
});

test('cool-down after a success, refused up to its last moment', () => {
  start({ i_sdk_adv_type_video_cd: 10_000 });
  watchVideo();
  vi.advanceTimersByTime(10_000);
  // The gap is exactly 10 seconds here, and only a longer one passes; 100 ms later it is 10.1.
  open('4');
  vi.advanceTimersByTime(100);
  watchVideo();
  expect(answers()).toEqual([
    '/c/openAdvResult 1 播放完成',
    '/c/openAdvResult 0 广告准备中，请稍后再试 -109',
    '/c/openAdvResult 1 播放完成',
  ]);
});

test('a clock that is set back does not refuse adverts until the old time returns', () => {
  start({ i_sdk_adv_type_video_cd: 10_000 });
  watchVideo();
  vi.setSystemTime(Date.now() - 24 * 3600 * 1000);
  watchVideo();
  expect(answers()).toEqual(['/c/openAdvResult 1 播放完成', '/c/openAdvResult 1 播放完成']);
});

test('a daily limit holds over a restart and ends at midnight', () => {
  const limit = { i_sdk_adv_type_video_daily_limit: 1 };
  start(limit);
  watchVideo();
  start(limit, Object.fromEntries(game.storage));
  open('4');
  expect(answers()).toEqual(['/c/openAdvResult 0 暂时无法播放广告 -110']);
  // A day later the stored count of 1 is cleared, so the limit of 1 leaves room again.
  vi.setSystemTime(Date.now() + 24 * 3600 * 1000);
  watchVideo();
  expect(answers()).toEqual(['/c/openAdvResult 1 播放完成']);
});

test('a group table that arrives as text leaves the built-in one in force', () => {
  QZConfig.updateValueByCop({ s_sdk_adv_info: '{"1":{"type":"video"}}' });
  expect(manager.searchAdvTypeByAdvId('4')).toBe('video');
  expect(manager.searchAdvGroupIdByAdvId('9')).toBe('9');
  // A name that is not an advert type gives 0 before the configuration is asked.
  expect(manager.getAdvTypeCd('constructor')).toBe(0);
});
