import type { Label, Node2D, Texture2D } from '../../engine/2d';
import type { Node3D, Scene3D } from '../../engine/3d';
import { loader } from '../../engine/core';
import { mgrCfg } from './cfg/mgrCfg';
import { drawing } from './drawing';
import { Manager } from './manager';
import { PoolManager } from './poolManager';
import { type Task, TaskManager } from './taskManager';
import { isOwnerAlive, Timer } from './timer';
import { forEachMap } from './tools/collections';
import { getType } from './values';

interface Template {
  res: Node3D;
  tag?: number;
  __modelId?: string;
}

export interface RemoteRequest {
  url: string;
  callback: (error: unknown, texture?: Texture2D) => void;
  caller?: unknown;
  /** Whether the caller must still be there when the picture arrives. */
  bHaveCaller?: boolean;
}

/** Kinds of 2D resources; a `prefab` is the scene file of a view. */
export type ResourceKind = 'prefab' | 'json' | 'texture' | 'image' | 'sound';

const FIRST_RETRY = 0.01;
const LAST_RETRY = 3;
const RETRY_2D = 0.3;

/** Fields under which the data of a model names other files. */
const PATH_FIELDS = new Set(['mesh', 'material', 'path', 'clipPath', 'meshPath']);

const isWanted = (caller: unknown) => Boolean(caller) && isOwnerAlive(caller);

const warnRetry = (url: string) => console.warn(`[error] 加载资源失败 再次尝试: ${url}`);

/** Models, scenes and clips by the ids of the design tables; pictures, fonts and data by path. */
export class mgrLoader extends Manager {
  /** Loaded models by address. They are never shown themselves, only copied. */
  static readonly allRess = new Map<string, Template>();
  static readonly RemoteResLoadQueue: RemoteRequest[] = [];
  static curLoadingRemoteResInfo: RemoteRequest | null = null;
  static readonly __cachedRemoteTexture = new Map<string, Texture2D>();
  static readonly loadedFontname = new Set<string>();
  private static pool: PoolManager | null = null;

  static get Pool(): PoolManager {
    mgrLoader.pool ??= new PoolManager();
    return mgrLoader.pool;
  }

  // ---- models

  static isLoadedWithModelId(modelId: string): boolean {
    const url = modelUrl(modelId);
    return url !== null && mgrLoader.allRess.has(url);
  }

  /** Answers true once the model can be copied, at once if it can already; false for an unknown id. */
  static loadModeWithModeId(
    modelId: string,
    callback: (bLoaded: boolean) => void,
    caller?: unknown,
    tag?: number,
  ): void {
    const url = modelUrl(modelId);
    if (url === null) {
      console.warn(`[error]:找不到模型配置:${modelId}`);
      callback(false);
    } else if (mgrLoader.allRess.has(url) && !loader.missing.has(url)) {
      callback(true);
    } else {
      const answer = () => {
        mgrLoader.allRess.get(url)!.__modelId = modelId;
        callback(true);
      };
      mgrLoader.LoadRes(url, answer, caller, tag);
    }
  }

  /** A copy of a loaded model; an empty node, with a warning, when there is none. */
  static getModeWithModeId(modelId: string): Node3D {
    const url = modelUrl(modelId);
    const copy = url === null ? null : mgrLoader.GetRes(url, modelId);
    if (copy) return copy;
    console.warn(url === null ? `[error]:找不到模型配置:${modelId}` : `[error]:资源尚未加载${modelId}`);
    return new drawing.Node3D();
  }

  static GetRes(url: string, modelId: string): Node3D | null {
    const template = mgrLoader.allRess.get(url);
    if (!template) return null;
    const copy = template.res.clone();
    // The pool must not keep what stands in for a missing file: the file may come yet.
    if (!loader.missing.has(url)) copy.__modelId = modelId;
    return copy;
  }

  /** Loads a model and tries again until it is there, or the caller is gone. */
  static LoadRes(url: string, callback: (bLoaded: true) => void, caller?: unknown, tag?: number): void {
    loadUntilThere<Node3D>(url, 'model', caller, (res) => {
      mgrLoader.allRess.set(url, { res, tag });
      if (isWanted(caller)) callback(true);
    });
  }

  /** A caller that is gone by then gets no answer; the same for a scene that no table names. */
  static Load3dScene(
    sceneId: string,
    callback: (scene: Scene3D) => void,
    caller?: unknown,
    _tag?: number,
  ): void {
    const row = mgrCfg.get_from_scene_db(sceneId);
    if (!row) {
      console.warn(`[error]:找不到场景配置:${sceneId}`);
      return;
    }
    loadUntilThere<Node3D>(`${row.scenePath}${row.sceneName}.ls`, 'scene3d', caller, (template) => {
      if (!isWanted(caller)) return;
      const scene = new drawing.Scene3D();
      for (const node of [...template.clone().children]) scene.addChild(node);
      callback(scene);
    });
  }

  /**
   * Loads models and clips together; ids that no table names are passed over. Models are asked for until they come, or
   * the view is gone. A clip that doesn't come is done without, and asked for again when it is played.
   */
  static batchLoadResources(
    modelIds: readonly string[],
    animationIds: readonly string[],
    callback: () => void,
    view?: Node2D,
  ): void {
    const tasks = new TaskManager();
    const models = modelIds.map(
      (id): Task =>
        (done) =>
          mgrLoader.loadModeWithModeId(id, done, view ?? mgrLoader, 1),
    );
    const clips = animationIds.map((id): Task => {
      const path = mgrCfg.get_from_animation_db(id, 'path');
      if (!path) console.warn(`[error]:找不到动画配置:${id}`);
      return (done) => {
        if (!path) done();
        else loader.load(path, 'clip', () => done());
      };
    });
    tasks.push([...models, ...clips]);
    tasks.start(callback);
  }

