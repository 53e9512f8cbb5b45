/*
 * Runs the save record against an in-memory store that can be made full, damaged or shared.
 * Opening a page loads the modules afresh, so static state starts over while the store carries on;
 * several calls in one test stand for later visits or for two pages open at once. Changes go in
 * through the manager, stepped frames let its one-second loop write them, and the checks read the
 * store's text or the next page's record. Listeners that a page registers are caught in a map, so
 * a test can fire the closing of the page itself.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { MemoryStore, type TextStore } from '../../engine/core';

const KEY = 'record_play37';

/**
 * A store whose limit can change in mid-test. The length of the texts counts, that of the keys
 * doesn't.
 */
class SmallStore extends MemoryStore {
  room = Number.POSITIVE_INFINITY;
  /** Characters that are stored, but for those under a key. */
  sizeWithout(key?: string): number {
    return [...this.items].reduce((sum, [other, text]) => (other === key ? sum : sum + text.length), 0);
  }
  /**
   * The old text under the same key is left out of the sum because the new one replaces it. The
   * check comes before the write, so a refused text leaves the old one whole.
   */
  override setItem(key: string, text: string): void {
    if (this.sizeWithout(key) + text.length > this.room) throw new DOMException('full', 'QuotaExceededError');
    super.setItem(key, text);
  }
}

let store: SmallStore;
/** Listeners of the page, by event. */
let page: Map<string, (() => void)[]>;

/** Opens the game in a page of its own: its modules, its memory, the device's store. */
async function openPage(device: TextStore = store) {
  // Without this the imports below would hand back the modules of the previous page, with its
  // record and its writer state. The engine has to be imported after it too, so that the test
  // steps the same instance that the manager uses.
  vi.resetModules();
  const engine = await import('../../engine/core');
  const { mgrRecord } = await import('./mgrRecord');
  const { MsgHandler } = await import('./msgHandler');
  engine.storage.use(device);
  const [resets, takenOver] = [vi.fn(), vi.fn()];
  const handle = new MsgHandler();
  // Listening must begin before onLoad, which reads the record and may already send the reset
  // message.
  handle.registerListeners({ MSG_RECORD_RESET: resets, MSG_RECORD_TAKEN_OVER: takenOver });
  handle.startProcMsg();
  mgrRecord.__init();
  mgrRecord.onLoad();
  return {
    mgrRecord,
    resets,
    takenOver,
    // Counts 60 frames to the second: play(1.1) makes 66 steps, enough to get past one turn of the
    // one-second write loop.
    play(seconds: number) {
      for (let i = 0; i < seconds * 60; i++) engine.frame.step();
    },
    press: () => engine.stageEvents.event('touch', { stageX: 0, stageY: 0 }),
  };
}

/**
 * Gives null when nothing is stored under the key.
 */
const stored = () => JSON.parse(store.getItem(KEY) ?? 'null');

