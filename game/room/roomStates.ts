/** The places of the room, from left to right. */
export enum E_MERGE_STATE {
  replacement = 1,
  eating = 2,
  learn = 3,
  work = 4,
  warping = 5,
}

/** At the table. */
export enum E_EATING_STATE {
  init = 1,
  thinking_favorite = 2,
  watting_operate = 3,
  talbe_round = 4,
  eating_food = 5,
  eating_full = 6,
}

/** At the desk: practice, the exam on offer, the exam over. */
export enum E_LEARN_STATE {
  init = 1,
  upgrade = 2,
  settlement = 3,
}

/** At the counter: orders, then monsters. */
export enum E_WORK_STATE {
  init = 1,
  orderConfim = 2,
  orderIn = 3,
  orderExe = 4,
  orderOut = 5,
  orderSettlement = 6,
  monsterConfirm = 7,
  monsterSceneOut = 8,
  roleMagic = 9,
  monsterBlow = 10,
  monsterSceneBack = 11,
}

/** A customer comes, is served and leaves; then the order is won or lost. */
export enum E_ORDER_GAME_STATE {
  createOrder = 1,
  gameing = 2,
  orderOut = 3,
  successful = 4,
  failed = 5,
}
