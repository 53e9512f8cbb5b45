/*
 * Holds the table that says, for each button of the hub, where a tap leads, when the button is
 * there and what its badge counts. The entries keep no state: they are functions that ask the
 * managers each time they are called, so a button follows a change at the next query. Most taps
 * only open a dialog or a scene, and some also tell the tutorial or the statistics.
 */
import { host } from '../../../engine/core/host';
import { Const, Tools } from '../../../script/qzframework';
import { mgrDirector } from '../../../script/qzframework/view';
import { mgrBubbleGame } from '../../bubble/mgrBubbleGame';
import { mgrPlayer } from '../../economy/mgrPlayer';
import { mgrRole } from '../../economy/mgrRole';
import { mgrSign, SignState } from '../../economy/mgrSign';
import { mgrTask } from '../../economy/mgrTask';
import { mgrAd } from '../../platform/mgrAd';
import { mgrChannel } from '../../platform/mgrChannel';
import { mgrCop } from '../../platform/mgrCop';
import { mgrSdk } from '../../platform/mgrSdk';
import { vWebViewDialog } from '../../platform/view/vWebViewDialog';
import { mgrOfflinePvp } from '../../rankings/mgrOfflinePvp';
import { ERankSceneTag } from '../../rankings/rankSceneTag';
import { mgrWork } from '../../room/mgrWork';
import { mgrPart } from '../../wardrobe/mgrPart';
import { mgrStage } from '../../wardrobe/mgrStage';
import { mgrWishPool } from '../../wardrobe/mgrWishPool';

/**
 * Only `open` is required. Several buttons may share a turn and then belong to the same step:
 * `buttonDanceSaved` and `buttonChallenge` both have 0.
 */
export interface HubButton {
  /** Where a tap leads. */
  open(): void;
  /** Whether it is there, asked every second; without this it always is. */
  isShown?(): boolean;
  /** What its red dot counts. */
  countBadge?(): number;
  /** How far the dot stands in from the upper right corner; 10 without this. */
  badgeInset?: number;
  /** Its turn, from 0 on, when the buttons pop up one after another; without this it is there from the start. */
  turn?: number;
}

const STATIS_JAR = 700;
const STATIS_ROOM = 6000;

/**
 * The tutorial knows a tap by this text, so an id changed here has to be changed in its steps as
 * well.
 */
const tellGuide = (id: string) => Tools.sendMsg('MSG_GUIDE_EVENT', { id });

/** How to find the game again, which is different in each channel. */
function openFindMe(): void {
  // The first channel that fits wins, and in any other nothing opens. `isShown` of the button asks
  // `canShowFindMe` instead of these three.
  if (mgrChannel.isChannelWeixin()) mgrDirector.openDialog('vFindMeDialogWeixin');
  else if (mgrChannel.isChannelHeadline()) mgrDirector.openDialog('vFindMeDialogToutiao');
  else if (mgrChannel.isChannelPlatformDouyin()) mgrDirector.openDialog('vFindMeDialogDouyin');
}

/** The notice's address, from the switch server: only of a page that nobody can have changed on its way. */
function noticeUrl(): string {
  const url = mgrSdk.getCopByKey('url_nortice');
  // Anything that does not begin with exactly this text, a plain http address included, becomes
  // empty, and an empty address hides the notice button.
  return url.startsWith('https://') ? url : '';
}

