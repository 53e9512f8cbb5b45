/*
 * Checks the 3D classes together: transforms, a parsed model, failed loads, animation and ray
 * casts. Small trees come from node, and world values go through rounded before they are compared,
 * so float noise doesn't matter. Paths under res are relative, so the tests must run from the
 * folder that holds it. The tests of the heroine share one parsed model and change it, so a state
 * or a turn from one test is still there in the next.
 */
import { readFile } from 'node:fs/promises';
import { beforeAll, describe, expect, it, vi } from 'vitest';
import { loader } from '../core';
import { AnimationClip } from './clip';
import {
  Animator,
  BoxCollider,
  MeshRenderer,
  Node3D,
  Physics,
  parseModel,
  Ray,
  SkinnedMeshRenderer,
  Vector3,
} from './index';

/**
 * The node is named before it is added, and without a parent it stays the root of its own tree.
 */
function node(name: string, parent?: Node3D): Node3D {
  const made = new Node3D();
  made.name = name;
  parent?.addChild(made);
  return made;
}

/**
 * Rounds to four decimals. Adding 0 turns -0 into 0, which toEqual would otherwise tell apart.
 */
const rounded = ({ x, y, z }: Vector3) => [x, y, z].map((n) => Math.round(n * 1e4) / 1e4 + 0);

describe('Transform', () => {
  it('keeps world values through moved, turned, scaled and mirrored parents', () => {
    const top = node('top');
    const arm = node('arm', top);
    const hand = node('hand', arm);
    top.transform.localPosition = { x: 1, y: 2, z: 3 };
    top.transform.localRotationEuler = { x: 20, y: 130, z: -40 };
    top.transform.setLocalScale(2);
    arm.transform.localRotationEuler = { x: -70, y: 10, z: 5 };
    arm.transform.setLocalScale(-1, 1, 1);
    // These are world values, set below a parent that is turned and scaled by 2 and one that
    // mirrors x. All three are read back at the end, so setting the scale must not disturb the
    // position or rotation set before it.
    hand.transform.position = { x: 4, y: 5, z: 6 };
    hand.transform.rotationEuler = { x: 10, y: 20, z: 30 };
    hand.transform.scale = { x: 1, y: 1, z: 3 };
    const read = () => [
      rounded(hand.transform.position),
      rounded(hand.transform.rotationEuler),
      rounded(hand.transform.scale),
    ];
    expect(read()).toEqual([
      [4, 5, 6],
      [10, 20, 30],
      [1, 1, 3],
    ]);
    // With false the step runs along the world's axes, not the turned ones of top, so the hand
    // goes from y 5 to 6.
    top.transform.translate({ x: 0, y: 1, z: 0 }, false);
    expect(rounded(hand.transform.position)).toEqual([4, 6, 6]);
  });

  it('copies a pose onto a tree with other proportions, and later moves carry it along', () => {
    const source = node('source');
    const sourceTip = node('tip', source);
    source.transform.localRotationEuler = { x: 0, y: 90, z: 0 };
    sourceTip.transform.setLocalPosition(0, 0, 1);
    const target = node('target');
    target.transform.setLocalScale(0.5);
    const targetTip = node('tip', target);
    const leaf = node('leaf', targetTip);
    leaf.transform.setLocalPosition(0, 1, 0);
    // The source's turn of 90 about y brings its tip from (0, 0, 1) to (1, 0, 0). The target's tip
    // takes over that world pose with scale 1, so the leaf stands a full unit above it at (1, 1,
    // 0); the target's scale of 0.5 must not shorten this.
    targetTip.transform.copyWorld(sourceTip.transform);
    expect(rounded(leaf.transform.position)).toEqual([1, 1, 0]);
    // The copied pose is no fixed world value: it still hangs below the target, so moving that by
    // 2 takes tip and leaf along.
    target.transform.translate({ x: 0, y: 0, z: 2 });
    expect(rounded(leaf.transform.position)).toEqual([1, 1, 2]);
  });

  it('looks at points along -z', () => {
    const camera = node('camera');
    camera.transform.localPosition = { x: 0, y: 0, z: 5 };
    expect(rounded(camera.transform.forward)).toEqual([0, 0, -1]);
    // The point lies 5 to the right at the same depth, so the way there is +x. Turning -z to +x
    // takes -90 about y.
    camera.transform.lookAt(new Vector3(5, 0, 5));
    expect(rounded(camera.transform.forward)).toEqual([1, 0, 0]);
    expect(rounded(camera.transform.rotationEuler)).toEqual([0, -90, 0]);
  });
});

