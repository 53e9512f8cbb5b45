/*
 * Presses and lifts simulated fingers at stage positions and checks which buttons hear a click
 * while a lesson, a dialog or another finger locks the screen. Buttons push their names into
 * `clicked`, which `tap` hands over and empties. Lessons run on a small guide table that is
 * written anew at each start. Guide, director, record and stage are shared, so the set-up builds a
 * fresh scene and an empty record, and the clean-up ends the guide before it clears the layers.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { Image, Label, Node2D, stage, Texture2D } from '../../../engine/2d';
import { Camera, Scene3D } from '../../../engine/3d';
import { frame, loader } from '../../../engine/core';
import { mgrCfg } from '../cfg/mgrCfg';
import { ScaleButton } from '../component/ScaleButton';
import { Const } from '../const';
import { useDrawing } from '../drawing';
import { mgrRecord } from '../mgrRecord';
import { active3dObjectRayCheck } from '../tools/rays';
import { DialogBase } from './dialogBase';
import { mgrDirector } from './mgrDirector';
import { mgrGuide } from './mgrGuide';
import { vGuideMaskDialog } from './vGuideMaskDialog';
import { SceneBase } from './viewBase';
import { registerViews, require } from './viewRegistry';

const { pointers } = stage;
const STEP = 101;
const NEXT = 102;

let scene: Node2D;
let clicked: string[];

/**
 * Sixty steps count as a second, so 0.1 means six frames.
 */
const wait = (seconds: number) => {
  for (let i = 0; i < seconds * 60; i++) frame.step();
};
const middleOf = (node: Node2D) => node.localToStage({ x: node.width / 2, y: node.height / 2 });
const press = (node: Node2D, finger = 1) => pointers.press(finger, middleOf(node).x, middleOf(node).y);
const lift = (node: Node2D, finger = 1) => pointers.release(finger, middleOf(node).x, middleOf(node).y);

/** Taps each and tells which have heard it. */
function tap(...nodes: Node2D[]): string[] {
  for (const node of nodes) {
    press(node);
    lift(node);
  }
  // Emptying the list here keeps one expectation from seeing the clicks of an earlier one. Clicks
  // made by hand since the last `tap` are handed over too.
  return clicked.splice(0);
}

function addButton(name: string, x: number, y: number, size = 80): Node2D {
  const node = scene.addChild(new Node2D()).pos(x, y).size(size, size);
  Object.assign(node.addScript(ScaleButton), { bTween: false, fOnClick: () => clicked.push(name) });
  // Gives the new script a frame before it is touched.
  frame.step();
  return node;
}

function startLesson(target: Node2D | null, more: object = {}): void {
  // `more` is spread last, so it can replace a default: `{ bindNodeName: '' }` makes a step that
  // points at nothing.
  const step = { id: STEP, bindNodeName: 'target', finishEventId: ['done'], bSave: true, ...more };
  const next = { id: NEXT, finishEventId: ['done'] };
  Object.assign(mgrCfg.allDbs, { guide_db: { [STEP]: { sceneNames: ['vHall'], ...step }, [NEXT]: next } });
  // With null the step starts before its node is known, and a test can register the node later or
  // not at all.
  if (target) mgrGuide.registerGuideNode('target', target);
  mgrGuide.startGuide(STEP);
}

function startDragLesson() {
  const back = addButton('back', 0, 0);
  const [ball, grip] = [addButton('ball', 200, 300), addButton('grip', 200, 600)];
  // `startLesson` registers only the bound node, so the other end of the drag has to be known
  // beforehand.
  mgrGuide.registerGuideNode('grip', grip);
  startLesson(ball, { dragNodeName: 'grip' });
  return { back, ball, grip };
}

