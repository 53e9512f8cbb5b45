/*
 * Shows the rows of `dance_preview_db` side by side and reports the chosen one with
 * `MSG_PREVIEW_DANCE`, which the editor scene answers by dancing it. The list is filled before
 * `slideIn` moves the background in from the side; the back button appears last.
 */
import type { Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import { CustomTween, rowsOf, type ScaleButton } from '../../../script/qzframework';
import { DialogBase, mgrTip, ReuseList } from '../../../script/qzframework/view';
import { mgrSdk } from '../../platform/mgrSdk';
import { pinBackButton } from '../../widgets/backButton';
import { type DanceBuildItemData, vDanceBuildItem } from './vDanceBuildItem';

const CELLS = 5;
const SPACE = 10;
const OUTSIDE = 768;
const SLIDE_MS = 500;
const GROW_MS = 300;
const STATIS_OPEN = 7021;

/** The dances that the valley knows already. The editor shows them on the heroine. */
export class vDanceBuildInDialog extends DialogBase {
  override sourceName = 'dialog/vDanceBuildInDialog';
  override exportNodeNames = ['CC_buttonBack', 'CC_spriteBg', 'CC_boxList'];
  buttonBack!: ScaleButton;
  spriteBg!: Node2D;
  boxList!: Node2D;

  override onOpened(): void {
    const list = this.boxList.addChild(new ReuseList<DanceBuildItemData>(0, 1, CELLS));
    list.size(this.boxList.width, this.boxList.height);
    list.setItemClass(vDanceBuildItem);
    list.setSpaceX(SPACE);
    list.setHorizontalMoveEnable(true);
    // One function serves all cells, since each passes its own id.
    const fOnClick = (id: number) => {
      this.closeDialog(true);
      this.sendMsg('MSG_PREVIEW_DANCE', { id });
    };
    list.setDatas(rowsOf('dance_preview_db').map(({ id }) => ({ id, fOnClick })));
    this.buttonBack.fOnClick = () => this.closeDialog();
    this.slideIn();
    mgrSdk.statisCommonEvent(STATIS_OPEN);
    mgrTip.showJumpOtherGameDrag(this);
  }

  private slideIn(): void {
    const back = this.buttonBack.__node;
    pinBackButton(back);
    back.scale(0.5);
    back.alpha = 0;
    // The layout's own x must be read before the shift, as it is the goal of the tween. From x =
    // 100 the background jumps to 868 and comes back to 100.
    const { x } = this.spriteBg;
    this.spriteBg.x += OUTSIDE;
    CustomTween.to(this.spriteBg, { x }, SLIDE_MS, Ease.backOut)
      .callback(() => {
        // Until the slide of 500 ms ends the button is transparent and at half size; then it grows
        // for another 300 ms.
        back.alpha = 1;
        CustomTween.to(back, { scaleX: 1, scaleY: 1 }, GROW_MS, Ease.backOut).start();
      })
      .start();
  }
}
