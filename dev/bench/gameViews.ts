/** What the benchmark asks of the running game; its page imports this. */
import { type Node2D, stage } from '../../engine/2d';
import { Camera, Scene3D } from '../../engine/3d';
import { frame, loader } from '../../engine/core';
import { renderHost } from '../../engine/renderHost';
import { RoleAvatar } from '../../game/avatar/roleAvatar';
import { mgrDirector } from '../../script/qzframework/view/mgrDirector';
import { gameParts } from '../../script/start/gameParts';
import { vLoadingScene } from '../../script/start/vLoadingScene';
import type { Picture } from './content';
import { openView } from './openView';
import { finish, timeFrames } from './timing';

const picture: Picture = {
  frame() {
    frame.step();
    renderHost.draw(stage.root.pixi);
  },
  finish: () => finish(renderHost.gl!),
};

/** Something in every place, and most of it swings. */
const FULL_DRESS = [11020, 12020, 13020, 14020, 15020, 16020, 17020, 18020];

function heroines(node: Node2D = stage.root): RoleAvatar[] {
  const found: RoleAvatar[] = [];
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

/** Script times in a view. */
export async function timeView(name: string, count: number): Promise<ViewTimes> {
  await openView(name, {});
  const figures = heroines();
  for (const heroine of figures) heroine.fillByPartIds(FULL_DRESS);
  // Clothes come, greetings end.
  await pass(10);
  const withHeroines = (active: boolean): Picture => ({
    ...picture,
    frame() {
      for (const heroine of figures) heroine.active = active;
      picture.frame();
    },
  });
  const [all, rest] = await timeFrames([withHeroines(true), withHeroines(false)], count);
  return { all, rest };
}

/** Milliseconds until a new heroine stands there dressed, when none of her files has been loaded yet. */
export async function timeDressing(): Promise<number> {
  gameParts.rehearseHub = (_scene, fetched) => fetched();
  await openView('vLoadingScene', {});
  // The loading scene's own files and shaders would be counted as hers.
  const loading = mgrDirector.get2DSceneLayer().children.find((view) => view instanceof vLoadingScene)!;
  while (loading.curProgress < 1 || loader['waiting'].size > 0) await pass(0.2);
  mgrDirector.get2DSceneLayer().visible = false;
  const scene = stage.root.addChild(new Scene3D());
  // As in the game's scenes, nothing of her is seen before she is dressed.
  scene.visible = false;
  scene.addChild(new Camera()).transform.setLocalPosition(0, 0.8, 4);
  await pass(1);
  picture.frame();
  picture.finish();
  const start = performance.now();
  const heroine = scene.addChild(new RoleAvatar());
  heroine.fillByPartIds(FULL_DRESS);
  await new Promise<void>((done) => heroine.registerLoadEndCallback(done));
  scene.visible = true;
  renderHost.draw(stage.root.pixi);
  return performance.now() - start;
}

/** Goes from scene to scene and waits for each. */
export async function changeScenes(names: string[], times: number): Promise<void> {
  for (let i = 0; i < times; i++) {
    const name = names[i % names.length];
    mgrDirector.openByName(name);
    do await pass(0.5);
    while (window.twirlvale.scene() !== name);
  }
}

/** Takes off the graphics card what would go by itself after a minute out of sight. */
export function freeUnseen(): void {
  renderHost.freeUnseen();
  picture.frame();
}
