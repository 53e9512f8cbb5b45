import { mgrBubbleGame } from '../../game/bubble/mgrBubbleGame';
import { mgrSign } from '../../game/economy/mgrSign';
import { mgrTask } from '../../game/economy/mgrTask';
import { isOwned } from '../../game/wardrobe/mgrPart';
import { mgrStage } from '../../game/wardrobe/mgrStage';
import { wishesOf } from '../../game/wardrobe/mgrWishPool';
import { mgrCfg, rowsOf } from '../../script/qzframework';
import { areBubblesLeft, POOLS } from './clothes';

/** Where the game leads her when she asks for the way, and whether what she wants is there. */

const idsOf = (items: readonly (readonly [itemId: number, ...unknown[]])[]) =>
  items.map(([itemId]) => itemId);
const boxes = (ids: readonly number[]) => ids.flatMap((id) => mgrCfg.get_from_random_box_db(id)!);

/** The items that she can still get at the end of each way that a piece's `router` names. */
const STILL_THERE: Record<number, () => number[]> = {
  1: () =>
    Object.values(mgrCfg.getDb('sign_db')!)
      .slice(mgrSign.signedDay)
      .flatMap(([first]) => first.rewardItemId),
  2: () => POOLS.flatMap((poolId) => wishesOf(poolId).map(({ partId }) => partId)),
  3: () => [
    ...mgrBubbleGame
      .getStageRewards()
      .filter((_, index) => mgrBubbleGame.getBlood(index) > 0)
      .map(({ itemId }) => itemId),
    ...rowsOf('bubble_stage_db').flatMap(({ id, rewards }) =>
      mgrBubbleGame.stageIsUnlocked(id) ? [] : idsOf(rewards),
    ),
  ],
  4: () =>
    rowsOf('task_round_db')
      .filter(({ turn }) => turn >= mgrTask.getCurTurnCount())
      .flatMap(({ rewardBoxId }) => boxes(rewardBoxId).map(({ itemId }) => itemId)),
  6: () =>
    rowsOf('stage_db').flatMap(({ id, passReward }) =>
      mgrStage.getStageRating(id) > 0 ? [] : idsOf(passReward),
    ),
  10: () => rowsOf('shop_template_db').flatMap(({ items }) => idsOf(items)),
};

export const lostClothes = (): string[] =>
  rowsOf('part_db')
    .filter(({ id, router }) => !isOwned(id) && !STILL_THERE[router]().includes(id))
    .map(({ id, name }) => `${id} ${name}`);

/** Bubbles end, and so do commissions; all else can be done again and again. */
export function canWorkFor(taskId: number): boolean {
  const { targetType, data1 } = mgrTask.getGoal(taskId)!.template;
  const way = mgrCfg.get_from_achievement_target_db(targetType)!.router;
  if (way === 'gotoBubbleGame') return areBubblesLeft();
  return way !== 'gotoStage' || data1 === mgrStage.getCurrentStageId();
}
