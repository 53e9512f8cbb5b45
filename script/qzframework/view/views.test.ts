/*
 * Runs views, dialogs and the director on the stage with a queued loader and a frame clock stepped
 * by hand, so that a test decides when a file arrives and how much time passes. The usual course
 * is to open something, call `settle`, and compare `told`, the shared log into which hooks and
 * heard messages write in the order they happen. Scene layer, showing names and dialog list are
 * static and outlive a test, so they are reset before each one and the layers are built anew.
 * Curtain callbacks are kept rather than called, which lets a test stop halfway through a change
 * of scene.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { Image, Label, type Node2D, type SceneFile, stage, Texture2D } from '../../../engine/2d';
import { Node2D as Node2DClass } from '../../../engine/2d/node2d';
import { frame, loader } from '../../../engine/core';
import type { QZProgressBar } from '../component/QZProgressBar';
import type { ScaleButton } from '../component/ScaleButton';
import { Const } from '../const';
import { useDrawing } from '../drawing';
import { MsgHandler } from '../msgHandler';
import { DialogBase } from './dialogBase';
import { mgrDirector } from './mgrDirector';
import { mgrTip } from './mgrTip';
import { SceneBase, ViewBase } from './viewBase';
import { registerViews, require } from './viewRegistry';

/**
 * Adds the classes below to the registry's type, so that their names pass as scene and dialog
 * names. The classes themselves are registered in `beforeEach`.
 */
declare module './viewRegistry' {
  interface Views {
    vFirst: typeof vFirst;
    vSecond: typeof vSecond;
    vAsk: typeof vAsk;
  }
}

const run = (steps: number) => {
  for (let i = 0; i < steps; i++) frame.step();
};
/** Answers the loader's requests of one file; the files themselves stand here. */
const files: Record<string, SceneFile> = {};
/**
 * Requests that wait for an answer, oldest first: the path and the callback that takes the file.
 */
const asked: [string, (file: unknown) => void][] = [];
/**
 * The queue is emptied before the callbacks run, so a request made by one of them waits for the
 * next answer. A path without an entry in `files` gets an empty 10 x 10 scene.
 */
const answer = () => {
  for (const [path, done] of asked.splice(0)) done(files[path] ?? { size: [10, 10], children: [] });
};
/** Everything that opens is open after this. */
const settle = () => {
  for (let i = 0; i < 4; i++) {
    run(2);
    answer();
  }
  run(30);
};

const told: string[] = [];
class vFirst extends SceneBase {
  override sourceName = 'scene/vFirst';
}
class vSecond extends SceneBase {
  override sourceName = 'scene/vSecond';
}
class vAsk extends DialogBase {
  override sourceName = 'dialog/vAsk';
  /**
   * `CC_none` is missing from the dialog's file on purpose, to bring about the warning for a node
   * that is not found.
   */
  override exportNodeNames = ['CC_button1', 'CC_labelText', 'CC_progressBarExp', 'CC_none'];
  button1!: ScaleButton;
  override onOpened(): void {
    told.push('opened');
  }
  override onAnimationFinished(): void {
    told.push('popped');
  }
  override onClosed(): void {
    super.onClosed();
    told.push('closed');
  }
}
/**
 * A curtain that does not move. It stores what the director wants called once the stage is covered
 * and once it is open again, and the test calls these itself.
 */
class FadeCurtain extends ViewBase {
  covered: (() => void) | null = null;
  playCloseAnimation(covered: () => void) {
    this.covered = covered;
  }
  uncovered: (() => void) | null = null;
  playOpenAnimation(uncovered: () => void) {
    this.uncovered = uncovered;
    told.push('uncovered');
  }
}

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  // Nothing arrives by itself: a file stays under way until `answer` is called.
  vi.spyOn(loader, 'load').mockImplementation((path, _type, done) => {
    asked.push([path, done as (file: unknown) => void]);
  });
  useDrawing({ stage, root2D: stage.root, Node2D: Node2DClass, Image, Label, Texture2D });
  Const.require = require;
  registerViews({
    SceneBase,
    DialogBase,
    vFirst,
    vSecond,
    vAsk,
    vWarpSceneNode: FadeCurtain,
    vMsgTip: ViewBase,
  });
  // The name `CC_button1` stands twice, first inside `box` and then beside it, to show which of
  // the two is bound.
  files['res/dialog/vAsk.json'] = {
    size: [400, 300],
    children: [
      { name: 'box', children: [{ name: 'CC_button1', w: 100, h: 50 }] },
      { name: 'CC_button1' },
      { name: 'CC_progressBarExp', w: 10, h: 10, children: [{ name: 'bar', w: 10, h: 10 }] },
      { name: 'CC_labelText', text: 'x' },
    ],
  };
  // The old layer goes before the reference to it is cleared, and the new message handler is in
  // place before `initScene` builds the next layers.
  mgrDirector.Layer2D?.destroy();
  mgrDirector.Layer2D = null;
  mgrDirector.__tipRoot = null;
  mgrDirector.warpSceneNode = null;
  mgrDirector.__loadingSceneName = null;
  SceneBase.showingSceneName = null;
  DialogBase.ShowingDialog.length = 0;
  mgrDirector._msgHander = new MsgHandler();
  mgrDirector.initScene();
  // Emptied after `initScene`, so that a test finds only what it has caused itself.
  told.length = 0;
  asked.length = 0;
});
// A test may end while something is still opening. Its hold on the loading tip would otherwise
// last into the next test, as `beforeEach` does not release it.
afterEach(() => {
  mgrTip.hideLoadingTip('dialogOpen');
  mgrTip.hideLoadingTip('sceneLoad');
  vi.restoreAllMocks();
});

