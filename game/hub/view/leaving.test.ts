/*
 * Checks that what would open by itself after a delay stays away once the player is leaving the
 * scene. Each entry of COMING plays the game up to the moment before a certain dialog appears; the
 * table then lets time pass, once staying and once after leave. The last test makes sure that a
 * prize earned while leaving is kept, though its dialog is not shown.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { mgrCfg } from '../../../script/qzframework';
import { DialogBase, mgrDirector, mgrTip } from '../../../script/qzframework/view';
import { mgrDance } from '../../dance/mgrDance';
import type { vDanceScene } from '../../dance/view/vDanceScene';
import { mgrSign } from '../../economy/mgrSign';
import type { vGiftOpenDialog } from '../../economy/view/vGiftOpenDialog';
import { mgrLearn } from '../../quiz/mgrLearn';
import type { vLearnDialog } from '../../quiz/view/vLearnDialog';
import { mgrEating } from '../../room/mgrEating';
import type { vMergeScene } from '../../room/view/vMergeScene';
import { freshScenes } from '../../testing/freshScenes';
import { press } from '../../testing/freshStage';

let game: ReturnType<typeof freshScenes>;
beforeEach(() => {
  game = freshScenes();
  // Brings the gauge up to date: hunger grows from now on.
  mgrEating.getProgress();
  // Written after the call above, so that call cannot change the full gauge each test starts with.
  mgrEating.progress = mgrCfg.get_from_eat_config_db(1)!.totalProgress;
});

afterEach(() => {
  // The director outlives a single test, so the load begun by leave must not be carried into the
  // next one.
  mgrDirector.__loadingSceneName = null;
});

/** From now on the next scene loads, and the one that she leaves lives on under the curtain. */
const leave = () => mgrDirector['accept']('vPvpScene');

/**
 * Returns once the practice has its player, so that callers can end it themselves through onStep.
 */
function practise(): vDanceScene {
  const hall = game.arrive<vDanceScene>('vDanceScene');
  game.tap(hall, 'function1');
  game.playUntil(() => hall['practicePlayer']);
  return hall;
}

function answerRight(): vLearnDialog {
  const room = game.arrive<vMergeScene>('vMergeScene', { sceneName: 'learn' });
  const panel = room.nodeResource!.children.find((node) => 'answerQuestion' in node) as vLearnDialog;
  // Asks mgrLearn about the question on show, so the right side is pressed whichever question came
  // up.
  const isLeft = mgrLearn.answerQuestionByQuestion(mgrLearn.lastQuestion!, 1);
  press(isLeft ? panel.buttonLeftClick : panel.buttonRightClick);
  return panel;
}

/** Her badge calls for the exam. */
const playUntilCalled = ({ boxLevel }: vDanceScene | vLearnDialog) =>
  game.playUntil(() => boxLevel.rotation !== 0);

/** Each plays until shortly before the dialog opens by itself. */
const COMING: Record<string, () => void> = {
  vSignDialog() {
    vi.spyOn(mgrSign, 'getBadgeCout').mockReturnValue(1);
    // Holds the dialog back while the hub opens; the switch to true at the end lets it come during
    // the wait of the test.
    vi.mocked(mgrTip.isAllGotItemTipDisplayed).mockReturnValue(false);
    game.openScene('vHubScene');
    vi.mocked(mgrTip.isAllGotItemTipDisplayed).mockReturnValue(true);
  },
  vDanceUpgradeTipDialog() {
    const hall = practise();
    mgrDance.collectionStar(mgrDance.getDanceUpgradeProgress()[1]);
    hall['onStep'](1, 1);
    // The gift for the practice comes first and has to be clicked away before the call for the
    // exam can lead on.
    game.shownDialog<vGiftOpenDialog>().boxAnchor.event('click');
    playUntilCalled(hall);
  },
  vGiftOpenDialog() {
    // One short of the reward: with a practiceCount of 5 this sets 4, and the right answer that
    // follows makes it 5.
    mgrLearn.rewardProgress = mgrLearn['level'].practiceCount - 1;
    answerRight();
  },
  vLearnUPgradeTipDialog() {
    // One star short as well, so that the answer brings the last one.
    mgrLearn.collectionStar(mgrLearn.getLearnUpgradeProgress()[1] - 1);
    playUntilCalled(answerRight());
  },
};

describe.each(Object.entries(COMING))('%s', (dialog, begin) => {
  // The first row proves that the preparation really leads to the dialog; without it the empty
  // list of the second row would prove nothing.
  test.each([
    ['opens by itself', false, [dialog]],
    ['does not open over the scene that she goes to', true, []],
  ])('%s', (_what, bLeaves, opened) => {
    begin();
    if (bLeaves) leave();
    game.wait(4);
    expect(DialogBase.ShowingDialog).toEqual(opened);
  });
});

test('a practice that ends as she leaves is paid once', () => {
  const hall = practise();
  leave();
  hall['onStep'](1, 1);
  game.wait(4);
  expect(DialogBase.ShowingDialog).toEqual([]);
  // The prize has to be in the save exactly once: neither lost with the dialog nor entered twice.
  expect(Object.keys(game.saved().duePrizes.prizes)).toHaveLength(1);
});
