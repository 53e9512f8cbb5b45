import {
  AddEquation,
  AlwaysDepth,
  BackSide,
  CustomBlending,
  DoubleSide,
  DstAlphaFactor,
  DstColorFactor,
  EqualDepth,
  FrontSide,
  GLSL3,
  GreaterDepth,
  GreaterEqualDepth,
  LessDepth,
  LessEqualDepth,
  NeverDepth,
  NoBlending,
  NotEqualDepth,
  OneFactor,
  OneMinusDstAlphaFactor,
  OneMinusDstColorFactor,
  OneMinusSrcAlphaFactor,
  OneMinusSrcColorFactor,
  RawShaderMaterial,
  SrcAlphaFactor,
  SrcColorFactor,
  ZeroFactor,
} from 'three';
import { frame } from '../core';
import { type Material, spots } from './material';
import { Matrix4, Vector2, Vector3, Vector4 } from './math';
import { BlendFactor, CullMode, DepthTest, RenderQueue } from './renderState';
import { ShaderRegistry, type ShaderSource } from './shaderRegistry';
import { BONE_LIMIT, STANDARD_FRAGMENT, STANDARD_VERTEX } from './shaderText';
import { drawnValue } from './texture';
import type { Uniform } from './uniforms';

const FACTORS = [
  ZeroFactor,
  OneFactor,
  SrcColorFactor,
  OneMinusSrcColorFactor,
  DstColorFactor,
  OneMinusDstColorFactor,
  SrcAlphaFactor,
  OneMinusSrcAlphaFactor,
  DstAlphaFactor,
  OneMinusDstAlphaFactor,
];
const DEPTH_TESTS = [
  AlwaysDepth,
  NeverDepth,
  LessDepth,
  EqualDepth,
  LessEqualDepth,
  GreaterDepth,
  NotEqualDepth,
  GreaterEqualDepth,
  AlwaysDepth,
];
const SIDES = [DoubleSide, BackSide, FrontSide];

/** What unset values of a type read as, so that a half-filled material draws instead of failing. */
const EMPTY: Record<string, unknown> = {
  float: 0,
  int: 0,
  bool: false,
  vec2: new Vector2(),
  vec3: new Vector3(),
  vec4: new Vector4(),
  mat4: new Matrix4(),
};

function emptyValue(source: ShaderSource, name: string): unknown {
  const declared = new RegExp(`uniform\\s+(?:(?:high|medium|low)p\\s+)?(\\w+)\\s+${name}\\b`);
  const type = declared.exec(source.vertex)?.[1] ?? declared.exec(source.fragment)?.[1];
  return EMPTY[type ?? ''] ?? null;
}

/** An opaque surface hides what lies behind, the 2D nodes behind the scene too, whatever its texture's alpha. */
function wrapFragment(source: ShaderSource): string {
  return `precision highp sampler2DArray;
precision mediump float;
layout(location = 0) out vec4 outColor;
#define main shade
${source.fragment}
#undef main
void main() {
  shade();
  #ifdef OPAQUE
  outColor.a = 1.0;
  #endif
}
`;
}

const variantsOf = new WeakMap<Material, Map<string, RawShaderMaterial>>();

function buildVariant(material: Material, source: ShaderSource, defines: string[]): RawShaderMaterial {
  ShaderRegistry.note(material.shaderName, defines);
  const values: Record<string, unknown> = { BONE_LIMIT, ...source.attributes };
  for (const define of defines) {
    const [name, value = ''] = define.split('=');
    values[name] = value;
  }
  const own = (name: string, isSpot: boolean): Uniform => {
    const slot = material.slot(name);
    const empty = emptyValue(source, name);
    return {
      get value() {
        return isSpot && spots.hidden ? empty : (drawnValue(slot.value) ?? empty);
      },
    };
  };
  return new RawShaderMaterial({
    name: material.shaderName,
    glslVersion: GLSL3,
    vertexShader: `precision highp float;\nprecision highp int;\n${source.vertex}`,
    fragmentShader: wrapFragment(source),
    defines: values,
    uniforms: ShaderRegistry.bindUniforms(source, own),
    forceSinglePass: true,
  });
}

const unknownShaders = new Set<string>();

