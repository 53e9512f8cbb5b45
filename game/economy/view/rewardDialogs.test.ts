/*
 * Drives the reward dialogs the way a player would: a test queues items or opens a dialog, taps
 * buttons or lets a video end, moves time on with `game.wait`, and then compares balances,
 * recorded calls and what is on display. `beforeEach` builds the stage anew and sets the odds of
 * the video offers, so a test that needs other odds sets them before it opens its dialog. The item
 * flight is replaced by the `flights` recorder, and the tests about the flight itself add a real
 * effect dialog to the layer.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Node2D } from '../../../engine/2d';
import { mgrCfg, mgrSound, QZSkeleton, toolsState } from '../../../script/qzframework';
import { mgrDirector, mgrTip, stagePointOf, ViewBase } from '../../../script/qzframework/view';
import { mgrAd } from '../../platform/mgrAd';
import { mgrChannel } from '../../platform/mgrChannel';
import { mgrCop } from '../../platform/mgrCop';
import { mgrSdk } from '../../platform/mgrSdk';
import { vAdFreeExtractDialog } from '../../platform/view/vAdFreeExtractDialog';
import { freshStage, press, watchVideo } from '../../testing/freshStage';
import { mgrPart } from '../../wardrobe/mgrPart';
import { vStarLevelItem } from '../../widgets/vStarLevelItem';
import { mgrPlayer } from '../mgrPlayer';
import { mgrRole } from '../mgrRole';
import { vDoubleGotItemDialog } from './vDoubleGotItemDialog';
import { vGiftOpenDialog } from './vGiftOpenDialog';
import { vGotItemDialog } from './vGotItemDialog';
import { vGotPartDialog } from './vGotPartDialog';
import { vItemGotEffectDialog } from './vItemGotEffectDialog';
import { vRoleLevelUpDialog } from './vRoleLevelUpDialog';
import { vRoleLevelUpRewardItem } from './vRoleLevelUpRewardItem';

/**
 * Item ids as the tips, the balances and the flight take them. `PART` opens `vGotPartDialog`,
 * while `GOLD` and `DIAMONDS` open `vGotItemDialog`.
 */
const GOLD = 2;
const DIAMONDS = 1;
const EXP = 21;
const PART = 11019;

let game: ReturnType<typeof freshStage>;
/**
 * Lives as long as the module, so its calls have to be cleared before each test or the counts
 * would add up.
 */
const flights = vi.fn<(itemId: number, amount: number) => void>();

beforeEach(() => {
  game = freshStage([mgrPlayer, mgrRole, mgrAd, mgrPart], {
    vAdFreeExtractDialog,
    vDoubleGotItemDialog,
    vGiftOpenDialog,
    vGotItemDialog,
    vGotPartDialog,
    vItemGotEffectDialog,
    vRoleLevelUpDialog,
    vRoleLevelUpRewardItem,
    vStarLevelItem,
  });
  // At 100 the gold offer shows up without luck, and at 0 the offer beside a piece stays away.
  mgrCop.setRemoteValue('random_gold', 100);
  mgrCop.setRemoteValue('ad_free_extract_part', 0);
  flights.mockClear();
  // `showGotItemEffect` ends in this node, so a flight leaves a recorded call instead of moving
  // pictures.
  mgrTip.vItemGotEffect = Object.assign(new Node2D(), { playAction: flights });
});
afterEach(() => vi.restoreAllMocks());

it('items come one after the other; two taps on the button are one flight', () => {
  mgrTip.addGotItemTip(GOLD, 50);
  mgrTip.addGotItemTip(DIAMONDS, 2);
  mgrTip.addGotItemTip(PART, 1);
  const first = game.shownDialog<vGotItemDialog>();
  expect(first.labelCount.text).toBe('x50');
  expect(first.buttonAdGet.__node.visible).toBe(true);
  press(first.buttonClose);
  // This tap lands while the dialog is still folding up. A second run of `fadeOut` would start
  // another flight, which would show as an extra entry in `flights`.
  press(first.buttonClose);
  const second = game.shownDialog<vGotItemDialog>();
  expect(second.labelCount.text).toBe('x2');
  // The diamonds are not first in the queue, so `canOfferVideo` refuses although `random_gold`
  // still stands at 100.
  expect(second.buttonAdGet.__node.visible).toBe(false);
  press(second.buttonGet);
  press(second.buttonGet);
  const part = game.shownDialog<vGotPartDialog>();
  expect(part).toBeInstanceOf(vGotPartDialog);
  press(part.buttonGet);
  game.wait(1);
  expect(mgrTip.isAllGotItemTipDisplayed()).toBe(true);
  // The starting point of the flight is dropped from the comparison. The piece leaves no entry
  // here, since its dialog closes without a flight.
  expect(flights.mock.calls.map(([itemId, amount]) => [itemId, amount])).toEqual([
    [GOLD, 50],
    [DIAMONDS, 2],
  ]);
});

