/*
 * Draws scenery by putting its own colour steps into the shared scenery shader. The texture's
 * colour is tinted, then multiplied by baked light and realtime shadow, then darkened at the feet
 * and lit. `initShader` registers the shader under the name that the constructor asks for.
 */
import { ShaderRegistry, type Vector4 } from '../../../engine/3d';
import { SPOT_UNIFORMS } from './customMaterial';
import { LIGHT_MAPPED_UNIFORMS, LightMappedMaterial, SCENE_ATTRIBUTES } from './sceneMaterial';
import { FOOT_SHADOW, sceneFragment, sceneVertex } from './sceneShader';
import { LIGHTS } from './shaderParts';

/**
 * The tint comes before the alpha test and counts in it: a texel of alpha 0.3, tinted with alpha
 * 0.5 at identity 0.5, has 0.075 and is dropped.
 */
const FRAGMENT = sceneFragment(
  `${LIGHTS}
uniform vec4 u_AlbedoColor;
uniform float u_AlbedoIdentity;
uniform float u_LightMapFactor;
`,
  `
  vec4 c = albedo();
  #ifdef ALBEDOCOLOR
  c *= u_AlbedoColor * u_AlbedoIdentity;
  #endif
  #ifdef ALPHATEST
  if (c.a <= 0.1) discard;
  #endif
  #ifdef LIGHTMAP
  c.rgb *= lightMapColor() * u_LightMapFactor;
  #endif
  c.rgb *= realtimeShadow();
  ${FOOT_SHADOW}
  outColor = vec4(lit(c.rgb, v_World, 0.1), wholeAlpha(c.a));
`,
);

/** Scenery with baked light. */
export class LightMapMaterial extends LightMappedMaterial {
  /**
   * Begins the error message for a refused render mode.
   */
  protected readonly className = 'LightMapMaterial';

  constructor() {
    super('lightMapMaterial');
  }

  static initShader(): void {
    ShaderRegistry.register('lightMapMaterial', {
      attributes: SCENE_ATTRIBUTES,
      uniforms: { ...LIGHT_MAPPED_UNIFORMS, ...SPOT_UNIFORMS },
      vertex: sceneVertex({}),
      fragment: FRAGMENT,
    });
  }

  /** A colour once set tints, white too: then `albedoIdentity` counts. */
  override get albedoColor(): Vector4 {
    return super.albedoColor;
  }
  /**
   * The factor here is the identity itself, so white at the initial 0.5 halves the colour. Null
   * takes the tint away.
   */
  override set albedoColor(color: Vector4 | null) {
    this.setSwitched(LightMapMaterial.ALBEDOCOLOR, 'ALBEDOCOLOR', color);
  }
}
