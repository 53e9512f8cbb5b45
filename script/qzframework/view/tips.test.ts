/*
 * Checks tips, prompts, the network dialog and the banner by calling mgrTip and reading the nodes
 * it leaves on the stage. Time is moved by stepping frames by hand, so a wait is a count of steps
 * that has to outlast an animation. Before each test files are read from disk in place of the
 * loader, classes and views are registered, and then the scene is built. Stage and managers are
 * shared between the tests, which is why several end by letting a dialog finish closing.
 */
import { readFileSync } from 'node:fs';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Image, Label, Node2D, stage, Texture2D, useTemplates } from '../../../engine/2d';
import { frame, host, loader, registerClass } from '../../../engine/core';
import { mgrCfg } from '../cfg/mgrCfg';
import { CustomLayout } from '../component/CustomLayout';
import { Const } from '../const';
import { useDrawing } from '../drawing';
import { frameworkViews } from './frameworkViews';
import { mgrDirector } from './mgrDirector';
import { mgrTip } from './mgrTip';
import { neighbours } from './neighbours';
import type { vItemTip } from './vItemTip';
import { ViewBase } from './viewBase';
import { registerViews, require } from './viewRegistry';
import type { vPromptDialog } from './vPromptDialog';

const run = (steps: number) => {
  for (let i = 0; i < steps; i++) frame.step();
};
const readJson = (path: string) => JSON.parse(readFileSync(path, 'utf8'));

beforeEach(() => {
  for (const method of ['log', 'warn'] as const) vi.spyOn(console, method).mockImplementation(() => {});
  // Only json is answered, from disk and within the call itself; a load of another type never
  // reports back.
  vi.spyOn(loader, 'load').mockImplementation((path, type, done) => {
    if (type === 'json') done?.(readJson(path));
  });
  useTemplates(readJson('res/ui/templates.json'));
  registerClass('script/qzframework/component/CustomLayout', CustomLayout);
  useDrawing({ stage, root2D: stage.root, Node2D, Image, Label, Texture2D });
  Const.require = require;
  registerViews(frameworkViews);
  // Comes after the registrations, so that what it builds can find them.
  mgrDirector.initScene();
});
afterEach(() => vi.restoreAllMocks());

it('a red dot is put on once, moved later, and taken away with a count of nothing', () => {
  const node = stage.root.addChild(new Node2D()).size(100, 80);
  // The first call adds the dot and returns true; the second finds it there and returns false,
  // although the number differs.
  expect([mgrTip.showBadgeWithNumber(node, 7), mgrTip.showBadgeWithNumber(node, 8)]).toEqual([true, false]);
  expect(node.children.map(({ x, y }) => [x, y])).toEqual([[95, 5]]);
  expect(mgrTip.showBadgeWithNumber(node, 0)).toBe(false);
  expect(node.children).toEqual([]);
});

// Without a text the amount is shown with its sign: 300 gets a plus, -3 keeps its minus and 0 has
// neither. A given text replaces the amount.
it.each([
  [300, undefined, '+300'],
  [-3, undefined, '-3'],
  [0, undefined, '0'],
  [5, '满了', '满了'],
])('an item tip for %i with the text %s reads %s', (amount, pointStr, text) => {
  // With an empty table the item has no row, and the tip has to show all the same.
  mgrCfg.allDbs.item_template_db = {};
  mgrTip.showItemTip(2, amount, pointStr);
  run(4);
  const tip = mgrDirector.getTipRoot().children.at(-1) as vItemTip;
  expect(tip.labelTip.text).toBe(text);
  expect(tip.spriteBg.width).toBeGreaterThanOrEqual(154);
  run(80);
  expect(tip.destroyed).toBe(true);
});

it('a prompt shows the buttons that have a text, and stays while a callback says so', () => {
  // One answer is taken per click: true keeps the prompt open, undefined lets it close.
  const answers = [true, undefined];
  const callback = vi.fn(() => answers.shift());
  const prompt = mgrTip.alertPrompt1('', '好吗', '好', callback) as vPromptDialog;
  run(30);
  expect(prompt.button1.__node.visible).toBe(true);
  expect(prompt.button2.__node.visible).toBe(false);
  prompt.button1.__node.event('click');
  expect(prompt.__bClosing).toBe(false);
  prompt.button1.__node.event('click');
  expect(prompt.__bClosing).toBe(true);
  expect(callback).toHaveBeenCalledTimes(2);
  run(25);
});

it('the network prompt stands once, above what waits for the network, and a late end forgets no newer one', () => {
  mgrTip.showReconnectDialog();
  mgrTip.showReconnectDialog();
  const first = mgrTip.ReconnectDialog!;
  expect(first.__dialogRoot!.parent).toBe(mgrDirector.getTipRoot());
  run(30);
  mgrTip.hideReconnectDialog();
  expect(mgrTip.isReconnectDialogShowed()).toBe(false);
  // Opened while the first one is still closing. That one ends during the next 25 steps and must
  // not clear the reference, which by then belongs to the new dialog.
  mgrTip.showReconnectDialog();
  run(25);
  expect(first.destroyed).toBe(true);
  expect(mgrTip.isReconnectDialogShowed()).toBe(true);
  // Closed by itself and not through the manager, which has to forget it all the same.
  mgrTip.ReconnectDialog!.closeDialog();
  run(25);
  expect(mgrTip.isReconnectDialogShowed()).toBe(false);
});

it.each([
  ['names the same files', false, true, 0],
  ['names new files, and the old ones come again', true, false, 0],
  ['names new files, and the old ones are gone: a new start brings the new ones', true, true, 1],
])('closing the network prompt while the site %s', async (_case, isNew, filesFail, restarts) => {
  vi.spyOn(loader, 'hasNewVersion').mockResolvedValue(isNew);
  const restart = vi.spyOn(host, 'restart').mockImplementation(() => {});
  mgrTip.showReconnectDialog();
  run(30);
  mgrTip.ReconnectDialog!.closeDialog();
  run(25);
  // The version answer comes by a promise; giving way once lets what waits for it run before more
  // frames pass.
  await Promise.resolve();
  // A second prompt is how the test says that files still fail. Only together with a new version
  // does it lead to a restart.
  if (filesFail) mgrTip.showReconnectDialog();
  run(200);
  expect(restart).toHaveBeenCalledTimes(restarts);
  mgrTip.hideReconnectDialog();
  run(25);
});

it('the banner of other games needs the switch and the channel, and comes once', () => {
  class Banner extends Node2D {}
  registerViews({ vJumpOtherGameBanner: Banner });
  const parent = stage.root.addChild(new ViewBase());
  const cop: Record<string, number> = { prompt_dialog: 1 };
  Object.assign(neighbours, {
    mgrSdk: { getCopNumberValueByKey: (key: string) => cop[key] ?? 0 },
    mgrChannel: { canGameInterPushBanner: vi.fn(() => true).mockReturnValueOnce(false) },
  });
  // The channel refuses once, and this call uses that up. The next fails on the switch, since
  // `setting_dialog` has no entry and reads as 0. The third passes both.
  expect(mgrTip.showJumpOtherGameBanner(parent, 'prompt_dialog')).toBe(false);
  expect(mgrTip.showJumpOtherGameBanner(parent, 'setting_dialog')).toBe(false);
  expect(mgrTip.showJumpOtherGameBanner(parent, 'prompt_dialog')).toBe(true);
  mgrTip.showJumpOtherGameBanner(parent);
  expect(parent.numChildren).toBe(1);
  // This object is shared, so the fakes are taken out again.
  Object.assign(neighbours, { mgrSdk: null, mgrChannel: null });
});
