import { beforeEach, describe, expect, it } from 'vitest';
import { Node3D, Vector3 } from '../../../engine/3d';
import { frame } from '../../../engine/core';
import { Bone, BoneCollider } from './bone';
import { BoneManager } from './boneManager';

function node(name: string, parent: Node3D, x = 0, y = 0, z = 0): Node3D {
  const made = new Node3D();
  made.name = name;
  made.transform.setLocalPosition(x, y, z);
  return parent.addChild(made);
}

let stage: Node3D;
beforeEach(() => {
  stage = Object.assign(new Node3D(), { isStageRoot: true });
});

/** A skirt of one chain with links 0.2 apart, hanging down. */
function skirt() {
  const hips = node('hips', stage, 0, 1, 0);
  let link = node('qun_01', hips);
  const links = [link];
  for (let i = 1; i < 4; i++) {
    link = node(`link${i}`, link, 0, -0.2, 0);
    links.push(link);
  }
  return { hips, links };
}

const y = (of: Node3D) => Math.round(of.transform.position.y * 1e4) / 1e4;
const x = (of: Node3D) => Math.round(of.transform.position.x * 1e4) / 1e4;

describe('BoneManager', () => {
  it('lets links trail behind: chain starts follow at once, the rest within the greatest distance', () => {
    const { hips, links } = skirt();
    const manager = hips.addScript(BoneManager);
    manager.onStarted = () => manager.setGravity({ x: 0, y: 0, z: 0 });
    frame.step();
    hips.transform.localPosition = { x: 0.05, y: 1, z: 0 };
    frame.step();
    // 0.3 of the way, then drawn in to the length of its link.
    expect([x(links[0]), x(links[1])]).toEqual([0.05, 0.0155]);
    hips.transform.localPosition = { x: 9, y: 1, z: 0 };
    frame.step();
    // 0.1 behind its target, then drawn in to the length of its link.
    const way = links[1].transform.position.distanceTo(links[0].transform.position);
    expect(x(links[1])).toBeGreaterThan(8.9 - 1e-3);
    expect(way).toBeLessThanOrEqual(0.2 + 1e-6);
  });

  it('turns links toward their stepped parents, later ones more slowly', () => {
    const { hips, links } = skirt();
    hips.addScript(BoneManager);
    frame.step();
    const bones = links.map((link) => link.getScript(Bone)!);
    expect(bones.map((bone) => bone.deepth)).toEqual([1, 2, 3, 4]);
    hips.transform.localRotationEuler = { x: 0, y: 90, z: 0 };
    frame.step();
    expect(links.map((link) => Math.round(link.transform.rotationEuler.y))).toEqual([90, 30, 7, 1]);
  });

  it('starts spheres before the hook, so that its sizes hold', () => {
    const { hips } = skirt();
    const names = ['PZD_1', 'PZD_2', 'PZD_3', 'PZD_1_3', 'PZD_4'];
    const spheres = names.map((name) => node(name, hips));
    const manager = hips.addScript(BoneManager);
    let radii: number[] = [];
    const read = () =>
      spheres.map((sphere) => Math.round(sphere.getScript(BoneCollider)!.radius * 1e3) / 1e3);
    manager.onStarted = () => {
      radii = read();
      manager.setCollider1Size('0.062');
    };
    frame.step();
    expect(radii).toEqual([0.05, 0.08, 0.07, 0.035, 0.1]);
    expect(read()).toEqual([0.062, 0.08, 0.07, 0.062, 0.1]);
  });

  it('keeps links out of spheres, also out of the one in the middle of a pair', () => {
    const { hips, links } = skirt();
    node('PZD_L1', hips, -0.1, -0.2, 0);
    node('PZD_R1', hips, 0.1, -0.2, 0.001);
    const middle = node('PZD_4', hips, 5, 5, 5);
    hips.addScript(BoneManager);
    for (let i = 0; i < 30; i++) frame.step();
    expect(x(middle)).toBe(0);
    expect(y(middle)).toBe(0.8);
    const gap = links[1].transform.position.distanceTo(middle.transform.position);
    expect(gap).toBeGreaterThan(0.12);
  });

  it('looks for the spheres of hair in the whole skeleton', () => {
    let top = node('skeleton', stage);
    node('PZH_2', top);
    for (let i = 0; i < 5; i++) top = node(`n${i}`, top);
    const hair = node('toufa', top);
    node('tf_01', hair, 0, 1, 0);
    hair.addScript(BoneManager);
    frame.step();
    const bone = hair.children[0].getScript(Bone)!;
    expect(bone.colliders.map((collider) => collider.owner.name)).toEqual(['PZH_2']);
    expect(bone.gravity).toEqual(new Vector3(0, 0, 0));
  });
});
