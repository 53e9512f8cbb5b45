/*
 * Builds a record of named scenarios, each a way to spend something or gain a prize, for a runner
 * that prepares, earns, claims and possibly collects. A scenario's `given` writes straight into
 * the manager singletons and then opens a screen, `earn` acts on that screen, and the string lists
 * name the state involved. Helpers above the record are shared setups or factories, and some read
 * config tables as soon as they are called, so the record can be built only once the tables are
 * loaded. All scenarios change the same managers, so what one sets remains for the next unless the
 * state is restored in between. `settleIn` puts experience, rewarded level and gauges into a
 * common starting position.
 */
import { mgrBubbleGame } from '../../../game/bubble/mgrBubbleGame';
import { vBubbleGame } from '../../../game/bubble/view/vBubbleGame';
import { mgrDance } from '../../../game/dance/mgrDance';
import { mgrMerge } from '../../../game/dance_actions/mgrMerge';
import type { PlayPlaceData } from '../../../game/dance_actions/view/vSynthetiseEditorLockItem';
import { vSynthetiseScene } from '../../../game/dance_actions/view/vSynthetiseScene';
import { mgrAchievement } from '../../../game/economy/mgrAchievement';
import { mgrOfflineReward } from '../../../game/economy/mgrOfflineReward';
import { mgrPlayer } from '../../../game/economy/mgrPlayer';
import { mgrRole } from '../../../game/economy/mgrRole';
import { mgrSign } from '../../../game/economy/mgrSign';
import { mgrTask } from '../../../game/economy/mgrTask';
import { AchievementState } from '../../../game/economy/sAchievement';
import type { ShopItemData } from '../../../game/economy/view/shopItem';
import { vShopDialog } from '../../../game/economy/view/vShopDialog';
import { mgrChannel } from '../../../game/platform/mgrChannel';
import { mgrCop } from '../../../game/platform/mgrCop';
import { mgrLearn } from '../../../game/quiz/mgrLearn';
import { mgrEating } from '../../../game/room/mgrEating';
import { mgrWork } from '../../../game/room/mgrWork';
import { vMonsterBloodBar } from '../../../game/room/view/monster/vMonsterBloodBar';
import { mgrPart } from '../../../game/wardrobe/mgrPart';
import { mgrStage } from '../../../game/wardrobe/mgrStage';
import { mgrWishPool } from '../../../game/wardrobe/mgrWishPool';
import type { WishPartData } from '../../../game/wardrobe/view/vWishPoolPart';
import { mgrCfg, type Row, time } from '../../../script/qzframework';
import { mgrTip } from '../../../script/qzframework/view';
import { pointOf } from '../../monkey/page/look';
import {
  arrived,
  drag,
  enter,
  find,
  go,
  isOpen,
  offer,
  opened,
  shown,
  takeAll,
  tap,
  tapAt,
  until,
  wait,
} from './child';
import {
  answerAtDesk,
  counter,
  desk,
  drawWish,
  hall,
  hitNotes,
  inTurn,
  packOrder,
  practise,
  prepareFight,
  sitExam,
  table,
  taps,
} from './deeds';

/** Anything that costs an item, energy, a video or money, or that settles a prize. It begins in the hub. */
export interface PaidAction {
  /** Makes the mid-game player fit for it, and brings her before the first tap. */
  given?(): unknown;
  /** From the first tap to the moment at which the prize is hers by right. Then she takes all that comes. */
  earn(): Promise<unknown>;
  /** What else she does until it is paid. */
  claim?(): Promise<unknown>;
  /** Where the prize waits after a reload, if not in the hub. */
  collect?(): Promise<unknown>;
  /** See `Course`. */
  prize: string[];
  /**
   * What is put in to get the prize, in the same path form: energy for a commission, `ad` for its
   * video twin. An action that lists its cost among the prizes, as most purchases do, leaves this
   * out.
   */
  stake?: string[];
  /**
   * Further state that moves along the way without being the price or the reward, such as the
   * clothes during a commission.
   */
  steps?: string[];
}

/**
 * Gives the path of an amount within the saved state: `item(2)` is `player.items.2`. The lists of
 * prizes and stakes compare by such strings, so an id has to be passed and not an amount.
 */
