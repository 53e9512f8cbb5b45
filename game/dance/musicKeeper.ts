import { frame } from '../../engine/core';
import { clamp, mgrSound, Timer } from '../../script/qzframework';

const TICK = 0.016;
/** Seconds apart that nobody notices; the clock of the sound moves in jumps of this size. */
const TOGETHER = 0.015;
/** Farther apart than this they have lost each other: a call has taken the sound away, say. The music jumps then. */
const LOST = 2;
/** Change of pace for each second apart. */
const EAGERNESS = 2;
const PACE = { slowest: 0.8, fastest: 1.5 };

/**
 * Keeps the game together with a music that begins now. The music runs by the clock of the audio device, dance and
 * notes by the steps of the game: when a busy phone has dropped some, the next ones come faster.
 */
export class MusicKeeper {
  private readonly start = frame.time;
  private readonly timer: Timer;
  private jumpedTo = 0;

  constructor(owner: object) {
    this.timer = Timer.callLoop(TICK, () => this.keepPace(), owner);
  }

  private keepPace(): void {
    const played = (frame.time - this.start) / 1000;
    const heard = mgrSound.musicTime ?? played;
    const late = heard - played;
    const bLost = Math.abs(late) >= LOST;
    // On a device whose clock stands still it would jump for ever.
    if (bLost && heard > this.jumpedTo) {
      this.jumpedTo = played;
      mgrSound.moveMusic(played);
    }
    const bFollows = Math.abs(late) > TOGETHER && !bLost;
    frame.pace = bFollows ? clamp(1 + late * EAGERNESS, PACE.slowest, PACE.fastest) : 1;
  }

  stop(): void {
    this.timer.stop();
    frame.pace = 1;
  }
}
