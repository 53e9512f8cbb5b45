/*
 * Lets the person at the page decide how an advert ends: confirm dialogs take the place of a real
 * advert. An answer becomes a code and text through `outcome`, goes to the game with
 * `demo.respond`, and for openings and native clicks also to `demo.statistics`, which may be
 * absent. `advId` and `userData` come back in the replies as the game sent them, with a missing
 * `userData` turned into an empty text.
 */
import { QZConst } from '../../core/QZConst';
import { QZAdvItem } from '../../services/QZAdvItem';
import { NATIVE_DATA } from './channel';
import { type DemoHandler, outcome } from './handler';

const NATIVE_SOURCE = { channel: 'QZSdkDemoNative', advId: 'qzsdkdemo_nativeId' };
const NORMAL_SOURCE = { channel: 'QZSdkDemo', advId: 'qzsdkdemo_advId' };

/** The simulated adverts. This is the road of every rewarded video of the game in a page. */
export const advertHandlers = {
  onCmdOpenAdv(demo, { advId, userData = '', tag }) {
    const item = new QZAdvItem(advId, userData, tag);
    demo.statistics?.reportAdvTotalRequest(item);
    demo.statistics?.reportAdvBranchRequest(item, NATIVE_SOURCE.channel, NATIVE_SOURCE.advId);

    const native = demo._confirm('模拟广告 确定（原生） 取消（普通）');
    // The native source is always counted first, so turning it down gives one total request and
    // two branch requests.
    if (!native) demo.statistics?.reportAdvBranchRequest(item, NORMAL_SOURCE.channel, NORMAL_SOURCE.advId);
    const shown = demo._confirm('模拟广告 确定（成功） 取消（失败）');
    const result = { ...outcome(shown), advId, userData };
    demo.respond(QZConst.CMD_OPEN_ADV_RESULT, result);
    // A native advert gets two replies, the general one first, and both are sent even when the
    // showing failed.
    if (native) {
      demo.respond(QZConst.CMD_OPEN_NATIVE_ADV_RESULT, { ...result, tag, nativeData: NATIVE_DATA });
    }
    if (!shown) {
      demo.statistics?.reportAdvFail(item, result.msg);
      return;
    }
    demo.statistics?.reportAdvSuccess(item, native ? NATIVE_DATA.title : undefined);
    // Native adverts skip this question, because their click arrives as a command of its own,
    // `onCmdClickNativeAdv`.
    if (!native && demo._confirm('是否点击？ 确定（点击） 取消（不点）')) {
      demo.respond(QZConst.CMD_CLICK_ADV_RESULT, result);
      demo.statistics?.reportAdvClicked(item);
    }
  },

  onCmdClickNativeAdv(demo, { advId, userData = '', tag }) {
    const item = new QZAdvItem(advId, userData, tag);
    // This item is new and knows nothing of the opening, so the source and title are filled in
    // before the click is reported.
    item.statisChannelName = NATIVE_SOURCE.channel;
    item.statisNativeAdTitle = NATIVE_DATA.title;
    item.statisSdkAdvId = NATIVE_SOURCE.advId;
    const clicked = demo._confirm('模拟原生广告点击 确定（成功） 取消（失败）');
    demo.respond(QZConst.CMD_CLICK_NATIVE_ADV_RESULT, { ...outcome(clicked), advId, userData });
    if (clicked) demo.statistics?.reportAdvClicked(item);
  },

  onCmdCloseAdv(demo, { advId, userData = '' }) {
    const closed = demo._confirm('模拟关闭广告 确定（成功） 取消（失败）');
    demo.respond(QZConst.CMD_CLOSE_ADV_RESULT, { ...outcome(closed), advId, userData });
  },

  onCmdCloseNativeAdv(demo, { advId, userData = '' }) {
    const closed = demo._confirm('模拟关闭原生广告 确定（成功） 取消（失败）');
    demo.respond(QZConst.CMD_CLOSE_NATIVE_ADV_RESULT, { ...outcome(closed), advId, userData });
  },
} satisfies Record<string, DemoHandler>;
