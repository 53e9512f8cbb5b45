import { loader } from '../core/loader';
import { fetchFile } from '../core/request';
import { hasPage } from './headless';
import { BitmapFont, bitmapFontTextParser, Cache, CanvasTextMetrics, Texture } from './pixi';
import { FIRST_WAIT, fetchImage, LAST_WAIT, pictureSource } from './texture';

/** A font file of the page; `name` is the family by which texts ask for it. */
export interface WebFont {
  name: string;
  file: string;
  weight?: number | string;
}

/** Grows whenever a font arrives: texts measured before it are measured anew. */
let version = 0;
export const fontVersion = (): number => version;

const listeners = new Set<() => void>();
/** Calls back after each arrival of a font. */
export const onFontArrived = (call: () => void): void => {
  listeners.add(call);
};

function arrived(): void {
  version++;
  CanvasTextMetrics.clearMetrics();
  for (const call of listeners) call();
}

/** Loads fonts into the page. While one is missing, texts use the next of their list. */
export async function loadFonts(fonts: WebFont[]): Promise<void> {
  if (!hasPage) return;
  await Promise.all(fonts.map((font) => loadWebFont(font)));
  arrived();
}

async function loadWebFont(font: WebFont, wait = FIRST_WAIT): Promise<void> {
  const { name, file, weight = 400 } = font;
  const bytes = await loader.promise<ArrayBuffer>(file, 'webfont');
  if (!bytes) {
    setTimeout(() => loadWebFont(font, Math.min(2 * wait, LAST_WAIT)).then(arrived), wait);
    return;
  }
  // The page keeps the font from here on.
  loader.clear(file, 'webfont');
  try {
    document.fonts.add(await new FontFace(name, bytes, { weight: String(weight) }).load());
  } catch (error) {
    console.warn(`font ${name}: ${file} is no font:`, String(error));
  }
}

loader.register('webfont', async (address) => (await fetchFile(address)).arrayBuffer());

export const isBitmapFont = (name: string): boolean => Cache.has(`${name}-bitmap`);

/** Bitmap fonts: a text file .fnt and its pictures; known by the file's name from then on. */
loader.register('font', async (address, path) => {
  const response = await fetchFile(address);
  const data = bitmapFontTextParser.parse(await response.text());
  const folder = path.slice(0, path.lastIndexOf('/') + 1);
  const images = await Promise.all(data.pages.map(({ file }) => fetchImage(loader.resolve(folder + file))));
  const textures = images.map((image) => new Texture({ source: pictureSource(image) }));
  const font = new BitmapFont({ data, textures });
  Cache.set(`${path.slice(folder.length).replace(/\.\w+$/, '')}-bitmap`, font);
  arrived();
  return font;
});
