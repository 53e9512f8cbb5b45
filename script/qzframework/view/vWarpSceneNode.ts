import { Image } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import { QZSkeleton } from '../component/QZSkeleton';
import { CustomTween } from '../customTween';
import { Timer } from '../timer';
import { random } from '../tools/collections';
import { mgrDirector } from './mgrDirector';
import { mgrTip } from './mgrTip';
import { ViewBase } from './viewBase';

const CHARACTERS = [
  'p_zq_role',
  'p_zq_liangliang',
  'p_zq_akuai',
  'p_zq_mianmian',
  'p_zq_zhenpopo',
  'p_zq_helaoshi',
  'p_zq_xiaozao',
  'p_zq_shasha',
];
/** How far above its place a character waits. */
const ABOVE = 768;
const OPENING_RATE = 1.5;
/** What a character comes on; it hides where the figure ends. */
const CLOUD = 'ui/loading/cloud.png';

const ROUTER = 'vWarpSceneNode';

/** Between what fits a 9:16 screen and what fits a tall one. */
const blend = (wide: number, tall: number) =>
  wide * (1 - mgrDirector.ratioLerpValue) + tall * mgrDirector.ratioLerpValue;

/** The curtain between scenes: a character drops in before a looping effect, and flies up again. */
export class vWarpSceneNode extends ViewBase {
  override sourceName = 'node/vWarpSceneNode';
  override exportNodeNames = ['CC_spriteBg'];
  spriteBg!: Image;
  private effectSkeleton: QZSkeleton | null = null;
  private roleSkeleton: QZSkeleton | null = null;
  private bEffectSkeletonLoaded = false;
  private bRoleSkeletonLoaded = false;
  private bPlayingClose = false;
  private closeCallback: (() => void) | null = null;
  /** The rest of an opening, which a new close takes back. */
  private uncovering: Timer | null = null;

  override onOpened(): void {
    // Clear, but drawn, it would cost a picture of the screen's size in every frame.
    this.spriteBg.visible = false;
    this.effectSkeleton = this.addSkeleton('ui_qieping', () => {
      this.bEffectSkeletonLoaded = true;
    });
    this.newCharacter();
  }

  override onClosed(): void {}

  get bReady(): boolean {
    return this.bEffectSkeletonLoaded && this.bRoleSkeletonLoaded;
  }

  /** `arrived` is called also when the figure can't be had: a change of scenes must not hang on it. */
  private addSkeleton(spineId: string, arrived: () => void): QZSkeleton | null {
    const report = () => {
      arrived();
      if (this.closeCallback) this.playCloseAnimation(this.closeCallback, true);
    };
    // A step later, so that a figure that was there already stands in its place first.
    const reportSoon = () => Timer.callLater(0, report, this);
    const skeleton = QZSkeleton.create(spineId, reportSoon);
    if (!skeleton) {
      reportSoon();
      return null;
    }
    skeleton.on('error', this, reportSoon);
    const { width, height } = this;
    skeleton.visible = false;
    return this.nodeResource!.addChild(skeleton)
      .pos(width / 2, height / 2)
      .scale(blend(0.85, 1));
  }

  private newCharacter(): void {
    this.bRoleSkeletonLoaded = false;
    this.roleSkeleton = this.addSkeleton(CHARACTERS[random(0, CHARACTERS.length - 1)], () => {
      this.bRoleSkeletonLoaded = true;
    });
    if (!this.roleSkeleton) return;
    this.roleSkeleton.y -= ABOVE;
    const cloud = this.roleSkeleton.addChild(new Image());
    cloud.skin = CLOUD;
    cloud.anchorX = 0.5;
    cloud.anchorY = 0.5;
  }

  private play(skeleton: QZSkeleton | null, name: string): void {
    if (!skeleton) return;
    skeleton.visible = true;
    skeleton.playAnimation(name);
  }

  /** Covers the screen, then calls back. While it does, other calls are not heard. */
  playCloseAnimation(callback: () => void, force = false): void {
    if (this.bPlayingClose && !force) return;
    this.bPlayingClose = true;
    this.closeCallback = callback;
    if (!this.bReady) {
      mgrTip.showLoadingTip(ROUTER);
      return;
    }
    mgrTip.hideLoadingTip(ROUTER);
    this.closeCallback = null;
    this.uncovering?.stop();
    this.spriteBg.visible = true;
    CustomTween.to(this.spriteBg, { alpha: 1 }, 500, Ease.backOut).start();
    this.play(this.roleSkeleton, 'idle');
    this.play(this.effectSkeleton, 'idle2');
    const covered = () => {
      this.bPlayingClose = false;
      callback();
    };
    const landing = { y: this.height / 2 + blend(250, 300) };
    const drop = this.roleSkeleton
      ? CustomTween.to(this.roleSkeleton, landing, 500, Ease.backOut)
      : CustomTween.delayTime(this, 500);
    drop.callback(() => Timer.callLater(0.1, covered, this)).start();
  }

  /** Calls back when the new scene shines through. */
  playOpenAnimation(uncovered?: () => void): void {
    const leaving = this.roleSkeleton;
    if (leaving) {
      CustomTween.to(leaving, { y: this.height / 2 - ABOVE }, 800, Ease.backOut)
        .callback(() => {
          leaving.destroy();
          this.newCharacter();
        })
        .start();
    }
    const effect = this.effectSkeleton;
    if (effect) {
      effect.playAnimation('idle3', false, () => {
        effect.visible = false;
      });
      effect.playbackRate = OPENING_RATE;
    }
    const uncover = () => {
      CustomTween.to(this.spriteBg, { alpha: 0 }, 500, Ease.backOut)
        .callback(() => {
          this.spriteBg.visible = false;
        })
        .start();
      uncovered?.();
    };
    this.uncovering = Timer.callLater(0.9 / OPENING_RATE, uncover, this);
  }
}
