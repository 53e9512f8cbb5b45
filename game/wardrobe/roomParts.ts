import { mgrCfg, type Row, sortArrayByField } from '../../script/qzframework';
import type { PartType } from '../avatar/partType';
import { isOwned } from './mgrPart';
import { mgrStage } from './mgrStage';

/** Pieces that the player may try on through adverts in one visit. */
const MOST_TRIALS = 3;
/** Unowned pieces of a type that free wear offers for a trial. */
const TRIAL_PLACES = 2;
/** Parts whose number ends so are never offered. */
const HIDDEN = 99;

export interface ListedPart {
  partId: number;
  /** What the part alone is worth to the commission; 0 without one. */
  score: number;
}

export interface PartRequest {
  type: PartType;
  /** The commission that she dresses for. */
  stageId?: number;
  /** True in free wear. */
  bFree: boolean;
  /** What has been tried on so far. */
  tryPartIds: readonly number[];
  /** Whether an advert for a trial may run now, and the panel still offers some. */
  bTrials: boolean;
}

/** Whether the panel still offers clothes for a trial. */
export const canTryMore = (tryPartIds: readonly number[]) => tryPartIds.length < MOST_TRIALS;

/** The clothes of a type that the player may choose from; for a commission the most fitting come first. */
export function listParts({ type, stageId, bFree, tryPartIds, bTrials }: PartRequest): ListedPart[] {
  const scoreOf = (partId: number) => (stageId ? mgrStage.calcScore(stageId, [partId]) : 0);
  const listed: ListedPart[] = [];
  if (stageId && bTrials) {
    const best = mgrStage.getRecommendPartByStageAndType(stageId, type);
    for (const { partId, score } of best) if (!isOwned(partId)) listed.push({ partId, score });
  }
  const defaultPartId = mgrCfg.get_from_part_type_db(type, 'defaultPartId');
  let places = bFree && bTrials ? TRIAL_PLACES : 0;
  const isOffered = ({ id }: Row<'part_db'>) => {
    if (isOwned(id)) return true;
    if (places === 0) return tryPartIds.includes(id);
    places--;
    return true;
  };
  mgrCfg.forDb_from_part_db((_key, part) => {
    if (part.type !== type || !isOffered(part)) return;
    if (part.id === defaultPartId || part.id % 100 === HIDDEN) return;
    listed.push({ partId: part.id, score: scoreOf(part.id) });
  });
  return stageId ? sortArrayByField(listed, '-score') : listed;
}
