/*
 * Exercises what happens in the room: eating, potions, packing orders and fighting monsters. The
 * potion and fight factories turn a few parameters into whole entries, and `rested` clears the
 * work state that orders and fights share. Setups write to the gauges and to the player's items
 * before walking to the table, counter, desk or hall, so that the place opens with the prepared
 * values. Video and item variants of a potion tap the same button and differ only in what the
 * player owns.
 */
import { mgrDance } from '../../../../game/dance/mgrDance';
import { mgrCop } from '../../../../game/platform/mgrCop';
import { mgrLearn } from '../../../../game/quiz/mgrLearn';
import { mgrEating } from '../../../../game/room/mgrEating';
import { mgrWork } from '../../../../game/room/mgrWork';
import { vMonsterBloodBar } from '../../../../game/room/view/monster/vMonsterBloodBar';
import { mgrCfg, time } from '../../../../script/qzframework';
import { find, offer, opened, shown, until } from '../child';
import { counter, desk, hall, inTurn, packOrder, prepareFight, table, taps } from '../deeds';
import {
  DANCE_POTION,
  DIAMONDS,
  FOOD_POTION,
  GOLD,
  has,
  item,
  type PaidAction,
  SATIETY,
  STUDY_POTION,
  VIDEO,
  video,
  WORK_POTION,
} from './action';

/**
 * Pairs each potion with the manager it fills and the config table that holds that manager's
 * total. The `as const` keeps the table names literal, which `mgrCfg.get` needs for its typing.
 */
const GAUGES = {
  [FOOD_POTION]: [mgrEating, 'eat_config_db'],
  [WORK_POTION]: [mgrWork, 'work_config_db'],
  [STUDY_POTION]: [mgrLearn, 'learn_config_db'],
  [DANCE_POTION]: [mgrDance, 'dance_config_db'],
} as const;

/**
 * With `bVideo` the player has none of the potion, so the button leads to a video; without it she
 * has exactly one to spend. The last prize path follows the same choice.
 */
function potion(
  id: keyof typeof GAUGES,
  place: () => Promise<void>,
  button: string,
  bVideo: boolean,
): PaidAction {
  const [gauge, gaugeTable] = GAUGES[id];
  // A function, so that the table and the clock are read when the setup runs and not when the
  // entry is built. A total of 100 gives a progress of 50, which leaves room for the potion to
  // show, and the fresh time keeps the gauge from falling for time long past.
  const halfFull = () => ({
    progress: mgrCfg.get(gaugeTable, 1)!.totalProgress / 2,
    lastRefreshTime: time(),
  });
  return {
    given: inTurn(
      () => has({ [id]: bVideo ? 0 : 1 }),
      () => Object.assign(gauge, halfFull()),
      place,
    ),
    earn: video(button),
    prize: [`${gauge.name}.progress`, bVideo ? VIDEO : item(id)],
  };
}

/**
 * The amounts are set before the dialog opens, because they decide whether it offers use, a video
 * or a purchase. An empty object leaves the player's stock as it is.
 */
const potionOffer = (amounts: Record<number, number>) =>
  inTurn(
    () => has(amounts),
    table,
    () => offer('vPotionTipDialog', { potionId: FOOD_POTION }),
  );

/**
 * Zeroes the finish times of both orders and fights, so that no wait since the last one stands in
 * the way, and empties the work gauge.
 */
const rested = () => Object.assign(mgrWork, { lastFinishOrderTime: 0, lastFinishFightTime: 0, progress: 0 });
const takeOrder = taps('3D/orderBoxOperate', 'vOrderPreviewDialog/buttonSure');
/**
 * The monster's blood bar serves as the sign that the fight is under way.
 */
const blow = () => until(() => shown(vMonsterBloodBar));
/**
 * The monster is chosen before she goes to the counter, where its preview is opened. A caller may
 * spread the result and replace `prize`, as the entry for monster 1 does to add the monster's id.
 */
const fight = (monsterId: number): PaidAction => ({
  given: inTurn(rested, () => Object.assign(mgrWork, { curMonsterId: monsterId }), counter),
  earn: inTurn(taps('3D/renwu', 'vMonsterPreviewDialog/buttonSure'), prepareFight, blow),
  claim: () => opened('vMonsterSettlementDialog'),
  stake: [SATIETY],
  prize: [item(GOLD)],
});

export const room: Record<string, PaidAction> = {
  meal: {
    given: table,
    earn: inTurn(taps('3D/shiwu_riceball'), async () => {
      // Taken after the tap, so the wait ends on a rise of the gauge and not on some fixed value.
      const before = mgrEating.progress;
      await until(() => mgrEating.progress > before);
    }),
    prize: [SATIETY, 'player.items'],
  },
  'food shop': {
    given: inTurn(table, taps('buttonEatingShop')),
    earn: taps('vFoodShopItem/buttonBg'),
    prize: [item(GOLD)],
  },
  'food by a video': { given: table, earn: video('spritePaopao3'), prize: [VIDEO, 'player.items'] },
  'potion at the table': potion(FOOD_POTION, table, 'buttonEatingPotion', false),
  'potion at the table by a video': potion(FOOD_POTION, table, 'buttonEatingPotion', true),
  'potion at the counter': potion(WORK_POTION, counter, 'buttonWorkPotion', false),
  'potion at the counter by a video': potion(WORK_POTION, counter, 'buttonWorkPotion', true),
  'potion at the desk': potion(STUDY_POTION, desk, 'buttonPotion', false),
  'potion at the desk by a video': potion(STUDY_POTION, desk, 'buttonPotion', true),
  'potion in the hall': potion(DANCE_POTION, hall, 'buttonPotion', false),
  'potion in the hall by a video': potion(DANCE_POTION, hall, 'buttonPotion', true),
  'offered potion, drunk': {
    given: potionOffer({}),
    earn: taps('buttonUse'),
    prize: [item(FOOD_POTION), SATIETY],
  },
  'offered potion by a video': {
    given: potionOffer({ [FOOD_POTION]: 0 }),
    earn: video('buttonAd'),
    prize: [VIDEO, item(FOOD_POTION)],
  },
  'offered potion, bought': {
    given: inTurn(
      () => mgrCop.setRemoteValue('ad_free_potion', '0'),
      potionOffer({ [FOOD_POTION]: 0, [DIAMONDS]: 500 }),
    ),
    earn: taps('buttonBuy'),
    prize: [item(DIAMONDS), item(FOOD_POTION)],
  },
  'order, packed': {
    given: inTurn(rested, counter),
    earn: inTurn(takeOrder, packOrder, () => find('buttonClaim')),
    stake: [SATIETY],
    prize: [item(GOLD), 'mgrWork.curOrder'],
  },
  'order, given up': {
    given: inTurn(rested, counter),
    earn: inTurn(takeOrder, taps('vOrderGameDialog/buttonBack', 'vPromptDialog/button1'), () =>
      find('buttonClaim'),
    ),
    stake: [SATIETY],
    prize: [item(GOLD)],
  },
  'monster, cheered': { ...fight(1), prize: [item(GOLD), 'mgrWork.curMonsterId'] },
  'monster, too strong': fight(30),
  'special task': {
    given: rested,
    earn: inTurn(taps('buttonSpecialTask', 'buttonGo'), prepareFight, blow),
    // The earning part ends with the fight still running; this waits for its settlement.
    claim: () => opened('vMonsterSettlementDialog'),
    prize: [item(DIAMONDS), 'mgrWork.specialMonsterId'],
  },
};
