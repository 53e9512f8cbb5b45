import { mgrCfg } from '../../../script/qzframework';
import { describe, type Screen } from './look';

/** Touches, and seconds of game time, without any change on the screen: both are more than a song takes. */
const STILL = { touches: 150, seconds: 240 };
/** Touches away from the hub after which there is no way back. */
const LOST = 900;

/** Follows a play from screen to screen, and says when she is stuck. */
export class Watch {
  /** Touches since she last stood in the hub with nothing over it. */
  away = 0;
  private still = { sight: '', touches: 0, since: 0 };

  /** Call it after every touch. */
  complaint(screen: Screen, seconds: number): string | undefined {
    const { scene, dialogs, step, targets } = screen;
    const withinReach = [...new Set(targets.map(({ name }) => name))].join(' ');
    const sight = `${describe(screen)}; within reach: ${withinReach}`;
    if (sight !== this.still.sight) this.still = { sight, touches: 0, since: seconds };
    this.away = scene === 'vHubScene' && dialogs.length === 0 ? 0 : this.away + 1;

    const scenes = step ? mgrCfg.get_from_guide_db(step)!.sceneNames : undefined;
    if (scene && scenes && !scenes.includes(scene)) return `step ${step} goes on in ${scene}`;
    if (++this.still.touches > STILL.touches && seconds - this.still.since > STILL.seconds)
      return `no touch changes anything in ${sight}`;
    if (this.away > LOST) return `no way back to the hub from ${sight}`;
  }
}
