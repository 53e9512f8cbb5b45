/*
 * Checks which parts `listParts` offers and in what order, in free wear and for a commission.
 * `idsOf` asks for ear pieces in free wear without trials unless a test says otherwise, so each
 * request names just what differs. The ids expected here rest on the game's part tables.
 */
import { beforeEach, expect, test } from 'vitest';
import { PartType } from '../avatar/partType';
import { mgrPlayer } from '../economy/mgrPlayer';
import { freshGame } from '../testing/freshGame';
import { mgrStage } from './mgrStage';
import { listParts, type PartRequest } from './roomParts';

const { dress, earDec } = PartType;
const DEFAULT_DRESS = 12000;
const STAGE = 1;

beforeEach(() => {
  freshGame([mgrPlayer, mgrStage]);
});

const idsOf = (request: Partial<PartRequest>) =>
  listParts({ type: earDec, bFree: true, tryPartIds: [], bTrials: false, ...request }).map(
    ({ partId }) => partId,
  );

test('free wear lists what is owned, but for the default dress, and offers two pieces for a trial', () => {
  const dresses = idsOf({ type: dress });
  expect(dresses).toContain(12001);
  expect(dresses).not.toContain(DEFAULT_DRESS);
  expect(idsOf({})).toEqual([]);
  expect(idsOf({ bTrials: true })).toEqual([15001, 15002]);
  mgrPlayer.addItemAmount(15002, 1, '');
  // An owned piece uses up no trial place: 15002 is listed as hers, and the two places go to 15001
  // and 15003.
  expect(idsOf({ bTrials: true })).toEqual([15001, 15002, 15003]);
  expect(idsOf({ bFree: false, bTrials: true })).toEqual([15002]);
});

test('what was tried on stays in the list', () => {
  expect(idsOf({ tryPartIds: [15006] })).toEqual([15006]);
  expect(idsOf({ bTrials: true, tryPartIds: [15006] })).toEqual([15001, 15002, 15006]);
});

test('for a commission the best come first, with offers of the very best', () => {
  const request = { stageId: STAGE, bFree: false, bTrials: true };
  const best = mgrStage.getRecommendPartByStageAndType(STAGE, earDec).map(({ partId }) => partId);
  expect(idsOf(request)).toEqual(best);
  // Tried on, it is an offer and a piece of its own.
  expect(idsOf({ ...request, tryPartIds: [best[0]] })).toEqual([best[0], best[0], best[1]]);
  const listed = listParts({ ...request, type: dress, tryPartIds: [] });
  const scores = listed.map(({ score }) => score);
  // The copy matters, as `sort` works in place and would otherwise compare the list with itself.
  expect(scores).toEqual([...scores].sort((a, b) => b - a));
  expect(scores[0]).toBe(mgrStage.calcScore(STAGE, [listed[0].partId]));
});
