import { type Material, Vector4 } from '../../../engine/3d';
import { CartoonMaterial } from './cartoonMaterial';

/** Red, green, blue and an alpha that doesn't count, all 0 to 1. Without them the material keeps its own colour. */
type ColorRecord = [number, number, number, number] | [] | null;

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

/** The property of the toon material that each number of a record sets. */
export const NUMBER_PROPERTIES = {
  aldobeIdensity: 'albedoIdentity',
  shadowRange: 'shadowRange',
  shadowIdensity: 'shadowIntensity',
  shadowBoundaryValue: 'shadowBoundary',
  specularRange: 'specularRange',
  specularIdensity: 'specularIntensity',
  outlineWidth: 'outlineWidth',
  outlineIdensity: 'outlineLightness',
  secondShadowRange: 'secondShadowRange',
  secondShadowIntensity: 'secondShadowIntensity',
  secondShadowBoundary: 'secondShadowBoundary',
  EdgeHightRange: 'EdgeHightRange',
  EdgeHightBoundary: 'EdgeHightBoundary',
  EdgeHightIntensity: 'EdgeHightIntensity',
} as const;

/** The same for its colours. */
export const COLOR_PROPERTIES = {
  aldobeColor: 'albedoColor',
  shadowColor: 'shadowColor',
  specularColor: 'specularColor',
  outlineColor: 'outlineColor',
  secondShadowColor: 'secondShadowColor',
  EdgeHightColor: 'EdgeHightColor',
} as const;

export type NumberField = keyof typeof NUMBER_PROPERTIES;
export type ColorField = keyof typeof COLOR_PROPERTIES;

/** A toon material with a record's values and the texture and name of the one that it replaces. */
export function cartoonMaterialFrom(info: materialInfo, old: Material | null): CartoonMaterial {
  const material = new CartoonMaterial();
  material.albedoTexture = old?.getValue('u_AlbedoTexture') ?? null;
  material.name = old?.name ?? '';
  for (const field of Object.keys(NUMBER_PROPERTIES) as NumberField[])
    material[NUMBER_PROPERTIES[field]] = info[field] ?? 0;
  for (const field of Object.keys(COLOR_PROPERTIES) as ColorField[]) {
    const color = info[field];
    if (color?.length) material[COLOR_PROPERTIES[field]] = new Vector4(color[0], color[1], color[2], 1);
  }
  material.renderMode = info.renderMode;
  return material;
}
