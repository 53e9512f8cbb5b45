/*
 * Plays the economy dialogs the way a player does, by presses, seen videos and waiting, and checks
 * what reaches the wallet, the screen and the managers. The hook before each test builds a fresh
 * stage with the managers and dialogs, and the shared `game` variable holds it for the tests and
 * helpers. A test typically opens a dialog by name, takes the shown one, acts on it, waits for its
 * motion and reads the result. Many of them repeat a tap or a video on purpose, since a payment
 * must happen once.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Node2D, Texture2D } from '../../../engine/2d';
import { loader } from '../../../engine/core';
import { Const, mgrCfg, time, toolsState } from '../../../script/qzframework';
import { DialogBase, mgrDirector, mgrTip } from '../../../script/qzframework/view';
import { mgrAd } from '../../platform/mgrAd';
import { mgrCop } from '../../platform/mgrCop';
import { freshStage, press, watchVideo } from '../../testing/freshStage';
import { mgrPart } from '../../wardrobe/mgrPart';
import { vStarLevelItem } from '../../widgets/vStarLevelItem';
import { mgrAchievement } from '../mgrAchievement';
import { mgrOfflineReward } from '../mgrOfflineReward';
import { mgrPlayer } from '../mgrPlayer';
import { mgrRole } from '../mgrRole';
import { mgrShop } from '../mgrShop';
import { mgrSign } from '../mgrSign';
import { mgrTask } from '../mgrTask';
import { AchievementState } from '../sAchievement';
import { vGotItemDialog } from './vGotItemDialog';
import { vLuckGoldDialog } from './vLuckGoldDialog';
import { vOfflineDialog } from './vOfflineDialog';
import { vShopDialog } from './vShopDialog';
import type { vShopPartItem } from './vShopPartItem';
import { vSignDialog } from './vSignDialog';
import { vSmashEggDialog } from './vSmashEggDialog';
import { vStoryDialog } from './vStoryDialog';
import { vTaskDailog } from './vTaskDailog';
import type { vTaskItem } from './vTaskItem';

const GOLD = 2;
const DIAMONDS = 1;
/**
 * The free video pays mgrRole.calcGold for 15 * 60 seconds; with the unit output fixed at 1 below,
 * that comes to 900.
 */
const FREE_GOLD = 900;

let game: ReturnType<typeof freshStage>;
const gold = () => mgrPlayer.getItemAmount(GOLD);

beforeEach(() => {
  const managers = [
    mgrPlayer,
    mgrAd,
    mgrPart,
    mgrSign,
    mgrAchievement,
    mgrTask,
    mgrShop,
    mgrOfflineReward,
    mgrRole,
  ];
  game = freshStage(managers, {
    vGotItemDialog,
    vLuckGoldDialog,
    vOfflineDialog,
    vShopDialog,
    vSignDialog,
    vSmashEggDialog,
    vStoryDialog,
    vTaskDailog,
    vStarLevelItem,
  });
  mgrTip.vItemGotEffect = Object.assign(new Node2D(), { playAction() {} });
  // Keeps rewards from being presented on top of the dialog under test. Tests that need the
  // presentation restore the real method first.
  vi.spyOn(mgrTip, 'addGotItemTip').mockImplementation(() => {});
  // The gold amounts expected below, such as 900 and 720, hold for this unit output.
  vi.spyOn(mgrRole, 'getUnitOutPut').mockReturnValue(1);
  // Makes the video offers available by default; tests that want one missing or left to chance set
  // their own value.
  for (const id of ['free_gold', 'double_offline', 'double_sign']) mgrCop.setRemoteValue(id, 100);
});
afterEach(() => vi.restoreAllMocks());

function openShop() {
  mgrDirector.openDialog('vShopDialog', undefined, true);
  const [coins] = game.shownDialog<vShopDialog>()['tabs'];
  // Looked up anew at each call, so it tells whether the list offers the video now, not when the
  // shop was opened.
  const videoCell = () => coins.list.getDatas().find(({ bAd }) => bAd);
  return { videoCell, askForGold: () => videoCell()!.fOnClickBuy(videoCell()!.shopId, true) };
}

