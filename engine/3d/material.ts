import { type Vector3, Vector4 } from './math';
import { RenderQueue } from './renderState';
import type { AnyTexture } from './texture';
import type { Uniform } from './uniforms';

/** A ball in the world. */
export interface Ball {
  center: Vector3;
  radius: number;
}

/** While set, surfaces are painted without what moves on them. Only for the engine. */
export const spots = { hidden: false };

/**
 * What a surface looks like: a registered shader with its values, defines and render states.
 * Renderers share materials; a change shows on all of them.
 */
export class Material {
  name = '';
  destroyed = false;
  /** Place in the drawing order (RenderQueue), any number. */
  renderQueue: number = RenderQueue.opaque;
  /** By how many pixels of its own slope it counts as farther away, so that what lies close over it wins at its edges. */
  setBack = 0;
  private readonly values = new Map<string, Uniform>();
  private readonly defines = new Set<string>();
  private key = '';

  constructor(readonly shaderName: string) {}

  getValue<T>(name: string): T {
    return this.values.get(name)?.value as T;
  }

  /** A function is asked for the value at each draw. */
  setValue(name: string, value: unknown): void {
    this.slot(name).value = value;
  }

  /** The place where a value lives; the drawing layer reads it at each draw. */
  slot(name: string): Uniform {
    let slot = this.values.get(name);
    if (!slot) {
      slot = { value: undefined };
      this.values.set(name, slot);
    }
    return slot;
  }

  setDefine(name: string, on: boolean): void {
    if (on === this.defines.has(name)) return;
    if (on) this.defines.add(name);
    else this.defines.delete(name);
    this.key = [...this.defines].sort().join(' ');
  }

  hasDefine(name: string): boolean {
    return this.defines.has(name);
  }

  /** All defines in one text; equal for materials that can share a program. */
  get definesKey(): string {
    return this.key;
  }

  /** Discards fragments that are all but transparent (where the shader supports it). */
  get alphaTest(): boolean {
    return this.hasDefine('ALPHATEST');
  }
  set alphaTest(on: boolean) {
    this.setDefine('ALPHATEST', on);
  }

  // Render states (renderState.ts). Unset: back faces culled, no blending, depth tested and written.

  get cull(): number | undefined {
    return this.getValue('s_Cull');
  }
  set cull(mode: number | undefined) {
    this.setValue('s_Cull', mode);
  }
  get blend(): number | undefined {
    return this.getValue('s_Blend');
  }
  set blend(mode: number | undefined) {
    this.setValue('s_Blend', mode);
  }
  get blendSrc(): number | undefined {
    return this.getValue('s_BlendSrc');
  }
  set blendSrc(factor: number | undefined) {
    this.setValue('s_BlendSrc', factor);
  }
  get blendDst(): number | undefined {
    return this.getValue('s_BlendDst');
  }
  set blendDst(factor: number | undefined) {
    this.setValue('s_BlendDst', factor);
  }
  get depthTest(): number | undefined {
    return this.getValue('s_DepthTest');
  }
  set depthTest(test: number | undefined) {
    this.setValue('s_DepthTest', test);
  }
  get depthWrite(): boolean | undefined {
    return this.getValue('s_DepthWrite');
  }
  set depthWrite(on: boolean | undefined) {
    this.setValue('s_DepthWrite', on);
  }

  /** Whether its colour mixes with what lies behind. */
  get isBlended(): boolean {
    return (this.blend ?? 0) !== 0;
  }

  /** Where alone its look changes from frame to frame, as a shadow moves over a floor; null: it doesn't, or anywhere. */
  get spot(): Ball | null {
    return null;
  }

  destroy(): void {
    this.destroyed = true;
  }
}

/** The material of model files: an unlit texture and colour, times vertex colours and the light map. */
export class StandardMaterial extends Material {
  constructor() {
    super('Standard');
    this.setValue('u_AlbedoColor', new Vector4(1, 1, 1, 1));
    this.setValue('u_AlbedoIntensity', 1);
  }

  get albedoTexture(): AnyTexture | null {
    return this.getValue('u_AlbedoTexture') ?? null;
  }
  set albedoTexture(texture: AnyTexture | null) {
    this.setValue('u_AlbedoTexture', texture);
    this.setDefine('ALBEDOTEXTURE', texture != null);
  }

  get albedoColor(): Vector4 {
    return this.getValue('u_AlbedoColor');
  }
  set albedoColor(color: Vector4) {
    this.setValue('u_AlbedoColor', color);
  }

  get albedoIntensity(): number {
    return this.getValue('u_AlbedoIntensity');
  }
  set albedoIntensity(intensity: number) {
    this.setValue('u_AlbedoIntensity', intensity);
  }

  /** Tiling and offset of the texture: x, y and then z, w. */
  get tilingOffset(): Vector4 | null {
    return this.getValue('u_TilingOffset') ?? null;
  }
  set tilingOffset(value: Vector4 | null) {
    this.setValue('u_TilingOffset', value);
    this.setDefine('TILINGOFFSET', isTiled(value));
  }
}

/** Whether a tiling changes texture coordinates at all. */
export function isTiled(value: Vector4 | null | undefined): boolean {
  return value != null && !(value.x === 1 && value.y === 1 && value.z === 0 && value.w === 0);
}
