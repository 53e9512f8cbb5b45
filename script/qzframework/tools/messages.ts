import { type ListenerMap, type Message, MsgHandler } from '../msgHandler';
import { toolsState } from './state';

function handle(): MsgHandler {
  toolsState.msgHander ??= new MsgHandler();
  return toolsState.msgHander;
}

export function registerListeners(listeners: ListenerMap): void {
  handle().registerListeners(listeners);
  handle().startProcMsg();
}

export function sendMsg(...message: Message): void {
  handle().sendMsg(...message);
}
