/** A listener says itself what it expects. */
export type Listener = (payload: never) => void;

interface Attachment {
  owner: unknown;
  listener: Listener;
  removed: boolean;
}

/**
 * Named events, delivered at once. A listener runs with its owner as `this`; the same owner and
 * listener hear an event once. Lists are replaced, never changed, so listeners may attach and detach
 * while an event is under way: those added then wait for the next one, those removed are skipped.
 */
export class Dispatcher {
  private readonly attached = new Map<string, Attachment[]>();

  on(name: string, owner: unknown, listener: Listener): void {
    const list = this.attached.get(name) ?? [];
    if (list.some((a) => a.owner === owner && a.listener === listener)) return;
    this.attached.set(name, [...list, { owner, listener, removed: false }]);
  }

  off(name: string, owner: unknown, listener: Listener): void {
    const list = this.attached.get(name);
    const found = list?.find((a) => a.owner === owner && a.listener === listener);
    if (!list || !found) return;
    found.removed = true;
    if (list.length === 1) this.attached.delete(name);
    else
      this.attached.set(
        name,
        list.filter((a) => a !== found),
      );
  }

  /** Removes every listener of one event, or of all. */
  offAll(name?: string): void {
    const names = name === undefined ? [...this.attached.keys()] : [name];
    for (const each of names) {
      for (const attachment of this.attached.get(each) ?? []) attachment.removed = true;
      this.attached.delete(each);
    }
  }

  hasListener(name: string): boolean {
    return this.attached.has(name);
  }

  /** Calls every listener; what the first one throws reaches the sender after the others have heard. */
  event(name: string, payload?: unknown): void {
    const list = this.attached.get(name);
    if (!list) return;
    let failure: { error: unknown } | null = null;
    for (const attachment of list) {
      if (attachment.removed) continue;
      try {
        attachment.listener.call(attachment.owner, payload as never);
      } catch (error) {
        if (failure) console.error(`event ${name}: one more listener failed`, error);
        failure ??= { error };
      }
    }
    if (failure) throw failure.error;
  }
}
