/*
 * Holds the imports of the project against the rules of the floors, then makes sure that the rules
 * do refuse what they should.
 */
import { expect, test } from 'vitest';
import { checkFloors, objection } from './floors';

test('every import of the project goes down the house', () => {
  expect(checkFloors()).toEqual([]);
});

// objection only joins and compares paths, so the files named here need not exist.
test.each([
  ['engine/core/loader.ts', '../../script/qzframework'],
  ['script/start/start.ts', '../../game/economy/mgrPlayer'],
  ['game/dance/mgrDance.ts', '../room/mgrEating'],
  ['game/room/view/vMergeScene.ts', '../../hub/view/vHubScene'],
  ['game/needs/examManager.ts', '../dance/mgrDance'],
  ['game/main.ts', '../tools/views'],
  ['game/room/mgrWork.ts', './view/vMergeScene'],
  ['game/room/mgrWork.ts', '../../script/qzframework/timer'],
  ['game/avatar/roleAvatar.ts', 'three'],
  ['sdk/index.ts', '../engine/core'],
])('%s may not import %s', (file, imported) => {
  // Any reason will do; its wording is not tested.
  expect(objection(file, imported)).not.toBeNull();
});
