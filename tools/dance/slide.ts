import type { Node2D, Point } from '../../engine/2d';
import { CustomTween } from '../../script/qzframework';

const SLIDE_MS = 300;

/** A panel that waits out of sight, `away` from the place where it stands now, and slides between the two. */
export class Slide {
  private readonly shownAt: Point;
  private readonly hiddenAt: Point;

  constructor(
    private readonly panel: Node2D,
    away: Point,
  ) {
    this.shownAt = { x: panel.x, y: panel.y };
    this.hiddenAt = { x: panel.x + away.x, y: panel.y + away.y };
    panel.pos(this.hiddenAt.x, this.hiddenAt.y);
  }

  comeIn(): void {
    CustomTween.to(this.panel, { ...this.shownAt }, SLIDE_MS).start();
  }

  goOut(): void {
    CustomTween.to(this.panel, { ...this.hiddenAt }, SLIDE_MS).start();
  }
}
