/** Which games the platform is asked for: one, all of them, or all with what a visit brings. */
export type JumpKind = 'single' | 'list' | 'reward';

/** Another game, as the platform describes it. */
export interface JumpEntry {
  index: string;
  gameId?: string;
  /** Address of the picture. */
  url: string;
  /** Pairs of item and count. */
  rewards?: [itemId: number, count: number][];
  /** The reward has been paid. */
  bReceived?: boolean;
}

/** The games of a reply, of which nothing is checked yet. */
export const readGames = (jumpInfo: unknown): JumpEntry[] =>
  Array.isArray(jumpInfo) ? jumpInfo.filter((entry) => entry && typeof entry === 'object') : [];

/** The platform's answer, which every open view hears. */
export interface JumpList {
  type: JumpKind;
  jumpInfo: JumpEntry[];
}
