/** What a clothing part is worn as: one slot of the heroine's figure each. */
export enum PartType {
  hair = 1,
  dress = 2,
  shoeAndSock = 3,
  headDec = 4,
  earDec = 5,
  neckDec = 6,
  handDec = 7,
  backDec = 8,
  face = 100,
}
