/*
 * Tests the editor's selection rules and its camera keys against the real `mgrDance`. Before each
 * test that store is set to a single dance, which gets the steps a, b and c, so changes made by
 * one test do not reach the next.
 */
import { beforeEach, expect, it } from 'vitest';
import type { DanceTemplate } from '../../game/dance/danceTemplate';
import { mgrDance } from '../../game/dance/mgrDance';
import { addCameraKey, DanceEdit, faultOfName, lookAsRecorded } from './danceEdit';

const LOOK = { distance: 4, endRotation: { x: 1, y: 2, z: 3 }, offset: { x: 0, y: 1, z: 0 }, lerpValue: 0.5 };
let edit: DanceEdit;
const clips = () => edit.steps.map(({ animationId }) => animationId).join('');

beforeEach(() => {
  mgrDance.setDanceTemplates([{ id: 1, name: '圆舞', danceAnis: [] } satisfies DanceTemplate]);
  edit = new DanceEdit();
  // Must come before the steps are added: without a dance, `steps` is a new empty array at each
  // read, and what is pushed to it is lost.
  edit.selectDance(1);
  for (const clip of 'abc') edit.addStep(clip, false);
});

it('puts a step before the selected one, once', () => {
  expect(edit.addStep('x', true)).toBe(false);
  edit.curEditAnimationIdIndex = 1;
  expect(edit.addStep('x', true)).toBe(true);
  // The insertion before it cleared the selection, so there is no longer a step to insert before.
  expect(edit.addStep('y', true)).toBe(false);
  expect(clips()).toBe('axbc');
});

it('deletes the selected step first, then the dance', () => {
  edit.curEditAnimationIdIndex = 0;
  expect(edit.deleteSomething()).toBe('step');
  expect(clips()).toBe('bc');
  // Deleting the step cleared the selection, so the same call now takes the dance.
  expect(edit.deleteSomething()).toBe('dance');
  expect(mgrDance.getDanceTemplates()).toEqual([]);
  expect(edit.deleteSomething()).toBeNull();
});

it.each([
  ['', '输入错误'],
  ['a b', '非法字符!'],
  ['a-b', '非法字符!'],
  ['a"b', '非法字符!'],
  ['a\\b', '非法字符!'],
  ['圆舞', '舞蹈已存在!!!'],
  ['圆舞，2', ''],
])('judges the name "%s": "%s"', (name, fault) => {
  expect(faultOfName(name)).toBe(fault);
});

it('lists camera keys by time, and keeps what was recorded when the camera moves on', () => {
  edit.curEditAnimationIdIndex = 0;
  // A clone, because `lookAsRecorded` writes to the camera while `LOOK` has to stay as the
  // expected value.
  const camera = structuredClone(LOOK);
  // Times may be text or numbers. These stand at places 0, 1 and 2; compared as numbers, they give
  // the order 1, 2, 0.
  for (const time of ['2.38', 0, '0.98']) addCameraKey(edit.step!, camera).time = time;
  expect(edit.cameraKeysByTime()).toEqual([1, 2, 0]);
  const [first] = edit.step!.cameraTransforms!;
  lookAsRecorded(camera, first);
  // Would change the key as well if the camera had been given the key's own rotation instead of a
  // copy.
  camera.endRotation.x = 90;
  expect(first.roatation).toEqual(LOOK.endRotation);

  // Place 5 lies beyond the three keys, so nothing is removed, yet the selection is cleared and
  // has to be set again below.
  edit.curEditorCameraIndex = 5;
  edit.deleteCameraKey();
  expect(edit.step!.cameraTransforms).toHaveLength(3);
  edit.curEditorCameraIndex = 0;
  edit.deleteCameraKey();
  expect(edit.step!.cameraTransforms!.map(({ time }) => time)).toEqual([0, '0.98']);
});
