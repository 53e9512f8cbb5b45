import { expect, it } from 'vitest';
import { usePlayer } from './player';

const STRAWBERRY = 501;

const { getErrors, play, playUntil, isSeen, untilScene, tap, closeDialogs, saved, startInHub } = usePlayer();

it('feeds her: she walks to the table, a tapped food comes round, and she eats it', async () => {
  await startInHub();
  const before = await saved();

  await tap('CC_buttonInteraction');
  await untilScene('vMergeScene');
  // The tutorial's finger points at the first plate.
  await playUntil(() => isSeen('vGuideMaskDialog'));
  await play(2);
  await tap('CC_boxGuidemonster');
  await play(8);

  const after = await saved();
  expect(after.player.items[STRAWBERRY]).toBe(before.player.items[STRAWBERRY] - 1);
  expect(after.mgrEating.progress).toBeGreaterThan(0);
  await closeDialogs();
  await tap('CC_buttonBack');
  await untilScene('vHubScene');
  expect(getErrors()).toEqual([]);
});
