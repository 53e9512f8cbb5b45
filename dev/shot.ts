import { mkdirSync } from 'node:fs';
import { launchBrowser, serveProject } from './browser';

/**
 * npm run shot -- NAME [context as JSON] [seconds to wait]
 *
 * Opens a view by its name and saves shots/NAME-576.png and shots/NAME-768.png. NAME may be a scene, a dialog or
 * any other view, which then stands in the middle of the screen; "start" shows the game as it opens.
 */
const [name, contextText = '{}', wait = '1'] = process.argv.slice(2);
if (!name) throw new Error('Which view? npm run shot -- vPromptDialog \'{"content":"..."}\'');
const context = JSON.parse(contextText);

const { server, url } = await serveProject();
const browser = await launchBrowser();
mkdirSync('shots', { recursive: true });
try {
  for (const [width, height] of [
    [576, 1024],
    [768, 1280],
  ]) {
    const page = await browser.newPage({ viewport: { width, height } });
    page.on('pageerror', (error) => console.error(`page: ${error}`));
    page.on('console', (message) => {
      if (['error', 'warning'].includes(message.type())) console.log(`${message.type()}: ${message.text()}`);
    });
    page.on('dialog', (dialog) => dialog.dismiss());
    await page.goto(url);
    if (name !== 'start') {
      const call = `openView(${JSON.stringify(name)}, ${JSON.stringify(context)})`;
      await page.evaluate(`import('/dev/openView.ts').then(({ openView }) => ${call})`);
    }
    await page.waitForTimeout(Number(wait) * 1000);
    const file = `shots/${name}-${width}.png`;
    await page.screenshot({ path: file });
    console.log(file);
    await page.close();
  }
} finally {
  await browser.close();
  await server.close();
}
