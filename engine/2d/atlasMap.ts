import { loader } from '../core/loader';

/** Where a picture lies and how it stretches; sizes in stage units, x y w h in pixels of the atlas. */
export interface Frame {
  atlas?: string;
  /** A picture in a file of its own. */
  file?: string;
  x?: number;
  y?: number;
  w?: number;
  h?: number;
  width?: number;
  height?: number;
  /** Borders that keep their size: top, right, bottom, left. */
  slice?: [number, number, number, number];
  /** Directions in which the picture repeats. */
  tile?: 'x' | 'y' | 'xy';
}

export interface AtlasMap {
  atlases: Record<string, { image: string; scale: number }>;
  frames: Record<string, Frame>;
}

let map: AtlasMap = { atlases: {}, frames: {} };

export function useAtlasMap(newMap: AtlasMap): void {
  map = newMap;
}

/** Reads the map of all pictures; without it every picture is looked for as a file. */
export function loadAtlasMap(path: string, done: () => void): void {
  loader.load<AtlasMap>(path, 'json', (json) => {
    if (json?.frames && json.atlases) map = json;
    else console.warn(`atlas map ${path} is missing or damaged: pictures are loaded one by one`);
    done();
  });
}

/** A picture's key is its path below res/. */
export const pictureKey = (path: string): string => path.replace(/^\/?res\//, '');

export const frameOf = (key: string): Frame | null => map.frames[key] ?? null;
export const atlasOf = (name: string): { image: string; scale: number } | null => map.atlases[name] ?? null;

/** Whether an atlas holds pictures with borders that are stretched. */
export const atlasStretches = (name: string): boolean =>
  Object.values(map.frames).some(({ atlas, slice }) => atlas === name && slice !== undefined);
