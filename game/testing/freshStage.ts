import { readFileSync } from 'node:fs';
import { vi } from 'vitest';
import { Image, Label, Node2D, stage, Texture2D, useStyles, useTemplates } from '../../engine/2d';
import { loader, registerClass } from '../../engine/core';
import {
  Const,
  CustomLayout,
  type Manager,
  mgrLoader,
  type ScaleButton,
  useDrawing,
} from '../../script/qzframework';
import {
  frameworkViews,
  mgrDirector,
  mgrTip,
  type ReuseList,
  registerViews,
  require,
  ViewBase,
} from '../../script/qzframework/view';
import { mgrAd } from '../platform/mgrAd';
import { mgrSdk } from '../platform/mgrSdk';
import { freshGame } from './freshGame';

const readJson = (path: string) => JSON.parse(readFileSync(path, 'utf8'));

export const press = (button: ScaleButton) => button.__node.event('click');

/** `ask` asks for a video, and the platform reports it as seen: twice, as some do. */
export function watchVideo(ask: () => void): void {
  const openAdv = vi.spyOn(mgrSdk, 'openAdv').mockImplementation(() => {});
  ask();
  const reply = { code: 1, userData: openAdv.mock.lastCall?.[1] };
  mgrAd.onMsgSdkOpenAdvResult(reply);
  mgrAd.onMsgSdkOpenAdvResult(reply);
}

/** The list that a view has put into one of its boxes. */
export const listIn = <Data>(box: Node2D) => box.children[0] as ReuseList<Data>;

export const cellsIn = <Cell>(box: Node2D) => listIn(box).getAllCells() as Cell[];

/** A fresh game whose dialogs really open, for tests: on a stage without a page, and without pictures or effects. */
export function freshStage(managers: (typeof Manager)[], views: Parameters<typeof registerViews>[0]) {
  const game = freshGame(managers);
  for (const shown of [
    mgrTip.addGotItemTip,
    mgrTip.addGotItemTipGroup,
    mgrDirector.openDialog,
    mgrDirector.getCur2DSceneName,
  ])
    vi.mocked(shown).mockRestore();
  vi.spyOn(loader, 'load').mockImplementation((path, type, done) => {
    if (type === 'json') done?.(readJson(path));
  });
  vi.spyOn(mgrLoader, 'batchLoadResources').mockImplementation((_models, _animations, done) => done?.());
  vi.spyOn(ViewBase.prototype, 'add3DEffectAtFront').mockImplementation(() => {});
  useTemplates(readJson('res/ui/templates.json'));
  useStyles(readJson('res/ui/styles.json'));
  registerClass('script/qzframework/component/CustomLayout', CustomLayout);
  useDrawing({ stage, root2D: stage.root, Node2D, Image, Label, Texture2D });
  Const.require = require;
  registerViews({ ...frameworkViews, ...views });
  mgrDirector.initScene();
  // What an earlier test has left open.
  for (const root of [...mgrDirector.get2DDialogLayer().children]) root.destroy();
  return {
    ...game,
    /** A finger on a button, with all that the button shows of it; `press` is its click alone. */
    touch({ __node }: ScaleButton): void {
      __node.event('press');
      game.wait(0.1);
      for (const event of ['release', 'click']) __node.event(event);
    },
    /** The dialog that stands on top, once it has unfolded. */
    shownDialog<View>(): View {
      game.wait(4);
      return mgrDirector.get2DDialogLayer().children.at(-1)?.children.at(-1) as View;
    },
  };
}
