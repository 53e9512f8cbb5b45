/*
 * Tests the heroine's figure from outside: what she wears, what hangs on her, which clips she
 * plays and whom she calls back. No file is really read: `loader.load` is replaced, each request
 * lands in `asked`, and `arrive` answers it with a small node tree or a clip. Time passes only
 * when `steps` drives the frame loop, so each wait is an exact number of frames. The tables, the
 * model cache and the pool are set up anew before each test, and `bFast` decides whether files
 * come by themselves or wait for the test to bring them in.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { type Names, nodeTree } from '../../dev/nodeTree';
import { AnimationClip, Animator, MeshRenderer, Node3D } from '../../engine/3d';
import { frame, loader } from '../../engine/core';
import { mgrCfg, mgrLoader, useDrawing } from '../../script/qzframework';
import { GRIP } from './grip';
import { PartType } from './partType';
import { RoleAvatar } from './roleAvatar';

/**
 * `Guadian_hand` matches the pattern of nodes that only mark a place, so it must not turn up in
 * the completed skeletons of the clothes.
 */
const HANDS = { 'Bip001 R Hand': {}, 'Bip001 L Hand': {}, Guadian_hand: {} };
/**
 * The order of the children counts: the figure takes the body's first child, `root`, for the
 * skeleton.
 */
const BODY = {
  root: { Bip001: { Head: {}, ...HANDS }, 'Bip001 R Foot': {}, 'Bip001 R Finger0': {} },
  skin: {},
};
/**
 * The dress has two models, to check their order. Part 41 names a link point of its own, which
 * goes before the `Head` that its type has in `part_type_db`.
 */
const PARTS: [id: number, type: PartType, models: string[], more?: object][] = [
  [10, PartType.hair, ['hair10']],
  [11, PartType.hair, ['hair11']],
  [20, PartType.dress, ['dress20', 'belt20']],
  [40, PartType.headDec, ['hat40']],
  [41, PartType.headDec, ['hat41'], { assignLinkPoint: 'Bip001 L Hand' }],
  [70, PartType.handDec, ['wand70']],
  [80, PartType.backDec, ['wings80']],
  [100, PartType.face, ['face100']],
];
/**
 * Lengths are in seconds, and the tests below count on them. Each key is id, path and url at once,
 * which is how `arrive` finds the clip.
 */
const CLIPS: Record<string, AnimationClip> = {
  'idle-idle_01': new AnimationClip(2, true, []),
  wave: new AnimationClip(3, false, []),
  bow: new AnimationClip(1, false, []),
  smile: new AnimationClip(1, false, []),
};

/** Files that are asked for, in order; `arrive` brings one in. */
let asked: { url: string; done: (resource: unknown) => void }[];
/** False: files wait for `arrive`. */
let bFast: boolean;
let scene: Node3D;

/**
 * Each call builds new objects. All parts get the same tree: a `Bip001` with one node that the
 * body lacks, so that completing it from the body can be seen.
 */
const templates = () =>
  Object.fromEntries([
    ['zq_shenti', BODY],
    ...PARTS.flatMap(([, , models]) => models).map((id) => [
      id,
      { root: { Bip001: { cloth: {} } }, mesh: {} },
    ]),
  ]);
/**
 * Answers the oldest request whose url contains the text; with no text that is simply the oldest
 * one. The request leaves the list before `done` runs, since `done` may ask for more files. A url
 * ending in `.lh` gets a node tree, anything else a clip, or undefined if `CLIPS` has none.
 */
function arrive(text = ''): void {
  const index = asked.findIndex(({ url }) => url.includes(text));
  if (index < 0) return;
  const [{ url, done }] = asked.splice(index, 1);
  const name = url.match(/(\w+)\.lh$/)?.[1];
  done(name ? nodeTree(name, templates()[name]) : CLIPS[url]);
}
/**
 * Sixty frames make a second: 0.05 is 3 frames, 0.3 is 18. A fraction of a frame would count as a
 * whole one.
 */
