import type { Animator, Node3D } from '../../../engine/3d';
import { drawing } from '../drawing';
import { Timer } from '../timer';

export function isClipExist(animator: Animator | null | undefined, stateName: string): boolean {
  return animator?.hasState(stateName) ?? false;
}

/** False when there is no such state. */
export function play(animator: Animator | null | undefined, stateName: string): boolean {
  return isClipExist(animator, stateName) && animator!.play(stateName);
}

/** Blends into a state over some seconds; false when there is no such state. */
export function crossFade(
  animator: Animator | null | undefined,
  stateName: string,
  fadeLength = 0.1,
): boolean {
  return isClipExist(animator, stateName) && animator!.crossFade(stateName, fadeLength);
}

/** A short flash of a model that was hit. */
export function shark(node: Node3D): void {
  const materials = node.children.flatMap(
    (child) => child.getComponent(drawing.SkinnedMeshRenderer)?.sharedMaterials ?? [],
  );
  const shine = (intensity: number) => {
    for (const material of materials) material?.setValue('u_AlbedoIntensity', intensity);
  };
  shine(3);
  Timer.callLater(0.15, () => shine(1));
}
