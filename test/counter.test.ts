/*
 * Works at the counter in a browser: a dance for a monster, an order to pack, and the special task
 * that starts from the hub. The first test begins with a prepared record that holds an open order
 * and then goes where the tutorial's finger points. The second rewrites the record and starts the
 * game twice, so that it can compare what was saved at the win with what is there after the
 * return. Both read their results from the saved record, mainly from `mgrWork`.
 */
import { expect, it } from 'vitest';
import { usePlayer } from './player';

const LAST_GUIDE = 501;
const EATING_GUIDE = 1301;
const [HAIR, DRESS, SHOES] = [11001, 12001, 13001];
const customer = (...partIds: number[]) => ({
  icon: 'res/icon/orderRole01.png',
  time: 900,
  bSpecial: false,
  partIds: partIds.map((partId) => ({ partId, bSpecial: false })),
});

const player = usePlayer();
const {
  getErrors,
  play,
  playUntil,
  isSeen,
  isOpen,
  untilScene,
  tap,
  tapIfSeen,
  closeDialogs,
  saved,
  startInHub,
} = player;

/** Taps what the tutorial's finger points at, as soon as it does. */
async function follow(button: string): Promise<void> {
  // Guide and button must show in the same round, so a button that is there before the finger is
  // not tapped early.
  await playUntil(async () => (await isSeen('vGuideMaskDialog')) && (await isSeen(button)));
  await play(2);
  await tap(button);
}

/**
 * Has to begin in the hub. Dialogs are closed before each of the two taps, since an open one could
 * take the tap.
 */
async function goToCounter(): Promise<void> {
  await play(3);
  await closeDialogs();
  await tap('CC_buttonInteraction');
  await untilScene('vMergeScene');
  await playUntil(() => isSeen('CC_buttonWork'));
  await play(2);
  await closeDialogs();
  await tap('CC_buttonWork');
}

/** Taps a piece of clothing on the order game's shelf until it is packed: the shelf may still be on its way in. */
async function pack(partId: number): Promise<void> {
  // The question becomes the body of a function in the page, so it must `return` its answer, and
  // ids enter it as literal numbers. `game` is looked up anew at each call.
  const ask = <T>(question: string) =>
    player.getPage().evaluate<T>(`(({ mgrDirector, stage }) => {
      const game = mgrDirector.get2DDialogLayer().children.at(-1).children.at(-1);
      ${question}
    })(window.inside)`);
  // A shelf or cell that is not there yet only skips the click of this round. The place is
  // measured again each time, so a shelf that still moves is followed.
  await playUntil(async () => {
    // The cell's point comes in units of the stage, the mouse wants pixels of the page: at a scale
    // of 0.5, x 300 is clicked at 150.
    const place = await ask<{ x: number; y: number } | undefined>(`
      const cell = game.shelf?.getAllCells().find((each) => each.data.partId === ${partId});
      if (!cell) return;
      const { x, y } = cell.localToStage({ x: 50, y: 50 });
      return { x: x * stage.clientScaleX, y: y * stage.clientScaleY };`);
    if (place) await player.getPage().mouse.click(place.x, place.y);
    return ask<boolean>(`return Boolean(game.isPartFinished?.(${partId}));`);
  });
  await play(1);
}

it('dances for a monster and packs an order, as the tutorial shows, though she is hungry', async () => {
  await startInHub((record) => {
    record.mgrGuide = { finishedGuideIds: [LAST_GUIDE, EATING_GUIDE] };
    // Two customers want three parts in all, and the loop over `pack` below hands in the same
    // three.
    const customers = [customer(DRESS, HAIR), customer(SHOES)];
    record.mgrWork = { curOrder: { orderId: 1, star: 1, totalTime: 1800, customers } };
  });
  await goToCounter();

  await follow('CC_boxGuidemonster');
  await follow('vMonsterPreviewDialog/CC_buttonSure');
  await follow('vMonsterReadyDialog/CC_buttonBg');
  await follow('CC_buttonNext');
  await follow('CC_buttonAuto');
  await follow('CC_buttonFight');
  await playUntil(() => isOpen('vMonsterSettlementDialog'));
  await follow('vMonsterSettlementDialog/CC_buttonClaim');
  await play(1);
  expect((await saved()).mgrWork.lastFinishFightTime).toBeGreaterThan(0);
  // Gifts come one after another; then the finger shows the way back.
  await playUntil(async () => {
    const isGift = await tapIfSeen('vGotItemDialog/CC_buttonGet');
    // A round that took a gift does not look for the way back, so waiting gifts go first.
    if (!isGift && (await isSeen('vGuideMaskDialog'))) await tapIfSeen('CC_buttonBack');
    return (await player.scene()) === 'vHubScene';
  });

  await goToCounter();
  await follow('CC_boxGuidemonster');
  await follow('vOrderPreviewDialog/CC_buttonSure');
  await playUntil(() => isOpen('vOrderGameDialog'));
  await play(3);
  for (const partId of [DRESS, HAIR, SHOES]) await pack(partId);
  await playUntil(() => isOpen('vOrderSettlementDialog'));
  await closeDialogs();
  // The boxes are sent off, and she is ready for more.
  await playUntil(() => isSeen('CC_buttonWorkPotion'));
  expect((await saved()).mgrWork.curOrder).toBeUndefined();
  expect(getErrors()).toEqual([]);
});

it('the special task leads from the hub to its monster, and a page closed at its defeat loses no prize', async () => {
  const DIAMONDS = 1;
  await player.rewrite((record) => {
    // Friends who dance this make any early monster happy.
    for (const actionId of [4115, 4215, 4315]) record.player.items[actionId] = 1;
    // The start time is in seconds, hence the division of the milliseconds by 1000.
    Object.assign(record.mgrWork, { specialMonsterId: 1001, specialStartTime: Date.now() / 1000 });
  });
  const comeToHub = async () => {
    await player.start();
    await untilScene('vHubScene');
    await play(5);
    await closeDialogs();
  };
  await comeToHub();
  const before = await saved();
  for (const button of [
    'CC_buttonSpecialTask',
    'vSpecialTaskPreviewDialog/CC_buttonGo',
    'vMonsterReadyDialog/CC_buttonBg',
    'CC_buttonNext',
    'CC_buttonAuto',
    'CC_buttonFight',
  ]) {
    // Waits for the button alone, unlike `follow`, because no finger is expected here.
    await playUntil(() => isSeen(button));
    await play(2);
    await tap(button);
  }
  await playUntil(() =>
    isSeen('CC_progressBarPower').then(async (isShown) => isShown && !(await isOpen('vMonsterReadyDialog'))),
  );
  // Read before the game starts again: the monster is already cleared, but the diamonds are
  // unchanged and the prize still waits in `duePrizes`.
  const won = await saved();
  expect(won.mgrWork.specialMonsterId).toBe(0);
  expect(won.player.items[DIAMONDS]).toBe(before.player.items[DIAMONDS]);

  await comeToHub();
  const after = await saved();
  const [prize] = won.duePrizes.prizes.monster.rewards;
  expect(prize.itemId).toBe(DIAMONDS);
  expect(after.duePrizes.prizes).toEqual({});
  // The prize must arrive once: with 100 diamonds before and a prize of 20, only 120 passes,
  // neither 100 nor 140.
  expect(after.player.items[DIAMONDS]).toBe(before.player.items[DIAMONDS] + prize.amount);
  expect(getErrors()).toEqual([]);
});
