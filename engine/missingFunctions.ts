/**
 * Gives old browsers (Chromium 80 to 97, Safari 15.0 to 15.3) the functions that the game and its libraries call. The
 * page runs this before all other code. The test of the built site names each function that is still missing.
 */

type Check = (entry: unknown, index: number, list: ArrayLike<unknown>) => unknown;

function at(this: ArrayLike<unknown>, index: number): unknown {
  return this[index < 0 ? this.length + index : index];
}

function findLastIndex(this: ArrayLike<unknown>, isRight: Check): number {
  let i = this.length - 1;
  while (i >= 0 && !isRight(this[i], i, this)) i--;
  return i;
}

function findLast(this: ArrayLike<unknown>, isRight: Check): unknown {
  return this[findLastIndex.call(this, isRight)];
}

function replaceAll(this: string, old: string | RegExp, by: string): string {
  const pattern = typeof old === 'string' ? new RegExp(old.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&'), 'g') : old;
  return this.replace(pattern, by);
}

const hasOwn = (owner: object, name: PropertyKey) => Boolean(Object.getOwnPropertyDescriptor(owner, name));

/** Enough for what is cloned here: data as it stands in JSON files. */
const cloneData = (data: unknown) => JSON.parse(JSON.stringify(data));

/** Keeps what it should let go: a little memory, on few phones. */
class StrongRef<T> {
  constructor(private readonly thing: T) {}
  deref = (): T => this.thing;
}

/** Never tells that something is gone. */
class SilentRegistry {
  register(): void {}
  unregister(): void {}
}

export const FUNCTIONS: [owner: object, functions: Record<string, unknown>][] = [
  [globalThis, { structuredClone: cloneData, WeakRef: StrongRef, FinalizationRegistry: SilentRegistry }],
  [Object, { hasOwn }],
  [Array.prototype, { at, findLast, findLastIndex }],
  [Object.getPrototypeOf(Uint8Array.prototype), { at, findLast, findLastIndex }],
  [String.prototype, { at, replaceAll }],
];

for (const [owner, functions] of FUNCTIONS)
  for (const [name, value] of Object.entries(functions))
    if (!(name in owner)) Object.defineProperty(owner, name, { value, configurable: true, writable: true });

// Old scripts of others add to all objects what shows in loops over them, and the libraries would take it for their own.
for (const owner of [Object.prototype, Array.prototype])
  for (const name of Object.keys(owner)) Reflect.defineProperty(owner, name, { enumerable: false });
