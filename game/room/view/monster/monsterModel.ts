/*
 * Wraps a monster's node so that it can play clips and burn away. On construction the mesh gets a
 * burn material, either the one left from earlier use or a new one that takes over the texture of
 * the standard material; dissolving then moves that material's burn factor from whole to gone.
 */
import type { Texture2D } from '../../../../engine/2d';
import { Animator, BlendMode, MeshRenderer, type Node3D, type StandardMaterial } from '../../../../engine/3d';
import { ANIMATION_ID, CustomTween, mgrLoader } from '../../../../script/qzframework';
import { BurnMaterial } from '../../../avatar/material/burnMaterial';
import { mgrMaterial } from '../../../avatar/material/mgrMaterial';

const NOISE = 'res/ui/common/norise.png';
const CUTOUT = 2;
const WHOLE = -3;
const GONE = 3;
export const DISSOLVE_MS = 2000;

/** Its clips; each monster has all of them. */
export const MONSTER_CLIP = {
  idle: 'idle',
  tease: 'tiaoxin',
  blow: ANIMATION_ID.monster.blow,
  win: 'win',
  lose: 'lose',
} as const;

/** A monster's model from the pool, which can dissolve. */
export class MonsterModel {
  readonly monsterMaterial: BurnMaterial;

  constructor(readonly node: Node3D) {
    this.monsterMaterial = burnMaterialOf(node);
  }

  play(clip: string, fade = 0.1, end?: () => void): void {
    mgrMaterial.playAnimation(this.node.getComponent(Animator)!, clip, fade, null, end);
  }

  dissolve(end: () => void): void {
    const burn = (factor: number) => {
      this.monsterMaterial.burnFactor = factor;
    };
    CustomTween.actionFloat(this.node, WHOLE, GONE, DISSOLVE_MS, burn).callback(end).start();
  }
}

/** Of an earlier visit the monster has the material already. */
function burnMaterialOf(monster: Node3D): BurnMaterial {
  // The mesh must sit in the second child of the model; a model built otherwise fails here.
  const renderer = monster.getChildAt(1)!.getComponent(MeshRenderer)!;
  const old = renderer.sharedMaterial;
  if (old instanceof BurnMaterial) {
    // After a dissolve the factor has been left at 3, so a monster reused from the pool would stay
    // invisible without this.
    old.burnFactor = WHOLE;
    return old;
  }
  const material = new BurnMaterial();
  const { albedoTexture, tilingOffset } = old as StandardMaterial;
  Object.assign(material, { albedoTexture, tilingOffset, renderMode: CUTOUT, alpha: 1 });
  // What is left of it has soft edges.
  material.blend = BlendMode.all;
  renderer.sharedMaterial = material;
  // The noise arrives later than the material is returned, so the model can be shown before it is
  // there.
  mgrLoader.Load2dRes<Texture2D>(NOISE, 'texture', monster, (texture) => {
    material.burnTexture = texture;
  });
  return material;
}
