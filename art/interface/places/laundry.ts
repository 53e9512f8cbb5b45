/*
 * Builds a tall still picture of 768 by 1280 units by passing one Sketch through a chain of
 * painters, each of which adds shapes to it. Later shapes cover earlier ones, so the calls run
 * from back to front: wall, line of clothes, floor, machine, baskets, foam. The machine is
 * measured from the door's centre and hands that centre on to its helpers, while the other
 * painters hold their own fixed coordinates. Nothing is returned but the finished Sketch, and the
 * painters share no other changing state.
 */
import { chance } from '../chance';
import { oval, type Point, Sketch, smooth, type Tones } from '../sketch';

/**
 * The x places the whole machine, but the y moves only the door with its bolts and drum. The body,
 * the face and the water behind the glass have heights of their own, so a change of y must be
 * carried over to them by hand.
 */
const DOOR: Point = [384, 628];
const WICKER: Tones = ['{honey.light}', '{honey.body}', '{honey.lip}'];
/**
 * Each x is a place along the line in picture units; the height is not stored, since washingLine
 * works it out from x.
 */
const CLOTHES: [x: number, kind: 'shirt' | 'sock' | 'towel', colour: string][] = [
  [40, 'towel', '#FF9CC2'],
  [150, 'sock', '#7FE6C2'],
  [232, 'shirt', '#FFD65E'],
  [352, 'sock', '#BBA0FF'],
  [430, 'towel', '#96D8FF'],
  [548, 'shirt', '#FF9CC2'],
  [650, 'sock', '#FFD65E'],
  [722, 'towel', '#BBA0FF'],
];

/** The bubble laundry: its machine has a cold, and sneezes clothes in bubbles. Deep colours, for bright bubbles fly before it. */
export function laundry(): Sketch {
  const sketch = new Sketch(768, 1280);
  wall(sketch);
  washingLine(sketch);
  floor(sketch);
  machine(sketch);
  basket(sketch, 92, 980, ['#FF9CC2', '#FFF3D6', '#96D8FF']);
  basket(sketch, 676, 980, ['#BBA0FF', '#7FE6C2', '#FFD65E']);
  foam(sketch);
  return sketch;
}

function wall(sketch: Sketch): void {
  sketch.fill('M0 0H768V1280H0Z', sketch.fade(['#2F4FC4', '#3478DE', '#3FA6EC', '#7AD6F2']));
  // Rows start in turn at -88 and -44, half a tile apart: for y = 40, 40 / 88 is 0.45, so 44 more
  // is taken off; for y = 128 it is 1.45 and nothing is. Starting left of 0 keeps the left edge
  // covered in both cases. The last row, at 920, runs below the wall and is hidden by the floor.
  for (let y = 40; y < 930; y += 88)
    for (let x = -44 - ((y / 88) % 2 > 1 ? 0 : 44); x < 768; x += 88)
      sketch.fill(`M${x + 5} ${y + 5}h78v78h-78Z`, '#FFFFFF', { opacity: 0.09 });
  sketch.glow(384, 560, 460, 420, '#9BE9FF', 0.45);
}

function washingLine(sketch: Sketch): void {
  // A parabola that is 236 at both edges and 282 in the middle; y grows downwards, so this is a
  // sag. The string and the clothes both use it, which keeps the pegs on the string: x = 40 gives
  // 245.
  const height = (x: number) => 236 + 46 * (1 - ((x - 384) / 384) ** 2);
  const line = Array.from({ length: 13 }, (_, index): Point => [index * 64, height(index * 64)]);
  sketch.line(smooth(line, false), '#FFFFFF', 5, { opacity: 0.9 });
  for (const [x, kind, colour] of CLOTHES) {
    // The group puts its origin on the string, so the shapes below are drawn hanging from y = 0.
    sketch.group({ transform: `translate(${x} ${height(x).toFixed(0)})` }, () => {
      const shapes = {
        shirt: 'M-34 0L-58 26L-42 42L-32 34V84H32V34L42 42L58 26L34 0Q0 22 -34 0Z',
        sock: 'M-14 0H16V44Q18 52 32 56A15 15 0 0 1 28 84H6Q-14 82 -14 60Z',
        towel: 'M-34 0H34V92H-34Z',
      };
      sketch.fill(shapes[kind], colour, { stroke: '#fff', 'stroke-width': 7, 'stroke-linejoin': 'round' });
      if (kind === 'towel') sketch.fill('M-34 64h68v10h-68Z', '#fff', { opacity: 0.8 });
      // A sock is narrow and gets one peg in the middle; the wider pieces get one on each side.
      // Pegs come last because they must lie over both cloth and string.
      for (const peg of kind === 'sock' ? [0] : [-24, 24])
        sketch.fill(`M${peg - 4} -9h8v20h-8Z`, '{honey.body}');
    });
  }
}

