/*
 * Tries the checks of views on small classes made on the spot. The first test gives checkViews a
 * map with one scene and two views; the second gives checkMembers a source text, and lets
 * checkScreens look for the same class in the real list of screens.
 */
import { expect, test } from 'vitest';
import { DialogBase } from '../../script/qzframework/view/dialogBase';
import { ViewBase, type ViewContext } from '../../script/qzframework/view/viewBase';
import { checkMembers, checkScreens, checkViews } from './views';

test('nodes that a view binds must stand in its scene file, once', () => {
  const SHARED = ['CC_one', 'CC_twice'];
  class vA extends DialogBase {
    override sourceName = 'dialog/vA';
    /**
     * checkViews reads the names from an instance, so names put together by code count as well:
     * CC_label1, CC_label2, CC_one, CC_twice.
     */
    override exportNodeNames = [1, 2].map((n) => `CC_label${n}`).concat(SHARED);
  }
  class vB extends ViewBase {
    /**
     * Names that are set in a constructor must be found like those of class fields.
     */
    constructor(context: ViewContext) {
      super(context);
      this.sourceName = 'node/vB';
      this.exportNodeNames = ['CC_x'];
    }
  }
  const scene = {
    path: 'res/dialog/vA.json',
    names: ['CC_one', 'CC_label1', 'CC_twice', 'CC_twice'],
    texts: [],
  };
  const found = checkViews(new Map([[scene.path, scene]]), { vA, vB });
  expect(found).toEqual([
    'vA: dialog/vA CC_label2 is missing',
    'vA: res/dialog/vA.json has 2 nodes "CC_twice"',
    'vB: res/node/vB.json is missing',
  ]);
});

test('a member that nobody binds, and a dialog that no picture shows, are named', () => {
  class vA extends DialogBase {
    override sourceName = 'dialog/vA';
    override exportNodeNames = ['CC_labelName'];
  }
  const text =
    'export class vA extends DialogBase {\n  labelName!: Label;\n  boxList!: Node2D;\n  count!: Amount;\n}\n';
  // labelName is bound and Amount is no type of node, so only boxList remains.
  expect(checkMembers([{ path: 'game/vA.ts', text }], { vA })).toEqual([
    'game/vA.ts: boxList is declared, but exportNodeNames lacks CC_boxList',
  ]);
  expect(checkScreens({ vA })).toEqual(['vA: dev/screens/list.ts has no way to it']);
});
