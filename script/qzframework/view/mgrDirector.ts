import type { Node2D } from '../../../engine/2d';
import type { Camera, DirectionLight, Node3D, Scene3D } from '../../../engine/3d';
import { StageTouchEvent } from '../component/StageTouchEvent';
import { Const } from '../const';
import { drawing } from '../drawing';
import { Manager } from '../manager';
import { mgrLoader } from '../mgrLoader';
import { Timer } from '../timer';
import { clamp } from '../values';
import type { DialogBase } from './dialogBase';
import { mgrTip } from './mgrTip';
import type { ViewBase, ViewContext } from './viewBase';
import { type Point, placeUnder, withModel } from './viewModels';
import { type ContextArg, type DialogName, newView, type SceneName } from './viewRegistry';

/** Inside the tree of layers: the higher cover the lower. */
export enum LAYER_ZORDER {
  layer2dScene = 1000,
  layer2dDialog = 10000,
  layer3d = 20000,
  layer2dTip = 30000,
}

/** The layers above the start scene's picture. */
const TREE_ZORDER = 1000;

/** Covers the screen while one scene takes another's place. */
interface Curtain {
  /** Whether it would close at once. */
  readonly bReady: boolean;
  playCloseAnimation(covered: () => void): void;
  playOpenAnimation(uncovered: () => void): void;
}

/**
 * Owner of everything on the screen: the layers, the change from scene to scene, and dialogs by name. A node
 * at (0, 0) of a layer stands in the middle of the screen.
 */
export class mgrDirector extends Manager {
  static Layer2D: Node2D | null = null;
  static Layer2DScene: Node2D;
  static Layer2DDialog: Node2D;
  static Layer3D: Node2D | null = null;
  static Layer3DBg: Node2D;
  static Layer3DScene: Scene3D;
  static Layer3DSceneRoot: Node3D;
  static Layer3DSceneCamera: Camera;
  static Layer3DDirectionLight: DirectionLight;
  static __tipRoot: Node2D | null = null;
  /** The scene being built; null while none is. */
  static __loadingSceneName: string | null = null;
  /** The two curtains, each made when it is first wanted. */
  static warpSceneNode: Curtain | null = null;
  static warpSceneNodeWhite: Curtain | null = null;
  /** Called while the curtain covers the screen. */
  static beforeScene: (sceneName: SceneName) => void = () => {};

  static override onLoad(): void {
    super.onLoad();
    console.log('mgrDirector.onLoad');
    mgrDirector.registerListeners({ MSG_RECORD_TAKEN_OVER: mgrDirector.startFromHub });
  }

  // ---- layers

  /** Builds the layers that do not stand yet. Those for 3D wait until the 3D side has been loaded. */
  static initScene(): void {
    if (!mgrDirector.Layer2D) mgrDirector.init2DLayer();
    if (!mgrDirector.Layer3D && drawing.Scene3D) mgrDirector.init3DLayer();
  }

  static centreLayers(): void {
    const { width, height } = drawing.stage;
    mgrDirector.Layer2D?.pos(width / 2, height / 2);
    mgrDirector.Layer3DScene?.pos(-width / 2, -height / 2);
  }

  private static newLayer(parent: Node2D, name: string, zOrder: number): Node2D {
    const layer = parent.addChild(new drawing.Node2D());
    layer.name = name;
    layer.zOrder = zOrder;
    return layer;
  }

  private static init2DLayer(): void {
    const tree = mgrDirector.newLayer(drawing.root2D, 'Layer2D', TREE_ZORDER);
    tree.pos(drawing.stage.width / 2, drawing.stage.height / 2);
    tree.addScript(StageTouchEvent);
    mgrDirector.Layer2D = tree;
    mgrDirector.Layer2DScene = mgrDirector.newLayer(tree, 'Layer2DScene', LAYER_ZORDER.layer2dScene);
    mgrDirector.Layer2DDialog = mgrDirector.newLayer(tree, 'Layer2DDialog', LAYER_ZORDER.layer2dDialog);
  }

