import { mgrStage } from '../../game/wardrobe/mgrStage';
import { mgrCfg, type Row, rowsOf, sortArrayByField } from '../../script/qzframework';
import { partsOfType } from '../common/rows';

export interface ScoredPart {
  partId: number;
  /** What it is worth to the stage by itself. */
  score: number;
}

export interface Solution {
  text: string;
  score: number;
}

export const scored = (stageId: number, partId: number): ScoredPart => {
  return { partId, score: mgrStage.calcScore(stageId, [partId]) };
};

/** All parts of a type, the best for the stage first. */
export function rankedParts(stageId: number, typeId: number): ScoredPart[] {
  const parts = partsOfType(typeId).map(({ id }) => scored(stageId, id));
  return sortArrayByField(parts, '-score');
}

/** "1=2;4=0.5;": the weights above 0 with their places, counted from 1. */
export const weightText = (weights: readonly number[]): string =>
  weights.map((weight, index) => (weight > 0 ? `${index + 1}=${weight};` : '')).join('');

/** The other way round. What is no weight of the list is passed over: a wrong one would spoil every score. */
export function readWeights(text: string, length: number): number[] {
  const weights = Array<number>(length).fill(0);
  for (const piece of text.split(';')) {
    const [place, weight] = piece.split('=').map(Number.parseFloat);
    if (Number.isInteger(place) && place >= 1 && place <= length && Number.isFinite(weight)) {
      weights[place - 1] = weight!;
    }
  }
  return weights;
}

/**
 * The outfits of the best parts of each type, of the second best and so on, as long as they reach the share of the
 * pass score: a line with their ids, and one with their stars. The outfit closest to the target comes first.
 */
export function solutions(stage: Pick<Row<'stage_db'>, 'id' | 'passScore'>, share: number): Solution[] {
  const types = rowsOf('part_type_db').map(({ id }) => rankedParts(stage.id, id));
  const found: Solution[] = [];
  for (let rank = 0; ; rank++) {
    const outfit = types.flatMap((parts) => parts[rank] ?? []);
    const sum = outfit.reduce((total, { score }) => total + score, 0);
    if (outfit.length === 0 || sum < stage.passScore * share) break;
    const percent = stage.passScore ? Math.floor((sum / stage.passScore) * 100) : 0;
    const line = (pieces: string[]) => `${pieces.join('')}=${Math.floor(sum)} ${percent}%`;
    const stars = outfit.map(({ partId }) => `${mgrCfg.get_from_part_db(partId, 'level')}⭐+`);
    found.push({ text: line(outfit.map(({ partId }) => `${partId}+`)), score: sum });
    // A little more, so that it is sorted right behind its ids.
    found.push({ text: line(stars), score: sum + 0.01 });
  }
  return sortArrayByField(found, 'score');
}
