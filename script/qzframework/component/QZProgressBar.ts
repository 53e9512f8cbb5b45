import type { Node2D } from '../../../engine/2d';
import { Script } from '../../../engine/core';
import { drawing } from '../drawing';
import { clamp } from '../values';

export enum QZPROGRESSBAR_STYLE {
  /** Fills from the left. */
  hor = 1,
  /** Fills from the bottom. */
  ver = 2,
  /** A sector that grows clockwise. */
  fan = 3,
}

const LEAST = 0.01;

/** Shows as much of a bar as there is progress, by a mask. Set `style` and `barName` before `progress`. */
export class QZProgressBar extends Script<Node2D> {
  style = QZPROGRESSBAR_STYLE.hor;
  /** Degrees at which a sector begins; -90 is the top. */
  startAngle = -90;
  private storedProgress = 0;
  private storedBarName = '';
  private bar: Node2D | null = null;
  private fullWidth = 0;
  private fullHeight = 0;
  private mask: Node2D | null = null;

  get __node(): Node2D {
    return this.owner;
  }

  /** Kept within 0.01 and 1. */
  get progress(): number {
    return this.storedProgress;
  }
  set progress(share: number) {
    this.storedProgress = clamp(share, LEAST, 1);
    this.refresh();
  }

  /** The child that is the bar, or the node itself; without a name, the first child. */
  get barName(): string {
    return this.storedBarName;
  }
  set barName(name: string) {
    this.storedBarName = name;
    this.pickBar(this.owner.getChildByName(name) ?? (this.owner.name === name ? this.owner : null));
  }

  refresh(): void {
    if (!this.bar || !this.fullWidth || !this.fullHeight) this.pickBar(this.owner.getChildAt(0));
    if (!this.bar || !this.fullWidth || !this.fullHeight) {
      console.log(`QZProgressBar: "${this.owner.name}" has no bar to show`);
      return;
    }
    if (!this.mask) {
      this.mask = new drawing.Node2D();
      this.bar.mask = this.mask;
    }
    this.draw(this.bar, this.mask);
  }

  private pickBar(bar: Node2D | null): void {
    if (!bar) return;
    this.bar = bar;
    this.fullWidth = bar.width;
    this.fullHeight = bar.height;
  }

  private draw({ width, height }: Node2D, { graphics }: Node2D): void {
    const { style, startAngle, fullWidth, fullHeight, progress } = this;
    graphics.clear();
    if (style === QZPROGRESSBAR_STYLE.fan) {
      graphics.pie(width / 2, height / 2, width / 2, startAngle, startAngle + 360 * progress, '#ffffff');
      return;
    }
    const shownWidth = style === QZPROGRESSBAR_STYLE.hor ? fullWidth * progress : fullWidth;
    const shownHeight = style === QZPROGRESSBAR_STYLE.ver ? fullHeight * progress : fullHeight;
    graphics.rect(0, fullHeight - shownHeight, shownWidth + 1, shownHeight + 1, '#ffffff');
  }
}
