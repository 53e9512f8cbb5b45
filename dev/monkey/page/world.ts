import { stage } from '../../../engine/2d';
import { ShaderRegistry } from '../../../engine/3d/shaderRegistry';
import { frame, host, loader, turnsAt } from '../../../engine/core';
import { renderHost } from '../../../engine/renderHost';
import { toolsState } from '../../../script/qzframework';
import { gameParts } from '../../../script/start/gameParts';
import { seeded } from '../../chance';
import type { Diary, Finding } from '../plan';

/** The longest that a file takes, in steps of game time. Most come much sooner. */
const SLOWEST_FILE = 30;
/** Not the kinds of files that others wait for while they load: time stands still meanwhile. */
const MAY_BE_LATE = /^(json|model|scene3d|clip)$/;

const setRealTimeout = window.setTimeout.bind(window);
const sleep = (ms: number) => new Promise((done) => setRealTimeout(done, ms));

const channel = new MessageChannel();
/** Lets the page do what waits; a timer would cost 4 ms each time. */
export const breathe = () =>
  new Promise((done) => {
    channel.port1.onmessage = done;
    channel.port2.postMessage(0);
  });

/**
 * What lies around the game: clock, chance, network and console. Time passes only in `play`, as fast as the
 * game can step, and nothing is drawn unless asked for. Files take game time and no real time, so a seed
 * gives nearly the same play on any machine.
 */
export class World {
  isOnline = true;
  private late: { step: number; arrive: () => void }[] = [];
  private readonly loading = new Set<Promise<unknown>>();

  constructor(
    private readonly diary: Diary,
    private readonly seed: number,
    private readonly note: (kind: Finding['kind'], text: string) => void,
  ) {
    Math.random = seeded(seed);
    toolsState.chance = seeded(seed + 1);
    Date.now = () => Math.round(diary.clock);
    ShaderRegistry.compile = () => true;
    Object.assign(window, {
      requestAnimationFrame: () => 0,
      // Music follows real time; without it the songs follow the game's steps.
      AudioContext: undefined,
      setInterval: (tick: () => void, ms: number) => {
        frame.loop(ms, tick, tick);
        return tick;
      },
      setTimeout: (tick: () => void, ms = 0) => {
        frame.once(ms, tick, tick);
        return tick;
      },
      clearTimeout: (tick: () => void) => frame.clearAll(tick),
      clearInterval: (tick: () => void) => frame.clearAll(tick),
    });
    // Only a new version of the site is worth what she is in the middle of.
    host.restart = () => this.note('stuck', 'the game starts anew by itself');
    this.listenToConsole();
    this.holdNetwork();
  }

  async play(seconds: number): Promise<void> {
    for (let i = 0; i < seconds * 60; i++) {
      this.diary.clock += frame.delta;
      frame.step();
      const due = this.late.filter(({ step }) => step <= frame.steps);
      if (due.length > 0) this.late = this.late.filter((file) => !due.includes(file));
      for (const { arrive } of due) arrive();
      await (due.length > 0 || frame.steps % 60 === 0 ? breathe() : null);
      while (this.loading.size > 0 && this.isOnline && !this.waitsForTime)
        await Promise.race([Promise.allSettled(this.loading), sleep(50)]).then(breathe);
    }
    this.diary.seconds += seconds;
  }

  /** Plays until something is true, while real time passes too; false if it never is. */
  async playUntil(isTrue: () => boolean, seconds: number): Promise<boolean> {
    for (let i = 0; i < seconds * 10 && !isTrue(); i++) {
      await this.play(0.1);
      await sleep(10);
    }
    return isTrue();
  }

  draw(): void {
    renderHost.draw(stage.root.pixi);
  }

  /** The screen as a PNG file in Base64. */
  picture(): string {
    this.draw();
    return renderHost.canvas!.toDataURL().split(',')[1];
  }

  private holdNetwork(): void {
    const fetchOnline = window.fetch.bind(window);
    // Game time runs ahead of the files: by its seconds every connection would seem dead.
    window.fetch = (address, options) =>
      this.isOnline
        ? fetchOnline(address, { ...options, signal: null })
        : Promise.reject(new TypeError('Failed to fetch'));

    const fetchNow = loader['fetch'].bind(loader);
    loader['fetch'] = async (path, type, ...rest) => {
      const hash = [...path].reduce((sum, letter) => (sum * 31 + letter.charCodeAt(0)) | 0, this.seed);
      const step = frame.steps + seeded(hash)() ** 6 * SLOWEST_FILE;
      if (MAY_BE_LATE.test(type)) await new Promise<void>((arrive) => this.late.push({ step, arrive }));
      return this.hold(fetchNow(path, type, ...rest));
    };
  }

  /** For the screens' code, too, time stands still: the game would give it up. Once the game's scripts have run. */
  holdScreens(): void {
    const { loadViews } = gameParts;
    gameParts.loadViews = (attempt) => this.hold(loadViews(attempt));
  }

  /** After a failure the loader waits for the network, and between two requests for a busy site, in game time. */
  private get waitsForTime(): boolean {
    return loader.failures.size > 0 || turnsAt(loader.basePath)['isClosed'];
  }

  private hold<T>(work: Promise<T>): Promise<T> {
    this.loading.add(work);
    return work.finally(() => this.loading.delete(work));
  }

  private listenToConsole(): void {
    const tell = (kind: Finding['kind'], parts: unknown[]) => {
      const words = parts.map((part) =>
        part instanceof Error
          ? part
              .stack!.split('\n')
              .slice(0, 4)
              .join(' ')
              .replace(/\(?http\S+/g, '')
          : part,
      );
      const text = words.join(' ').replace(/\s+/g, ' ');
      if (this.isOnline || kind !== 'warning') this.note(kind, text);
    };
    const nothing = () => {};
    Object.assign(console, { log: nothing, info: nothing });
    window.alert = nothing;
    console.error = (...parts) => tell('exception', parts);
    console.warn = (...parts) =>
      tell(/arg is wrong|itemId 不存在/.test(parts[0]) ? 'bad amount' : 'warning', parts);
    addEventListener('error', (event) => tell('exception', [event.error ?? event.message]));
    addEventListener('unhandledrejection', (event) => tell('exception', [event.reason]));
  }
}
