/** One value (a list of numbers) over the keys of a clip. */
export interface TrackKey {
  t: number;
  value: number[];
  /** Moves on without a stop instead of arriving with a snap. */
  flow: boolean;
  /** Length of the movement that ends here; before it the last pose is held. */
  move: number;
}

/** Speed left at the moment of arrival; it swings over the mark and comes back: follow-through. */
const SNAP = 0.55;
/** How long the swing over the mark lasts. */
const SETTLE = 0.7;

export function sample(keys: TrackKey[], t: number, snap = SNAP): number[] {
  const first = keys[0];
  if (t <= first.t || keys.length === 1) return first.value;
  let i = keys.length - 1;
  while (keys[i].t > t) i--;
  const from = keys[i];
  const to = keys[i + 1];
  const base = to ? between(keys, i, t, snap) : from.value;
  const before = keys[i - 1];
  if (!before || from.flow) return base;
  const arrival = Math.min(from.move, from.t - before.t);
  const settle = Math.min(SETTLE, to ? to.t - from.t : SETTLE);
  const w = Math.min(1, (t - from.t) / settle);
  const over = ((snap * settle) / arrival) * w * (1 - w) ** 2;
  return base.map((value, k) => value + (from.value[k] - before.value[k]) * over);
}

function between(keys: TrackKey[], i: number, t: number, snap: number): number[] {
  const from = keys[i];
  const to = keys[i + 1];
  const gap = to.t - from.t;
  if (!to.flow) {
    const span = Math.min(gap, to.move);
    const u = Math.max(0, (t - to.t + span) / span);
    const rise = u * u * (3 - 2 * u) + snap * u * u * (u - 1);
    return from.value.map((value, k) => value + (to.value[k] - value) * rise);
  }
  const u = (t - from.t) / gap;
  const [u2, u3] = [u * u, u * u * u];
  return from.value.map((value, k) => {
    const start = from.flow ? slope(keys, i, k) * gap : 0;
    const end = keys[i + 2]?.flow ? slope(keys, i + 1, k) * gap : 0;
    return (
      (2 * u3 - 3 * u2 + 1) * value +
      (u3 - 2 * u2 + u) * start +
      (3 * u2 - 2 * u3) * to.value[k] +
      (u3 - u2) * end
    );
  });
}

function slope(keys: TrackKey[], i: number, k: number): number {
  const before = keys[i - 1];
  const after = keys[i + 1];
  return before && after ? (after.value[k] - before.value[k]) / (after.t - before.t) : 0;
}
