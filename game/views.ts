import { bubbleStageViews } from './bubble/bubbleStageViews';
import { vBubbleGame } from './bubble/vBubbleGame';
import { vDacneUpgradeFailed } from './dance/vDacneUpgradeFailed';
import { vDacneUpgradeSuccessful } from './dance/vDacneUpgradeSuccessful';
import { vDanceChallengeGameScene } from './dance/vDanceChallengeGameScene';
import { vDanceChallengeItem } from './dance/vDanceChallengeItem';
import { vDanceChallengeScene } from './dance/vDanceChallengeScene';
import { vDanceChallengeSettlementDialog } from './dance/vDanceChallengeSettlementDialog';
import { vDanceScene } from './dance/vDanceScene';
import { vDanceUpgradeGameScene } from './dance/vDanceUpgradeGameScene';
import { vDanceUpgradeSettlementReward } from './dance/vDanceUpgradeSettlementReward';
import { vDanceUpgradeTipDialog } from './dance/vDanceUpgradeTipDialog';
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
import { vLearnDialog } from './learn/vLearnDialog';
import { vLearnSettlementDialog } from './learn/vLearnSettlementDialog';
import { vLearnUPgradeTipDialog } from './learn/vLearnUPgradeTipDialog';
import { vLearnUpgradeDialog } from './learn/vLearnUpgradeDialog';
import { vLearnUpgradeMatchDialog } from './learn/vLearnUpgradeMatchDialog';
import { vQuestionTime } from './learn/vQuestionTime';
import { vDanceActionUnlockDialog } from './merge/vDanceActionUnlockDialog';
import { vDanceBagDialog } from './merge/vDanceBagDialog';
import { vDanceBagItem } from './merge/vDanceBagItem';
import { vDanceBuildInDialog } from './merge/vDanceBuildInDialog';
import { vDanceBuildItem } from './merge/vDanceBuildItem';
import { vDanceEditorSaveDialog } from './merge/vDanceEditorSaveDialog';
import { vDanceEditorScene } from './merge/vDanceEditorScene';
import { vDanceFreeDanceActionDialog } from './merge/vDanceFreeDanceActionDialog';
import { vMusicEffectCameraSelectDialog } from './merge/vMusicEffectCameraSelectDialog';
import { vSynthetiseEditorLockItem } from './merge/vSynthetiseEditorLockItem';
import { vSynthetiseItem } from './merge/vSynthetiseItem';
import { vSynthetiseItemSelect } from './merge/vSynthetiseItemSelect';
import { vSynthetiseScene } from './merge/vSynthetiseScene';
import { vSynthetiseSoilUnlockDialog } from './merge/vSynthetiseSoilUnlockDialog';
import {
  vFindMeDialogBaidu,
  vFindMeDialogDouyin,
  vFindMeDialogToutiao,
  vFindMeDialogWeixin,
} from './platform/view/findMeDialogs';
import { vAdFreeExtractDialog } from './platform/view/vAdFreeExtractDialog';
import { vJumpOtherDrag } from './platform/view/vJumpOtherDrag';
import { vJumpOtherGameBanner } from './platform/view/vJumpOtherGameBanner';
import { vJumpOtherGameNode } from './platform/view/vJumpOtherGameNode';
import { vMoreGameDialog } from './platform/view/vMoreGameDialog';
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
import { vNativeBanner } from './platform/vNativeBanner';
import { vIntitleDialog } from './rank/vIntitleDialog';
import { vPlayerDetailDialog } from './rank/vPlayerDetailDialog';
import { vPlayerDetailPart } from './rank/vPlayerDetailPart';
import { vPvpScene } from './rank/vPvpScene';
import { vRankItem } from './rank/vRankItem';
import { vRankScene } from './rank/vRankScene';
import { vDanceActionBagDialog } from './room/monster/vDanceActionBagDialog';
import { vDanceActionIcon } from './room/monster/vDanceActionIcon';
import { vDanceContainer } from './room/monster/vDanceContainer';
import { vMonsterBloodBar } from './room/monster/vMonsterBloodBar';
import { vMonsterCompanion } from './room/monster/vMonsterCompanion';
import { vMonsterPreviewDialog } from './room/monster/vMonsterPreviewDialog';
import { vMonsterReadyDialog } from './room/monster/vMonsterReadyDialog';
import { vMonsterSettlementDialog } from './room/monster/vMonsterSettlementDialog';
import { vMonsterSuitCard } from './room/monster/vMonsterSuitCard';
import { vSpecialTaskPreviewDialog } from './room/monster/vSpecialTaskPreviewDialog';
import { vInteractionGetItem } from './room/order/vInteractionGetItem';
import { vOrderFailDialog } from './room/order/vOrderFailDialog';
import { vOrderGameDialog } from './room/order/vOrderGameDialog';
import { vOrderNeedPart } from './room/order/vOrderNeedPart';
import { vOrderPreviewDialog } from './room/order/vOrderPreviewDialog';
import { vOrderSettlementDialog } from './room/order/vOrderSettlementDialog';
import { vOrderWareHousePart } from './room/order/vOrderWareHousePart';
import { vEatingFavoteNode } from './room/vEatingFavoteNode';
import { vFoodShopDialog } from './room/vFoodShopDialog';
import { vFoodShopItem } from './room/vFoodShopItem';
import { vInteractionMainNode } from './room/vInteractionMainNode';
import { vInteractionMostTipDialog } from './room/vInteractionMostTipDialog';
import { vMergeScene } from './room/vMergeScene';
import { vPotionTipDialog } from './room/vPotionTipDialog';
import { vBornScene } from './wardrobe/vBornScene';
import { vHubScene } from './wardrobe/vHubScene';
import { vIllustrateBookCard } from './wardrobe/vIllustrateBookCard';
import { vIllustrateScene } from './wardrobe/vIllustrateScene';
import { vPartDetailDialog } from './wardrobe/vPartDetailDialog';
import { vRoomDialog } from './wardrobe/vRoomDialog';
import { vRoomPart } from './wardrobe/vRoomPart';
import { vStageNormalSettlementScene } from './wardrobe/vStageNormalSettlementScene';
import { vStagePreviewDialog } from './wardrobe/vStagePreviewDialog';
import { vStarLevelItem } from './wardrobe/vStarLevelItem';
import { vSuitPreviewDialog } from './wardrobe/vSuitPreviewDialog';
import { vTakePhotoDialog } from './wardrobe/vTakePhotoDialog';
import { vWishDialog } from './wardrobe/vWishDialog';
import { vWishPoolMianScene } from './wardrobe/vWishPoolMianScene';
import { vWishPoolPart } from './wardrobe/vWishPoolPart';
import { vWishPoolScene } from './wardrobe/vWishPoolScene';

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
  vJumpOtherGameNode,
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
  vDanceContainer,
  vMonsterBloodBar,
  vMonsterCompanion,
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
