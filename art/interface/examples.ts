/*
 * Starts the project's server and a browser, shows one example after another in the running game
 * and joins the screenshots into a single sheet. The page must have loaded and its start must be
 * held back before the first example is shown. Each round then builds a scene file, lets the page
 * show it, waits for the game to step on and takes the picture. Server and browser are closed even
 * when a round fails.
 */
import { readFileSync } from 'node:fs';
import sharp from 'sharp';
import { launchBrowser, serveProject } from '../../dev/browser';
import { here } from './files';

/**
 * Draws templates.png: the shared templates of res/ui/templates.json in use, as the game itself draws it.
 * data/examples.json holds the scenes, one a screen.
 */
const STAGE = { width: 576, height: 1024 };
const COLUMNS = 4;
/**
 * Three quarters of the stage on both sides, so nothing is distorted.
 */
const SHOWN = { width: 432, height: 768 };

interface Example {
  title: string;
  children: object[];
}
const examples: Example[] = JSON.parse(readFileSync(`${here}data/examples.json`, 'utf8'));

const { server, url } = await serveProject();
const browser = await launchBrowser();
try {
  const page = await browser.newPage({ viewport: STAGE });
  // Passes on only the messages about scene files; the rest of the page's output stays silent.
  page.on('console', (message) => {
    if (message.text().startsWith('scene file')) console.log(message.text());
  });
  await page.goto(url, { timeout: 0 });
  // The game would go on to its first scene by itself.
  await page.evaluate(`import('/script/start/vLoadingScene.ts').then(({ vLoadingScene }) =>
    Object.assign(vLoadingScene.prototype, { startGame() {} }))`);
  await page.waitForFunction('window.twirlvale?.ready()', undefined, { timeout: 0 });

  const screens: Buffer[] = [];
  for (const { title, children } of examples) {
    // The later bottom of 48 overrides the 0 from this set, which leaves the foot of the screen to
    // the bar with the title.
    const all = { left: 0, right: 0, top: 0, bottom: 0 };
    const scene = { ...all, bottom: 48, children: [{ fill: '#9FD8CB', ...all }, ...children] };
    const name = [
      { fill: 'ink', left: 0, right: 0, bottom: 0, h: 48 },
      { text: title, style: 'on_glass', left: 20, right: 20, bottom: 8, fit: true },
    ];
    const file = { children: [scene, ...name] };
    const before = await page.evaluate(
      `import('/art/interface/examplePage.ts').then(async ({ show }) => {
        await show(${JSON.stringify(file)}, ${JSON.stringify(title)});
        return window.twirlvale.step;
      })`,
    );
    // The step was read after the scene was shown, so the screenshot waits for more than 100
    // further steps of that very scene.
    await page.waitForFunction(`window.twirlvale.step > ${before} + 100`);
    screens.push(
      await sharp(await page.screenshot())
        .resize(SHOWN)
        .toBuffer(),
    );
  }
  // The last row may be part empty: 9 screens take 3 rows, and the sixth, with index 5, stands at
  // 432, 768.
  const rows = Math.ceil(screens.length / COLUMNS);
  const sheet = { width: COLUMNS * SHOWN.width, height: rows * SHOWN.height };
  const places = screens.map((input, i) => ({
    input,
    left: (i % COLUMNS) * SHOWN.width,
    top: Math.floor(i / COLUMNS) * SHOWN.height,
  }));
  await sharp({ create: { ...sheet, channels: 3, background: '#9FD8CB' } })
    .composite(places)
    .png({ palette: true, quality: 90, effort: 8 })
    .toFile(`${here}templates.png`);
} finally {
  await browser.close();
  await server.close();
}
