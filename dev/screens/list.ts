import { stage } from '../../engine/2d';
import { mgrBubbleGame } from '../../game/bubble/mgrBubbleGame';
import { bubbleStageViews } from '../../game/bubble/view/bubbleStageViews';
import { E_DANCE_SCENE_STATE } from '../../game/dance/danceEnums';
import { mgrDance } from '../../game/dance/mgrDance';
import { vDanceChallengeGameScene } from '../../game/dance/view/vDanceChallengeGameScene';
import { vDanceScene } from '../../game/dance/view/vDanceScene';
import { vDanceUpgradeGameScene } from '../../game/dance/view/vDanceUpgradeGameScene';
import { mgrAchievement } from '../../game/economy/mgrAchievement';
import { mgrOfflineReward } from '../../game/economy/mgrOfflineReward';
import { mgrPlayer } from '../../game/economy/mgrPlayer';
import { AchievementState } from '../../game/economy/sAchievement';
import type { vItemGotEffectDialog } from '../../game/economy/view/vItemGotEffectDialog';
import { vRoleLevelUpDialog } from '../../game/economy/view/vRoleLevelUpDialog';
import { vBornScene } from '../../game/hub/view/vBornScene';
import { mgrNativeAdSdk } from '../../game/platform/mgrNativeAdSdk';
import { ADV_ID } from '../../game/platform/mgrSdk';
import { mgrLearn } from '../../game/quiz/mgrLearn';
import { E_QUESTION_TYPE } from '../../game/quiz/questionTypes';
import { vLearnSettlementDialog } from '../../game/quiz/view/vLearnSettlementDialog';
import { mgrOfflineArena } from '../../game/rankings/mgrOfflineArena';
import { mgrOfflineDanceRank } from '../../game/rankings/mgrOfflineDanceRank';
import { mgrOfflineLevelRank } from '../../game/rankings/mgrOfflineLevelRank';
import { mgrOfflinePartRank } from '../../game/rankings/mgrOfflinePartRank';
import { mgrOfflinePvp } from '../../game/rankings/mgrOfflinePvp';
import { E_MERGE_STATE, E_WORK_STATE } from '../../game/room/roomStates';
import { vMergeScene } from '../../game/room/view/vMergeScene';
import { mgrPart } from '../../game/wardrobe/mgrPart';
import { mgrStage } from '../../game/wardrobe/mgrStage';
import { TABS } from '../../game/wardrobe/view/roomTabs';
import { vTakePhotoDialog } from '../../game/wardrobe/view/vTakePhotoDialog';
import { Const, mgrCfg, Tools } from '../../script/qzframework';
import { frameworkViews, mgrDirector, mgrTip, type ViewName } from '../../script/qzframework/view';
import { NATIVE_DATA } from '../../sdk/modules/demo/channel';
import {
  alone,
  catchMoment,
  closeDialogs,
  descendants,
  dialog,
  opened,
  part,
  type Step,
  scene,
  settle,
  tap,
  until,
  wait,
  within,
} from './steps';

const SUIT = 1002;
const PART = 12103;
const OTHER_PART = 11019;
const rewards = [
  { itemId: Const.ITEM_ID_DIAMONDS, amount: 8 },
  { itemId: Const.ITEM_ID_GOLD, amount: 2790 },
  { itemId: Const.ITEM_ID_INTERACTION_EXP, amount: 14 },
];
const nothing = () => {};

const hub = scene('vHubScene');
const hall = scene('vDanceScene');
const board = scene('vSynthetiseScene');
const editor = scene('vDanceEditorScene');
const table = scene('vMergeScene', { sceneName: 'eating' });
const desk = scene('vMergeScene', { sceneName: 'learn' });
const counter = scene('vMergeScene', { sceneName: 'work' });
const freeWear = scene('vMergeScene', { sceneName: 'replacement', backSceneName: 'vHubScene' });
const counterMachine = () => vMergeScene.instance!.spots[E_MERGE_STATE.work].machine;
const atCounter =
  (state: E_WORK_STATE): Step =>
  async () => {
    counterMachine().setNextState(state);
    await settle();
  };
