import { mgrCfg } from '../../../script/qzframework';
import { mgrDirector, SceneBase, type WayBack } from '../../../script/qzframework/view';
import { mgrSdk } from '../../platform/mgrSdk';
import { offerRecording, recordVideo } from '../../platform/recordVideo';
import { enterScore } from '../songScore';
import { withRhythmGame } from './rhythmGame';

interface ChallengeContext {
  gameId: number;
  /** The song's row in the list. */
  index: number;
  /** The way back of the song list. */
  parentContext?: WayBack;
}

/** The player dances a song of the list for a score. */
export class vDanceChallengeGameScene extends withRhythmGame(SceneBase<ChallengeContext>) {
  override sourceName = 'scene/vDanceChallengeGameScene';
  override readonly tierSounds = [203, 203] as const;

  override onOpened(): void {
    super.onOpened();
    recordVideo('start');
  }

  override onDanceStart(): void {
    this.postStatis('1');
  }

  override onDanceEnd(): void {
    this.postStatis('2');
  }

  private postStatis(value: string): void {
    const point = mgrCfg.get_from_can_select_music_game_db(this.context.index, 'statisPoint');
    if (point) mgrSdk.statisCommonEvent(point, value);
  }

  override settle(): void {
    const { score } = this;
    const { index, parentContext } = this.context;
    this.sendMsg('MSG_DANCE_CHALLENGE_END', { score });
    // An offer to share may stand before the result for as long as she likes.
    const before = enterScore(index, score);
    const showResult = () =>
      mgrDirector.openDialog(
        'vDanceChallengeSettlementDialog',
        { curScore: score, index, parentContext, before },
        true,
      );
    offerRecording(this.cameraBack, showResult);
  }
}
