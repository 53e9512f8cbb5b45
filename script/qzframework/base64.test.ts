/*
 * Pins down what `Base64` writes and reads, odd and older input included, and then the photos that
 * `Tools` turns into text and back. The two groups share no data; the photo tests first hand
 * `useDrawing` the texture and render target classes.
 */
import { describe, expect, it, vi } from 'vitest';
import { Texture2D } from '../../engine/2d';
import { Camera, RenderTarget } from '../../engine/3d';
import { Base64 } from './base64';
import { useDrawing } from './drawing';
import { Tools } from './tools';

const bytesOf = (text: string) => new TextEncoder().encode(text);

describe('Base64', () => {
  it.each([
    ['', ''],
    ['f', 'Zg=='],
    ['fo', 'Zm8='],
    ['foo', 'Zm9v'],
    ['foobar', 'Zm9vYmFy'],
  ])('writes the bytes of %j as %j', (text, base64) => {
    expect(Base64.encodeArrayBuffer(bytesOf(text))).toBe(base64);
    expect(new Uint8Array(Base64.decodeArrayBuffer(base64))).toEqual(bytesOf(text));
    expect(Base64.decodeToUnit8Array(base64)).toEqual(bytesOf(text));
  });

  it.each(['plain', '舞蹈', 'ä–é', '💃 dances 🩰', '\u0000\n'])('keeps the text %j', (text) => {
    expect(Base64.encode(text)).toBe(Buffer.from(text).toString('base64'));
    expect(Base64.decode(Base64.encode(text))).toBe(text);
  });

  it('reads signs beyond 16 bits also where they were written in halves', () => {
    // Two halves of three bytes each: ed a0 bd reads as d83d and ed b2 83 as dc83, which side by
    // side form one sign.
    const halves = Uint8Array.of(0xed, 0xa0, 0xbd, 0xed, 0xb2, 0x83);
    expect(Base64.decode(Base64.encodeArrayBuffer(halves))).toBe('💃');
  });

  it('passes over foreign characters and joins line ends', () => {
    expect(Base64.decode('6Iie\n 6LmI')).toBe('舞蹈');
    expect(Base64.encode('a\r\nb')).toBe(Base64.encode('a\nb'));
    expect(Base64.decode('\u4e00')).toBe('');
  });

  it('gives numbers and padded buffers', () => {
    // Four characters count as 3 bytes, padding included, so the single decoded byte is followed
    // by two zeros.
    expect(new Uint8Array(Base64.decodeToArrayBuffer('Zg=='))).toEqual(Uint8Array.of(0x66, 0, 0));
    expect(Base64.removePaddingChars('Zg==')).toBe('Zg=');
    // Five bytes at four to a number give floor(5 / 4) = 1 number; the fifth byte is dropped.
    const numbers = Base64.decodeToUnit32Array(Base64.encodeArrayBuffer(Uint8Array.of(1, 2, 3, 4, 5)), 4);
    expect([...numbers]).toEqual([0x04030201]);
  });
});

describe('photos', () => {
  useDrawing({ Texture2D, RenderTarget });

  it('come back as they were', () => {
    // These 48 bytes all differ, as 37 shares no factor with 256, so swapped rows or channels
    // would show.
    const pixels = Uint8Array.from({ length: 4 * 3 * 4 }, (_, i) => (i * 37) % 256);
    const text = Tools.encodeTexture(Texture2D.fromPixels(pixels, 4, 3));
    expect(Tools.decodeTexture(text, 4, 3).readPixels()).toEqual(pixels);
  });

  it('are blank when the text is damaged or of another size', () => {
    const log = vi.spyOn(console, 'error').mockImplementation(() => {});
    const blank = new Uint8Array(16);
    // `fill` changes `blank` itself: the picture is made of nines, so the zeros expected below
    // can't be the input coming back.
    const text = Tools.encodeTexture(Texture2D.fromPixels(blank.fill(9), 2, 2));
    expect(Tools.decodeTexture(text, 3, 3).readPixels()).toEqual(new Uint8Array(36));
    expect(Tools.decodeTexture(text.slice(4), 2, 2).readPixels()).toEqual(new Uint8Array(16));
    expect(log).toHaveBeenCalledTimes(3);
    log.mockRestore();
  });

  it('leave the camera as it was, also when drawing fails', () => {
    const camera = new Camera();
    expect(Tools.takeAPhoto(2, 2, camera).width).toBe(2);
    camera.render = () => {
      throw new Error('no context');
    };
    // The error has to reach the caller, yet the camera must have let go of its render target by
    // then.
    expect(() => Tools.takeAPhoto(2, 2, camera)).toThrow();
    expect(camera.renderTarget).toBeNull();
  });
});