function floor(sketch: Sketch): void {
  sketch.fill('M0 896H768V1280H0Z', sketch.fade(['#9A7CF0', '#7C5BDB', '#5B3DB8']));
  // This white strip covers the seam at 896 and ends at 906, where the first row of tiles begins.
  sketch.fill('M0 886H768V906H0Z', '#FFFFFF', { opacity: 0.85 });
  // Chequered tiles, which grow towards the front.
  const rows = [906, 950, 1006, 1076, 1164, 1280];
  // Columns fan out from x = 384: a tile is 80 wide at y = 906 and 154.8 at y = 1280. As x changes
  // evenly with y, the tile edges run on in straight lines from row to row.
  const corner = (column: number, y: number) => `${384 + column * (80 + (y - 906) * 0.2)} ${y}`;
  // Because the first entry is sliced off, `row` points at the entry before `near`: the first turn
  // has near = 950 and far = 906.
  rows.slice(1).forEach((near, row) => {
    const far = rows[row];
    // Even rows start at column -6 and odd ones at -5, and the step of 2 leaves the gaps that make
    // the chequer.
    for (let column = -6 + (row % 2); column < 6; column += 2)
      sketch.fill(
        `M${corner(column, far)}L${corner(column + 1, far)}L${corner(column + 1, near)}L${corner(column, near)}Z`,
        '#FFFFFF',
        { opacity: 0.13 },
      );
  });
}

