import type { materialInfo } from '../../game/avatar/material/materialInfo';

type FieldOf<Kind> = {
  [field in keyof materialInfo]: materialInfo[field] extends Kind ? field : never;
}[keyof materialInfo];
/** Members of a record that are colours, and those that are numbers. */
export type ColorField = FieldOf<unknown[]>;
export type NumberField = Exclude<FieldOf<number>, 'renderMode'>;

/** Button of the scene, what it colours, and what its label says before the colour. */
export const COLORS: [node: string, field: ColorField, prefix: string][] = [
  ['buttonAlbedoColor', 'aldobeColor', '漫反射颜色: '],
  ['buttonShaowColor', 'shadowColor', '阴影颜色: '],
  ['buttonSpecularColor', 'specularColor', '高亮颜色: '],
  ['buttonOutlineColor', 'outlineColor', '轮廓颜色: '],
  ['buttonSecondShaowColor', 'secondShadowColor', '重影颜色: '],
  ['buttonEdgeHightLightColor', 'EdgeHightColor', '边缘高光颜色: '],
];

export const SLIDERS: [node: string, field: NumberField, prefix: string][] = [
  ['imageSliderAlbedoIdentity', 'aldobeIdensity', '漫反射亮度: '],
  ['imageSliderShadowRange', 'shadowRange', '阴影范围: '],
  ['imageSliderShadowIdentity', 'shadowIdensity', '阴影强度: '],
  ['imageSliderShaowBoundaryIdentity', 'shadowBoundaryValue', '阴影边界柔和度: '],
  ['imageSliderSpecularRange', 'specularRange', '高亮范围: '],
  ['imageSliderSpecularIdentity', 'specularIdensity', '高亮强度: '],
  ['imageSliderOutlineWidth', 'outlineWidth', '轮廓宽度: '],
  ['imageSliderOutlineIdentity', 'outlineIdensity', '轮廓强度: '],
  ['imageSliderSecondShadowRange', 'secondShadowRange', '重影范围: '],
  ['imageSliderSecondShadowIdentity', 'secondShadowIntensity', '重影强度: '],
  ['imageSliderSecondShaowBoundaryIdentity', 'secondShadowBoundary', '重影边界柔和度: '],
  ['imageSliderEdgeHightLightRange', 'EdgeHightRange', '边缘高光范围: '],
  ['imageSliderEdgeHightLightIdentity', 'EdgeHightIntensity', '边缘高光强度: '],
  ['imageSliderEdgeHightLightBoundaryIdentity', 'EdgeHightBoundary', '边缘高光边界柔和度: '],
];

/** Button and label of each render mode, and its number. */
export const MODES: [button: string, label: string, mode: number][] = [
  ['buttonOpque', 'labelOpaque', 1],
  ['buttonOpqueCullNone', 'labelOpaqueCullNone', 6],
  ['buttonCutOffSingle', 'labelCutOffSingle', 2],
  ['buttonCutOffDouble', 'labelCutOffDouble', 3],
  ['buttonCutOffTransparent', 'labelTransparent', 4],
  ['buttonCutOffTransparentDouble', 'labelTransparentDouble', 5],
];