/**
 * Logs each named message together with the view it is about. The trim is for messages that carry
 * no view name, such as `MSG_WARP_SCENE_START`.
 */
const hear = (...names: string[]) => {
  const handle = new MsgHandler();
  handle.registerListeners(
    Object.fromEntries(
      names.map((name) => [
        name,
        (data?: { viewName?: string }) => told.push(`${name} ${data?.viewName ?? ''}`.trim()),
      ]),
    ),
  );
  handle.startProcMsg();
  return handle;
};

describe('a view', () => {
  it('binds the first node of each name, with the script that the name asks for', () => {
    const dialog = mgrDirector.openDialog('vAsk') as vAsk & {
      button1: ScaleButton;
      progressBarExp: QZProgressBar;
      labelText: Label;
    };
    settle();
    expect(dialog.button1.__node.parent?.name).toBe('box');
    expect(dialog.progressBarExp.progress).toBeDefined();
    expect(dialog.labelText.text).toBe('x');
    expect(console.warn).toHaveBeenCalledWith('没有找到节点: CC_none');
    expect(dialog.width).toBe(400);
    expect(dialog.pivotX).toBe(200);
    expect(dialog.nodeResource?.alpha).toBe(1);
  });

  it('waits for its pictures, and never opens once it has lost its parent', () => {
    const picture = { ready: false } as Image;
    const view = new vFirst();
    // The view asks this again while it waits, so one step after `ready` turns true is enough to
    // open it.
    vi.spyOn(view, 'isAllChildResLoaded').mockImplementation(() => picture.ready);
    stage.root.addChild(view);
    settle();
    expect(view.bResLoaded).toBe(false);
    Object.assign(picture, { ready: true });
    run(1);
    expect(view.bResLoaded).toBe(true);

    const lost = new vFirst();
    stage.root.addChild(lost);
    run(2);
    // Only two steps have passed and the file is not answered yet, so the view loses its parent
    // while loading. Being added again later does not take the opening up once more.
    lost.removeSelf();
    settle();
    stage.root.addChild(lost);
    settle();
    expect(lost.bResLoaded).toBe(false);
  });

  it('without a file opens two steps after it was made', () => {
    const fOnLoadingFinished = vi.fn();
    const view = new ViewBase({ fOnLoadingFinished });
    stage.root.addChild(view);
    run(1);
    expect(view.bResLoaded).toBe(false);
    run(1);
    expect(fOnLoadingFinished).toHaveBeenCalledOnce();
  });

  it('that fails while it opens is shown all the same, and says so', () => {
    const error = vi.spyOn(console, 'error').mockImplementation(() => {});
    const fOnLoadingFinished = vi.fn();
    const view = new vFirst({ fOnLoadingFinished });
    // Both hooks throw, and each error is logged by itself, hence two calls. The finish callback
    // still has to come, or whoever waits for the view would wait forever.
    view.onOpened = () => {
      throw new Error('no such item');
    };
    view.customWait = () => {
      throw new Error('nothing to wait for');
    };
    stage.root.addChild(view);
    settle();
    expect(fOnLoadingFinished).toHaveBeenCalledOnce();
    expect(error).toHaveBeenCalledTimes(2);
  });
});

