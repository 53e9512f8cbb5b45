import type { Node2D } from '../../engine/2d';
import { Script } from '../../engine/core/script';
import { Const, Manager, mgrCfg, registerTouchHander, Timer } from '../../script/qzframework';
import { mgrDirector } from '../../script/qzframework/view';
import { mgrAd } from './mgrAd';
import { mgrNativeAdSdk, type NativeData, type NativeUserData } from './mgrNativeAdSdk';

/** Values of the event table's column `nativeType`. */
export const NATIVE_AD_TYPE = { banner: 1, insert: 2, embed: 3 } as const;

const INSERT_DIALOG = 'vNativeDialogBig';
const CLEANUP_DELAY = 0.3;

/** Where a view shows an advert: nothing to draw hides it. */
type Refresh = (data?: NativeData) => void;

interface Slot {
  fun?: Refresh;
  node?: Node2D;
  userData?: NativeUserData;
}

/** Closes the advert of a node that goes away. */
class AdNodeCleaner extends Script<Node2D> {
  adEventId = '';

  override onDestroy(): void {
    Timer.callLater(CLEANUP_DELAY, () => mgrAdNative.onNativeAdViewClenup(this.adEventId));
  }
}

/** The view that asked for the interstitial is still on top. One that comes late would lie over what she does by now. */
function isAwaited(adEventId: string): boolean {
  const view = mgrDirector.getTopView();
  const asked = mgrCfg.get_from_ad_banner_int_ui_db(view?.name ?? '', 'intEventId');
  return asked === adEventId && !view!.isBusy() && !mgrDirector.__loadingSceneName;
}

const getAdvId = (adEventId?: string) => mgrCfg.get_from_ad_event_db(adEventId ?? '', 'advId');

/** Brings native adverts to the places in views that show them, and the player's taps back to the platform. */
export class mgrAdNative extends Manager {
  static nativeBannerRefreshFun = new Map<string, Slot>();

  static override onLoad(): void {
    super.onLoad();
    mgrAdNative.registerListeners({
      MSG_NATIVE_AD_SDK_NATIVE_DATA_REFRESH: mgrAdNative.onMsgNativeDataRefresh,
    });
  }

  static getNativeDataByAdEventId(adEventId: string): NativeData | undefined {
    const advId = getAdvId(adEventId);
    return advId ? mgrNativeAdSdk.getNativeDataByNativeType(advId) : undefined;
  }

  /** Binds a node to an event: the node shows its adverts through `fun` and takes the taps. */
  static registerNativeBannerRefreshFun(adEventId: string, fun: Refresh, node: Node2D): void {
    const advId = getAdvId(adEventId);
    if (!advId) return;
    const { nativeBannerRefreshFun: slots } = mgrAdNative;
    slots.set(adEventId, { fun, node, userData: slots.get(adEventId)?.userData });
    registerTouchHander(node, (touch) => {
      if (touch.isClick && slots.get(adEventId)?.userData) mgrAdNative.clickNative(adEventId);
    });
    node.addScript(AdNodeCleaner, { adEventId });
    mgrAd.triggerAdEvent(adEventId);
    const refresh = { advId, userData: { adEventId } };
    mgrAdNative.sendMsg('MSG_NATIVE_AD_SDK_NATIVE_DATA_REFRESH', refresh);
  }

  static clickNative(adEventId: string): void {
    const userData = mgrAdNative.nativeBannerRefreshFun.get(adEventId)?.userData ?? {};
    mgrNativeAdSdk.onClickNativeAd(getAdvId(adEventId)!, userData, adEventId);
  }

  static refreshNativeBanner(adEventId: string): void {
    const slot = mgrAdNative.nativeBannerRefreshFun.get(adEventId);
    if (!slot) {
      console.warn('[warn] mgrAdNative.refreshNativeBanner no slot', adEventId);
      return;
    }
    if (!slot.node || slot.node.destroyed) return;
    try {
      slot.fun?.(mgrAdNative.getNativeDataByAdEventId(adEventId));
    } catch (error) {
      console.warn('[warn] mgrAdNative.refreshNativeBanner', adEventId, error);
    }
  }

  /** Closes the event's advert, if there is one. */
  static onNativeAdViewClenup(adEventId: string | null, bCleanCache = true, bManualClose = false): void {
    if (!adEventId || !mgrAdNative.getNativeDataByAdEventId(adEventId)) return;
    const advId = getAdvId(adEventId)!;
    if (bCleanCache) mgrNativeAdSdk.cleanNativeDataByNativeType(advId);
    const userData = mgrAdNative.nativeBannerRefreshFun.get(adEventId)?.userData ?? {};
    mgrNativeAdSdk.onCloseNativeAd(advId, userData, adEventId, bManualClose);
  }

  /** Asks for the next advert after a click; an interstitial has none. */
  static __invokeRefreshData({ adEventId }: NativeUserData): void {
    const nativeType = mgrCfg.get_from_ad_event_db(adEventId ?? '', 'nativeType');
    if (nativeType === NATIVE_AD_TYPE.banner || nativeType === NATIVE_AD_TYPE.embed) {
      mgrAdNative.__invokeClientRefresh(adEventId!, true);
    }
  }

  static __invokeClientRefresh(adEventId: string, bForce: boolean): void {
    mgrAd.triggerAdEvent(adEventId, null, bForce);
  }

  private static onMsgNativeDataRefresh(e: { advId: string; userData: NativeUserData }): void {
    const { advId, userData } = e;
    const adEventId = userData.adEventId ?? '';
    const slots = mgrAdNative.nativeBannerRefreshFun;
    slots.set(adEventId, { ...slots.get(adEventId), userData });
    mgrAdNative.__tryRefreshLogic(advId);
    const isInsert = mgrCfg.get_from_ad_event_db(adEventId, 'nativeType') === NATIVE_AD_TYPE.insert;
    const hasPicture = Boolean(mgrAdNative.getNativeDataByAdEventId(adEventId)?.url);
    if (isInsert && hasPicture && !Const.require.requireModule(INSERT_DIALOG).instance) {
      if (isAwaited(adEventId)) mgrDirector.openDialog(INSERT_DIALOG, { adEventId, userData });
      else mgrAdNative.onNativeAdViewClenup(adEventId);
    }
    mgrAdNative.sendMsg('MSG_NATIVE_DATA_REFRESH', { advId });
  }

  private static __tryRefreshLogic(advId: string): void {
    for (const adEventId of mgrAdNative.nativeBannerRefreshFun.keys()) {
      if (advId && getAdvId(adEventId) === advId) mgrAdNative.refreshNativeBanner(adEventId);
    }
  }
}
