/*
 * Shows how full the jar is by its marks and its rocking, while the coin's hop is set up once in
 * the constructor and needs no refresh.
 */
import type { Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import { CustomTween } from '../../../script/qzframework';
import { mgrRole } from '../../economy/mgrRole';
import { Wiggle } from './wiggle';

const MARKS = 5;
const WIGGLES_FROM = 0.1;

/** The jar in which her gold gathers, with a coin that hops above it. */
export class MoneyJar {
  private readonly bottleTween: Wiggle;

  constructor(private readonly nodes: { boxBottle: Node2D; imageGold: Node2D }) {
    this.bottleTween = new Wiggle(nodes.boxBottle);
    new CustomTween(nodes.imageGold)
      .to({ scaleY: 0.8 }, 50)
      .to({ scaleY: 1 }, 50)
      .to({ y: -25 }, 200, Ease.sineOut)
      .to({ y: 5 }, 200, Ease.sineIn)
      .to({ scaleY: 0.9 }, 50)
      .to({ scaleY: 1 }, 20)
      .delayTime(1000)
      .start(0);
  }

  refresh(): void {
    const progress = mgrRole.getProgress();
    // Marks are children 1 to 5; a progress of 0.65 shows the first three, for 0.2, 0.4 and 0.6.
    for (let mark = 1; mark <= MARKS; mark++)
      this.nodes.boxBottle.getChildAt(mark)!.visible = progress >= mark / MARKS;
    this.bottleTween.set(progress >= WIGGLES_FROM);
  }
}
