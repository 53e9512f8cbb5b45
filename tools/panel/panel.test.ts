/*
 * Clicks actions of the test panel and reads the texts of the debug dialog in a fresh game. Each
 * test calls `start` first, because the managers and the mocked panel are shared by the whole
 * module. Results are read from the managers and from the dialogs that the game has recorded.
 */
import { expect, it, vi } from 'vitest';
import { mgrAchievement } from '../../game/economy/mgrAchievement';
import { mgrPlayer } from '../../game/economy/mgrPlayer';
import { mgrTask } from '../../game/economy/mgrTask';
import { mgrCop } from '../../game/platform/mgrCop';
import { freshGame } from '../../game/testing/freshGame';
import { _setDebugTime } from '../../script/qzframework';
import type { DialogBase } from '../../script/qzframework/view';
import type { PickEntry } from '../common/vEditorSelectDialog';
import { lockCode, platformLines, switchLines } from './debugInfo';
import { testActions } from './testActions';

/**
 * Has only `closeDialog`, so actions that ask more of a panel, such as playing the effects, cannot
 * be clicked here.
 */
const panel = { closeDialog: vi.fn() };

/**
 * Clears the calls counted by earlier tests. `click` throws on a name that no action has, so a
 * renamed button fails loudly.
 */
function start() {
  const game = freshGame([mgrPlayer, mgrAchievement, mgrTask]);
  panel.closeDialog.mockClear();
  const actions = testActions(panel as unknown as DialogBase);
  const click = (name: string) => actions.find((action) => action.name === name)!.fOnClick();
  return { game, actions, click };
}

it('has its actions in their order, and grants at each click', () => {
  const { actions, click } = start();
  // The count and both ends pin the list; adding an action means changing 34, and the last index
  // if it goes in before the end.
  expect(actions).toHaveLength(34);
  expect(actions[0].name).toBe('卡通材质编辑器');
  expect(actions[33].name).toBe('测试砸金蛋');
  const [gold, diamonds] = [mgrPlayer.getItemAmount(2), mgrPlayer.getItemAmount(1)];
  // Two clicks show that grants add up: 2 × 1000000 gold and 2 × 100 diamonds on top of what the
  // fresh player had.
  click('添加100w金币 + 100钻石');
  click('添加100w金币 + 100钻石');
  expect(mgrPlayer.getItemAmount(2) - gold).toBe(2000000);
  expect(mgrPlayer.getItemAmount(1) - diamonds).toBe(200);
  expect(panel.closeDialog).not.toHaveBeenCalled();
});

it('lists the rows of a table and goes to the one that is picked', () => {
  const { game, click } = start();
  click('测试关卡');
  // Taking the record also empties it, which is why the check after the pick finds the preview
  // dialog alone.
  const [[dialog, { datas }]] = game.takeShown('openDialog') as [string, { datas: PickEntry[] }][];
  expect(dialog).toBe('vEditorSelectDialog');
  expect(panel.closeDialog).not.toHaveBeenCalled();
  datas[2].fOnClick(datas[2].data);
  expect(panel.closeDialog).toHaveBeenCalledOnce();
  expect(game.takeShown('openDialog')).toEqual([['vStagePreviewDialog', { stageId: datas[2].data }]]);

  click('测试所有任务');
  const [[, tasks]] = game.takeShown('openDialog') as [string, { datas: PickEntry[] }][];
  expect(tasks.datas.every(({ text }) => String(text).endsWith('   未完成'))).toBe(true);
  tasks.datas[0].fOnClick(tasks.datas[0].data);
  // The kind is left open, since a task may lead to a scene as well as to a dialog.
  expect(game.takeShown()).toHaveLength(1);
});

it('opens by a code that changes each hour', () => {
  start();
  // Built from local time, as `lockCode` reads local hours, and divided by 1000 because the debug
  // clock counts in seconds.
  _setDebugTime(new Date(2026, 4, 1, 9, 59).getTime() / 1000);
  const code = lockCode();
  expect(code).toMatch(/^...09$/);
  _setDebugTime(new Date(2026, 4, 1, 10, 0).getTime() / 1000);
  expect(lockCode()).toBe(`${code.slice(0, 3)}10`);
});

it('tells what the platform has told', () => {
  start();
  const lines = platformLines();
  expect(lines[0]).toBe('渠道名：debug');
  // The name and 5 package fields fill indexes 0 to 5, a blank is 6, 14 flags fill 7 to 20 and the
  // length is 21. Two more blanks make 24.
  expect([lines[6], lines[21]]).toEqual(['', 'interPushConfig Length: 0']);
  expect(lines).toHaveLength(24);
  mgrCop.onReceiveSdkCop('{"b_more_game":1,"s_sdk_weixin_appsecret":"hush"}');
  expect(switchLines()).toEqual(['b_more_game：1', 's_sdk_weixin_appsecret：******']);
});
