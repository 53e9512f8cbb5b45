import type { Label } from '../../../engine/2d';
import { CustomTween, mgrCfg, mgrLoader, mgrSound } from '../../../script/qzframework';
import { DialogBase, mgrDirector, mgrTip } from '../../../script/qzframework/view';
import { mgrLearn } from '../mgrLearn';
import type { LearnUpgradeContext } from './vLearnUPgradeTipDialog';

const SECONDS = 5;
const PEOPLE = 100;
const SOUND = 125;
const BANNER_SWITCH = 'learn_upgrade_match_dialog';
const FADE_MS = 500;

/** A hundred others gather for the exam while five seconds are counted down. */
export class vLearnUpgradeMatchDialog extends DialogBase<LearnUpgradeContext> {
  override sourceName = 'dialog/vLearnUpgradeMatchDialog';
  override exportNodeNames = ['CC_labelTime', 'CC_labelPerson'];
  labelTime!: Label;
  labelPerson!: Label;

  override onOpened(): void {
    mgrLoader.loadFont('learnUpgradeMatch', this.labelTime);
    this.show(SECONDS);
    this.fetchPictures();
    mgrTip.showJumpOtherGameBanner(this, BANNER_SWITCH);
  }

  override customWait(endCallback: () => void): void {
    endCallback();
    const root = this.nodeResource!;
    root.alpha = 0;
    CustomTween.to(root, { alpha: 1 }, FADE_MS)
      .callback(() => this.countDown())
      .start();
  }

  /** The exam's clock won't wait for a question's pictures. */
  private fetchPictures(): void {
    const types = mgrCfg.get_from_learn_level_db(mgrLearn.getLevel())!.examinationQuestionTypes;
    const iconOf = (itemId: string) => mgrCfg.get_from_item_template_db(Number(itemId), 'icon');
    mgrCfg.forDb_from_question_db((_key, { type, parm1, parm2, answer1, answer2, rule }) => {
      if (!types.includes(type)) return;
      for (const path of [parm1, parm2, answer1, answer2, ...rule.split(',').map(iconOf)])
        if (path?.endsWith('.png')) mgrLoader.Load2dRes(path, 'texture', this, () => {});
    });
  }

  override isBusy(): boolean {
    return true;
  }

  private countDown(): void {
    mgrSound.playAfterClick(SOUND, this);
    CustomTween.actionFloat(this.labelTime, SECONDS, 0, SECONDS * 1000, (left) => this.show(left))
      .delayTime(FADE_MS)
      .callback(() => this.goOn())
      .start();
  }

  private show(secondsLeft: number): void {
    const people = PEOPLE - Math.floor((secondsLeft / SECONDS) * PEOPLE);
    this.labelTime.text = String(Math.ceil(secondsLeft));
    this.labelPerson.text = `已匹配到${people}人`;
  }

  private goOn(): void {
    mgrDirector.openDialog('vLearnUpgradeDialog', this.context, true);
    this.closeDialog();
  }
}
