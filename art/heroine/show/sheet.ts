/**
 * Sheets to judge her by: every suit from four sides and in dances, every expression.
 * `npm run heroine:sheet` writes all of them, `npm run heroine:sheet -- 1003 faces` only those.
 * Close-ups from head to waist, hands down and up: `npm run heroine:sheet -- near`, or `1003-near` for one of them.
 * One part from all sides and in a dance: `npm run heroine:sheet -- 14001`.
 * Every part, worn with parts of other suits: `npm run heroine:sheet -- worn`, or `2-worn` for one sheet.
 */
import { mkdirSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import expressions from '../data/expressions.json' with { type: 'json' };
import { kindOf, modelId, partIds } from '../make/part';
import type { Order, View } from './page';
import { inStudio } from './studio';
import { BARE, suits } from './suits';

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

const dressed = (parts: string[]) => [...BARE, ...parts.map(modelId)];
const FIRST_CLOTHES = dressed(['11000', '12000', '13000']);
const RAISED = { clip: 'dance_4112-dance_4112', time: 3.25 };

/** As near as the camera comes when she eats or enters the dance hall. */
function nearSheet(models: string[]): Order {
  const views = [{ clip: 'idle-idle_01', time: 1 }, RAISED].flatMap((pose) =>
    [0, -50, 140].map((yaw): View => ({ models, ...pose, yaw, look: [0, 1.26, 0], tall: 0.8 })),
  );
  return { cell: [520, 640], columns: 3, views };
}

/** Where to look for a part of this kind, and how much to show. */
const PLACES: Record<string, Pick<View, 'look' | 'tall'>> = {
  hair: { look: [0, 1.22, 0], tall: 1.05 },
  dress: { look: [0, 0.66, 0], tall: 1.36 },
  shoes: { look: [0, 0.2, 0], tall: 0.5 },
  hat: { look: [0, 1.52, 0], tall: 0.9 },
  earrings: { look: [0, 1.36, 0], tall: 0.56 },
  necklace: { look: [0, 1.08, 0], tall: 0.6 },
  held: { look: [0, 1.24, 0], tall: 1.4 },
  back: { look: [0, 0.84, 0], tall: 1.84 },
};

/** A part with her first clothes. */
function partSheet(id: string): Order {
  const rest = ['11000', '12000', '13000'].filter((first) => first[1] !== id[1]);
  const shared = { models: dressed([...rest, id]), ...PLACES[kindOf(id)] };
  const standing = [0, -40, 90, 180, 140].map(
    (yaw): View => ({ ...shared, clip: 'idle-idle_01', time: 1, yaw }),
  );
  return { cell: [520, 560], columns: 3, views: [...standing, { ...shared, ...RAISED }] };
}

function faceSheet(): Order {
  const models = FIRST_CLOTHES;
  const views = Object.values(expressions).map(
    (face, i): View => ({ models, face, yaw: i % 2 ? -22 : 6, look: [0, 1.4, 0], tall: 0.46 }),
  );
  return { cell: [320, 320], columns: 6, views };
}

/** Outfits that together hold every part, mixed as a player would mix them. */
function mixedOutfits(): string[][] {
  const kinds = [...new Set(partIds().map(kindOf))].map((kind) =>
    partIds().filter((id) => kindOf(id) === kind),
  );
  return Array.from({ length: Math.max(...kinds.map((ids) => ids.length)) }, (_, i) =>
    dressed(kinds.map((ids) => ids[i % ids.length])),
  );
}

/** A row for each outfit: her head from near, then all of her from the front, from behind and in a dance. */
function wornSheet(outfits: string[][]): Order {
  const views = outfits.flatMap((models, i): View[] => [
    { models, clip: 'idle-idle_01', time: 1, yaw: -18, look: [0, 1.42, 0], tall: 1 },
    { models, clip: 'idle-idle_01', time: 1, ...WHOLE },
    { models, clip: 'idle-idle_01', time: 1, yaw: 125, ...WHOLE },
    { models, clip: `${DANCES[i + 2]}-${DANCES[i + 2]}`, time: 1.4, ...WHOLE },
  ]);
  return { cell: [440, 660], columns: 4, views };
}

const orders: Record<string, () => Order> = { faces: faceSheet };
const mixed = mixedOutfits();
for (let i = 0; i < mixed.length; i += 2)
  orders[`${i / 2 + 1}-worn`] = () => wornSheet(mixed.slice(i, i + 2));
const worn = Object.entries(suits()).map(([id, parts]): [string, string[]] => [id, dressed(parts)]);
for (const [id, models] of [['first', FIRST_CLOTHES] as const, ...worn]) {
  orders[id] = () => suitSheet(models);
  orders[`${id}-near`] = () => nearSheet(models);
}

for (const id of partIds()) orders[id] = () => partSheet(id);

const wanted = process.argv.slice(2);
const isMeant = (name: string, wish: string): boolean => name === wish || name.endsWith(`-${wish}`);
const names = Object.keys(orders);
const unknown = wanted.filter((wish) => !names.some((name) => isMeant(name, wish)));
if (unknown.length) throw new Error(`There is no sheet "${unknown.join('", "')}"`);
mkdirSync(FOLDER, { recursive: true });
await inStudio(async (draw) => {
  for (const name of names) {
    if (wanted.length && !wanted.some((wish) => isMeant(name, wish))) continue;
    writeFileSync(`${FOLDER}${name}.png`, await draw(orders[name]()));
    console.log(`${FOLDER}${name}.png`);
  }
});
