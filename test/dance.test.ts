import type { CDPSession } from 'playwright-core';
import { expect, it } from 'vitest';
import { usePlayer } from './player';

/** Of a player who is at home in the game. */
const RECORD = { __version__: 1, mgrRole: { bBorn: true }, mgrGuide: { finishedGuideIds: [501] } };
const SONG_SECONDS = 18;
/** Places beside the marks: thumbs need not find them. */
const THUMBS = { 1: { x: 60, y: 700 }, 2: { x: 470, y: 960 } };
type Road = keyof typeof THUMBS;

const { getPage, getErrors, play, playUntil, isSeen, untilScene, closeDialogs, tap, start } = usePlayer();

/** What the page tells about the game that runs in it. */
interface Moment {
  seconds: number;
  score: number;
  combo: number;
  /** The note that stands on its mark now. */
  due: { road: Road; isHold: boolean } | null;
  /** A held note is still running in. */
  bHolding: boolean;
}

/**
 * From here on the game moves by these steps alone, and the music with it, however slow the browser is. Plays on until a
 * note is on its mark, for one frame at least.
 */
const playToNote = (frames: number): Promise<Moment> =>
  getPage().evaluate(`Promise.all([
    import('/engine/core/index.ts'),
    import('/script/qzframework/view/mgrDirector.ts'),
  ]).then(async ([{ frame, sound }, { mgrDirector }]) => {
    if (!window.songStart) {
      window.songStart = frame.steps;
      frame.advance = () => 0;
      Object.defineProperty(sound, 'musicTime', { get: () => (frame.steps - window.songStart) / 60 });
    }
    const scene = mgrDirector.Layer2DScene.getChildAt(0);
    const dueNote = () => {
      for (const road of [1, 2]) {
        const note = scene.musicManager?.allMusicNotes[road][0];
        if (note && !note.state && note.preCheckOperation()) return { road, isHold: 'roadLen' in note };
      }
      return null;
    };
    let played = 0;
    do {
      frame.step();
      if (played % 10 === 0) await new Promise((done) => setTimeout(done));
    } while (++played < ${frames} && !dueNote());
    const notes = Object.values(scene.musicManager?.allMusicNotes ?? {}).flat();
    return {
      seconds: (frame.steps - window.songStart) / 60,
      score: scene.score,
      combo: scene.comboCount,
      due: dueNote(),
      bHolding: notes.some((note) => 'roadLen' in note && note.state === 1),
    };
  })`);

/** Real fingers, each with its own id. */
function useFingers(session: CDPSession) {
  const down = new Set<Road>();
  const points = () => [...down].map((road) => ({ ...THUMBS[road], id: road }));
  return {
    async press(road: Road): Promise<void> {
      down.add(road);
      await session.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: points() });
    },
    async lift(road: Road): Promise<void> {
      down.delete(road);
      const touchPoints = points();
      // Who is missing has been lifted.
      const type = touchPoints.length > 0 ? 'touchMove' : 'touchEnd';
      await session.send('Input.dispatchTouchEvent', { type, touchPoints });
    },
  };
}

it('dances the beginning of a song with two thumbs, and every note counts', async () => {
  await getPage().addInitScript(
    (text) => localStorage.setItem('record_play37', text),
    JSON.stringify(RECORD),
  );
  await start();
  await untilScene('vHubScene');
  await play(5);
  await closeDialogs();
  await tap('CC_buttonChallenge');
  await untilScene('vDanceChallengeScene');
  await playUntil(() => isSeen('CC_buttonPlaySelected'));
  await play(1);
  await tap('CC_buttonPlaySelected');
  await untilScene('vDanceChallengeGameScene');

  const { press, lift } = useFingers(await getPage().context().newCDPSession(getPage()));
  let hits = 0;
  let held: Road | null = null;
  let now = await playToNote(1);
  while (now.seconds < SONG_SECONDS || held) {
    if (now.due) {
      const { road, isHold } = now.due;
      await press(road);
      now = await playToNote(3);
      hits += isHold ? 5 : 1;
      if (isHold) held = road;
      else await lift(road);
    } else now = await playToNote(10);
    if (held && !now.bHolding) {
      await lift(held);
      held = null;
    }
  }
  expect(hits).toBeGreaterThan(5);
  expect(now.combo).toBe(hits);
  expect(now.score).toBe(hits * 30);
  expect(getErrors()).toEqual([]);
});
