/** Lets a fragment program write the depth that real-time shadows compare. */
export const CAST_SHADOW_VERTEX = `
#ifdef CASTSHADOW
out highp vec4 v_Clip;
#endif
`;
export const CAST_SHADOW_FRAGMENT = `
#ifdef CASTSHADOW
in highp vec4 v_Clip;
vec4 shadowDepth() {
  return vec4(0.0, 0.0, 0.5 * v_Clip.z / v_Clip.w + 0.5, 1.0);
}
#endif
`;

/** `lit(color, world, edge)`: sunlight, and a disc of light on the ground with an edge of that width. */
export const LIGHTS = `
struct DirectionLight { vec3 direction; vec3 color; };
uniform DirectionLight u_SunLight;
#ifdef SPOTLIGHT
struct SpotLight { vec3 color; vec3 direction; float range; float spot; highp vec3 position; };
uniform SpotLight u_SpotLight;
#endif
vec3 lit(vec3 color, highp vec3 world, float edge) {
  #ifdef SPOTLIGHT
  highp float d = distance(world.xz, u_SpotLight.position.xz);
  float k = clamp(1.0 - (d - u_SpotLight.range) / edge, 0.0, 1.0);
  return color * (u_SpotLight.color * k + u_SunLight.color);
  #else
  return color * u_SunLight.color;
  #endif
}
`;

export const WHOLE_ALPHA = `
#ifdef WHOLE_ALPHA
uniform float u_alpha;
#endif
float wholeAlpha(float alpha) {
  #ifdef WHOLE_ALPHA
  return alpha * u_alpha;
  #else
  return alpha;
  #endif
}
`;
