import { format } from '../format';
import { forEachMap, random } from './collections';
import { toolsState } from './state';

/** Draws a row by whole-number weights. Null, with a warning, when a row has no weight. */
export function calcWheelTarget<T extends object>(
  rows: readonly T[],
  weightField: keyof T & string,
): T | null {
  const weights = rows.map((row) => Number.parseInt(String(row[weightField]), 10));
  if (weights.some(Number.isNaN)) {
    console.warn(format('Tools.calcWheelTarget weight field not found! key=[%s]', weightField));
    return null;
  }
  let rest = random(weights.reduce((sum, weight) => sum + weight, 0));
  for (const [index, row] of rows.entries()) {
    if (rest <= weights[index]) return row;
    rest -= weights[index];
  }
  return null;
}

/** Draws an entry of a list or record by weights; null when none has any. */
export function RoundTableProbability<T extends object>(
  rows: readonly T[] | Record<string, T | null | undefined> | null | undefined,
  weightField: keyof T & string,
): T | null {
  const entries: { row: T; weight: number }[] = [];
  forEachMap(rows, (_key, row) => {
    entries.push({ row, weight: Number(row[weightField]) });
  });
  const point = toolsState.chance() * entries.reduce((sum, { weight }) => sum + weight, 0);
  let cursor = 0;
  for (const { row, weight } of entries) {
    if (weight > 0 && point <= cursor + weight) return row;
    cursor += weight;
  }
  return null;
}

/** One entry of a list, each with the same chance. An empty list gives nothing. */
export function pickOne<T>(list: readonly T[]): T {
  return list[random(list.length) - 1];
}
