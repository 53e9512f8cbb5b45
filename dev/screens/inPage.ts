import { stage } from '../../engine/2d';
import { frame } from '../../engine/core';
import { renderHost } from '../../engine/renderHost';
import { mgrBannerInt } from '../../game/platform/mgrBannerInt';
import { mgrCop } from '../../game/platform/mgrCop';
import midGame from '../../game/testing/midGame.json';
import { views as gameViews } from '../../game/views';
import { mgrCfg, mgrRecord, Tools, toolsState } from '../../script/qzframework';
import {
  type DialogName,
  frameworkViews,
  mgrDirector,
  registerViews,
  SceneBase,
} from '../../script/qzframework/view';
import { vLoadingScene } from '../../script/start/vLoadingScene';
import { views as toolViews } from '../../tools/views';
import { seeded } from '../chance';
import { leaveOutPixels } from '../leaveOutPixels';
import { coveredButtons, smallButtons } from './buttons';
import { SCREENS } from './list';
import {
  closeDialogs,
  descendants,
  dialog,
  lastMoments,
  openDialogs,
  seen,
  settle,
  until,
  wait,
} from './steps';

/** Switches of the strip, the icons and the drawer of other games, and the chances of adverts that lie on a screen. */
const OTHER_GAMES =
  /^(b_jump_other_game|b_(reward_)?more_game|jump_icon_|(?!cd_|count_)\w+_(dialog|dilaog)$)/;
const ADVERTS = /^(banner_v|em_|random_gold)/;

let delivered: Record<string, unknown>;

/** Stops the game at the end of its loading. From now on it moves only when told, and is drawn only by `draw`. */
export async function takeOver(): Promise<string[]> {
  Object.assign(vLoadingScene.prototype, { startGame() {} });
  window.requestAnimationFrame = () => 0;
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

const record = structuredClone(midGame);

/** She owns and wears this suit on all screens that follow. */
export function wear(suitId: number): void {
  const { partIds } = mgrCfg.get_from_suit_db(suitId)!;
  record.mgr_part.mainPartIds = [...partIds];
  for (const id of partIds) Object.assign(record.player.items, { [id]: 1 });
}

/** Goes to a screen of the list, or opens a view that is not in it with the given context. */
export async function show(name: string, bPublisher = false, context?: object): Promise<void> {
  closeDialogs();
  toolsState.chance = seeded(1);
  mgrRecord.record = structuredClone(record);
  toolsState._debugTime = midGame.offline_reward.goOfflineTime;
  Tools.sendMsg('MSG_RECORD_RESET');
  setSwitches(bPublisher);
  // The clock has gone back.
  mgrBannerInt.lastOpenBannerTime = 0;
  const other = async () => {
    SceneBase.showingSceneName = null;
    await dialog(name as DialogName, context)();
  };
  const steps = (!context && SCREENS[name]) || [other];
  for (const step of steps) await step();
  if (!lastMoments.has(steps.at(-1)!)) await settle();
}

export { coveredButtons, leaveOutPixels, smallButtons };

const CLOSING_SECONDS = 5;
const WAYS_OUT = ['CC_buttonClose', 'CC_buttonBack'];

/** Leaves a screen's dialog, by its cross where it has one. Answers whether it has gone. Scenes go when the next comes. */
export async function closes(name: string): Promise<boolean> {
  const shown = openDialogs().findLast((each) => each.name === name.split('.')[0]);
  if (!shown) return true;
  const wayOut = descendants(shown).find((node) => WAYS_OUT.includes(node.name) && node.scaleX > 0);
  if (wayOut) wayOut.event('click');
  else shown.closeDialog();
  await settle();
  // She is asked before she gives up an order or an exam.
  const question = openDialogs().findLast((each) => each instanceof frameworkViews.vPromptDialog);
  if (!shown.destroyed && question) question.button1.__node.event('click');
  for (let waited = 0; !shown.destroyed && waited < CLOSING_SECONDS; waited += 0.5) await wait(0.5)();
  // Some leave with their scene, when the next one has come.
  await until(() => !mgrDirector.isChangingScene(), 'the next scene');
  return shown.destroyed;
}

/** Which of a publisher's things show. */
export function adverts(): string[] {
  const shown = descendants(stage.root);
  const { vNativeBanner, vJumpOtherGameBanner } = gameViews;
  return Object.entries({
    banner: shown.some((node) => node instanceof vNativeBanner),
    strip: shown.some((node) => node instanceof vJumpOtherGameBanner),
    slot: shown.some((node) => node.name === 'CC_spriteNativeEmbed' && node.scaleX > 0),
  }).flatMap(([name, bShows]) => (bShows ? [name] : []));
}

/** Registered views that have not been on the stage since the page began. */
export function unseenViews(): string[] {
  const { SceneBase: _scenes, DialogBase: _dialogs, ...common } = frameworkViews;
  const all = Object.entries({ ...common, ...gameViews, ...toolViews });
  return all.filter(([, view]) => !seen.has(view)).map(([name]) => name);
}

/** Draws what stands, when all that it shows has come. */
export async function draw(seconds = 0): Promise<void> {
  await wait(seconds)();
  renderHost.draw(stage.root.pixi);
}