  private static init3DLayer(): void {
    const layer = mgrDirector.newLayer(mgrDirector.Layer2D!, 'Layer3D', LAYER_ZORDER.layer3d);
    mgrDirector.Layer3D = layer;
    mgrDirector.Layer3DBg = mgrDirector.newLayer(layer, 'Layer3DBg', 0);
    const scene = layer.addChild(new drawing.Scene3D());
    scene.name = 'Layer3DScene';
    scene.pos(-drawing.stage.width / 2, -drawing.stage.height / 2);
    mgrDirector.Layer3DScene = scene;

    const camera = scene.addChild(new drawing.Camera());
    camera.orthographic = true;
    camera.transform.setLocalPosition(0, 200, 0);
    mgrDirector.Layer3DSceneCamera = camera;
    const light = scene.addChild(new drawing.DirectionLight());
    light.transform.setLocalRotationEuler(-15.1, -41.31, -17.27);
    light.color.set(1, 0, 0);
    mgrDirector.Layer3DDirectionLight = light;
    const root = scene.addChild(new drawing.Node3D());
    root.name = 'Layer3DSceneRoot';
    mgrDirector.Layer3DSceneRoot = root;
    drawing.root3D = root;
  }

  static get2DLayer(): Node2D {
    return mgrDirector.Layer2D!;
  }
  static get2DSceneLayer(): Node2D {
    return mgrDirector.Layer2DScene;
  }
  static get2DDialogLayer(): Node2D {
    return mgrDirector.Layer2DDialog;
  }
  /** For tips, curtains and what else covers all. */
  static getTipRoot(): Node2D {
    mgrDirector.__tipRoot ??= mgrDirector.newLayer(mgrDirector.Layer2D!, '', LAYER_ZORDER.layer2dTip);
    return mgrDirector.__tipRoot;
  }
  static get3DLayer(): Node2D {
    return mgrDirector.Layer3D!;
  }
  static get3DBgLayer(): Node2D {
    return mgrDirector.Layer3DBg;
  }
  static get3DRoot(): Node3D {
    return mgrDirector.Layer3DSceneRoot;
  }
  static get3DCamera(): Camera {
    return mgrDirector.Layer3DSceneCamera;
  }

  static set3DLayerAtSceneFont(): void {}
  static set3DLayerAtDialogFont(): void {}
  static set3DLayerAtBack(): void {}

  static clear2DScene(): void {
    for (const child of [...mgrDirector.Layer2DScene.children]) child.destroy();
  }
  static clear2DDialog(): void {
    for (const child of [...mgrDirector.Layer2DDialog.children]) child.destroy();
  }
  static clear3DScene(): void {
    for (const child of [...mgrDirector.Layer3DSceneRoot.children]) child.destroy();
    for (const child of [...mgrDirector.Layer3DBg.children]) child.destroy();
  }

  // ---- the shape of the screen

  /** Height to width of a 9:16 screen. */
  static readonly standardRatio = 1024 / 576;
  static readonly maxRatio = 2;

  static get width(): number {
    return drawing.stage.width;
  }
  static get height(): number {
    return drawing.stage.height;
  }
  /** 0 on a 9:16 or wider screen, 1 on a 1:2 or taller one; layouts blend with it. */
  static get ratioLerpValue(): number {
    const { standardRatio, maxRatio, width, height } = mgrDirector;
    return (clamp(height / width, standardRatio, maxRatio) - standardRatio) / (maxRatio - standardRatio);
  }
  static isDeviceOverHeight(): boolean {
    return mgrDirector.height / mgrDirector.width >= mgrDirector.maxRatio;
  }

  // ---- scenes

  /** Changes to a scene behind the curtain with a character. */
  static warpSceneWidthEffect<Name extends SceneName>(sceneName: Name, ...[context]: ContextArg<Name>): void {
    if (!mgrDirector.accept(sceneName)) return;
    mgrDirector.warpSceneNode ??= mgrDirector.newCurtain('vWarpSceneNode');
    mgrDirector.changeBehind(mgrDirector.warpSceneNode, sceneName, context);
  }

  /** Changes to a scene through black. */
  static warpSceneWidthEffectWhite<Name extends SceneName>(
    sceneName: Name,
    ...[context]: ContextArg<Name>
  ): void {
    if (!mgrDirector.accept(sceneName)) return;
    mgrDirector.warpSceneNodeWhite ??= mgrDirector.newCurtain('vWarpSceneNodeWhite');
    mgrDirector.changeBehind(mgrDirector.warpSceneNodeWhite, sceneName, context);
  }

