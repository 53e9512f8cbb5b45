/*
 * Plays the platform's dialogs, strips and adverts as a player and a platform would: buttons are
 * pressed, the clock is moved on by game.wait, and the platform's answers are sent in as messages.
 * Before each test the stage and its managers are set up afresh, and commands to the platform are
 * caught in `sent` instead of leaving the game. A test then compares what the platform was told
 * with what the player got. Many answers and presses come twice on purpose, to show that they
 * count once.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { Node2D } from '../../../engine/2d';
import { Const } from '../../../script/qzframework';
import {
  DialogBase,
  mgrDirector,
  mgrTip,
  type ReuseList,
  registerViews,
  ViewBase,
} from '../../../script/qzframework/view';
import { mgrPlayer } from '../../economy/mgrPlayer';
import { mgrRole } from '../../economy/mgrRole';
import { freshStage, press } from '../../testing/freshStage';
import { vStarLevelItem } from '../../widgets/vStarLevelItem';
import { mgrAd } from '../mgrAd';
import { mgrAdExtract } from '../mgrAdExtract';
import { mgrAdNative } from '../mgrAdNative';
import { mgrChannel } from '../mgrChannel';
import { mgrCop } from '../mgrCop';
import { mgrNativeAdSdk } from '../mgrNativeAdSdk';
import { mgrSdk } from '../mgrSdk';
import type { JumpList } from '../otherGames';
import { vAdFreeExtractDialog } from './vAdFreeExtractDialog';
import { vJumpOtherDrag } from './vJumpOtherDrag';
import { vJumpOtherGameBanner } from './vJumpOtherGameBanner';
import { offerOtherGame, showOtherGame } from './vJumpOtherGameNode';
import { vNativeDialogBig } from './vNativeDialogBig';
import { vOtherGameTipDialog } from './vOtherGameTipDialog';
import { vPvpCountAdDialog } from './vPvpCountAdDialog';
import { vRewardMoreGame } from './vRewardMoreGame';
import type { vRewardMoreGameItem } from './vRewardMoreGameItem';
import { vShareDilaog } from './vShareDilaog';
import { vStageBianshenAdDialog } from './vStageBianshenAdDialog';
import { vVideoShareDialog } from './vVideoShareDialog';

let game: ReturnType<typeof freshStage>;
let sent: { cmd: string; data?: unknown }[];
/**
 * Empties the list as it reads it, so each check sees just the commands since the one before. The
 * data are dropped; a test that needs them reads `sent` itself.
 */
const takeSent = () => sent.splice(0).map(({ cmd }) => cmd);

beforeEach(() => {
  const managers = [mgrPlayer, mgrSdk, mgrAd, mgrCop, mgrChannel, mgrAdNative, mgrNativeAdSdk, mgrRole];
  game = freshStage(managers, {
    vAdFreeExtractDialog,
    vJumpOtherDrag,
    vJumpOtherGameBanner,
    vNativeDialogBig,
    vOtherGameTipDialog,
    vPvpCountAdDialog,
    vRewardMoreGame,
    vShareDilaog,
    vStageBianshenAdDialog,
    vVideoShareDialog,
    vStarLevelItem,
  });
  sent = [];
  // Nothing answers a command by itself from here on: a test has to send the platform's result
  // message.
  vi.spyOn(mgrSdk, 'sendMsgToSdk').mockImplementation((request) => void sent.push(request));
  vi.spyOn(mgrTip, 'addGotItemTip').mockImplementation(() => {});
  vi.spyOn(mgrTip, 'addGotItemTipGroup').mockImplementation(() => {});
  // The method is not public, hence the cast. The tests of this dialog run without what it does.
  vi.spyOn(vAdFreeExtractDialog.prototype as unknown as { dressUp(): void }, 'dressUp').mockImplementation(
    () => {},
  );
});
// Also takes back what single tests replace, such as the getter for the scene being loaded, which
// would otherwise keep adverts away in later tests.
afterEach(() => vi.restoreAllMocks());

