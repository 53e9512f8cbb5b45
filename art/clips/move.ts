import { palmTwist } from './arm';
import { type Arm, type Foot, mirrored, type Pose, type Side, type Triple } from './pose';
import { sample, type TrackKey } from './track';

/** A key pose on a beat. What it does not name stays as it was. */
export interface Key extends Partial<Pose> {
  t: number;
  /** Both arms at once. */
  arms?: Arm;
  /** She lands here from a jump of so many centimetres. */
  hop?: number;
  /** Passes through this pose without a stop: for circles and waves. */
  flow?: boolean;
  /** Beats that the movement takes; before it she holds the last pose. */
  move?: number;
}

export interface Move {
  keys: Key[];
  beats: number;
  bpm: number;
  loop: boolean;
  /** Held after the last beat, while the next clip fades in. */
  tail: number;
  /** Snap of the movements, 0 soft to 1 hard. */
  snap: number;
  /** How late hands and head follow, in beats. */
  drag: number;
  /** Way that a looping walk covers; the clip itself stays on the spot. */
  walk?: [number, number];
}

/** All that the solver needs to know at one moment. */
export interface Moment extends Pick<Pose, 'at' | 'turn' | 'hip' | 'pelvis' | 'waist' | 'head'> {
  arms: Record<Side, ArmMoment>;
  feet: Record<Side, FloorFoot>;
}

export interface ArmMoment extends Pick<Arm, 'upper' | 'fore'> {
  /** Degrees by which forearm and hand are turned about their length. */
  twist: number;
  wrist: number;
  grip: number;
  shrug: number;
}

/** A foot in the floor's own coordinates: here x is her left for both feet. */
export interface FloorFoot {
  place: Triple;
  yaw: number;
  heel: number;
}

const GRAVITY = 981;
const STEP_LIFT = 0.22;

/** Turns the keys of a clip into poses at any beat. */
export class Timeline {
  private readonly poses: (Pose & Key)[] = [];
  private readonly tracks: Record<string, TrackKey[]> = {};

  constructor(
    private readonly move: Move,
    stance: Pose,
  ) {
    let pose: Pose = stance;
    const keys = move.keys.map(({ arms, ...key }) => {
      pose = { ...pose, ...(arms && { armL: arms, armR: arms }), ...key };
      // A foot that is named anew steps to where it belongs now, also if the pose is an old one.
      if (key.footL) pose.footL = { ...key.footL };
      if (key.footR) pose.footR = { ...key.footR };
      return { ...pose, t: key.t, hop: key.hop, flow: key.flow, move: key.move };
    });
    this.poses = move.loop ? this.repeated(keys) : keys;
    const track = (name: string, read: (pose: Pose) => number[]): void => {
      this.tracks[name] = this.poses.map((key) => ({
        t: key.t,
        value: read(key),
        flow: key.flow ?? false,
        move: key.move ?? 0.85,
      }));
    };
    track('ground', ({ at, turn }) => [...at, turn]);
    track('bounce', ({ bounce }) => [bounce]);
    for (const part of ['hip', 'pelvis', 'waist', 'head'] as const) track(part, (pose) => pose[part]);
    for (const part of ['armL', 'armR'] as const)
      track(part, ({ [part]: arm }) => [
        ...arm.upper,
        ...arm.fore,
        palmTwist(arm),
        arm.wrist ?? 0,
        arm.grip ?? 0,
        arm.shrug ?? 0,
      ]);
  }

  at(beat: number): Moment {
    const { snap, drag } = this.move;
    const read = (part: string, late = 0, hard = snap): number[] =>
      sample(this.tracks[part]!, beat - late, hard);
    const [x, z, turn] = read('ground', 0, 0) as Triple;
    const [hipX, hipY, hipZ] = read('hip', -drag / 2, snap / 2) as Triple;
    const dip = read('bounce', 0, 0)[0]! * ((1 + Math.cos(2 * Math.PI * beat)) / 2);
    const air = this.air(beat);
    return {
      at: [x, z],
      turn,
      hip: [hipX, hipY - dip + air.height - air.crouch, hipZ],
      pelvis: read('pelvis', -drag / 2) as Triple,
      waist: read('waist') as Triple,
      head: read('head', drag / 2) as Triple,
      arms: { L: this.arm('armL', beat), R: this.arm('armR', beat) },
      feet: { L: this.foot('L', beat, air.height), R: this.foot('R', beat, air.height) },
    };
  }