  /** Changes to a scene under the loading tip, without a curtain. */
  static open2DScene<Name extends SceneName>(sceneName: Name, ...[context]: ContextArg<Name>): void {
    if (!mgrDirector.accept(sceneName)) return;
    mgrTip.showLoadingTip('sceneLoad');
    mgrDirector.build(sceneName, context, () => {
      mgrTip.hideLoadingTip('sceneLoad');
      mgrDirector.letTouch();
    });
  }

  /** Leaves what was begun with another record. The hub itself follows the record; the loading scene leads there. */
  private static startFromHub(): void {
    const { showingSceneName } = Const.require.requireModule('SceneBase');
    if (showingSceneName === 'vHubScene' || showingSceneName === 'vLoadingScene') return;
    if (mgrDirector.__loadingSceneName) {
      Timer.callWhen(() => !mgrDirector.__loadingSceneName, mgrDirector.startFromHub, mgrDirector);
      return;
    }
    mgrDirector.warpSceneWidthEffect('vHubScene');
    const isDialog = (node: Node2D): node is DialogBase => '__bClosing' in node;
    const dialogs = mgrDirector.Layer2DDialog.children.flatMap((root) => root.children.filter(isDialog));
    for (const dialog of dialogs) dialog.closeDialog(true);
  }

  /** Her first tap on a door would else wait for the files of the curtain with a character. */
  static fetchCurtain(done: () => void): void {
    mgrDirector.warpSceneNode ??= mgrDirector.newCurtain('vWarpSceneNode');
    const curtain = mgrDirector.warpSceneNode;
    Timer.callWhen(() => curtain.bReady, done, mgrDirector);
  }

  private static newCurtain(viewName: 'vWarpSceneNode' | 'vWarpSceneNodeWhite'): Curtain {
    return mgrDirector.getTipRoot().addChild(newView(viewName));
  }

  private static changeBehind(curtain: Curtain, sceneName: SceneName, context?: ViewContext): void {
    const uncover = () => curtain.playOpenAnimation(mgrDirector.letTouch);
    curtain.playCloseAnimation(() => mgrDirector.build(sceneName, context, uncover));
  }

  /** One change at a time: other requests meanwhile are dropped, and so is one for the scene that shows. */
  private static accept(sceneName: SceneName): boolean {
    const SceneBase = Const.require.requireModule('SceneBase');
    if (mgrDirector.__loadingSceneName || SceneBase.showingSceneName === sceneName) return false;
    if (!Const.require.requireModule(sceneName)) {
      mgrTip.showMsgTip(`没有找到:${sceneName}`);
      return false;
    }
    SceneBase.showingSceneName = sceneName;
    mgrDirector.__loadingSceneName = sceneName;
    mgrDirector.letTouch();
    drawing.stage.pointers.dropClicks();
    mgrDirector.sendMsg('MSG_WARP_SCENE_START');
    return true;
  }

  /** From the wish for another scene until the curtain has opened on it, nothing takes a touch. */
  static isChangingScene(): boolean {
    return mgrDirector.Layer2D !== null && !mgrDirector.Layer2DScene.touchEnabled;
  }

  /** At both ends of a change; the next one may have begun while a curtain opened. */
  private static letTouch(): void {
    const touchEnabled = mgrDirector.__loadingSceneName === null;
    mgrDirector.Layer2DScene.touchEnabled = touchEnabled;
    mgrDirector.Layer2DDialog.touchEnabled = touchEnabled;
  }

  private static build(sceneName: SceneName, given: ViewContext | undefined, uncover: () => void): void {
    mgrDirector.beforeScene(sceneName);
    const context = given ?? {};
    context.fOnLoadingFinished = () => {
      mgrDirector.__loadingSceneName = null;
      for (const child of [...mgrDirector.Layer2DScene.children].reverse())
        if (child !== scene) child.destroy();
      uncover();
      mgrLoader.autoReleaseRes();
      mgrDirector.sendMsg(
        'MSG_WARP_SCENE_COMPLETED',
        Object.assign(context, { viewName: sceneName, zIndex: -1 }),
      );
    };
    const scene: Node2D = newView(sceneName, context);
    scene.name = sceneName;
    mgrDirector.Layer2DScene.addChild(scene);
  }