function sourceOf({ shaderName, name }: Material): ShaderSource | null {
  const source = ShaderRegistry.get(shaderName);
  if (!source && !unknownShaders.has(shaderName)) {
    unknownShaders.add(shaderName);
    console.warn(`material "${name}" asks for the shader "${shaderName}", which nobody registered`);
  }
  return source;
}

/** The drawing library's material for one engine material on one kind of mesh; null for an unknown shader. */
export function variantOf(material: Material, engineDefines: string): RawShaderMaterial | null {
  let variants = variantsOf.get(material);
  if (!variants) {
    variants = new Map();
    variantsOf.set(material, variants);
  }
  const key = `${material.definesKey} ${engineDefines}${material.isBlended ? '' : ' OPAQUE'}`;
  let variant = variants.get(key);
  if (!variant) {
    const source = sourceOf(material);
    if (!source) return null;
    variant = buildVariant(material, source, [...new Set(key.split(' ').filter(Boolean))].sort());
    variants.set(key, variant);
  }
  applyStates(material, variant);
  return variant;
}

/** The drawing library keeps whatever it has drawn until told to let go: when each variant was drawn last. */
const drawnAt = new Map<RawShaderMaterial, number>();
const UNUSED_MS = 5000;
const LONG_UNUSED_MS = 60_000;

export const noteDrawn = (variant: RawShaderMaterial): void => void drawnAt.set(variant, frame.time);

/** Lets go of what was not drawn for a while. What shows again is set up anew; programs compiled beforehand stay. */
export function releaseUnused(unusedMs = UNUSED_MS): void {
  for (const [variant, time] of drawnAt) {
    if (frame.time - time < unusedMs) continue;
    drawnAt.delete(variant);
    variant.dispose();
  }
}

// A scene does so when it ends. But in one she can try on a hundred dresses, and each has variants of its own.
frame.loop(LONG_UNUSED_MS, drawnAt, releaseUnused, LONG_UNUSED_MS);

function applyStates(material: Material, variant: RawShaderMaterial): void {
  variant.side = SIDES[material.cull ?? CullMode.back];
  variant.depthWrite = material.depthWrite ?? true;
  variant.polygonOffsetFactor = material.setBack;
  const test = material.depthTest ?? DepthTest.less;
  variant.depthTest = test !== DepthTest.off;
  variant.depthFunc = DEPTH_TESTS[test];
  // The drawing library sorts what is marked transparent far before near, after everything else.
  variant.transparent = material.renderQueue >= RenderQueue.transparent;
  if (!material.isBlended) {
    variant.blending = NoBlending;
    return;
  }
  const to = material.blendDst ?? BlendFactor.oneMinusSourceAlpha;
  variant.blending = CustomBlending;
  variant.blendEquation = AddEquation;
  variant.blendSrc = FACTORS[material.blendSrc ?? BlendFactor.sourceAlpha];
  variant.blendDst = FACTORS[to];
  // The picture is laid over 2D nodes later: glass covers them by its alpha, light that is added covers nothing.
  const covers = to === BlendFactor.oneMinusSourceAlpha;
  variant.blendSrcAlpha = covers ? OneFactor : ZeroFactor;
  variant.blendDstAlpha = covers ? OneMinusSrcAlphaFactor : OneFactor;
}

/** Registers the shader of model files' own materials. */
export function registerStandardShader(): void {
  if (ShaderRegistry.get('Standard')) return;
  ShaderRegistry.register('Standard', {
    attributes: {
      a_Position: 'position',
      a_Normal: 'normal',
      a_Texcoord0: 'uv',
      a_Texcoord1: 'uv1',
      a_Color: 'color',
      a_BoneIndices: 'skinIndex',
      a_BoneWeights: 'skinWeight',
    },
    uniforms: {
      u_AlbedoTexture: 'material',
      u_AlbedoColor: 'material',
      u_AlbedoIntensity: 'material',
      u_TilingOffset: 'material',
      u_MvpMatrix: 'node',
      u_LightMap: 'node',
      u_LightmapScaleOffset: 'node',
      u_Bones: 'skin',
    },
    vertex: STANDARD_VERTEX,
    fragment: STANDARD_FRAGMENT,
  });
}
