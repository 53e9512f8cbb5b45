import type { Node2D, PointerInfo } from '../../../engine/2d';
import { Ease, type EaseFunction, Script, Tween } from '../../../engine/core';
import { drawing } from '../drawing';
import { mgrSound } from '../mgrSound';
import { takesTouches } from '../tools/touch';

/** Makes a node a button that gives way under the finger. A disabled button neither moves nor clicks. */
export class ScaleButton extends Script<Node2D> {
  /** The sound of every click; empty until the loading scene sets it. */
  static generalSoundId: string | number | null = null;
  /** Whether a button has to keep still although a finger reaches it. The tutorial puts its own answer in. */
  static isBarred: (node: Node2D) => boolean = () => false;

  /** While a promise that it returns is under way, further clicks are not heard. */
  fOnClick: ((event: PointerInfo) => unknown) | null = null;
  bTween = true;
  bPlaySoundEffect = true;
  private bPressed = false;
  /** What the press tweens. A tween of the node itself would end the one that brings the button to its place. */
  private readonly size = { scale: 1 };
  private bUnderWay = false;

  static setSoundPlayId(soundId: string | number): void {
    ScaleButton.generalSoundId = soundId;
  }

  get __node(): Node2D {
    return this.owner;
  }

  override onPress(): void {
    if (ScaleButton.isBarred(this.owner)) return;
    this.bPressed = true;
    this.scaleTo(0.9, Ease.linear);
  }

  override onRelease(): void {
    this.letGo();
  }

  override onOut(): void {
    this.letGo();
  }

  /** A button that is switched off while it is pressed comes back to its size. */
  override onDisable(): void {
    this.letGo();
  }

  override onClick(event: PointerInfo): void {
    if (this.bUnderWay || !takesTouches(this.owner) || ScaleButton.isBarred(this.owner)) return;
    // Of two fingers on two buttons the first one lifted counts.
    drawing.stage.pointers.dropClicks();
    const work = this.fOnClick?.(event);
    if (work instanceof Promise) {
      this.bUnderWay = true;
      const end = () => {
        this.bUnderWay = false;
      };
      work.then(end, (error) => {
        end();
        console.error(`the click on "${this.owner.name}" failed`, error);
      });
    }
    if (this.bPlaySoundEffect && ScaleButton.generalSoundId !== null)
      mgrSound.play(ScaleButton.generalSoundId);
  }

  private letGo(): void {
    if (!this.bPressed) return;
    this.bPressed = false;
    this.scaleTo(1, Ease.backOut);
  }

  private scaleTo(scale: number, ease: EaseFunction): void {
    if (!this.bTween) return;
    const { owner, size } = this;
    let shown = owner.scaleX;
    size.scale = shown;
    Tween.to(size, { scale }, 50, ease, undefined, () => {
      // Whoever else scales the button meanwhile has the last word.
      if (owner.scaleX !== shown) return Tween.clear(size);
      owner.scale(size.scale);
      shown = owner.scaleX;
    });
  }
}
