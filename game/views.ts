/*
 * Gathers the view classes of the game's features into one object, whose shorthand keys are the
 * names under which they are imported. The bubble feature hands over a group of its own, which the
 * spread copies in beside the others. From here the object goes two ways. At run time it is passed
 * to `registerViews`, as `freshStage` does after the framework's own views, so that on an equal
 * name the entry from here wins. At compile time its type is merged into the framework's `Views`.
 * Both ways read the same keys, so a new view needs one import and one entry.
 */
import { bubbleStageViews } from './bubble/view/bubbleStageViews';
import { vBubbleGame } from './bubble/view/vBubbleGame';
import { vDacneUpgradeFailed } from './dance/view/vDacneUpgradeFailed';
import { vDacneUpgradeSuccessful } from './dance/view/vDacneUpgradeSuccessful';
import { vDanceChallengeGameScene } from './dance/view/vDanceChallengeGameScene';
import { vDanceChallengeItem } from './dance/view/vDanceChallengeItem';
import { vDanceChallengeScene } from './dance/view/vDanceChallengeScene';
import { vDanceChallengeSettlementDialog } from './dance/view/vDanceChallengeSettlementDialog';
import { vDanceScene } from './dance/view/vDanceScene';
import { vDanceUpgradeGameScene } from './dance/view/vDanceUpgradeGameScene';
import { vDanceUpgradeTipDialog } from './dance/view/vDanceUpgradeTipDialog';
import { vDanceActionUnlockDialog } from './dance_actions/view/vDanceActionUnlockDialog';
import { vDanceBagDialog } from './dance_actions/view/vDanceBagDialog';
import { vDanceBagItem } from './dance_actions/view/vDanceBagItem';
import { vDanceBuildInDialog } from './dance_actions/view/vDanceBuildInDialog';
import { vDanceBuildItem } from './dance_actions/view/vDanceBuildItem';
import { vDanceEditorSaveDialog } from './dance_actions/view/vDanceEditorSaveDialog';
import { vDanceEditorScene } from './dance_actions/view/vDanceEditorScene';
import { vDanceFreeDanceActionDialog } from './dance_actions/view/vDanceFreeDanceActionDialog';
import { vMusicEffectCameraSelectDialog } from './dance_actions/view/vMusicEffectCameraSelectDialog';
import { vSynthetiseEditorLockItem } from './dance_actions/view/vSynthetiseEditorLockItem';
import { vSynthetiseItem } from './dance_actions/view/vSynthetiseItem';
import { vSynthetiseItemSelect } from './dance_actions/view/vSynthetiseItemSelect';
import { vSynthetiseScene } from './dance_actions/view/vSynthetiseScene';
import { vSynthetiseSoilUnlockDialog } from './dance_actions/view/vSynthetiseSoilUnlockDialog';
import { vDoubleGotItemDialog } from './economy/view/vDoubleGotItemDialog';
import { vGiftOpenDialog } from './economy/view/vGiftOpenDialog';
import { vGotItemDialog } from './economy/view/vGotItemDialog';
import { vGotPartDialog } from './economy/view/vGotPartDialog';
import { vItemGotEffectDialog } from './economy/view/vItemGotEffectDialog';
import { vLuckGoldDialog } from './economy/view/vLuckGoldDialog';
import { vOfflineDialog } from './economy/view/vOfflineDialog';
import { vRoleLevelUpDialog } from './economy/view/vRoleLevelUpDialog';
import { vRoleLevelUpRewardItem } from './economy/view/vRoleLevelUpRewardItem';
import { vShopDialog } from './economy/view/vShopDialog';
import { vShopPartItem } from './economy/view/vShopPartItem';
import { vShopPoitonItem } from './economy/view/vShopPoitonItem';
import { vShopPropItem } from './economy/view/vShopPropItem';
import { vSignDialog } from './economy/view/vSignDialog';
import { vSmashEggConfirmDialog } from './economy/view/vSmashEggConfirmDialog';
import { vSmashEggDialog } from './economy/view/vSmashEggDialog';
import { vStoryDialog } from './economy/view/vStoryDialog';
import { vTaskDailog } from './economy/view/vTaskDailog';
import { vTaskItem } from './economy/view/vTaskItem';
import { vBornScene } from './hub/view/vBornScene';
import { vHubScene } from './hub/view/vHubScene';
import { vInteractionMainNode } from './needs/view/vInteractionMainNode';
import { vInteractionMostTipDialog } from './needs/view/vInteractionMostTipDialog';
import { vPotionTipDialog } from './needs/view/vPotionTipDialog';
import {
  vFindMeDialogBaidu,
  vFindMeDialogDouyin,
  vFindMeDialogToutiao,
  vFindMeDialogWeixin,
} from './platform/view/findMeDialogs';
import { vAdFreeExtractDialog } from './platform/view/vAdFreeExtractDialog';
import { vJumpOtherDrag } from './platform/view/vJumpOtherDrag';
import { vJumpOtherGameBanner } from './platform/view/vJumpOtherGameBanner';
import { vMoreGameDialog } from './platform/view/vMoreGameDialog';
import { vNativeBanner } from './platform/view/vNativeBanner';
import { vNativeDialogBig } from './platform/view/vNativeDialogBig';
import { vNativeDialogSmall } from './platform/view/vNativeDialogSmall';
import { vOtherGameTipDialog } from './platform/view/vOtherGameTipDialog';
import { vPvpCountAdDialog } from './platform/view/vPvpCountAdDialog';
import { vRewardMoreGame } from './platform/view/vRewardMoreGame';
import { vRewardMoreGameItem } from './platform/view/vRewardMoreGameItem';
import { vShareDilaog } from './platform/view/vShareDilaog';
import { vStageBianshenAdDialog } from './platform/view/vStageBianshenAdDialog';
import { vStageCountAdDialog } from './platform/view/vStageCountAdDialog';
import { vVideoShareDialog } from './platform/view/vVideoShareDialog';
import { vWebViewDialog } from './platform/view/vWebViewDialog';
import { vLearnDialog } from './quiz/view/vLearnDialog';
import { vLearnSettlementDialog } from './quiz/view/vLearnSettlementDialog';
import { vLearnUPgradeTipDialog } from './quiz/view/vLearnUPgradeTipDialog';
import { vLearnUpgradeDialog } from './quiz/view/vLearnUpgradeDialog';
import { vLearnUpgradeMatchDialog } from './quiz/view/vLearnUpgradeMatchDialog';
import { vQuestionTime } from './quiz/view/vQuestionTime';
import { vIntitleDialog } from './rankings/view/vIntitleDialog';
import { vPlayerDetailDialog } from './rankings/view/vPlayerDetailDialog';
import { vPvpScene } from './rankings/view/vPvpScene';
import { vRankItem } from './rankings/view/vRankItem';
import { vRankScene } from './rankings/view/vRankScene';
import { vCompanionHeadIcon } from './room/view/monster/vCompanionHeadIcon';
import { vDanceActionBagDialog } from './room/view/monster/vDanceActionBagDialog';
import { vDanceActionIcon } from './room/view/monster/vDanceActionIcon';
import { vDanceContainerItem } from './room/view/monster/vDanceContainerItem';
import { vMonsterBloodBar } from './room/view/monster/vMonsterBloodBar';
import { vMonsterPreviewDialog } from './room/view/monster/vMonsterPreviewDialog';
import { vMonsterReadyDialog } from './room/view/monster/vMonsterReadyDialog';
import { vMonsterSettlementDialog } from './room/view/monster/vMonsterSettlementDialog';
import { vMonsterSuitCard } from './room/view/monster/vMonsterSuitCard';
import { vSpecialTaskPreviewDialog } from './room/view/monster/vSpecialTaskPreviewDialog';
import { vInteractionGetItem } from './room/view/order/vInteractionGetItem';
import { vOrderFailDialog } from './room/view/order/vOrderFailDialog';
import { vOrderGameDialog } from './room/view/order/vOrderGameDialog';
import { vOrderNeedPart } from './room/view/order/vOrderNeedPart';
import { vOrderPreviewDialog } from './room/view/order/vOrderPreviewDialog';
import { vOrderSettlementDialog } from './room/view/order/vOrderSettlementDialog';
import { vOrderWareHousePart } from './room/view/order/vOrderWareHousePart';
import { vEatingFavoteNode } from './room/view/vEatingFavoteNode';
import { vFoodShopDialog } from './room/view/vFoodShopDialog';
import { vFoodShopItem } from './room/view/vFoodShopItem';
import { vMergeScene } from './room/view/vMergeScene';
import { vIllustrateBookCard } from './wardrobe/view/vIllustrateBookCard';
import { vIllustrateScene } from './wardrobe/view/vIllustrateScene';
import { vPartDetailDialog } from './wardrobe/view/vPartDetailDialog';
import { vRoomDialog } from './wardrobe/view/vRoomDialog';
import { vRoomPart } from './wardrobe/view/vRoomPart';
import { vStageNormalSettlementScene } from './wardrobe/view/vStageNormalSettlementScene';
import { vStagePreviewDialog } from './wardrobe/view/vStagePreviewDialog';
import { vSuitPreviewDialog } from './wardrobe/view/vSuitPreviewDialog';
import { vTakePhotoDialog } from './wardrobe/view/vTakePhotoDialog';
import { vWishDialog } from './wardrobe/view/vWishDialog';
import { vWishPoolMianScene } from './wardrobe/view/vWishPoolMianScene';
import { vWishPoolPart } from './wardrobe/view/vWishPoolPart';
import { vWishPoolScene } from './wardrobe/view/vWishPoolScene';
import { vDanceUpgradeSettlementReward } from './widgets/vDanceUpgradeSettlementReward';
import { vPlayerDetailPart } from './widgets/vPlayerDetailPart';
import { vStarLevelItem } from './widgets/vStarLevelItem';

