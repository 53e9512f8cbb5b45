import { Texture2D } from '../../engine/2d';
import { mgrDance } from '../../game/dance/mgrDance';
import { mgrOfflineLevelRank } from '../../game/rankings/mgrOfflineLevelRank';
import { E_MERGE_STATE, E_WORK_STATE } from '../../game/room/roomStates';
import { vMergeScene } from '../../game/room/view/vMergeScene';
import { Const } from '../../script/qzframework';
import { dialog, opened, type Step, scene, settle, tap, wait } from './steps';

const SUIT = 1002;
const PART = 12103;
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
const atCounter =
  (state: E_WORK_STATE): Step =>
  async () => {
    vMergeScene.instance!.spots[E_MERGE_STATE.work].machine.setNextState(state);
    await settle();
  };

/**
 * The way to every screen, for a player of the eighth day (`game/testing/midGame.json`). A screen is named after its
 * view; a word after a dot tells another state of it.
 */
export const SCREENS: Record<string, Step[]> = {
  vBornScene: [scene('vBornScene')],
  vHubScene: [hub],
  vSettingDialog: [hub, dialog('vSettingDialog')],
  vPromptDialog: [
    hub,
    dialog('vPromptDialog', { title: '提示', content: '是否去吃东西', btnTexts: ['否', '是'] }),
  ],

  vShopDialog: [hub, dialog('vShopDialog')],
  'vShopDialog.clothes': [hub, dialog('vShopDialog', { tag: 2 })],
  vSignDialog: [hub, dialog('vSignDialog')],
  vTaskDailog: [hub, dialog('vTaskDailog')],
  vStoryDialog: [hub, dialog('vStoryDialog', { storyId: 2, bShowSkip: true }), wait(2)],
  vOfflineDialog: [hub, dialog('vOfflineDialog')],
  vLuckGoldDialog: [hub, dialog('vLuckGoldDialog')],
  vGotItemDialog: [hub, dialog('vGotItemDialog', { ...rewards[1], orderOfQueue: 0 })],
  vGotPartDialog: [hub, dialog('vGotPartDialog', { itemId: PART, amount: 1 })],
  vGiftOpenDialog: [hub, dialog('vGiftOpenDialog')],
  vDoubleGotItemDialog: [hub, dialog('vDoubleGotItemDialog', { suitId: SUIT })],
  vRoleLevelUpDialog: [hub, dialog('vRoleLevelUpDialog', { level: 4 }), wait(14)],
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
  vFindMeDialogBaidu: [hub, dialog('vFindMeDialogBaidu')],
  vFindMeDialogDouyin: [hub, dialog('vFindMeDialogDouyin')],
  vFindMeDialogToutiao: [hub, dialog('vFindMeDialogToutiao')],
  vFindMeDialogWeixin: [hub, dialog('vFindMeDialogWeixin')],

  vStagePreviewDialog: [hub, dialog('vStagePreviewDialog', { stageId: 9 })],
  vRoomDialog: [freeWear],
  'vRoomDialog.stage': [
    scene('vMergeScene', { sceneName: 'replacement', stageId: 9 }),
    tap('CC_buttonTypeDress'),
  ],
  'vRoomDialog.ears': [freeWear, tap('CC_buttonTypeEarDec'), wait(2)],
  vTakePhotoDialog: [freeWear, tap('CC_buttonCamera'), opened('vTakePhotoDialog')],
  vStageNormalSettlementScene: [scene('vStageNormalSettlementScene', { stageId: 1 }), wait(3)],
  vPartDetailDialog: [hub, dialog('vPartDetailDialog', { itemId: 16102 })],
  vIllustrateScene: [scene('vIllustrateScene')],
  vSuitPreviewDialog: [scene('vIllustrateScene'), dialog('vSuitPreviewDialog', { suitId: SUIT }), wait(4)],
  vWishPoolMianScene: [scene('vWishPoolMianScene')],
  vWishPoolScene: [scene('vWishPoolScene', { poolId: 1 })],
  vWishDialog: [scene('vWishPoolScene', { poolId: 2 }), dialog('vWishDialog')],

  vDanceScene: [hall],
  vDanceUpgradeTipDialog: [hall, dialog('vDanceUpgradeTipDialog', { oldLevel: 4, newLevel: 5 })],
  vDanceUpgradeGameScene: [scene('vDanceUpgradeGameScene'), wait(8)],
  vDacneUpgradeSuccessful: [
    scene('vDanceUpgradeGameScene'),
    dialog('vDacneUpgradeSuccessful', { score: 900, rewards, level: 4 }),
    wait(3),
  ],
  vDacneUpgradeFailed: [
    scene('vDanceUpgradeGameScene'),
    dialog('vDacneUpgradeFailed', { score: 90, rewards, level: 4 }),
    wait(3),
  ],
  vDanceChallengeScene: [scene('vDanceChallengeScene')],
  vDanceChallengeGameScene: [scene('vDanceChallengeGameScene', { gameId: 105, index: 1 }), wait(8)],
  vDanceChallengeSettlementDialog: [
    scene('vDanceChallengeScene'),
    dialog('vDanceChallengeSettlementDialog', { curScore: 1250, index: 1 }),
    wait(2),
  ],

  vSynthetiseScene: [board],
  vDanceActionUnlockDialog: [board, dialog('vDanceActionUnlockDialog', { index: 1, danceActionId: 4111 })],
  vSynthetiseSoilUnlockDialog: [board, dialog('vSynthetiseSoilUnlockDialog', { type: 1, soilId: 16 })],
  vDanceFreeDanceActionDialog: [board, dialog('vDanceFreeDanceActionDialog')],
  vDanceEditorScene: [editor],
  vDanceBuildInDialog: [editor, dialog('vDanceBuildInDialog')],
  vMusicEffectCameraSelectDialog: [
    editor,
    dialog('vMusicEffectCameraSelectDialog', { fNormalStart: nothing, fEffectStart: nothing }),
  ],
  vDanceEditorSaveDialog: [
    editor,
    () =>
      dialog('vDanceEditorSaveDialog', {
        texture2d: Texture2D.black,
        danceTemplate: mgrDance.getDanceInfoById(617)!,
        musicId: 20,
      })(),
  ],
  vDanceBagDialog: [hub, dialog('vDanceBagDialog')],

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
  vOrderSettlementDialog: [counter, dialog('vOrderSettlementDialog', { bWin: true }), wait(2)],
  vOrderFailDialog: [counter, dialog('vOrderFailDialog', { rewards, notFinishOrderCount: 2 })],
  vMonsterPreviewDialog: [counter, atCounter(E_WORK_STATE.monsterConfirm), opened('vMonsterPreviewDialog')],
  vMonsterReadyDialog: [
    counter,
    dialog('vMonsterReadyDialog', { monsterId: 7, fightCallback: nothing, cancleCallback: nothing }),
  ],
  vDanceActionBagDialog: [counter, dialog('vDanceActionBagDialog', { companionId: 1, danceContainerId: 1 })],
  vMonsterSettlementDialog: [
    counter,
    dialog('vMonsterSettlementDialog', { bWin: true, fight: { monsterId: 7, bSpecial: false } }),
    wait(2),
  ],
  vSpecialTaskPreviewDialog: [hub, dialog('vSpecialTaskPreviewDialog')],

  vLearnDialog: [desk],
  vLearnUPgradeTipDialog: [desk, dialog('vLearnUPgradeTipDialog', { oldLevel: 2, newLevel: 3 })],
  vLearnUpgradeMatchDialog: [desk, dialog('vLearnUpgradeMatchDialog', { oldLevel: 2, newLevel: 3 })],
  vLearnUpgradeDialog: [desk, dialog('vLearnUpgradeDialog')],
  vLearnSettlementDialog: [
    desk,
    dialog('vLearnSettlementDialog', { rightCount: 5, maxCount: 5, leftPeople: 1 }),
    wait(4),
  ],

  vRankScene: [scene('vRankScene')],
  vPlayerDetailDialog: [
    scene('vRankScene'),
    () => dialog('vPlayerDetailDialog', { player: { ...mgrOfflineLevelRank.getAllDatas()[0], score: 0 } })(),
    wait(4),
  ],
  vIntitleDialog: [hub, dialog('vIntitleDialog')],
  vPvpScene: [scene('vPvpScene')],
  vPvpCountAdDialog: [scene('vPvpScene'), dialog('vPvpCountAdDialog')],
  vBubbleGame: [scene('vBubbleGame')],
};