const item = (id: number) => `player.items.${id}`;
/**
 * Names are matched to ids by position, so a new one must be added at the same place on both
 * sides.
 */
const [DIAMONDS, GOLD, STONES, ENERGY, VOTES, LIKES, EXP, THREAD] = [1, 2, 4, 5, 16, 17, 21, 60];
const [FOOD_POTION, WORK_POTION, STUDY_POTION, DANCE_POTION] = [550, 551, 552, 553];
/**
 * Eating has no item of its own, so its path points into the manager's gauge.
 */
const SATIETY = 'mgrEating.progress';
/**
 * Stands in the lists beside real state paths and marks that a video was watched.
 */
const VIDEO = 'ad';

/**
 * Sets amounts outright and does not add to them. Items not mentioned keep their amounts, so
 * `has({})` changes nothing.
 */
const has = (amounts: Record<number, number>) => Object.assign(mgrPlayer.items, amounts);
/**
 * Turns ids into amounts of one: `[7, 9]` becomes `{ 7: 1, 9: 1 }`. A larger stock of the same
 * item is cut down to one.
 */
const owns = (ids: readonly number[]) => has(Object.fromEntries(ids.map((id) => [id, 1])));
/** The channel answers a video, a share or a payment within this time. */
const answered = () => wait(0.5);
/**
 * Pauses after the last tap only. Whatever has to be tapped to reach the video must therefore be
 * in `names`, in order.
 */
const video = (...names: string[]) => inTurn(taps(...names), answered);
/**
 * Takes her back to the start, for offers tied to places or songs that a more advanced player
 * already has open.
 */
const beginner = () => {
  has({ [EXP]: 0 });
  // Lowered together with the experience, so that the record of rewarded levels is not ahead of
  // the level she now has.
  mgrRole['rewardedLevel'] = 1;
};

// ---- commissions

const STAGE = 9;
/** She wears what fits the commission best. */
function dressForStage(): void {
  // Takes the first recommendation for each of the eight types. A type without one yields an empty
  // array, which `flatMap` drops, so the list may hold fewer than eight ids and never an undefined
  // one.
  const best = [1, 2, 3, 4, 5, 6, 7, 8].flatMap(
    (type) => mgrStage.getRecommendPartByStageAndType(STAGE, type)[0]?.partId ?? [],
  );
  // Ownership comes before dressing, so that the outfit consists of garments she has.
  owns(best);
  mgrPart.setLastClothes(best);
}
/**
 * Shared by the paid and the video commission; it ends on arrival at the settlement, and the gift
 * dialogs are left to `claim`.
 */
const passStage = inTurn(taps('buttonSummit'), () => arrived('vStageNormalSettlementScene'));
/**
 * Skips the introduction. The trial of a garment uses this as its setup too, since it takes place
 * while dressing for a commission.
 */
const beginStage = taps('buttonStage', 'buttonStart', 'buttonSkip');

// ---- dancing and studying

const practice = inTurn(taps('3D/function1'), practise);
/**
 * Passing and failing differ only in `dance` and in the dialog awaited at the end; the two must
 * agree, or the wait is for a dialog that does not come. The practice in `given` follows the
 * raised star count, so that finishing it brings up the offer of the exam.
 */
const danceExam = (
  dance: () => Promise<unknown>,
  result: 'vDacneUpgradeSuccessful' | 'vDacneUpgradeFailed',
) => ({
  given: inTurn(
    () => Object.assign(mgrDance, { curStarCount: 99 }),
    hall,
    practice,
    () => takeAll(['vDanceUpgradeTipDialog']),
  ),
  earn: inTurn(
    taps('buttonJoin'),
    () => arrived('vDanceUpgradeGameScene'),
    dance,
    () => opened(result),
  ),
  stake: [item(GOLD), 'mgrDance.curStarCount'],
});
/**
 * The scene is entered after the star count is raised, and the pause gives the exam's tip time to
 * appear before `takeAll` deals with it. `bRight` alone decides between a pass and a failure.
 */
