import type { Image, Label, Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import {
  ANIMATION_ID,
  CameraFollow,
  CustomTween,
  findNode,
  MODEL_ID,
  mgrCfg,
  mgrLoader,
  mgrSound,
  QZPROGRESSBAR_STYLE,
  type QZProgressBar,
  Timer,
} from '../../../script/qzframework';
import { DialogBase, mgrDirector, mgrTip, nodeNames, SceneBase } from '../../../script/qzframework/view';
import { addShowStage } from '../../avatar/hubStage';
import { RoleAvatar } from '../../avatar/roleAvatar';
import { mgrChannel } from '../../platform/mgrChannel';
import { mgrSdk } from '../../platform/mgrSdk';
import { mgrPart } from '../mgrPart';
import { EStageRating, mgrStage } from '../mgrStage';

const FULL_SCORE = 100;
const COUNT_MS = 3000;
const OUTSIDE = 768;
const BANNER_MS = 500;
const BANNER_DELAY = 100;

const FIRST_STAGE = 1;
const FIRST_STAGE_STATIS = '10011';
const GUIDE_MASK = 'vGuideMaskDialog';
const OUTCOMES = {
  win: { sound: 105, face: ANIMATION_ID.face.chenggong, body: ANIMATION_ID.win, result: 1 },
  fail: { sound: 106, face: ANIMATION_ID.face.shibai, body: ANIMATION_ID.lose, result: 0 },
};

/** She has closed all that the rewards opened, or the tutorial waits for the hub. */
const mayLeave = () => DialogBase.ShowingDialog.length === 0 || DialogBase.ShowingDialog.includes(GUIDE_MASK);

/** Shows what her outfit was worth to a commission, cheers or consoles her, pays, and goes home by itself. */
export class vStageNormalSettlementScene extends SceneBase<{ stageId: number }> {
  override sourceName = 'scene/vStageNormalSettlementScene';
  override exportNodeNames = nodeNames(`
    CC_spriteBg CC_spriteWinBg CC_spriteWin CC_spriteFailedBg CC_spriteFailed CC_spriteScoreBg
    CC_progressBarScore CC_spriteTarget CC_labelScore
  `);
  spriteBg!: Image;
  spriteWinBg!: Node2D;
  spriteWin!: Node2D;
  spriteFailedBg!: Node2D;
  spriteFailed!: Node2D;
  spriteScoreBg!: Node2D;
  progressBarScore!: QZProgressBar;
  spriteTarget!: Node2D;
  labelScore!: Label;
  private avatar!: RoleAvatar;

  override getPreLoadModelIds(): string[] {
    return [MODEL_ID.map01_01, MODEL_ID.effect.map01_fx1];
  }

  override getPreLoadAnimationIds(): string[] {
    // Idle too: coming late it would cut off what she plays then.
    return [ANIMATION_ID.stage_show, ANIMATION_ID.win, ANIMATION_ID.lose, ANIMATION_ID.idle];
  }

  override onOpened(): void {
    // Before the show: a page that is closed during it loses neither the pass nor the rewards.
    const result = mgrStage.judgeStage(this.context.stageId, mgrPart.getLastClothes());
    this.buildStage();
    this.layOut();
    const bPassed = result?.rating === EStageRating.pass;
    this.avatar.registerAllLoadEndCallback(() => this.countScore(result?.score ?? 0, bPassed));
  }

  private get stage() {
    return mgrCfg.get_from_stage_db(this.context.stageId);
  }

  private buildStage(): void {
    this.spriteBg.zOrder = -2;
    this.initScene3DBack();
    this.avatar = this.scene3DBack!.addChild(new RoleAvatar());
    this.avatar.fillByPartIds(mgrPart.getLastClothes());
    addShowStage(this, this.avatar);
    const follow = this.cameraBack.getScript(CameraFollow)!;
    follow.distance = 3.4;
    follow.fov = 44;
    follow.endRotation = { x: -7.34, y: 0, z: 0 };
    follow.offset = { x: 0, y: 0.75, z: 0 };
    follow.lerpValue = 1;
  }

  private layOut(): void {
    const bar = this.progressBarScore;
    bar.style = QZPROGRESSBAR_STYLE.ver;
    bar.progress = 0;
    this.spriteTarget.y = bar.__node.height * (1 - (this.stage?.passScore ?? FULL_SCORE) / FULL_SCORE);
    mgrLoader.loadFont('stageTargetScore', this.labelScore);
    this.labelScore.text = '0';
    for (const node of [this.spriteWinBg, this.spriteWin, this.spriteFailedBg, this.spriteFailed])
      node.x += OUTSIDE;
  }

  private countScore(score: number, bPassed: boolean): void {
    const show = (value: number) => {
      this.labelScore.text = String(Math.floor(value));
      this.progressBarScore.progress = value / FULL_SCORE;
    };
    CustomTween.actionFloat(this.labelScore, 0, score, COUNT_MS, show).start();
    this.avatar.playFaceAnimation(ANIMATION_ID.face.jiesuan);
    this.avatar.perform(ANIMATION_ID.stage_show, { ended: () => (bPassed ? this.win() : this.fail()) });
  }

  private win(): void {
    this.showOutcome('win', this.spriteWinBg, this.spriteWin, () =>
      Timer.callLater(0.5, () => this.addSparkles(), this),
    );
  }

  private fail(): void {
    this.showOutcome('fail', this.spriteFailedBg, this.spriteFailed);
  }

  private showOutcome(
    outcome: keyof typeof OUTCOMES,
    back: Node2D,
    banner: Node2D,
    begun?: () => void,
  ): void {
    const { sound, face, body, result } = OUTCOMES[outcome];
    mgrSound.play(sound);
    this.avatar.playFaceAnimation(face);
    this.avatar.perform(body, { begun, ended: () => this.settle() });
    CustomTween.to(back, { x: back.x - OUTSIDE }, BANNER_MS, Ease.backOut).start();
    CustomTween.delayTime(banner, BANNER_DELAY)
      .to({ x: banner.x - OUTSIDE }, BANNER_MS, Ease.backOut)
      .start();
    const statisName = this.stage?.statisEventIdJoin;
    if (statisName) mgrSdk.statisOnStageEnd(statisName, result);
  }

  /** Out of her raised hand. */
  private addSparkles(): void {
    const hand = findNode('Bip001 L Hand', this.avatar);
    if (!hand) return;
    const { position } = hand.transform;
    this.add3DEffectAtBack(MODEL_ID.effect.e_zhoubisai_2, 1, (model) => {
      model.transform.position = position;
    });
  }

  private settle(): void {
    const finish = () => {
      for (const { itemId, amount } of mgrStage.payStage()) mgrTip.addGotItemTip(itemId, amount);
      Timer.callWhen(mayLeave, () => this.leave(), this);
    };
    if (!mgrChannel.canUseVideoRecord()) {
      finish();
      return;
    }
    mgrSdk.recordGameVideo('stop');
    mgrTip.showVideoShareDialog(null, finish);
  }

  private leave(): void {
    mgrDirector.warpSceneWidthEffect('vHubScene');
    if (this.context.stageId === FIRST_STAGE) mgrSdk.statisOnStageEnd(FIRST_STAGE_STATIS, 1);
  }
}
