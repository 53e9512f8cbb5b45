import type { Texture2D } from '../../../engine/2d';
import { CameraFollow, Timer, takeAPhoto } from '../../../script/qzframework';
import type { ViewBase } from '../../../script/qzframework/view';

const SIZE = { width: 648, height: 400 };
const DISTANCE = 2;
const LIFT = 0.2;
/** Some dances look at her from so low that her head would be cut off. */
const LOWEST = 0.9;

/** The heroine's photo for the bag of a dance: from nearby, some seconds after the dance has begun. */
export class BagPhoto {
  private texture: Texture2D | null = null;
  private readonly timer: Timer;

  constructor(
    private readonly view: ViewBase,
    seconds: number,
  ) {
    this.timer = Timer.callLater(seconds, () => this.take(), view);
  }

  /** A short dance may be over before the moment of its photo. */
  finish(): Texture2D {
    return this.texture ?? this.take();
  }

  cancel(): void {
    this.timer.stop();
  }

  private take(): Texture2D {
    const follow = this.view.cameraBack.getScript(CameraFollow)!;
    const { distance, offset, lerpValue } = follow;
    const look = (from: object) => {
      Object.assign(follow, from, { lerpValue: 1 });
      follow.onLateUpdate();
    };
    look({ distance: DISTANCE, offset: { ...offset, y: Math.max(offset.y + LIFT, LOWEST) } });
    this.texture = takeAPhoto(SIZE.width, SIZE.height, this.view.cameraBack);
    look({ distance, offset });
    follow.lerpValue = lerpValue;
    return this.texture;
  }
}
