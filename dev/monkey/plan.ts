/** What the program that leads a play and the page that plays it tell each other. */

/**
 * - `new`: starts with an empty save; after the tutorial come reloads, jumps of the clock and network cuts.
 * - `rich`: well on her way, with plenty of everything and the same troubles.
 * - `tutorial`: plays the first lessons under random touches, and stops at their end.
 * - `pupil`: does what the finger shows, and goes to every lesson there is.
 */
export type PlayerKind = 'new' | 'rich' | 'tutorial' | 'pupil';

export interface Plan {
  kind: PlayerKind;
  seed: number;
  /** She stops after so many. */
  touches: number;
  /** A folder for pictures: of every lesson of a pupil, and of every place where somebody is stuck. */
  pictures?: string;
  /** The page's size; a tall phone if left out. */
  size?: { width: number; height: number };
}

export interface Finding {
  /** Warnings are worth a look; all other kinds are faults. */
  kind: 'warning' | 'exception' | 'bad amount' | 'bad label' | 'bad save' | 'stuck' | 'lesson';
  text: string;
  /** Who met it first and where, and what she did before. */
  story: string;
}

/** All that outlasts a reload. */
export interface Diary {
  clock: number;
  starts: number;
  touches: number;
  seconds: number;
  jumps: number;
  cuts: number;
  /** How often she has touched each thing. */
  touched: Record<string, number>;
  views: string[];
  /** Her last gestures. */
  recent: string[];
  findings: Finding[];
  /** What she owned when the page went. */
  amounts: Record<string, number> | null;
}

/** Why the page hands back: it can neither reload itself in time nor write a file. */
export type Pause = { why: 'done' | 'reload' } | { why: 'picture'; name: string; png: string };

export const newDiary = (): Diary => ({
  clock: new Date(2026, 2, 7, 9).getTime(),
  starts: 0,
  touches: 0,
  seconds: 0,
  jumps: 0,
  cuts: 0,
  touched: {},
  views: [],
  recent: [],
  findings: [],
  amounts: null,
});