const steps = (seconds: number) => {
  for (let i = 0; i < seconds * 60; i++) frame.step();
};
/** A copy of a model, as callers hand it over. */
function newModel(modelId: string): Node3D {
  // The resource is put into the cache first, so that the pool can hand out a copy without a
  // request to the loader.
  mgrLoader.allRess.set(`${modelId}.lh`, { res: nodeTree(modelId) });
  return mgrLoader.Pool.getModel(modelId);
}
function newAvatar(): RoleAvatar {
  return scene.addChild(new RoleAvatar());
}
/** Dressed in the defaults, everything told. */
function readyAvatar(): RoleAvatar {
  const avatar = newAvatar();
  steps(0.3);
  return avatar;
}
/**
 * While the speed is 0 a second passes in which no clip moves on, so a flow that waits for `wave`
 * ends a second later: after 4 instead of 3.
 */
function pauseAndReplace(avatar: RoleAvatar): void {
  avatar.pause();
  avatar.playAnimation('bow');
  steps(1);
  avatar.resume();
}
/**
 * Number keys come in ascending order, so ids are sorted by type. A slot that was emptied shows as
 * 0, one that was never filled is left out.
 */
const wornIds = (avatar: RoleAvatar) => Object.values(avatar.parts).map((worn) => worn?.partId ?? 0);

beforeEach(() => {
  asked = [];
  bFast = true;
  useDrawing({ Node3D });
  vi.spyOn(console, 'log').mockImplementation(() => {});
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.spyOn(loader, 'load').mockImplementation((url, _type, done) => {
    asked.push({ url, done: done as (resource: unknown) => void });
    // `bFast` is read when a file is asked for. Setting it to true later doesn't release requests
    // that already wait; those still need `arrive`.
    if (bFast) frame.once(0, {}, () => arrive(url));
  });
  // Cache and pool belong to a loader that all tests share. Left as they are, models of the
  // previous test would come without a request and `asked` would stay empty.
  mgrLoader.allRess.clear();
  Object.assign(mgrLoader, { pool: null });
  const byId = <Row extends { id: number | string }>(rows: Row[]) =>
    Object.fromEntries(rows.map((row) => [row.id, row]));
  // Types 1, 2 and 100 have defaults and are required, so a plain figure wears 10, 20 and 100.
  // Only type 4 has a link point; wand and wings are treated like clothes with a skeleton.
  mgrCfg.allDbs = {
    part_db: byId(PARTS.map(([id, type, modelId, more]) => ({ id, type, modelId, name: `n${id}`, ...more }))),
    part_type_db: byId([
      { id: 1, defaultPartId: 10, bRequired: true },
      { id: 2, defaultPartId: 20, bRequired: true },
      { id: 4, linkPoint: 'Head' },
      { id: 7 },
      { id: 8 },
      { id: 100, defaultPartId: 100, bRequired: true },
    ]),
    model_db: byId(Object.keys(templates()).map((id) => ({ id, modelPath: '', modelName: id }))),
    animation_db: byId(Object.keys(CLIPS).map((id) => ({ id, path: id }))),
  };
  scene = Object.assign(new Node3D(), { isStageRoot: true });
});
afterEach(() => {
  scene.destroy();
  vi.restoreAllMocks();
});