beforeEach(() => {
  store = new SmallStore();
  page = new Map();
  // Keeps a list for each event, because two pages opened in one test both register here.
  vi.stubGlobal('addEventListener', (name: string, call: () => void) => {
    page.set(name, [...(page.get(name) ?? []), call]);
  });
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.spyOn(console, 'log').mockImplementation(() => {});
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

describe('reading at start', () => {
  // The reason depends on what parsing yields: null, 0 and broken text give nothing usable and
  // count as damaged, while an object or array without version 1 counts as another version. Empty
  // text is caught before parsing. No backup exists here, so each case ends in a reset.
  it.each([
    ['null', '存档数据损坏'],
    ['0', '存档数据损坏'],
    ['{"__version__":1,"pla', '存档数据损坏'],
    ['{"player":{}}', '存档版本改变'],
    ['{"__version__":2}', '存档版本改变'],
    ['[1]', '存档版本改变'],
    ['', '存档未找到'],
  ])('starts anew from %j', async (text, reason) => {
    store.setItem(KEY, text);
    const { mgrRecord, resets, play } = await openPage();
    expect(console.warn).toHaveBeenCalledWith(`警告] mgrRecord._readRecord ${reason}！重置存档！`);
    expect(resets).toHaveBeenCalledOnce();
    expect(mgrRecord.getData('player')).toBeUndefined();
    play(1.1);
    expect(stored()).toEqual({ __version__: 1 });
  });

  // The version goes through Number, so "1.0" and true both come out as 1.
  it.each(['1', '"1.0"', 'true'])('goes on with a record of version %s', async (version) => {
    store.setItem(KEY, `{"__version__":${version},"player":{"gold":5}}`);
    const { mgrRecord, resets } = await openPage();
    expect(mgrRecord.getData('player')).toEqual({ gold: 5 });
    expect(resets).not.toHaveBeenCalled();
  });
});

describe('writing', () => {
  it('writes once a second, whatever the number of changes', async () => {
    const { mgrRecord, play } = await openPage();
    // The empty store made the start request a write of its own. It has to be done before the spy
    // is set, or it would be counted too.
    play(1.1);
    const write = vi.spyOn(store, 'setItem');
    mgrRecord.setData('player', { gold: 1 });
    mgrRecord.setData('player', { gold: 2 });
    play(3);
    expect(write).toHaveBeenCalledOnce();
    expect(stored().player).toEqual({ gold: 2 });
  });

  it('holds back while the ban is set and writes all after it', async () => {
    const { mgrRecord, play } = await openPage();
    play(1.1);
    mgrRecord._setDebugBanWrite(true);
    mgrRecord.setData('player', 1);
    play(2);
    expect(stored().player).toBeUndefined();
    // Lifting the ban requests no write by itself. The next change does, and since the record is
    // written whole, the player value set during the ban goes along.
    mgrRecord._setDebugBanWrite(false);
    mgrRecord.setData('stage', 2);
    play(2);
    expect(stored()).toMatchObject({ player: 1, stage: 2 });
  });
});

describe('nothing is lost', () => {
  const progress = { __version__: 1, player: { gold: 1000, things: 'x'.repeat(200) } };

  it('when the page closes within the second after a change', async () => {
    const { mgrRecord } = await openPage();
    mgrRecord.setData('player', { gold: 7 });
    // No frame has been stepped since the change, so the write can come only from the hide
    // handler.
    for (const call of page.get('pagehide')!) call();
    expect(stored().player).toEqual({ gold: 7 });
  });

  it('when the store is full for a while', async () => {
    store.setItem(KEY, JSON.stringify(progress));
    const { mgrRecord, play } = await openPage();
    store.room = 100;
    mgrRecord.setData('player', { gold: 2000 });
    mgrRecord.setData('stage', 'y'.repeat(400));
    play(5);
    // A failed write leaves the older text in place and raises the flush flag again, which is why
    // the change arrives once there is room, without another setData.
    expect(stored()).toEqual(progress);
    store.room = 2000;
    play(1.1);
    expect(stored().player).toEqual({ gold: 2000 });
  });

  it('when backups take the room that the record needs', async () => {
    store.setItem(KEY, JSON.stringify(progress));
    const { mgrRecord, play } = await openPage();
    // The record grows from 252 to 463 characters. That fits into 600 alone, but not beside the
    // backup of about 266 made at the start, so the backup has to give way.
    store.room = 600;
    mgrRecord.setData('stage', 'y'.repeat(200));
    play(1.1);
    expect(stored().stage).toHaveLength(200);
  });

  it("when the store is full, and an earlier state told more than today's", async () => {
    store.setItem(KEY, JSON.stringify({ ...progress, mgrWork: 'an order that has been served since' }));
    const { mgrRecord, play } = await openPage();
    // A copy, because setData writes into the record object and would otherwise change the
    // constant that the other tests share. The room is then set to exactly what is stored, so the
    // longer record fits only if the richer backup yields.
    mgrRecord.record = { ...progress };
    store.room = store.sizeWithout();
    mgrRecord.setData('offline_pvp', 'x'.repeat(200));
    play(1.1);
    expect(stored().offline_pvp).toHaveLength(200);
  });

  it('when the device takes nothing more at all, after an earlier visit', async () => {
    store.setItem(KEY, JSON.stringify(progress));
    await openPage();
    // From here even the new page's own start can't store anything. It must still count as the
    // writer: otherwise the touch would take over and put the stored 1000 gold in place of the
    // 2000 in memory. The backup must also survive writes that would fail even without it.
    store.room = 0;
    const { mgrRecord, takenOver, press, play } = await openPage();
    mgrRecord.setData('player', { gold: 2000 });
    play(1.1);
    press();
    expect(mgrRecord.getData('player')).toEqual({ gold: 2000 });
    expect(takenOver).not.toHaveBeenCalled();
    expect(JSON.parse(store.getItem('record_play37_backups')!)).toEqual([JSON.stringify(progress)]);
    store.room = 2000;
    play(1.1);
    expect(stored().player).toEqual({ gold: 2000 });
  });

  it('when the stored text is damaged: the state of the last start comes back', async () => {
    store.setItem(KEY, JSON.stringify(progress));
    await openPage();
    // Cut off in the middle of the JSON, so parsing fails. The backup from the previous visit is
    // adopted without a reset message and written back at the next turn of the loop.
    store.setItem(KEY, JSON.stringify(progress).slice(0, 100));
    const { mgrRecord, resets, play } = await openPage();
    expect(mgrRecord.getData('player')).toEqual(progress.player);
    expect(resets).not.toHaveBeenCalled();
    play(1.1);
    expect(stored()).toEqual(progress);
  });

  it('when the damaged record was shorter than those of earlier visits', async () => {
    // Each record is shorter than the one before. Choosing the longest backup would bring back
    // 5000, but the newest one, with 2, must win.
    for (const gold of [5000, 400, 30, 2]) {
      store.setItem(KEY, JSON.stringify({ ...progress, player: { gold } }));
      await openPage();
    }
    store.setItem(KEY, '{"player":');
    expect((await openPage()).mgrRecord.getData('player')).toEqual({ gold: 2 });
  });

  it('when the record is of another version, or is reset: it can be had back', async () => {
    store.setItem(KEY, JSON.stringify(progress));
    const { mgrRecord, resets, play } = await openPage();
    // The current record is put among the backups before it is replaced. The text of another
    // version further down is kept as well, since reading backs up the text before it looks at the
    // version.
    mgrRecord.resetRecord();
    play(1.1);
    expect(stored()).toEqual({ __version__: 1 });
    expect(resets).toHaveBeenCalledOnce();
    expect(JSON.parse(store.getItem('record_play37_backups')!)).toContain(JSON.stringify(progress));

    const newer = JSON.stringify({ ...progress, __version__: 2 });
    store.setItem(KEY, newer);
    await openPage();
    expect(JSON.parse(store.getItem('record_play37_backups')!)).toContain(newer);
  });

  it('when a manager writes its defaults over what it could not read', async () => {
    store.setItem(KEY, JSON.stringify(progress));
    // Each visit backs up what the one before wrote, so five poorer states follow the good one.
    // Dropping simply the oldest backup could lose it.
    for (let visit = 0; visit < 6; visit++) {
      const { mgrRecord, play } = await openPage();
      mgrRecord.setData('player', { gold: visit });
      play(1.1);
    }
    expect(JSON.parse(store.getItem('record_play37_backups')!)).toContain(JSON.stringify(progress));
  });

  it('when she starts anew, and the boards of the new records are longer than the old one', async () => {
    store.setItem(KEY, JSON.stringify(progress));
    await openPage();
    for (let visit = 0; visit < 6; visit++) {
      // More than 500 characters against 252 for the old record, so length alone can't tell which
      // backup is worth keeping.
      const beginner = { __version__: 1, player: { gold: visit }, offline_pvp: 'x'.repeat(500 + visit) };
      store.setItem(KEY, JSON.stringify(beginner));
      await openPage();
    }
    expect(JSON.parse(store.getItem('record_play37_backups')!)).toContain(JSON.stringify(progress));
  });

  it('when the game is open twice: the page that is touched goes on from the newest state', async () => {
    const first = await openPage();
    first.mgrRecord.setData('player', { gold: 1 });
    first.play(1.1);
    const second = await openPage();
    second.mgrRecord.setData('player', { gold: 50 });
    second.play(1.1);
    // The first page still runs and saves by itself; it must not write its old state over the new one.
    first.mgrRecord.setData('offline_reward', { time: 1 });
    // The second page became the writer when it opened. The first one's flush therefore writes no
    // record and only sets its own state aside as a backup.
    first.play(2);
    expect(stored().player).toEqual({ gold: 50 });
    first.press();
    expect(first.mgrRecord.getData('player')).toEqual({ gold: 50 });
    // One reset from the start with an empty store, one from taking over.
    expect(first.resets).toHaveBeenCalledTimes(2);
    expect(first.takenOver).toHaveBeenCalledOnce();
    first.mgrRecord.setData('player', { gold: 51 });
    first.play(1.1);
    second.play(1.1);
    expect(stored().player).toEqual({ gold: 51 });
  });

  it('when the clock is set back', async () => {
    // Only Date is faked, so that the clock can jump back a year while everything else runs as
    // usual. The later write must win although its date is earlier.
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(2024, 5, 10) });
    const { mgrRecord, play } = await openPage();
    mgrRecord.setData('player', { gold: 1 });
    play(1.1);
    vi.setSystemTime(new Date(2023, 5, 10));
    mgrRecord.setData('player', { gold: 2 });
    play(1.1);
    expect(stored().player).toEqual({ gold: 2 });
    expect((await openPage()).mgrRecord.getData('player')).toEqual({ gold: 2 });
  });
});

