/*
 * Moves chains of bones like damped pendulums, without stored velocities: a link keeps where its
 * end is and was in the world, and the difference is its speed. The links are built once from the
 * chains noted on each part's root, parents before children. Every step runs through them in that
 * order and turns each bone towards its new end. The caller must have posed the body and updated
 * the world matrices before a step, and calls reset when the pose jumps.
 */
import { type Object3D, Quaternion, Vector3 } from 'three';

interface Link {
  bone: Object3D;
  /** The bone's end in its own space, and where that end is and was in the world. */
  rest: Vector3;
  end: Vector3;
  before: Vector3;
  /**
   * Per step: the share of the rest direction added to the end, the share of its speed lost, and
   * the metres it is pulled down.
   */
  stiff: number;
  drag: number;
  fall: number;
  /** Skirts only: the way out from the body, and the thighs that push the cloth there. */
  out?: Vector3;
  pelvis?: Object3D;
  thighs: [Object3D, Object3D][];
}

/** Lets hair and skirts swing on the sheets, at 60 steps a second. */
export class Springs {
  private readonly links: Link[] = [];
  private started = false;

  constructor(parts: Map<string, Object3D>[]) {
    for (const nodes of parts) {
      for (const chain of nodes.get('root')?.userData.chains ?? []) {
        const skirt = chain.name.startsWith('qun');
        // At 0 degrees the way out points along z, at 90 along x.
        const angle = ((chain.angle ?? 0) * Math.PI) / 180;
        for (let i = 1; i <= chain.count; i++) {
          const bone = nodes.get(`${chain.name}_${i}`)!;
          const next = nodes.get(`${chain.name}_${i + 1}`);
          // The last bone has no next one to measure to, so its end is assumed in the direction of
          // its own offset, at a fixed length.
          const rest = next?.position.clone() ?? bone.position.clone().setLength(skirt ? 0.18 : 0.11);
          this.links.push({
            bone,
            rest,
            end: new Vector3(),
            before: new Vector3(),
            stiff: skirt ? (i === 1 ? 0.16 : 0.1) : i === 1 ? 0.09 : 0.035,
            drag: skirt ? 0.12 : 0.08,
            fall: skirt ? 0.0006 : 0.0011,
            ...(skirt && { out: new Vector3(Math.sin(angle), 0.12, Math.cos(angle)) }),
            pelvis: nodes.get('Bip001 Pelvis'),
            thighs: ['L', 'R'].map((side) => [
              nodes.get(`Bip001 ${side} Thigh`)!,
              nodes.get(`Bip001 ${side} Calf`)!,
            ]),
          });
        }
      }
    }
  }

  reset(): void {
    this.started = false;
  }

  step(): void {
    for (const link of this.links) this.swing(link);
    this.started = true;
  }

  private swing(link: Link): void {
    const { bone, rest, end, before } = link;
    // Back to rest first, so that turn is the parent's rotation alone and the swing of the last
    // step isn't added again.
    bone.quaternion.identity();
    bone.updateWorldMatrix(false, true);
    const joint = bone.getWorldPosition(new Vector3());
    const turn = bone.getWorldQuaternion(new Quaternion());
    const still = rest.clone().applyQuaternion(turn);
    const reach = still.length();
    // On the first step both places are the rest place, so the link starts without speed.
    if (!this.started) before.copy(end.copy(joint).add(still));
    const next = end
      .clone()
      .addScaledVector(end.clone().sub(before), 1 - link.drag)
      .addScaledVector(still, link.stiff);
    next.y -= link.fall;
    next.sub(joint).setLength(reach).add(joint);
    if (link.out) for (const thigh of link.thighs) this.pushOut(next, link, thigh);
    // The push off the thighs changes the distance to the joint, so the length is restored once
    // more.
    const way = next.clone().sub(joint).setLength(reach);
    before.copy(end);
    end.copy(joint).add(way);
    const swing = new Quaternion().setFromUnitVectors(still.normalize(), way.normalize());
    // The swing is a rotation in world space. Between the inverse of turn and turn it becomes a
    // local one, because the parent's turn times this gives swing times turn.
    bone.quaternion.copy(turn.clone().invert().multiply(swing).multiply(turn));
    // The next link hangs on this bone and reads its place from the matrices.
    bone.updateWorldMatrix(false, true);
  }

  /** Cloth stays on the outer side of a thigh, also of a lifted one. */
  private pushOut(point: Vector3, link: Link, [hip, knee]: [Object3D, Object3D]): void {
    const from = hip.getWorldPosition(new Vector3());
    const along = knee.getWorldPosition(new Vector3()).sub(from);
    const length = along.length();
    along.normalize();
    const out = link.out!.clone().applyQuaternion(link.pelvis!.getWorldQuaternion(new Quaternion()));
    // Square to the thigh, so the way out tilts along when the leg is lifted.
    const outward = out.projectOnPlane(along).normalize();
    const off = point.clone().sub(from);
    const aside = Math.abs(off.dot(outward.clone().cross(along))) / 0.19;
    const down = off.dot(along);
    if (aside >= 1 || down < -0.02 || down > length + 0.14) return;
    // The cloth has to keep 0.13 from the thigh's axis in the middle, about 0.11 halfway to the
    // side (aside 0.5) and nothing at the edge, so it rounds off without a step.
    const lack = 0.13 * Math.sqrt(Math.cos((aside * Math.PI) / 2)) - off.dot(outward);
    if (lack > 0) point.addScaledVector(outward, lack);
  }
}
