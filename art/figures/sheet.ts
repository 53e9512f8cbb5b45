/** Draws all jointed figures, each clip at four moments: npm run figures:sheet -- [part of the names] */
import { mkdirSync, readdirSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { collectErrors, launchBrowser, serveProject } from '../../dev/browser';

const [wanted = ''] = process.argv.slice(2);
const folder = process.env.FIGURE_SHEETS ?? `${tmpdir()}/figure-sheets`;
mkdirSync(folder, { recursive: true });

process.chdir(new URL('../../', import.meta.url).pathname);
const names = readdirSync('res/spine').map((file) => file.replace('.json', ''));
const { server, url } = await serveProject();
const browser = await launchBrowser();
try {
  const page = await browser.newPage({ viewport: { width: 240, height: 240 } });
  const errors = collectErrors(page);
  const body =
    '<link rel="icon" href="data:,"><canvas></canvas><script type="module" src="/art/figures/sheetPage.ts"></script>';
  await page.route('**/sheet.html', (route) => route.fulfill({ contentType: 'text/html', body }));
  await page.goto(`${url}sheet.html`);
  await page.waitForFunction('window.drawFigures');
  const order = names.filter((name) => name.includes(wanted));
  const picture: string = await page.evaluate((order) => (window as any).drawFigures(order), order);
  writeFileSync(`${folder}/figures.png`, Buffer.from(picture.split(',')[1]!, 'base64'));
  console.log(`${folder}/figures.png`);
  for (const error of errors) console.error(error);
} finally {
  await browser.close();
  await server.close();
}