it.each([
  ['gold beside an item', () => mgrTip.addGotItemTip(GOLD, 50)],
  ['gold beside a piece', () => mgrTip.addGotItemTip(PART, 1)],
  ['the lottery', () => mgrDirector.openDialog('vAdFreeExtractDialog')],
])('who declines %s is offered neither for a while', (_offer, open) => {
  // The lottery is needed here just for its close button, so its content is left out.
  vi.spyOn(vAdFreeExtractDialog.prototype as unknown as { dressUp(): void }, 'dressUp').mockReturnValue();
  const offers = ['random_gold', 'ad_free_extract_part'];
  for (const id of offers) {
    mgrCop.setRemoteValue(id, 100);
    // The pause of 600 is far longer than the second waited below, so the offers cannot have come
    // back by then.
    mgrCop.setRemoteValue(`cd_${id}`, 600);
  }
  const areOffered = () => offers.map((id) => mgrAd.preCheckCanTriggerAdEvent(id));
  open();
  // The type serves to reach `buttonClose`; depending on the row, the dialog shown is another one
  // that has such a button.
  const { buttonClose } = game.shownDialog<vGotItemDialog>();
  // Opening a dialog does not start the pause. Declining does, and for both events, although one
  // offer was on the screen.
  expect(areOffered()).toEqual([true, true]);
  press(buttonClose);
  game.wait(1);
  expect(areOffered()).toEqual([false, false]);
});

it('a rare offer, once made, plays its video at the first tap and pays what it says', () => {
  mgrCop.setRemoteValue('random_gold', 3);
  toolsState.chance = () => 0;
  mgrTip.addGotItemTip(GOLD, 50);
  const dialog = game.shownDialog<vGotItemDialog>();
  // The luck turns after the offer is made. If the tap rolled again at odds of 3, the video would
  // not play and the balance would stay as it was.
  toolsState.chance = () => 0.5;
  const before = mgrPlayer.getItemAmount(GOLD);
  watchVideo(() => press(dialog.buttonAdGet));
  expect(`+${mgrPlayer.getItemAmount(GOLD) - before}`).toBe(dialog.labelAdRewardAmount.text);
  // The bonus is announced by a dialog of its own, which has to be closed before the queue counts
  // as done.
  press(game.shownDialog<vGotItemDialog>().buttonGet);
  game.wait(1);
  expect(mgrTip.isAllGotItemTipDisplayed()).toBe(true);
});

it('an offer that she has met, declined or seen, keeps the next ones away', () => {
  mgrCop.setRemoteValue('cd_random_gold', 600);
  mgrCop.setRemoteValue('cd_ad_free_extract_part', 600);
  mgrCop.setRemoteValue('ad_free_extract_part', 100);
  const canBeOffered = () => mgrAd.preCheckCanTriggerAdEvent('ad_free_extract_part');
  // Two ways to be done with an offer, by declining it or by seeing its video. Both have to start
  // the pause.
  for (const end of [
    (dialog: vGotPartDialog) => press(dialog.buttonClose),
    (dialog: vGotPartDialog) => watchVideo(() => press(dialog.buttonAdGet)),
  ]) {
    expect(canBeOffered()).toBe(true);
    // Queues two tips for the piece, with amounts 1 and 2. The first dialog carries the offer, and
    // those that follow must not.
    for (const isOffered of [true, false]) mgrTip.addGotItemTip(PART, isOffered ? 1 : 2);
    const first = game.shownDialog<vGotPartDialog>();
    expect(first.buttonAdGet.__node.visible).toBe(true);
    end(first);
    game.wait(1);
    expect(canBeOffered()).toBe(false);
    // Works through whatever is still queued, so the test does not depend on how many dialogs an
    // ending leaves behind.
    while (!mgrTip.isAllGotItemTipDisplayed()) {
      const next = game.shownDialog<vGotPartDialog>();
      expect(next.buttonAdGet.__node.visible).toBe(false);
      press(next.buttonGet);
      game.wait(1);
    }
    // Moves the clock past the pause of 600, so that the second ending starts with the offer
    // available again.
    toolsState._debugTime! += 600;
  }
});

