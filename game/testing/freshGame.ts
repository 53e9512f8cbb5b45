import { vi } from 'vitest';
import { loadDesignTables } from '../../dev/tables/loadDesignTables';
import { frame, MemoryStore, storage } from '../../engine/core';
import {
  cfgOwners,
  Manager,
  type Message,
  type MessageName,
  type Messages,
  MsgHandler,
  mgrCfg,
  mgrRecord,
  toolsState,
} from '../../script/qzframework';
import { mgrDirector, mgrGuide, mgrTip, neighbours } from '../../script/qzframework/view';
import { managers as allManagers } from '../managers';

/** What the game shows goes into a list in place of the screen. */
const SHOWN = [
  [mgrTip, 'showMsgTip'],
  [mgrTip, 'showItemTip'],
  [mgrTip, 'showLoadingTip'],
  [mgrTip, 'hideLoadingTip'],
  [mgrTip, 'addGotItemTip'],
  [mgrTip, 'addGotItemTipGroup'],
  [mgrTip, 'alertPrompt1'],
  [mgrTip, 'alertPrompt2'],
  [mgrDirector, 'openDialog'],
  [mgrDirector, 'warpSceneWidthEffect'],
] as const;

/**
 * The rules of the game without a page, for tests: real tables, a store in memory, chance that draws the middle,
 * a clock that moves with `wait` and `later`, the tutorial over. Loads the managers in the given order.
 */
export function freshGame(managers: (typeof Manager)[], record: object = {}) {
  vi.restoreAllMocks();
  for (const channel of ['log', 'warn', 'error'] as const) {
    vi.spyOn(console, channel).mockImplementation(() => {});
  }
  if (!mgrCfg.allDbs['item_template_db']) loadDesignTables();
  MsgHandler.globalEventDis = null;
  Manager._managerInstances.length = 0;
  storage.use(new MemoryStore());
  toolsState._debugTime = new Date(2026, 2, 7, 9, 0, 0).getTime() / 1000;
  toolsState.chance = () => 0.5;

  const shown: unknown[][] = [];
  for (const [owner, name] of SHOWN) {
    vi.spyOn(owner as unknown as Record<typeof name, (...args: unknown[]) => void>, name).mockImplementation(
      (...args: unknown[]) => {
        shown.push([name, ...args]);
      },
    );
  }
  vi.spyOn(mgrDirector, 'getCur2DSceneName').mockReturnValue('vHubScene');
  vi.spyOn(mgrGuide, 'isGuiding').mockReturnValue(false);
  vi.spyOn(mgrGuide, 'isAllGuideFinished').mockReturnValue(true);

  for (const places of [neighbours, cfgOwners]) Object.assign(places, allManagers);
  mgrRecord.record = structuredClone(record);
  mgrRecord.__init();
  for (const manager of managers) manager.__init();
  for (const manager of managers) manager.onLoad();

  const ear = new MsgHandler();
  ear.startProcMsg();
  return {
    /** What was shown since the last call, as [operation, arguments]. */
    takeShown: (name?: string) => {
      const taken = shown.splice(0);
      return name ? taken.filter(([operation]) => operation === name).map((call) => call.slice(1)) : taken;
    },
    hear<Name extends MessageName>(name: Name) {
      const heard: Messages[Name][] = [];
      ear.registerListeners({ [name]: (payload: Messages[Name]) => heard.push(payload) });
      return heard;
    },
    send: (...message: Message) => ear.sendMsg(...message),
    /** A video was seen to its end. */
    seeVideo: (adEventId: string) =>
      ear.sendMsg('MSG_AD_EVENT_SUCCESSD', { adEventId, userData: { adEventId, serialNumber: 1 } }),
    /** Plays on for some seconds. */
    wait(seconds: number) {
      for (let i = 0; i < seconds * 60; i++) {
        toolsState._debugTime! += 1 / 60;
        frame.step();
      }
    },
    /** Time passes in which the game doesn't run, and then one second in which it does. */
    later(seconds: number) {
      toolsState._debugTime! += seconds;
      for (let i = 0; i < 62; i++) frame.step();
    },
    /** What a restart would find. */
    saved: () => JSON.parse(JSON.stringify(mgrRecord.record)),
  };
}