describe('a dialog', () => {
  it('opens, pops in and closes, and says so in this order', () => {
    hear('MSG_DIALOG_OPEN', 'MSG_DIALOG_CLOSE');
    // The list is written into the log to show that the dialog's name is still in it when
    // `fOnClose` runs; it is gone once the closing is over.
    const fOnClose = vi.fn(() => told.push(`fOnClose ${DialogBase.ShowingDialog}`));
    const dialog = mgrDirector.openDialog('vAsk', { fOnClose })!;
    expect(DialogBase.ShowingDialog).toEqual(['vAsk']);
    expect(mgrTip.isShowingLoadingTip()).toBe(true);
    settle();
    expect(mgrTip.isShowingLoadingTip()).toBe(false);
    dialog.closeDialog();
    // The second call falls into the closing that is already running and must add nothing to the
    // log.
    dialog.closeDialog();
    run(20);
    expect(told).toEqual([
      'MSG_DIALOG_OPEN vAsk',
      'opened',
      'popped',
      'MSG_DIALOG_CLOSE vAsk',
      'fOnClose vAsk',
      'closed',
    ]);
    expect(DialogBase.ShowingDialog).toEqual([]);
    expect(dialog.destroyed).toBe(true);
  });

  it('answers a button once, however many fingers press it', () => {
    const dialog = mgrDirector.openDialog('vAsk') as vAsk;
    settle();
    const claim = vi.fn(() => dialog.closeDialog());
    dialog.button1.fOnClick = claim;
    // The middle of the 100 x 50 button, taken through `localToStage` because the pointers work in
    // stage coordinates.
    const { x, y } = dialog.button1.__node.localToStage({ x: 50, y: 25 });
    // Both fingers are down before either is lifted, and a third press follows when the dialog is
    // already closing. `claim` may run for one of them alone.
    for (const finger of [1, 2]) stage.pointers.press(finger, x, y);
    for (const finger of [1, 2]) stage.pointers.release(finger, x, y);
    stage.pointers.press(1, x, y);
    stage.pointers.release(1, x, y);
    expect(claim).toHaveBeenCalledOnce();
  });

  it('stacks above the earlier ones, and one name can stand twice', () => {
    const [first, second] = [mgrDirector.openDialog('vAsk')!, mgrDirector.openDialog('vAsk')!];
    expect(second.__dialogRoot!.zOrder).toBeGreaterThan(first.__dialogRoot!.zOrder);
    first.showTop();
    expect(first.__dialogRoot!.zOrder).toBeGreaterThan(second.__dialogRoot!.zOrder);
    // With `true` the dialog is gone without any further step. One entry of the name leaves the
    // list and the one for the second dialog stays.
    first.closeDialog(true);
    expect(DialogBase.ShowingDialog).toEqual(['vAsk']);
  });

  it('that is closed before it has loaded never shows, and blocks nothing', () => {
    const dialog = mgrDirector.openDialog('vAsk')!;
    // The file has not been answered, so the close meets a dialog that is still loading. Its hold
    // on the loading tip has to go as well.
    dialog.closeDialog();
    settle();
    expect(dialog.destroyed).toBe(true);
    expect(mgrTip.isShowingLoadingTip()).toBe(false);
    expect(told).not.toContain('popped');
  });

  it('that nobody knows is answered with a tip', () => {
    const tip = vi.spyOn(mgrTip, 'showMsgTip').mockReturnValue(new Node2DClass());
    expect(mgrDirector.openDialog('vNowhere' as never)).toBeUndefined();
    expect(tip).toHaveBeenCalledWith('没有找到:vNowhere');
    expect(mgrTip.isShowingLoadingTip()).toBe(false);
  });
});