describe('a model of the heroine', () => {
  let dress: Node3D;
  beforeAll(async () => {
    // A Buffer can be a view into a larger ArrayBuffer. Copying it into a new Uint8Array gives a
    // buffer that holds just the file's bytes from the start.
    const bytes = await readFile('res/model/heroine/p12001.glb');
    dress = await parseModel(new Uint8Array(bytes).buffer, 'res/model/heroine/p12001.glb');
  });

  it('has its skeleton first and its mesh beside it', () => {
    const [skeleton, mesh] = dress.children;
    expect(skeleton.getComponent(MeshRenderer)).toBeNull();
    const renderer = mesh.getComponent(SkinnedMeshRenderer)!;
    expect(renderer.sharedMaterial?.name).toBe('cloth');
    // findNode gives the first node of a name, so this also fails if another node in the skeleton
    // has a bone's name and comes before it.
    expect(renderer.bones.every((bone) => skeleton.findNode(bone.name) === bone)).toBe(true);
  });

  it('clones with bones of its own, shared shapes and states', () => {
    dress.getComponent(Animator)!.addState('wave', new AnimationClip(1, true, []));
    const copy = dress.clone();
    const [own, other] = [dress, copy].map((model) => model.children[1].getComponent(SkinnedMeshRenderer)!);
    // The copy's renderer must point at the bone of the same name in its own tree. Otherwise
    // moving one model would bend the other.
    expect(other.bones[3]).toBe(copy.findNode(own.bones[3].name));
    expect(other.bones[3]).not.toBe(own.bones[3]);
    expect(other.shapes[0]).toBe(own.shapes[0]);
    expect(copy.getComponent(Animator)!.hasState('wave')).toBe(true);
  });

  it('follows another skeleton on five models in far less than 0.3 ms', () => {
    // Pairs children by index, so both trees need the same form, as clones have. A parent is
    // placed before its children, because moving it later would carry them along.
    const copyPose = (from: Node3D, to: Node3D) => {
      for (let i = 0; i < from.children.length; i++) {
        to.children[i].transform.copyWorld(from.children[i].transform);
        copyPose(from.children[i], to.children[i]);
      }
    };
    const parts = Array.from({ length: 5 }, () => dress.clone());
    const pelvis = dress.findNode('Bip001 Pelvis')!;
    const times: number[] = [];
    for (let i = 0; i < 600; i++) {
      const start = performance.now();
      // A new angle each round keeps the world matrices from being reused from the round before.
      pelvis.transform.localRotationEulerY = i;
      for (const part of parts) copyPose(dress.children[0], part.children[0]);
      times.push(performance.now() - start);
    }
    // The middle of 600 sorted times leaves slow first rounds and single pauses without weight,
    // which a mean would not.
    const median = times.sort((a, b) => a - b)[300];
    expect(median).toBeLessThan(0.3);
  });
});

it.each([
  ['missing', 404],
  ['damaged', 200],
])('gives an empty node for an effect that is %s, and none for a model', async (name, status) => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  // Each call makes a new Response, since a body can be read just once. With status 200 the load
  // gets as far as the text x, which is no valid file.
  const fetch = vi.spyOn(globalThis, 'fetch').mockImplementation(async () => new Response('x', { status }));
  const effect = await loader.promise<Node3D>(`res/effect/${name}.lh`, 'model');
  expect(effect?.name).toBe(name);
  expect(effect?.numChildren).toBe(0);
  // Checked before the model is loaded, so the count covers the effect's warning alone.
  expect(warn).toHaveBeenCalledExactlyOnceWith(expect.stringContaining(name), expect.anything());
  expect(await loader.promise(`res/model/${name}.lh`, 'model')).toBeNull();
  warn.mockRestore();
  fetch.mockRestore();
});

