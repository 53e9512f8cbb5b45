import { Node2D, Skeleton2D } from '../../../engine/2d';
import { mgrCfg } from '../cfg/mgrCfg';
import { Timer } from '../timer';

/**
 * A sprite that plays one jointed 2D figure. What is asked of it before its file has arrived begins then.
 * Event 'error': the file could not be loaded, and the sprite stays empty.
 */
export class QZSkeleton extends Node2D {
  private readonly skeleton = this.addChild(new Skeleton2D());
  private bLoaded = false;
  private animationName = '';
  private bLoop = true;
  private endCallback: (() => void) | null = null;

  /** `loadedCallback` runs within this call when the file is there already. */
  constructor(path: string, loadedCallback?: () => void, frameRate = 60) {
    super();
    this.skeleton.frameRate = frameRate;
    this.skeleton.on('complete', this, () => {
      console.log('骨骼动画初始化 成功!!!');
      this.skeleton.showSkin('normal');
      this.bLoaded = true;
      if (this.animationName) this.startAnimation();
      loadedCallback?.();
    });
    this.skeleton.on('error', this, () => {
      console.log('骨骼动画初始化 parse error');
      this.event('error');
    });
    this.skeleton.load(path);
  }

  /** The figure of a row of the table; nothing for an unknown id. */
  static create(spineId: string, loadedCallback?: () => void, frameRate = 60): QZSkeleton | null {
    const row = mgrCfg.get_from_spine_db(spineId);
    return row ? new QZSkeleton(row.path, loadedCallback, frameRate) : null;
  }

  /** `endCallback` is called after one pass, also of an animation that loops. */
  playAnimation(name: string, bLoop = true, endCallback?: (() => void) | null): void {
    this.animationName = name;
    this.bLoop = bLoop;
    this.endCallback = endCallback ?? null;
    if (this.bLoaded) this.startAnimation();
  }

  /** 1 is normal speed; 0 stops a figure that is there. */
  set playbackRate(rate: number) {
    if (rate !== 0 || this.bLoaded) this.skeleton.rate = rate;
  }

  private startAnimation(): void {
    this.skeleton.play(this.animationName, this.bLoop);
    if (!this.endCallback) return;
    const callEnd = () => {
      const end = this.endCallback;
      this.endCallback = null;
      end?.();
    };
    Timer.callLater(this.skeleton.duration(this.animationName) / 1000, callEnd, this);
  }
}
