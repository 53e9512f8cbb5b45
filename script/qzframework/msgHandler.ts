import { Dispatcher } from '../../engine/core';

export type MsgListener = (payload?: any) => void;
/** Message name to listener; entries without a listener are ignored. */
export type ListenerMap = Record<string, MsgListener | null | undefined>;

/** The same map, its listeners bound to one receiver. */
export function bindListeners(listeners: ListenerMap, receiver: object): ListenerMap {
  const bound: ListenerMap = {};
  for (const name in listeners) bound[name] = listeners[name]?.bind(receiver);
  return bound;
}

/**
 * A participant's handle on the message bus: it registers what its owner wants to hear, starts and stops
 * hearing, and sends. All handles share one dispatcher, so a message reaches every listener at once.
 */
export class MsgHandler {
  static globalEventDis: Dispatcher | null = null;

  readonly eventTarget: Dispatcher;
  readonly registeredListeners = new Map<string, MsgListener[]>();
  readonly startedListeners = new Map<string, MsgListener[]>();
  bStarted = false;

  constructor(dispatcher?: Dispatcher) {
    MsgHandler.globalEventDis ??= new Dispatcher();
    this.eventTarget = dispatcher ?? MsgHandler.globalEventDis;
  }

  registerListeners(listeners: ListenerMap): void {
    for (const name of Object.keys(listeners)) {
      const listener = listeners[name];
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
  sendMsg(name: string, data?: unknown): void {
    try {
      this.eventTarget.event(name, data);
    } catch (error) {
      console.warn('MsgHandler.sendMsg has exception', error);
    }
  }
}

function addOnce(lists: Map<string, MsgListener[]>, name: string, listener: MsgListener): boolean {
  const list = lists.get(name);
  if (!list) lists.set(name, [listener]);
  else if (list.includes(listener)) return false;
  else list.push(listener);
  return true;
}