  /** What a scene used stays for the next one: nothing is released. */
  static autoReleaseRes(): void {}

  static releaseAllRes(_tag?: number): void {}

  /** Destroys what a model's file loaded; the next load fetches it anew. */
  static releseAllResourceByModelId(modelId: string): void {
    const url = modelUrl(modelId);
    if (url === null) {
      console.warn(`[error]:找不到模型配置:${modelId}`);
      return;
    }
    mgrLoader.allRess.delete(url);
    if (!loader.get(url, 'model')) return;
    loader.clear(url, 'model');
    console.log(`释放资源: ${url}`);
  }

  /** The paths of other files that a parsed JSON value names, depth first. */
  static findAllResources(value: object | null | undefined): string[] {
    const paths: string[] = [];
    forEachMap(value, (key, member: unknown) => {
      if (!member) return;
      if (getType(member) === 'object' || Array.isArray(member)) {
        paths.push(...mgrLoader.findAllResources(member));
      } else if (PATH_FIELDS.has(key)) paths.push(String(member));
    });
    return paths;
  }

  // ---- pictures, data, fonts

  /** Whether somebody is still there to get an answer; a node without a parent is. */
  static checkCaller(caller: unknown): boolean {
    return Boolean(caller) && (caller as { destroyed?: boolean }).destroyed !== true;
  }

  static Load2dRes<T>(
    url: string,
    type: ResourceKind,
    caller: unknown,
    callback: (resource: T) => void,
    progress?: (share: number) => void,
  ): void {
    const isData = type === 'prefab' || type === 'json';
    const path = completePath(isData && !/.json/.test(url) ? `${url}.json` : url);
    loader.load<T>(
      path,
      type === 'prefab' ? 'json' : type,
      (resource) => {
        if (!mgrLoader.checkCaller(caller)) return;
        if (resource) {
          callback(resource);
          return;
        }
        const again = () => {
          warnRetry(path);
          mgrLoader.Load2dRes(path, type, caller, callback, progress);
        };
        Timer.callLater(RETRY_2D, again, caller);
      },
      progress,
    );
  }

  /** Writes a label in a bitmap font, which is loaded the first time. */
  static loadFont(fontName: string, label: Label | null | undefined): void {
    if (!label) return;
    const apply = () => {
      const { text } = label;
      label.font = fontName;
      label.text = '';
      label.text = text;
    };
    if (mgrLoader.loadedFontname.has(fontName)) {
      apply();
      return;
    }
    console.log(`开始加载字体:${fontName}`);
    loader.load(`res/font/${fontName}.fnt`, 'font', (font) => {
      if (!font) return;
      mgrLoader.loadedFontname.add(fontName);
      if (!label.destroyed) apply();
    });
  }

  // ---- pictures from elsewhere, one at a time

  /** Starts the next waiting picture, unless one is under way. Who waits for more calls it again. */
  static processRemoteResLoad(): void {
    const current = mgrLoader.curLoadingRemoteResInfo;
    if (current) {
      console.log(`正在加载远程资源...: url:${current.url}`);
      return;
    }
    const request = mgrLoader.RemoteResLoadQueue.shift();
    if (!request) return;
    mgrLoader.curLoadingRemoteResInfo = request;
    console.log(`开始加载远程资源:${request.url}`);
    mgrLoader.loadRemoteResQg(request.url, (error, texture) => {
      mgrLoader.curLoadingRemoteResInfo = null;
      if (request.bHaveCaller && !mgrLoader.checkCaller(request.caller)) {
        console.log(`远程资源:${request.url} 调用者销毁`);
      } else if (error) {
        console.log(`远程资源加载失败: 放在队尾重试: ${request.url}`);
        mgrLoader.RemoteResLoadQueue.push(request);
      } else {
        console.log(`远程资源加载成功: ${request.url}`);
        request.callback(null, texture);
      }
    });
  }

  static loadRemoteResQg(url: string, callback: (error: unknown, texture?: Texture2D) => void): void {
    const cached = mgrLoader.__cachedRemoteTexture.get(url);
    if (cached) {
      callback(null, cached);
      return;
    }
    loader.load<Texture2D>(url, 'texture', (texture) => {
      if (!texture || texture.missing) {
        console.log(`IMAGE 加载失败!!${url}`);
        callback({ error: 'error' });
        return;
      }
      console.log(`IMAGE 加载成功!!${url}`);
      mgrLoader.__cachedRemoteTexture.set(url, texture);
      callback(null, texture);
    });
  }
}

function modelUrl(modelId: string): string | null {
  const row = mgrCfg.get_from_model_db(modelId);
  return row ? `${row.modelPath}${row.modelName}.lh` : null;
}

/** Paths lie below "res/"; addresses on the net stay as they are. */
function completePath(url: string): string {
  return url.includes('http') || url.split('/')[0] === 'res' ? url : `res/${url}`;
}

/** Tries again after a failure, at first soon, then less and less often, while the caller wants it. */
function loadUntilThere<T>(url: string, type: string, caller: unknown, done: (resource: T) => void): void {
  const attempt = (wait: number) =>
    loader.load<T>(url, type, (resource) => {
      if (resource) {
        done(resource);
        return;
      }
      if (!isWanted(caller)) return;
      warnRetry(url);
      Timer.callLater(wait, () => attempt(Math.min(wait * 2, LAST_RETRY)));
    });
  attempt(FIRST_RETRY);
}
