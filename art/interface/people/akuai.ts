import { oval, type Sketch, smooth } from '../sketch';
import { cheek, eye, laugh } from './face';

/** 阿快: the snail who is the vale's fastest postman. A parcel for a house, a cap, and all speed in the face. */
export function akuai(sketch: Sketch): void {
  sketch.part('body');
  // the body: a long slipper with the tail at the right
  const body = smooth(
    '60 560, 66 470, 96 380, 110 300, 170 262, 232 300, 240 392, 290 486, 400 512, 474 556, 440 584, 250 590, 100 588',
  );
  sketch.solid(body, ['#FFF0C2', '#FFD98A', '#EFA95A'], 14);
  sketch.inside(body, () => {
    sketch.fill(smooth('50 600, 70 566, 250 560, 480 570, 490 610'), '#F6BE74');
    sketch.glow(150, 470, 60, 110, '#FFF8E0', 0.9);
    cheek(sketch, 118, 374, 30);
    cheek(sketch, 214, 368, 26);
  });
  sketch.part('shell');
  // the shell: a round mail bag wound like a sweet
  const shell = oval(336, 372, 142, 138);
  sketch.solid(shell, ['{rose.light}', '{rose.body}', '{rose.lip}'], 18);
  sketch.inside(shell, () => {
    const spiral: [number, number][] = Array.from({ length: 34 }, (_, step) => {
      const turn = 0.6 + step * 0.36;
      const radius = 132 - step * 3.7;
      return [332 + radius * Math.cos(turn), 366 + radius * 0.96 * Math.sin(turn)];
    });
    sketch.line(smooth(spiral, false), '#fff', 15, { opacity: 0.92 });
    sketch.glow(276, 286, 70, 44, '#FFFFFF', 0.75);
  });
  sketch.part('letter');
  // a letter on its way
  sketch.group({ transform: 'translate(366 196) rotate(14)' }, () => {
    sketch.fill(
      'M-62 -40h124a10 10 0 0 1 10 10v64a10 10 0 0 1 -10 10h-124a10 10 0 0 1 -10 -10v-64a10 10 0 0 1 10 -10Z',
      '#F0C9B0',
    );
    sketch.fill(
      'M-62 -40h124a10 10 0 0 1 10 10v58a10 10 0 0 1 -10 10h-124a10 10 0 0 1 -10 -10v-58a10 10 0 0 1 10 -10Z',
      '{page}',
    );
    sketch.line('M-64 -32L0 12L64 -32', '#EBB79C', 6);
    sketch.fill(
      'M0 22C-30 2 -24 -18 -10 -18C-4 -18 0 -13 0 -9C0 -13 4 -18 10 -18C24 -18 30 2 0 22Z',
      '{rose.lip}',
    );
  });
  sketch.part('eyes');
  // feelers with the eyes
  for (const [x, top, root] of [
    [112, 176, 134],
    [214, 168, 202],
  ] as const) {
    sketch.line(smooth(`${root} 300, ${(root + x) / 2 - 4} 240, ${x} ${top}`, false), '#F3B765', 30);
    sketch.line(smooth(`${root - 3} 300, ${(root + x) / 2 - 8} 240, ${x - 3} ${top}`, false), '#FFE0A0', 20);
  }
  for (const x of [108, 216]) {
    sketch.solid(oval(x, 160, 50, 52), ['#FFFFFF', '#FFF9EE', '#F0C58C'], 7);
    eye(sketch, x - 4, 162, { size: 29, iris: '{sky.body}', look: [-2, 0] });
  }
  sketch.part('body');
  laugh(sketch, 160, 340, 34, 40);
  sketch.part('cap');
  // the postman's cap between the eyes
  sketch.group({ transform: 'translate(162 92) rotate(-6)' }, () => {
    sketch.solid(
      smooth('-74 12, -66 -40, 0 -66, 66 -40, 74 12, 0 24'),
      ['{sky.light}', '{sky.body}', '{sky.lip}'],
      9,
    );
    sketch.solid(
      smooth('-82 20, -40 4, 40 4, 82 20, 40 36, -40 36'),
      ['#5AAEF0', '{sky.lip}', '{sky.stroke}'],
      6,
    );
    sketch.fill(oval(0, -22, 17), '#fff');
    sketch.fill(
      'M0 -10C-15 -20 -12 -31 -5 -31C-2 -31 0 -28 0 -26C0 -28 2 -31 5 -31C12 -31 15 -20 0 -10Z',
      '{rose.lip}',
    );
  });
}
