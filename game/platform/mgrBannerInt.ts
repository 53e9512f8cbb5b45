/*
 * Keeps a sorted stack of the open views that have a say about the banner and shows or closes one
 * native banner to suit the top entry. Messages about opened views add entries and may trigger an
 * interstitial; a closed dialog or a scene change removes one. Each decision reads the view's
 * config row and draws its chances again, so the same view can get another answer later. The
 * current event id, the node and the opening time are shared by showing and closing, and a new
 * banner first closes the old one.
 */
import type { Node2D } from '../../engine/2d';
import { Layout, Manager, mgrCfg, sortArrayByField, time } from '../../script/qzframework';
import { mgrDirector, newView } from '../../script/qzframework/view';
import { mgrAd } from './mgrAd';
import { mgrAdNative } from './mgrAdNative';
import { mgrCop } from './mgrCop';
import { isRecent } from './recent';

/** Leaves the banner as it is; the view doesn't count. */
export const VIEW_BANNER_STATUS_NOTHING = 0;
export const VIEW_BANNER_STATUS_OPEN = 1;
export const VIEW_BANNER_STATUS_CLOSE = 2;

/** Above ordinary dialogs, whose z-orders count up from 1. */
const BANNER_ZORDER = 100000;
/**
 * The entry of a scene is found by this value when a scene change starts.
 */
const SCENE_ZINDEX = -1;

interface NativeBanner extends Node2D {
  show(adEventId: string, targetViewName: string): void;
  refreshBanner(): void;
}

interface StackedView {
  sceneFlag: number;
  viewName: string;
  customUuid: number;
  /** The dialog's z-order, -1 for a scene. */
  zIndex: number;
}

/** Context of a view that opens; `bDisableInt` keeps its interstitial away. */
type OpenedView = Partial<StackedView> & { bDisableInt?: boolean };

/**
 * The ids carry the decision: bannerEventId is set only together with the open status, and
 * intEventId only if the event passed its check. That is why adaptBanner and onViewOpen can test
 * the ids alone.
 */
interface ViewAdInfo {
  bannerStatus: number;
  bannerEventId?: string;
  sceneFlag: number;
  intEventId?: string;
}

/** The name after the last dot. */
const plainName = (viewName = '') => viewName.replace(/^.+\./, '');

/**
 * Decides by the view on top whether a banner shows at the foot of the screen, and starts a view's interstitial
 * when it opens. Follows the director's messages; nobody calls it.
 */
export class mgrBannerInt extends Manager {
  /**
   * The last entry is the view on top. Views whose status is "nothing" are not added, so the view
   * below them keeps deciding.
   */
  static bannerViewNameStack: StackedView[] = [];
  static currShowingBannerEventId: string | null = null;
  static nativeBanner: NativeBanner | null = null;
  /**
   * In the unit of time(), seconds; showBanner measures the gap between two banners from it.
   */
  static lastOpenBannerTime = 0;
  /** When the player closed a view's banner. */
  static userClosedNativeBannerTimeViewNameDict = new Map<string, number>();

  static override onLoad(): void {
    super.onLoad();
    mgrBannerInt.bannerViewNameStack = [];
    mgrBannerInt.currShowingBannerEventId = null;
    mgrBannerInt.nativeBanner = null;
    mgrBannerInt.lastOpenBannerTime = 0;
    mgrBannerInt.registerListeners({
      MSG_DIALOG_OPEN: mgrBannerInt.onViewOpen,
      MSG_WARP_SCENE_COMPLETED: mgrBannerInt.onViewOpen,
      MSG_DIALOG_CLOSE: mgrBannerInt.onMsgDialogClose,
      MSG_WARP_SCENE_START: mgrBannerInt.onMsgWarpSceneStart,
      MSG_USER_CLOSE_NATIVE_BANNER: mgrBannerInt.onMsgUserCloseNativeBanner,
      MSG_NATIVE_DATA_REFRESH: mgrBannerInt.onMsgNativeDataRefresh,
    });
  }