it('a video that ends while the dialog leaves does not fly the item again', () => {
  mgrTip.addGotItemTip(GOLD, 50);
  const dialog = game.shownDialog<vGotItemDialog>();
  press(dialog.buttonClose);
  // The fade takes 250 ms and no time has passed since the tap, so the video ends in the middle of
  // it. `bLeaving` makes `onVideoSeen` give way to the flight already on its course.
  game.seeVideo('random_gold');
  game.wait(1);
  expect(flights).toHaveBeenCalledTimes(1);
  expect(mgrTip.isAllGotItemTipDisplayed()).toBe(true);
});

it('a flight of experience ends with the level check, also when another one overtakes it', () => {
  const effect = mgrDirector.get2DDialogLayer().addChild(new vItemGotEffectDialog());
  // Counts the level checks and keeps the level-up dialog from opening over the effect.
  const check = vi.spyOn(mgrRole, 'tryUpgradeLevel').mockImplementation(() => {});
  game.wait(0.5);
  // Exactly what level 1 needs, so the badge has to read 2 when the flight is over.
  mgrPlayer.addItemAmount(EXP, mgrCfg.get_from_role_level_db(1, 'upgradeExp')!, 'test');
  mgrPlayer.addItemAmount(GOLD, 100, 'test');
  effect.playAction(EXP, 12, { x: 300, y: 600 });
  effect.playAction(GOLD, 100, { x: 300, y: 600 });
  expect(effect.boxEffect.children).toHaveLength(14);
  game.wait(0.5);
  // Starts half a second into the first flight of experience. The two together must end in one
  // check, not one for each.
  effect.playAction(EXP, 12, { x: 300, y: 600 });
  game.wait(2);
  expect(check).toHaveBeenCalledTimes(1);
  expect(effect.labelLevel.text).toBe('2');
  expect(effect.labelGoldCount.text).toBe(String(mgrPlayer.getItemAmount(GOLD)));
  expect(effect.visible).toBe(false);
  expect(effect.boxEffect.children).toHaveLength(0);
  // A piece has no place to fly to, so the effect must not appear for it.
  effect.playAction(PART, 1, { x: 300, y: 600 });
  expect(effect.visible).toBe(false);
});

it('a new level is celebrated when she has closed what she opened while experience flew', () => {
  const effect = mgrDirector.get2DDialogLayer().addChild(new vItemGotEffectDialog());
  const check = vi.spyOn(mgrRole, 'tryUpgradeLevel').mockImplementation(() => {});
  game.wait(0.5);
  effect.playAction(EXP, 12, { x: 300, y: 600 });
  // Opened while the experience is under way, so the check has to wait for this dialog and not
  // just for the end of the flight.
  mgrDirector.openDialog('vDoubleGotItemDialog', { suitId: 1001 });
  const opened = game.shownDialog<vDoubleGotItemDialog>();
  // Longer than the flight takes, so what holds the check back here is the open dialog.
  game.wait(3);
  expect(check).not.toHaveBeenCalled();
  opened.closeDialog(true);
  game.wait(0.1);
  expect(check).toHaveBeenCalledTimes(1);
});

it('experience flies to the badge that the scene shows, and there is no second one beside it', () => {
  const effect = mgrDirector.get2DDialogLayer().addChild(new vItemGotEffectDialog());
  game.wait(0.5);
  // Starts a flight and returns the middle of the effect's own badge on the stage, which shows
  // where it has been placed.
  const fly = () => {
    effect.playAction(EXP, 12, { x: 300, y: 600 });
    const { __node } = effect.buttonLevel;
    return __node.localToStage({ x: __node.width / 2, y: __node.height / 2 });
  };
  const alone = fly();
  // Two badges of the same name, at y 190 and 191. The first is hidden, so a search that stopped
  // at the first match would give a point one pixel off.
  const [hidden, shown] = [0, 1].map((place) => {
    const badge = mgrDirector.Layer2DScene.addChild(new Node2D());
    badge.name = 'CC_buttonLevel';
    return badge.pos(56, 190 + place);
  });
  hidden.visible = false;
  expect(fly()).toEqual(stagePointOf(shown));
  shown.destroy();
  // The hidden badge is still in the scene here, and it must not keep the effect from going back
  // to its own place.
  expect(fly()).toEqual(alone);
  hidden.destroy();
});