it.each([
  ['waits for the lights', 8],
  ['closes the lottery under way', 0.1],
])('a video wins one missing piece, also for a player who %s', (_who, seconds) => {
  const partIds = [11020, 12020, 13020, 14020, 15020, 16020, 17020, 18020];
  // Five of the eight parts are owned beforehand, so 16020, 17020 and 18020 are left to win.
  for (const partId of partIds.slice(0, 5)) mgrPlayer.addItemAmount(partId, 1, 'test');
  game.wait(1);
  // Forgets the tips for the five parts just given, so that the calls read below belong to the
  // prize.
  vi.mocked(mgrTip.addGotItemTip).mockClear();
  const markFinished = vi.spyOn(mgrAd, 'markFinished');
  mgrDirector.openDialog('vAdFreeExtractDialog');
  const dialog = game.shownDialog<vAdFreeExtractDialog>();
  const lights = game.hear('MSG_AD_EXTRACT_EFFECT');
  // The result of the video comes twice, yet one part may be won.
  for (let i = 0; i < 2; i++) game.seeVideo('ad_free_extract_part');
  // The owned parts come first in the list, so cutting off five leaves what is new. A prize she
  // already had would leave nothing here.
  const won = partIds.filter((partId) => mgrPlayer.getItemAmount(partId) > 0).slice(5);
  // The draw may fall on any of the three missing parts, so the expected id is worked out from the
  // winner: 17020 gives 16020 + 1000. Two winners, or none, fail the comparison.
  expect(won).toEqual([16020 + 1000 * (won[0] === 17020 ? 1 : won[0] === 18020 ? 2 : 0)]);
  game.wait(seconds);
  // After 0.1 seconds the lottery is still running and is closed by hand. After 8 seconds the
  // lights are checked instead: one round over the missing places 5, 6 and 7, then the places
  // before the prize. For 17020 the sum 17020 / 1000 - 16 is 1.02, which slice cuts to 1, so just
  // 5 lights again.
  if (seconds < 1) press(dialog.buttonClose);
  else expect(lights.map(({ index }) => index)).toEqual([5, 6, 7, ...[5, 6, 7].slice(0, won[0] / 1000 - 16)]);
  game.wait(1);
  expect(dialog.destroyed).toBe(true);
  const presented = vi.mocked(mgrTip.addGotItemTip).mock.calls.map(([itemId]) => itemId);
  // The part is presented before the experience, and each of them once, also when the lottery was
  // cut short.
  expect(presented).toEqual([won[0], Const.ITEM_ID_INTERACTION_EXP]);
  expect(mgrAdExtract.getCurIndex()).toBe(1);
  // The prize that is shown now must not come with an offer of its own.
  const [marked] = markFinished.mock.invocationCallOrder;
  // Call order numbers run across all mocks, so those of two different spies can be compared.
  expect(marked).toBeLessThan(vi.mocked(mgrTip.addGotItemTip).mock.invocationCallOrder[0]);
});

it('a level that the prize brings is celebrated after the lottery, and after the prize has been shown', () => {
  registerViews({ vRoleLevelUpDialog: class extends DialogBase {} });
  // Holds the prize on display until the test lets go, which separates the end of the lottery from
  // the end of the prize.
  const isAllShown = vi.spyOn(mgrTip, 'isAllGotItemTipDisplayed').mockReturnValue(false);
  mgrDirector.openDialog('vAdFreeExtractDialog');
  game.shownDialog();
  game.seeVideo('ad_free_extract_part');
  mgrPlayer.addItemAmount(Const.ITEM_ID_INTERACTION_EXP, 100, 'test');
  // The experience of the result beneath has just landed.
  mgrRole.tryUpgradeLevel();
  game.wait(1);
  // The level is due by now, but the lottery still covers the screen and must not be overlaid.
  expect(DialogBase.ShowingDialog).toEqual(['vAdFreeExtractDialog']);
  game.wait(10);
  // The lottery is gone, yet the level waits on, because the prize still counts as being shown.
  expect(DialogBase.ShowingDialog).toEqual([]);
  isAllShown.mockReturnValue(true);
  game.wait(1);
  expect(DialogBase.ShowingDialog).toEqual(['vRoleLevelUpDialog']);
});

