import type { Picture } from '../interface/picture';
import { type Figure, picturesOf } from './figure';
import { friends } from './friends';
import { things } from './things';

export const figures: Record<string, Figure> = { ...friends, ...things };

/** The pictures of all jointed figures, for the packer of the interface. */
export const loadFigureParts = async (): Promise<Picture[]> =>
  (await Promise.all(Object.entries(figures).map(([name, figure]) => picturesOf(name, figure)))).flat();
