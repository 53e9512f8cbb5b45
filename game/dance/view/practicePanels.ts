/*
 * Keeps two side panels out of sight until a practice needs them, then slides them in, fills their
 * bars and sends them away. The constructor parks both at the offset that goOut uses again, so
 * they leave to the place where they wait. Progress for the star bar is read from mgrDance at each
 * call, so fillStars moves the bar only if the manager's numbers changed since comeIn.
 */
import type { Image, Node2D } from '../../../engine/2d';
import { CustomTween, QZPROGRESSBAR_STYLE, type QZProgressBar } from '../../../script/qzframework';
import { callForExam } from '../../needs/view/practice';
import { showDanceLevel, starsOf } from '../../widgets/danceLevel';
import { Entrances } from '../../widgets/entrances';
import { mgrDance } from '../mgrDance';

const WAY_OUT = { x: 200 };
const MOVE_MS = 300;
const FILL_MS = 500;
const HOME_MS = 100;

interface PanelNodes {
  spriteRewardBg: Node2D;
  progressBarReward: QZProgressBar;
  boxLevel: Node2D;
  progressBarLearnLevel: QZProgressBar;
  spriteLearnLevelIcon: Image;
}

/** What a practice brings, at the side of the hall: a gift, and stars for her level. Both wait out of sight. */
export class PracticePanels {
  private readonly entrances = new Entrances();

  constructor(private readonly nodes: PanelNodes) {
    const { progressBarLearnLevel: stars } = nodes;
    stars.barName = stars.__node.name;
    stars.style = QZPROGRESSBAR_STYLE.fan;
    for (const panel of this.panels) this.entrances.hideAway(panel, WAY_OUT);
  }

  private get panels(): Node2D[] {
    return [this.nodes.spriteRewardBg, this.nodes.boxLevel];
  }

  /**
   * Stars held over stars needed: 3 of 4 gives 0.75. Nothing is stored, so each read follows the
   * manager.
   */
  private get starShare(): number {
    const [stars, needed] = mgrDance.getDanceUpgradeProgress();
    return stars / needed;
  }

  /** For a new practice. */
  comeIn(): void {
    const { boxLevel, progressBarReward, progressBarLearnLevel, spriteLearnLevelIcon } = this.nodes;
    boxLevel.rotation = 0;
    progressBarReward.progress = 0;
    progressBarLearnLevel.progress = this.starShare;
    showDanceLevel(spriteLearnLevelIcon, starsOf(this.nodes, 'spriteStar'), mgrDance.relevel);
    for (const panel of this.panels) this.entrances.slideIn(panel, MOVE_MS);
  }

  goOut(): void {
    for (const panel of this.panels) this.entrances.slideOut(panel, WAY_OUT, MOVE_MS);
  }

  fillReward(progress: number): void {
    CustomTween.to(this.nodes.progressBarReward, { progress }, FILL_MS).start();
  }

  fillStars(): void {
    // A surplus of stars would run past the end of the bar: 6 of 5 gives 1.2, which is cut to 1.
    const progress = Math.min(this.starShare, 1);
    CustomTween.to(this.nodes.progressBarLearnLevel, { progress }, FILL_MS).start();
  }

  /** Her badge calls for the exam, and goes home. */
  celebrateLevel(done: () => void): void {
    const { boxLevel, progressBarLearnLevel } = this.nodes;
    // Runs when the call for the exam has ended. The box is straightened before it slides, and
    // done is handed on to that last slide.
    const goHome = () => {
      boxLevel.rotation = 0;
      this.entrances.slideIn(boxLevel, HOME_MS, undefined, done);
    };
    callForExam(boxLevel, progressBarLearnLevel).callback(goHome).start();
  }
}
