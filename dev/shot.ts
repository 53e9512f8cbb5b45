import { mkdirSync, readFileSync } from 'node:fs';
import { parseArgs } from 'node:util';
import { launchBrowser, serveProject } from './browser';
import { openScreens, SIZES } from './screens/camera';
import { buildTables } from './tables';

/**
 * npm run shot -- NAME… [--size 390] [--suit ID] [--adverts] [--wait SECONDS] [--context JSON]
 *
 * Saves shots/NAME-390.png, -576.png and -768.png, and says which buttons are covered or too small. The names are those
 * of screens/list.ts; with a context, any scene or dialog. Without a name: every screen. Several screens are put on
 * sheets too, shots/sheet-390-1.png and so on. `--adverts` switches on all that a publisher can put on a screen.
 * She wears the picnic suit; 1007 has the tallest hat and 1020 the widest gown.
 */
const text = { type: 'string' } as const;
const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    size: text,
    suit: text,
    wait: text,
    context: text,
    adverts: { type: 'boolean', default: false },
  },
});
const PICNIC_SUIT = 1002;
const ON_A_SHEET = 10;
const CELL_WIDTH = 390;
const NOTCH = `<div style="position:fixed;z-index:1;left:28%;width:44%;height:32px;background:#000;border-radius:0 0 18px 18px">`;

buildTables();
const { server, url } = await serveProject();
const browser = await launchBrowser();
const fileOf = (name: string, width: number) => `shots/${name}-${width}.png`;

async function saveSheets(names: string[], width: number): Promise<void> {
  const page = await browser.newPage({ viewport: { width: (CELL_WIDTH + 6) * 5, height: 100 } });
  for (let first = 0; first < names.length; first += ON_A_SHEET) {
    const cells = names.slice(first, first + ON_A_SHEET).map((name) => {
      const picture = readFileSync(fileOf(name, width), 'base64');
      return `<div style="margin:3px">${name}<br><img width=${CELL_WIDTH} src="data:image/png;base64,${picture}"></div>`;
    });
    await page.setContent(
      `<body style="margin:0;display:flex;flex-wrap:wrap;font:16px sans-serif">${cells.join('')}`,
    );
    const path = `shots/sheet-${width}-${first / ON_A_SHEET + 1}.png`;
    await page.screenshot({ path, fullPage: true });
    console.log(path);
  }
  await page.close();
}

mkdirSync('shots', { recursive: true });
try {
  for (const size of SIZES.filter(({ width }) => !values.size || Number(values.size) === width)) {
    const { page, call, errors, names } = await openScreens(browser, url, size);
    await call('wear', Number(values.suit ?? PICNIC_SUIT));
    const isPhone = size === SIZES[0];
    if (isPhone) await page.evaluate((html) => document.body.insertAdjacentHTML('beforeend', html), NOTCH);
    const wanted = positionals.length > 0 ? positionals : names;
    for (const name of wanted) {
      const context = values.context && JSON.parse(values.context);
      await call('show', name, values.adverts, context).catch((error) => errors.push(String(error)));
      await call('draw', Number(values.wait ?? 0));
      await page.screenshot({ path: fileOf(name, size.width), timeout: 0 });
      const small = isPhone ? await call('smallButtons') : [];
      const remarks = [...errors.splice(0), ...(await call('coveredButtons')), ...small];
      console.log([fileOf(name, size.width), ...remarks].join('\n  '));
    }
    await page.close();
    if (wanted.length > 1) await saveSheets(wanted, size.width);
  }
} finally {
  await browser.close();
  await server.close();
}
