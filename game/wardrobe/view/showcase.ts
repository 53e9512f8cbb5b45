import type { Node2D } from '../../../engine/2d';
import { MeshRenderer, type Node3D } from '../../../engine/3d';
import { CustomTween, findNode } from '../../../script/qzframework';
import { CartoonMaterial } from '../../avatar/material/cartoonMaterial';
import { PartType } from '../../avatar/partType';
import type { RoleAvatar } from '../../avatar/roleAvatar';

const { earDec, backDec, dress, shoeAndSock } = PartType;
/** Degrees by which she turns to show what can't be seen from the front. */
const TURNS: Partial<Record<PartType, number>> = { [earDec]: -40, [backDec]: 150 };
const TURN = 600;

/** The lowest joint of a skirt, and the height below which the skirt hides her shoes. */
const HEM = 'qun_01_2';
const LONG_HEM = 0.3;
/** What a gown is like while shoes are chosen: from her knees up nothing shows through. */
const SHEER = {
  renderMode: CartoonMaterial.RENDERMODE_TRANSPARENT,
  alpha: 0.4,
  sheerHeight: 0.5,
  depthWrite: true,
};

/** Lets a type of clothes be seen where no camera can help: she turns, or a long gown turns sheer. */
export class Showcase {
  private now = 0;
  private goal = 0;
  private bSheer = false;
  /** Makes the gown again what it was. */
  private thicken: (() => void) | null = null;

  /** A turn lasts no longer than `panel`. */
  constructor(
    private readonly avatar: RoleAvatar,
    private readonly panel: Node2D,
  ) {}

  /** Without a type she faces the front as always. */
  show(type?: PartType): void {
    this.turnTo((type && TURNS[type]) || 0);
    this.bSheer = type === shoeAndSock;
    this.thicken?.();
    if (!this.bSheer) return;
    // Before that a gown may be on its way.
    this.avatar.registerAllLoadEndCallback(() => {
      this.thicken?.();
      this.thicken = this.bSheer ? thinGown(this.avatar.getNodeByType(dress)) : null;
    });
  }

  /** What a finger has turned stays. */
  private turnTo(goal: number): void {
    if (goal === this.goal) return;
    this.goal = goal;
    CustomTween.actionFloat(this.panel, this.now, goal, TURN, (angle) => this.setTurn(angle)).start();
  }

  private setTurn(angle: number): void {
    this.avatar.transform.rotate({ x: 0, y: angle - this.now, z: 0 });
    this.now = angle;
  }

  /** At once, for whoever has her next. */
  end(): void {
    this.bSheer = false;
    this.thicken?.();
    if (this.now !== 0 && !this.avatar.destroyed) this.setTurn(0);
  }
}

function thinGown(gown: Node3D | null): (() => void) | null {
  const hem = gown && findNode(HEM, gown);
  if (!hem || hem.transform.position.y > LONG_HEM) return null;
  const materials = gown.children
    .flatMap((child) => child.getComponent(MeshRenderer)?.sharedMaterials ?? [])
    .filter((material) => material instanceof CartoonMaterial);
  const modes = materials.map(({ renderMode }) => renderMode!);
  for (const material of materials) Object.assign(material, SHEER);
  return () => {
    for (const [index, material] of materials.entries())
      Object.assign(material, { renderMode: modes[index], alpha: null, sheerHeight: null });
  };
}
