import type { Label } from '../../../engine/2d';
import type { ScaleButton } from '../component/ScaleButton';
import { breakLine } from './breakLine';
import { DialogBase } from './dialogBase';
import { mgrTip, type PromptCallback } from './mgrTip';

/** Signs in a row. */
const ROW = 14;

interface PromptContext {
  title?: string;
  content?: string;
  btnTexts?: readonly (string | null | undefined)[];
  callbacks?: readonly (PromptCallback | undefined)[];
  bShowAd?: boolean;
}

/**
 * A question or a notice with up to two buttons. A callback that answers
 * true keeps the dialog open.
 */
export class vPromptDialog extends DialogBase<PromptContext> {
  override sourceName = 'dialog/vPromptDialog';
  override exportNodeNames = [
    'CC_labelContent',
    'CC_buttonClose',
    'CC_button1',
    'CC_label1',
    'CC_button2',
    'CC_label2',
  ];
  labelContent!: Label;
  buttonClose!: ScaleButton;
  button1!: ScaleButton;
  label1!: Label;
  button2!: ScaleButton;
  label2!: Label;

  override onOpened(): void {
    this.labelContent.text = breakLine(this.context.content ?? '', ROW);
    this.setButton(0, this.button1, this.label1);
    this.setButton(1, this.button2, this.label2);
    this.buttonClose.fOnClick = () => this.closeDialog();
  }

  private setButton(index: number, button: ScaleButton, label: Label): void {
    const text = this.context.btnTexts?.[index];
    label.text = text ?? '';
    button.__node.visible = Boolean(text);
    button.fOnClick = () => {
      if (this.context.callbacks?.[index]?.() !== true) this.closeDialog();
    };
  }

  override onAnimationFinished(): void {
    mgrTip.showJumpOtherGameBanner(this, 'prompt_dialog');
  }
}
