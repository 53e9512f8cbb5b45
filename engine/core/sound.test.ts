/*
 * Runs the shared `sound` player against a fake audio device and a stubbed loader, and checks
 * which sources it creates and how it starts and stops them. The player keeps its output, decoded
 * buffers and unusable paths from test to test, so the order of the tests matters. Each test asks
 * for a sound, waits with `settle` where files must load, then reads `Source.all`. A test that
 * moves the clock sets it back to 0, because later ones count from there.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { loader } from './loader';
import { sound } from './sound';

/** As much of the browser's sound as the player needs, with a clock that the test moves. */
const device = {
  currentTime: 0,
  outputLatency: 0.1,
  state: 'running',
  destination: {},
  decoded: [] as ArrayBuffer[],
  async suspend() {
    device.state = 'suspended';
  },
  async resume() {
    device.state = 'running';
  },
  // One byte stands for a damaged file. Every other file lasts 60 seconds, which becomes the loop
  // end of a music without an entry in the loops file.
  async decodeAudioData(file: ArrayBuffer) {
    if (file.byteLength === 1) throw new Error('no sound');
    device.decoded.push(file);
    return { duration: 60 };
  },
};

class Gain {
  gain = { setValueAtTime: vi.fn(), linearRampToValueAtTime: vi.fn(), setTargetAtTime: vi.fn() };
  connect() {}
  disconnect() {}
}

class Source {
  static all: Source[] = [];
  start = vi.fn();
  stop = vi.fn();
  loop!: boolean;
  loopStart!: number;
  loopEnd!: number;
  constructor(_context: unknown, options: object) {
    // Brings in `loop`, `loopStart` and `loopEnd` from the options, so that tests can compare them
    // on the source itself.
    Object.assign(this, options);
    Source.all.push(this);
  }
  connect() {}
}

const settle = () => new Promise((done) => setTimeout(done, 5));
const fetched: string[] = [];
const files: Record<string, ArrayBuffer> = {};

// Stubbing after the import is early enough: the player looks for `AudioContext` only when
// something is first played or prepared.
vi.stubGlobal(
  'AudioContext',
  class {
    constructor() {
      // biome-ignore lint/correctness/noConstructorReturn: the test holds the only device
      return device;
    }
  },
);
vi.stubGlobal('GainNode', Gain);
vi.stubGlobal('AudioBufferSourceNode', Source);

beforeEach(() => {
  loader.register('sound', async (_address, path) => {
    fetched.push(path);
    // Looked up at each request, so a path added to `files` during a test can be found from then
    // on.
    if (!files[path]) throw new Error('404 Not Found');
    return files[path];
  });
  loader.register('json', async () => ({ 'hub.mp3': [0.2, 70.2] }));
  for (const name of ['hub.mp3', 'dance.mp3', 'late.mp3', 'click.mp3', 'coin.mp3'])
    files[name] = new ArrayBuffer(8);
});

afterEach(() => {
  sound.stopAll();
  Source.all.length = 0;
  fetched.length = 0;
});

it('repeats music where its file says ', async () => {
  sound.playMusic('hub.mp3');
  await settle();
  const [music] = Source.all;
  expect(music).toMatchObject({ loop: true, loopStart: 0.2, loopEnd: 70.2 });
  expect(music.start).toHaveBeenCalledWith(0, 0.025);
});

it('lets the old music play until the new one can begin, and drops one that is replaced before it has come', async () => {
  sound.playMusic('hub.mp3');
  await settle();
  sound.playMusic('late.mp3');
  sound.playMusic('dance.mp3');
  expect(Source.all[0].stop).not.toHaveBeenCalled();
  await settle();
  expect(Source.all).toHaveLength(2);
  expect(Source.all[0].stop).toHaveBeenCalledWith(0.02);
  // Only `hub.mp3` has loop points; this one repeats from the 0.025 seconds of leading silence to
  // the buffer's end.
  expect(Source.all[1]).toMatchObject({ loop: true, loopStart: 0.025, loopEnd: 60 });
});

it('begins a prepared music within the call, and tells how far the player has heard it', async () => {
  await new Promise<void>((ready) => sound.prepareMusic('dance.mp3', ready));
  expect(sound.musicTime).toBeNull();
  device.currentTime = 10;
  sound.playMusic('dance.mp3');
  expect(Source.all[0].start).toHaveBeenCalled();
  device.currentTime = 13;
  // 13 - 10 seconds on the clock, less 0.1 of output latency.
  expect(sound.musicTime).toBeCloseTo(2.9);
  device.currentTime = 0;
});

it('lets a music go on at another second of it, also behind its end', async () => {
  sound.playMusic('hub.mp3');
  await settle();
  sound.moveMusic(100);
  expect(Source.all).toHaveLength(2);
  expect(Source.all[0].stop).toHaveBeenCalled();
  // 100.025 lies behind the loop end of 70.2, so it wraps: 0.2 + (99.825 % 70) = 30.025.
  expect(Source.all[1].start.mock.calls[0][1]).toBeCloseTo(30.025);
  device.currentTime = 1;
  expect(sound.musicTime).toBeCloseTo(100.9);
  device.currentTime = 0;
});

it('loads an effect once, however often it is played', async () => {
  const before = device.decoded.length;
  sound.playEffect('click.mp3');
  sound.playEffect('click.mp3');
  await settle();
  sound.playEffect('click.mp3');
  await settle();
  // Holds only while no earlier test plays this effect, since its buffer is kept.
  expect(fetched).toEqual(['click.mp3']);
  expect(device.decoded.length - before).toBe(1);
  expect(Source.all).toHaveLength(3);
  expect(Source.all[2]).toMatchObject({ loop: false });
});

it('stops effects, also those on their way', async () => {
  sound.playEffect('click.mp3', 0);
  await settle();
  sound.playEffect('coin.mp3');
  sound.stopEffect('click.mp3');
  // This effect is still loading and has no source; taken out of the set, it is not started when
  // its buffer comes.
  sound.stopEffect('coin.mp3');
  await settle();
  expect(Source.all).toHaveLength(1);
  expect(Source.all[0].stop).toHaveBeenCalled();
});

it('stands still while the page is out of sight, and plays nothing of that time later', async () => {
  sound.playMusic('hub.mp3');
  await settle();
  sound.asleep = true;
  expect(device.state).toBe('suspended');
  sound.playEffect('click.mp3');
  await settle();
  sound.asleep = false;
  await settle();
  expect(device.state).toBe('running');
  expect(Source.all).toHaveLength(1);
});

it('stays silent for a file that is missing or damaged, and plays a missing one once it has come', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  files['damaged.mp3'] = new ArrayBuffer(1);
  for (let round = 0; round < 3; round++) {
    sound.playEffect('nowhere.mp3');
    sound.playEffect('damaged.mp3');
    await settle();
  }
  // The damaged file adds one warning, not three: after the first failure its path is skipped.
  expect(warn).toHaveBeenCalledTimes(2);
  expect(Source.all).toHaveLength(0);
  files['nowhere.mp3'] = new ArrayBuffer(8);
  sound.playEffect('nowhere.mp3');
  await settle();
  expect(Source.all).toHaveLength(1);
  warn.mockRestore();
});