  /** Each call draws the chances of the view's adverts anew. */
  static getAdInfoByViewName(viewName: string): ViewAdInfo {
    // A missing name leaves the banner alone, whereas a named view without a config row closes it.
    if (!viewName) return { bannerStatus: VIEW_BANNER_STATUS_NOTHING, sceneFlag: 0 };
    const row = mgrCfg.get_from_ad_banner_int_ui_db(viewName);
    if (!row) return { bannerStatus: VIEW_BANNER_STATUS_CLOSE, sceneFlag: 0 };
    const canRun = (adEventId: string) => adEventId !== '' && mgrAd.preCheckCanTriggerAdEvent(adEventId);
    const info: ViewAdInfo = { bannerStatus: VIEW_BANNER_STATUS_CLOSE, sceneFlag: 0 };
    // The flag wins over a banner event in the same row. The interstitial is checked below in
    // either case.
    if (row.bBannerDoNothing) info.bannerStatus = VIEW_BANNER_STATUS_NOTHING;
    else if (canRun(row.bannerEventId) && !mgrBannerInt.isUserClosedNativeBanner(viewName)) {
      info.bannerStatus = VIEW_BANNER_STATUS_OPEN;
      info.bannerEventId = row.bannerEventId;
    }
    if (canRun(row.intEventId)) info.intEventId = row.intEventId;
    return info;
  }

  static isUserClosedNativeBanner(viewName: string): boolean {
    const closedTime = mgrBannerInt.userClosedNativeBannerTimeViewNameDict.get(viewName) ?? 0;
    return isRecent(closedTime, mgrCop.getNumberValue('close_native_banner_cd'));
  }

  /**
   * This tells what a new draw would give, not what is on screen, and may differ from what
   * adaptBanner decided a moment ago.
   */
  static isBannerView(viewName: string): boolean {
    return mgrBannerInt.getAdInfoByViewName(viewName).bannerStatus === VIEW_BANNER_STATUS_OPEN;
  }

  // ---- which view is on top?

  static onViewOpen(view: OpenedView): void {
    const viewName = plainName(view?.viewName);
    if (!viewName) return;
    const info = mgrBannerInt.getAdInfoByViewName(viewName);
    if (info.bannerStatus !== VIEW_BANNER_STATUS_NOTHING) {
      const { sceneFlag = info.sceneFlag, customUuid = 0, zIndex = 0 } = view;
      const stack = [...mgrBannerInt.bannerViewNameStack, { sceneFlag, viewName, customUuid, zIndex }];
      // With equal scene flags the z-order decides, then the uuid. A scene at -1 therefore lies
      // below a dialog at 3, even if the message of the scene comes later.
      mgrBannerInt.bannerViewNameStack = sortArrayByField(stack, ['-sceneFlag', 'zIndex', 'customUuid']);
    }
    if (info.intEventId && !view.bDisableInt) {
      mgrAd.triggerAdEvent(info.intEventId, null, true);
      // The early return skips adaptBanner, which could otherwise bring the banner back at once
      // under the interstitial.
      if (mgrCop.getNumberValue('b_int_banner_mute') === 1) {
        mgrBannerInt.closeBannerOnce();
        return;
      }
    }
    mgrBannerInt.adaptBanner();
  }

  private static onMsgDialogClose(e: { viewName?: string; zIndex?: number }): void {
    if (!e.zIndex) return;
    const isRemoved = mgrBannerInt.removeView((view) => view.zIndex === e.zIndex);
    // A dialog that was raised since it opened has another z-order now.
    if (!isRemoved) mgrBannerInt.removeView((view) => view.viewName === e.viewName);
  }

  /**
   * Only the entry of the scene goes here; dialogs on the stack stay until their own close
   * message. The next scene is added by MSG_WARP_SCENE_COMPLETED.
   */
  private static onMsgWarpSceneStart(): void {
    mgrBannerInt.removeView((view) => view.zIndex === SCENE_ZINDEX);
  }

