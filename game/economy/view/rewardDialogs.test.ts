import { readFileSync } from 'node:fs';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Image, Label, Node2D, stage, Texture2D, useStyles, useTemplates } from '../../../engine/2d';
import { loader, registerClass } from '../../../engine/core';
import { mgrCfg } from '../../../script/qzframework/cfg/mgrCfg';
import { CustomLayout } from '../../../script/qzframework/component/CustomLayout';
import { QZSkeleton } from '../../../script/qzframework/component/QZSkeleton';
import type { ScaleButton } from '../../../script/qzframework/component/ScaleButton';
import { Const } from '../../../script/qzframework/const';
import { useDrawing } from '../../../script/qzframework/drawing';
import { mgrSound } from '../../../script/qzframework/mgrSound';
import { frameworkViews } from '../../../script/qzframework/view/frameworkViews';
import { mgrDirector } from '../../../script/qzframework/view/mgrDirector';
import { mgrTip } from '../../../script/qzframework/view/mgrTip';
import { ViewBase } from '../../../script/qzframework/view/viewBase';
import { registerViews, require } from '../../../script/qzframework/view/viewRegistry';
import { freshGame } from '../../freshGame';
import { mgrAd } from '../../platform/mgrAd';
import { mgrCop } from '../../platform/mgrCop';
import { mgrPart } from '../../wardrobe/mgrPart';
import { vStarLevelItem } from '../../wardrobe/vStarLevelItem';
import { mgrPlayer } from '../mgrPlayer';
import { mgrRole } from '../mgrRole';
import { vDoubleGotItemDialog } from './vDoubleGotItemDialog';
import { vGiftOpenDialog } from './vGiftOpenDialog';
import { vGotItemDialog } from './vGotItemDialog';
import { vGotPartDialog } from './vGotPartDialog';
import { vItemGotEffectDialog } from './vItemGotEffectDialog';
import { vRoleLevelUpDialog } from './vRoleLevelUpDialog';
import { vRoleLevelUpRewardItem } from './vRoleLevelUpRewardItem';

const GOLD = 2;
const DIAMONDS = 1;
const EXP = 21;
const PART = 11019;

const readJson = (path: string) => JSON.parse(readFileSync(path, 'utf8'));
const press = (button: ScaleButton) => button.__node.event('click');

let game: ReturnType<typeof freshGame>;
const flights = vi.fn<(itemId: number, amount: number) => void>();

beforeEach(() => {
  game = freshGame([mgrPlayer, mgrRole, mgrAd, mgrPart]);
  for (const shown of [mgrTip.addGotItemTip, mgrTip.addGotItemTipGroup, mgrDirector.openDialog])
    vi.mocked(shown).mockRestore();
  vi.spyOn(loader, 'load').mockImplementation((path, type, done) => {
    if (type === 'json') done?.(readJson(path));
  });
  vi.spyOn(ViewBase.prototype, 'add3DEffectAtFront').mockImplementation(() => {});
  useTemplates(readJson('res/ui/templates.json'));
  useStyles(readJson('res/ui/styles.json'));
  registerClass('script/qzframework/component/CustomLayout', CustomLayout);
  useDrawing({ stage, root2D: stage.root, Node2D, Image, Label, Texture2D });
  Const.require = require;
  registerViews({
    ...frameworkViews,
    vDoubleGotItemDialog,
    vGiftOpenDialog,
    vGotItemDialog,
    vGotPartDialog,
    vItemGotEffectDialog,
    vRoleLevelUpDialog,
    vRoleLevelUpRewardItem,
    vStarLevelItem,
  });
  mgrDirector.initScene();
  mgrCop.setRemoteValue('random_gold', 100);
  flights.mockClear();
  mgrTip.vItemGotEffect = Object.assign(new Node2D(), { playAction: flights });
});
afterEach(() => vi.restoreAllMocks());

/** The dialog that stands on top, once it has unfolded. */
function shownDialog<View>(): View {
  game.wait(4);
  return mgrDirector.get2DDialogLayer().children.at(-1)?.children.at(-1) as View;
}

it('items come one after the other; two taps on the button are one flight', () => {
  mgrTip.addGotItemTip(GOLD, 50);
  mgrTip.addGotItemTip(DIAMONDS, 2);
  mgrTip.addGotItemTip(PART, 1);
  const first = shownDialog<vGotItemDialog>();
  expect([first.labelCount.text, first.buttonAdGet.__node.visible]).toEqual(['x50', true]);
  press(first.buttonClose);
  press(first.buttonClose);
  const second = shownDialog<vGotItemDialog>();
  expect([second.labelCount.text, second.buttonAdGet.__node.visible]).toEqual(['x2', false]);
  press(second.buttonGet);
  press(second.buttonGet);
  const part = shownDialog<vGotPartDialog>();
  expect(part).toBeInstanceOf(vGotPartDialog);
  press(part.buttonGet);
  game.wait(1);
  expect(mgrTip.isAllGotItemTipDisplayed()).toBe(true);
  expect(flights.mock.calls.map(([itemId, amount]) => [itemId, amount])).toEqual([
    [GOLD, 50],
    [DIAMONDS, 2],
  ]);
});

