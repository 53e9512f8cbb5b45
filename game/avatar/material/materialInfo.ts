import { type Material, Vector4 } from '../../../engine/3d';
import { CartoonMaterial } from './cartoonMaterial';

/** Red, green, blue and an alpha that doesn't count, all 0 to 1. */
export type ColorRecord = [number, number, number, number] | [];

/** How one material slot of a model looks, as the material editor saves it. */
export interface materialInfo {
  aldobeColor: ColorRecord;
  aldobeIdensity: number;
  shadowRange: number;
  shadowIdensity: number;
  shadowColor: ColorRecord;
  shadowBoundaryValue: number;
  specularRange: number;
  specularIdensity: number;
  specularColor: ColorRecord;
  outlineWidth: number;
  outlineIdensity: number;
  outlineColor: ColorRecord;
  secondShadowRange: number;
  secondShadowIntensity: number;
  secondShadowBoundary: number;
  secondShadowColor: ColorRecord;
  EdgeHightRange: number;
  EdgeHightBoundary: number;
  EdgeHightColor: ColorRecord;
  EdgeHightIntensity: number;
  /** 1 to 6, or a render queue. */
  renderMode: number;
}

export function defaultMaterialInfo(): materialInfo {
  return {
    aldobeColor: [1, 1, 1, 1],
    aldobeIdensity: 0.5,
    shadowRange: 0,
    shadowIdensity: 0,
    shadowColor: [0, 0, 0, 0],
    shadowBoundaryValue: 0,
    specularRange: 0,
    specularIdensity: 0,
    specularColor: [1, 1, 1, 1],
    outlineWidth: 0,
    outlineIdensity: 1,
    outlineColor: [0, 0, 0, 0],
    secondShadowRange: 0,
    secondShadowIntensity: 1,
    secondShadowBoundary: 0,
    secondShadowColor: [1, 1, 1, 1],
    EdgeHightRange: 0,
    EdgeHightBoundary: 0,
    EdgeHightColor: [1, 1, 1, 1],
    EdgeHightIntensity: 1,
    renderMode: 1,
  };
}

/** Record field -> property of the material, in the order in which they are set. */
const FIELDS = [
  ['shadowIdensity', 'shadowIntensity'],
  ['shadowRange', 'shadowRange'],
  ['shadowColor', 'shadowColor'],
  ['shadowBoundaryValue', 'shadowBoundary'],
  ['aldobeIdensity', 'albedoIdentity'],
  ['aldobeColor', 'albedoColor'],
  ['specularRange', 'specularRange'],
  ['specularIdensity', 'specularIntensity'],
  ['specularColor', 'specularColor'],
  ['outlineIdensity', 'outlineLightness'],
  ['outlineWidth', 'outlineWidth'],
  ['outlineColor', 'outlineColor'],
  ['secondShadowIntensity', 'secondShadowIntensity'],
  ['secondShadowRange', 'secondShadowRange'],
  ['secondShadowColor', 'secondShadowColor'],
  ['secondShadowBoundary', 'secondShadowBoundary'],
  ['EdgeHightIntensity', 'EdgeHightIntensity'],
  ['EdgeHightRange', 'EdgeHightRange'],
  ['EdgeHightColor', 'EdgeHightColor'],
  ['EdgeHightBoundary', 'EdgeHightBoundary'],
  ['renderMode', 'renderMode'],
] as const;

/** The property of the toon material that a record's field sets. */
export function materialProperty(field: (typeof FIELDS)[number][0]): (typeof FIELDS)[number][1] {
  return FIELDS.find(([name]) => name === field)![1];
}

/** A toon material with a record's values and the texture and name of the one that it replaces. */
export function cartoonMaterialFrom(info: materialInfo, old: Material | null): CartoonMaterial {
  const material = new CartoonMaterial();
  material.albedoTexture = old?.getValue('u_AlbedoTexture') ?? null;
  material.name = old?.name ?? '';
  for (const [field, property] of FIELDS) {
    const value = info[field];
    if (!Array.isArray(value)) (material as any)[property] = value;
    else if (value.length > 0) (material as any)[property] = new Vector4(value[0], value[1], value[2], 1);
  }
  return material;
}