it('a video brings five likes, once; one that fails leaves the offer open', () => {
  // Measured against the amount at the start, so the numbers below are totals over both attempts
  // and not gains of one.
  const likes = () => mgrPlayer.getItemAmount(Const.ITEM_ID_PVP_LIKE_COUNT);
  const before = likes();
  const fOnClose = vi.fn();
  mgrDirector.openDialog('vPvpCountAdDialog', { fOnClose });
  const dialog = game.shownDialog<vPvpCountAdDialog>();
  const watch = (...codes: number[]) => {
    press(dialog.buttonAdGet);
    // The answer has to carry the userData of the latest request, as a real platform hands it
    // back. Without any request this line throws.
    const { userData } = sent.findLast(({ cmd }) => cmd === '/c/openAdv')!.data as { userData: string };
    for (const code of codes) game.send('MSG_SDK_OPEN_ADV_RESULT', { code, userData });
    game.wait(1);
    return { likes: likes() - before, isClosed: dialog.destroyed };
  };
  // Code 0 is a failed video: no likes, and the dialog stays open for another try.
  expect(watch(0)).toEqual({ likes: 0, isClosed: false });
  // Success reported twice still brings 5 likes, not 10, and closes the dialog once.
  expect(watch(1, 1)).toEqual({ likes: 5, isClosed: true });
  expect(fOnClose).toHaveBeenCalledTimes(1);
  expect(mgrTip.addGotItemTipGroup).not.toHaveBeenCalled();
});

it('where the video comes first, the way out of an offer is a text that comes late', () => {
  mgrCop.onReceiveSdkCop(JSON.stringify({ video_ad_mode: '1', video_ad_delay_time: '5' }));
  mgrDirector.openDialog('vPvpCountAdDialog');
  const dialog = game.shownDialog<vPvpCountAdDialog>();
  const buttons = ['buttonClose', 'buttonTextClose'] as const;
  const waysOut = () => buttons.filter((name) => dialog[name].__node.visible);
  // At first there is no way out at all; two seconds later the text is there, while the usual
  // close button stays hidden.
  expect(waysOut()).toEqual([]);
  game.wait(2);
  expect(waysOut()).toEqual(['buttonTextClose']);
  press(dialog.buttonTextClose);
  game.wait(1);
  expect(dialog.destroyed).toBe(true);
});

it('a share pays what its dialog promises, when the platform says that it went out', () => {
  mgrCop.onReceiveSdkCop('{"b_share":"1"}');
  mgrChannel.setChannelFlags({ isShareEnabled: true });
  // Leaves one paid share for this test. Once it is used, the dialog opened at the end promises 0.
  mgrPlayer._setItemAmount(Const.ITEM_ID_SHARE_COUNT, 1);
  const diamonds = () => mgrPlayer.getItemAmount(Const.ITEM_ID_DIAMONDS);
  const before = diamonds();
  mgrDirector.openDialog('vShareDilaog');
  const dialog = game.shownDialog<vShareDilaog>();
  const share = (bSuccessful: boolean) => {
    press(dialog.buttonShare);
    game.send('MSG_SDK_SHARE_RESULT', { bSuccessful });
    // Long enough for a successful share to pay out and for the dialog to be gone.
    game.wait(4);
    return { sent: takeSent(), diamonds: diamonds() - before, isClosed: dialog.destroyed };
  };
  expect(dialog.labelRewardAmount.text).toBe('10');
  // A share that did not go out costs nothing: the dialog stays and the same promise can still be
  // earned.
  expect(share(false)).toEqual({ sent: ['/c/openShare'], diamonds: 0, isClosed: false });
  expect(share(true)).toEqual({ sent: ['/c/openShare'], diamonds: 10, isClosed: true });
  mgrDirector.openDialog('vShareDilaog');
  expect(game.shownDialog<vShareDilaog>().labelRewardAmount.text).toBe('0');
});

