/*
 * Plays commissions, wishes and the collection book through their real scenes and dialogs, and
 * compares what the player owns before and after. A test opens a scene, presses its buttons,
 * answers the dialog or the video, lets time pass and then counts. Several go on to restart the
 * game or press the same button again, so that a prize that is lost or paid twice shows up in the
 * amounts.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { Const, mgrCfg } from '../../../script/qzframework';
import { takesTouches } from '../../../script/qzframework/tools/touch';
import { DialogBase, mgrDirector, mgrTip } from '../../../script/qzframework/view';
import { mgrPlayer } from '../../economy/mgrPlayer';
import type { vDoubleGotItemDialog } from '../../economy/view/vDoubleGotItemDialog';
import { mgrAd } from '../../platform/mgrAd';
import { mgrSdk } from '../../platform/mgrSdk';
import { press } from '../../testing/freshStage';
import { freshWardrobe } from '../../testing/freshWardrobe';
import { isOwned, mgrPart } from '../mgrPart';
import { mgrStage } from '../mgrStage';
import { mgrWishPool, wishesOf } from '../mgrWishPool';
import { vIllustrateBookCard } from './vIllustrateBookCard';
import { vIllustrateScene } from './vIllustrateScene';
import type { vPartDetailDialog } from './vPartDetailDialog';
import { vStageNormalSettlementScene } from './vStageNormalSettlementScene';
import type { vStagePreviewDialog } from './vStagePreviewDialog';
import type { vSuitPreviewDialog } from './vSuitPreviewDialog';
import type { vWishDialog } from './vWishDialog';
import { vWishPoolScene } from './vWishPoolScene';

let game: ReturnType<typeof freshWardrobe>;
beforeEach(() => {
  game = freshWardrobe();
});

describe('a commission', () => {
  const SWEET_OUTFIT = [11001, 12001, 13001];
  /** Without the experience that a new piece brings along. */
  const prizesShown = () =>
    vi.mocked(mgrTip.addGotItemTip).mock.calls.filter(([itemId]) => itemId !== Const.ITEM_ID_INTERACTION_EXP);

  test.each([
    ['watches the show', 10],
    ['closes the page during the show', 0],
  ])('is passed and paid once for a player who %s', (_case, seconds) => {
    const { passReward } = mgrCfg.get_from_stage_db(1)!;
    // Amounts come in the order of passReward, so an index below means the same item in both
    // lists.
    const amounts = () => passReward.map(([itemId]) => mgrPlayer.getItemAmount(itemId));
    const before = amounts();
    mgrPart.setLastClothes(SWEET_OUTFIT);
    game.open(new vStageNormalSettlementScene({ stageId: 1 }));
    // Opening the settlement must not change the amounts yet; the payment is looked for only after
    // the restart.
    expect(amounts()).toEqual(before);
    game.wait(seconds);
    expect(prizesShown()).toEqual(seconds ? passReward : []);
    game.restart();
    // Both cases must end alike: with 5 of an item before and a reward of 10, she has 15 whether
    // she watched or left. 5 would be a lost prize, 25 a double one.
    expect(amounts()).toEqual(passReward.map(([, amount], index) => before[index] + amount));
    expect(mgrStage.getCurrentStageId()).toBe(2);
  });

  test('that fails pays nothing and leads home; without a start in the statistics it has no end there', () => {
    const ended = vi.spyOn(mgrSdk, 'statisOnStageEnd');
    game.open(new vStageNormalSettlementScene({ stageId: 1001 }));
    game.wait(10);
    expect(game.takeShown('warpSceneWidthEffect')).toEqual([['vHubScene']]);
    expect(prizesShown()).toEqual([]);
    expect(ended).not.toHaveBeenCalled();
  });

  test('starts by a video when the energy is gone', () => {
    // The scene change is only recorded, so the merge scene does not really open.
    const opened = vi.spyOn(mgrDirector, 'open2DScene').mockImplementation(() => {});
    mgrPlayer.addItemAmount(Const.ITEM_ID_ENERGY, -999, 'test');
    mgrDirector.openDialog('vStagePreviewDialog', { stageId: 2 });
    const { buttonStart, buttonStartAd } = game.shownDialog<vStagePreviewDialog>();
    expect(buttonStart.__node.visible).toBe(false);
    expect(buttonStartAd.__node.visible).toBe(true);
    press(buttonStartAd);
    // The press alone must not start the stage; that waits for the end of the video.
    expect(opened).not.toHaveBeenCalled();
    game.watchVideo();
    expect(opened.mock.calls).toEqual([['vMergeScene', { stageId: 2, sceneName: 'replacement' }]]);
  });
});