describe('dressing', () => {
  it('puts on the defaults, or what was asked for before the body came', () => {
    bFast = false;
    const avatar = newAvatar();
    // Before the body is there, `clear` already queues the defaults. The next call overrides the
    // hair: of 10 and 11 the later one counts, and 7777, which has no row, is passed over.
    avatar.clear();
    avatar.fillByPartIds([10, 11, 7777]);
    expect(avatar).toMatchObject({ bLoading: true, bLoadingPart: false });
    bFast = true;
    arrive('zq_shenti');
    steps(0.1);
    expect(wornIds(avatar)).toEqual([11, 20, 100]);
    expect(avatar.parts[PartType.dress]!.nodes.map(({ node }) => node.__modelId)).toEqual([
      'dress20',
      'belt20',
    ]);
    expect(avatar.bLoading).toBe(false);
  });

  it('loads what she needs first, and tells each circle of callers when its parts are on', () => {
    const avatar = readyAvatar();
    bFast = false;
    const told: string[] = [];
    avatar.fillByPartIds([40, 11]);
    avatar.registerLoadEndCallback(() => told.push('needed'));
    avatar.registerAllLoadEndCallback(() => told.push('all'));
    steps(0.2);
    expect(asked.map(({ url }) => url)).toEqual(['hair11.lh']);
    expect(told).toEqual([]);
    // `getPartIds` prefers an id in `unloadedPartIds` to the worn one. Hair 11 is no longer listed
    // there once its loading has begun, so 10 shows until the new hair is on.
    expect(avatar.getPartIds()).toEqual([10, 20, 100]);
    arrive('hair11');
    steps(0.05);
    expect(told).toEqual([]);
    steps(0.2);
    expect(told).toEqual(['needed']);
    // This request is still waiting, so it shows at once in place of hair 11. The hat doesn't
    // show, because its type is bare until it is on.
    avatar.fillByPartIds([10]);
    expect(avatar.getPartIds(true)).toEqual([-1, -2, 10, 20, 100]);
    // Only the hat needs bringing in: `hair10` was loaded for the default outfit and is still in
    // the cache.
    arrive('hat40');
    steps(0.3);
    expect(told).toEqual(['needed', 'all']);
    expect(avatar.getPartIds()).toEqual([10, 20, 40, 100]);
  });

  it('completes the skeleton of clothes, once, without what hangs on the body', () => {
    const avatar = newAvatar();
    const snack = newModel('hat40');
    avatar.linkMode2RHand(snack);
    steps(0.2);
    const names = (type: PartType) =>
      avatar
        .getNodeByType(type)!
        .findNode('Bip001')!
        .children.map(({ name }) => name);
    // The clothes' own node comes first, then what was lacking, in the body's order.
    const complete = ['cloth', 'Head', 'Bip001 R Hand', 'Bip001 L Hand'];
    expect(names(PartType.hair)).toEqual(complete);
    expect(avatar.getNodeByType(PartType.hair)!.findNode('Bip001 R Hand')!.numChildren).toBe(0);
    const hair = avatar.getNodeByType(PartType.hair)!;
    avatar.reload();
    steps(0.2);
    // `reload` gives the hair to the pool and gets the same node back, its skeleton already
    // complete. A second completion must add no doubles.
    expect(avatar.getNodeByType(PartType.hair)).toBe(hair);
    expect(names(PartType.hair)).toEqual(complete);
    expect(snack.parent).toBeNull();
  });

  it('hangs linked parts on the body, a part of its own point there', () => {
    const avatar = readyAvatar();
    avatar.fillByPartIds([40]);
    steps(0.1);
    const hat = avatar.getNodeByType(PartType.headDec)!;
    expect(hat.parent!.name).toBe('Head');
    // A part on a link point keeps its own tree; only parts with the body's skeleton are
    // completed.
    expect(hat.findNode('Head')).toBeNull();
    avatar.fillByPartIds([41]);
    steps(0.1);
    expect(avatar.getNodeByType(PartType.headDec)!.parent!.name).toBe('Bip001 L Hand');
    expect(hat.parent).toBeNull();
  });

  it('hides what stands out above her head in a closed hat, but not in one that is made for it', () => {
    // Puts a model with other children into the cache before anyone asks for it. `__modelId` is
    // needed because the name of the hat's opening is made from the hair's model id.
    const bring = (modelId: string, children: Names) =>
      mgrLoader.allRess.set(`${modelId}.lh`, {
        res: Object.assign(nodeTree(modelId, children), { __modelId: modelId }),
      });
    bring('hair10', { root: {}, above: {} });
    bring('hair11', { root: {}, above: {} });
    bring('hat40', { root: { Closed: {}, Opening_hair11: {} } });
    const avatar = readyAvatar();
    const isShown = (...partIds: number[]) => {
      avatar.fillByPartIds(partIds);
      steps(0.1);
      return avatar.getNodeByType(PartType.hair)!.getChildByName('above')!.active;
    };
    // No hat: shown. Closed hat over `hair10`, which has no opening there: hidden. `hair11` finds
    // `Opening_hair11`: shown. Back to `hair10`: hidden again.
    expect([isShown(10), isShown(40), isShown(11), isShown(10)]).toEqual([true, false, true, false]);
    avatar.removePart(40);
    expect(isShown()).toBe(true);
  });

  it('closes her fingers around what she holds, also in a clip that opens them', () => {
    const avatar = readyAvatar();
    const fingers = avatar.baseBody!.findNode('Bip001 R Finger0')!.transform;
    // A single key without any rotation, which would hold the finger straight.
    const track = {
      kind: 'rotation',
      target: 'Bip001 R Finger0',
      values: new Float32Array([0, 0, 0, 1]),
    } as const;
    avatar.baseBodyAnimator!.addState('open', new AnimationClip(2, true, [track]));
    avatar.playAnimation('open');
    avatar.fillByPartIds([70]);
    steps(0.5);
    // The clip writes its rotation each frame, and the grip goes over it in the late update, so
    // the grip is what remains.
    expect(fingers.localRotation.z).toBeCloseTo(GRIP[2]);
    avatar.removePart(70);
    // No frame passes in between: emptying the hand's slot resets the finger itself.
    expect(fingers.localRotation.z).toBe(0);
  });

  it('switches off skeletons that nothing swings, but never a mesh', () => {
    const avatar = newAvatar();
    mgrLoader.allRess.set('wings80.lh', { res: nodeTree('wings80', { feathers: {} }) });
    // The wings' first child, which would be switched off as a bare skeleton, now draws something
    // and has to stay on.
    mgrLoader.allRess.get('wings80.lh')!.res.children[0].addComponent(MeshRenderer);
    avatar.fillByPartIds([80]);
    steps(0.1);
    const firstOf = (type: PartType) => avatar.getNodeByType(type)!.children[0].active;
    expect([firstOf(PartType.dress), firstOf(PartType.backDec)]).toEqual([false, true]);
  });

  it('goes back to the defaults, but not while parts are loading', () => {
    const avatar = readyAvatar();
    avatar.fillByPartIds([40, 11]);
    steps(0.1);
    avatar.clear();
    // No frame passes after `clear`: hair 10 is in the cache and goes on within the call. The
    // hat's type has no default and stays empty, hence the 0.
    expect(wornIds(avatar)).toEqual([10, 20, 0, 100]);
    bFast = false;
    avatar.fillByPartIds([80]);
    steps(0.05);
    // The wings are still on their way, so this call changes nothing and they are put on below.
    avatar.clear();
    expect(avatar.bLoadingPart).toBe(true);
    arrive();
    steps(0.05);
    expect(avatar.getPartIds()).toEqual([10, 20, 80, 100]);
    // The id only tells the type: she wears hair 10, and that is what comes off.
    avatar.removePart(11);
    expect(avatar.getPartIds()).toEqual([20, 80, 100]);
  });

  it('gives everything back when she leaves, and calls nobody any more', () => {
    const avatar = readyAvatar();
    // A copy, because the figure's own list of children empties as the models leave.
    const models = avatar.children.slice();
    const gift = newModel('hat40');
    avatar.linkMode2RHand(gift);
    // A model hangs in one place at a time: linking it again moves it, and it is listed once.
    avatar.linkMode2LHand(gift);
    expect(avatar.linkedModels).toEqual([gift]);
    bFast = false;
    avatar.fillByPartIds([11]);
    const told = vi.fn();
    avatar.registerLoadEndCallback(told).registerAllLoadEndCallback(told);
    steps(0.05);
    avatar.destroy();
    arrive();
    steps(0.5);
    // Models belong to the pool, so they must be detached but not destroyed along with her.
    expect([gift, ...models].filter((model) => model.parent || model.destroyed)).toHaveLength(0);
    expect(told).not.toHaveBeenCalled();
  });
});