it('one video pays once, however many dialogs offer it, and the last of the day leaves no offer behind', () => {
  // Two videos for the day: the shop uses up the first and the lucky gold dialog the second.
  mgrCop.setRemoteValue('count_free_gold', 2);
  const before = gold();
  const shops = [openShop(), openShop()];
  // Both open shops offer the video but only the second asks for it. If both paid, the gain would
  // be 1800 instead of 900.
  watchVideo(shops[1].askForGold);
  expect(gold()).toBe(before + FREE_GOLD);
  mgrDirector.openDialog('vLuckGoldDialog');
  const lucky = game.shownDialog<vLuckGoldDialog>();
  watchVideo(() => press(lucky.buttonBuyAd));
  expect(gold()).toBe(before + 2 * FREE_GOLD);
  expect(lucky.__bClosing).toBe(true);
  expect(shops.map(({ videoCell }) => videoCell())).toEqual([undefined, undefined]);
  // The gold must be in the saved record too, not just in memory.
  expect(game.saved().player.items[GOLD]).toBe(gold());
});

it('who taps on for gold that she lacks is led to the shop once, not into a pile of them', () => {
  mgrCop.setRemoteValue('free_gold', 0);
  openShop();
  // Each round taps in the shop that is shown at that moment, so after the first tap it may be the
  // one the player was led to. Four taps give four tips, yet just two shops stay open.
  for (let i = 0; i < 4; i++) {
    const [coins] = game.shownDialog<vShopDialog>()['tabs'];
    const forGold = coins.list.getDatas().find(({ shopId }) => shopId === 6)!;
    forGold.fOnClickBuy(forGold.shopId, false);
  }
  expect(game.takeShown('showItemTip')).toHaveLength(4);
  expect(DialogBase.ShowingDialog).toEqual(['vShopDialog', 'vShopDialog']);
});

it('a piece of clothing costs what its card says, and is sold once', () => {
  // Stocks both currencies, so the purchase can be paid whichever one the card asks for.
  mgrPlayer.addItemAmount(DIAMONDS, 1000, 'test');
  mgrPlayer.addItemAmount(GOLD, 100000, 'test');
  mgrDirector.openDialog('vShopDialog', { tag: 2 }, true);
  const { list } = game.shownDialog<vShopDialog>()['tabs'][1];
  const card = list.getAllCells()[0] as vShopPartItem;
  const { shopId } = list.getDatas()[0];
  expect(mgrShop.isDiscount(shopId)).toBe(true);
  const currency = mgrCfg.get_from_shop_template_db(shopId)!.priceUnit;
  const before = mgrPlayer.getItemAmount(currency);
  press(card.buttonBg);
  // The second press must neither charge nor add a piece. The price is measured after both
  // presses, so a double charge would no longer match the label.
  press(card.buttonBg);
  expect(card.labelConsumeCount.text).toBe(`x${before - mgrPlayer.getItemAmount(currency)}`);
  expect(mgrPlayer.getItemAmount(shopId)).toBe(1);
  expect(card.spriteHaved.visible).toBe(true);
  expect(game.takeShown('showMsgTip')).toEqual([['已经购买了喔！']]);
});

it('an absence is paid once: plain, or three times for a video', () => {
  // One absence of 3600 seconds is worth 720 plain and 720 * 3 = 2160 with the video. The reward
  // is taken twice and a video reported once more, and still the gold may rise by one payment.
  for (const [ratio, take] of [
    [1, (dialog: vOfflineDialog) => press(dialog.buttonget)],
    [3, () => game.seeVideo('double_offline')],
  ] as const) {
    mgrOfflineReward.willSettlementOfflineTimeQueue = [3600];
    const before = gold();
    mgrDirector.openDialog('vOfflineDialog');
    const dialog = game.shownDialog<vOfflineDialog>();
    take(dialog);
    take(dialog);
    game.seeVideo('double_offline');
    expect(gold()).toBe(before + 720 * ratio);
    game.wait(1);
  }
});

