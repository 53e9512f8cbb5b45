import { type Image, Texture2D } from '../../../engine/2d';
import { CustomTween } from '../customTween';
import { mgrTip } from './mgrTip';
import { ViewBase } from './viewBase';

const ROUTER = 'vWarpSceneNodeWhite';

/** The curtain that leads out of the loading scene: through black, on which a spinner turns if it takes long. */
export class vWarpSceneNodeWhite extends ViewBase {
  override sourceName = 'node/vWarpSceneNodeWhite';
  override exportNodeNames = ['CC_spriteBg'];
  spriteBg!: Image;
  private bPlayingClose = false;
  private closeCallback: (() => void) | null = null;

  override onOpened(): void {
    this.spriteBg.texture = Texture2D.black;
    this.spriteBg.visible = false;
    if (this.closeCallback) this.playCloseAnimation(this.closeCallback, true);
  }

  get bReady(): boolean {
    return this.bResLoaded;
  }

  /** Covers the screen, then calls back. While it does, other calls are not heard. */
  playCloseAnimation(callback: () => void, force = false): void {
    if (this.bPlayingClose && !force) return;
    this.bPlayingClose = true;
    this.closeCallback = callback;
    if (!this.bReady) return;
    Object.assign(this.spriteBg, { alpha: 0, visible: true });
    CustomTween.to(this.spriteBg, { alpha: 1 }, 300)
      .callback(() => {
        this.bPlayingClose = false;
        this.closeCallback = null;
        mgrTip.showLoadingTip(ROUTER);
        callback();
      })
      .start();
  }

  /** Calls back when the new scene shines through. */
  playOpenAnimation(uncovered?: () => void): void {
    mgrTip.hideLoadingTip(ROUTER);
    this.spriteBg.alpha = 1;
    CustomTween.delayTime(this.spriteBg, 100)
      .callback(() => uncovered?.())
      .to({ alpha: 0 }, 300)
      .callback(() => {
        this.spriteBg.visible = false;
      })
      .start();
  }

  override onClosed(): void {}
}