// Done once for the whole file, while `onLoad` runs before each test, after the record has been
// emptied.
mgrGuide.__init();
beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  // No effect is made, but the recorded calls tell which effect was meant for which node; the
  // tests of the hands read them.
  vi.spyOn(vGuideMaskDialog.prototype, 'add3DEffectAtFront').mockImplementation(() => {});
  useDrawing({ stage, root2D: stage.root, Node2D, Image, Label, Texture2D });
  Const.require = require;
  registerViews({ DialogBase, vGuideMaskDialog });
  mgrDirector.initScene();
  scene = mgrDirector.get2DSceneLayer().addChild(new Node2D());
  // Moves the scene's origin to the top left corner of the stage, so that button positions read as
  // stage positions.
  scene.pos(-stage.width / 2, -stage.height / 2);
  // Has to match `sceneNames` of the lesson, which is over as soon as another scene shows.
  SceneBase.showingSceneName = 'vHall';
  mgrRecord.record = {};
  mgrGuide.onLoad();
  clicked = [];
});
afterEach(() => {
  mgrGuide.endGuide();
  // The mask fades for 300 ms before it really closes; a second of frames lets that end before its
  // layer is cleared.
  wait(1);
  mgrDirector.clear2DScene();
  mgrDirector.clear2DDialog();
  vi.restoreAllMocks();
});