it('the dialog for an absence goes when another page has paid for it', () => {
  mgrOfflineReward.willSettlementOfflineTimeQueue = [3600];
  mgrDirector.openDialog('vOfflineDialog');
  const dialog = game.shownDialog<vOfflineDialog>();
  // A second absence joins the queue while the dialog is open: two of 3600 seconds make 720 * 2 =
  // 1440 on the label.
  mgrOfflineReward.willSettlementOfflineTimeQueue.push(3600);
  mgrOfflineReward.sendMsg('MSG_RECORD_TAKEN_OVER');
  expect(dialog.labelRewardCountNoraml.text).toBe('1440');
  // With the queue empty there is nothing left to pay, so the press must present no reward and the
  // dialog must be closing.
  mgrOfflineReward.willSettlementOfflineTimeQueue = [];
  mgrOfflineReward.sendMsg('MSG_RECORD_TAKEN_OVER');
  press(dialog.buttonget);
  expect(mgrTip.addGotItemTip).not.toHaveBeenCalled();
  expect(dialog.__bClosing).toBe(true);
});

it('the gifts of the day are signed one after the other, a video before those that ask for one', () => {
  mgrSign.signedDay = 13;
  // Sets the gap in the loaded table row itself, so the second of two immediate presses surely
  // falls into the cooldown.
  Object.assign(mgrCfg.get_from_sign_db(14, 1)!, { rewardGap: 60 });
  mgrDirector.openDialog('vSignDialog');
  const dialog = game.shownDialog<vSignDialog>();
  // The request for a video goes out but gets no answer. This shows that the press alone signs
  // nothing: the index stays 3 until the video is reported as seen.
  const trigger = vi.spyOn(mgrAd, 'triggerAdEvent').mockImplementation(() => {});
  press(dialog.buttonGet);
  press(dialog.buttonGet);
  expect(mgrSign.signedDay).toBe(14);
  expect(mgrSign.signedIndex).toBe(1);
  expect(game.takeShown('showMsgTip')).toEqual([['冷却中, 请稍后']]);
  mgrSign.signedIndex = 3;
  // Moves the clock well past the gap of 60, so the next gift can be had.
  toolsState._debugTime! += 600;
  game.wait(0.1);
  expect(dialog.labelGet.text).toBe('领取');
  expect(dialog.spriteAd.visible).toBe(true);
  press(dialog.buttonGet);
  expect(trigger).toHaveBeenCalledTimes(1);
  expect(mgrSign.signedIndex).toBe(3);
  game.seeVideo('double_sign');
  game.wait(0.1);
  expect(mgrSign.signedIndex).toBe(4);
  expect(dialog.labelGet.text).toBe('今日已签到');
});

it('the sign-in drops its video when none is to be had, and does not flicker when it comes by chance', () => {
  Object.assign(mgrSign, { signedDay: 14, signedIndex: 3, lastSignTime: time() - 600 });
  mgrCop.setRemoteValue('double_sign', 60);
  mgrDirector.openDialog('vSignDialog');
  const dialog = game.shownDialog<vSignDialog>();
  const button = () => {
    game.wait(0.1);
    return { text: dialog.labelGet.text, hasVideo: dialog.spriteAd.visible };
  };
  // Changed after the dialog has opened: the button must keep the video it already shows, whatever
  // a later draw would say.
  toolsState.chance = () => 0.9;
  expect(button()).toEqual({ text: '领取', hasVideo: true });
  mgrAd.onMsgSdkAdvValidCount({ video: 0 });
  expect(button()).toEqual({ text: '签 到', hasVideo: false });
  // No wait comes between the video's return and the press, so the button still shows the plain
  // sign-in and must act as shown: the index goes from 3 to 4 without a video.
  mgrAd.onMsgSdkAdvValidCount({ video: 1 });
  press(dialog.buttonGet);
  expect(mgrSign.signedIndex).toBe(4);
});

