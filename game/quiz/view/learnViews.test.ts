/*
 * These tests play through the learning views on a stage whose clock moves only as `game.wait` is
 * told: practice on the panel, the offer of an exam, the matchmaking, the exam and its settlement.
 * Buttons are pressed as a player would, and results are read from `mgrLearn`, from recorded
 * messages and from the dialogs shown. Several tests set stars, gauge or strength directly to
 * reach a threshold, then check that quick or repeated taps count once. The waits matter, because
 * answers, gifts and exams follow each other with delays.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { Label, Node2D, stage } from '../../../engine/2d';
import { Const, mgrCfg } from '../../../script/qzframework';
import { mgrDirector, mgrTip } from '../../../script/qzframework/view';
import { mgrPlayer } from '../../economy/mgrPlayer';
import { mgrRole } from '../../economy/mgrRole';
import { vRoleLevelUpRewardItem } from '../../economy/view/vRoleLevelUpRewardItem';
import { mgrAd } from '../../platform/mgrAd';
import { mgrAdExtract } from '../../platform/mgrAdExtract';
import { mgrChannel } from '../../platform/mgrChannel';
import { mgrSdk } from '../../platform/mgrSdk';
import { mgrEating } from '../../room/mgrEating';
import { freshStage, press } from '../../testing/freshStage';
import { mgrLearn } from '../mgrLearn';
import type { LearnQuestion } from '../questions';
import { E_QUESTION_TYPE as TYPE } from '../questionTypes';
import type { QuestionBoard } from './questionBoard';
import { vLearnDialog } from './vLearnDialog';
import { vLearnSettlementDialog } from './vLearnSettlementDialog';
import { vLearnUPgradeTipDialog } from './vLearnUPgradeTipDialog';
import { vLearnUpgradeDialog } from './vLearnUpgradeDialog';
import { vLearnUpgradeMatchDialog } from './vLearnUpgradeMatchDialog';

afterAll(() => vi.restoreAllMocks());

let game: ReturnType<typeof freshStage>;
beforeEach(() => {
  // The open question is static and not part of the record, so it would otherwise pass from one
  // test to the next.
  mgrLearn.lastQuestion = undefined;
  game = freshStage([mgrPlayer, mgrSdk, mgrChannel, mgrAd, mgrLearn, mgrEating, mgrRole], {
    vLearnSettlementDialog,
    vLearnUpgradeDialog,
    vLearnUpgradeMatchDialog,
    vLearnUPgradeTipDialog,
    vRoleLevelUpRewardItem,
  });
  // Brings the gauge up to date: hunger grows from now on.
  mgrEating.getProgress();
  mgrEating.progress = 100_000;
});

/**
 * After the wait a question is open, so tests may read `mgrLearn.lastQuestion` right away.
 */
function openPanel(): vLearnDialog {
  const panel = stage.root.addChild(new vLearnDialog({}));
  game.wait(2);
  return panel;
}

/**
 * If the left answer is right and a wrong one is wanted, the two sides of the comparison differ
 * and the right-hand button is returned.
 */
const buttonOf = (board: QuestionBoard, question: LearnQuestion, wanted: boolean) =>
  mgrLearn.answerQuestionByQuestion(question, 1) === wanted ? board.buttonLeftClick : board.buttonRightClick;
/**
 * Looks at direct children only and keeps their order, so the expected texts must stand in the
 * order in which they were added.
 */
const textsIn = (area: Node2D) =>
  area.children.filter((node) => node instanceof Label).map(({ text }) => text);

/**
 * The cases below replace only the fields that matter to them; what remains is 3 + 4 with the
 * right answer on the left.
 */
const QUESTION = { param1: 3, param2: 4, param3: 5, sign: 'ADD', answer1: 7, answer2: 8, realAnswer: 7 };
/**
 * Tone 3 falls on the first letter of the second part: xi + ǎ + o.
 */
const XIAO = { word: '小', pinyin_p1: 'xi', pinyin_p2: 'ao', pinyin_p3: 3 };
const LU = { word: '绿', pinyin_p1: 'l', pinyin_p2: 'ü', pinyin_p3: 4 };
/**
 * Months count from 0, so 2 is March. The local time is divided by 1000, because questions carry
 * seconds.
 */
const AFTERNOON = new Date(2026, 2, 7, 15, 42, 30).getTime() / 1000;

