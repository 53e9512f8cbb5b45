/** The page of drawing3d.test.ts: purple 2D ground, a 3D scene on it, and a way to read the screen. */
import type { Mesh } from 'three';
import { Image, Label, Node2D, stage, startEngine, Texture2D } from '../engine/2d';
import {
  buildEffect,
  Camera,
  CullMode,
  type Material,
  MeshRenderer,
  Node3D,
  RenderTarget,
  Scene3D,
  StandardMaterial,
  type Texture,
  TrailRenderer,
  Vector4,
} from '../engine/3d';
import { frame, loader } from '../engine/core';
import { renderHost } from '../engine/renderHost';
import { LightMapMaterial } from '../game/avatar/material/lightMapMaterial';
import { loseContext } from './loseContext';

const canvas = document.querySelector('canvas')!;
await startEngine({ canvas, width: 200, height: 200 });
stage.root.addChild(new Node2D()).graphics.rect(0, 0, 200, 200, '#8040c0');
const scene = stage.root.addChild(new Scene3D());
const camera = scene.addChild(new Camera());
camera.orthographic = true;
camera.orthographicVerticalSize = 2;
camera.transform.localPosition = { x: 0, y: 0, z: 5 };

const ribbon = (await buildEffect({ trail: {} }, 'ribbon')).getComponent(TrailRenderer)!.shapes[0];

/** Adds an upright strip of one colour, a quarter of the view wide; a heavy one has as many corners as a set. */
function addStrip(
  left: number,
  color: [number, number, number, number],
  states: Partial<Material> = {},
  isHeavy = false,
): Node3D {
  const strip = ribbon.clone();
  strip.deleteAttribute('color');
  strip.attributes.position.array.set([left, 1, 0, left, -1, 0, left + 0.5, 1, 0, left + 0.5, -1, 0]);
  if (isHeavy) strip.setIndex(Array(5000).fill([0, 1, 2, 2, 1, 3]).flat());
  strip.setDrawRange(0, isHeavy ? Number.POSITIVE_INFINITY : 6);
  const material = Object.assign(new StandardMaterial(), { cull: CullMode.off }, states);
  material.albedoColor = new Vector4(...color);
  const node = scene.addChild(new Node3D());
  const renderer = node.addComponent(MeshRenderer);
  renderer.setShapes([strip]);
  renderer.sharedMaterial = material;
  return node;
}

/** A white strip, heavy as a set, on which a small black shadow follows the node that is returned. */
function addShadowedStrip(left: number): Node3D {
  LightMapMaterial.initShader();
  const material = new LightMapMaterial();
  Object.assign(material, { fakeShadowInnerRadius: 0.05, fakeShadowOuterRadius: 0.1, fakeShadowFactor: 1 });
  const foot = scene.addChild(new Node3D());
  material.setFakeShadowPoint(foot, foot);
  addStrip(left, [1, 1, 1, 1], {}, true).getComponent(MeshRenderer)!.sharedMaterial = material;
  return foot;
}

/** A red dot, half the view wide, that stays. */
async function addDot(to = scene): Promise<Node3D> {
  const particles = { bursts: [[0, 1]] as [number, number][], life: 1000, size: 1, color: '#ff0000' };
  return to.addChild((await buildEffect({ particles }, 'dot')).clone());
}

/** All adverts show the same, each at an address of its own. */
const advert = document.createElement('canvas').toDataURL();
const loadAdvert = (number: number) =>
  loader.promise<Texture2D>(advert.replace(';', `;number=${number};`), 'texture');

const gone: Record<string, WeakRef<object>> = {};

/** Shows a photo, a text, a strip and, in a scene of its own, an effect; then all of them end. */
async function comeAndGo(): Promise<void> {
  const photo = stage.root.addChild(new Image());
  photo.texture = Texture2D.fromPixels(new Uint8Array(4), 1, 1);
  const text = stage.root.addChild(new Label('1'));
  const strip = addStrip(-1, [1, 1, 1, 1]);
  const other = stage.root.addChild(new Scene3D());
  other.addChild(new Camera());
  await addDot(other);
  for (let i = 0; i < 3; i++) frame.step();
  readScreen(0);
  gone.photo ??= new WeakRef(photo.texture.pixi.source);
  gone.strip ??= new WeakRef(strip.getComponent(MeshRenderer)!['parts'][0].material);
  gone.effect ??= new WeakRef((other.particles!.drawn[0] as Mesh).material as object);
  for (const node of [photo, text, strip, other]) node.destroy();
}

async function showAdverts(): Promise<void> {
  gone.advert = new WeakRef((await loadAdvert(0))!.pixi.source);
  for (let i = 1; i <= 20; i++) await loadAdvert(i);
}

/** Lets two minutes pass for the game and for the libraries. */
async function wait(): Promise<void> {
  const now = performance.now.bind(performance);
  performance.now = () => now() + 120_000;
  for (let i = 0; i < 7200; i++) frame.step();
  // They look at their clocks between two frames.
  for (let i = 0; i < 2; i++) await new Promise(requestAnimationFrame);
  readScreen(0);
}

/** What is still in memory of the first that came and went. */
function remains(): string[] {
  const texts = Object.keys(renderHost.renderer!.canvasText['_activeTextures']);
  return [...texts, ...Object.keys(gone).filter((name) => gone[name].deref())];
}

/** Loads a light map and answers the colour of its first texel on the screen. */
async function showLightMap(): Promise<number[]> {
  const path = 'res/lightmap/Lightmap2-0_comp_light.webp';
  loader.clear(path, 'texture3d');
  const material = new StandardMaterial();
  material.cull = CullMode.off;
  material.albedoTexture = await loader.promise<Texture>(path, 'texture3d');
  const strip = addStrip(-1, [1, 1, 1, 1]);
  strip.getComponent(MeshRenderer)!.sharedMaterial = material;
  const color = readScreen(25);
  strip.destroy();
  return color;
}

/** Red, green and blue on the screen, halfway down. */
function readScreen(x: number): number[] {
  renderHost.draw(stage.root.pixi);
  const { gl, resolution } = renderHost;
  const pixel = new Uint8Array(4);
  gl!.readPixels(x * resolution, 100 * resolution, 1, 1, gl!.RGBA, gl!.UNSIGNED_BYTE, pixel);
  return [...pixel.slice(0, 3)];
}

/** What the camera sees, in a picture of its own. */
function takePicture(size: number): Uint8Array {
  camera.renderTarget = new RenderTarget(size, size);
  camera.render();
  return camera.renderTarget.readPixels();
}

const tools = {
  addStrip,
  addShadowedStrip,
  addDot,
  showLightMap,
  step: () => frame.step(),
  readScreen,
  takePicture,
  comeAndGo,
  showAdverts,
  wait,
  remains,
  loseContext: () => loseContext(canvas),
  camera,
};
export type Tools = typeof tools;
Object.assign(window, { tools });
