import { CameraFollow, E_CAMERA_MODE, mgrSound } from '../../../script/qzframework';
import type { ViewBase } from '../../../script/qzframework/view';
import { FAR_LOOK, glideCamera, NEAR_LOOK } from '../../avatar/hubStage';
import type { RoleAvatar } from '../../avatar/roleAvatar';
import { DancePlayer } from '../../dance/dancePlayer';
import type { DanceBagData } from '../../dance_actions/mgrDanceEditor';

/** Lets her dance what the player has composed, with its music and the moves of its camera. */
export class SavedDance {
  private dancer: DancePlayer | null = null;

  constructor(
    private readonly view: ViewBase,
    private readonly avatar: RoleAvatar,
  ) {}

  /** Of a dance that another one cuts short, nobody hears the end. */
  play({ musicId, danceTemplate }: DanceBagData, ended: () => void): void {
    mgrSound.play(musicId);
    const follow = this.view.cameraBack.getScript(CameraFollow)!;
    this.stop();
    // The effects of a dance that is cut short would stay on her.
    this.avatar.removeAllLinkModel();
    this.dancer = new DancePlayer(this.avatar, follow, danceTemplate);
    follow.lookMode = E_CAMERA_MODE.targetDistance;
    this.dancer.play(() => {
      this.stop();
      ended();
      glideCamera(this.view, FAR_LOOK, NEAR_LOOK, 0.02);
    });
  }

  stop(): void {
    this.dancer?.destroy();
    this.dancer = null;
  }
}
