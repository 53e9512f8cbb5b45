import type { OpenedView } from './viewBase';

/** What the view framework announces and hears. */
declare module '../msgHandler' {
  interface Messages {
    MSG_WARP_SCENE_START: undefined;
    MSG_WARP_SCENE_COMPLETED: OpenedView;
    MSG_DIALOG_OPEN: OpenedView;
    MSG_DIALOG_CLOSE: { viewName: string; zIndex?: number };
    /** The player has done what a step of the tutorial may wait for. */
    MSG_GUIDE_EVENT: { id: string };
    /** A key as text, such as "a" or "ctrl_number_1". */
    MSG_DEBUG_KEY_DOWN: string;
    MSG_DEBUG_KEY_UP: string;
    /** Coins or diamonds have landed in the top bar. */
    MSG_GOLD_FLY_END: undefined;
    MSG_Diamond_FLY_END: undefined;
  }
}