it('an egg cracks twice, breaks and pays once; half the taps in the time pay half', () => {
  mgrCop.setRemoteValue('smash_egg_count', 10);
  mgrCop.setRemoteValue('smash_egg_time', 5);
  mgrCop.setRemoteValue('smash_egg_reward', 1000);
  const smash = (dialog: vSmashEggDialog, taps: number) => {
    for (let i = 0; i < taps; i++) {
      press(dialog.buttonSmash);
      game.wait(0.2);
    }
  };
  const before = gold();
  mgrDirector.openDialog('vSmashEggDialog', undefined, true);
  const egg = game.shownDialog<vSmashEggDialog>();
  // The filter below keeps this order, so the expected lists must name the parts in it too.
  const parts = ['spriteEgg10', 'spriteBreak11', 'spriteBreak12', 'spriteEgg11'] as const;
  const seen = () => parts.filter((part) => egg[part].visible);
  smash(egg, 4);
  expect(seen()).toEqual(['spriteEgg10', 'spriteBreak11']);
  smash(egg, 3);
  expect(seen()).toEqual(['spriteEgg10', 'spriteBreak12']);
  // Makes 4 + 3 + 5 = 12 taps where 10 are enough; the two extra ones must not pay again.
  smash(egg, 5);
  expect(gold()).toBe(before + 1000);
  game.wait(5);
  expect(mgrRole.todayEggCount).toBe(1);

  mgrDirector.openDialog('vSmashEggDialog', undefined, true);
  game.wait(1);
  // Five of the ten taps, then a wait beyond the 5 seconds: 1000 * 5 / 10 = 500 is added, which
  // makes 1500 in all.
  smash(game.shownDialog<vSmashEggDialog>(), 5);
  game.wait(6);
  expect(gold()).toBe(before + 1500);
});

it('a story gives the points of its answers, and ends once', () => {
  const finishCallback = vi.fn();
  const skipCallback = vi.fn();
  mgrDirector.openDialog('vStoryDialog', { storyId: 1, finishCallback, skipCallback });
  const story = game.shownDialog<vStoryDialog>();
  expect(story.buttonSkip.__node.visible).toBe(false);
  // Hasty clicks run through the lines up to the question, but must not answer it or end the
  // story.
  for (let i = 0; i < 20; i++) {
    story.imageBg.event('click');
    game.wait(0.1);
  }
  expect(finishCallback).not.toHaveBeenCalled();
  game.wait(1);
  const question = story.imageBgRight;
  expect(question.scaleX).toBe(1);
  expect(story.buttonSelectItem1.__node.scaleX).toBe(1);
  // Two answers in a row: the first one counts, and its single point is what the finish callback
  // receives at the end.
  press(story.buttonSelectItem2);
  press(story.buttonSelectItem1);
  game.wait(1);
  expect(question.scaleX).toBe(0);
  for (let i = 0; i < 10; i++) {
    game.wait(0.1);
    story.imageBg.event('click');
  }
  // Skipping after the end must call neither callback again.
  press(story.buttonSkip);
  game.wait(1);
  expect(finishCallback.mock.calls).toEqual([[1]]);
  expect(skipCallback.mock.calls).toEqual([]);
});

it('a speaker whose picture comes when his line is over steps in only with his next one', () => {
  // The loader is already mocked by now. Its present behaviour is kept for everything but
  // textures, which are held back until the test releases them.
  const loadFile = vi.mocked(loader.load).getMockImplementation()!;
  const waiting: (() => void)[] = [];
  let hasCome = false;
  vi.mocked(loader.load).mockImplementation((path, type, done) => {
    if (type !== 'texture') return loadFile(path, type, done);
    const answer = () => done?.(Texture2D.fromPixels(new Uint8Array(4), 1, 1) as never);
    if (hasCome) answer();
    else waiting.push(answer);
  });
  mgrDirector.openDialog('vStoryDialog', { storyId: 7 });
  const story = game.shownDialog<vStoryDialog>();
  const speakNext = () => {
    story.imageBg.event('click');
    game.wait(1);
  };
  speakNext();
  // The place beside the stage where the right speaker waits; it is compared again once his
  // picture has come.
  const outside = story.imageRoleRight.x;
  hasCome = true;
  for (const answer of waiting) answer();
  game.wait(1);
  expect(story.imageRoleRight.x).toBe(outside);
  // His next line brings him in from the right, so his x gets smaller.
  speakNext();
  expect(story.imageRoleRight.x).toBeLessThan(outside);
});

/**
 * Ends the shown story through its private method with 0 points instead of clicking through it. It
 * needs a story on top that was opened with a finish callback.
 */
function hearStory(): void {
  const story = game.shownDialog<vStoryDialog>();
  story['end'](() => story.context.finishCallback!(0));
  game.wait(1);
}

/**
 * A fresh turn has not started, so its story comes first and must be heard before the task dialog
 * is the shown one again.
 */
function openTasks(): vTaskDailog {
  mgrDirector.openDialog('vTaskDailog');
  hearStory();
  return game.shownDialog<vTaskDailog>();
}

