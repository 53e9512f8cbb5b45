/*
 * Leads the player through a turn: a story, the task groups and at the end a gift. goOn decides
 * where a turn stands, and goOnInTurn does the same within a turn that has started. Taking a task
 * flies its picture into the box and then returns to goOnInTurn; when the turn is complete, the
 * moving bar opens the gift. Opening that settles the turn and calls goOn again, so one opened
 * dialog can run from turn to turn. Progress lives in mgrTask and is read anew at each step.
 */
import type { Label, Node2D } from '../../../engine/2d';
import {
  CustomTween,
  mgrCfg,
  mgrSound,
  type QZProgressBar,
  type ScaleButton,
  Timer,
} from '../../../script/qzframework';
import { DialogBase, mgrTip, type Point, ReuseList, stagePointOf } from '../../../script/qzframework/view';
import { mgrSdk } from '../../platform/mgrSdk';
import { hasSeenAll } from '../hasSeenAll';
import { mgrTask } from '../mgrTask';
import { addIcon, lightUp, scaled } from './motion';
import { type TaskItemData, vTaskItem } from './vTaskItem';

const SOUND_OPEN = 209;
const SOUND_LANDED = 104;
const STATIS_OPEN = 800;
const ROWS = 3;
const ROW_SPACE = 8;
const ICON_SIZE = 60;
const MOVE_MS = 500;
const HOP_MS = 100;
const LIGHT_TURN_MS = 8000;
const DIP = 300;
/** Middle of the small gift box. */
const BOX_MIDDLE = { x: 43, y: 44 };

/** The tasks of the turn, group by group, and the gift behind the last of them. */
export class vTaskDailog extends DialogBase {
  override sourceName = 'dialog/vTaskDailog';
  override exportNodeNames = [
    'CC_boxTaskShow',
    'CC_buttonClose',
    'CC_spriteFox',
    'CC_boxList',
    'CC_progressBar',
    'CC_buttonBoxSmall',
    'CC_labelProgress',
    'CC_boxGiftShow',
    'CC_spriteTitileGift',
    'CC_spriteLight',
    'CC_spriteGift',
    'CC_labelTip',
  ];
  boxTaskShow!: Node2D;
  buttonClose!: ScaleButton;
  /** He looks on where the list leaves room. */
  spriteFox!: Node2D;
  boxList!: Node2D;
  progressBar!: QZProgressBar;
  buttonBoxSmall!: ScaleButton;
  labelProgress!: Label;
  boxGiftShow!: Node2D;
  spriteTitileGift!: Node2D;
  spriteLight!: Node2D;
  spriteGift!: Node2D;
  labelTip!: Label;
  private list!: ReuseList<TaskItemData>;

  override onOpened(): void {
    this.list = this.boxList.addChild(new ReuseList<TaskItemData>(1, 0, ROWS));
    this.list.size(this.boxList.width, this.boxList.height);
    this.list.setItemClass(vTaskItem);
    this.list.setSpaceY(ROW_SPACE);
    this.list.setVerticalMoveEnable(true);
    // Set before goOn, so that the first move of the bar runs from empty up to the present
    // progress.
    this.progressBar.progress = 0;
    this.buttonClose.fOnClick = () => this.closeDialog();
    this.buttonBoxSmall.fOnClick = () => mgrTip.showMsgTip('完成所有任务可以领取奖励哦!');
    this.goOn();
    this.add3DEffectAtFront('eff_ui_baoxiang_glow', this.buttonBoxSmall.__node, 0, 0.7);
    mgrSound.playAfterClick(SOUND_OPEN, this);
    mgrSdk.statisCommonEvent(STATIS_OPEN);
  }

  override onAnimationFinished(): void {
    mgrTip.showJumpOtherGameBanner(this, 'task_dialog');
  }

  /** Shows what the player has to do next: hear a story, open the gift, or the tasks. */
  private goOn(): void {
    // Both panels go dark first; showTasks or showGift lights the one that is due. While a story
    // is awaited, neither shows.
    this.boxTaskShow.visible = false;
    this.boxGiftShow.visible = false;
    // Comes before the check below, which then already looks at the new turn.
    if (mgrTask.isCurTurnFinished() && mgrTask.isCurTurnGotReward()) mgrTask.startNewTurn();
    if (mgrTask.isCurTurnStarted()) this.goOnInTurn();
    else
      Timer.callWhen(
        () => hasSeenAll(this),
        () => mgrTask.startCurStory(() => this.showTasks()),
        this,
      );
  }

  /** On to the gift, or to the group that is due. */
  private goOnInTurn(): void {
    // No list is filled for a finished turn. The gift appears at the end of the bar's run, not
    // from here.
    if (mgrTask.isCurTurnFinished()) {
      this.moveBar();
      return;
    }
    // The new group has to be started before the list is filled, or the list would show the old
    // tasks.
    if (mgrTask.isCurGroupFinished()) mgrTask.startNewGroup();
    this.showTasks();
  }

  private showTasks(): void {
    this.fillTasks();
    this.moveBar();
    // Nobody looks below the third row for what can be taken.
    const finished = mgrTask.getCurTaskIds().findIndex(mgrTask.isTaskFinished);
    // Rows 0 to 2 are in view anyway, and -1 for no finished task fails the test too. Index 3, the
    // fourth row, is the first to cause scrolling.
    if (finished >= ROWS) this.list.scrollTo(finished);
  }

