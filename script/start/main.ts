import {
  buildScene,
  Image,
  Label,
  loadInterface,
  Node2D,
  pageSize,
  type SceneFile,
  stage,
  startEngine,
  Texture2D,
} from '../../engine/2d';
import {
  Camera,
  DirectionLight,
  Node3D,
  RenderTarget,
  Scene3D,
  SkinnedMeshRenderer,
  SpotLight,
  TrailRenderer,
} from '../../engine/3d';
import { loader } from '../../engine/core';
import { LOOK_AGAIN } from '../../engine/renderHost';
import { useDrawing } from '../qzframework/drawing';
import { frameworkViews } from '../qzframework/view/frameworkViews';
import { registerViews } from '../qzframework/view/viewRegistry';
import { showNumbers } from './engineNumbers';
import { GameConfig } from './gameConfig';
import { gameParts } from './gameParts';
import { pageHandle } from './pageHandle';
import { URL_PATH } from './start';
import { vLoadingScene } from './vLoadingScene';

declare global {
  interface Window {
    /** What the page does for its scripts. */
    twirlvalePage: {
      /** The address of the folder in which the game lies, with a slash at its end. */
      folder: string;
      /** The page has asked for the map while its scripts came; nothing when that failed. */
      versionMap?: Promise<Record<string, string> | undefined>;
      isScriptOfGame(file: string): boolean;
      /** For one of the game's scripts that didn't come. It waits until the site answers, and longer each time. */
      startAnew(): void;
    };
  }
}

const VERSION_MAP = 'version-4d71b05a66.json';
/** Without these nothing would look right for the whole run. */
const NEEDED_FIRST = [
  'res/fileconfig.json',
  'res/ui/styles.json',
  'res/ui/templates.json',
  'res/font/fonts.json',
];
/** Small, and there as long as the resources are. */
const WITNESS = 'res/font/fonts.json';
const LOADING_SCENE = 'res/scene/vLoadingScene.json';
const RETRY_MS = 500;

/** Loads a file, again and again if it must be: a start on a bad network takes longer, no more. */
async function loadSurely<T = unknown>(path: string): Promise<T> {
  for (;;) {
    const json = await loader.promise<T>(path, 'json');
    if (json) return json;
    await new Promise((done) => setTimeout(done, RETRY_MS));
  }
}

/** Some pages are told their size late, and the stage is fitted to it only once. */
async function untilPageHasSize(): Promise<void> {
  while (!pageSize().width || !pageSize().height) await new Promise(requestAnimationFrame);
}

const startSceneFile = () => `res/${GameConfig.startScene.replace(/\.scene$/, '.json')}`;

/** Browsers differ in how they write a stack; its places end with a line and a column. */
const firstPlace = (stack: unknown) => /[^\s(@]+(?=:\d+:\d+\)?$)/m.exec(String(stack))?.[0] ?? '';

function alertFailures(): void {
  const told = new Set<string>();
  const tell = (error: unknown, file: string) => {
    const text = String(error);
    // Apps and adverts put scripts of their own into the page: what they break is nothing to tell a child.
    if (!window.twirlvalePage.isScriptOfGame(file) || told.has(text)) return;
    told.add(text);
    window.alert(text);
  };
  window.addEventListener('error', ({ message, filename }) => tell(message, filename));
  window.addEventListener('unhandledrejection', ({ reason }) => {
    if (reason instanceof Error) tell(reason, firstPlace(reason.stack));
  });
}

/**
 * Phones that are short of room clear what sites have stored, but for those that ask them not to. Firefox would put the
 * question to the player.
 */
function keepRecord(): void {
  if (!/firefox/i.test(navigator.userAgent)) navigator.storage?.persist?.().catch(() => {});
}

/** Starts the engine on the page and opens the start scene. */
export class Main {
  constructor() {
    Object.assign(window, { notCacheList: [], twirlvale: pageHandle });
    alertFailures();
    keepRecord();
    registerViews({ ...frameworkViews, vLoadingScene });
    useDrawing({ stage, root2D: stage.root, Node2D, Image, Label, Texture2D });
    useDrawing({
      Node3D,
      Scene3D,
      RenderTarget,
      SkinnedMeshRenderer,
      Camera,
      DirectionLight,
      SpotLight,
      TrailRenderer,
    });
    void this.start();
  }

  private async start(): Promise<void> {
    const canvas = document.querySelector<HTMLCanvasElement>('#twirlvale-page canvas')!;
    const { debug, stat } = GameConfig;
    loader.basePath = window.twirlvalePage.folder;
    loader.load(URL_PATH, 'json');
    await loader.enableVersions(VERSION_MAP, window.twirlvalePage.versionMap);
    // Files come while the graphics card gets ready.
    await Promise.all([this.startDrawing(canvas), this.onVersionLoaded(), untilPageHasSize()]);
    if (debug || stat || new URLSearchParams(location.search).get('debug') === 'true') showNumbers();
    await this.onConfigLoaded();
  }

  /** A browser that can't draw may be too old; or its graphics card has failed, and gets some minutes' rest. */
  private async startDrawing(canvas: HTMLCanvasElement): Promise<void> {
    const { width, height } = GameConfig;
    const marks = canvas.parentElement!.classList;
    while (!(await startEngine({ canvas, width, height }))) {
      marks.add('unplayable');
      await new Promise((done) => setTimeout(done, LOOK_AGAIN));
    }
    marks.remove('unplayable');
  }

  private async onVersionLoaded(): Promise<void> {
    loader.witness = WITNESS;
    for (const event of ['online', 'pointerdown'])
      window.addEventListener(event, () => loader.lookAgainNow());
    const needed = Promise.all(NEEDED_FIRST.map((path) => loadSurely(path)));
    if (GameConfig.startScene) loader.load(startSceneFile(), 'json');
    for (const path of [LOADING_SCENE, ...gameParts.firstFiles]) loader.load(path, 'json');
    await needed;
    await loadInterface();
  }

  private async onConfigLoaded(): Promise<void> {
    if (!GameConfig.startScene) return;
    const path = startSceneFile();
    stage.root.addChild(buildScene(await loadSurely<SceneFile>(path), path));
  }
}
