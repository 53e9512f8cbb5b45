/*
 * Fills the player's items and writes the records of a game in progress, then bans further
 * writing. `Monkey.play` asks for a reload straight after, so these values are played with only
 * from the next start.
 */
import { mgrPlayer } from '../../../game/economy/mgrPlayer';
import { mgrCfg, mgrRecord } from '../../../script/qzframework';
import { mgrGuide } from '../../../script/qzframework/view';

const POTIONS_AND_FOOD = [501, 502, 503, 550, 551, 552, 553];
const STAGES = 12;

/** Stores a player who is well on her way, with plenty of everything. The next start finds her. */
export function saveRichPlayer(): void {
  mgrGuide.endGuide();
  Object.assign(mgrPlayer.items, { 1: 5000, 2: 900_000, 3: 500, 4: 2000, 21: 900, 60: 500 });
  for (const id of POTIONS_AND_FOOD) mgrPlayer.items[id] = 30;
  // Leaves out every third entry, so that some are still to be had: of ten, those at 2, 5 and 8
  // are missing.
  for (const table of ['part_db', 'dance_action_db'] as const)
    for (const [i, id] of Object.keys(mgrCfg.getDb(table)!).entries())
      if (i % 3 < 2) mgrPlayer.items[Number(id)] = 1;
  mgrPlayer.saveRecord();
  // Keyed by stage number from 1 to 12, not from 0.
  const passed = Array.from({ length: STAGES }, (_, i) => [i + 1, { rating: 1 }]);
  mgrRecord.setData('stage', { stageProgress: STAGES, stageDatas: Object.fromEntries(passed) });
  mgrRecord.setData('mgrRole', { bBorn: true });
  mgrRecord.setData('mgrDance', { relevel: 4, curStarCount: 20 });
  mgrRecord.setData('mgrLearn', { relevel: 4, curStarCount: 25 });
  mgrRecord.onTimerSpan();
  mgrRecord._setDebugBanWrite(true);
}