/** The hub's buttons by their names in its scene file, there with "CC_" before them. */
export const HUB_BUTTONS: Readonly<Record<string, HubButton>> = {
  buttonLevel: { open: () => mgrDirector.openDialog('vSettingDialog') },
  buttonBottle: {
    // Opens nothing: the tap settles the output she has gathered and then counts the event.
    open: () => {
      mgrRole.setttlementOutput();
      mgrSdk.statisCommonEvent(STATIS_JAR);
    },
  },

  // ---- top row
  buttonShop: { open: () => mgrDirector.openDialog('vShopDialog', undefined, true), turn: 4 },
  buttonRank: {
    open: () => mgrDirector.warpSceneWidthEffect('vRankScene', { tag: ERankSceneTag.level }),
    turn: 5,
  },
  buttonSign: {
    open: () => mgrDirector.openDialog('vSignDialog'),
    // Stays during the pause between two gifts and goes only when the state is `signed`, after the
    // day's last one.
    isShown: () => mgrSign.getState() !== SignState.signed,
    countBadge: () => mgrSign.getBadgeCout(),
    badgeInset: 15,
    turn: 5,
  },
  buttonWishPool: {
    open: () => mgrDirector.open2DScene('vWishPoolMianScene'),
    countBadge: () => mgrWishPool.getBadegCount(),
    badgeInset: 15,
    turn: 4,
  },

  // ---- right column
  buttonNotice: {
    open: () => {
      // The address is read again at the tap, so it is the current switch that counts and not the
      // one from when the button appeared.
      if (host.native) vWebViewDialog.openWebView(noticeUrl());
    },
    isShown: () => noticeUrl() !== '',
  },
  buttonRewardMoreGame: {
    open: () => mgrDirector.openDialog('vRewardMoreGame'),
    isShown: () => mgrChannel.canGameInterPushRewardMoreGame(),
  },
  buttonShortCut: {
    open: () => mgrSdk.installShortcut(),
    // Needs a channel that supports shortcuts, and goes away for good once the reward has been
    // taken.
    isShown: () => mgrChannel._isSupportInstallShortcut && !mgrChannel.isTakedInstallShortCutReward(),
  },
  buttonAdH5: {
    open: () => mgrAd.triggerAdEvent('ad_h5'),
    // Both have to agree: the channel's flag and the switch, whose value must be exactly 1.
    isShown: () => mgrChannel._isShowUrlAdIcon && mgrCop.getNumberValue('for_ad_h5') === 1,
  },
  buttonFindeMe: { open: openFindMe, isShown: () => mgrChannel.canShowFindMe() },
  buttonMoreGame: {
    // A native host brings its own list of games through the SDK; elsewhere the game's dialog
    // takes its place.
    open: () => {
      if (host.native) mgrSdk.openQZMoreGame();
      else mgrDirector.openDialog('vMoreGameDialog');
    },
    isShown: () => mgrChannel.canGameInterPushMoreGame(),
  },
  buttonShare: {
    open: () => mgrDirector.openDialog('vShareDilaog'),
    // Shown only as long as sharing still earns something: an amount of 0 hides it.
    isShown: () => mgrChannel.getShareRewardAmount() > 0,
  },

  // ---- beside her
  buttonDanceSaved: { open: () => mgrDirector.openDialog('vDanceBagDialog'), turn: 0 },
  buttonStage: {
    open: () => {
      // The preview starts at the stage in use when the button is tapped. The tutorial is told
      // after the dialog has been asked for.
      mgrDirector.openDialog('vStagePreviewDialog', { stageId: mgrStage.getCurrentStageId() });
      tellGuide('vHubScene.clickButtonStage');
    },
    // The badge is the amount itself: 3 energy in hand count as 3.
    countBadge: () => mgrPlayer.getItemAmount(Const.ITEM_ID_ENERGY),
    turn: 1,
  },
  buttonTask: {
    open: () => {
      mgrDirector.openDialog('vTaskDailog');
      tellGuide('vHubScene.clickButtonTask');
    },
    countBadge: () => mgrTask.getBadgeCount(),
    turn: 2,
  },
  buttonSpecialTask: {
    open: () => mgrDirector.openDialog('vSpecialTaskPreviewDialog'),
    // A monster id of 0 means that no special task is waiting.
    isShown: () => mgrWork.getSpecialTaskMonsterId() !== 0,
    turn: 3,
  },
  buttonChallenge: { open: () => mgrDirector.warpSceneWidthEffect('vDanceChallengeScene'), turn: 0 },
  buttonFreeWear: {
    // The same scene as for `buttonInteraction`, but with a part named to begin in and the hub
    // named as the scene to go back to.
    open: () =>
      mgrDirector.warpSceneWidthEffect('vMergeScene', {
        sceneName: 'replacement',
        backSceneName: 'vHubScene',
      }),
    turn: 1,
  },
  buttonDanceEditor: { open: () => mgrDirector.warpSceneWidthEffect('vDanceEditorScene'), turn: 2 },

  // ---- bottom bar
  buttonBubbleGame: {
    open: () => mgrDirector.warpSceneWidthEffect('vBubbleGame'),
    countBadge: () => mgrBubbleGame.getBadgeCount(),
  },
  buttonIllustrateHandbook: {
    // Looks for a suit with a waiting reward at the tap. If there is none, `suitId` is undefined
    // and the scene opens without a chosen suit.
    open: () =>
      mgrDirector.warpSceneWidthEffect('vIllustrateScene', { suitId: mgrPart.findWaitingReward()?.id }),
    countBadge: () => mgrPart.getBadgeCount(),
    badgeInset: 15,
  },
  buttonSynthetise: {
    open: () => {
      mgrDirector.warpSceneWidthEffect('vSynthetiseScene');
      tellGuide('vHubScene.clickButtonSynthetise');
    },
    // Like the stage's badge, this counts what she holds, here the material for synthesis.
    countBadge: () => mgrPlayer.getItemAmount(Const.ITEM_ID_SYNTHETISE_MAT),
  },
  buttonPvp: {
    open: () => mgrDirector.warpSceneWidthEffect('vPvpScene'),
    countBadge: () => mgrOfflinePvp.getBadgeCount(),
    badgeInset: 15,
  },
  buttonInteraction: {
    // Goes without arguments, so the scene begins with its own defaults, and counts the visit for
    // the statistics.
    open: () => {
      mgrDirector.warpSceneWidthEffect('vMergeScene');
      mgrSdk.statisCommonEvent(STATIS_ROOM);
    },
  },
};
