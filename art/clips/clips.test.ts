/*
 * Guards what the game relies on in the clips: that they exist, stay small, join up, keep a
 * standing foot still and hold food upright. The tests of size and of joining read the saved
 * files, so they see the result of the last build. The foot test solves the timeline directly,
 * before any thinning, and the food test bakes its clip afresh.
 */
import { readdirSync, readFileSync, statSync } from 'node:fs';
import { Quaternion, type Vector3 } from 'three';
import { expect, test } from 'vitest';
import { decodeClip } from '../../engine/clipFile';
import { ANIMATION_ID } from '../../script/qzframework/cfg/ids';
import { bodyClips, clipIds, makeClip } from './clips';
import { STANCE, TAIL } from './data/stance';
import { joints, way } from './joints';
import { BALL } from './leg';
import { Timeline } from './move';
import { solve } from './solve';

const folder = `${import.meta.dirname}/../../res/clip/`;
const steps = Object.keys(bodyClips).filter((id) => bodyClips[id].dance);

test('every clip of the heroine that the game names is there', () => {
  const named = (part: object): string[] =>
    Object.values(part).flatMap((value) => (typeof value === 'string' ? value : named(value)));
  // Monsters have clips of their own, which are not in clipIds.
  const { monster: _, ...hers } = ANIMATION_ID;
  const missing = named(hers).filter((id) => !clipIds.includes(id));
  expect(missing).toEqual([]);
});

test('all clips together stay small', () => {
  const bytes = readdirSync(folder).reduce((sum, file) => sum + statSync(folder + file).size, 0);
  expect(bytes).toBeLessThan(1_600_000);
});

test('dance steps join in any order: each begins and ends in the stance', () => {
  const off: string[] = [];
  // The reference goes through the same timeline and solver as a real step, with the stance as its
  // one key; the first step merely lends the remaining fields.
  const stance = solve(new Timeline({ ...bodyClips[steps[0]], keys: [{ t: 0, ...STANCE }] }, STANCE).at(0));
  for (const id of steps) {
    const clip = decodeClip(JSON.parse(readFileSync(`${folder}${id}.json`, 'utf8')));
    for (const [bone, values] of Object.entries(clip.rotations)) {
      const last = values.length / 4 - 1;
      // The dance itself ends TAIL seconds before the clip does. With 31 samples over 3 s and a
      // tail of 0.6 s this would be sample 24. A track of one sample gives 0 for both ends.
      const end = Math.round((last * (clip.seconds - TAIL)) / clip.seconds);
      for (const at of [0, end]) {
        const turn = new Quaternion().fromArray(values, Math.min(at, last) * 4);
        // Radians, about 11 degrees: room for the errors that thinning leaves and the cross-fade
        // hides.
        if (turn.angleTo(stance.rotations[bone]) > 0.2) off.push(`${id} ${bone} at ${at}`);
      }
    }
  }
  expect(off).toEqual([]);
});

test.each([
  'dance_4101-dance_4101',
  'dance_4209-dance_4209',
  'dance_waltz-dance_waltz01',
  'dance_4301-dance_4301',
])('%s: a standing foot stays where it is, also while she turns', (id) => {
  const timeline = new Timeline(bodyClips[id], STANCE);
  let before: { ball: Vector3; goal: number[] } | undefined;
  for (let beat = 0; beat < bodyClips[id].beats; beat += 0.05) {
    const moment = timeline.at(beat);
    const { place, rotations } = solve(moment);
    // Copied, because the walk down the leg changes it in place.
    const turn = rotations.Bip001.clone();
    const ball = place.clone();
    const bones = ['Bip001', 'Bip001 Pelvis', 'Bip001 L Thigh', 'Bip001 L Calf', 'Bip001 L Foot'];
    // Each offset is turned by the bones above it, so it must be added before the bone's own
    // rotation is multiplied in.
    for (let i = 1; i < bones.length; i++) {
      ball.add(way(bones[i - 1], bones[i]).applyQuaternion(turn));
      turn.multiply(rotations[bones[i]]);
    }
    // BALL is given in the same resting space as the joints; less the ankle, it becomes an offset
    // that the foot's turn can carry.
    ball.add(BALL.clone().sub(joints['Bip001 L Foot']).applyQuaternion(turn));
    const { place: foot, heel } = moment.feet.L;
    const goal = [...foot, heel];
    // Only a foot whose goal, heel included, is exactly the same as 0.05 beats earlier counts as
    // standing; its ball may then drift less than 3 mm.
    if (before && goal.every((value, i) => value === before!.goal[i]))
      expect(ball.distanceTo(before.ball)).toBeLessThan(0.3);
    before = { ball, goal };
  }
});

test('food in the hand stays upright', () => {
  const clip = makeClip('pose_eat-eat501');
  // Four numbers would be a single rotation, which is what thinning leaves of a still track; food
  // that makes up for a moving hand needs more.
  expect(clip.rotations.FoodRight.length).toBeGreaterThan(4);
  expect(clip.rotations.FoodLeft).toBeUndefined();
});