  /** Copies of the round before and after, so that the loop's ends meet in full motion. */
  private repeated(keys: (Pose & Key)[]): (Pose & Key)[] {
    const { beats, walk = [0, 0] } = this.move;
    return [-2, -1, 0, 1, 2].flatMap((round) =>
      keys.map((key) => ({
        ...key,
        t: key.t + round * beats,
        at: [key.at[0] + round * walk[0], key.at[1] + round * walk[1]] as [number, number],
      })),
    );
  }

  /** The hand swings after the forearm, the forearm after the upper arm. */
  private arm(part: 'armL' | 'armR', beat: number): ArmMoment {
    const { snap, drag } = this.move;
    const [upper, fore, hand] = [0, drag / 2, drag].map((late) =>
      sample(this.tracks[part]!, beat - late, snap),
    );
    return {
      upper: upper!.slice(0, 3) as Triple,
      fore: fore!.slice(3, 6) as Triple,
      twist: fore![6]!,
      wrist: hand![7]!,
      grip: hand![8]!,
      shrug: upper![9]!,
    };
  }

  private air(beat: number): { height: number; crouch: number } {
    const seconds = 60 / this.move.bpm;
    let height = 0;
    let crouch = 0;
    for (const { t, hop = 0 } of this.poses) {
      if (!hop) continue;
      const flight = (2 * Math.sqrt((2 * hop) / GRAVITY)) / seconds;
      const u = (beat - t + flight) / flight;
      if (u > 0 && u < 1) height += 4 * hop * u * (1 - u);
      const bend = Math.min(9, 3 + hop * 0.35);
      const dip = 0.22 / seconds;
      const ground = u < 0.5 ? (t - flight - beat) / dip : (beat - t) / dip;
      if (ground > 0 && ground < 2) crouch += (bend * (1 - Math.cos(Math.PI * ground))) / 2;
    }
    return { height, crouch };
  }

  private foot(side: Side, beat: number, air: number): FloorFoot {
    let i = this.poses.length - 1;
    while (i > 0 && this.poses[i]!.t > beat) i--;
    const from = this.poses[i]!;
    const to = this.poses[i + 1] ?? from;
    const span = Math.min(to.t - from.t, to.flow ? to.t - from.t : (to.move ?? 0.7));
    const u = span > 0 ? Math.min(1, Math.max(0, (beat - to.t + span) / span)) : 0;
    const part = `foot${side}` as const;
    const a = this.onFloor(side, from[part], this.planted(i, part), beat);
    const b = this.onFloor(side, to[part], this.planted(Math.min(i + 1, this.poses.length - 1), part), beat);
    const way = Math.hypot(b.place[0] - a.place[0], b.place[2] - a.place[2]);
    const steps = !from[part].free && !to[part].free && way > 1 && air <= 0;
    const ease = u * u * (3 - 2 * u);
    const mix = (p: number, q: number): number => p + (q - p) * ease;
    const arc = Math.sin(Math.PI * u);
    return {
      place: [
        mix(a.place[0], b.place[0]),
        mix(a.place[1], b.place[1]) + air + (steps ? arc * Math.min(9, 2.5 + way * STEP_LIFT) : 0),
        mix(a.place[2], b.place[2]),
      ],
      yaw: mix(a.yaw, b.yaw),
      heel:
        mix(a.heel, b.heel) +
        (steps ? Math.sin(2 * Math.PI * Math.min(u, 0.5)) * Math.min(28, way) : 0) +
        Math.min(45, air * 4),
    };
  }

  /** The key that set this foot down where it stands at key `i`. */
  private planted(i: number, part: 'footL' | 'footR'): Pose & Key {
    let key = i;
    while (key > 0 && this.poses[key - 1]![part] === this.poses[i]![part]) key--;
    return this.poses[key]!;
  }

  private onFloor(side: Side, foot: Foot, key: Pose & Key, beat: number): FloorFoot {
    const [x, z, turn] = foot.free ? sample(this.tracks.ground!, beat, 0) : [...key.at, key.turn];
    const sign = side === 'L' ? 1 : -1;
    const angle = (turn! * Math.PI) / 180;
    const [fx, fz] = [foot.x * sign, foot.z];
    return {
      place: [
        x! + fx * Math.cos(angle) + fz * Math.sin(angle),
        foot.y,
        z! - fx * Math.sin(angle) + fz * Math.cos(angle),
      ],
      yaw: turn! + foot.out * sign,
      heel: foot.heel,
    };
  }
}

/** The keys again, `later` beats on; with `mirror` for the other side. */
export const again = (keys: Key[], later: number): Key[] => keys.map((key) => ({ ...key, t: key.t + later }));
export const otherSide = (keys: Key[], later: number): Key[] => again(keys.map(mirrored), later);
