/*
 * Goes through the merge board's lesson in one run: create a piece, merge two by drawing a finger,
 * take the prize, and draw the new piece to the place that the guide marks. What came of it is
 * checked in the saved record at the end.
 */
import { expect, it } from 'vitest';
import { usePlayer } from './player';

const LAST_BOARD_GUIDE = 1704;
const SECOND_ACTION = 4102;

const { getErrors, play, playUntil, isSeen, isOpen, untilScene, tap, drag, saved, startInHub } = usePlayer();

it('makes a dance action on the merge board, merges it by touch and shows it on the heroine', async () => {
  await startInHub();
  await tap('CC_buttonSynthetise');
  await untilScene('vSynthetiseScene');
  await playUntil(() => isOpen('vGuideMaskDialog'));
  await play(1);
  await tap('CC_buttonCreate');
  await play(2);
  await drag('CC_imageSoild1', 'CC_imageSoild2');
  await playUntil(() => isSeen('vDanceActionUnlockDialog/CC_buttonGet'));
  await play(1);
  await tap('vDanceActionUnlockDialog/CC_buttonGet');
  await playUntil(async () => !(await isOpen('vDanceActionUnlockDialog')));
  await play(1);
  await drag('CC_imageSoild2', 'CC_boxGuideNode4');

  const { mgrMerge, mgrGuide, player } = await saved();
  // The piece of the first field went into the second: one is empty, the other holds level 2, even
  // after it was dragged away from there.
  expect(mgrMerge.states[1][1]).toBe(0);
  expect(mgrMerge.states[1][2]).toBe(2);
  expect(mgrMerge.maxLevel[1]).toBe(2);
  expect(player.items[SECOND_ACTION]).toBe(1);
  expect(mgrGuide.finishedGuideIds).toContain(LAST_BOARD_GUIDE);
  expect(getErrors()).toEqual([]);
});
