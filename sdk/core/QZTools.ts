import { QZConfig } from '../config/QZConfig';
import { host } from '../host';
import { format, formatDate } from './format';
import { httpGet, httpPost, type SdkPostRequest, type SdkRequest } from './http';
import { isPlainObject } from './json';
import { QZConst } from './QZConst';

type ConsoleOutput = Pick<Console, 'log' | 'warn' | 'error'>;

const URL_SAFE = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_';

/** The small helpers of the SDK layer, which shares none with the game. Times are seconds. */
export class QZTools {
  private static pageConsole: ConsoleOutput | null = null;

  static time(): number {
    return host.now() / 1000;
  }

  static isOneDay(seconds1: number, seconds2: number): boolean {
    return new Date(seconds1 * 1000).toDateString() === new Date(seconds2 * 1000).toDateString();
  }

  /** 0 to 1 without arguments, 1 to n with one, min to max with two; whole numbers include both ends. */
  static random(min?: number, max?: number): number {
    const u = host.random();
    if (min === undefined) return u;
    if (max === undefined) return Math.trunc(u * min + 1);
    return Math.floor(u * (max - min + 1) + min);
  }

  static clampf(n: number, min: number, max: number): number {
    return Math.max(min, Math.min(max, n));
  }

  /** Maps n from the range ia..ib onto oa..ob; beyond the range its nearer end counts. */
  static scaleInRange(n: number, ia: number, ib: number, oa: number, ob: number): number {
    const inside = QZTools.clampf(n, Math.min(ia, ib), Math.max(ia, ib));
    return ((inside - ia) / (ib - ia)) * (ob - oa) + oa;
  }

  /** Walks the entries that hold a value, until the callback returns true. */
  static forEachMap<T>(
    map: Record<string, T> | null | undefined,
    // biome-ignore lint/suspicious/noConfusingVoidType: most callbacks return nothing
    callback: (key: string, value: NonNullable<T>) => boolean | void,
  ): void {
    if (!map || typeof map !== 'object') return;
    for (const key of Object.keys(map)) {
      const value = map[key];
      if (value === null || value === undefined) continue;
      if (callback(key, value) === true) return;
    }
  }

  static getObjSize(obj: unknown): number {
    if (Array.isArray(obj)) return obj.length;
    let size = 0;
    QZTools.forEachMap(obj as Record<string, unknown>, () => {
      size++;
    });
    return size;
  }

  /** A sorted copy; a field name with "-" before it sorts from high to low. */
  static sortArrayByField<T extends object>(array: T[], fields: string | string[]): T[] {
    const orders = [fields]
      .flat()
      .map((field) => (field.startsWith('-') ? { name: field.slice(1), sign: -1 } : { name: field, sign: 1 }))
      .filter((order) => order.name !== '');
    const read = (record: T, name: string) => (record as Record<string, unknown>)[name];
    return [...array].sort((a, b) => {
      for (const { name, sign } of orders) {
        if (read(a, name) === null || read(a, name) === undefined) continue;
        const difference = sign * (Number(read(a, name)) - Number(read(b, name)));
        if (difference) return difference;
      }
      return 0;
    });
  }

  static formatDate = formatDate;
  static format = format;

  static createRandomUserId(): string {
    return QZTools.compressUuid(QZTools.generateUUID());
  }

  static generateUUID(): string {
    let d = Math.floor(host.now());
    return 'xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx'.replace(/[xy]/g, (letter) => {
      const r = Math.trunc((d + host.random() * 16) % 16);
      d = Math.floor(d / 16);
      return (letter === 'x' ? r : (r & 3) | 8).toString(16);
    });
  }

  /** 36 characters become 22: the first two digits stay, every three others become two. */
  static compressUuid(uuid: string): string {
    const digits = uuid.replaceAll('-', '');
    const packed = digits.slice(2).replace(/.{3}/g, (group) => {
      const value = Number.parseInt(group, 16);
      return URL_SAFE[value >> 6] + URL_SAFE[value & 63];
    });
    return digits.slice(0, 2) + packed;
  }

  /** A deep copy of JSON-like data. A key such as `__proto__` stays a plain key. */
  static clone<T>(data: T): T {
    if (Array.isArray(data)) return data.map(QZTools.clone) as T;
    if (!isPlainObject(data)) return data;
    return Object.fromEntries(Object.entries(data).map(([key, value]) => [key, QZTools.clone(value)])) as T;
  }

  static httpGet(request: SdkRequest): void {
    httpGet(request);
  }

  static httpPost(request: SdkPostRequest): void {
    httpPost(request);
  }

  /** Lets the page's console print what `i_sdk_debug_mode` allows, the game's output included. */
  static _hack_console_print_method(): void {
    QZTools.pageConsole ??= { log: console.log, warn: console.warn, error: console.error };
    const mode = Number(QZConfig.getConfig()['i_sdk_debug_mode']);
    const levels = {
      log: QZConst.CONSOLE_OUTPUT_LEVEL_LOG,
      warn: QZConst.CONSOLE_OUTPUT_LEVEL_WARN,
      error: QZConst.CONSOLE_OUTPUT_LEVEL_ERROR,
    };
    for (const channel of ['log', 'warn', 'error'] as const) {
      console[channel] = mode >= levels[channel] ? QZTools.pageConsole[channel] : () => {};
    }
  }
}
