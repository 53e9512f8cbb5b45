/*
 * Shows the platform's values and the remote switches in one label that can be dragged, with two
 * buttons that do nothing until the code is entered. Whether the dialog is locked is kept only in
 * the visibility of `boxLock`, which the buttons read at each click. A drag listens on the stage
 * from press to release.
 */
import { type Input, type Label, type Node2D, type PointerInfo, stage } from '../../engine/2d';
import { mgrRecord, type ScaleButton } from '../../script/qzframework';
import { DialogBase, mgrDirector } from '../../script/qzframework/view';
import { nodeOf } from '../common/controls';
import { lockCode, platformLines, switchLines } from './debugInfo';

/** What the platform has told the game, and the way to the test panel, behind a code. */
export class vDebugDialog extends DialogBase {
  override sourceName = 'dialog/vDebugDialog';
  override exportNodeNames = [
    'CC_labelCop',
    'CC_buttonClose',
    'CC_buttonModelPreview',
    'CC_buttonTest',
    'CC_boxLock',
    'CC_buttonPwdConfrim',
    'CC_buttonResetRecord',
  ];
  labelCop!: Label;
  buttonClose!: ScaleButton;
  buttonTest!: ScaleButton;
  boxLock!: Node2D;
  buttonPwdConfrim!: ScaleButton;
  buttonResetRecord!: ScaleButton;
  private prevX = 0;
  private prevY = 0;

  override onOpened(): void {
    // Locks again at each opening, even if the code was entered before.
    this.boxLock.visible = true;
    this.buttonClose.fOnClick = () => this.closeDialog();
    this.buttonPwdConfrim.fOnClick = () => this.unlock();
    this.buttonResetRecord.fOnClick = () => {
      if (!this.boxLock.visible) mgrRecord.resetRecord();
    };
    this.buttonTest.fOnClick = () => {
      if (!this.boxLock.visible) mgrDirector.openDialog('vTestDialog');
    };
    // Made once, for both the console and the label, so the two show the same values.
    const switches = switchLines();
    for (const line of switches) console.log(line);
    this.labelCop.text = [...platformLines(), ...switches].join('\n');
    this.labelCop.on('press', this, this.startScrollText);
  }

  override onClosed(): void {
    super.onClosed();
    // A dialog closed in the middle of a drag gets no release, so the stage would keep calling
    // `scrollText` on it.
    this.finishScrollText();
  }

  private unlock(): void {
    // The code is worked out at the click: one typed at 9:59 and confirmed at 10:00 no longer
    // fits. A wrong code changes nothing and shows no message.
    if (nodeOf<Input>(this, 'inputPwd').text === lockCode()) this.boxLock.visible = false;
  }

  private startScrollText({ stageX, stageY }: PointerInfo): void {
    this.prevX = stageX;
    this.prevY = stageY;
    // Listens on the stage and not on the label, so the drag goes on when the finger leaves the
    // text.
    stage.on('move', this, this.scrollText);
    stage.on('release', this, this.finishScrollText);
  }

  /** The text follows the finger. */
  private scrollText({ stageX, stageY }: PointerInfo): void {
    // A finger that moves up from 300 to 280 adds 20 to `scrollY`, which shifts the text up by the
    // same 20.
    this.labelCop.scrollX += this.prevX - stageX;
    this.labelCop.scrollY += this.prevY - stageY;
    this.prevX = stageX;
    this.prevY = stageY;
  }

  private finishScrollText(): void {
    stage.off('move', this, this.scrollText);
    stage.off('release', this, this.finishScrollText);
  }
}
