import { paint } from './palette';

export type Point = [x: number, y: number];
/** Points of a line, as a list or written as 'x y, x y, x y'. */
export type Line = Point[] | string;
type Attributes = Record<string, string | number>;
/** Colours from light to dark: where the light falls, the thing's own colour, and its shaded foot. */
export type Tones = [light: string, own: string, dark: string];

const pointsOf = (line: Line): Point[] =>
  typeof line === 'string'
    ? line.split(',').map((point) => point.trim().split(' ').map(Number) as Point)
    : line;

/** A smooth line through all points, closed unless told otherwise: silhouettes are written as a few points. */
export function smooth(line: Line, closed = true): string {
  const points = pointsOf(line);
  const at = (index: number): Point =>
    closed
      ? points[(index + points.length) % points.length]
      : points[Math.min(Math.max(index, 0), points.length - 1)];
  const show = (value: number) => value.toFixed(1);
  const parts = [`M${show(points[0][0])} ${show(points[0][1])}`];
  for (let i = 0; i < points.length - (closed ? 0 : 1); i++) {
    const [before, from, to, after] = [at(i - 1), at(i), at(i + 1), at(i + 2)];
    const first = [from[0] + (to[0] - before[0]) / 6, from[1] + (to[1] - before[1]) / 6];
    const second = [to[0] - (after[0] - from[0]) / 6, to[1] - (after[1] - from[1]) / 6];
    parts.push(`C${[...first, ...second, ...to].map(show).join(' ')}`);
  }
  return parts.join('') + (closed ? 'Z' : '');
}

/** A lock of hair, a leaf, a tail: a shape along a line, thickest where `widest` says, pointed at its end. */
export function strand(path: Line, width: number, widest = 0.35): string {
  const line = pointsOf(path);
  const left: Point[] = [];
  const right: Point[] = [];
  const last = line.length - 1;
  line.forEach(([x, y], index) => {
    const [fromX, fromY] = line[Math.max(0, index - 1)];
    const [toX, toY] = line[Math.min(last, index + 1)];
    const length = Math.hypot(toX - fromX, toY - fromY) || 1;
    const t = index / last;
    const swell =
      t < widest
        ? 0.7 + 0.3 * Math.sin((t / widest) * (Math.PI / 2))
        : Math.cos(((t - widest) / (1 - widest)) * (Math.PI / 2)) ** 0.7;
    const reach = (width / 2) * swell;
    left.push([x - ((toY - fromY) / length) * reach, y + ((toX - fromX) / length) * reach]);
    right.push([x + ((toY - fromY) / length) * reach, y - ((toX - fromX) / length) * reach]);
  });
  return smooth([...left, ...right.slice(0, last).reverse()]);
}

export function oval(x: number, y: number, rx: number, ry = rx): string {
  return `M${x - rx} ${y}a${rx} ${ry} 0 1 0 ${2 * rx} 0a${rx} ${ry} 0 1 0 ${-2 * rx} 0Z`;
}

const write = (attributes: Attributes) =>
  Object.entries(attributes)
    .map(([name, value]) => ` ${name}="${value}"`)
    .join('');

/** Names of fills and masks: never twice the same, because drawings are put into one another. */
let ids = 0;

/** A drawing that grows shape by shape, from the back to the front. */
export class Sketch {
  protected readonly defs: string[] = [];
  private body: string[] = [];
  private readonly ground: string[] = [];

  constructor(
    readonly width: number,
    readonly height: number,
  ) {}

  add(markup: string): void {
    this.body.push(markup);
  }

  /** A fill that changes from top to bottom, or at an angle in degrees. */
  fade(colours: string[], angle = 90): string {
    const turn = (angle * Math.PI) / 180;
    const [x, y] = [Math.cos(turn) / 2, Math.sin(turn) / 2];
    return this.define('linearGradient', { x1: 0.5 - x, y1: 0.5 - y, x2: 0.5 + x, y2: 0.5 + y }, colours);
  }

  /** A fill that changes from a bright spot outwards. */
  round(colours: string[], x = 0.4, y = 0.3, r = 0.75): string {
    return this.define('radialGradient', { cx: x, cy: y, r }, colours);
  }

  /** A fill from one height to another, wherever the shape lies. */
  fadeBetween(top: number, foot: number, colours: string[]): string {
    return this.define(
      'linearGradient',
      { gradientUnits: 'userSpaceOnUse', x1: 0, y1: top, x2: 0, y2: foot },
      colours,
    );
  }

  private define(kind: string, attributes: Attributes, colours: string[]): string {
    const id = `g${++ids}`;
    const stops = colours.map((colour, index) => {
      const [shade, opacity = '1'] = colour.split('/');
      return `<stop offset="${(index / (colours.length - 1)).toFixed(2)}" stop-color="${shade}" stop-opacity="${opacity}"/>`;
    });
    this.defs.push(`<${kind} id="${id}"${write(attributes)}>${stops.join('')}</${kind}>`);
    return `url(#${id})`;
  }

  fill(path: string, fill: string, attributes: Attributes = {}): void {
    this.add(`<path d="${path}" fill="${fill}"${write(attributes)}/>`);
  }

  line(path: string, colour: string, width: number, attributes: Attributes = {}): void {
    this.add(
      `<path d="${path}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"${write(attributes)}/>`,
    );
  }

  /** Everything drawn by `draw` shows only inside the path. */
  inside(path: string, draw: () => void): void {
    const id = `c${++ids}`;
    this.defs.push(`<clipPath id="${id}"><path d="${path}"/></clipPath>`);
    this.group({ 'clip-path': `url(#${id})` }, draw);
  }

  group(attributes: Attributes, draw: () => void): void {
    this.add(`<g${write(attributes)}>`);
    draw();
    this.add('</g>');
  }

  /** A soft round body: lit from the upper left, its dark lip showing at the lower right like a sweet's. */
  solid(path: string, [light, own, dark]: Tones, lip = 10): void {
    this.fill(path, dark);
    this.inside(path, () => {
      this.fill(path, this.round([light, own, own]), { transform: `translate(${-lip * 0.5} ${-lip})` });
    });
  }

  /** A blurred touch of light or shade. */
  glow(x: number, y: number, rx: number, ry: number, colour: string, opacity = 1): void {
    this.fill(
      oval(x, y, rx, ry),
      this.round([`${colour}/${opacity}`, `${colour}/${opacity * 0.6}`, `${colour}/0`], 0.5, 0.5, 0.5),
    );
  }

  /** Names what is drawn from here on, for jointed figures. In a picture it changes nothing. */
  part(_name: string): void {}

  /** Light and shade on what lies behind the figure: they get no rim. */
  behind(draw: () => void): void {
    const figure = this.body;
    this.body = this.ground;
    draw();
    this.body = figure;
  }

  toString(layers: 'all' | 'figure' | 'ground' = 'all'): string {
    const { width, height } = this;
    const shown = [...(layers === 'figure' ? [] : this.ground), ...(layers === 'ground' ? [] : this.body)];
    return paint(
      `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}"><defs>${this.defs.join('')}</defs>${shown.join('')}</svg>`,
    );
  }
}
