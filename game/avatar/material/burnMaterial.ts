import {
  type AnyTexture,
  ShaderRegistry,
  SURFACE_FRAGMENT,
  SURFACE_VERTEX,
  TILING,
} from '../../../engine/3d';
import { ATTRIBUTES, COMMON_UNIFORMS, CustomMaterial, uniformsOf } from './customMaterial';
import { LIGHTS, WHOLE_ALPHA } from './shaderParts';

const VERTEX = `
${SURFACE_VERTEX}${TILING}
out highp vec2 v_NoiseUv;
out highp vec3 v_World;
out vec3 v_Normal;
uniform mat4 u_WorldMat;
void main() {
  vec4 position = posed();
  gl_Position = u_MvpMatrix * position;
  v_World = (u_WorldMat * position).xyz;
  v_Normal = mat3(u_WorldMat) * posedDirection(a_Normal);
  passSurface(tiledUv());
  // The noise lies on the resting shape: it moves with the monster, and painted monsters need no texture map.
  v_NoiseUv = a_Position.xy * 2.6 + a_Position.zx * vec2(1.4, -0.9);
}
`;

const FRAGMENT = `
${SURFACE_FRAGMENT}
in highp vec2 v_NoiseUv;
in highp vec3 v_World;
in vec3 v_Normal;
uniform sampler2D u_BurnTexture;
uniform float u_BurnFactor;
uniform float u_AlbedoIntensity;
${LIGHTS}${WHOLE_ALPHA}
void main() {
  vec4 c = albedo();
  #ifdef ALPHATEST
  if (c.a <= 0.1) discard;
  #endif
  float noise = 0.5;
  #ifdef BURNTEXTURE
  noise = texture(u_BurnTexture, v_NoiseUv).r;
  #endif
  // -3 lies below every noise value, 3 above.
  float way = (u_BurnFactor + 3.0) / 6.0;
  float burnt = (way - 0.22) / 0.78 * 1.04 - 0.02;
  if (noise < burnt) discard;

  vec3 n = normalize(v_Normal + vec3(0.0, 0.0001, 0.0));
  if (!gl_FrontFacing) n = -n;
  float sun = max(dot(n, -normalize(u_SunLight.direction)), 0.0);
  // Little: light is painted on monsters already, and they also stand with their backs to the sun.
  float shade = clamp((0.505 - sun) / 0.11, 0.0, 1.0) * 0.22;
  c.rgb *= mix(vec3(1.0), vec3(0.666, 0.654, 1.0), shade);
  c.rgb = lit(c.rgb * u_AlbedoIntensity, v_World, 0.1);
  float ember = clamp(1.0 - (noise - burnt) / 0.07, 0.0, 1.0) * step(-2.8, u_BurnFactor);
  c.rgb = mix(c.rgb, mix(vec3(1.0, 0.45, 0.35), vec3(1.0, 0.93, 0.6), ember), ember);
  c.rgb = mix(c.rgb, vec3(1.0, 0.93, 0.88), smoothstep(0.0, 0.26, way) * 0.94);
  outColor = vec4(c.rgb, wholeAlpha(c.a));
}
`;

/** A monster that burns away: whole at a burn factor of -3, gone at 3. */
export class BurnMaterial extends CustomMaterial {
  constructor() {
    super('BurnShader');
    this.burnFactor = -3;
    // A monster that is hit flashes by this.
    this.setValue('u_AlbedoIntensity', 1);
  }

  static initShader(): void {
    ShaderRegistry.register('BurnShader', {
      attributes: ATTRIBUTES,
      uniforms: {
        ...COMMON_UNIFORMS,
        ...uniformsOf('scene', 'u_SpotLight.color u_SpotLight.range u_SpotLight.position'),
        ...uniformsOf('material', 'u_TilingOffset u_BurnTexture u_BurnFactor u_AlbedoIntensity'),
      },
      vertex: VERTEX,
      fragment: FRAGMENT,
    });
  }

  /** The noise along which the monster dissolves. */
  get burnTexture(): AnyTexture | null {
    return this.getValue('u_BurnTexture') ?? null;
  }
  set burnTexture(texture: AnyTexture | null) {
    this.setSwitched('u_BurnTexture', 'BURNTEXTURE', texture);
  }
  get burnFactor(): number {
    return this.getValue('u_BurnFactor');
  }
  set burnFactor(factor: number) {
    this.setValue('u_BurnFactor', factor);
  }

  /** Modes 1 to 5. */
  set renderMode(value: number) {
    if (!this.applyRenderMode(value, 5)) throw new Error('BurnMaterial : renderMode value error.');
  }
}
