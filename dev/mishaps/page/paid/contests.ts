/*
 * Lists what she can pay for in the bubble game and in vPvpScene. Each `given` sets up the
 * managers before it opens the scene. The two shots share one builder: with 0 shots used the stake
 * is the day's count, with 99 it is gold.
 */
import { mgrBubbleGame } from '../../../../game/bubble/mgrBubbleGame';
import { vBubbleGame } from '../../../../game/bubble/view/vBubbleGame';
import { mgrPlayer } from '../../../../game/economy/mgrPlayer';
import { pointOf } from '../../../monkey/page/look';
import { arrived, drag, go, shown, until } from '../child';
import { inTurn, taps } from '../deeds';
import { DIAMONDS, GOLD, has, item, LIKES, type PaidAction, VIDEO, VOTES, video } from './action';

/** Every bubble bursts at the first touch. */
const bubbles = (shotsUsed: number): PaidAction => ({
  given: inTurn(
    () => mgrBubbleGame.unlockStageId(1),
    () => Object.assign(mgrBubbleGame, { todayPlayCount: shotsUsed }),
    () => mgrBubbleGame.curstageState.map((bubble) => Object.assign(bubble, { curBlood: 1 })),
    // As after a start: the record shares nothing with the manager.
    () => mgrBubbleGame.saveRecord(),
    () => mgrBubbleGame.loadRecord(),
    () => go('vBubbleGame'),
  ),
  // The view and its slingshot come late, so she waits for them, and then until it is armed,
  // before she pulls. The ball's point gets a name because drag writes it into `deed`. With one
  // blood left in each bubble, a single hit lifts the progress above 0 and ends the wait.
  async earn() {
    const slingshot = await until(() => shown(vBubbleGame)?.stage?.slingshot);
    await until(() => slingshot['isArmed']);
    const from = { ...pointOf(slingshot.shownBall), name: 'the slingshot' };
    await drag(from, { x: from.x + 55, y: from.y + 85 });
    await until(() => mgrBubbleGame.getStageProgress()[0] > 0);
  },
  stake: [shotsUsed ? item(GOLD) : 'mgrBubbleGame.todayPlayCount'],
  prize: ['mgrBubbleGame.curstageState'],
});

/**
 * Amounts are overwritten, not added to, so the start is the same whatever the record held: 3
 * LIKES to give one away, 0 to need the video.
 */
export const contests: Record<string, PaidAction> = {
  'entry in the contest': {
    given: inTurn(
      () => Object.assign(mgrPlayer, { bRenamePlayerName: true }),
      () => go('vPvpScene'),
    ),
    earn: taps('buttonJoin', 'buttonSummit'),
    // The entry is settled once she is back in this scene.
    claim: () => arrived('vPvpScene'),
    steps: ['mgr_part'],
    prize: ['offline_pvp'],
  },
  like: {
    given: inTurn(
      () => has({ [LIKES]: 3 }),
      () => go('vPvpScene'),
    ),
    earn: taps('buttonLikeGood'),
    prize: [item(LIKES), item(VOTES)],
  },
  'likes by a video': {
    given: inTurn(
      () => has({ [LIKES]: 0 }),
      () => go('vPvpScene'),
    ),
    earn: video('vPvpScene/buttonAdd', 'buttonAdGet'),
    prize: [VIDEO, item(LIKES)],
  },
  'chest of the likes': {
    given: inTurn(
      () => has({ [VOTES]: 15 }),
      () => go('vPvpScene'),
    ),
    earn: taps('buttonReward'),
    prize: [item(VOTES), item(DIAMONDS)],
  },
  'free shot at a bubble': bubbles(0),
  'paid shot at a bubble': bubbles(99),
};
