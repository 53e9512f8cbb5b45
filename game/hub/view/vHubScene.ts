import type { Image, Label, Node2D } from '../../../engine/2d';
import {
  ANIMATION_ID,
  active3dObjectRayCheck,
  formatTime,
  type HitResult,
  layoutH,
  MODEL_ID,
  mgrCfg,
  mgrSound,
  type QZProgressBar,
  random,
  type ScaleButton,
  TaskManager,
  Timer,
} from '../../../script/qzframework';
import {
  DialogBase,
  mgrDirector,
  mgrGuide,
  mgrTip,
  nodeNames,
  SceneBase,
  vTopBar,
} from '../../../script/qzframework/view';
import {
  addHubStage,
  addHubSurroundings,
  FAR_LOOK,
  glideCamera,
  NEAR_LOOK,
  reflectOnFloor,
  waitForLight,
} from '../../avatar/hubStage';
import { RoleAvatar } from '../../avatar/roleAvatar';
import { turnByDrag } from '../../avatar/turnByDrag';
import { mgrDanceEditor } from '../../dance_actions/mgrDanceEditor';
import { duePrizes } from '../../economy/duePrizes';
import { hasSeenAll } from '../../economy/hasSeenAll';
import { mgrOfflineReward } from '../../economy/mgrOfflineReward';
import { mgrRole } from '../../economy/mgrRole';
import { mgrSign } from '../../economy/mgrSign';
import { goToNeed } from '../../needs/goToNeed';
import { mgrChannel } from '../../platform/mgrChannel';
import { mgrCop } from '../../platform/mgrCop';
import { mgrReview } from '../../platform/mgrReview';
import { mgrSdk } from '../../platform/mgrSdk';
import { offerOtherGame } from '../../platform/view/vJumpOtherGameNode';
import { mgrWork } from '../../room/mgrWork';
import { mgrPart } from '../../wardrobe/mgrPart';
import { mgrWishPool } from '../../wardrobe/mgrWishPool';
import { showRoleLevel } from '../../widgets/roleLevelBadge';
import { HUB_ROLE_STATE, HubMoods } from '../hubMoods';
import { callForTask } from './callForTask';
import { HUB_BUTTONS } from './hubButtons';
import { HubEntrance } from './hubEntrance';
import { MoneyJar } from './moneyJar';
import { NeedBubble } from './needBubble';
import { SavedDance } from './savedDance';
import { Wiggle } from './wiggle';

const FRAME = 0.016;
const MUSIC = 1;
const STATIS_FROM_LOADING = 100;
const TUTORIAL_END = 501;
/** Where the camera comes from when the game has just been loaded. */
const HIGH_LOOK = { position: { x: 1.85, y: 4.3, z: 4.1 }, endRotation: { x: -35.34, y: 24, z: 0 } };
const TOP_ROW_SPACE = 30;
/** From one button of the right column to the next. */
const RIGHT_LIST_STEP = 98;
const RECOMMEND_PLACE = { fromRight: 60, top: 80 };

const TOUCH_ZONES: Record<string, number> = { Click_head: 1, Click_body: 2, Click_foot: 3 };
const STATIS_TIP_ICON = 20000;

const NODE_NAMES = [
  ...nodeNames(`
    CC_progressBarLevel CC_labelLevel CC_boxBottle CC_imageGold CC_imagePaopao1 CC_imagePaopao2 CC_imagePaopao3
    CC_buttonTipIcon CC_spriteJumpOtherGame CC_sprite4399 CC_boxTopButtonLayout CC_boxRightList
    CC_imageShortCut CC_imageAdH5 CC_imageFindeMe CC_spriteBottom CC_spriteTaskContent CC_spriteTaskPaopao
    CC_labelTaskPaopao CC_spriteMonsterIcon CC_labelMonsterTime CC_labelDiamondAmount
  `),
  ...Object.keys(HUB_BUTTONS).map((name) => `CC_${name}`),
];

