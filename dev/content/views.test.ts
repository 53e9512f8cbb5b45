import { expect, test } from 'vitest';
import { DialogBase } from '../../script/qzframework/view/dialogBase';
import { ViewBase, type ViewContext } from '../../script/qzframework/view/viewBase';
import { checkViews } from './views';

test('nodes that a view binds must stand in its scene file, once', () => {
  const SHARED = ['CC_one', 'CC_twice'];
  class vA extends DialogBase {
    override sourceName = 'dialog/vA';
    override exportNodeNames = [1, 2].map((n) => `CC_label${n}`).concat(SHARED);
  }
  class vB extends ViewBase {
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
    { text: 'vA: dialog/vA CC_label2 is missing', missing: 'dialog/vA CC_label2' },
    { text: 'vA: res/dialog/vA.json has 2 nodes "CC_twice"' },
    { text: 'vB: res/node/vB.json is missing', missing: 'res/node/vB.json' },
  ]);
});
