/** Draws all jointed figures, each clip at four moments: npm run figures:sheet -- [part of the names] */
import { mkdirSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { inStudio } from '../heroine/show/studio';
import { res } from '../interface/files';
import { namesIn } from '../namesIn';

const [wanted = ''] = process.argv.slice(2);
const folder = process.env.FIGURE_SHEETS ?? `${tmpdir()}/figure-sheets`;
mkdirSync(folder, { recursive: true });

const names = namesIn(`${res}spine`, '.json');
await inStudio<string[]>(
  async (draw) => {
    writeFileSync(`${folder}/figures.png`, await draw(names.filter((name) => name.includes(wanted))));
    console.log(`${folder}/figures.png`);
  },
  'figures/sheetPage.ts',
  true,
);
