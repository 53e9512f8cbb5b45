/*
 * Paints a lamp with a round, shining face, from the glow at the back to the highlight on the
 * glass. The order hides the joins: the neck covers the tops of the legs, and the head covers the
 * inner edges of the flaps and the foot of the cap.
 */
import { oval, type Sketch, smooth } from '../sketch';
import { cheek, eye, laugh } from './face';

/** 亮亮: the stage lamp that is afraid of the dark. The whole face shines; one hand holds on to its own cable. */
export function liangliang(sketch: Sketch): void {
  sketch.part('light');
  sketch.behind(() => sketch.glow(250, 236, 250, 236, '#FFE98A', 0.95));
  sketch.part('cable');
  // cable with its plug, like a tail
  const cable = smooth('330 520, 400 560, 452 520, 440 450, 412 408', false);
  // One path is stroked twice, 17 wide and then 10, which leaves a dark rim of 3.5 on either side.
  sketch.line(cable, '{lilac.stroke}', 17);
  sketch.line(cable, '{lilac.lip}', 10);
  sketch.group({ transform: 'translate(406 396) rotate(-24)' }, () => {
    sketch.line('M-9 -34V-14M9 -34V-14', '#E9DDF2', 8);
    sketch.solid('M-20 -20H20V8Q20 24 0 24T-20 8Z', ['{honey.light}', '{honey.body}', '{honey.lip}'], 6);
  });
  sketch.part('legs');
  // three feet and the neck
  for (const [x, foot] of [
    [206, 118],
    [294, 382],
    [250, 250],
  ] as const) {
    sketch.line(smooth(`250 440, ${x} 500, ${foot} 566`, false), '{lilac.stroke}', 30);
    // The lighter stroke is shifted 2 to the left and up to 4 upwards, so the dark one shows more
    // at the right.
    sketch.line(smooth(`248 438, ${x - 2} 497, ${foot - 2} 562`, false), '{lilac.body}', 19);
    sketch.solid(oval(foot, 572, 34, 20), ['{rose.light}', '{rose.body}', '{rose.lip}'], 7);
  }
  sketch.solid(oval(250, 446, 54, 38), ['{lilac.light}', '{lilac.body}', '{lilac.lip}'], 8);
  sketch.part('head');
  // flaps stand like ears
  for (const side of [-1, 1]) {
    // A scale of -1 mirrors the flap about x 250: its point at 134 lands on 384 or on 116.
    sketch.group({ transform: `translate(250 230) scale(${side} 1)` }, () => {
      sketch.solid(
        smooth('134 -70, 196 -132, 232 -112, 226 0, 202 92, 172 104, 146 60'),
        ['#C9B2FF', '{lilac.body}', '{lilac.lip}'],
        10,
      );
    });
  }
  sketch.solid(smooth('176 74, 190 24, 310 24, 324 74'), ['#C9B2FF', '{lilac.body}', '{lilac.lip}'], 8);
  sketch.solid(oval(250, 236, 178, 176), ['{lilac.light}', '{lilac.body}', '{lilac.lip}'], 14);
  // The white disc is 10 larger all round than the yellow one, so a white ring remains.
  sketch.fill(oval(250, 230, 146, 144), '#FFFFFF');
  sketch.fill(oval(250, 230, 136, 134), sketch.round(['#FFFFFF', '#FFF6C8', '#FFDF78'], 0.5, 0.42, 0.6));
  // a brave face with worried brows
  sketch.part('eyes');
  eye(sketch, 198, 226, { size: 27, iris: '{honey.lip}' });
  eye(sketch, 302, 226, { size: 27, iris: '{honey.lip}' });
  sketch.part('head');
  sketch.line(smooth('168 182, 190 168, 212 170', false), '{honey.stroke}', 9);
  sketch.line(smooth('332 182, 310 168, 288 170', false), '{honey.stroke}', 9);
  cheek(sketch, 156, 278, 34);
  cheek(sketch, 344, 278, 34);
  laugh(sketch, 250, 274, 24, 30);
  sketch.line(smooth('146 174, 164 146, 192 126', false), '#fff', 11, { opacity: 0.75 });
}
