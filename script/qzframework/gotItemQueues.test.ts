import { beforeEach, describe, expect, it, vi } from 'vitest';
import { stage } from '../../engine/2d';
import { frame } from '../../engine/core';
import { mgrCfg } from './cfg/mgrCfg';
import { Const } from './const';
import { useDrawing } from './drawing';
import { type GotItemContext, GotItemQueues } from './gotItemQueues';

const PART = 2001;
const SHARES = Const.ITEM_ID_SHARE_COUNT;
const GOLD = Const.ITEM_ID_GOLD;
const EXP = Const.ITEM_ID_INTERACTION_EXP;

let log: string[];
let dialogs: GotItemContext[];
let queues: GotItemQueues;
const seconds = (count: number) => {
  for (let i = 0; i < count * 60; i++) frame.step();
};

beforeEach(() => {
  useDrawing({ stage });
  mgrCfg.allDbs['part_db'] = { [PART]: { id: PART } };
  log = [];
  dialogs = [];
  queues = new GotItemQueues({
    openDialog: (name, context) => {
      log.push(`${name} ${context.itemId}`);
      dialogs.push(context);
    },
    showItemTip: (itemId, amount) => log.push(`tip ${itemId} ${amount}`),
    showGotItemEffect: (itemId, amount, { x, y }) => log.push(`effect ${itemId} ${amount} at ${x} ${y}`),
  });
});

it('presents one thing after another, and knows how many were ahead', () => {
  const closed = vi.fn(() => expect(log).toHaveLength(1));
  queues.add({
    itemId: GOLD,
    amount: 5,
    customerContext: { fOnClose: closed, bCanShareVideo: true, itemId: 9 },
  });
  queues.add({ itemId: SHARES, amount: 1 });
  queues.add({ itemId: PART, amount: 1 });
  queues.insert({ itemId: 500, amount: 0 });
  expect(log).toEqual(['vGotItemDialog 2']);
  expect(dialogs[0]).toMatchObject({ bCanShareVideo: true, itemId: GOLD, orderOfQueue: 0 });
  dialogs[0].fOnClose!();
  expect(closed).toHaveBeenCalledOnce();
  expect(queues.isAllDisplayed).toBe(false);
  dialogs[1].fOnClose!();
  expect(log).toEqual(['vGotItemDialog 2', 'vGotItemDialog 500', 'vGotPartDialog 2001']);
  expect(dialogs.map((dialog) => dialog.orderOfQueue)).toEqual([0, undefined, 2]);
  dialogs[2].fOnClose!();
  expect(queues.isAllDisplayed).toBe(true);
});

it('holds a queue while a loss or experience is shown', () => {
  queues.add({ itemId: Const.ITEM_ID_ENERGY, amount: -3 });
  queues.add({ itemId: EXP, amount: 10 });
  queues.add({ itemId: GOLD, amount: 1 });
  expect(log).toEqual(['tip 5 -3']);
  seconds(0.6);
  expect(log[1]).toBe(`effect 21 10 at ${stage.width / 2} ${(stage.height * 3) / 5}`);
  seconds(1.8);
  expect(log).toHaveLength(2);
  expect(queues.isAllDisplayed).toBe(false);
  seconds(0.3);
  expect(log[2]).toBe('vGotItemDialog 2');
});

describe('groups', () => {
  it('run beside the default queue, in queues that are used again', () => {
    queues.add({ itemId: GOLD, amount: 1 });
    queues.addGroup([
      { itemId: 101, amount: 1 },
      { itemId: 102, amount: 1 },
    ]);
    queues.addGroup([{ itemId: 103, amount: 1 }]);
    expect(dialogs.map(({ itemId }) => itemId)).toEqual([GOLD, 101, 103]);
    dialogs[2].fOnClose!();
    queues.addGroup([{ itemId: 104, amount: 1 }]);
    expect(queues.gotItemQueues).toHaveLength(3);
    dialogs[1].fOnClose!();
    expect(dialogs.map(({ itemId }) => itemId)).toEqual([GOLD, 101, 103, 104, 102]);
  });
});
