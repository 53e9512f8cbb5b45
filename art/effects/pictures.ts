/** The pictures of the particles, drawn into one sheet. White ones take the colour that an effect gives them. */
import sharp from 'sharp';
import { drawSvg } from '../interface/picture';
import { oval, type Point, Sketch, smooth, strand } from '../interface/sketch';

const TILE = 128;
export const COLUMNS = 8;
/** Nothing reaches the tile's edge, where the neighbour would shine in. */
const MIDDLE = TILE / 2;

type Draw = (sketch: Sketch) => void;

const around = (count: number, radius: (index: number) => number, turn = -90): Point[] =>
  Array.from({ length: count }, (_, index) => {
    const angle = ((index * 360) / count + turn) * (Math.PI / 180);
    return [MIDDLE + radius(index) * Math.cos(angle), MIDDLE + radius(index) * Math.sin(angle)];
  });
const straight = (points: Point[]): string => `M${points.map((point) => point.join(' ')).join('L')}Z`;

/** White with a darker lip below: in any colour it looks like a sweet. */
const sweet = (sketch: Sketch, path: string, lip = 5): void => {
  sketch.fill(path, '#CFC6CE', { stroke: '#CFC6CE', 'stroke-width': 6, 'stroke-linejoin': 'round' });
  sketch.inside(path, () => {
    sketch.fill(path, '#FFFFFF', { transform: `translate(${-lip * 0.4} ${-lip})` });
  });
};

/** Light that fades from `colours[0]` in the middle to the last at the rim; "/0.5" is half transparent. */
const light = (sketch: Sketch, stops: string[], radius = 60): void =>
  sketch.fill(oval(MIDDLE, MIDDLE, radius), sketch.round(stops, 0.5, 0.5, 0.5));

const white = (...shares: number[]): string[] => shares.map((share) => `#FFFFFF/${share}`);

const HEART = 'M64 108C14 74 16 26 42 26C54 26 62 34 64 44C66 34 74 26 86 26C112 26 114 74 64 108Z';
const NOTE_HEAD = (x: number, y: number) =>
  `<ellipse cx="${x}" cy="${y}" rx="19" ry="14.5" transform="rotate(-20 ${x} ${y})"/>`;

/** Gives strokes and shapes together a lip, by drawing them twice. */
const twice = (sketch: Sketch, markup: string): void => {
  sketch.group({ fill: '#CFC6CE', stroke: '#CFC6CE', transform: 'translate(1.5 4)' }, () =>
    sketch.add(markup),
  );
  sketch.group({ fill: '#FFFFFF', stroke: '#FFFFFF' }, () => sketch.add(markup));
};

