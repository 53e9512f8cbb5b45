/** A tile of an overlapping layout; `sortTiles` notes its place in the input in `_id`. */
export interface Tile {
  x: number;
  y: number;
  right: number;
  top: number;
  _id?: number;
}

const covers = (b: Tile, a: Tile) => b.right > a.x && b.top > a.y;

/** The tiles in drawing order: those that others cover come first. */
export function sortTiles<T extends Tile>(tiles: readonly T[]): T[] {
  const sorted: T[] = [];
  /** Place in `sorted` by `_id`. */
  const places = new Map<number, number>();
  const place = (tile: T) => places.get(tile._id!);
  const append = (tile: T) => {
    if (place(tile) !== undefined) return;
    places.set(tile._id!, sorted.length);
    sorted.push(tile);
  };
  tiles.forEach((tile, index) => {
    tile._id = index;
  });
  for (const a of tiles) {
    for (const b of tiles) {
      if (a === b || !covers(b, a)) continue;
      append(a);
      append(b);
      const from = place(a)!;
      const to = place(b)!;
      if (to >= from) continue;
      sorted.splice(from, 1);
      sorted.splice(to, 0, a);
      for (let i = to; i <= from; i++) places.set(sorted[i]._id!, i);
    }
  }
  for (const tile of tiles) append(tile);
  return sorted;
}

/** The same order by plain searching. */
export function _origin_sortTiles<T extends Tile>(tiles: readonly T[]): T[] {
  const sorted: T[] = [];
  const append = (tile: T) => {
    if (!sorted.includes(tile)) sorted.push(tile);
  };
  for (const a of tiles) {
    for (const b of tiles) {
      if (a === b || !covers(b, a)) continue;
      append(a);
      append(b);
      const to = sorted.indexOf(b);
      const from = sorted.indexOf(a);
      if (to < from) sorted.splice(to, 0, ...sorted.splice(from, 1));
    }
  }
  for (const tile of tiles) append(tile);
  return sorted;
}