  /** During a change it is still the old scene's; empty before the first one. */
  static getCur2DSceneName(): string {
    return mgrDirector.Layer2DScene.getChildAt(0)?.name ?? '';
  }

  // ---- dialogs

  static openDialog<Name extends DialogName>(
    dialogName: Name,
    ...rest: [...ContextArg<Name>, bImmediately?: boolean]
  ): DialogBase | undefined;
  static openDialog(
    dialogName: DialogName,
    given?: ViewContext,
    bImmediately = false,
  ): DialogBase | undefined {
    if (!Const.require.requireModule(dialogName)) {
      mgrTip.showMsgTip(`没有找到:${dialogName}`);
      return undefined;
    }
    const context = given ?? {};
    // What runs by time goes on beneath.
    if (mgrDirector.getTopView()?.isBusy()) context.bDisableInt = true;
    mgrTip.showLoadingTip('dialogOpen');
    const hideTip = () => mgrTip.hideLoadingTip('dialogOpen');
    context.fOnLoadingFinished = hideTip;
    const dialog: DialogBase = newView<DialogName>(dialogName, context);
    dialog.name = dialogName;
    // A dialog that goes before it has loaded must not leave the screen blocked.
    dialog.on('undisplay', mgrDirector, () => {
      if (dialog.destroyed && !dialog.bResLoaded) hideTip();
    });
    const zIndex = Const.require.requireModule('DialogBase').curZIndex;
    mgrDirector.sendMsg('MSG_DIALOG_OPEN', Object.assign(context, { viewName: dialogName, zIndex }));
    dialog.openDialog(bImmediately);
    return dialog;
  }

  /** The dialog that lies on top, or else the scene. */
  static getTopView(): ViewBase | undefined {
    const dialogs = mgrDirector.Layer2DDialog.childrenAsDrawn().flatMap((root) => root.children);
    const isOpen = (node: Node2D) => '__bClosing' in node && !node.__bClosing;
    const isView = (node: Node2D) => 'isBusy' in node;
    return (dialogs.findLast(isOpen) ?? mgrDirector.Layer2DScene.children.findLast(isView)) as
      | ViewBase
      | undefined;
  }

  /** Opens a scene or a dialog whose name the compiler cannot check. A view that doesn't exist costs a tip. */
  static openByName(name: string, context: object = {}): void {
    const View = Const.require.requireModule(name);
    if ((View && 'showingSceneName' in View) || /(Scene|Editor)$/.test(name))
      mgrDirector.open2DScene(name as SceneName, context);
    else mgrDirector.openDialog(name as DialogName, context);
  }

  // ---- single models over everything but tips

  /** Shows a model at a point of the stage, or where a node stands. */
  static add3DEffectAtFront(
    modelId: string | Node3D,
    pos: Node2D | Point,
    duration: number,
    scale = 1,
    callback?: (model: Node3D) => void,
  ): void {
    const point = 'isSceneNode' in pos ? pos.localToStage({ x: 0, y: 0 }) : { x: pos.x, y: pos.y };
    withModel(modelId, mgrDirector, duration, (model, bLoaded) => {
      if (!bLoaded) return;
      mgrDirector.Layer3DSceneRoot.addChild(model);
      placeUnder(mgrDirector.Layer3DSceneCamera, model, point);
      model.transform.setLocalScale(scale, scale, scale);
      callback?.(model);
    });
  }

  /** Fills the root for single models with one node: a model, or an empty one. */
  static Create3DScene(
    completeCallback: (node: Node3D) => void,
    modelId?: string | null,
    pos = { x: 0, y: 0, z: 0 },
    bClearAll = true,
  ): void {
    const root = mgrDirector.Layer3DSceneRoot;
    if (bClearAll) for (const child of [...root.children]) child.removeSelf();
    withModel(modelId || new drawing.Node3D(), mgrDirector, 0, (node, bLoaded) => {
      if (!bLoaded) return;
      root.addChild(node).transform.localPosition = pos;
      completeCallback(node);
    });
  }
}