describe('a wish', () => {
  // Counts the pieces of pool 1 that she owns. It is 0 before a wish, so afterwards it is the
  // number of pieces won.
  const piecesWon = () => wishesOf(1).filter(({ partId }) => isOwned(partId)).length;

  // The columns are: by video or free, stroke made or not, and the wishes that must count in the
  // end. Only the free wish may be left without using it up; a video already watched has to pay
  // even without the stroke.
  test.each([
    ['the free one, with her stroke', false, true, 1],
    ['the free one, left before her stroke: it is still to be had', false, false, 0],
    ['by video, with her stroke', true, true, 1],
    ['by video, left before her stroke', true, false, 1],
  ])('counts and pays alike: %s', (_case, bVideo, bStroke, wishes) => {
    const stones = mgrPlayer.getItemAmount(Const.ITEM_ID_WISHPOOL_EXCHANGE);
    const scene = game.open(new vWishPoolScene({ poolId: 1 }));
    press(bVideo ? scene.buttonAdWish : scene.buttonFreeWish);
    if (bVideo) game.watchVideo();
    const dialog = game.shownDialog<vWishDialog>();
    expect(piecesWon()).toBe(0);
    if (bStroke) {
      // The stroke is ended directly instead of being drawn; bracket access reaches the method
      // whatever its visibility in TypeScript.
      dialog['finish']();
      game.wait(4);
      expect(piecesWon()).toBe(1);
      expect(DialogBase.ShowingDialog).toEqual([]);
      expect(scene.buttonFreeWish.__node.visible).toBe(false);
    }
    game.restart();
    // For the video wish without a stroke this is where the piece turns up: 0 were owned while the
    // dialog was open, and 1 must be there after the restart.
    expect(piecesWon()).toBe(wishes);
    expect(mgrWishPool.getFreeWishCount(1)[0]).toBe(wishes);
    // A piece that came twice would have turned into stones.
    expect(mgrPlayer.getItemAmount(Const.ITEM_ID_WISHPOOL_EXCHANGE)).toBe(stones);
  });
});

test('a wish by video that has to wait says so', () => {
  // This test needs the real check instead of a mock; only the answer about an advert and the
  // cooldown of 60 are fixed below.
  vi.mocked(mgrAd.preCheckCanTriggerAdEvent).mockRestore();
  vi.spyOn(mgrAd, 'preCheckAdNoCd').mockReturnValue(true);
  vi.spyOn(mgrAd, 'getCdByAdEventId').mockReturnValue(60);
  mgrWishPool.wish(1);
  mgrAd.markFinished('free_wish');
  const scene = game.open(new vWishPoolScene({ poolId: 1 }));
  // The cooldown of 60 seconds has only just begun, so 00:50 to 00:59 are accepted and a little
  // passing time does no harm.
  expect(scene.labelAdWish.text).toMatch(/^00:5/);
  press(scene.buttonAdWish);
  // The message says that the wish is cooling down and to try again later.
  expect(mgrTip.showMsgTip).toHaveBeenCalledExactlyOnceWith('冷却中,请稍后再试');
});

