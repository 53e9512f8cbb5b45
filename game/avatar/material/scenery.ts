import { type Material, MeshRenderer, type Node3D, StandardMaterial } from '../../../engine/3d';
import { LightMapMaterial } from './lightMapMaterial';

const STATES = ['renderQueue', 'cull', 'blend', 'blendSrc', 'blendDst', 'depthTest', 'depthWrite'] as const;

/** A light-map material that looks like a model's own one and is drawn in the same order and way. */
export function lightMapMaterialFrom(old: StandardMaterial, lightMapFactor: number): LightMapMaterial {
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

/** Gives all of a set's meshes their baked light. Those that have the game's own materials keep them. */
export function useBakedLight(set: Node3D, lightMapFactor: number): LightMapMaterial[] {
  const made: LightMapMaterial[] = [];
  set.forEachNode((node) => {
    const renderer = node.getComponent(MeshRenderer);
    if (!renderer) return;
    renderer.sharedMaterials = renderer.sharedMaterials.map((old) => {
      if (!(old instanceof StandardMaterial)) return old;
      const material = lightMapMaterialFrom(old, lightMapFactor);
      made.push(material);
      return material;
    });
  });
  return made;
}
