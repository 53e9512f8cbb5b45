/*
 * Offers the exam of the level in the dialog's context and launches it. Opening runs the base
 * dialog first, then adds what depends on the dance tables: the pass score, the icon when no
 * higher level exists, and the guide's target. The price comes from that level's row, as the score
 * shown does, while the exam scene gets its game and score from the row of `mgrDance.relevel`.
 */
import { mgrCfg } from '../../../script/qzframework';
import { mgrDirector, mgrGuide } from '../../../script/qzframework/view';
import { mgrPlayer } from '../../economy/mgrPlayer';
import { ExamOfferDialog } from '../../needs/view/examOfferDialog';
import { mgrSdk } from '../../platform/mgrSdk';
import { showDanceLevel, starsOf } from '../../widgets/danceLevel';
import { mgrDance } from '../mgrDance';

/** Offers the exam for the next dance level. */
export class vDanceUpgradeTipDialog extends ExamOfferDialog {
  override sourceName = 'dialog/vDanceUpgradeTipDialog';
  protected readonly exams = mgrDance;
  protected readonly bannerSwitch = 'dance_upgrade_tip_dialog';
  protected readonly showLevel = showDanceLevel;

  override onOpened(): void {
    super.onOpened();
    const { oldLevel } = this.context;
    // The exam of the last level leads to no other.
    if (!mgrDance.hasNextLevel(oldLevel))
      showDanceLevel(this.imageNewLevelIcon, starsOf(this, 'spriteNewStar'), oldLevel);
    this.labelPassScore.text = String(mgrCfg.get_from_dance_level_db(oldLevel)!.upgradePassScore);
    this.goOnWithLesson();
    mgrSdk.statisCommonEvent(6066);
  }

  /** Without the price the lesson would hold her before a button that only leads to the shop. */
  private goOnWithLesson(): void {
    const [itemId, amount] = this.priceOf(this.context.oldLevel);
    // Holding exactly the price is enough: at a price of 3, an amount of 3 registers the button
    // and 2 rests the guide.
    if (mgrPlayer.getItemAmount(itemId) < amount) mgrGuide.rest();
    else mgrGuide.registerGuideNode('vDanceUpgradeTipDialog.buttonSure', this.buttonJoin.__node);
  }

  protected priceOf(level: number) {
    return mgrCfg.get_from_dance_level_db(level)!.upgradeConsume;
  }

  protected start(): void {
    const { upgradeGameId, upgradePassScore } = mgrCfg.get_from_dance_level_db(mgrDance.relevel)!;
    mgrDirector.warpSceneWidthEffect('vDanceUpgradeGameScene', {
      gameId: upgradeGameId,
      passScore: upgradePassScore,
    });
    this.sendMsg('MSG_GUIDE_EVENT', { id: 'vDanceUpgradeTipDialog.clickButtonSure' });
    this.closeDialog();
  }
}
