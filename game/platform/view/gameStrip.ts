import type { Node2D } from '../../../engine/2d';
import { Timer } from '../../../script/qzframework';
import { ReuseList, type ReuseListItem } from '../../../script/qzframework/view';

const MOST_IN_VIEW = 10;
const SPACE = 10;
const STEP_SECONDS = 2;
/** So many pictures stand in view when the list is at its end. */
const LAST_IN_VIEW = 6;

/** A line of games that wanders to its end and back while no finger is on it. */
export class GameStrip<Data> extends ReuseList<Data> {
  private position = 0;
  private direction = 1;
  private wandering: Timer | null = null;

  constructor(box: Node2D, bVertical: boolean, itemClass: new () => ReuseListItem) {
    super(Number(bVertical), Number(!bVertical), MOST_IN_VIEW);
    box.addChild(this).size(box.width, box.height);
    this.setItemClass(itemClass);
    this.setVerticalMoveEnable(bVertical);
    this.setHorizontalMoveEnable(!bVertical);
    this.setSpaceX(SPACE);
    this.setSpaceY(SPACE);
    this.on('press', this, this.rest);
    this.on('release', this, this.wander);
    this.on('out', this, this.wander);
  }

  /** Shows games, from the first one on. */
  showGames(games: Data[]): void {
    this.setDatas(games);
    this.position = 0;
    this.direction = 1;
    this.wander();
  }

  private rest(): void {
    this.wandering?.stop();
  }

  private wander(): void {
    this.rest();
    this.wandering = Timer.callLoop(STEP_SECONDS, () => this.step(), this);
  }

  private step(): void {
    this.position += this.direction;
    if (this.position <= 0 || this.position >= this.datas.length - LAST_IN_VIEW) this.direction *= -1;
    this.tweenTo(this.position, STEP_SECONDS * 1000);
  }
}
