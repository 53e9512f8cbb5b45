import { Label, type Node2D } from '../../../engine/2d';
import {
  ANIMATION_ID,
  type CameraFollow,
  CustomTween,
  mgrLoader,
  mgrSound,
  type QZProgressBar,
  registerTouchHander,
  type ScaleButton,
  Timer,
  unRegisterTouchHander,
} from '../../../script/qzframework';
import {
  DialogBase,
  mgrDirector,
  mgrGuide,
  mgrTip,
  nodeNames,
  type Point,
  type SceneName,
  type WayBack,
} from '../../../script/qzframework/view';
import { PartType } from '../../avatar/partType';
import type { RoleAvatar } from '../../avatar/roleAvatar';
import { turnByDrag } from '../../avatar/turnByDrag';
import { type AdEventSuccessData, mgrAd } from '../../platform/mgrAd';
import { offerOtherGame } from '../../platform/view/vJumpOtherGameNode';
import { isOwned, mgrPart } from '../mgrPart';
import { type Contest, enterContest, flyComments, throwStreamers } from './contestJoin';
import { Dresser, typeOf } from './dresser';
import { CommissionMode, ContestMode, type DressingMode, FreeWearMode } from './dressingModes';
import { PartList } from './partList';
import { showType } from './roomCamera';
import { RoomControls } from './roomControls';
import { TABS, type Tab } from './roomTabs';
import { Showcase } from './showcase';
import { addStageTags } from './stageTags';
import { TargetScore } from './targetScore';
import { TRIAL_EVENT } from './vRoomPart';

/** What the room hands to the panel. */
export interface RoomDialogContext {
  avatar: RoleAvatar;
  cameraFollow: CameraFollow;
  /** A commission to dress for. */
  stageId?: number;
  /** Dressing for the weekly contest. */
  bJoin?: boolean;
  contest: Contest;
  /** Where free wear returns to; without it, to what the room did before. */
  backSceneName?: SceneName;
  backSceneContext?: WayBack;
}

const JOINED_SOUND = 120;
const SLOW_MOVE = 20;
const SAVING = 'vRoomDialog_saving';
/** Colours of points by their number; others keep the label's own. */
const SCORE_COLOURS: Record<number, string> = { 3: '#ffffff', 5: '#4fbaeb', 8: '#fff45c' };

/** The panel in which she is dressed: for herself, for a commission, or for the weekly contest. */
export class vRoomDialog extends DialogBase<RoomDialogContext> {
  override sourceName = 'dialog/vRoomDialog';
  override exportNodeNames = nodeNames(`
    CC_buttonTypeHeadDec CC_buttonTypeHair CC_buttonTypeEarDec CC_buttonTypeDress CC_buttonTypeSockAndShoe
    CC_buttonTypeNeckDec CC_buttonTypeHandDec CC_buttonTypeBack CC_spriteHairTag CC_spriteDressTag
    CC_spriteSockAndShoeTag CC_spriteHeadDecTag CC_spriteEarDecTag CC_spriteNeckDecTag CC_spriteHandDecTag
    CC_spriteBackDecTag CC_boxOperation CC_spriteStageTag CC_boxStageTagList CC_spriteTypeBg CC_buttonSummit
    CC_buttonReset CC_buttonCamera CC_boxPartContainer CC_boxPartList CC_spriteTargetScoreBg
    CC_progressBarTargeScore CC_labelTargeScore CC_spriteEmpty CC_labelTM1 CC_labelTM2 CC_labelTM3
    CC_labelTM4 CC_labelTM5 CC_labelTM6 CC_boxLike CC_spriteLike CC_labelLikeCount CC_spriteJumpOtherGame
    CC_boxBesideList
  `);
  boxOperation!: Node2D;
  /** Where she stands while the list is out. */
  boxBesideList!: Node2D;
  spriteStageTag!: Node2D;
  boxStageTagList!: Node2D;
  spriteTypeBg!: Node2D;
  buttonSummit!: ScaleButton;
  buttonReset!: ScaleButton;
  buttonCamera!: ScaleButton;
  boxPartContainer!: Node2D;
  boxPartList!: Node2D;
  spriteTargetScoreBg!: Node2D;
  progressBarTargeScore!: QZProgressBar;
  labelTargeScore!: Label;
  spriteEmpty!: Node2D;
  boxLike!: Node2D;
  labelLikeCount!: Label;
  spriteJumpOtherGame!: Node2D;

  avatar!: RoleAvatar;
  cameraFollow!: CameraFollow;
  reuseList!: PartList;
  /** A confirmed outfit is on its way; a second tap must not enter it again. */
  bConfirmed = false;
  private mode!: DressingMode;
  private controls!: RoomControls;
  private showcase!: Showcase;
  private dresser!: Dresser;
  private targetScore!: TargetScore;

  /** The poses with which she answers: the first piece must not wait for them. */
  override getPreLoadAnimationIds(): string[] {
    return [...new Set(TABS.map(({ pose }) => pose)), ANIMATION_ID.face.zhayan];
  }

