import { type Image, List, type Node2D, type Texture2D } from '../../../engine/2d';
import { mgrLoader } from '../mgrLoader';
import { chainOf } from './touch';

type Sprite = Node2D & Partial<Pick<Image, 'texture' | 'skin'>>;

/** The last picture asked for by each sprite: an older one that arrives late is not shown. */
const wanted = new WeakMap<Sprite, object>();

const isInList = (sprite: Sprite) => chainOf(sprite).some(({ parent }) => parent instanceof List);

function fetch(sprite: Sprite, path: string, show: (texture: Texture2D) => void): void {
  const request = {};
  wanted.set(sprite, request);
  const clear = () => {
    sprite.texture = null;
    sprite.graphics.clear();
  };
  let hasCome = false;
  mgrLoader.Load2dRes<Texture2D>(path, 'texture', sprite, (texture) => {
    if (wanted.get(sprite) !== request) return;
    hasCome = true;
    clear();
    show(texture);
  });
  // Elsewhere the old picture stays until the new one is there. The cells of a list are used again for other things.
  if (!hasCome && isInList(sprite)) clear();
}

/** Draws a picture into a sprite, stretched to its size; with `bFit` the sprite takes the picture's size. */
export function loadImg(
  sprite: Sprite | null | undefined,
  path: string | null | undefined,
  bFit = false,
  callback?: () => void,
): void {
  if (!sprite || !path) {
    callback?.();
    return;
  }
  fetch(sprite, path, (texture) => {
    if (bFit) sprite.size(texture.sourceWidth, texture.sourceHeight);
    const width = sprite.width || texture.sourceWidth;
    const height = sprite.height || texture.sourceHeight;
    sprite.graphics.texture(texture, 0, 0, width, height);
    callback?.();
  });
}

/** Draws a picture into a sprite, as large as it fits in with its proportions kept. */
export function loadAdImg(sprite: Sprite | null | undefined, path: string | null | undefined): void {
  if (!sprite || !path) return;
  fetch(sprite, path, (texture) => {
    const { sourceWidth, sourceHeight } = texture;
    const factor = Math.min(sprite.width / sourceWidth, sprite.height / sourceHeight);
    const width = sourceWidth * factor;
    const height = sourceHeight * factor;
    // A sprite without an anchor shows the picture from its top left corner.
    const isAnchored = sprite.anchorX > 0;
    const left = isAnchored ? sprite.anchorX * (sprite.width - width) : 0;
    const top = isAnchored ? (sprite.anchorY || 0) * (sprite.height - height) : 0;
    sprite.graphics.texture(texture, left, top, width, height);
  });
}
