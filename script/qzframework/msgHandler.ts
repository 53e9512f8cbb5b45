import { Dispatcher, type Listener } from '../../engine/core';

/**
 * Every message with what it carries; `undefined` for nothing. Whoever announces one adds it from the file
 * `messages.ts` of its own folder, so that this layer need not know the features.
 */
export interface Messages {
  /** The save record was replaced: read your member again. */
  MSG_RECORD_RESET: undefined;
  /** The record is now that of another page, where the player was meanwhile: whatever is open shows an old state. */
  MSG_RECORD_TAKEN_OVER: undefined;
}

export type MessageName = keyof Messages;
/** A message's name and, if it carries anything, its payload. */
export type Message = {
  [Name in MessageName]: Messages[Name] extends undefined ? [name: Name] : [name: Name, data: Messages[Name]];
}[MessageName];
/** Message name to listener; entries without a listener are ignored. */
export type ListenerMap = { [Name in MessageName]?: ((payload: Messages[Name]) => void) | null };

/** The same map, its listeners bound to one receiver. */
export function bindListeners(listeners: ListenerMap, receiver: object): ListenerMap {
  const entries: [string, Listener | null][] = Object.entries(listeners);
  return Object.fromEntries(entries.map(([name, listener]) => [name, listener?.bind(receiver)]));
}

/**
 * A participant's handle on the message bus: it registers what its owner wants to hear, starts and stops
 * hearing, and sends. All handles share one dispatcher, so a message reaches every listener at once.
 */
export class MsgHandler {
  static globalEventDis: Dispatcher | null = null;

  readonly eventTarget: Dispatcher;
  readonly registeredListeners = new Map<string, Listener[]>();
  readonly startedListeners = new Map<string, Listener[]>();
  bStarted = false;

  constructor(dispatcher?: Dispatcher) {
    MsgHandler.globalEventDis ??= new Dispatcher();
    this.eventTarget = dispatcher ?? MsgHandler.globalEventDis;
  }

  registerListeners(listeners: ListenerMap): void {
    for (const [name, listener] of Object.entries(listeners)) {
      if (listener) addOnce(this.registeredListeners, name, listener);
    }
    if (this.bStarted) this.startProcMsg();
  }

  startProcMsg(): void {
    this.bStarted = true;
    for (const [name, listeners] of this.registeredListeners) {
      for (const listener of listeners) {
        if (addOnce(this.startedListeners, name, listener)) this.eventTarget.on(name, this, listener);
      }
    }
  }

  /** Stops hearing and forgets what was registered. */
  stopProcMsg(): void {
    for (const [name, listeners] of this.startedListeners) {
      for (const listener of listeners) this.eventTarget.off(name, this, listener);
    }
    this.bStarted = false;
    this.registeredListeners.clear();
    this.startedListeners.clear();
  }

  /** Every listener has heard the message when this returns. A stopped handle can send too. */
  sendMsg(...[name, data]: Message): void {
    try {
      this.eventTarget.event(name, data);
    } catch (error) {
      console.warn('MsgHandler.sendMsg has exception', error);
    }
  }
}

function addOnce(lists: Map<string, Listener[]>, name: string, listener: Listener): boolean {
  const list = lists.get(name);
  if (!list) lists.set(name, [listener]);
  else if (list.includes(listener)) return false;
  else list.push(listener);
  return true;
}
