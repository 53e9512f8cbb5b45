/** Draws props as sheets of pictures: npm run props:sheet -- [part of the names] */
import { mkdirSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { inStudio } from '../../heroine/show/studio';
import { props } from '../props';
import type { PropOrder, PropView } from './page';

const wanted = process.argv[2] ?? '';
const folder = process.env.PROP_SHEETS ?? `${tmpdir()}/prop-sheets`;
mkdirSync(folder, { recursive: true });

/** Moments that show what a monster feels; the last as the spell reaches it, with the sun behind its shoulder. */
const MOODS: [clip: string, time: number, yaw?: number, hit?: boolean][] = [
  ['idle', 0],
  ['idle', 0, 50],
  ['tiaoxin', 1.3],
  ['mon01-hit', 0.4],
  ['lose', 0.45],
  ['win', 0.6],
  ['mon01-hit', 0, 0, true],
];

/**
 * One view for each prop of a kind whose id contains the wanted part, but a whole series of moods
 * for each monster.
 */
function viewsOf(kind: string): PropView[] {
  return props
    .filter(({ id, folder: own }) => own === kind && id.includes(wanted))
    .flatMap(({ id, folder: own, data }): PropView[] => {
      const model = `${own}/${id}`;
      if (kind === 'monster')
        return MOODS.map(([clip, time, yaw, hit]) => ({
          ...{ model, clip, time, yaw, look: 0.7, tall: 2 },
          ...(hit ? { sun: [0.89, 0.09, -0.45] } : {}),
        }));
      const [look, tall] = kind === 'food' ? [0.05, 0.24] : kind === 'note' ? [0, 1.5] : [0.25, 0.9];
      // Notes are drawn flat from the front and without light; other props only if their data asks
      // for full light.
      const plain = data.light === 'full' || kind === 'note';
      return [{ model, look, tall, plain, tilt: kind === 'note' ? 0 : 25, yaw: kind === 'note' ? 0 : 20 }];
    });
}

await inStudio<PropOrder>(async (draw) => {
  for (const kind of ['monster', 'food', 'prop', 'note']) {
    const views = viewsOf(kind);
    // A kind without a match gets no sheet, and one from an earlier run stays as it is.
    if (!views.length) continue;
    const monsters = kind === 'monster';
    const order: PropOrder = {
      cell: [monsters ? 250 : 220, 220],
      columns: monsters ? MOODS.length : 6,
      views,
    };
    writeFileSync(`${folder}/${kind}.png`, await draw(order));
    console.log(`${folder}/${kind}.png`);
  }
}, 'props/show/page.ts');
