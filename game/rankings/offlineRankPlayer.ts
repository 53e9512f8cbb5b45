import { sortArrayByField, stored } from '../../script/qzframework';
import { mgrPlayer } from '../economy/mgrPlayer';

/** What every row of every board has; the boards add what they rank by and what the player wears. */
export interface OfflineRankPlayer {
  uid: string;
  name: string;
  /** The place from 1 on when the board was last listed; 0 before. */
  rank: number;
}

/** How these fields, and an outfit, are read from the save record. */
export const STORED_PLAYER = { uid: stored.text, name: stored.text, rank: stored.count };
export const storedOutfit = stored.listOf(stored.idOf('part_db'));

const NAME_TRIES = 1000;
const FALLBACK_NAME = '神秘小舞者';

/** The identity of a generated player: `place` counts from 1. */
export const generatedUid = (place: number) => `random_${String(place).padStart(6, '0')}`;

/** A random name that no row bears. */
export function uniqueRandomName(rows: readonly OfflineRankPlayer[]): string {
  const taken = new Set(rows.map(({ name }) => name));
  for (let i = 0; i < NAME_TRIES; i++) {
    const name = mgrPlayer.calcRandomName();
    if (!taken.has(name)) return name;
  }
  return FALLBACK_NAME;
}

/** Writes each row's place in the list as it stands. */
export function numberRows<Row extends OfflineRankPlayer>(rows: Row[]): Row[] {
  for (const [index, row] of rows.entries()) row.rank = index + 1;
  return rows;
}

/** A new list of the same rows, highest first, with their places written. */
export function rankRows<Row extends OfflineRankPlayer>(rows: Row[], field: keyof Row & string): Row[] {
  return numberRows(sortArrayByField(rows, `-${field}`));
}