describe('a step of the tutorial', () => {
  it('lets nothing be touched but its target: not before that is there, and not while it slides in', () => {
    // The mask is laid out for a height of at most 1280, so a target at 2000 is below the screen
    // and there is no hole yet.
    const [back, target] = [addButton('back', 0, 0), addButton('target', 200, 2000)];
    startLesson(null);
    expect(tap(back)).toEqual([]);
    mgrGuide.registerGuideNode('target', target);
    // Checks each frame on its own, since a gap of one frame between the lock before the mask and
    // the mask itself would let a tap through.
    for (let step = 0; step < 30; step++) {
      expect(tap(back)).toEqual([]);
      frame.step();
    }
    target.y = 600;
    // The hole follows the target only when the mask refreshes, so a few frames have to pass after
    // the move.
    wait(0.1);
    expect(tap(back, target)).toEqual(['target']);
    mgrGuide.onGuideMsgEvent({ id: 'done' });
    expect(tap(back)).toEqual(['back']);
  });

  it('keeps other buttons still that reach into its hole', () => {
    // The hole spans 0 to 500 both ways and `confirm` lies wholly inside it, so the mask alone
    // would let its tap through; `bars` is what keeps it still.
    const [board, confirm] = [addButton('board', 0, 0, 500), addButton('confirm', 20, 20)];
    startLesson(board);
    wait(0.1);
    expect(tap(confirm, board)).toEqual(['board']);
  });

  it('keeps the buttons of the scene still while it points at nothing', () => {
    const shop = addButton('shop', 0, 0);
    startLesson(null, { bindNodeName: '' });
    expect(tap(shop)).toEqual([]);
  });

  it('leaves her alone before it shows, where she has to play on', () => {
    const road = addButton('road', 0, 0);
    startLesson(null, { bPlayBefore: true });
    // Far longer than the time after which other lessons let go, to show that this one goes on
    // waiting without a lock.
    wait(60);
    expect(tap(road)).toEqual(['road']);
    expect(mgrGuide.isGuiding()).toBe(true);
  });

  it('draws its drag between where the two ends are now', () => {
    const [ball, grip] = [addButton('ball', 200, 2000), addButton('grip', 200, 2100)];
    mgrGuide.registerGuideNode('grip', grip);
    startLesson(ball, { dragNodeName: 'grip' });
    wait(0.5);
    [ball.y, grip.y] = [700, 800];
    wait(0.1);
    const [finger] = vi.mocked(vGuideMaskDialog.prototype.add3DEffectAtFront).mock.lastCall!.slice(1);
    // The buttons are 80 high, so their middles are at 740 and 840. A finger still drawn between
    // the old places would be near 2040.
    expect((finger as Node2D).y).toBeGreaterThan(740);
    expect((finger as Node2D).y).toBeLessThan(840);
  });

  // At the right edge the middle is 40 from the border and the hand needs 115, so the second hand
  // taps. The wide target is twice as wide as high, over the limit of 1.2, so the room below
  // counts: 40 is left and 80 needed. Moved to 200, 300 both have room, and the first hand is
  // back.
  it.each([
    ['its target is at the right edge', 80, { x: stage.width - 80 }, ['_left', '']],
    ['a wide one is at the foot', 160, { y: stage.height - 80 }, ['_above', '_below']],
  ])('taps from the other side while %s, and keeps both hands alive', (_place, width, edge, hands) => {
    const target = addButton('target', 200, 300);
    Object.assign(target, { width, ...edge });
    startLesson(target);
    const shownHands = () => {
      wait(0.1);
      const hands = vi.mocked(vGuideMaskDialog.prototype.add3DEffectAtFront).mock.calls;
      // The hand that rests may differ by alpha alone, because an invisible node loses its effect.
      expect(hands.every(([, node]) => (node as Node2D).visible)).toBe(true);
      return hands.filter(([, node]) => (node as Node2D).alpha > 0).map(([effect]) => effect);
    };
    expect(shownHands()).toEqual([`eff_ui_xsyd${hands[0]}`]);
    target.pos(200, 300);
    expect(shownHands()).toEqual([`eff_ui_xsyd${hands[1]}`]);
  });

  it('is over when its scene is left, and comes again', () => {
    startLesson(addButton('target', 200, 200));
    SceneBase.showingSceneName = 'vHub';
    wait(0.1);
    expect(mgrGuide.isGuiding()).toBe(false);
    expect(mgrGuide.isFinished(STEP)).toBe(false);
  });

  it.each<[string, (target: Node2D) => void]>([
    ['is destroyed', (target) => target.destroy()],
    ['is hidden', (target) => Object.assign(target, { visible: false })],
    ['stays beside the screen', (target) => target.pos(-500, 0)],
    ['does not end it', (target) => tap(...Array(10).fill(target))],
  ])('lets her go when its target %s, and comes again only at the next start', (_fate, befall) => {
    const [back, target] = [addButton('back', 0, 0), addButton('target', 200, 200)];
    startLesson(target);
    wait(0.1);
    befall(target);
    // The two waits set bounds: after 5 seconds the lock still holds, after 25 it must be gone.
    wait(5);
    expect(tap(back)).toEqual([]);
    wait(20);
    expect(tap(back)).toEqual(['back']);
    // Given up is not finished: the step stays unfinished in the record, yet asking for it again
    // in the same run does not bring it back.
    mgrGuide.startGuide(STEP);
    expect(mgrGuide.isGuiding()).toBe(false);
    expect(mgrGuide.isFinished(STEP)).toBe(false);
  });

  it('that she could not do rests: its lesson goes on when she has done it', () => {
    const [back, target] = [addButton('back', 0, 0), addButton('target', 200, 2000)];
    startLesson(target, { nextId: NEXT });
    wait(10);
    expect(tap(back)).toEqual(['back']);
    // An event that the resting step doesn't wait for must not wake the lesson.
    mgrGuide.onGuideMsgEvent({ id: 'something else' });
    expect(mgrGuide.isGuiding()).toBe(false);
    // The step is no longer showing, but its finishing event still counts, and the lesson moves on
    // to the next one.
    mgrGuide.onGuideMsgEvent({ id: 'done' });
    expect(mgrGuide.isFinished(STEP)).toBe(true);
    expect(mgrGuide.curExecutingGuideId).toBe(NEXT);
    mgrGuide.onGuideMsgEvent({ id: 'done' });
    expect(mgrGuide.isGuiding()).toBe(false);
  });

  it('waits as long as files are on their way, or are asked for again', () => {
    const back = addButton('back', 0, 0);
    startLesson(null);
    // As long as a file is listed here the lock outlasts even 60 seconds; once the list is
    // cleared, ten are enough for it to go.
    loader.failures.set('a file', 1);
    wait(60);
    expect(tap(back)).toEqual([]);
    loader.failures.clear();
    wait(10);
    expect(tap(back)).toEqual(['back']);
  });

  it('shows its drag to her who taps, until she has dragged again and again', () => {
    const { back, ball, grip } = startDragLesson();
    wait(0.1);
    // A tap moves the finger by 0, which is under the 40 that make a drag, so these are not
    // counted as tries.
    for (let i = 0; i < 10; i++) tap(ball);
    wait(30);
    tap(ball);
    expect(mgrGuide.isGuiding()).toBe(true);
    expect(tap(back)).toEqual([]);
    for (let i = 0; i < 10; i++) {
      // From the middle of `ball` to that of `grip` it is 300 down, far over 40, so each round is
      // one try. Ten of them and 30 seconds pass both limits.
      press(ball);
      lift(grip);
    }
    wait(30);
    expect(mgrGuide.isGuiding()).toBe(false);
    expect(tap(back)).toEqual(['back']);
  });

  it('holds no finger when it has ended before its mask stood', () => {
    const { back } = startDragLesson();
    // No frame has passed since the start, so the mask is told to close before it has opened. It
    // must not begin to listen for presses then, or it would go on holding fingers.
    mgrGuide.onGuideMsgEvent({ id: 'done' });
    wait(1);
    expect(tap(back)).toEqual(['back']);
  });

  it.each(['', 'grip'])('leaves the buttons of what stands above its mask alone', (dragNodeName) => {
    mgrGuide.registerGuideNode('grip', addButton('grip', 200, 600));
    startLesson(addButton('target', 200, 200), { dragNodeName });
    wait(0.1);
    const cancel = addButton('cancel', 0, 0);
    // Moved out of the scene to the root above the mask. The position is set again because it now
    // counts from another parent, and it lies outside the hole, which starts at 200.
    mgrDirector.getTipRoot().addChild(cancel);
    cancel.pos(100, 100);
    expect(tap(cancel)).toEqual(['cancel']);
    // The clean-up clears the scene and the dialogs but not the tips, so this one has to be
    // removed here.
    cancel.destroy();
  });
});

