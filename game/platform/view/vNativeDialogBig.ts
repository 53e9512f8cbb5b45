import type { Image, Label, Node2D } from '../../../engine/2d';
import { Layout, loadAdImg, registerTouchHander, type ScaleButton } from '../../../script/qzframework';
import { DialogBase, mgrTip } from '../../../script/qzframework/view';
import { mgrAdNative } from '../mgrAdNative';
import { mgrCop } from '../mgrCop';
import type { NativeUserData } from '../mgrNativeAdSdk';
import { takeCloseSize } from './closeSize';

/** Above all dialogs and the banner. */
const TOP = 1000000000;

/** An interstitial that the game draws itself. */
export class vNativeDialogBig extends DialogBase<{ adEventId: string; userData?: NativeUserData }> {
  /** The one that there is, from its making on: no second one opens meanwhile. */
  static instance: vNativeDialogBig | null = null;

  override sourceName = 'dialog/vNativeDialogBig';
  override exportNodeNames = [
    'CC_imageIcon',
    'CC_labelName',
    'CC_labelDesc',
    'CC_buttonDownLoad',
    'CC_labelTarget',
    'CC_spriteClickArenaForModel2',
    'CC_spriteClickArenaForModel4',
    'CC_buttonFullScreen',
    'CC_buttonClose',
    'CC_spriteCloseBg',
  ];
  imageIcon!: Image;
  labelName!: Label;
  labelDesc!: Label;
  buttonDownLoad!: ScaleButton;
  labelTarget!: Label;
  spriteClickArenaForModel2!: Node2D;
  spriteClickArenaForModel4!: Node2D;
  buttonFullScreen!: ScaleButton;
  buttonClose!: ScaleButton;
  spriteCloseBg!: Node2D;

  constructor(context?: vNativeDialogBig['context']) {
    super(context);
    vNativeDialogBig.instance = this;
  }

  private get adEventId(): string {
    return this.context.adEventId;
  }

  override onOpened(): void {
    if (this.__dialogRoot) this.__dialogRoot.zOrder = TOP;
    const look = () => this.onTouchButtonGo();
    this.buttonDownLoad.fOnClick = look;
    this.buttonFullScreen.fOnClick = look;
    for (const area of [this.spriteClickArenaForModel2, this.spriteClickArenaForModel4])
      registerTouchHander(area, ({ isClick }) => {
        if (isClick) look();
      });
    this.buttonClose.fOnClick = () => this.closeDialog();
    this.fillData();
    this.registerListeners({ MSG_NATIVE_AD_SDK_CLICK_SUCCESS: () => this.onMsgNativeAdSdkClickSuccess() });
  }

  /** The button, and whatever else the switches let take a tap. */
  private onTouchButtonGo(): void {
    mgrAdNative.clickNative(this.adEventId);
  }

  private onMsgNativeAdSdkClickSuccess(): void {
    if (this.__bClosing) return;
    mgrTip.showMsgTip('谢谢!');
    this.closeDialog();
  }

  override onClosed(): void {
    super.onClosed();
    mgrAdNative.onNativeAdViewClenup(this.adEventId, true, true);
    if (vNativeDialogBig.instance === this) vNativeDialogBig.instance = null;
  }

  private fillData(): void {
    const data = mgrAdNative.getNativeDataByAdEventId(this.adEventId);
    if (data) {
      this.labelName.text = data.title;
      this.labelDesc.text = data.desc;
      this.labelTarget.text = data.targetTitle;
      loadAdImg(this.imageIcon, data.url);
    } else mgrTip.showMsgTip('发生了不可预知的错误, 这个不应该弹出的!!!');
    const mode = mgrCop.getNumberValue('native_insert_mode');
    this.spriteClickArenaForModel2.visible = mode === 2;
    this.buttonFullScreen.__node.visible = mode === 3;
    this.spriteClickArenaForModel4.visible = mode === 4;
    this.sizeCloseButton();
  }

  private sizeCloseButton(): void {
    const size = takeCloseSize();
    if (!size) return;
    const button = this.buttonClose.__node;
    button.size(size.button, size.button);
    if (size.background) this.spriteCloseBg.size(size.background, size.background);
    Layout.widget(0.5, 0.5, this.spriteCloseBg, { x: 0.5, y: 0.5 }, button);
  }
}
