/*
 * Checks how the materials turn assigned values into defines, clamped numbers and render states.
 * Each test works on the material objects alone and draws nothing. The order of assignments
 * matters, since later steps rely on what earlier ones left behind.
 */
import { describe, expect, it } from 'vitest';
import { CullMode, Node3D, Vector3, Vector4 } from '../../../engine/3d';
import { CartoonMaterial } from './cartoonMaterial';
import type { CustomMaterial } from './customMaterial';
import { LightMapMaterial } from './lightMapMaterial';
import { MusicMaterial } from './musicMaterial';
import { ReflectionMaterial } from './reflectionMaterial';

/**
 * The names of the defines that are on, in one string.
 */
const definesOf = (material: CustomMaterial) => material.definesKey;

describe('CartoonMaterial', () => {
  it('multiplies by a colour only while that changes anything', () => {
    const material = new CartoonMaterial();
    // Identity, colour, and whether the tint is then on. The third row differs from white in alpha
    // only; the last shows that the define goes off again.
    const steps: [number, Vector4, boolean][] = [
      [0.5, new Vector4(1, 1, 1, 1), false],
      [0.45, new Vector4(1, 1, 1, 1), true],
      [0.5, new Vector4(1, 1, 1, 0.5), true],
      [0.5, new Vector4(1, 1, 1, 1), false],
    ];
    // One material goes through all rows, so each starts from the state of the row before.
    for (const [identity, color, isOn] of steps) {
      material.albedoIdentity = identity;
      material.albedoColor = color;
      expect(material.hasDefine('ALBEDO_COLOR')).toBe(isOn);
    }
  });

  it('keeps numbers in their ranges', () => {
    const material = new CartoonMaterial();
    material.albedoIdentity = 12;
    material.outlineWidth = 0.1;
    material.shadowRange = -1;
    expect(material).toMatchObject({ albedoIdentity: 10, outlineWidth: 0.05, shadowRange: 0 });
  });

  it('takes an unknown render mode as a queue and leaves the other states', () => {
    const material = new CartoonMaterial();
    // Sets blending first, so that there is something for the queue 800 to leave alone.
    material.renderMode = 4;
    material.renderMode = 800;
    expect(material).toMatchObject({ renderMode: 800, renderQueue: 800, isBlended: true, depthWrite: false });
    material.renderMode = 6;
    expect(material).toMatchObject({ isBlended: false, cull: CullMode.off, depthWrite: true });
  });
});

describe('materials of scenery', () => {
  it('refuse unknown render modes and stay as they were', () => {
    for (const [material, name] of [
      [new LightMapMaterial(), 'LightMapMaterial'],
      [new ReflectionMaterial(), 'ReflectionMaterial'],
      [new MusicMaterial(), 'MusicMaterial'],
    ] as const) {
      // Mode 6 would turn the alpha test off, so finding it still on proves that nothing was
      // applied. Culling is off in both modes and couldn't tell.
      material.renderMode = 3;
      expect(() => {
        material.renderMode = 6;
      }).toThrow(`${name} : renderMode value error.`);
      expect(material).toMatchObject({ alphaTest: true, cull: CullMode.off });
    }
  });

  it('switch defines with their values', () => {
    const material = new LightMapMaterial();
    // WHOLE_ALPHA is on from the start, before any opacity is set here.
    expect(definesOf(material)).toBe('WHOLE_ALPHA');
    material.albedoColor = new Vector4(1, 1, 1, 1);
    // Tiling that changes nothing: it must not appear in the key below.
    material.tilingOffset = new Vector4(1, 1, 0, 0);
    // 0 is a value like any other and keeps its define; only null further down removes it.
    material.alpha = 0;
    expect(definesOf(material)).toBe('ALBEDOCOLOR WHOLE_ALPHA');
    material.tilingOffset = new Vector4(1, 1, 0, 0.5);
    material.alpha = null;
    expect(definesOf(material)).toBe('ALBEDOCOLOR TILINGOFFSET');
  });

  it('let the shadow follow the feet until they are gone', () => {
    const material = new ReflectionMaterial();
    const [right, left] = [new Node3D(), new Node3D()];
    // The shadow needs both radii and both feet; with the outer radius still missing it stays off.
    material.fakeShadowInnerRadius = 0.2;
    material.setFakeShadowPoint(right, left);
    expect(material.hasDefine('FAKE_SHADOW')).toBe(false);
    material.fakeShadowOuterRadius = 0.4;
    expect(material.hasDefine('FAKE_SHADOW')).toBe(true);
    // The second point follows the second node without another call of the setter.
    left.transform.localPosition = { x: 1, y: 2, z: 3 };
    expect(material.fakeShadowPoint2).toEqual(new Vector3(1, 2, 3));
    // Once one foot is destroyed neither is followed: the other moves to 9, but its point stays
    // where it was last.
    right.destroy();
    left.transform.localPosition = { x: 9, y: 9, z: 9 };
    expect(material.fakeShadowPoint2).toEqual(new Vector3(1, 2, 3));
    // One missing foot is enough to switch the shadow off.
    material.setFakeShadowPoint(null, left);
    expect(material.hasDefine('FAKE_SHADOW')).toBe(false);
    expect(material.fakeShadowPoint1).toBeNull();
  });
});
