import { Dispatcher } from './events';

/** A text connection: events `open`, `message` (the text), `error`, `close`. */
export class Socket extends Dispatcher {
  private socket: WebSocket | null = null;

  /** Never throws: what the page forbids ends in `error`, after the caller could listen. */
  constructor(url: string) {
    super();
    try {
      this.socket = new WebSocket(url);
    } catch (error) {
      queueMicrotask(() => this.event('error', error));
      return;
    }
    this.socket.onopen = () => this.event('open');
    this.socket.onmessage = (message) => {
      if (typeof message.data === 'string') this.event('message', message.data);
    };
    this.socket.onerror = (error) => this.event('error', error);
    this.socket.onclose = () => this.event('close');
  }

  send(text: string): void {
    if (this.socket?.readyState !== WebSocket.OPEN) throw new Error('The connection is not open.');
    this.socket.send(text);
  }

  close(): void {
    this.socket?.close();
  }
}

export const openSocket = (url: string): Socket => new Socket(url);
