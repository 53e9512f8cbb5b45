import type { Label, Node2D } from '../../../engine/2d';
import {
  CustomTween,
  mgrCfg,
  mgrLoader,
  QZPROGRESSBAR_STYLE,
  type QZProgressBar,
} from '../../../script/qzframework';
import type { RoleAvatar } from '../../avatar/roleAvatar';
import { mgrStage } from '../mgrStage';

interface ScoreNodes {
  spriteTargetScoreBg: Node2D;
  progressBarTargeScore: QZProgressBar;
  labelTargeScore: Label;
}

/** The bar that fills with what her outfit is worth to a commission; without one it is not there. */
export class TargetScore {
  private readonly bar: QZProgressBar;
  private readonly passScore: number;

  constructor(
    { spriteTargetScoreBg, progressBarTargeScore, labelTargeScore }: ScoreNodes,
    private readonly avatar: RoleAvatar,
    private readonly stageId?: number,
  ) {
    this.bar = progressBarTargeScore;
    this.bar.style = QZPROGRESSBAR_STYLE.ver;
    this.bar.progress = 0;
    this.passScore = mgrCfg.get_from_stage_db(stageId ?? 0, 'passScore') || 1;
    mgrLoader.loadFont('stageTargetScore', labelTargeScore);
    labelTargeScore.text = String(this.passScore);
    spriteTargetScoreBg.visible = stageId !== undefined;
  }

  /** Once all that she is putting on is there. */
  refresh(duration: number): void {
    const { stageId, bar, avatar } = this;
    if (!stageId) return;
    avatar.registerAllLoadEndCallback(() => {
      if (bar.__node.destroyed) return;
      const share = mgrStage.calcScore(stageId, avatar.getPartIds()) / this.passScore;
      const show = (value: number) => {
        bar.progress = value;
      };
      CustomTween.actionFloat(bar.__node, bar.progress, share, duration, show).start();
    });
  }
}