it('shrinks the close button of every n-th interstitial, so many times a day', () => {
  mgrCop.onReceiveSdkCop(
    JSON.stringify({ native_insert_scale_close_count: 2, native_insert_scale_close_interval: 3 }),
  );
  const sizes = Array.from({ length: 7 }, () => {
    mgrDirector.openDialog('vNativeDialogBig', { adEventId: 'inter_vShopDialog' });
    const dialog = game.shownDialog<vNativeDialogBig>();
    // Read before the press, while the dialog still exists. Each interstitial is closed before the
    // next one opens.
    const { width } = dialog.buttonClose.__node;
    press(dialog.buttonClose);
    game.wait(1);
    return width;
  });
  // With an interval of 3 the counter goes 1, 2, 3; the third button is small at 35 and the
  // counter starts again from 0. After two small ones the day's count of 2 is reached,
  // takeCloseSize gives undefined, and the seventh button keeps its drawn width of 80.
  expect(sizes).toEqual([50, 50, 35, 50, 50, 35, 80]);
});

it('shows what a platform writes on the button of its advert inside that button', () => {
  mgrDirector.openDialog('vOtherGameTipDialog');
  const { labelNativeGo } = game.shownDialog<vOtherGameTipDialog>();
  labelNativeGo.text = '点击查看详情';
  // The text is set from outside and its length is the platform's choice, so the label has to fit
  // it within the parent's width.
  expect(labelNativeGo.textWidth).toBeLessThan(labelNativeGo.parent!.width);
});

describe('an interstitial', () => {
  // Ties an answer to the view that asked: the event id is inter_ followed by the name of the
  // dialog.
  const userData = JSON.stringify({ adEventId: 'inter_vShopDialog' });
  const nativeData = {
    title: '好玩',
    desc: '好',
    url: 'https://pictures.example/a.png',
    targetTitle: '看看',
  };
  const answer = () =>
    game.send('MSG_SDK_OPEN_NATIVE_ADV_RESULT', { code: 1, advId: '1', userData, nativeData });
  // The shop is an empty dialog, enough to be the view that asks for the advert. Its isBusy is
  // replaced on this one object.
  const openShop = (isBusy = false) => {
    registerViews({ vShopDialog: class extends DialogBase {}, vTaskDailog: class extends DialogBase {} });
    const shop = mgrDirector.openDialog('vShopDialog', {}, true)!;
    shop.isBusy = () => isBusy;
    return shop;
  };

  // Pretends that another scene is loading, without starting to load one.
  const leaveScene = () => vi.spyOn(mgrDirector, '__loadingSceneName', 'get').mockReturnValue('vHubScene');

  it('opens once for its advert, and tells the platform who closed it', () => {
    openShop();
    answer();
    answer();
    const dialog = game.shownDialog<vNativeDialogBig>();
    // The shop and one interstitial: the second answer did not open another.
    expect(mgrDirector.get2DDialogLayer().children).toHaveLength(2);
    expect(dialog.labelTarget.text).toBe('看看');
    press(dialog.buttonDownLoad);
    press(dialog.buttonClose);
    game.wait(1);
    // Her tap and her closing are both reported, in that order.
    expect(takeSent()).toEqual(['/c/clickNativeAdv', '/c/closeNativeAdv']);
    expect(vNativeDialogBig.instance).toBeNull();

    answer();
    game.shownDialog();
    // This time the click is reported by the platform and not made on our button. The interstitial
    // then closes by itself, and the click is not sent back.
    game.send('MSG_SDK_CLICK_NATIVE_ADV_RESULT', { code: 1, advId: '1', userData });
    game.wait(1);
    expect(mgrDirector.get2DDialogLayer().children).toHaveLength(1);
    expect(takeSent()).toEqual(['/c/closeNativeAdv']);
  });

  it.each<[string, () => unknown]>([
    ['has left the view that asked for it', () => openShop().closeDialog()],
    ['looks at another view over it', () => [openShop(), mgrDirector.openDialog('vTaskDailog', {}, true)]],
    ['is in the middle of something', () => openShop(true)],
    ['is on her way to another scene', () => openShop() && leaveScene()],
  ])('that comes when she %s stays away, and the platform hears so', (_late, act) => {
    // The situation is set up before the advert arrives, since it is judged at the moment of the
    // answer.
    act();
    answer();
    expect(vNativeDialogBig.instance).toBeNull();
    // The advert is also forgotten, so it cannot turn up later for the same event, and the
    // platform is told that it is closed.
    expect(mgrAdNative.getNativeDataByAdEventId('inter_vShopDialog')).toBeUndefined();
    expect(takeSent()).toEqual(['/c/closeNativeAdv']);
  });

  it('is not even asked for by what opens over a running clock', () => {
    openShop(true);
    // A dialog opened over a busy view carries this flag in its context; the busy view below is
    // what sets it here.
    expect(mgrDirector.openDialog('vTaskDailog')!.context.bDisableInt).toBe(true);
  });
});

