import { Easing, Tween as LibraryTween } from '@tweenjs/tween.js';
import { frame } from './frame';

export type EaseFunction = (share: number) => number;

export const Ease = {
  linear: Easing.Linear.None,
  backOut: Easing.Back.Out,
  sineIn: Easing.Sinusoidal.In,
  sineOut: Easing.Sinusoidal.Out,
} satisfies Record<string, EaseFunction>;

type NumberProps = Record<string, number>;

type Timing = [ms: number, ease?: EaseFunction, complete?: () => void, update?: () => void];

interface Running {
  target: { destroyed?: boolean };
  tween: LibraryTween<object>;
  end: NumberProps;
  /** The step in which it started: it moves from the next one on. */
  bornAt: number;
  complete?: () => void;
  update?: () => void;
}

const running = new Map<object, Running>();

function start(target: object, end: NumberProps, timing: Timing): void {
  const [ms, ease = Ease.linear, complete, update] = timing;
  const tween = new LibraryTween(target).to(end, Math.max(ms, 0)).easing(ease).start(frame.time);
  running.delete(target);
  running.set(target, { target, tween, end, bornAt: frame.steps, complete, update });
  if (ms <= 0) Object.assign(target, end);
}

/** Moves number properties of any object. A target has one tween: a new one ends the old in silence. */
export const Tween = {
  to(target: object, props: NumberProps, ...timing: Timing): void {
    start(target, { ...props }, timing);
  },

  /** From the given values to those that the target has now. */
  from(target: object, props: NumberProps, ...timing: Timing): void {
    const end: NumberProps = {};
    for (const key in props) end[key] = (target as NumberProps)[key];
    Object.assign(target, props);
    start(target, end, timing);
  },

  clear(target: object): void {
    running.delete(target);
  },
};

function advance(entry: Running): void {
  const { target, tween, end } = entry;
  if (target.destroyed === true) {
    running.delete(target);
    return;
  }
  const goesOn = tween.update(frame.time);
  if (!goesOn) {
    running.delete(target);
    // Rounding must not leave a node beside its place.
    Object.assign(target, end);
  }
  entry.update?.();
  if (!goesOn) entry.complete?.();
}

frame.on('update', () => {
  for (const entry of running.values()) {
    if (entry.bornAt === frame.steps) continue;
    try {
      advance(entry);
    } catch (error) {
      console.error('tween: a callback failed', error);
    }
  }
});
