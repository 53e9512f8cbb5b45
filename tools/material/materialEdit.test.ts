/*
 * Drives MaterialEdit without a screen and compares two things that have to agree: the material
 * that a slot wears and its record in the table of mgrMaterial. Each test starts with an empty
 * table and a model "m" with three slots on its face and one on its hair. The choice goes from
 * model to skin to slot, as each needs the one before.
 */
import { beforeEach, expect, it } from 'vitest';
import { MeshRenderer, Node3D, StandardMaterial } from '../../engine/3d';
import { mgrMaterial } from '../../game/avatar/material/mgrMaterial';
import { MaterialEdit, skinsOf, valueAt } from './materialEdit';

let edit: MaterialEdit;
/**
 * Looks the record up at every call, so it also sees one that a paste has put in place of another.
 */
const recordOf = (skin: string, index: number) => mgrMaterial.materialInfos['m']?.[skin]?.[index];

/** A model with a node of no look, and meshes with so many materials. */
function model(meshes: Record<string, number>): Node3D {
  const root = new Node3D();
  root.addChild(new Node3D()).name = 'Bip001';
  for (const [name, count] of Object.entries(meshes)) {
    const mesh = root.addChild(new Node3D());
    mesh.name = name;
    // Names such as face0 and face1 let a test see that the toon materials take over the names of
    // those they replace.
    const names = Array.from({ length: count }, (_, i) => `${name}${i}`);
    mesh.addComponent(MeshRenderer).sharedMaterials = names.map((slot) =>
      Object.assign(new StandardMaterial(), { name: slot }),
    );
  }
  return root;
}

beforeEach(() => {
  // The table is shared by all tests here, so records left by one would otherwise reach the next.
  mgrMaterial.setMaterialInfos({});
  edit = new MaterialEdit();
  edit.selectModel(model({ face: 3, hair: 1 }), 'm');
});

it('gives each slot of a chosen skin a record and a toon material', () => {
  expect(skinsOf(edit.curModel!).map(({ name }) => name)).toEqual(['face', 'hair']);
  expect(edit.selectSkin('Bip001')).toBe(false);
  expect(edit.selectSkin('face')).toBe(true);
  expect(mgrMaterial.materialInfos['m']['face']).toEqual(
    Array(3).fill(mgrMaterial.getDefaultCartonMateril()),
  );
  expect(edit.operationRenderer!.sharedMaterials.map((material) => material!.name)).toEqual([
    'face0',
    'face1',
    'face2',
  ]);
});

it('writes what the material really has into the record of the slot that it binds', () => {
  // The table is empty, so the last argument has the record created. It is the very object in the
  // table, which is why later writes show up in info.
  const info = mgrMaterial.getMaterial('m', 'face', 1, true)!;
  Object.assign(info, { shadowRange: 1.5, EdgeHightRange: 0.456, outlineWidth: 0.0123, renderMode: 3001 });
  edit.selectSkin('face');
  edit.selectSlot(1);
  // The material gives 1 back for 1.5, and 0.456 is rounded to 0.46. The outline width skips the
  // rounding, which would turn 0.0123 into 0.01.
  expect(info).toMatchObject({
    shadowRange: 1,
    EdgeHightRange: 0.46,
    outlineWidth: 0.0123,
    renderMode: 3001,
  });
  expect(edit.operatingMaterial!.renderQueue).toBe(3001);
});

it('reads sliders in steps of 0.01, outlines around their middle', () => {
  expect([0, 0.5, 1].map((share) => valueAt('shadowRange', share))).toEqual([0, 0.49, 0.99]);
  // A share of 0.51 less 0.01 is 0.5, the middle, so the width is 0. The right end gives (0.99 -
  // 0.5) / 10 = 0.049.
  expect([0, 0.51, 1].map((share) => valueAt('outlineWidth', share))).toEqual([-0.05, 0, 0.049]);
  edit.selectSkin('face');
  edit.selectSlot(0);
  edit.setNumber('outlineWidth', -0.05);
  // The record keeps the negative width although the material reads back 0.
  expect(recordOf('face', 0)!.outlineWidth).toBe(-0.05);
  expect(edit.operatingMaterial!.outlineWidth).toBe(0);
});

it('keeps a render queue in place of the mode', () => {
  edit.selectSkin('face');
  edit.selectSlot(0);
  // "4 and more" is read as 4. "none" gives NaN and "0" gives 0, and both fall back to the queue
  // already set.
  const queues = ['3001', '4 and more', 'none', '0'].map((text) => {
    edit.setQueue(text);
    return recordOf('face', 0)!.renderMode;
  });
  expect(queues).toEqual([3001, 4, 4, 4]);
  expect(edit.operatingMaterial!.renderMode).toBe(1);
  edit.setMode(5);
  expect(recordOf('face', 0)!.renderMode).toBe(5);
  expect(edit.operatingMaterial!.renderQueue).toBe(3000);
});

it('copies the slot of the same place, and the controls go on with what shows', () => {
  expect(new MaterialEdit().copy()).toBeUndefined();
  edit.selectSkin('face');
  // A chosen skin without a slot gives null, whereas no skin at all gives undefined.
  expect(edit.copy()).toBeNull();
  expect(edit.paste(null)).toBe(false);
  edit.selectSlot(2);
  edit.setColor('shadowColor', { r: 255, g: 51, b: 0 });
  const copied = edit.copy();
  edit.setColor('shadowColor', { r: 0, g: 0, b: 0 });

  expect(edit.paste(copied)).toBe(true);
  // paste changes only the record; choosing the skin again builds the materials from the records
  // and binds the controls to the new one in slot 2.
  edit.selectSkin('face');
  expect(edit.colorOf('shadowColor')).toEqual({ r: 255, g: 51, b: 0 });
  expect(edit.operationRenderer!.sharedMaterials[2]).toBe(edit.operatingMaterial);

  edit.selectSkin('hair');
  edit.paste(copied);
  // The index 2 is kept from the face, but hair has one slot. The paste fills place 2 and leaves a
  // hole at 1, which JSON writes as null.
  expect(JSON.parse(JSON.stringify(mgrMaterial.materialInfos['m']['hair']))[1]).toBeNull();
  expect(recordOf('hair', 2)).toEqual(copied);
});

it('changes nothing while no slot is chosen', () => {
  edit.selectSkin('face');
  edit.selectSlot(0);
  // A new model drops the bound material and record, so the four setters below have nothing to
  // write to, even though the old index remains.
  edit.selectModel(model({ face: 1 }), 'm');
  edit.setNumber('shadowRange', 0.7);
  edit.setMode(4);
  edit.setColor('shadowColor', { r: 1, g: 1, b: 1 });
  edit.setQueue('3001');
  expect(recordOf('face', 0)).toEqual(mgrMaterial.getDefaultCartonMateril());
  expect(edit.selectSlot(0)).toBe(false);
});
