import type { Node3D, Vector3 } from '../../../engine/3d';
import { ATTRIBUTES, COMMON_UNIFORMS, CustomMaterial, uniformsOf } from './customMaterial';

export const SCENE_ATTRIBUTES = { ...ATTRIBUTES, a_Texcoord1: 'uv1' } as const;

export const SCENE_UNIFORMS = {
  ...COMMON_UNIFORMS,
  ...uniformsOf('node', 'u_LightmapScaleOffset u_LightMap'),
  ...uniformsOf('material', 'u_ShadowMap u_LightvpMatrix u_TilingOffset'),
  ...uniformsOf('material', 'u_FakeShadowInnerRadius u_FakeShadowOuterRadius'),
  ...uniformsOf('material', 'u_FakeShadowPoint1 u_FakeShadowPoint2 u_FakeShadowFactor'),
};

type Point = Vector3 | null;

/** Materials of scenery: lit by a light map, with a soft shadow that follows the heroine's feet. */
export abstract class SceneMaterial extends CustomMaterial {
  /** The nodes that the shadow follows. */
  __point1__: Node3D | null = null;
  __point2__: Node3D | null = null;

  constructor(shaderName: string) {
    super(shaderName);
    this.fakeShadowFactor = 0.5;
    this.alpha = 1;
  }

  get fakeShadowInnerRadius(): number | undefined {
    return this.getValue('u_FakeShadowInnerRadius');
  }
  set fakeShadowInnerRadius(radius: number | undefined) {
    this.setShadowValue('u_FakeShadowInnerRadius', radius);
  }
  get fakeShadowOuterRadius(): number | undefined {
    return this.getValue('u_FakeShadowOuterRadius');
  }
  set fakeShadowOuterRadius(radius: number | undefined) {
    this.setShadowValue('u_FakeShadowOuterRadius', radius);
  }
  get fakeShadowPoint1(): Point {
    return this.shadowPoint('u_FakeShadowPoint1');
  }
  set fakeShadowPoint1(point: Point) {
    this.setShadowValue('u_FakeShadowPoint1', point);
  }
  get fakeShadowPoint2(): Point {
    return this.shadowPoint('u_FakeShadowPoint2');
  }
  set fakeShadowPoint2(point: Point) {
    this.setShadowValue('u_FakeShadowPoint2', point);
  }
  /** How dark a full shadow is. */
  get fakeShadowFactor(): number {
    return this.getValue('u_FakeShadowFactor');
  }
  set fakeShadowFactor(factor: number) {
    this.setValue('u_FakeShadowFactor', factor);
  }

  private shadowPoint(name: string): Point {
    const value = this.getValue(name);
    return (typeof value === 'function' ? value() : value) ?? null;
  }

  private setShadowValue(name: string, value: unknown): void {
    this.setValue(name, value);
    const isComplete =
      this.getValue('u_FakeShadowInnerRadius') &&
      this.getValue('u_FakeShadowOuterRadius') &&
      this.getValue('u_FakeShadowPoint1') &&
      this.getValue('u_FakeShadowPoint2');
    this.setDefine('FAKE_SHADOW', Boolean(isComplete));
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
    this.setShadowValue('u_FakeShadowPoint1', p1 && p2 ? follow(p1) : null);
    this.setShadowValue('u_FakeShadowPoint2', p1 && p2 ? follow(p2) : null);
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
    return this.getValue('u_LightMapFactor');
  }
  set lightMapFactor(factor: number) {
    this.setValue('u_LightMapFactor', factor);
  }
}

export const LIGHT_MAPPED_UNIFORMS = { ...SCENE_UNIFORMS, ...uniformsOf('material', 'u_LightMapFactor') };
