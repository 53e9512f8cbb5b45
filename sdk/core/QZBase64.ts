const STANDARD = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/=';

/** Base64 of a text's UTF-8 bytes. An alphabet of one's own has the same 65 characters, the pad last. */
export class QZBase64 {
  static _defaultKeyStr = STANDARD;

  static encode(input: string, customKeyStr?: string): string {
    const keys = customKeyStr || QZBase64._defaultKeyStr;
    const bytes = new TextEncoder().encode(input.replaceAll('\r\n', '\n'));
    const parts: string[] = [];
    for (let i = 0; i < bytes.length; i += 3) {
      const [a, b, c] = [bytes[i], bytes[i + 1], bytes[i + 2]];
      parts.push(
        keys[a >> 2] + keys[((a & 3) << 4) | ((b ?? 0) >> 4)],
        keys[b === undefined ? 64 : ((b & 15) << 2) | ((c ?? 0) >> 6)],
        keys[c === undefined ? 64 : c & 63],
      );
    }
    return parts.join('');
  }

  /** Passes over characters that are no Base64; throws when the bytes are no UTF-8 text. */
  static decode(input: string, customKeyStr?: string): string {
    const keys = customKeyStr || QZBase64._defaultKeyStr;
    const values = new Map([...keys.slice(0, 64)].map((key, value) => [key, value]));
    const bytes: number[] = [];
    let bits = 0;
    let count = 0;
    for (const character of input.replace(/[^A-Za-z0-9+/=]/g, '')) {
      const value = values.get(character);
      if (value === undefined) continue;
      bits = ((bits << 6) | value) & 0xffff;
      count += 6;
      if (count < 8) continue;
      count -= 8;
      bytes.push((bits >> count) & 0xff);
    }
    return new TextDecoder('utf-8', { fatal: true, ignoreBOM: true }).decode(new Uint8Array(bytes));
  }
}
