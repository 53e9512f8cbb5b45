import { mgrCfg } from '../../../script/qzframework';
import { mgrDirector } from '../../../script/qzframework/view';
import type { RoleAvatar } from '../../avatar/roleAvatar';
import { ExamOfferDialog } from '../../needs/view/examOfferDialog';
import { mgrLearn } from '../mgrLearn';
import { showLearnLevel } from './learnLevel';

/** What the room hands to the offer, and the offer to the exam. */
export interface LearnUpgradeContext {
  oldLevel: number;
  newLevel: number;
  /** She reacts to the answers. */
  roleAvatar?: RoleAvatar;
  /** The offer was declined. */
  fOnCancle?: () => void;
}

export class vLearnUPgradeTipDialog extends ExamOfferDialog<LearnUpgradeContext> {
  override sourceName = 'dialog/vLearnUPgradeTipDialog';
  protected readonly exams = mgrLearn;
  protected readonly bannerSwitch = 'learn_upgrade_tip_dilaog';
  protected readonly showLevel = showLearnLevel;

  override onOpened(): void {
    super.onOpened();
    this.registerListeners({ MSG_END_UPGRADE: () => this.decline() });
  }

  protected priceOf(level: number) {
    return mgrCfg.get_from_learn_level_db(level)!.upgradeConsume;
  }

  protected start(): void {
    mgrDirector.openDialog('vLearnUpgradeMatchDialog', { ...this.context, bDisableInt: true }, true);
    this.closeDialog();
  }

  protected override decline(): void {
    super.decline();
    this.context.fOnCancle?.();
  }
}
