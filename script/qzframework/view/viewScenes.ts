import type { Node2D, Texture2D } from '../../../engine/2d';
import type { Camera, DirectionLight, Node3D, Scene3D, SpotLight } from '../../../engine/3d';
import { mgrCfg } from '../cfg/mgrCfg';
import { CameraFollow } from '../component/CameraFollow';
import { drawing } from '../drawing';
import { mgrLoader } from '../mgrLoader';
import { MsgHandler } from '../msgHandler';
import { Timer } from '../timer';
import { time } from '../tools/clock';
import { link2Node } from '../tools/nodes3d';
import { tuneByKeys } from './cameraKeys';
import { ReuseListItem } from './reuseListItem';
import { type Point, placeUnder, recoverModels, resetTrail, stagePointOf, withModel } from './viewModels';

/** A model that follows a node of the view. */
interface FrontEffect {
  model: Node3D;
  linkSprite: Node2D;
  scale: number;
  /** Number of the pooled copy's use when it was glued. */
  use: number;
}

type SceneLayer = 'back' | 'front';
const Z_ORDER = { back: -1, front: 10000 };
const FRAME = 0.016;
const CAMERA_PLACE = { x: 0, y: 0.8, z: 2.5 };
const SHADOW_PICTURE = 512;

/**
 * The 3D side of a view: a scene behind the nodes of its file (the heroine, a room) and one in front of them
 * (effects). Both are made when they are first wanted, from `onOpened` on.
 */
export class ViewScenes extends ReuseListItem {
  readonly msgHander = new MsgHandler();
  /** What the scene file has made. */
  nodeResource: Node2D | null = null;

  scene3DBack: Scene3D | null = null;
  cameraBack!: Camera;
  directitonLight!: DirectionLight;
  spotLight!: SpotLight;
  lightCamera: Camera | null = null;
  scene3DFront: Scene3D | null = null;
  cameraFront!: Camera;
  readonly needUpdateFrontEffect: FrontEffect[] = [];
  readonly linkedModels: Node3D[] = [];

  /** What waits for a scene whose file is under way. */
  private readonly waitingFor: Partial<Record<SceneLayer, (() => void)[]>> = {};

  /** False keeps the developers' keys and the follow script off the back camera. */
  canOperateCamera(): boolean {
    return true;
  }

  // ---- scenes

  /** Makes the back scene, from a file of the scene table if one is named. A second call does nothing. */
  initScene3DBack(sceneId?: string | null, callback?: () => void): void {
    this.makeScene('back', sceneId, callback);
  }

  initScene3DFront(sceneId?: string | null, callback?: () => void): void {
    this.makeScene('front', sceneId, callback);
  }

  private makeScene(layer: SceneLayer, sceneId?: string | null, callback?: () => void): void {
    if (this.sceneOf(layer) || this.waitingFor[layer]) return;
    const waiting: (() => void)[] = callback ? [callback] : [];
    this.waitingFor[layer] = waiting;
    const setUp = (scene: Scene3D) => {
      this.addScene(layer, scene);
      if (layer === 'back') this.setUpBack(scene);
      else this.setUpFront(scene);
      delete this.waitingFor[layer];
      for (const call of waiting) call();
    };
    if (sceneId) mgrLoader.Load3dScene(sceneId, setUp, this, 1);
    else setUp(new drawing.Scene3D());
  }

  private sceneOf(layer: SceneLayer): Scene3D | null {
    return layer === 'back' ? this.scene3DBack : this.scene3DFront;
  }

  /** Calls back once the scene stands; an empty one is made if nobody asked for one yet. */
  private withScene(layer: SceneLayer, use: () => void): void {
    const waiting = this.waitingFor[layer];
    if (this.sceneOf(layer)) use();
    else if (waiting) waiting.push(use);
    else this.makeScene(layer, null, use);
  }

  private addScene(layer: SceneLayer, scene: Scene3D): void {
    if (!this.nodeResource) throw new Error(`${this.name} has no scene file, so no 3D scene either`);
    scene.name = String(Math.round(time() * 1000));
    scene.zOrder = Z_ORDER[layer];
    this.nodeResource.addChild(scene);
    this.coverStage(scene);
  }

