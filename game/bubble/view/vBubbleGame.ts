/*
 * Runs the slingshot scene as a state machine that one timer updates about sixty times a second. A
 * stage goes from unlock through ready and gaming to settlement, and then to the next unlock, or
 * to willOpen when no stage follows. The banner, the loading of the layout and the tweens report
 * back through callbacks, and most of these steps move the machine on. `stage` exists from the end
 * of loading until the settlement, and code that runs while gaming relies on that. Which stage is
 * current, what has popped and what a shot costs is asked of mgrBubbleGame when needed, not stored
 * here.
 */
import type { Image, Label, Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import {
  CustomTween,
  FSMObject,
  Layout,
  layoutH,
  mgrSound,
  type QZProgressBar,
  type ScaleButton,
  Timer,
} from '../../../script/qzframework';
import {
  mgrDirector,
  mgrGuide,
  nodeNames,
  SceneBase,
  type ViewBase,
  vTopBar,
} from '../../../script/qzframework/view';
import { mgrRole } from '../../economy/mgrRole';
import { mgrSdk } from '../../platform/mgrSdk';
import { offerOtherGame } from '../../platform/view/vJumpOtherGameNode';
import { pinBackButton } from '../../widgets/backButton';
import { Entrances } from '../../widgets/entrances';
import { fillBar } from '../../widgets/fillBar';
import { showRoleLevel } from '../../widgets/roleLevelBadge';
import { mgrBubbleGame } from '../mgrBubbleGame';
import { BubbleStage } from './bubbleStage';
import { bubbleStageViews } from './bubbleStageViews';
import { SuitBanner } from './suitBanner';

/**
 * Opening the scene can start at unlock, ready or willOpen; gaming is reached through ready, and
 * settlement through gaming.
 */
export enum E_BUBBLE_GAME_STATE {
  unlock = 0,
  ready = 1,
  gaming = 2,
  settlement = 3,
  willOpen = 4,
}

const FRAME = 0.016;
const SOUND_BEGIN = 216;
const STATIS_STAGE = '10005';
const STATIS_OPEN = 5000;
const STATIS_SHOT = 5001;
const GUIDE = 1201;
const JUMP_SWITCH = 'jump_icon_bubble';
const Z = { buttons: 10000, progress: 1_000_000, price: 10_000_000 };
/** Heights from which things slide in. */
const TOP_LIFT = 200;
const PROGRESS_LIFT = 500;
const FOOT_DROP = 500;

/** The bubble laundry: a slingshot, and clothes in bubbles. */
export class vBubbleGame extends SceneBase<{ stageId?: number }> {
  override sourceName = 'scene/vBubbleGame';
  /**
   * The fields below have these names without the CC_. No method here assigns them, so they must
   * be filled before `onOpened` runs, and a renamed node needs its field renamed too.
   */
  override exportNodeNames = nodeNames(`
    CC_spriteBg CC_buttonBack CC_imageBackMagic CC_spriteTitleUnlock CC_spriteSuitNamebg CC_labelSuitName
    CC_spriteSuitPic CC_spriteTitleFinished CC_spriteAllFinishedTip CC_boxButtons CC_buttonContinue CC_buttonShare
    CC_spriteShareIcon CC_labelShareAmount CC_spritePriceBg CC_labelPrice CC_imagePriceCoin
    CC_boxProgress CC_buttonSuit CC_spriteCollectCountbg CC_labelCollectCount CC_progressBarCollectProgress
    CC_buttonLevel CC_labelLevel CC_progressBarLevel CC_spriteJumpOtherGame
  `);
  buttonBack!: ScaleButton;
  imageBackMagic!: Node2D;
  spriteTitleUnlock!: Node2D;
  spriteSuitNamebg!: Node2D;
  labelSuitName!: Label;
  spriteSuitPic!: Image;
  spriteTitleFinished!: Node2D;
  spriteAllFinishedTip!: Node2D;
  buttonContinue!: ScaleButton;
  buttonShare!: ScaleButton;
  spriteShareIcon!: Node2D;
  labelShareAmount!: Label;
  boxProgress!: Node2D;
  spritePriceBg!: Node2D;
  labelPrice!: Label;
  imagePriceCoin!: Node2D;
  buttonSuit!: ScaleButton;
  labelCollectCount!: Label;
  progressBarCollectProgress!: QZProgressBar;
  buttonLevel!: ScaleButton;
  labelLevel!: Label;
  progressBarLevel!: QZProgressBar;
  spriteJumpOtherGame!: Node2D;

  readonly machine = new FSMObject();
  private banner!: SuitBanner;
  private readonly entrances = new Entrances();
  /** The stage's layout, and the game on it once it has loaded. */
  private shell: ViewBase | null = null;
  /**
   * Null until the layout has loaded during ready, and null again from the settlement on.
   */
  stage: BubbleStage | null = null;

  /**
   * The order matters: the states use the banner, so it is made first, and they are registered
   * before one of them is chosen and the loop begins.
   */
  override onOpened(): void {
    this.placeControls();
    this.banner = new SuitBanner(this);
    this.bindButtons();
    showRoleLevel(this);
    this.registerListeners({
      MSG_ROLE_EXP_CHANGED: () => {
        this.labelLevel.text = String(mgrRole.level);
        fillBar(this.progressBarLevel, mgrRole.levelProgress).start();
      },
    });
    // The price tag starts at nothing; the end of `flyIn` lets it grow and `leaveGaming` shrinks
    // it again.
    this.spritePriceBg.scale(0);
    const state = E_BUBBLE_GAME_STATE;
    this.machine.registerState(state.unlock, () => this.enterUnlock());
    this.machine.registerState(state.ready, () => this.enterReady());
    this.machine.registerState(
      state.gaming,
      () => this.stage!.arm(),
      () => this.playOn(),
      () => this.leaveGaming(),
    );
    this.machine.registerState(state.settlement, () => this.enterSettlement());
    this.machine.registerState(state.willOpen, () => this.banner.sayAllDone());
    // A stage that was begun earlier is taken up at ready, without being announced again. Without
    // one, the choice is between announcing the next and saying that there is none.
    this.machine.setNextState(this.stageId ? state.ready : this.stateAfterStage());
    Timer.callLoop(
      FRAME,
      () => {
        this.machine.update();
        // The price is read afresh on each tick of these two states, so it follows paid shots and
        // a new day's count without a listener. During ready there may be no stage yet, which
        // `refreshPrice` allows for.
        if ([state.ready, state.gaming].includes(this.machine.getCurState())) this.refreshPrice();
      },
      this,
    );
    mgrSdk.statisCommonEvent(STATIS_OPEN);
    mgrSdk.statisOnStageStart(STATIS_STAGE);
  }

  override isBusy(): boolean {
    // The state is asked first because `stage` can be null outside gaming.
    return this.machine.getCurState() === E_BUBBLE_GAME_STATE.gaming && !this.stage!.slingshot.isAtRest;
  }

  /** The stage being played; 0 also when there is no layout for it. */
  private get stageId(): number {
    const stageId = mgrBubbleGame.getCurStageId();
    // With current stage 3 the key is vBubbleStage3; if the views lack it, the result is 0 and the
    // scene opens as if no stage had been begun.
    return `vBubbleStage${stageId}` in bubbleStageViews ? stageId : 0;
  }

  private stateAfterStage(): E_BUBBLE_GAME_STATE {
    // A next stage id of 0 means that none is left.
    return mgrBubbleGame.getNextStageId() ? E_BUBBLE_GAME_STATE.unlock : E_BUBBLE_GAME_STATE.willOpen;
  }

  // ---- controls

  private placeControls(): void {
    const [back, level] = [this.buttonBack.__node, this.buttonLevel.__node];
    const topBar = this.nodeResource!.addChild(new vTopBar());
    Layout.widget(60, -1, this.spriteJumpOtherGame, { x: 1, y: 0 });
    Layout.widget(0, -1, level, { x: 0, y: 0 });
    Layout.widget(0.5, 120, this.boxProgress, { x: 0.5, y: 0.5 });
    pinBackButton(back);
    Layout.widget(0.5, 20, topBar, { x: 0.5, y: 0 });
    for (const node of [this.spriteJumpOtherGame, level, back]) node.zOrder = Z.buttons;
    this.boxProgress.zOrder = Z.progress;
    this.spritePriceBg.zOrder = Z.price;
    // The tween starts 200 higher and ends at the node's present y, so it has to come after the
    // layout calls that set this y.
    for (const node of [back, topBar]) CustomTween.from(node, { y: node.y - TOP_LIFT }, 500).start();
    offerOtherGame(this, this.spriteJumpOtherGame, JUMP_SWITCH);
  }

  private bindButtons(): void {
    this.buttonBack.fOnClick = () => {
      mgrSdk.statisOnStageEnd(STATIS_STAGE, 1, '');
      mgrDirector.warpSceneWidthEffect('vHubScene');
    };
    this.buttonLevel.fOnClick = () => mgrDirector.openDialog('vSettingDialog');
    // The suit is looked up at the click, so the dialog shows that of the stage current by then.
    this.buttonSuit.fOnClick = () =>
      mgrDirector.openDialog('vSuitPreviewDialog', { suitId: mgrBubbleGame.stage!.suitId, page: 1 }, true);
  }

  /**
   * With 3 free shots and 2 used, the tag reads 免费, the coin is hidden and the slingshot is told
   * 1. With 3 used, the price and the coin appear. The row is laid out after both have been set,
   * so that it fits what is shown.
   */
  private refreshPrice(): void {
    const [used, free] = mgrBubbleGame.getDailyFreeCount();
    this.labelPrice.text = used >= free ? String(mgrBubbleGame.getPrice()) : '免费';
    this.imagePriceCoin.visible = used >= free;
    layoutH(this.spritePriceBg);
    this.stage?.slingshot.showFreeShots(free - used);
  }

  private refreshProgress(): void {
    const [popped, all] = mgrBubbleGame.getStageProgress();
    this.labelCollectCount.text = `${popped}/${all}`;
    // One of five popped fills 0.2 of the bar. A total of 0 gives an empty bar instead of a
    // division by zero.
    fillBar(this.progressBarCollectProgress, all ? popped / all : 0).start();
  }

  // ---- the states

  private enterUnlock(): void {
    // Comes first, so that the banner and, later, `enterReady` find the new stage as the current
    // one.
    mgrBubbleGame.unlockStageId(mgrBubbleGame.getNextStageId());
    this.banner.showSuit();
    this.banner.announce(() => this.machine.setNextState(E_BUBBLE_GAME_STATE.ready));
  }

  private enterReady(): void {
    this.banner.hide();
    // Pairs with `slideIn` in `flyIn`, which brings the box back once the bubbles are on their
    // way.
    this.entrances.hideAway(this.boxProgress, { y: -PROGRESS_LIFT });
    this.banner.showSuit();
    const { stageId } = this;
    const Shell = bubbleStageViews[`vBubbleStage${stageId}`];
    const root = this.nodeResource!;
    const shell: ViewBase = root.addChild(new Shell({}));
    // Hidden while its resources load, so that no half-built layout is seen; `begin` shows it.
    shell.pos(root.width / 2, root.height / 2).visible = false;
    this.shell = shell;
    const begin = () => {
      shell.visible = true;
      this.buildStage(stageId, shell.nodeResource!);
      this.flyIn();
    };
    // `buildStage` needs the shell's nodeResource, so it waits for the loading to end.
    Timer.callWhen(() => shell.bResLoaded, begin, this);
  }

  /**
   * The hooks carry the game's events outwards: letting go moves the lesson on, a shot is
   * announced and counted, and a hit redraws the progress.
   */
  private buildStage(stageId: number, root: Node2D): void {
    this.stage = new BubbleStage(stageId, root, this, {
      released: () => this.sendMsg('MSG_GUIDE_EVENT', { id: 'vBubbleGame.shoot' }),
      shot: () => {
        this.sendMsg('MSG_PLAY_BUBBLE_GAME');
        mgrSdk.statisCommonEvent(STATIS_SHOT);
      },
      hit: () => this.refreshProgress(),
    });
    const { shownBall, grip, area } = this.stage.slingshot;
    // A thumb takes hold wherever the slingshot feels it, in the lesson too.
    const corner = { x: shownBall.width / 2 - shownBall.x, y: shownBall.height / 2 - shownBall.y };
    // The rectangle is in the ball's own coordinates, which start at its upper left corner. A ball
    // 100 wide with its middle at x 240 gives 50 - 240 = -190, which is the left edge of the area.
    shownBall.hitArea = { hits: [{ ...corner, width: area.width, height: area.height }], unhits: [] };
    mgrGuide.registerGuideNode('vBubbleGame.boxGuide1', shownBall);
    mgrGuide.registerGuideNode('vBubbleGame.boxGuide2', grip);
    // Started after both nodes are registered, so that the lesson can find them.
    mgrGuide.startGuide(GUIDE);
  }

  /** The machine sneezes: bubbles fly to their places, then slingshot and progress slide in. */
  private flyIn(): void {
    const { slingshot, ball } = this.stage!;
    this.stage!.flyIn();
    ball.owner.visible = false;
    // It comes when it can be shot, and with it the lesson's hand.
    slingshot.shownBall.scale(0);
    const { area } = slingshot;
    const home = area.y;
    // The area waits 500 below its place, and `home` keeps the height to which the tween returns
    // it.
    area.y = home + FOOT_DROP;
    this.banner.stepBack(() => {
      this.refreshProgress();
      this.entrances.slideIn(this.boxProgress, 300);
      CustomTween.to(area, { y: home }, 300, Ease.backOut)
        .delayTime(500)
        .callback(() => {
          mgrSound.play(SOUND_BEGIN);
          // Gaming begins when the slingshot has arrived, 800 ms after the banner's callback, so
          // the stage is not armed while the area still moves.
          this.machine.setNextState(E_BUBBLE_GAME_STATE.gaming);
          CustomTween.to(this.spritePriceBg, { scaleX: 1, scaleY: 1 }, 300, Ease.backOut).start();
        })
        .start();
    });
  }

  private playOn(): void {
    // Runs on each update while gaming; a false from `play` ends the stage.
    if (!this.stage!.play()) this.machine.setNextState(E_BUBBLE_GAME_STATE.settlement);
  }

  private leaveGaming(): void {
    CustomTween.to(this.spritePriceBg, { scaleX: 0, scaleY: 0 }, 300).start();
  }

  private enterSettlement(): void {
    // The shell goes together with the stage built on it, so the next `enterReady` starts with a
    // fresh one.
    this.shell?.destroy();
    this.shell = null;
    this.stage = null;
    this.boxProgress.visible = false;
    this.banner.showSuit();
    this.banner.celebrate({
      begins: () => mgrBubbleGame.finishStage(),
      // The next state is worked out when the celebration is done, not on entering, so it takes
      // account of what `finishStage` has changed.
      done: () => this.machine.setNextState(this.stateAfterStage()),
    });
  }
}