  private fillTasks(): void {
    this.boxTaskShow.visible = true;
    const name = mgrCfg.get_from_task_round_db(mgrTask.getCurTurnCount(), 'name') ?? '';
    // The progress is a pair of numbers, so 2 of 5 reads as (2/5).
    this.labelProgress.text = `目标:${name} (${mgrTask.getCurProgress().join('/')})`;
    const fOnGO = (taskId: number) => this.go(taskId);
    const fOnGet = (taskId: number, from: Point) => this.take(taskId, from);
    const taskIds = mgrTask.getCurTaskIds();
    // The fox is seen with fewer than three tasks; a full list needs his place.
    this.spriteFox.visible = taskIds.length < ROWS;
    this.list.setDatas(taskIds.map((taskId) => ({ taskId, fOnGO, fOnGet })));
  }

  private get isGiftReady(): boolean {
    return mgrTask.isCurTurnFinished() && !mgrTask.isCurTurnGotReward();
  }

  private moveBar(): void {
    const [cur, max] = mgrTask.getCurProgress();
    const bar = this.progressBar;
    // Starts from the value on show, so the bar moves on without a jump: from 0.2 to 0.4 when the
    // progress goes from 1 to 2 of 5.
    CustomTween.actionFloat(bar, bar.progress, cur / max, MOVE_MS, (progress) => {
      bar.progress = progress;
    })
      .callback(() => {
        // Each of the last tasks moves the bar, and the gift comes once.
        if (this.isGiftReady && !this.boxGiftShow.visible) this.showGift();
      })
      .start();
  }

  // ---- tasks

  private go(taskId: number): void {
    // A task without a goal leads nowhere, but the dialog closes all the same.
    mgrTask.getGoal(taskId)?.router();
    this.closeDialog();
  }

  /** The task's picture flies into the gift box. */
  private take(taskId: number, from: Point): void {
    if (!mgrTask.isTaskFinished(taskId)) return;
    // The task is booked before its picture flies, so the reward does not hang on the animation.
    // The list is refilled at once, while the bar and a possible new group wait for the landing.
    mgrTask.finishedTask(taskId);
    const icon = addIcon(this.boxTaskShow, mgrCfg.get_from_task_db(taskId, 'icon'), ICON_SIZE, from);
    this.fillTasks();
    const box = this.buttonBoxSmall.__node;
    // The spread hands over a copy, which keeps the shared BOX_MIDDLE from being changed by the
    // conversion.
    CustomTween.jumpTo(icon, box.localToStage({ ...BOX_MIDDLE }), 1, MOVE_MS, () => {
      mgrSound.play(SOUND_LANDED);
      icon.destroy();
      // The hop takes twice 100 ms, and the timer below waits the same 0.2 seconds on its own.
      CustomTween.to(box, scaled(1.1), HOP_MS).to(scaled(1), HOP_MS).start();
      // Not at the end of the hop: a finger on the box would cut that off.
      Timer.callLater((2 * HOP_MS) / 1000, () => this.goOnInTurn(), this);
    });
  }

  // ---- the gift

  private showGift(): void {
    const { boxGiftShow, spriteLight, spriteGift, labelTip } = this;
    const start = stagePointOf(this.buttonBoxSmall.__node);
    this.boxTaskShow.visible = false;
    boxGiftShow.visible = true;
    this.spriteTitileGift.visible = false;
    labelTip.alpha = 0;
    lightUp(spriteLight, LIGHT_TURN_MS);
    CustomTween.to(labelTip, { alpha: 1 }, MOVE_MS).start();

    const home = { x: boxGiftShow.width / 2, y: boxGiftShow.height / 2 };
    // The result is not used because the point itself is converted. From here on start is in the
    // space of boxGiftShow, like home, and the two can be mixed in the curve.
    boxGiftShow.stageToLocal(start);
    // The control point lies halfway between both ends and 300 further along y: from (100, 200) to
    // (300, 600) it is (200, 700).
    const below = { x: (start.x + home.x) / 2, y: (start.y + home.y) / 2 + DIP };
    spriteGift.visible = true;
    spriteGift.alpha = 0;
    spriteGift.pos(start.x, start.y).scale(0.3);
    CustomTween.bezierCurveMotion(start, below, home, spriteGift, MOVE_MS).start();
    this.add3DEffectAtFront('eff_ui_baoxiang_loop', spriteGift);
    CustomTween.to(spriteGift, { ...scaled(1), alpha: 1 }, 300)
      .callback(() => {
        CustomTween.roke(spriteGift);
        // Hooked up only once the gift has its full size, so a tap on it while it is still growing
        // does nothing.
        spriteGift.on('click', this, this.openGift);
      })
      .start();
  }

  private openGift(): void {
    // Taken off first, so that the gift cannot be settled twice. showGift adds the handler again
    // for the next turn.
    this.spriteGift.off('click', this, this.openGift);
    this.spriteGift.visible = false;
    this.boxGiftShow.visible = false;
    // The turn has to be settled before goOn, which starts a new one only when the reward counts
    // as received.
    mgrTask.settlementCurTurn();
    this.goOn();
  }
}
