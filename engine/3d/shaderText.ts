/** Most bones that one mesh may use. A phone offers 256 vertex registers, a bone takes 4. */
export const BONE_LIMIT = 48;

/**
 * Start of every vertex program: the mesh's channels, then `posed()`, the vertex with face shapes and bones applied,
 * then `posedDirection(v)` for normals, and `passSurface(uv)`, which hands on what `albedo()` reads.
 */
export const SURFACE_VERTEX = `
in vec3 a_Position;
in vec3 a_Normal;
in vec2 a_Texcoord0;
#ifdef UV1
in vec2 a_Texcoord1;
#endif
#ifdef COLOR
in vec4 a_Color;
// centroid: beyond the edge of a narrow triangle a colour would run on to black or white specks
centroid out vec4 v_Color;
#endif
out highp vec2 v_Uv;
uniform mat4 u_MvpMatrix;
#ifdef MORPH_COUNT
uniform float morphTargetInfluences[MORPH_COUNT];
uniform highp sampler2DArray morphTargetsTexture;
uniform ivec2 morphTargetsTextureSize;
#endif
#ifdef BONE
in vec4 a_BoneIndices;
in vec4 a_BoneWeights;
uniform mat4 u_Bones[BONE_LIMIT];
mat4 skin;
#endif
vec4 posed() {
  vec3 p = a_Position;
  #ifdef MORPH_COUNT
  for (int i = 0; i < MORPH_COUNT; i++) {
    int texel = gl_VertexID * MORPH_STRIDE;
    int row = texel / morphTargetsTextureSize.x;
    p += texelFetch(morphTargetsTexture, ivec3(texel - row * morphTargetsTextureSize.x, row, i), 0).xyz
      * morphTargetInfluences[i];
  }
  #endif
  #ifdef BONE
  skin = u_Bones[int(a_BoneIndices.x)] * a_BoneWeights.x + u_Bones[int(a_BoneIndices.y)] * a_BoneWeights.y
    + u_Bones[int(a_BoneIndices.z)] * a_BoneWeights.z + u_Bones[int(a_BoneIndices.w)] * a_BoneWeights.w;
  return skin * vec4(p, 1.0);
  #else
  return vec4(p, 1.0);
  #endif
}
vec3 posedDirection(vec3 v) {
  #ifdef BONE
  return mat3(skin) * v;
  #else
  return v;
  #endif
}
void passSurface(vec2 uv) {
  v_Uv = uv;
  #ifdef COLOR
  v_Color = a_Color;
  #endif
}
`;

/** Start of every fragment program: `albedo()` is the texture, if there is one, times the vertex colour. */
export const SURFACE_FRAGMENT = `
in highp vec2 v_Uv;
#ifdef COLOR
centroid in vec4 v_Color;
#endif
uniform sampler2D u_AlbedoTexture;
vec4 albedo() {
  vec4 color = vec4(1.0);
  #ifdef ALBEDOTEXTURE
  color = texture(u_AlbedoTexture, v_Uv);
  #endif
  #ifdef COLOR
  color *= v_Color;
  #endif
  return color;
}
`;

/**
 * `tiledUv()`: the texture coordinates with the material's tiling. Tiling and offset count from the bottom of a
 * texture, the coordinates of model files from its top.
 */
export const TILING = `
vec2 tiled(vec4 t) {
  return vec2(a_Texcoord0.x * t.x + t.z, (a_Texcoord0.y - 1.0) * t.y - t.w + 1.0);
}
#ifdef TILINGOFFSET
uniform vec4 u_TilingOffset;
#endif
vec2 tiledUv() {
  #ifdef TILINGOFFSET
  return tiled(u_TilingOffset);
  #else
  return a_Texcoord0;
  #endif
}
`;

/** For shaders with a light map: `passLightMapUv()` of the vertex, `lightMapColor()` of the fragment. */
export const LIGHT_MAP_VERTEX = `
#ifdef LIGHTMAP
out highp vec2 v_LightMapUv;
#ifdef SCALEOFFSETLIGHTINGMAPUV
uniform vec4 u_LightmapScaleOffset;
#endif
#endif
void passLightMapUv() {
  #ifdef LIGHTMAP
  #ifdef UV1
  vec2 uv = a_Texcoord1;
  #else
  vec2 uv = a_Texcoord0;
  #endif
  #ifdef SCALEOFFSETLIGHTINGMAPUV
  vec4 s = u_LightmapScaleOffset;
  uv = vec2(uv.x * s.x + s.z, 1.0 - ((1.0 - uv.y) * s.y + s.w));
  #endif
  v_LightMapUv = uv;
  #endif
}
`;
export const LIGHT_MAP_FRAGMENT = `
#ifdef LIGHTMAP
in highp vec2 v_LightMapUv;
uniform sampler2D u_LightMap;
vec3 lightMapColor() {
  vec4 texel = texture(u_LightMap, v_LightMapUv);
  return texel.rgb * texel.a * 5.0;
}
#endif
`;

export const STANDARD_VERTEX = `
${SURFACE_VERTEX}${TILING}${LIGHT_MAP_VERTEX}
void main() {
  gl_Position = u_MvpMatrix * posed();
  passSurface(tiledUv());
  passLightMapUv();
}
`;

export const STANDARD_FRAGMENT = `
uniform vec4 u_AlbedoColor;
uniform float u_AlbedoIntensity;
${SURFACE_FRAGMENT}${LIGHT_MAP_FRAGMENT}
void main() {
  vec4 color = albedo() * u_AlbedoColor;
  color.rgb *= u_AlbedoIntensity;
  #ifdef ALPHATEST
  if (color.a <= 0.1) discard;
  #endif
  #ifdef LIGHTMAP
  // Light maps are baked for up to this much light, whatever a game material makes of their alpha.
  color.rgb *= texture(u_LightMap, v_LightMapUv).rgb * 1.5;
  #endif
  outColor = color;
}
`;
