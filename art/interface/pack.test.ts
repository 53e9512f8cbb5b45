/*
 * Tries pack() on sheets 256 wide, with many generated boxes for the general rules and a fixed
 * pair for the box that cannot fit.
 */
import { expect, test } from 'vitest';
import { chance } from './chance';
import { pack } from './pack';

test('boxes lie inside the sheet, none on another, and what finds no room is told', () => {
  const next = chance(5);
  for (let round = 0; round < 20; round++) {
    const boxes = Array.from({ length: 60 }, () => ({
      width: 4 + Math.floor(next() * 90),
      height: 4 + Math.floor(next() * 90),
    }));
    const limit = 300;
    const { places, height } = pack(boxes, 256, limit);
    const placed = boxes.flatMap((box, index) => (places[index] ? [{ ...box, ...places[index] }] : []));
    // Without this floor the checks below would pass on an empty result.
    expect(placed.length).toBeGreaterThan(15);
    for (const [index, a] of placed.entries()) {
      expect(a.x + a.width <= 256 && a.y + a.height <= height && height <= limit).toBe(true);
      for (const b of placed.slice(index + 1)) {
        // One clear axis is enough, and shared edges count as apart: a box may start at x 10 where
        // another ends.
        const apart =
          a.x + a.width <= b.x || b.x + b.width <= a.x || a.y + a.height <= b.y || b.y + b.height <= a.y;
        expect(apart).toBe(true);
      }
    }
  }
});

test('a box that is larger than the sheet has no place', () => {
  const { places } = pack(
    [
      { width: 300, height: 10 },
      { width: 10, height: 10 },
    ],
    256,
    256,
  );
  // Places keep the order of the input, and the refused box takes no space from the next.
  expect(places).toEqual([undefined, { x: 0, y: 0 }]);
});
