/*
 * Plays the part of a visit that has to do with clothes, through the real managers. Each exported
 * step works on the Visit that it is given: it lets time pass with wait, takes prizes, and notes
 * walls and counts that the diary reads later. What she owns is asked of the managers anew, so a
 * piece won in one step can be worn in the next.
 */
import { mgrBubbleGame } from '../../game/bubble/mgrBubbleGame';
import { mgrOfflinePvp } from '../../game/rankings/mgrOfflinePvp';
import { isOwned, mgrPart } from '../../game/wardrobe/mgrPart';
import { mgrStage } from '../../game/wardrobe/mgrStage';
import { mgrWishPool, wishesOf } from '../../game/wardrobe/mgrWishPool';
import { Const, random, rowsOf } from '../../script/qzframework';
import { SKILL, TAKES, TREATS } from './habits';
import { held, luck, type Visit } from './visit';

/** Where clothes are worn and won: commissions, wish pools, bubbles and the contest. */

const PART_TYPES = [1, 2, 3, 4, 5, 6, 7, 8];
export const POOLS = [1, 2];
const VOTE_DIAMONDS = 15;

/** The pieces that she has not got, with their names. */
export const missingClothes = (): string[] =>
  rowsOf('part_db')
    .filter(({ id }) => !isOwned(id))
    .map(({ id, name }) => `${id} ${name}`);

/** The first of each list in the dress-up panel. */
function bestOutfit(stageId: number): number[] {
  // Each part is scored alone for this stage, not together with the others.
  const score = (partId: number) => mgrStage.calcScore(stageId, [partId]);
  const owned = rowsOf('part_db').filter(({ id }) => isOwned(id));
  // The best come first, so find gives the best part of each type. A type of which she owns
  // nothing adds an empty list and drops out.
  owned.sort((a, b) => score(b.id) - score(a.id));
  return PART_TYPES.flatMap((type) => owned.find((part) => part.type === type)?.id ?? []);
}

export function doCommission(visit: Visit): void {
  const stageId = mgrStage.getCurrentStageId();
  // A stage without a rating counts as new. Only then may she start it by watching, and only then
  // does the story take time.
  const isNew = mgrStage.getStageRating(stageId) === 0;
  const canPay = mgrStage.checkStageCost(stageId);
  // The order matters: visit.watch is called only when she cannot pay and the stage is new.
  if (!canPay && !(isNew && visit.watch('free_start_stage'))) return;
  mgrStage.beginStage(stageId, !canPay);
  visit.wait(TAKES.way + (isNew ? TAKES.story : 0) + TAKES.dressing + TAKES.verdict);
  // The outfit stays set after the verdict, and danceASong later enters it on the dance board.
  mgrPart.setLastClothes(bestOutfit(stageId));
  if (!mgrStage.finishStage(stageId, mgrPart.getLastClothes())!.rating)
    visit.walls.add(`commission ${stageId}`);
}

export function makeWishes(visit: Visit): void {
  for (const poolId of POOLS) {
    // A function, because a wish can bring a piece and the answer must be fresh. The loop over
    // offers takes its list once, after the wishes.
    const missing = () => wishesOf(poolId).filter(({ partId }) => !isOwned(partId));
    const wish = (bIgnoreCount: boolean) => {
      if (mgrWishPool.wish(poolId, bIgnoreCount)) visit.wait(TAKES.wish);
      visit.seePrizes();
    };
    wish(false);
    if (missing().length > 0 && visit.watch('free_wish')) wish(true);
    for (const offer of missing()) {
      if (held(Const.ITEM_ID_WISHPOOL_EXCHANGE) >= offer.buyConsumeItemAmount) mgrWishPool.exchange(offer);
      visit.seePrizes();
    }
  }
}

export const areBubblesLeft = () => mgrBubbleGame.getCurStageId() > 0 || mgrBubbleGame.getNextStageId() > 0;

/** Her free shots, and a few for gold. */
export function popBubbles(visit: Visit): void {
  // One turn is one shot. It ends when no stage is left, or when a shot costs gold that she will
  // not spend.
  while (areBubblesLeft()) {
    if (!mgrBubbleGame.getCurStageId()) {
      mgrBubbleGame.unlockStageId(mgrBubbleGame.getNextStageId());
      visit.wait(TAKES.way);
    }
    if (!mgrBubbleGame.isFree()) {
      // The pocket is gold that she keeps back: at a price of 20 with a pocket of 100 she needs
      // 120.
      const canSpare = held(Const.ITEM_ID_GOLD) >= mgrBubbleGame.getPrice() + visit.pocket;
      if (!canSpare || visit.did('paid shots') >= TREATS.paidShots) return;
      visit.count('paid shots');
    }
    mgrBubbleGame.launch();
    visit.game.send('MSG_PLAY_BUBBLE_GAME');
    visit.wait(TAKES.shot);
    // Taken before the shot, so it still holds the bubble that is about to be hit.
    const whole = [...mgrBubbleGame.curstageState.keys()].filter(
      (index) => mgrBubbleGame.getBlood(index) > 0,
    );
    const index = whole[random(whole.length) - 1];
    // On a miss attackBubble is not called at all. Either way of failing goes on to the next shot
    // without a reward.
    if (!luck(SKILL.bubble) || !mgrBubbleGame.attackBubble(index)) continue;
    mgrBubbleGame.getReward(index);
    // The list is from before the shot, so a length of 1 means that the last bubble has just
    // burst.
    if (whole.length === 1) mgrBubbleGame.finishStage();
    visit.seePrizes();
  }
}

export function vote(visit: Visit): void {
  // Ends only when the count is down to 0, so it relies on like to use one up.
  while (mgrOfflinePvp.getLikeCount()[0] > 0) {
    mgrOfflinePvp.like(mgrOfflinePvp.pvpDatas[0].uid, 1);
    visit.wait(TAKES.like);
  }
  // With too few votes nothing is reset, and they count on towards a later visit.
  const [votes, needed] = mgrOfflinePvp.getRewardCount();
  if (votes < needed) return;
  visit.take([{ itemId: Const.ITEM_ID_DIAMONDS, amount: VOTE_DIAMONDS }]);
  mgrOfflinePvp.resetRewardCount();
}
