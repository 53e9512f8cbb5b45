/*
 * Plays one visit to the desk, from the hub to the star and back. The save is prepared so that she
 * is full and two lessons are over; from there on taps lead through the scenes. `findRight` asks
 * the game itself which button to tap, and the reward is read from the saved record.
 */
import { expect, it } from 'vitest';
import { usePlayer } from './player';

const LAST_GUIDE = 501;
const EATING_GUIDE = 1301;

const player = usePlayer();
const { getErrors, play, playUntil, isSeen, isOpen, untilScene, tap, closeDialogs, saved, startInHub } =
  player;

/** Which answer is right, as the tutorial's finger shows. */
const findRight = () =>
  player.getPage().evaluate(() => {
    // This runs in the page and sees nothing of the test around it; only the button's name comes
    // back.
    const { mgrLearn } = window.inside;
    const isLeft = mgrLearn.answerQuestionByQuestion(mgrLearn.lastQuestion!, 1);
    return isLeft ? 'CC_buttonLeftClick' : 'CC_buttonRightClick';
  });

it('learns at the desk: the finger shows an answer, she is right, and a star is hers', async () => {
  await startInHub((record) => {
    record.mgrGuide = { finishedGuideIds: [LAST_GUIDE, EATING_GUIDE] };
    record.mgrEating = { progress: 250_000, lastRefreshTime: Date.now() / 1000 };
  });
  await tap('CC_buttonInteraction');
  await untilScene('vMergeScene');
  // Full as she is, she asks what else there is to do.
  await playUntil(() => isOpen('vInteractionMostTipDialog'));
  await play(1);
  await closeDialogs();
  await tap('CC_buttonLearn');
  await playUntil(() => isSeen('CC_buttonLeftClick'));
  await play(1);
  await tap(await findRight());
  // Each look through `saved` plays two more seconds, so the game moves on while the test waits.
  await expect
    .poll(async () => (await saved()).mgrLearn)
    .toMatchObject({ curStarCount: 1, rewardProgress: 1 });
  await tap('CC_buttonBack');
  await untilScene('vHubScene');
  expect(getErrors()).toEqual([]);
});
