/*
 * Plays through the monster dialogs on a fresh stage, with the real managers and config tables
 * behind them. The hook before each test opens a new game and takes away the suit pieces, so a
 * test hands out what it needs, opens a dialog by name, presses its buttons and lets game time
 * pass. Results are read from the labels and from mgrPlayer and mgrWork, because the dialogs share
 * their state through those managers.
 */
import { readFileSync } from 'node:fs';
import { beforeEach, expect, test, vi } from 'vitest';
import { mgrCfg, time } from '../../../../script/qzframework';
import { mgrDirector } from '../../../../script/qzframework/view';
import { mgrPlayer } from '../../../economy/mgrPlayer';
import { mgrRole } from '../../../economy/mgrRole';
import { mgrAdExtract } from '../../../platform/mgrAdExtract';
import { mgrSdk } from '../../../platform/mgrSdk';
import { cellsIn, freshStage, press } from '../../../testing/freshStage';
import { mgrWork } from '../../mgrWork';
import { happyPictureOf } from './monsterFacts';
import { vDanceActionBagDialog } from './vDanceActionBagDialog';
import type { vDanceActionIcon } from './vDanceActionIcon';
import { vMonsterPreviewDialog } from './vMonsterPreviewDialog';
import { vMonsterReadyDialog } from './vMonsterReadyDialog';
import { vMonsterSettlementDialog } from './vMonsterSettlementDialog';
import type { vMonsterSuitCard } from './vMonsterSuitCard';
import { vSpecialTaskPreviewDialog } from './vSpecialTaskPreviewDialog';

const SUIT = 1001;
const [HANDS, MORE_HANDS] = [4101, 4102];

let game: ReturnType<typeof freshStage>;

/**
 * Brings each item to exactly one, whatever was there before: with 3 in hand it adds 1 - 3 = -2.
 */
const own = (...ids: number[]) => {
  for (const id of ids) mgrPlayer.addItemAmount(id, 1 - mgrPlayer.getItemAmount(id), '');
};

beforeEach(() => {
  game = freshStage([mgrPlayer, mgrSdk, mgrRole, mgrWork], {
    vDanceActionBagDialog,
    vMonsterPreviewDialog,
    vMonsterReadyDialog,
    vMonsterSettlementDialog,
    vSpecialTaskPreviewDialog,
  });
  // A new game may already hold some pieces. Taking them all away makes the piece counts below
  // depend on own alone.
  mgrCfg.forDb_from_suit_db((_key, { partIds }) => {
    for (const partId of partIds) mgrPlayer.addItemAmount(partId, -mgrPlayer.getItemAmount(partId), '');
  });
  vi.spyOn(mgrAdExtract, 'offerAfterSettlement').mockImplementation(() => {});
});

/**
 * Opens the dialog for monster 1 and returns it with a spy for the fight button; cancelling does
 * nothing here.
 */
function prepare(): { dialog: vMonsterReadyDialog; fight: ReturnType<typeof vi.fn> } {
  const fight = vi.fn();
  mgrDirector.openDialog(
    'vMonsterReadyDialog',
    { monsterId: 1, fightCallback: fight, cancleCallback() {} },
    true,
  );
  return { dialog: game.shownDialog(), fight };
}

test('a suit and friends add up to what the show is worth; the next one begins anew', () => {
  own(...mgrCfg.get_from_suit_db(SUIT)!.partIds.slice(0, 4), HANDS);
  // Listening has to begin before the card is pressed, or the message would be missed.
  const dressed = game.hear('MSG_MONSTER_READY_SELECT_SUIT');
  const { dialog, fight } = prepare();
  // Before a suit is chosen the show is worth nothing and there is no way on.
  expect(dialog.labelPower.text).toBe('0');
  expect(dialog.buttonNext.__node.visible).toBe(false);
  const [card] = cellsIn<vMonsterSuitCard>(dialog.boxSuitList);
  expect(card.labelCount.text).toBe('4/7');
  press(card.buttonBg);
  game.wait(1);
  const suitPower = Number(card.labelPower.text);
  expect(dressed).toEqual([{ suitId: SUIT }]);
  expect(Number(dialog.labelPower.text)).toBe(suitPower);
  press(dialog.buttonNext);
  game.wait(2);
  press(dialog.buttonAuto);
  game.wait(2);
  // HANDS is the one dance action handed out, so placing the friends automatically should add just
  // its factor.
  const actionPower = mgrCfg.get_from_dance_action_db(HANDS, 'fightFactor')!;
  expect(Number(dialog.labelPower.text)).toBe(suitPower + actionPower);
  press(dialog.buttonFight);
  game.wait(1);
  expect(fight).toHaveBeenCalledTimes(1);
  // Only the suit counts here. What the friends add is on the label but is kept apart from this
  // value.
  expect(mgrWork.curStageFightValue).toBe(suitPower);
  // Opening the dialog again must clear both the label and the value in mgrWork, or the last suit
  // would count for the next monster.
  expect(prepare().dialog.labelPower.text).toBe('0');
  expect(mgrWork.curStageFightValue).toBe(0);
});