const dressUp = (type: string) => [freeWear, tap(`CC_buttonType${type}`), wait(1)];
const photo = [freeWear, tap('CC_buttonCamera'), opened('vTakePhotoDialog')];
const shutter = tap('CC_buttonCamera');

const practice = within(vDanceScene, (view) => {
  mgrDance.startPractice();
  view['machine'].setNextState(E_DANCE_SCENE_STATE.practice);
});
const danceExam = [scene('vDanceUpgradeGameScene'), wait(10)];
const song = [scene('vDanceChallengeGameScene', { gameId: 105, index: 1 }), wait(8)];
const danceEnds = (kind: typeof vDanceUpgradeGameScene | typeof vDanceChallengeGameScene, score: number) => [
  within<InstanceType<typeof kind>>(kind, (game) => game.closeWindow()),
  wait(3),
  within<InstanceType<typeof kind>>(kind, (game) => Object.assign(game, { score }).endDance()),
  wait(2),
];
const composed = [editor, tap('CC_buttonBg'), tap('CC_buttonBg')];
const danced = [
  ...composed,
  tap('CC_buttonEditorPlay'),
  tap('CC_buttonStart'),
  opened('vDanceEditorSaveDialog'),
];

const monsterOffer = [counter, atCounter(E_WORK_STATE.monsterConfirm), opened('vMonsterPreviewDialog')];
const monsterSuit = [
  ...monsterOffer,
  tap('CC_buttonSure'),
  opened('vMonsterReadyDialog'),
  tap('CC_buttonBg'),
];
const monsterFriends = [...monsterSuit, tap('CC_buttonNext'), tap('CC_buttonAuto')];
const fight = [...monsterFriends, tap('CC_buttonFight')];
const monsterIsHit: Step = () =>
  until(() => counterMachine().getCurState() === E_WORK_STATE.monsterBlow, 'the blow');
const fightEnds = (bWin: boolean) => [
  counter,
  dialog('vMonsterSettlementDialog', { bWin, fight: { monsterId: 7, bSpecial: false } }),
  wait(2),
  alone('vMonsterSettlementDialog'),
];

const asking =
  (type: E_QUESTION_TYPE): Step =>
  async () => {
    mgrLearn.lastQuestion = mgrLearn.getQuestionByType(type);
  };
const examOffer = [
  desk,
  async () => Tools.sendMsg('MSG_MERGE_SCENE_IN_LEARN_UPGRADE'),
  opened('vLearnUPgradeTipDialog'),
];
const matchmaking = [...examOffer, tap('CC_buttonJoin')];
const examEnds = (rightCount: number, leftPeople: number): Step[] => [
  ...examOffer,
  async () => closeDialogs(),
  async () => {
    mgrDirector.openDialog('vLearnSettlementDialog', { rightCount, maxCount: 3, leftPeople });
    await until(
      () => descendants(mgrDirector.get2DDialogLayer()).some(({ name }) => name === 'CC_labelRankTip'),
      'the result',
    );
  },
];
const times = (count: number, step: Step): Step[] => Array(count).fill(step);
const beAway: Step = async () => {
  mgrOfflineReward.willSettlementOfflineTimeQueue = [9000];
};
const getTwice: Step = async () => {
  mgrPlayer._setItemAmount(OTHER_PART, 1);
  mgrPlayer.addItemAmount(OTHER_PART, 1, '');
};
const spendSpareEnergy: Step = async () => {
  mgrPlayer._setItemAmount(Const.ITEM_ID_ENERGY, mgrPlayer.getRecoverMaxAmount(Const.ITEM_ID_ENERGY));
};
const finishTurn: Step = async () => {
  for (const goal of mgrAchievement.achievements.values()) goal.setState(AchievementState.received);
};
/** The record keeps only a few rows of each board: here the boards are made anew and grow through her eight days. */
const growBoards: Step = async () => {
  const daily = [mgrOfflineArena, mgrOfflineLevelRank, mgrOfflinePartRank];
  for (const board of [mgrOfflinePvp, mgrOfflineDanceRank]) board.startSeason();
  mgrOfflineArena.pvpDatas = [];
  for (const board of [mgrOfflineLevelRank, mgrOfflinePartRank]) board['rows'] = {};
  for (let day = 0; day < 8; day++) {
    for (const board of daily) Object.assign(board, { lastRefreshTime: 0 });
    mgrOfflineArena.tryUpdateRank();
    for (const board of [mgrOfflineLevelRank, mgrOfflinePartRank]) board.tryUpdateDatas();
    for (const board of [mgrOfflinePvp, mgrOfflineDanceRank]) board.tryUpdateRank();
  }
  mgrOfflineLevelRank.getAllDatas();
};
const ranking = [growBoards, scene('vRankScene')];
const dressFor =
  (stageId: number): Step =>
  async () => {
    const best = TABS.flatMap(({ type }) =>
      mgrStage.getRecommendPartByStageAndType(stageId, type).slice(0, 1),
    );
    mgrPart.setLastClothes(best.map(({ partId }) => partId));
  };
