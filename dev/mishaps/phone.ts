import type { Browser, Page } from 'playwright-core';
import midGame from '../../game/testing/midGame.json';
import { launchBrowser } from '../browser';
import { TALL_PHONE } from '../monkey/playroom';
import { type BuiltSite, buildWith } from '../site';
import type { Trials } from './page/main';
import type { Start } from './plan';

export const MID_GAME: Start = { record: JSON.stringify(midGame) };

/** A page on which the game is started again and again. */
export class Phone {
  /** Its game runs, and has met no fault. */
  isSound = false;

  constructor(
    private readonly page: Page,
    private readonly url: string,
  ) {}

  /** Loads the page anew, with nothing in its storage but this record. */
  async start(start: Start): Promise<void> {
    // A window keeps its name only within one site.
    if (!this.page.url().startsWith(this.url)) await this.page.goto(`${this.url}url_path.json`);
    await this.page.evaluate((name) => Object.assign(window, { name }).name, JSON.stringify(start));
    await this.page.goto(this.url, { timeout: 0 });
  }

  /** Fails with the first exception, bad label or bad amount that the page has met. */
  call<Name extends keyof Trials>(name: Name, ...values: Parameters<Trials[Name]>) {
    return this.page
      .evaluate<Awaited<ReturnType<Trials[Name]>>>(
        `window.trial(${JSON.stringify(name)}, ${JSON.stringify(values)})`,
      )
      .catch((error: Error) => {
        throw new Error(error.message.replace(/^.*?Error: |\n +at .*/g, ''));
      });
  }
}

/** The built game with the trials in its page, and some phones that play side by side. */
export class Phones {
  private readonly waiting: ((phone: Phone) => void)[] = [];

  private constructor(
    private readonly site: BuiltSite,
    private readonly browsers: Browser[],
    private readonly idle: Phone[],
    private readonly bQuick: boolean,
  ) {}

  /** `bQuick`: a game that runs takes up the next record, and the page is not loaded anew. */
  static async open(count: number, bQuick: boolean): Promise<Phones> {
    const site = await buildWith('dev/mishaps/page/main');
    const url = await site.serve();
    // On a busy machine pages of one browser would share the time that a browser gets.
    const browsers = await Promise.all(Array.from({ length: count }, launchBrowser));
    const make = async (browser: Browser) =>
      new Phone(await browser.newPage({ viewport: TALL_PHONE, hasTouch: true }), url);
    return new Phones(site, browsers, await Promise.all(browsers.map(make)), bQuick);
  }

  /** Starts the game on the next free phone, for one trial. */
  async run<Result>(start: Start, trial: (phone: Phone) => Promise<Result>): Promise<Result> {
    const phone = this.idle.pop() ?? (await new Promise<Phone>((take) => this.waiting.push(take)));
    try {
      const bResume = this.bQuick && !start.bNewPage;
      const isRunning = phone.isSound;
      phone.isSound = false;
      // A first start differs a little from taking up a record, and trials that are compared must begin alike.
      if (!bResume || !isRunning) await phone.start(bResume ? MID_GAME : start);
      if (bResume) await phone.call('resume', start.record);
      const result = await trial(phone);
      phone.isSound = true;
      return result;
    } finally {
      const next = this.waiting.shift();
      if (next) next(phone);
      else this.idle.push(phone);
    }
  }

  async close(): Promise<void> {
    await Promise.all(this.browsers.map((browser) => browser.close()));
    this.site.close();
  }
}