const studyExam = (bRight: boolean) => ({
  given: inTurn(
    () => Object.assign(mgrLearn, { curStarCount: 99 }),
    () => enter('vMergeScene', { sceneName: 'learn' }),
    () => wait(5),
    () => takeAll(['vLearnUPgradeTipDialog']),
  ),
  earn: inTurn(
    taps('buttonJoin'),
    () => sitExam(bRight),
    () => wait(1),
  ),
  stake: [item(GOLD), 'mgrLearn.curStarCount'],
});
/**
 * Waits for the game scene first, as notes can be hit only there; how the song was started, by
 * plain button or by video, is the caller's part.
 */
const song = inTurn(() => arrived('vDanceChallengeGameScene'), hitNotes);

// ---- the room

function potion(id: number, place: () => Promise<void>, button: string, bVideo: boolean): PaidAction {
  // Only the four potion ids have an entry. Any other gives undefined, and reading its table below
  // throws.
  const gauge = {
    [FOOD_POTION]: mgrEating,
    [WORK_POTION]: mgrWork,
    [STUDY_POTION]: mgrLearn,
    [DANCE_POTION]: mgrDance,
  }[id]!;
  // Read while the record is being built, unlike the clock in the setup, so the table must be
  // loaded by then. Row 1 supplies the total, and 60% of it is used: a total of 100 starts the
  // gauge at 60, leaving 40 for the potion to fill.
  const total = mgrCfg.get((gauge as typeof mgrEating)['gaugeTable'], 1)!.totalProgress;
  // The stock of one or none settles which way the same button goes: drinking the potion or
  // playing a video. `time()` stands inside the arrow so that the refresh counts from the moment
  // of setup.
  return {
    given: inTurn(
      () => has({ [id]: bVideo ? 0 : 1 }),
      () => Object.assign(gauge, { progress: total * 0.6, lastRefreshTime: time() }),
      place,
    ),
    earn: video(button),
    prize: [`${gauge.name}.progress`, bVideo ? VIDEO : item(id)],
  };
}
/**
 * Sets the stock, walks to the table and then raises the offer, in that order, because the
 * dialog's button depends on what she owns. The food potion is the one offered in every case.
 */
const potionOffer = (amounts: Record<number, number>) =>
  inTurn(
    () => has(amounts),
    table,
    () => offer('vPotionTipDialog', { potionId: FOOD_POTION }),
  );

/**
 * Both finish times go to zero so that neither an order nor a fight is held back by the previous
 * one. The gauge starts empty as well.
 */
const rested = () => Object.assign(mgrWork, { lastFinishOrderTime: 0, lastFinishFightTime: 0, progress: 0 });
const takeOrder = taps('3D/orderBoxOperate', 'vOrderPreviewDialog/buttonSure');
/**
 * Resolves once the blood bar is on show, which is taken as proof that the fight has begun.
 */
const blow = () => until(() => shown(vMonsterBloodBar));
/**
 * Ends `earn` at the start of the fight and leaves the outcome to `claim`. The weak and the strong
 * monster thus share everything but their number, and only the former's entry adds
 * `mgrWork.curMonsterId` to the prizes.
 */
const fight = (monsterId: number): PaidAction => ({
  given: inTurn(rested, () => Object.assign(mgrWork, { curMonsterId: monsterId }), counter),
  earn: inTurn(taps('3D/renwu', 'vMonsterPreviewDialog/buttonSure'), prepareFight, blow),
  claim: () => opened('vMonsterSettlementDialog'),
  stake: [SATIETY],
  prize: [item(GOLD)],
});

// ---- shops, boards and gifts

const buy = (
  tab: string,
  isWanted: (row: Row<'shop_template_db'>, bAd: boolean) => boolean,
  prize: string[],
): PaidAction => ({
  given: inTurn(() => has({ [DIAMONDS]: 5000 }), taps('buttonShop', tab)),
  // Expects the shop to be open on the right tab, which `given` sees to.
  async earn() {
    // Looks the row up by the cell's shop id but takes the ad flag from the cell itself, so a test
    // can tell a video cell from a priced one.
    const isCell = ({ shopId, bAd }: ShopItemData) =>
      isWanted(mgrCfg.get_from_shop_template_db(shopId)!, bAd);
    // All tabs are scrolled, without asking which is in front. With two cells to a row, a match at
    // index 5 scrolls to row 2; no match counts as index 0.
    const tabs = shown(vShopDialog)!['tabs'];
    for (const { list } of tabs)
      list.scrollTo(Math.floor(Math.max(list.getDatas().findIndex(isCell), 0) / 2));
    // Scrolling must come first, so that the wanted cell is on the page when the tap looks for it.
    await tap('Item/buttonBg', isCell);
    // Applied to every purchase, since one for money or by a video is settled by the channel and
    // not at once.
    await answered();
  },
  prize,
});

