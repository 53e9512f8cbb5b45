import { Script } from '../../../engine/core';
import { bindListeners, type ListenerMap, type Message, MsgHandler } from '../msgHandler';

/** A class that a function may derive another from. */
// biome-ignore lint/suspicious/noExplicitAny: the language allows no other arguments there
export type Extendable<Instance = object> = new (...args: any[]) => Instance;

/** Gives a class a handle on the message bus that lives as long as its instance. */
export function withMessages<Base extends Extendable>(base: Base) {
  return class extends base {
    readonly _msgHander = startedHandle();

    /** The listeners run with this object as `this`. */
    registerListeners(listeners: ListenerMap): void {
      this._msgHander.registerListeners(bindListeners(listeners, this));
    }

    sendMsg(...message: Message): void {
      this._msgHander.sendMsg(...message);
    }

    onDestroy(): void {
      this._msgHander.stopProcMsg();
    }
  };
}

function startedHandle(): MsgHandler {
  const handle = new MsgHandler();
  handle.startProcMsg();
  return handle;
}

/** Base of scripts that hear messages until they are destroyed. */
export class Script2DEvent extends withMessages(Script) {}

/** The same for the bodies and the world of the 2D physics. */
export class Script2dEvent extends withMessages(Script) {}
