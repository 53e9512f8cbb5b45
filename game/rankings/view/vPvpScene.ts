/*
 * Runs the contest scene as a loop: a player is taken from the contest list, walks on, waits for a
 * vote, reacts, walks off, and a second later the next one is fetched. The steps are chained by
 * callbacks from the figures, the tweens and timers, and a vote locks the buttons until the next
 * contestant is ready. Alongside the loop, counters are refreshed after votes and whenever an item
 * amount changes, and a clock shows the time until likes recover. The tutorial hooks into several
 * steps and changes what is allowed and worn.
 */
import type { Label, Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import {
  ANIMATION_ID,
  Const,
  CustomTween,
  formatTime,
  Layout,
  layoutH,
  mgrCfg,
  mgrSound,
  type QZProgressBar,
  type ScaleButton,
  Timer,
} from '../../../script/qzframework';
import {
  mgrDirector,
  mgrGuide,
  mgrTip,
  nodeNames,
  SceneBase,
  stagePointOf,
  vTopBar,
} from '../../../script/qzframework/view';
import { PartType } from '../../avatar/partType';
import { turnByDrag } from '../../avatar/turnByDrag';
import { mgrPlayer } from '../../economy/mgrPlayer';
import { mgrAd } from '../../platform/mgrAd';
import { mgrSdk } from '../../platform/mgrSdk';
import { offerOtherGame } from '../../platform/view/vJumpOtherGameNode';
import { mgrPart } from '../../wardrobe/mgrPart';
import { pinBackButton } from '../../widgets/backButton';
import { heldOfMost } from '../../widgets/counts';
import { mgrOfflinePvp } from '../mgrOfflinePvp';
import { ERankSceneTag } from '../rankSceneTag';
import type { ScoreRankPlayer } from '../scoreRank';
import { Contestants, type Vote } from './contestants';
import { playLikeFly } from './likeFly';
import { VoteReward } from './voteReward';

const MORE_LIKES = 'pvp_like_count';
const STAGE_NAME = '10002';
const STATIS_OPEN = 2000;
const STATIS_JOIN = 2003;
const GUIDE = 1101;
const SOUND_OPEN = 211;
const VOTE_SOUNDS = { 1: 206, 3: 231, 5: 233 };
/**
 * How far nodes are moved away for their entrance, and how far a cloud drifts before it is put
 * back.
 */
const OUTSIDE = 768;
const CLOUD_MS = 30000;
const SLIDE_MS = 500;
const POP_MS = 300;
const SHRUNK = { scaleX: 0, scaleY: 0 };
const FULL_SIZE = { scaleX: 1, scaleY: 1 };

/** The outfit contest: one after another walks on, and the player gives each some applause. */
export class vPvpScene extends SceneBase {
  /** A visit goes on until she leaves by the back button, also by way of the ranking. */
  static bInScene = false;

  override sourceName = 'scene/vPvpScene';
  override exportNodeNames = nodeNames(`
    CC_spriteCloud1 CC_spriteCloud2 CC_spriteBg CC_buttonBack CC_spriteNameBg CC_labelName CC_spriteScoreBg
    CC_labelScore CC_spriteLikeIcon CC_buttonRank CC_spriteLikeBg CC_buttonLikeBad CC_buttonLikeGood
    CC_buttonLikePerfact CC_buttonJoin CC_spriteLikeCount CC_spriteRecoverTime CC_labelRecoverRemainTime CC_buttonAdd
    CC_boxLikeCountLayout CC_labelLeftLikeCount CC_spriteMask CC_boxReward CC_progressBarReward CC_labelRewardcount
    CC_spriteRewardBg CC_spriteLight CC_buttonReward CC_labelReawrdTip CC_spriteJumpOtherGame
  `);
  spriteCloud1!: Node2D;
  spriteCloud2!: Node2D;
  spriteBg!: Node2D;
  buttonBack!: ScaleButton;
  spriteNameBg!: Node2D;
  labelName!: Label;
  spriteScoreBg!: Node2D;
  labelScore!: Label;
  spriteLikeIcon!: Node2D;
  buttonRank!: ScaleButton;
  spriteLikeBg!: Node2D;
  buttonLikeBad!: ScaleButton;
  buttonLikeGood!: ScaleButton;
  buttonLikePerfact!: ScaleButton;
  buttonJoin!: ScaleButton;
  spriteLikeCount!: Node2D;
  spriteRecoverTime!: Node2D;
  labelRecoverRemainTime!: Label;
  buttonAdd!: ScaleButton;
  boxLikeCountLayout!: Node2D;
  labelLeftLikeCount!: Label;
  spriteMask!: Node2D;
  boxReward!: Node2D;
  progressBarReward!: QZProgressBar;
  labelRewardcount!: Label;
  spriteRewardBg!: Node2D;
  spriteLight!: Node2D;
  buttonReward!: ScaleButton;
  labelReawrdTip!: Label;
  spriteJumpOtherGame!: Node2D;
  private contestants!: Contestants;
  private reward!: VoteReward;
  /**
   * Undefined until the first contestant has been found, and a vote does nothing while it is.
   */
  private playerInfo: ScoreRankPlayer | undefined;

  /**
   * The clips that every round needs. Those of the reactions are not among them.
   */
  override getPreLoadAnimationIds(): string[] {
    const { idle, PVP } = ANIMATION_ID;
    return [idle, PVP.COME, PVP.OUT];
  }

  override onOpened(): void {
    this.bindButtons();
    // Must exist before the first refresh, which refreshes the reward as well.
    this.reward = new VoteReward(this);
    this.refresh();
    this.contestants = new Contestants(this);
    turnByDrag(this.spriteBg, this.contestants, () => {
      // She lets herself be turned only while she waits for her vote.
      if (this.spriteLikeBg.scaleX <= 0.9) this.contestants.faceViewer(true);
    });
    this.driftClouds();
    this.slideIn();
    offerOtherGame(this, this.spriteJumpOtherGame, 'jump_icon_pvp');
    mgrSound.play(SOUND_OPEN);
    // Needs the contestants made above, as it sends the first of them on directly if the list has
    // one.
    this.randomOnePlayer();
    // During the tutorial there is no back button to leave by.
    this.buttonBack.__node.visible = !mgrGuide.isGuiding();
    Timer.callLoop(0.1, () => this.updateClock(), this);
    this.registerListeners({ MSG_ITEM_AMOUNT_CHANGED: () => this.refresh() });
    mgrGuide.registerGuideNode('vPvpScene.buttonReward', this.buttonReward.__node);
    mgrTip.showJumpOtherGameDrag(this);
    // Coming back from the ranking finds the flag still set, so a visit is reported as started
    // just once.
    if (!vPvpScene.bInScene) {
      mgrSdk.statisCommonEvent(STATIS_OPEN);
      mgrSdk.statisOnStageStart(STAGE_NAME);
    }
    vPvpScene.bInScene = true;
    mgrGuide.registerGuideNode('vPvpScene.buttonJoin', this.buttonJoin.__node);
    mgrGuide.startGuide(GUIDE);
  }

  // ---- buttons

  private bindButtons(): void {
    this.buttonBack.fOnClick = () => this.goBack();
    this.buttonRank.fOnClick = () => {
      if (mgrGuide.isGuiding()) return;
      mgrDirector.warpSceneWidthEffect('vRankScene', { tag: ERankSceneTag.pvp, backSceneName: 'vPvpScene' });
    };
    this.buttonJoin.fOnClick = () => {
      mgrDirector.warpSceneWidthEffect('vMergeScene', { sceneName: 'replacement', bJoin: true });
      mgrSdk.statisCommonEvent(STATIS_JOIN);
      this.sendMsg('MSG_GUIDE_EVENT', { id: 'vPvpScene.clickButtonJoin' });
    };
    this.buttonAdd.fOnClick = () => this.offerLikes();
    this.buttonLikeBad.fOnClick = () => this.like(1, this.buttonLikeBad);
    this.buttonLikePerfact.fOnClick = () => this.like(5, this.buttonLikePerfact);
    this.buttonLikeGood.fOnClick = () => {
      this.like(3, this.buttonLikeGood);
      this.sendMsg('MSG_GUIDE_EVENT', { id: 'vPvpScene.clickLikeNormal' });
    };
  }

  private goBack(): void {
    mgrDirector.warpSceneWidthEffect('vHubScene');
    // With the flag down, the next opening counts as a new visit.
    vPvpScene.bInScene = false;
    mgrSdk.statisOnStageEnd(STAGE_NAME, 1);
  }

  private offerLikes(): void {
    mgrDirector.openDialog('vPvpCountAdDialog', { fOnClose: () => this.refresh() });
  }

  private get voteButtons(): ScaleButton[] {
    return [this.buttonLikeBad, this.buttonLikeGood, this.buttonLikePerfact];
  }

  // ---- entrance

  private driftClouds(): void {
    for (const cloud of [this.spriteCloud1, this.spriteCloud2]) {
      // Remembered so that the cloud can jump back to where it began once the drift is over.
      const { x } = cloud;
      CustomTween.to(cloud, { x: x + OUTSIDE }, CLOUD_MS)
        .callback(() => {
          cloud.x = x;
        })
        .start(0);
    }
  }

  private slideIn(): void {
    const [back, rank, join] = [this.buttonBack, this.buttonRank, this.buttonJoin].map(
      ({ __node }) => __node,
    );
    const topBar = this.nodeResource!.addChild(new vTopBar({}));
    const { spriteNameBg, boxReward, spriteLikeBg, spriteLikeCount } = this;
    pinBackButton(back);
    Layout.widget(15, -1, rank, { x: 0, y: 0 });
    Layout.widget(mgrDirector.width - 30, -1, join, { x: 1, y: 0.5 });
    Layout.widget(0.5, 20, topBar, { x: 0.5, y: 0 });
    Layout.widget(0.5, 100, spriteNameBg, { x: 0.5, y: 0 });
    Layout.widget(10, -1, boxReward, { x: 0, y: 0.5 });
    Layout.widget(mgrDirector.width - 20, -1, this.spriteJumpOtherGame, { x: 1, y: 0 });
    // These pop up later: the like counter when the rank button has arrived, the name and the vote
    // panel when a contestant is ready.
    for (const node of [spriteNameBg, spriteLikeBg, spriteLikeCount]) node.scale(0);
    // Flattened in x alone, which is why opening the vote brings back just scaleX.
    for (const { __node } of this.voteButtons) __node.scaleX = 0;
    // Takes the laid-out place as the goal, so it must run after the layout calls. A node at y 20
    // moved by -768 waits at -748 for half a second, then returns to 20 in another half.
    const slide = (node: Node2D, by: number, arrived = () => {}) => {
      const { y } = node;
      node.y += by;
      CustomTween.delayTime(node, SLIDE_MS).to({ y }, SLIDE_MS, Ease.backOut).callback(arrived).start();
    };
    for (const node of [boxReward, join]) slide(node, OUTSIDE);
    for (const node of [topBar, back]) slide(node, -OUTSIDE);
    slide(rank, -OUTSIDE, () => CustomTween.to(spriteLikeCount, FULL_SIZE, POP_MS, Ease.backOut).start());
  }

  // ---- one after another

  private randomOnePlayer(): void {
    const [player] = mgrOfflinePvp.getPkList();
    // An empty list is no end: it is asked again every second until somebody is there.
    if (!player) {
      Timer.callLater(1, () => this.randomOnePlayer(), this);
      return;
    }
    this.playerInfo = player;
    this.labelName.text = player.name;
    this.labelScore.text = String(player.score);
    this.contestants.enter(this.outfitOf(player), () => this.openVote());
  }

  /** The tutorial's contestant wears what the player knows, under hair of her own. */
  private outfitOf(player: ScoreRankPlayer): number[] {
    if (!mgrGuide.isGuiding()) return player.data;
    const isHair = (partId: number) => mgrCfg.get_from_part_db(partId, 'type') === PartType.hair;
    // Since the hair is left out, the figure keeps the hair it has.
    return mgrPart.getLastClothes().filter((partId) => !isHair(partId));
  }

  private openVote(): void {
    this.sendMsg('MSG_GUIDE_EVENT', { id: 'vPvpScene.palyerComeActionFinished' });
    mgrGuide.registerGuideNode('vPvpScene.buttonLikeNormal', this.buttonLikeGood.__node);
    const open = () => {
      for (const node of [this.spriteNameBg, this.spriteLikeBg]) {
        CustomTween.to(node, FULL_SIZE, POP_MS, Ease.backOut).start();
      }
      // After the first round the buttons already have their full width, so it is the panel's
      // growth that brings them into view. Enabling them here ends the lock set by the last vote.
      for (const button of this.voteButtons) {
        button.enabled = true;
        CustomTween.to(button.__node, { scaleX: 1 }, POP_MS, Ease.backOut).start();
      }
    };
    Timer.callLater(0.3, open, this);
  }

  private like(vote: Vote, button: ScaleButton): void {
    const { playerInfo, contestants } = this;
    if (!playerInfo) return;
    contestants.faceViewer();
    mgrSound.play(VOTE_SOUNDS[vote]);
    const [left] = mgrOfflinePvp.getLikeCount();
    // Checked before the lock, so a press without likes leaves the buttons usable. The tip asks
    // for patience, and more likes are offered if an ad can be had.
    if (left <= 0) {
      mgrTip.showMsgTip('正在努力恢复中, 请稍后...');
      if (mgrAd.preCheckCanTriggerAdEvent(MORE_LIKES)) this.offerLikes();
      return;
    }
    // All three are locked before the vote is counted, so a quick second press on any of them
    // cannot spend another like on the same contestant.
    for (const each of this.voteButtons) each.enabled = false;
    // Counted at once, not after the animation, so the vote does not depend on the scene living
    // that long.
    mgrOfflinePvp.like(playerInfo.uid, vote);
    this.refresh();
    // The button is about to shrink away.
    const from = stagePointOf(button.__node);
    const thank = () => {
      // Looked up again for the new score. If the board no longer has her, the entry from before
      // the vote is kept.
      this.playerInfo = mgrOfflinePvp.getPvpDataByUid(playerInfo.uid) ?? playerInfo;
      // The end of the reaction sends her off, and the end of her walk fetches the next one.
      contestants.react(vote, () => this.leave());
      playLikeFly(this, vote, from, this.spriteLikeIcon);
      this.countScore(playerInfo.score, this.playerInfo.score);
    };
    CustomTween.to(this.spriteLikeBg, SHRUNK, POP_MS).callback(thank).start();
  }

  /** Once the likes have arrived. */
  private countScore(from: number, to: number): void {
    // Waits 1.6 seconds, then counts up within 0.2. Rounding up keeps the numbers whole on the
    // way: 41.2 shows as 42.
    CustomTween.delayTime(this.labelScore, 1600)
      .actionFloat(from, to, 200, (score) => {
        this.labelScore.text = String(Math.ceil(score));
      })
      .start();
  }

  private leave(): void {
    CustomTween.to(this.spriteNameBg, SHRUNK, POP_MS).start();
    // The figures have changed places by the time this callback runs, so the next contestant gets
    // the other one.
    this.contestants.leave(() => Timer.callLater(1, () => this.randomOnePlayer(), this));
  }

  // ---- counters

  private refresh(): void {
    const [left] = mgrOfflinePvp.getLikeCount();
    this.labelLeftLikeCount.text = heldOfMost(Const.ITEM_ID_PVP_LIKE_COUNT);
    // Comes after the text is set, because a longer or shorter count changes the width to arrange.
    layoutH(this.boxLikeCountLayout, 5);
    // Shown when no like is left and an ad can be had for more; a single remaining like hides it.
    this.buttonAdd.__node.visible = left <= 0 && mgrAd.preCheckCanTriggerAdEvent(MORE_LIKES);
    this.reward.refresh();
  }

  private updateClock(): void {
    // No recovery time counts as 0, which hides the clock and empties its label.
    const seconds = mgrPlayer.getRecoverRemainTime(Const.ITEM_ID_PVP_LIKE_COUNT) ?? 0;
    this.spriteRecoverTime.visible = seconds > 0;
    this.labelRecoverRemainTime.text = seconds > 0 ? formatTime(seconds, '%M:%S') : '';
  }
}
