import type { Label, Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import {
  CustomTween,
  clamp,
  layoutH,
  mgrCfg,
  mgrLoader,
  mgrSound,
  type ScaleButton,
} from '../../../script/qzframework';
import { DialogBase, mgrDirector, nodeNames, type WayBack } from '../../../script/qzframework/view';
import { offerShare } from '../../widgets/shareButton';
import { enterScore, type Standing } from '../songScore';

const OUTSIDE = 500;
const SLIDE_MS = 500;
const FRAME_STEP_MS = 300;
const GROW_MS = 300;

interface ChallengeResultContext {
  curScore: number;
  /** The song's row in the list. */
  index: number;
  /** The way back of the song list. */
  parentContext?: WayBack;
  /** Given when the score is entered already. */
  before?: Standing;
}

/** What a song challenge has come to: the score, the best one before, and her place among the players nearby. */
export class vDanceChallengeSettlementDialog extends DialogBase<ChallengeResultContext> {
  override sourceName = 'dialog/vDanceChallengeSettlementDialog';
  override exportNodeNames = nodeNames(`
    CC_spriteBg CC_spriteTitle CC_spriteCurScoreBg CC_labelCurScore CC_spriteMaxScoreBg CC_labelMaxScore
    CC_spriteRankBg CC_labelCurRank CC_labelRankTip CC_buttonClose CC_spriteRole CC_spriteBubble
    CC_buttonShare CC_spriteShareIcon CC_labelShareAmount
  `);
  spriteBg!: Node2D;
  spriteTitle!: Node2D;
  spriteCurScoreBg!: Node2D;
  labelCurScore!: Label;
  spriteMaxScoreBg!: Node2D;
  labelMaxScore!: Label;
  spriteRankBg!: Node2D;
  labelCurRank!: Label;
  labelRankTip!: Label;
  buttonClose!: ScaleButton;
  spriteRole!: Node2D;
  spriteBubble!: Node2D;
  buttonShare!: ScaleButton;
  spriteShareIcon!: Node2D;
  labelShareAmount!: Label;
  private bLeaving = false;

  override onOpened(): void {
    for (const label of [this.labelCurScore, this.labelMaxScore])
      mgrLoader.loadFont('danceSettlementScore', label);
    this.buttonClose.fOnClick = () => this.leave();
    mgrSound.play(202);
    mgrSound.play(2);
    this.fillData();
    this.comeIn();
  }

  private fillData(): void {
    const { curScore, index, before = enterScore(index, curScore) } = this.context;
    this.labelCurScore.text = String(curScore);
    this.labelMaxScore.text = String(before.best);
    this.labelCurRank.text = String(before.rank ?? '未上榜');
    const { maxScore } = mgrCfg.get_from_dance_offline_rank_db(1)!;
    const beaten = clamp(Math.floor((curScore / maxScore) * 100), 0, 100);
    this.labelRankTip.text = `击败本地${beaten}%的玩家`;
  }

  private get frames(): Node2D[] {
    return [this.spriteCurScoreBg, this.spriteMaxScoreBg, this.spriteRankBg, this.labelRankTip];
  }

  private comeIn(): void {
    const { spriteRole, spriteBubble, spriteBg, buttonClose, buttonShare } = this;
    buttonClose.__node.visible = false;
    buttonShare.__node.visible = false;
    spriteBubble.scale(0);
    spriteBg.scaleY = 0;
    CustomTween.to(spriteBg, { scaleY: 1 }, 250).start();
    slide(spriteRole, -OUTSIDE).start();
    const slides = this.frames.map((frame, i) => slide(frame, OUTSIDE, i * FRAME_STEP_MS));
    slides.at(-1)!.callback(() => this.showButtons());
    for (const tween of slides) tween.start();
  }

  private showButtons(): void {
    CustomTween.to(this.spriteBubble, { scaleX: 1, scaleY: 1 }, GROW_MS).start();
    this.buttonClose.__node.visible = true;
    offerShare(this);
    layoutH(this.buttonClose.__node.parent as Node2D, 10);
    for (const { __node } of [this.buttonClose, this.buttonShare]) {
      __node.scale(0.1);
      CustomTween.to(__node, { scaleX: 1, scaleY: 1 }, GROW_MS).start();
    }
  }

  /** Everything goes the way that it came, and the songs come back. */
  private leave(): void {
    if (this.bLeaving) return;
    this.bLeaving = true;
    this.buttonShare.__node.visible = false;
    this.spriteTitle.visible = false;
    CustomTween.to(this.spriteBg, { scaleY: 0 }, 150).start();
    for (const node of [this.spriteRole, this.spriteBubble])
      CustomTween.to(node, { x: node.x - OUTSIDE }, SLIDE_MS).start();
    for (const node of [...this.frames, this.buttonClose.__node]) {
      const tween = CustomTween.to(node, { x: node.x + OUTSIDE }, SLIDE_MS);
      if (node === this.labelRankTip) tween.callback(() => this.openSongs());
      tween.start();
    }
  }

  private openSongs(): void {
    const { parentContext } = this.context;
    this.closeDialog(true);
    mgrDirector.warpSceneWidthEffect('vDanceChallengeScene', { parentContext });
  }
}

/** Lets a node slide to its place from beside it. */
function slide(node: Node2D, from: number, delay = 0): CustomTween {
  const { x } = node;
  node.x = x + from;
  return CustomTween.delayTime(node, delay).to({ x }, SLIDE_MS, Ease.backOut);
}
