/*
 * Runs dressing up in the room, from the tabs through the list and trying on to the score. A tab
 * fills the list, and a tapped piece goes on or comes off; one that is neither owned nor on trial
 * leads to an advert first, and its success comes back by messages that end in the same tap
 * handler. What is worn is read from the avatar, while the selected type and the trial ids are
 * kept here. Whatever needs loaded models waits in load callbacks, which may outlive the panel.
 * Subclasses supply the opening for their purpose and what confirming and leaving do.
 */
import { Label } from '../../../engine/2d';
import {
  ANIMATION_ID,
  CustomTween,
  mgrCfg,
  mgrLoader,
  mgrSound,
  QZPROGRESSBAR_STYLE,
  registerTouchHander,
  Timer,
  unRegisterTouchHander,
} from '../../../script/qzframework';
import { mgrDirector, mgrGuide, mgrTip, ReuseList } from '../../../script/qzframework/view';
import { PartType } from '../../avatar/partType';
import { turnByDrag } from '../../avatar/turnByDrag';
import { type AdEventSuccessData, mgrAd } from '../../platform/mgrAd';
import { reportOffer } from '../../platform/view/videoOffer';
import { isOwned, mgrPart } from '../mgrPart';
import { mgrStage } from '../mgrStage';
import { canTryMore, listParts } from '../roomParts';
import { showType } from './roomCamera';
import { RoomControls, TABS } from './roomControls';
import { addStageTags } from './stageTags';
import { type RoomPartData, TRIAL_EVENT, vRoomPart } from './vRoomPart';

/**
 * Negative, so neighbouring rows move closer together than their own height.
 */
const ROW_SPACE = -10;
const MOST_ROWS = 10;
const PUT_ON_SOUND = 119;
const FADE = 0.1;
/**
 * Two keys, so that the end of one load does not lift the blocker of the other.
 */
const LOADING_AVATAR = 'vRoomScene_loadingAvatar';
const LOADING_PART = 'vRoomScene_loadingPart';
/** Colours of points by their number; others keep the label's own. */
const SCORE_COLOURS: Record<number, string> = { 3: '#ffffff', 5: '#4fbaeb', 8: '#fff45c' };

/**
 * Expects an id from the part table; an unknown one throws here.
 */
const typeOf = (partId: number): PartType => mgrCfg.get_from_part_db(partId)!.type;

/** The dress-up panel whatever she dresses for: the list, trying on, and the score for a commission. */
export abstract class RoomPanel extends RoomControls {
  /**
   * Set in buildUi while the panel opens, and not to be used before.
   */
  reuseList!: ReuseList<RoomPartData>;
  /**
   * Null until a tab is chosen; rebuildList does nothing before that.
   */
  selectedType: PartType | null = null;
  /** Tried on through an advert, while the panel lives. */
  readonly tryPartIds: number[] = [];

  abstract onTouchButtonSure(): void;
  /**
   * Also called for MSG_CLOSE_ROOM_DILAOG, so it must work without a tap on a button.
   */
  abstract onTouchButtonBack(): void;
  /** What the purpose of dressing adds to the opening. */
  protected abstract openMode(): void;

  /**
   * A stage id of 0 becomes undefined too, so a test for truth and a test against undefined agree
   * everywhere below.
   */
  protected get stageId(): number | undefined {
    return this.context.stageId || undefined;
  }

  protected get isFreeWear(): boolean {
    return !this.stageId && !this.context.bJoin;
  }

  /** The poses with which she answers: the first piece must not wait for them. */
  override getPreLoadAnimationIds(): string[] {
    // Tabs may share a pose; the set asks for each one once. The wink that goes with every pose is
    // added at the end.
    return [...new Set(TABS.map(({ pose }) => pose)), ANIMATION_ID.face.zhayan];
  }

  // ---- opening

