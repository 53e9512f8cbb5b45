import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Image, Node2D, stage, Texture2D } from '../../../engine/2d';
import { mgrCfg } from '../cfg/mgrCfg';
import { useDrawing } from '../drawing';
import { mgrRecord } from '../mgrRecord';
import { MsgHandler } from '../msgHandler';
import type { DialogBase } from './dialogBase';
import { mgrDirector } from './mgrDirector';
import { mgrGuide } from './mgrGuide';

declare module '../msgHandler' {
  interface Messages {
    MSG_SHOW_OTHER: undefined;
  }
}

const step = (id: number, more: object) => ({
  id,
  finishEventId: [`done${id}`],
  preEventId: [],
  bSave: true,
  ...more,
});
const rows = {
  101: step(101, { bindNodeName: 'vHub.button', tipContent: 'here', nextId: 102 }),
  102: step(102, {
    bindNodeName: 'vHub.other',
    finishEventId: ['a', 'b'],
    willTriggerAdEvent: 'MSG_SHOW_OTHER',
  }),
  103: step(103, { preEventId: ['ready'], tipContent: 'now', bSave: false }),
  501: step(501, {}),
};
const closeDialog = vi.fn();
const opened: { target: Node2D }[] = [];
const newNode = () => stage.root.addChild(new Node2D()).size(10, 10);
const tell = (...ids: string[]) => {
  for (const id of ids) mgrGuide.onGuideMsgEvent({ id });
};

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  useDrawing({ stage, Node2D, Image, Texture2D });
  mgrCfg.allDbs.guide_db = rows;
  vi.spyOn(mgrDirector, 'getTipRoot').mockReturnValue(stage.root);
  vi.spyOn(mgrDirector, 'openDialog').mockImplementation((_name, context) => {
    opened.push(context as { target: Node2D });
    return { closeDialog } as unknown as DialogBase;
  });
  mgrRecord.record = {};
  mgrGuide.endGuide();
  mgrGuide.finishedGuideIds = [];
  mgrGuide.bindedGuideNode.clear();
  mgrGuide._msgHander = new MsgHandler();
  opened.length = 0;
  closeDialog.mockClear();
});
afterEach(() => vi.restoreAllMocks());

it('shows a step when its node is there, and goes on when the player has done it', () => {
  mgrGuide.startGuide(101);
  expect(mgrGuide.isGuiding()).toBe(true);
  expect(mgrGuide.bStartGuide).toBe(false);
  mgrGuide.startGuide(501);
  const node = newNode();
  mgrGuide.registerGuideNode('vHub.button', node);
  expect(opened[0]).toMatchObject({ target: node, content: 'here' });
  tell('something', 'done101');
  expect(closeDialog).toHaveBeenCalledOnce();
  expect(mgrRecord.getData('mgrGuide')).toEqual({ finishedGuideIds: [101] });
  expect(mgrGuide.curExecutingGuideId).toBe(102);
  expect(mgrGuide.bStartGuide).toBe(false);
  mgrGuide.startGuide(101);
  expect(mgrGuide.curExecutingGuideId).toBe(102);
});

it('ends with all its events in any order; what came before it showed does not count', () => {
  const heard = vi.fn();
  const handle = new MsgHandler();
  handle.registerListeners({ MSG_SHOW_OTHER: heard });
  handle.startProcMsg();
  tell('a');
  mgrGuide.registerGuideNode('vHub.other', newNode());
  mgrGuide.startGuide(102);
  tell('b');
  expect(mgrGuide.isGuiding()).toBe(true);
  tell('a');
  expect(mgrGuide.isGuiding()).toBe(false);
  expect(heard).toHaveBeenCalledOnce();
});

it('shows a step that waits for an event only, and runs one that is not stored again', () => {
  for (let time = 1; time <= 2; time++) {
    mgrGuide.startGuide(103);
    expect(opened).toHaveLength(time - 1);
    tell('ready');
    expect(opened).toHaveLength(time);
    expect(opened[0].target.width).toBe(0);
    tell('done103');
  }
  expect(mgrGuide.isFinished(103)).toBe(false);
});

it('waits while the node that it had is destroyed', () => {
  const gone = newNode();
  mgrGuide.registerGuideNode('vHub.button', gone);
  gone.destroy();
  mgrGuide.startGuide(101);
  expect(mgrGuide.bStartGuide).toBe(false);
  mgrGuide.registerGuideNode('vHub.button', newNode());
  expect(mgrGuide.bStartGuide).toBe(true);
});

it('goes on with the next node of that name when its own is gone', () => {
  const node = newNode();
  mgrGuide.registerGuideNode('vHub.button', node);
  mgrGuide.startGuide(101);
  node.destroy();
  const again = newNode();
  mgrGuide.registerGuideNode('vHub.button', again);
  expect(closeDialog).toHaveBeenCalledOnce();
  expect(opened.at(-1)?.target).toBe(again);
  expect(opened).toHaveLength(2);
  tell('done101');
  expect(mgrGuide.isFinished(101)).toBe(true);
});

it('can be ended for good, and refuses what no table names', () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  mgrGuide.startGuide(999);
  expect(mgrGuide.isGuiding()).toBe(false);
  mgrGuide.startGuide(101);
  mgrGuide.endGuide();
  expect(mgrGuide.isGuiding()).toBe(false);
  expect(mgrGuide.isAllGuideFinished()).toBe(true);
  expect(mgrGuide.finishedGuideIds).toEqual([101, 102, 501]);
});
