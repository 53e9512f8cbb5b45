/*
 * Lists what she can pay for around commissions, wishes and suits. The shared helpers are
 * functions built by inTurn and taps, so loading the list changes nothing; the player is altered
 * when a `given` runs. Amounts and counts are set first and the scene is opened after them, so
 * that it shows the matching buttons.
 */
import { mgrPlayer } from '../../../../game/economy/mgrPlayer';
import { mgrPart } from '../../../../game/wardrobe/mgrPart';
import { mgrStage } from '../../../../game/wardrobe/mgrStage';
import { mgrWishPool } from '../../../../game/wardrobe/mgrWishPool';
import type { WishPartData } from '../../../../game/wardrobe/view/vWishPoolPart';
import { mgrCfg } from '../../../../script/qzframework';
import { arrived, go, tap } from '../child';
import { drawWish, inTurn, taps } from '../deeds';
import {
  answered,
  DIAMONDS,
  ENERGY,
  GOLD,
  gift,
  has,
  item,
  owns,
  type PaidAction,
  STONES,
  VIDEO,
  video,
} from './action';

const STAGE = 9;
/** She wears what fits the commission best. */
function dressForStage(): void {
  // A type without a recommendation yields an empty list, which flatMap drops, so she may wear
  // fewer than eight parts.
  const best = [1, 2, 3, 4, 5, 6, 7, 8].flatMap(
    (type) => mgrStage.getRecommendPartByStageAndType(STAGE, type)[0]?.partId ?? [],
  );
  owns(best);
  mgrPart.setLastClothes(best);
}
const passStage = inTurn(taps('buttonSummit'), () => arrived('vStageNormalSettlementScene'));
/**
 * For a commission these taps belong to `earn`, but for the garment on trial to `given`, as there
 * the first tap that counts is the one on the garment.
 */
const beginStage = taps('buttonStage', 'buttonStart', 'buttonSkip');

/**
 * The count decides which way is open: with 0 used she finds the free wish, with 1 the wish by a
 * video.
 */
const wishPool = (used: number) =>
  inTurn(
    () => Object.assign(mgrWishPool.dailyWishCount, { 1: used }),
    () => go('vWishPoolScene', { poolId: 1 }),
  );

const SUIT = 1002;
/**
 * Owning every part completes the suit, and emptying the list of rewarded suits makes its reward
 * due again. The last tap leads to the dialog in which she either closes or doubles it, where both
 * actions begin.
 */
const suitComplete = inTurn(
  () => owns(mgrCfg.get_from_suit_db(SUIT)!.partIds),
  () => Object.assign(mgrPart, { getedRewardSuitIds: [] }),
  () => go('vIllustrateScene', { suitId: SUIT }),
  () => tap<{ suitId: number }>('buttonReward', ({ suitId }) => suitId === SUIT),
);

export const clothes: Record<string, PaidAction> = {
  commission: {
    given: dressForStage,
    earn: inTurn(beginStage, passStage),
    claim: gift,
    stake: [item(ENERGY)],
    steps: ['mgr_part'],
    prize: [item(GOLD), 'stage.stageProgress'],
  },
  'commission by a video': {
    given: inTurn(dressForStage, () => has({ [ENERGY]: 0 })),
    earn: inTurn(taps('buttonStage', 'buttonStartAd'), passStage),
    claim: gift,
    stake: [VIDEO],
    steps: ['mgr_part'],
    prize: [item(GOLD), 'stage.stageProgress'],
  },
  'a garment on trial by a video': {
    given: inTurn(beginStage, taps('buttonTypeDress')),
    earn: inTurn(
      () => tap<{ partId: number }>('vRoomPart/buttonBg', ({ partId }) => !mgrPlayer.getItemAmount(partId)),
      answered,
    ),
    prize: [VIDEO],
  },
  'free wish': {
    given: wishPool(0),
    earn: inTurn(taps('buttonFreeWish'), drawWish, gift),
    prize: ['wish_pool', 'player.items'],
  },
  'wish by a video': {
    given: wishPool(1),
    earn: video('buttonAdWish'),
    claim: inTurn(drawWish, gift),
    prize: [VIDEO, 'player.items'],
  },
  'garment for star stones': {
    given: inTurn(() => has({ [STONES]: 5000, 12008: 0 }), wishPool(1)),
    // She picks the first garment within reach of which she has none.
    earn: () => tap<WishPartData>('buttonBg', ({ wishData }) => !mgrPlayer.getItemAmount(wishData.partId)),
    prize: [item(STONES)],
  },
  'reward of a suit': {
    given: suitComplete,
    earn: taps('vDoubleGotItemDialog/buttonClose'),
    prize: [item(DIAMONDS)],
  },
  'reward of a suit, doubled': {
    given: suitComplete,
    earn: video('buttonAdGet'),
    prize: [VIDEO, item(DIAMONDS)],
  },
};
