import { RoomSpot } from './roomSpot';

/** The counter, where customers' orders come in and monsters are danced with. */
export class WorkSpot extends RoomSpot {
  arrive(): void {
    const { room } = this;
    room.workButtonsIn();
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
