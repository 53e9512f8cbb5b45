/*
 * Draws the title picture as a stack of layers: the ribbon lowest, then the three large letters,
 * the stars, and the small Latin word across the ribbon. Glyph outlines start at (0, 0), so
 * transforms move them into place. Most rims are wide strokes with narrower ones laid over them,
 * so the order of calls decides what stays visible.
 */
import { type Letter, letters } from './lettering';
import { oval, type Point, Sketch, type Tones } from './sketch';

const TONES: Tones[] = [
  ['#FFE3EE', '{rose.body}', '{rose.stroke}'],
  ['#FFF6CF', '{honey.body}', '{honey.stroke}'],
  ['#E9FBF3', '{mint.body}', '{mint.stroke}'],
];
/** Where each of the three letters stands: middle, foot, turn. */
const PLACES: [x: number, y: number, turn: number][] = [
  [112, 206, -8],
  [282, 184, 2],
  [452, 206, 9],
];

/** The name of the game: three sweets on a ribbon that has just been twirled. */
export async function logo(): Promise<Sketch> {
  const sketch = new Sketch(564, 330);
  const name = await letters('title', 400, '旋舞谷', 176);
  const latin = await letters('text', 900, 'Twirlvale', 42);
  ribbon(sketch);
  // Runs one layer over all three letters before the next layer starts, so the white rim of one
  // cannot cover the face of its neighbour. Moving left by half the width comes first, so each
  // letter turns about the middle of its foot.
  const each = (draw: (path: string, tones: Tones) => void) => {
    name.forEach(({ path, width }, index) => {
      const [x, y, turn] = PLACES[index];
      const transform = `translate(${x} ${y}) rotate(${turn}) translate(${-width / 2} 0)`;
      sketch.group({ transform }, () => draw(path, TONES[index]));
    });
  };
  each((path) => outline(sketch, path, '{ink}', 46, { opacity: 0.2, transform: 'translate(0 12)' }));
  // Strokes lie half outside the shape: 44 reaches out 22 units and the dark 24 only 12, which
  // leaves a white rim of 10.
  each((path) => outline(sketch, path, '#FFFFFF', 44));
  each((path, [, , dark]) => outline(sketch, path, dark, 24));
  each((path, [light, own]) => {
    outline(sketch, path, own, 7);
    sketch.add(
      `<path d="${path}" transform="translate(0 -4)" fill="${sketch.fadeBetween(-150, 10, ['#FFFFFF', light, own])}"/>`,
    );
  });
  star(sketch, 528, 56, 27);
  star(sketch, 32, 76, 18);
  star(sketch, 370, 26, 15);
  word(sketch, latin, 282, 291);
  return sketch;
}

function outline(sketch: Sketch, path: string, colour: string, width: number, more = {}): void {
  sketch.fill(path, colour, { stroke: colour, 'stroke-width': width, 'stroke-linejoin': 'round', ...more });
}

function ribbon(sketch: Sketch): void {
  for (const side of [-1, 1]) {
    sketch.group({ transform: `translate(282 274) scale(${side} 1)` }, () => {
      sketch.fill('M120 -12H236L212 18L236 48H120Z', '#FFFFFF', {
        stroke: '#fff',
        'stroke-width': 10,
        'stroke-linejoin': 'round',
      });
      sketch.fill('M120 -12H236L212 18L236 48H120Z', sketch.fade(['{rose.lip}', '{rose.stroke}']));
    });
  }
  const band = 'M110 236H454Q470 236 470 252V290Q470 306 454 306H110Q94 306 94 290V252Q94 236 110 236Z';
  sketch.fill(band, '#fff', { stroke: '#fff', 'stroke-width': 12 });
  sketch.fill(band, '{rose.lip}');
  // Raising only the bottom edge by 6 keeps a strip of the lip colour in view. The replacement
  // works on text, so 306 and 290 may occur in the path only as heights of that edge.
  sketch.fill(
    band.replaceAll('306', '300').replaceAll('290', '284'),
    sketch.fade(['{rose.light}', '{rose.body}']),
  );
}

function word(sketch: Sketch, text: Letter[], middle: number, foot: number): void {
  const spacing = 4;
  // Starting the sum at -spacing counts one gap fewer than letters: three letters of 20 give 68,
  // so around 282 the pen starts at 248.
  let pen = middle - text.reduce((sum, letter) => sum + letter.width + spacing, -spacing) / 2;
  const places = text.map(({ path, width }) => {
    const place = { path, transform: `translate(${pen} ${foot})` };
    pen += width + spacing;
    return place;
  });
  for (const { path, transform } of places) outline(sketch, path, '{rose.stroke}', 10, { transform });
  for (const { path, transform } of places) sketch.fill(path, '#fff', { transform });
}

function star(sketch: Sketch, x: number, y: number, r: number): void {
  const corners = (size: number): Point[] =>
    Array.from({ length: 10 }, (_, index) => {
      const turn = (index * Math.PI) / 5;
      // Ten corners, 36 degrees apart from the top: even ones are tips at full size, odd ones
      // notches at 0.55 of it.
      const reach = index % 2 ? size * 0.55 : size;
      return [x + reach * Math.sin(turn), y - reach * Math.cos(turn)];
    });
  const path = `M${corners(r)
    .map((corner) => corner.join(' '))
    .join('L')}Z`;
  outline(sketch, path, '#fff', r * 0.75);
  outline(sketch, path, '{honey.lip}', r * 0.3);
  outline(sketch, path, '{honey.light}', r * 0.22, { transform: 'translate(0 -2)' });
  sketch.fill(oval(x - r * 0.25, y - r * 0.2, r * 0.16, r * 0.1), '#fff');
}
