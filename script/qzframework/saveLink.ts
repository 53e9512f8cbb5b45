import { Dispatcher, openSocket, type Socket } from '../../engine/core';
import { Const } from './const';
import { Timer } from './timer';
import { parseJson } from './values';

/** What the save server is asked to do, and with what. */
export interface RouteMessage {
  route: string;
  data?: unknown;
}

const ST_READ_HEAD = 1;
const ST_READ_DATA = 2;

/**
 * One connection to the developers' save server. A message on the wire is a header {"dataLength": n}
 * followed at once by n UTF-16 units of JSON. Events: open, close, error, data (the parsed value).
 */
export class SeasionWS extends Dispatcher {
  socket: Socket | null = null;
  revDataBuffer = '';
  readState = ST_READ_HEAD;
  head: { dataLength?: number } = {};
  instanceId = 0;
  uuid: string | null = null;

  setUuid(uuid: string): void {
    this.uuid = uuid;
  }

  setSocket(socket: Socket): void {
    this.socket = socket;
    socket.on('open', this, () => this.event('open'));
    socket.on('close', this, () => this.event('close'));
    socket.on('error', this, () => this.event('error'));
    socket.on('message', this, (text: string) => this.read(text));
  }

  write(value: unknown): void {
    const body = JSON.stringify(value);
    this.socket?.send(JSON.stringify({ dataLength: body.length }) + body);
  }

  close(): void {
    this.socket?.close();
  }

  private read(text: string): void {
    this.revDataBuffer += text;
    if (this.readState === ST_READ_HEAD) this.readHead();
    if (this.readState === ST_READ_DATA) this.readBody();
  }

  private readHead(): void {
    const header = /\{.+?\}/.exec(this.revDataBuffer)?.[0];
    if (!header) return;
    this.revDataBuffer = this.revDataBuffer.replace(header, '');
    const head = parseJson(header) as typeof this.head | null;
    // A header without a length would leave the reader waiting for ever: it is dropped.
    if (typeof head?.dataLength !== 'number') return;
    this.head = head;
    this.readState = ST_READ_DATA;
  }

  private readBody(): void {
    const length = this.head.dataLength!;
    if (this.revDataBuffer.length < length) return;
    const body = this.revDataBuffer.slice(0, length);
    this.revDataBuffer = this.revDataBuffer.slice(length);
    this.readState = ST_READ_HEAD;
    let value: unknown;
    try {
      value = JSON.parse(body);
    } catch (error) {
      console.error('ST_READ_DATA error:', error);
      return;
    }
    this.event('data', value);
  }
}

export class NetworkWS {
  /** Returns at once; the session says `open` or `error` later. */
  static newSeasion(address: string, port: number): SeasionWS {
    const url = `ws://${address}:${port}`;
    console.log(`连接地址:${url}`);
    const session = new SeasionWS();
    session.setSocket(openSocket(url));
    return session;
  }
}

/** Sends messages by route and hands received ones to the handler of their route. */
export class GameRemoteRouter {
  private readonly __seasion: SeasionWS | null;
  private readonly __registedRouter = new Map<string, (data: unknown) => void>();

  constructor(session?: SeasionWS | null) {
    this.__seasion = session ?? null;
    if (session) session.on('data', this, this.dispatch);
    else console.error('没有设置seasion');
  }

  get seasion(): SeasionWS | null {
    return this.__seasion;
  }

  sendMsgToServer(message: RouteMessage): void {
    this.__seasion?.write(message);
  }

  registerRouter(route: string, handler: (data: unknown) => void): void {
    if (route && handler) this.__registedRouter.set(route, handler);
  }

  private dispatch(message: RouteMessage | null): void {
    if (message?.route) this.__registedRouter.get(message.route)?.(message.data);
  }
}

type Tip = (text: string) => void;

const SAVE_SERVER_PORT = 8081;

/** Opens the link to the save server of this machine; it stands in `Const.GlobalRouter` while it is open. */
export function openSaveLink(showTip: Tip, onFailure: () => void): void {
  const session = NetworkWS.newSeasion('127.0.0.1', SAVE_SERVER_PORT);
  session.on('open', session, () => {
    Const.GlobalRouter = new GameRemoteRouter(session);
    Timer.callLater(1, () => showTip('链接存档服务器成功!可以存档！'));
  });
  session.on('close', session, () => {
    if (Const.GlobalRouter?.seasion === session) Const.GlobalRouter = null;
  });
  session.on('error', session, onFailure);
}

/**
 * The editors' way to save: asks the save server to write a value into a file of the project. Without a
 * link it only opens one, and the developer saves again.
 */
export function keepInFile(filePath: string, data: unknown, showTip: Tip): void {
  const sayFailure = () => showTip('链接存档服务器失败!请打开本地服务器!');
  if (!Const.GlobalRouter) {
    showTip('未链接存档服务器,尝试重新连接!');
    openSaveLink(showTip, sayFailure);
    return;
  }
  try {
    Const.GlobalRouter.sendMsgToServer({ route: 'keepInFile', data: { filePath, data } });
  } catch (error) {
    console.warn('saveLink: the value was not sent', error);
    sayFailure();
  }
}
