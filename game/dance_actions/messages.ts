import type { Point } from '../../script/qzframework/view';

/** What the board and the dance editor announce. */
declare module '../../script/qzframework/msgHandler' {
  interface Messages {
    MSG_SYNTHETISE_FINISHED: { type: number; level: number };
    /** Places have opened. */
    MSG_SOIL_REFRESH: undefined;
    MSG_GET_SYNTHETISE_ITEM_POSITION: { index: number; callback: (point: Point) => void };
    /** A tile that was shown elsewhere is on its place again. */
    MSG_SYNTHETISE_ITEM_BACK: { index: number };

    MSG_PLAY_CUSTOM_DANCE: { bagId: number };
    /** A row of `dance_preview_db`. */
    MSG_PREVIEW_DANCE: { id: number };
    /** The place whose step is being danced; -1 when it is over. */
    MSG_EDITOR_PLAYING_ACTION: { index: number };
    /** A step flies to this place; the cell says where that is, and shows it once `arrived` is called. */
    MSG_PLAY_LIST_DANCE_ACTION_POP: {
      index: number;
      callback: (point: Point, arrived: () => void) => void;
    };
    MSG_DANCE_EDITOR_FINISHED: undefined;
  }
}
