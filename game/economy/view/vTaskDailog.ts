import { Image, type Label, type Node2D } from '../../../engine/2d';
import {
  CustomTween,
  loadImg,
  mgrCfg,
  mgrSound,
  type QZProgressBar,
  type ScaleButton,
  Timer,
} from '../../../script/qzframework';
import { DialogBase, mgrTip, type Point, ReuseList, stagePointOf } from '../../../script/qzframework/view';
import { mgrSdk } from '../../platform/mgrSdk';
import { mgrAchievement } from '../mgrAchievement';
import { mgrTask } from '../mgrTask';
import { type TaskItemData, vTaskItem } from './vTaskItem';

const SOUND_OPEN = 209;
const SOUND_LANDED = 104;
const STATIS_OPEN = 800;
const FRAME = 0.016;
const ROWS = 3;
const ROW_SPACE = 8;
const ICON_SIZE = 60;
const MOVE_MS = 500;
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
    this.progressBar.progress = 0;
    this.buttonClose.fOnClick = () => this.closeDialog();
    this.buttonBoxSmall.fOnClick = () => mgrTip.showMsgTip('完成所有任务可以领取奖励哦!');
    this.goOn();
    this.add3DEffectAtFront('eff_ui_baoxiang_glow', this.buttonBoxSmall.__node);
    mgrSound.play(SOUND_OPEN);
    mgrSdk.statisCommonEvent(STATIS_OPEN);
  }

  override onAnimationFinished(): void {
    mgrTip.showJumpOtherGameBanner(this, 'task_dialog');
  }

  /** Shows what the player has to do next: hear a story, open the gift, or the tasks. */
  private goOn(): void {
    if (!mgrTask.isCurTurnStarted()) this.startTurn(() => this.fillTasks());
    else if (mgrTask.isCurTurnFinished() && mgrTask.isCurTurnGotReward()) {
      mgrTask.startNewTurn();
      this.startTurn(() => this.showTasks());
    } else if (mgrTask.isCurTurnFinished()) {
      this.hidePanels();
      this.moveBar();
    } else if (mgrTask.isCurGroupFinished()) {
      mgrTask.startNewGroup();
      this.fillTasks();
    } else this.showTasks();
  }

  private startTurn(callback: () => void): void {
    this.hidePanels();
    mgrTask.startCurStory(callback);
  }

  private hidePanels(): void {
    this.boxTaskShow.visible = false;
    this.boxGiftShow.visible = false;
  }

  private showTasks(): void {
    this.fillTasks();
    this.moveBar();
  }

  private fillTasks(): void {
    this.boxGiftShow.visible = false;
    this.boxTaskShow.visible = true;
    const name = mgrCfg.get_from_task_round_db(mgrTask.getCurTurnCount(), 'name') ?? '';
    this.labelProgress.text = `目标:${name} (${mgrTask.getCurProgress().join('/')})`;
    const fOnGO = (taskId: number) => this.go(taskId);
    const fOnGet = (taskId: number, from: Point) => this.take(taskId, from);
    this.list.setDatas(mgrTask.getCurTaskIds().map((taskId) => ({ taskId, fOnGO, fOnGet })));
  }

  private get isGiftReady(): boolean {
    return mgrTask.isCurTurnFinished() && !mgrTask.isCurTurnGotReward();
  }

  private moveBar(): void {
    const [cur, max] = mgrTask.getCurProgress();
    const bar = this.progressBar;
    CustomTween.actionFloat(bar, bar.progress, cur / max, MOVE_MS, (progress) => {
      bar.progress = progress;
    })
      .callback(() => {
        if (this.isGiftReady) this.showGift();
      })
      .start();
  }

  // ---- tasks

  private go(taskId: number): void {
    mgrAchievement.getAchievement(mgrCfg.get_from_task_db(taskId, 'aid') ?? 0)?.router();
    this.closeDialog();
  }

  /** The task's picture flies into the gift box. */
  private take(taskId: number, from: Point): void {
    if (!mgrTask.isTaskFinished(taskId)) return;
    mgrTask.finishedTask(taskId);
    const icon = this.boxTaskShow.addChild(new Image());
    icon.size(ICON_SIZE, ICON_SIZE);
    icon.anchorX = 0.5;
    icon.anchorY = 0.5;
    loadImg(icon, mgrCfg.get_from_task_db(taskId, 'icon'));
    const start = { ...from };
    this.boxTaskShow.stageToLocal(start);
    icon.pos(start.x, start.y);
    this.fillTasks();
    const box = this.buttonBoxSmall.__node;
    CustomTween.jumpTo(icon, box.localToStage({ ...BOX_MIDDLE }), 1, MOVE_MS, () => {
      mgrSound.play(SOUND_LANDED);
      icon.destroy();
      CustomTween.to(box, { scaleX: 1.1, scaleY: 1.1 }, 100)
        .to({ scaleX: 1, scaleY: 1 }, 100)
        .callback(() => this.onLanded())
        .start();
    });
  }

  private onLanded(): void {
    const isNewGroup = !mgrTask.isCurTurnFinished() && mgrTask.isCurGroupFinished();
    if (isNewGroup) mgrTask.startNewGroup();
    this.moveBar();
    if (isNewGroup) this.fillTasks();
  }

  // ---- the gift

  private showGift(): void {
    const { boxGiftShow, spriteLight, spriteGift, labelTip } = this;
    const start = stagePointOf(this.buttonBoxSmall.__node);
    this.boxTaskShow.visible = false;
    boxGiftShow.visible = true;
    this.spriteTitileGift.visible = false;
    spriteLight.alpha = 0;
    labelTip.alpha = 0;
    CustomTween.to(spriteLight, { alpha: 1 }, MOVE_MS)
      .callback(() => CustomTween.rotateForever(spriteLight, LIGHT_TURN_MS))
      .start();
    CustomTween.to(labelTip, { alpha: 1 }, MOVE_MS).start();

    const home = { x: boxGiftShow.width / 2, y: boxGiftShow.height / 2 };
    boxGiftShow.stageToLocal(start);
    const below = { x: (start.x + home.x) / 2, y: (start.y + home.y) / 2 + DIP };
    spriteGift.visible = true;
    spriteGift.alpha = 0;
    spriteGift.pos(start.x, start.y).scale(0.3);
    CustomTween.bezierCurveMotion(start, below, home, spriteGift, MOVE_MS).start();
    this.add3DEffectAtFront('eff_ui_baoxiang_loop', spriteGift);
    CustomTween.to(spriteGift, { scaleX: 1, scaleY: 1, alpha: 1 }, 300)
      .callback(() => {
        CustomTween.roke(spriteGift);
        spriteGift.on('click', this, this.openGift);
      })
      .start();
  }

  private openGift(): void {
    this.spriteGift.off('click', this, this.openGift);
    this.add3DEffectAtFront('eff_ui_box_flare', stagePointOf(this.spriteGift), 3, 1.3);
    this.spriteGift.visible = false;
    this.boxGiftShow.visible = false;
    mgrTask.settlementCurTurn();
    Timer.callLoop(
      FRAME,
      (timer) => {
        // Until the rewards that stand over this dialog have been taken.
        if (DialogBase.ShowingDialog.at(-1) !== this.name) return;
        timer.stop();
        this.goOn();
      },
      this,
    );
  }
}
