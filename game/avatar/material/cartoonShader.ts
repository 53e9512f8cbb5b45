/*
 * Holds the GLSL of the toon look, joined from shared pieces and its own two main functions. The
 * vertex stage poses the vertex and hands on its world position, its normal and the vector to the
 * camera; the fragment stage turns these into shadow, shine and rim. Defines choose the steps, and
 * CASTSHADOW replaces the whole lighting by a depth.
 */
import { SURFACE_FRAGMENT, SURFACE_VERTEX } from '../../../engine/3d';
import { CAST_SHADOW_FRAGMENT, CAST_SHADOW_VERTEX, LIGHTS, WHOLE_ALPHA } from './shaderParts';

/**
 * Normal and view vector are handed on at any length, since interpolation would change it anyway;
 * the fragment stage normalizes them. `centroid` keeps the normal's sample point inside the
 * triangle at its edges.
 */
export const CARTOON_VERTEX = `
${SURFACE_VERTEX}${CAST_SHADOW_VERTEX}
out highp vec3 v_World;
centroid out vec3 v_Normal;
out highp vec3 v_View;
uniform mat4 u_WorldMat;
uniform vec3 u_CameraPos;
void main() {
  vec4 position = posed();
  gl_Position = u_MvpMatrix * position;
  v_World = (u_WorldMat * position).xyz;
  v_Normal = mat3(u_WorldMat) * posedDirection(a_Normal);
  v_View = u_CameraPos - v_World;
  passSurface(a_Texcoord0);
  #ifdef CASTSHADOW
  v_Clip = gl_Position;
  #endif
}
`;

/**
 * With range 0.002 and boundary 0.015 the shadow's edge is 0.025 wide: at sun = 0 the band is
 * 0.42, so s = 0.58 * 0.98 = 0.57, and from sun = 0.0145 on there is no shadow. The rim needs a
 * grazing view and sunlight together, as it takes their product. The alpha test comes before
 * `wholeAlpha`, so fading the material doesn't change which texels are dropped. SHEER returns to
 * the surface's own alpha over the last 0.1 below its height: for 1.5, between 1.4 and 1.5.
 */
export const CARTOON_FRAGMENT = `
${SURFACE_FRAGMENT}
in highp vec3 v_World;
centroid in vec3 v_Normal;
in highp vec3 v_View;
uniform vec4 u_AlbedoColor;
uniform float u_AlbedoIdentity;
uniform vec4 u_ShadowColor;
uniform float u_ShadowRange;
uniform float u_ShadowIntensity;
uniform float u_ShadowBoundary;
uniform vec4 u_SpecularColor;
uniform float u_SpecularRange;
uniform float u_SpecularIntensity;
uniform vec4 u_Second_ShadowColor;
uniform float u_Second_ShadowRange;
uniform float u_Second_ShadowIntensity;
uniform float u_Second_ShadowBoundary;
uniform vec4 u_Edge_HighlightColor;
uniform float u_Edge_HighlightRange;
uniform float u_Edge_HighlightIntensity;
uniform float u_Edge_HighlightBoundary;
#ifdef SHEER
uniform float u_SheerHeight;
#endif
${LIGHTS}${WHOLE_ALPHA}${CAST_SHADOW_FRAGMENT}
/** 0 to 1 across a band edge in the middle of which x is \`at\`; no edge is narrower than 0.01. */
float band(float x, float at, float boundary) {
  float width = boundary + 0.01;
  return clamp((x - at) / width + 0.5, 0.0, 1.0);
}
void main() {
  #ifdef CASTSHADOW
  outColor = shadowDepth();
  return;
  #else
  vec4 surface = albedo();
  #ifdef ALPHATEST
  if (surface.a <= 0.1) discard;
  #endif
  vec3 n = normalize(v_Normal);
  vec3 view = normalize(v_View);
  #ifdef OPAQUE
  // The inside of hair and skirts is lit as what it is: a surface that faces the viewer. Not by gl_FrontFacing: where
  // a fold turns away, single samples behind its edge win, which would shine as a row of dots.
  if (dot(n, view) < -0.2) n = -n;
  #endif
  // Directions of lights have length 1.
  float away = dot(n, u_SunLight.direction);
  float sun = max(-away, 0.0);

  // Numbers are multiplied before colours, which have three.
  float s = (1.0 - band(sun, u_ShadowRange, u_ShadowBoundary)) * u_ShadowIntensity;
  float shine = (1.0 - s) * u_SpecularIntensity * pow(max(sun, 0.0001), 10.0 * u_SpecularRange);
  float second = band(max(away, 0.0), 1.0 - u_Second_ShadowRange, u_Second_ShadowBoundary) * u_Second_ShadowIntensity;
  float across = 1.0 - abs(dot(n, view));
  float rim = band(across * sun, 1.0 - u_Edge_HighlightRange, u_Edge_HighlightBoundary) * u_Edge_HighlightIntensity;
  vec3 light = mix(vec3(1.0), u_ShadowColor.rgb, s) + shine * u_SpecularColor.rgb
    + second * u_Second_ShadowColor.rgb + 2.0 * rim * u_Edge_HighlightColor.rgb;

  outColor = vec4(surface.rgb * light, wholeAlpha(surface.a));
  #ifdef SHEER
  outColor.a = mix(outColor.a, surface.a, smoothstep(u_SheerHeight - 0.1, u_SheerHeight, v_World.y));
  #endif
  #ifdef ALBEDO_COLOR
  outColor *= u_AlbedoColor * (u_AlbedoIdentity + 0.5);
  #endif
  outColor.rgb = lit(outColor.rgb, v_World, 0.01);
  #endif
}
`;
