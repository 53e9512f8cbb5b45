import { mgrCfg } from '../script/qzframework/cfg/mgrCfg';
import type { Manager } from '../script/qzframework/manager';
import { mgrLoader } from '../script/qzframework/mgrLoader';
import { mgrRecord } from '../script/qzframework/mgrRecord';
import { mgrSound } from '../script/qzframework/mgrSound';
import { mgrDebug } from '../script/qzframework/view/mgrDebug';
import { mgrDirector } from '../script/qzframework/view/mgrDirector';
import { mgrGuide } from '../script/qzframework/view/mgrGuide';
import { mgrTip } from '../script/qzframework/view/mgrTip';
import { mgrBubbleGame } from './bubble/mgrBubbleGame';
import { mgrDance } from './dance/mgrDance';
import { mgrAchievement } from './economy/mgrAchievement';
import { mgrOfflineReward } from './economy/mgrOfflineReward';
import { mgrPlayer } from './economy/mgrPlayer';
import { mgrRole } from './economy/mgrRole';
import { mgrShop } from './economy/mgrShop';
import { mgrSign } from './economy/mgrSign';
import { mgrTask } from './economy/mgrTask';
import { mgrLearn } from './learn/mgrLearn';
import { mgrDanceEditor } from './merge/mgrDanceEditor';
import { mgrMerge } from './merge/mgrMerge';
import { mgrAd } from './platform/mgrAd';
import { mgrAdNative } from './platform/mgrAdNative';
import { mgrBannerInt } from './platform/mgrBannerInt';
import { mgrChannel } from './platform/mgrChannel';
import { mgrCop } from './platform/mgrCop';
import { mgrNative } from './platform/mgrNative';
import { mgrNativeAdSdk } from './platform/mgrNativeAdSdk';
import { mgrReview } from './platform/mgrReview';
import { mgrSdk } from './platform/mgrSdk';
import { mgrOfflineArena } from './rank/mgrOfflineArena';
import { mgrOfflineDanceRank } from './rank/mgrOfflineDanceRank';
import { mgrOfflineLevelRank } from './rank/mgrOfflineLevelRank';
import { mgrOfflineNearbyRank } from './rank/mgrOfflineNearbyRank';
import { mgrOfflinePartRank } from './rank/mgrOfflinePartRank';
import { mgrOfflinePvp } from './rank/mgrOfflinePvp';
import { mgrEating } from './room/mgrEating';
import { mgrWork } from './room/mgrWork';
import { mgrPart } from './wardrobe/mgrPart';
import { mgrStage } from './wardrobe/mgrStage';
import { mgrWishPool } from './wardrobe/mgrWishPool';

/**
 * All managers, in the order in which they are initialised and loaded. Keep the order when you put one in:
 * mgrNative mgrRecord mgrSound mgrCfg mgrPlayer mgrDirector mgrSdk mgrTip mgrDebug mgrAd mgrCop mgrStage
 * mgrOfflineArena mgrOfflinePartRank mgrOfflinePvp mgrOfflineLevelRank mgrPart mgrWishPool mgrSign mgrAchievement
 * mgrTask mgrGuide mgrShop mgrLoader mgrChannel mgrReview mgrAdNative mgrNativeAdSdk mgrOfflineNearbyRank
 * mgrOfflineReward mgrDance mgrLearn mgrWork mgrEating mgrRole mgrMerge mgrDanceEditor mgrBubbleGame
 * mgrOfflineDanceRank mgrBannerInt
 */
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
