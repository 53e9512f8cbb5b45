/*
 * Builds the shader material that `loadFigure` puts on each mesh, picked by the name of the
 * material it replaces. The vertex shader moves points and normals by morph targets and bones into
 * camera space, and the fragment shader adds shadow, highlight and rim to the vertex colour. All
 * materials hold the same `light` object, so changing it in place before a render relights every
 * figure.
 */
import { DoubleSide, FrontSide, ShaderMaterial, type Vector3 } from 'three';

/** Looks like the game's toon material: one soft shadow edge, a light rim, a highlight on smooth things. */
const SURFACES: Record<string, { tint: number; rim: number; gloss: number; edge: number }> = {
  skin: { tint: 0.5, rim: 0.1, gloss: 0, edge: 0.45 },
  face: { tint: 0.5, rim: 0, gloss: 0, edge: 0.45 },
  hair: { tint: 0.5, rim: 0.14, gloss: 0.05, edge: 0.45 },
  cloth: { tint: 0.6, rim: 0.12, gloss: 0.05, edge: 0.45 },
  shiny: { tint: 0.6, rim: 0.16, gloss: 0.35, edge: 0.4 },
  glass: { tint: 0.4, rim: 0.2, gloss: 0.35, edge: 0.35 },
};

const VERTEX = `
#include <common>
#include <morphtarget_pars_vertex>
#include <skinning_pars_vertex>
attribute vec4 tone;
centroid varying vec4 vTone; centroid varying vec3 vNormal; centroid varying vec3 vView;
void main() {
  vTone = tone;
  #include <beginnormal_vertex>
  #include <morphinstance_vertex>
  #include <skinbase_vertex>
  #include <skinnormal_vertex>
  #include <defaultnormal_vertex>
  #include <begin_vertex>
  #include <morphtarget_vertex>
  #include <skinning_vertex>
  #include <project_vertex>
  vNormal = normalize(transformedNormal);
  vView = -mvPosition.xyz;
}`;

/**
 * With `edge` 0.45, a normal whose dot product with `light` is below 0.40 is in full shadow and
 * above 0.50 fully lit, which needs `light` at unit length. A `tint` of 0.5 then multiplies
 * shadowed colour by (0.835, 0.825, 1). Highlights vanish in shadow, while the rim keeps 0.3 of
 * its strength.
 */
const FRAGMENT = `
centroid varying vec4 vTone; centroid varying vec3 vNormal; centroid varying vec3 vView;
uniform vec3 light; uniform float tint, rim, gloss, edge; uniform bool turnBacks;
void main() {
  vec3 n = normalize(vNormal), v = normalize(vView), c = vTone.rgb;
  if (turnBacks && !gl_FrontFacing) n = -n;
  float lit = smoothstep(edge - 0.05, edge + 0.05, dot(n, light));
  vec3 color = c * mix(vec3(1.0), mix(vec3(0.67, 0.65, 1.0), vec3(1.0), lit), tint);
  color += gloss * smoothstep(0.93, 0.985, dot(n, normalize(light + v))) * lit * (0.35 + 0.65 * c);
  color += rim * smoothstep(0.62, 0.85, 1.0 - max(dot(n, v), 0.0)) * (0.3 + 0.7 * lit) * (0.4 + 0.6 * c);
  gl_FragColor = vec4(color, vTone.a);
}`;

/** `light` is shared by all materials, in the space of the camera. */
export function toon(surface: string, light: Vector3): ShaderMaterial {
  // A name without an entry is drawn as cloth.
  const { tint, rim, gloss, edge } = SURFACES[surface] ?? SURFACES.cloth;
  // Blended surfaces write no depth, so they never hide what is drawn after them.
  const clear = surface === 'face' || surface === 'glass';
  return new ShaderMaterial({
    vertexShader: VERTEX,
    fragmentShader: FRAGMENT,
    uniforms: {
      light: { value: light },
      tint: { value: tint },
      rim: { value: rim },
      gloss: { value: gloss },
      edge: { value: edge },
      turnBacks: { value: surface !== 'face' && surface !== 'skin' },
    },
    side: surface === 'skin' ? FrontSide : DoubleSide,
    transparent: clear,
    depthWrite: !clear,
  });
}
