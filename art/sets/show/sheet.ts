/** Draws sets as sheets of pictures: npm run sets:sheet -- [hub|show|hall|room|fight] [folder of the project] */
import { mkdirSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { inStudio } from '../../heroine/show/studio';
import type { SetOrder } from './page';
import { views } from './views';

const [wanted = '', folder = 'res'] = process.argv.slice(2);
/**
 * The environment variable SET_SHEETS moves the pictures out of the system's temporary folder.
 */
const target = process.env.SET_SHEETS ?? `${tmpdir()}/set-sheets`;
mkdirSync(target, { recursive: true });

await inStudio<SetOrder>(async (draw) => {
  for (const [name, list] of Object.entries(views)) {
    // Part of a name is enough: ro picks only room, h picks hub, show, hall and fight, and without
    // an argument every place is drawn.
    if (!name.includes(wanted)) continue;
    writeFileSync(
      `${target}/${name}.png`,
      await draw({ folder: `/${folder}`, cell: [432, 768], columns: list.length, views: list }),
    );
    console.log(`${target}/${name}.png`);
  }
}, 'sets/show/page.ts');
