import { loader } from '../core/loader';
import { fetchFile } from '../core/request';
import { renderHost } from '../renderHost';
import { atlasOf, atlasStretches, type Frame, frameOf, pictureKey } from './atlasMap';
import { hasPage } from './headless';
import { BufferImageSource, ImageSource, Rectangle, Texture, type TextureSource } from './pixi';

/** Without a page no picture arrives; nodes get this size where the atlas map tells none. */
const UNKNOWN_SIZE = 64;

/** Milliseconds after which a missing picture or font is asked for again: at first, and at last. */
export const FIRST_WAIT = 2000;
export const LAST_WAIT = 30_000;

type Waiting = { who: () => string; done: () => void };

/** A picture. It can be given to nodes before it has arrived. Sizes are in stage units. */
export class Texture2D {
  /** What PixiJS draws. Only for the engine. */
  pixi: Texture = Texture.EMPTY;
  ready = false;
  /** True when the file never came and a stand-in is shown. */
  missing = false;
  width = 0;
  height = 0;
  private waiting: Waiting[] = [];

  constructor(
    readonly url = '',
    /** How the picture stretches or repeats, from the atlas map. */
    readonly frame: Frame | null = null,
  ) {
    this.width = frame?.width ?? 0;
    this.height = frame?.height ?? 0;
  }

  get sourceWidth(): number {
    return this.width;
  }
  get sourceHeight(): number {
    return this.height;
  }

  /**
   * Calls back when the picture is there, at once if it is, and once more when it takes the place of its stand-in.
   * `who` is named if it doesn't come.
   */
  whenReady(who: () => string, done: () => void): void {
    if (!this.ready || this.missing) this.waiting.push({ who, done });
    if (this.ready) done();
  }

  /** Puts the picture in. Only for the engine. */
  fill(pixi: Texture): void {
    if (this.missing) this.width = this.height = 0;
    this.missing = false;
    const { waiting } = this;
    this.waiting = [];
    this.take(pixi, waiting);
  }

  fillWithStandIn(): void {
    const asked = new Set(this.waiting.map(({ who }) => who()));
    console.warn(`picture ${this.url} is missing, asked for by ${[...asked].join(', ') || 'a loader'}`);
    this.missing = true;
    this.take(standIn(), [...this.waiting]);
  }

  private take(pixi: Texture, waiting: Waiting[]): void {
    this.pixi = pixi;
    this.width ||= this.frame?.width || pixi.width || UNKNOWN_SIZE;
    this.height ||= this.frame?.height || pixi.height || UNKNOWN_SIZE;
    this.ready = true;
    for (const { done } of waiting) done();
  }

  /** RGBA bytes, top row first, alpha not multiplied in; none before the picture has arrived. */
  readPixels(): Uint8Array {
    const source = this.pixi.source;
    if (source instanceof BufferImageSource) return new Uint8Array(source.resource as Uint8Array);
    if (!this.ready || !hasPage) return new Uint8Array();
    const { frame } = this.pixi;
    const scale = source.resolution;
    const [width, height] = [Math.round(frame.width * scale), Math.round(frame.height * scale)];
    const canvas = document.createElement('canvas');
    canvas.width = width;
    canvas.height = height;
    const context = canvas.getContext('2d')!;
    context.drawImage(source.resource, frame.x * scale, frame.y * scale, width, height, 0, 0, width, height);
    return new Uint8Array(context.getImageData(0, 0, width, height).data.buffer);
  }

  /** Puts the picture on the graphics card as soon as it has come, and not only when it is first drawn. */
  uploadEarly(): void {
    const upload = () => {
      if (!renderHost.renderer || renderHost.gl!.isContextLost()) return;
      renderHost.use('2d');
      renderHost.renderer.texture.initSource(this.pixi.source);
    };
    this.whenReady(() => 'an early upload', upload);
  }

  /** Frees the memory on the graphics card; a node that still shows the picture uploads it again. */
  destroy(): void {
    if (textures.get(this.url) === this) textures.delete(this.url);
    if (!this.frame?.atlas && this.ready && !this.missing) this.pixi.source.unload();
  }

  /** A picture of RGBA bytes, top row first, alpha not multiplied in. It stays smooth when drawn small. */
  static fromPixels(rgba: Uint8Array | Uint8ClampedArray, width: number, height: number): Texture2D {
    const texture = new Texture2D();
    const resource = new Uint8Array(rgba.buffer, rgba.byteOffset, rgba.byteLength).slice();
    const source = new BufferImageSource({
      resource,
      width,
      height,
      autoGenerateMipmaps: true,
      // Otherwise PixiJS would hold it for ever, and a child takes many photos.
      autoGarbageCollect: true,
    });
    texture.fill(new Texture({ source }));
    return texture;
  }