const drawings = {
  dot: (s) => light(s, white(1, 0.72, 0.42, 0.19, 0.05, 0)),
  /** A round glow that leaves its middle free, where the thing itself is. */
  halo: (s) => light(s, white(0, 0, 0.06, 0.28, 0.64, 0.76, 0.42, 0.14, 0)),
  ring: (s) => s.line(oval(MIDDLE, MIDDLE, 54), '#FFFFFF', 7),
  /** A ring that fades inward, as of a drop in water. */
  wave: (s) => light(s, white(0, 0, 0, 0, 0.04, 0.12, 0.28, 0.6, 1, 0)),
  spark: (s) => {
    light(s, white(0.55, 0.12, 0), 34);
    const long = around(4, () => 60);
    const waist = around(4, () => 9, -45);
    const path = long.map(
      (point, i) => `${i ? '' : `M${point.join(' ')}`}Q${waist[i].join(' ')} ${long[(i + 1) % 4].join(' ')}`,
    );
    s.fill(`${path.join('')}Z`, '#FFFFFF');
  },
  star: (s) => sweet(s, straight(around(10, (i) => (i % 2 ? 27 : 52)))),
  heart: (s) => sweet(s, HEART),
  petal: (s) => {
    const shape = 'M64 116C26 92 22 48 44 20C52 12 58 18 64 28C70 18 76 12 84 20C106 48 102 92 64 116Z';
    s.fill(shape, s.fadeBetween(12, 116, ['#FFFFFF', '#FFFFFF', '#D9C4D2']));
    s.line('M64 104Q60 76 64 52', '#E6D4DF', 4);
  },
  note: (s) =>
    twice(
      s,
      `${NOTE_HEAD(46, 94)}<path d="M61 90V24Q66 46 88 50Q96 60 88 74" fill="none" stroke-width="9" stroke-linecap="round" stroke-linejoin="round"/>`,
    ),
  notes: (s) =>
    twice(
      s,
      `${NOTE_HEAD(32, 98)}${NOTE_HEAD(86, 88)}<path d="M47 94V34L101 24V84M47 46L101 36" fill="none" stroke-width="9" stroke-linecap="round" stroke-linejoin="round"/>`,
    ),
  bubble: (s) => {
    light(s, white(0.1, 0.1, 0.14, 0.3, 0.95, 0.9), 52);
    s.fill(oval(44, 42, 14, 9), '#FFFFFF', { transform: 'rotate(-40 44 42)' });
    s.fill(oval(84, 88, 6, 4), '#FFFFFF', { transform: 'rotate(-40 84 88)', opacity: 0.8 });
  },
  snow: (s) => {
    for (let arm = 0; arm < 6; arm++)
      s.group({ transform: `rotate(${arm * 60} 64 64)` }, () =>
        s.line('M64 64V14M50 24L64 37L78 24M54 44L64 53L74 44', '#FFFFFF', 7),
      );
  },
  feather: (s) => {
    s.fill(
      strand('98 16, 82 34, 62 60, 44 86, 30 112', 46, 0.45),
      s.fade(['#FFFFFF', '#FFFFFF', '#DCD2E4'], 60),
    );
    s.line(smooth('92 24, 66 60, 26 118', false), '#C9BCD6', 4);
    s.line('M78 62L62 66M64 86L50 88M66 34L70 46', '#CFC3DA', 3.5);
  },
  /** Upright, bright below. */
  beam: (s) => {
    s.fill('M46 122L22 6H106L82 122Z', s.fadeBetween(6, 122, white(0, 0.35, 0.75, 0)));
    s.fill('M56 122L46 6H82L72 122Z', s.fadeBetween(6, 122, white(0, 0.3, 0.7, 0)));
  },
  /** Rays around a free middle. */
  rays: (s) => {
    const id = s.round(white(0, 0, 0, 0.5, 0.85, 0.5, 0.2, 0), 0.5, 0.5, 0.5);
    const blades = Array.from({ length: 10 }, (_, i) => {
      const [left, right] = [i * 36 - (i % 2 ? 6 : 9), i * 36 + (i % 2 ? 6 : 9)].map(
        (angle) => (angle * Math.PI) / 180,
      );
      return `M64 64L${64 + 62 * Math.cos(left)} ${64 + 62 * Math.sin(left)}L${64 + 62 * Math.cos(right)} ${64 + 62 * Math.sin(right)}Z`;
    });
    s.fill(blades.join(''), id);
  },
  /** Bright rays from the middle, for one moment. */
  flash: (s) => {
    light(s, white(1, 0.5, 0.2, 0), 40);
    s.fill(
      straight(around(16, (i) => (i % 2 ? 12 : i % 4 ? 44 : 61))),
      s.round(white(1, 1, 0.7, 0.15), 0.5, 0.5, 0.5),
    );
  },
  streamer: (s) => {
    s.line(smooth('40 14, 84 32, 40 54, 86 76, 44 98, 78 116', false), '#D3C6D2', 15);
    s.line(smooth('38 12, 82 30, 38 51, 84 73, 42 95, 76 112', false), '#FFFFFF', 13);
  },
  puff: (s) => {
    for (const [x, y, r] of [
      [46, 70, 28],
      [80, 74, 27],
      [64, 50, 30],
      [64, 74, 30],
    ] as const)
      s.fill(oval(x, y, r), s.round(white(0.95, 0.9, 0.7, 0), 0.5, 0.5, 0.5));
  },
  flame: (s) => {
    const shape =
      'M66 12C74 36 100 52 98 84C96 108 80 118 64 118C46 118 32 106 31 86C30 68 44 60 46 42C54 48 58 54 58 60C66 48 68 30 66 12Z';
    s.fill(shape, s.fadeBetween(12, 118, white(0.5, 0.9, 1, 0.85)));
  },
  /** Points to the left: particles that fly show their left side in front. */
  arrow: (s) => {
    const path = 'M82 22L40 64L82 106';
    s.line(path, '#FFFFFF', 36);
    s.line(path, '{honey.lip}', 25, { transform: 'translate(0 2)' });
    s.line(path, '{honey.body}', 20, { transform: 'translate(-1 -1)' });
    s.line('M78 24L44 58', '{honey.light}', 7);
  },
  coin: (s) => {
    s.fill(oval(64, 64, 54), '#FFFFFF');
    s.solid(oval(64, 64, 47), ['{honey.light}', '{honey.body}', '{honey.lip}'], 7);
    s.line(oval(63, 61, 32), '#FFF3BE', 5);
    s.fill(straight(around(10, (i) => (i % 2 ? 9 : 19))), '#FFF9DC');
  },
  goldStar: (s) => {
    const path = straight(around(10, (i) => (i % 2 ? 25 : 47)));
    s.fill(path, '#FFFFFF', { stroke: '#FFFFFF', 'stroke-width': 18, 'stroke-linejoin': 'round' });
    s.fill(path, '{honey.lip}', { stroke: '{honey.lip}', 'stroke-width': 7, 'stroke-linejoin': 'round' });
    s.fill(path, s.fadeBetween(14, 106, ['#FFF0A8', '{honey.light}', '{honey.body}']), {
      transform: 'translate(-1 -3)',
    });
  },
  blossom: (s) => {
    for (let petal = 0; petal < 5; petal++)
      s.group({ transform: `rotate(${petal * 72} 64 64)` }, () =>
        s.fill(
          'M64 64C36 48 40 16 54 12Q60 10 64 19Q68 10 74 12C88 16 92 48 64 64Z',
          s.fadeBetween(10, 64, ['#FFFFFF', '#FFD3E2', '{rose.body}']),
        ),
      );
    s.fill(oval(64, 64, 8), '{honey.light}');
  },
  /** A gloved hand; its fingertip lies at the upper left. */
  hand: (s) => {
    const parts = (colour: string, more: number): void => {
      s.line('M26 24L62 68', colour, 22 + more);
      s.line('M64 60L72 74M80 56L88 70M96 62L100 74', colour, 20 + more);
      s.line('M40 84L58 92', colour, 18 + more);
      s.fill(oval(80, 86, 29 + more / 2, 25 + more / 2), colour);
    };
    parts('{rose.lip}', 12);
    parts('#FFFFFF', 0);
    s.fill(smooth('54 96, 80 104, 108 88, 100 104, 80 111, 62 106'), '#FFD3E2');
    s.line('M69 58L76 71M86 56L92 69', '{rose.light}', 4.5);
  },
  wand: (s) => {
    s.line('M56 58L112 114', '#FFFFFF', 16);
    s.line('M56 58L112 114', '{lilac.lip}', 9);
    s.line('M58 56L110 108', '{lilac.light}', 3.5);
    s.group({ transform: 'translate(-4 -4) scale(.74)' }, () => drawings.goldStar(s));
  },
  /** A piece of a golden egg. */
  shell: (s) => {
    const piece = 'M24 40L46 52L62 28L80 50L104 36Q110 92 66 104Q20 94 24 40Z';
    s.fill(piece, '#FFFFFF', { stroke: '#FFFFFF', 'stroke-width': 10, 'stroke-linejoin': 'round' });
    s.solid(piece, ['#FFF0A8', '{honey.body}', '{honey.lip}'], 8);
  },
  bow: (s) => {
    for (const side of [-1, 1])
      s.group({ transform: `translate(64 64) scale(${side} 1)` }, () =>
        sweet(s, 'M4 0C16 -34 50 -40 54 -24V24C50 40 16 34 4 0Z'),
      );
    sweet(s, oval(64, 64, 11, 14), 3);
  },
  pearl: (s) => {
    sweet(s, oval(64, 64, 50), 8);
  },
  paper: (s) => sweet(s, 'M34 26L100 40L92 100L28 86Z', 6),
} satisfies Record<string, Draw>;

