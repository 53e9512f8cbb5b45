/*
 * Drives the advert managers in a small running game and checks what they show and what they ask
 * of the platform. `play` builds a fresh game, feeds it remote switches, replaces the banner view
 * and the director's measures, and catches what goes through `mgrSdk.sendMsgToSdk`. The tests then
 * send the messages of views and of the platform, move the clock with `later` where a wait
 * matters, and compare the banner on show or the caught messages. The spies are put back only
 * once, after the last test, so a test has to call `play` first to get a list of its own.
 */
import { afterAll, expect, test, vi } from 'vitest';
import { Node2D } from '../../engine/2d';
import { Const, Layout } from '../../script/qzframework';
import { mgrDirector, registerViews, require } from '../../script/qzframework/view';
import { mgrPlayer } from '../economy/mgrPlayer';
import { freshGame } from '../testing/freshGame';
import { mgrAd } from './mgrAd';
import { mgrAdNative } from './mgrAdNative';
import { mgrBannerInt } from './mgrBannerInt';
import { mgrCop } from './mgrCop';
import { mgrNativeAdSdk } from './mgrNativeAdSdk';
import { mgrSdk } from './mgrSdk';

afterAll(() => vi.restoreAllMocks());

const SETTINGS = 'vSettingDialog';
const SHOP = 'vShopDialog';

/**
 * Takes the place of the banner view. `show` asks through `mgrAd`, so the checks of the event run
 * before a request goes out.
 */
class Banner extends Node2D {
  shown: string[] = [];
  refreshBanner = vi.fn();
  show(adEventId: string) {
    this.shown.push(adEventId);
    mgrAd.triggerAdEvent(adEventId);
  }
}

function play(switches: Record<string, string>) {
  const game = freshGame([mgrPlayer, mgrSdk, mgrAd, mgrCop, mgrAdNative, mgrNativeAdSdk, mgrBannerInt]);
  mgrCop.onReceiveSdkCop(JSON.stringify(switches));
  // A closing remembered from an earlier test would otherwise hold back a banner in this one.
  mgrBannerInt.userClosedNativeBannerTimeViewNameDict.clear();
  Const.require = require;
  registerViews({ vNativeBanner: Banner });
  vi.spyOn(mgrDirector, 'get2DDialogLayer').mockReturnValue(new Node2D());
  vi.spyOn(mgrDirector, 'width', 'get').mockReturnValue(768);
  vi.spyOn(mgrDirector, 'height', 'get').mockReturnValue(1280);
  vi.spyOn(Layout, 'widget').mockImplementation(() => {});
  const sent: unknown[] = [];
  // Spying anew on a spied method replaces its implementation, so messages land in the list of the
  // latest `play`.
  vi.spyOn(mgrSdk, 'sendMsgToSdk').mockImplementation(({ cmd, data }) => {
    const { advId, tag, closeType } = data as Record<string, unknown>;
    // The last column is the tag of an opened advert, or the close type where there is no tag. It
    // stays undefined when a message has neither, as with '/c/closeAdv' below.
    sent.push([cmd, advId, tag ?? closeType]);
  });
  return {
    ...game,
    // Empties the list while reading it, so a check sees only what was sent since the one before.
    takeSent: () => sent.splice(0),
    // A `zIndex` below 0 stands for a scene, announced when its warp is complete; from 0 up the
    // view is a dialog.
    open: (viewName: string, zIndex: number, more = {}) =>
      game.send(zIndex < 0 ? 'MSG_WARP_SCENE_COMPLETED' : 'MSG_DIALOG_OPEN', { viewName, zIndex, ...more }),
    close: (viewName: string, zIndex: number) => game.send('MSG_DIALOG_CLOSE', { viewName, zIndex }),
    showing: () => mgrBannerInt.currShowingBannerEventId,
  };
}

test('the banner follows the view on top', () => {
  const game = play({ banner_vSettingDialog: '100', banner_vShopDialog: '100' });
  game.open('vHubScene', -1);
  expect(game.showing()).toBeNull();
  game.open(SETTINGS, 1);
  expect(game.showing()).toBe('banner_vSettingDialog');
  game.open(SHOP, 2);
  expect(game.showing()).toBe('banner_vShopDialog');
  game.close(SETTINGS, 1); // beneath the top
  expect(game.showing()).toBe('banner_vShopDialog');
  game.close(SHOP, 2);
  expect(game.showing()).toBeNull();
  game.open('vNativeDialogBig', 3);
  game.close('vNativeDialogBig', 1000000000); // raised since it opened
  game.send('MSG_WARP_SCENE_START');
  // A view left behind could go unnoticed through `showing`, so the stack itself is compared.
  expect(mgrBannerInt.bannerViewNameStack).toEqual([]);
});

