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

/** Runs in the page, with the game's own modules. */
async function open({ name, context }: { name: string; context: object }): Promise<void> {
  const load = (path: string) => import(/* @vite-ignore */ path);
  const { mgrDirector } = await load('/script/qzframework/view/mgrDirector.ts');
  const { require } = await load('/script/qzframework/view/viewRegistry.ts');
  const { DialogBase } = await load('/script/qzframework/view/dialogBase.ts');
  const { SceneBase } = await load('/script/qzframework/view/viewBase.ts');
  const View = require.requireModule(name);
  if (!View) throw new Error(`There is no view "${name}" in game/views.ts.`);
  await new Promise<void>((done) => {
    if (View.prototype instanceof SceneBase) {
      mgrDirector.open2DScene(name, context);
      const check = () => (window.twirlvale.scene() === name ? done() : setTimeout(check, 50));
      check();
      return;
    }
    const finish = () => done();
    if (View.prototype instanceof DialogBase) {
      const dialog = mgrDirector.openDialog(name, context);
      const check = () => (dialog.bResLoaded && dialog.scaleX === 1 ? done() : setTimeout(check, 50));
      check();
    } else mgrDirector.getTipRoot().addChild(new View({ ...context, fOnLoadingFinished: finish }));
  });
}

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
      // The loading scene goes when the game's managers stand; then any view can open.
      await page.waitForFunction(() => window.twirlvale?.ready(), undefined, { timeout: 120_000 });
      await page.evaluate(open, { name, context });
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
