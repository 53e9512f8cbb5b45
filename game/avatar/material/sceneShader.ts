import {
  LIGHT_MAP_FRAGMENT,
  LIGHT_MAP_VERTEX,
  SURFACE_FRAGMENT,
  SURFACE_VERTEX,
  TILING,
} from '../../../engine/3d';
import { CAST_SHADOW_FRAGMENT, CAST_SHADOW_VERTEX, WHOLE_ALPHA } from './shaderParts';

interface VertexParts {
  /** Further declarations. */
  declare?: string;
  /** The texture coordinates. */
  uv?: string;
  /** Runs at the end of the program. */
  finish?: string;
}

/** The vertex program of everything that scenery is drawn with. */
export const sceneVertex = ({ declare = '', uv = 'tiledUv()', finish = '' }: VertexParts): string => `
${SURFACE_VERTEX}${TILING}${LIGHT_MAP_VERTEX}${CAST_SHADOW_VERTEX}
out highp vec3 v_World;
uniform mat4 u_WorldMat;
#ifdef REALTIME_SHADOW
uniform mat4 u_LightvpMatrix;
out highp vec4 v_LightSpace;
#endif
${declare}
void main() {
  vec4 position = posed();
  gl_Position = u_MvpMatrix * position;
  v_World = (u_WorldMat * position).xyz;
  passSurface(${uv});
  passLightMapUv();
  #ifdef REALTIME_SHADOW
  v_LightSpace = u_LightvpMatrix * vec4(v_World, 1.0);
  #endif
  #ifdef CASTSHADOW
  v_Clip = gl_Position;
  #endif
  ${finish}
}
`;

/** The fragment program of scenery: `shade` sets the colour, unless depth alone is drawn. */
export const sceneFragment = (declare: string, shade: string): string => `
in highp vec3 v_World;
${SURFACE_FRAGMENT}${LIGHT_MAP_FRAGMENT}${CAST_SHADOW_FRAGMENT}${WHOLE_ALPHA}
#ifdef REALTIME_SHADOW
in highp vec4 v_LightSpace;
uniform sampler2D u_ShadowMap;
#endif
float realtimeShadow() {
  #ifdef REALTIME_SHADOW
  highp vec3 p = v_LightSpace.xyz / v_LightSpace.w * 0.5 + 0.5;
  return p.z <= texture(u_ShadowMap, p.xy).b - 0.001 ? 1.0 : 0.93;
  #else
  return 1.0;
  #endif
}
#ifdef FAKE_SHADOW
uniform highp vec3 u_FakeShadowPoint1;
uniform highp vec3 u_FakeShadowPoint2;
uniform float u_FakeShadowInnerRadius;
uniform float u_FakeShadowOuterRadius;
uniform float u_FakeShadowFactor;
/** Full inside the inner radius, none outside the outer one. */
float footShadow(float d, float spread) {
  float inner = u_FakeShadowInnerRadius + spread;
  float outer = u_FakeShadowOuterRadius + spread;
  float s = d <= inner ? 1.0 : clamp(1.0 - (d - inner) / (outer - inner), 0.0, 1.0);
  return 1.0 - s * u_FakeShadowFactor;
}
#endif
${declare}
void main() {
  #ifdef CASTSHADOW
  outColor = shadowDepth();
  #else
  ${shade}
  #endif
}
`;

/** A soft disc under the middle of the heroine's feet. It is rosy, and green on green: grey looks like a stain. */
export const FOOT_SHADOW = `
  #ifdef FAKE_SHADOW
  float foot = footShadow(distance(v_World, (u_FakeShadowPoint1 + u_FakeShadowPoint2) * 0.5), 0.0);
  vec3 spared = mix(vec3(0.5, 0.0, 0.3), vec3(0.0, 0.4, 0.2), smoothstep(0.0, 0.1, c.g - c.r));
  c.rgb *= mix(vec3(foot), vec3(1.0), spared);
  #endif
`;
