export {};

/** What wardrobe, commissions and wishes announce. */
declare module '../../script/qzframework/msgHandler' {
  interface Messages {
    /** A video has lent her a piece for this commission. */
    MSG_AD_ROOM_TRY_SUCCESSED: { partId: number };
    MSG_AD_FAILED_TRY_SUCCESSED: { partId: number };
    MSG_STAGE_RATING_CHAGNED: { stageId: number; rating: number };
    MSG_DAILY_HARD_IN_COUNT_CHANGED: undefined;
    MSG_COMMENT_SUIT: undefined;
    MSG_FREE_WEAR: undefined;
    MSG_TAKE_A_PHOTO: undefined;
    MSG_WISH: undefined;
  }
}
