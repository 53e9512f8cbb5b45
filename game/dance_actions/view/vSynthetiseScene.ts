import { Image, type Label, type Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import {
  AD_EVENT_ID,
  ANIMATION_ID,
  CameraFollow,
  Const,
  CustomTween,
  Layout,
  loadImg,
  MODEL_ID,
  mgrCfg,
  mgrSound,
  type QZProgressBar,
  random,
  type ScaleButton,
  Timer,
} from '../../../script/qzframework';
import {
  DialogBase,
  mgrDirector,
  mgrGuide,
  mgrTip,
  nodeNames,
  type Point,
  SceneBase,
  stagePointOf,
} from '../../../script/qzframework/view';
import type { RoleAvatar } from '../../avatar/roleAvatar';
import { mgrPlayer } from '../../economy/mgrPlayer';
import { mgrRole } from '../../economy/mgrRole';
import { mgrAd } from '../../platform/mgrAd';
import { mgrSdk } from '../../platform/mgrSdk';
import { pinBackButton } from '../../widgets/backButton';
import { showCount } from '../../widgets/counts';
import { showRoleLevel } from '../../widgets/roleLevelBadge';
import { mgrMerge } from '../mgrMerge';
import { ActionBoard } from './actionBoard';
import { addDancer, DANCE_STAGE_MODELS, waitForDancer } from './danceStage';

const { ad_free_synthetise_item: FREE_STEP, ad_free_unlock_synthetise: FREE_PLACE } = AD_EVENT_ID.VIDEO;
const PLACES = Array.from({ length: 15 }, (_, i) => i + 1);
const GUIDE_NODES = [1, 2, 3, 4];
const FIRST_GUIDE = 1701;
const STATIS_OPEN = 4000;
const STAGE_NAME = '10004';
const OPEN_SOUND = 212;
const CREATE_SOUND = 121;

const MARGIN = 10;
const PANEL_OUTSIDE = 500;
const BUTTON_OUTSIDE = 200;
const SLIDE_MS = 500;
const TILES_AFTER_MS = 700;
/** Seconds from the growth of a new action's tile to its dialog; before that lie merge and growth. */
const NEW_ACTION_AFTER = 0.5 + 0.15 + 0.5;

const EXP_SIZE = 30;
const EXP_Z = 1000;
const EXP_FLY_MS = 800;
const EXP_SIDEWAYS = 500;
const LEVEL_MS = 500;

const CAMERA = {
  fov: 45,
  distance: 5,
  endRotation: { x: -13.34, y: 0, z: 0 },
  offset: { x: 0, y: -0.05, z: 0 },
};

/** The merge board: dance actions are made here, two equal ones become the next, and the heroine tries them. */
export class vSynthetiseScene extends SceneBase {
  override sourceName = 'scene/vSynthetiseScene';
  override exportNodeNames = nodeNames(`
    CC_buttonBack CC_imageSoilContainerbg CC_imageSoilContainer CC_imageSoild1 CC_imageSoild2 CC_imageSoild3
    CC_imageSoild4 CC_imageSoild5 CC_imageSoild6 CC_imageSoild7 CC_imageSoild8 CC_imageSoild9
    CC_imageSoild10 CC_imageSoild11 CC_imageSoild12 CC_imageSoild13 CC_imageSoild14 CC_imageSoild15
    CC_labelUnlock1 CC_labelUnlock2 CC_labelUnlock3 CC_labelUnlock4 CC_labelUnlock5 CC_labelUnlock6
    CC_labelUnlock7 CC_labelUnlock8 CC_labelUnlock9 CC_labelUnlock10 CC_labelUnlock11 CC_labelUnlock12
    CC_labelUnlock13 CC_labelUnlock14 CC_labelUnlock15 CC_buttonSynthetiseType1 CC_buttonSynthetiseType2
    CC_buttonSynthetiseType3 CC_buttonCreate CC_spriteHavedCountBg CC_labelHavedCount CC_spriteCreateAdTag
    CC_boxGuideNode1 CC_boxGuideNode2 CC_boxGuideNode3 CC_boxGuideNode4 CC_buttonDanceEditor CC_buttonLevel
    CC_progressBarLevel CC_labelLevel
  `);
  buttonBack!: ScaleButton;
  imageSoilContainerbg!: Node2D;
  imageSoilContainer!: Node2D;
  buttonCreate!: ScaleButton;
  spriteHavedCountBg!: Node2D;
  labelHavedCount!: Label;
  spriteCreateAdTag!: Node2D;
  buttonDanceEditor!: ScaleButton;
  buttonLevel!: ScaleButton;
  progressBarLevel!: QZProgressBar;
  labelLevel!: Label;
  private avatar!: RoleAvatar;
  private board!: ActionBoard;

  override getPreLoadModelIds(): string[] {
    const { eff_ui_star_trail, eff_ui_hecheng_hit } = MODEL_ID.effect;
    return [...DANCE_STAGE_MODELS, eff_ui_star_trail, eff_ui_hecheng_hit];
  }

  override getPreLoadAnimationIds(): string[] {
    return [ANIMATION_ID.idle, ANIMATION_ID.pratice_idle];
  }

  override isBusy(): boolean {
    return this.bResLoaded && this.board.isDragging;
  }

  override onOpened(): void {
    showRoleLevel(this);
    this.avatar = addDancer(this);
    const follow = this.cameraBack.getScript(CameraFollow)!;
    Object.assign(follow, CAMERA, { lerpValue: 1 });
    follow.onLateUpdate();
    this.widget();
    this.bindButtons();
    this.board = this.makeBoard();
    this.selectType(mgrMerge.getCurSelectedType());
    follow.lerpValue = 0.1;
    mgrSound.play(OPEN_SOUND);
    this.listen();
    mgrSdk.statisCommonEvent(STATIS_OPEN);
    mgrSdk.statisOnStageStart(STAGE_NAME);
  }

  /** Her stage and all tiles are there before the curtain opens. */
  override customWait(endCallback: () => void): void {
    const show = () => {
      endCallback();
      this.fadeIn();
      mgrGuide.startGuide(FIRST_GUIDE);
    };
    waitForDancer(this, this.avatar, () => Timer.callWhen(() => this.board.isReady, show, this));
  }

  /** Her experience may still be on its way to the level that it raises. */
  override onClosed(): void {
    mgrRole.tryUpgradeLevel();
    super.onClosed();
  }

  // ---- set-up

  private widget(): void {
    const { width, height } = mgrDirector;
    const editor = this.buttonDanceEditor.__node;
    Layout.widget(MARGIN, -1, this.buttonLevel.__node, { x: 0, y: 0 });
    pinBackButton(this.buttonBack.__node);
    Layout.widget(width - MARGIN, -1, editor, { x: 1, y: 0 });
    Layout.widget(0.5, height, this.imageSoilContainer, { x: 0.5, y: 0.8 });
    CustomTween.scaleForever(this.spriteHavedCountBg, 1.1, 1, 1000);
    editor.x += BUTTON_OUTSIDE;
    this.imageSoilContainer.y += PANEL_OUTSIDE;
  }

  private bindButtons(): void {
    this.buttonBack.fOnClick = () => {
      mgrDirector.warpSceneWidthEffect('vHubScene');
      mgrSdk.statisOnStageEnd(STAGE_NAME, 1, '');
    };
    this.buttonDanceEditor.fOnClick = () => {
      mgrDirector.warpSceneWidthEffect('vDanceEditorScene');
      this.sendMsg('MSG_GUIDE_EVENT', { id: 'vSynthetise.clickButtonDanceEditor' });
    };
    this.buttonLevel.fOnClick = () => mgrDirector.openDialog('vSettingDialog');
    this.buttonCreate.bPlaySoundEffect = false;
    this.buttonCreate.fOnClick = () => {
      this.sendMsg('MSG_GUIDE_EVENT', { id: 'vSynthetise.clickButtonCreate' });
      if (this.spriteCreateAdTag.visible) mgrDirector.openDialog('vDanceFreeDanceActionDialog');
      else this.createOneAction();
    };
    for (const type of mgrMerge.typeList) this.tabOf(type).fOnClick = () => this.selectType(type);
  }

  private makeBoard(): ActionBoard {
    return new ActionBoard(this, {
      panel: this.imageSoilContainer,
      touchArea: this.imageSoilContainerbg,
      places: PLACES.map((n) => this.member(`imageSoild${n}`)),
      unlockLabels: PLACES.map((n) => this.member(`labelUnlock${n}`)),
      heroine: this.member('boxGuideNode4'),
      onDance: (index) => this.dance(index),
      onMerged: (index, bNew) => this.onMerged(index, bNew),
      onTap: (index) => this.tryUnlock(index),
    });
  }

  private listen(): void {
    this.registerListeners({
      MSG_ROLE_EXP_CHANGED: () => this.moveLevel(),
      MSG_SOIL_REFRESH: () => this.board.refreshLocks(),
      MSG_GET_SYNTHETISE_ITEM_POSITION: (asked) => {
        const tile = this.board.tileAt(asked.index);
        tile.visible = false;
        asked.callback(stagePointOf(tile));
      },
      MSG_SYNTHETISE_ITEM_BACK: ({ index }) => {
        this.board.tileAt(index).visible = true;
      },
      MSG_AD_EVENT_SUCCESSD: ({ adEventId }) => {
        if (adEventId === FREE_STEP) this.createOneAction(true);
      },
    });
  }

  private fadeIn(): void {
    const panel = this.imageSoilContainer;
    const editor = this.buttonDanceEditor.__node;
    CustomTween.to(editor, { x: editor.x - BUTTON_OUTSIDE }, SLIDE_MS, Ease.sineOut).start();
    CustomTween.to(panel, { y: panel.y - PANEL_OUTSIDE }, SLIDE_MS, Ease.sineOut)
      .callback(() => this.registerGuideNodes())
      .start();
    this.board.enter(TILES_AFTER_MS);
    Timer.callLater(TILES_AFTER_MS / 1000, () => this.board.startHints(), this);
  }

  /** Once all stands where a finger can be led. */
  private registerGuideNodes(): void {
    mgrGuide.registerGuideNode('vSynthetise.buttonCreate', this.buttonCreate.__node);
    for (const n of GUIDE_NODES)
      mgrGuide.registerGuideNode(`vSynthetise.guideNode${n}`, this.member(`boxGuideNode${n}`));
    mgrGuide.registerGuideNode('vSynthetise.buttonDanceEditor', this.buttonDanceEditor.__node);
  }

  // ---- level

  private moveLevel(): void {
    const bar = this.progressBarLevel;
    this.labelLevel.text = String(mgrRole.level);
    CustomTween.actionFloat(bar.__node, bar.progress, mgrRole.levelProgress, LEVEL_MS, (progress) => {
      bar.progress = progress;
    }).start();
  }

  // ---- families

  private tabOf(type: number): ScaleButton {
    return this.member(`buttonSynthetiseType${type}`);
  }

  private selectType(type: number): void {
    mgrMerge.setCurSelectedType(type);
    this.board.showType(type);
    for (const each of mgrMerge.typeList) this.tabOf(each).__node.getChildAt(0)!.visible = each === type;
    this.refreshCount();
  }

  private refreshCount(): void {
    const amount = mgrPlayer.getItemAmount(Const.ITEM_ID_SYNTHETISE_MAT);
    showCount(this.spriteHavedCountBg, this.labelHavedCount, amount);
    this.spriteCreateAdTag.visible = amount === 0 && mgrAd.preCheckCanTriggerAdEvent(FREE_STEP);
  }

  // ---- new actions

  private createOneAction(bFree = false): void {
    const { type } = this.board;
    const buyLevel = mgrCfg.get_from_merge_db(
      mgrMerge.getMergeId(type, mgrMerge.getLevelByType(type)),
      'buyLevel',
    );
    const [bConsumeEnough, bHavePos, index] = mgrMerge.buy(type, buyLevel!, bFree);
    this.refreshCount();
    if (!bConsumeEnough) {
      mgrTip.showMsgTip('没有舞步了');
      const go = () => mgrDirector.warpSceneWidthEffect('vMergeScene');
      mgrTip.alertPrompt2('提示', '舞步不足，是否前往日程获得？', '取消', '前往', null, go);
      return;
    }
    if (!bHavePos) {
      mgrTip.showMsgTip('没有位置了, 尝试合成吧');
      return;
    }
    mgrSound.play(CREATE_SOUND);
    // Paid now: she may leave while the new action still flies.
    mgrPlayer.addItemAmount(Const.ITEM_ID_INTERACTION_EXP, 1, '生成舞步');
    this.board.bring(index, this.buttonCreate.__node, (tile) =>
      this.playAction(Const.ITEM_ID_INTERACTION_EXP, 1, stagePointOf(tile)),
    );
  }

  /** Icons of an item fly to the level, which may rise by it. */
  private playAction(itemId: number, amount: number, from: Point): void {
    const level = this.buttonLevel.__node;
    const root = this.nodeResource!;
    const start = root.stageToLocal({ ...from });
    const end = root.stageToLocal(level.localToStage({ x: level.width / 2, y: level.height / 2 }));
    for (let i = 0; i < amount; i++) {
      const icon = root.addChild(new Image());
      icon.size(EXP_SIZE, EXP_SIZE).pos(start.x, start.y);
      icon.anchorX = 0.5;
      icon.anchorY = 0.5;
      icon.zOrder = EXP_Z;
      loadImg(icon, mgrCfg.get_from_item_template_db(itemId, 'icon'));
      this.add3DEffectAtFront(MODEL_ID.effect.eff_ui_star_trail, icon);
      const side = { x: start.x + random(-EXP_SIDEWAYS, EXP_SIDEWAYS), y: start.y };
      CustomTween.bezierCurveMotion(start, side, end, icon, EXP_FLY_MS)
        .callback(() => {
          icon.destroy();
          mgrRole.upgradeLevelWhenFree();
        })
        .start();
    }
  }

  // ---- what the finger does on the board

  private dance(index: number): void {
    const { type } = this.board;
    const mergeId = mgrMerge.getMergeId(type, mgrMerge.getLevelByTypeIndex(type, index));
    const action = mgrCfg.get_from_dance_action_db(mgrCfg.get_from_merge_db(mergeId, 'danceActionId') ?? 0);
    if (action) {
      const rest = () => this.avatar.playAnimation(ANIMATION_ID.pratice_idle);
      this.avatar.playAnimation(action.animationId, action.fadeFactor, null, rest, true, false);
    }
    this.sendMsg('MSG_GUIDE_EVENT', { id: 'vSynthetise.drageSuccessful' });
  }

  private onMerged(index: number, bNew: boolean): void {
    // The guide's next finger starts at the new action, whichever of the two was dragged.
    const { x, y } = this.member(`imageSoild${index}`);
    this.member('boxGuideNode2').pos(x, y);
    this.sendMsg('MSG_GUIDE_EVENT', { id: 'vSynthetise.mergeSuccessful' });
    if (!bNew) return;
    const { type } = this.board;
    const danceActionId = mgrMerge.getPartIdByTypeLevel(type, mgrMerge.getLevelByTypeIndex(type, index));
    const present = () => mgrDirector.openDialog('vDanceActionUnlockDialog', { index, danceActionId }, true);
    // Not over what she has opened meanwhile; and its tile leaves with the board.
    const mayShow = () => !DialogBase.isAnyOpen() && !mgrDirector.isChangingScene();
    Timer.callLater(NEW_ACTION_AFTER, () => Timer.callWhen(mayShow, present, this), this);
  }

  private tryUnlock(index: number): void {
    const { type } = this.board;
    if (mgrMerge.isSoilUnlock(type, index)) return;
    if (!mgrAd.preCheckAdNoCd(FREE_PLACE)) mgrTip.showMsgTip('未解锁!');
    else if (index > 1 && !mgrMerge.isSoilUnlock(type, index - 1)) mgrTip.showMsgTip('需要先解锁前一个格子!');
    else mgrDirector.openDialog('vSynthetiseSoilUnlockDialog', { type, soilId: index });
  }
}
