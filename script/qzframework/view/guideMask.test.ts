/*
 * Plays the guide mask on the real stage: pointers are pressed by coordinates and frames are
 * stepped by hand, so nothing moves between two calls of `run`. A test places buttons, opens the
 * mask over them, clicks, and checks what the button heard and which messages the mask sent. At
 * the end it closes the mask and steps on until the closing tween is over, since the stage is
 * shared by the tests.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Image, Label, Node2D, stage, Texture2D } from '../../../engine/2d';
import { frame } from '../../../engine/core';
import { Const } from '../const';
import { useDrawing } from '../drawing';
import { DialogBase } from './dialogBase';
import { mgrDirector } from './mgrDirector';
import { swingGesture } from './swingGesture';
import { vGuideMaskDialog } from './vGuideMaskDialog';
import { registerViews, require } from './viewRegistry';

const run = (steps: number) => {
  for (let i = 0; i < steps; i++) frame.step();
};
/**
 * Sends no click of its own: the stage makes one from a press and a release at the same place.
 */
const click = (x: number, y: number) => {
  stage.pointers.press(1, x, y);
  stage.pointers.release(1, x, y);
};

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  useDrawing({ stage, root2D: stage.root, Node2D, Image, Label, Texture2D });
  Const.require = require;
  registerViews({ DialogBase, vGuideMaskDialog });
  mgrDirector.initScene();
  // Keeps the effect out of the tests and records its arguments, from which one test reads where
  // the finger points.
  vi.spyOn(vGuideMaskDialog.prototype, 'add3DEffectAtFront').mockImplementation(() => {});
});
afterEach(() => vi.restoreAllMocks());

function newButton(x: number, y: number, width: number, height: number) {
  const button = stage.root.addChild(new Node2D()).pos(x, y).size(width, height);
  const clicked = vi.fn();
  button.on('click', button, clicked);
  return { button, clicked };
}

function open(context: object) {
  const mask = mgrDirector.openDialog(
    'vGuideMaskDialog',
    context as vGuideMaskDialog['context'],
    true,
  ) as vGuideMaskDialog;
  const sent = vi.spyOn(mask, 'sendMsg');
  // A dialog looks by timer whether it has loaded, so it needs some frames before it is ready.
  run(4);
  return { mask, sent };
}

it('lets touches through to what the step points at, also while it moves, and tells of all others', () => {
  const { button, clicked } = newButton(100, 200, 150, 80);
  const { mask, sent } = open({ target: button });
  click(175, 240);
  expect(clicked).toHaveBeenCalledTimes(1);
  expect(sent).not.toHaveBeenCalled();
  // The hole has to follow: the old middle at y 240 is now covered, and the new one is at 600 +
  // 40.
  button.y = 600;
  run(2);
  click(175, 240);
  expect(sent).toHaveBeenCalledExactlyOnceWith('MSG_GUIDE_EVENT', { id: 'clickGuideMask' });
  click(175, 640);
  expect(clicked).toHaveBeenCalledTimes(2);

  mask.closeDialog();
  // Closing sends a message itself, which would count below. The click then falls into the 300 ms
  // of the closing tween, when the mask must no longer report anything.
  sent.mockClear();
  click(175, 240);
  expect(sent).not.toHaveBeenCalled();
  run(22);
  expect(mask.destroyed).toBe(true);
  button.destroy();
});

it('steps aside while something lies over the button', () => {
  const { button, clicked } = newButton(100, 200, 150, 80);
  const { mask, sent } = open({ target: button });
  const other = mgrDirector.openDialog('DialogBase', {}, true) as DialogBase;
  const close = other.addChild(new Node2D()).pos(500, 500).size(80, 80);
  close.on('click', close, () => other.closeDialog(true));
  run(4);
  // Puts the mask above the other dialog again, so that the click gets through only if the mask
  // gives way.
  mask.showTop();
  // The button's position is relative to its dialog, so its middle has to be converted for the
  // pointer.
  const { x, y } = close.localToStage({ x: 40, y: 40 });
  click(x, y);
  expect(other.destroyed).toBe(true);
  run(2);
  click(400, 900);
  // Once in all: this click beside the button was reported, the earlier one on the other dialog
  // wasn't.
  expect(sent).toHaveBeenCalledOnce();
  click(175, 240);
  expect(clicked).toHaveBeenCalledOnce();
  mask.closeDialog();
  run(22);
  button.destroy();
});

it('opens one hole over both ends of a drag', () => {
  const [from, to] = [newButton(100, 900, 100, 100).button, newButton(500, 300, 50, 50).button];
  const { mask } = open({ target: from, dragTarget: to });
  // The smallest rectangle around both: x from 100 to 550, y from 300 to 1000.
  expect(mask.hitArea!.unhits).toEqual([{ x: 100, y: 300, width: 450, height: 700 }]);
  mask.closeDialog();
  run(22);
});

it('keeps hold of a drag that wanders out of its hole', () => {
  const [from, to] = [newButton(100, 500, 100, 100).button, newButton(400, 500, 100, 100).button];
  const heard: string[] = [];
  for (const event of ['press', 'move', 'release', 'out']) from.on(event, from, () => heard.push(event));
  const { mask } = open({ target: from, dragTarget: to });
  stage.pointers.press(1, 150, 550);
  // The hole ends at y 600, so this point lies under the mask; still the button must hear the
  // move, and no `out`.
  stage.pointers.move(1, 300, 800);
  stage.pointers.release(1, 450, 550);
  expect(heard).toEqual(['press', 'move', 'release']);
  mask.closeDialog();
  run(22);
});

it('opens wherever its target takes touches, and points at the middle of what is seen', () => {
  const { button, clicked } = newButton(100, 200, 100, 100);
  // Given relative to the button, so on the stage it reaches from 0 to 400 across and from 150 to
  // 750 down. The click at (350, 700) is inside it, though far from the visible square, whose
  // middle is (150, 250).
  button.hitArea = { hits: [{ x: -100, y: -50, width: 400, height: 600 }], unhits: [] };
  const { mask } = open({ target: button });
  click(350, 700);
  expect(clicked).toHaveBeenCalledOnce();
  const [, finger] = vi.mocked(vGuideMaskDialog.prototype.add3DEffectAtFront).mock.calls[0];
  expect(finger).toMatchObject({ x: 150, y: 250 });
  mask.closeDialog();
  run(22);
  button.destroy();
});

it('counts swings across the first point, the first one to the left', () => {
  const done = vi.fn();
  const hear = swingGesture(50, 3, done);
  // Sends one event for each place, with just the named flag set.
  const touch = (kind: 'isBegin' | 'isMove', ...places: number[]) => {
    for (const x of places)
      hear({
        isBegin: false,
        isMove: false,
        isEnd: false,
        isCancel: false,
        isClick: false,
        [kind]: true,
        pos: { x, y: 0 },
      });
  };
  // Places are judged against this start at 300. The last three moves, to 200, 400 and 200, each
  // cross it, yet the callback may be called only once.
  touch('isBegin', 300);
  touch('isMove', 400, 240, 340, 360);
  expect(done).not.toHaveBeenCalled();
  touch('isMove', 200, 400, 200);
  expect(done).toHaveBeenCalledOnce();
});
