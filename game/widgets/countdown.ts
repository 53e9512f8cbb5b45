import type { Node2D } from '../../engine/2d';
import { CustomTween } from '../../script/qzframework';

const IN_MS = 250;
const OUT_MS = 200;
const READY_MS = 800;
const GO_MS = 300;

/** Hears each word, 0 for "ready" and 1 for "go", when it sets off and when it stands. */
interface CountdownHooks {
  coming?(word: Node2D, index: number): void;
  standing?(word: Node2D, index: number): void;
  done?(): void;
}

/** Two seconds before an exam or a song: "ready" and then "go" fly in, stay, and fold away. */
export function showCountdown(ready: Node2D, go: Node2D, { coming, standing, done }: CountdownHooks): void {
  const flash = (word: Node2D, index: number, stayMs: number, next: () => void) => {
    word.visible = true;
    word.alpha = 0.5;
    word.scale(3);
    coming?.(word, index);
    CustomTween.to(word, { scaleX: 1, scaleY: 1, alpha: 1 }, IN_MS)
      .callback(() => standing?.(word, index))
      .delayTime(stayMs)
      .to({ scaleX: 2, scaleY: 0, alpha: 0 }, OUT_MS)
      .callback(next)
      .start();
  };
  flash(ready, 0, READY_MS, () => flash(go, 1, GO_MS, () => done?.()));
}