export type PictureName = keyof typeof drawings;
const names = Object.keys(drawings) as PictureName[];
export const tileOf = (name: PictureName): number => names.indexOf(name);
export const ROWS = Math.ceil(names.length / COLUMNS);

export async function drawSheet(): Promise<Buffer> {
  const tiles = await Promise.all(
    names.map(async (name, index) => {
      const sketch = new Sketch(TILE, TILE);
      drawings[name](sketch);
      const input = await drawSvg(sketch.toString(), 1);
      return { input, left: (index % COLUMNS) * TILE, top: Math.floor(index / COLUMNS) * TILE };
    }),
  );
  const background = { r: 0, g: 0, b: 0, alpha: 0 };
  const { data, info } = await sharp({
    create: { width: COLUMNS * TILE, height: ROWS * TILE, channels: 4, background },
  })
    .composite(tiles)
    .raw()
    .toBuffer({ resolveWithObject: true });
  // Between the texels of an edge the graphics card mixes in what lies outside: that must not be black. Safari forgets
  // the colour of what can't be seen at all, so next to a shape it can, by a hair.
  const alphas = data.filter((_, i) => i % 4 === 3);
  const { width } = info;
  const neighbours = [-width - 1, -width, -width + 1, -1, 1, width - 1, width, width + 1];
  for (const [i, alpha] of alphas.entries())
    if (alpha === 0)
      data.set([255, 255, 255, neighbours.some((step) => alphas[i + step] > 0) ? 1 : 0], i * 4);
  // Particles read their pictures from below, so the sheet lies upside down in its file.
  return sharp(data, { raw: info })
    .flip()
    .webp({ quality: 86, alphaQuality: 92, exact: true, effort: 6 })
    .toBuffer();
}

/** Across a trail: bright in the middle, gone at both edges. */
export async function drawRibbon(): Promise<Buffer> {
  const [length, width] = [64, 32];
  const sketch = new Sketch(length, width);
  const across = white(0, 0.1, 0.42, 0.9, 1, 0.9, 0.42, 0.1, 0);
  sketch.fill(`M0 0H${length}V${width}H0Z`, sketch.fadeBetween(0, width, across));
  const { data, info } = await sharp(await drawSvg(sketch.toString(), 1))
    .raw()
    .toBuffer({ resolveWithObject: true });
  for (let i = 0; i < data.length; i += 4) data.fill(255, i, i + 3);
  return sharp(data, { raw: info }).webp({ lossless: true, exact: true }).toBuffer();
}
