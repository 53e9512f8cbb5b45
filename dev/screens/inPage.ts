import { stage } from '../../engine/2d';
import { frame } from '../../engine/core';
import { renderHost } from '../../engine/renderHost';
import { mgrCop } from '../../game/platform/mgrCop';
import midGame from '../../game/testing/midGame.json';
import { mgrRecord, Tools, toolsState } from '../../script/qzframework';
import { type DialogName, registerViews, SceneBase } from '../../script/qzframework/view';
import { vLoadingScene } from '../../script/start/vLoadingScene';
import { views as toolViews } from '../../tools/views';
import { coveredButtons, smallButtons } from './buttons';
import { SCREENS } from './list';
import { closeDialogs, dialog, settle, until, wait } from './steps';

/** Switches of the strip, the icons and the drawer of other games, and the chances of banners and embedded adverts. */
const OTHER_GAMES = /^(b_jump_other_game|jump_icon_|(?!cd_|count_)\w+_(dialog|dilaog)$)/;
const ADVERTS = /^(banner_v|em_)/;

let delivered: Record<string, unknown>;

/** Stops the game at the end of its loading. From now on it moves only when told, and is drawn only by `draw`. */
export async function takeOver(): Promise<string[]> {
  Object.assign(vLoadingScene.prototype, { startGame() {} });
  frame.advance = () => 0;
  await until(() => window.twirlvale?.ready() && mgrCop.get('b_share') !== '', 'the game');
  frame.on('update', () => {
    if (toolsState._debugTime) toolsState._debugTime += 1 / 60;
  });
  registerViews(toolViews);
  delivered = mgrCop.getCops();
  return Object.keys(SCREENS);
}

function setSwitches(bPublisher: boolean): void {
  mgrCop.onReceiveSdkCop(JSON.stringify(delivered));
  if (!bPublisher) return;
  const get = (switches: Record<string, unknown>, name: string) => {
    if (ADVERTS.test(name)) return '100';
    if (name === 'banner_open_gap') return '0';
    return OTHER_GAMES.test(name) ? '1' : switches[name];
  };
  mgrCop.remoteCop = new Proxy(mgrCop.remoteCop, { get });
}

/** Goes to a screen of the list, or opens a view that is not in it with the given context. */
export async function show(name: string, bPublisher = false, context?: object): Promise<void> {
  closeDialogs();
  mgrRecord.record = structuredClone(midGame);
  toolsState._debugTime = midGame.offline_reward.goOfflineTime;
  Tools.sendMsg('MSG_RECORD_RESET');
  setSwitches(bPublisher);
  const other = async () => {
    SceneBase.showingSceneName = null;
    await dialog(name as DialogName, context)();
  };
  for (const step of (!context && SCREENS[name]) || [other]) await step();
  await settle();
}

export { coveredButtons, smallButtons };

/** Draws what stands, when all that it shows has come. */
export async function draw(seconds = 0): Promise<void> {
  await wait(seconds)();
  renderHost.draw(stage.root.pixi);
}
