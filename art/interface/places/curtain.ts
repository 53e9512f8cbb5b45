/*
 * Draws the picture shown between scenes, 768 by 1280, from the back to the front: sunburst,
 * flowers, stage floor, side drapes and the valance on top. The drape and the valance are also
 * used by the halls, which move or squeeze them through a group, so their coordinates assume this
 * full-size stage. A drape is only the left one; the caller mirrors it.
 */
import { oval, type Point, Sketch, smooth } from '../sketch';
import { flower, mirrored } from './nature';

const MIDDLE: Point = [384, 600];

/** What hides a change of scene: a little theatre in which a friend drops in. */
export function curtain(): Sketch {
  const sketch = new Sketch(768, 1280);
  sketch.fill('M0 0H768V1280H0Z', sketch.fade(['#C7A9F7', '#F3A9D3', '#FF9DBD']));
  const [x, y] = MIDDLE;
  // Each of the 16 rays fills half of its 22.5 degrees, the first from 0 to 11.25. The length of
  // 1100 passes the farthest corner, about 781 away, so no ray ends inside the picture.
  for (let ray = 0; ray < 16; ray++) {
    const edge = (side: number) => {
      const turn = ((ray + side) / 16) * 2 * Math.PI;
      return `${(x + 1100 * Math.cos(turn)).toFixed(0)} ${(y + 1100 * Math.sin(turn)).toFixed(0)}`;
    };
    sketch.fill(`M${x} ${y}L${edge(0)}L${edge(0.5)}Z`, '#FFFFFF', { opacity: 0.2 });
  }
  sketch.glow(x, y, 470, 470, '#FFF8EC', 0.95);
  for (const [fx, fy, size] of [
    [196, 300, 15],
    [566, 266, 19],
    [150, 800, 18],
    [612, 850, 14],
    [250, 940, 11],
    [520, 970, 12],
  ] as const) {
    sketch.group({ opacity: 0.75 }, () => flower(sketch, fx, fy, size, '#FFFFFF'));
  }
  floor(sketch);
  mirrored(sketch, () => drape(sketch));
  valance(sketch);
  return sketch;
}

/** Boards that run towards her, and the lamps at the edge of the stage. */
function floor(sketch: Sketch): void {
  const boards = 'M0 1108Q384 1010 768 1108V1280H0Z';
  sketch.fill(boards, sketch.fade(['#FFE0C4', '#F5AE93']));
  // The seams start at 1040, above the curved edge, whose highest point is about 1059; the clip
  // trims them to the floor.
  sketch.inside(boards, () => {
    for (let seam = -6; seam <= 6; seam++)
      sketch.line(`M${384 + seam * 66} 1040L${384 + seam * 118} 1280`, '#C9705F', 5, { opacity: 0.28 });
  });
  sketch.line('M0 1108Q384 1010 768 1108', '#FFFFFF', 10, { opacity: 0.9 });
  sketch.glow(384, 1130, 270, 60, '#FFFFFF', 0.7);
  sketch.fill('M0 1196H768V1280H0Z', sketch.fade(['{rose.body}', '{rose.lip}']));
  sketch.line('M0 1196H768', '#FFFFFF', 8);
  for (let x = 24; x < 768; x += 60) {
    sketch.glow(x, 1234, 30, 30, '#FFF3B0', 0.9);
    sketch.fill(oval(x, 1234, 13), '#FFF8D6');
  }
}

export function drape(sketch: Sketch): void {
  const edge: Point[] = [
    [176, -40],
    [170, 200],
    [146, 430],
    [96, 640],
    [58, 760],
    [92, 900],
    [112, 1100],
    [118, 1320],
  ];
  // The open edge is closed by hand beyond the left border, so the white outline shows only along
  // the free side.
  const shape = `${smooth(edge, false)}L-40 1320V-40Z`;
  sketch.fill(shape, '#FFFFFF', { stroke: '#fff', 'stroke-width': 12 });
  sketch.fill(shape, sketch.fade(['#F06A9F', '{rose.lip}', '#C43D7B']));
  sketch.inside(shape, () => {
    for (const [fold, width] of [
      [0.22, 26],
      [0.52, 30],
      [0.82, 22],
    ] as const) {
      // Scaling x alone makes the folds draw together where the cloth is tied: the middle one is
      // at about 92 at the top and 30 at y 760.
      const line = edge.map(([px, py]): Point => [px * fold, py]);
      sketch.line(smooth(line, false), '#FF9CC2', width, { opacity: 0.45 });
      sketch.line(
        smooth(
          line.map(([px, py]): Point => [px + width * 0.9, py]),
          false,
        ),
        '{rose.stroke}',
        width * 0.6,
        { opacity: 0.28 },
      );
    }
  });
  sketch.fill('M-10 738H64Q80 738 80 754V770Q80 786 64 786H-10Z', '{honey.lip}');
  sketch.fill('M-10 738H64Q80 738 80 752V764Q80 778 64 778H-10Z', '{honey.body}');
}

export function valance(sketch: Sketch): void {
  const row = (y: number, r: number, colour: string, opacity = 1) => {
    for (let x = 0; x <= 768; x += 96) sketch.fill(oval(x, y, r, r * 0.94), colour, { opacity });
  };
  // From the lowest row to the highest, each covering the upper part of the one before. About 14
  // of white and 16 of light rose stay visible as borders.
  row(112, 54, '{rose.stroke}', 0.25);
  row(98, 54, '#FFFFFF');
  row(90, 48, '{rose.light}');
  row(74, 48, '{rose.body}');
  sketch.fill('M0 -10H768V72H0Z', sketch.fade(['{rose.lip}', '{rose.body}']));
}
