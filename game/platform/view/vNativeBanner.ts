import type { Image, Label } from '../../../engine/2d';
import { loadAdImg, type ScaleButton, Timer } from '../../../script/qzframework';
import { mgrDirector, ViewBase } from '../../../script/qzframework/view';
import { mgrAd } from '../mgrAd';
import { mgrAdNative } from '../mgrAdNative';
import type { NativeData } from '../mgrNativeAdSdk';

const WIDTH = 601;
const HEIGHT = 180;
const FRAME = 0.016;

/** The banner at the foot of the screen. It is not seen until the platform has sent an advert. */
export class vNativeBanner extends ViewBase<{ adEventId?: string }> {
  override sourceName = 'node/vNativeBanner';
  override exportNodeNames = [
    'CC_buttonContent',
    'CC_imageIcon',
    'CC_labelName',
    'CC_labelDesc',
    'CC_buttonDownload',
    'CC_labelTarget',
    'CC_buttonClose',
  ];
  buttonContent!: ScaleButton;
  imageIcon!: Image;
  labelName!: Label;
  labelDesc!: Label;
  buttonDownload!: ScaleButton;
  labelTarget!: Label;
  buttonClose!: ScaleButton;

  adEventId = '';
  targetViewName = '';

  override onInit(): void {
    super.onInit();
    this.size(WIDTH, HEIGHT);
  }

  override onOpened(): void {
    super.onOpened();
    const look = () => mgrAdNative.clickNative(this.adEventId);
    this.buttonContent.fOnClick = look;
    this.buttonDownload.fOnClick = look;
    this.buttonClose.fOnClick = () =>
      this.sendMsg('MSG_USER_CLOSE_NATIVE_BANNER', { viewName: this.targetViewName });
    this.refreshBanner();
  }

  /** Asks the platform for the event's advert. */
  show(adEventId: string, targetViewName: string): void {
    this.adEventId = adEventId;
    this.targetViewName = targetViewName;
    mgrAd.triggerAdEvent(adEventId);
    this.refreshBanner();
    // From now on, not when the advert comes: by then her finger may be on its way. A banner can outlast its view.
    const { y } = this.localToStage({ x: 0, y: 0 });
    Timer.callLoop(FRAME, () => mgrDirector.getTopView()?.giveWay(y), this);
  }

  refreshBanner(): void {
    this.refreAd(mgrAdNative.getNativeDataByAdEventId(this.adEventId));
  }

  refreAd(data?: NativeData): void {
    if (!this.bResLoaded) return;
    this.alpha = data ? 1 : 0;
    // What is not seen must not take the touches of what lies beneath.
    this.touchEnabled = Boolean(data);
    if (!data) return;
    this.labelName.text = data.title;
    this.labelDesc.text = data.desc;
    this.labelTarget.text = data.targetTitle;
    loadAdImg(this.imageIcon, data.url);
  }
}
