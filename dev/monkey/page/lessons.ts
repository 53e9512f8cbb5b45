import { mgrCfg } from '../../../script/qzframework';
import { mgrGuide } from '../../../script/qzframework/view';

/** Steps below this one are the first lessons, which follow each other; the others belong to single features. */
const FIRST_OF_FEATURES = 1000;

/** The buttons that lead from the hub to the lesson of each feature, by its hundred. */
const WAYS: Record<number, RegExp> = {
  10: /CC_button(WishPool|WishLeft|FreeWish)$/,
  11: /CC_buttonPvp$/,
  12: /CC_buttonBubbleGame$/,
  13: /CC_button(Interaction|Eating)$/,
  14: /CC_button(Interaction|Learn)$/,
  15: /CC_button(Interaction|Work)$/,
  16: /CC_buttonFreeWear$/,
  17: /CC_buttonSynthetise$/,
  18: /CC_buttonDanceEditor$/,
};

export const stepsLeft = (): number[] =>
  Object.keys(mgrCfg.getDb('guide_db')!)
    .map(Number)
    .filter((id) => !mgrGuide.isFinished(id));

export const firstStepsLeft = (): number[] => stepsLeft().filter((id) => id < FIRST_OF_FEATURES);

/** The first lessons end in the hub; nothing leads her after that. */
export const isTutorialOver = (): boolean => mgrGuide.isAllGuideFinished() && !mgrGuide.isGuiding();

/** The way to the next lesson that she has not begun; none when she has been to all. */
export function wayToLesson(): RegExp | undefined {
  const first = stepsLeft().find((id) => id > FIRST_OF_FEATURES && id % 100 === 1);
  return first ? WAYS[Math.floor(first / 100)] : undefined;
}
