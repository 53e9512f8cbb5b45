import { unzlibSync, zlibSync } from 'fflate';
import type { Texture2D } from '../../../engine/2d';
import type { Camera } from '../../../engine/3d';
import { Base64 } from '../base64';
import { drawing } from '../drawing';

/** A picture of what a camera sees; its pixels can be read. */
export function takeAPhoto(width: number, height: number, camera: Camera): Texture2D {
  const target = new drawing.RenderTarget(width, height);
  const shownOn = camera.renderTarget;
  try {
    camera.renderTarget = target;
    camera.render();
    return drawing.Texture2D.fromPixels(target.readPixels(), width, height);
  } finally {
    camera.renderTarget = shownOn;
    target.destroy();
  }
}

export function compressArr(bytes: Uint8Array): Uint8Array {
  return zlibSync(bytes);
}

/** Null, with a line in the log, when the stream is damaged. */
export function decompressArr(stream: Uint8Array): Uint8Array | null {
  try {
    return unzlibSync(stream);
  } catch (error) {
    console.error('Tools.decompressArr: damaged data', error);
    return null;
  }
}

/** A texture's pixels as text, for the store. Its size has to be kept beside it. */
export function encodeTexture(texture: Texture2D): string {
  return Base64.encodeArrayBuffer(compressArr(texture.readPixels()));
}

/** The texture of such a text; a blank one when the text doesn't hold that many pixels. */
export function decodeTexture(text: string, width = 576, height = 1024): Texture2D {
  const size = width * height * 4;
  const pixels = decompressArr(new Uint8Array(Base64.decodeArrayBuffer(text)));
  const fits = pixels?.length === size;
  if (!fits) console.error(`Tools.decodeTexture: ${pixels?.length ?? 'no'} bytes in place of ${size}`);
  return drawing.Texture2D.fromPixels(fits ? pixels : new Uint8Array(size), width, height);
}
