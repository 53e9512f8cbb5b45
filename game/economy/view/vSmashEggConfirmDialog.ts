/*
 * Puts a question in front of the egg game. Closing just ends the dialog, while the other button
 * opens vSmashEggDialog first and then closes this one.
 */
import type { ScaleButton } from '../../../script/qzframework';
import { DialogBase, mgrDirector } from '../../../script/qzframework/view';

/** Asks whether the player wants to smash a golden egg. */
export class vSmashEggConfirmDialog extends DialogBase {
  override sourceName = 'dialog/vSmashEggConfirmDialog';
  override exportNodeNames = ['CC_buttonSmash', 'CC_buttonClose'];
  buttonSmash!: ScaleButton;
  buttonClose!: ScaleButton;

  override onOpened(): void {
    this.buttonClose.fOnClick = () => this.closeDialog();
    this.buttonSmash.fOnClick = () => {
      mgrDirector.openDialog('vSmashEggDialog', undefined, true);
      this.closeDialog();
    };
  }
}
