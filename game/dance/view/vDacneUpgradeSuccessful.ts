/*
 * Shows the result of a passed exam. To the common result dialog it adds a share button, confetti
 * over the old level's badge and two ties to the guide. It does so by overriding steps of the base
 * class, and most of them call the base as well.
 */
import type { Label, Node2D } from '../../../engine/2d';
import { layoutH, MODEL_ID, type ScaleButton } from '../../../script/qzframework';
import { mgrGuide, stagePointOf } from '../../../script/qzframework/view';
import { offerShare } from '../../widgets/shareButton';
import { ExamResultDialog } from './examResultDialog';

const CONFETTI = MODEL_ID.effect.eff_ui_giftbag_cc;
const CONFETTI_SECONDS = 3;

export class vDacneUpgradeSuccessful extends ExamResultDialog {
  override sourceName = 'dialog/vDacneUpgradeSuccessful';
  protected override readonly sounds = [204, 205];
  boxButtonLayout!: Node2D;
  buttonShare!: ScaleButton;
  spriteShareIcon!: Node2D;
  labelShareAmount!: Label;

  constructor(context?: ConstructorParameters<typeof ExamResultDialog>[0]) {
    super(context);
    // The list belongs to the base class, so it can be extended only after super has run.
    this.exportNodeNames.push(
      'CC_boxButtonLayout',
      'CC_buttonShare',
      'CC_spriteShareIcon',
      'CC_labelShareAmount',
      'CC_label2',
    );
  }

  protected override get buttons(): Node2D[] {
    // The share button comes first, ahead of those of the base.
    return [this.buttonShare.__node, ...super.buttons];
  }

  override onOpened(): void {
    super.onOpened();
    // The guide knows the button by this key, which is not the name of the class.
    mgrGuide.registerGuideNode('vDanceUpgradeSettlementDialog.buttonSure', this.buttonSure.__node);
  }

  override getPreLoadModelIds(): string[] {
    return [CONFETTI];
  }

  protected override onBadgeChange(): void {
    this.add3DEffectAtFront(CONFETTI, stagePointOf(this.imageOldLevelIcon), CONFETTI_SECONDS);
  }

  protected override onButtonsCome(): void {
    offerShare(this);
    // The row is arranged last, once offerShare has dealt with its button.
    layoutH(this.boxButtonLayout, 16, 0.5, false);
  }

  protected override confirm(): void {
    // The base confirms first; the guide hears of the click afterwards.
    super.confirm();
    this.sendMsg('MSG_GUIDE_EVENT', { id: 'vDanceUpgradeSettlementDialog.clickButtonSure' });
  }
}
