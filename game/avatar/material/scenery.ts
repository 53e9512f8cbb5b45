import { type Material, MeshRenderer, type Node3D, StandardMaterial } from '../../../engine/3d';
import type { RoleAvatar } from '../roleAvatar';
import { LightMapMaterial } from './lightMapMaterial';
import type { SceneMaterial } from './sceneMaterial';

export const FOOT_SHADOW = { fakeShadowInnerRadius: 0.2, fakeShadowOuterRadius: 0.4, fakeShadowFactor: 0.3 };

const STATES = ['renderQueue', 'cull', 'blend', 'blendSrc', 'blendDst', 'depthTest', 'depthWrite'] as const;

/** A light-map material that looks like a model's own one and is drawn in the same order and way. */
function lightMapMaterialFrom(old: StandardMaterial, lightMapFactor: number): LightMapMaterial {
  const material = new LightMapMaterial();
  material.name = old.name;
  material.albedoTexture = old.albedoTexture;
  material.tilingOffset = old.tilingOffset;
  material.albedoColor = old.albedoColor;
  material.albedoIdentity = old.albedoIntensity;
  material.alphaTest = old.alphaTest;
  for (const state of STATES) (material as Material)[state] = old[state] as never;
  material.lightMapFactor = lightMapFactor;
  return material;
}

/**
 * Gives all of a set's meshes their baked light; those that have the game's own materials keep them. Returns the set's
 * light-map materials, also those that a set from the pool has brought with it.
 */
export function useBakedLight(set: Node3D, lightMapFactor: number): LightMapMaterial[] {
  const materials: LightMapMaterial[] = [];
  set.forEachNode((node) => {
    const renderer = node.getComponent(MeshRenderer);
    if (!renderer) return;
    renderer.sharedMaterials = renderer.sharedMaterials.map((old) =>
      old instanceof StandardMaterial ? lightMapMaterialFrom(old, lightMapFactor) : old,
    );
    materials.push(...renderer.sharedMaterials.filter((material) => material instanceof LightMapMaterial));
  });
  return materials;
}

/** Lets a shadow follow her feet once she is dressed. Until then there is none: not that of an earlier visit either. */
export function castFootShadow(
  materials: readonly SceneMaterial[],
  avatar: RoleAvatar,
  shadow = FOOT_SHADOW,
): void {
  for (const material of materials) {
    Object.assign(material, shadow);
    material.setFakeShadowPoint(null, null);
    avatar.registerAllLoadEndCallback(() =>
      material.setFakeShadowPoint(avatar.getRFoot(), avatar.getLFoot()),
    );
  }
}