const playerDetail = [
  scene('vRankScene'),
  () => dialog('vPlayerDetailDialog', { player: mgrOfflineLevelRank.getAllDatas()[0] })(),
  wait(4),
];
const popAll: Step = async () => {
  for (const bubble of mgrBubbleGame.curstageState) bubble.curBlood = 0;
};
const lesson: Step = () =>
  dialog('vGuideMaskDialog', {
    target: descendants(mgrDirector.get2DSceneLayer()).find(({ name }) => name === 'CC_buttonStage')!,
    dragTarget: null,
    content: '点这里，看看委托。',
    widget: { x: 0.5, y: 0.79 },
    type: 1,
    tipDelayTime: 0,
  })();
const floats = (kind: typeof frameworkViews.vMsgTip | typeof frameworkViews.vItemTip, show: () => void) =>
  catchMoment(
    show,
    () => descendants(stage.root).some((node) => node instanceof kind && node.bResLoaded),
    0.3,
  );
const curtainLifts = catchMoment(
  () => mgrDirector.warpSceneWidthEffectWhite('vBornScene'),
  () => window.twirlvale.scene() === 'vBornScene',
  0.15,
);
const flyingPrizes = () => mgrTip.vItemGotEffect as vItemGotEffectDialog;
/** From where its dialog has shown it; one prize flies at a time. */
const flyGold = () => flyingPrizes().playAction(Const.ITEM_ID_GOLD, 2790, { x: 288, y: 500 });
const trailsFollow = () => flyingPrizes().needUpdateFrontEffect.length > 0;
/** As later in the game: her counters know what she has, and the files of the trails are there. */
const earlierPrize: Step = async () => {
  flyGold();
  await until(trailsFollow, 'the trails');
  await wait(2)();
};
const prizeFlies = catchMoment(flyGold, trailsFollow, 0.62);
const levelCounts = catchMoment(
  () => mgrDirector.openDialog('vRoleLevelUpDialog', { level: 30 }),
  () => vRoleLevelUpDialog.instance?.boxRays?.alpha === 1,
  0.7,
);
/** There are more layouts than stages. */
const bubbleStage = (name: string, stageId: number): Step[] => [
  async () => {
    if (!mgrCfg.get_from_bubble_stage_db(stageId)) return hub().then(part(name as ViewName));
    mgrBubbleGame.unlockStageId(stageId);
    return scene('vBubbleGame')();
  },
];
/** What an advertiser might send. */
const ADVERT = { title: '樱桃茶会', desc: '小茶壶过生日，一起来吃蛋糕！', targetTitle: '去看看' };
const interstitial =
  (name: 'vNativeDialogBig' | 'vNativeDialogSmall'): Step =>
  () => {
    mgrNativeAdSdk.cacheNativeDatas[ADV_ID.intert] = { ...NATIVE_DATA, ...ADVERT };
    return dialog(name, { adEventId: 'inter_vShopDialog' })();
  };

/**
 * The way to every screen, for a player of the eighth day (`game/testing/midGame.json`). A screen is named after its
 * view; a word after a dot tells another state of it.
 */
