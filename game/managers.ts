import { mgrCfg } from '../script/qzframework/cfg/mgrCfg';
import type { Manager } from '../script/qzframework/manager';
import { mgrLoader } from '../script/qzframework/mgrLoader';
import { mgrRecord } from '../script/qzframework/mgrRecord';
import { mgrSound } from '../script/qzframework/mgrSound';
import { mgrDirector } from '../script/qzframework/view/mgrDirector';
import { mgrGuide } from '../script/qzframework/view/mgrGuide';
import { mgrTip } from '../script/qzframework/view/mgrTip';

/**
 * All managers, in the order in which they are initialised and loaded. Keep the order when you put one in:
 * mgrNative mgrRecord mgrSound mgrCfg mgrPlayer mgrDirector mgrSdk mgrTip mgrDebug mgrAd mgrCop mgrStage
 * mgrOfflineArena mgrOfflinePartRank mgrOfflinePvp mgrOfflineLevelRank mgrPart mgrWishPool mgrSign mgrAchievement
 * mgrTask mgrGuide mgrShop mgrLoader mgrChannel mgrReview mgrAdNative mgrNativeAdSdk mgrOfflineNearbyRank
 * mgrOfflineReward mgrDance mgrLearn mgrWork mgrEating mgrRole mgrMerge mgrDanceEditor mgrBubbleGame
 * mgrOfflineDanceRank mgrBannerInt
 */
export const managers = {
  mgrRecord,
  mgrSound,
  mgrCfg,
  mgrDirector,
  mgrTip,
  mgrGuide,
  mgrLoader,
} satisfies Record<string, typeof Manager>;