  /** Lays a scene over the whole stage, wherever the view stands and however it is scaled. */
  private coverStage(scene: Scene3D): void {
    const { width, height } = drawing.stage;
    const start = scene.parent!.stageToLocal({ x: 0, y: 0 });
    const end = scene.parent!.stageToLocal({ x: width, y: height });
    const [scaleX, scaleY] = [(end.x - start.x) / width, (end.y - start.y) / height];
    // A view that grows out of nothing has no scale yet.
    if (Number.isFinite(scaleX) && Number.isFinite(scaleY)) scene.pos(start.x, start.y).scale(scaleX, scaleY);
  }

  private newCamera(scene: Scene3D): Camera {
    const camera = new drawing.Camera();
    camera.transform.localPosition = CAMERA_PLACE;
    return scene.addChild(camera);
  }

  private setUpBack(scene: Scene3D): void {
    this.scene3DBack = scene;
    this.cameraBack = this.newCamera(scene);
    this.directitonLight = scene.addChild(new drawing.DirectionLight());
    const lightFollow = this.directitonLight.addScript(CameraFollow);
    lightFollow.endRotation = { x: -5, y: 27, z: -17.27 };
    lightFollow.lerpValue = 1;
    this.spotLight = scene.addChild(new drawing.SpotLight());
    this.spotLight.active = false;
    // It lights nothing until a view says so: place and colour begin as (0, 0, 0).
    scene.shaderValues.set('u_SpotLight.position', this.spotLight.transform.position);
    scene.shaderValues.set('u_SpotLight.color', this.spotLight.transform.position);
    scene.shaderValues.set('u_SpotLight.range', 0);
    if (!this.canOperateCamera()) return;
    this.listenToKeys(tuneByKeys('backCamera', this.cameraBack.addScript(CameraFollow)));
    this.listenToKeys(tuneByKeys('light', lightFollow));
  }

  private listenToKeys(listener: (key: string) => void): void {
    this.msgHander.registerListeners({ MSG_DEBUG_KEY_DOWN: listener });
    this.msgHander.startProcMsg();
  }

  private setUpFront(scene: Scene3D): void {
    this.scene3DFront = scene;
    this.cameraFront = this.newCamera(scene);
    this.cameraFront.orthographic = true;
    Timer.callLoop(FRAME, () => this.followNodes(), this);
  }

  /** Page pixels and depth of a point of the front scene. */
  worldPosToScreenPos(inputPos: Node3D['transform']['position']): Node3D['transform']['position'] {
    return this.cameraFront.worldToScreen(inputPos);
  }

  // ---- models behind and in front of the view's nodes

  /** Adds a model, by its id or as a node, to the back scene. An id's copy goes home after `duration` s. */
  add3DEffectAtBack(modelId: string | Node3D, duration = 0, callback?: (model: Node3D) => void): void {
    this.withScene('back', () =>
      withModel(modelId, this, duration, (model) => {
        this.scene3DBack!.addChild(model);
        callback?.(model);
      }),
    );
  }

  /** Adds a model in front of the view, at a point of the stage or glued to a node. */
  add3DEffectAtFront(
    modelId: string | Node3D,
    pos: Node2D | Point,
    duration = 0,
    scale = 1,
    callback?: (model: Node3D) => void,
  ): void {
    const point = stagePointOf(pos);
    this.withScene('front', () =>
      withModel(modelId, this, duration, (model) => {
        resetTrail(model);
        this.scene3DFront!.addChild(model);
        // The node may have moved while the model was on its way.
        const hasNode = 'isSceneNode' in pos && !pos.destroyed;
        placeUnder(this.cameraFront, model, hasNode ? stagePointOf(pos) : point);
        model.transform.setLocalScale(scale, scale, scale);
        if ('isSceneNode' in pos) {
          const use = mgrLoader.Pool.useOf(model);
          this.needUpdateFrontEffect.push({ model, linkSprite: pos, scale, use });
        }
        callback?.(model);
      }),
    );
  }

  update3DEffectAtFront(model: Node3D, pos: Node2D | Point, scale: number): void {
    const isNode = 'isSceneNode' in pos;
    model.active = !isNode || (pos.visible && pos.alpha > 0);
    const [scaleX, scaleY] = isNode ? [pos.scaleX, pos.scaleY] : [1, 1];
    model.transform.setLocalScale(scaleX * scale, scaleY * scale, scale);
    placeUnder(this.cameraFront, model, stagePointOf(pos));
  }

