/*
 * Gives a node its events by handing calls on to a dispatcher of its own, and derives from the
 * registered names whether the node takes part in touches.
 */
import { Dispatcher, type Listener } from '../core/events';

/**
 * Only these names count for touches; a listener for `resize` alone leaves `listensToPointer`
 * false.
 */
const POINTER_EVENTS = ['press', 'move', 'release', 'out', 'click'];

/** The events of a node. */
export class Listened {
  protected readonly events = new Dispatcher();

  on(name: string, owner: unknown, listener: Listener): this {
    this.events.on(name, owner, listener);
    return this;
  }
  off(name: string, owner: unknown, listener: Listener): this {
    this.events.off(name, owner, listener);
    return this;
  }
  offAll(name?: string): this {
    this.events.offAll(name);
    return this;
  }
  event(name: string, payload?: unknown): void {
    this.events.event(name, payload);
  }
  hasListener(name: string): boolean {
    return this.events.hasListener(name);
  }
  /** Whether the node itself takes part in touches. */
  get listensToPointer(): boolean {
    return POINTER_EVENTS.some((name) => this.events.hasListener(name));
  }
}
