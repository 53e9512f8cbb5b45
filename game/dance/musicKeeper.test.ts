/*
 * Runs a `MusicKeeper` against a fake song whose clock can be shifted, slowed or stopped, and
 * checks when it makes the music jump. The song's time is derived from `frame.time`, so stepping
 * frames moves both. `frame.pace` is shared, which is why the keeper is stopped after each test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { frame } from '../../engine/core';
import { mgrSound } from '../../script/qzframework';
import { MusicKeeper } from './musicKeeper';

let keeper: MusicKeeper;
afterEach(() => {
  keeper.stop();
  vi.restoreAllMocks();
});

const wait = (seconds: number) => {
  for (let step = 0; step < seconds * 60; step++) frame.step();
};

/** A song by an audio device of its own clock; tells how far it is ahead of the game. */
function playSong(speed = 1) {
  const start = frame.time;
  const now = () => (frame.time - start) / 1000;
  let moved = 0;
  vi.spyOn(mgrSound, 'musicTime', 'get').mockImplementation(() => now() * speed + moved);
  // Chooses the shift so that `musicTime` reads exactly `second` at this moment.
  const jump = vi.spyOn(mgrSound, 'moveMusic').mockImplementation((second) => {
    moved = second - now() * speed;
  });
  keeper = new MusicKeeper({});
  return {
    jump,
    shift: (seconds: number) => {
      moved += seconds;
    },
    ahead: () => now() * (speed - 1) + moved,
  };
}

test.each([
  ['a call has taken the sound away for five seconds', -5],
  ['the page has stood still for four seconds', 4],
])('after %s, the song jumps to where the dance is', (_what, seconds) => {
  const song = playSong();
  // The song needs this lead: five seconds back from 10 leaves 5, still later than the last jump
  // at 0, which a jump requires.
  wait(10);
  song.shift(seconds);
  wait(1);
  expect(song.ahead()).toBeCloseTo(0);
  expect(song.jump).toHaveBeenCalledOnce();
  expect(frame.pace).toBe(1);
});

test('a device whose clock stands still is left alone', () => {
  const song = playSong(0);
  // The heard time stays 0, never later than the last jump at 0, so no jump comes even when they
  // are over two seconds apart.
  wait(20);
  expect(song.jump).not.toHaveBeenCalled();
  expect(frame.pace).toBe(1);
});