  override onOpened(): void {
    this.progressBarTargeScore.style = QZPROGRESSBAR_STYLE.ver;
    mgrLoader.loadFont('stageTargetScore', this.labelTargeScore);
    this.bindControls();
    // Has to come before fillData, which dresses the avatar that is set here.
    this.buildUi();
    this.fillData();
    this.fadeIn();
    this.buttonCamera.__node.visible = false;
    // Comes after the common set-up, so a purpose can still change what that left, such as the
    // hidden camera button.
    this.openMode();
    this.registerListeners({
      MSG_AD_EVENT_SUCCESSD: (success) => this.onMsgAdSucceeded(success),
      MSG_AD_ROOM_TRY_SUCCESSED: ({ partId }) => this.onMsgTrySucceeded(partId),
      MSG_AD_FAILED_TRY_SUCCESSED: ({ partId }) => this.onMsgTryGranted(partId),
      MSG_SHOP_BUY_SUCCESSED: () => this.rebuildList(),
      MSG_CLOSE_ROOM_DILAOG: () => this.onTouchButtonBack(),
    });
    this.startGuide();
    mgrTip.showJumpOtherGameDrag(this);
  }

  override onClosed(): void {
    super.onClosed();
    // She may leave the stage while a piece is still loading, and then nobody would take the blockers away.
    mgrTip.hideLoadingTip(LOADING_AVATAR);
    // Hiding is keyed, so this also covers a piece put on just before she left.
    mgrTip.hideLoadingTip(LOADING_PART);
  }

  private bindControls(): void {
    for (const tab of TABS) {
      this.tabButton(tab).fOnClick = () => {
        this.onSelectType(tab.type);
        // Sent after the type is selected, so the guide goes on when the list is already filled.
        if (tab.guide) this.sendMsg('MSG_GUIDE_EVENT', { id: 'vRoomDialog.clickButtonTag' });
      };
    }
    this.buttonReset.fOnClick = () => this.avatar.clear();
    this.buttonSummit.fOnClick = () => this.onTouchButtonSure();
    // The field for the avatar is not set yet at this point, so the one from the context is handed
    // over. The click handlers above read the field only when they run.
    turnByDrag(this.boxOperation, this.context.avatar, (dx, dy) => this.onTouchSpriteBg(dx, dy));
  }

  private buildUi(): void {
    this.avatar = this.context.avatar;
    this.cameraFollow = this.context.cameraFollow;
    this.reuseList = this.boxPartList.addChild(new ReuseList<RoomPartData>(1, 0, MOST_ROWS));
    this.reuseList.size(this.boxPartList.width, this.boxPartList.height);
    this.reuseList.setItemClass(vRoomPart);
    this.reuseList.setSpaceY(ROW_SPACE);
    // Read once at opening: a list opened during the guide does not scroll, so the pieces keep
    // their places.
    this.reuseList.setVerticalMoveEnable(!mgrGuide.isGuiding());
  }

  private fillData(): void {
    const { avatar, stageId } = this;
    if (!stageId) this.wearLastClothes();
    avatar.fillByPartIds(mgrPart.getLastClothes(true));
    // The blocker goes up before the callback is registered, so a load that ends at once still
    // takes it down.
    mgrTip.showLoadingTip(LOADING_AVATAR);
    avatar.registerLoadEndCallback(() => mgrTip.hideLoadingTip(LOADING_AVATAR));
    this.spriteStageTag.visible = stageId !== undefined;
    this.spriteTargetScoreBg.visible = stageId !== undefined;
    if (stageId) {
      addStageTags(this.boxStageTagList, stageId);
      this.labelTargeScore.text = String(mgrCfg.get_from_stage_db(stageId, 'passScore'));
    }
    this.progressBarTargeScore.progress = 0;
    Timer.callLater(0.1, () => this.refreshTargetScore(100), this);
    this.refreshTag();
  }

