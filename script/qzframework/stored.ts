import { mgrCfg } from './cfg/mgrCfg';
import type { TableRows } from './cfg/tables';
import { getType } from './values';

/** Takes a value from storage if it is sound. What is not counts as absent, and the caller's default holds. */
export type Reader<Value> = (value: unknown) => Value | undefined;
export type Readers = Record<string, Reader<unknown>>;
type Read<Fields extends Readers> = { [Name in keyof Fields]: Exclude<ReturnType<Fields[Name]>, undefined> };

const entriesOf = (value: unknown) => (getType(value) === 'object' ? Object.entries(value as object) : null);

const where =
  <Value>(isSound: (value: unknown) => boolean): Reader<Value> =>
  (value) =>
    isSound(value) ? (value as Value) : undefined;

/** The sound ones of an object's fields; none where it is no object. */
function someOf<Fields extends Readers>(fields: Fields, value: unknown): Partial<Read<Fields>> {
  const given = new Map(entriesOf(value));
  const read = Object.entries(fields).map(([name, reader]) => [name, reader(given.get(name))]);
  return Object.fromEntries(read.filter(([, field]) => field !== undefined));
}

const numberFrom = (lowest: number, highest = Number.MAX_SAFE_INTEGER) =>
  where<number>((value) => typeof value === 'number' && value >= lowest && value <= highest);

/** The one way to read what was stored: a damaged field, or an id that an update has removed, costs only itself. */
export const stored = {
  /** Not below 0: times, gauges, scores. */
  number: numberFrom(0),
  numberFrom,
  /** Whole and not below 0. */
  count: where<number>((value) => Number.isSafeInteger(value) && (value as number) >= 0),
  flag: where<boolean>((value) => typeof value === 'boolean'),
  text: where<string>((value) => typeof value === 'string'),
  where,
  someOf,

  /** The key of a row that the table has. */
  idOf: (table: keyof TableRows) =>
    where<number>((value) => Number.isSafeInteger(value) && Boolean(mgrCfg.getDb(table)?.[value as number])),

  /** A list of its sound elements. Where places count, `gap` stands for one that is not. */
  listOf:
    <Value>(reader: Reader<Value>, gap?: Value): Reader<Value[]> =>
    (value) =>
      Array.isArray(value)
        ? value.map((element) => reader(element) ?? gap).filter((element) => element !== undefined)
        : undefined,

  /** A map of its sound entries. */
  mapOf:
    <Value>(reader: Reader<Value>): Reader<Record<string, Value>> =>
    (value) => {
      const read = entriesOf(value)?.map(([key, entry]) => [key, reader(entry)]);
      return read && Object.fromEntries(read.filter(([, entry]) => entry !== undefined));
    },

  /** An object that is of no use without all of the `needed` fields. */
  shape:
    <Needed extends Readers, Optional extends Readers = Record<never, never>>(
      needed: Needed,
      optional?: Optional,
    ): Reader<Read<Needed> & Partial<Read<Optional>>> =>
    (value) => {
      const read = someOf({ ...needed, ...optional }, value);
      const isWhole = entriesOf(value) && Object.keys(needed).every((name) => name in read);
      return isWhole ? (read as Read<Needed> & Partial<Read<Optional>>) : undefined;
    },
};
