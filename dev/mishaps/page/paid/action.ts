import { mgrPlayer } from '../../../../game/economy/mgrPlayer';
import { mgrRole } from '../../../../game/economy/mgrRole';
import { isOpen, until, wait } from '../child';
import { inTurn, taps } from '../deeds';

/** Anything that costs an item, energy, a video or money, or that settles a prize. It begins in the hub. */
export interface PaidAction {
  /** Makes the mid-game player fit for it, and brings her before the first tap. */
  given?(): unknown;
  /** From the first tap to the moment at which the prize is hers by right. Then she takes all that comes. */
  earn(): Promise<unknown>;
  /** What else she does until it is paid. */
  claim?(): Promise<unknown>;
  /** Where the prize waits after a reload, if not in the hub. */
  collect?(): Promise<unknown>;
  /** See `Course`. */
  prize: string[];
  stake?: string[];
  steps?: string[];
}

export const item = (id: number) => `player.items.${id}`;
export const [DIAMONDS, GOLD, STONES, ENERGY, VOTES, LIKES, EXP, THREAD] = [1, 2, 4, 5, 16, 17, 21, 60];
export const [FOOD_POTION, WORK_POTION, STUDY_POTION, DANCE_POTION] = [550, 551, 552, 553];
export const SATIETY = 'mgrEating.progress';
export const VIDEO = 'ad';

export const has = (amounts: Record<number, number>) => Object.assign(mgrPlayer.items, amounts);
export const owns = (ids: readonly number[]) => has(Object.fromEntries(ids.map((id) => [id, 1])));
/** The channel answers a video, a share or a payment within this time. */
export const answered = () => wait(0.5);
export const video = (...names: string[]) => inTurn(taps(...names), answered);
export const beginner = () => {
  has({ [EXP]: 0 });
  mgrRole['rewardedLevel'] = 1;
};

export const gift = () => until(() => isOpen('vGotItemDialog') || isOpen('vGotPartDialog'));
