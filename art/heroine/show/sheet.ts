/**
 * Sheets to judge her by: every suit from four sides and in dances, every expression.
 * `npm run heroine:sheet` writes all of them, `npm run heroine:sheet -- 1003 faces` only those.
 */
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { parseCsv } from '../../../dev/tables/csv';
import expressions from '../data/expressions.json' with { type: 'json' };
import { modelId } from '../make/part';
import type { Order, View } from './page';
import { inStudio } from './studio';

const FOLDER = `${process.env.HEROINE_SHEETS ?? `${tmpdir()}/heroine-sheets`}/`;
const BASE = ['zq_shenti', 'zq_lian'];
const DANCES = [
  'dance_4105',
  'dance_4112',
  'dance_4203',
  'dance_4208',
  'dance_4214',
  'dance_4304',
  'dance_4309',
  'dance_4314',
];

/** Part ids of every suit; what a suit lacks is filled up with the first clothes. */
function suits(): Record<string, string[]> {
  const [, heads, , ...rows] = parseCsv(
    readFileSync(new URL('../../../res/cfg/tables/suit_db.csv', import.meta.url), 'utf8'),
  );
  return Object.fromEntries(
    rows.map((row) => {
      const ids = (JSON.parse(row[heads.indexOf('partIds')]) as number[]).map(String);
      const first = ['11000', '12000', '13000'].filter((id) => !ids.some((other) => other[1] === id[1]));
      return [row[0], [...first, ...ids].map(modelId)];
    }),
  );
}

function suitSheet(parts: string[]): Order {
  const models = [...BASE, ...parts];
  const standing = [0, -60, 180, 60].map(
    (yaw): View => ({ models, clip: 'idle-idle_01', time: 1, yaw, tall: 2 }),
  );
  const dancing = DANCES.map(
    (name, i): View => ({ models, clip: `${name}-${name}`, time: 1.1 + i * 0.13, tall: 2.1 }),
  );
  return { cell: [330, 520], columns: 6, views: [...standing, ...dancing] };
}

function faceSheet(): Order {
  const models = [...BASE, 'fairy_001_toufa', 'fairy_001_yifu'];
  const views = Object.values(expressions).map(
    (face, i): View => ({ models, face, yaw: i % 2 ? -22 : 6, look: [0, 1.41, 0], tall: 0.38 }),
  );
  return { cell: [320, 320], columns: 6, views };
}

const orders: Record<string, () => Order> = { faces: faceSheet };
for (const [id, parts] of Object.entries(suits())) orders[id] = () => suitSheet(parts);

const wanted = process.argv.slice(2);
mkdirSync(FOLDER, { recursive: true });
await inStudio(async (draw) => {
  for (const [name, order] of Object.entries(orders)) {
    if (wanted.length && !wanted.includes(name)) continue;
    writeFileSync(`${FOLDER}${name}.png`, await draw(order()));
    console.log(`${FOLDER}${name}.png`);
  }
});
