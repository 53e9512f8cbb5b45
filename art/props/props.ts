/*
 * Gathers all props into one list while the module loads: monsters from a file each, merged with
 * what they share, then foods, things and notes from one file per kind. Reading is synchronous, so
 * a missing or malformed file already throws on import.
 */
import { readFileSync } from 'node:fs';
import { namesIn } from '../namesIn';
import type { Motion, PropData } from './make/kinds';
import type { Shapes } from './make/pieces';

const FOLDER = `${import.meta.dirname}/data/`;
const read = <T>(name: string): T => JSON.parse(readFileSync(`${FOLDER}${name}.json`, 'utf8')) as T;

interface Prop {
  id: string;
  /** Below res/model. */
  folder: string;
  data: PropData;
}

/** Shapes that several props share, by name. */
export const shapes = read<Shapes>('shapes');

/** What every monster has; its own file changes and adds. */
const common = read<Pick<Required<PropData>, 'bones' | 'motions' | 'size' | 'light' | 'detail'>>('monster');

/**
 * Scales the turns of each bone by its swing and leaves times, moves and sizes alone: with a swing
 * of 0.5, the key [0.2, 10, 0, -4] becomes [0.2, 5, 0, -2].
 */
function mapMotions(motions: Record<string, Motion>, swing: Record<string, number>): Record<string, Motion> {
  const scaled = ([channel, keys]: [string, number[][]]): [string, number[][]] => {
    const [bone, way] = channel.split('.');
    const share = way === 'turn' ? (swing[bone] ?? 1) : 1;
    return [channel, keys.map(([time, ...values]) => [time, ...values.map((value) => value * share)])];
  };
  return Object.fromEntries(
    Object.entries(motions).map(([name, motion]) => [
      name,
      { ...motion, tracks: Object.fromEntries(Object.entries(motion.tracks).map(scaled)) },
    ]),
  );
}

function monsters(): Prop[] {
  return namesIn(`${FOLDER}monsters`, '.json').map((id) => {
    const own = read<PropData>(`monsters/${id}`);
    // A motion of the monster's own replaces the common one of that name whole, and its swing
    // doesn't touch it. Size, light and detail come from the common file even if its own names
    // them.
    const data = {
      ...own,
      bones: { ...common.bones, ...own.bones },
      motions: { ...mapMotions(common.motions, own.swing ?? {}), ...own.motions },
      size: common.size,
      light: common.light,
      detail: common.detail,
    };
    return { id, folder: 'monster', data };
  });
}

const listed = (file: string, folder: string): Prop[] =>
  Object.entries(read<Record<string, PropData>>(file)).map(([id, data]) => ({ id, folder, data }));

export const props: Prop[] = [
  ...monsters(),
  ...listed('foods', 'food'),
  ...listed('things', 'prop'),
  ...listed('notes', 'note'),
];
