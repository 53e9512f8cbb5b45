import { palmTwist } from './arm';
import { BALL } from './leg';
import { type Arm, type Bend, type Foot, mirrored, type Pose, type Side, type Triple } from './pose';
import { sample, type TrackKey } from './track';

/** A key pose on a beat. A part that it does not name moves on to the next key that does. */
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
  /** The hand that holds food; the food stays upright, however the hand turns. */
  holds?: Side;
}

/** All that the solver needs to know at one moment. */
export interface Moment extends Pick<Pose, 'at' | 'turn' | 'hip' | 'pelvis' | 'waist' | 'head' | 'food'> {
  holds?: Side;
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
  /** Where its ball stands: it stays there while her body turns. */
  place: Triple;
  yaw: number;
  heel: number;
  /** 1 if the hips must keep it within reach, 0 if it may fly. */
  firm: number;
}

const GRAVITY = 981;
const STEP_LIFT = 0.22;
/** A quick step stays low: centimetres for each second that it takes. */
const QUICK_LIFT = 22;
/** Seconds to the deepest point of the bend before and after a jump. */
const CROUCH = 0.11;

/** Picks the keys of one part; of two at the same moment the later one counts. */
const names =
  (part: keyof Key) =>
  (key: Key, i: number, keys: Key[]): boolean =>
    key[part] !== undefined &&
    !keys.some((other, k) => k > i && other[part] !== undefined && other.t - key.t < 0.001);

/**
 * Directions on a flat map with "forwards" in its middle and distances in radians. A straight line on it is the way
 * that an arm takes: from one side to the other, or from below to above, it passes in front of her.
 */
function flat([x, y, z]: Triple): [number, number] {
  const aside = Math.hypot(x, y);
  const scale = aside > 1e-6 ? Math.atan2(aside, z) / aside : 0;
  return [x * scale, y * scale];
}

function round(x: number, y: number): Triple {
  const angle = Math.hypot(x, y);
  const scale = angle > 1e-6 ? Math.sin(angle) / angle : 1;
  return [x * scale, y * scale, Math.cos(angle)];
}

/** Degrees by which a heel comes up when her weight is so many centimetres away from the foot. */
const lightened = (away: number): number => {
  const beyond = Math.max(0, away - 2);
  return (5 * beyond ** 2) / (beyond + 2);
};

interface Air {
  /** Of a jump. */
  height: number;
  /** How deep she bends for it before and after. */
  crouch: number;
  /** Degrees by which the toes point down. */
  point: number;
}

interface FootKey extends TrackKey {
  foot: Foot;
}

const BODY = ['bounce', 'hip', 'pelvis', 'waist', 'head', 'food'] as const;

/** Turns the keys of a clip into poses at any beat. Each part of the body has its own track. */
export class Timeline {
  private readonly tracks: Record<string, TrackKey[]> = {};
  private readonly steps: Record<Side, FootKey[]>;
  private readonly hops: { t: number; hop: number }[];

  constructor(
    private readonly move: Move,
    stance: Pose,
  ) {
    const rounds = move.loop ? [-2, -1, 0, 1, 2] : [0];
    const [walkX, walkZ] = move.walk ?? [0, 0];
    const own = move.keys
      .map(({ arms, ...key }) => ({ ...key, ...(arms && { armL: arms, armR: arms }) }))
      .sort((a, b) => a.t - b.t);
    const keys = rounds.flatMap((round) =>
      own.map((key) => ({ ...key, t: key.t + round * move.beats, round })),
    );
    const track = <Part extends keyof Pose>(
      part: Part,
      read: (value: Pose[Part]) => number[],
    ): TrackKey[] => {
      const named = keys.filter(names(part));
      if (named.length === 0) return [{ t: 0, value: read(stance[part]), flow: false, move: 1 }];
      return named.map((key) => ({
        t: key.t,
        value: read(key[part] as Pose[Part]),
        flow: key.flow ?? false,
        move: key.move ?? 0.85,
      }));
    };
    for (const part of BODY) this.tracks[part] = track(part, (value) => [value].flat());
    for (const part of ['armL', 'armR'] as const)
      this.tracks[part] = track(part, (arm) => [
        ...flat(arm.upper),
        ...flat(arm.fore),
        palmTwist(arm),
        arm.wrist ?? 0,
        arm.grip ?? 0,
        arm.shrug ?? 0,
      ]);
    this.tracks.turn = track('turn', (turn) => [turn]);
    this.tracks.at = track('at', (at) => [...at]);
    for (const { t, value } of this.tracks.at) {
      const round = Math.floor(t / move.beats);
      if (move.loop) [value[0], value[1]] = [value[0] + round * walkX, value[1] + round * walkZ];
    }
    this.hops = keys.filter((key) => key.hop).map(({ t, hop }) => ({ t, hop: hop! }));
    const steps = (side: Side): FootKey[] =>
      keys.filter(names(`foot${side}`)).map((key) => ({
        t: key.t,
        value: [],
        flow: key.flow ?? false,
        move: key.move ?? 0.7,
        foot: key[`foot${side}`]!,
      }));
    this.steps = { L: steps('L'), R: steps('R') };
  }

