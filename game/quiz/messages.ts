export {};

/** What the quiz announces. */
declare module '../../script/qzframework/msgHandler' {
  interface Messages {
    /** After every practice answer, right or wrong. */
    MSG_ANSWER_QUESTION: undefined;
    /** After every exam, passed or not. */
    MSG_LEARN_UPGRADE_FINISHED: undefined;
    MSG_MERGE_SCENE_IN_LEARN_UPGRADE: undefined;
    MSG_MERGE_SCENE_IN_LEARN_SETTLEMENT: undefined;
    /** The back button while the exam is offered. */
    MSG_END_UPGRADE: undefined;
  }
}
