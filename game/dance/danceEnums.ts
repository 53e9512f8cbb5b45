/** Gestures that a practice asks for. */
export enum DANCE_OPERATION_TYPE {
  left_slid = 1,
  right_slid = 2,
  up_slid = 3,
  down_slid = 4,
  left_turn = 5,
  right_turn = 6,
}

export enum E_DANCE_SCENE_STATE {
  idle = 0,
  practice = 1,
}

// ---- the rhythm game

export enum MUSIC_NOTE_TYPE {
  CLICK = 1,
  SLIDER = 2,
  PRESS = 3,
  DOUBLE_CLICK = 4,
}

/** What a finger does on a road. */
export enum MUSIC_OPERATION {
  click = 0,
  press = 1,
  left_slider = 2,
  right_slider = 3,
}

export enum MUSIC_EVALUATE {
  none = 0,
  good = 1,
  perfect = 2,
  miss = 3,
}

export enum PRESS_NOTE_STATE {
  waiting = 0,
  press = 1,
  miss = 2,
}

export enum SLIDER_STATE {
  watting = 0,
  press = 1,
  miss = 2,
}