it('a story begins when experience has flown to its counter, so that no celebration cuts into it', () => {
  // The real tip is needed here, because its flying experience is what the story has to wait for.
  vi.mocked(mgrTip.addGotItemTip).mockRestore();
  mgrTip.addGotItemTip(Const.ITEM_ID_INTERACTION_EXP, 4);
  mgrDirector.openDialog('vTaskDailog');
  game.wait(1.5);
  expect(DialogBase.ShowingDialog).toEqual(['vTaskDailog']);
  game.wait(1.5);
  expect(DialogBase.ShowingDialog).toEqual(['vTaskDailog', 'vStoryDialog']);
});

const firstRow = (dialog: vTaskDailog) => dialog['list'].getAllCells()[0] as vTaskItem;

// The id 0 matches none of the tasks, so the list stays at the top. 36005 is the last of five, so
// the list rests at its full scroll.
it.each([
  ['rests at its beginning', 0, 0],
  ['rests where a task can be taken', 36005, 1],
])('a list of tasks that goes on below %s', (_where, finished, share) => {
  vi.spyOn(mgrTask, 'getCurTaskIds').mockReturnValue([36001, 36002, 36003, 36004, 36005]);
  vi.spyOn(mgrTask, 'isTaskFinished').mockImplementation((taskId) => taskId === finished);
  const list = openTasks()['list'];
  game.wait(2);
  expect(list.maxScrollValue).toBeGreaterThan(0);
  expect(list.scrollValue).toBe(share * list.maxScrollValue);
});

it("a task's button leads to where it is done", () => {
  const dialog = openTasks();
  const lesson = game.hear('MSG_GUIDE_EVENT');
  // Drops what opening the dialog has recorded, so the check below sees just what the press
  // causes.
  game.takeShown();
  press(firstRow(dialog).buttonGo);
  expect(game.takeShown('warpSceneWidthEffect')).toEqual([['vSynthetiseScene']]);
  expect(dialog.__bClosing).toBe(true);
  // The id is spelled differently from the dialog's class name, and the test holds it to this
  // exact text.
  expect(lesson).toEqual([{ id: 'vTaskDialog.clickTask1001' }]);
});

it('a turn goes from its story over its tasks to one gift, and on to the next, also under hasty fingers', () => {
  const dialog = openTasks();
  expect(dialog.boxTaskShow.visible).toBe(true);
  expect(dialog.labelProgress.text.slice(-5)).toBe('(0/5)');
  // Private in the dialog, hence the cast; the spy counts how often the gift is brought out.
  const gifts = vi.spyOn(dialog as unknown as { showGift(): void }, 'showGift');
  // The turn has a group of three tasks and one of two, together the 5 in the progress label.
  for (const tasks of [3, 2]) {
    const taskIds = mgrTask.getCurTaskIds();
    expect(dialog['list'].getDatas()).toHaveLength(tasks);
    // Sets the goals as reached directly, without sending the messages that would count the deeds.
    for (const taskId of taskIds) mgrTask.getGoal(taskId)!.setState(AchievementState.finished);
    for (const _taskId of taskIds) {
      press(firstRow(dialog).buttonGet);
      game.wait(0.6);
      // Presses the small box between taking the tasks; in spite of that the gift may appear just
      // once.
      dialog.buttonBoxSmall.onPress();
      game.wait(0.2);
    }
    game.wait(3);
  }
  expect(dialog.boxTaskShow.visible).toBe(false);
  expect(dialog.boxGiftShow.visible).toBe(true);
  expect(gifts).toHaveBeenCalledOnce();

  vi.mocked(mgrTip.addGotItemTip).mockRestore();
  const before = mgrTask.getCurTurnCount();
  // The second click must not open the gift again: settlementCurTurn returns an empty list once
  // the reward is marked as taken.
  dialog.spriteGift.event('click');
  dialog.spriteGift.event('click');
  // Presses through the prize dialogs until something else is on top, which has to be the next
  // turn's story.
  while (game.shownDialog<object>() instanceof vGotItemDialog)
    press(game.shownDialog<vGotItemDialog>().buttonGet);
  hearStory();
  expect(mgrTask.getCurTurnCount()).toBe(before + 1);
  expect(dialog.boxTaskShow.visible).toBe(true);
});
