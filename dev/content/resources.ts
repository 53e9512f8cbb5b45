import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { type AtlasMap, pictureKey } from '../../engine/2d/atlasMap';
import { loader } from '../../engine/core/loader';
import { PROJECT } from '../tables/readTables';

export const readText = (path: string): string => readFileSync(join(PROJECT, path), 'utf8');
export const readJson = <T>(path: string): T => JSON.parse(readText(path));

let files: Set<string> | undefined;

/**
 * Whether the file that stands behind a path of the game exists, by the very same letters: Windows and macOS open it by
 * other capitals too, most web servers don't.
 */
export function fileExists(path: string): boolean {
  files ??= new Set(filesBelow('res', ''));
  return files.has(loader.resolve(path));
}

const atlasMap: AtlasMap = readJson('res/fileconfig.json');

/** Whether a picture lies in an atlas or in a file of its own. */
export function pictureExists(path: string): boolean {
  const frame = atlasMap.frames[pictureKey(path)];
  if (!frame) return fileExists(`res/${pictureKey(path)}`);
  return fileExists(frame.file ?? atlasMap.atlases[frame.atlas!].image);
}

/** All files below a folder whose names end so, as paths from the project's folder. */
export function filesBelow(folder: string, ending: string): string[] {
  if (!existsSync(join(PROJECT, folder))) return [];
  return readdirSync(join(PROJECT, folder), { recursive: true, encoding: 'utf8' })
    .filter((name) => name.endsWith(ending))
    .map((name) => `${folder}/${name.replaceAll('\\', '/')}`)
    .sort();
}