  /** Takes the topmost such view off the stack. The banner changes only when it was the top. */
  private static removeView(isIt: (view: StackedView) => boolean): boolean {
    const stack = mgrBannerInt.bannerViewNameStack;
    const index = stack.findLastIndex(isIt);
    if (index < 0) return false;
    // Has to be read before the splice shortens the stack: of 3 entries, index 2 is the top, but
    // afterwards the length is 2.
    const wasTop = index === stack.length - 1;
    stack.splice(index, 1);
    if (wasTop) mgrBannerInt.adaptBanner();
    return true;
  }

  // ---- the banner

  static adaptBanner(): void {
    const top = mgrBannerInt.bannerViewNameStack.at(-1);
    if (!top) {
      mgrBannerInt.closeBanner();
      return;
    }
    const { bannerStatus, bannerEventId } = mgrBannerInt.getAdInfoByViewName(top.viewName);
    // The status "nothing" meets neither branch, so whatever is showing stays.
    if (bannerEventId) mgrBannerInt.showBanner(bannerEventId, top.viewName);
    else if (bannerStatus === VIEW_BANNER_STATUS_CLOSE) mgrBannerInt.closeBanner();
  }

  static readaptViewBanner(): void {
    mgrBannerInt.adaptBanner();
  }

  static showBanner(bannerEventId: string, targetViewName: string): void {
    // Inside the gap the call ends before closeBanner, so a banner that is already up stays, and
    // the time of the last opening isn't moved.
    if (isRecent(mgrBannerInt.lastOpenBannerTime, mgrCop.getNumberValue('banner_open_gap'))) return;
    mgrBannerInt.closeBanner();
    // The id and the node are set before show runs, so that a refresh message sent meanwhile
    // already finds this banner.
    mgrBannerInt.currShowingBannerEventId = bannerEventId;
    const banner: NativeBanner = newView('vNativeBanner');
    mgrBannerInt.nativeBanner = banner;
    banner.zOrder = BANNER_ZORDER;
    mgrDirector.get2DDialogLayer().addChild(banner);
    Layout.widget(mgrDirector.width / 2, mgrDirector.height, banner, { x: 0.5, y: 1 });
    banner.show(bannerEventId, targetViewName);
    mgrBannerInt.lastOpenBannerTime = time();
  }

  /**
   * Can be called without a banner, and then changes nothing. A close by the player is passed on
   * as the manual close of the advert.
   */
  static closeBanner(bUserClosed = false): void {
    const { currShowingBannerEventId, nativeBanner } = mgrBannerInt;
    if (currShowingBannerEventId) {
      mgrAd.closeAdvByType('banner');
      mgrAdNative.onNativeAdViewClenup(currShowingBannerEventId, true, bUserClosed);
    }
    // The fields are cleared before the node is destroyed, so code that runs on its destruction
    // finds no current banner.
    mgrBannerInt.currShowingBannerEventId = null;
    mgrBannerInt.nativeBanner = null;
    nativeBanner?.destroy();
  }

  static closeBannerOnce(): void {
    mgrBannerInt.closeBanner();
  }

  /**
   * Forgets the open views as well, so adaptBanner finds no top until another view opens.
   */
  static cleanBanner(): void {
    mgrBannerInt.closeBanner();
    mgrBannerInt.bannerViewNameStack = [];
  }

  private static onMsgUserCloseNativeBanner(e: { viewName?: string }): void {
    if (!e.viewName) return;
    // The key has to be the plain view name, as getAdInfoByViewName looks it up. The pause holds
    // for this view alone; others may still show a banner.
    mgrBannerInt.userClosedNativeBannerTimeViewNameDict.set(e.viewName, time());
    mgrBannerInt.closeBanner(true);
  }

  private static onMsgNativeDataRefresh(e: { advId: string }): void {
    const { currShowingBannerEventId, nativeBanner } = mgrBannerInt;
    if (!currShowingBannerEventId || !nativeBanner || nativeBanner.destroyed) return;
    // The message carries only an advert id, so the current event is translated to its own advert
    // id before the two are compared.
    if (mgrCfg.get_from_ad_event_db(currShowingBannerEventId, 'advId') === e.advId)
      nativeBanner.refreshBanner();
  }
}
