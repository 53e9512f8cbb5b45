import type { Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import type { ViewBase } from '../script/qzframework/view';
import { useGame } from './playground';

const RECORD = { __version__: 1, mgrRole: { bBorn: true }, mgrGuide: { finishedGuideIds: [301, 302, 501] } };
/** Seconds for which each sound is on its way, as a song is on a slow network. */
const SLOW = 2;
/** A beat of the first song lasts so many seconds. */
const BEAT = 26 / 60;
const NEAR = 0.05;

const site = useGame();
let page: Page;

beforeAll(async () => {
  page = await site.browser.newPage({ viewport: { width: 180, height: 320 } });
  await page.route('**/*.mp3', async (route) => {
    await new Promise((done) => setTimeout(done, SLOW * 1000));
    await route.continue();
  });
  await page.addInitScript((record) => {
    /** What the sound files begin with. */
    const SILENCE = 0.025;
    localStorage.setItem('record_play37', record);
    // Only taps on the left: a hold keeps its road, and what waits for it comes a little early.
    Math.random = () => 0.6;
    // Music is what repeats. How much of it is heard, the audio device knows.
    const { start } = AudioBufferSourceNode.prototype;
    AudioBufferSourceNode.prototype.start = function (...when) {
      start.apply(this, when);
      const device = this.context as AudioContext;
      const [, second = 0] = when;
      const startedAt = device.currentTime + SILENCE - second;
      if (this.loop) window.heard = () => device.currentTime - startedAt - device.outputLatency;
    };
    // Drawing without a graphics card would take all the time that the game needs.
    for (const draw of ['drawElements', 'drawArrays', 'drawElementsInstanced', 'blitFramebuffer'] as const)
      WebGL2RenderingContext.prototype[draw] = () => {};
  }, JSON.stringify(RECORD));
  await page.goto(site.url);
  await page.waitForFunction(() => window.twirlvale?.ready());
});

declare global {
  interface Window {
    heard?: () => number;
  }
}

async function enter(name: string, context = {}): Promise<void> {
  await page.evaluate(
    ([view, given]) => {
      // What plays now is not the music that begins there.
      window.heard = undefined;
      window.twirlvale.open(view, given);
    },
    [name, context] as const,
  );
  await page.waitForFunction((view) => window.twirlvale.scene() === view, name);
}

/** Plays to a second of the song; tells at which seconds of it notes reached their marks. */
const listenUntil = (end: number) =>
  page.evaluate(async (seconds) => {
    type Game = ViewBase & { musicManager: { allMusicNotes: Record<number, Note[]> } | null };
    type Note = { transform: { position: { y: number } }; checkPoint: Note };
    const [scene] = window.twirlvale.root().getChildByName('Layer2D')!.getChildByName('Layer2DScene')!
      .children as unknown as Game[];
    const seen = new Map<Note, { height: number; at: number }>();
    const arrivals: number[] = [];
    for (let at = 0; at < seconds; at = window.heard?.() ?? 0) {
      await new Promise(requestAnimationFrame);
      for (const note of Object.values(scene.musicManager?.allMusicNotes ?? {}).flat()) {
        const height = note.transform.position.y - note.checkPoint.transform.position.y;
        const before = seen.get(note);
        seen.set(note, { height, at });
        if (before && before.height > 0 && height <= 0)
          arrivals.push(at - ((at - before.at) * height) / (height - before.height));
      }
    }
    return arrivals;
  }, end);

/** As the page does on a busy phone. */
const standStill = (ms: number) =>
  page.evaluate((time) => {
    const end = performance.now() + time;
    while (performance.now() < end);
  }, ms);

/** Other programs may stop the page for a moment, which costs a note. */
function expectOnBeat(arrivals: number[]): void {
  const beside = arrivals.filter((at) => Math.abs(at - Math.round(at / BEAT) * BEAT) > NEAR);
  expect(beside.length, `of ${arrivals.length}: ${beside}`).toBeLessThan(Math.max(2, arrivals.length / 5));
}

it('an exam begins with its music, although that comes late, and its notes are on the beat', async () => {
  await enter('vDanceUpgradeGameScene', { gameId: 105 });
  const arrivals = await listenUntil(20);
  expect(arrivals.length).toBeGreaterThan(4);
  expectOnBeat(arrivals);
});

it('a song that was playing in the list begins anew, and stays with the notes to its end', async () => {
  await enter('vDanceChallengeScene');
  await page.waitForTimeout(3000);
  await enter('vDanceChallengeGameScene', { gameId: 105, index: 1 });
  expectOnBeat(await listenUntil(16));
  await standStill(400);
  await listenUntil(20);
  const arrivals = await listenUntil(44);
  await standStill(3000);
  await listenUntil(48);
  arrivals.push(...(await listenUntil(64)));
  expect(arrivals.length).toBeGreaterThan(25);
  expectOnBeat(arrivals);
});