  // ---- opening

  override onOpened(): void {
    this.bindControls();
    this.buildUi();
    this.fillData();
    this.fadeIn();
    this.mode.open();
    this.registerListeners({
      MSG_AD_EVENT_SUCCESSD: (success) => this.onMsgAdSucceeded(success),
      MSG_AD_ROOM_TRY_SUCCESSED: ({ partId }) => this.onMsgTrySucceeded(partId),
      MSG_AD_FAILED_TRY_SUCCESSED: ({ partId }) => this.onMsgTryGranted(partId),
      MSG_SHOP_BUY_SUCCESSED: () => this.reuseList.rebuild(),
      MSG_CLOSE_ROOM_DILAOG: () => this.onTouchButtonBack(),
    });
    this.startGuide();
    mgrTip.showJumpOtherGameDrag(this);
  }

  override onClosed(): void {
    super.onClosed();
    this.showcase?.end();
    this.dresser?.end();
    mgrTip.hideLoadingTip(SAVING);
  }

  private bindControls(): void {
    for (const tab of TABS) {
      this.tabButton(tab).fOnClick = () => {
        this.onSelectType(tab.type);
        if (tab.guide) this.sendMsg('MSG_GUIDE_EVENT', { id: 'vRoomDialog.clickButtonTag' });
      };
    }
    this.buttonReset.fOnClick = () => this.reset();
    this.buttonSummit.fOnClick = () => this.onTouchButtonSure();
    turnByDrag(this.boxOperation, this.context.avatar, (dx, dy) => this.onTouchSpriteBg(dx, dy));
  }

  private buildUi(): void {
    const { avatar, cameraFollow, stageId, bJoin } = this.context;
    this.avatar = avatar;
    this.cameraFollow = cameraFollow;
    if (stageId) this.mode = new CommissionMode(this, stageId);
    else this.mode = bJoin ? new ContestMode(this) : new FreeWearMode(this);
    this.reuseList = new PartList(this.boxPartList, this.spriteEmpty, {
      stageId,
      bFree: !stageId && !bJoin,
      fOnClickPart: (partId) => this.onSelectPart(partId),
      fIsSelected: (partId) => this.isSelectPart(partId),
    });
    this.targetScore = new TargetScore(this, avatar, stageId);
    this.dresser = new Dresser(avatar);
    this.showcase = new Showcase(avatar, this.boxOperation);
  }

  private fillData(): void {
    const { stageId } = this.context;
    this.dresser.wearLastClothes(!!stageId);
    this.spriteStageTag.visible = !!stageId;
    if (stageId) addStageTags(this.boxStageTagList, stageId);
    Timer.callLater(0.1, () => this.refreshTargetScore(100), this);
    this.refreshTag();
  }

  private fadeIn(): void {
    this.controls = new RoomControls(this);
    for (const node of [this.boxLike, ...this.barrageLabels, this.buttonCamera.__node]) node.visible = false;
    showType(this.cameraFollow);
    offerOtherGame(this, this.spriteJumpOtherGame, 'jump_icon_free_wear');
  }

  private startGuide(): void {
    const { spriteStageTag } = this;
    mgrGuide.registerGuideNode('vRoomDialog.spriteTag', spriteStageTag);
    mgrGuide.registerGuideNode('vRoomDialog.buttonSummit', this.buttonSummit.__node);
    mgrGuide.registerGuideNode('vRoomDialog.centerBoard', this.boxBesideList);
    for (const tab of TABS)
      if (tab.guide)
        mgrGuide.registerGuideNode(`vRoomDialog.buttonTag${tab.guide}`, this.tabButton(tab).__node);
    registerTouchHander(spriteStageTag, () => {
      unRegisterTouchHander(spriteStageTag);
      this.sendMsg('MSG_GUIDE_EVENT', { id: 'vRoomDialog.clickSpriteTag' });
    });
  }

  // ---- tabs and list

  private tabButton({ button }: Tab): ScaleButton {
    return this.member(`buttonType${button}`);
  }

  refreshTag(): void {
    for (const tab of TABS) {
      const bSelected = tab.type === this.reuseList.selectedType;
      this.tabButton(tab).__node.getChildAt(1)!.visible = bSelected;
      this.member(`sprite${tab.title}Tag`).visible = bSelected;
    }
  }

  onSelectType(type: PartType): void {
    this.controls.showList();
    showType(this.cameraFollow, type);
    this.showcase.show(type);
    this.reuseList.showType(type);
    this.refreshTag();
  }

  /** A finger on the heroine turns her, and puts the list away. */
  private onTouchSpriteBg(dx: number, dy: number): void {
    if (Math.abs(dx) >= SLOW_MOVE || Math.abs(dy) >= SLOW_MOVE) return;
    this.showcase.show();
    this.controls.showTabs();
    showType(this.cameraFollow);
    this.sendMsg('MSG_GUIDE_EVENT', { id: 'vRoomDialog.clickCenterBoard' });
  }

  fadeOutButton(): void {
    this.showcase.show();
    this.controls.fadeOut();
  }

