/** Draws effects as sheets of pictures, each at four moments: npm run effects:sheet -- [part of the names] */
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { collectErrors, launchBrowser, serveProject } from '../../dev/browser';
import { dancing } from './dancing';
import { rooms } from './rooms';
import type { SheetOrder } from './sheetPage';
import { views } from './views';

const [wanted = ''] = process.argv.slice(2);
const folder = process.env.EFFECT_SHEETS ?? `${tmpdir()}/effect-sheets`;
mkdirSync(folder, { recursive: true });

/** Ends of names of effects that are large or small: how much is seen, in their own measure. */
const SPANS: [RegExp, number][] = [
  [/yinghua/, 10],
  [/xuyuanchi|box_flare|zajindan|giftbag_cc|hit_baoji|hit_start|zhunbei/, 7],
  [/baoxiang_loop|gongxihuode|qiandao_lh|shop_loop/, 5],
  [/^eff_ui_giftbag_glow|(box|renwu|yinxiang|photo)_glow$|e_hand|e_yinfu|e_zhoubisai|e_caidai/, 1.6],
  [/^e_phb|^e_wt|^e_skill|^e_fire/, 2.6],
  [/^map/, 5],
];

process.chdir(new URL('../../', import.meta.url).pathname);
const { server, url } = await serveProject();
const browser = await launchBrowser();
try {
  const page = await browser.newPage({ viewport: { width: 200, height: 200 } });
  const errors = collectErrors(page);
  const body =
    '<link rel="icon" href="data:,"><canvas></canvas><script type="module" src="/art/effects/sheetPage.ts"></script>';
  await page.route('**/sheet.html', (route) => route.fulfill({ contentType: 'text/html', body }));
  await page.goto(`${url}sheet.html`);
  await page.waitForFunction('window.drawEffects');
  for (const [name, group] of Object.entries({ views, dancing, rooms })) {
    const order: SheetOrder = {
      inRoom: group === rooms,
      effects: Object.keys(group)
        .filter((id) => id.includes(wanted))
        .map((id) => {
          const span = SPANS.find(
            ([pattern]) => pattern.test(id) && (group === rooms || !/glow/.test(pattern.source)),
          )?.[1];
          const moves =
            /"trail":/.test(readFileSync(`res/effect/${id}.json`, 'utf8')) && !id.includes('mozhang');
          return { id, span: span ?? 2.5, moves };
        }),
    };
    if (order.effects.length === 0) continue;
    const picture: string = await page.evaluate((order) => (window as any).drawEffects(order), order);
    writeFileSync(`${folder}/${name}.png`, Buffer.from(picture.split(',')[1]!, 'base64'));
    console.log(`${folder}/${name}.png`);
  }
  for (const error of errors) console.error(error);
} finally {
  await browser.close();
  await server.close();
}
