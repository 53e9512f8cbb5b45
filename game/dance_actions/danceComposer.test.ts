/*
 * Checks how a row of dance actions becomes a dance and how its setting is drawn. Action ids go
 * through the config tables, so the expected names and music lists depend on those rows.
 */
import { beforeEach, expect, test } from 'vitest';
import { MODEL_ID } from '../../script/qzframework';
import type { DanceTemplate } from '../dance/danceTemplate';
import { freshGame } from '../testing/freshGame';
import { composeDance, drawSetting, PLAIN_SETTING } from './danceComposer';

const [HAND, FOOT, TURN] = [4101, 4201, 4301];

beforeEach(() => {
  freshGame([]);
});

test("a composed dance has the row's steps, with the camera moves that belong to their places", () => {
  // The distance marks which base step lent its camera, so 1 and 3 in the result show that the
  // empty second place dropped move 2 instead of passing it on.
  const step = (distance: number) => ({ cameraTransforms: [{ distance }], bOperationStart: distance === 1 });
  const base = { id: 5, name: 'dance01', danceAnis: [1, 2, 3].map(step) } as unknown as DanceTemplate;
  const before = structuredClone(base);
  const { effectId } = drawSetting([HAND]);
  const dance = composeDance(base, [HAND, 0, TURN], effectId);
  expect(dance).toMatchObject({ id: base.id, name: base.name });
  expect(dance.danceAnis.map(({ animationId }) => animationId)).toEqual([
    'dance_4101-dance_4101',
    'dance_4301-dance_4301',
  ]);
  expect(dance.danceAnis.map(({ cameraTransforms }) => cameraTransforms)).toEqual([
    base.danceAnis[0].cameraTransforms,
    base.danceAnis[2].cameraTransforms,
  ]);
  expect(dance.danceAnis.map(({ effects }) => effects)).toEqual([
    [{ starTime: 0, duration: 300, effectId, linkPoint: MODEL_ID.role_body }],
    [],
  ]);
  // Composing works on a clone, so one base can serve many dances.
  expect(base).toEqual(before);

  // The effect hangs on the first place, not on the first step: with that place empty it is
  // dropped, not handed to the next one.
  const effectsOf = (places: number[], effect: string) =>
    composeDance(base, places, effect).danceAnis.flatMap(({ effects }) => effects);
  expect([effectsOf([0, FOOT], effectId), effectsOf([FOOT], PLAIN_SETTING.effectId)]).toEqual([[], []]);
  // A base that is too short lends nothing.
  const short = composeDance({ ...base, danceAnis: [] }, [HAND], '');
  expect(short.danceAnis[0].cameraTransforms).toEqual([]);
});

test('the music follows the family that the dance has most of, the first one of equals', () => {
  const musicOf = (...places: number[]) => drawSetting(places).musicId;
  // The counts are 2, 2 and 1, and `indexOf` finds the first 2, so family 1 wins the tie. Which
  // track of its list comes out is open, hence `toContain`.
  expect([5, 6, 10, 16, 21, 22]).toContain(musicOf(HAND, FOOT, FOOT, HAND, TURN));
  expect([8, 11, 12, 13, 14, 19]).toContain(musicOf(FOOT, 0, TURN));
  expect([7, 9, 15, 17, 18]).toContain(musicOf(0, 0, TURN));
});
