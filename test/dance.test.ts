import type { CDPSession } from 'playwright-core';
import { expect, it } from 'vitest';
import { usePlayer } from './player';

/** Of a player who is at home in the game. */
const RECORD = { __version__: 1, mgrRole: { bBorn: true }, mgrGuide: { finishedGuideIds: [501] } };
const SONG_SECONDS = 26;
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
  /** Roads on which a held note is still running in. */
  holding: Road[];
}

/**
 * From here on the game moves by these steps alone, however slow the browser is, and every other note is one to hold,
 * so that thumbs come and go while the other is down. Plays on until a note is on its mark, for one frame at least.
 */
const playToNote = (frames: number): Promise<Moment> =>
  getPage().evaluate(`(async ({ frame, mgrCfg, mgrDirector }) => {
    const scene = mgrDirector.Layer2DScene.getChildAt(0);
    if (!window.songStart) {
      window.songStart = frame.steps;
      frame.advance = () => 0;
      const { pressWeight, pointWeight } = mgrCfg.get_from_dance_upgame_game_db(scene.gameId);
      pressWeight[0] = pointWeight[0];
    }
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
      holding: notes.filter((note) => 'roadLen' in note && note.state === 1).map((note) => note.musicRoad),
    };
  })(window.inside)`);

/** Real fingers, each with its own id. An event names those that it is about: one that it leaves out stays down. */
function useFingers(session: CDPSession) {
  const down = new Set<Road>();
  const send = (type: 'touchStart' | 'touchEnd', road: Road) =>
    session.send('Input.dispatchTouchEvent', { type, touchPoints: [{ ...THUMBS[road], id: road }] });
  return {
    down,
    async press(road: Road): Promise<void> {
      down.add(road);
      await send('touchStart', road);
    },
    async lift(road: Road): Promise<void> {
      down.delete(road);
      await send('touchEnd', road);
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

  const { down, press, lift } = useFingers(await getPage().context().newCDPSession(getPage()));
  let hits = 0;
  let now = await playToNote(1);
  while (now.seconds < SONG_SECONDS || down.size > 0) {
    if (now.due) {
      const { road, isHold } = now.due;
      await press(road);
      now = await playToNote(3);
      hits += isHold ? 5 : 1;
    } else now = await playToNote(10);
    for (const road of down) if (!now.holding.includes(road)) await lift(road);
  }
  expect(hits).toBeGreaterThan(5);
  expect(now.combo).toBe(hits);
  expect(now.score).toBe(hits * 30);
  expect(getErrors()).toEqual([]);
});