it('a dialog takes no touch before it begins to pop in', () => {
  const dialog = mgrDirector.openDialog('DialogBase')!;
  // Read before a frame has passed: the dialog exists, but its pop-in has not begun.
  expect(dialog.touchEnabled).toBe(false);
  wait(0.1);
  expect(dialog.touchEnabled).toBe(true);
});

describe('a second finger', () => {
  it('makes no click after the first one has', () => {
    const [left, right] = [addButton('left', 0, 0), addButton('right', 200, 0)];
    press(left, 1);
    press(right, 2);
    lift(right, 2);
    lift(left, 1);
    // `right` comes from the second finger's lift and `left` from this new tap. A click at the
    // first finger's lift would put `left` in the list twice.
    expect(tap(left)).toEqual(['right', 'left']);
  });

  it('makes none on what a dialog has covered meanwhile', () => {
    const button = addButton('button', 0, 0);
    press(button);
    mgrDirector.openDialog('DialogBase');
    // The finger stays down while the dialog opens, so the click has to be refused at the lift and
    // not at the press.
    wait(0.5);
    lift(button);
    expect(clicked).toEqual([]);
  });
});

describe('a press on a 3D scene', () => {
  it.each<[string, () => void, number]>([
    ['counts on a button of its view', () => {}, 1],
    ['not under a dialog', () => mgrDirector.openDialog('DialogBase'), 0],
    ['not beside the hole of a lesson', () => startLesson(addButton('target', 300, 300)), 0],
    ['not while the view takes no touches', () => Object.assign(scene, { touchEnabled: false }), 0],
  ])('%s', (_case, lock, times) => {
    const button = addButton('button', 0, 0);
    const scene3D = scene.addChild(new Scene3D());
    const heard = vi.fn();
    active3dObjectRayCheck(scene3D, scene3D.addChild(new Camera()), heard);
    // Comes after the listener is set, so the lock has to be looked up at the press itself.
    lock();
    wait(0.5);
    tap(button);
    expect(heard).toHaveBeenCalledTimes(times);
  });
});
