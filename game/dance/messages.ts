export {};

/** What the dance hall and the rhythm game announce. */
declare module '../../script/qzframework/msgHandler' {
  interface Messages {
    MSG_PRACTICE_FINISHED: undefined;
    /** After every dance exam, passed or not. */
    MSG_DANCE_UPGRADE_FINISHED: undefined;
    MSG_DANCE_CHALLENGE_END: { score: number };
    /** The combo has reached another tier: notes change their looks. */
    MSG_MUSIC_NOTE_FORCE_REFRESH: undefined;
    MSG_PAUSE_DANCE_UPGRADE_GAME: undefined;
    MSG_RESUME_DANCE_UPGRADE_GAME: undefined;
  }
}
