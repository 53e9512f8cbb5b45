import {
  buildScene,
  compileDrawings,
  Image,
  type Label,
  loadFontGroup,
  type Node2D,
  type SceneFile,
} from '../../engine/2d';
import { Ease, host, loader, turnsAt } from '../../engine/core';
import { MODEL_ID } from '../qzframework/cfg/ids';
import { mgrCfg } from '../qzframework/cfg/mgrCfg';
import { QZSkeleton } from '../qzframework/component/QZSkeleton';
import { ScaleButton } from '../qzframework/component/ScaleButton';
import { Const } from '../qzframework/const';
import { CustomTween } from '../qzframework/customTween';
import { Layout } from '../qzframework/layout';
import { Manager } from '../qzframework/manager';
import { mgrLoader } from '../qzframework/mgrLoader';
import { openSaveLink } from '../qzframework/saveLink';
import { type Task, TaskManager } from '../qzframework/taskManager';
import { Timer } from '../qzframework/timer';
import { time } from '../qzframework/tools/clock';
import { layoutH } from '../qzframework/tools/placement';
import { mgrDirector } from '../qzframework/view/mgrDirector';
import { mgrTip } from '../qzframework/view/mgrTip';
import { neighbours } from '../qzframework/view/neighbours';
import { SceneBase } from '../qzframework/view/viewBase';
import { gameParts } from './gameParts';

const STARS = 7;
const STARS_WIDTH = 476;
const CLICK_SOUND = 101;
/** Degrees by which the name swings to either side. */
const SWAY = 1.6;
const OUT_OF_SIGHT = { x: 10000, y: 10000 };
/** Seconds for which a model that warms up is shown. */
const WARM_UP = 1;
/** Seconds into the warm-up by which the first scene's files have been asked for. */
const COMPILE_AFTER = 0.1;
/** Seconds after which the game goes on without a model that doesn't come. */
const LONGEST_WARM_UP = 20;
const SCREENS_ATTEMPTS = 5;

/** The first scene: its seven stars light up while the game gets ready. */
export class vLoadingScene extends SceneBase<{ beginTime?: number }> {
  override sourceName = 'scene/vLoadingScene';
  override exportNodeNames = ['CC_spriteLogo', 'CC_boxProgress', 'CC_spriteTextBg', 'CC_labelTipAuthor'];
  spriteLogo!: Image;
  boxProgress!: Node2D;
  spriteTextBg!: Image;
  labelTipAuthor!: Label;

  curProgress = 0;
  fakeProgress = 0;
  private readonly stars: { skeleton: QZSkeleton; isLit: boolean }[] = [];
  private updateTimer: Timer | null = null;

  override onOpened(): void {
    this.labelTipAuthor.visible = host.native !== null;
    this.spriteLogo.visible = host.native === null;
    this.swayLogo();
    for (let i = 0; i < STARS; i++) {
      const skeleton = this.boxProgress.addChild(new QZSkeleton('res/spine/ui_loading.sk'));
      skeleton.playAnimation('idle1');
      this.stars.push({ skeleton, isLit: false });
    }
    layoutH(this.boxProgress, STARS_WIDTH / (STARS - 1));
    for (const { skeleton } of this.stars) skeleton.y = this.boxProgress.height / 2;
    Layout.widget(0.5, 1, this.spriteTextBg, { x: 0.5, y: 1 });
    this.beginLoading();
    // The prompt tells the player when the network is gone, so it has to be there before that.
    this.fetchView('dialog/vPromptDialog');
    this.registerListeners({ MSG_SDK_CHANNEL_INFO_RESULT: () => this.onMsgChannelInfoResult() });
    this.updateProgress();
    this.updateTimer = Timer.callLoop(0.016, () => this.updateProgress(), this);
  }

  private swayLogo(): void {
    CustomTween.to(this.spriteLogo, { rotation: SWAY }, 900, Ease.sineOut)
      .to({ rotation: 0 }, 900, Ease.sineIn)
      .to({ rotation: -SWAY }, 900, Ease.sineOut)
      .to({ rotation: 0 }, 900, Ease.sineIn)
      .start(0);
  }

  /** Loads a view's file and its pictures, also when this scene has gone meanwhile. */
  private fetchView(sourceName: string, done?: () => void): void {
    mgrLoader.Load2dRes<SceneFile>(sourceName, 'prefab', mgrLoader, (file) => {
      const root = buildScene(file);
      const nodes = this.getAllChildList(root);
      for (const node of nodes) if (node instanceof Image) node.texture?.uploadEarly();
      const end = () => {
        root.destroy();
        done?.();
      };
      Timer.callWhen(() => this.isAllChildResLoaded(nodes), end, mgrDirector.get2DLayer());
    });
  }

  /**
   * The next scene's files come while the first models warm up: that shortens the wait behind the curtain. Then what
   * answers her taps there: the curtain before the scene after it, and the short messages, which would else wait behind
   * the pictures of a scene. The fonts are large and no scene waits for them, so they come last.
   */
  private fetchNextScene(): void {
    const scene: SceneBase = Const.require.requireModule(this.nextScene).prototype;
    mgrLoader.batchLoadResources(scene.getPreLoadModelIds(), scene.getPreLoadAnimationIds(), () => {});
    const filesOf = (sourceName: string): Task => {
      return (done) => this.fetchView(sourceName, done);
    };
    const views = ['node/vWarpSceneNodeWhite', 'node/vTopBar', `scene/${this.nextScene}`];
    const tasks = new TaskManager();
    tasks.push([...views.map(filesOf), (done) => gameParts.rehearseHub(this, done)]);
    tasks.push([(done) => mgrDirector.fetchCurtain(done), filesOf('node/vMsgTip'), filesOf('node/vItemTip')]);
    tasks.start(() => void loadFontGroup('game'));
  }

