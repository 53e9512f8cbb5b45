import { type Mesh, Texture } from 'three';
import type { ParticleSystem } from 'three.quarks';
import { frame, isShown } from '../core';
import { Component } from './component';
import type { ParticleSpec } from './effectFile';
import { compileAhead } from './gpu';
import type { Node3D } from './node3d';
import { createSystem, ParticleLayer } from './quarks';
import { ShaderRegistry } from './shaderRegistry';

/** A scene that can show particles. */
export interface ParticleHost {
  particles: ParticleLayer | null;
}

const all = new Set<Particles>();

const SHADER = 'Particle';

/** What of a particle system decides on its program: how it faces, and whether its picture has tiles. */
const definesOf = ({ face = 'camera', tiles }: ParticleSpec) => [`FACE=${face}`, ...(tiles ? ['TILES'] : [])];

ShaderRegistry.registerForeign(SHADER, (defineNames) => {
  const face = defineNames.find((name) => name.startsWith('FACE='))?.split('=')[1] as ParticleSpec['face'];
  const spec: ParticleSpec = { life: 1, face, tiles: defineNames.includes('TILES') ? [2, 2] : undefined };
  // The layer is never destroyed, which keeps the program for all scenes.
  const layer = new ParticleLayer();
  layer.add(createSystem(spec, new Texture()));
  for (const batch of layer.drawn) compileAhead(batch as Mesh);
});

/** Sheds particles from its node while that is shown, from the start each time it shows again. */
export class Particles extends Component {
  private spec: ParticleSpec = { life: 1 };
  private texture: Texture | null = null;
  private system: ParticleSystem | null = null;
  private host: ParticleHost | null = null;

  override onAttached(): void {
    all.add(this);
  }

  setUp(spec: ParticleSpec, texture: Texture): void {
    this.spec = spec;
    this.texture = texture;
  }

  override copyFrom(original: this): void {
    if (original.texture) this.setUp(original.spec, original.texture);
  }

  protected override onDestroy(): void {
    this.show(null);
    all.delete(this);
  }

  /** Joins the scene in which it is shown now, or leaves the last one. */
  follow(): void {
    this.show(isShown(this.owner) ? hostOf(this.owner) : null);
    if (this.system) this.host?.particles?.place(this.system, this.owner.transform.worldMatrix);
  }

  private show(host: ParticleHost | null): void {
    if (host === this.host || !this.texture) return;
    if (this.system) this.host?.particles?.remove(this.system);
    this.host = host;
    if (!host) return;
    ShaderRegistry.note(SHADER, definesOf(this.spec));
    host.particles ??= new ParticleLayer();
    this.system ??= createSystem(this.spec, this.texture);
    host.particles.place(this.system, this.owner.transform.worldMatrix);
    host.particles.add(this.system);
  }
}

function hostOf(node: Node3D): ParticleHost | null {
  let root = node;
  while (root.parent) root = root.parent;
  return root.host as unknown as ParticleHost | null;
}

frame.on('animate', () => {
  for (const particles of all) particles.follow();
});