  at(beat: number): Moment {
    const { snap, drag } = this.move;
    const read = (part: string, late = 0, hard = snap): number[] =>
      sample(this.tracks[part], beat - late, hard);
    const [hipX, hipY, hipZ] = read('hip', -drag / 2, snap / 2) as Triple;
    const dip = read('bounce', 0, 0)[0] * ((1 + Math.cos(2 * Math.PI * beat)) / 2);
    const air = this.air(beat);
    // Chest and head nod along with the beat.
    const nodding = ([bow, turn, tilt]: number[], share: number): Bend => [bow + dip * share, turn, tilt];
    return {
      ...this.ground(beat),
      hip: [hipX, hipY - dip + air.height - air.crouch, hipZ],
      pelvis: read('pelvis', -drag / 2) as Triple,
      waist: nodding(read('waist'), 0.9),
      head: nodding(read('head', drag / 2), 0.8),
      food: read('food', 0, 0) as Triple,
      holds: this.move.holds,
      arms: { L: this.arm('armL', beat), R: this.arm('armR', beat) },
      feet: { L: this.foot('L', beat, air, hipX), R: this.foot('R', beat, air, -hipX) },
    };
  }

  private ground(beat: number): Pick<Pose, 'at' | 'turn'> {
    return {
      at: sample(this.tracks.at, beat, 0) as [number, number],
      turn: sample(this.tracks.turn, beat, 0)[0],
    };
  }

  /** The hand swings after the forearm, the forearm after the upper arm. */
  private arm(part: 'armL' | 'armR', beat: number): ArmMoment {
    const { snap, drag } = this.move;
    const [upper, fore, hand] = [0, drag / 2, drag].map((late) =>
      sample(this.tracks[part], beat - late, snap),
    );
    return {
      upper: round(upper[0], upper[1]),
      fore: round(fore[2], fore[3]),
      twist: fore[4],
      wrist: hand[5],
      grip: hand[6],
      shrug: upper[7],
    };
  }

  private air(beat: number): Air {
    const seconds = 60 / this.move.bpm;
    let [height, crouch, point] = [0, 0, 0];
    for (const { t, hop } of this.hops) {
      const flight = (2 * Math.sqrt((2 * hop) / GRAVITY)) / seconds;
      const u = (beat - t + flight) / flight;
      if (u > 0 && u < 1) {
        height += 4 * hop * u * (1 - u);
        point += Math.sin(Math.PI * u) * Math.min(34, hop * 4);
      }
      const bend = Math.min(10, 3 + hop * 0.4);
      const ground = (u < 0.5 ? t - flight - beat : beat - t) / (CROUCH / seconds);
      if (ground > 0 && ground < 2) crouch += (bend * (1 - Math.cos(Math.PI * ground))) / 2;
    }
    return { height, crouch, point };
  }

  private foot(side: Side, beat: number, air: Air, load: number): FloorFoot {
    const steps = this.steps[side];
    let i = steps.length - 1;
    while (i > 0 && steps[i].t > beat) i--;
    const from = steps[i];
    const to = steps[i + 1] ?? from;
    const span = to.flow ? to.t - from.t : Math.min(to.t - from.t, to.move);
    const u = span > 0 ? Math.min(1, Math.max(0, (beat - to.t + span) / span)) : 0;
    const a = this.onFloor(side, from, beat);
    const b = this.onFloor(side, to, beat);
    const way = Math.hypot(b.place[0] - a.place[0], b.place[2] - a.place[2]);
    const stepping = !from.foot.free && !to.foot.free && way > 1 && air.height <= 0;
    const ease = u * u * (3 - 2 * u);
    const arc = stepping ? Math.sin(Math.PI * ease) : 0;
    const mix = (p: number, q: number): number => p + (q - p) * ease;
    // The heel comes up when her weight is on the other foot, in a step and in a jump.
    const light = from.foot.free || to.foot.free ? 0 : lightened(-load);
    return {
      place: [
        mix(a.place[0], b.place[0]),
        mix(a.place[1], b.place[1]) +
          air.height +
          arc ** 2 * Math.min(9, 2.5 + way * STEP_LIFT, QUICK_LIFT * span * (60 / this.move.bpm)),
        mix(a.place[2], b.place[2]),
      ],
      yaw: mix(a.yaw, b.yaw),
      firm: mix(a.firm, b.firm),
      heel: mix(a.heel, b.heel) + 35 * Math.tanh((light + arc * (40 - 55 * u) + air.point) / 35),
    };
  }

  /** Where a foot key lies: planted as she stood when it came, or going round with her. */
  private onFloor(side: Side, { foot, t }: FootKey, beat: number): FloorFoot {
    const { at, turn } = this.ground(foot.free ? beat : t + (foot.ahead ?? 0));
    const sign = side === 'L' ? 1 : -1;
    const angle = (turn * Math.PI) / 180;
    const [x, z] = [foot.x * sign, foot.z + BALL.z];
    return {
      place: [
        at[0] + x * Math.cos(angle) + z * Math.sin(angle),
        foot.y,
        at[1] - x * Math.sin(angle) + z * Math.cos(angle),
      ],
      yaw: turn + foot.out * sign,
      firm: foot.free && foot.y > 0 ? 0 : 1,
      heel: foot.heel,
    };
  }
}

/** The keys again, `later` beats on; with `mirror` for the other side. */
export const again = (keys: Key[], later: number): Key[] => keys.map((key) => ({ ...key, t: key.t + later }));
export const otherSide = (keys: Key[], later: number): Key[] => again(keys.map(mirrored), later);

/** Keys along `turns` rounds of a circle; `shape` gives the pose for each angle's cosine and sine. */
export function circle(
  from: number,
  to: number,
  turns: number,
  shape: (cos: number, sin: number) => Partial<Key>,
): Key[] {
  const count = Math.round(Math.abs(turns) * 6);
  return Array.from({ length: count + 1 }, (_, i) => {
    const angle = (i / count) * turns * 2 * Math.PI;
    return { t: from + ((to - from) * i) / count, flow: i > 0, ...shape(Math.cos(angle), Math.sin(angle)) };
  });
}
