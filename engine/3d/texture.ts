import {
  ClampToEdgeWrapping,
  CubeTexture,
  DataTexture,
  LinearFilter,
  NoColorSpace,
  RepeatWrapping,
  Texture,
} from 'three';
import type { Texture2D } from '../2d';
import { fetchFile, loader } from '../core';

export { CubeTexture as TextureCube, Texture };

/** Materials and light maps take the textures of this layer and pictures of the 2D layer alike. */
export type AnyTexture = Texture | Texture2D;

/** Texels reach the shader as they stand in the file: display values, alpha not multiplied in. */
export function usePlainly<T extends Texture>(texture: T, repeats: boolean): T {
  texture.colorSpace = NoColorSpace;
  texture.generateMipmaps = false;
  texture.minFilter = LinearFilter;
  texture.magFilter = LinearFilter;
  texture.flipY = false;
  texture.wrapS = repeats ? RepeatWrapping : ClampToEdgeWrapping;
  texture.wrapT = texture.wrapS;
  texture.needsUpdate = true;
  return texture;
}

async function fetchPicture(address: string): Promise<ImageBitmap | HTMLImageElement> {
  const response = await fetchFile(address);
  const file = await response.blob();
  if (!/^Apple/.test(navigator.vendor))
    return createImageBitmap(file, { premultiplyAlpha: 'none', colorSpaceConversion: 'none' });
  // Safari multiplies the alpha into every bitmap: light maps would lose more than half of their shades. An image keeps
  // them, but other browsers would decode it once more while a frame waits.
  const image = new Image();
  image.src = URL.createObjectURL(file);
  await image.decode().finally(() => URL.revokeObjectURL(image.src));
  return image;
}

/** Textures of files: the loader keeps them all, most for scenes that are over. */
export const loadedTextures = new Set<Texture>();

async function fetchTexture(address: string, path: string): Promise<Texture> {
  const texture = usePlainly(new Texture(await fetchPicture(address)), true);
  texture.name = path;
  loadedTextures.add(texture);
  return texture;
}

loader.register('texture3d', fetchTexture);

const FACES = ['px', 'nx', 'py', 'ny', 'pz', 'nz'];

/** A cube map "sky/evening" lies in six files, "sky/evening_px.webp" and so on. */
loader.register('cube', async (_address, path) => {
  const base = path.replace(/\.\w+$/, '');
  const faces = await Promise.all(FACES.map((face) => fetchPicture(loader.resolve(`${base}_${face}.webp`))));
  const texture = usePlainly(new CubeTexture(faces), false);
  texture.name = path;
  return texture;
});

const RETRY_MS = 3000;
/** Frees the graphics memory of conversions whose picture nobody holds any more, such as old photos. */
const forgotten = new FinalizationRegistry<Texture>((texture) => texture.dispose());

/** Undefined while the picture is on its way, null when it did not come. */
interface Converted {
  texture: Texture | null | undefined;
}
const converted = new WeakMap<Texture2D, Converted>();

function convert(picture: Texture2D): Converted {
  const result: Converted = { texture: undefined };
  if (picture.url && !picture.frame?.atlas) {
    // The 2D layer's own copy has its alpha multiplied in; light maps would lose their colours.
    const url = picture.frame?.file ?? picture.url;
    const path = /^(https?:|data:|blob:|\/\/|res\/)/.test(url) ? url : `res/${url}`;
    loader.load<Texture>(path, 'texture3d', (texture) => {
      result.texture = texture;
      if (!texture) setTimeout(() => converted.delete(picture), RETRY_MS);
    });
    return result;
  }
  picture.whenReady(
    () => 'a 3D material',
    () => {
      const pixels = picture.readPixels();
      const height = Math.round(Math.sqrt((pixels.length / 4 / picture.width) * picture.height));
      result.texture = usePlainly(new DataTexture(pixels, pixels.length / 4 / height, height), true);
      forgotten.register(picture, result.texture);
    },
  );
  return result;
}

/** What a shader reads for a value: functions are asked, pictures converted. Undefined for one on its way. */
export function drawnValue(value: unknown): unknown {
  if (typeof value === 'function') return value();
  if (typeof (value as Texture2D | null)?.readPixels !== 'function') return value;
  const picture = value as Texture2D;
  let entry = converted.get(picture);
  if (!entry) {
    entry = convert(picture);
    converted.set(picture, entry);
  }
  return entry.texture;
}