test('three pieces are no suit yet, and then there is only the way back', () => {
  // Four pieces gave a card in the test above and three give none, so the two tests together hold
  // the limit from both sides.
  own(...mgrCfg.get_from_suit_db(SUIT)!.partIds.slice(0, 3));
  expect(cellsIn(prepare().dialog.boxSuitList)).toHaveLength(0);
});

test('the bag offers what no other friend dances, and a step that is placed frees the one before', () => {
  own(HANDS, MORE_HANDS, 4103);
  // Friend 1 dances HANDS and friend 2 dances 4103. The bag for friend 1 should therefore list
  // MORE_HANDS and HANDS, but not 4103.
  mgrWork.setCurDistribution(1, 11, HANDS);
  mgrWork.setCurDistribution(2, 21, 4103);
  mgrDirector.openDialog('vDanceActionBagDialog', { companionId: 1, danceContainerId: 11 });
  const bag = game.shownDialog<vDanceActionBagDialog>();
  const icons = cellsIn<vDanceActionIcon>(bag.boxList);
  // A function, so that the same cells are read afresh after the press.
  const worn = () =>
    icons.map(({ labelPower, spriteSelect }) => ({ power: labelPower.text, isWorn: spriteSelect.visible }));
  expect(worn()).toEqual([
    { power: '12', isWorn: false },
    { power: '10', isWorn: true },
  ]);
  // The first icon is MORE_HANDS, with 12. It takes the place of HANDS in container 11, so the
  // mark must move and not appear twice.
  press(icons[0].buttonBg);
  expect(worn()).toEqual([
    { power: '12', isWorn: true },
    { power: '10', isWorn: false },
  ]);
});

test('the special task closes with its time', () => {
  const { specialTaskDuration } = mgrCfg.get_from_work_config_db(1)!;
  // Sets the start so far back that 65 seconds are left, shown as about 00:01:05. The pattern
  // leaves the last digit open for time that passes while opening, and a wait of 66 seconds goes
  // past the end.
  Object.assign(mgrWork, { specialMonsterId: 1001, specialStartTime: time() - specialTaskDuration + 65 });
  mgrDirector.openDialog('vSpecialTaskPreviewDialog');
  const dialog = game.shownDialog<vSpecialTaskPreviewDialog>();
  expect(dialog.labelLeftTime.text).toMatch(/^任务剩余时间: 00:01:0\d$/);
  game.wait(66);
  expect(dialog.destroyed).toBe(true);
});

test.each([
  ['is happy', true, 'specialReward'],
  ['stays sad', false, 'failedReward'],
] as const)('a special monster that %s pays its own reward once', (_how, bWin, column) => {
  // Only the first pair of the reward column, item and amount, is compared.
  const [[itemId, amount]] = mgrCfg.get_from_monster_db(1001)![column];
  const before = mgrPlayer.getItemAmount(itemId);
  const fight = { monsterId: 1001, bSpecial: true };
  // A power of 1e6 or of 0 stands for the two endings. The returned result is not used; the dialog
  // is told bWin directly.
  mgrWork.settlementMonster({}, bWin ? 1e6 : 0, fight);
  mgrDirector.openDialog('vMonsterSettlementDialog', { bWin, fight });
  const dialog = game.shownDialog<vMonsterSettlementDialog>();
  expect(dialog.labelReward.text).toBe(String(amount));
  expect(dialog.spriteSuccess.visible).toBe(bWin);
  // The second press comes before the dialog has had time to close, and it must not pay again.
  press(dialog.buttonClaim);
  press(dialog.buttonClaim);
  game.wait(1);
  expect(mgrPlayer.getItemAmount(itemId) - before).toBe(amount);
  expect(dialog.destroyed).toBe(true);
});

test('every monster has a portrait on which it laughs', () => {
  // The frame keys carry no leading res/, so it is cut from the picture's path before the lookup.
  const { frames } = JSON.parse(readFileSync('res/fileconfig.json', 'utf8'));
  mgrCfg.forDb_from_monster_db((_key, { taskPic }) => {
    expect(frames[happyPictureOf(taskPic).replace('res/', '')]).toBeDefined();
  });
});

test('the poster turns to its monster by itself when the waiting is over', () => {
  mgrWork.lastFinishFightTime = time() - mgrCfg.get_from_work_config_db(1)!.bossCd + 10;
  mgrDirector.openDialog(
    'vMonsterPreviewDialog',
    { wPos: { x: 300, y: 300 }, sureCallback() {}, cancleCallback() {} },
    true,
  );
  const dialog = game.shownDialog<vMonsterPreviewDialog>();
  expect(dialog.boxWait.visible).toBe(true);
  expect(dialog.boxOffer.visible).toBe(false);
  // Nothing is pressed between the two checks; passing time alone has to swap the boxes.
  game.wait(8);
  expect(dialog.boxWait.visible).toBe(false);
  expect(dialog.boxOffer.visible).toBe(true);
  expect(dialog.labelName.text).toBe('哈欠怪');
});
