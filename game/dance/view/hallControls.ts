import type { Image, Label, Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import {
  Const,
  CustomTween,
  Layout,
  QZPROGRESSBAR_STYLE,
  type QZProgressBar,
  type ScaleButton,
} from '../../../script/qzframework';
import { mgrDirector, nodeNames, vTopBar } from '../../../script/qzframework/view';
import { onTouchPotionButton, type PotionButton, showPotionCount } from '../../needs/view/potionButton';
import { callForExam } from '../../needs/view/practice';
import { bindShortcuts } from '../../needs/view/shortcuts';
import { vInteractionMainNode } from '../../needs/view/vInteractionMainNode';
import { pinBackButton } from '../../widgets/backButton';
import { showDanceLevel, starsOf } from '../../widgets/danceLevel';
import { Entrances } from '../../widgets/entrances';
import { showRoleLevel } from '../../widgets/roleLevelBadge';
import { mgrDance } from '../mgrDance';
import { HallStage } from './hallStage';

const TOP_BAR_Y = 20;
const BACK_WAY = { x: -300 };
const PANEL_WAY = { x: 200 };
const BAR_WAY = { y: 500 };
const MOVE_MS = 300;
const BAR_MS = 500;
const FILL_MS = 500;
const HOME_MS = 100;
const COMPOSER_DELAY = 200;
const DRESS_UP_DELAY = 400;
const NODE_NAMES = nodeNames(`
  CC_buttonBack CC_boxGuideDragNode1 CC_boxGuideDragNode2 CC_spriteRewardBg CC_progressBarReward
  CC_imageGift CC_buttonLevel CC_progressBarLevel CC_labelLevel CC_buttonPotion CC_spritePotionCountBg
  CC_labelPotionCount CC_buttonDanceChallenge CC_buttonFreeWear CC_buttonDanceEditor CC_boxGuideYinxiang
  CC_boxLevel CC_progressBarLearnLevel CC_spriteLearnLevelIcon CC_spriteJumpOtherGame CC_spriteStar1
  CC_spriteStar2 CC_spriteStar3 CC_spriteStar4 CC_spriteStar5
`);

/** The dance hall's buttons, bars and panels. */
export abstract class HallControls extends HallStage {
  override exportNodeNames = NODE_NAMES;
  buttonBack!: ScaleButton;
  boxGuideDragNode1!: Node2D;
  boxGuideDragNode2!: Node2D;
  spriteRewardBg!: Node2D;
  progressBarReward!: QZProgressBar;
  imageGift!: Node2D;
  buttonLevel!: ScaleButton;
  progressBarLevel!: QZProgressBar;
  labelLevel!: Label;
  buttonPotion!: ScaleButton;
  spritePotionCountBg!: Node2D;
  labelPotionCount!: Label;
  buttonDanceChallenge!: ScaleButton;
  buttonFreeWear!: ScaleButton;
  buttonDanceEditor!: ScaleButton;
  boxGuideYinxiang!: Node2D;
  boxLevel!: Node2D;
  progressBarLearnLevel!: QZProgressBar;
  spriteLearnLevelIcon!: Image;
  spriteJumpOtherGame!: Node2D;

  private mainNode!: vInteractionMainNode;
  private readonly entrances = new Entrances();

  protected addBars(): void {
    const root = this.nodeResource!;
    Layout.widget(0.5, TOP_BAR_Y, root.addChild(new vTopBar()), { x: 0.5, y: 0 });
    this.mainNode = root.addChild(new vInteractionMainNode());
    Layout.widget(0.5, mgrDirector.height, this.mainNode, { x: 0.5, y: 1 });
    this.progressBarLearnLevel.barName = this.progressBarLearnLevel.__node.name;
    this.progressBarLearnLevel.style = QZPROGRESSBAR_STYLE.fan;
    showRoleLevel(this);
  }

  /** All of it waits out of sight. */
  protected placeControls(): void {
    pinBackButton(this.buttonBack.__node);
    this.entrances.hideAway(this.buttonBack.__node, BACK_WAY);
    this.entrances.hideAway(this.spriteRewardBg, PANEL_WAY);
    this.entrances.hideAway(this.boxLevel, PANEL_WAY);
    this.entrances.hideAway(this.mainNode, BAR_WAY);
    for (const { __node } of this.roundButtons) __node.visible = false;
  }

  // ---- where the buttons lead

  protected bindButtons(): void {
    bindShortcuts('vDanceScene', this.buttonDanceChallenge, this.buttonDanceEditor, this.buttonFreeWear);
    this.buttonLevel.fOnClick = () => mgrDirector.openDialog('vSettingDialog');
    this.buttonPotion.fOnClick = () => onTouchPotionButton(this.potion);
    CustomTween.heartBeat(this.spritePotionCountBg);
  }

  private get potion(): PotionButton {
    return {
      potionId: Const.ITEM_ID_INTERACTION_DANCE,
      button: this.buttonPotion,
      countBg: this.spritePotionCountBg,
      count: this.labelPotionCount,
      drink: () => mgrDance.reduceProgress(),
    };
  }

  protected showPotions(): void {
    showPotionCount(this.potion);
  }

  // ---- coming and going

  private get roundButtons(): ScaleButton[] {
    const { buttonLevel, buttonDanceChallenge, buttonPotion, buttonDanceEditor, buttonFreeWear } = this;
    return [buttonLevel, buttonDanceChallenge, buttonPotion, buttonDanceEditor, buttonFreeWear];
  }

  protected backIn(): void {
    this.entrances.slideIn(this.buttonBack.__node, MOVE_MS);
  }

  protected buttonsIn(): void {
    const delays = new Map([
      [this.buttonDanceEditor, COMPOSER_DELAY],
      [this.buttonFreeWear, DRESS_UP_DELAY],
    ]);
    for (const button of this.roundButtons) this.entrances.popIn(button, delays.get(button));
  }

  protected buttonsOut(): void {
    for (const button of this.roundButtons) this.entrances.popOut(button, MOVE_MS);
  }

  protected gaugesIn(): void {
    this.entrances.slideIn(this.mainNode, BAR_MS, Ease.backOut);
  }

  protected gaugesOut(): void {
    this.entrances.slideOut(this.mainNode, BAR_WAY, BAR_MS, Ease.backOut);
  }

  protected panelsIn(): void {
    for (const panel of [this.spriteRewardBg, this.boxLevel]) this.entrances.slideIn(panel, MOVE_MS);
  }

  protected panelsOut(): void {
    for (const panel of [this.spriteRewardBg, this.boxLevel])
      this.entrances.slideOut(panel, PANEL_WAY, MOVE_MS);
  }

  // ---- what a practice has brought

  private get starShare(): number {
    const [stars, needed] = mgrDance.getDanceUpgradeProgress();
    return stars / needed;
  }

  protected showPractice(): void {
    this.boxLevel.rotation = 0;
    this.progressBarReward.progress = 0;
    this.progressBarLearnLevel.progress = this.starShare;
    showDanceLevel(this.spriteLearnLevelIcon, starsOf(this, 'spriteStar'), mgrDance.relevel);
  }

  protected fillReward(progress: number): void {
    CustomTween.to(this.progressBarReward, { progress }, FILL_MS).start();
  }

  protected fillStars(): void {
    CustomTween.to(this.progressBarLearnLevel, { progress: Math.min(this.starShare, 1) }, FILL_MS).start();
  }

  /** Her badge calls for the exam, and goes home. */
  protected celebrateLevel(done: () => void): void {
    const { boxLevel } = this;
    const goHome = () => {
      boxLevel.rotation = 0;
      this.entrances.slideIn(boxLevel, HOME_MS, undefined, done);
    };
    callForExam(boxLevel, this.progressBarLearnLevel).callback(goHome).start();
  }
}