test.each<[string, TYPE, object, board: string[], answers: string[]]>([
  ['sum', TYPE.addAndSubLess10, {}, ['3 + 4=?'], ['7', '8']],
  ['division', TYPE.mulAndDivLess10, { param1: 12, sign: 'DIV' }, ['12 ÷ 4=?'], ['7', '8']],
  ['triangle', TYPE.triangleArena, {}, ['3', '5', '4'], ['7', '8']],
  ['series', TYPE.series, { param1: '2,5,8,?' }, ['2,5,8,?'], ['7', '8']],
  ['comparison', TYPE.number_compare, { answer1: false, answer2: true }, ['3>4?'], ['错误', '正确']],
  ['clock', TYPE.time, { answer1: AFTERNOON, answer2: AFTERNOON + 600 }, [], ['15:42', '15:52']],
  ['pinyin', TYPE.pinyin2word, { param1: XIAO, answer1: LU, answer2: XIAO }, ['xiǎo'], ['绿', '小']],
  ['word', TYPE.Word2pinyin, { realAnswer: XIAO, answer1: LU, answer2: XIAO }, ['小'], ['lǜ', 'xiǎo']],
])('the board shows a %s', (_name, type, changes, board, answers) => {
  const panel = openPanel();
  // Any row of the kind will do, since the parameters and answers are set by hand below.
  const row = Object.values(mgrCfg.getDb('question_db')!).find((each) => each.type === type)!;
  // Put in place before the refresh, because `getQuestion` hands out an open question and doesn't
  // draw another.
  mgrLearn.lastQuestion = { ...QUESTION, showType: 1, questionId: row.id, ...changes } as LearnQuestion;
  panel.refreshQuestion();
  expect(textsIn(panel.boxContent)).toEqual(board);
  expect([...textsIn(panel.boxLeftAnswer), ...textsIn(panel.boxRightAnswer)]).toEqual(answers);
});

test('things to count lie in two centred rows', () => {
  const panel = openPanel();
  // Fixed amounts replace the drawn ones, so the places can be worked out beforehand.
  const question = { ...mgrLearn.getQuestionByType(TYPE.shushu), param1: 6, param2: 3 };
  panel.createShushu(question);
  const middle = panel.boxContent.width / 2;
  const places = panel.boxContent.children[0].children.map(({ x, y }) => [x - middle, y]);
  // Things stand 53 apart, and a row of n starts n * 53 / 2 left of the middle: 159 for six, 79.5
  // for three. The sixth is at -159 + 5 * 53 = 106, and the second row lies 60 lower.
  expect(places[0]).toEqual([-159, 15]);
  expect(places[5]).toEqual([106, 15]);
  expect(places[6]).toEqual([-79.5, 75]);
  expect(places).toHaveLength(9);
});

test('one of two quick taps counts; a mistake shows what was right; a tired or hungry girl stops', () => {
  const panel = openPanel();
  const question = mgrLearn.lastQuestion!;
  const answers = game.hear('MSG_ANSWER_QUESTION');
  press(buttonOf(panel, question, false));
  // No time passes between the taps, so this one meets a panel that is still busy with the first.
  press(buttonOf(panel, question, true));
  game.wait(1.3);
  const seen = (nodes: Node2D[]) => nodes.filter(({ visible }) => visible).length;
  const marks = [panel.spriteLeftGou, panel.spriteRighGou, panel.spriteLeftCha, panel.spriteRightCha];
  expect(answers).toHaveLength(1);
  // The wrong tap came first and was the one that counted; the right one would have brought a
  // star.
  expect(mgrLearn.curStarCount).toBe(0);
  expect(seen(marks)).toBe(2);
  game.wait(1);
  // By now the marks are gone and a new question is open.
  expect(seen(marks)).toBe(0);
  expect(mgrLearn.lastQuestion).not.toBe(question);

  // Only records the calls; no dialog opens to get in the way of the next tap.
  const open = vi.spyOn(mgrDirector, 'openDialog').mockReturnValue(undefined);
  // Well beyond the limit, as the gauge itself may end up past it after a last answer.
  mgrLearn.progress = mgrCfg.get_from_learn_config_db(1)!.totalProgress + 100;
  press(panel.buttonLeftClick);
  // The gauge is emptied first, so that only the missing strength can stop her now.
  mgrLearn.progress = 0;
  mgrEating.progress = 0;
  press(panel.buttonLeftClick);
  game.wait(1);
  expect(open.mock.calls.map(([name]) => name)).toEqual(['vPotionTipDialog', 'vInteractionMostTipDialog']);
  expect(answers).toHaveLength(1);
  // A refused tap must leave the panel ready for the next one.
  expect(panel.bAnswering).toBe(false);
});

