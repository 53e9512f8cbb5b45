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
out highp vec2 v_Front;
out highp vec3 v_World;
out vec3 v_Normal;
uniform mat4 u_WorldMat;
uniform highp float u_BurnFactor;
void main() {
  vec4 position = posed();
  // What is left of it floats up.
  float way = max(u_BurnFactor / 6.0 + 0.2, 0.0);
  position.y += way * way * 1.2;
  gl_Position = u_MvpMatrix * position;
  // The place as the camera sees it, in metres.
  mat4 rows = transpose(u_MvpMatrix);
  v_Front = gl_Position.xy / vec2(length(rows[0].xyz), length(rows[1].xyz));
  v_World = (u_WorldMat * position).xyz;
  v_Normal = mat3(u_WorldMat) * posedDirection(a_Normal);
  passSurface(tiledUv());
}
`;

const FRAGMENT = `
${SURFACE_FRAGMENT}
in highp vec2 v_Front;
in highp vec3 v_World;
in vec3 v_Normal;
uniform sampler2D u_BurnTexture;
uniform highp float u_BurnFactor;
uniform float u_AlbedoIntensity;
uniform highp vec3 u_CameraPos;
${LIGHTS}${WHOLE_ALPHA}
/** 1 in the middle of each of many four-pointed stars, 0 halfway between them. */
float stars(highp vec2 place) {
  vec2 cell = fract(vec2(place.x + place.y, place.x - place.y)) - 0.5;
  vec2 away = abs(vec2(cell.x + cell.y, cell.x - cell.y));
  return 1.0 - 0.5 * (away.x + away.y) - sqrt(away.x * away.y);
}
void main() {
  vec4 c = albedo();
  #ifdef ALPHATEST
  if (c.a <= 0.1) discard;
  #endif
  vec3 n = normalize(v_Normal + vec3(0.0, 0.0001, 0.0));
  if (!gl_FrontFacing) n = -n;
  float sun = max(dot(n, -normalize(u_SunLight.direction)), 0.0);
  // Little: light is painted on monsters already, and they also stand with their backs to the sun.
  float shade = clamp((0.505 - sun) / 0.11, 0.0, 1.0) * 0.22;
  c.rgb *= mix(vec3(1.0), vec3(0.666, 0.654, 1.0), shade);
  c.rgb = lit(c.rgb * u_AlbedoIntensity, v_World, 0.1);

  float noise = 0.5;
  #ifdef BURNTEXTURE
  noise = texture(u_BurnTexture, v_Front * 0.5).r;
  #endif
  // First it turns to light, face and all; then the light parts into stars, from below, which rise and grow smaller.
  float way = (u_BurnFactor + 3.0) / 6.0;
  float parting = max(way - 0.25, 0.0) / 0.75;
  float gone = parting * mix(0.6, 1.0, parting) * 1.23;
  float star = stars(v_Front * 4.5 - vec2(0.0, gone * 1.5) + noise * 0.25);
  float left = star * 0.4 + noise * 0.2 + clamp(v_World.y * 0.6, 0.0, 1.0) * 0.5 - gone;
  float facing = max(dot(n, normalize(u_CameraPos - v_World)), 0.0);
  float core = smoothstep(0.1, 0.75, facing) * smoothstep(-0.1, 0.12, left + step(way, 0.25));
  float glow = smoothstep(0.0, 0.2, way);
  c.rgb = mix(c.rgb, mix(vec3(1.0, 0.86, 0.58), vec3(1.0, 0.98, 0.9), core), glow);
  float there = mix(1.0, smoothstep(0.0, 0.45, facing), glow) * (way < 0.25 ? 1.0 : smoothstep(-0.12, 0.0, left));
  if (there <= 0.0) discard;
  outColor = vec4(c.rgb, wholeAlpha(c.a * there));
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
