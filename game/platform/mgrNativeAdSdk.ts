/*
 * Keeps one native advert per advId and turns the platform's replies about such adverts into
 * messages for the views. An open reply fills or empties the slot of its advId and announces a
 * refresh. A successful click reply announces the click, has mgrAdNative refresh its data, empties
 * the slot and closes the advert. Requests carry the caller's user data as JSON text, and both
 * reply handlers parse it before they touch the cache.
 */
import { getType, Manager } from '../../script/qzframework';
import { mgrAdNative } from './mgrAdNative';
import { mgrSdk } from './mgrSdk';
import { isSuccessful } from './sdkReplies';

const TITLE_LENGTH = 6;
const DESC_LENGTH = 24;

/** An advert that the game draws itself. */
export interface NativeData {
  title: string;
  desc: string;
  /** Address of the picture. */
  url: string;
  /** Text of the button. */
  targetTitle: string;
}

export interface NativeReply {
  code: unknown;
  advId?: string;
  userData: string;
  nativeData?: NativeData;
}

export type NativeUserData = Record<string, unknown> & { adEventId?: string };

/** What the request sent along. A reply without it belongs to nobody, and its error ends the handling. */
function readUserData(reply: NativeReply): NativeUserData {
  // The text "null" counts as an empty object, while malformed text makes JSON.parse throw before
  // the handler has changed the cache.
  const userData: unknown = JSON.parse(reply.userData) ?? {};
  if (getType(userData) !== 'object') throw new Error('mgrNativeAdSdk: user data is no object');
  return userData as NativeUserData;
}

/** Keeps the latest native advert of each kind, which all events of the kind share, and reports clicks and closes. */
export class mgrNativeAdSdk extends Manager {
  static cacheNativeDatas: Record<string, NativeData | undefined> = {};

  static override onLoad(): void {
    super.onLoad();
    mgrNativeAdSdk.registerListeners({
      MSG_SDK_OPEN_NATIVE_ADV_RESULT: mgrNativeAdSdk.onMsgOpenNativeAdvResult,
      MSG_SDK_CLICK_NATIVE_ADV_RESULT: mgrNativeAdSdk.onMsgClickNativeAdvResult,
    });
  }

  static getNativeDataByNativeType(advId: string): NativeData | undefined {
    return mgrNativeAdSdk.cacheNativeDatas[advId];
  }

  static cleanNativeDataByNativeType(advId: string): void {
    console.log('mgrNativeAdSdk.cleanNativeDataByNativeType', advId);
    // Empties the slot silently: unlike setNativeData, no refresh message goes out.
    mgrNativeAdSdk.cacheNativeDatas[advId] = undefined;
  }

  static onClickNativeAd(advId: string, userData: object, tag: string): void {
    // A click needs a cached advert; closing, below, is passed on whether or not one is cached.
    if (mgrNativeAdSdk.cacheNativeDatas[advId]) {
      mgrSdk.clickNativeAdv(advId, JSON.stringify(userData), tag);
    } else console.warn('[warn] mgrNativeAdSdk.onClickNativeAd no data', advId);
  }

  static onCloseNativeAd(advId: string, userData: object, _tag?: string, bManualClose = false): void {
    mgrSdk.closeNativeAdv(advId, JSON.stringify(userData), bManualClose);
  }

  private static onMsgOpenNativeAdvResult(reply: NativeReply): void {
    const userData = readUserData(reply);
    // A failed request also empties the slot, so an older advert of that id is gone and listeners
    // hear of it.
    if (isSuccessful(reply)) mgrNativeAdSdk._onReceiveNativeData(reply, userData);
    else mgrNativeAdSdk.setNativeData(reply.advId!, undefined, userData);
  }

  private static _onReceiveNativeData({ advId, nativeData }: NativeReply, userData: NativeUserData): void {
    // A successful reply without an id or advert data changes nothing: what was cached stays and
    // no refresh is sent.
    if (!advId || !nativeData) return;
    // The reply's object is shortened in place and is the one that gets cached. A title of 9
    // characters keeps its first 6.
    nativeData.title = nativeData.title.slice(0, TITLE_LENGTH);
    nativeData.desc = nativeData.desc.slice(0, DESC_LENGTH);
    mgrNativeAdSdk.setNativeData(advId, nativeData, userData);
  }

  private static setNativeData(advId: string, data: NativeData | undefined, userData: NativeUserData): void {
    // Stored before the message, so a listener that asks for the advert gets the new state.
    mgrNativeAdSdk.cacheNativeDatas[advId] = data;
    mgrNativeAdSdk.sendMsg('MSG_NATIVE_AD_SDK_NATIVE_DATA_REFRESH', { advId, userData });
  }

  /** The advert has been looked at: it goes, and the next one is asked for. */
  private static onMsgClickNativeAdvResult(reply: NativeReply): void {
    const userData = readUserData(reply);
    if (!isSuccessful(reply)) {
      console.warn('[warn] mgrNativeAdSdk: the click did not work', reply);
      return;
    }
    const advId = reply.advId!;
    // Sent while the slot still holds the advert; it is emptied two steps further down.
    mgrNativeAdSdk.sendMsg('MSG_NATIVE_AD_SDK_CLICK_SUCCESS', { advId, userData });
    mgrAdNative.__invokeRefreshData(userData);
    mgrNativeAdSdk.setNativeData(advId, undefined, userData);
    // bManualClose is left out here, so the platform gets closeType 0.
    mgrNativeAdSdk.onCloseNativeAd(advId, userData, userData.adEventId);
  }
}
