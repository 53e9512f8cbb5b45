import type { Label, Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import {
  ANIMATION_ID,
  active3dObjectRayCheck,
  CustomTween,
  Layout,
  MODEL_ID,
  mgrSound,
  random,
  type ScaleButton,
  TaskManager,
  Timer,
} from '../../../script/qzframework';
import { DialogBase, mgrDirector, mgrGuide, nodeNames, vTopBar } from '../../../script/qzframework/view';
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
import { duePrizes } from '../../economy/duePrizes';
import { mgrOfflineReward } from '../../economy/mgrOfflineReward';
import { mgrRole } from '../../economy/mgrRole';
import { mgrSign } from '../../economy/mgrSign';
import { mgrTask } from '../../economy/mgrTask';
import { mgrChannel } from '../../platform/mgrChannel';
import { mgrCop } from '../../platform/mgrCop';
import { mgrReview } from '../../platform/mgrReview';
import { mgrSdk } from '../../platform/mgrSdk';
import { offerOtherGame } from '../../platform/view/vJumpOtherGameNode';
import { mgrPart } from '../../wardrobe/mgrPart';
import { showRoleLevel } from '../../widgets/roleLevelBadge';
import { HubControls } from './hubControls';

const FRAME = 0.016;
const MUSIC = 1;
const STATIS_FROM_LOADING = 100;
const TUTORIAL_END = 501;
/** Where the camera comes from when the game has just been loaded. */
const HIGH_LOOK = { position: { x: 1.85, y: 4.3, z: 4.1 }, endRotation: { x: -35.34, y: 24, z: 0 } };
const OUTSIDE = 300;
const SIDE_MARGIN = 10;
const TOP_ROW_Y = 100;
const SLIDE = 500;
const WIDEST_TILE = 132;
const TILE_SPACE = 8;
const POP = 300;
const RECOMMEND_PLACE = { fromRight: 60, top: 80 };

const NODE_NAMES = nodeNames(`
  CC_buttonLevel CC_progressBarLevel CC_labelLevel CC_buttonBottle CC_boxBottle CC_imageGold CC_imagePaopao1
  CC_imagePaopao2 CC_imagePaopao3 CC_buttonTipIcon CC_spriteJumpOtherGame CC_sprite4399
  CC_boxTopButtonLayout CC_buttonShop CC_buttonRank CC_buttonSign CC_buttonWishPool CC_boxRightList
  CC_buttonNotice CC_buttonRewardMoreGame CC_buttonShortCut CC_buttonAdH5 CC_buttonFindeMe CC_buttonMoreGame
  CC_buttonShare CC_imageShortCut CC_imageAdH5 CC_imageFindeMe CC_spriteBottom CC_buttonBubbleGame
  CC_buttonIllustrateHandbook CC_buttonSynthetise CC_buttonPvp CC_buttonInteraction CC_buttonTask
  CC_spriteTaskContent CC_spriteTaskPaopao CC_labelTaskPaopao CC_buttonStage CC_buttonDanceSaved
  CC_buttonSpecialTask CC_spriteMonsterIcon CC_labelMonsterTime CC_labelDiamondAmount CC_buttonChallenge
  CC_buttonFreeWear CC_buttonDanceEditor
`);

type Home = [node: Node2D, axis: 'x' | 'y', home: number];

/** The game's main screen: the heroine on her stage, and the ways to everything else. */
export class vHubScene extends HubControls {
  static hubScene: vHubScene | null = null;

  override sourceName = 'scene/vHubScene';
  override exportNodeNames = NODE_NAMES;
  spriteTaskContent!: Node2D;
  spriteTaskPaopao!: Node2D;
  labelTaskPaopao!: Label;

  topBar!: vTopBar;
  bBuildUiEnded = false;
  crossRecommendState = false;
  /** Where what slides in belongs: first wave, last wave. */
  private homes: [Home[], Home[]] = [[], []];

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
    this.bindButtons();
    mgrSdk.getShortcutState();
    this.init();
    this.fillData();
    this.widget();
    this.addEffect();
    Timer.callLater(0.8, () => this.fadeIn(), this);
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
    super.onClosed();
    // The next hub may have been made already.
    if (vHubScene.hubScene === this) vHubScene.hubScene = null;
    mgrSdk.closeCrossRecommend();
  }

  // ---- the stage and the heroine

  private init(): void {
    for (const bubble of [this.imagePaopao1, this.imagePaopao2, this.imagePaopao3]) bubble.scale(0);
    this.buildUi(() => {
      this.bBuildUiEnded = true;
      this.startMoods();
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
    turnByDrag(this.nodeResource!, this.avatar);
    const floor = addHubStage(this);
    const tasks = new TaskManager();
    tasks.push([(done) => this.avatar.registerLoadEndCallback(done), (done) => waitForLight(this, done)]);
    tasks.start(finish);
    addHubSurroundings(this);
    reflectOnFloor(this, floor, this.avatar);
  }

  // ---- places and entrance

  private get sideButtons(): { left: ScaleButton[]; right: ScaleButton[] } {
    return {
      left: [this.buttonTask, this.buttonStage, this.buttonDanceSaved, this.buttonSpecialTask],
      right: [this.buttonChallenge, this.buttonFreeWear, this.buttonDanceEditor],
    };
  }

  /** The tiles of the bottom bar share its width. */
  private spreadTiles(): void {
    const row = this.buttonInteraction.__node.parent!;
    const room = row.width / row.numChildren;
    for (const [index, tile] of row.children.entries()) {
      tile.width = Math.min(WIDEST_TILE, room - TILE_SPACE);
      tile.x = room * (index + 0.5);
    }
  }

  private widget(): void {
    const { width, height } = mgrDirector;
    this.spreadTiles();
    const { topBar, spriteBottom } = this;
    const [level, bottle] = [this.buttonLevel.__node, this.buttonBottle.__node];
    const { left, right } = this.sideButtons;
    Layout.widget(0.5, TOP_ROW_Y, this.boxTopButtonLayout, { x: 0.5, y: 0 });
    Layout.widget(0, -1, bottle, { x: 0, y: 0.5 });
    Layout.widget(0.5, 20, topBar, { x: 0.5, y: 0 });
    Layout.widget(0, 0, level, { x: 0, y: 0 });
    Layout.widget(60, -1, this.spriteJumpOtherGame, { x: 1, y: 0 });
    Layout.widget(width - 20, TOP_ROW_Y, this.boxRightList, { x: 1, y: 0 });
    Layout.widget(0.5, height, spriteBottom, { x: 0.5, y: 1 });
    for (const { __node } of left) Layout.widget(SIDE_MARGIN, -1, __node, { x: 0, y: 0.5 });
    for (const { __node } of right) Layout.widget(width - SIDE_MARGIN, -1, __node, { x: 1, y: 0.5 });

    this.homes = [
      [topBar, spriteBottom, level].map((node): Home => [node, 'y', node.y]),
      [bottle, this.boxRightList].map((node): Home => [node, 'x', node.x]),
    ];
    const top = [this.buttonShop, this.buttonRank, this.buttonSign, this.buttonWishPool];
    for (const { __node } of [...left, ...right, ...top]) __node.scale(0);
    topBar.y -= OUTSIDE;
    level.y -= OUTSIDE;
    spriteBottom.y += OUTSIDE;
    bottle.x -= OUTSIDE;
    this.boxRightList.x += OUTSIDE;
  }

  private fadeIn(): void {
    const slide = (homes: Home[]) => {
      for (const [node, axis, home] of homes)
        CustomTween.to(node, { [axis]: home }, SLIDE, Ease.backOut).start();
    };
    const [first, last] = this.homes;
    slide(first);
    const groups = [
      [this.buttonDanceSaved, this.buttonChallenge],
      [this.buttonStage, this.buttonFreeWear],
      [this.buttonTask, this.buttonDanceEditor],
      [this.buttonSpecialTask],
      [this.buttonShop, this.buttonWishPool],
      [this.buttonRank, this.buttonSign],
    ];
    const pop = () => {
      for (const [index, group] of groups.entries())
        for (const { __node } of group)
          CustomTween.delayTime(__node, index * 100)
            .to({ scaleX: 1, scaleY: 1 }, POP, Ease.backOut)
            .start();
      Timer.callLater(groups.length * 0.1, () => slide(last), this);
    };
    Timer.callLater(SLIDE / 1000, pop, this);
  }

  private addEffect(): void {
    const { effect } = MODEL_ID;
    this.add3DEffectAtFront(effect.eff_ui_richeng_glow, this.buttonInteraction.__node);
    this.add3DEffectAtFront(effect.eff_ui_star_loop, this.buttonDanceEditor.__node);
    this.add3DEffectAtFront(effect.eff_ui_baoxiang_glow, this.buttonBottle.__node);
  }

  // ---- contents

  private fillData(): void {
    this.onMsgRoleExpChanged();
    new CustomTween(this.imageGold)
      .to({ scaleY: 0.8 }, 50)
      .to({ scaleY: 1 }, 50)
      .to({ y: -25 }, 200, Ease.sineOut)
      .to({ y: 5 }, 200, Ease.sineIn)
      .to({ scaleY: 0.9 }, 50)
      .to({ scaleY: 1 }, 20)
      .delayTime(1000)
      .start(0);
    this.spriteTaskPaopao.scale(0);
    this.callForTask();
  }

  /** The task button shakes, says why, and rests. */
  private callForTask(): void {
    const bubble = this.spriteTaskPaopao;
    const speak = () => {
      this.labelTaskPaopao.text = mgrTask.getBadgeCount() > 0 ? '任务完成了' : '有新任务喔';
      CustomTween.to(bubble, { scaleX: 1, scaleY: 1 }, 300, Ease.backOut)
        .delayTime(6000)
        .to({ scaleX: 0, scaleY: 0, alpha: 0 }, 150, Ease.backOut)
        .callback(() => {
          bubble.alpha = 1;
        })
        .delayTime(3000)
        .callback(() => this.callForTask())
        .start();
    };
    new CustomTween(this.spriteTaskContent)
      .to({ rotation: 5 }, 100)
      .to({ rotation: -5 }, 200)
      .to({ rotation: 5 }, 200)
      .to({ rotation: 0 }, 100)
      .callback(speak)
      .start();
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

  /** At most one thing at a time asks for the player when she comes. */
  private showSomeDialogOther(): void {
    if (this.context.bFromLoading) mgrRole.payMissedLevel();
    duePrizes.payAll();
    offerOtherGame(this, this.spriteJumpOtherGame, 'jump_icon_hub');
    if (mgrGuide.isGuiding() || mgrChannel.tipInstallShortCut()) return;
    const trySign = () => {
      const bCanSign = mgrSign.getBadgeCout() > 0;
      if (bCanSign) mgrDirector.openDialog('vSignDialog');
      return bCanSign;
    };
    const [, income] = mgrOfflineReward.getOfflineReward();
    if (income > 0) {
      const fOnClose = () => Timer.callWhen(() => DialogBase.ShowingDialog.length === 0, trySign, this);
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