/** The game's main screen: the heroine on her stage, and the ways to everything else. */
export class vHubScene extends SceneBase<{ bFromLoading?: boolean }> {
  static hubScene: vHubScene | null = null;

  override sourceName = 'scene/vHubScene';
  override exportNodeNames = NODE_NAMES;
  buttonLevel!: ScaleButton;
  progressBarLevel!: QZProgressBar;
  labelLevel!: Label;
  buttonBottle!: ScaleButton;
  boxBottle!: Node2D;
  imageGold!: Image;
  imagePaopao1!: Image;
  imagePaopao2!: Image;
  imagePaopao3!: Image;
  buttonTipIcon!: ScaleButton;
  spriteJumpOtherGame!: Node2D;
  sprite4399!: Node2D;
  boxTopButtonLayout!: Node2D;
  buttonWishPool!: ScaleButton;
  boxRightList!: Node2D;
  spriteBottom!: Node2D;
  buttonSynthetise!: ScaleButton;
  buttonInteraction!: ScaleButton;
  buttonTask!: ScaleButton;
  spriteTaskContent!: Node2D;
  spriteTaskPaopao!: Node2D;
  labelTaskPaopao!: Label;
  buttonStage!: ScaleButton;
  buttonDanceSaved!: ScaleButton;
  labelMonsterTime!: Label;
  labelDiamondAmount!: Label;
  buttonChallenge!: ScaleButton;
  buttonDanceEditor!: ScaleButton;

  avatar!: RoleAvatar;
  topBar!: vTopBar;
  /** Moves only when the heroine can be seen. */
  roleStManager!: HubMoods;
  bBuildUiEnded = false;
  crossRecommendState = false;
  private needBubble!: NeedBubble;
  private savedDance!: SavedDance;
  private jar!: MoneyJar;
  private wishTween!: Wiggle;

  constructor(context?: vHubScene['context']) {
    super(context);
    vHubScene.hubScene = this;
  }

  override getPreLoadModelIds(): string[] {
    return [MODEL_ID.map01_01, MODEL_ID.effect.map01_fx2];
  }

  /** All that she does first: a clip that comes late would cut another one off. */
  override getPreLoadAnimationIds(): string[] {
    const { idle, idle01, hub_come, face } = ANIMATION_ID;
    return [idle, idle01, hub_come, face.weixiao, face.hub_com];
  }

  override onOpened(): void {
    for (const [name, { open }] of Object.entries(HUB_BUTTONS))
      this.member<ScaleButton>(name).fOnClick = open;
    this.buttonTipIcon.fOnClick = () => this.onTouchButtonTipIcon();
    mgrSdk.getShortcutState();
    this.init();
    this.fillData();
    const entrance = new HubEntrance(this);
    this.addEffect();
    Timer.callLater(0.8, () => entrance.fadeIn(), this);
    this.registerListeners({
      MSG_ROLE_EXP_CHANGED: () => this.onMsgRoleExpChanged(),
      MSG_PLAY_CUSTOM_DANCE: (dance) => this.onMsgPlayCustomDance(dance),
    });
    this.refresh();
    Timer.callLoop(1, () => this.refresh(), this);
    Timer.callLoop(0.017, () => this.refreshCrossRecommend(), this);
    mgrSound.play(MUSIC);
    this.tryStartGuide();
    this.showSomeDialogOther();
    if (this.context.bFromLoading) mgrSdk.statisCommonEvent(STATIS_FROM_LOADING);
  }

  /** She is there before anybody sees the stage. */
  override customWait(endCallback: () => void): void {
    Timer.callWhen(() => this.bBuildUiEnded, endCallback, this);
  }

  override onClosed(): void {
    this.savedDance?.stop();
    super.onClosed();
    // The next hub may have been made already.
    if (vHubScene.hubScene === this) vHubScene.hubScene = null;
    mgrSdk.closeCrossRecommend();
  }