it('a video that ends while the dialog leaves does not fly the item again', () => {
  mgrTip.addGotItemTip(GOLD, 50);
  const dialog = shownDialog<vGotItemDialog>();
  press(dialog.buttonClose);
  game.send('MSG_AD_EVENT_SUCCESSD', { adEventId: 'random_gold', userData: {} });
  game.wait(1);
  expect(flights).toHaveBeenCalledTimes(1);
  expect(mgrTip.isAllGotItemTipDisplayed()).toBe(true);
});

it('a flight of experience ends with the level check, also when another one overtakes it', () => {
  const effect = mgrDirector.get2DDialogLayer().addChild(new vItemGotEffectDialog());
  const check = vi.spyOn(mgrRole, 'tryUpgradeLevel').mockImplementation(() => {});
  game.wait(0.5);
  mgrPlayer.addItemAmount(EXP, 12, 'test');
  mgrPlayer.addItemAmount(GOLD, 100, 'test');
  effect.playAction(EXP, 12, { x: 300, y: 600 });
  effect.playAction(GOLD, 100, { x: 300, y: 600 });
  expect(effect.boxEffect.children).toHaveLength(14);
  game.wait(0.5);
  effect.playAction(EXP, 12, { x: 300, y: 600 });
  game.wait(2);
  expect(check).toHaveBeenCalledTimes(1);
  expect([effect.labelLevel.text, effect.labelGoldCount.text]).toEqual([
    '2',
    String(mgrPlayer.getItemAmount(GOLD)),
  ]);
  expect([effect.visible, effect.boxEffect.children.length]).toEqual([false, 0]);
  effect.playAction(PART, 1, { x: 300, y: 600 });
  expect(effect.visible).toBe(false);
});

it('a gift box opens once, also when its figure never tells its end', () => {
  vi.spyOn(QZSkeleton.prototype, 'playAnimation').mockImplementation(() => {});
  const fOnOpen = vi.fn();
  const fOnClose = vi.fn();
  mgrDirector.openDialog('vGiftOpenDialog', { fOnOpen, fOnClose });
  const { boxAnchor } = shownDialog<vGiftOpenDialog>();
  boxAnchor.event('click');
  boxAnchor.event('click');
  game.wait(7);
  expect([fOnOpen.mock.calls.length, fOnClose.mock.calls.length]).toEqual([1, 1]);
});

it('the reward of a suit is paid once: doubled by the video, or plain without it', () => {
  const paid = vi.spyOn(mgrPart, 'obtainSuitReward').mockReturnValue(true);
  mgrDirector.openDialog('vDoubleGotItemDialog', { suitId: 1001 });
  const dialog = shownDialog<vDoubleGotItemDialog>();
  game.send('MSG_AD_EVENT_SUCCESSD', { adEventId: 'ad_suit_double_diamond', userData: {} });
  press(dialog.buttonClose);
  game.wait(1);
  expect(paid.mock.calls).toEqual([[1001, 2]]);
});

it('a new level is celebrated and paid once, even when the heroine never comes', () => {
  vi.spyOn(ViewBase.prototype, 'initScene3DBack').mockImplementation(() => {
    throw new Error('no scene');
  });
  while (mgrRole.level < 3) mgrPlayer.addItemAmount(EXP, 10, 'test');
  mgrRole.tryUpgradeLevel();
  const dialog = vRoleLevelUpDialog.instance!;
  game.wait(2);
  expect(mgrSound.getEffectVolume()).toBe(1); // the fanfare is heard
  game.wait(23);
  expect(mgrSound.getEffectVolume()).toBe(0);
  expect([dialog.labelLevel.text, dialog.buttonGet.__node.scaleX]).toEqual(['3', 1]);
  const gold = mgrPlayer.getItemAmount(GOLD);
  press(dialog.buttonGet);
  press(dialog.buttonGet);
  const [[, reward]] = mgrCfg.get_from_role_level_db(2, 'rewards')!;
  expect(mgrPlayer.getItemAmount(GOLD)).toBe(gold + reward);
  game.wait(1);
  expect(vRoleLevelUpDialog.instance).toBeNull();
  expect(mgrSound.getEffectVolume()).toBe(1);
});
