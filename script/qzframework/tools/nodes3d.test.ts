import { describe, expect, it, vi } from 'vitest';
import { type Names, nodeTree } from '../../../dev/nodeTree';
import { AnimationClip, Animator, Node3D, SkinnedMeshRenderer, StandardMaterial } from '../../../engine/3d';
import { frame } from '../../../engine/core';
import { useDrawing } from '../drawing';
import { Tools } from '../tools';

const namesOf = (node: Node3D): Names =>
  Object.fromEntries(node.children.map((child) => [child.name, namesOf(child)]));

describe('nodes of a model', () => {
  const root = nodeTree('root', { body: { arm: { hand: {} } }, hand: {} });

  it('are found by name or path', () => {
    expect(Tools.findNode('hand', root)?.parent?.name).toBe('arm');
    expect(Tools.findNode('foot', root)).toBeNull();
    expect(Tools.findChild(root, 'body//arm').name).toBe('arm');
    expect(['body/leg', 'body/', ''].map((path) => Tools.findChild(root, path))).toEqual([root, root, root]);
  });

  it('carry what is linked to them, at their own place', () => {
    const fan = nodeTree('fan');
    fan.transform.setLocalPosition(1, 1, 1);
    expect(Tools.link2Node('foot', root, fan)).toBe(false);
    expect(Tools.link2Node('arm', root, fan)).toBe(true);
    expect(fan.parent?.name).toBe('arm');
    expect(fan.transform.localPosition.length()).toBe(0);
    Tools.unLink2Node(fan);
    expect(fan.parent).toBeNull();
    Tools.setSprite3dLayer(root, 3);
    expect(Tools.findNode('hand', root)?.layer).toBe(3);
  });

  it('are copied into a part that lacks them, and led by the body', () => {
    const body = nodeTree('rig', { spine: { head: {}, GuadianHat: {} }, leg: {} });
    const dress = nodeTree('rig', { spine: { ribbon: {} } });
    Tools.syncNodeA2NodeB(body, dress, /Guadian/);
    expect(namesOf(dress)).toEqual({ spine: { ribbon: {}, head: {} }, leg: {} });
    const [head, ownHead] = [body, dress].map((model) => Tools.findNode('head', model)!.transform);
    head.position = { x: 1, y: 2, z: 3 };
    nodeTree('stage').addChild(dress).parent!.transform.setLocalPosition(5, 0, 0);
    Tools.syncNodeATransform2NodeBTransform(body, dress);
    expect(ownHead.position.toArray()).toEqual([1, 2, 3]);
  });
});

it('states are played only where they exist', () => {
  const animator = new Node3D().addComponent(Animator);
  animator.addState('idle', new AnimationClip(1, true, []));
  expect(Tools.play(animator, 'idle')).toBe(true);
  expect(Tools.crossFade(animator, 'run')).toBe(false);
  expect(Tools.play(null, 'idle')).toBe(false);
});

it('a model that is hit flashes for a moment', () => {
  useDrawing({ SkinnedMeshRenderer });
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const model = nodeTree('monster', { skin: {} });
  const material = new StandardMaterial();
  model.children[0].addComponent(SkinnedMeshRenderer).sharedMaterials = [material];
  Tools.shark(model);
  expect(material.albedoIntensity).toBe(3);
  for (let i = 0; i < 10; i++) frame.step();
  expect(material.albedoIntensity).toBe(1);
});