it("another game's picture has its stars again each time it comes back", () => {
  const addStars = vi.spyOn(ViewBase.prototype, 'add3DEffectAtFront').mockImplementation(() => {});
  vi.spyOn(mgrChannel, 'canGameInterPushIcon').mockReturnValue(true);
  const view = mgrDirector.openDialog('vShareDilaog')!;
  const place = view.addChild(new Node2D());
  offerOtherGame(view, place, 'a switch');
  // Hidden turns into shown twice in this row, at the first and the fourth call. Hiding again or
  // showing again without a change adds nothing.
  for (const isShown of [true, false, false, true, true]) showOtherGame(view, place, isShown);
  // Counts the effects at this place alone, whatever the dialog adds elsewhere.
  expect(addStars.mock.calls.filter(([, at]) => at === place)).toHaveLength(2);
});

it('the strip of games is there once it has some, and wanders to its end and back', () => {
  const strip = mgrDirector.get2DDialogLayer().addChild(new vJumpOtherGameBanner());
  game.wait(1);
  expect(takeSent()).toEqual(['/c/openJump']);
  expect(strip.visible).toBe(false);
  const jumpInfo = Array.from({ length: 8 }, (_, index) => ({ index: String(index), url: 'a.png' }));
  // Games of another type are not for the strip, so it stays hidden.
  game.send('MSG_ON_OPEN_JUMP_RESULT', { type: 'single', jumpInfo });
  expect(strip.visible).toBe(false);
  // A second answer must not leave a second timer running, or the places below would not move by
  // one at a time.
  for (let i = 0; i < 2; i++) game.send('MSG_ON_OPEN_JUMP_RESULT', { type: 'list', jumpInfo });
  const list = strip['strip']!;
  const places = Array.from({ length: 6 }, () => {
    // A little more than one step of 2 seconds. Six waits add up to 12.06 seconds and so hold
    // exactly six steps.
    game.wait(2.01);
    return list.index;
  });
  // With 8 games and 6 in view at the end, the last place is 8 - 6 = 2. The direction turns there
  // and again at 0.
  expect(places).toEqual([1, 2, 1, 0, 1, 2]);
  list.event('press');
  // Time for two steps, which do not come while the finger is down.
  game.wait(5);
  expect(list.index).toBe(2);
  list.event('release');
  game.wait(2.1);
  // Letting go starts a fresh timer but keeps the direction. The strip had turned at 2, so the
  // next step leads back to 1.
  expect(list.index).toBe(1);
});

it('the drawer comes out and goes back', () => {
  const drawer = mgrDirector.get2DDialogLayer().addChild(new vJumpOtherDrag()).pos(-115, 500);
  game.wait(1);
  // Two presses of the same button: the first brings the drawer to 0, the second sends it back to
  // where it was placed.
  const places = [0, 0].map(() => {
    press(drawer.buttonOpen);
    game.wait(1);
    return drawer.x;
  });
  expect(places).toEqual([0, -115]);
});