describe('the copy in the cloud', () => {
  it('takes the place of the record and keeps the old one', async () => {
    store.setItem(KEY, '{"__version__":1,"player":{"gold":5}}');
    const { mgrRecord, resets, play } = await openPage();
    const cloud = { getServerRecord: vi.fn() };
    mgrRecord.cloud = cloud;
    mgrRecord.setUserId('');
    expect(cloud.getServerRecord).not.toHaveBeenCalled();
    mgrRecord.setUserId('u1');
    expect(cloud.getServerRecord).toHaveBeenCalledOnce();
    // The copy names no version, so it is given the current one, and the user id is carried over
    // from the present record.
    mgrRecord.onReceivedServerStorage('{"player":{"gold":9}}');
    expect(mgrRecord.record).toEqual({ __version__: 1, userId: 'u1', player: { gold: 9 } });
    expect(resets).toHaveBeenCalledOnce();
    // Adopting the copy doesn't request a write, so the test asks for one before it opens the next
    // page.
    mgrRecord._requestFlush();
    play(1.1);
    expect((await openPage()).mgrRecord.getData('player')).toEqual({ gold: 9 });
  });

  // Only a missing version is filled in. A version of 2 stays as it is and is refused, like text
  // that doesn't parse or isn't an object, and the present record stays untouched.
  it.each(['', 'null', '{"a":', '[]', '5', '"text"', '{"__version__":2}'])(
    'is refused when it is %j',
    async (text) => {
      store.setItem(KEY, '{"__version__":1,"player":{"gold":5}}');
      const { mgrRecord, resets } = await openPage();
      mgrRecord.onReceivedServerStorage(text);
      expect(mgrRecord.getData('player')).toEqual({ gold: 5 });
      expect(resets).not.toHaveBeenCalled();
    },
  );
});