  // ---- the stage and the heroine

  private init(): void {
    this.needBubble = new NeedBubble(this);
    this.buildUi(() => {
      this.bBuildUiEnded = true;
      this.roleStManager.setNextState(HUB_ROLE_STATE.idle);
      glideCamera(this, this.context.bFromLoading ? HIGH_LOOK : FAR_LOOK, NEAR_LOOK, 0.02);
      Timer.callLoop(FRAME, () => this.roleStManager.update(), this);
      this.roleStManager.update();
      // After her first mood, whose idle clip would otherwise take the place of the entrance.
      this.avatar.playFaceAnimation(ANIMATION_ID.face.hub_com);
      this.avatar.playAnimation(ANIMATION_ID.hub_come);
      active3dObjectRayCheck(this.scene3DBack!, this.cameraBack, (hit) => this.onRaycastResult(hit));
    });
  }

  private buildUi(finish: () => void): void {
    this.topBar = this.addChild(new vTopBar({}));
    this.initScene3DBack();
    this.avatar = this.scene3DBack!.addChild(new RoleAvatar());
    this.avatar.fillByPartIds(mgrPart.getLastClothes());
    this.roleStManager = new HubMoods(this.avatar, () => this.playPaopaoTip());
    this.savedDance = new SavedDance(this, this.avatar);
    turnByDrag(this.nodeResource!, this.avatar);
    const floor = addHubStage(this);
    const tasks = new TaskManager();
    tasks.push([(done) => this.avatar.registerLoadEndCallback(done), (done) => waitForLight(this, done)]);
    tasks.start(finish);
    addHubSurroundings(this);
    reflectOnFloor(this, floor, this.avatar);
  }

  private fillData(): void {
    this.jar = new MoneyJar(this);
    this.wishTween = new Wiggle(this.buttonWishPool.__node.getChildAt(0)!);
    this.onMsgRoleExpChanged();
    callForTask(this);
  }

  private addEffect(): void {
    const { effect } = MODEL_ID;
    this.add3DEffectAtFront(effect.eff_ui_richeng_glow, this.buttonInteraction.__node);
    this.add3DEffectAtFront(effect.eff_ui_star_loop, this.buttonDanceEditor.__node);
    this.add3DEffectAtFront(effect.eff_ui_baoxiang_glow, this.buttonBottle.__node);
  }

  // ---- what she needs, and what she does when asked

  playPaopaoTip(): void {
    const { need } = this.roleStManager;
    if (need) this.needBubble.show(need);
  }

  onTouchButtonTipIcon(): void {
    mgrSdk.statisCommonEvent(STATIS_TIP_ICON);
    const { need } = this.roleStManager;
    if (need) goToNeed(need);
  }

  onRaycastResult(hit: HitResult): void {
    if (DialogBase.ShowingDialog.length > 0 || !hit.succeeded) return;
    const pos = TOUCH_ZONES[hit.collider?.owner.name ?? ''];
    if (pos) this.roleStManager.answerPoke(pos);
  }

  /** Plays one dance action and tells its end. */
  playByActionId(actionId: number, callback: () => void): void {
    const action = mgrCfg.get_from_dance_action_db(actionId);
    if (!action) callback();
    else this.avatar.playAnimation(action.animationId, action.fadeFactor, null, callback);
  }

  onMsgPlayCustomDance({ bagId }: { bagId: number }): void {
    const dance = mgrDanceEditor.getPhotoData(bagId);
    if (!dance) return;
    this.roleStManager.setNextState(HUB_ROLE_STATE.inCustomDance);
    this.savedDance.play(dance, () => this.roleStManager.setNextState(HUB_ROLE_STATE.idle));
  }

  // ---- what there is to see, checked every second

  refresh(): void {
    layoutH(this.boxTopButtonLayout, TOP_ROW_SPACE, 0.5, false);
    if (!mgrRole.isUnlockedUnitOutput()) mgrRole.unlockUnitOutput();
    this.jar.refresh();
    this.refreshSpecialTask();
    this.refreshButtons();
    this.fitRightList();
  }

