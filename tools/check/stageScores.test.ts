/*
 * Checks the outfit search and the weight texts against a tiny database of two part types. Scores
 * come from a fixed table instead of the real calculation, so the sums can be followed by hand.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { mgrStage } from '../../game/wardrobe/mgrStage';
import { mgrCfg } from '../../script/qzframework';
import { readWeights, solutions, weightText } from './stageScores';

const SCORES: Record<number, number> = { 101: 60, 102: 40, 201: 50, 202: 10, 203: 5 };
const row = (id: number, level = 1) => ({ id, level, type: Math.floor(id / 100) });

beforeEach(() => {
  mgrCfg.allDbs = {
    part_db: { 101: row(101, 3), 102: row(102), 201: row(201, 2), 202: row(202), 203: row(203) },
    part_type_db: { 1: { id: 1 }, 2: { id: 2 } },
  };
  // Looking at the first id is enough, as parts are scored one at a time.
  vi.spyOn(mgrStage, 'calcScore').mockImplementation((_stage, [id]) => SCORES[id]);
});

const texts = (share: number) => solutions({ id: 1, passScore: 100 }, share).map(({ text }) => text);

it('lists the outfits that reach the target, the closest first', () => {
  // The best parts give 60 + 50 = 110; the second best give 40 + 10 = 50, which misses 100 and
  // ends the search.
  expect(texts(1)).toEqual(['101+201+=110 110%', '3⭐+2⭐+=110 110%']);
  expect(texts(1.2)).toEqual([]);
  const all = texts(0);
  // Odd places hold the star lines, sorted behind their ids by the extra 0.01.
  expect([all[0], all[2], all[4]]).toEqual(['203+=5 5%', '102+202+=50 50%', '101+201+=110 110%']);
});

it('reads weights back, and passes over what is none', () => {
  expect(weightText([2, 0, -1, 0.5])).toBe('1=2;4=0.5;');
  expect(readWeights('1=2;4=0.5;', 4)).toEqual([2, 0, 0, 0.5]);
  // Only "3=-1" gets through: a negative weight is read, though weightText never writes one.
  expect(readWeights('0=1;5=1;x=3;2=;2=y;;1.5=2;3=-1', 4)).toEqual([0, 0, -1, 0]);
});
