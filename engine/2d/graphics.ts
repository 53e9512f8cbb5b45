import { SmoothGraphics } from './pixi';
import type { Texture2D } from './texture';

const RADIANS = Math.PI / 180;

/** Drawing commands of a node. Colours are texts like "#rrggbb" or "#rrggbbaa"; angles are degrees, clockwise from +x. */
export class Graphics2D {
  readonly pixi = new SmoothGraphics();
  private destroyed = false;
  /** Counts the clearings, so that a picture that comes after one is not drawn. */
  private round = 0;
  /** How far the drawing reaches, for nodes that have no size of their own. */
  extentX = 0;
  extentY = 0;

  clear(): this {
    if (this.destroyed) return this;
    this.pixi.clear();
    this.round++;
    this.extentX = 0;
    this.extentY = 0;
    return this;
  }

  rect(x: number, y: number, width: number, height: number, color: string, radius = 0): this {
    if (this.destroyed) return this;
    if (radius > 0) this.pixi.roundRect(x, y, width, height, radius);
    else this.pixi.rect(x, y, width, height);
    this.pixi.fill(color);
    return this.reach(x + width, y + height);
  }

  circle(x: number, y: number, radius: number, color: string): this {
    if (this.destroyed) return this;
    this.pixi.circle(x, y, radius).fill(color);
    return this.reach(x + radius, y + radius);
  }

  /** A filled sector from one angle to another. */
  pie(x: number, y: number, radius: number, startAngle: number, endAngle: number, color: string): this {
    if (this.destroyed) return this;
    if (endAngle - startAngle >= 360) return this.circle(x, y, radius, color);
    this.pixi
      .moveTo(x, y)
      .arc(x, y, radius, startAngle * RADIANS, endAngle * RADIANS)
      .closePath()
      .fill(color);
    return this.reach(x + radius, y + radius);
  }

  line(fromX: number, fromY: number, toX: number, toY: number, color: string, width = 1): this {
    if (this.destroyed) return this;
    this.pixi.moveTo(fromX, fromY).lineTo(toX, toY).stroke({ color, width, cap: 'round' });
    return this.reach(Math.max(fromX, toX), Math.max(fromY, toY));
  }

  /** A picture, stretched to the given size (its own when left out). It is drawn when it has arrived. */
  texture(texture: Texture2D, x = 0, y = 0, width?: number, height?: number): this {
    const { round } = this;
    texture.whenReady(
      () => 'a drawing',
      () => {
        // A stand-in would stay under the picture.
        if (this.destroyed || round !== this.round || texture.missing) return;
        const [w, h] = [width ?? texture.width, height ?? texture.height];
        this.pixi.texture(texture.pixi, 0xffffff, x, y, w, h);
        this.reach(x + w, y + h);
      },
    );
    return this;
  }

  destroy(): void {
    if (this.destroyed) return;
    this.destroyed = true;
    this.pixi.destroy();
  }

  private reach(x: number, y: number): this {
    this.extentX = Math.max(this.extentX, x);
    this.extentY = Math.max(this.extentY, y);
    return this;
  }
}
