import {
  drawnValue,
  MeshRenderer,
  type Node3D,
  RenderQueue,
  type TextureCube,
  Vector3,
} from '../../engine/3d';
import { loader } from '../../engine/core';
import {
  CameraFollow,
  E_CAMERA_MODE,
  findNode,
  LIGHT_MAP,
  MODEL_ID,
  mgrCfg,
  mgrLoader,
  type Numbers3,
  Timer,
  time,
} from '../../script/qzframework';
import type { ViewBase } from '../../script/qzframework/view';
import { ReflectionMaterial } from './material/reflectionMaterial';
import type { SceneMaterial } from './material/sceneMaterial';
import { castFootShadow, FOOT_SHADOW, useBakedLight } from './material/scenery';
import type { RoleAvatar } from './roleAvatar';

const SCALE = 0.8;
const LIGHT = 0.6;
const OPAQUE = 1;
const CUBE_MAP = 'cube_map_01';
const VIEW_ANGLE = 44;
/** Seconds after which she shows on a dark stage rather than not at all. */
const LONGEST_WAIT = 10;

/** Puts up the stage of the hub behind a view that has preloaded it; returns its floor. */
export function addHubStage(view: ViewBase): ReflectionMaterial {
  const stage = mgrLoader.Pool.getModel(MODEL_ID.map01_01);
  stage.active = true;
  stage.transform.setLocalScale(SCALE);
  view.add3DEffectAtBack(stage);
  view.setSceneBackLightMap(LIGHT_MAP.hub);
  useBakedLight(stage, LIGHT);
  return polish(findNode('dimian', stage));
}

/** A stage whose light has not come yet is black. */
export function waitForLight(view: ViewBase, done: () => void): void {
  const end = time() + LONGEST_WAIT;
  const hasCome = () => {
    // Asking for a map fetches it: all are asked for at once. The room has two.
    const maps = view.scene3DBack!.lightmaps.map(drawnValue);
    return maps.length > 0 && !maps.includes(undefined);
  };
  Timer.callWhen(() => hasCome() || time() >= end, done, view);
}

/** What stands around the stage; it has the stage's light map. */
export function addHubSurroundings(view: ViewBase): void {
  view.add3DEffectAtBack(MODEL_ID.effect.map01_fx2, 0, (model) => {
    model.transform.setLocalScale(SCALE);
    useBakedLight(model, LIGHT);
    layLightsBehind(model);
  });
}

/** Lights that shine behind all who move don't wait for them: so they are painted once, with the solid things. */
function layLightsBehind(set: Node3D): void {
  set.forEachNode((node) => {
    for (const material of node.getComponent(MeshRenderer)?.sharedMaterials ?? [])
      if (material?.isBlended) material.renderQueue = RenderQueue.alphaTest;
  });
}

/** The stage as it is for a show, with curtains and lamps around it, and her shadow on its floor. */
export function addShowStage(view: ViewBase, avatar: RoleAvatar): void {
  reflectOnFloor(view, addHubStage(view), avatar);
  view.add3DEffectAtBack(MODEL_ID.effect.map01_fx1, 0, (model) => {
    model.transform.setLocalScale(SCALE);
    layLightsBehind(model);
  });
}

/** Gives the floor a material that can mirror. */
function polish(floor: Node3D | null): ReflectionMaterial {
  const material = new ReflectionMaterial();
  const renderer = floor?.getComponent(MeshRenderer);
  if (!renderer) return material;
  const old = renderer.sharedMaterial as SceneMaterial;
  material.albedoTexture = old.albedoTexture;
  material.tilingOffset = old.tilingOffset;
  material.renderMode = OPAQUE;
  material.lightMapFactor = LIGHT;
  renderer.sharedMaterial = material;
  return material;
}

/** Fetches the surroundings that a floor mirrors. */
export function loadReflection(done?: (cube: TextureCube | null) => void): void {
  const path = mgrCfg.get_from_cube_map_db(CUBE_MAP, 'path');
  if (path) loader.load<TextureCube>(path, 'cube', done);
}

/** Lets the floor mirror its surroundings, and her shadow follow her feet. */
export function reflectOnFloor(
  view: ViewBase,
  floor: ReflectionMaterial,
  avatar: RoleAvatar,
  shadow = FOOT_SHADOW,
): void {
  loadReflection((cube) => {
    if (!cube || view.destroyed) return;
    floor.reflectionCube = cube;
    floor.reflectionFactor = 0.1;
    floor.reflectionBoxCenter = new Vector3(0, 1.2, 0);
    floor.reflectionBoxSize = new Vector3(8, 6, 10);
    castFootShadow([floor], avatar, shadow);
  });
}

interface Look {
  position: Numbers3;
  endRotation: Numbers3;
}

export const FAR_LOOK: Look = { position: { x: 0, y: 1.2, z: 4.75 }, endRotation: { x: -3.34, y: 0, z: 0 } };
export const NEAR_LOOK: Look = { position: { x: 0, y: 1.2, z: 3.75 }, endRotation: { x: -3.34, y: 0, z: 0 } };

/** Sets a view's camera to a place at once and lets it glide to another; `share` of the way each frame. */
export function glideCamera(view: ViewBase, from: Look, to: Look, share: number): void {
  const follow = view.cameraBack.getScript(CameraFollow)!;
  follow.lookMode = E_CAMERA_MODE.fixMode;
  follow.fov = VIEW_ANGLE;
  follow.offset = { x: 0, y: 0.85, z: 0 };
  Object.assign(follow, from, { lerpValue: 1 });
  follow.onLateUpdate();
  Object.assign(follow, to, { lerpValue: share });
}
