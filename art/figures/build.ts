/**
 * Writes the jointed figures, res/spine: npm run figures. Their pictures are packed by npm run interface, which runs
 * this first: joints made for an older picture would set its parts beside one another.
 */
import { skeletonFault } from '../../engine/2d/skeletonFile';
import { writeRes } from '../interface/files';
import { curtain } from './curtain';
import { fileOf } from './figure';
import { figures } from './figures';

const files = { ui_qieping: curtain };
for (const [name, figure] of Object.entries(figures))
  Object.assign(files, { [name]: await fileOf(name, figure) });
for (const [name, file] of Object.entries(files)) {
  const fault = skeletonFault(file);
  if (fault) throw new Error(`${name}: ${fault}`);
  writeRes(`spine/${name}.json`, `${JSON.stringify(file)}\n`);
}
console.log(`${Object.keys(files).length} figures`);
