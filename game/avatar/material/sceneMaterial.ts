import type { Ball, Node3D, Vector3 } from '../../../engine/3d';
import { ATTRIBUTES, COMMON_UNIFORMS, CustomMaterial, uniformsOf } from './customMaterial';

export const SCENE_ATTRIBUTES = { ...ATTRIBUTES, a_Texcoord1: 'uv1' } as const;

export const SCENE_UNIFORMS = {
  ...COMMON_UNIFORMS,
  ...uniformsOf('node', 'u_LightmapScaleOffset u_LightMap'),
  ...uniformsOf('material', 'u_ShadowMap u_LightvpMatrix u_TilingOffset'),
  ...uniformsOf('material', 'u_FakeShadowInnerRadius u_FakeShadowOuterRadius'),
  ...uniformsOf('spot', 'u_FakeShadowPoint1 u_FakeShadowPoint2 u_FakeShadowFactor'),
};

type Point = Vector3 | null;

/** Materials of scenery: lit by a light map, with a soft shadow that follows the heroine's feet. */
export abstract class SceneMaterial extends CustomMaterial {
  // Names of values and defines in the shader.
  static readonly FAKE_SHADOW_INNER_RADIUS = 'u_FakeShadowInnerRadius';
  static readonly FAKE_SHADOW_OUTER_RADIUS = 'u_FakeShadowOuterRadius';
  static readonly FAKE_SHADOW_POINT1 = 'u_FakeShadowPoint1';
  static readonly FAKE_SHADOW_POINT2 = 'u_FakeShadowPoint2';
  static readonly FAKE_SHADOW_FACTOR = 'u_FakeShadowFactor';
  static readonly LIGHT_MAP_FACTOR = 'u_LightMapFactor';
  static readonly SHADERDEFINE_FAKE_SHADOW = 'FAKE_SHADOW';

  /** The nodes that the shadow follows. */
  __point1__: Node3D | null = null;
  __point2__: Node3D | null = null;

  constructor(shaderName: string) {
    super(shaderName);
    this.fakeShadowFactor = 0.5;
    this.alpha = 1;
  }

  get fakeShadowInnerRadius(): number | undefined {
    return this.getValue(SceneMaterial.FAKE_SHADOW_INNER_RADIUS);
  }
  set fakeShadowInnerRadius(radius: number | undefined) {
    this.setShadowValue(SceneMaterial.FAKE_SHADOW_INNER_RADIUS, radius);
  }
  get fakeShadowOuterRadius(): number | undefined {
    return this.getValue(SceneMaterial.FAKE_SHADOW_OUTER_RADIUS);
  }
  set fakeShadowOuterRadius(radius: number | undefined) {
    this.setShadowValue(SceneMaterial.FAKE_SHADOW_OUTER_RADIUS, radius);
  }
  get fakeShadowPoint1(): Point {
    return this.shadowPoint(SceneMaterial.FAKE_SHADOW_POINT1);
  }
  set fakeShadowPoint1(point: Point) {
    this.setShadowValue(SceneMaterial.FAKE_SHADOW_POINT1, point);
  }
  get fakeShadowPoint2(): Point {
    return this.shadowPoint(SceneMaterial.FAKE_SHADOW_POINT2);
  }
  set fakeShadowPoint2(point: Point) {
    this.setShadowValue(SceneMaterial.FAKE_SHADOW_POINT2, point);
  }
  /** How dark a full shadow is. */
  get fakeShadowFactor(): number {
    return this.getValue(SceneMaterial.FAKE_SHADOW_FACTOR);
  }
  set fakeShadowFactor(factor: number) {
    this.setValue(SceneMaterial.FAKE_SHADOW_FACTOR, factor);
  }

  private shadowPoint(name: string): Point {
    const value = this.getValue(name);
    return (typeof value === 'function' ? value() : value) ?? null;
  }

  private setShadowValue(name: string, value: unknown): void {
    this.setValue(name, value);
    this.__refresh_fake_shadow_define_();
  }

  /** There is a shadow only with both radii and both points. */
  private __refresh_fake_shadow_define_(): void {
    const isComplete =
      this.getValue(SceneMaterial.FAKE_SHADOW_INNER_RADIUS) &&
      this.getValue(SceneMaterial.FAKE_SHADOW_OUTER_RADIUS) &&
      this.getValue(SceneMaterial.FAKE_SHADOW_POINT1) &&
      this.getValue(SceneMaterial.FAKE_SHADOW_POINT2);
    this.setDefine(SceneMaterial.SHADERDEFINE_FAKE_SHADOW, Boolean(isComplete));
  }

  /**
   * Lets the shadow follow two nodes, or none. They are asked where they stand whenever the material is drawn, so
   * nothing runs for scenery that nobody sees. A destroyed first node leaves the shadow where it was.
   */
  setFakeShadowPoint(p1: Node3D | null | undefined, p2: Node3D | null | undefined): void {
    this.__point1__ = p1 ?? null;
    this.__point2__ = p2 ?? null;
    const follow = (node: Node3D) => {
      const last = node.transform.position;
      return () => (p1!.destroyed ? last : node.transform.getPosition(last));
    };
    this.setShadowValue(SceneMaterial.FAKE_SHADOW_POINT1, p1 && p2 ? follow(p1) : null);
    this.setShadowValue(SceneMaterial.FAKE_SHADOW_POINT2, p1 && p2 ? follow(p2) : null);
  }

  /** Named in errors; builds shorten the real name. */
  protected abstract readonly className: string;

  /** Modes 1 to 5, written and not read. */
  set renderMode(value: number) {
    if (!this.applyRenderMode(value, 5)) throw new Error(`${this.className} : renderMode value error.`);
  }
}

/** Scenery whose light map can be made weaker. */
export abstract class LightMappedMaterial extends SceneMaterial {
  constructor(shaderName: string) {
    super(shaderName);
    this.lightMapFactor = 1;
  }

  get lightMapFactor(): number {
    return this.getValue(SceneMaterial.LIGHT_MAP_FACTOR);
  }
  set lightMapFactor(factor: number) {
    this.setValue(SceneMaterial.LIGHT_MAP_FACTOR, factor);
  }

  /** Only the shadow moves on scenery. */
  override get spot(): Ball | null {
    const [right, left] = [this.fakeShadowPoint1, this.fakeShadowPoint2];
    if (!right || !left || !this.hasDefine(SceneMaterial.SHADERDEFINE_FAKE_SHADOW)) return null;
    return { center: right.clone().lerp(left, 0.5), radius: this.fakeShadowOuterRadius! };
  }
}

export const LIGHT_MAPPED_UNIFORMS = { ...SCENE_UNIFORMS, ...uniformsOf('material', 'u_LightMapFactor') };