test.each([
  ['fills the bar', 1, 0],
  ['completes the stars', 2, 1],
])(
  'a quick second answer after one that %s brings one gift, before any exam',
  (_what, answersShort, starsShort) => {
    // One short means the first answer fills the bar and the second is surplus. Two short means
    // the second fills it, after the first has already completed the stars.
    mgrLearn.rewardProgress = mgrCfg.get_from_learn_level_db(1)!.practiceCount - answersShort;
    if (starsShort) mgrLearn.collectionStar(mgrLearn.getLearnUpgradeProgress()[1] - starsShort);
    const exams = game.hear('MSG_MERGE_SCENE_IN_LEARN_UPGRADE');
    const panel = openPanel();
    const open = vi.spyOn(mgrDirector, 'openDialog').mockReturnValue(undefined);
    for (let answer = 0; answer < 2; answer++) {
      // Read anew in each pass, because the first answer has been replaced by another question.
      press(buttonOf(panel, mgrLearn.lastQuestion!, true));
      game.wait(1.3);
    }
    game.wait(5);
    expect(open.mock.calls.map(([name]) => name)).toEqual(['vGiftOpenDialog']);
    // Even with enough stars the exam holds back while the gift is still unopened.
    expect(exams).toHaveLength(0);

    const paid = game.hear('MSG_ITEM_AMOUNT_CHANGED');
    // The mocked dialog never opens, so its callback is taken from the arguments and called by
    // hand.
    const { fOnOpen } = open.mock.calls[0][1] as { fOnOpen(): void };
    fOnOpen();
    const once = paid.length;
    // A second opening must pay nothing more, hence the same number of messages as after the
    // first.
    fOnOpen();
    expect(once).toBeGreaterThan(0);
    expect(paid).toHaveLength(once);
    game.wait(5);
    // `starsShort` doubles as the expected number of exams: 1 where the stars were completed, 0
    // where they were not.
    expect(exams).toHaveLength(starsShort);
  },
);

test('enough stars call for the exam, once, and not before her experience has flown to its counter', () => {
  const calls = game.hear('MSG_MERGE_SCENE_IN_LEARN_UPGRADE');
  const panel = openPanel();
  // One star short, so the next right answer completes them.
  mgrLearn.collectionStar(mgrLearn.getLearnUpgradeProgress()[1] - 1);
  press(buttonOf(panel, mgrLearn.lastQuestion!, true));
  game.wait(1.2);
  // Added while the call for the exam is pending, to hold it up.
  mgrTip.addGotItemTip(Const.ITEM_ID_INTERACTION_EXP, 5);
  game.wait(2.7);
  // The stars already suffice, so only the flying experience can be what delays the call.
  expect(mgrLearn.canStartUpgradeGame()).toBe(true);
  expect(calls).toHaveLength(0);
  game.wait(5);
  expect(calls).toHaveLength(1);
});

/** Answers the exam's questions until it ends. */
function sitExam(isRight: (turn: number) => boolean) {
  const dialog = new vLearnUpgradeDialog({});
  dialog.name = 'vLearnUpgradeDialog';
  dialog.openDialog(true);
  game.wait(2.5);
  // The cap on turns ends the loop should the dialog never close, so the test fails and doesn't
  // hang.
  for (let turn = 0; !dialog.destroyed && turn < 9; turn++) {
    press(buttonOf(dialog, dialog.curQuestion, isRight(turn)));
    // Long enough for the next question to come up or, after the last answer, for the dialog to
    // give way to the settlement.
    game.wait(12.2);
  }
  return game.shownDialog<vLearnSettlementDialog>();
}

