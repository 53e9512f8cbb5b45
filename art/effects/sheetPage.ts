/** The page that draws effects through the game's own engine. Driven by sheet.ts. */
import { Node2D, stage, startEngine } from '../../engine/2d';
import { Camera, type Node3D, Scene3D, Vector3 } from '../../engine/3d';
import { frame, loader } from '../../engine/core';
import { renderHost } from '../../engine/renderHost';

/**
 * What sheet.ts asks for in one go: one order becomes one picture, and all its effects share the
 * same kind of surroundings.
 */
export interface SheetOrder {
  /**
   * True gives a perspective camera and the heroine, false a flat view with a round button behind
   * the effect.
   */
  inRoom: boolean;
  /** `span`: how much of the effect's world is seen. Those that move are shown on their way. */
  effects: { id: string; span: number; moves: boolean }[];
}

/**
 * Pixels, both for the side of the engine's canvas and for the room that one moment takes on the
 * sheet, so a moment is copied at nearly its own size.
 */
const CELL = 180;
/**
 * Height of the strip above each row of pictures, where the id is written.
 */
const NAME = 20;
/**
 * Effects side by side, not pictures: each takes four moments, so a sheet is 3 * 4 * 180 = 2160
 * pixels wide.
 */
const COLUMNS = 3;
/** In frames. */
const MOMENTS = [5, 18, 48, 110];
const HEROINE = 'res/model/heroine/zq_shenti.lh';

const canvas = document.body.appendChild(document.createElement('canvas'));
// The nodes below are hung on the stage once the engine has started, and they stay for the life of
// the page; each order only changes them.
await startEngine({ canvas, width: CELL, height: CELL });
const ground = stage.root.addChild(new Node2D());
const scene = stage.root.addChild(new Scene3D());
const camera = scene.addChild(new Camera());

/**
 * Hands out a clone, so that draw can move and destroy what it gets without touching the model
 * that the loader passed in.
 */
const load = (path: string): Promise<Node3D> =>
  new Promise((done) => loader.load<Node3D>(path, 'model', (model) => done(model!.clone())));

/**
 * Runs before each effect, because the span differs from one to the next and both the ground and
 * the camera are shared.
 */
function setUp(inRoom: boolean, span: number): void {
  const { graphics } = ground;
  graphics.clear();
  graphics.rect(0, 0, CELL, CELL, inRoom ? '#a786b4' : '#d9a9b8');
  camera.orthographic = !inRoom;
  camera.orthographicVerticalSize = span;
  camera.fieldOfView = 40;
  if (inRoom) {
    // Looks at the middle of the heroine, or at the effect's origin when the span is 1.6 or less,
    // the same limit at which draw hides her. With a span of 2.6 the camera stands at y 1.25 and z
    // 3.9, looking slightly down at 0.95.
    const height = span > 1.6 ? 0.95 : 0;
    camera.transform.localPosition = { x: 0, y: height + 0.3, z: span * 1.5 };
    camera.transform.lookAt(new Vector3(0, height, 0));
    return;
  }
  // Position and rotation are both set again, since an order in a room would leave the camera
  // raised and tilted.
  camera.transform.localPosition = { x: 0, y: 0, z: 5 };
  camera.transform.localRotationEuler = { x: 0, y: 0, z: 0 };
  // What the effect stands on: a button or a prize.
  const radius = ((span > 4 ? 1.7 : 0.8) * CELL) / span / 2;
  // The radius turns units into pixels at CELL / span each: a span of 2.5 gives 0.8 * 180 / 2.5 /
  // 2 = 28.8, a span of 5 gives 30.6. The second circle leaves a pale rim.
  graphics.circle(CELL / 2, CELL / 2, radius, '#fff8ec');
  graphics.circle(CELL / 2, CELL / 2, radius * 0.86, '#6cc1fb');
}

async function draw({ inRoom, effects }: SheetOrder): Promise<string> {
  // Seven effects need three rows. An empty order would give a sheet without height; sheet.ts
  // skips those.
  const rows = Math.ceil(effects.length / COLUMNS);
  const sheet = document.createElement('canvas');
  sheet.width = COLUMNS * MOMENTS.length * CELL;
  sheet.height = rows * (CELL + NAME);
  const context = sheet.getContext('2d')!;
  context.fillStyle = '#fff8ec';
  context.fillRect(0, 0, sheet.width, sheet.height);
  context.fillStyle = '#5e2750';
  context.font = '700 14px sans-serif';
  // Loaded once for the whole sheet and kept in the scene while the effects come and go.
  const heroine = inRoom ? scene.addChild(await load(HEROINE)) : null;
  for (const [index, { id, span, moves }] of effects.entries()) {
    // The effect with index 4 is in the second column of the second row: left is 1 * 4 * 180 = 720
    // and top is 1 * 200.
    const left = (index % COLUMNS) * MOMENTS.length * CELL;
    const top = Math.floor(index / COLUMNS) * (CELL + NAME);
    context.fillText(id, left + 6, top + 15);
    setUp(inRoom, span);
    // A small effect is seen from so near that she would fill the picture.
    if (heroine) heroine.active = span > 1.6;
    const effect = await load(`res/effect/${id}.lh`);
    // Lifts the ball off the floor, to about the height of a hand. If the order also says that it
    // moves, the loop below replaces this place before the first frame.
    if (inRoom && id.startsWith('e_skill_shifa_2')) effect.transform.setLocalPosition(0, 1, 0.5);
    scene.addChild(effect);
    // Every frame up to the last moment is stepped, though only four are shown: particles and
    // trails grow out of the frames before.
    for (let step = 1; step <= MOMENTS.at(-1)!; step++) {
      // Leads the effect round a circle with a radius of span / 3.4, as a trail shows only behind
      // something that moves. By frame 110 the angle is about 9.2 radians, almost one and a half
      // rounds. The place is set before the step, so that the frame already counts it.
      if (moves) {
        const angle = step / 12;
        const middle = inRoom ? 1 : 0;
        effect.transform.setLocalPosition(
          (Math.cos(angle) * span) / 3.4,
          middle + (Math.sin(angle) * span) / 3.4,
          0,
        );
      }
      frame.step();
      // The index is also the column of the picture: frame 18 gives 1, and a frame that isn't
      // shown gives -1.
      const moment = MOMENTS.indexOf(step);
      if (moment < 0) continue;
      // Drawn and copied with no await in between, because a WebGL canvas may lose its content
      // once the browser has shown it.
      renderHost.draw(stage.root.pixi);
      // Two pixels less than the cell leave a thin line of the sheet's own colour between the
      // pictures.
      context.drawImage(canvas, left + moment * CELL, top + NAME, CELL - 2, CELL - 2);
    }
    // Must go before the next effect is drawn, or both would be in its pictures.
    effect.destroy();
  }
  // The scene outlives this call, so she would still stand there in the next order.
  heroine?.destroy();
  return sheet.toDataURL('image/png');
}

// Names in a module are not global, so the function is put where a script from outside the page
// can call it. This line is reached only after the engine has started.
Object.assign(window, { draw });
