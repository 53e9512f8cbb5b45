/*
 * Drives the dance-step features of the game through its own interface, one entry for each way of
 * gaining something there. An entry's `given` first writes the needed state into the managers and
 * only then opens the scene, so the scene starts from that state. Its `earn` then taps or drags,
 * and `prize` names the state paths the outcome concerns.
 */
import { mgrMerge } from '../../../../game/dance_actions/mgrMerge';
import type { PlayPlaceData } from '../../../../game/dance_actions/view/vSynthetiseEditorLockItem';
import { vSynthetiseScene } from '../../../../game/dance_actions/view/vSynthetiseScene';
import { pointOf } from '../../../monkey/page/look';
import { drag, go, shown, tap, tapAt } from '../child';
import { inTurn, taps } from '../deeds';
import { answered, beginner, has, item, type PaidAction, THREAD, VIDEO, video } from './action';

const board = () => go('vSynthetiseScene');
/**
 * Needs the scene to be on show already, since the point is read from the live tile and a missing
 * scene throws.
 */
const place = (n: number) => ({
  ...pointOf(shown(vSynthetiseScene)!['board'].tileAt(n)),
  name: `place ${n}`,
});

export const danceSteps: Record<string, PaidAction> = {
  'new dance step': { given: board, earn: taps('buttonCreate'), prize: [item(THREAD), 'mgrMerge.states'] },
  'dance step by a video': {
    given: inTurn(() => has({ [THREAD]: 0 }), board),
    earn: video('buttonCreate', 'buttonAdGet'),
    prize: [VIDEO, 'mgrMerge.states'],
  },
  merge: {
    given: inTurn(() => Object.assign(mgrMerge.states[1], { 2: mgrMerge.states[1][1] }), board),
    // The setup copied entry 1 of the state into entry 2, so the two places hold equal steps that
    // can merge. Both points are worked out when the drag starts, after the board is open.
    earn: () => drag(place(1), place(2)),
    prize: ['mgrMerge.maxLevel', 'player.items'],
  },
  'place on the board by a video': {
    given: inTurn(beginner, board),
    earn: inTurn(() => tapAt(place(5)), video('buttonUnlock')),
    prize: [VIDEO, 'mgrMerge.unlockedSoilId'],
  },
  'place in the composer by a video': {
    given: inTurn(beginner, () => go('vDanceEditorScene')),
    earn: inTurn(() => tap<PlayPlaceData>('buttonLock', (data) => data.bThisCanAdUnlock), answered),
    prize: [VIDEO, 'mgrDanceEditor.manualActivedPlayPoss'],
  },
  'composed dance with effects by a video': {
    given: () => go('vDanceEditorScene'),
    earn: inTurn(
      () => tap<object>('', (data) => data && 'bShowLevel' in data),
      taps('buttonEditorPlay', 'buttonAdStart', 'buttonSave'),
    ),
    stake: [VIDEO],
    prize: ['mgrDanceEditor.bagData'],
  },
  'bag for a dance by a video': {
    given: inTurn(beginner, taps('buttonDanceSaved')),
    earn: video('buttonAdUnlock'),
    prize: [VIDEO, 'mgrDanceEditor.manualUnlockBagIds'],
  },
};
