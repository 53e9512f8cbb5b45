/** The clothes as they are saved, swinging by the table as it is saved. */
import { readFileSync } from 'node:fs';
import { expect, it } from 'vitest';
import { Node3D } from '../../../engine/3d';
import { frame } from '../../../engine/core';
import { findNode } from '../../../script/qzframework';
import { BoneManager } from './boneManager';
import { mgrMaterial } from './mgrMaterial';

interface SavedNode {
  name: string;
  translation?: [number, number, number];
  children?: number[];
}

const RES = new URL('../../../res/', import.meta.url);
const table = JSON.parse(readFileSync(new URL('cfg/dynamicBoneInfo.json', RES), 'utf8'));
/**
 * An entry with an empty list has no first route and is left out.
 */
const skirts = Object.keys(table).filter((id) => table[id][0]?.route.endsWith('Pelvis'));

/** The skeleton of a saved model on a stage, its legs swung forward by some degrees. */
function wear(id: string, kick: number): BoneManager {
  const file = readFileSync(new URL(`model/heroine/${id}.glb`, RES));
  // A GLB file starts with a 12-byte header, then the length and type of its first chunk in 4
  // bytes each, so the JSON begins at byte 20 and its length stands at byte 12.
  const nodes: SavedNode[] = JSON.parse(file.toString('utf8', 20, 20 + file.readUInt32LE(12))).nodes;
  const add = (parent: Node3D, { name, translation = [0, 0, 0], children = [] }: SavedNode): void => {
    const node = Object.assign(parent.addChild(new Node3D()), { name });
    node.transform.setLocalPosition(...translation);
    if (name.endsWith('Thigh')) node.transform.setLocalRotationEuler(-kick, 0, 0);
    // Children are indexes into the flat node list, so the tree is built depth first from there.
    for (const child of children) add(node, nodes[child]);
  };
  const model = Object.assign(new Node3D(), { isStageRoot: true }).addChild(new Node3D());
  add(model, nodes.find(({ name }) => name === 'root')!);
  // The table has to be in place before the model is put on, since the bones are looked up by its
  // id.
  mgrMaterial.setDynamicBoneInfos(table);
  mgrMaterial.useDynamicBone(model, id);
  frame.step();
  return findNode('Bip001 Pelvis', model)!.getScript(BoneManager)!;
}

/** Where the links come to rest. */
function settle(manager: BoneManager) {
  // Updates are called by hand, 30 in a row, so the result doesn't hang on real time.
  for (let i = 0; i < 30; i++) manager.onLateUpdate();
  return manager.bones.map(({ owner }) => owner.transform.position);
}

/** Metres that a change moves the link that it moves most. */
function moved(manager: BoneManager, change: () => void): number {
  const before = settle(manager);
  change();
  // The largest shift counts, not the average: one pushed link among many still ones is enough to
  // show.
  const most = Math.max(...settle(manager).map((place, i) => place.distanceTo(before[i])));
  // The manager is spent after one measurement, so each test has to call wear for a new one.
  manager.destroy();
  return most;
}

it.each(skirts)('%s hangs free while she stands', (id) => {
  const manager = wear(id, 0);
  // Taking the colliders' radius away should change next to nothing if none of them touches the
  // skirt at rest; 2 mm are allowed.
  expect(moved(manager, () => manager.setColliderRidus(0))).toBeLessThan(0.002);
});

it('a leg pushes the skirt before it', () => {
  // The reverse of the standing case: with the thighs turned by 50 degrees the colliders hold the
  // skirt out, so it must shift by more than 1 cm once their radius is 0.
  const manager = wear('p12001', 50);
  expect(moved(manager, () => manager.setColliderRidus(0))).toBeGreaterThan(0.01);
});

it.each([1, 2, 3, 4, 5, 6] as const)('a gown makes way for larger spheres of size %i', (size) => {
  const manager = wear('p12020', 25);
  // The setter's name is put together from the number, so setCollider1Size to setCollider6Size
  // each get a run of their own, and a sphere without effect fails by itself.
  expect(moved(manager, () => manager[`setCollider${size}Size`](0.2))).toBeGreaterThan(0.01);
});
