/**
 * Adds six payload-free messages to the framework's `Messages` interface; the empty export makes
 * this a module, so the declaration merges.
 */
export {};

/** What rankings and contest announce. */
declare module '../../script/qzframework/msgHandler' {
  interface Messages {
    MSG_COMMENT_OTHER_PLAYER: undefined;
    MSG_DANCE_RANK_UPDATE: undefined;
    MSG_JOIN_MATCH: undefined;
    MSG_LIKE: undefined;
    MSG_NEARBY_RANK_REFRESH: undefined;
    MSG_PVP_RANK_UPDATE: undefined;
  }
}