describe('the director', () => {
  const scenes = () => mgrDirector.get2DSceneLayer().children.map((scene: Node2D) => scene.name);
  // Looked up anew at each use, since a change of scene may bring a curtain of its own.
  const curtain = () =>
    mgrDirector.getTipRoot().children.find((node) => node instanceof FadeCurtain) as FadeCurtain;

  it('changes one scene at a time and announces it', () => {
    hear('MSG_WARP_SCENE_START', 'MSG_WARP_SCENE_COMPLETED');
    const context = {};
    mgrDirector.open2DScene('vFirst', context);
    // `vFirst` is still loading, so this call and the next are dropped, and the log has a single
    // start message.
    mgrDirector.open2DScene('vSecond');
    mgrDirector.open2DScene('vFirst');
    settle();
    expect(scenes()).toEqual(['vFirst']);
    // The director writes the name and the z-index into the very object that the caller passed.
    expect(context).toMatchObject({ viewName: 'vFirst', zIndex: -1 });
    mgrDirector.open2DScene('vFirst');
    expect(told).toEqual(['MSG_WARP_SCENE_START', 'MSG_WARP_SCENE_COMPLETED vFirst']);
  });

  it('builds the next scene behind the curtain, and no touch passes until that has opened', () => {
    mgrDirector.open2DScene('vFirst');
    settle();
    mgrDirector.warpSceneWidthEffect('vSecond');
    expect(scenes()).toEqual(['vFirst']);
    expect(mgrDirector.get2DSceneLayer().touchEnabled).toBe(false);
    // Now the next scene is built. Both stand in the layer while its file loads, and `vFirst`
    // remains the current one until `vSecond` has opened.
    curtain().covered!();
    expect(scenes()).toEqual(['vFirst', 'vSecond']);
    expect(mgrDirector.getCur2DSceneName()).toBe('vFirst');
    told.length = 0;
    settle();
    expect(scenes()).toEqual(['vSecond']);
    // The scene is ready and the curtain has begun to open, but touches stay off until its
    // callback comes.
    expect(mgrDirector.get2DSceneLayer().touchEnabled).toBe(false);
    expect(told[0]).toBe('uncovered');
    curtain().uncovered!();
    expect(mgrDirector.get2DSceneLayer().touchEnabled).toBe(true);
  });

  it('goes to the hub, out of all dialogs, when the record of another page is taken up', () => {
    registerViews({ vHubScene: vFirst });
    mgrDirector.onLoad();
    mgrDirector.startProcMsg();
    const takeUp = () => mgrDirector.sendMsg('MSG_RECORD_TAKEN_OVER');
    mgrDirector.open2DScene('vFirst');
    // The message comes while `vFirst` is still loading, and must lead to the hub all the same
    // once that is done.
    takeUp();
    settle();
    expect(SceneBase.showingSceneName).toBe('vHubScene');
    curtain().covered!();
    settle();
    curtain().uncovered!();
    mgrDirector.openDialog('vAsk');
    // The hub is showing already, so nothing is changed and the dialog stays open.
    takeUp();
    expect(DialogBase.ShowingDialog).toEqual(['vAsk']);
    mgrDirector.open2DScene('vFirst');
    settle();
    takeUp();
    // No step has run since the message: the hub counts as the showing scene from the start of the
    // change, before the curtain has covered anything.
    expect(SceneBase.showingSceneName).toBe('vHubScene');
    expect(DialogBase.ShowingDialog).toEqual([]);
  });

  it('stays free after a scene that nobody knows', () => {
    vi.spyOn(mgrTip, 'showMsgTip').mockReturnValue(new Node2DClass());
    // If the unknown name left the director marked as busy, the call after it would be dropped and
    // the layer would stay empty.
    mgrDirector.warpSceneWidthEffect('vNowhere' as never);
    mgrDirector.open2DScene('vFirst');
    settle();
    expect(scenes()).toEqual(['vFirst']);
  });

  // At width 576 the value rises from 0 at height 1024 to 1 at height 1152, so 1088, which is
  // halfway, gives 0.5. The relatively wider 768 x 1024 stays at 0 instead of falling below it.
  it.each([
    [576, 1024, 0, false],
    [576, 1088, 0.5, false],
    [576, 1152, 1, true],
    [768, 1024, 0, false],
  ])('blends layouts on %i x %i by %f', (width, height, lerp, isOver) => {
    // A copy with another size, so that the real stage keeps its own; `beforeEach` puts the real
    // one back.
    useDrawing({ stage: { ...stage, width, height } as typeof stage });
    expect(mgrDirector.ratioLerpValue).toBeCloseTo(lerp);
    expect(mgrDirector.isDeviceOverHeight()).toBe(isOver);
  });
});

describe('what blocks touches', () => {
  it('stands while any name holds it', () => {
    mgrTip.showLoadingTip('a');
    mgrTip.showLoadingTip('a');
    mgrTip.showLoadingTip('b');
    // Holds are kept by name and not counted, so one call releases `a` although it was shown
    // twice. True comes back when the last name has gone.
    expect(mgrTip.hideLoadingTip('a')).toBeUndefined();
    expect(mgrTip.isShowingLoadingTip()).toBe(true);
    expect(mgrTip.hideLoadingTip('b')).toBe(true);
    expect(mgrTip.__loadingTipNode).toBeNull();
  });

  it('is seen only when it takes longer', () => {
    mgrTip.showLoadingTip('a');
    run(11);
    // The node stands from the first call but is transparent, so a short wait blocks touches
    // without a flicker.
    expect(mgrTip.__loadingTipNode!.alpha).toBe(0);
    run(10);
    expect(mgrTip.__loadingTipNode!.alpha).toBe(1);
    // `afterEach` releases two other names, so this one has to be let go here.
    mgrTip.hideLoadingTip('a');
  });
});
