import type { Node2D } from '../../engine/2d';
import type { ScaleButton } from '../../script/qzframework';
import { DialogBase, mgrDirector } from '../../script/qzframework/view';
import { listIn } from '../common/listIn';
import { type TestAction, testActions } from './testActions';
import { vTestReuseListItem } from './vTestReuseListItem';

const COLUMNS = 4;
const ROWS = 10;
const MARGIN = 16;

/** The developers' launch pad: a button for each thing that is worth a quick look. */
export class vTestDialog extends DialogBase {
  override sourceName = 'dialog/vTestDialog';
  override exportNodeNames = ['CC_boxList', 'CC_buttonClose'];
  boxList!: Node2D;
  buttonClose!: ScaleButton;
  functionList: TestAction[] = [];

  override onOpened(): void {
    this.buttonClose.fOnClick = () => this.closeDialog();
    this.functionList = testActions(this);
    // Four buttons in a row are wider than a narrow stage.
    this.boxList.scale(Math.min(1, (mgrDirector.width - 2 * MARGIN) / this.boxList.width));
    listIn<TestAction>(this.boxList, vTestReuseListItem, ROWS, COLUMNS).setDatas(this.functionList);
  }
}
