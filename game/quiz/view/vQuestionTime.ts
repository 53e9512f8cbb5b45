import type { Node2D } from '../../../engine/2d';
import { ViewBase } from '../../../script/qzframework/view';

/** A clock that shows a time of day. `time` is in seconds since 1970. */
export class vQuestionTime extends ViewBase<{ time: number }> {
  override sourceName = 'node/vQuestionTime';
  override exportNodeNames = ['CC_spriteTimeMin', 'CC_spriteTimeSecond', 'CC_spriteTimeHour'];
  spriteTimeMin!: Node2D;
  spriteTimeSecond!: Node2D;
  spriteTimeHour!: Node2D;

  override onOpened(): void {
    const time = new Date(this.context.time * 1000);
    const minutes = time.getMinutes();
    this.spriteTimeHour.rotation = 360 * ((time.getHours() % 12) / 12 + minutes / 720);
    this.spriteTimeMin.rotation = 6 * minutes;
    this.spriteTimeSecond.rotation = 6 * time.getSeconds();
  }
}
