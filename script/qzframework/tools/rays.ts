import type { Point, PointerInfo } from '../../../engine/2d';
import type { BoxCollider, Camera, Node3D, Ray, Scene3D, Vector3 } from '../../../engine/3d';
import { drawing } from '../drawing';
import { toolsState } from './state';
import { chainOf, takesTouches } from './touch';

export interface HitResult {
  succeeded: boolean;
  /** What was hit; its `owner` is the 3D node. */
  collider: BoxCollider | null;
  point: Vector3 | null;
}

/** A standing check of every press on the stage against one 3D scene. */
export interface RayCheck {
  scene: Scene3D;
  camera: Camera;
  callback: (hit: HitResult, stagePoint: Point) => void;
  onMouseDown: (pointer: PointerInfo) => void;
  /** Filled anew at each press. */
  outHitResult: HitResult;
}

const newHit = (): HitResult => ({ succeeded: false, collider: null, point: null });

const rayAlong = (origin: Vector3, direction: Vector3) => ({ origin, direction }) as Ray;

function cast(scene: Scene3D, ray: Ray, out: HitResult, reach?: number): HitResult {
  const hit = scene.physics.rayCast(ray, reach);
  out.succeeded = hit !== null;
  out.collider = hit?.collider ?? null;
  out.point = hit?.point ?? null;
  return out;
}

/** The first object that a ray hits. The direction gets the length 1. */
export function castRayWithDirecton(
  scene: Scene3D,
  from: Vector3,
  direction: Vector3,
  reach = 100,
  out = newHit(),
): Node3D | null {
  return cast(scene, rayAlong(from, direction.normalize()), out, reach).collider?.owner ?? null;
}

export function castRayAllWithDirecton(
  scene: Scene3D,
  from: Vector3,
  direction: Vector3,
  reach = 100,
): Node3D[] {
  return scene.physics.rayCastAll(rayAlong(from, direction.normalize()), reach).map((hit) => hit.owner);
}

/** The first object between two points. */
export function castRayFromTo(scene: Scene3D, from: Vector3, to: Vector3, out = newHit()): Node3D | null {
  return castRayWithDirecton(scene, from, to.clone().sub(from), from.distanceTo(to), out);
}

export function castRayAllFromTo(scene: Scene3D, from: Vector3, to: Vector3): Node3D[] {
  return castRayAllWithDirecton(scene, from, to.clone().sub(from), from.distanceTo(to));
}

/** What lies under a stage point. */
export function castRayFromScreenPos(
  scene: Scene3D,
  camera: Camera,
  point: Point,
  out = newHit(),
): HitResult {
  const { clientScaleX, clientScaleY } = drawing.stage;
  return cast(scene, camera.screenPointToRay(point.x * clientScaleX, point.y * clientScaleY), out);
}

/** Whether a press gets to the view that shows a scene: no dialog, mask or curtain has taken it. */
function reaches(scene: Scene3D, { target }: PointerInfo): boolean {
  const view = scene.parent;
  return !view || (takesTouches(view) && (!target || chainOf(target).includes(view)));
}

/**
 * From now on every press on a scene's view, also one that a button of it takes, is checked against the scene.
 * A scene has one check at a time; it ends with `unactive3dObjectRayCheck` or with the scene.
 */
export function active3dObjectRayCheck(scene: Scene3D, camera: Camera, callback: RayCheck['callback']): void {
  // Nobody may have pressed since an earlier scene ended.
  for (const old of Object.values(toolsState.rayCheckInfo))
    if (old?.scene.destroyed) unactive3dObjectRayCheck(old.scene);
  if (toolsState.rayCheckInfo[scene.name]) return;
  const check: RayCheck = {
    scene,
    camera,
    callback,
    outHitResult: newHit(),
    onMouseDown: (pointer) => {
      if (scene.destroyed) {
        unactive3dObjectRayCheck(scene);
        return;
      }
      if (!reaches(scene, pointer)) return;
      const point = { x: pointer.stageX, y: pointer.stageY };
      const hit = castRayFromScreenPos(scene, camera, point, check.outHitResult);
      if (hit.succeeded) drawing.stage.pointers.dropClicks(pointer.id);
      callback(hit, point);
    },
  };
  toolsState.rayCheckInfo[scene.name] = check;
  drawing.stage.on('press', check, check.onMouseDown);
}

export function unactive3dObjectRayCheck(scene: Scene3D): void {
  const check = toolsState.rayCheckInfo[scene.name];
  if (!check) return;
  drawing.stage.off('press', check, check.onMouseDown);
  toolsState.rayCheckInfo[scene.name] = null;
}
