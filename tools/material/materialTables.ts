import type { ColorField, NumberField } from '../../game/avatar/material/materialInfo';

/** Button of the scene, what it colours, and what its label says before the colour. */
export const COLORS: [node: string, field: ColorField, prefix: string][] = [
  ['CC_buttonAlbedoColor', 'aldobeColor', '漫反射颜色: '],
  ['CC_buttonShaowColor', 'shadowColor', '阴影颜色: '],
  ['CC_buttonSpecularColor', 'specularColor', '高亮颜色: '],
  ['CC_buttonOutlineColor', 'outlineColor', '轮廓颜色: '],
  ['CC_buttonSecondShaowColor', 'secondShadowColor', '重影颜色: '],
  ['CC_buttonEdgeHightLightColor', 'EdgeHightColor', '边缘高光颜色: '],
];

/** The same for the sliders. */
export const SLIDERS: [node: string, field: NumberField, prefix: string][] = [
  ['CC_imageSliderAlbedoIdentity', 'aldobeIdensity', '漫反射亮度: '],
  ['CC_imageSliderShadowRange', 'shadowRange', '阴影范围: '],
  ['CC_imageSliderShadowIdentity', 'shadowIdensity', '阴影强度: '],
  ['CC_imageSliderShaowBoundaryIdentity', 'shadowBoundaryValue', '阴影边界柔和度: '],
  ['CC_imageSliderSpecularRange', 'specularRange', '高亮范围: '],
  ['CC_imageSliderSpecularIdentity', 'specularIdensity', '高亮强度: '],
  ['CC_imageSliderOutlineWidth', 'outlineWidth', '轮廓宽度: '],
  ['CC_imageSliderOutlineIdentity', 'outlineIdensity', '轮廓强度: '],
  ['CC_imageSliderSecondShadowRange', 'secondShadowRange', '重影范围: '],
  ['CC_imageSliderSecondShadowIdentity', 'secondShadowIntensity', '重影强度: '],
  ['CC_imageSliderSecondShaowBoundaryIdentity', 'secondShadowBoundary', '重影边界柔和度: '],
  ['CC_imageSliderEdgeHightLightRange', 'EdgeHightRange', '边缘高光范围: '],
  ['CC_imageSliderEdgeHightLightIdentity', 'EdgeHightIntensity', '边缘高光强度: '],
  ['CC_imageSliderEdgeHightLightBoundaryIdentity', 'EdgeHightBoundary', '边缘高光边界柔和度: '],
];

/** Button and label of each render mode, and its number. */
export const MODES: [button: string, label: string, mode: number][] = [
  ['CC_buttonOpque', 'CC_labelOpaque', 1],
  ['CC_buttonOpqueCullNone', 'CC_labelOpaqueCullNone', 6],
  ['CC_buttonCutOffSingle', 'CC_labelCutOffSingle', 2],
  ['CC_buttonCutOffDouble', 'CC_labelCutOffDouble', 3],
  ['CC_buttonCutOffTransparent', 'CC_labelTransparent', 4],
  ['CC_buttonCutOffTransparentDouble', 'CC_labelTransparentDouble', 5],
];