function machine(sketch: Sketch): void {
  const [x, y] = DOOR;
  sketch.fill(oval(x, 906, 262, 26), '{lilac.stroke}', { opacity: 0.5 });
  for (const foot of [-170, 130])
    sketch.fill(`M${x + foot} 880h44v22q0 8 -8 8h-28q-8 0 -8 -8Z`, '{rose.lip}');
  const body = `M${x - 236} 410Q${x - 236} 362 ${x - 186} 362H${x + 186}Q${x + 236} 362 ${x + 236} 410V846Q${x + 236} 892 ${x + 186} 892H${x - 186}Q${x - 236} 892 ${x - 236} 846Z`;
  // Half of the 14-unit stroke falls outside the outline, so a white border of 7 units is left
  // once the body is painted over it.
  sketch.fill(body, '#FFFFFF', { stroke: '#fff', 'stroke-width': 14 });
  sketch.solid(body, ['#FF8FB8', '#F5619E', '#CC3F7E'], 12);
  // The bands are 480 wide and the body 472, so they count on `inside` to hold them to the rounded
  // outline.
  sketch.inside(body, () => {
    sketch.fill(`M${x - 240} 350H${x + 240}V446H${x - 240}Z`, '#FFD9E6');
    sketch.fill(`M${x - 240} 446H${x + 240}V454H${x - 240}Z`, '#FFFFFF');
    front(sketch, x);
  });
  // Called after the clipped part has ended, since the plaster reaches over the top right corner
  // of the body.
  face(sketch, x, 394);
  // the door, from which all bubbles come
  sketch.fill(oval(x, y + 8, 184), '{rose.stroke}', { opacity: 0.5 });
  sketch.solid(oval(x, y, 182), ['{honey.light}', '{honey.body}', '{honey.lip}'], 9);
  // The gleam and the bolts both run at radius 168, midway between the ring's outer edge at 182
  // and the white disc at 154.
  sketch.line(`M${x - 158} ${y - 58}A168 168 0 0 1 ${x + 20} ${y - 167}`, '#FFFFFF', 9, { opacity: 0.7 });
  for (let bolt = 0; bolt < 12; bolt++) {
    // The half step keeps bolts off the exact top, bottom and sides: the first sits at 15 degrees,
    // the next at 45.
    const turn = ((bolt + 0.5) * Math.PI) / 6;
    const [boltX, boltY] = [x + 168 * Math.cos(turn), y + 168 * Math.sin(turn)];
    sketch.fill(oval(boltX, boltY + 2, 6), '{honey.lip}');
    sketch.fill(oval(boltX, boltY, 5), '#FFF3C4');
  }
  // The glass has radius 146, so 8 units of this disc stay visible as a white seal.
  sketch.fill(oval(x, y, 154), '#FFFFFF');
  const glass = oval(x, y, 146);
  sketch.fill(glass, sketch.fade(['#232F8F', '#2B55C6', '#35A0EA']));
  // Painted from the back of the drum forwards: holes, then three faint swirls a third of a turn
  // apart, then the water. Swirls and water reach beyond the glass and need the clip.
  sketch.inside(glass, () => {
    drum(sketch, x, y);
    for (const [turn, colour] of [
      [0, '#FFFFFF'],
      [120, '#FF9CC2'],
      [240, '#FFFFFF'],
    ] as const)
      sketch.group({ transform: `translate(${x} ${y}) rotate(${turn})`, opacity: 0.16 }, () =>
        sketch.fill(smooth('0 0, 60 -20, 118 -76, 140 -20, 96 44, 40 40'), colour),
      );
    // The water's heights are absolute; the glass ends at 774, so the lower edge at 800 is cut off
    // by the clip.
    sketch.fill(
      smooth(
        `${x - 170} 730, ${x - 90} 706, ${x} 726, ${x + 90} 702, ${x + 170} 728, ${x + 170} 800, ${x - 170} 800`,
      ),
      '#9BE9FF',
      { opacity: 0.6 },
    );
  });
  sketch.line(`M${x - 112} ${y - 40}A118 118 0 0 1 ${x - 40} ${y - 112}`, '#FFFFFF', 15, { opacity: 0.55 });
}

/** Its tin bulges: light from the left, shade on the right, hearts stamped into the corners, a skirting at the foot. */
function front(sketch: Sketch, x: number): void {
  // Runs inside the body's clip, which is why the glows and stripes may reach past its sides.
  sketch.glow(x - 190, 500, 190, 210, '#FFC9DC', 0.75);
  sketch.glow(x + 230, 800, 230, 260, '#B92C74', 0.5);
  sketch.fill(`M${x - 240} 454H${x + 240}V470H${x - 240}Z`, '{rose.stroke}', { opacity: 0.22 });
  for (const [side, y] of [
    [-1, 500],
    [1, 500],
    [-1, 790],
    [1, 790],
  ] as const) {
    // The path starts at the lower tip, climbs 36 to the notch and comes back down 36, so it
    // closes on itself.
    const heart = `M${x + side * 198} ${y + 18}c-44 -26 -22 -56 0 -36c22 -20 44 10 0 36Z`;
    sketch.line(heart, '#FFFFFF', 4, { opacity: 0.5 });
    sketch.fill(heart, '#FFC2D8', { opacity: 0.55 });
  }
  sketch.fill(`M${x - 240} 834H${x + 240}V838H${x - 240}Z`, '{rose.stroke}', { opacity: 0.4 });
  sketch.fill(`M${x - 240} 838H${x + 240}V842H${x - 240}Z`, '#FFFFFF', { opacity: 0.45 });
  // Slots -1, 0 and 1 are left out, which leaves four on each side of a gap in the middle.
  for (let slot = -5; slot <= 5; slot++)
    if (Math.abs(slot) > 1) sketch.line(`M${x + slot * 36 - 9} 862h18`, '{rose.stroke}', 8, { opacity: 0.4 });
}

