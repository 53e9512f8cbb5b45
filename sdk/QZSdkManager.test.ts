/*
 * Plays the part of the game: requests go in as commands, replies are compared as parsed messages,
 * and the clock moves by hand. The network is manual as well, since a test answers `requests[0]`
 * when it likes and so decides whether the switches come before the handshake, during the wait or
 * after it. `replies` looks at what has gone out, while `take` also empties it.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { freshSdk } from './freshSdk';
import { QZNativeControllerHtml5 } from './QZNativeControllerHtml5';

afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

const names = (replies: { cmd: string }[]) => replies.map(({ cmd }) => cmd);

test('a rewarded video: from the first start to the reward', () => {
  const game = freshSdk();
  expect(QZNativeControllerHtml5.initQzsdk('null')).toBe('{"ret":true}');
  // The query is put together from the built-in settings: game id 1, channel id 0 and version 101
  // behind the address `switch/getdata/`.
  expect(game.requests[0].url).toBe('switch/getdata/?gameid=1&qudao=0&version=101');
  game.requests[0].answer(200, '{"b_share":"0"}');
  expect(game.replies).toEqual([]); // nothing goes out before the handshake

  expect(game.send('/c/setVersion', 2)).toBe('{"ret":true}');
  // The switches were answered first, yet their reply comes second: it was held in
  // `responsePending` until the channel information had gone.
  const [channelInfo, copInfo] = game.take();
  expect(channelInfo).toMatchObject({
    cmd: '/c/channelInfoResult',
    data: {
      appName: 'qzsdkdemo',
      isPayEnabled: true,
      isSupportClipboardData: true,
      isSupportSubscribe: true,
    },
  });
  expect(channelInfo.data.uuid).toMatch(/^1_[\w-]{22}_0$/);
  // `copInfo` is JSON text inside the JSON reply, hence the second parse. `b_share` comes from the
  // answer above, while `cop_game_id` was not part of it.
  expect(JSON.parse(channelInfo.data.copInfo)).toMatchObject({ b_share: '0', cop_game_id: '1' });
  expect(copInfo.cmd).toBe('/c/copInfoResult');

  // The game's own text must come back character for character, so it is compared as text and not
  // parsed.
  const userData = '{"adEventId":"free_gold","serialNumber":0}';
  game.send('/c/openAdv', { advId: '4', userData, tag: 'free_gold' });
  const success = { code: 1, msg: '模拟成功', advId: '4', userData };
  const nativeData = expect.objectContaining({ title: '原生标题', targetTitle: '跳转说明' });
  expect(game.take()).toEqual([
    { cmd: '/c/openAdvResult', data: success },
    { cmd: '/c/openNativeAdvResult', data: { ...success, tag: 'free_gold', nativeData } },
  ]);
});

// The second start gets nothing but the stored `mUserId_1` of the first, so an equal id proves
// that this entry is enough to restore it.
test('the player keeps her id from start to start', () => {
  const first = freshSdk();
  const { uuid } = first.open()[0].data;
  const second = freshSdk({}, { mUserId_1: first.storage.get('mUserId_1')! });
  expect(second.open()[0].data.uuid).toBe(uuid);
});

test('the handshake waits for the switches, but not for ever', () => {
  const quick = freshSdk();
  QZNativeControllerHtml5.initQzsdk();
  quick.send('/c/setVersion', 2);
  vi.advanceTimersByTime(1000);
  expect(quick.replies).toEqual([]);
  quick.requests[0].answer(200, '{"mood":"sunny"}');
  // The wait looks every 1/60 second, about 16.7 ms, so 20 ms are enough for one look after the
  // answer.
  vi.advanceTimersByTime(20);
  expect(names(quick.replies)).toEqual(['/c/channelInfoResult', '/c/copInfoResult']);
  expect(quick.replies[0].data.copInfo).toContain('"mood":"sunny"');

  const slow = freshSdk();
  QZNativeControllerHtml5.initQzsdk();
  slow.send('/c/setVersion', 2);
  // The built-in wait is 3000 ms: at 2950 nothing may have gone out, and at 3050 the channel
  // information leaves without the switches. Their late answer is then no longer held and goes out
  // at once.
  vi.advanceTimersByTime(2950);
  expect(slow.replies).toEqual([]);
  vi.advanceTimersByTime(100);
  expect(names(slow.take())).toEqual(['/c/channelInfoResult']);
  slow.requests[0].answer(200, '{}');
  expect(names(slow.take())).toEqual(['/c/copInfoResult']);
});

// No `/c/setVersion` is sent here; the reply passes because `onCmdGetBaseChannelInfo` asks
// `response` to ignore the hold.
test('base information does not wait for the handshake', () => {
  const game = freshSdk();
  QZNativeControllerHtml5.initQzsdk();
  game.send('/c/getBaseChannelInfo');
  expect(game.take()).toEqual([
    {
      cmd: '/c/getBaseChannelInfoResult',
      data: {
        gameName: 'Twirlvale',
        gameLanguage: '',
        channelName: 'qzsdkdemo',
        appName: 'qzsdkdemo',
        isShowLicenceInfo: true,
      },
    },
  ]);
});

test('a request that nobody can answer harms nothing', () => {
  const game = freshSdk();
  game.open();
  const { sendMsgToSdk } = QZNativeControllerHtml5;
  // In order: two texts that don't parse, two that parse to a falsy value, three without a usable
  // `cmd`, and one that no listener hears.
  for (const text of ['', 'no json', 'null', '0', '[]', '{}', '{"cmd":5}', '{"cmd":"/c/nobody"}']) {
    expect(sendMsgToSdk(text)).toBe('{"ret":true}');
  }
  expect(game.replies).toEqual([]);
});

test('going off the screen and back counts once each way', () => {
  const game = freshSdk();
  game.open();
  const heard: string[] = [];
  const bus = game.bus();
  for (const type of ['/sdk/onGamePause', '/sdk/onGameResume']) {
    bus.addListener(type, -1, (event) => heard.push(event.type));
  }
  // Each state is reported twice, and the second report equals the stored one, so four reports
  // make two events.
  for (const hidden of [true, true, false, false]) game.setHidden(hidden);
  expect(heard).toEqual(['/sdk/onGamePause', '/sdk/onGameResume']);
});

test('the log of messages keeps the last hundred', () => {
  const game = freshSdk();
  game.open();
  for (let i = 0; i < 101; i++) game.send('/c/nobody', i);
  const log = game.manager().getSdkCommunicationLog();
  expect(log).toHaveLength(100);
  // The messages 0 to 100 are 101, so number 0 has been pushed out, and with it all that `open`
  // had logged.
  expect(log[0]).toBe('{"cmd":"/c/nobody","data":1}');
});
