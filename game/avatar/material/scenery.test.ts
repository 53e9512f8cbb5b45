/*
 * Sends one set through two visits, each with a foot at another place. The first round turns the
 * standard material into a light-map one, and the second gets that same material back with the
 * first visit's shadow still on it.
 */
import { expect, test } from 'vitest';
import { MeshRenderer, Node3D, StandardMaterial } from '../../../engine/3d';
import type { RoleAvatar } from '../roleAvatar';
import { castFootShadow, useBakedLight } from './scenery';

test('on a set that comes back from the pool the shadow follows the heroine of this visit', () => {
  const set = new Node3D();
  const renderer = set.addChild(new Node3D()).addComponent(MeshRenderer);
  renderer.sharedMaterials = [new StandardMaterial()];
  for (const x of [1, -3]) {
    const foot = new Node3D();
    foot.transform.setLocalPosition(x, 0, 0);
    let dressed = () => {};
    const avatar = {
      getRFoot: () => foot,
      getLFoot: () => foot,
      registerAllLoadEndCallback(callback: () => void) {
        // Held back so that the test decides when she is dressed.
        dressed = callback;
      },
    };
    const [floor] = useBakedLight(set, 0.8);
    castFootShadow([floor], avatar as unknown as RoleAvatar);
    expect(floor).toBe(renderer.sharedMaterial);
    // In the second round this fails if the earlier shadow is left on.
    expect(floor.hasDefine('FAKE_SHADOW')).toBe(false);
    dressed();
    expect(floor.fakeShadowPoint1?.x).toBe(x);
    expect(floor.hasDefine('FAKE_SHADOW')).toBe(true);
  }
});
