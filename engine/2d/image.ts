import { LAMP_BLEND } from '../renderHost';
import type { Frame } from './atlasMap';
import { Node2D } from './node2d';
import { NineSliceSprite, Sprite, type Texture, TilingSprite } from './pixi';
import { type Texture2D, textureOf } from './texture';

type Slice = [number, number, number, number];
type Drawn = Sprite | NineSliceSprite | TilingSprite;

/** Reads a grid text: "top,right,bottom,left" and, if wanted, a fifth number (1: the middle repeats). */
function parseGrid(text: string): Slice | null {
  const numbers = text.split(',').map(Number);
  if (numbers.length < 4 || numbers.some(Number.isNaN)) return null;
  return numbers.slice(0, 4) as Slice;
}

/** The path of a node in its tree, for messages. */
function nameOf(node: Node2D): string {
  const names: string[] = [];
  for (let each: Node2D | null = node; each; each = each.parent) if (each.name) names.push(each.name);
  return names.reverse().join('/') || 'a node without a name';
}

/** Shows a picture: at its own size until one is set, stretched or repeated as the atlas map tells. */
export class Image extends Node2D {
  private skinPath = '';
  private picture: Texture2D | null = null;
  private drawn: Drawn | null = null;
  private grid: Slice | null = null;
  private gridText = '';
  private tiling: Frame['tile'];
  private colour = '#ffffff';

  constructor(skin?: string) {
    super();
    if (skin) this.skin = skin;
  }

  /** Path of the picture ("res/" in front may be left out); empty or "none" shows nothing. */
  get skin(): string {
    return this.skinPath;
  }
  set skin(path: string) {
    if (path === this.skinPath && this.picture) return;
    this.skinPath = path;
    this.show(path && path !== 'none' ? textureOf(path) : null);
  }

  /** The picture itself; setting it takes the skin's place. */
  get texture(): Texture2D | null {
    return this.picture;
  }
  set texture(texture: Texture2D | null) {
    this.skinPath = '';
    this.show(texture);
  }

  /** Whether all that is to be shown has arrived. */
  get ready(): boolean {
    return !this.picture || this.picture.ready;
  }

  /** Borders that keep their size when the picture is stretched: "top,right,bottom,left[,repeat]". */
  get sizeGrid(): string {
    return this.gridText;
  }
  set sizeGrid(text: string) {
    this.gridText = text;
    this.grid = text ? parseGrid(text) : null;
    if (text && !this.grid) console.warn(`image ${nameOf(this)}: "${text}" is no size grid`);
    this.draw();
  }

  get tile(): Frame['tile'] {
    return this.tiling;
  }
  set tile(directions: Frame['tile']) {
    this.tiling = directions;
    this.draw();
  }

  /** Multiplies the picture's colours. */
  get tint(): string {
    return this.colour;
  }
  set tint(colour: string) {
    this.colour = colour;
    if (this.drawn) this.drawn.tint = colour;
  }

  /** Adds its light to what lies below instead of covering it. */
  get glows(): boolean {
    return this.pixi.blendMode === 'add';
  }
  set glows(glows: boolean) {
    this.pixi.blendMode = glows ? 'add' : 'inherit';
  }

  /** Lights what lies below as a lamp does: colours grow brighter, up to twice, and black stays black. */
  shine(): void {
    this.pixi.blendMode = LAMP_BLEND;
  }

  protected override contentWidth(): number {
    return this.picture?.width ?? 0;
  }
  protected override contentHeight(): number {
    return this.picture?.height ?? 0;
  }

  private show(texture: Texture2D | null): void {
    this.picture = texture;
    if (texture && (!texture.ready || texture.missing)) {
      texture.whenReady(
        () => nameOf(this),
        () => {
          if (this.picture === texture) this.arrived();
        },
      );
    }
    this.arrived();
  }

  private arrived(): void {
    if (this.destroyed) return;
    this.draw();
    this.sizeChanged();
  }

  protected override sizeChanged(): void {
    this.fitDrawn();
    super.sizeChanged();
  }

  private draw(): void {
    const texture = this.picture;
    if (this.destroyed) return;
    if (!texture?.ready) {
      this.dropDrawn();
      return;
    }
    const slice = this.slices(texture);
    const tile = texture.missing ? undefined : (this.tiling ?? texture.frame?.tile);
    const Kind: new (options: { texture: Texture }) => Drawn = slice
      ? NineSliceSprite
      : tile
        ? TilingSprite
        : Sprite;
    let { drawn } = this;
    if (drawn?.constructor !== Kind) {
      this.dropDrawn();
      drawn = new Kind({ texture: texture.pixi });
      this.addDrawn(drawn, 0);
      this.drawn = drawn;
    }
    drawn.texture = texture.pixi;
    drawn.tint = this.colour;
    if (drawn instanceof NineSliceSprite && slice) {
      [drawn.topHeight, drawn.rightWidth, drawn.bottomHeight, drawn.leftWidth] = slice;
    }
    this.fitDrawn();
  }

  /** The borders to keep. Where they find no room, all four shrink alike. */
  private slices(texture: Texture2D): Slice | null {
    return texture.missing ? null : (this.grid ?? texture.frame?.slice ?? null);
  }

  private fitDrawn(): void {
    const { drawn, picture } = this;
    if (!drawn || !picture) return;
    if (drawn instanceof NineSliceSprite !== Boolean(this.slices(picture))) this.draw();
    else drawn.setSize(this.width, this.height);
    // a row that repeats sideways must not begin again at its lower edge, not even by a hair
    const inRow = (this.tiling ?? picture.frame?.tile) === 'x';
    if (drawn instanceof TilingSprite && inRow) drawn.tileScale.y = (this.height + 1) / picture.height;
  }

  private dropDrawn(): void {
    if (!this.drawn) return;
    this.removeDrawn(this.drawn);
    this.drawn.destroy();
    this.drawn = null;
  }

  protected override releaseContent(): void {
    this.dropDrawn();
  }
}
