/*
 * Checks the saved clips against the saved models: neither her hands nor the things she holds may
 * sink more than a touch into her head. The models are reduced to a thinned cloud of corners per
 * bone, and the clips to a list of poses with the head's frame worked out once for each. Both
 * tests then place corners with the frame of their joint and let one helper report the deepest
 * moment of each offending clip. The clips are read from disk, so a changed move counts here once
 * the clips have been built again.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { NodeIO } from '@gltf-transform/core';
import { ALL_EXTENSIONS } from '@gltf-transform/extensions';
import { MeshoptDecoder } from 'meshoptimizer';
import { Matrix4, Quaternion, Vector3 } from 'three';
import { expect, test } from 'vitest';
import { decodeClip } from '../../engine/clipFile';
import { armFrame, clearOf, type Frame, gripOf, headFrame, pointIn, type Rotations } from './clearance';
import { bodyClips } from './clips';

const RES = `${import.meta.dirname}/../../res/`;
const MODELS = `${RES}model/heroine/`;
/** Centimetres: of corners that lie closer together, one is looked at. */
const GRAIN = 2;
/** Centimetres that look like a touch. */
const TOUCH = 1;
const io = new NodeIO()
  .registerExtensions(ALL_EXTENSIONS)
  .registerDependencies({ 'meshopt.decoder': MeshoptDecoder });

/** The corners of a saved model by the bone that carries most of each, as that bone sees them. */
async function cornersOf(file: string): Promise<Record<string, Vector3[]>> {
  const corners: Record<string, Map<string, Vector3>> = {};
  for (const node of (await io.read(MODELS + file)).getRoot().listNodes()) {
    const [skin, shape] = [node.getSkin(), node.getMesh()?.listPrimitives()[0]];
    if (!skin || !shape) continue;
    const read = (name: string, i: number): number[] => shape.getAttribute(name)!.getElement(i, []);
    for (let i = 0; i < shape.getAttribute('POSITION')!.getCount(); i++) {
      const weights = read('WEIGHTS_0', i);
      // The position of the greatest weight picks the joint; of equal weights the first wins.
      const joint = read('JOINTS_0', i)[weights.indexOf(Math.max(...weights))];
      const bind = new Matrix4().fromArray(skin.getInverseBindMatrices()!.getElement(joint, []));
      // The inverse bind matrix moves a corner from the model's space into that of its bone, so a
      // pose can later carry it with one turn and one place. The factor turns metres into
      // centimetres, the unit of the clearance code.
      const corner = new Vector3().fromArray(read('POSITION', i)).applyMatrix4(bind).multiplyScalar(100);
      const bone = skin.listJoints()[joint].getName();
      corners[bone] ??= new Map();
      // The key is a cell of the grid: (3.1, 0.4, 7.8) becomes "2,0,4". A later corner in the same
      // cell replaces the earlier one, unrounded.
      corners[bone].set(corner.clone().divideScalar(GRAIN).round().toArray().join(), corner);
    }
  }
  return Object.fromEntries(Object.entries(corners).map(([bone, kept]) => [bone, [...kept.values()]]));
}

/** Every second frame of every saved clip of her body. */
const moments = Object.keys(bodyClips).flatMap((id) => {
  const { rotations, seconds, fps } = decodeClip(JSON.parse(readFileSync(`${RES}clip/${id}.json`, 'utf8')));
  // Two seconds at 30 frames a second give 30 moments, the last at frame 58.
  return Array.from({ length: (seconds * fps) / 2 }, (_, i) => {
    const pose: Rotations = {};
    // A rotation is four numbers, so every second frame starts eight further on. A track that is
    // shorter, such as one that holds a single rotation, stays at its last one.
    for (const [bone, values] of Object.entries(rotations))
      pose[bone] = new Quaternion().fromArray(values, Math.min(i * 8, values.length - 4));
    return { id, time: (i * 2) / fps, pose, head: headFrame(pose) };
  });
});

/** The deepest moment of each clip in which one of the corners is inside her head. */
function inHerHead(corners: Vector3[], frameOf: (pose: Rotations) => Frame): string[] {
  const deepest = new Map<string, { depth: number; time: number }>();
  for (const { id, time, pose, head } of moments) {
    const frame = frameOf(pose);
    // Clearance is negative inside the head, so the smallest one, negated, is the depth: 3, -0.4
    // and -1.6 give 1.6. Corners too far away count as infinitely clear and can't win.
    const depth = -Math.min(...corners.map((corner) => clearOf(head, pointIn(frame, corner))));
    // The first depth kept must exceed the touch, and later ones must exceed the depth already
    // kept.
    if (depth > (deepest.get(id)?.depth ?? TOUCH)) deepest.set(id, { depth, time });
  }
  return [...deepest].map(([id, { depth, time }]) => `${id} at ${time.toFixed(2)} s: ${depth.toFixed(1)} cm`);
}

/**
 * Milliseconds; the default limit of a test is too short for each corner in each moment.
 */
const SLOW = 120_000;

test.each(['L', 'R'] as const)(
  'her hand %s stays out of her head in every clip',
  async (side) => {
    const body = await cornersOf('zq_shenti.glb');
    const found = (['Hand', 'Finger0'] as const).flatMap((bone) =>
      inHerHead(body[`Bip001 ${side} ${bone}`], (pose) => armFrame(pose, side, bone)),
    );
    expect(found).toEqual([]);
  },
  SLOW,
);

test.each(readdirSync(MODELS).filter((file) => file.startsWith('p17')))(
  'the thing in her hand %s stays out of her head in every clip',
  async (file) => {
    const found = Object.entries(await cornersOf(file)).flatMap(([joint, corners]) =>
      inHerHead(corners, (pose) => {
        // The turn of Held is relative to the hand and that of Hung to Held, so they are
        // multiplied in this order. armFrame returns a new quaternion each time, which may be
        // changed in place without touching the shared pose.
        const turn = armFrame(pose, 'R', 'Hand').turn.multiply(pose.Held);
        return { turn: joint === 'Hung' ? turn.multiply(pose.Hung) : turn, place: gripOf(pose) };
      }),
    );
    expect(found).toEqual([]);
  },
  SLOW,
);
