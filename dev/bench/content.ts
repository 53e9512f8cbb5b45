/** What both pictures of the comparison show: pictures in rows, texts, some of it moving, and a heroine. */

export const WIDTH = 576;
export const HEIGHT = 1024;

const PICTURES = [11000, 11001, 11002, 11003, 11004, 11005, 11006, 11007, 11008, 11019];

export const pictures = PICTURES.map((id) => `ui/part/${id}.webp`);
export const models = ['zq_shenti', 'zq_lian', 'p11001', 'p12001', 'p15001', 'p16001', 'p17001'].map(
  (name) => `res/model/heroine/${name}`,
);
export const clip = 'res/clip/dance_4101-dance_4101';
export const camera = { x: 0, y: 0.8, z: 3, fieldOfView: 40 };

const COLUMNS = 15;
const CELL = WIDTH / COLUMNS;

/** The places of 270 pictures and 30 texts. */
export const places = Array.from({ length: 300 }, (_, i) => ({
  x: (i % COLUMNS) * CELL,
  y: Math.floor(i / COLUMNS) * 51,
  size: CELL - 4,
  isText: i % 10 === 9,
  moves: i % 15 === 3,
}));
export const textOf = (i: number): string => `+${i * 7}`;
export const MOVE = { by: 12, ms: 60_000 };

/** Draws one frame; `finish` waits until the graphics side has done it. */
export interface Picture {
  frame(): void;
  finish(): void;
}
