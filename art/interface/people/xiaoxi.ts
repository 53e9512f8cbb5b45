import { type Line, oval, type Point, type Sketch, smooth, strand, type Tones } from '../sketch';
import { cheek, laugh } from './face';

const SKIN: Tones = ['#FFF0E4', '#FFE3D3', '#F3BFAE'];
const HAIR: Tones = ['#FFDFA0', '#F9BF7C', '#DE8A5E'];
const DRESS: Tones = ['#FFC4D8', '#FF94B6', '#E56A97'];

/** 小希: the girl who came out of a parcel. Honey hair, eyes full of sky, still in what she came in. */
export function xiaoxi(sketch: Sketch): void {
  sketch.part('hair');
  // hair behind her
  sketch.solid(
    smooth(
      '250 40, 120 90, 78 220, 80 320, 60 384, 110 416, 180 404, 250 410, 320 404, 390 416, 440 384, 420 320, 422 220, 380 90',
    ),
    ['#E79A68', '#CF7C58', '#A8585A'],
    10,
  );
  sketch.part('body');
  // shoulders, neck, dress
  sketch.fill('M222 340H278V424H222Z', '#F3BFAE');
  sketch.solid(
    smooth('170 600, 172 500, 176 440, 216 416, 250 424, 284 416, 324 440, 328 500, 330 600'),
    SKIN,
    4,
  );
  sketch.solid(
    'M158 612L162 508Q160 462 186 440Q208 496 250 496Q292 496 314 440Q340 462 338 508L342 612Z',
    DRESS,
    6,
  );
  sketch.line(smooth('184 442, 206 484, 250 500, 294 484, 316 442', false), '#FFFFFF', 17);
  sketch.line('M214 398Q250 414 286 398', '{rose.lip}', 18);
  sketch.fill(
    'M250 428C228 412 233 396 243 396C248 396 250 400 250 403C250 400 252 396 257 396C267 396 272 412 250 428Z',
    '{honey.body}',
  );
  for (const x of [112, 388]) {
    sketch.line(`M${x} 540V620`, '#F3BFAE', 46);
    sketch.line(`M${x - 3} 540V620`, '#FFE3D3', 38);
  }
  for (const side of [-1, 1]) {
    sketch.group({ transform: `translate(250 0) scale(${side} 1)` }, () => {
      sketch.solid(
        smooth('78 446, 124 440, 166 476, 168 532, 120 556, 78 528'),
        ['#FFD9E6', '#FFB3CD', '#E58BAF'],
        8,
      );
      sketch.line(smooth('84 536, 122 560, 166 538', false), '#FFFFFF', 14);
      sketch.line(smooth('108 470, 118 500, 112 528', false), '#E58BAF', 5, { opacity: 0.6 });
    });
  }
  sketch.part('head');
  // face
  const face = smooth(
    '128 236, 140 150, 250 100, 360 150, 372 236, 346 312, 294 360, 250 372, 206 360, 154 312',
  );
  sketch.solid(face, SKIN, 7);
  sketch.inside(face, () => {
    sketch.fill(smooth('110 80, 390 80, 390 220, 330 208, 280 222, 220 206, 160 222, 110 236'), '#F2C6BF', {
      opacity: 0.75,
    });
  });
  cheek(sketch, 164, 304, 33, '#FF8FA6');
  cheek(sketch, 336, 304, 33, '#FF8FA6');
  sketch.part('eyes');
  skyEye(sketch, 194, -1);
  skyEye(sketch, 306, 1);
  sketch.part('head');
  sketch.line('M246 302Q250 305 254 302', '#E79A8C', 5);
  laugh(sketch, 250, 322, 21, 24);
  sketch.part('fringe');
  fringe(sketch);
}

function skyEye(sketch: Sketch, x: number, side: number): void {
  const y = 256;
  const white = smooth(
    `${x - 33} ${y + 2}, ${x - 24} ${y - 30}, ${x} ${y - 40}, ${x + 24} ${y - 30}, ${x + 33} ${y + 2}, ${x + 22} ${y + 34}, ${x} ${y + 42}, ${x - 22} ${y + 34}`,
  );
  sketch.fill(white, '#FFFFFF');
  sketch.inside(white, () => {
    sketch.fill(
      oval(x, y + 3, 27, 37),
      sketch.fadeBetween(y - 34, y + 40, ['#2A2A78', '#4A62D8', '#8FC4FF']),
    );
    sketch.fill(oval(x, y, 12, 18), '#1F1C52');
    sketch.fill(oval(x - 10, y - 16, 10, 12), '#fff');
    sketch.fill(oval(x + 11, y + 18, 6, 7), '#fff', { opacity: 0.95 });
  });
  const lid: Point[] = [
    [x - side * 32, y - 12],
    [x - side * 22, y - 34],
    [x, y - 43],
    [x + side * 24, y - 34],
    [x + side * 38, y - 10],
  ];
  sketch.line(smooth(lid, false), '#4A2340', 9);
  sketch.line(
    `M${x + side * 32} ${y - 22}L${x + side * 46} ${y - 32}M${x + side * 37} ${y - 10}L${x + side * 51} ${y - 15}`,
    '#4A2340',
    6,
  );
  sketch.line(
    smooth(`${x - side * 22} ${y - 64}, ${x + side * 4} ${y - 72}, ${x + side * 30} ${y - 62}`, false),
    '#C9805C',
    6,
  );
}

/** A bob that flicks outwards: the locks at the sides first, then those that sweep apart from the crown. */
function fringe(sketch: Sketch): void {
  const lock = (line: Line, width: number, widest?: number) => {
    sketch.solid(strand(line, width, widest), HAIR, 7);
  };
  for (const side of [-1, 1]) {
    const at = (x: number, y: number): Point => [250 + side * x, y];
    lock([at(60, 60), at(130, 130), at(152, 230), at(146, 320), at(170, 384), at(214, 392)], 76, 0.5);
    lock([at(50, 56), at(118, 110), at(144, 200), at(134, 300), at(142, 362), at(178, 396)], 66, 0.5);
    lock([at(40, 56), at(108, 104), at(134, 180), at(124, 270), at(112, 330)], 56, 0.4);
  }
  const cap = smooth('120 214, 112 130, 170 56, 250 34, 330 56, 388 130, 380 214, 344 150, 250 112, 156 150');
  sketch.solid(cap, HAIR, 5);
  lock('276 66, 326 110, 350 160, 356 222', 66, 0.5);
  lock('224 66, 174 110, 150 160, 140 226', 66, 0.5);
  lock('262 60, 296 116, 308 164, 302 218', 64, 0.5);
  lock('244 60, 206 112, 194 164, 204 222', 62, 0.5);
  lock('254 56, 250 112, 246 164, 256 212', 58, 0.5);
  sketch.line(smooth('142 128, 186 94, 232 84', false), '#FFF6DC', 13, { opacity: 0.8 });
  sketch.line(smooth('286 84, 318 94, 342 112', false), '#FFF6DC', 10, { opacity: 0.7 });
  // the cowlick that nobody has ever combed down
  sketch.solid(strand('248 46, 262 18, 292 8, 306 22', 20, 0.3), HAIR, 3);
}