/**
 * `used` is the number of today's wishes in pool 1: 0 leaves the free wish available, 1 has it
 * spent and brings up the other ways to wish. It is set before the scene opens on the same pool.
 */
const wishPool = (used: number) =>
  inTurn(
    () => Object.assign(mgrWishPool.dailyWishCount, { 1: used }),
    () => go('vWishPoolScene', { poolId: 1 }),
  );
/**
 * A prize may be an item or a garment, and each has its own dialog, so either one ends the wait.
 */
const gift = () => until(() => isOpen('vGotItemDialog') || isOpen('vGotPartDialog'));

const board = () => go('vSynthetiseScene');
/**
 * Reads the tile from the scene on show, so it may be called only after `board` has run. The name
 * is carried along with the point to say what was aimed at.
 */
const place = (n: number) => ({
  ...pointOf(shown(vSynthetiseScene)!['board'].tileAt(n)),
  name: `place ${n}`,
});

const SUIT = 1002;
/**
 * Owning all parts makes the suit complete, and emptying the list of rewarded suits makes its
 * reward claimable again. Both precede the scene, whose reward button is then picked by suit id.
 * It stops at the reward dialog, where one action closes it and the other doubles it by a video.
 */
const suitComplete = inTurn(
  () => owns(mgrCfg.get_from_suit_db(SUIT)!.partIds),
  () => Object.assign(mgrPart, { getedRewardSuitIds: [] }),
  () => go('vIllustrateScene', { suitId: SUIT }),
  () => tap<{ suitId: number }>('buttonReward', ({ suitId }) => suitId === SUIT),
);

/**
 * For `received` all groups of the round are flattened, so the round as a whole is done; for any
 * other state a single task is enough. Groups [[3, 4], [5, 6]] give 3, 4, 5, 6 or just 3.
 */
function finishTasks(state: AchievementState): void {
  const turn = mgrCfg.get_from_task_round_db(mgrTask.curTurnCount)!;
  const ids = state === AchievementState.received ? turn.taskIds.flat() : turn.taskIds[0].slice(0, 1);
  for (const id of ids) mgrAchievement.getAchievement(mgrCfg.get_from_task_db(id)!.aid)!.setState(state);
}
/** The next turn begins with its story. */
const openTaskGift = inTurn(
  taps('buttonTask'),
  async () => {
    await wait(3);
    // After a reload the round may already have been paid, in which case a story is open or the
    // new round is unfinished. Tapping regardless would look for a gift that is not there.
    if (!isOpen('vStoryDialog') && mgrTask.isCurTurnFinished()) await tap('spriteGift');
  },
  takeAll,
);

/**
 * The queue is filled first, since the hub settles absences as it is entered. Both the plain and
 * the tripled income start here.
 */
const absent = inTurn(
  () => mgrOfflineReward.willSettlementOfflineTimeQueue.push(7200),
  () => enter('vHubScene'),
);

/** Every bubble bursts at the first touch. */
const bubbles = (shotsUsed: number): PaidAction => ({
  given: inTurn(
    () => has({ [DIAMONDS]: 5000 }),
    () => mgrBubbleGame.unlockStageId(1),
    () => Object.assign(mgrBubbleGame, { todayPlayCount: shotsUsed }),
    () => mgrBubbleGame.curstageState.map((bubble) => Object.assign(bubble, { curBlood: 1 })),
    () => mgrBubbleGame.saveRecord(),
    () => mgrBubbleGame.loadRecord(),
    () => go('vBubbleGame'),
  ),
  // Relies on `given` having opened the game with each bubble down to its last point of blood, so
  // one hit is enough for progress.
  async earn() {
    // The scene, its stage and the slingshot may appear one after another; the optional chaining
    // keeps the wait going until all three are there.
    const slingshot = await until(() => shown(vBubbleGame)?.stage?.slingshot);
    // A drag before the slingshot is armed would not shoot, so this wait cannot be dropped.
    await until(() => slingshot['isArmed']);
    const from = { ...pointOf(slingshot.shownBall), name: 'the slingshot' };
    // The pull is relative to where the ball is drawn: from (200, 400) it ends at (255, 485). A
    // fixed end point would change the direction with the layout.
    await drag(from, { x: from.x + 55, y: from.y + 85 });
    // Progress above zero shows that the ball has hit, which is when the prize is due.
    await until(() => mgrBubbleGame.getStageProgress()[0] > 0);
  },
  stake: [
    shotsUsed ? item(mgrCfg.get_from_bubble_stage_db(1)!.consumeItemId) : 'mgrBubbleGame.todayPlayCount',
  ],
  prize: ['mgrBubbleGame.curstageState'],
});

