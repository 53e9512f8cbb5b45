import { DataTexture, type Texture } from 'three';
import { loader, Script } from '../core';
import type { EffectNode } from './effectFile';
import { Node3D } from './node3d';
import { Particles } from './particles';
import { usePlainly } from './texture';
import { TrailRenderer } from './trail';

const DOT = 64;
let softDot: Texture | null = null;

/** White, fading from the middle to the rim. */
function dot(): Texture {
  if (softDot) return softDot;
  const texels = new Uint8Array(DOT * DOT * 4).fill(255);
  for (let i = 0; i < DOT * DOT; i++) {
    const [x, y] = [((i % DOT) + 0.5) / DOT - 0.5, (Math.floor(i / DOT) + 0.5) / DOT - 0.5];
    const inside = Math.max(0, 1 - Math.hypot(x, y) * 2);
    texels[i * 4 + 3] = Math.round(255 * inside ** 1.7);
  }
  softDot = usePlainly(new DataTexture(texels, DOT, DOT), false);
  return softDot;
}

/** A picture that doesn't come is replaced by the dot; the loader has told of it. */
async function pictureOf(path: string | undefined): Promise<Texture> {
  if (!path || typeof createImageBitmap === 'undefined') return dot();
  return (await loader.promise<Texture>(path, 'texture3d')) ?? dot();
}

/** Turns its node at a steady pace. */
class Spin extends Script<Node3D> {
  override onUpdate(): void {
    const [x, y, z] = this.owner.extras.spin;
    this.owner.transform.rotate({ x: x / 60, y: y / 60, z: z / 60 });
  }
}

/** Makes a node tree of an effect file: a template, to be cloned for use. */
export async function buildEffect(file: EffectNode, name: string): Promise<Node3D> {
  const node = new Node3D();
  node.name = file.name ?? name;
  const { transform } = node;
  if (file.at) transform.setLocalPosition(...file.at);
  if (file.turn) transform.setLocalRotationEuler(...file.turn);
  if (file.scale) transform.setLocalScale(file.scale);
  if (file.spin) {
    node.extras = { spin: file.spin };
    node.addScript(Spin);
  }
  for (const spec of [file.particles ?? []].flat())
    node.addComponent(Particles).setUp(spec, await pictureOf(spec.texture));
  if (file.trail)
    node
      .addComponent(TrailRenderer)
      .setUp(file.trail, file.trail.texture ? await pictureOf(file.trail.texture) : null);
  for (const child of file.children ?? []) node.addChild(await buildEffect(child, ''));
  return node;
}
