import type { Node2D } from '../../engine/2d';
import { Ease, type EaseFunction } from '../../engine/core';
import { CustomTween, type ScaleButton } from '../../script/qzframework';
import type { Point } from '../../script/qzframework/view';

const POP_IN = 300;
const SMALL = 0.1;

/** Lets the buttons and bars of a scene come and go. Of a node's movements the last one asked for wins. */
export class Entrances {
  /** Where what slides belongs. */
  private readonly homes = new Map<Node2D, Point>();

  popIn({ __node }: ScaleButton, delay = 0): void {
    const appear = () => {
      __node.visible = true;
      __node.touchEnabled = true;
      __node.scale(SMALL);
    };
    CustomTween.delayTime(__node, delay)
      .callback(appear)
      .to({ scaleX: 1, scaleY: 1 }, POP_IN, Ease.backOut)
      .start();
  }

  /** From now on no finger can press it. */
  popOut({ __node }: ScaleButton, duration: number): void {
    __node.touchEnabled = false;
    CustomTween.to(__node, { scaleX: SMALL, scaleY: SMALL }, duration)
      .callback(() => hide(__node))
      .start();
  }

  /** Where it stands now is where it will slide in to. */
  hideAway(node: Node2D, way: Partial<Point>): void {
    const home = { x: node.x, y: node.y };
    this.homes.set(node, home);
    node.pos(home.x + (way.x ?? 0), home.y + (way.y ?? 0));
    hide(node);
  }

  slideIn(node: Node2D, duration: number, ease?: EaseFunction, done?: () => void): void {
    node.visible = true;
    const arrive = () => {
      node.touchEnabled = true;
      done?.();
    };
    this.slide(node, {}, duration, ease).callback(arrive).start();
  }

  slideOut(node: Node2D, way: Partial<Point>, duration: number, ease?: EaseFunction): void {
    node.touchEnabled = false;
    this.slide(node, way, duration, ease)
      .callback(() => hide(node))
      .start();
  }

  /** It comes back to its size too, which the press has made smaller. */
  private slide(node: Node2D, way: Partial<Point>, duration: number, ease?: EaseFunction): CustomTween {
    const home = this.homes.get(node)!;
    const place = { x: home.x + (way.x ?? 0), y: home.y + (way.y ?? 0) };
    return CustomTween.to(node, { ...place, scaleX: 1, scaleY: 1 }, duration, ease);
  }
}

function hide(node: Node2D): void {
  node.visible = false;
}
