/*
 * Opens the SDK's hidden debug panel on real engine nodes and works it by touch alone. The helpers
 * find a label by the start of its text and press the stage at its middle, so layout, scaling and
 * hit areas are tested along with the content.
 */
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { Label, type Node2D, stage } from '../../../engine/2d';
import { setPanelHost } from '../../../sdk';
import { freshSdk } from '../../../sdk/freshSdk';
import { panelNodes } from './panelNodes';

/**
 * A hidden node hides its whole subtree here too. Labels come in tree order, so findLast picks the
 * one added latest among equal texts.
 */
const labels = (node: Node2D = stage.root): Label[] =>
  node.visible ? [...(node instanceof Label ? [node] : []), ...node.children.flatMap(labels)] : [];
const labelOf = (text: string) => labels().findLast((label) => label.text.startsWith(text));
const middleOf = (node: Node2D) => node.localToStage({ x: node.width / 2, y: node.height / 2 });

function tap({ x, y }: { x: number; y: number }): void {
  stage.pointers.press(1, x, y);
  stage.pointers.release(1, x, y);
}
const tapText = (text: string) => tap(middleOf(labelOf(text)!));

let sdk: ReturnType<typeof freshSdk>;
beforeAll(() => {
  stage.root.size(576, 1024);
  sdk = freshSdk();
  setPanelHost(panelNodes);
  // 400 signs without a space are too long for a prompt; the list below shows them as ten lines of
  // 40.
  sdk.open(JSON.stringify({ a_long: 'x'.repeat(400), a_short: 'hello' }));
});
afterAll(() => void vi.useRealTimers());

it("the tap code opens the debug panel on the game's nodes; it is dragged, shows values and closes", () => {
  for (const corner of 'rrrlrrrr') tap({ x: corner === 'r' ? 550 : 20, y: 20 });
  const before = middleOf(labelOf('显示cConfig')!);
  stage.pointers.press(1, 5, 600);
  stage.pointers.move(1, 5, 570);
  stage.pointers.release(1, 5, 570);
  // The finger went from 600 to 570, so the content follows by 30.
  expect(middleOf(labelOf('显示cConfig')!).y).toBeCloseTo(before.y - 30);

  tapText('显示cConfig');
  tapText('[a_short]');
  expect(labelOf('hello')).toBeDefined();
  tapText('关闭');
  expect(labelOf('hello')).toBeUndefined();

  // What no prompt has room for comes as a list.
  tapText('[a_long]');
  expect(labels().filter(({ text }) => /^x{40}$/.test(text))).toHaveLength(10);

  for (const _list of [1, 2]) tap({ x: 5, y: 600 });
  sdk.manager().moduleCheckerManager.closePanel();
  expect(labels()).toEqual([]);
});
