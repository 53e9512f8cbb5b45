import type { Label, Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import {
  ANIMATION_ID,
  CameraFollow,
  CustomTween,
  MODEL_ID,
  mgrCfg,
  mgrLoader,
  mgrSound,
  type ScaleButton,
  Timer,
} from '../../../script/qzframework';
import {
  DialogBase,
  mgrDirector,
  mgrGuide,
  mgrTip,
  type Point,
  stagePointOf,
} from '../../../script/qzframework/view';
import { addGroundShadow } from '../../avatar/groundShadow';
import { RoleAvatar } from '../../avatar/roleAvatar';
import { mgrChannel } from '../../platform/mgrChannel';
import { mgrSdk } from '../../platform/mgrSdk';
import { mgrPart } from '../../wardrobe/mgrPart';
import { mgrRole } from '../mgrRole';
import { scaled } from './motion';
import { vRoleLevelUpRewardItem } from './vRoleLevelUpRewardItem';

const ROUTER = 'vRoleLevelUpDialog';
const SOUND_LEVEL_UP = 107;
/** Seconds until the fanfare has died away. */
const FANFARE_SECONDS = 2.5;
/** Behind the heroine, whose scene stands at -1. */
const BEHIND = -3;
const PANEL_WAY = 768;
/** So many rewards fit the panel at full size. */
const REWARDS_IN_A_ROW = 3;
/** The badge in the middle, to its size in the corner. */
const LARGE = 2;
const CONFETTI_SECONDS = 4;
const STEP_MS = 167;
const HOP_MS = 500;
const HOUR = 3600;
const AWAY = 1000;
/** Seconds after which the rewards come, whether or not the heroine has finished her show. */
const LONGEST_SHOW = 15;
const CLOSE_LOOK = { distance: 4.75, offset: { x: 0, y: 0.8, z: 0 }, lerpValue: 1 };
const VIEW_ANGLE = 30;
/** Metres, with the tallest hat. */
const HER_HEIGHT = 2;
/** Between these shares of the stage's height she stands at most. */
const HER_ROOM = { top: 0.06, foot: 0.64 };
/** From the panel's edge up to her feet. */
const TITLE_ROOM = 64;

const outputOf = (level: number) => mgrCfg.get_from_role_level_db(level, 'unitOutput') ?? 0;

/** Celebrates a new level of the heroine. What it brings is paid when the player takes it. */
export class vRoleLevelUpDialog extends DialogBase<{ level?: number }> {
  /** While one is open, the level check opens no other. */
  static instance: vRoleLevelUpDialog | null = null;

  override sourceName = 'dialog/vRoleLevelUpDialog';
  override exportNodeNames = [
    'CC_spriteBg',
    'CC_spriteLevel',
    'CC_boxRays',
    'CC_labelLevel',
    'CC_progressBarLevel',
    'CC_spriteContainer',
    'CC_spriteTitle',
    'CC_spritebottle',
    'CC_boxUnitOutput',
    'CC_labelUnitOutput',
    'CC_boxList',
    'CC_buttonGet',
    'CC_buttonStartAd',
    'CC_spriteAdIcon',
    'CC_labelAdWish',
    'CC_buttonClose',
  ];
  spriteBg!: Node2D;
  spriteLevel!: Node2D;
  boxRays!: Node2D;
  labelLevel!: Label;
  spriteContainer!: Node2D;
  spritebottle!: Node2D;
  labelUnitOutput!: Label;
  boxList!: Node2D;
  buttonGet!: ScaleButton;
  buttonStartAd!: ScaleButton;
  buttonClose!: ScaleButton;
  private avatar: RoleAvatar | null = null;
  private bRewardsShown = false;
  private bFilming = false;

  constructor(context?: vRoleLevelUpDialog['context']) {
    super(context);
    vRoleLevelUpDialog.instance = this;
  }

  private get level(): number {
    return this.context.level ?? mgrRole.level;
  }

  override onOpened(): void {
    this.bFilming = mgrChannel.canUseVideoRecord();
    if (this.bFilming) mgrSdk.recordGameVideo('start');
    mgrSound.play(SOUND_LEVEL_UP);
    // A pause silences what sounds already too, so the fanfare comes first.
    Timer.callLater(FANFARE_SECONDS, () => mgrSound.pauseEffect(ROUTER), this);
    this.buttonGet.fOnClick = () => this.onTouchButtonGet();
    this.fadeIn();
  }

  override onClosed(): void {
    super.onClosed();
    this.endFilm();
    if (vRoleLevelUpDialog.instance === this) vRoleLevelUpDialog.instance = null;
    mgrSound.resumeEffect(ROUTER);
  }

  private fadeIn(): void {
    const { spriteBg, spriteLevel, spriteContainer } = this;
    for (const { __node } of [this.buttonGet, this.buttonStartAd, this.buttonClose]) __node.scale(0);
    this.spritebottle.scale(0);
    this.boxList.alpha = 0;
    spriteBg.zOrder = BEHIND;
    spriteContainer.zOrder = BEHIND;
    spriteContainer.x += PANEL_WAY;
    mgrLoader.loadFont('level', this.labelLevel);
    this.labelLevel.text = String(this.level - 1);
    const home = stagePointOf(spriteLevel);
    const middle = { x: mgrDirector.width / 2, y: mgrDirector.height / 2 };
    spriteBg.alpha = 0;
    CustomTween.to(spriteBg, { alpha: 1 }, 300)
      .callback(() => CustomTween.jumpTo(spriteLevel, middle, 1, HOP_MS, () => this.levelAction(home)))
      .start();
  }

  /** The badge grows into its light, shrinks, and bursts out with the new level. */
  private levelAction(home: Point): void {
    const { spriteLevel, boxRays } = this;
    const large = (scale: number) => scaled(LARGE * scale);
    CustomTween.to(boxRays, { alpha: 1 }, HOP_MS).start();
    CustomTween.to(spriteLevel, large(1.2), STEP_MS)
      .to(large(0.8), STEP_MS)
      .to(large(1), STEP_MS)
      .delayTime(2 * STEP_MS)
      .to(large(0.5), STEP_MS)
      .callback(() => {
        this.labelLevel.text = String(this.level);
        this.throwConfetti(spriteLevel);
      })
      .to(large(1.2), STEP_MS)
      .to(large(0.8), STEP_MS)
      .to(large(1), STEP_MS)
      .delayTime(300 - STEP_MS)
      .callback(() => CustomTween.to(boxRays, { alpha: 0 }, STEP_MS).start())
      .to(scaled(1), STEP_MS)
      .callback(() => this.levelJumpAction(home))
      .start();
  }

  private throwConfetti(place: Node2D): void {
    this.add3DEffectAtFront(MODEL_ID.effect.eff_ui_giftbag_cc, place, CONFETTI_SECONDS, 0.5);
  }

  /** The badge makes way for her. */
  private levelJumpAction(home: Point): void {
    CustomTween.jumpTo(this.spriteLevel, home, 1, HOP_MS, () => this.roleShowAction());
  }

  // ---- the heroine

  private roleShowAction(): void {
    // Her models or clips may not come; the reward has to.
    Timer.callLater(LONGEST_SHOW, () => this.showRewardAction(), this);
    this.initScene3DBack();
    const avatar = this.scene3DBack!.addChild(new RoleAvatar());
    this.avatar = avatar;
    avatar.fillByPartIds(mgrPart.getLastClothes());
    avatar.transform.localPositionX = AWAY;
    const stepBack = () => {
      // She stays happy while the reward is looked at.
      avatar.playFaceAnimation(ANIMATION_ID.face.kaixin);
      this.look(this.lookAbovePanel());
      Timer.callLater(0.5, () => this.showRewardAction(), this);
    };
    const pose = () => {
      avatar.playFaceAnimation(ANIMATION_ID.face.shengji);
      this.throwConfetti(this.spriteBg);
      avatar.playAnimation(ANIMATION_ID.shengji, 0.1, null, stepBack);
    };
    avatar.registerLoadEndCallback(() => {
      avatar.playFaceAnimation(ANIMATION_ID.face.weixiao);
      const enter = () => {
        avatar.transform.localPositionX = 0;
        this.look(CLOSE_LOOK);
        addGroundShadow(this, avatar);
      };
      avatar.playAnimation(ANIMATION_ID.PVP.COME, 0, enter, pose);
    });
  }

  /** Shows her whole above the panel, which stands higher when an advert lies under it. */
  private lookAbovePanel(): typeof CLOSE_LOOK {
    const panelTop = this.spriteContainer.localToStage({ x: 0, y: 0 }).y;
    const foot = Math.min((panelTop - TITLE_ROOM) / mgrDirector.height, HER_ROOM.foot);
    const metresSeen = HER_HEIGHT / (foot - HER_ROOM.top);
    const distance = metresSeen / 2 / Math.tan((VIEW_ANGLE * Math.PI) / 360);
    return { distance, offset: { x: 0, y: (foot - 0.5) * metresSeen, z: 0 }, lerpValue: 0.02 };
  }

  private look(look: typeof CLOSE_LOOK): void {
    const follow = this.cameraBack.getScript(CameraFollow)!;
    Object.assign(follow, look, { endRotation: { x: -6, y: 0, z: 0 }, fov: VIEW_ANGLE });
  }

  // ---- the rewards

  private showRewardAction(): void {
    if (this.bRewardsShown || this.__bClosing) return;
    this.bRewardsShown = true;
    const { level, spriteContainer, buttonGet } = this;
    const showOutput = (output: number) => {
      this.labelUnitOutput.text = String(Math.floor(output * HOUR));
    };
    const [oldOutput, newOutput] = [outputOf(level - 1), outputOf(level)];
    CustomTween.to(spriteContainer, { x: spriteContainer.x - PANEL_WAY }, 1000, Ease.backOut).start();
    showOutput(oldOutput);
    this.boxList.alpha = 1;
    CustomTween.delayTime(this.spritebottle, 700)
      .callback(() => this.add3DEffectAtFront('eff_ui_baoxiang_glow', this.spritebottle))
      .to(scaled(1), 300, Ease.backOut)
      .actionFloat(oldOutput, newOutput, 500, showOutput)
      .start();
    const rewards = mgrCfg.get_from_role_level_db(level - 1, 'rewards') ?? [];
    this.boxList.scale(Math.min(REWARDS_IN_A_ROW / rewards.length, 1));
    for (const [index, [itemId, amount]] of rewards.entries()) this.addReward(index, itemId, amount);
    CustomTween.delayTime(buttonGet.__node, 3200)
      .callback(() => mgrGuide.registerGuideNode('vLevelUpDialog.buttonGet', buttonGet.__node))
      .to(scaled(1), 300, Ease.backOut)
      .callback(() => this.offerVideo())
      .start();
  }

  private addReward(index: number, itemId: number, amount: number): void {
    const item = this.boxList.addChild(new vRoleLevelUpRewardItem());
    item.fillByData({ itemId, amount });
    item.y = this.boxList.height / 2;
    item.scale(0);
    CustomTween.delayTime(item, index * 500 + 2200)
      .to(scaled(1), 500, Ease.backOut)
      .start();
  }

  private offerVideo(): void {
    if (!this.bFilming) return;
    const offer = () => {
      this.endFilm();
      mgrTip.showVideoShareDialog();
    };
    Timer.callLater(0.5, offer, this);
  }

  /** Also when she takes the reward before the offer to share has come. */
  private endFilm(): void {
    if (this.bFilming) mgrSdk.recordGameVideo('stop');
    this.bFilming = false;
  }

  private onTouchButtonGet(): void {
    this.closeDialog();
    if (this.avatar) {
      this.avatar.active = false;
      this.cameraBack.getScript(CameraFollow)!.distance = AWAY;
    }
    mgrRole.obtainLevelUpReward(mgrRole.level !== 2);
    this.sendMsg('MSG_GUIDE_EVENT', { id: 'vLevelUpDialog.clickButtonGet' });
  }
}
