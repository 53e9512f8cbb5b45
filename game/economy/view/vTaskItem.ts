/*
 * Draws one row of a task list and hands its two taps back to whoever supplied the data.
 * `onOpened` wires the buttons, and `show` fills the row from the task table and from the progress
 * in `mgrTask`. The handlers read `this.data` at the tap, not when they are wired, so a row given
 * another task acts for that one.
 */
import type { Image, Label } from '../../../engine/2d';
import { loadImg, mgrCfg, type ScaleButton } from '../../../script/qzframework';
import { CellView, mgrGuide, mgrTip, type Point } from '../../../script/qzframework/view';
import { mgrTask } from '../mgrTask';

export interface TaskItemData {
  taskId: number;
  fOnGO(taskId: number): void;
  /** The stage point is that of the task's picture. */
  fOnGet(taskId: number, from: Point): void;
}

const ICON_MIDDLE = 30;

/** A task of the turn: how far it is, and the way to it or its reward. */
export class vTaskItem extends CellView<TaskItemData> {
  override sourceName = 'node/vTaskItem';
  override exportNodeNames = ['CC_imageIcon', 'CC_labelTaskName', 'CC_buttonGo', 'CC_buttonGet'];
  imageIcon!: Image;
  labelTaskName!: Label;
  buttonGo!: ScaleButton;
  buttonGet!: ScaleButton;

  constructor() {
    super(436, 101);
  }

  override onOpened(): void {
    this.buttonGo.fOnClick = () => {
      this.data?.fOnGO(this.data.taskId);
      // The tutorial knows only the first task.
      this.sendMsg('MSG_GUIDE_EVENT', { id: 'vTaskDialog.clickTask1001' });
    };
    this.buttonGet.fOnClick = () => {
      const from = this.imageIcon.localToStage({ x: ICON_MIDDLE, y: ICON_MIDDLE });
      this.data?.fOnGet(this.data.taskId, from);
    };
    super.onOpened();
  }

  protected show(data: TaskItemData): void {
    const task = mgrCfg.get_from_task_db(data.taskId);
    // An id without a table row leaves the cell with whatever it showed before.
    if (!task) return;
    loadImg(this.imageIcon, task.icon);
    const goal = mgrTask.getGoal(task.id);
    this.labelTaskName.text = `${task.desc} (${goal?.count ?? 0}/${goal?.maxCount ?? 0})`;
    const bFinished = mgrTask.isTaskFinished(task.id);
    // The two buttons take turns in one row: reward once finished, the way there until then.
    this.buttonGet.__node.visible = bFinished;
    this.buttonGo.__node.visible = !bFinished;
    // The 0 is passed too, so the badge is told when a row goes over to an unfinished task.
    mgrTip.showBadgeWithNumber(this.buttonGet.__node, bFinished ? 1 : 0);
    mgrGuide.registerGuideNode(`vTaskDialog.task${task.id}`, this.buttonGo.__node);
  }
}
