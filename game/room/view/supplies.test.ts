/*
 * Tests how food and potions reach the player: bought in the shop, given by a video or drunk from
 * stock. Each test starts on a fresh stage with the managers set up again, sets exact stocks with
 * `own`, presses real buttons or plays videos, and then compares what is owned. The calls that
 * would open other dialogs or start videos are stubbed only where a test needs to see or steer
 * them.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { stage } from '../../../engine/2d';
import { Const, mgrCfg } from '../../../script/qzframework';
import { mgrDirector } from '../../../script/qzframework/view';
import { mgrPlayer } from '../../economy/mgrPlayer';
import { mgrRole } from '../../economy/mgrRole';
import { mgrShop } from '../../economy/mgrShop';
import { vPotionTipDialog } from '../../needs/view/vPotionTipDialog';
import { mgrAd } from '../../platform/mgrAd';
import { mgrChannel } from '../../platform/mgrChannel';
import { mgrSdk } from '../../platform/mgrSdk';
import { mgrLearn } from '../../quiz/mgrLearn';
import { vLearnDialog } from '../../quiz/view/vLearnDialog';
import { cellsIn, freshStage, press, watchVideo } from '../../testing/freshStage';
import { mgrEating } from '../mgrEating';
import { LearnSpot } from './learnSpot';
import { vEatingFavoteNode } from './vEatingFavoteNode';
import { vFoodShopDialog } from './vFoodShopDialog';
import type { vFoodShopItem } from './vFoodShopItem';
import type { vMergeScene } from './vMergeScene';

const { ITEM_ID_INTERACTION_ENERGY: FOOD_POTION, ITEM_ID_INTERACTION_LEARN: STUDY_POTION } = Const;

let game: ReturnType<typeof freshStage>;
const owned = (itemId: number) => mgrPlayer.getItemAmount(itemId);
/**
 * Sets the stock to an exact number by adding the difference, which may be negative: with 5 owned,
 * `own(id, 2)` adds -3.
 */
const own = (itemId: number, amount: number) => mgrPlayer.addItemAmount(itemId, amount - owned(itemId), '');
const offerVideos = (isOffered: boolean) =>
  vi.spyOn(mgrAd, 'preCheckCanTriggerAdEvent').mockReturnValue(isOffered);

beforeEach(() => {
  game = freshStage([mgrPlayer, mgrSdk, mgrChannel, mgrAd, mgrRole, mgrShop, mgrEating, mgrLearn], {
    vFoodShopDialog,
    vPotionTipDialog,
  });
});

test('the food shop charges what its cell shows, and gives nothing to who cannot pay', () => {
  const [{ id, priceUnit }] = mgrShop.getAllShopItemListByCategory([Const.SHOP_FOOD_TAG]);
  const fOnClose = vi.fn();
  const refuse = vi.spyOn(mgrShop, 'tipItemNotEnough').mockImplementation(() => {});
  mgrDirector.openDialog('vFoodShopDialog', { fOnClose });
  const shop = game.shownDialog<vFoodShopDialog>();
  const [cell] = cellsIn<vFoodShopItem>(shop.boxList);
  own(id, 0);
  // The price is read from the label, so the test fails if the shop charges anything but what it
  // shows. The money is enough for exactly two.
  own(priceUnit, 2 * Number(cell.labelConsume.text));
  // The third tap finds no money left: it must be refused once, and neither the stock nor the
  // basket may grow.
  for (let tap = 0; tap < 3; tap++) press(cell.buttonBg);
  expect(owned(id)).toBe(2);
  expect(owned(priceUnit)).toBe(0);
  expect(shop.boxBasket.children).toHaveLength(2);
  expect(refuse).toHaveBeenCalledOnce();
  press(shop.buttonClose);
  // The dialog closes only when the basket has slid away, so `fOnClose` cannot be expected
  // straight after the press.
  game.wait(2);
  expect(fOnClose).toHaveBeenCalledOnce();
});