/** Every scene, dialog and node view of the features. Put yours in: it is opened by its class's name. */
export const views = {
  vBubbleGame,
  ...bubbleStageViews,
  vDacneUpgradeFailed,
  vDacneUpgradeSuccessful,
  vDanceChallengeItem,
  vDanceChallengeScene,
  vDanceChallengeSettlementDialog,
  vDanceUpgradeSettlementReward,
  vDanceUpgradeTipDialog,
  vDanceChallengeGameScene,
  vDanceScene,
  vDanceUpgradeGameScene,
  vDoubleGotItemDialog,
  vGiftOpenDialog,
  vGotItemDialog,
  vGotPartDialog,
  vItemGotEffectDialog,
  vRoleLevelUpDialog,
  vRoleLevelUpRewardItem,
  vLuckGoldDialog,
  vOfflineDialog,
  vShopDialog,
  vShopPartItem,
  vShopPoitonItem,
  vShopPropItem,
  vSignDialog,
  vSmashEggConfirmDialog,
  vSmashEggDialog,
  vStoryDialog,
  vTaskDailog,
  vTaskItem,
  vSynthetiseItem,
  vSynthetiseScene,
  vSynthetiseItemSelect,
  vSynthetiseEditorLockItem,
  vMusicEffectCameraSelectDialog,
  vDanceEditorScene,
  vDanceEditorSaveDialog,
  vDanceBuildItem,
  vDanceBuildInDialog,
  vDanceBagItem,
  vDanceBagDialog,
  vDanceActionUnlockDialog,
  vDanceFreeDanceActionDialog,
  vSynthetiseSoilUnlockDialog,
  vNativeBanner,
  vPvpCountAdDialog,
  vAdFreeExtractDialog,
  vFindMeDialogBaidu,
  vFindMeDialogDouyin,
  vFindMeDialogToutiao,
  vFindMeDialogWeixin,
  vJumpOtherDrag,
  vJumpOtherGameBanner,
  vMoreGameDialog,
  vNativeDialogBig,
  vNativeDialogSmall,
  vOtherGameTipDialog,
  vRewardMoreGame,
  vRewardMoreGameItem,
  vShareDilaog,
  vStageBianshenAdDialog,
  vStageCountAdDialog,
  vVideoShareDialog,
  vWebViewDialog,
  vIntitleDialog,
  vPlayerDetailDialog,
  vPlayerDetailPart,
  vPvpScene,
  vRankItem,
  vRankScene,
  vBornScene,
  vHubScene,
  vIllustrateBookCard,
  vIllustrateScene,
  vDanceActionBagDialog,
  vDanceActionIcon,
  vDanceContainerItem,
  vMonsterBloodBar,
  vCompanionHeadIcon,
  vMonsterPreviewDialog,
  vMonsterReadyDialog,
  vMonsterSettlementDialog,
  vMonsterSuitCard,
  vSpecialTaskPreviewDialog,
  vInteractionGetItem,
  vOrderFailDialog,
  vOrderGameDialog,
  vOrderNeedPart,
  vOrderPreviewDialog,
  vOrderSettlementDialog,
  vOrderWareHousePart,
  vEatingFavoteNode,
  vFoodShopDialog,
  vFoodShopItem,
  vLearnDialog,
  vLearnSettlementDialog,
  vLearnUPgradeTipDialog,
  vLearnUpgradeDialog,
  vLearnUpgradeMatchDialog,
  vQuestionTime,
  vInteractionMostTipDialog,
  vPotionTipDialog,
  vInteractionMainNode,
  vMergeScene,
  vPartDetailDialog,
  vRoomDialog,
  vRoomPart,
  vStageNormalSettlementScene,
  vStagePreviewDialog,
  vStarLevelItem,
  vSuitPreviewDialog,
  vTakePhotoDialog,
  vWishDialog,
  vWishPoolMianScene,
  vWishPoolPart,
  vWishPoolScene,
};

