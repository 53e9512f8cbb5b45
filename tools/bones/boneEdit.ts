import type { Node3D } from '../../engine/3d';
import { BoneColliderPart } from '../../game/avatar/material/bone';
import { BoneManager } from '../../game/avatar/material/boneManager';
import { type dynamicBoneInfo, mgrMaterial } from '../../game/avatar/material/mgrMaterial';

type Decimal = number | string;

/** One slider: its node, caption and range, and the value that it changes in record and chain. */
interface BoneSlider {
  node: string;
  caption: string;
  max: number;
  read: (info: dynamicBoneInfo) => Decimal;
  write: (info: dynamicBoneInfo, manager: BoneManager, value: Decimal) => void;
}

const LEVELS = [1, 2, 3, 4, 5, 6] as const;

export const BONE_SLIDERS: BoneSlider[] = [
  {
    node: 'CC_imageSliderDisplacementFactor',
    caption: '位移插值:',
    max: 1,
    read: ({ df }) => df,
    write: (info, manager, value) => {
      info.df = value;
      manager.setDisplacementFactor(value);
    },
  },
  {
    node: 'CC_imageSliderDisplacementLimit',
    caption: '位移限制:',
    max: 0.1,
    read: ({ dl }) => dl,
    write: (info, manager, value) => {
      info.dl = value;
      manager.setMaxDisplacement(value);
    },
  },
  ...LEVELS.map(
    (level): BoneSlider => ({
      node: `CC_imageSliderBone${level}Size`,
      caption: `${level}级碰撞size:`,
      max: 0.2,
      read: (info) => info[`c${level}s`],
      write: (info, manager, value) => {
        info[`c${level}s`] = value;
        manager[`setCollider${level}Size`](value);
      },
    }),
  ),
  {
    node: 'CC_imageSliderGravity',
    caption: '重力:',
    max: 0.05,
    // 0 - y: no "-0" on the label.
    read: ({ gravity }) => 0 - gravity.y,
    write: (info, manager, value) => {
      info.gravity = { x: 0, y: 0 - Number(value), z: 0 };
      manager.setGravity(info.gravity);
    },
  },
];

/** The path by which the table names a node: "/" for the model itself, else "/" and the names on the way to it. */
export function generateRoute(node: Node3D, model: Node3D): string {
  const names: string[] = [];
  for (let each: Node3D | null = node; each && each !== model; each = each.parent) names.unshift(each.name);
  return `/${names.join('/')}`;
}

/** Which node of which part's model is being looked at, and the record and chain that the sliders change. */
export class BoneEdit {
  curModel: Node3D | null = null;
  curNode: Node3D | null = null;
  curBoneManager: BoneManager | null = null;
  curBoneInfo: dynamicBoneInfo | null = null;

  private get route(): string {
    return generateRoute(this.curNode!, this.curModel!);
  }

  get isSwinging(): boolean {
    return this.curNode !== null && mgrMaterial.hasDynamicBone(this.curModel!.__modelId!, this.route);
  }

  /** The node above; the model's own root has none. */
  get above(): Node3D | null {
    return this.curNode === this.curModel ? null : (this.curNode?.parent ?? null);
  }

  /** Lets the chains below the node swing by its record, which is made where there is none; false without a node. */
  apply(): boolean {
    const { curNode, curModel } = this;
    if (!curNode || !curModel) return false;
    const manager = curNode.getComponent(BoneManager) ?? curNode.addComponent(BoneManager);
    manager.part = curNode.name.includes('toufa') ? BoneColliderPart.UP : BoneColliderPart.DOWN;
    const info = mgrMaterial.getDynamicBone(curModel.__modelId!, this.route);
    // A new one finds its chains a step later, and hears the values then.
    manager.onStarted = () => {
      for (const { read, write } of BONE_SLIDERS) write(info, manager, read(info));
    };
    this.curBoneManager = manager;
    this.curBoneInfo = info;
    return true;
  }

  remove(): void {
    const { curNode, curModel } = this;
    if (!curNode || !curModel) return;
    mgrMaterial.removeDynamicBone(curModel.__modelId!, this.route);
    curNode.getComponent(BoneManager)?.destroy();
  }
}