  private static readonly plain = new Map<number, Texture2D>();
  private static plainPicture(shade: number): Texture2D {
    let texture = Texture2D.plain.get(shade);
    if (!texture) {
      texture = Texture2D.fromPixels(new Uint8Array([shade, shade, shade, 255]), 1, 1);
      Texture2D.plain.set(shade, texture);
    }
    return texture;
  }
  static get black(): Texture2D {
    return Texture2D.plainPicture(0);
  }
  /** To be tinted and stretched: an area of one colour. */
  static get white(): Texture2D {
    return Texture2D.plainPicture(255);
  }
}

const textures = new Map<string, Texture2D>();

/** The picture of a path; it is fetched when first asked for. */
export function textureOf(path: string): Texture2D {
  const key = pictureKey(path);
  const known = textures.get(key);
  if (known) return known;
  const texture = new Texture2D(key, frameOf(key));
  textures.set(key, texture);
  if (hasPage) void fetchTexture(texture);
  else texture.fill(Texture.EMPTY);
  return texture;
}

/** Fetches the file in which a picture lies. One that is missing gets a stand-in until the file comes. */
async function fetchTexture(texture: Texture2D, wait = FIRST_WAIT): Promise<void> {
  const { frame } = texture;
  const atlas = frame?.atlas ? atlasOf(frame.atlas) : null;
  const file = atlas?.image ?? frame?.file ?? addressOf(texture);
  const image = await loader.promise<ImageBitmap>(file, 'image');
  if (!image) {
    if (!texture.missing) texture.fillWithStandIn();
    setTimeout(() => fetchTexture(texture, Math.min(2 * wait, LAST_WAIT)), wait);
  } else if (atlas) cutOut(texture, image, atlas);
  else {
    texture.fill(new Texture({ source: pictureSource(image, 1, !frame?.slice, frame?.tile !== undefined) }));
    if (isForeign(texture)) keepLatest(texture.url);
  }
}

const isForeign = ({ url }: Texture2D): boolean => /^(https?:|data:|blob:|\/\/)/.test(url);
const addressOf = (texture: Texture2D): string => (isForeign(texture) ? texture.url : `res/${texture.url}`);

/** Adverts bring a new picture each time, of some megabytes. */
const MOST_FOREIGN = 20;
const foreign: string[] = [];

/** Forgets the oldest picture of other sites when there are many. What still shows it keeps it. */
function keepLatest(url: string): void {
  foreign.push(url);
  if (foreign.length <= MOST_FOREIGN) return;
  const oldest = foreign.shift()!;
  textures.get(oldest)?.destroy();
  for (const type of ['texture', 'image']) loader.clear(oldest, type);
}

let standInPicture: Texture | null = null;
/** Soft rose squares: seen at once by a developer, not ugly for a player. */
function standIn(): Texture {
  const light = [255, 225, 234, 255];
  const dark = [255, 180, 207, 255];
  const resource = new Uint8Array([...light, ...dark, ...dark, ...light]);
  standInPicture ??= new Texture({
    source: new BufferImageSource({ resource, width: 2, height: 2, scaleMode: 'nearest' }),
  });
  return standInPicture;
}

export async function fetchImage(address: string): Promise<ImageBitmap> {
  const response = await fetchFile(address);
  return createImageBitmap(await response.blob());
}

/** `shrinks`: with smaller copies, so that it stays smooth when drawn small; stretched borders would smear with them. */
export function pictureSource(
  resource: ImageBitmap | HTMLCanvasElement,
  scale = 1,
  shrinks = true,
  repeats = false,
): TextureSource {
  const addressMode = repeats ? 'repeat' : 'clamp-to-edge';
  return new ImageSource({ resource, resolution: scale, autoGenerateMipmaps: shrinks, addressMode });
}

const atlasSources = new Map<string, TextureSource>();

/** Cuts a picture out of its atlas. */
function cutOut(texture: Texture2D, image: ImageBitmap, atlas: { image: string; scale: number }): void {
  const frame = texture.frame!;
  const { x = 0, y = 0, w = 0, h = 0 } = frame;
  const { scale } = atlas;
  if (frame.tile) {
    // A picture of its own, or the atlas' gaps would show between the repeats. Drawn, as Firefox and Safari put a bitmap
    // that was cut out of another one wrongly on the graphics card.
    const tile = document.createElement('canvas');
    Object.assign(tile, { width: w, height: h });
    tile.getContext('2d')!.drawImage(image, x, y, w, h, 0, 0, w, h);
    texture.fill(new Texture({ source: pictureSource(tile, scale, true, true) }));
    return;
  }
  let source = atlasSources.get(atlas.image);
  if (!source) {
    source = pictureSource(image, scale, !atlasStretches(frame.atlas!));
    atlasSources.set(atlas.image, source);
  }
  const area = new Rectangle(x / scale, y / scale, w / scale, h / scale);
  const orig = new Rectangle(0, 0, frame.width ?? area.width, frame.height ?? area.height);
  texture.fill(new Texture({ source, frame: area, orig }));
}

loader.register(
  'texture',
  async (_address, path) => {
    const texture = textureOf(path);
    await new Promise<void>((done) => texture.whenReady(() => 'the loader', done));
    if (texture.missing) throw new Error('its file is missing');
    return texture;
  },
  textureOf,
);
loader.register('image', fetchImage);
