/** Text by key that outlives the page. `setItem` throws when the store is full. */
export interface TextStore {
  getItem(key: string): string | null;
  setItem(key: string, text: string): void;
  removeItem(key: string): void;
}

export class MemoryStore implements TextStore {
  readonly items = new Map<string, string>();
  getItem(key: string): string | null {
    return this.items.get(key) ?? null;
  }
  setItem(key: string, text: string): void {
    this.items.set(key, text);
  }
  removeItem(key: string): void {
    this.items.delete(key);
  }
}

function pageStore(): TextStore {
  try {
    const store = globalThis.localStorage;
    store.getItem('');
    return store;
  } catch {
    // Node, a private window or a page without the right to store: the game runs, for this visit.
    return new MemoryStore();
  }
}

let store: TextStore | null = null;
const current = () => {
  store ??= pageStore();
  return store;
};

export const storage = {
  getItem: (key: string) => current().getItem(key),
  setItem: (key: string, text: string) => current().setItem(key, text),
  removeItem: (key: string) => current().removeItem(key),
  /** Puts another store in place, as tests do. */
  use(other: TextStore): void {
    store = other;
  },
};
