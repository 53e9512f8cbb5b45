/*
 * Gives the game's materials their common values, shader names and render modes. Setters write
 * into the value store of the engine's material, and those for optional values also switch a
 * define, so that the shader has the code only while there is something to read. Subclasses name
 * their shader in the constructor, may override the albedo accessors, and pass their highest mode
 * to `applyRenderMode`. The uniform lists are spread into the subclasses' shader registrations.
 */
import {
  type AnyTexture,
  BlendFactor,
  BlendMode,
  CullMode,
  DepthTest,
  isTiled,
  Material,
  type Matrix4,
  RenderQueue,
  type UniformLevel,
  Vector4,
} from '../../../engine/3d';

/**
 * A flag that is left out counts as false.
 */
interface RenderMode {
  queue: number;
  alphaTest?: true;
  blended?: true;
  bothSides?: true;
}

/**
 * One table for all materials; whether a class accepts mode 6 depends on the count that it passes
 * to `applyRenderMode`.
 */
const MODES: Record<number, RenderMode> = {
  1: { queue: RenderQueue.opaque },
  2: { queue: RenderQueue.alphaTest, alphaTest: true },
  3: { queue: RenderQueue.alphaTest, alphaTest: true, bothSides: true },
  4: { queue: RenderQueue.transparent, blended: true },
  5: { queue: RenderQueue.transparent, blended: true, bothSides: true },
  6: { queue: RenderQueue.opaque, bothSides: true },
};

/**
 * Expects low <= high; otherwise the result is `high`. NaN passes through as NaN.
 */
export const clamp = (value: number, low: number, high: number): number =>
  Math.min(Math.max(value, low), high);

/** Attributes that the game's shaders read; those of scenery read the second texture coordinates too. */
export const ATTRIBUTES = {
  a_Position: 'position',
  a_Normal: 'normal',
  a_Texcoord0: 'uv',
  a_Color: 'color',
  a_BoneWeights: 'skinWeight',
  a_BoneIndices: 'skinIndex',
} as const;

/** Lists uniforms that are all filled by the same hand. */
export function uniformsOf(level: UniformLevel, names: string): Record<string, UniformLevel> {
  // Splits at every single space, so a doubled one would add an empty name.
  return Object.fromEntries(names.split(' ').map((name) => [name, level]));
}

/**
 * The level tells what a uniform's value belongs to. Members of a struct are listed one by one
 * with their dotted names.
 */
export const COMMON_UNIFORMS = {
  ...uniformsOf('material', 'u_AlbedoTexture u_AlbedoIdentity u_AlbedoColor u_alpha'),
  ...uniformsOf('node', 'u_MvpMatrix u_WorldMat'),
  ...uniformsOf('camera', 'u_CameraPos'),
  ...uniformsOf('scene', 'u_SunLight.direction u_SunLight.color'),
  ...uniformsOf('skin', 'u_Bones'),
};

export const SPOT_UNIFORMS = uniformsOf(
  'scene',
  'u_SpotLight.color u_SpotLight.direction u_SpotLight.range u_SpotLight.spot u_SpotLight.position',
);

/** What the game's own materials have in common. */
export abstract class CustomMaterial extends Material {
  static readonly RENDERMODE_OPAQUE = 1;
  static readonly RENDERMODE_CUTOUT = 2;
  static readonly RENDERMODE_CUTOUT_CULL_NONE = 3;
  static readonly RENDERMODE_TRANSPARENT = 4;
  static readonly RENDERMODE_TRANSPARENT_CULL_NONE = 5;

  // Names of values and defines in the shader.
  static readonly ALBEDOTEXTURE = 'u_AlbedoTexture';
  static readonly ALBEDOCOLOR = 'u_AlbedoColor';
  static readonly ALBEDOIDENTITY = 'u_AlbedoIdentity';
  static readonly TILINGOFFSET = 'u_TilingOffset';
  static readonly WHOLE_ALPHA = 'u_alpha';
  static readonly SHADOW_MAP = 'u_ShadowMap';
  static readonly LIGHT_VP = 'u_LightvpMatrix';
  static readonly SHADERDEFINE_ALBEDOTEXTURE = 'ALBEDOTEXTURE';
  static readonly SHADERDEFINE_TILINGOFFSET = 'TILINGOFFSET';
  static readonly SHADERDEFINE_REALTIME_SHADOW = 'REALTIME_SHADOW';
  static readonly SHADERDEFINE_WHOLE_ALPHA = 'WHOLE_ALPHA';

  // Names of the values that set render states.
  static readonly CULL = 's_Cull';
  static readonly BLEND = 's_Blend';
  static readonly BLEND_SRC = 's_BlendSrc';
  static readonly BLEND_DST = 's_BlendDst';
  static readonly DEPTH_TEST = 's_DepthTest';
  static readonly DEPTH_WRITE = 's_DepthWrite';

