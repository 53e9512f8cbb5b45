import { SHARED_UNIFORMS, type Uniform } from './uniforms';

/**
 * Who fills a uniform: the material itself, or the engine for each drawn node, skinned draw, camera or scene. "spot" is
 * the material too, for what moves within its `spot` and reads as 0 where the surface is painted without that.
 */
export type UniformLevel = 'material' | 'spot' | 'node' | 'skin' | 'camera' | 'scene';

/** Channels of a mesh, by the names that model files' shapes carry. */
export type MeshChannel = 'position' | 'normal' | 'uv' | 'uv1' | 'color' | 'skinIndex' | 'skinWeight';

export interface ShaderSource {
  /** Name in the vertex program -> channel of the mesh. */
  attributes: Record<string, MeshChannel>;
  /** A member of a struct is written "u_SunLight.color". */
  uniforms: Record<string, UniformLevel>;
  /** GLSL ES 3.00; the fragment program writes `outColor`. */
  vertex: string;
  fragment: string;
}

/** One compiled form of a shader, as the precompile list names it. */
export interface ShaderVariant {
  shaderName: string;
  defineNames: string[];
  passIndex: number;
  subShaderIndex: number;
}

/** All shaders by name. Each has one sub-shader with one pass. */
class Registry {
  private readonly shaders = new Map<string, ShaderSource>();
  /** Shaders that a library builds by itself, and what compiles a variant of each. */
  private readonly foreign = new Map<string, (defineNames: string[]) => void>();
  /** While true, every variant that is compiled is noted in `recorded`. */
  debugMode = false;
  readonly recorded: ShaderVariant[] = [];
  /** Set by the layer that draws; without a page variants can't be compiled. */
  compiler: ((variant: ShaderVariant) => void) | null = null;

  register(name: string, source: ShaderSource): void {
    this.shaders.set(name, source);
  }

  registerForeign(name: string, compile: (defineNames: string[]) => void): void {
    this.foreign.set(name, compile);
  }

  get(name: string): ShaderSource | null {
    return this.shaders.get(name) ?? null;
  }

  /** Compiles a variant now, so that its first draw doesn't wait. False when there is no such shader. */
  compile(variant: ShaderVariant): boolean {
    const { shaderName, defineNames, passIndex, subShaderIndex } = variant;
    const compileForeign = this.foreign.get(shaderName);
    if (!(compileForeign || this.shaders.has(shaderName)) || passIndex !== 0 || subShaderIndex !== 0) {
      console.warn(`shader "${shaderName}" has no such variant to compile`);
      return false;
    }
    this.note(shaderName, defineNames);
    if (compileForeign) compileForeign(defineNames);
    else this.compiler?.(variant);
    return true;
  }

  /** Notes a variant that is compiled or drawn for the first time. */
  note(shaderName: string, defineNames: string[]): void {
    if (!this.debugMode) return;
    const key = defineNames.join();
    if (this.recorded.some((other) => other.shaderName === shaderName && other.defineNames.join() === key))
      return;
    this.recorded.push({ shaderName, defineNames, passIndex: 0, subShaderIndex: 0 });
  }

  /**
   * The uniforms of a shader as the drawing library wants them. Struct members become one object; `own` gives
   * the material's values, the others are shared by all materials and filled just before a draw.
   */
  bindUniforms(
    source: ShaderSource,
    own: (name: string, isSpot: boolean) => Uniform,
  ): Record<string, Uniform> {
    const bound: Record<string, Uniform> = {};
    for (const [name, level] of Object.entries(source.uniforms)) {
      const [struct, member] = name.split('.');
      if (level === 'material' || level === 'spot') bound[name] = own(name, level === 'spot');
      else if (member) bound[struct] = SHARED_UNIFORMS.get(struct);
      else bound[name] = SHARED_UNIFORMS.get(name);
    }
    return bound;
  }
}

export const ShaderRegistry = new Registry();
