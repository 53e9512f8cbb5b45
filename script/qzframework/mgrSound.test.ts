/*
 * Checks which paths, loop counts and volumes mgrSound hands to the engine, whose two play calls
 * are replaced by spies. The store, the sound table and the clock are set afresh before a test,
 * and `start` loads a record. mgrSound keeps its state in static members, though, so pausers,
 * `bPlayedMusic` and `bHearsHost` outlast a test: one that pauses has to resume. `wait` moves the
 * clock, `frame.step` the timers.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { frame, loader, MemoryStore, sound, storage } from '../../engine/core';
import { mgrCfg } from './cfg/mgrCfg';
import { mgrRecord } from './mgrRecord';
import { mgrSound } from './mgrSound';
import { Tools } from './tools';

const MUSIC = 1;
const OTHER_MUSIC = 2;
const CLICK = 101;

let playMusic: ReturnType<typeof vi.spyOn>;
let playEffect: ReturnType<typeof vi.spyOn>;
let now: number;
const wait = (seconds: number) => {
  now += seconds;
  Tools._setDebugTime(now);
};

/** A visit to the game with what the record holds. */
function start(record: object = {}) {
  mgrRecord.record = { __version__: 1, ...record };
  // With the music's id cleared first, loading the volumes can't restart the music of the last
  // visit.
  mgrSound.stopAll();
  mgrSound.loadRecord();
}

beforeEach(() => {
  storage.use(new MemoryStore());
  for (const log of ['log', 'info', 'warn'] as const) vi.spyOn(console, log).mockImplementation(() => {});
  playMusic = vi.spyOn(sound, 'playMusic').mockImplementation(() => {});
  playEffect = vi.spyOn(sound, 'playEffect').mockImplementation(() => {});
  // Row 1 names an .ogg file, so the .mp3 expected for it below shows that `getUrl` swaps the
  // ending.
  mgrCfg.allDbs['sound_db'] = {
    1: { id: 1, type: 1, fileName: 'res/sound/hub.ogg' },
    2: { id: 2, type: 1, fileName: 'res/sound/dance.mp3' },
    101: { id: 101, type: 2, fileName: 'res/sound/click.mp3' },
  };
  now = 1000;
  wait(1);
  start();
});
afterEach(() => {
  vi.restoreAllMocks();
  // A `document` or `swan` left behind would make the next test run as a web page or a mini-game.
  vi.unstubAllGlobals();
  Tools._setDebugTime(null);
});

describe('volumes', () => {
  const stored = () => mgrRecord.getData('sound');

  it('are silent until the last pauser has resumed; what the player chose stays stored', () => {
    mgrSound.pauseSound('mgrAd');
    // A name is listed once, so one resume is enough after two pauses.
    mgrSound.pauseSound('mgrAd');
    mgrSound.pauseMusic('sdk');
    expect(sound).toMatchObject({ musicVolume: 0.0001, effectVolume: 0.001, effectsMuted: true });
    expect(stored()).toEqual({ musicVolume: 1, effectVolume: 1 });
    mgrSound.resumeSound('mgrAd');
    // Music still has `sdk` on its list; effects have nobody left.
    expect(mgrSound.getMusicVolmue()).toBe(0);
    expect(mgrSound.getEffectVolume()).toBe(1);
    mgrSound.resumeMusic('sdk');
    expect(mgrSound.getMusicVolmue()).toBe(1);
    expect(sound.effectsMuted).toBe(false);
  });

  it('that the player switched off stay off over pauses and visits, until switched on', () => {
    // This name goes on no list but sets the chosen volume to 0, so the resume of `lifeCycle`
    // brings back 0, not 1.
    mgrSound.pauseMusic('settingDialog');
    mgrSound.pauseSound('lifeCycle');
    mgrSound.resumeSound('lifeCycle');
    expect(mgrSound.getMusicVolmue()).toBe(0);
    start({ sound: stored() });
    mgrSound.pauseSound('lifeCycle');
    mgrSound.resumeSound('lifeCycle');
    expect(mgrSound.getMusicVolmue()).toBe(0);
    expect(mgrSound.getEffectVolume()).toBe(1);
    mgrSound.resumeMusic('settingDialog');
    expect(stored()).toMatchObject({ musicVolume: 1 });
  });
});

