/*
 * Runs an endless chain of tweens on the task button: shake, bubble, pause, and then `callForTask`
 * again with the same nodes. Nothing is returned to stop it, and a second call for the same nodes
 * would start a second chain beside the first.
 */
import type { Label, Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import { CustomTween } from '../../../script/qzframework';
import { mgrTask } from '../../economy/mgrTask';

interface TaskNodes {
  spriteTaskContent: Node2D;
  spriteTaskPaopao: Node2D;
  labelTaskPaopao: Label;
}

/** The task button shakes, says why, and rests, again and again. */
export function callForTask(nodes: TaskNodes): void {
  const { spriteTaskContent, spriteTaskPaopao: bubble, labelTaskPaopao } = nodes;
  bubble.scale(0);
  const speak = () => {
    // Asked anew in each round, so the words follow tasks that were finished meanwhile.
    labelTaskPaopao.text = mgrTask.getBadgeCount() > 0 ? '任务完成了' : '有新任务喔';
    CustomTween.to(bubble, { scaleX: 1, scaleY: 1 }, 300, Ease.backOut)
      .delayTime(6000)
      .to({ scaleX: 0, scaleY: 0, alpha: 0 }, 150, Ease.backOut)
      .callback(() => {
        // The bubble faded out while shrinking, and the next round only scales it, so without this
        // it would grow unseen.
        bubble.alpha = 1;
      })
      .delayTime(3000)
      .callback(() => callForTask(nodes))
      .start();
  };
  new CustomTween(spriteTaskContent)
    .to({ rotation: 5 }, 100)
    .to({ rotation: -5 }, 200)
    .to({ rotation: 5 }, 200)
    .to({ rotation: 0 }, 100)
    .callback(speak)
    .start();
}
