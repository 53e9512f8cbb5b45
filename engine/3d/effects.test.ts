/*
 * Runs effects built from small specs under a bare root node whose host is a plain object instead
 * of a real scene. Time moves only by hand, and each test clones its template before hanging it on
 * the root. Results are read from the host's particle batches and from the trail's draw range.
 */
import type { VFXBatch } from 'three.quarks';
import { beforeEach, describe, expect, it } from 'vitest';
import { frame } from '../core';
import { buildEffect, type Camera, Node3D, type Scene3D, TrailRenderer, Vector3 } from './index';
import type { ParticleHost } from './particles';

let scene: ParticleHost & { isStageRoot: true };
let root: Node3D;
beforeEach(() => {
  scene = { isSceneNode: true, isStageRoot: true, particles: null } as typeof scene;
  root = new Node3D();
  root.host = scene as unknown as Scene3D;
});

const steps = (count: number) => {
  for (let i = 0; i < count; i++) {
    frame.step();
    // Still null until an effect with particles is shown, so steps may run before that.
    scene.particles?.update(1 / 60);
  }
};
const living = () =>
  scene.particles!.drawn.reduce((sum, batch) => {
    for (const system of (batch as VFXBatch).systems) sum += system.particleNum;
    return sum;
  }, 0);

describe('effects', () => {
  it('play from the start each time they are shown', async () => {
    const burst = { bursts: [[0, 8]] as [number, number][], duration: 5, loop: false, life: 0.5 };
    const effect = (await buildEffect({ children: [{ particles: burst }] }, 'burst')).clone();
    steps(3);
    expect(scene.particles).toBeNull();
    root.addChild(effect);
    steps(3);
    expect(living()).toBe(8);
    // Sixty steps make one second, past the 0.5 s life, and without a loop no second burst
    // follows.
    steps(60);
    expect(living()).toBe(0);
    effect.active = false;
    steps(2);
    expect(scene.particles!.drawn).toEqual([]);
    effect.active = true;
    steps(3);
    expect(living()).toBe(8);
    effect.destroy();
    expect(scene.particles!.drawn).toEqual([]);
  });

  it('leave a trail as long as its time, and none at time 0', async () => {
    const effect = (await buildEffect({ trail: { time: 0.5, width: 0.1 } }, 'trail')).clone();
    root.addChild(effect);
    const trail = effect.getComponent(TrailRenderer)!;
    const pieces = () => {
      trail.prepare({ transform: { forward: new Vector3(0, 0, -1) } } as Camera);
      // Two triangles, so six corners, make one piece.
      return trail.shapes[0].drawRange.count / 6;
    };
    const run = (count: number) => {
      for (let i = 0; i < count; i++) {
        effect.transform.translate({ x: 0.1, y: 0, z: 0 });
        frame.step();
      }
    };
    run(100);
    // 0.5 s at 60 steps a second keeps 30 pieces of the 100 steps.
    expect(pieces()).toBe(30);
    trail.time = 0;
    run(1);
    expect(pieces()).toBe(0);
    trail.time = 0.5;
    run(3);
    // Three new steps give two pieces: the old trail doesn't come back.
    expect(pieces()).toBe(2);
  });
});
