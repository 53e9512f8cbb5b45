/*
 * Runs the tables of `mgrMaterial` against small node trees. Records are made through the table's
 * own getters, changed in place as an editor would, and then applied to a model. Swinging chains
 * and animations also need a stage root and stepped frames, as their results come later than the
 * call.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { AnimationClip, Animator, MeshRenderer, Node3D, StandardMaterial, Vector4 } from '../../../engine/3d';
import { frame } from '../../../engine/core';
import { BoneManager } from './boneManager';
import { CartoonMaterial } from './cartoonMaterial';
import { mgrMaterial } from './mgrMaterial';

function node(name: string, parent?: Node3D): Node3D {
  const made = new Node3D();
  made.name = name;
  parent?.addChild(made);
  return made;
}

// The tables are static and would carry records from one test into the next.
beforeEach(() => {
  mgrMaterial.setMaterialInfos({});
  mgrMaterial.setDynamicBoneInfos({});
});

describe('the material table', () => {
  it('converts the slots that have a record and hands on texture and name', () => {
    const model = node('model');
    const renderer = node('lian', model).addComponent(MeshRenderer);
    const own = [0, 1, 2].map((i) => Object.assign(new StandardMaterial(), { name: `slot${i}` }));
    renderer.sharedMaterials = own;
    // Makes a record for slot 1 alone. Slot 0 stays a hole in the list and reads as null, so its
    // material is kept.
    const info = mgrMaterial.getMaterial('m', 'lian', 1, true)!;
    // Three cases at once: the colour's alpha of 0 is ignored and becomes 1, an empty colour keeps
    // the constructor's, and 3000 is no mode and so becomes the queue.
    Object.assign(info, { aldobeColor: [0.2, 0.4, 0.6, 0], shadowColor: [], renderMode: 3000 });
    const [first, second, third] = mgrMaterial.setCartonShader(model, 'm');
    expect(first).toEqual(own[0]);
    expect(third).toEqual(own[2]);
    const toon = second as CartoonMaterial;
    expect(toon).toBeInstanceOf(CartoonMaterial);
    expect(toon).toMatchObject({
      name: 'slot1',
      renderQueue: 3000,
      albedoColor: new Vector4(0.2, 0.4, 0.6, 1),
    });
    expect(toon.shadowColor).toEqual(new CartoonMaterial().shadowColor);
    expect(renderer.sharedMaterials[1]).toBe(toon);
  });

  it('knows models that it has nothing for', () => {
    expect(mgrMaterial.getMaterial('m', 'skin', 0)).toBeNull();
    // Asking has created the empty entry, although the answer was null.
    expect(mgrMaterial.materialInfos).toEqual({ m: { skin: [] } });
    expect(mgrMaterial.setCartonShader(null, 'm')).toEqual([]);
  });
});

describe('the table of swinging chains', () => {
  it('puts managers on the nodes that it names and gives them its values once', () => {
    const stage = Object.assign(node('stage'), { isStageRoot: true });
    const model = node('model', stage);
    const hair = node('toufa', model);
    const sphere = node('PZH_1', model);
    // The inner call runs first, so the chain is toufa, tf_01, link.
    node('link', node('tf_01', hair));
    const info = mgrMaterial.getDynamicBone('m', '/toufa');
    // Numbers as text, the way the editor saves them; the manager has to convert them.
    Object.assign(info, { df: '0.261', dl: '0.050' });
    expect(mgrMaterial.useDynamicBone(model, 'm')).toBe(true);
    // `useDynamicBone` only sets `onStarted`; the values reach the manager when it starts, which
    // takes a frame.
    frame.step();
    const manager = hair.getScript(BoneManager)!;
    expect(manager.bones[1].displacementFactor).toBe(0.261);
    expect(manager.bones[1].maxDisplacement).toBe(0.05);
    expect(manager.allColliders.get(manager.part)![0].owner).toBe(sphere);
    expect(manager.allColliders.get(manager.part)![0].radius).toBe(0);
    // Finds the manager that is there already and adds no second one.
    mgrMaterial.useDynamicBone(model, 'm');
    expect(hair.scripts).toHaveLength(1);
    // Leaves an empty list for the model, which counts as having nothing.
    mgrMaterial.removeDynamicBone('m', '/toufa');
    expect(mgrMaterial.useDynamicBone(model, 'm')).toBe(false);
  });
});

describe('playAnimation', () => {
  it('tells the end of each play, and leaves a loop that plays alone', () => {
    const owner = node('box', Object.assign(node('stage'), { isStageRoot: true }));
    const animator = owner.addComponent(Animator);
    animator.addState('jump', new AnimationClip(0.1, false, []));
    animator.addState('idle', new AnimationClip(1, true, []));
    const [loaded, ended] = [vi.fn(), vi.fn()];
    mgrMaterial.playAnimation(animator, 'jump', 0, loaded, ended);
    // "jump" doesn't loop, so it starts again although it is the current state, and each play has
    // its own timer for the end.
    mgrMaterial.playAnimation(animator, 'jump', 0, loaded, ended);
    // The steps together have to last longer than the clip's 0.1 seconds.
    for (let i = 0; i < 9; i++) frame.step();
    expect(loaded).toHaveBeenCalledTimes(2);
    expect(ended).toHaveBeenCalledTimes(2);
    mgrMaterial.playAnimation(animator, 'idle', 0.1, loaded);
    // The loop plays already, so this call returns without a callback: the count rises by one, not
    // two.
    mgrMaterial.playAnimation(animator, 'idle', 0.1, loaded);
    expect(loaded).toHaveBeenCalledTimes(3);
    vi.spyOn(console, 'warn').mockImplementation(() => {});
    // With neither a state nor a path, both callbacks run within the call, so no frame is needed
    // before the checks.
    mgrMaterial.playAnimation(animator, 'unknown', 0.1, loaded, ended);
    expect(loaded).toHaveBeenCalledTimes(4);
    expect(ended).toHaveBeenCalledTimes(3);
  });
});
