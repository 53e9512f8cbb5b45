/** A place on the stage. */
interface Point {
  x: number;
  y: number;
}
type None = undefined;

/**
 * What the messages of dancing, dance steps, the room and the quiz carry. Write
 * `MSG_PREVIEW_DANCE: ({ id }: Messages['MSG_PREVIEW_DANCE']) => …` where you hear one.
 */
export interface Messages {
  /** A gauge has changed, or time has passed: look again. */
  MSG_INTERACTION_PROGRESS_REFRESH: None;

  // Dance hall and rhythm game
  MSG_PRACTICE_FINISHED: None;
  /** After every dance exam, passed or not. */
  MSG_DANCE_UPGRADE_FINISHED: None;
  MSG_DANCE_CHALLENGE_END: { score: number };
  /** The combo has reached another tier: notes change their looks. */
  MSG_MUSIC_NOTE_FORCE_REFRESH: None;
  MSG_PAUSE_DANCE_UPGRADE_GAME: None;
  MSG_RESUME_DANCE_UPGRADE_GAME: None;

  // Merge board
  MSG_SYNTHETISE_FINISHED: { type: number; level: number };
  /** Places have opened. */
  MSG_SOIL_REFRESH: None;
  MSG_GET_SYNTHETISE_ITEM_POSITION: { index: number; callback: (point: Point) => void };
  /** A tile that was shown elsewhere is on its place again. */
  MSG_SYNTHETISE_ITEM_BACK: { index: number };

  // Dance editor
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
  MSG_DANCE_EDITOR_FINISHED: None;

  // The room
  MSG_MERGE_SCENE_WARP_TO_EATING: None;
  MSG_MERGE_SCENE_WARP_TO_LEARN: None;
  MSG_MERGE_SCENE_WARP_TO_WORK: None;
  MSG_MERGE_SCENE_GO_REPLACEMETN: None;
  MSG_MERGE_SCENE_BACK_BUTTON_OUT: None;
  MSG_MERGE_SCENE_BACK_BUTTON_IN: None;
  MSG_CLOSE_ROOM_DILAOG: None;
  MSG_GET_ROOM_PHOTO_FLY: { callback: (point: Point) => void };
  MSG_REFRESH_ROOM_PHOTO: None;
  /** A food was bought; its item, shop row and food share one id. */
  MSG_BUY_FOOD: { itemId: number; amount: number };

  // Orders
  /** True for the first customer. */
  MSG_MERGE_SCENE_ORDER_IN: boolean;
  MSG_MERGE_SCENE_ORDER_EXE: None;
  MSG_MERGE_SCENE_ORDER_OUT: None;
  MSG_MERGE_SCENE_ORDER_SETTLEMENT: { bSuccessful: boolean };
  MSG_REFRESH_ORDER_NEED_PART: None;
  /** An order was served in time. */
  MSG_ORDER_FINISHED: None;

  // Monsters
  MSG_START_SPECIAL_MONSTER_TASK: None;
  MSG_MONSTER_READY_SELECT_SUIT: { suitId: number };
  MSG_MONSTER_READY_DIALOG_REFRESH: None;
  MSG_REFRESH_DANCE_ACTION_ICON: None;
  MSG_DANCE_CONTAINER_REFRESH: None;
  /** A monster was beaten. */
  MSG_MONSTER_FAILED: None;

  // Quiz
  /** After every practice answer, right or wrong. */
  MSG_ANSWER_QUESTION: None;
  /** After every exam, passed or not. */
  MSG_LEARN_UPGRADE_FINISHED: None;
  MSG_MERGE_SCENE_IN_LEARN_UPGRADE: None;
  MSG_MERGE_SCENE_IN_LEARN_SETTLEMENT: None;
  /** The back button while the exam is offered. */
  MSG_END_UPGRADE: None;
}