it('a gift box opens once, also when its figure never tells its end', () => {
  // Swallows the end callback too, which leaves the timer of `vGiftOpenDialog` as the way to open.
  vi.spyOn(QZSkeleton.prototype, 'playAnimation').mockImplementation(() => {});
  const fOnOpen = vi.fn();
  const fOnClose = vi.fn();
  mgrDirector.openDialog('vGiftOpenDialog', { fOnOpen, fOnClose });
  const { boxAnchor } = game.shownDialog<vGiftOpenDialog>();
  boxAnchor.event('click');
  boxAnchor.event('click');
  // From the tap it takes 0.1 s to start, 5 s until the timer gives up on the figure, then 0.5 s
  // of delay and 0.5 s of fading: 6.1 s in total.
  game.wait(7);
  expect(fOnOpen).toHaveBeenCalledTimes(1);
  expect(fOnClose).toHaveBeenCalledTimes(1);
});

it('the reward of a suit is paid once: doubled by the video, or plain without it', () => {
  const paid = vi.spyOn(mgrPart, 'obtainSuitReward').mockReturnValue(true);
  mgrDirector.openDialog('vDoubleGotItemDialog', { suitId: 1001 });
  const dialog = game.shownDialog<vDoubleGotItemDialog>();
  game.seeVideo('ad_suit_double_diamond');
  // The video has already called `take(2)` and the dialog is closing, so this tap must not pay the
  // plain reward on top.
  press(dialog.buttonClose);
  game.wait(1);
  expect(paid.mock.calls).toEqual([[1001, 2]]);
});

// The numbers are the seconds between the button's arrival and the tap, and how often sharing is
// then expected to have been offered.
it.each([
  ['at once', 0, 0],
  ['after the offer to share', 1, 1],
])('the film of a new level ends once, also when she takes the reward %s', (_when, seconds, offers) => {
  // Without a scene the dialog still has to bring its button and end its film.
  vi.spyOn(ViewBase.prototype, 'initScene3DBack').mockImplementation(() => {
    throw new Error('no scene');
  });
  vi.spyOn(mgrChannel, 'canUseVideoRecord').mockReturnValue(true);
  const film = vi.spyOn(mgrSdk, 'recordGameVideo').mockImplementation(() => {});
  const offer = vi.spyOn(mgrTip, 'showVideoShareDialog').mockImplementation(() => {});
  mgrDirector.openDialog('vRoleLevelUpDialog', { level: 2 }, true);
  const { buttonGet } = game.shownDialog<vRoleLevelUpDialog>();
  // The button grows into place, and full size marks the moment from which `seconds` is counted.
  while (buttonGet.__node.scaleX < 1) game.wait(0.1);
  game.wait(seconds);
  press(buttonGet);
  game.wait(1);
  expect(film.mock.calls).toEqual([['start'], ['stop']]);
  expect(offer).toHaveBeenCalledTimes(offers);
});

it('a new level is celebrated and paid once, even when the heroine never comes', () => {
  vi.spyOn(ViewBase.prototype, 'initScene3DBack').mockImplementation(() => {
    throw new Error('no scene');
  });
  // Takes her to level 3 before the first check, so a single dialog opens for the levels gained.
  while (mgrRole.level < 3) mgrPlayer.addItemAmount(EXP, 10, 'test');
  mgrRole.tryUpgradeLevel();
  const dialog = vRoleLevelUpDialog.instance!;
  // Enough for level 4 while the dialog is open. The second check must update that dialog instead
  // of opening another.
  mgrPlayer.addItemAmount(EXP, mgrCfg.get_from_role_level_db(3, 'upgradeExp')!, 'test');
  mgrRole.tryUpgradeLevel();
  expect(vRoleLevelUpDialog.instance).toBe(dialog);
  game.wait(2);
  expect(mgrSound.getEffectVolume()).toBe(1); // the fanfare is heard
  game.wait(23);
  // The effects are muted once the fanfare is over, and closing the dialog has to bring the volume
  // back to 1.
  expect(mgrSound.getEffectVolume()).toBe(0);
  expect(dialog.labelLevel.text).toBe('4');
  expect(dialog.buttonGet.__node.scaleX).toBe(1);
  const gold = mgrPlayer.getItemAmount(GOLD);
  press(dialog.buttonGet);
  press(dialog.buttonGet);
  // The row of level 3 holds the reward for reaching 4. Its first entry is a pair of item and
  // amount, of which the amount is compared.
  const [[, reward]] = mgrCfg.get_from_role_level_db(3, 'rewards')!;
  expect(mgrPlayer.getItemAmount(GOLD)).toBe(gold + reward);
  game.wait(1);
  // Closing takes time, so the instance is gone after the wait and not right at the tap.
  expect(vRoleLevelUpDialog.instance).toBeNull();
  expect(mgrSound.getEffectVolume()).toBe(1);
});
