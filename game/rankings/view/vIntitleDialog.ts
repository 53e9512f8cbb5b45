import type { Label } from '../../../engine/2d';
import type { ScaleButton } from '../../../script/qzframework';
import { DialogBase } from '../../../script/qzframework/view';
import { mgrPlayer } from '../../economy/mgrPlayer';

/** The player chooses the name under which she stands on the boards. There is no way around it, and no second time. */
export class vIntitleDialog extends DialogBase {
  override sourceName = 'dialog/vIntitleDialog';
  override exportNodeNames = ['CC_labelName', 'CC_buttonRandom', 'CC_buttonSure'];
  labelName!: Label;
  buttonRandom!: ScaleButton;
  buttonSure!: ScaleButton;

  override onOpened(): void {
    this.buttonRandom.fOnClick = () => this.drawName();
    this.buttonSure.fOnClick = () => {
      mgrPlayer.setName(this.labelName.text);
      this.closeDialog();
    };
    this.drawName();
  }

  private drawName(): void {
    this.labelName.text = mgrPlayer.calcRandomName();
  }
}
