import { renderHost } from '../renderHost';
import { Node2D } from './node2d';
import { ExternalSource, groupD8, type Rectangle, Sprite, Texture } from './pixi';

/** A raw texture and its size in pixels: premultiplied alpha, first row at the bottom. */
export interface DrawnTexture {
  texture: WebGLTexture;
  width: number;
  height: number;
  /** Outside of it there is nothing to see, and what the texture holds there is never shown. */
  seen: Rectangle;
}

/**
 * A node that shows what the 3D library draws. Size it like any node (the stage's size for a scene). Z-order,
 * alpha, masks and hiding work as for all nodes; what is hidden is not drawn.
 */
export abstract class ScenePicture extends Node2D {
  private readonly sprite = new Sprite(Texture.EMPTY);
  private source: ExternalSource | null = null;
  private drawnTexture: WebGLTexture | null = null;

  constructor() {
    super();
    this.sprite.visible = false;
    this.addDrawn(this.sprite);
  }

  /** Draws the scene with at most so many pixels for a stage unit. Null: there is nothing to see. */
  protected abstract drawPicture(resolution: number): DrawnTexture | null;

  /** Called by the render host before the stage is drawn. */
  draw(): void {
    if (!this.isSeen()) return;
    renderHost.use('3d');
    const drawn = this.drawPicture(renderHost.resolution);
    this.sprite.visible = drawn !== null;
    if (!drawn) return;
    this.show(drawn);
    const { width, height, seen } = drawn;
    const [scaleX, scaleY] = [this.width / width, this.height / height];
    this.sprite.position.set(seen.x * scaleX, (height - seen.bottom) * scaleY);
    this.sprite.setSize(seen.width * scaleX, seen.height * scaleY);
  }

  private show(drawn: DrawnTexture): void {
    this.useTexture(drawn);
    const { texture } = this.sprite;
    const { x, y, width, height } = texture.frame;
    const { seen } = drawn;
    if (seen.x === x && seen.y === y && seen.width === width && seen.height === height) return;
    texture.frame.copyFrom(seen);
    texture.update();
  }

  private useTexture({ texture, width, height, seen }: DrawnTexture): void {
    const { source } = this;
    if (source && texture === this.drawnTexture && source.width === width && source.height === height) return;
    this.drawnTexture = texture;
    if (source) {
      source.updateGPUTexture(texture, width, height);
      this.sprite.texture.update();
      return;
    }
    this.source = new ExternalSource({ resource: texture, renderer: renderHost.renderer!, width, height });
    this.sprite.texture = new Texture({
      source: this.source,
      frame: seen.clone(),
      rotate: groupD8.MIRROR_VERTICAL,
      dynamic: true,
    });
  }

  private isSeen(): boolean {
    for (let node: Node2D | null = this; node; node = node.parent) {
      if (!node.visible || node.alpha <= 0) return false;
    }
    return this.displayed;
  }

  protected override displayChanged(): void {
    if (this.displayed) renderHost.pictures.add(this);
    else renderHost.pictures.delete(this);
  }

  protected override releaseContent(): void {
    this.sprite.destroy();
    this.source?.destroy();
  }
}
