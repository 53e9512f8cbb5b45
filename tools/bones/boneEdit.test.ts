/*
 * Checks BoneEdit, its routes and its sliders on a small tree: a stage root, the model, and four
 * nodes in one line below it. Each test starts with an empty table and a fresh BoneEdit that has a
 * model but no node. Where a test looks at the bones, it calls apply first and then steps a frame,
 * because the manager gets the record's values only once it has started.
 */
import { beforeEach, expect, it } from 'vitest';
import { Node3D } from '../../engine/3d';
import { frame } from '../../engine/core';
import { BoneManager } from '../../game/avatar/material/boneManager';
import { mgrMaterial } from '../../game/avatar/material/mgrMaterial';
import { BONE_SLIDERS, BoneEdit, generateRoute } from './boneEdit';

let edit: BoneEdit;
let model: Node3D;
let link: Node3D;

/** Makes nodes below one another. */
const chain = (root: Node3D, ...names: string[]) =>
  names.reduce((parent, name) => {
    const node = parent.addChild(new Node3D());
    node.name = name;
    return node;
  }, root);

beforeEach(() => {
  // The table belongs to the shared mgrMaterial, so records made by one test would otherwise reach
  // the next.
  mgrMaterial.setDynamicBoneInfos({});
  const stage = Object.assign(new Node3D(), { isStageRoot: true });
  model = chain(stage, 'model');
  model.__modelId = 'm';
  link = chain(model, 'toufa', 'Bone001(mirrored)', 'tf_01', 'tf_02');
  edit = new BoneEdit();
  edit.curModel = model;
});

it('names nodes by their way from the model', () => {
  expect(generateRoute(model, model)).toBe('/');
  expect(generateRoute(link.parent!.parent!, model)).toBe('/toufa/Bone001(mirrored)');
});

it('stays inside the model', () => {
  edit.curNode = model.children[0];
  expect(edit.above).toBe(model);
  // The model does have a parent here, the stage; null comes from the comparison with curModel,
  // which keeps the way up from leaving the model.
  edit.curNode = model;
  expect(edit.above).toBeNull();
});

it('lets a chain swing by a new record, whose numbers stay as they are', () => {
  expect(edit.apply()).toBe(false);
  edit.curNode = model.children[0];
  expect(edit.isSwinging).toBe(false);
  expect(edit.apply()).toBe(true);
  expect(edit.isSwinging).toBe(true);
  const sizes = { c1s: 0.05, c2s: 0.05, c3s: 0.05, c4s: 0.05, c5s: 0.05, c6s: 0.05 };
  const record = {
    route: '/toufa',
    cr: 0.05,
    df: 0.3,
    dl: 0.01,
    ...sizes,
    gravity: { x: 0, y: -0.02, z: 0 },
  };
  // On start each slider reads the record and writes it back. Gravity y of -0.02 is read as 0.02
  // and written as -0.02 again, so the record must come out equal.
  frame.step();
  expect(mgrMaterial.dynamicBoneInfos).toEqual({ m: [record] });
  const { bones } = edit.curBoneManager!;
  expect(bones.map(({ maxDisplacement, gravity }) => [maxDisplacement, gravity.y])).toContainEqual([
    0.01, -0.02,
  ]);
});

it('writes what a slider says into record and chain; gravity only pulls down', () => {
  edit.curNode = model.children[0];
  edit.apply();
  frame.step();
  const { curBoneInfo: info, curBoneManager: manager } = edit;
  // The 1 in x and z must be gone afterwards, because the gravity slider replaces the whole
  // vector.
  info!.gravity = { x: 1, y: -0.01, z: 1 };
  const texts = BONE_SLIDERS.map(({ max }) => max.toFixed(3));
  for (const [index, slider] of BONE_SLIDERS.entries()) slider.write(info!, manager!, texts[index]);
  // The record keeps the slider's text as it came, while gravity is turned into a number: 0 -
  // Number("0.050") gives -0.05.
  expect(info).toMatchObject({ df: '1.000', dl: '0.100', c6s: '0.200', gravity: { x: 0, y: -0.05, z: 0 } });
  expect(manager!.bones[0]).toMatchObject({ displacementFactor: 1, maxDisplacement: 0.1 });
});

it('takes record and swing away', () => {
  edit.curNode = model.children[0];
  edit.remove();
  // Removing where no record exists still leaves an empty list under the model id.
  expect(mgrMaterial.dynamicBoneInfos).toEqual({ m: [] });
  edit.apply();
  edit.remove();
  expect(edit.isSwinging).toBe(false);
  expect(edit.curNode.getComponent(BoneManager)).toBeNull();
});
