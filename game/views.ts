import { vDoubleGotItemDialog } from './economy/view/vDoubleGotItemDialog';
import { vGiftOpenDialog } from './economy/view/vGiftOpenDialog';
import { vGotItemDialog } from './economy/view/vGotItemDialog';
import { vGotPartDialog } from './economy/view/vGotPartDialog';
import { vItemGotEffectDialog } from './economy/view/vItemGotEffectDialog';
import { vRoleLevelUpDialog } from './economy/view/vRoleLevelUpDialog';
import { vRoleLevelUpRewardItem } from './economy/view/vRoleLevelUpRewardItem';
import { vNativeBanner } from './platform/vNativeBanner';
import { vBornScene } from './wardrobe/vBornScene';
import { vHubScene } from './wardrobe/vHubScene';
import { vMergeScene } from './wardrobe/vMergeScene';
import { vPartDetailDialog } from './wardrobe/vPartDetailDialog';
import { vRoomDialog } from './wardrobe/vRoomDialog';
import { vRoomPart } from './wardrobe/vRoomPart';
import { vStageNormalSettlementScene } from './wardrobe/vStageNormalSettlementScene';
import { vStagePreviewDialog } from './wardrobe/vStagePreviewDialog';
import { vStarLevelItem } from './wardrobe/vStarLevelItem';
import { vTakePhotoDialog } from './wardrobe/vTakePhotoDialog';
import { vWishDialog } from './wardrobe/vWishDialog';
import { vWishPoolMianScene } from './wardrobe/vWishPoolMianScene';
import { vWishPoolPart } from './wardrobe/vWishPoolPart';
import { vWishPoolScene } from './wardrobe/vWishPoolScene';

/** Every scene, dialog and node view of the features. Put yours in: it is opened by its class's name. */
export const views = {
  vDoubleGotItemDialog,
  vGiftOpenDialog,
  vGotItemDialog,
  vGotPartDialog,
  vItemGotEffectDialog,
  vRoleLevelUpDialog,
  vRoleLevelUpRewardItem,
  vNativeBanner,
  vBornScene,
  vHubScene,
  vMergeScene,
  vPartDetailDialog,
  vRoomDialog,
  vRoomPart,
  vStageNormalSettlementScene,
  vStagePreviewDialog,
  vStarLevelItem,
  vTakePhotoDialog,
  vWishDialog,
  vWishPoolMianScene,
  vWishPoolPart,
  vWishPoolScene,
};
