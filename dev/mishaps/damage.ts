import { MID_GAME, type Phones } from './phone';
import type { Tree } from './plan';

const GONE = { id: 987654, name: 'gone' };

const isTree = (value: unknown): value is Tree => value instanceof Object;
const mapTree = (tree: Tree, change: (value: unknown) => unknown) =>
  Array.isArray(tree)
    ? tree.map(change)
    : Object.fromEntries(Object.entries(tree).map(([key, value]) => [key, change(value)]));

type Damage = (value: unknown) => unknown;

/** Damages what lies so deep in a value, and every plain value above that. */
const atDepth =
  (depth: number, damage: Damage): Damage =>
  (value) =>
    depth > 0 && isTree(value) ? mapTree(value, atDepth(depth - 1, damage)) : damage(value);
const throughout = (damage: Damage) => atDepth(Number.POSITIVE_INFINITY, damage);

const wrongType: Damage = (value) => (typeof value === 'string' ? 7 : 'text');
const unknownId: Damage = (value) =>
  typeof value === 'number' ? GONE.id : typeof value === 'string' ? GONE.name : value;

/** Every list and map of ids gets one more entry, like its first, and is sound otherwise. */
function withStranger(value: unknown): unknown {
  if (!isTree(value)) return value;
  const tree = mapTree(value, withStranger);
  const [key, first] = Object.entries(tree)[0] ?? [];
  if (Array.isArray(tree)) return [...tree, isTree(first) ? first : GONE.id];
  return /\d$/.test(key ?? '') ? { ...tree, [GONE.id]: first } : tree;
}

/** What may befall a member of the record. */
export const DAMAGES: Record<string, Damage> = {
  'is a text': wrongType,
  'has fields of the wrong type': atDepth(1, wrongType),
  'has values of the wrong type': throughout(wrongType),
  'names nothing that the tables have': throughout(unknownId),
  'has entries that the tables do not have': withStranger,
  'is a list': () => [null],
  'has fields that are lists': atDepth(1, (value) => (Array.isArray(value) ? {} : [null])),
  'has entries that are null': atDepth(2, () => null),
  'has numbers that are 0': throughout((value) => (typeof value === 'number' ? 0 : value)),
  'has negative fractions': throughout((value) => (typeof value === 'number' ? -1.5 : value)),
  'has huge numbers': throughout((value) => (typeof value === 'number' ? 9e15 : value)),
};

/** Copies of a value with one field damaged in each, by the way to it. Of like entries only the first is taken. */
function eachField(value: unknown, damage: Damage): [string, unknown][] {
  if (!isTree(value)) return [['', damage(value)]];
  const keys = Object.keys(value).filter((key, index) => index === 0 || !/\d$/.test(key));
  return keys.flatMap((key) =>
    eachField(value[key], damage).map(([path, field]): [string, unknown] => [
      `.${key}${path}`,
      Object.assign(structuredClone(value), { [key]: field }),
    ]),
  );
}

export interface DamagedSave {
  name: string;
  /** Those that are damaged. */
  members: string[];
  record: Tree;
}

/** The mid-game record as today's game writes it, with all its members. */
export const wholeRecord = (phones: Phones) => phones.run(MID_GAME, (phone) => phone.call('wholeRecord'));
export const membersOf = (record: Tree) => Object.keys(record).filter((key) => isTree(record[key]));

export function damaged(record: Tree, members: string[], kind: string): DamagedSave {
  const spoilt = Object.fromEntries(members.map((member) => [member, DAMAGES[kind](record[member])]));
  const name = `${members.length > 1 ? 'every member' : members} ${kind}`;
  return { name, members, record: { ...record, ...spoilt } };
}

/** One field at a time names what the tables don't have, or has the wrong type. */
export const damagedFields = (record: Tree, member: string): DamagedSave[] =>
  Object.entries({ 'is unknown': unknownId, 'has the wrong type': wrongType }).flatMap(([kind, damage]) =>
    eachField(record[member], damage).map(([path, value]) => ({
      name: `${member}${path} ${kind}`,
      members: [member],
      record: { ...record, [member]: value },
    })),
  );

/** Starts from a damaged save, goes to the hub, and on to the screens that show what is damaged. Answers the faults. */
export const visitWith = (phones: Phones, { name, members, record }: DamagedSave, bNewPage = false) =>
  phones
    .run({ record: JSON.stringify(record), bNewPage }, (phone) => phone.call('visit', members))
    .then(
      (): string[] => [],
      (error: Error) => [`${name}: ${error.message}`],
    );
