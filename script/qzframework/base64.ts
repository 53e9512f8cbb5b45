const DIGITS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/';
const PADDING = 64;
const FOREIGN = /[^A-Za-z0-9+/=]/g;

function reverseTable(): Uint8Array {
  const table = new Uint8Array(256);
  for (let i = 0; i <= PADDING; i++) table[`${DIGITS}=`.charCodeAt(i)] = i;
  return table;
}

/** Texts (as UTF-8) and bytes to Base64 and back. */
export class Base64 {
  static readonly _keyStr = `${DIGITS}=`;
  /** Character code to digit; 0 for characters that are none. */
  static readonly lookup = reverseTable();
  /** The platform's own functions are never used. */
  static readonly nativeBase64 = false;

  /** CR LF in the text becomes LF. */
  static encode(text: string): string {
    return Base64.encodeArrayBuffer(toBytes(Base64._utf8_encode(text)));
  }

  /** Never fails: foreign characters are left out, what is missing at the end counts as 0. */
  static decode(base64: string): string {
    const clean = base64.replace(FOREIGN, '');
    let bytes = '';
    for (let i = 0; i < clean.length; i += 4) {
      const [a, b, c, d] = digitsAt(clean, i);
      bytes += String.fromCharCode((a << 2) | (b >> 4));
      if (c !== PADDING) bytes += String.fromCharCode(((b & 15) << 4) | (c >> 2));
      if (d !== PADDING) bytes += String.fromCharCode(((c & 3) << 6) | d);
    }
    return Base64._utf8_decode(bytes);
  }

  static encodeArrayBuffer(buffer: ArrayBuffer | Uint8Array): string {
    const bytes = buffer instanceof Uint8Array ? buffer : new Uint8Array(buffer);
    let text = '';
    for (let i = 0; i < bytes.length; i += 3) {
      const group = (bytes[i] << 16) | ((bytes[i + 1] ?? 0) << 8) | (bytes[i + 2] ?? 0);
      text +=
        DIGITS[group >> 18] + DIGITS[(group >> 12) & 63] + DIGITS[(group >> 6) & 63] + DIGITS[group & 63];
    }
    const missing = (3 - (bytes.length % 3)) % 3;
    return missing ? text.slice(0, -missing) + '='.repeat(missing) : text;
  }

  static decodeArrayBuffer(base64: string): ArrayBuffer {
    const padding = /={0,2}$/.exec(base64)![0].length;
    const bytes = new Uint8Array(Math.max(Math.floor((3 * base64.length) / 4 - padding), 0));
    fill(bytes, base64, bytes.length);
    return bytes.buffer;
  }

  /** Into a view of the given buffer, or into new bytes. */
  static decodeToUnit8Array(base64: string, target?: ArrayBuffer): Uint8Array {
    const digits = Base64.removePaddingChars(Base64.removePaddingChars(base64));
    const length = Math.floor((3 * digits.length) / 4);
    const bytes = target ? new Uint8Array(target) : new Uint8Array(length);
    fill(bytes, digits.replace(FOREIGN, ''), length);
    return bytes;
  }

  /** The padding counts for the buffer's length, so it may end in one or two zeros. */
  static decodeToArrayBuffer(base64: string): ArrayBuffer {
    const buffer = new ArrayBuffer(Math.floor((3 * base64.length) / 4));
    Base64.decodeToUnit8Array(base64, buffer);
    return buffer;
  }

  /** Whole numbers of `size` units each, lowest first. */
  static decodeToUnit32Array(base64: string, size = 1): Uint32Array {
    const units = Base64.decode(base64);
    const numbers = new Uint32Array(Math.floor(units.length / size));
    for (let i = 0; i < numbers.length; i++) {
      for (let j = 0; j < size; j++) numbers[i] += units.charCodeAt(i * size + j) << (8 * j);
    }
    return numbers;
  }

  static removePaddingChars(base64: string): string {
    return base64.endsWith('=') ? base64.slice(0, -1) : base64;
  }

  /** One character of the result stands for one byte. */
  static _utf8_encode(text: string): string {
    let bytes = '';
    for (const sign of text.replace(/\r\n/g, '\n')) {
      const code = sign.codePointAt(0)!;
      if (code < 0x80) bytes += sign;
      else if (code < 0x800) bytes += String.fromCharCode(0xc0 | (code >> 6), tail(code));
      else if (code < 0x10000) bytes += String.fromCharCode(0xe0 | (code >> 12), tail(code >> 6), tail(code));
      else bytes += String.fromCharCode(0xf0 | (code >> 18), tail(code >> 12), tail(code >> 6), tail(code));
    }
    return bytes;
  }

  /** Also reads older texts, in which signs beyond 16 bits were written as two halves of three bytes each. */
  static _utf8_decode(bytes: string): string {
    const at = (index: number) => (index < bytes.length ? bytes.charCodeAt(index) & 63 : 0);
    let text = '';
    for (let i = 0; i < bytes.length; ) {
      const first = bytes.charCodeAt(i);
      if (first < 0x80) {
        text += bytes[i];
        i += 1;
      } else if (first >= 0xc0 && first < 0xe0) {
        text += String.fromCharCode(((first & 31) << 6) | at(i + 1));
        i += 2;
      } else if (first >= 0xf0 && first < 0xf5) {
        const code = ((first & 7) << 18) | (at(i + 1) << 12) | (at(i + 2) << 6) | at(i + 3);
        text += String.fromCodePoint(Math.min(code, 0x10ffff));
        i += 4;
      } else {
        text += String.fromCharCode(((first & 15) << 12) | (at(i + 1) << 6) | at(i + 2));
        i += 3;
      }
    }
    return text;
  }
}

const tail = (bits: number) => 0x80 | (bits & 63);

const toBytes = (byteText: string) => Uint8Array.from(byteText, (sign) => sign.charCodeAt(0));

function digitsAt(base64: string, index: number): [number, number, number, number] {
  const digit = (offset: number) => Base64.lookup[base64.charCodeAt(index + offset)] ?? 0;
  return [digit(0), digit(1), digit(2), digit(3)];
}

/** Writes `length` bytes, three for each group of four characters; what lies beyond the end is dropped. */
function fill(bytes: Uint8Array, base64: string, length: number): void {
  const { lookup } = Base64;
  for (let i = 0, from = 0; i < length; i += 3, from += 4) {
    const b = lookup[base64.charCodeAt(from + 1)];
    const c = lookup[base64.charCodeAt(from + 2)];
    bytes[i] = (lookup[base64.charCodeAt(from)] << 2) | (b >> 4);
    bytes[i + 1] = (b << 4) | (c >> 2);
    bytes[i + 2] = (c << 6) | lookup[base64.charCodeAt(from + 3)];
  }
}
