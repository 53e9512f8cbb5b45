/*
 * Checks the framework's shared views with the game's own managers behind them: the sound switches
 * of the settings dialog, and the amounts and the gold button of the top bar. Each test gets a new
 * stage from an empty record and works through real button presses, reading the result from
 * labels, sprites or the saved record.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Const, mgrSound } from '../../../script/qzframework';
import { frameworkViews, mgrDirector } from '../../../script/qzframework/view';
import { mgrPlayer } from '../../economy/mgrPlayer';
import { managers } from '../../managers';
import { mgrAd } from '../../platform/mgrAd';
import { freshStage, press } from '../../testing/freshStage';

const { vSettingDialog, vTopBar } = frameworkViews;
type Settings = InstanceType<typeof vSettingDialog>;
const { mgrPart, mgrRole, mgrDance, mgrChannel } = managers;

let game: ReturnType<typeof freshStage>;
beforeEach(() => {
  game = freshStage([mgrSound, mgrPlayer, mgrPart, mgrChannel, mgrDance, mgrRole], {});
});

function openSettings(): Settings {
  mgrDirector.openDialog('vSettingDialog');
  return game.shownDialog<Settings>();
}

test.each([
  ['Music', { musicVolume: 0, effectVolume: 1 }],
  ['Effect', { musicVolume: 1, effectVolume: 0 }],
] as const)('the switch for %s is saved, outlasts an advert, and goes on again', (kind, saved) => {
  press(openSettings()[`buttonSwitch${kind}`]);
  // An advert pauses the sound and resumes it afterwards. Resuming must not turn on what the
  // player has switched off, so the saved volume stays 0.
  mgrSound[`pause${kind}`]('advert');
  mgrSound[`resume${kind}`]('advert');
  expect(game.saved().sound).toEqual(saved);

  // Opened a second time, the dialog has to take the switch's position from the sound manager, not
  // from its own earlier press.
  const settings = openSettings();
  expect(settings[`spriteOpen${kind}`].visible).toBe(false);
  press(settings[`buttonSwitch${kind}`]);
  expect(settings[`spriteOpen${kind}`].visible).toBe(true);
  expect(game.saved().sound).toEqual({ musicVolume: 1, effectVolume: 1 });
});

function topBar() {
  const bar = mgrDirector.get2DSceneLayer().addChild(new vTopBar());
  game.wait(1);
  return bar;
}

test('the top bar follows her gold and diamonds', () => {
  const bar = topBar();
  // `Number` makes this strict about the format: a shortened amount such as "1.2K" would become
  // NaN and fail.
  const shown = () => [bar.labelGoldCount, bar.labelDiamondCount].map(({ text }) => Number(text));
  // The amounts at the start are read rather than assumed, so only the gains of 1200 and 3 are
  // checked.
  const [gold, diamonds] = shown();
  mgrPlayer.addItemAmount(Const.ITEM_ID_GOLD, 1200, 'test');
  mgrPlayer.addItemAmount(Const.ITEM_ID_DIAMONDS, 3, 'test');
  expect(shown()).toEqual([gold + 1200, diamonds + 3]);
});

test.each([
  [true, 'vLuckGoldDialog'],
  [false, 'vShopDialog'],
])('a tap on the gold, video ready: %s, opens %s', (isReady, dialog) => {
  vi.spyOn(mgrAd, 'preCheckCanTriggerAdEvent').mockReturnValue(isReady);
  // Replaced so that no dialog is built: only the name that the tap asks for matters here.
  const open = vi.spyOn(mgrDirector, 'openDialog').mockReturnValue(undefined);
  press(topBar().buttonGold);
  expect(open.mock.calls.map(([name]) => name)).toEqual([dialog]);
});
