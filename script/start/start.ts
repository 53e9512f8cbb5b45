import { type Image, type Node2D, pageSize, setStageSize } from '../../engine/2d';
import { host, loader, Script } from '../../engine/core';
import { renderHost } from '../../engine/renderHost';
import { Const } from '../qzframework/const';
import { Layout } from '../qzframework/layout';
import { MsgHandler } from '../qzframework/msgHandler';
import { Timer } from '../qzframework/timer';
import { autoIncrementRuingTime } from '../qzframework/tools/clock';
import { mgrDirector } from '../qzframework/view/mgrDirector';
import { mgrTip } from '../qzframework/view/mgrTip';
import { neighbours } from '../qzframework/view/neighbours';
import { require } from '../qzframework/view/viewRegistry';
import { stageSizeFor } from './stageSize';

/** Says where the resources lie. */
export const URL_PATH = 'url_path.json';

/** More failed attempts than this, over all files that the game waits for: the network is in trouble. */
const FAILURES_BEFORE_PROMPT = 15;

/** By them the page knows what to show around the canvas. */
const marks = () => renderHost.canvas!.parentElement!.classList;

/**
 * Whether she is in the middle of something that doesn't wait for her, an exam with its clock for one. While none of it
 * waits for the network, the prompt would cost her more than it tells.
 */
const isInPlay = () =>
  !mgrTip.isShowingLoadingTip() && !mgrDirector.isChangingScene() && !!mgrDirector.getTopView()?.runsOn();

let isFitted = false;

/**
 * Fits the stage to the screen ahead of each scene, until she holds the phone upright in the game. Later the size stays,
 * whatever the browser's bars do.
 */
function fitStage(sceneName?: string): void {
  if (isFitted) return;
  let { width, height } = pageSize();
  const isOnItsSide = !host.isPC && width > height;
  if (isOnItsSide) {
    // Turned upright it has the browser's bars above and below.
    const bars = Math.max(Math.min(screen.width, screen.height) - height, 0);
    width -= bars;
    height += bars;
  }
  const size = stageSizeFor(width, height, !host.isPC);
  setStageSize(size.width, size.height);
  mgrDirector.centreLayers();
  isFitted = !isOnItsSide && sceneName !== undefined && sceneName !== 'vLoadingScene';
}

/** On the start scene: fits the stage to the screen, opens the loading scene, and watches over time and net. */
export class Start extends Script<Node2D> {
  override onAwake(): void {
    console.log('--->>:onAwake');
    Const.require = require;
    fitStage();
    mgrDirector.beforeScene = fitStage;
    neighbours.mgrNative.init();
  }

  override onEnable(): void {
    console.log('--->>:onEnable');
  }

  override onStart(): void {
    console.log('--->>:onStart');
    Layout.widget(0.5, 0.5, this.owner, { x: 0.5, y: 0.5 });
    const picture = this.owner.getChildAt(0) as Image;
    // Until there is something to see, the page's own picture stays.
    const show = () => marks().add('started');
    picture.texture!.whenReady(() => 'the start scene', show);
    mgrDirector.initScene();
    this.freeMemoryAfterScenes();
    // Without the file the resources lie where the page lies.
    loader.load<{ path?: string }>(URL_PATH, 'json', (json) => {
      if (json?.path && !host.isPC) loader.basePath = new URL(json.path, loader.basePath).href;
      mgrDirector.open2DScene('vLoadingScene');
      this.hidePicture(picture);
    });
  }

  /** What only the last scene showed would stay on the graphics card beside the next one's pictures. */
  private freeMemoryAfterScenes(): void {
    const msgHandler = new MsgHandler();
    msgHandler.registerListeners({ MSG_WARP_SCENE_COMPLETED: () => renderHost.freeUnseen() });
    msgHandler.startProcMsg();
  }

  /** Once the loading scene stands over it: before that a slow network would leave the screen black. */
  private hidePicture(picture: Image): void {
    const hide = () => {
      picture.visible = false;
      picture.texture?.destroy();
    };
    Timer.callWhen(() => !mgrDirector.__loadingSceneName, hide, this.owner);
  }

  override onUpdate(): void {
    autoIncrementRuingTime();
    let failures = 0;
    for (const count of loader.failures.values()) failures += count;
    const isCut = failures > FAILURES_BEFORE_PROMPT && !isInPlay();
    if (isCut) mgrTip.showReconnectDialog();
    else mgrTip.hideReconnectDialog();
    // Early in the start the prompt's own files don't come either: the page has the same sentence.
    marks().toggle('cut', isCut && !mgrTip.ReconnectDialog?.bResLoaded);
  }

  override onDisable(): void {
    console.log('--->>:onDisable');
  }
}
