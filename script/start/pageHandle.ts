import { type Node2D, stage } from '../../engine/2d';
import { frame } from '../../engine/core';
import { renderHost } from '../../engine/renderHost';
import { DialogBase } from '../qzframework/view/dialogBase';
import { mgrDirector } from '../qzframework/view/mgrDirector';
import { SceneBase } from '../qzframework/view/viewBase';

interface PageRect {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** The topmost node of that name that can be seen; "vShopDialog/CC_buttonClose" looks within the first name. */
function findSeen(root: Node2D, [name, ...rest]: string[]): Node2D | null {
  const { children } = root;
  for (const child of [...children].sort(
    (a, b) => b.zOrder - a.zOrder || children.indexOf(b) - children.indexOf(a),
  )) {
    if (!child.visible || child.alpha === 0 || child.scaleX === 0 || child.scaleY === 0) continue;
    const inside = child.name === name ? (rest.length === 0 ? child : findSeen(child, rest)) : null;
    const found = inside ?? findSeen(child, [name, ...rest]);
    if (found) return found;
  }
  return null;
}

function rectOf(node: Node2D): PageRect {
  const { left, top } = renderHost.canvas!.getBoundingClientRect();
  const { clientScaleX, clientScaleY } = stage;
  const start = node.localToStage({ x: 0, y: 0 });
  const end = node.localToStage({ x: node.width, y: node.height });
  return {
    x: left + Math.min(start.x, end.x) * clientScaleX,
    y: top + Math.min(start.y, end.y) * clientScaleY,
    width: Math.abs(end.x - start.x) * clientScaleX,
    height: Math.abs(end.y - start.y) * clientScaleY,
  };
}

/** For tests in a browser: what shows, and where. The game itself never asks it. */
export const pageHandle = {
  /** The scene that shows; null while it changes. */
  scene: (): string | null => (mgrDirector.isChangingScene() ? null : SceneBase.showingSceneName),
  /** Whether all managers stand, so that any view can open. */
  ready: (): boolean => mgrDirector._msgHander !== null && mgrDirector.Layer3D !== null,
  /** Open dialogs, the lowest first. */
  dialogs: (): string[] => [...DialogBase.ShowingDialog],
  /** Where a node stands on the page, in page pixels; null when none of that name can be seen. */
  rect(name: string): PageRect | null {
    const node = findSeen(stage.root, name.split('/'));
    return node && rectOf(node);
  },
  /** Lets game time pass faster than a browser without a graphics card can draw it. Files arrive meanwhile. */
  async play(seconds: number): Promise<void> {
    for (let i = 0; i < seconds * 60; i++) {
      frame.step();
      if (i % 10 === 0) await new Promise((done) => setTimeout(done));
    }
  },
  /** Opens a scene or a dialog by its name, wherever the game stands. */
  open(name: string, context: object = {}): void {
    mgrDirector.openByName(name, context);
  },
  /** The root of all that is on the screen. */
  root: (): Node2D => stage.root,
  /** Steps of game time since the start. */
  get step(): number {
    return frame.steps;
  },
};

declare global {
  interface Window {
    twirlvale: typeof pageHandle;
  }
}
