import type { ScaleButton } from '../../../script/qzframework';
import { DialogBase } from '../../../script/qzframework/view';

/** Shows the player how to find the game again on a platform: a picture for each. */
abstract class FindMeDialog extends DialogBase {
  override exportNodeNames = ['CC_buttonClose'];
  buttonClose!: ScaleButton;

  override onOpened(): void {
    this.buttonClose.fOnClick = () => this.closeDialog();
  }
}

export class vFindMeDialogBaidu extends FindMeDialog {
  override sourceName = 'dialog/vFindMeDialogBaidu';
}

export class vFindMeDialogWeixin extends FindMeDialog {
  override sourceName = 'dialog/vFindMeDialogWeixin';
}

export class vFindMeDialogToutiao extends FindMeDialog {
  override sourceName = 'dialog/vFindMeDialogToutiao';
}

export class vFindMeDialogDouyin extends FindMeDialog {
  override sourceName = 'dialog/vFindMeDialogDouyin';
}
