import type { Image } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import { CustomTween, loadImg, pickOne, type ScaleButton } from '../../../script/qzframework';
import type { Need } from '../../needs/interactionGauge';

const TIP_CION: Record<Need, string[]> = {
  eating: ['res/icon/task_eating.png'],
  learn: ['res/icon/task_learn.png'],
  work: ['res/icon/task_work.png'],
  dance: ['res/icon/task_dance.png'],
};

interface BubbleNodes {
  imagePaopao1: Image;
  imagePaopao2: Image;
  imagePaopao3: Image;
  buttonTipIcon: ScaleButton;
}

/** What she thinks of: three bubbles that rise from her head, with a picture of what she needs in the last. */
export class NeedBubble {
  private readonly bubbles: Image[];
  private readonly icon: Image;

  constructor({ imagePaopao1, imagePaopao2, imagePaopao3, buttonTipIcon }: BubbleNodes) {
    this.bubbles = [imagePaopao1, imagePaopao2, imagePaopao3];
    this.icon = buttonTipIcon.__node as Image;
    for (const bubble of this.bubbles) bubble.scale(0);
  }

  show(need: Need): void {
    loadImg(this.icon, pickOne(TIP_CION[need]));
    for (const [index, bubble] of this.bubbles.entries()) {
      bubble.scale(0);
      const rest = 500 * (this.bubbles.length - 1 - index);
      new CustomTween(bubble)
        .delayTime(500 * index)
        .to({ scaleX: 1, scaleY: 1 }, 500, Ease.backOut)
        // The first to come is the last to go.
        .delayTime(rest + 3000 + rest / 2)
        .to({ scaleX: 0, scaleY: 0 }, 250)
        .start();
    }
  }
}
