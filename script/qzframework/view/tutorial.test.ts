/*
 * Plays the tutorial from the real design table against mgrGuide, without its screens: dialogs are
 * mocked, targets are bare nodes and events are sent by hand. `play` starts the first steps in
 * turn, and `playStep` takes the current step through its events until the guide moves on.
 * Progress lives in the shared record, so the set-up empties it before each test and then acts as
 * if the page were opened anew.
 */
import { beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { loadDesignTables } from '../../../dev/tables/loadDesignTables';
import { Image, Node2D, stage, Texture2D } from '../../../engine/2d';
import type { Row } from '../cfg/accessors';
import { mgrCfg } from '../cfg/mgrCfg';
import { useDrawing } from '../drawing';
import { mgrRecord } from '../mgrRecord';
import { MsgHandler } from '../msgHandler';
import { breakLine } from './breakLine';
import type { DialogBase } from './dialogBase';
import { mgrDirector } from './mgrDirector';
import { mgrGuide } from './mgrGuide';
import { neighbours } from './neighbours';
import { ROW } from './vGuideTipNode';

/** The steps that screens start by themselves; all others follow from these. */
const FIRST_STEPS = [101, 201, 301, 401, 501, 1001, 1101, 1201, 1301, 1401, 1501, 1601, 1701, 1801];

let table: Record<string, Row<'guide_db'>>;

beforeAll(() => {
  loadDesignTables();
  table = mgrCfg.allDbs['guide_db'];
});
beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  useDrawing({ stage, Node2D, Image, Texture2D });
  Object.assign(neighbours, { mgrSdk: { statisGuideEvent() {} } });
  vi.spyOn(mgrDirector, 'getTipRoot').mockReturnValue(stage.root);
  vi.spyOn(mgrDirector, 'openDialog').mockReturnValue({ closeDialog() {} } as unknown as DialogBase);
  mgrGuide._msgHander = new MsgHandler();
  mgrRecord.record = {};
  mgrGuide.endGuide();
  // Emptied on both sides of `endGuide`, so that nothing it may write reaches the new test.
  mgrRecord.record = {};
  restart();
});

/** What is left when the page is closed and opened again. */
function restart(): void {
  // Copied before the guide is ended, because a page that is closed saves nothing more; what
  // ending changes must not count as progress.
  const saved = structuredClone(mgrRecord.getData('mgrGuide'));
  mgrGuide.endGuide();
  mgrRecord.record = saved ? { mgrGuide: saved } : {};
  mgrGuide.loadRecord();
  // Nodes of the closed page are gone, and a step must wait for new ones.
  mgrGuide.bindedGuideNode.clear();
}

const newNode = () => stage.root.addChild(new Node2D()).size(80, 80);
const tell = (id: string) => mgrGuide.onGuideMsgEvent({ id });

/** Does what one step asks, after a tap at a wrong place. */
function playStep(): number {
  const id = mgrGuide.curExecutingGuideId!;
  const { bindNodeName, dragNodeName, preEventId, finishEventId, tipContent } = table[id];
  // The drag's other end comes first, so it is known when the bound node arrives.
  for (const name of [dragNodeName, bindNodeName]) if (name) mgrGuide.registerGuideNode(name, newNode());
  preEventId.forEach(tell);
  expect(mgrGuide.bStartGuide, `step ${id} shows`).toBe(true);
  expect(Boolean(tipContent), `step ${id} says what it points at`).toBe(Boolean(bindNodeName));
  // A tap on the mask is an event like others, but must not end the step.
  tell('clickGuideMask');
  expect(mgrGuide.curExecutingGuideId, `step ${id} waits for the right tap`).toBe(id);
  finishEventId.forEach(tell);
  expect(mgrGuide.curExecutingGuideId, `step ${id} ends`).not.toBe(id);
  return id;
}

/** Every screen starts its first step, and the player follows; stops after `most` steps. */
function play(most = Number.POSITIVE_INFINITY): number[] {
  const played: number[] = [];
  for (const first of FIRST_STEPS) {
    if (played.length >= most) break;
    mgrGuide.startGuide(first);
    // The limit is checked here too, since one first step can lead to several more.
    while (mgrGuide.isGuiding() && played.length < most) played.push(playStep());
  }
  return played;
}

it('can be played from the first step to the last', () => {
  // Number keys come in rising order, so the sorted list matches only if each step was played
  // exactly once.
  expect(play().sort((a, b) => a - b)).toEqual(Object.keys(table).map(Number));
  expect(mgrGuide.isAllGuideFinished()).toBe(true);
  expect(play()).toEqual([]);
});

it('says everything in one or two whole rows of its bubble', () => {
  // Text that can't be broken well leaves a row over the limit; a step without text counts as
  // empty and passes.
  const isTooLong = (text: string) =>
    breakLine(text, ROW)
      .split('\n')
      .some((row) => row.length > ROW);
  expect(
    Object.values(table)
      .map(({ tipContent }) => tipContent ?? '')
      .filter(isTooLong),
  ).toEqual([]);
});

it('can be left at any step: the next start holds nobody up', () => {
  const steps = Object.keys(table).length;
  for (let left = 1; left < steps; left++) {
    mgrRecord.record = {};
    restart();
    play(left);
    restart();
    // Opening the page must not resume a step by itself; it takes a screen to start one.
    expect(mgrGuide.isGuiding()).toBe(false);
    // Plays what is left. A step that was cut off halfway through its lesson must not keep the
    // rest from being finished.
    play();
    expect(mgrGuide.isGuiding(), `left after ${left} steps`).toBe(false);
    expect(mgrGuide.isAllGuideFinished(), `left after ${left} steps`).toBe(true);
  }
});
