import type { Node2D } from '../../engine/2d';
import { ViewBase } from '../../script/qzframework/view';

const SPACE = 22;
const WIDTH = 150;
const HEIGHT = 30;
const NONE = -1;

/** The stars of a piece of clothing. Its owner scales it; 0.7 fits a list cell. */
export class vStarLevelItem extends ViewBase {
  override sourceName = 'node/vStarLevelItem';
  override exportNodeNames = ['CC_boxStars'];
  boxStars!: Node2D;
  private level = NONE;

  override onOpened(): void {
    this.name = 'vStarLevelItem';
    if (this.level !== NONE) this.refresh();
  }

  /** May be called before the view has loaded. */
  override fillByData(level: number): void {
    this.level = level;
    if (this.bResLoaded) this.refresh();
  }

  private refresh(): void {
    const first = (WIDTH - (this.level - 1) * SPACE) / 2;
    for (const [index, star] of this.boxStars.children.entries()) {
      star.visible = index < this.level;
      star.pos(first + SPACE * index, HEIGHT / 2);
    }
  }
}
