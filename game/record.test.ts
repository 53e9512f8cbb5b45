/*
 * Tests how the managers cope with saved records, sound and damaged, starting from the one in
 * midGame.json. Each test puts a record through reload, where the managers load it and save it
 * again, and then compares what came back. Damage is done to a copy, one field at a time, with
 * pathsIn finding the fields and withField replacing one of them.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { getType, mgrCfg, mgrLoader, mgrRecord, toolsState } from '../script/qzframework';
import { mgrDebug, mgrDirector, mgrTip } from '../script/qzframework/view';
import { managers } from './managers';
import { mgrNative } from './platform/mgrNative';
import { freshGame } from './testing/freshGame';
import midGame from './testing/midGame.json';

type Tree = { [key: string]: unknown };

const NEED_A_PAGE: unknown[] = [mgrNative, mgrRecord, mgrCfg, mgrDirector, mgrTip, mgrDebug, mgrLoader];
const keepers = Object.values(managers).filter((manager) => !NEED_A_PAGE.includes(manager));
/**
 * Must not occur in the record by chance, not even inside a longer number, because the test below
 * searches the saved text for these digits.
 */
const REMOVED_ID = 987654;
const FANS = 7;

beforeAll(() => {
  freshGame(keepers);
  // The clock stands at the moment when the player of the record left, so loading finds no time
  // gone by since then.
  toolsState._debugTime = midGame.offline_reward.goOfflineTime;
});

/** What the managers make of a record: they read it, and write back what they have understood. */
function reload(record: Tree): Tree {
  // A copy, so that managers which change the record in place cannot spoil midGame for later
  // tests.
  mgrRecord.record = structuredClone(record);
  for (const manager of keepers) manager.loadRecord();
  // A second loop on purpose: every manager has loaded before the first one writes back.
  for (const manager of keepers) manager.saveRecord();
  // Going through JSON drops undefined members, as a record stored as text would.
  return JSON.parse(JSON.stringify(mgrRecord.record));
}

const isTree = (value: unknown): value is Tree => typeof value === 'object' && value !== null;
const at = (tree: unknown, path: string[]) =>
  path.reduce((node, key) => (isTree(node) ? node[key] : undefined), tree);

/** The way to every field; of a list or a map of like entries only to the first. */
function pathsIn(value: unknown): string[][] {
  if (!isTree(value)) return [];
  // Keeps the first key and those that do not end in a digit: a list of five gives only '0', a map
  // with the keys 1, 2 and 3 only '1'.
  const keys = Object.keys(value).filter((key, index) => index === 0 || !/\d$/.test(key));
  // Containers count as fields too: { a: { b: 1 } } gives the paths a and a.b.
  return keys.flatMap((key) => [[key], ...pathsIn(value[key]).map((path) => [key, ...path])]);
}

function withField(path: string[], value: unknown): Tree {
  const record = structuredClone(midGame);
  // The parent of the field must exist in the record; otherwise the assignment throws.
  (at(record, path.slice(0, -1)) as Tree)[path.at(-1)!] = value;
  return record;
}

test('a record of the eighth day loads with nothing lost', () => {
  // Its fans were complete: where the maximum grows, more would begin to come.
  Object.assign(mgrCfg.get_from_item_recover_db(FANS)!, { maxAmount: midGame.player.items[FANS] });
  // Goals that its deeds have reached meanwhile move on, and a bubble stage follows its table.
  const { achievement, mgrBubbleGame, ...kept } = midGame;
  const { curstageState, ...bubbles } = mgrBubbleGame;
  expect(reload(midGame)).toMatchObject({ ...kept, mgrBubbleGame: { curStageId: bubbles.curStageId } });
});

test.each(Object.keys(midGame).slice(1))('a field of the wrong type in %s costs nothing else', (member) => {
  // The undamaged record after the same round trip, as the measure for the damaged ones.
  const sound = reload(midGame);
  for (const path of pathsIn({ [member]: at(midGame, [member]) })) {
    const type = getType(at(midGame, path));
    for (const wrong of ['text', 7, null, {}, [null], true].filter((value) => getType(value) !== type)) {
      // Steps of a dance may hold their numbers as texts.
      if (wrong === 7 && path.includes('danceAnis')) continue;
      const loaded = reload(withField(path, wrong));
      const damage = `${path.join('.')} = ${JSON.stringify(wrong)}`;
      // The damaged field must come back with its right type or be gone.
      expect([type, 'undefined'], damage).toContain(getType(at(loaded, path)));
      if (member !== 'player')
        expect(loaded['player'], damage).toMatchObject({ items: { 2: midGame.player.items[2] } });
      // A damaged stage only has to be there still; damage anywhere else must leave it exactly as
      // it was.
      expect(loaded['stage'], damage).toEqual(member === 'stage' ? expect.anything() : sound['stage']);
    }
  }
  // Warnings as such are allowed, but none may carry an Error. This needs console.warn to be a
  // mock already, since its calls are read here.
  expect(
    vi
      .mocked(console.warn)
      .mock.calls.flat()
      .filter((each) => each instanceof Error),
  ).toEqual([]);
});

test.each([
  'mgr_part.mainPartIds.0',
  'mgrWork.curMonsterId',
  'mgrWork.specialMonsterId',
  'mgrWork.curOrder.orderId',
  'mgrWork.curOrder.customers.0.partIds.0.partId',
  'mgrLearn.relevel',
  'mgrDance.relevel',
  'mgrMerge.states.1.1',
  'mgrMerge.maxLevel.1',
  'mgrMerge.curSelectedType',
  'mgrBubbleGame.curStageId',
  'mgrBubbleGame.curstageState.0.curBlood',
  'mgrBubbleGame.curstageState.0.maxBlood',
  'mgrEating.favoriteFoodId',
  'mgrTask.curTurnCount',
  'mgrShop.todayDiscounShopIds.0',
  'sign.signedDay',
  'offline_pvp.pvpDatas.0.data.0',
])('an id in %s that the tables no longer have is dropped', (field) => {
  expect(JSON.stringify(reload(withField(field.split('.'), REMOVED_ID)))).not.toContain(String(REMOVED_ID));
});

test('a step of a saved dance that has no speed, and would never end, is left out', () => {
  const steps = 'mgrDanceEditor.bagData.1.danceTemplate.danceAnis'.split('.');
  // The empty list shows that the step itself went, while the dance around it stayed.
  expect(at(reload(withField([...steps, '0', 'speed'], 0)), steps)).toEqual([]);
});