  private refreshSpecialTask(): void {
    const monsterId = mgrWork.getSpecialTaskMonsterId();
    if (monsterId === 0) return;
    const [[, amount] = [0, 0]] = mgrCfg.get_from_monster_db(monsterId)?.specialReward ?? [];
    this.labelDiamondAmount.text = `+${amount}`;
    this.labelMonsterTime.text = formatTime(mgrWork.getSpecialLeftTime(), '%H:%M:%S');
  }

  private refreshButtons(): void {
    this.sprite4399.visible = mgrChannel.isChannel4399();
    for (const [name, { isShown, countBadge, badgeInset: inset = 10 }] of Object.entries(HUB_BUTTONS)) {
      const { __node } = this.member<ScaleButton>(name);
      if (isShown) __node.visible = isShown();
      if (countBadge) mgrTip.showBadgeWithNumber(__node, countBadge(), { x: inset, y: inset });
    }
    this.wishTween.set(mgrWishPool.getBadegCount() > 0);
  }

  /** Some channels have so many buttons that they would reach into those below. */
  private fitRightList(): void {
    const list = this.boxRightList;
    const count = list.children.filter(({ visible }) => visible).length;
    const { y, height } = this.buttonChallenge.__node;
    list.scale(Math.min(1, (y - height / 2 - list.y) / (count * RIGHT_LIST_STEP)));
  }

  onMsgRoleExpChanged(): void {
    showRoleLevel(this);
  }

  // ---- what comes by itself

  private tryStartGuide(): void {
    mgrGuide.registerGuideNode('vHubScene.buttonSynthetise', this.buttonSynthetise.__node);
    mgrGuide.registerGuideNode('vHubScene.buttonStage', this.buttonStage.__node);
    mgrGuide.registerGuideNode('vHubScene.buttonTask', this.buttonTask.__node);
    if (!mgrGuide.isFinished(TUTORIAL_END)) mgrGuide.startGuide(TUTORIAL_END);
  }

  /** When she comes: first what she has left behind, and when she has seen that, one thing asks for her. */
  private showSomeDialogOther(): void {
    if (this.context.bFromLoading) mgrRole.payMissedLevel();
    duePrizes.payAll();
    offerOtherGame(this, this.spriteJumpOtherGame, 'jump_icon_hub');
    Timer.callWhen(hasSeenAll, () => this.askOneThing(), this);
  }

  private askOneThing(): void {
    if (mgrGuide.isGuiding() || mgrChannel.tipInstallShortCut()) return;
    const trySign = () => {
      const bCanSign = mgrSign.getBadgeCout() > 0;
      if (bCanSign) mgrDirector.openDialog('vSignDialog');
      return bCanSign;
    };
    const [, income] = mgrOfflineReward.getOfflineReward();
    if (income > 0) {
      const fOnClose = () => Timer.callWhen(hasSeenAll, trySign, this);
      mgrDirector.openDialog('vOfflineDialog', { fOnClose });
      return;
    }
    if (trySign()) return;
    if (random(1, 100) <= mgrCop.getNumberValue('pop_review_ratio')) mgrReview.tryShowReviewDialog();
  }

  /** The platform's own button stands above the page: it has to go while a dialog shows. */
  private refreshCrossRecommend(): void {
    if (!mgrChannel._isSupportRecommendationBtn) return;
    const bWanted = DialogBase.ShowingDialog.length === 0;
    if (bWanted === this.crossRecommendState) return;
    this.crossRecommendState = bWanted;
    const left = window.innerWidth - RECOMMEND_PLACE.fromRight;
    if (bWanted) mgrSdk.openCrossRecommend(left, RECOMMEND_PLACE.top, 0);
    else mgrSdk.closeCrossRecommend();
  }
}