  /** What she has kept on since she dressed here before, without saving it, comes off. */
  private wearLastClothes(): void {
    const partIds = mgrPart.getLastClothes();
    const types = partIds.map(typeOf);
    // Only types missing from the saved outfit are cleared; the others are left to the fill below.
    // With hair and a dress saved, an earring comes off, while another hair piece is simply
    // replaced.
    for (const partId of this.avatar.getPartIds()) if (!types.includes(typeOf(partId))) this.takeOff(partId);
    this.avatar.fillByPartIds(partIds);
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
      // Removed on the first touch, so the guide hears of it once.
      unRegisterTouchHander(spriteStageTag);
      this.sendMsg('MSG_GUIDE_EVENT', { id: 'vRoomDialog.clickSpriteTag' });
    });
  }

  // ---- the list

  onSelectType(type: PartType): void {
    // Compared before selectedType is overwritten; afterwards the two would be equal at each call
    // and the list would keep its scroll for a new type.
    const bSame = type === this.selectedType;
    this.selectedType = type;
    this.showList();
    showType(this.cameraFollow, type);
    this.turnFor(type);
    const { stageId, tryPartIds } = this;
    // A trial needs both an advert that can be had now and room for one more trial.
    const bTrials = mgrAd.preCheckCanTriggerAdEvent(TRIAL_EVENT) && canTryMore(tryPartIds);
    if (stageId && bTrials) this.reportOffers(stageId, type);
    const listed = listParts({ type, stageId, bFree: this.isFreeWear, tryPartIds, bTrials });
    this.spriteEmpty.visible = listed.length === 0;
    if (!bSame) this.reuseList.setScroll(0);
    // The rows get functions instead of fixed flags, so a refresh after a tap finds the present
    // state of the avatar and the trials without new data.
    this.reuseList.setDatas(
      listed.map((part) => ({
        ...part,
        fOnClickPart: (partId) => this.onSelectPart(partId),
        fIsSelected: (partId) => this.isSelectPart(partId),
        fIsRecommend: (partId) => this.isRecommmend(partId),
        fIsTry: (partId) => this.isTry(partId),
      })),
    );
    this.refreshTag();
    // What she sees she will tap: it should be there when she does.
    for (const { partId } of listed)
      for (const modelId of mgrCfg.get_from_part_db(partId)!.modelId)
        mgrLoader.loadModeWithModeId(modelId, () => {}, this);
  }

  private reportOffers(stageId: number, type: PartType): void {
    // One report for each recommended piece: three pieces make three offers.
    for (const _part of mgrStage.getRecommendPartByStageAndType(stageId, type)) reportOffer(TRIAL_EVENT);
  }

  private rebuildList(): void {
    // Goes through the whole selection again, so it also slides the list in and aims the camera;
    // the scroll stays, as the type is the same.
    if (this.selectedType) this.onSelectType(this.selectedType);
  }

  isSelectPart(partId: number): boolean {
    return this.avatar.getPartIds().includes(partId);
  }

  isRecommmend(partId: number): boolean {
    const type = mgrCfg.get_from_part_db(partId, 'type');
    if (!this.stageId || !type) return false;
    return mgrStage.getRecommendPartByStageAndType(this.stageId, type).some((best) => best.partId === partId);
  }

  isTry(partId: number): boolean {
    return this.tryPartIds.includes(partId);
  }

  refreshTag(): void {
    for (const tab of TABS) {
      const bSelected = tab.type === this.selectedType;
      // The second child of a tab is its selected look, so the order of children in the layout
      // matters.
      this.tabButton(tab).__node.getChildAt(1)!.visible = bSelected;
      this.tabTitle(tab).visible = bSelected;
    }
  }

  // ---- trying on

  onSelectPart(partId: number): void {
    // Nothing is put on yet. The part id travels with the advert and comes back in
    // onMsgAdSucceeded once it has been watched.
    if (!isOwned(partId) && !this.isTry(partId)) {
      mgrAd.triggerAdEvent(TRIAL_EVENT, { partId }, true);
      return;
    }
    if (this.isSelectPart(partId)) this.takeOff(partId);
    else this.putOn(partId, typeOf(partId));
    // Marks the tapped piece at once; putOn refreshes again when its models are there.
    this.reuseList.refresh();
    this.refreshTag();
    this.refreshTargetScore(500);
  }

  /** Most types have a plain piece that takes its place. */
  private takeOff(partId: number): void {
    const defaultPartId = mgrCfg.get_from_part_type_db(typeOf(partId), 'defaultPartId');
    if (defaultPartId) this.avatar.fillByPartIds([defaultPartId]);
    else this.avatar.removePart(partId);
  }

  private putOn(partId: number, type: PartType): void {
    mgrSound.play(PUT_ON_SOUND);
    this.avatar.fillByPartIds([partId]);
    mgrTip.showLoadingTip(LOADING_PART);
    // Decorations too: only when all is on she can show it, and what she wears can be saved.
    this.avatar.registerAllLoadEndCallback(() => {
      // Hidden before the check for a destroyed panel, so the blocker goes away even if she has
      // left meanwhile.
      mgrTip.hideLoadingTip(LOADING_PART);
      if (this.destroyed) return;
      this.reuseList.refresh();
      this.refreshTag();
      this.react(type);
    });
  }

  /** She shows what is new on her, with a wink. */
  private react(type: PartType): void {
    const { avatar } = this;
    // Each type that can be put on needs a tab with a pose; one without would throw here.
    const { pose } = TABS.find((tab) => tab.type === type)!;
    // The pose for a back piece does the turning itself.
    if (type === PartType.backDec) this.turnFor();
    if (type === PartType.earDec) avatar.playAnimation(pose);
    else avatar.playAnimation(pose, FADE, null, null, false);
    avatar.playFaceAnimation(ANIMATION_ID.face.zhayan);
  }

  private onMsgAdSucceeded({ adEventId, userData }: AdEventSuccessData): void {
    // The success of other adverts arrives here as well.
    if (adEventId !== TRIAL_EVENT) return;
    // Passed on as a message instead of a direct call; this panel hears it itself and continues in
    // onMsgTrySucceeded.
    this.sendMsg('MSG_AD_ROOM_TRY_SUCCESSED', { partId: Number(userData['partId']) });
  }

  private onMsgTrySucceeded(partId: number): void {
    // A repeated message must stop here, since a second onSelectPart would take the piece off
    // again.
    if (this.isTry(partId)) return;
    // The id is noted first: the list is built from it, and without it onSelectPart would ask for
    // another advert.
    this.tryPartIds.push(partId);
    this.rebuildList();
    this.onSelectPart(partId);
  }

  private onMsgTryGranted(partId: number): void {
    if (!this.isTry(partId)) this.tryPartIds.push(partId);
    this.reuseList.refresh();
    this.onSelectPart(partId);
    // The list and the buttons to confirm and reset may have been hidden; with a piece granted
    // there is something to choose again.
    this.showChoice(true);
  }

  // ---- score

  /** Fills the bar up to what the outfit is worth to the commission. */
  refreshTargetScore(duration: number): void {
    const { stageId } = this;
    if (!stageId) return;
    // Waits until all pieces are loaded and reads the outfit only then, so a quick change in
    // between is counted.
    this.avatar.registerAllLoadEndCallback(() => {
      if (this.destroyed) return;
      const bar = this.progressBarTargeScore;
      // The fallback of 1 keeps a missing or zero pass score from being divided by.
      const passScore = mgrCfg.get_from_stage_db(stageId, 'passScore') || 1;
      // A score of 150 against 200 gives 0.75; more than the pass score gives a share above 1,
      // which is not cut here.
      const share = mgrStage.calcScore(stageId, this.avatar.getPartIds()) / passScore;
      const show = (value: number) => {
        bar.progress = value;
      };
      // Starts from where the bar stands now, so a new score during a running change does not jump
      // back to 0.
      CustomTween.actionFloat(bar.__node, bar.progress, share, duration, show).start();
    });
  }

  /** Lets points rise from a point of the screen. */
  playScoreAdd(score: number, screenPos: { x: number; y: number }): void {
    // Hangs in the tip layer and not in the panel, so it has to destroy itself when its rise is
    // over.
    const label = mgrDirector.getTipRoot().addChild(new Label());
    mgrLoader.loadFont('ropeSkippingScore', label);
    label.fontSize = 30;
    label.text = `+${score}`;
    if (SCORE_COLOURS[score]) label.color = SCORE_COLOURS[score];
    label.anchorX = 0.5;
    label.anchorY = 0.5;
    label.pos(screenPos.x, screenPos.y);
    // Both heights are worked out now, before the label moves: from 200 it rises to 170, then to
    // 160 while it fades.
    CustomTween.to(label, { y: label.y - 30 }, 300)
      .to({ y: label.y - 40, alpha: 0 }, 500)
      .callback(() => label.destroy())
      .start();
  }
}
