import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Browser } from 'playwright-core';
import { launchBrowser } from '../browser';
import { type BuiltSite, buildWith } from '../site';
import { type Diary, newDiary, type Plan } from './plan';

export const TALL_PHONE = { width: 390, height: 844 };

/** The built game with a random player in it, and a browser in which any number of them play side by side. */
export class Playroom {
  private constructor(
    private readonly site: BuiltSite,
    private readonly url: string,
    private readonly browser: Browser,
  ) {}

  static async open(): Promise<Playroom> {
    const site = await buildWith('dev/monkey/page/main');
    return new Playroom(site, await site.serve(), await launchBrowser());
  }

  /** One player on a phone of her own. */
  async play(plan: Plan): Promise<Diary> {
    const page = await this.browser.newPage({ viewport: plan.size ?? TALL_PHONE, hasTouch: true });
    const start = async (diary: Diary) => {
      await page.evaluate((name) => Object.assign(window, { name }).name, JSON.stringify({ plan, diary }));
      await page.goto(this.url, { timeout: 0 });
    };
    try {
      // A window keeps its name only within one site.
      await page.goto(`${this.url}url_path.json`, { timeout: 0 });
      await start(newDiary());
      for (;;) {
        const { pause, diary } = await page.evaluate(() => window.playOn());
        if (pause.why === 'picture') {
          mkdirSync(plan.pictures!, { recursive: true });
          writeFileSync(join(plan.pictures!, `${pause.name}.png`), pause.png, 'base64');
        } else if (pause.why === 'reload') await start(diary);
        else return diary;
      }
    } finally {
      await page.close();
    }
  }

  async close(): Promise<void> {
    await this.browser.close();
    this.site.close();
  }
}