describe('moving', () => {
  it('tells how long a clip takes and when it ends, under her speed, and then idles', () => {
    const avatar = readyAvatar();
    avatar.timeScale = 2;
    const told: unknown[] = [];
    avatar.playAnimation(
      'wave',
      0,
      (seconds) => told.push(seconds),
      () => told.push('end'),
    );
    // At double speed the 3 seconds of `wave` take 1.5. After 0.15 + 1.25 = 1.4 seconds it still
    // runs, 0.1 later it has ended.
    steps(0.15);
    expect(told).toEqual([1.5]);
    steps(1.25);
    expect(told).toEqual([1.5]);
    steps(0.1);
    expect(told).toEqual([1.5, 'end']);
    steps(0.2);
    expect(avatar.isCurAnimationId('idle-idle_01')).toBe(true);
    // `resume` sets the speed to 1; it doesn't bring back the 2 from before the pause.
    avatar.pause();
    avatar.resume();
    expect(avatar.timeScale).toBe(1);
  });

  it('forgets the end of a clip that another one replaced; a repeat starts anew unless it is unwanted', () => {
    const avatar = readyAvatar();
    const [waved, bowed, loaded] = [vi.fn(), vi.fn(), vi.fn()];
    avatar.playAnimation('wave', 0.1, null, waved);
    steps(0.5);
    avatar.playAnimation('bow', 0.1, null, bowed, true, false);
    steps(0.5);
    // The fifth argument is false here: `bow` is already playing, so the request is dropped
    // together with its callbacks.
    avatar.playAnimation('bow', 0.1, loaded, bowed, false, false);
    steps(0.2);
    expect(loaded).not.toHaveBeenCalled();
    expect(bowed).not.toHaveBeenCalled();
    // Now the repeat is wanted. The first `bow` was 0.7 of its 1 second in, and its end is
    // forgotten, so `bowed` is called once, for the new run. With false as the last argument she
    // stays in `bow` instead of idling.
    avatar.playAnimation('bow', 0.1, loaded, bowed, true, false);
    steps(3);
    expect(waved).not.toHaveBeenCalled();
    expect(bowed).toHaveBeenCalledTimes(1);
    expect(avatar.isCurAnimationId('bow')).toBe(true);
    expect(avatar.isPlayFinished()).toBe(true);
  });

  // The number is the time until `ended`, in seconds. Replaced after half a second, `wave` still
  // counts with its full 3 seconds, not with the 1 of `bow`; a loop counts as one round.
  it.each<[string, string, (avatar: RoleAvatar) => void, number]>([
    ['plays to its end', 'wave', () => {}, 2.7],
    ['is replaced', 'wave', (avatar) => avatar.playAnimation('bow'), 3],
    ['loops', 'idle-idle_01', () => {}, 2],
    ['is paused and then replaced', 'wave', pauseAndReplace, 4],
    ['comes too late', 'slow', () => {}, 5.9],
  ])('lets a flow go on, once, when the clip that it waits for %s', (_case, clip, meanwhile, seconds) => {
    mgrCfg.allDbs['animation_db']['slow'] = { id: 'slow', path: 'slow' };
    const avatar = readyAvatar();
    bFast = clip !== 'slow';
    const told: string[] = [];
    const start = frame.steps;
    avatar.perform(clip, { begun: () => told.push('begun'), ended: () => told.push('ended') });
    steps(0.5);
    meanwhile(avatar);
    // Gives up after 600 frames, ten seconds, so that a flow that never goes on fails the test
    // instead of hanging it.
    while (!told.includes('ended') && frame.steps - start < 600) frame.step();
    // A precision of 0.7 digits allows a difference of just under 0.1 seconds. With the 0.12 taken
    // off, 5.9 for `slow` means about 6.02 seconds after the request.
    expect((frame.steps - start) / 60 - 0.12).toBeCloseTo(seconds, 0.7);
    // The slow clip comes when the flow has long gone on; neither callback may be called a second
    // time.
    asked.pop()?.done(CLIPS['bow']);
    steps(8);
    expect(told).toEqual(['begun', 'ended']);
  });

  it.each(['unknown', 'lost'])('goes on at once when a clip is %s', (clip) => {
    // `lost` has a row but no clip, so its request is answered with undefined; `unknown` has no
    // row at all.
    mgrCfg.allDbs['animation_db']['lost'] = { id: 'lost', path: 'lost' };
    const avatar = newAvatar();
    const told: unknown[] = [];
    avatar.playAnimation(
      clip,
      0.1,
      (seconds) => told.push(seconds),
      () => told.push('end'),
    );
    // She has no face yet, so this request is dropped without calling back, while the one for the
    // body is answered with a length of 0 and an end.
    avatar.playFaceAnimation(clip, 0.1, () => told.push('too early'));
    steps(0.3);
    avatar.playFaceAnimation(
      clip,
      0.1,
      () => told.push('face'),
      () => told.push('face end'),
    );
    steps(0.05);
    expect(told).toEqual([0, 'end', 'face', 'face end']);
  });

  it('plays faces on the face and wing beats on wings that have them', () => {
    const avatar = readyAvatar();
    const [loaded, ended] = [vi.fn(), vi.fn()];
    bFast = false;
    avatar.playFaceAnimation('smile', 0.1, loaded, ended);
    // The second request takes the place of the first, whose callbacks are dropped: one call each,
    // though both requests passed the same functions.
    avatar.playFaceAnimation('smile', 0.1, loaded, ended);
    arrive();
    arrive();
    steps(1.1);
    expect(loaded).toHaveBeenCalledTimes(1);
    expect(ended).toHaveBeenCalledTimes(1);
    const face = avatar.getNodeByType(PartType.face)!.getComponent(Animator)!;
    expect(face.currentState?.name).toBe('smile');
    // Without wings nothing is played and nobody is called, so the count stays at 1.
    avatar.playWingAnimation('flap', 0, loaded);
    expect(loaded).toHaveBeenCalledOnce();
    bFast = true;
    avatar.fillByPartIds([80]);
    steps(0.1);
    avatar.getNodeByType(PartType.backDec)!.getComponent(Animator)!.addState('flap', CLIPS['smile']);
    avatar.playWingAnimation('flap', 0, loaded, ended);
    steps(1.1);
    expect(loaded).toHaveBeenCalledTimes(2);
    expect(ended).toHaveBeenCalledTimes(2);
  });

  it('leads the skeletons of her clothes', () => {
    const avatar = readyAvatar();
    avatar.fillByPartIds([40]);
    steps(0.1);
    const hand = avatar.baseBody!.findNode('Bip001 R Hand')!.transform;
    hand.setLocalPosition(1, 2, 3);
    steps(0.05);
    // The dress came without this node; it got it from the body's skeleton and follows it since.
    // The figure stands at the origin, so the hand's local position is also its place in the
    // world.
    const sleeve = avatar.getNodeByType(PartType.dress)!.findNode('Bip001 R Hand')!.transform;
    expect(sleeve.position.toArray()).toEqual([1, 2, 3]);
  });
});
