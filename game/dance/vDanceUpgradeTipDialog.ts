/*
 * Fills the dialog from the database row of the current level and then waits for one of two
 * buttons. That row describes the exam for leaving the level, so price, pass score and game id
 * come from the old level and not from the new one. The levels shown come from the dialog's
 * context, while joining reads the level that mgrDance holds at that moment. Closing changes
 * nothing else; joining first has to get past mgrDance, and only then does the scene change.
 */
import type { Image, Label } from '../../engine/2d';
import { mgrCfg } from '../../script/qzframework/cfg/mgrCfg';
import type { ScaleButton } from '../../script/qzframework/component/ScaleButton';
import { loadImg } from '../../script/qzframework/tools/images';
import { DialogBase } from '../../script/qzframework/view/dialogBase';
import { mgrDirector } from '../../script/qzframework/view/mgrDirector';
import { mgrGuide } from '../../script/qzframework/view/mgrGuide';
import { mgrTip } from '../../script/qzframework/view/mgrTip';
import { mgrSdk } from '../platform/mgrSdk';
import { showDanceLevel, starsOf } from './danceLevel';
import { mgrDance } from './mgrDance';
import { showRewards } from './vDanceUpgradeSettlementReward';

/** Offers the exam for the next dance level: what it costs, what it asks for, and what there is to win. */
export class vDanceUpgradeTipDialog extends DialogBase {
  override sourceName = 'dialog/vDanceUpgradeTipDialog';
  /**
   * The stars have no fields below, because starsOf finds them by the start of their name, such as
   * 'spriteOldStar'.
   */
  override exportNodeNames = [
    'CC_imageOldLevelIcon',
    'CC_spriteOldStar1',
    'CC_spriteOldStar2',
    'CC_spriteOldStar3',
    'CC_spriteOldStar4',
    'CC_spriteOldStar5',
    'CC_imageNewLevelIcon',
    'CC_spriteNewStar1',
    'CC_spriteNewStar2',
    'CC_spriteNewStar3',
    'CC_spriteNewStar4',
    'CC_spriteNewStar5',
    'CC_buttonJoin',
    'CC_spriteConsumeIcon',
    'CC_labelConsumeAmount',
    'CC_spriteTitle',
    'CC_buttonClose',
    'CC_labelPassScore',
    'CC_boxRewardList',
  ];
  imageOldLevelIcon!: Image;
  imageNewLevelIcon!: Image;
  buttonJoin!: ScaleButton;
  spriteConsumeIcon!: Image;
  labelConsumeAmount!: Label;
  buttonClose!: ScaleButton;
  labelPassScore!: Label;
  boxRewardList!: Image;

  override onOpened(): void {
    this.fillData();
    this.buttonClose.fOnClick = () => this.closeDialog();
    this.buttonJoin.fOnClick = () => this.join();
    // Registered under the name buttonSure, although the node is buttonJoin; the tutorial has to
    // ask for it by this key.
    mgrGuide.registerGuideNode('vDanceUpgradeTipDialog.buttonSure', this.buttonJoin.__node);
    mgrSdk.statisCommonEvent(6066);
  }

  override onAnimationFinished(): void {
    mgrTip.showJumpOtherGameBanner(this, 'dance_upgrade_tip_dialog');
  }

  private fillData(): void {
    const { oldLevel, newLevel } = this.context;
    const newStars = starsOf(this, 'spriteNewStar');
    showDanceLevel(this.imageOldLevelIcon, starsOf(this, 'spriteOldStar'), oldLevel);
    // The exam of the last level leads to no other.
    showDanceLevel(this.imageNewLevelIcon, newStars, mgrDance.hasNextLevel(oldLevel) ? newLevel : oldLevel);
    const { upgradeConsume, upgradePassScore } = mgrCfg.get_from_dance_level_db(oldLevel)!;
    // The price is a pair of item id and amount: [7, 20] would show the icon of item 7 and the
    // text "20参加".
    const [itemId, amount] = upgradeConsume;
    loadImg(this.spriteConsumeIcon, mgrCfg.get_from_item_template_db(itemId, 'icon'));
    this.labelConsumeAmount.text = `${amount}参加`;
    this.labelPassScore.text = String(upgradePassScore);
    showRewards(this.boxRewardList, mgrDance.getSuccessfulRewars());
  }

  /**
   * When startUpgradeGame refuses, the method ends at once: the dialog stays open, no scene is
   * loaded and the tutorial hears of no click. Otherwise the game id and pass score travel to the
   * game scene as its context.
   */
  private join(): void {
    if (!mgrDance.startUpgradeGame()) return;
    const { upgradeGameId, upgradePassScore } = mgrCfg.get_from_dance_level_db(mgrDance.relevel)!;
    const context = { gameId: upgradeGameId, passScore: upgradePassScore };
    mgrDirector.warpSceneWidthEffect('vDanceUpgradeGameScene', context);
    this.sendMsg('MSG_GUIDE_EVENT', { id: 'vDanceUpgradeTipDialog.clickButtonSure' });
    this.closeDialog();
  }
}
