import type { Point } from '../../script/qzframework/view';

/** What the room announces and hears. */
declare module '../../script/qzframework/msgHandler' {
  interface Messages {
    MSG_MERGE_SCENE_WARP_TO_EATING: undefined;
    MSG_MERGE_SCENE_WARP_TO_LEARN: undefined;
    MSG_MERGE_SCENE_WARP_TO_WORK: undefined;
    MSG_MERGE_SCENE_GO_REPLACEMETN: undefined;
    MSG_MERGE_SCENE_BACK_BUTTON_OUT: undefined;
    MSG_MERGE_SCENE_BACK_BUTTON_IN: undefined;
    MSG_CLOSE_ROOM_DILAOG: undefined;
    MSG_GET_ROOM_PHOTO_FLY: { callback: (point: Point) => void };
    MSG_REFRESH_ROOM_PHOTO: undefined;
    /** A food was bought; its item, shop row and food share one id. */
    MSG_BUY_FOOD: { itemId: number; amount: number };

    // Orders
    /** True for the first customer. */
    MSG_MERGE_SCENE_ORDER_IN: boolean;
    MSG_MERGE_SCENE_ORDER_EXE: undefined;
    MSG_MERGE_SCENE_ORDER_OUT: undefined;
    MSG_MERGE_SCENE_ORDER_SETTLEMENT: { bSuccessful: boolean };
    MSG_REFRESH_ORDER_NEED_PART: undefined;
    /** An order was served in time. */
    MSG_ORDER_FINISHED: undefined;

    // Monsters
    MSG_START_SPECIAL_MONSTER_TASK: undefined;
    MSG_MONSTER_READY_SELECT_SUIT: { suitId: number };
    MSG_MONSTER_READY_DIALOG_REFRESH: undefined;
    MSG_REFRESH_DANCE_ACTION_ICON: undefined;
    MSG_DANCE_CONTAINER_REFRESH: undefined;
    /** A monster was beaten. */
    MSG_MONSTER_FAILED: undefined;
  }
}
