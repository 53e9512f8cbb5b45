/*
 * Plays a sound and brings in the eating buttons, main node, back button and top bar on arrival,
 * and sends them all out on leaving.
 */
import { mgrSound } from '../../script/qzframework/mgrSound';
import { RoomSpot } from './roomSpot';

const ARRIVE_SOUND = 217;

/** The table. */
export class EatingSpot extends RoomSpot {
  arrive(): void {
    const { room } = this;
    mgrSound.play(ARRIVE_SOUND);
    room.eatingButtonsIn();
    room.mainNodeIn();
    room.buttonBackIn();
    room.topBarIn();
  }

  override leave(): void {
    const { room } = this;
    room.spotButtonsOut();
    room.mainNodeOut();
    room.topBarOut();
    room.buttonBackOut();
  }
}