  fadeInButton(): void {
    this.showcase.show();
    this.controls.fadeIn();
  }

  playSettlementAnimationNormal(): void {
    this.controls.showChoice(false);
  }

  // ---- trying on

  isSelectPart(partId: number): boolean {
    return this.avatar.getPartIds().includes(partId);
  }

  isRecommmend(partId: number): boolean {
    return this.reuseList.isRecommmend(partId);
  }

  isTry(partId: number): boolean {
    return this.reuseList.isTry(partId);
  }

  onSelectPart(partId: number): void {
    if (!isOwned(partId) && !this.isTry(partId)) {
      mgrAd.triggerAdEvent(TRIAL_EVENT, { partId }, true);
      return;
    }
    if (this.isSelectPart(partId)) this.dresser.takeOff(partId);
    else this.putOn(partId);
    this.reuseList.refresh();
    this.refreshTag();
    this.refreshTargetScore(500);
  }

  private reset(): void {
    this.avatar.clear();
    this.avatar.registerAllLoadEndCallback(() => {
      if (!this.destroyed) this.reuseList.refresh();
    });
    this.refreshTargetScore(500);
  }

  private putOn(partId: number): void {
    const type = typeOf(partId);
    this.dresser.putOn(partId, () => {
      if (this.destroyed) return;
      this.reuseList.refresh();
      this.refreshTag();
      // The pose for a back piece does the turning itself.
      if (type === PartType.backDec) this.showcase.show();
      this.dresser.showOff(type);
    });
  }

  private onMsgAdSucceeded({ adEventId, userData }: AdEventSuccessData): void {
    if (adEventId !== TRIAL_EVENT) return;
    this.sendMsg('MSG_AD_ROOM_TRY_SUCCESSED', { partId: Number(userData['partId']) });
  }

  private onMsgTrySucceeded(partId: number): void {
    if (this.isTry(partId)) return;
    this.reuseList.tryPartIds.push(partId);
    this.reuseList.rebuild();
    this.wearTried(partId);
  }

  private onMsgTryGranted(partId: number): void {
    if (!this.isTry(partId)) this.reuseList.tryPartIds.push(partId);
    this.reuseList.refresh();
    this.wearTried(partId);
    this.controls.showChoice(true);
  }

  /** She may wear it already, since she borrowed it before: another tap would take it off. */
  private wearTried(partId: number): void {
    if (!this.isSelectPart(partId)) this.onSelectPart(partId);
  }

  // ---- score

  refreshTargetScore(duration: number): void {
    this.targetScore.refresh(duration);
  }

  /** Lets points rise from a point of the screen. */
  playScoreAdd(score: number, screenPos: Point): void {
    const label = mgrDirector.getTipRoot().addChild(new Label());
    mgrLoader.loadFont('ropeSkippingScore', label);
    label.fontSize = 30;
    label.text = `+${score}`;
    if (SCORE_COLOURS[score]) label.color = SCORE_COLOURS[score];
    label.anchorX = 0.5;
    label.anchorY = 0.5;
    label.pos(screenPos.x, screenPos.y);
    CustomTween.to(label, { y: label.y - 30 }, 300)
      .to({ y: label.y - 40, alpha: 0 }, 500)
      .callback(() => label.destroy())
      .start();
  }

  // ---- leaving

  onTouchButtonSure(): void {
    if (this.bConfirmed) return;
    this.bConfirmed = true;
    if (!this.avatar.bLoading) {
      this.confirm();
      return;
    }
    // A piece that is still loading belongs to the outfit.
    mgrTip.showLoadingTip(SAVING);
    this.avatar.registerAllLoadEndCallback(() => {
      mgrTip.hideLoadingTip(SAVING);
      if (!this.destroyed) this.confirm();
    });
  }

  private confirm(): void {
    mgrPart.setLastClothes(this.avatar.getPartIds());
    this.mode.confirm();
    this.sendMsg('MSG_GUIDE_EVENT', { id: 'vRoomScene.clickButtonSummit' });
  }

  /** The outfit is not kept. */
  onTouchButtonBack(): void {
    this.mode.goBack();
    this.sendMsg('MSG_GUIDE_EVENT', { id: 'vRoomScene.clickButtonBack' });
  }

  private get barrageLabels(): Label[] {
    return [1, 2, 3, 4, 5, 6].map((n) => this.member<Label>(`labelTM${n}`));
  }

  /** Enters her outfit in the contest, and goes there. */
  playJoinAnimation(): void {
    throwStreamers(this);
    enterContest(this.context.contest, this.avatar.getPartIds(), this.boxLike, this.labelLikeCount);
    flyComments(this.barrageLabels);
    const leave = () => {
      if (this.destroyed) return;
      mgrSound.play(JOINED_SOUND);
      mgrDirector.warpSceneWidthEffect('vPvpScene');
      this.destroy();
    };
    this.avatar.perform(ANIMATION_ID.PVP.JOINSHOW, { mixFactor: 0.02, ended: leave });
  }
}
