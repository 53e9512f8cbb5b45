export {};

/** What the hub and the first run announce and hear. */
declare module '../../script/qzframework/msgHandler' {
  interface Messages {
    /** She was tapped; `pos` is the number of the place. */
    MSG_CLICK_ROLE: { pos: number };
    /** Sent by a step of the tutorial. */
    MSG_GUIDE_BORN_POP_INTERACTION: undefined;
  }
}