/** What all actions begin with: she has just reached a level, so the next does not come in between. */
export function settleIn(): void {
  // Walks down to the first point of the present level: if it runs from 300 to 399, an amount of
  // 350 becomes 300. The level itself does not change.
  while (mgrRole.calcLevel(mgrPlayer.items[EXP] - 1) === mgrRole.level) mgrPlayer.items[EXP]--;
  // Marks the present level as already rewarded, so no level-up reward is left over to mix with
  // the action's own prize.
  mgrRole['rewardedLevel'] = mgrRole.level;
  // A gauge falls when it is read.
  for (const gauge of [mgrEating, mgrWork, mgrLearn, mgrDance]) gauge.getProgress();
}

/** A function, for the tables have to be there. */
export const paidActions = (): Record<string, PaidAction> => ({
  commission: {
    given: dressForStage,
    earn: inTurn(beginStage, passStage),
    claim: gift,
    stake: [item(ENERGY)],
    steps: ['mgr_part', 'player.recoverCostTimes'],
    prize: [item(GOLD), 'stage.stageProgress'],
  },
  'commission by a video': {
    given: inTurn(dressForStage, () => has({ [ENERGY]: 0 })),
    earn: inTurn(taps('buttonStage', 'buttonStartAd'), passStage),
    claim: gift,
    stake: [VIDEO],
    steps: ['mgr_part'],
    prize: [item(GOLD), 'stage.stageProgress'],
  },
  'a garment on trial by a video': {
    given: inTurn(beginStage, taps('buttonTypeDress')),
    earn: inTurn(
      () => tap<{ partId: number }>('vRoomPart/buttonBg', ({ partId }) => !mgrPlayer.getItemAmount(partId)),
      answered,
    ),
    prize: [VIDEO],
  },
  'free wish': {
    given: wishPool(0),
    earn: inTurn(taps('buttonFreeWish'), drawWish, gift),
    prize: ['wish_pool', 'player.items'],
  },
  'wish by a video': {
    given: wishPool(1),
    earn: video('buttonAdWish'),
    claim: inTurn(drawWish, gift),
    prize: [VIDEO, 'player.items'],
  },
  'garment for star stones': {
    given: inTurn(() => has({ [STONES]: 5000, 12008: 0 }), wishPool(1)),
    // Chooses a garment she does not own yet, as the buttons share one name and only their data
    // tells them apart.
    earn: () => tap<WishPartData>('buttonBg', ({ wishData }) => !mgrPlayer.getItemAmount(wishData.partId)),
    prize: [item(STONES)],
  },
  'reward of a suit': {
    given: suitComplete,
    earn: taps('vDoubleGotItemDialog/buttonClose'),
    prize: [item(DIAMONDS)],
  },
  'reward of a suit, doubled': {
    given: suitComplete,
    earn: video('buttonAdGet'),
    prize: [VIDEO, item(DIAMONDS)],
  },

  practice: {
    given: hall,
    earn: practice,
    stake: [SATIETY],
    steps: ['mgrDance.curStarCount'],
    prize: [item(THREAD), 'mgrDance.progress'],
  },
  'dance exam, passed': {
    ...danceExam(hitNotes, 'vDacneUpgradeSuccessful'),
    prize: ['mgrDance.relevel', item(DIAMONDS)],
  },
  'dance exam, failed': { ...danceExam(() => wait(1), 'vDacneUpgradeFailed'), prize: [] },
  song: {
    // No `beginner` here: the plain button needs an open song, whereas the video entry sets her
    // back so that a song is still locked.
    given: () => go('vDanceChallengeScene'),
    earn: inTurn(taps('buttonPlaySelected'), song),
    prize: ['mgrOfflineDanceRank.challengeRecord'],
  },
  'song by a video': {
    given: inTurn(beginner, () => go('vDanceChallengeScene')),
    earn: inTurn(taps('buttonPlayAd'), song),
    stake: [VIDEO],
    prize: ['mgrOfflineDanceRank.challengeRecord'],
  },

  question: {
    given: desk,
    earn: inTurn(answerAtDesk, () => wait(0.6)),
    prize: ['mgrLearn.curStarCount', SATIETY],
  },
  'study gift': {
    given: inTurn(
      () => Object.assign(mgrLearn, { rewardProgress: mgrLearn['level'].practiceCount - 1 }),
      desk,
    ),
    earn: inTurn(answerAtDesk, () => wait(0.6)),
    collect: inTurn(desk, takeAll),
    prize: ['mgrLearn.rewardProgress', 'player.items'],
  },
  'study exam, passed': { ...studyExam(true), prize: ['mgrLearn.relevel', item(DIAMONDS)] },
  'study exam, failed': { ...studyExam(false), prize: [] },

  meal: {
    given: table,
    earn: inTurn(taps('3D/shiwu_riceball'), async () => {
      // The gauge's value right after the tap is the measure; the action is complete when eating
      // has lifted it above that.
      const before = mgrEating.progress;
      await until(() => mgrEating.progress > before);
    }),
    prize: [SATIETY, 'player.items'],
  },
  'food shop': {
    given: inTurn(table, taps('buttonEatingShop')),
    earn: taps('vFoodShopItem/buttonBg'),
    prize: [item(GOLD)],
  },
  'food by a video': { given: table, earn: video('spritePaopao3'), prize: [VIDEO, 'player.items'] },
  'potion at the table': potion(FOOD_POTION, table, 'buttonEatingPotion', false),
  'potion at the table by a video': potion(FOOD_POTION, table, 'buttonEatingPotion', true),
  'potion at the counter': potion(WORK_POTION, counter, 'buttonWorkPotion', false),
  'potion at the counter by a video': potion(WORK_POTION, counter, 'buttonWorkPotion', true),
  'potion at the desk': potion(STUDY_POTION, desk, 'buttonPotion', false),
  'potion at the desk by a video': potion(STUDY_POTION, desk, 'buttonPotion', true),
  'potion in the hall': potion(DANCE_POTION, hall, 'buttonPotion', false),
  'potion in the hall by a video': potion(DANCE_POTION, hall, 'buttonPotion', true),
  'offered potion, drunk': {
    given: potionOffer({}),
    earn: taps('buttonUse'),
    prize: [item(FOOD_POTION), SATIETY],
  },
  'offered potion by a video': {
    given: potionOffer({ [FOOD_POTION]: 0 }),
    earn: video('buttonAd'),
    prize: [VIDEO, item(FOOD_POTION)],
  },
  'offered potion, bought': {
    given: inTurn(
      () => mgrCop.setRemoteValue('ad_free_potion', '0'),
      potionOffer({ [FOOD_POTION]: 0, [DIAMONDS]: 500 }),
    ),
    earn: taps('buttonBuy'),
    prize: [item(DIAMONDS), item(FOOD_POTION)],
  },
  'order, packed': {
    given: inTurn(rested, counter),
    earn: inTurn(takeOrder, packOrder, () => find('buttonClaim')),
    stake: [SATIETY],
    prize: [item(GOLD), 'mgrWork.curOrder'],
  },
  'order, given up': {
    given: inTurn(rested, counter),
    earn: inTurn(takeOrder, taps('vOrderGameDialog/buttonBack', 'vPromptDialog/button1'), () =>
      find('buttonClaim'),
    ),
    stake: [SATIETY],
    prize: [item(GOLD)],
  },
  'monster, cheered': { ...fight(1), prize: [item(GOLD), 'mgrWork.curMonsterId'] },
  'monster, too strong': fight(30),
  'special task': {
    given: rested,
    earn: inTurn(taps('buttonSpecialTask', 'buttonGo'), prepareFight, blow),
    // The fight goes on after `earn`, so the claim lasts until the settlement dialog is up.
    claim: () => opened('vMonsterSettlementDialog'),
    prize: [item(DIAMONDS), 'mgrWork.specialMonsterId'],
  },

  'new dance step': { given: board, earn: taps('buttonCreate'), prize: [item(THREAD), 'mgrMerge.states'] },
  'dance step by a video': {
    given: inTurn(() => has({ [THREAD]: 0 }), board),
    earn: video('buttonCreate', 'buttonAdGet'),
    prize: [VIDEO, 'mgrMerge.states'],
  },
  merge: {
    given: inTurn(() => Object.assign(mgrMerge.states[1], { 2: mgrMerge.states[1][1] }), board),
    // The setup gives entry 2 the same step as entry 1, which makes the pair mergeable. The arrow
    // delays both lookups until the board is on show.
    earn: () => drag(place(1), place(2)),
    prize: ['mgrMerge.maxLevel', 'player.items'],
  },
  'place on the board by a video': {
    given: inTurn(beginner, board),
    earn: inTurn(() => tapAt(place(5)), video('buttonUnlock')),
    prize: [VIDEO, 'mgrMerge.unlockedSoilId'],
  },
  'place in the composer by a video': {
    given: inTurn(beginner, () => go('vDanceEditorScene')),
    earn: inTurn(() => tap<PlayPlaceData>('buttonLock', (data) => data.bThisCanAdUnlock), answered),
    prize: [VIDEO, 'mgrDanceEditor.manualActivedPlayPoss'],
  },
  'composed dance with effects by a video': {
    // The empty name leaves the choice to the test, which wants data carrying a `bShowLevel` key.
    // Checking `data` first matters, since `in` throws on undefined.
    given: () => go('vDanceEditorScene'),
    earn: inTurn(
      () => tap<object>('', (data) => data && 'bShowLevel' in data),
      taps('buttonEditorPlay', 'buttonAdStart', 'buttonSave'),
    ),
    stake: [VIDEO],
    prize: ['mgrDanceEditor.bagData'],
  },
  'bag for a dance by a video': {
    given: inTurn(beginner, taps('buttonDanceSaved')),
    earn: video('buttonAdUnlock'),
    prize: [VIDEO, 'mgrDanceEditor.manualUnlockBagIds'],
  },

  'gold for diamonds': buy('buttonTagProp', (row, bAd) => !bAd && row.priceUnit === DIAMONDS, [
    item(DIAMONDS),
    item(GOLD),
  ]),
  'gold for money': buy('buttonTagProp', (row, bAd) => !bAd && row.priceUnit === 0, [item(GOLD)]),
  'gold by a video': buy('buttonTagProp', (_row, bAd) => bAd, [VIDEO, item(GOLD)]),
  'garment in the shop': buy(
    'buttonTagPart',
    ({ id, category }) => category === 2 && !mgrPlayer.getItemAmount(id),
    [item(EXP)],
  ),
  'potion in the shop': buy('buttonTagPotion', ({ id }) => id === FOOD_POTION, [item(FOOD_POTION)]),
  'lucky gold': {
    given: () => offer('vLuckGoldDialog'),
    earn: video('buttonBuyAd'),
    prize: [VIDEO, item(GOLD)],
  },
  'bonus beside a gift': {
    given: inTurn(
      () => mgrCop.setRemoteValue('random_gold', '100'),
      () => mgrTip.addGotItemTip(FOOD_POTION, 1),
    ),
    earn: video('buttonAdGet'),
    prize: [VIDEO, item(GOLD)],
  },
  lottery: {
    given: inTurn(
      () => mgrCop.setRemoteValue('ad_free_extract_part', '100'),
      () => offer('vAdFreeExtractDialog'),
    ),
    earn: video('buttonAd'),
    prize: [VIDEO, item(EXP)],
  },
  'golden egg': {
    given: () => offer('vSmashEggConfirmDialog'),
    // Confirms, finds the place to strike once and keeps striking it. The closing of the dialog
    // ends the loop, so the number of blows needs no constant here.
    async earn() {
      await tap('vSmashEggConfirmDialog/buttonSmash');
      const hammer = await find('vSmashEggDialog/buttonSmash');
      while (isOpen('vSmashEggDialog')) await tapAt(hammer).then(() => wait(0.2));
    },
    prize: [item(GOLD), 'mgrRole.todayEggCount'],
  },
  'sign-in': {
    given: inTurn(
      () => Object.assign(mgrSign, { lastSignTime: 0 }),
      () => offer('vSignDialog'),
    ),
    earn: video('vSignDialog/buttonGet'),
    prize: ['sign', item(GOLD)],
  },
  jar: { earn: taps('buttonBottle'), prize: [item(GOLD)] },
  'offline income': { given: absent, earn: taps('buttonget'), collect: takeAll, prize: [] },
  'offline income, tripled': { given: absent, earn: video('buttonAd'), prize: [VIDEO, item(GOLD)] },
  task: {
    given: inTurn(() => finishTasks(AchievementState.finished), taps('buttonTask')),
    earn: taps('vTaskItem/buttonGet'),
    prize: ['achievement', 'player.items'],
  },
  'gift of a round of tasks': {
    // The gift needs the full round, hence `received`, whereas the entry above sets a single task
    // to `finished` and leaves it to be claimed.
    given: () => finishTasks(AchievementState.received),
    earn: taps('buttonTask', 'spriteGift'),
    collect: openTaskGift,
    prize: [],
  },
  'level reward': {
    async given() {
      // Climbs to the last point of the level, the opposite end from where `settleIn` leaves her:
      // with the next level at 400 it stops at 399. The experience from one new dance step is then
      // enough to rise. It relies on there being a next level.
      while (mgrRole.calcLevel(mgrPlayer.items[EXP] + 1) === mgrRole.level) mgrPlayer.items[EXP]++;
      await board();
    },
    earn: taps('buttonCreate'),
    // The reward is handed out by the level-up dialog, so waiting for the dance step alone would
    // end too early.
    claim: () => opened('vRoleLevelUpDialog'),
    prize: ['mgrRole.rewardedLevel', item(DIAMONDS)],
  },

  'entry in the contest': {
    given: inTurn(
      () => Object.assign(mgrPlayer, { bRenamePlayerName: true }),
      () => go('vPvpScene'),
    ),
    earn: taps('buttonJoin', 'buttonSummit'),
    // Entering leads away from the contest scene; being back there shows that the entry was handed
    // in.
    claim: () => arrived('vPvpScene'),
    steps: ['mgr_part'],
    prize: ['offline_pvp'],
  },
  like: {
    given: inTurn(
      () => has({ [LIKES]: 3 }),
      () => go('vPvpScene'),
    ),
    earn: taps('buttonLikeGood'),
    prize: [item(LIKES), item(VOTES)],
  },
  'likes by a video': {
    given: inTurn(
      () => has({ [LIKES]: 0 }),
      () => go('vPvpScene'),
    ),
    earn: video('vPvpScene/buttonAdd', 'buttonAdGet'),
    prize: [VIDEO, item(LIKES)],
  },
  'chest of the likes': {
    given: inTurn(
      () => has({ [VOTES]: 15 }),
      () => go('vPvpScene'),
    ),
    earn: taps('buttonReward'),
    prize: [item(VOTES), item(DIAMONDS)],
  },
  'free shot at a bubble': bubbles(0),
  'paid shot at a bubble': bubbles(99),

  share: {
    earn: video('vHubScene/buttonShare', 'vShareDilaog/buttonShare'),
    claim: gift,
    prize: [item(DIAMONDS)],
  },
  'shared recording': {
    given: inTurn(
      () => mgrCop.setRemoteValue('b_record_video', '1'),
      () => offer('vVideoShareDialog', {}),
    ),
    earn: video('vVideoShareDialog/buttonShare'),
    prize: [item(DIAMONDS)],
  },
  'icon on the home screen': {
    // Without clearing this flag, a player who already took the shortcut would not be offered it.
    given: () => Object.assign(mgrChannel, { bTakedInstallShortCut: false }),
    earn: video('buttonShortCut'),
    prize: [item(DIAMONDS)],
  },
  'visit to another game': {
    given: () => offer('vRewardMoreGame'),
    earn: video('vRewardMoreGameItem/imageIcon'),
    prize: [item(DIAMONDS)],
  },
});