  /** Her birth, once in her life; the hub ever after. */
  private get nextScene(): 'vBornScene' | 'vHubScene' {
    return neighbours.mgrRole.isBorned() ? 'vHubScene' : 'vBornScene';
  }

  private beginLoading(): void {
    this.context.beginTime = time();
    const tasks = new TaskManager((finished, total) => {
      this.curProgress = finished / total;
    });
    const models = [MODEL_ID.map01_01, ...(host.native ? ['fairy_001_toufa', 'fairy_001_yifu'] : [])];
    const screens = new Promise<void>((done) => void this.fetchScreens(done));
    tasks.push([
      (done) => this.prepareShaders(done),
      ...mgrCfg.getLoadUrls().map((url) => this.dataTask(url)),
    ]);
    tasks.push([
      (done) => {
        mgrCfg.processDb();
        // All that follows waits for these to warm up, so they come beside the screens' code.
        mgrLoader.batchLoadResources(models, [], () => {});
        void screens.then(done);
      },
    ]);
    tasks.push([
      (done) => {
        console.log('处理加载完毕事宜!!');
        this.initGameData(done);
      },
    ]);
    tasks.push(models.map((modelId) => this.warmUpTask(modelId)));
    tasks.start(() => {
      console.log(`加载完毕, 总共用时: ${(time() - this.context.beginTime!) * 1000}毫秒`);
      neighbours.mgrSdk.onLoadingComplete();
    });
  }

  /** Where their code doesn't come although the site answers, that has a new version, and a new start brings it. */
  private async fetchScreens(done: () => void): Promise<void> {
    for (let attempt = 0; attempt < SCREENS_ATTEMPTS; attempt++) {
      const bLoaded = await turnsAt(window.twirlvalePage.folder)
        .take('screens', () => gameParts.loadViews(attempt))
        .then(
          () => true,
          () => false,
        );
      if (bLoaded) return done();
      await loader.untilSiteAnswers();
    }
    window.twirlvalePage.startAnew();
  }

  private prepareShaders(done: () => void): void {
    console.log('==>初始化自定义shader');
    for (const material of gameParts.materials) material.initShader();
    neighbours.mgrMaterial.precompileShader(done);
  }

  private dataTask(url: string): Task {
    return (done) => {
      console.log(`加载配置表: ${url}`);
      mgrLoader.Load2dRes(url, 'json', this, () => done());
    };
  }

  private initGameData(done: () => void): void {
    this.__importAllManager();
    Manager.loadAllManagers(done);
    ScaleButton.setSoundPlayId(CLICK_SOUND);
    this.fetchNextScene();
  }

  private __importAllManager(): void {
    for (const manager of gameParts.managers) manager.__init();
  }

  /** Shows a model once where nobody sees it, so that its first real sight doesn't stutter. */
  private warmUpTask(modelId: string): Task {
    return (done) => {
      let bEnded = false;
      const end = () => {
        if (!bEnded) done();
        bEnded = true;
      };
      const show = () => {
        this.add3DEffectAtFront(modelId, OUT_OF_SIGHT, WARM_UP);
        Timer.callLater(WARM_UP, end, this);
        // Warming up stutters, and game time stands still meanwhile: the player's second is the same.
        setTimeout(end, WARM_UP * 1000);
        Timer.callLater(COMPILE_AFTER, compileDrawings, this);
      };
      mgrLoader.loadModeWithModeId(modelId, show, this, 0);
      Timer.callLater(LONGEST_WARM_UP, end, this);
    };
  }

  private updateProgress(): void {
    this.fakeProgress = 0.5 * this.fakeProgress + 0.5 * this.curProgress;
    for (const [i, star] of this.stars.entries()) {
      if (star.isLit || this.fakeProgress < i / (STARS - 1) - 0.1) continue;
      star.isLit = true;
      const { skeleton } = star;
      skeleton.playAnimation('idle2', false, () => skeleton.playAnimation('idle3'));
    }
    if (this.fakeProgress < 0.99) return;
    this.updateTimer?.stop();
    this.startGame();
  }

  private startGame(): void {
    void this.linkToSaveServer();
    if (this.nextScene === 'vHubScene') {
      mgrDirector.warpSceneWidthEffectWhite('vHubScene', { bFromLoading: true });
    } else {
      mgrDirector.warpSceneWidthEffectWhite('vBornScene');
      neighbours.mgrRole.maskBorned();
    }
  }

  /** Only developers have one: no player is asked for a permission because of it. */
  private async linkToSaveServer(): Promise<void> {
    if (host.isBaidu || (await host.asksForThisDevice())) return;
    openSaveLink(mgrTip.showMsgTip, () => console.log('链接存档服务器失败!'));
  }

  private onMsgChannelInfoResult(): void {
    console.log('收到初始化回调!!!');
    neighbours.mgrOfflineNearbyRank.updateSelfInfo();
  }
}

declare module '../qzframework/view/viewRegistry' {
  interface Views {
    vLoadingScene: typeof vLoadingScene;
  }
}
