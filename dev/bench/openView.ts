import { DialogBase } from '../../script/qzframework/view/dialogBase';
import { mgrDirector } from '../../script/qzframework/view/mgrDirector';
import { SceneBase, type ViewBase, type ViewContext } from '../../script/qzframework/view/viewBase';
import {
  type DialogName,
  newView,
  registerViews,
  require,
  type ViewName,
} from '../../script/qzframework/view/viewRegistry';
import { vLoadingScene } from '../../script/start/vLoadingScene';
import { views as toolViews } from '../../tools/views';

const until = (isTrue: () => boolean): Promise<void> =>
  new Promise((done) => {
    const check = () => (isTrue() ? done() : setTimeout(check, 50));
    check();
  });

/** Runs in the page of the benchmark: opens a view by its name and comes back when it can be seen. */
export async function openView(name: string, context: ViewContext): Promise<void> {
  // Once all is loaded the game would go on by itself, to its first scene.
  Object.assign(vLoadingScene.prototype, { startGame() {} });
  await until(() => window.twirlvale?.ready());
  registerViews(toolViews);
  const View = require.requireModule(name);
  if (!View) throw new Error(`There is no view "${name}" in game/views.ts or tools/views.ts.`);
  if (View.prototype instanceof SceneBase) {
    mgrDirector.openByName(name, context);
    await until(() => window.twirlvale.scene() === name);
  } else if (View.prototype instanceof DialogBase) {
    const dialog = mgrDirector.openDialog(name as DialogName, context)!;
    await until(() => dialog.bResLoaded && dialog.alpha === 1);
  } else {
    const view = newView(name as ViewName, context) as ViewBase;
    mgrDirector.getTipRoot().addChild(view);
    await until(() => view.bResLoaded);
  }
}
