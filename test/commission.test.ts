/*
 * Plays one commission from the hub to the reward by tapping as a player would, and judges the
 * outcome by the saved record. The record read before the first tap is the baseline for the one
 * read at the end, so that read has to stay in front. On the way she is dressed in three types of
 * clothes, each through `putOnBest`, which needs the type buttons to be back on the screen.
 */
import { expect, it } from 'vitest';
import { usePlayer } from './player';

const GOLD = 2;
const FIRST_REWARD = 14001;

const {
  getPage,
  getErrors,
  play,
  playUntil,
  isSeen,
  scene,
  untilScene,
  tap,
  tapIfSeen,
  dialogs,
  closeDialogs,
  saved,
  startInHub,
} = usePlayer();

/** Chooses the first piece of a type, which fits best. */
async function putOnBest(type: string): Promise<void> {
  await playUntil(() => isSeen(`CC_buttonType${type}`));
  await play(0.6);
  await tap(`CC_buttonType${type}`);
  await play(1);
  await playUntil(() => isSeen('CC_boxPartList/CC_buttonBg'));
  // The list is clicked by coordinates: halfway across and 80 below its top edge, so its height
  // does not matter.
  const list = (await getPage().evaluate(() => window.twirlvale.rect('CC_boxPartList')))!;
  await getPage().mouse.click(list.x + list.width / 2, list.y + 80);
  await play(1);
  // A finger on the heroine brings the types back.
  await tap('CC_boxOperation');
  await play(0.6);
}

it('plays a commission: from the wish to the clothes, the applause, the reward and home', async () => {
  await startInHub();
  const before = await saved();
  // A record without an entry for the item counts as 0; exactly 1 at the end then shows that it
  // was given once.
  expect(before.player.items[FIRST_REWARD] ?? 0).toBe(0);

  await tap('CC_buttonStage');
  await playUntil(() => isSeen('vStagePreviewDialog/CC_buttonStart'));
  await play(0.5);
  await tap('CC_buttonStart');
  await playUntil(async () => {
    await tapIfSeen('CC_buttonSkip');
    return (await scene()) === 'vMergeScene';
  });
  for (const type of ['Dress', 'Hair', 'SockAndShoe']) await putOnBest(type);
  await tap('CC_buttonSummit');
  await untilScene('vStageNormalSettlementScene');
  await play(8);
  await playUntil(async () => (await dialogs()).length > 0);
  await closeDialogs();
  await untilScene('vHubScene');

  const after = await saved();
  expect(after.stage.stageDatas[1].rating).toBe(1);
  expect(after.player.items[FIRST_REWARD]).toBe(1);
  expect(after.player.items[GOLD]).toBeGreaterThan(before.player.items[GOLD]);
  expect(after.mgr_part.mainPartIds).toContain(12001);
  expect(getErrors()).toEqual([]);
});
