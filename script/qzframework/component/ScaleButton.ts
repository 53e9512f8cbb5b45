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
  /** The press has made it small, and no tween of the button's own runs. */
  private bSmall = false;
  private bUnderWay = false;

  static setSoundPlayId(soundId: string | number): void {
    ScaleButton.generalSoundId = soundId;
  }

  get __node(): Node2D {
    return this.owner;
  }

  override onPress(): void {
    // On its way to its place it doesn't give way: another tween would end the way there.
    if (ScaleButton.isBarred(this.owner) || Tween.isRunning(this.owner)) return;
    this.bPressed = true;
    this.bSmall = false;
    this.scaleTo(0.9, Ease.linear, () => {
      this.bSmall = true;
    });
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
    // What has begun to move it meanwhile goes on.
    if (this.bSmall && Tween.isRunning(this.owner)) this.owner.scale(1);
    else this.scaleTo(1, Ease.backOut);
  }

  private scaleTo(scale: number, ease: EaseFunction, done?: () => void): void {
    if (this.bTween) Tween.to(this.owner, { scaleX: scale, scaleY: scale }, 50, ease, done);
  }
}
