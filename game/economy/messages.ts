/**
 * Adds the economy's messages and payloads to the shared `Messages` interface. The empty export
 * makes this a module, so the block below extends that interface.
 */
export {};

/** What items, level, shop and goals announce. */
declare module '../../script/qzframework/msgHandler' {
  interface Messages {
    MSG_ITEM_AMOUNT_CHANGED: { itemId: number; amountDelta: number };
    MSG_LEVEL_UP: { level: number };
    MSG_ACHIEVEMENT_STATE_CHANGED: { achievementId: number };
    MSG_SHOP_BUY_SUCCESSED: { shopId: number };
    MSG_HARVEST_GOLD: undefined;
    MSG_PLAYER_NAME_CHANGED: undefined;
    MSG_ROLE_EXP_CHANGED: undefined;
    MSG_SIGN: undefined;
  }
}
