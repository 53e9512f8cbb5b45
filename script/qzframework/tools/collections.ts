import { clamp } from '../values';
import { toolsState } from './state';

type ValueOf<C> = NonNullable<C extends readonly (infer E)[] ? E : C[keyof C]>;

/**
 * Visits a record or list in key order (whole numbers ascending, then the others as they were added),
 * without missing and null values. The visitor ends the walk by returning true.
 */
export function forEachMap<C extends object>(
  collection: C | null | undefined,
  visit: (key: string, value: ValueOf<C>) => unknown,
): void {
  if (!collection) return;
  for (const key of Object.keys(collection)) {
    const value = (collection as Record<string, unknown>)[key];
    if (value === undefined || value === null) continue;
    if (visit(key, value as ValueOf<C>) === true) return;
  }
}

/** Length of a list, or number of a record's entries that are neither missing nor null. */
export function getObjSize(collection: object | null | undefined): number {
  if (!collection) return 0;
  if (Array.isArray(collection)) return collection.length;
  return Object.values(collection).filter((value) => value !== undefined && value !== null).length;
}

type Fields = Record<string, number>;

function compareByFields(a: Fields, b: Fields, fields: { name: string; descending: boolean }[]): number {
  for (const { name, descending } of fields) {
    if (a[name] === undefined || a[name] === null) continue;
    const difference = descending ? b[name] - a[name] : a[name] - b[name];
    if (Number.isNaN(difference)) return 0;
    if (difference !== 0) return difference;
  }
  return 0;
}

/** A new list sorted by one or more number fields; "-name" sorts by that field downwards. */
export function sortArrayByField<T>(list: readonly T[], fieldNames: string | readonly string[]): T[] {
  const names = typeof fieldNames === 'string' ? [fieldNames] : fieldNames;
  const fields = names
    .map((name) => ({ name: name.replace(/^-/, ''), descending: name.startsWith('-') }))
    .filter((field) => field.name !== '');
  return [...list].sort((a, b) => compareByFields(a as Fields, b as Fields, fields));
}

/** Sorts the list itself, by neighbours: right also for comparisons that contradict themselves. */
export function bubbleSort<T>(list: T[], compare: (a: T, b: T) => number): T[] {
  for (let sorted = 0; sorted < list.length; sorted++) {
    for (let j = 0; j < list.length - 1 - sorted; j++) {
      if (compare(list[j], list[j + 1]) > 0) [list[j], list[j + 1]] = [list[j + 1], list[j]];
    }
  }
  return list;
}

/** No bound: a real in [0, 1). One: a whole number from 1 to it. Two: a whole number from a to b. */
export function random(a?: number | null, b?: number | null): number {
  const share = toolsState.chance();
  const hasA = a !== undefined && a !== null;
  const hasB = b !== undefined && b !== null;
  if (hasA && hasB) return Math.floor(share * (b - a + 1) + a);
  return hasA ? Math.floor(share * a + 1) : share;
}

/** Maps n from the range ia..ib to the range oa..ob; either may run downwards. */
export function scaleInRange(n: number, ia: number, ib: number, oa: number, ob: number): number {
  const inside = clamp(n, Math.min(ia, ib), Math.max(ia, ib));
  return ((inside - ia) / (ib - ia)) * (ob - oa) + oa;
}

/** A random identifier, 8-4-4-4-12 hexadecimal digits. */
export function generateUUID(): string {
  return 'xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx'.replace(/[xy]/g, (place) =>
    (place === 'x' ? random(0, 15) : random(8, 11)).toString(16),
  );
}