test('a passed exam raises the level and pays once', () => {
  const result = sitExam(() => true);
  const { rightCount, maxCount, leftPeople } = result;
  expect(rightCount).toBe(3);
  expect(maxCount).toBe(3);
  // The number left is not fixed, so the test only asks that some people remain and that fewer
  // than 80 do.
  expect(leftPeople > 0 && leftPeople < 80).toBe(true);
  game.wait(8);
  expect(mgrLearn.getLevel()).toBe(2);
  const [reward] = result.result.rewards;
  const before = mgrPlayer.getItemAmount(reward.itemId);
  const back = game.hear('MSG_MERGE_SCENE_IN_LEARN_SETTLEMENT');
  press(result.buttonSure);
  // The second press must neither pay again nor send the message again.
  press(result.buttonSure);
  expect(mgrPlayer.getItemAmount(reward.itemId) - before).toBe(reward.amount);
  expect(back).toHaveLength(1);
});

test.each([
  ['follows her prize', false, 1],
  ['does not follow her into another scene', true, 0],
])('what a settlement offers %s', (_what, bLeaves, times) => {
  const offer = vi.spyOn(mgrAdExtract, 'offerAfterSettlement').mockImplementation(() => {});
  // Claims that the prize is still on its way to the counter, which holds the offer back until the
  // value is switched below.
  const hasSeenPrize = vi.spyOn(mgrTip, 'isAllGotItemTipDisplayed').mockReturnValue(false);
  const scene = mgrDirector.get2DSceneLayer().addChild(new Node2D());
  const result = sitExam(() => false);
  game.wait(8);
  press(result.buttonSure);
  game.wait(1);
  // The scene goes while the offer is still waiting; when the prize has then arrived, no offer may
  // follow.
  if (bLeaves) scene.destroy();
  hasSeenPrize.mockReturnValue(true);
  game.wait(1);
  expect(offer).toHaveBeenCalledTimes(times);
  scene.destroy();
});

test('the offer takes fee and stars once and leads through the matchmaking; leaving settles nothing', () => {
  // The fee is a pair of item and amount.
  const [GOLD, fee] = mgrCfg.get_from_learn_level_db(1)!.upgradeConsume;
  // Adds the full fee, so she can pay whatever she owned before.
  mgrPlayer.addItemAmount(GOLD, fee, '');
  mgrLearn.collectionStar(10);
  const before = mgrPlayer.getItemAmount(GOLD);
  const strip = vi.spyOn(mgrTip, 'showJumpOtherGameBanner');
  mgrDirector.openDialog('vLearnUPgradeTipDialog', { oldLevel: 1, newLevel: 2 });
  const offer = game.shownDialog<vLearnUPgradeTipDialog>();
  press(offer.buttonJoin);
  // Pressed twice on purpose; the balance checked at the end shows that the fee was taken once.
  press(offer.buttonJoin);
  expect(game.shownDialog<vLearnUpgradeMatchDialog>().labelPerson.text).toMatch(/^已匹配到\d\d人$/);
  // The strip is called for by the offer first and then by the matchmaking, each under its own
  // name.
  expect(strip.mock.calls.map(([, name]) => name)).toEqual([
    'learn_upgrade_tip_dilaog',
    'learn_upgrade_match_dialog',
  ]);

  const back = game.hear('MSG_MERGE_SCENE_IN_LEARN_SETTLEMENT');
  const settled = game.hear('MSG_LEARN_UPGRADE_FINISHED');
  const exam = game.shownDialog<vLearnUpgradeDialog>();
  press(exam.buttonBack);
  // The fifth argument of the prompt is the callback for leaving, called here in place of a tap on
  // its button.
  const [[, , , , leave]] = game.takeShown('alertPrompt2') as [string, string, string, string, () => void][];
  leave();
  // Ample time for a late question or settlement to appear if leaving had not stopped the exam.
  game.wait(20);
  expect(exam.destroyed).toBe(true);
  expect(back).toHaveLength(1);
  expect(settled).toHaveLength(0);
  // Leaving refunds nothing: fee and stars stay spent, and the level is unchanged.
  expect(before - mgrPlayer.getItemAmount(GOLD)).toBe(fee);
  expect(mgrLearn.curStarCount).toBe(0);
  expect(mgrLearn.getLevel()).toBe(1);
});

test('the first mistake ends the exam', () => {
  // Turn 0 is answered right and turn 1 wrong, which leaves one right answer.
  const result = sitExam((turn) => turn < 1);
  game.wait(4);
  expect(result.rightCount).toBe(1);
  // One of three questions, 33.3 percent, shown without decimals.
  expect(result.labelRankTip.text).toBe('33%');
  expect(mgrLearn.getLevel()).toBe(1);
});