/** Rings of holes round the middle, smaller towards it. */
function drum(sketch: Sketch, x: number, y: number): void {
  // The counts fall with the radius, so holes stay 30 to 33 units apart in every ring.
  for (const [reach, count] of [
    [126, 26],
    [98, 20],
    [70, 14],
    [42, 8],
  ])
    for (let hole = 0; hole < count; hole++) {
      const turn = (hole / count) * 2 * Math.PI;
      const place = [x + reach * Math.cos(turn), y + reach * Math.sin(turn)] as const;
      // The radius shrinks from 6 in the outer ring to about 3.7 in the inner one.
      sketch.fill(oval(...place, 2.5 + reach / 36), '#141C66', { opacity: 0.4 });
    }
}

/** Tired eyes, a red nose, and a plaster that does not help. */
function face(sketch: Sketch, x: number, y: number): void {
  for (const side of [-1, 1]) {
    sketch.line(`M${x + side * 96 - 24} ${y - 6}q24 22 48 0`, '{ink}', 8);
    sketch.glow(x + side * 158, y + 16, 36, 24, '#FF7FA6', 0.7);
  }
  sketch.solid(oval(x, y + 8, 25, 22), ['#FFA3B8', '#FF7F9C', '#E0558F'], 5);
  sketch.fill(oval(x - 8, y, 7, 5), '#fff', { opacity: 0.8 });
  sketch.group({ transform: `translate(${x + 196} ${y - 22}) rotate(24)` }, () => {
    sketch.fill('M-30 -10h60a10 10 0 0 1 0 20h-60a10 10 0 0 1 0 -20Z', '#FFE2B8');
    sketch.fill('M-10 -10h20v20h-20Z', '#F8C88E');
  });
}

function basket(sketch: Sketch, x: number, y: number, clothes: string[]): void {
  sketch.fill(oval(x, y + 62, 92, 16), '{lilac.stroke}', { opacity: 0.5 });
  // The spacing is meant for three pieces, at x - 44, x and x + 44, with the middle one 14 higher.
  // The wicker drawn next hides their lower parts.
  clothes.forEach((colour, index) => {
    const at = x - 44 + index * 44;
    sketch.fill(oval(at, y - 50 - (index % 2) * 14, 42, 36), colour, { stroke: '#fff', 'stroke-width': 5 });
  });
  const side = `M${x - 88} ${y - 50}H${x + 88}L${x + 70} ${y + 56}Q${x + 68} ${y + 64} ${x + 58} ${y + 64}H${x - 58}Q${x - 68} ${y + 64} ${x - 70} ${y + 56}Z`;
  sketch.solid(side, WICKER, 8);
  sketch.inside(side, () => {
    // The basket narrows downwards, so the outermost holes of the lower row cross its edge and are
    // trimmed by the clip.
    for (let hole = -3; hole <= 3; hole++)
      for (const row of [0, 34])
        sketch.fill(oval(x + hole * 24, y - 8 + row, 7, 10), '#FFFFFF', { opacity: 0.45 });
  });
  sketch.fill(`M${x - 94} ${y - 60}h188a9 9 0 0 1 0 20h-188a9 9 0 0 1 0 -20Z`, '{honey.light}', {
    stroke: '#fff',
    'stroke-width': 4,
  });
}

/** Foam on the floor, and the small bubbles that carry nothing. */
function foam(sketch: Sketch): void {
  // Both loops draw from the same sequence, two numbers for each puff and then three for each
  // bubble. One more draw in the first loop would shift every bubble.
  const next = chance(11);
  for (let puff = 0; puff < 26; puff++) {
    // Centres are 30 apart and radii start at 30, so the puffs overlap into one bank along the
    // foot.
    const x = 12 + puff * 30;
    sketch.fill(oval(x, 1262 - next() * 16, 30 + next() * 18), '#FFFFFF', { opacity: 0.9 });
  }
  for (let bubble = 0; bubble < 16; bubble++) {
    const [x, y, r] = [next() * 768, 60 + next() * 1120, 5 + next() * 8];
    sketch.line(oval(x, y, r), '#FFFFFF', 2.5, { opacity: 0.8 });
    sketch.fill(oval(x - r * 0.35, y - r * 0.35, r * 0.25), '#FFFFFF');
  }
}