test('a banner that the player closes stays away for a while', () => {
  const game = play({ banner_vSettingDialog: '100', close_native_banner_cd: '60' });
  game.open(SETTINGS, 1);
  game.takeSent();
  game.send('MSG_USER_CLOSE_NATIVE_BANNER', { viewName: SETTINGS });
  expect(game.showing()).toBeNull();
  expect(game.takeSent()).toEqual([['/c/closeAdv', '2', undefined]]);
  game.open(SETTINGS, 2);
  expect(game.showing()).toBeNull();
  // One second past the 60 of `close_native_banner_cd`; the opening just before, with no time gone
  // by, was refused.
  game.later(61);
  game.open(SETTINGS, 3);
  expect(game.showing()).toBe('banner_vSettingDialog');
});

test('banners return also when the clock was set back meanwhile', () => {
  const switches = { banner_vSettingDialog: '100', banner_vShopDialog: '100' };
  const game = play({ ...switches, close_native_banner_cd: '60', banner_open_gap: '60' });
  game.open(SETTINGS, 1);
  game.send('MSG_USER_CLOSE_NATIVE_BANNER', { viewName: SETTINGS });
  game.open(SHOP, 2);
  expect(game.showing()).toBeNull();
  // A day back puts the remembered times in the future. A bare difference would be about -86400,
  // below both limits of 60, and would keep banners away for a day.
  game.later(-86400);
  game.open(SHOP, 3);
  expect(game.showing()).toBe('banner_vShopDialog');
  game.later(61);
  game.open(SETTINGS, 4);
  expect(game.showing()).toBe('banner_vSettingDialog');
});

test('views that open soon after one another bring one interstitial', () => {
  const game = play({ inter_vSettingDialog: '100', inter_vShopDialog: '100', cd_for_insert: '30' });
  // An opening that forbids interstitials must not start the 30 seconds either, or the next one,
  // at the same moment, would send nothing.
  game.open(SETTINGS, 1, { bDisableInt: true });
  expect(game.takeSent()).toEqual([]);
  game.open(SETTINGS, 2);
  game.open(SHOP, 3);
  expect(game.takeSent()).toEqual([['/c/openAdv', '1', 'inter_vSettingDialog']]);
  game.later(31);
  game.open(SHOP, 4);
  expect(game.takeSent()).toEqual([['/c/openAdv', '1', 'inter_vShopDialog']]);
});

test('native data reach the node that is bound to their event, and its taps the platform', () => {
  const game = play({ em_food_shop_dialog: '100' });
  const event = 'em_food_shop_dialog';
  const node = new Node2D();
  const refresh = vi.fn();
  mgrAdNative.registerNativeBannerRefreshFun(event, refresh, node);
  // No data have come yet, so the node is refreshed with undefined, while the registration itself
  // already asks the platform for some.
  expect(refresh).toHaveBeenLastCalledWith(undefined);
  expect(game.takeSent()).toEqual([['/c/openAdv', '3', event]]);

  const userData = JSON.stringify({ adEventId: event, serialNumber: 0 });
  const url = 'https://pictures.example/a.png';
  const nativeData = { title: '一二三四五六七', desc: '好', url, targetTitle: '看看' };
  const reply = { code: 1, advId: '3', userData };
  game.send('MSG_SDK_OPEN_NATIVE_ADV_RESULT', { ...reply, nativeData });
  // Of the seven characters in the title, six are left.
  expect(refresh).toHaveBeenLastCalledWith(expect.objectContaining({ title: '一二三四五六', url }));

  mgrAdNative.clickNative(event);
  expect(game.takeSent()).toEqual([['/c/clickNativeAdv', '3', event]]);
  // With code 0 the tap did not count and nothing new is asked for. With code 1 the data are used
  // up: the node is emptied, a new advert requested and the old one closed.
  game.send('MSG_SDK_CLICK_NATIVE_ADV_RESULT', { ...reply, code: 0 });
  expect(game.takeSent()).toEqual([]);
  game.send('MSG_SDK_CLICK_NATIVE_ADV_RESULT', reply);
  expect(refresh).toHaveBeenLastCalledWith(undefined);
  expect(game.takeSent()).toEqual([
    ['/c/openAdv', '3', event],
    ['/c/closeNativeAdv', '3', 0],
  ]);
  // The tap used up the data and no reply has brought new ones, so neither another tap nor the
  // cleanup has anything to tell the platform.
  mgrAdNative.clickNative(event);
  mgrAdNative.onNativeAdViewClenup(event);
  expect(game.takeSent()).toEqual([]);
});