it('a game to try is visited with what the platform needs for the reward', () => {
  mgrDirector.openDialog('vRewardMoreGame');
  const dialog = game.shownDialog<vRewardMoreGame>();
  // The index is a string, and as a number '03' would lose its zero. The reward is a pair of item
  // and amount, and its 10 is what the cell shows.
  const jumpInfo: JumpList['jumpInfo'] = [{ index: '03', url: 'a.png', rewards: [[1, 10]], bReceived: true }];
  for (let i = 0; i < 2; i++) game.send('MSG_ON_OPEN_JUMP_RESULT', { type: 'reward', jumpInfo });
  game.wait(1);
  const [list] = dialog.boxList.children as ReuseList[];
  // The answer came twice, but the box holds a single list.
  expect(dialog.boxList.children).toHaveLength(1);
  const [cell] = list.getAllCells() as vRewardMoreGameItem[];
  expect(cell.labelRewardAmount.text).toBe('10');
  expect(cell.spriteGeted.visible).toBe(true);
  cell.imageIcon.event('click');
  // The userData name the visited game once more, as text.
  expect(sent.at(-1)).toMatchObject({
    cmd: '/c/jumpOtherGame',
    data: { gameIndex: '03', type: 'reward', userData: '{"jumpGameIndex":"03"}' },
  });
  game.wait(1);
  // Going to the game also closes the dialog.
  expect(dialog.destroyed).toBe(true);
});

it.each(['buttonShare', 'buttonClose'] as const)('what was played goes on after %s, once', (button) => {
  // One function stands for both ways out, so a call through the wrong one in addition would be
  // counted too.
  const goOn = vi.fn();
  mgrDirector.openDialog('vVideoShareDialog', { fOnSure: goOn, fOnCancle: goOn });
  const dialog = game.shownDialog<vVideoShareDialog>();
  press(dialog[button]);
  press(dialog[button]);
  expect(goOn).toHaveBeenCalledTimes(1);
  // The pressed share button asks the platform once, in spite of two presses; closing asks for
  // nothing.
  expect(takeSent()).toEqual(button === 'buttonShare' ? ['/c/shareGameVideo'] : []);
});

it('a stage is judged once, the way that was chosen', () => {
  const [settlementNormal, settlementAd] = [vi.fn(), vi.fn()];
  mgrDirector.openDialog('vStageBianshenAdDialog', { settlementNormal, settlementAd });
  const dialog = game.shownDialog<vStageBianshenAdDialog>();
  press(dialog.buttonSettlementAd);
  // The advert button settles nothing here: no command leaves and the dialog stays, so the other
  // way can still be taken.
  expect(takeSent()).toEqual([]);
  expect(dialog.destroyed).toBe(false);
  press(dialog.buttonSettlementNormal);
  // The second press comes before the dialog has had time to go, and must not judge the stage
  // again.
  press(dialog.buttonSettlementNormal);
  game.wait(1);
  expect(settlementNormal).toHaveBeenCalledTimes(1);
  expect(settlementAd).not.toHaveBeenCalled();
  expect(dialog.destroyed).toBe(true);
});

it('a board that gives way to an advert keeps its rim clear of it', () => {
  const floor = 600;
  const dialog = mgrDirector.openDialog('vStageBianshenAdDialog', {}, true)!;
  // Lets the opening come to rest first; the second wait does the same for the move.
  game.wait(1);
  dialog.giveWay(floor);
  game.wait(1);
  const board = dialog.nodeResource!.getChildByName('CC_spriteBg')!;
  // The lower edge is taken to stage coordinates, so both a shift and a smaller scale count
  // towards staying above the floor of 600.
  expect(board.localToStage({ x: 0, y: board.height }).y).toBeLessThanOrEqual(floor);
});