test('a video gives one of the food that she dreams of', () => {
  const fOnClose = vi.fn();
  stage.root.addChild(new vEatingFavoteNode({ fOnClose }));
  game.wait(2);
  own(mgrEating.favoriteFoodId, 0);
  // The first video has another id and is ignored. The second gives the food and destroys the
  // node, so the third finds nobody listening; hence one food and one call of `fOnClose`.
  for (const video of ['ad_free_potion', 'free_food', 'free_food']) game.seeVideo(video);
  expect(owned(mgrEating.favoriteFoodId)).toBe(1);
  expect(fOnClose).toHaveBeenCalledTimes(1);
});

test('the potion offer keeps the potion of a video until she drinks it', () => {
  own(FOOD_POTION, 0);
  offerVideos(true);
  mgrDirector.openDialog('vPotionTipDialog', { potionId: FOOD_POTION });
  const offer = game.shownDialog<vPotionTipDialog>();
  const names = ['buttonAd', 'buttonUse', 'buttonBuy'] as const;
  const buttons = () => names.filter((name) => offer[name].__node.visible);
  // A video that a scene's button has asked for is the scene's to pay.
  watchVideo(() => mgrAd.triggerAdEvent('ad_free_potion', { potionId: STUDY_POTION }, true));
  // The video for the study potion must leave this offer as it was, still asking for a video of
  // its own.
  expect(buttons()).toEqual(['buttonAd']);
  game.seeVideo('ad_free_potion');
  expect(buttons()).toEqual(['buttonUse']);
  // The potion has to be in the saved data before it is drunk, so that closing the game at this
  // point does not lose it.
  expect(game.saved().player.items[FOOD_POTION]).toBe(1);
  press(offer.buttonUse);
  expect(owned(FOOD_POTION)).toBe(0);
  expect(mgrEating.progress).toBeGreaterThan(0);
});

test.each([
  ['is drunk', 1, false, { isRested: true, opened: [], videos: 0 }],
  ['is sold in the shop', 0, false, { isRested: false, opened: ['vShopDialog'], videos: 0 }],
  ['comes by a video, though the panel has gone', 0, true, { isRested: true, opened: [], videos: 1 }],
])("the desk's potion %s", (_how, stock, hasVideo, expected) => {
  // Each row gives the stock, whether a video is on offer, and the outcome. A potion in stock is
  // drunk, an empty stock without a video leads to the shop, and with one to a video.
  own(STUDY_POTION, stock);
  offerVideos(hasVideo);
  const panel = stage.root.addChild(new vLearnDialog({}));
  game.wait(2);
  // Starts her at the full total of the first learn level, so any drink shows as progress below
  // it.
  const tired = mgrCfg.get_from_learn_config_db(1)!.totalProgress;
  mgrLearn.getProgress();
  mgrLearn.progress = tired;
  const open = vi.spyOn(mgrDirector, 'openDialog').mockReturnValue(undefined);
  // Only records the request; the loop below plays the answer by hand, once the panel has been
  // destroyed.
  const video = vi.spyOn(mgrAd, 'triggerAdEvent').mockImplementation(() => {});
  press(panel.buttonPotion);
  panel.destroy();
  const { MSG_AD_EVENT_SUCCESSD: hear } = new LearnSpot({} as vMergeScene).listeners;
  // The recorded request is sent back as the success message, with the data it was asked with. In
  // the first two rows no video was requested, so the loop does not run.
  for (const [adEventId, asked] of video.mock.calls)
    hear!({ adEventId, userData: { ...asked, adEventId, serialNumber: 1 } });
  const opened = open.mock.calls.map(([name]) => name);
  expect({ isRested: mgrLearn.progress < tired, opened, videos: video.mock.calls.length }).toEqual(expected);
  // Holds for all three rows: the one potion in stock is used up, and the one from the video is
  // drunk without staying in stock.
  expect(owned(STUDY_POTION)).toBe(0);
});