/**
 * An interface can extend a named type but not a bare `typeof` query, hence this alias. It is
 * inferred from the object, so it follows every entry that is added or removed, with no second
 * list to keep by hand. The entries are classes, not instances: `GameViews['vShopDialog']` is
 * `typeof vShopDialog`, and the dialog it builds is the `InstanceType` of that. Annotating `views`
 * with something like a `Record<string, ...>` would widen the keys to any string, and the names
 * would be lost here.
 */
type GameViews = typeof views;
/**
 * Adds to the existing module at this path instead of declaring a new one, which works because the
 * imports above make this file a module as well. The path is resolved from this file's folder,
 * like that of an import, so it has to change when either file moves. The whole block vanishes
 * when compiled: it tells the type checker which names exist but registers nothing. Handing the
 * classes over at run time remains the task of `registerViews`.
 */
declare module '../script/qzframework/view/viewRegistry' {
  // The body can stay empty, because the members come in through `extends` and join what `Views`
  // already holds. The entry `vShopDialog`, for example, gives `Views` a member of that name with
  // the type `typeof vShopDialog`. If `Views` already declares a name with an incompatible type,
  // the compiler reports it, and neither silently replaces the other. In this way the framework's
  // types can know the game's view names while its code imports nothing from the game.
  interface Views extends GameViews {}
}
