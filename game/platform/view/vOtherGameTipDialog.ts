import type { Image, Label, Node2D } from '../../../engine/2d';
import type { ScaleButton } from '../../../script/qzframework';
import { DialogBase, mgrDirector, type SceneName } from '../../../script/qzframework/view';
import { NATIVE_NODES, type NativeBlock, startNativeBlock } from './nativeBlock';

/** All is done for now: on to the bubbles, or to the board of dance steps. */
export class vOtherGameTipDialog extends DialogBase implements NativeBlock {
  override sourceName = 'dialog/vOtherGameTipDialog';
  override exportNodeNames = ['CC_buttonClose', 'CC_buttonBubbleGame', 'CC_buttonSynthetise'].concat(
    NATIVE_NODES,
  );
  buttonClose!: ScaleButton;
  buttonBubbleGame!: ScaleButton;
  buttonSynthetise!: ScaleButton;
  spriteNativeEmbed!: Node2D;
  spriteNativeIcon!: Image;
  labelNativeTitle!: Label;
  labelNativeDesc!: Label;
  labelNativeGo!: Label;

  override onOpened(): void {
    this.buttonClose.fOnClick = () => this.closeDialog();
    this.buttonBubbleGame.fOnClick = () => this.goTo('vBubbleGame');
    this.buttonSynthetise.fOnClick = () => this.goTo('vSynthetiseScene');
    startNativeBlock(this, 'em_skip_tip');
  }

  private goTo(sceneName: SceneName): void {
    mgrDirector.warpSceneWidthEffect(sceneName);
    this.closeDialog();
  }
}
