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
import { vPartDetailDialog } from './wardrobe/vPartDetailDialog';
import { vStarLevelItem } from './wardrobe/vStarLevelItem';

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
  vPartDetailDialog,
  vStarLevelItem,
};
