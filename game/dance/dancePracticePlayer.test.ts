/*
 * Drives a dance practice with simulated fingers and a fake avatar, and checks swipes, reports and
 * cleaning up. `practise` builds the hall and the player, `swipe` sends pointers through the
 * stage, and the player answers with clips on the fake, which notes their ids in `played`. No clip
 * ends by itself: a test calls `end` when it wants the practice to go on.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { stage } from '../../engine/2d';
import { ANIMATION_ID, type Row } from '../../script/qzframework';
import { ViewBase } from '../../script/qzframework/view';
import type { RoleAvatar } from '../avatar/roleAvatar';
import { freshGame } from '../testing/freshGame';
import { standIn } from '../testing/standIn';
import { DANCE_OPERATION_TYPE } from './danceEnums';
import { DancePracticePlayer } from './dancePracticePlayer';

const { left_slid, right_slid, up_slid, down_slid, left_turn, right_turn } = DANCE_OPERATION_TYPE;
const MIDDLE = { x: 300, y: 500 };

let hall: ViewBase;
afterEach(() => hall.destroy());

/** A practice in an empty hall. `end` lets the clip that she plays come to its end. */
function practise(...gestures: DANCE_OPERATION_TYPE[]) {
  freshGame([]);
  hall = stage.root.addChild(new ViewBase({}));
  hall.size(576, 1024).pos(288, 512);
  // This mock adds no child, so the arrow's picture is all that `numChildren` can count.
  Object.assign(hall, { add3DEffectAtFront: vi.fn() });
  const played: string[] = [];
  let end: (() => void) | null = null;
  const avatar = {
    timeScale: 1,
    playFaceAnimation: vi.fn(),
    // Passes no `ended`, so an idle or error clip clears the callback of the clip before it, and
    // `end` then does nothing.
    playAnimation: (id: string) => avatar.perform(id, {}),
    perform(id: string, { ended }: { ended?: () => void }): void {
      played.push(id);
      end = ended ?? null;
    },
  };
  // The stars differ by step, 3 for the first and 4 for the second, so a report shows which row
  // paid it.
  const actions = gestures.map((operationType, index) =>
    standIn<Row<'dance_practice_db'>>({
      operationType,
      offset: [10, 20],
      animationId: `step${index}`,
      fadeFactor: 0.1,
      timeScale: 2,
      rewardStarCount: index + 3,
    }),
  );
  const reports: [number, number][] = [];
  const report = (progress: number, stars: number) => reports.push([progress, stars]);
  const player = new DancePracticePlayer(standIn<RoleAvatar>(avatar), hall, actions, report);
  return { player, avatar, played, reports, end: () => end?.() };
}

function swipe(right: number, down: number): void {
  stage.pointers.press(1, MIDDLE.x, MIDDLE.y);
  stage.pointers.move(1, MIDDLE.x + right, MIDDLE.y + down);
  stage.pointers.release(1, MIDDLE.x + right, MIDDLE.y + down);
}

// The distance must exceed 50: -50 to the left counts as 50 and fails, -51 counts as 51 and
// passes. Just the gesture's own axis is measured, so 200 down does not spoil 60 to the left.
test.each([
  ['just too short', left_slid, -50, 0, false],
  ['long enough', left_slid, -51, 0, true],
  ['mostly down', left_slid, -60, 200, true],
  ['straight down', left_slid, 0, 300, false],
  ['the wrong way', left_slid, 90, 0, false],
  ['right', right_slid, 51, 0, true],
  ['up', up_slid, 0, -51, true],
  ['down for up', up_slid, 0, 51, false],
  ['down', down_slid, 0, 51, true],
  ['a turn to the left', left_turn, -51, 0, true],
  ['a turn to the right', right_turn, 51, 0, true],
  ['a tap', right_turn, 0, 0, false],
])('a swipe: %s', (_name, gesture, right, down, isRight) => {
  const { played } = practise(gesture);
  swipe(right, down);
  expect(played).toEqual([isRight ? 'step0' : ANIMATION_ID.pratice_error]);
});

test('she dances step after step, may try again, and bows before the last stars', () => {
  const { player, avatar, played, reports, end } = practise(right_slid, up_slid);
  swipe(-90, 0);
  swipe(90, 0);
  expect(played).toEqual([ANIMATION_ID.pratice_error, 'step0']);
  expect(avatar.timeScale).toBe(2);
  // Her clip is still running and the touch handler is off, so this swipe brings neither a step
  // nor a stumble.
  swipe(90, 0);
  expect(played).toHaveLength(2);
  end();
  expect(reports).toEqual([[0.5, 3]]);
  // The next arrow was asked for inside `end`, and asking moves the index one past the row in use.
  expect(player.curIndex).toBe(2);
  swipe(0, -90);
  // The end of the last step starts the bow without a report; the end of the bow sends it.
  end();
  expect(reports).toHaveLength(1);
  expect(played.at(-1)).toBe(ANIMATION_ID.pratice_end);
  expect(avatar.timeScale).toBe(1);
  end();
  expect(reports).toEqual([
    [0.5, 3],
    [1, 4],
  ]);
});

test('left early, it leaves no arrow and hears no finger, nor the end of a clip', () => {
  const asked = practise(right_slid);
  asked.player.destroy();
  swipe(90, 0);
  expect(asked.played).toEqual([]);
  expect(hall.numChildren).toBe(0);
  // The next `practise` overwrites `hall`, and `afterEach` would then reach the second one alone.
  hall.destroy();

  const dancing = practise(right_slid, right_slid);
  swipe(90, 0);
  dancing.player.destroy();
  // The fake still holds the step's callback, which must neither report nor put up another arrow
  // now.
  dancing.end();
  expect(dancing.reports).toEqual([]);
  expect(hall.numChildren).toBe(0);
  expect(dancing.avatar.timeScale).toBe(1);
});