  constructor(shaderName: string) {
    super(shaderName);
    // Written past the setters, which subclasses override: LightMapMaterial's would switch its
    // tint on for this white, though nobody has chosen a colour.
    this.setValue(CustomMaterial.ALBEDOIDENTITY, 0.5);
    this.setValue(CustomMaterial.ALBEDOCOLOR, new Vector4(1, 1, 1, 1));
  }

  /** Stores a value; its define is on while there is one (0 is one). */
  protected setSwitched(name: string, define: string, value: unknown): void {
    // A value of null or undefined is stored too, so the getters turn a missing value into null
    // with `??`, which lets 0 through.
    this.setValue(name, value);
    this.setDefine(define, value !== null && value !== undefined);
  }

  get albedoTexture(): AnyTexture | null {
    return this.getValue(CustomMaterial.ALBEDOTEXTURE) ?? null;
  }
  set albedoTexture(texture: AnyTexture | null) {
    this.setSwitched(CustomMaterial.ALBEDOTEXTURE, CustomMaterial.SHADERDEFINE_ALBEDOTEXTURE, texture);
  }

  get albedoColor(): Vector4 {
    return this.getValue(CustomMaterial.ALBEDOCOLOR);
  }
  set albedoColor(color: Vector4) {
    this.setValue(CustomMaterial.ALBEDOCOLOR, color);
  }

  get albedoIdentity(): number {
    return this.getValue(CustomMaterial.ALBEDOIDENTITY);
  }
  /**
   * CartoonMaterial overrides this with a range up to 10.
   */
  set albedoIdentity(identity: number) {
    this.setValue(CustomMaterial.ALBEDOIDENTITY, clamp(identity, 0, 1));
  }

  get tilingOffset(): Vector4 | null {
    return this.getValue(CustomMaterial.TILINGOFFSET) ?? null;
  }
  set tilingOffset(value: Vector4 | null) {
    this.setValue(CustomMaterial.TILINGOFFSET, value);
    // Not `setSwitched`: a tiling that changes nothing, such as (1, 1, 0, 0), is stored but leaves
    // the define off, while (1, 1, 0, 0.5) turns it on.
    this.setDefine(CustomMaterial.SHADERDEFINE_TILINGOFFSET, isTiled(value));
  }

  /** Opacity of everything that the material draws. */
  get alpha(): number | null {
    return this.getValue(CustomMaterial.WHOLE_ALPHA) ?? null;
  }
  set alpha(alpha: number | null) {
    this.setSwitched(CustomMaterial.WHOLE_ALPHA, CustomMaterial.SHADERDEFINE_WHOLE_ALPHA, alpha);
  }

  get shadowMap(): AnyTexture | null {
    return this.getValue(CustomMaterial.SHADOW_MAP) ?? null;
  }
  /**
   * The map alone decides about REALTIME_SHADOW; null turns it off again.
   */
  set shadowMap(texture: AnyTexture | null) {
    this.setSwitched(CustomMaterial.SHADOW_MAP, CustomMaterial.SHADERDEFINE_REALTIME_SHADOW, texture);
  }

  /** View and projection of the camera that draws the shadow map. */
  get lightvp(): Matrix4 | null {
    return this.getValue(CustomMaterial.LIGHT_VP) ?? null;
  }
  /**
   * Switches no define, so a matrix without a shadow map turns nothing on.
   */
  set lightvp(matrix: Matrix4 | null) {
    this.setValue(CustomMaterial.LIGHT_VP, matrix);
  }

  /** Sets queue, alpha test, culling, blending and depth at once; false for a mode that there isn't. */
  protected applyRenderMode(value: number, count: number): boolean {
    // `count` is the highest mode that the caller allows. Numbers without an entry, such as 0 or
    // 2.5, fail as well.
    const mode = value <= count ? MODES[value] : undefined;
    // Leaves before the first write, so a refused mode changes no state.
    if (!mode) return false;
    this.renderQueue = mode.queue;
    this.alphaTest = mode.alphaTest ?? false;
    // A blended surface that wrote depth would hide what is drawn behind it later.
    this.depthWrite = !mode.blended;
    this.cull = mode.bothSides ? CullMode.off : CullMode.back;
    this.blend = mode.blended ? BlendMode.all : BlendMode.off;
    // With alpha 0.25 a pixel gets a quarter of the material's colour and three quarters of what
    // was there. Other modes leave the factors as they are, since blending is off.
    if (mode.blended) {
      this.blendSrc = BlendFactor.sourceAlpha;
      this.blendDst = BlendFactor.oneMinusSourceAlpha;
    }
    this.depthTest = DepthTest.less;
    return true;
  }
}
