import { type Node2D, stage } from '../../engine/2d';
import { frame, loader } from '../../engine/core';
import {
  type ContextArg,
  DialogBase,
  type DialogName,
  mgrDirector,
  newView,
  SceneBase,
  type SceneName,
  type ViewName,
} from '../../script/qzframework/view';
import { breathe } from '../monkey/page/world';

/** One thing to do on the way to a screen. All of this folder but `camera.ts` runs in the page. */
export type Step = () => Promise<void>;

/** Seconds of the wall's clock: files come at their own speed, however fast the game's time passes. */
const PATIENCE = 240;
const SETTLE = 1.2;

export const wait =
  (seconds: number): Step =>
  async () => {
    for (let step = 0; step < seconds * 60; step++) {
      frame.step();
      if (step % 10 === 0) await breathe();
    }
  };

export async function until(isTrue: () => unknown, what: string): Promise<void> {
  const end = performance.now() + PATIENCE * 1000;
  while (!isTrue()) {
    if (performance.now() > end) throw new Error(`${what} did not come`);
    await wait(0.1)();
    await new Promise((done) => setTimeout(done, 10));
  }
}

export const descendants = (node: Node2D): Node2D[] =>
  node
    .childrenAsDrawn()
    .flatMap((child) => (child.visible && child.alpha > 0 ? [child, ...descendants(child)] : []));

/** Classes of the nodes that have been on the stage since the page began. */
export const seen = new Set<unknown>();

function noteViews(node: Node2D): void {
  if (Reflect.get(node, 'bResLoaded') !== false) seen.add(node.constructor);
  node.children.forEach(noteViews);
}

/** Until every view and picture that should show has come, and has moved into its place. */
export async function settle(): Promise<void> {
  const isLate = (node: Node2D) => ['bResLoaded', 'ready'].some((flag) => Reflect.get(node, flag) === false);
  const hasCome = () => loader['waiting'].size === 0 && !descendants(stage.root).some(isLate);
  for (const seconds of [0.2, SETTLE, 0.2]) {
    await wait(seconds)();
    await until(hasCome, 'a file');
    noteViews(stage.root);
  }
}

/** The lowest first. */
export const openDialogs = (): DialogBase[] =>
  mgrDirector
    .get2DDialogLayer()
    .childrenAsDrawn()
    .flatMap((root) => root.children.filter((child) => child instanceof DialogBase));

export function closeDialogs(spared?: DialogName): void {
  for (const dialog of openDialogs().reverse()) {
    if (dialog.name === spared) continue;
    // Without what its opener does next.
    dialog.context.fOnClose = undefined;
    DialogBase.prototype.closeDialog.call(dialog, true);
    dialog.__dialogRoot?.destroy();
  }
}

/** Opens a scene anew, without what it offers by itself. */
export const scene =
  <Name extends SceneName>(name: Name, ...[context]: ContextArg<Name>): Step =>
  async () => {
    SceneBase.showingSceneName = null;
    mgrDirector.openByName(name, { ...context });
    await until(() => window.twirlvale.scene() === name, name);
    await settle();
    await wait(2)();
    closeDialogs();
  };

export const dialog =
  <Name extends DialogName>(name: Name, ...[context]: ContextArg<Name>): Step =>
  async () => {
    mgrDirector.openByName(name, { ...context });
    await opened(name)();
  };

/** Puts a part of a screen on the scene, by itself. */
export const part =
  <Name extends ViewName>(name: Name, ...context: ContextArg<Name>): Step =>
  async () => {
    mgrDirector.get2DSceneLayer().addChild(newView(name, ...context) as Node2D);
    await settle();
  };

/** Waits for a dialog that the step before has led to. */
export const opened =
  (name: DialogName): Step =>
  async () => {
    await until(() => descendants(stage.root).some((node) => node.name === name), name);
    await settle();
  };

/** Steps after which no time may pass. */
export const lastMoments = new WeakSet<Step>();

/** Starts something that soon passes, and stops the time that many seconds after `hasBegun`. */
export function catchMoment(start: () => unknown, hasBegun: () => unknown, seconds: number): Step {
  const step = async () => {
    start();
    await until(hasBegun, 'the moment');
    await wait(seconds)();
    noteViews(stage.root);
  };
  lastMoments.add(step);
  return step;
}

export const tap =
  (nodeName: string): Step =>
  async () => {
    const find = () => descendants(stage.root).findLast((node) => node.name === nodeName);
    await until(find, nodeName);
    find()!.event('click', { stageX: 0, stageY: 0 });
    await settle();
  };

/** Sends away the offers that have come over a dialog by chance. */
export const alone =
  (name: DialogName): Step =>
  async () => {
    await opened(name)();
    closeDialogs(name);
  };

/** Does to a view that shows what no button does: a tap on something in 3D, the end of a long dance. */
export const within =
  <View extends Node2D>(kind: abstract new (...args: never[]) => View, act: (view: View) => unknown): Step =>
  async () => {
    act(descendants(stage.root).find((node) => node instanceof kind) as View);
    await settle();
  };
