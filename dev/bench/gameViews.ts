/** What the benchmark asks of the running game; its page imports this. */
import { type Node2D, stage } from '../../engine/2d';
import { type Node3D, Scene3D } from '../../engine/3d';
import { frame } from '../../engine/core';
import { renderHost } from '../../engine/renderHost';
import { RoleAvatar } from '../../game/avatar/roleAvatar';
import { mgrDirector } from '../../script/qzframework/view/mgrDirector';
import { require } from '../../script/qzframework/view/viewRegistry';
import { openView } from '../openView';
import type { Picture } from './content';
import { finish, timeFrames } from './timing';

const picture: Picture = {
  frame() {
    frame.step();
    renderHost.draw(stage.root.pixi);
  },
  finish: () => finish(renderHost.gl!),
};

function heroines(node: Node2D = stage.root): Node3D[] {
  const found: Node3D[] = [];
  if (node instanceof Scene3D)
    node.root.forEachNode((part) => {
      if (part instanceof RoleAvatar) found.push(part);
    });
  return [...found, ...node.children.flatMap((child) => heroines(child))];
}

/** Lets game time pass faster than it is drawn. */
async function pass(seconds: number): Promise<void> {
  for (let i = 0; i < seconds * 60; i++) {
    frame.step();
    if (i % 10 === 0) await new Promise((done) => setTimeout(done));
  }
}

export interface ViewTimes {
  all: number[];
  /** Without the heroine. */
  rest: number[];
}

/** Script times in a view, or null when the game has none of that name. */
export async function timeView(name: string, count: number): Promise<ViewTimes | null> {
  if (!require.requireModule(name)) return null;
  await openView(name, {});
  // Clothes come, greetings end.
  await pass(10);
  const [all] = await timeFrames([picture], count);
  for (const heroine of heroines()) heroine.active = false;
  const [rest] = await timeFrames([picture], count);
  return { all, rest };
}

/** Goes from scene to scene and waits for each. */
export async function changeScenes(names: string[], times: number): Promise<void> {
  for (let i = 0; i < times; i++) {
    const name = names[i % names.length];
    mgrDirector.open2DScene(name);
    do await pass(0.5);
    while (window.twirlvale.scene() !== name);
  }
}
