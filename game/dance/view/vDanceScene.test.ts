import { beforeEach, expect, test, vi } from 'vitest';
import { Const, mgrCfg } from '../../../script/qzframework';
import { DialogBase, mgrDirector, mgrGuide, SceneBase, vTopBar } from '../../../script/qzframework/view';
import { mgrPlayer } from '../../economy/mgrPlayer';
import type { vPotionTipDialog } from '../../needs/view/vPotionTipDialog';
import { mgrEating } from '../../room/mgrEating';
import { freshScenes } from '../../testing/freshScenes';
import { press } from '../../testing/freshStage';
import { E_DANCE_SCENE_STATE } from '../danceEnums';
import { mgrDance } from '../mgrDance';
import type { vDanceScene } from './vDanceScene';

const BOX = 'function1';
const POINTS_AT_EXAM = 206;

let game: ReturnType<typeof freshScenes>;
let hall: vDanceScene;
beforeEach(() => {
  game = freshScenes();
  hall = game.arrive('vDanceScene');
});

function feel({ tired, fed }: { tired: number; fed: number }): void {
  mgrDance.progress = tired * mgrCfg.get_from_dance_config_db(1)!.totalProgress;
  mgrEating.progress = fed * mgrCfg.get_from_eat_config_db(1)!.totalProgress;
}

/** Taps the box; tells what that opened, and whether a practice has taken its strength from her. */
function tapBox() {
  const before = mgrEating.getProgress();
  game.tap(hall, BOX);
  const cost = mgrCfg.get_from_dance_config_db(1)!.reduceEnergyEveryTime;
  return { opened: [...DialogBase.ShowingDialog], practises: before - mgrEating.getProgress() >= cost };
}

test.each([
  ['nearly worn out', { tired: 0.99, fed: 1 }, { opened: [], practises: true }],
  ['worn out', { tired: 1, fed: 1 }, { opened: ['vPotionTipDialog'], practises: false }],
  ['hungry', { tired: 0, fed: 0 }, { opened: ['vInteractionMostTipDialog'], practises: false }],
])('a tap on the singing box when she is %s', (_how, state, expected) => {
  feel(state);
  expect(tapBox()).toEqual(expected);
});

test.each([
  [20, false],
  [40, true],
])(
  'worn out, she rests while the bar shows a hundred: after %i s she practises: %s',
  (seconds, practises) => {
    feel({ tired: 1, fed: 1 });
    game.wait(seconds);
    expect(tapBox().practises).toBe(practises);
  },
);

test.each([
  ['not in her first lesson, whose exam costs gold', false, 0],
  ['later', true, 1],
])('the gold counter answers %s', (_when, isFinished, dialogs) => {
  vi.spyOn(mgrGuide, 'isFinished').mockReturnValue(isFinished);
  game.arrive('vHubScene');
  hall = game.arrive('vDanceScene');
  const topBar = hall.nodeResource!.children.find((node) => node instanceof vTopBar)!;
  press(topBar.buttonGold);
  expect(DialogBase.ShowingDialog).toHaveLength(dialogs);
});

test('after the potion that the refusal offers she practises again', () => {
  mgrPlayer.addItemAmount(Const.ITEM_ID_INTERACTION_DANCE, 1, '');
  feel({ tired: 1, fed: 1 });
  tapBox();
  press(game.shownDialog<vPotionTipDialog>().buttonUse);
  game.wait(1);
  expect(tapBox()).toEqual({ opened: [], practises: true });
});

test('the offer of the exam waits for what she has opened while her badge called', () => {
  hall['machine'].setNextState(E_DANCE_SCENE_STATE.practice);
  game.wait(1);
  mgrDance.collectionStar(99);
  hall['settle']();
  game.wait(1.5);
  const opened = mgrDirector.openDialog('vSettingDialog')!;
  game.wait(4);
  expect(DialogBase.ShowingDialog).toEqual(['vSettingDialog']);
  opened.closeDialog(true);
  game.wait(1);
  expect(DialogBase.ShowingDialog).toEqual(['vDanceUpgradeTipDialog']);
});

test.each([
  ['points at the exam that she can pay', 0, POINTS_AT_EXAM],
  ['lets go of her at once when she has spent its price', -1, null],
])('the lesson %s', (_what, more, step) => {
  const [gold, price] = mgrCfg.get_from_dance_level_db(1)!.upgradeConsume;
  mgrPlayer._setItemAmount(gold, price + more);
  vi.mocked(mgrGuide.startGuide).mockRestore();
  mgrGuide.finishedGuideIds = [];
  SceneBase.showingSceneName = 'vDanceScene';
  mgrGuide.startGuide(POINTS_AT_EXAM);
  mgrDirector.openDialog('vDanceUpgradeTipDialog', { oldLevel: 1, newLevel: 2 });
  game.wait(1);
  expect(mgrGuide.curExecutingGuideId).toBe(step);
  mgrGuide.endGuide();
});
