/** Movements that clips of jointed figures are made from. */
import type { Key, Movement, SkeletonClip } from '../../engine/2d/skeletonFile';

export type Tracks = SkeletonClip['tracks'];

const STEPS = 12;
const isShare = (movement: Movement) => movement.startsWith('scale') || movement === 'alpha';

/** To and fro without end: by `amount` to either side, `times` in a clip, starting at `phase` (a share of the way). */
export function swing(
  part: string,
  movement: Movement,
  amount: number,
  { times = 1, phase = 0 } = {},
): (ms: number) => Tracks {
  return (ms) => {
    const keys: Key[] = Array.from({ length: STEPS * times + 1 }, (_, step) => {
      const turn = 2 * Math.PI * (step / STEPS + phase);
      const value = (isShare(movement) ? 1 : 0) + amount * Math.sin(turn);
      return [Math.round((ms * step) / STEPS / times), Number(value.toFixed(3)), 'linear'];
    });
    return { [part]: { [movement]: keys } };
  };
}

/** Breathing: a little taller and narrower, then back. */
export const breathe =
  (part: string, share = 0.012, times = 1) =>
  (ms: number): Tracks => ({
    [part]: {
      ...swing(part, 'scaleY', share, { times })(ms)[part],
      ...swing(part, 'scaleX', -share * 0.6, { times })(ms)[part],
    },
  });

/** Eyes close at these shares of the clip. */
export const blink =
  (part: string, ...at: number[]) =>
  (ms: number): Tracks => ({
    [part]: {
      scaleY: [
        [0, 1],
        ...at.flatMap((share): Key[] => [
          [Math.round(ms * share), 1],
          [Math.round(ms * share) + 70, 0.08],
          [Math.round(ms * share) + 170, 1],
        ]),
      ],
    },
  });

/** Keys as they stand. */
export const keys = (part: string, movements: Partial<Record<Movement, Key[]>>) => (): Tracks => ({
  [part]: movements,
});

export function clip(ms: number, ...moves: ((ms: number) => Tracks)[]): SkeletonClip {
  const tracks: Tracks = {};
  for (const move of moves)
    for (const [part, movements] of Object.entries(move(ms)))
      tracks[part] = { ...tracks[part], ...movements };
  return { ms, tracks };
}
