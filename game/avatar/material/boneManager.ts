import { type Node3D, Vector3 } from '../../../engine/3d';
import { Script } from '../../../engine/core';
import { Bone, BoneCollider, BoneColliderPart, type BonePart } from './bone';

type Decimal = number | string;
type ScriptClass<T extends Script> = new () => T;

const matches = (name: string, texts: readonly string[]) => texts.some((text) => name.includes(text));

/**
 * Lets the chains below its node swing: hair, skirts, wings, ribbons. Chains and the spheres that they keep out of
 * are found by the names of their nodes.
 */
export class BoneManager extends Script<Node3D> {
  static readonly COLLIDER_REPXS_HAIR = ['PZH_'];
  static readonly COLLIDER_REPXS_DRESS = ['PZD_'];
  static readonly BONE_REPXS_HAIR = ['tf_', 'toufa'];
  static readonly BONE_REPXS_DRESS = [
    'qun',
    'quan',
    'qhb',
    'beibu_',
    'CB',
    'cb',
    'chibang',
    'beishi',
    'Pifeng',
    'shoushi',
    'toushi',
  ];
  private static readonly CHAIN_STARTS = [...this.BONE_REPXS_HAIR, ...this.BONE_REPXS_DRESS];

  part: BonePart = BoneColliderPart.NONE;
  /** Parents before their children. */
  bones: Bone[] = [];
  readonly allColliders = new Map<BonePart, BoneCollider[]>();
  isRefresh = false;
  /** Called once, when bones and spheres are ready for their values. */
  onStarted: (() => void) | null = null;
  /** Middles of the left and right spheres of the levels 1 to 3. */
  private readonly middles = [new Vector3(), new Vector3(), new Vector3()];

  override onAwake(): void {
    const isHair = this.owner.name.includes('toufa');
    this.part = isHair ? BoneColliderPart.UP : BoneColliderPart.DOWN;
    // Hair hangs deep in the skeleton; the spheres that it meets may lie anywhere in it.
    const searchRoot = isHair ? ancestor(this.owner, 7) : this.owner;
    const patterns = isHair ? BoneManager.COLLIDER_REPXS_HAIR : BoneManager.COLLIDER_REPXS_DRESS;
    this.AddComponentsInChildren(searchRoot, BoneCollider, patterns, { part: this.part });
    this.AddBoneInChildren(this.owner, this.part);
    for (const collider of this.GetComponentsInChildren(searchRoot, BoneCollider)) {
      const group = this.allColliders.get(collider.part);
      if (group) group.push(collider);
      else this.allColliders.set(collider.part, [collider]);
    }
  }

  override onStart(): void {
    this.CheckBone();
    this.onStarted?.();
  }

  override onLateUpdate(): void {
    this.placeMiddleSpheres();
    for (const bone of this.bones) bone.UpdateBone();
    if (this.isRefresh) {
      this.isRefresh = false;
      this.CheckBone();
    }
  }

  /** Gathers the bones anew and gives them their spheres and usual gravity. */
  CheckBone(): void {
    this.bones = this.GetComponentsInChildren(this.owner, Bone);
    for (const bone of this.bones) {
      bone.colliders = this.allColliders.get(bone.part) ?? [];
      bone.gravity.set(0, bone.part === BoneColliderPart.DOWN ? -0.01 : 0, 0);
    }
  }

  Refresh(): void {
    this.isRefresh = true;
  }

  GetComponentsInChildren<T extends Script>(root: Node3D, kind: ScriptClass<T>): T[] {
    return root.children.flatMap((child) => {
      const own = child.getScript(kind);
      const below = this.GetComponentsInChildren(child, kind);
      return own ? [own, ...below] : below;
    });
  }

  AddComponentsInChildren<T extends Script>(
    root: Node3D,
    kind: ScriptClass<T>,
    patterns: readonly string[],
    values: Partial<T>,
  ): void {
    for (const child of root.children) {
      if (matches(child.name, patterns)) Object.assign(child.addScript(kind), values);
      this.AddComponentsInChildren(child, kind, patterns, values);
    }
  }

  /** Makes a chain of every node below `root` that is named like a chain's start. */
  AddBoneInChildren(root: Node3D, part: BonePart): void {
    for (const child of root.children) {
      if (matches(child.name, BoneManager.CHAIN_STARTS)) this.AddBoneFromRoot(child, part);
      else this.AddBoneInChildren(child, part);
    }
  }

  /** A chain runs from its start through first children to the end. */
  AddBoneFromRoot(root: Node3D, part: BonePart): void {
    for (let node: Node3D | null = root; node; node = node.getChildAt(0)) node.addScript(Bone).part = part;
  }

  setDisplacementFactor(value: Decimal): void {
    for (const bone of this.bones) bone.displacementFactor = Number(value);
  }
  setMaxDisplacement(value: Decimal): void {
    for (const bone of this.bones) bone.maxDisplacement = Number(value);
  }
  setCollider1Size(value: Decimal): void {
    this.setRadius(value, '1');
  }
  setCollider2Size(value: Decimal): void {
    this.setRadius(value, '2');
  }
  setCollider3Size(value: Decimal): void {
    this.setRadius(value, '3');
  }
  setCollider4Size(value: Decimal): void {
    this.setRadius(value, '4');
  }
  setCollider5Size(value: Decimal): void {
    this.setRadius(value, '5');
  }
  setCollider6Size(value: Decimal): void {
    this.setRadius(value, '6');
  }
  setColliderHair(value: Decimal): void {
    this.setRadius(value, 'PZH');
  }
  setColliderRidus(radius: number): void {
    this.setRadius(radius, '');
  }
  setGravity(gravity?: { x: number; y: number; z: number } | null): void {
    if (!gravity) return;
    for (const bone of this.bones) bone.gravity.set(gravity.x, gravity.y, gravity.z);
  }

  private setRadius(value: Decimal, nameText: string): void {
    this.forEachCollider((collider, name) => {
      if (name.includes(nameText)) collider.radius = Number(value);
    });
  }

  private forEachCollider(visit: (collider: BoneCollider, name: string) => void): void {
    for (const group of this.allColliders.values())
      for (const collider of group) visit(collider, collider.owner.name);
  }

  /** The spheres 4, 5 and 6 fill the gap between the left and the right ones of the levels 1, 2 and 3. */
  private placeMiddleSpheres(): void {
    const { middles } = this;
    for (const middle of middles) middle.set(0, 0, 0);
    this.forEachCollider(({ owner }, name) => {
      if (!name.includes('PZD_')) return;
      for (let i = 0; i < 3; i++)
        if (name.includes(`${i + 1}`)) middles[i].add(owner.transform.getPosition(place));
    });
    for (const middle of middles) middle.multiplyScalar(0.5);
    this.forEachCollider(({ owner }, name) => {
      if (!name.includes('PZD_')) return;
      for (let i = 0; i < 3; i++) if (name.includes(`${i + 4}`)) owner.transform.position = middles[i];
    });
  }
}

const place = new Vector3();

/** The node some levels up, or the topmost there is. */
function ancestor(node: Node3D, levels: number): Node3D {
  let found = node;
  for (let i = 0; i < levels && found.parent; i++) found = found.parent;
  return found;
}
