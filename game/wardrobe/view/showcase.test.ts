import { expect, test } from 'vitest';
import { Node2D } from '../../../engine/2d';
import { MeshRenderer, Node3D, StandardMaterial } from '../../../engine/3d';
import { CartoonMaterial } from '../../avatar/material/cartoonMaterial';
import { PartType } from '../../avatar/partType';
import type { RoleAvatar } from '../../avatar/roleAvatar';
import { Showcase } from './showcase';

/** A skirt whose lowest joint hangs at a height. */
function makeSkirt(height: number) {
  const gown = new Node3D();
  const hem = gown.addChild(Object.assign(new Node3D(), { name: 'qun_01_2' }));
  hem.transform.setLocalPosition(0, height, 0);
  const material = new CartoonMaterial();
  material.renderMode = 6;
  gown.addChild(new Node3D()).addComponent(MeshRenderer).sharedMaterials = [material, new StandardMaterial()];
  return { gown, material };
}

function showcaseFor(gown: Node3D): Showcase {
  const avatar = Object.assign(new Node3D(), {
    getNodeByType: () => gown,
    registerAllLoadEndCallback: (done: () => void) => done(),
  });
  return new Showcase(avatar as unknown as RoleAvatar, new Node2D());
}

test.each<[string, (showcase: Showcase) => void]>([
  ['another list', (showcase) => showcase.show(PartType.hair)],
  ['no list', (showcase) => showcase.show()],
  [
    'shoes again and then the way out',
    (showcase) => {
      showcase.show(PartType.shoeAndSock);
      showcase.end();
    },
  ],
])('a long gown is sheer while she chooses shoes, and as before for %s', (_case, next) => {
  const { gown, material } = makeSkirt(0.13);
  const look = () => [material.renderMode, material.alpha, material.isBlended, material.depthWrite];
  const before = look();
  const showcase = showcaseFor(gown);
  showcase.show(PartType.shoeAndSock);
  expect(material.isBlended).toBe(true);
  expect(material.alpha!).toBeLessThan(0.5);
  next(showcase);
  expect(look()).toEqual(before);
});

test('a skirt that hides no shoes stays as it is', () => {
  const { gown, material } = makeSkirt(0.5);
  showcaseFor(gown).show(PartType.shoeAndSock);
  expect(material.isBlended).toBe(false);
});
