import type { Node2D } from '../../../engine/2d';
import { Const, type ScaleButton } from '../../../script/qzframework';
import { DialogBase, type ReuseList } from '../../../script/qzframework/view';
import { mgrSdk } from '../mgrSdk';
import type { JumpEntry } from '../otherGames';
import { gameGrid } from './gameGrid';
import { vMoreGameItem } from './gamePictures';

/** All games of the family. */
export class vMoreGameDialog extends DialogBase {
  override sourceName = 'dialog/vMoreGameDialog';
  override exportNodeNames = ['CC_buttonClose', 'CC_boxList'];
  buttonClose!: ScaleButton;
  boxList!: Node2D;
  private grid: ReuseList<JumpEntry> | null = null;

  override onOpened(): void {
    this.buttonClose.fOnClick = () => this.closeDialog();
    this.registerListeners({
      MSG_ON_OPEN_JUMP_RESULT: ({ type, jumpInfo }) => {
        if (type !== 'list') return;
        this.grid ??= gameGrid(this.boxList, vMoreGameItem, 30, 20);
        this.grid.setDatas(jumpInfo);
      },
    });
    mgrSdk.openJump(Const.gameIndex, 'list');
  }
}
