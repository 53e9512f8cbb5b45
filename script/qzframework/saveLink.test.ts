/*
 * Follows a save from keepInFile to the text on the wire, and received text back to a route
 * handler, with no server running. The first test puts a fake in place of the global WebSocket and
 * drives its events by hand; the reading tests go round the socket layer and feed text straight
 * into a session. Const.GlobalRouter outlives a test, so it is emptied after each one, or the next
 * save would use the old link.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { frame, type Socket } from '../../engine/core';
import { Const } from './const';
import { GameRemoteRouter, keepInFile, SeasionWS } from './saveLink';

class FakeSocket {
  static last: FakeSocket;
  static readonly OPEN = 1;
  /**
   * Follows the WebSocket numbering: 0 connecting, 1 open, 2 closing, 3 closed.
   */
  readyState = 0;
  sent: string[] = [];
  onopen = () => {};
  onclose = () => {};
  onerror = () => {};
  onmessage = (_message: { data: string }) => {};
  constructor(readonly url: string) {
    FakeSocket.last = this;
  }
  send(text: string) {
    this.sent.push(text);
  }
  close() {
    this.readyState = 3;
    this.onclose();
  }
  open() {
    this.readyState = 1;
    this.onopen();
  }
}

beforeEach(() => {
  vi.stubGlobal('WebSocket', FakeSocket);
  vi.spyOn(console, 'log').mockImplementation(() => {});
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  Const.GlobalRouter = null;
});

it('saves once the link is open, and says so when it is not', () => {
  const tip = vi.fn();
  const save = () => keepInFile('res/cfg/danceInfo.json', { name: '舞' }, tip);
  save();
  const socket = FakeSocket.last;
  expect(socket.url).toBe('ws://127.0.0.1:8081');
  socket.open();
  // The success tip waits on a one-second Timer that runs on frames, so they are stepped by hand.
  for (let i = 0; i < 61; i++) frame.step();
  expect(tip.mock.calls.flat()).toEqual(['未链接存档服务器,尝试重新连接!', '链接存档服务器成功!可以存档！']);
  save();
  const body = '{"route":"keepInFile","data":{"filePath":"res/cfg/danceInfo.json","data":{"name":"舞"}}}';
  // The length counts UTF-16 units: 舞 adds 1, not its three UTF-8 bytes.
  expect(socket.sent).toEqual([`{"dataLength":${body.length}}${body}`]);

  // No close event has come yet, so the router still stands and keepInFile tries to send; the
  // error is caught there and becomes the tip.
  socket.readyState = 2;
  save();
  expect(tip).toHaveBeenLastCalledWith('链接存档服务器失败!请打开本地服务器!');
  socket.close();
  expect(Const.GlobalRouter).toBeNull();
  save();
  expect(FakeSocket.last).not.toBe(socket);
  FakeSocket.last.onerror();
  expect(tip).toHaveBeenLastCalledWith('链接存档服务器失败!请打开本地服务器!');
});

describe('reading', () => {
  const packed = (value: unknown) => {
    const body = JSON.stringify(value);
    return `{"dataLength":${body.length}}${body}`;
  };
  function listen() {
    const session = new SeasionWS();
    const socket = {
      on: (name: string, _owner: unknown, hear: (text: string) => void) => hears.set(name, hear),
    };
    const hears = new Map<string, (text: string) => void>();
    session.setSocket(socket as unknown as Socket);
    const heard: unknown[] = [];
    const router = new GameRemoteRouter(session);
    router.registerRouter('say', (data) => heard.push(data));
    return { heard, receive: hears.get('message')! };
  }

  it('puts frames together and takes them apart', () => {
    const { heard, receive } = listen();
    const first = packed({ route: 'say', data: '你好' });
    // The header takes 17 units and announces 27, so only 13 units of the body are here and the
    // session waits.
    receive(first.slice(0, 30));
    expect(heard).toEqual([]);
    receive(first.slice(30) + packed({ route: 'say', data: 2 }));
    expect(heard).toEqual(['你好']);
    // One read hands on at most one message; the second stays in the buffer until the next call,
    // even one that brings no text.
    receive('');
    expect(heard).toEqual(['你好', 2]);
  });

  it('gets over what it can not read', () => {
    const { heard, receive } = listen();
    receive('{"length":4}');
    // The three units are cut from the buffer before they are parsed, so a body that is no JSON
    // costs only itself.
    receive('{"dataLength":3}{x}');
    for (const value of [null, 5, { data: 1 }, { route: 'other' }]) receive(packed(value));
    receive(packed({ route: 'say', data: 'still here' }));
    expect(heard).toEqual(['still here']);
  });
});
