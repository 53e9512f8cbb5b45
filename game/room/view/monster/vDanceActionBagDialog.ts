/*
 * Lists the dance actions that one friend can take in one container, and places the one that is
 * pressed. Opening sizes the board to the number of actions and fills a scrolling list. A press
 * writes the choice to mgrWork, which the icons ask for their mark, and messages tell the open
 * views to refresh.
 */
import type { Image, Node2D } from '../../../../engine/2d';
import { loadImg, mgrCfg, type ScaleButton } from '../../../../script/qzframework';
import { DialogBase, ReuseList } from '../../../../script/qzframework/view';
import { mgrWork } from '../../mgrWork';
import { type DanceActionIconData, vDanceActionIcon } from './vDanceActionIcon';

const PER_ROW = 5;
const ROWS = 3;
const CELL = { width: 108, height: 146 };

/** The dance actions that fit into a friend's place. */
export class vDanceActionBagDialog extends DialogBase<{ companionId: number; danceContainerId: number }> {
  override sourceName = 'dialog/vDanceActionBagDialog';
  override exportNodeNames = ['CC_spriteBg', 'CC_boxList', 'CC_buttonClose', 'CC_imageCompanion'];
  spriteBg!: Node2D;
  imageCompanion!: Image;
  boxList!: Node2D;
  buttonClose!: ScaleButton;

  override onOpened(): void {
    this.buttonClose.fOnClick = () => this.closeDialog();
    loadImg(this.imageCompanion, mgrCfg.get_from_companion_db(this.context.companionId, 'icon'));
    const list = this.boxList.addChild(new ReuseList<DanceActionIconData>(PER_ROW, 0, ROWS));
    const actions = this.freeActions();
    // At least one row and at most three: 0 actions give 1 row, 7 give 2, and 23 would need 5 but
    // get 3 and are scrolled.
    const rows = Math.min(Math.max(Math.ceil(actions.length / PER_ROW), 1), ROWS);
    const scale = this.boxList.width / (PER_ROW * CELL.width);
    // The board is as high as its rows; with nothing to choose it stays a board.
    this.spriteBg.height += rows * CELL.height * scale - this.boxList.height;
    // Divided by the scale, so that the scaled list covers the box again. For a box 432 wide the
    // scale is 432 / 540 = 0.8, and the list is 540 wide before scaling.
    list.size(this.boxList.width / scale, this.boxList.height / scale).scale(scale);
    list.setItemClass(vDanceActionIcon);
    list.setVerticalMoveEnable(true);
    list.setDatas(actions);
  }

  /** All but those that other friends dance, the strongest first. */
  private freeActions(): DanceActionIconData[] {
    const { companionId, danceContainerId } = this.context;
    // A container without a dance type is treated as type 0.
    const type = mgrCfg.get_from_dance_container_db(danceContainerId, 'danceType') ?? 0;
    return mgrWork
      .getUnlockedDanceActions(type)
      .filter(
        ({ id }) => !mgrWork.isActionSelected(id) || mgrWork.isActionSelectedByCompanion(id, companionId),
      )
      .map(({ id, weight }) => ({
        danceActionId: id,
        fightValue: weight,
        fOnClick: (danceActionId) => this.assign(danceActionId),
        // Asking whether any friend dances it is enough, because the actions of other friends have
        // been filtered out already.
        fIsSelected: (danceActionId) => mgrWork.isActionSelected(danceActionId),
      }));
  }

  private assign(danceActionId: number): void {
    // The choice must be stored before the messages go out, since the views read it back from
    // mgrWork. The dialog stays open, so another action can be tried.
    mgrWork.setCurDistribution(this.context.companionId, this.context.danceContainerId, danceActionId);
    this.sendMsg('MSG_REFRESH_DANCE_ACTION_ICON');
    this.sendMsg('MSG_DANCE_CONTAINER_REFRESH');
    this.sendMsg('MSG_MONSTER_READY_DIALOG_REFRESH');
  }
}