describe('the collection book', () => {
  /** The card in the middle, and those after it. */
  function openBook(): vIllustrateBookCard[] {
    const cards: vIllustrateBookCard[] = [];
    // Taken before the spy replaces it: read from the prototype later, it would be the mock, which
    // would call itself without end.
    const { onOpened } = vIllustrateBookCard.prototype;
    vi.spyOn(vIllustrateBookCard.prototype, 'onOpened').mockImplementation(function (
      this: vIllustrateBookCard,
    ) {
      cards.push(this);
      onOpened.call(this);
    });
    game.open(new vIllustrateScene({}));
    // Hidden cards are opened too, so only the visible ones are kept, in the order in which they
    // opened. The tests take the first as the card in the middle.
    return cards.filter((card) => card.nodeResource!.visible);
  }

  test('answers only for the suit that she sees', () => {
    expect(openBook().map(({ spritePerson }) => takesTouches(spritePerson))).toEqual([true, false, false]);
  });

  // The answer names the button of the dialog to press, and null means that no dialog is expected.
  // The literal types from "as const" let it index the dialog.
  test.each([
    ['at once where no video is to be had', null, 1],
    ['plainly when she turns the video down', 'buttonClose', 1],
    ['doubly after the video', 'buttonAdGet', 2],
  ] as const)('pays for a whole suit %s, and once', (_case, answer, ratio) => {
    const { partIds, collectionRewards } = mgrPart.getSuitDatas().at(-1)!;
    const [itemId, amount] = collectionRewards[0];
    // The suit is made whole before the book opens, so the reward is already due when its cards
    // are filled.
    for (const partId of partIds) mgrPlayer.addItemAmount(partId, 1, 'test');
    vi.spyOn(mgrAd, 'preCheckCanTriggerAdEvent').mockReturnValue(answer !== null);
    const [card] = openBook();
    const before = mgrPlayer.getItemAmount(itemId);
    press(card.buttonReward);
    if (answer) press(game.shownDialog<vDoubleGotItemDialog>()[answer]);
    if (ratio === 2) game.watchVideo();
    game.wait(1);
    // The second press must only bring the message that the reward was already taken. With an
    // amount of 50 the gain stays 50 without the video and 100 with it.
    press(card.buttonReward);
    expect(mgrPlayer.getItemAmount(itemId) - before).toBe(amount * ratio);
    expect(card.spriteGeted.visible).toBe(true);
    expect(mgrTip.showMsgTip).toHaveBeenLastCalledWith('已领取');
  });

  test('shows a suit on her; leafing on leaves nothing of the last one, and a comment is counted', () => {
    const [card] = openBook();
    const [first, ...others] = mgrPart.getSuitDatas();
    press(card.buttonComment);
    const preview = game.shownDialog<vSuitPreviewDialog>();
    const count = mgrPart.getBarrageCount(first.id);
    preview.spriteBarrageInputArena.event('click', {});
    press(preview.member('buttonComment1'));
    expect(mgrPart.getBarrageCount(first.id)).toBe(count + 1);
    // Starting at the first suit, one step right and two left lead to index 1, 0 and then round to
    // the last one.
    for (const button of [preview.buttonRight, preview.buttonLeft, preview.buttonLeft]) press(button);
    game.wait(1);
    // The plain piece of a type fills a gap in an outfit and belongs to no suit, so it is left out
    // of the comparison.
    const isDefault = (partId: number) =>
      mgrCfg.get_from_part_type_db(mgrCfg.get_from_part_db(partId)!.type, 'defaultPartId') === partId;
    const worn = preview.avatar.getPartIds().filter((partId) => !isDefault(partId));
    // The suit is copied before sorting, because sort works in place and would reorder the shared
    // suit data.
    expect(worn.sort()).toEqual([...others.at(-1)!.partIds].sort());
    press(preview.buttonBack);
    // The card must still show the count of its own suit, with the new comment, although the
    // preview was left at another suit.
    expect(card.labelCommentAmount.text).toBe(String(mgrPart.getBarrageCount(first.id)));
  });

  // The button reads "go and wish" for a piece she lacks and "OK" for one she has. Only the first
  // leads to another scene, but both close the dialog.
  test.each([
    [false, '前往许愿', [['vWishPoolMianScene']]],
    [true, '确 定', []],
  ])('leads to where a piece is won, unless she has it (%s)', (bOwned, text, scenes) => {
    const [{ partId }] = wishesOf(1);
    if (bOwned) mgrPlayer.addItemAmount(partId, 1, 'test');
    mgrTip.showItemDetailDialog(partId, false);
    const detail = game.shownDialog<vPartDetailDialog>();
    expect(detail.labelRouter.text).toBe(text);
    press(detail.buttonRouter);
    game.wait(1);
    expect(game.takeShown('warpSceneWidthEffect')).toEqual(scenes);
    expect(detail.destroyed).toBe(true);
  });
});
