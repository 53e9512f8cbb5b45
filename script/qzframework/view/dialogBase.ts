import { Box, Image, stage, Texture2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import { CustomTween } from '../customTween';
import { Timer } from '../timer';
import { registerTouchHander } from '../tools/touch';
import { mgrDirector } from './mgrDirector';
import { ViewBase } from './viewBase';

const FRAME = 0.016;
const MOVE_MS = 300;
const MASK_WIDTH = 768;
const MASK_HEIGHT = 1280;
const DUSK = { colour: '#6A35A8', alpha: 0.6 };

/**
 * Base of all dialogs: each stands in a root of its own over a mask that dims what lies beneath and takes its
 * touches, pops in when it has loaded and shrinks away when it closes. From its closing on it takes no touch.
 */
export class DialogBase<Context extends object = object> extends ViewBase<Context> {
  /** Names of the dialogs that show, the one opened first in front; a name stands once for each. */
  static readonly ShowingDialog: string[] = [];
  /** Z-order of the next dialog that opens or is raised. It only grows. */
  static curZIndex = 1;

  /** Whether something lies over the scene. The tutorial's mask doesn't count. */
  static isAnyOpen(): boolean {
    return DialogBase.ShowingDialog.some((name) => name !== 'vGuideMaskDialog');
  }

  __dialogRoot: Box | null = null;
  __dialogMask: Image | null = null;
  __bClosing = false;

  // ---- hooks

  /** The dialog has popped in. */
  onAnimationFinished(): void {}

  /** Whether a click beside the dialog closes it. */
  isShadowClose(): boolean {
    return false;
  }

  isShowShadow(): boolean {
    return true;
  }

  /** Whether the mask takes the touches beside the dialog. */
  isShadowBlock(): boolean {
    return true;
  }

  get shadowAlpha(): number {
    return 0.6;
  }

  // ---- opening and closing

  /** Called by the director, once the dialog has its name. */
  openDialog(bImmediately = false): void {
    DialogBase.ShowingDialog.push(this.name);
    const root = new Box();
    root.size(stage.width, stage.height);
    root.anchorX = 0.5;
    root.anchorY = 0.5;
    root.zOrder = DialogBase.curZIndex++;
    this.__dialogRoot = mgrDirector.get2DDialogLayer().addChild(root);
    this.addMask(root);
    this.alpha = 0;
    // Popping in would end a tween that an earlier touch has begun, and with it what waits for that tween.
    this.touchEnabled = bImmediately;
    this.zOrder = 1;
    root.addChild(this).pos(root.width / 2, root.height / 2);

    Timer.callLoop(
      FRAME,
      (timer) => {
        if (!this.bResLoaded && !this.__bClosing && !this.destroyed) return;
        timer.stop();
        if (!this.__bClosing && !this.destroyed) this.popIn(bImmediately);
      },
      true,
    );
  }

  private addMask(root: Box): void {
    const mask = new Image();
    mask.texture = Texture2D.black;
    mask.size(MASK_WIDTH, MASK_HEIGHT);
    mask.anchorX = 0.5;
    mask.anchorY = 0.5;
    mask.alpha = 0;
    mask.visible = this.isShadowBlock();
    // Dusk over the black: through black alone her candy-coloured world would look olive.
    const dusk = mask.addChild(new Image());
    dusk.texture = Texture2D.white;
    dusk.tint = DUSK.colour;
    dusk.alpha = DUSK.alpha;
    dusk.size(MASK_WIDTH, MASK_HEIGHT);
    this.__dialogMask = root.addChild(mask).pos(root.width / 2, root.height / 2);
    if (this.isShowShadow()) CustomTween.to(mask, { alpha: this.shadowAlpha }, MOVE_MS).start();
    registerTouchHander(mask, (touch) => {
      if (touch.isClick && this.isShadowClose()) this.closeDialog();
    });
  }

  private popIn(bImmediately: boolean): void {
    if (bImmediately) {
      this.scale(1);
      this.alpha = 1;
      return;
    }
    this.touchEnabled = true;
    this.scale(0);
    CustomTween.to(this, { scaleX: 1, scaleY: 1, alpha: 1 }, MOVE_MS, Ease.backOut)
      .callback(() => this.onAnimationFinished())
      .start();
  }

  closeDialog(bImmediately = false): void {
    if (this.__bClosing) return;
    // Before the message: who hears it may want to close the dialog too.
    this.__bClosing = true;
    this.touchEnabled = false;
    this.sendMsg('MSG_DIALOG_CLOSE', { viewName: this.name, zIndex: this.__dialogRoot?.zOrder });
    if (bImmediately) {
      this.__dialogRoot?.destroy();
      this.context.fOnClose?.();
      return;
    }
    CustomTween.to(this.__dialogMask!, { alpha: 0 }, MOVE_MS).start();
    CustomTween.to(this, { scaleX: 0, scaleY: 0, alpha: 0 }, MOVE_MS)
      .callback(() => {
        try {
          this.context.fOnClose?.();
        } finally {
          this.__dialogRoot?.destroy();
        }
      })
      .start();
  }

  /** Raises the dialog above all others. */
  showTop(): void {
    (this.__dialogRoot ?? this).zOrder = DialogBase.curZIndex++;
  }

  override destroy(destroyChild = true): void {
    if (this.destroyed) return;
    super.destroy(destroyChild);
    if (!this.__dialogRoot) return;
    const index = DialogBase.ShowingDialog.indexOf(this.name);
    if (index >= 0) DialogBase.ShowingDialog.splice(index, 1);
  }
}
