/*
 * Builds the shared content of the comparison through the engine, with the nodes and the heroine's
 * 3D scene under one stage on a single canvas. The engine is started first, then the atlas map and
 * the textures are loaded, and only then are the nodes made. A frame steps the engine and then
 * draws the stage.
 */
import { Image, Label, Node2D, stage, startEngine, useAtlasMap } from '../../engine/2d';
import { type AnimationClip, Animator, Camera, type Node3D, Scene3D } from '../../engine/3d';
import { frame, loader, Tween } from '../../engine/core';
import { renderHost } from '../../engine/renderHost';
import { camera, clip, HEIGHT, MOVE, models, type Picture, pictures, places, textOf, WIDTH } from './content';
import { finish } from './timing';

/**
 * Turns the loader's callback into a promise; an empty result rejects with the path as its
 * message.
 */
const load = <T>(path: string, type: string): Promise<T> =>
  new Promise((done, fail) =>
    loader.load<T>(path, type, (resource) => (resource ? done(resource) : fail(new Error(path)))),
  );

function addNodes(parent: Node2D): void {
  for (const [i, { x, y, size, isText, moves }] of places.entries()) {
    const node = isText
      ? Object.assign(new Label(), { text: textOf(i), font: 'sans-serif', fontSize: 18, color: '#ffffff' })
      : Object.assign(new Image(), { skin: pictures[i % pictures.length], width: size, height: size });
    parent.addChild(node).pos(x, y);
    if (moves) Tween.to(node, { y: y + MOVE.by }, MOVE.ms);
  }
}

/**
 * The models load one after another, and a clone of each joins the scene. A model without an
 * Animator makes this fail.
 */
async function addHeroine(scene: Scene3D): Promise<void> {
  const movement = await load<AnimationClip>(`${clip}.lani`, 'clip');
  for (const path of models) {
    const model = scene.addChild((await load<Node3D>(`${path}.lh`, 'model')).clone());
    const animator = model.getComponent(Animator)!;
    animator.addState('dance', movement);
    animator.play('dance');
  }
}

/** The picture as the game would draw it. */
export async function enginePicture(canvas: HTMLCanvasElement): Promise<Picture> {
  loader.basePath = '/';
  await startEngine({ canvas, width: WIDTH, height: HEIGHT });
  // Awaited before any node exists. The files are loaded with res/ in front, while the skins name
  // them without it.
  useAtlasMap(await load('res/fileconfig.json', 'json'));
  await Promise.all(pictures.map((path) => load(`res/${path}`, 'texture')));
  addNodes(stage.root.addChild(new Node2D()));
  const scene = stage.root.addChild(new Scene3D());
  const view = scene.addChild(new Camera());
  view.transform.setLocalPosition(camera.x, camera.y, camera.z);
  view.fieldOfView = camera.fieldOfView;
  await addHeroine(scene);
  return {
    frame() {
      // Movement comes before drawing, as in the bare picture.
      frame.step();
      renderHost.draw(stage.root.pixi);
    },
    finish: () => finish(renderHost.gl!),
  };
}
