/*
 * Runs the reward box of the voting contest through one cycle after another: it fills at its home
 * place, jumps to the middle of the screen, waits there for a tap, pays diamonds and goes home
 * empty. The vote count lives in mgrOfflinePvp and is read afresh by refresh, which has to be
 * called whenever votes change. Two flags hold the state between the steps: one stops the bar
 * while the box is away, the other lets it be opened only after the landing.
 */
import type { Label, Node2D } from '../../../engine/2d';
import { Tween } from '../../../engine/core';
import {
  Const,
  CustomTween,
  mgrSound,
  type QZProgressBar,
  type ScaleButton,
} from '../../../script/qzframework';
import { mgrDirector, mgrGuide, mgrTip, type Point } from '../../../script/qzframework/view';
import { mgrPlayer } from '../../economy/mgrPlayer';
import { mgrSdk } from '../../platform/mgrSdk';
import { fillBar } from '../../widgets/fillBar';
import { mgrOfflinePvp } from '../mgrOfflinePvp';

const DIAMONDS = 15;
const REASON = '50001';
const STATIS_CLAIM = 2002;
const SOUND_OPEN = 104;
const FULL_MS = 1000;
const JUMP_MS = 500;
const DARKEN_MS = 300;
const DARK = 0.4;

interface BoxNodes {
  spriteMask: Node2D;
  progressBarReward: QZProgressBar;
  labelRewardcount: Label;
  spriteRewardBg: Node2D;
  spriteLight: Node2D;
  buttonReward: ScaleButton;
  labelReawrdTip: Label;
}

/** The box at the side of the contest: votes fill it, and full it jumps to the middle to be opened. */
export class VoteReward {
  /** From the jump on, and from the landing on; both until it is claimed. */
  private bLeftHome = false;
  private bCanOpenReard = false;
  /**
   * Kept so that goHome can stop the beating; null until the box has landed for the first time.
   */
  private hearbetTween: CustomTween | null = null;
  /**
   * Where the box stood when this object was made; goHome puts it back there.
   */
  private readonly home: Point;

  constructor(private readonly nodes: BoxNodes) {
    const { spriteRewardBg, spriteLight, buttonReward } = nodes;
    this.home = { x: spriteRewardBg.x, y: spriteRewardBg.y };
    CustomTween.rotateForever(spriteLight, 8000);
    buttonReward.bTween = false;
    buttonReward.fOnClick = () => this.onTouchButtonReward();
    nodes.progressBarReward.progress = 0;
    this.dress(false);
  }

  refresh(): void {
    const { labelRewardcount, progressBarReward: bar } = this.nodes;
    const [votes, needed] = mgrOfflinePvp.getRewardCount();
    labelRewardcount.text = `${votes}/${needed}`;
    // Away from home only the caption text is kept up to date: filling the bar again could start a
    // second jump.
    if (this.bLeftHome) return;
    const fill = fillBar(bar, votes / needed);
    // The pause and the jump are chained behind the filling, so the box leaves a second after the
    // bar is done. With 3 of 10 votes the bar goes to 0.3 and nothing follows.
    if (votes >= needed) fill.delayTime(FULL_MS).callback(() => this.jump());
    fill.start();
  }

  /** Full, it shows its light in place of bar and caption. */
  private dress(bFull: boolean): void {
    const { progressBarReward, labelReawrdTip, labelRewardcount, spriteLight } = this.nodes;
    for (const node of [progressBarReward.__node, labelReawrdTip, labelRewardcount]) node.visible = !bFull;
    spriteLight.visible = bFull;
  }

  private jump(): void {
    const { spriteMask, spriteRewardBg, buttonReward } = this.nodes;
    // Set at the start of the jump, not at its end, so that a refresh during the flight already
    // leaves the bar alone.
    this.bLeftHome = true;
    this.dress(true);
    CustomTween.to(spriteMask, { alpha: DARK }, DARKEN_MS).start();
    const middle = { x: mgrDirector.width / 2, y: mgrDirector.height / 2 - 100 };
    CustomTween.jumpTo(spriteRewardBg, middle, 2, JUMP_MS, () => {
      mgrSound.play(SOUND_OPEN);
      this.hearbetTween = CustomTween.heartBeat(buttonReward.__node);
      // Only from the landing on may the box be opened. A tap in flight passes the vote check but
      // stops at this flag.
      this.bCanOpenReard = true;
      mgrGuide.registerGuideNode('vPvpScene.buttonReward', spriteRewardBg);
    });
  }

  private onTouchButtonReward(): void {
    const [votes, needed] = mgrOfflinePvp.getRewardCount();
    if (votes < needed) {
      mgrTip.showMsgTip('投票次数不够哦');
      return;
    }
    if (!this.bCanOpenReard) return;
    // Cleared before anything is paid, so that a second tap cannot claim the same box again.
    this.bCanOpenReard = false;
    mgrPlayer.addItemAmount(Const.ITEM_ID_DIAMONDS, DIAMONDS, REASON);
    const fOnClose = () => mgrPlayer.sendMsg('MSG_GUIDE_EVENT', { id: 'vPvpScene.clickButtonReward' });
    mgrTip.addGotItemTip(Const.ITEM_ID_DIAMONDS, DIAMONDS, undefined, { fOnClose });
    // The order matters from here: refresh must find the count already reset, or it would see a
    // full box, and it returns early unless goHome has cleared bLeftHome.
    mgrOfflinePvp.resetRewardCount();
    this.goHome();
    this.refresh();
    mgrSdk.statisCommonEvent(STATIS_CLAIM);
  }

  private goHome(): void {
    const { spriteMask, spriteRewardBg, buttonReward } = this.nodes;
    this.bLeftHome = false;
    this.hearbetTween?.clear();
    Tween.clear(buttonReward.__node);
    // The heartbeat may have been stopped in the middle of a beat, so the size is set back by
    // hand.
    buttonReward.__node.scale(1);
    spriteRewardBg.pos(this.home.x, this.home.y).scale(1);
    CustomTween.to(spriteMask, { alpha: 0 }, DARKEN_MS).start();
    this.dress(false);
  }
}
