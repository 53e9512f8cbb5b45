/*
 * Two trials that put a model into the 3D scene behind a panel: one sends a photo through its text
 * form, the other burns a monster. Both raise that scene in the callback of `add3DEffectAtBack`,
 * when it is there to be raised, or the panel would cover the model.
 */
import { Image, type Texture2D } from '../../engine/2d';
import { MeshRenderer, type Node3D } from '../../engine/3d';
import { BurnMaterial } from '../../game/avatar/material/burnMaterial';
import { RoleAvatar } from '../../game/avatar/roleAvatar';
import { mgrWork } from '../../game/room/mgrWork';
import { MonsterModel } from '../../game/room/view/monster/monsterModel';
import {
  CustomTween,
  decodeTexture,
  encodeTexture,
  mgrCfg,
  mgrLoader,
  Timer,
  takeAPhoto,
} from '../../script/qzframework';
import { mgrDirector, type ViewBase } from '../../script/qzframework/view';

const ABOVE_ALL = 1000000;
const ABOVE_PANEL = 10000;
const PHOTO_AFTER = 0.1;
const BURN = { from: 0, to: 1.5, ms: 3000 };

/** Shows a picture of the heroine that has gone through the text of the photo store. */
export function tryPhotoText(panel: ViewBase): void {
  panel.add3DEffectAtBack(new RoleAvatar(), 0, () => {
    panel.scene3DBack!.zOrder = ABOVE_ALL;
  });
  // The stage's size need not be whole, but a picture's must.
  const [width, height] = [mgrDirector.width, mgrDirector.height].map(Math.round);
  // The picture on show is built from the text alone: the photo is destroyed as soon as it is
  // encoded. Decoding is given the same width and height as the photo was taken with.
  const take = () => {
    const photo = takeAPhoto(width, height, panel.cameraBack);
    const text = encodeTexture(photo);
    photo.destroy();
    console.log(text);
    const image = panel.addChild(new Image());
    image.texture = decodeTexture(text, width, height);
    image.size(width, height);
    // With both anchors at the middle, `pos` places the centre of the picture on the centre of the
    // panel.
    image.anchorX = 0.5;
    image.anchorY = 0.5;
    image.zOrder = ABOVE_ALL;
    image.pos(panel.width / 2, panel.height / 2);
  };
  // The delay gives the avatar time to appear; a photo taken at once could miss her.
  Timer.callLater(PHOTO_AFTER, take, panel);
}

/** Lets the monster that waits in the room burn a little. */
export function burnMonster(panel: ViewBase): void {
  const modelId = mgrCfg.get_from_monster_db(mgrWork.getCurMonsterId(), 'modelId');
  // Without a current monster there is no model to show, and the button does nothing.
  if (!modelId) return;
  panel.add3DEffectAtBack(modelId, 0, (node) => {
    panel.scene3DBack!.zOrder = ABOVE_PANEL;
    burn(node);
  });
}

function burn(node: Node3D): void {
  // Read before `MonsterModel` is built on the node, so the test below sees what the mesh wore
  // until then. A node without a second child, a renderer or a material is left alone.
  const worn = node.getChildAt(1)?.getComponent(MeshRenderer)?.sharedMaterial;
  if (!worn) return;
  const { monsterMaterial: material } = new MonsterModel(node);
  // A mesh that already wears the burn material is only made opaque again; no second burn starts.
  if (worn instanceof BurnMaterial) {
    material.alpha = 1;
    return;
  }
  // The burn starts once the texture has loaded, and `burnFactor` then runs from 0 to 1.5 in 3000
  // ms.
  mgrLoader.Load2dRes<Texture2D>('res/ui/common/norise.png', 'texture', node, () => {
    const show = (factor: number) => {
      material.burnFactor = factor;
    };
    CustomTween.actionFloat(node, BURN.from, BURN.to, BURN.ms, show).start();
  });
}
