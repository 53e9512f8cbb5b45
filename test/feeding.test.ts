/*
 * Feeds the heroine at the table, first as the tutorial leads and then from a rewritten record.
 * Foods and potions are counts in `player.items`, and what she has eaten shows as
 * `mgrEating.progress`, so the tests tap and then wait until the saved record changes. The plates
 * belong to the 3D room, so `tapPlate` works out where they are on the screen.
 */
import { expect, it } from 'vitest';
import { usePlayer } from './player';

const [STRAWBERRY, CAKE, POTION] = [501, 512, 550];
/** The first lessons, and the one at the table. */
const FINISHED_GUIDES = [501, 1301];

const player = usePlayer();
const { getErrors, play, playUntil, isSeen, untilScene, tap, closeDialogs, saved, startInHub } = player;

it('feeds her: she walks to the table, a tapped food comes round, and she eats it', async () => {
  await startInHub();
  const before = await saved();

  await tap('CC_buttonInteraction');
  await untilScene('vMergeScene');
  // The tutorial's finger points at the first plate.
  await playUntil(() => isSeen('vGuideMaskDialog'));
  await play(2);
  await tap('CC_boxGuidemonster');
  await playUntil(async () => (await saved()).mgrEating.progress > 0);
  await play(5);
  // Progress shows that she ate; the count shows what, and that one tap cost exactly one piece.
  expect((await saved()).player.items[STRAWBERRY]).toBe(before.player.items[STRAWBERRY] - 1);
  await closeDialogs();
  await tap('CC_buttonBack');
  await untilScene('vHubScene');
  expect(getErrors()).toEqual([]);
});

/** Taps the middle of what stands on a plate, counted from 1. */
async function tapPlate(plate: number): Promise<void> {
  // The function runs in the page and cannot see `plate`, so the finished name goes along as an
  // argument: plate 3 asks for `shiwu_panzi03`.
  const place = await player.getPage().evaluate((name) => {
    const { vMergeScene, findNode, ConvertToScreenPos, stage } = window.inside;
    const room = vMergeScene.instance!;
    // The aim is 0.05 above the node's own position, to meet the food and not the foot of the
    // plate.
    const middle = findNode(name, room.stage.roomModel)!.transform.position;
    const { x, y } = ConvertToScreenPos(room.cameraBack, middle.setY(middle.y + 0.05));
    return { x: x * stage.clientScaleX, y: y * stage.clientScaleY };
  }, `shiwu_panzi0${plate}`);
  await player.getPage().mouse.click(place.x, place.y);
}

it('the third food is hers to tap although the way to the shop stands before it, and a video gives a potion', async () => {
  await player.rewrite((record) => {
    record.mgrGuide = { finishedGuideIds: FINISHED_GUIDES };
    record.mgrEating = {};
    // With a single cake, a count of 0 later proves that it was eaten. With no potion in stock,
    // the one used at the end has to come from elsewhere.
    Object.assign(record.player.items, { [CAKE]: 1, [POTION]: 0 });
  });
  await player.start();
  await untilScene('vHubScene');
  await play(5);
  await closeDialogs();
  await tap('CC_buttonInteraction');
  await playUntil(() => isSeen('vPotionTipDialog/CC_imagePotion'));
  await closeDialogs();
  await play(1);

  // Plate 4 leads to the shop. The tap on plate 3 after it must feed the cake instead of opening
  // the shop again.
  await tapPlate(4);
  await playUntil(() => isSeen('vFoodShopDialog/CC_buttonClose'));
  await closeDialogs();
  await play(1);
  await tapPlate(3);
  await playUntil(async () => (await saved()).player.items[CAKE] === 0);
  await play(2);
  // Has to be asked before `closeDialogs`, which would remove the very dialog that must not be
  // there.
  expect(await isSeen('vPotionTipDialog/CC_imagePotion'), 'one bite is enough').toBe(false);
  await closeDialogs();
  const fed = await saved();
  expect(fed.player.items[POTION]).toBe(0);

  await tap('CC_buttonEatingPotion');
  // Asks for more than half as much again, so a small gain is not enough: from a progress of 20 it
  // has to pass 30.
  await playUntil(async () => (await saved()).mgrEating.progress > 1.5 * fed.mgrEating.progress);
  expect(getErrors()).toEqual([]);
});
