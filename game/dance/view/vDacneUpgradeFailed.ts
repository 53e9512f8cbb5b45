/*
 * The exam result dialog with the failed layout and sounds.
 */
import { ExamResultDialog } from './examResultDialog';

export class vDacneUpgradeFailed extends ExamResultDialog {
  override sourceName = 'dialog/vDacneUpgradeFailed';
  protected override readonly sounds = [206, 207];
}
