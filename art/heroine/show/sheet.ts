/**
 * Sheets to judge her by: every suit from four sides and in dances, every expression.
 * `npm run heroine:sheet` writes all of them, `npm run heroine:sheet -- 1003 faces` only those.
 * Close-ups from head to waist, hands down and up: `npm run heroine:sheet -- near`, or `1003-near` for one of them.
 */
import { mkdirSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import expressions from '../data/expressions.json' with { type: 'json' };
import { modelId } from '../make/part';
import type { Order, View } from './page';
import { inStudio } from './studio';
import { suits } from './suits';

const FOLDER = `${process.env.HEROINE_SHEETS ?? `${tmpdir()}/heroine-sheets`}/`;
/** Room for the tallest hat. */
const WHOLE = { look: [0, 0.98, 0], tall: 2.08 };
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

function suitSheet(models: string[]): Order {
  const standing = [0, -60, 180, 60].map(
    (yaw): View => ({ models, clip: 'idle-idle_01', time: 1, yaw, ...WHOLE }),
  );
  const dancing = DANCES.map(
    (name, i): View => ({ models, clip: `${name}-${name}`, time: 1.1 + i * 0.13, ...WHOLE }),
  );
  return { cell: [380, 440], columns: 4, views: [...standing, ...dancing] };
}

const FIRST_CLOTHES = ['zq_shenti', 'zq_lian', ...['11000', '12000', '13000'].map(modelId)];
const RAISED = { clip: 'dance_4112-dance_4112', time: 3.25 };

/** As near as the camera comes when she eats or enters the dance hall. */
function nearSheet(models: string[]): Order {
  const views = [{ clip: 'idle-idle_01', time: 1 }, RAISED].flatMap((pose) =>
    [0, -50, 140].map((yaw): View => ({ models, ...pose, yaw, look: [0, 1.26, 0], tall: 0.8 })),
  );
  return { cell: [520, 640], columns: 3, views };
}

function faceSheet(): Order {
  const models = FIRST_CLOTHES;
  const views = Object.values(expressions).map(
    (face, i): View => ({ models, face, yaw: i % 2 ? -22 : 6, look: [0, 1.4, 0], tall: 0.46 }),
  );
  return { cell: [320, 320], columns: 6, views };
}

const orders: Record<string, () => Order> = { faces: faceSheet };
for (const [id, models] of Object.entries({ first: FIRST_CLOTHES, ...suits() })) {
  orders[id] = () => suitSheet(models);
  orders[`${id}-near`] = () => nearSheet(models);
}

const wanted = process.argv.slice(2);
mkdirSync(FOLDER, { recursive: true });
await inStudio(async (draw) => {
  for (const [name, order] of Object.entries(orders)) {
    if (!wanted.some((wish) => name === wish || name.endsWith(`-${wish}`)) && wanted.length) continue;
    writeFileSync(`${FOLDER}${name}.png`, await draw(order()));
    console.log(`${FOLDER}${name}.png`);
  }
});
