import { oval, type Point, type Sketch } from '../sketch';

/** A four-pointed glint. */
export function spark(sketch: Sketch, x: number, y: number, size: number, colour = '#FFFFFF'): void {
  const waist = size * 0.16;
  sketch.fill(
    `M0 ${-size}Q${waist} ${-waist} ${size} 0Q${waist} ${waist} 0 ${size}Q${-waist} ${waist} ${-size} 0Q${-waist} ${-waist} 0 ${-size}Z`,
    colour,
    { transform: `translate(${x} ${y})` },
  );
}

/** A plump five-pointed star. */
export function star(sketch: Sketch, x: number, y: number, size: number, colour: string): void {
  const corners = Array.from({ length: 10 }, (_, corner) => {
    const [turn, reach] = [(corner * Math.PI) / 5, corner % 2 ? size * 0.5 : size];
    return `${(x + reach * Math.sin(turn)).toFixed(1)} ${(y - reach * Math.cos(turn)).toFixed(1)}`;
  });
  sketch.fill(`M${corners.join('L')}Z`, colour, {
    stroke: colour,
    'stroke-width': size * 0.3,
    'stroke-linejoin': 'round',
  });
}

/** The cone of a lamp, from the lamp to a pool of light that is twice `reach` wide. */
export function beam(
  sketch: Sketch,
  from: Point,
  to: Point,
  reach: number,
  colour: string,
  opacity = 0.5,
): void {
  sketch.fill(
    `M${from[0] - reach * 0.08} ${from[1]}h${reach * 0.16}L${to[0] + reach} ${to[1]}h${-2 * reach}Z`,
    sketch.fade([`${colour}/${opacity}`, `${colour}/${opacity * 0.55}`, `${colour}/0`]),
  );
}

/** A round platform with a scalloped hem; the point is the middle of its top. */
export function dais(
  sketch: Sketch,
  [x, y]: Point,
  rx: number,
  ry: number,
  side: string,
  top: string[],
): void {
  const height = rx * 0.16;
  sketch.fill(oval(x, y + height + 6, rx * 1.07, ry * 1.12), '{ink}', { opacity: 0.16 });
  sketch.fill(`M${x - rx} ${y}v${height}a${rx} ${ry} 0 0 0 ${2 * rx} 0v${-height}Z`, side);
  for (let scallop = 0; scallop < 15; scallop++) {
    const turn = Math.acos(1 - (2 * scallop + 1) / 15);
    const size = rx / 14;
    sketch.fill(oval(x - rx * Math.cos(turn), y + 4 + ry * Math.sin(turn), size, size * 0.9), '#FFFFFF');
  }
  sketch.fill(oval(x, y, rx + 3, ry + 2), '#FFFFFF');
  sketch.fill(oval(x, y - 1, rx - 9, ry - 5), sketch.fade(top));
  sketch.line(oval(x, y - 1, rx * 0.76, ry * 0.7), '#FFFFFF', 4, { opacity: 0.8 });
}

/** A lit bulb. */
export function bulb(sketch: Sketch, x: number, y: number, size: number): void {
  sketch.glow(x, y, size * 3, size * 3, '#FFE9A0', 0.7);
  sketch.fill(oval(x, y, size), '#FFFDF0');
}

/** The outline of a doorway with a round top; the point is the middle of its curve. */
export const archway = ([x, y]: Point, reach: number, foot: number): string =>
  `M${x - reach} ${foot}V${y}a${reach} ${reach} 0 0 1 ${2 * reach} 0V${foot}`;

/** Points at even steps along the round top of such a doorway and `down` steps down its sides. */
export function alongArch([x, y]: Point, reach: number, steps: number, down: number): Point[] {
  const gap = (Math.PI * reach) / steps;
  return Array.from({ length: steps + 1 + 2 * down }, (_, index): Point => {
    const step = index - down;
    if (step < 0) return [x - reach, y - step * gap];
    if (step > steps) return [x + reach, y + (step - steps) * gap];
    return [x - reach * Math.cos((step / steps) * Math.PI), y - reach * Math.sin((step / steps) * Math.PI)];
  });
}
