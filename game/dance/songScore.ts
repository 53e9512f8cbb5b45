import { mgrOfflineDanceRank } from '../rankings/mgrOfflineDanceRank';
import { mgrPart } from '../wardrobe/mgrPart';

/** Her best score of a song, and her place on the dance board if she has one. */
export interface Standing {
  best: number;
  rank?: number;
}

/** Keeps the score of a song that was danced to its end, and tells where she stood before it. */
export function enterScore(index: number, score: number): Standing {
  const best = mgrOfflineDanceRank.getChallengeRecord(index);
  const rank = mgrOfflineDanceRank.getPlayerData()?.rank;
  mgrOfflineDanceRank.setChallengeRecord(index, score);
  mgrOfflineDanceRank.replacePlayerData(mgrPart.getLastClothes(), score);
  return { best, rank };
}