describe('playing', () => {
  it('does not start the running music again, unless all was stopped', () => {
    mgrSound.play(MUSIC);
    mgrSound.play(MUSIC);
    // `stopBgm` keeps the music's id, so the next `play` takes it for running and does nothing.
    mgrSound.stopBgm();
    mgrSound.play(MUSIC);
    expect(playMusic.mock.calls).toEqual([['res/sound/hub.mp3', 0]]);
    mgrSound.stopAll();
    mgrSound.play(MUSIC);
    mgrSound.play(99);
    expect(playMusic).toHaveBeenCalledTimes(2);
  });

  it('thins effects out, also after the clock was set back', () => {
    mgrSound.play(CLICK);
    // 0.05 s is within the gap of 0.1 s, so this click is dropped; the one at 0.15 s plays as a
    // loop (0). After the jump back the distance is 500 s, so that one plays too.
    wait(0.05);
    mgrSound.play(CLICK);
    wait(0.1);
    mgrSound.play(CLICK, true);
    wait(-500);
    mgrSound.play(CLICK);
    expect(playEffect.mock.calls.map((call: unknown[]) => call[1])).toEqual([1, 0, 1]);
  });

  it('picks the file by platform', () => {
    const urls = () => [MUSIC, OTHER_MUSIC, CLICK, 99].map((id) => mgrSound.getUrl(id));
    expect(urls()).toEqual(['res/sound/hub.mp3', 'res/sound/dance.mp3', 'res/sound/click.mp3', '']);
    vi.stubGlobal('nativeShell', { os: 'android' });
    expect(urls()).toEqual(['res/sound/hub.mp3', 'res/sound/dance.mp3', 'res/sound/click.ogg', '']);
  });

  it('in a web page waits for the file; of two musics the one asked for last is heard', () => {
    vi.stubGlobal('document', { __custom_web_platform_tag__: true });
    // Holds the callbacks by path, so that the test decides which file comes first.
    const arrive: Record<string, (file: unknown) => void> = {};
    vi.spyOn(loader, 'load').mockImplementation((url, _type, done) => {
      arrive[url] = done!;
    });
    mgrSound.play(MUSIC);
    mgrSound.play(OTHER_MUSIC);
    arrive['res/sound/dance.mp3']({});
    // This request is no longer the current one, so its file is dropped.
    arrive['res/sound/hub.mp3']({});
    expect(playMusic.mock.calls).toEqual([['res/sound/dance.mp3', 0]]);
    mgrSound.play(CLICK);
    wait(1);
    // The click before still waits for its file and holds this one back, though the gap is long
    // over.
    mgrSound.play(CLICK);
    arrive['res/sound/click.mp3']({});
    expect(playEffect).toHaveBeenCalledOnce();
  });

  it('gives up an effect whose file does not come, so that others sound again', () => {
    vi.stubGlobal('document', { __custom_web_platform_tag__: true });
    const arrive: (() => void)[] = [];
    vi.spyOn(loader, 'load').mockImplementation((_url, _type, done) => {
      arrive.push(() => done!({}));
    });
    const click = () => {
      wait(1);
      mgrSound.play(CLICK);
    };
    click();
    click();
    expect(arrive.length).toBe(1);
    // At 60 frames a second this is about 2.17 s, more than the 2 s of `LONGEST_WAIT`.
    for (let i = 0; i < 130; i++) frame.step();
    click();
    // The first file comes after its wait has ended and stays silent; the second plays.
    for (const each of arrive) each();
    expect(arrive).toHaveLength(2);
    expect(playEffect).toHaveBeenCalledTimes(1);
  });

  it('on hosts that need it, mutes silent music and starts it when it is switched on', () => {
    const onShow: (() => void)[] = [];
    vi.stubGlobal('swan', { onShow: (call: () => void) => onShow.push(call), onHide: () => {} });
    start({ sound: { musicVolume: 0 } });
    // True from an earlier test, it would keep the resume below from starting the music again.
    mgrSound.bPlayedMusic = false;
    mgrSound.play(MUSIC);
    expect(sound.musicMuted).toBe(true);
    // Music started while muted leaves `bPlayedMusic` false.
    expect(playMusic).toHaveBeenCalledTimes(1);
    mgrSound.resumeMusic('settingDialog');
    expect(sound.musicMuted).toBe(false);
    expect(playMusic).toHaveBeenCalledTimes(2);
    start();
    // The second load has added no listener, as `bHearsHost` was set by the first.
    expect(onShow.length).toBe(1);
    onShow[0]();
    expect(sound.musicMuted).toBe(true);
    for (let i = 0; i < 7; i++) frame.step();
    expect(sound.musicMuted).toBe(false);
  });
});
