/*
 * Presents the special task of a monster with its reward and a running countdown. The content is
 * filled in once on opening, while a looping timer redraws the remaining time and closes the
 * dialog when it runs out. Going on closes it as well, sends a message and changes to the work
 * scene.
 */
import type { Image, Label, Node2D } from '../../../../engine/2d';
import {
  formatTime,
  loadAdImg,
  loadImg,
  mgrCfg,
  type ScaleButton,
  Timer,
} from '../../../../script/qzframework';
import { breakLine, DialogBase, mgrDirector } from '../../../../script/qzframework/view';
import { mgrWork } from '../../mgrWork';

const LETTERS_PER_ROW = 16;

/** A monster that won't wait for ever, and what it promises. */
export class vSpecialTaskPreviewDialog extends DialogBase {
  override sourceName = 'dialog/vSpecialTaskPreviewDialog';
  override exportNodeNames = [
    'CC_spriteMonster',
    'CC_labelTask',
    'CC_labelLeftTime',
    'CC_imageReward',
    'CC_labelReward',
    'CC_buttonGo',
    'CC_buttonClose',
  ];
  spriteMonster!: Node2D;
  labelTask!: Label;
  labelLeftTime!: Label;
  imageReward!: Image;
  labelReward!: Label;
  buttonGo!: ScaleButton;
  buttonClose!: ScaleButton;

  override onOpened(): void {
    this.buttonGo.fOnClick = () => this.start();
    this.buttonClose.fOnClick = () => this.closeDialog();
    this.fillData();
    Timer.callLoop(1, () => this.refreshLeftTime(), this);
  }

  private fillData(): void {
    // With no monster found, the picture, text and reward are left as they are, and only the time
    // is refreshed.
    const monster = mgrCfg.get_from_monster_db(mgrWork.getSpecialTaskMonsterId());
    if (monster) {
      // Takes the first reward pair alone, so there must be one: [[5, 20]] gives item 5 and the
      // label "x20".
      const [[itemId, amount]] = monster.specialReward;
      loadAdImg(this.spriteMonster, monster.pic);
      this.labelTask.text = breakLine(monster.specialTaskDesc, LETTERS_PER_ROW);
      loadImg(this.imageReward, mgrCfg.get_from_item_template_db(itemId, 'icon'));
      this.labelReward.text = `x${amount}`;
    }
    // Draws the time right away instead of waiting for the timer's first tick.
    this.refreshLeftTime();
  }

  private refreshLeftTime(): void {
    const seconds = mgrWork.getSpecialLeftTime();
    // At zero or below nothing is written any more; 3661 seconds would read 01:01:01.
    if (seconds <= 0) this.closeDialog();
    else this.labelLeftTime.text = `任务剩余时间: ${formatTime(seconds, '%H:%M:%S')}`;
  }

  private start(): void {
    this.closeDialog();
    this.sendMsg('MSG_START_SPECIAL_MONSTER_TASK');
    // The flag tells the scene being opened that it was entered for the special task.
    mgrDirector.warpSceneWidthEffect('vMergeScene', { sceneName: 'work', bStartSpecialMonsterTask: true });
  }
}
