/** What the program that leads a trial and the page that plays it tell each other. */

export type Tree = { [key: string]: unknown };

/** A start of the page. */
export interface Start {
  /** What the storage holds. */
  record: string;
  /** The page is loaded anew, also in a quick run. */
  bNewPage?: boolean;
}

/** All that she has, and all that she has done, by its place in the record: "player.items.2". No place holds 0. */
export type Holdings = Record<string, unknown>;

/** A state of the storage in the course of an action. */
export interface Moment {
  record: string;
  /** Where she was and what she had just done. */
  when: string;
  /** She has done all that the prize asks of her. */
  bEarned: boolean;
}

/** An action, played to its end without a reload. */
export interface Course {
  /** The first is that before her first tap. */
  moments: Moment[];
  end: Holdings;
  /** Places of the record that show the stake. */
  stake: string[];
  /** Places that she moves step by step while she plays, and keeps when she leaves. */
  steps: string[];
  /** Places that the action must change, or it was not played as the table means it. */
  prize: string[];
}
