import { host } from '../../../engine/core/host';
import { Layout, type ScaleButton } from '../../../script/qzframework';
import { DialogBase, mgrDirector } from '../../../script/qzframework/view';

/** Room around the page, in pixels of the window. */
const SIDE = 50;
const END = 100;

/** A web page inside the native app. */
export class vWebViewDialog extends DialogBase<{ url: string }> {
  override sourceName = 'dialog/vWebViewDialog';
  override exportNodeNames = ['CC_buttonClose'];
  buttonClose!: ScaleButton;

  static openWebView(url: string): void {
    mgrDirector.openDialog('vWebViewDialog', { url }, true);
  }

  override onOpened(): void {
    Layout.widget(1, 0, this.buttonClose.__node, { x: 1, y: 0 });
    this.buttonClose.fOnClick = () => this.closeDialog(true);
    const { innerWidth, innerHeight } = window;
    const [width, height] = [innerWidth - 2 * SIDE, innerHeight - 2 * END];
    host.native?.openWebView(this.context.url, SIDE, END, width, height, false);
  }

  /** The app's page lies above the game and does not go by itself. */
  override onClosed(): void {
    super.onClosed();
    host.native?.closeWebView();
  }
}
