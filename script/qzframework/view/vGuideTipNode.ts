import type { Label, Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import { CustomTween } from '../customTween';
import { Layout } from '../layout';
import { Timer } from '../timer';
import { breakLine } from './breakLine';
import { ViewBase } from './viewBase';
import type { Point } from './viewModels';

/** Signs in a row of the bubble. */
export const ROW = 12;
/** What the bubbles have around their words: the one who speaks, or round ends, need the least height. */
const SPOKEN = { moreWidth: 176, moreHeight: 82, leastHeight: 150 };
const PLAIN = { moreWidth: 64, moreHeight: 48, leastHeight: 100 };

export interface GuideTipContext {
  content: string;
  /** The place of its middle. */
  widget: Point;
  /** 1 or 2. */
  type: number;
  tipDelayTime: number;
}

/** What the guide says. */
export class vGuideTipNode extends ViewBase<GuideTipContext> {
  override sourceName = 'node/vGuideTipNode';
  override exportNodeNames = [
    'CC_boxStyle1',
    'CC_spriteDialogBg1',
    'CC_spriteRole1',
    'CC_labelContent1',
    'CC_boxStyle2',
    'CC_spriteDialogBg2',
    'CC_labelContent2',
  ];
  boxStyle1!: Node2D;
  spriteDialogBg1!: Node2D;
  spriteRole1!: Node2D;
  labelContent1!: Label;
  boxStyle2!: Node2D;
  spriteDialogBg2!: Node2D;
  labelContent2!: Label;

  override onOpened(): void {
    this.fillData();
    this.fadeIn();
    this.stay();
    Timer.callLoop(0.016, () => this.stay(), this);
  }

  override onClosed(): void {}

  private fillData(): void {
    const { content, type } = this.context;
    const text = breakLine(content, ROW);
    this.labelContent1.text = text;
    this.labelContent2.text = text;
    this.fitBubble(this.boxStyle1, this.labelContent1, SPOKEN);
    this.fitBubble(this.boxStyle2, this.labelContent2, PLAIN);
    if (type !== 1 && type !== 2) return;
    this.boxStyle1.visible = type === 1;
    this.boxStyle2.visible = type === 2;
  }

  /** It hides no more of the screen than its words need. */
  private fitBubble(box: Node2D, { textWidth, textHeight }: Label, room: typeof PLAIN): void {
    box.size(textWidth + room.moreWidth, Math.max(textHeight + room.moreHeight, room.leastHeight));
  }

  private fadeIn(): void {
    const { tipDelayTime } = this.context;
    const boxes = [this.boxStyle1, this.boxStyle2];
    const grow = () => {
      for (const box of boxes) CustomTween.to(box, { scaleX: 1, scaleY: 1 }, 300, Ease.backOut).start();
    };
    for (const box of boxes) box.scale(0);
    if (tipDelayTime > 0) Timer.callLater(tipDelayTime, grow, this);
    else grow();
  }

  private stay(): void {
    const { x, y } = this.context.widget;
    Layout.widget(x, y, this, { x: 0.5, y: 0.5 });
  }
}
