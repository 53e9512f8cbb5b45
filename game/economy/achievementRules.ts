import { type MessageName, type Messages, mgrCfg, type Row } from '../../script/qzframework';
import { type ContextOf, mgrDirector, type SceneName } from '../../script/qzframework/view';
import { mgrPlayer } from './mgrPlayer';

type AchievementRow = Row<'achievement_db'>;

/** The kinds of deeds that count, by the keys of `achievement_target_db`. */
export const E_ACHIEVEMENT_TYPE = {
  stageRating: 1,
  hubtouch: 2,
  answerquestion: 3,
  consumeItem: 4,
  joinStage: 5,
  giveLikes: 6,
  freeWear: 7,
  wish: 8,
  watchAd: 9,
  share: 10,
  unlockItem: 11,
  gotItem: 12,
  finishOrder: 13,
  fightMonster: 14,
  harvestGold: 15,
  learnUpgradeGame: 16,
  practice: 17,
  danceUpgrade: 18,
  buyFood: 19,
  synthetiseTypeCount: 20,
  synthetiseTypeLevel: 21,
  danceEditor: 22,
  shoot: 23,
  bubbleCount: 24,
  joinPvp: 25,
  takePhoton: 26,
  recommentSuit: 27,
  recommentPlayer: 28,
  sign: 29,
  danceChallengeCount: 30,
  danceChallengeScore: 31,
  levelUp: 32,
} as const;

/** The count after a message of the kind; nothing for a message that the whole kind passes over. */
type CountRule<Payload = unknown> = (
  payload: Payload,
  goal: AchievementRow,
  count: number,
) => number | undefined;

/** A rule for a kind whose row lists that message. */
const on = <Name extends MessageName>(rule: CountRule<Messages[Name]>) => rule as CountRule;

const KIND = E_ACHIEVEMENT_TYPE;
const next: CountRule = (_payload, _goal, count) => count + 1;

/** Kinds that don't simply add one for each message. */
const COUNT_RULES: Record<number, CountRule> = {
  [KIND.stageRating]: on<'MSG_STAGE_RATING_CHAGNED'>(({ stageId, rating }, { data1, data2 }, count) =>
    stageId === data1 && rating >= data2 ? 1 : count,
  ),
  [KIND.hubtouch]: on<'MSG_CLICK_ROLE'>(({ pos }, { data1 }, count) => (pos === data1 ? count + 1 : count)),
  [KIND.consumeItem]: on<'MSG_ITEM_AMOUNT_CHANGED'>(({ itemId, amountDelta }, { data1 }, count) => {
    if (amountDelta > 0) return undefined;
    return itemId === data1 ? count - amountDelta : count;
  }),
  [KIND.watchAd]: on<'MSG_AD_EVENT_SUCCESSD'>(({ adEventId }, _goal, count) =>
    mgrCfg.get_from_ad_event_db(adEventId, 'type') === 'video' ? count + 1 : count,
  ),
  [KIND.unlockItem]: on<'MSG_ITEM_AMOUNT_CHANGED'>(({ itemId }, { customData }, count) =>
    customData.includes(itemId) && mgrPlayer.isFirstCopy(itemId) ? count + 1 : count,
  ),
  [KIND.gotItem]: on<'MSG_ITEM_AMOUNT_CHANGED'>(({ itemId, amountDelta }, { data1 }, count) =>
    itemId === data1 ? count + amountDelta : count,
  ),
  [KIND.buyFood]: on<'MSG_BUY_FOOD'>(({ itemId, amount }, { data1 }, count) =>
    itemId === data1 ? count + amount : count,
  ),
  [KIND.synthetiseTypeCount]: on<'MSG_SYNTHETISE_FINISHED'>(({ type }, { data1 }, count) =>
    type === data1 ? count + 1 : undefined,
  ),
  [KIND.synthetiseTypeLevel]: on<'MSG_SYNTHETISE_FINISHED'>(({ type, level }, { data1 }) =>
    type === data1 ? level : undefined,
  ),
  [KIND.danceChallengeScore]: on<'MSG_DANCE_CHALLENGE_END'>(({ score }, _goal, count) => count + score),
  [KIND.levelUp]: on<'MSG_LEVEL_UP'>(({ level }) => level),
};

export const getCountRule = (targetType: number): CountRule => COUNT_RULES[targetType] ?? next;

/** Kinds whose first parameter says what counts, and the second how many. */
const TARGET_IN_DATA2 = new Set<number>([
  KIND.stageRating,
  KIND.hubtouch,
  KIND.consumeItem,
  KIND.gotItem,
  KIND.buyFood,
  KIND.synthetiseTypeCount,
  KIND.synthetiseTypeLevel,
]);

/** The count at which a goal is reached, by the rule that the kind's row names: "_calcCount" and the kind. */
export function calcTarget(handlerName: string, goal: AchievementRow): number | undefined {
  const kind = Number(/^_calcCount(\d+)$/.exec(handlerName)?.[1]);
  if (!Object.values<number>(KIND).includes(kind)) return undefined;
  if (kind === KIND.unlockItem) return 1;
  return TARGET_IN_DATA2.has(kind) ? goal.data2 : goal.data1;
}

const toScene = (name: SceneName) => () => mgrDirector.warpSceneWidthEffect(name);
const toRoom = (sceneName: ContextOf<'vMergeScene'>['sceneName'], backSceneName?: SceneName) => () =>
  mgrDirector.warpSceneWidthEffect('vMergeScene', { sceneName, backSceneName });

/** The ways to the places where the deeds are done, by the names that the kinds' rows give them. */
const ROUTERS: Record<string, (goal: AchievementRow) => void> = {
  gotoStage: ({ data1 }) => mgrDirector.openDialog('vStagePreviewDialog', { stageId: data1 }),
  gotoHub: toScene('vHubScene'),
  gotoShop: () => mgrDirector.openDialog('vShopDialog', undefined, true),
  gotoPvp: toScene('vPvpScene'),
  gotoFreeWear: toRoom('replacement', 'vHubScene'),
  gotoWishPool: toScene('vWishPoolMianScene'),
  gotoWatchAd: () => {},
  gotoShare: toScene('vRankScene'),
  gotoBubbleGame: toScene('vBubbleGame'),
  gotoWork: toRoom('work'),
  gotoLearn: toRoom('learn'),
  gotoDance: toScene('vDanceScene'),
  gotoEating: toRoom('eating'),
  gotoSynthetise: toScene('vSynthetiseScene'),
  gotoSuit: toScene('vIllustrateScene'),
  gotoRank: toScene('vRankScene'),
  gotoSign: () => mgrDirector.openDialog('vSignDialog'),
  gotoDanceChallenge: toScene('vDanceChallengeScene'),
};

export function goToDeed(routerName: string, goal: AchievementRow): void {
  ROUTERS[routerName]?.(goal);
}
