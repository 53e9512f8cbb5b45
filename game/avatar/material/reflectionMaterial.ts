/*
 * Draws a light-mapped surface with a cube map blended into its colour. The vertex program passes
 * on the normal and the way to the camera, from which the fragment program finds the mirrored
 * direction and looks up the cube. Setting a cube goes together with the define that compiles this
 * part in, while factor and box are plain values that count only under that define. Light map,
 * foot shadow and whole alpha come from the shared scene programs and base classes.
 */
import { ShaderRegistry, type TextureCube, type Vector3 } from '../../../engine/3d';
import { SPOT_UNIFORMS, uniformsOf } from './customMaterial';
import { LIGHT_MAPPED_UNIFORMS, LightMappedMaterial, SCENE_ATTRIBUTES } from './sceneMaterial';
import { FOOT_SHADOW, sceneFragment, sceneVertex } from './sceneShader';
import { LIGHTS } from './shaderParts';

/**
 * This runs at the end of the shared program, where v_World is already set, so the view vector can
 * be taken from it. The fragment program normalizes both vectors again, because interpolation
 * changes their length.
 */
const VERTEX = sceneVertex({
  declare: `
out vec3 v_Normal;
out highp vec3 v_View;
uniform vec3 u_CameraPos;
`,
  finish: `
  v_Normal = mat3(u_WorldMat) * posedDirection(a_Normal);
  v_View = u_CameraPos - v_World;
`,
});

/**
 * The order matters: the light map dims only the floor's own colour, while shadows and lights
 * applied after the mix also dim the reflection. A factor of 0.3 gives 70% floor and 30%
 * reflection. The spot's edge of 0.1 means that a point 0.05 beyond its range still gets half its
 * light.
 */
const FRAGMENT = sceneFragment(
  `${LIGHTS}
in vec3 v_Normal;
in highp vec3 v_View;
uniform float u_LightMapFactor;
#ifdef REFLECT_CUBE
uniform samplerCube u_reflection_cube;
uniform float u_reflection_factor;
uniform highp vec3 u_reflection_box_center;
uniform highp vec3 u_reflection_box_size;
/** The cube map as seen from its centre, where the mirrored look meets the walls of the room. */
vec3 reflection() {
  highp vec3 d = normalize(reflect(-normalize(v_View), normalize(v_Normal)));
  highp vec3 center = u_reflection_box_center;
  highp vec3 halfSize = u_reflection_box_size * 0.5;
  highp vec3 wall = mix(center * 0.5 - halfSize, center * 0.5 + halfSize, step(0.0, d));
  highp vec3 reach = (wall - v_World) / d;
  // A look that runs along an axis never meets the walls beside it.
  if (d.x == 0.0) reach.x = 1e6;
  if (d.y == 0.0) reach.y = 1e6;
  if (d.z == 0.0) reach.z = 1e6;
  highp vec3 look = v_World - center + d * min(min(reach.x, reach.y), reach.z);
  return texture(u_reflection_cube, vec3(-look.x, look.yz)).rgb;
}
#endif
`,
  `
  vec4 c = albedo();
  #ifdef LIGHTMAP
  c.rgb *= lightMapColor() * u_LightMapFactor;
  #endif
  #ifdef REFLECT_CUBE
  c.rgb = mix(c.rgb, reflection(), u_reflection_factor);
  #endif
  c.rgb *= realtimeShadow();
  ${FOOT_SHADOW}
  outColor = vec4(lit(c.rgb, v_World, 0.1), wholeAlpha(c.a));
`,
);

/** A polished floor that mirrors its surroundings. */
export class ReflectionMaterial extends LightMappedMaterial {
  // Names of values and defines in the shader.
  static readonly REFLECTION_CUBE = 'u_reflection_cube';
  static readonly REFLECTION_FACTOR = 'u_reflection_factor';
  static readonly REFLECTION_BOX_CENTER = 'u_reflection_box_center';
  static readonly REFLECTION_BOX_SIZE = 'u_reflection_box_size';
  /**
   * Guards the cube, factor and box uniforms as well as the lookup, so without it the floor shows
   * just its lit texture.
   */
  static readonly SHADERDEFINE_REFLECT_CUBE = 'REFLECT_CUBE';

  protected readonly className = 'ReflectionMaterial';

  constructor() {
    super('ReflectionShader');
  }

  static initShader(): void {
    // The key must equal the name given to super in the constructor.
    ShaderRegistry.register('ReflectionShader', {
      attributes: SCENE_ATTRIBUTES,
      uniforms: {
        ...LIGHT_MAPPED_UNIFORMS,
        ...SPOT_UNIFORMS,
        ...uniformsOf('material', 'u_reflection_cube u_reflection_factor'),
        ...uniformsOf('material', 'u_reflection_box_center u_reflection_box_size'),
      },
      vertex: VERTEX,
      fragment: FRAGMENT,
    });
  }

  get reflectionCube(): TextureCube | null {
    // A cube that was never set reads as null, so callers have one empty case to check.
    return this.getValue(ReflectionMaterial.REFLECTION_CUBE) ?? null;
  }
  set reflectionCube(cube: TextureCube | null) {
    this.setSwitched(ReflectionMaterial.REFLECTION_CUBE, ReflectionMaterial.SHADERDEFINE_REFLECT_CUBE, cube);
  }
  /** Share of the reflection in the floor's colour. */
  get reflectionFactor(): number | undefined {
    return this.getValue(ReflectionMaterial.REFLECTION_FACTOR);
  }
  set reflectionFactor(factor: number | undefined) {
    // The constructor sets no factor, so it has to be given along with a cube; the shader reads it
    // as soon as the define is on.
    this.setValue(ReflectionMaterial.REFLECTION_FACTOR, factor);
  }
  get reflectionBoxCenter(): Vector3 | undefined {
    return this.getValue(ReflectionMaterial.REFLECTION_BOX_CENTER);
  }
  set reflectionBoxCenter(center: Vector3 | undefined) {
    // In world space, as the shader subtracts it from v_World.
    this.setValue(ReflectionMaterial.REFLECTION_BOX_CENTER, center);
  }
  get reflectionBoxSize(): Vector3 | undefined {
    return this.getValue(ReflectionMaterial.REFLECTION_BOX_SIZE);
  }
  set reflectionBoxSize(size: Vector3 | undefined) {
    // Full edge lengths, which the shader halves: 6 along x becomes 3.
    this.setValue(ReflectionMaterial.REFLECTION_BOX_SIZE, size);
  }
}
