import type { Image, Label, Node2D } from '../../../engine/2d';
import {
  AD_EVENT_ID,
  Const,
  CustomTween,
  loadImg,
  mgrCfg,
  mgrSound,
  type ScaleButton,
} from '../../../script/qzframework';
import { DialogBase, mgrDirector, mgrGuide, mgrTip, nodeNames } from '../../../script/qzframework/view';
import { mgrPlayer } from '../../economy/mgrPlayer';
import { mgrStory } from '../../economy/mgrStory';
import { mgrAd } from '../../platform/mgrAd';
import { mgrSdk } from '../../platform/mgrSdk';
import { type NativeBlock, startNativeBlock } from '../../platform/view/nativeBlock';
import { reportOffer } from '../../platform/view/videoOffer';
import { heldOfMost } from '../../widgets/counts';
import { vStarLevelItem } from '../../widgets/vStarLevelItem';
import { mgrStage } from '../mgrStage';

const { free_start_stage: FREE_START } = AD_EVENT_ID.VIDEO;
const EMBED = 'em_stage_preview';
const OPEN_SOUND = 208;
const STATIS_OPEN = 900;
const POP = 300;
const STAR_SCALE = 0.7;
/** Distance of the stars from the frame of the reward. */
const STARS_BELOW = 10;

/** Who asks for her, in which style, and what it brings; from here a commission starts. */
export class vStagePreviewDialog extends DialogBase<{ stageId: number }> implements NativeBlock {
  override sourceName = 'dialog/vStagePreviewDialog';
  override exportNodeNames = nodeNames(`
    CC_spriteBg01 CC_spriteBg02 CC_spriteTitle1 CC_spriteTitle2 CC_spriteRole CC_labelDesc
    CC_spriteRewardPart CC_spriteRewardProp CC_imageRewardIconPart CC_imageRewardIconProp
    CC_labelRewardAmount CC_labelCount CC_buttonStart CC_buttonStartAd CC_spriteAdIcon CC_labelAdWish
    CC_buttonAdd CC_buttonClose CC_spriteNativeEmbed CC_spriteNativeIcon CC_labelNativeTitle
    CC_labelNativeDesc CC_buttonNativeGo CC_labelNativeGo CC_spriteNativeAdTag
  `);
  spriteTitle1!: Node2D;
  spriteTitle2!: Node2D;
  spriteRole!: Image;
  labelDesc!: Label;
  spriteRewardPart!: Node2D;
  spriteRewardProp!: Node2D;
  imageRewardIconPart!: Image;
  imageRewardIconProp!: Image;
  labelRewardAmount!: Label;
  labelCount!: Label;
  buttonStart!: ScaleButton;
  buttonStartAd!: ScaleButton;
  buttonAdd!: ScaleButton;
  buttonClose!: ScaleButton;
  spriteNativeEmbed!: Node2D;
  spriteNativeIcon!: Image;
  labelNativeTitle!: Label;
  labelNativeDesc!: Label;
  labelNativeGo!: Label;
  private bStarting = false;
  private stars: vStarLevelItem | null = null;

  override onOpened(): void {
    this.buttonClose.fOnClick = () => this.closeDialog();
    this.buttonStart.fOnClick = () => this.onTouchButtonStart();
    this.buttonStartAd.fOnClick = () => mgrAd.triggerAdEvent(FREE_START, null, true);
    this.buttonAdd.__node.visible = false;
    this.fillData();
    this.chooseStartButton();
    this.registerListeners({
      MSG_ITEM_AMOUNT_CHANGED: () => this.fillData(),
      MSG_AD_EVENT_SUCCESSD: ({ adEventId }) => {
        if (adEventId === FREE_START) this.startStage();
      },
    });
    mgrGuide.registerGuideNode('vStagePreviewDialog.buttonSure', this.buttonStart.__node);
    startNativeBlock(this, EMBED, (block, scale) =>
      CustomTween.to(block, { scaleX: scale, scaleY: scale }, POP).start(),
    );
    mgrSound.playAfterClick(OPEN_SOUND, this);
    mgrSdk.statisCommonEvent(STATIS_OPEN);
  }

  override onAnimationFinished(): void {
    mgrTip.showJumpOtherGameBanner(this, 'stage_preview_dialog');
  }

  private get energy(): number {
    return mgrPlayer.getItemAmount(Const.ITEM_ID_ENERGY);
  }

  private fillData(): void {
    const stage = mgrCfg.get_from_stage_db(this.context.stageId);
    if (!stage) return;
    this.spriteTitle1.visible = stage.type === 1;
    this.spriteTitle2.visible = stage.type === 2;
    loadImg(this.spriteRole, stage.rolePic);
    this.labelDesc.text = stage.desc;
    this.labelCount.text = heldOfMost(Const.ITEM_ID_ENERGY);
    const reward = stage.passReward.at(-1);
    if (reward) this.showReward(reward[0], reward[1]);
  }

  private showReward(itemId: number, amount: number): void {
    const part = mgrCfg.get_from_part_db(itemId);
    this.spriteRewardPart.visible = part !== undefined;
    this.spriteRewardProp.visible = part === undefined;
    const icon = mgrCfg.get_from_item_template_db(itemId, 'icon');
    loadImg(part ? this.imageRewardIconPart : this.imageRewardIconProp, icon);
    this.labelRewardAmount.text = `x${amount}`;
    if (!part || this.stars) return;
    const { width, height } = this.spriteRewardPart;
    this.stars = this.spriteRewardPart.addChild(new vStarLevelItem({}));
    this.stars.scale(STAR_SCALE);
    this.stars.pos(width / 2, height + STARS_BELOW);
    this.stars.fillByData(part.level);
  }

  /** Without energy a video starts the commission, if one can be had. */
  private chooseStartButton(): void {
    const bAd = this.energy <= 0 && mgrAd.preCheckCanTriggerAdEvent(FREE_START);
    this.buttonStartAd.__node.visible = bAd;
    this.buttonStart.__node.visible = !bAd;
    if (bAd) reportOffer(FREE_START);
  }

  // ---- starting

  private onTouchButtonStart(): void {
    if (this.bStarting) return;
    const { stageId } = this.context;
    if (mgrStage.checkStageCost(stageId)) {
      this.bStarting = true;
      const storyId = mgrCfg.get_from_stage_db(stageId, 'storyId');
      const start = () => this.startStage();
      if (storyId) {
        mgrStory.startWithStoryId(storyId, { bShowSkip: true, skipCallback: start, finishCallback: start });
      } else {
        start();
        mgrTip.showMsgTip('次数-1');
      }
    } else mgrTip.showMsgTip('次数不足!');
    this.sendMsg('MSG_GUIDE_EVENT', { id: 'vStagePreviewDialog.clickButtonSure' });
  }

  private startStage(): void {
    if (this.__bClosing) return;
    const { stageId } = this.context;
    this.closeDialog();
    mgrStage.beginStage(stageId);
    mgrDirector.open2DScene('vMergeScene', { stageId, sceneName: 'replacement' });
  }
}