  private followNodes(): void {
    if (!this.scene3DFront) return;
    this.coverStage(this.scene3DFront);
    const effects = this.needUpdateFrontEffect;
    for (let i = effects.length - 1; i >= 0; i--) {
      const { model, linkSprite, scale, use } = effects[i];
      const isSame = use === mgrLoader.Pool.useOf(model);
      if (isSame && !model.destroyed && model.parent && !linkSprite.destroyed && linkSprite.visible) {
        this.update3DEffectAtFront(model, linkSprite, scale);
        continue;
      }
      effects.splice(i, 1);
      if (!isSame || model.destroyed) continue;
      mgrLoader.Pool.recoverModel(model, use);
      // A node that is nobody's copy must not stay behind either.
      if (model.parent === this.scene3DFront.root) model.removeSelf();
    }
  }

  clearFrontScene(): void {
    if (this.scene3DFront) recoverModels(this.scene3DFront);
  }

  // ---- looks of the back scene

  setSceneBackLightMap(lightMapIds: readonly string[]): void {
    const paths = lightMapIds.flatMap((id) => {
      const row = mgrCfg.get_from_light_map(id);
      if (!row) console.warn(`ViewBase.setSceneBackLightMap: there is no light map "${id}"`);
      return row ? [row.path] : [];
    });
    // In the order of the paths, whatever arrives first: meshes name their light map by its number.
    paths.sort((a, b) => (a < b ? -1 : 1));
    const textures: Texture2D[] = [];
    let arrived = 0;
    for (const [index, path] of paths.entries()) {
      mgrLoader.Load2dRes<Texture2D>(path, 'texture', this, (texture) => {
        textures[index] = texture;
        arrived++;
        if (arrived === paths.length && this.scene3DBack) this.scene3DBack.lightmaps = textures;
      });
    }
  }

  /** Adds a camera that draws what the given layers throw shadows with, every second frame. */
  enableRealTimeShadow(masks: readonly number[]): void {
    this.withScene('back', () => {
      if (this.lightCamera) return;
      const scene = this.scene3DBack!;
      const camera = new drawing.Camera();
      camera.renderTarget = new drawing.RenderTarget(SHADOW_PICTURE, SHADOW_PICTURE);
      camera.cullingMask = masks.reduce((mask, layer) => mask | (2 ** layer), 0);
      camera.clearFlag = 1;
      camera.clearColor.set(1, 1, 1, 1);
      camera.farPlane = 10;
      camera.renderingOrder = -1;
      this.lightCamera = scene.addChild(camera);
      const follow = camera.addScript(CameraFollow);
      follow.endRotation = { x: 200, y: 600, z: -17.27 };
      follow.offset = { x: 0, y: 0.8, z: 0 };
      follow.lerpValue = 1;
      const render = camera.render.bind(camera);
      let requests = 0;
      camera.render = () => {
        requests++;
        if (requests % 2 === 0) return;
        scene.defines.add('CASTSHADOW');
        render();
        scene.defines.delete('CASTSHADOW');
      };
      if (this.canOperateCamera()) this.listenToKeys(tuneByKeys('shadowCamera', follow));
    });
  }

  // ---- models that hang on models

  /** Hangs a model on a named point of another; it goes home when the view closes. */
  link2Node(parent: Node3D | null, child: Node3D | null, linkPoint: string): void {
    if (!parent || !child || parent.destroyed || child.destroyed) return;
    if (!this.linkedModels.includes(child)) this.linkedModels.push(child);
    link2Node(linkPoint, parent, child);
  }

  unlink(child: Node3D | null | undefined): void {
    const index = child ? this.linkedModels.indexOf(child) : -1;
    if (index < 0) return;
    this.linkedModels.splice(index, 1);
    mgrLoader.Pool.recoverModel(child);
  }

  resetTrail(model: Node3D): void {
    resetTrail(model);
  }

  /** Gives back every pooled model and ends both scenes. */
  protected releaseScenes(): void {
    for (const model of [...this.linkedModels].reverse()) this.unlink(model);
    this.needUpdateFrontEffect.length = 0;
    for (const scene of [this.scene3DBack, this.scene3DFront]) {
      if (!scene) continue;
      recoverModels(scene);
      scene.destroy();
    }
    this.lightCamera?.renderTarget?.destroy();
    this.scene3DBack = null;
    this.scene3DFront = null;
    this.lightCamera = null;
  }
}
