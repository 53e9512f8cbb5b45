/*
 * Draws note textures as a flip-book and bends the geometry toward the middle with height. The
 * vertex program picks the picture from the scene time and the material's two periods, then scales
 * the projected position; the fragment program applies light map, shadows and alpha. The shader
 * must be registered under the name that the constructor hands to its base class.
 */
import { ShaderRegistry, Vector2 } from '../../../engine/3d';
import { uniformsOf } from './customMaterial';
import { SCENE_ATTRIBUTES, SCENE_UNIFORMS, SceneMaterial } from './sceneMaterial';
import { sceneFragment, sceneVertex } from './sceneShader';

/**
 * With a tile of 0.25 and a period of 2, time 1 gives floor(4 * 0.5 + 0.0001) / 4 = 0.5, the third
 * picture; the small addend keeps rounding from falling back to the second. The narrowing uses y
 * before the perspective division: at -0.25 or below the scale is 1, at 0.75 it is about 0.67, and
 * from 1.75 on it is 0.
 */
const VERTEX = sceneVertex({
  declare: `
uniform float u_Time;
uniform vec2 u_uv_Speed;
/** Where the picture of a flip-book that is due now begins; without a period the first one stays. */
float flip(float tile, float period) {
  if (period == 0.0) return 0.0;
  float count = 1.0 / tile;
  return floor(count * fract(u_Time / period) + 0.0001) / count;
}
vec2 flippedUv() {
  #ifdef TILINGOFFSET
  vec4 t = u_TilingOffset;
  return tiled(vec4(t.xy, flip(t.x, u_uv_Speed.x), flip(t.y, u_uv_Speed.y)));
  #else
  return a_Texcoord0;
  #endif
}
`,
  uv: 'flippedUv()',
  finish: `
  // The lanes draw together toward the top of the view.
  float c = clamp(gl_Position.y + 0.25, 0.0, 2.0);
  gl_Position.xy *= 2.0 * acos(c / 2.0) / 3.14159;
`,
});

/**
 * Averaging the distances to both feet makes the shadow an ellipse around them rather than a disc.
 * Both radii grow with the stride: feet 0.4 apart add 0.15.
 */
const FRAGMENT = sceneFragment(
  '',
  `
  vec4 c = albedo();
  #ifdef LIGHTMAP
  c.rgb *= lightMapColor();
  #endif
  c.rgb *= realtimeShadow();
  #ifdef FAKE_SHADOW
  float d = (distance(u_FakeShadowPoint1, v_World) + distance(u_FakeShadowPoint2, v_World)) / 2.0;
  c.rgb *= footShadow(d, 0.75 * distance(u_FakeShadowPoint1, u_FakeShadowPoint2) / 2.0);
  #endif
  outColor = vec4(c.rgb, wholeAlpha(c.a));
`,
);

/** Notes of the rhythm game. A tiled texture plays as a flip-book. */
export class MusicMaterial extends SceneMaterial {
  // Name of the value in the shader.
  static readonly UV_SPEED = 'u_uv_Speed';

  protected readonly className = 'MusicMaterial';

  constructor() {
    super('MusicMaterial');
    this.uvSpeed = new Vector2(0, 0);
  }

  static initShader(): void {
    ShaderRegistry.register('MusicMaterial', {
      attributes: SCENE_ATTRIBUTES,
      uniforms: {
        ...SCENE_UNIFORMS,
        ...uniformsOf('scene', 'u_Time'),
        ...uniformsOf('material', 'u_uv_Speed'),
      },
      vertex: VERTEX,
      fragment: FRAGMENT,
    });
  }

  /** Seconds in which the flip-book runs once, across and down. */
  get uvSpeed(): Vector2 {
    return this.getValue(MusicMaterial.UV_SPEED);
  }
  set uvSpeed(seconds: Vector2) {
    this.setValue(MusicMaterial.UV_SPEED, seconds);
  }
}
