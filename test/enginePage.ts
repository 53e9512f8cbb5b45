/** The page of engine.test.ts: a picture below, a 3D figure in the middle, a button and a list above them. */
import {
  Box,
  Image,
  Label,
  List,
  loadFonts,
  type Node2D,
  setStageSize,
  stage,
  startEngine,
  Texture2D,
} from '../engine/2d';
import { type AnimationClip, Animator, Camera, type Node3D, Scene3D } from '../engine/3d';
import { loader } from '../engine/core';
import { renderHost } from '../engine/renderHost';
import { loseContext } from './loseContext';

const load = <T>(path: string, type: string): Promise<T> =>
  new Promise((done, fail) =>
    loader.load<T>(path, type, (resource) => (resource ? done(resource) : fail(new Error(path)))),
  );

const canvas = document.querySelector('canvas')!;
await startEngine({ canvas, width: 768, height: 1280 });
setStageSize(window.innerWidth, window.innerHeight);

const ground = stage.root.addChild(new Image());
ground.texture = Texture2D.fromPixels(new Uint8Array([0x80, 0x40, 0xc0, 0xff]), 1, 1);
ground.size(stage.width, stage.height);

// Red light on a patch of the ground doubles its red and leaves the rest.
const lamp = stage.root.addChild(new Image()).pos(0, 200).size(20, 20);
lamp.texture = Texture2D.fromPixels(new Uint8Array([0xff, 0, 0, 0xff]), 1, 1);
lamp.shine();

const scene = stage.root.addChild(new Scene3D());
const camera = scene.addChild(new Camera());
camera.transform.setLocalPosition(0, 0.8, 3);
camera.fieldOfView = 40;
const figure = scene.addChild((await load<Node3D>('res/model/heroine/p12001.lh', 'model')).clone());
const animator = figure.getComponent(Animator)!;
animator.addState('dance', await load<AnimationClip>('res/clip/dance_4101-dance_4101.lani', 'clip'));
animator.play('dance');

/** What the nodes heard, in order. */
const heard: string[] = [];

function addButton(name: string, x: number, y: number): Node2D {
  const button = stage.root.addChild(new Box()).pos(x, y).size(120, 80);
  button.graphics.rect(0, 0, 120, 80, '#ffcc00');
  for (const event of ['press', 'release', 'click'])
    button.on(event, button, () => heard.push(`${name} ${event}`));
  return button;
}
// The first stands before the figure.
addButton('middle', stage.width / 2 - 60, stage.height / 2 - 40);
addButton('left', 20, 20);
addButton('right', stage.width - 140, 20);

class Row extends Box {
  private readonly label = this.addChild(new Label());
  constructor() {
    super();
    this.size(300, 60);
    this.on('click', this, () => heard.push(`row ${this.label.text}`));
  }
  show(text: string): void {
    this.label.text = text;
  }
}
const list = new List<string>();
list.itemClass = Row;
list.repeatX = 1;
list.renderHandler = (row: Row, index) => row.show(list.array[index]);
list.pos(20, stage.height - 220).size(300, 200);
list.dragging = true;
list.array = Array.from({ length: 30 }, (_, i) => String(i));
stage.root.addChild(list);

/** Red, green and blue of the screen at a point of the stage. */
function colorAt(x: number, y: number): string {
  renderHost.draw(stage.root.pixi);
  const { gl, resolution, pixelHeight } = renderHost;
  const pixel = new Uint8Array(4);
  gl!.readPixels(x * resolution, pixelHeight - 1 - y * resolution, 1, 1, gl!.RGBA, gl!.UNSIGNED_BYTE, pixel);
  return [...pixel.slice(0, 3)].join();
}

/** A line through a text that was drawn before its font came, and through one that was made afterwards. */
async function textsAroundFont(): Promise<string[]> {
  const write = (y: number) =>
    Object.assign(stage.root.addChild(new Label()).pos(0, y), { font: 'Late', text: '游戏 Twirl' });
  const lineAt = (y: number) => Array.from({ length: 30 }, (_, i) => colorAt(i * 4, y + 14)).join(' ');
  const early = write(260);
  colorAt(0, 0);
  await loadFonts([{ name: 'Late', file: 'res/font/first700.woff2', weight: 700 }]);
  const late = write(320);
  return [lineAt(early.y), lineAt(late.y)];
}

const tools = {
  heard,
  colorAt,
  textsAroundFont,
  loseContext: () => loseContext(canvas),
  scrolled: () => list.scrollBar.value,
};
export type EngineTools = typeof tools;
Object.assign(window, { engineTools: tools });
