import { QZConst } from './QZConst';

/** Payloads may come from outside in any form; each listener checks what it reads. */
// biome-ignore lint/suspicious/noExplicitAny: it comes from outside
export type EventData = any;
export type EventCallback = (event: QZEvent) => void;

/** One dispatch on its way through the listeners. */
export class QZEvent {
  bPropagationStoped = false;
  returnValue: unknown = null;

  constructor(
    public type: string,
    public data: EventData,
  ) {}

  stopImmediatePropagation(): void {
    this.bPropagationStoped = true;
  }

  isPropagationStoped(): boolean {
    return this.bPropagationStoped;
  }

  /** Answers the asker, which also ends the walk unless `bDonotStop`; null answers nothing. */
  setReturnValue(value: unknown, bDonotStop = false): void {
    if (value === null || value === undefined) return;
    this.returnValue = value;
    if (!bDonotStop) this.stopImmediatePropagation();
  }

  getReturnValue(): unknown {
    return this.returnValue;
  }
}

export class QZEventListener {
  constructor(
    public type: string,
    public priority: number,
    public callback: EventCallback,
  ) {}

  /** True when the callback ran to its end. */
  triggerCallback(event: QZEvent): boolean {
    if (typeof this.callback !== 'function') return false;
    try {
      this.callback(event);
      return true;
    } catch (error) {
      console.error('QZEventListener.triggerCallback has exception!', error);
      return false;
    }
  }
}

/**
 * The bus of the SDK layer. Modules never call one another for commands: they listen here, and priority
 * alone decides who answers. A listener that stops the event keeps it from those behind.
 */
export class QZEventDispatcher {
  private static instance: QZEventDispatcher | null = null;
  allListeners = new Map<string, QZEventListener[]>();

  static getInstance(): QZEventDispatcher {
    QZEventDispatcher.instance ??= new QZEventDispatcher();
    return QZEventDispatcher.instance;
  }

  /**
   * Highest priority first, equal ones in order of registration. A priority below `PRIORITY_NONE` removes
   * the callback instead and gives nothing back; a callback that is there already is refused.
   */
  addListener(type: string, priority: number, callback: EventCallback): boolean | undefined {
    if (priority < QZConst.PRIORITY_NONE) {
      this.removeListenerByCallback(type, callback);
      return undefined;
    }
    const listeners = this.allListeners.get(type) ?? [];
    this.allListeners.set(type, listeners);
    if (listeners.some((listener) => listener.callback === callback)) {
      console.warn('QZEventDispatcher._addListener callback already exists:', type);
      return false;
    }
    const behind = listeners.findIndex((listener) => listener.priority < priority);
    const place = behind < 0 ? listeners.length : behind;
    listeners.splice(place, 0, new QZEventListener(type, priority, callback));
    return true;
  }

  removeListenerByCallback(type: string, callback: EventCallback): void {
    const listeners = this.allListeners.get(type);
    if (!listeners) return;
    for (let i = listeners.length - 1; i >= 0; i--) {
      if (listeners[i].callback === callback) listeners.splice(i, 1);
    }
  }

  /** True when at least one listener ran to its end. */
  dispatch(typeOrEvent: string | QZEvent, data?: EventData): boolean {
    return this.walk('QZEventDispatcher.dispatch', toEvent(typeOrEvent, data));
  }

  dispatchWithReturn(typeOrEvent: string | QZEvent, data?: EventData): unknown {
    const event = toEvent(typeOrEvent, data);
    this.walk('QZEventDispatcher.dispatchWithReturn', event);
    return event.returnValue;
  }

  private walk(caller: string, event: QZEvent): boolean {
    // Not the data: they may hold a gift code, or a whole stored list.
    if (QZConst.B_INNER_DEBUG) console.log(caller, event.type);
    const listeners = this.allListeners.get(event.type);
    if (!listeners) {
      if (QZConst.B_INNER_DEBUG) console.log('  listeners not found');
      return false;
    }
    let called = false;
    for (let i = 0; i < listeners.length; i++) {
      if (listeners[i].triggerCallback(event)) called = true;
      if (event.bPropagationStoped) break;
    }
    return called;
  }
}

function toEvent(typeOrEvent: string | QZEvent, data: EventData): QZEvent {
  return typeOrEvent instanceof QZEvent ? typeOrEvent : new QZEvent(typeOrEvent, data);
}