export const SCREENS: Record<string, Step[]> = {
  vBornScene: [scene('vBornScene')],
  'vBornScene.lit': [scene('vBornScene'), within(vBornScene, (view) => view.onTouchBag()), wait(12)],
  vHubScene: [hub],
  vSettingDialog: [growBoards, hub, dialog('vSettingDialog')],
  vPromptDialog: [
    hub,
    dialog('vPromptDialog', { title: '提示', content: '是否去吃东西', btnTexts: ['否', '是'] }),
  ],
  vMsgTip: [
    hub,
    dialog('vTaskDailog'),
    floats(frameworkViews.vMsgTip, () => mgrTip.showMsgTip('完成所有任务可以领取奖励哦!')),
  ],
  vItemTip: [hall, floats(frameworkViews.vItemTip, () => mgrTip.showItemTip(Const.ITEM_ID_GOLD, -400))],
  vItemGotEffectDialog: [counter, earlierPrize, prizeFlies],
  vWarpSceneNodeWhite: [hub, curtainLifts],
  vGuideMaskDialog: [hub, lesson],

  vShopDialog: [hub, dialog('vShopDialog')],
  'vShopDialog.clothes': [hub, dialog('vShopDialog', { tag: 2 })],
  'vShopDialog.potions': [hub, dialog('vShopDialog', { tag: 4 })],
  vSignDialog: [hub, dialog('vSignDialog')],
  vTaskDailog: [hub, dialog('vTaskDailog')],
  'vTaskDailog.gift': [hub, finishTurn, dialog('vTaskDailog'), wait(1)],
  'vStoryDialog.heroine': [hub, dialog('vStoryDialog', { storyId: 1 }), tap('CC_imageBg')],
  'vStoryDialog.choice': [hub, dialog('vStoryDialog', { storyId: 1 }), ...times(7, tap('CC_imageBg'))],
  vStoryDialog: [hub, dialog('vStoryDialog', { storyId: 2, bShowSkip: true }), wait(2)],
  vOfflineDialog: [hub, beAway, dialog('vOfflineDialog')],
  vLuckGoldDialog: [hub, dialog('vLuckGoldDialog')],
  vGotItemDialog: [hub, dialog('vGotItemDialog', { ...rewards[1], orderOfQueue: 0 })],
  vGotPartDialog: [hub, dialog('vGotPartDialog', { itemId: PART, amount: 1 })],
  'vGotPartDialog.owned': [
    hub,
    getTwice,
    dialog('vGotPartDialog', { itemId: OTHER_PART, amount: 1 }),
    wait(2),
  ],
  vGiftOpenDialog: [hub, dialog('vGiftOpenDialog')],
  vDoubleGotItemDialog: [hub, dialog('vDoubleGotItemDialog', { suitId: SUIT })],
  vRoleLevelUpDialog: [hub, dialog('vRoleLevelUpDialog', { level: 30 }), wait(14)],
  'vRoleLevelUpDialog.counting': [hub, levelCounts],
  vSmashEggConfirmDialog: [hub, dialog('vSmashEggConfirmDialog')],
  vSmashEggDialog: [hub, dialog('vSmashEggDialog')],

  vAdFreeExtractDialog: [hub, dialog('vAdFreeExtractDialog')],
  vMoreGameDialog: [hub, dialog('vMoreGameDialog')],
  vRewardMoreGame: [hub, dialog('vRewardMoreGame')],
  vOtherGameTipDialog: [table, dialog('vOtherGameTipDialog')],
  vShareDilaog: [hub, dialog('vShareDilaog')],
  vVideoShareDialog: [hub, dialog('vVideoShareDialog')],
  vStageCountAdDialog: [hub, dialog('vStageCountAdDialog')],
  vStageBianshenAdDialog: [hub, dialog('vStageBianshenAdDialog')],
  vNativeDialogBig: [hub, interstitial('vNativeDialogBig')],
  vNativeDialogSmall: [hub, interstitial('vNativeDialogSmall')],
  vWebViewDialog: [hub, dialog('vWebViewDialog', { url: 'https://example.org/' })],
  vFindMeDialogBaidu: [hub, dialog('vFindMeDialogBaidu')],
  vFindMeDialogDouyin: [hub, dialog('vFindMeDialogDouyin')],
  vFindMeDialogToutiao: [hub, dialog('vFindMeDialogToutiao')],
  vFindMeDialogWeixin: [hub, dialog('vFindMeDialogWeixin')],

  vStagePreviewDialog: [spendSpareEnergy, hub, dialog('vStagePreviewDialog', { stageId: 9 })],
  vRoomDialog: [freeWear],
  'vRoomDialog.stage': [
    scene('vMergeScene', { sceneName: 'replacement', stageId: 9 }),
    tap('CC_buttonTypeDress'),
  ],
  'vRoomDialog.hat': dressUp('HeadDec'),
  'vRoomDialog.hair': dressUp('Hair'),
  'vRoomDialog.ears': dressUp('EarDec'),
  'vRoomDialog.shoes': dressUp('SockAndShoe'),
  'vRoomDialog.neck': dressUp('NeckDec'),
  'vRoomDialog.hand': dressUp('HandDec'),
  'vRoomDialog.back': dressUp('Back'),
  vTakePhotoDialog: photo,
  'vTakePhotoDialog.choice': [...photo, shutter, shutter, shutter, wait(1)],
  'vTakePhotoDialog.chosen': [
    ...photo,
    shutter,
    shutter,
    shutter,
    within(vTakePhotoDialog, (view) => view.selectPhoto(2)),
  ],
  vStageNormalSettlementScene: [dressFor(1), scene('vStageNormalSettlementScene', { stageId: 1 }), wait(1)],
  'vStageNormalSettlementScene.failed': [scene('vStageNormalSettlementScene', { stageId: 31 }), wait(1)],
  vPartDetailDialog: [hub, dialog('vPartDetailDialog', { itemId: 16102 })],
  vIllustrateScene: [scene('vIllustrateScene')],
  vSuitPreviewDialog: [scene('vIllustrateScene'), dialog('vSuitPreviewDialog', { suitId: SUIT }), wait(4)],
  vWishPoolMianScene: [scene('vWishPoolMianScene')],
  vWishPoolScene: [scene('vWishPoolScene', { poolId: 1 })],
  'vWishPoolScene.night': [scene('vWishPoolScene', { poolId: 2 })],
  vWishDialog: [scene('vWishPoolScene', { poolId: 2 }), dialog('vWishDialog')],

  vDanceScene: [hall],
  'vDanceScene.practice': [hall, practice, wait(4)],
  vDanceUpgradeTipDialog: [hall, dialog('vDanceUpgradeTipDialog', { oldLevel: 4, newLevel: 5 })],
  vDanceUpgradeGameScene: danceExam,
  vDacneUpgradeSuccessful: [
    ...danceExam,
    ...danceEnds(vDanceUpgradeGameScene, 900),
    alone('vDacneUpgradeSuccessful'),
  ],
  vDacneUpgradeFailed: [
    ...danceExam,
    ...danceEnds(vDanceUpgradeGameScene, 390),
    alone('vDacneUpgradeFailed'),
  ],
  vDanceChallengeScene: [scene('vDanceChallengeScene')],
  vDanceChallengeGameScene: song,
  vDanceChallengeSettlementDialog: [
    ...song,
    ...danceEnds(vDanceChallengeGameScene, 1250),
    alone('vDanceChallengeSettlementDialog'),
  ],

  vSynthetiseScene: [board],
  vDanceActionUnlockDialog: [board, dialog('vDanceActionUnlockDialog', { index: 1, danceActionId: 4111 })],
  vSynthetiseSoilUnlockDialog: [board, dialog('vSynthetiseSoilUnlockDialog', { type: 1, soilId: 16 })],
  vDanceFreeDanceActionDialog: [board, dialog('vDanceFreeDanceActionDialog')],
  vDanceEditorScene: composed,
  vDanceBuildInDialog: [editor, dialog('vDanceBuildInDialog')],
  vMusicEffectCameraSelectDialog: [
    editor,
    dialog('vMusicEffectCameraSelectDialog', { fNormalStart: nothing, fEffectStart: nothing }),
  ],
  vDanceEditorSaveDialog: danced,
  vDanceBagDialog: [...danced, tap('CC_buttonSave'), hub, dialog('vDanceBagDialog')],

  vMergeScene: [table],
  vFoodShopDialog: [table, dialog('vFoodShopDialog')],
  vPotionTipDialog: [table, dialog('vPotionTipDialog', { potionId: Const.ITEM_ID_INTERACTION_WORK })],
  vInteractionMostTipDialog: [table, dialog('vInteractionMostTipDialog', { willGoName: 'eating' })],
  'vMergeScene.counter': [counter],
  vOrderPreviewDialog: [counter, atCounter(E_WORK_STATE.orderConfim), opened('vOrderPreviewDialog')],
  vOrderGameDialog: [
    counter,
    atCounter(E_WORK_STATE.orderConfim),
    opened('vOrderPreviewDialog'),
    tap('CC_buttonSure'),
    opened('vOrderGameDialog'),
    wait(2),
  ],
  vOrderSettlementDialog: [
    counter,
    dialog('vOrderSettlementDialog', { bWin: true }),
    wait(2),
    alone('vOrderSettlementDialog'),
  ],
  vOrderFailDialog: [counter, dialog('vOrderFailDialog', { rewards, notFinishOrderCount: 2 })],
  vMonsterPreviewDialog: monsterOffer,
  vMonsterReadyDialog: monsterSuit,
  'vMonsterReadyDialog.friends': monsterFriends,
  vDanceActionBagDialog: [
    ...monsterFriends,
    dialog('vDanceActionBagDialog', { companionId: 1, danceContainerId: 11 }),
  ],
  'vMergeScene.fight': [...fight, wait(1.4)],
  vMonsterBloodBar: [...fight, monsterIsHit],
  vMonsterSettlementDialog: fightEnds(true),
  'vMonsterSettlementDialog.lost': fightEnds(false),
  vSpecialTaskPreviewDialog: [hub, dialog('vSpecialTaskPreviewDialog')],

  vLearnDialog: [desk],
  vQuestionTime: [asking(E_QUESTION_TYPE.time), desk],
  'vLearnDialog.counting': [asking(E_QUESTION_TYPE.shushu), desk],
  vLearnUPgradeTipDialog: examOffer,
  vLearnUpgradeMatchDialog: matchmaking,
  vLearnUpgradeDialog: [...matchmaking, opened('vLearnUpgradeDialog'), wait(2)],
  vLearnSettlementDialog: [...examEnds(3, 1), wait(5)],
  'vLearnSettlementDialog.failed': [
    ...examEnds(1, 46),
    // Its figures leave after a second; here they stay.
    within(vLearnSettlementDialog, (view) => Object.assign(view, { stage2: nothing })),
  ],

  vRankScene: ranking,
  'vRankScene.pieces': [...ranking, tap('CC_buttonTagPart')],
  vPlayerDetailDialog: playerDetail,
  'vPlayerDetailDialog.comments': [...playerDetail, tap('CC_spriteBarrageInputArena')],
  vIntitleDialog: [hub, dialog('vIntitleDialog')],
  vPvpScene: [scene('vPvpScene')],
  vPvpCountAdDialog: [scene('vPvpScene'), dialog('vPvpCountAdDialog')],
  vBubbleGame: [scene('vBubbleGame')],
  'vBubbleGame.won': [popAll, scene('vBubbleGame')],
  ...Object.fromEntries(
    Object.keys(bubbleStageViews).map((name, index) => [name, bubbleStage(name, index + 1)]),
  ),

  vDebugDialog: [hub, dialog('vDebugDialog')],
  vTestDialog: [hub, dialog('vTestDialog')],
  vEditorColorDialog: [hub, dialog('vEditorColorDialog')],
  vEditorSelectDialog: [
    hub,
    dialog('vEditorSelectDialog', { datas: [{ text: 1, data: 1, fOnClick: nothing }] }),
  ],
  vCartonShaderDemo: [scene('vCartonShaderDemo')],
  vEditorDanceActionEditor: [scene('vEditorDanceActionEditor')],
  vEditorDynamicBone: [scene('vEditorDynamicBone')],
  vEditorDynamicBoneChild: [scene('vEditorDynamicBone'), part('vEditorDynamicBoneChild')],
  vEditorPartCheck: [scene('vEditorPartCheck')],
  vEditorSpineCheckScene: [scene('vEditorSpineCheckScene')],
  vEditorStagePassCheck: [scene('vEditorStagePassCheck')],
};
