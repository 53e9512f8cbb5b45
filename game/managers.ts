import { type Manager, mgrCfg, mgrLoader, mgrRecord, mgrSound } from '../script/qzframework';
import { mgrDebug, mgrDirector, mgrGuide, mgrTip } from '../script/qzframework/view';
import { mgrBubbleGame } from './bubble/mgrBubbleGame';
import { mgrDance } from './dance/mgrDance';
import { mgrDanceEditor } from './dance_actions/mgrDanceEditor';
import { mgrMerge } from './dance_actions/mgrMerge';
import { mgrAchievement } from './economy/mgrAchievement';
import { mgrOfflineReward } from './economy/mgrOfflineReward';
import { mgrPlayer } from './economy/mgrPlayer';
import { mgrRole } from './economy/mgrRole';
import { mgrShop } from './economy/mgrShop';
import { mgrSign } from './economy/mgrSign';
import { mgrTask } from './economy/mgrTask';
import { mgrAd } from './platform/mgrAd';
import { mgrAdNative } from './platform/mgrAdNative';
import { mgrBannerInt } from './platform/mgrBannerInt';
import { mgrChannel } from './platform/mgrChannel';
import { mgrCop } from './platform/mgrCop';
import { mgrNative } from './platform/mgrNative';
import { mgrNativeAdSdk } from './platform/mgrNativeAdSdk';
import { mgrReview } from './platform/mgrReview';
import { mgrSdk } from './platform/mgrSdk';
import { mgrLearn } from './quiz/mgrLearn';
import { mgrOfflineArena } from './rankings/mgrOfflineArena';
import { mgrOfflineDanceRank } from './rankings/mgrOfflineDanceRank';
import { mgrOfflineLevelRank } from './rankings/mgrOfflineLevelRank';
import { mgrOfflineNearbyRank } from './rankings/mgrOfflineNearbyRank';
import { mgrOfflinePartRank } from './rankings/mgrOfflinePartRank';
import { mgrOfflinePvp } from './rankings/mgrOfflinePvp';
import { mgrEating } from './room/mgrEating';
import { mgrWork } from './room/mgrWork';
import { mgrPart } from './wardrobe/mgrPart';
import { mgrStage } from './wardrobe/mgrStage';
import { mgrWishPool } from './wardrobe/mgrWishPool';

/** All managers, in the order in which they are initialised and loaded. */
export const managers = {
  mgrNative,
  mgrRecord,
  mgrSound,
  mgrCfg,
  mgrPlayer,
  mgrDirector,
  mgrSdk,
  mgrTip,
  mgrDebug,
  mgrAd,
  mgrCop,
  mgrStage,
  mgrOfflineArena,
  mgrOfflinePartRank,
  mgrOfflinePvp,
  mgrOfflineLevelRank,
  mgrPart,
  mgrWishPool,
  mgrSign,
  mgrAchievement,
  mgrTask,
  mgrGuide,
  mgrShop,
  mgrLoader,
  mgrChannel,
  mgrReview,
  mgrAdNative,
  mgrNativeAdSdk,
  mgrOfflineNearbyRank,
  mgrOfflineReward,
  mgrDance,
  mgrLearn,
  mgrWork,
  mgrEating,
  mgrRole,
  mgrMerge,
  mgrDanceEditor,
  mgrBubbleGame,
  mgrOfflineDanceRank,
  mgrBannerInt,
} satisfies Record<string, typeof Manager>;
