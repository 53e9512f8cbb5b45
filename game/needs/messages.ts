export {};

/** What her needs announce. */
declare module '../../script/qzframework/msgHandler' {
  interface Messages {
    /** A gauge has changed, or time has passed: look again. */
    MSG_INTERACTION_PROGRESS_REFRESH: undefined;
  }
}