describe('Animator', () => {
  it('moves the faces of copies too', () => {
    const head = node('head');
    // The animator is added before the face exists. In the clone, components are added from the
    // last node to the first, so the face's renderer is there when the head's animator comes.
    head.addComponent(Animator);
    node('face', head).addComponent(MeshRenderer).setShapes([], ['smile']);
    const copy = head.clone();
    const animator = copy.getComponent(Animator)!;
    const values = new Float32Array([1, 1]);
    animator.addState('joy', new AnimationClip(1, true, [{ target: 'smile', kind: 'morph', values }]));
    animator.play('joy');
    animator.advance(0.5);
    expect(copy.getChildByName('face')!.getComponent(MeshRenderer)!.morphWeights).toEqual([1]);
  });

  it('plays, fades, lets go of bones that a clip leaves alone, and stops at the end', () => {
    const model = node('model');
    const arm = node('arm', model);
    const leg = node('leg', model);
    leg.transform.setLocalPosition(9, 0, 0);
    const animator = model.addComponent(Animator);
    // Turns each x into a key (x, 0, 0), so 0 and 1 become six floats: one key at the start and
    // one at the end.
    const track = (target: string, ...x: number[]) => ({
      target,
      kind: 'position' as const,
      values: Float32Array.from(x.flatMap((value) => [value, 0, 0])),
    });
    animator.addState('walk', new AnimationClip(1, true, [track('arm', 0, 1), track('leg', 0, 1)]));
    animator.addState('wave', new AnimationClip(1, false, [track('arm', 4, 5)]));
    const x = () => [arm, leg].map(({ transform }) => Math.round(transform.localPositionX * 1000) / 1000);
    animator.play('walk');
    // After 2.5 rounds of a looping clip of length 1 the pose is that at 0.5, while normalizedTime
    // goes on counting the rounds.
    animator.advance(2.5);
    expect([...x(), animator.currentState!.normalizedTime]).toEqual([0.5, 0.5, 2.5]);
    animator.crossFade('wave', 0.5);
    // Half of the fade is over. The arm lies between 0.5, where walk stood when the fade began,
    // and 4.25 from wave. The leg has no track in wave, so it is on its way to its own 9 and
    // stands at 4.75.
    animator.advance(0.25);
    expect(x()).toEqual([(0.5 + 4.25) / 2, (0.5 + 9) / 2]);
    // Wave doesn't loop, so it holds its last key 5 and normalizedTime stays at 1.
    animator.advance(9);
    expect([...x(), animator.currentState!.normalizedTime]).toEqual([5, 9, 1]);
    expect(animator.play('nothing')).toBe(false);
  });
});

describe('Physics', () => {
  it('hits scaled and moved boxes near before far, but no hidden ones', () => {
    const root = node('root');
    const box = (name: string, z: number) => {
      const made = node(name, root);
      made.transform.setLocalPosition(0, 0, z);
      made.transform.setLocalScale(2);
      made.addComponent(BoxCollider);
      return made;
    };
    // Far is added before near, so the order of the hits must come from sorting by distance.
    box('far', -9);
    box('near', -5);
    box('hidden', -3).active = false;
    const physics = new Physics(root);
    // Scaled by 2, the boxes reach 1 from their middle, so a ray at x 0.9 still meets them. The
    // front of near is at z -4 and that of far at -8, hence 4 and 8. The hidden box would come
    // first, at 2.
    const ray = new Ray(new Vector3(0.9, 0, 0), new Vector3(0, 0, -1));
    expect(physics.rayCastAll(ray).map((hit) => [hit.owner.name, hit.distance])).toEqual([
      ['near', 4],
      ['far', 8],
    ]);
    // The nearest visible box is 4 away, beyond the reach of 3.
    expect(physics.rayCast(ray, 3)).toBeNull();
  });
});

it('feels taps on the zones of the heroine', async () => {
  const bytes = await readFile('res/model/heroine/zq_shenti.glb');
  const physics = new Physics(await parseModel(new Uint8Array(bytes).buffer, 'zq_shenti.glb'));
  // Taps from the front: the ray starts at z 3 and runs along -z. A miss gives undefined, as for
  // height 2, above the head.
  const tap = (height: number) =>
    physics.rayCast(new Ray(new Vector3(0, height, 3), new Vector3(0, 0, -1)))?.owner.name;
  expect([1.4, 1, 0.2, 2].map(tap)).toEqual(['Click_head', 'Click_body', 'Click_foot', undefined]);
});
