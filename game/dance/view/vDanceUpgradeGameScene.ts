import type { Node2D } from '../../../engine/2d';
import {
  ANIMATION_ID,
  CustomTween,
  clamp,
  Layout,
  MODEL_ID,
  mgrCfg,
  type QZProgressBar,
  Timer,
} from '../../../script/qzframework';
import { DialogBase, mgrDirector, mgrGuide } from '../../../script/qzframework/view';
import { mgrDance } from '../mgrDance';
import { withRhythmGame } from './rhythmGame';
import { RHYTHM_NODES } from './rhythmShow';

const FIRST_GUIDE = 301;
/** The first exam begins with a few points. */
const GIFT = 10;
const FILL_MS = 500;
const BAR_TOP = 30;
const SCORE_BELOW_BAR = 72;
/** How near the star on the bar comes to the bar's ends. */
const STAR = { start: 56, end: 20 };
const REACTIONS = {
  passed: { body: ANIMATION_ID.win, face: ANIMATION_ID.face.kaixin },
  failed: { body: ANIMATION_ID.lose, face: ANIMATION_ID.face.nanguo },
};
/** Seconds between two of her movements. */
const BREATH = 1.5;

/** The exam that leads to the next dance level. It is opened as a scene. */
export class vDanceUpgradeGameScene extends withRhythmGame(
  DialogBase<{ gameId?: number; passScore?: number }>,
) {
  override sourceName = 'scene/vDanceUpgradeGameScene';
  override exportNodeNames = RHYTHM_NODES.concat(
    'CC_progressBarScore',
    'CC_spriteBar',
    'CC_spriteScoreEffect',
  );
  override readonly tierSounds = [249, 250] as const;
  override readonly countdownEffects = [MODEL_ID.effect.eff_ui_hit_zhunbei, MODEL_ID.effect.eff_ui_hit_start];
  progressBarScore!: QZProgressBar;
  spriteBar!: Node2D;
  spriteScoreEffect!: Node2D;

  get passScore(): number {
    return this.context.passScore || mgrCfg.get_from_dance_level_db(mgrDance.relevel)!.upgradePassScore;
  }

  override get shownWithNotes(): Node2D[] {
    return [this.progressBarScore.__node];
  }

  override isReadySaid(): boolean {
    return !mgrGuide.isGuiding();
  }

  override onOpened(): void {
    super.onOpened();
    Layout.widget(-1, BAR_TOP, this.progressBarScore.__node);
    this.labelScore.y = this.progressBarScore.__node.y + SCORE_BELOW_BAR;
    this.showProgress(0);
    this.registerListeners({
      MSG_PAUSE_DANCE_UPGRADE_GAME: () => {
        this.musicManager?.pause();
        this.dancePlayer?.pause();
        // The music goes on without her.
        this.musicKeeper?.stop();
      },
      MSG_RESUME_DANCE_UPGRADE_GAME: () => {
        this.musicManager?.resume();
        this.dancePlayer?.resume();
      },
    });
    mgrGuide.startGuide(FIRST_GUIDE);
    if (mgrGuide.isGuiding()) this.score = GIFT;
  }

  private showProgress(share: number): void {
    const { progressBarScore: bar, spriteBar, spriteScoreEffect } = this;
    bar.progress = share;
    spriteScoreEffect.x = clamp(bar.progress * spriteBar.width, STAR.start, spriteBar.width - STAR.end);
  }

  override refreshScore(): void {
    super.refreshScore();
    const { progress } = this.progressBarScore;
    const share = this.score / this.passScore;
    CustomTween.actionFloat(this.spriteBar, progress, share, FILL_MS, (value) =>
      this.showProgress(value),
    ).start();
  }

  override settle(): void {
    const { score } = this;
    const level = mgrDance.relevel;
    const { bSuccessful, rewards } = mgrDance.settlementUpgrade(score);
    this.react(bSuccessful ? 'passed' : 'failed');
    const result = bSuccessful ? 'vDacneUpgradeSuccessful' : 'vDacneUpgradeFailed';
    mgrDirector.openDialog(result, { score, rewards, level }, true);
  }

  /** She shows how she feels for as long as the result is open. */
  private react(outcome: keyof typeof REACTIONS): void {
    const { body, face } = REACTIONS[outcome];
    const act = () => this.avatar.perform(body, { ended: () => Timer.callLater(BREATH, act, this) });
    act();
    this.avatar.playFaceAnimation(face);
  }
}
