import type { Node2D, Point } from '../../../engine/2d';
import type { Camera, Node3D, Scene3D, TrailRenderer } from '../../../engine/3d';
import { drawing } from '../drawing';
import { mgrLoader } from '../mgrLoader';
import { Timer } from '../timer';

export type { Point };

/** Seconds for which a trail is off, so that what it has drawn is gone. */
const TRAIL_PAUSE = 0.1;

/** Trails that are off now, and the time that they get back. */
const pausedTrails = new Map<TrailRenderer, { time: number; timer: Timer }>();

/** Clears the trails of a model, which has jumped to another place. */
export function resetTrail(model: Node3D): void {
  const trail = model.getComponent(drawing.TrailRenderer);
  if (trail) {
    const paused = pausedTrails.get(trail);
    paused?.timer.stop();
    const time = paused?.time ?? trail.time;
    trail.time = 0;
    const timer = Timer.callLater(TRAIL_PAUSE, () => {
      pausedTrails.delete(trail);
      trail.time = time;
    });
    pausedTrails.set(trail, { time, timer });
  }
  for (const child of model.children) resetTrail(child);
}

/** Takes home what a scene holds of the pool's copies; everything else stays. */
export function recoverModels(scene: Scene3D): void {
  for (const child of [...scene.root.children]) mgrLoader.Pool.recoverModel(child);
}

/** The stage point that a node stands on, or the point itself. */
export function stagePointOf(place: Node2D | Point): Point {
  if (!('isSceneNode' in place)) return { x: place.x, y: place.y };
  return place.localToStage({ x: place.pivotX, y: place.pivotY });
}

/** Puts a model under a point of the stage, on the plane that an upright camera looks at. */
export function placeUnder(camera: Camera, model: Node3D, { x, y }: Point): void {
  const { clientScaleX, clientScaleY } = drawing.stage;
  const place = camera.screenToPlane(x * clientScaleX, y * clientScaleY);
  model.transform.setLocalPosition(place.x, place.y, place.z);
}

/**
 * A model by its id, or a node that is there already, is handed to `add`. A copy of the pool goes home after
 * `duration` seconds, if that is above 0 and the owner still lives. For an unknown id the copy is an empty node.
 */
export function withModel(
  model: string | Node3D,
  owner: unknown,
  duration: number,
  add: (model: Node3D, bLoaded: boolean) => void,
): void {
  if (typeof model !== 'string') {
    add(model, true);
    return;
  }
  mgrLoader.loadModeWithModeId(
    model,
    (bLoaded) => {
      const copy = mgrLoader.Pool.getModel(model);
      const use = mgrLoader.Pool.useOf(copy);
      // It may have come home hidden.
      copy.active = true;
      add(copy, bLoaded);
      if (duration > 0) Timer.callLater(duration, () => mgrLoader.Pool.recoverModel(copy, use), owner);
    },
    owner,
    1,
  );
}
