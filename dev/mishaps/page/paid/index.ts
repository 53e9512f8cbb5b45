import { mgrDance } from '../../../../game/dance/mgrDance';
import { mgrPlayer } from '../../../../game/economy/mgrPlayer';
import { mgrRole } from '../../../../game/economy/mgrRole';
import { mgrLearn } from '../../../../game/quiz/mgrLearn';
import { mgrEating } from '../../../../game/room/mgrEating';
import { mgrWork } from '../../../../game/room/mgrWork';
import { EXP } from './action';
import { clothes } from './clothes';
import { contests } from './contests';
import { danceSteps } from './danceSteps';
import { economy } from './economy';
import { learning } from './learning';
import { room } from './room';

export const PAID_ACTIONS = { ...clothes, ...learning, ...room, ...danceSteps, ...economy, ...contests };

/** What all actions begin with: she has just reached a level, so the next does not come in between. */
export function settleIn(): void {
  while (mgrRole.calcLevel(mgrPlayer.items[EXP] - 1) === mgrRole.level) mgrPlayer.items[EXP]--;
  mgrRole['rewardedLevel'] = mgrRole.level;
  // A gauge falls when it is read.
  for (const gauge of [mgrEating, mgrWork, mgrLearn, mgrDance]) gauge.getProgress();
}
