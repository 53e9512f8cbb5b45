import { beforeEach, expect, test, vi } from 'vitest';
import { mgrCfg, toolsState } from '../../script/qzframework';
import type { RoleAvatar } from '../avatar/roleAvatar';
import { mgrDance } from '../dance/mgrDance';
import { mgrLearn } from '../quiz/mgrLearn';
import { mgrEating } from '../room/mgrEating';
import { mgrWork } from '../room/mgrWork';
import { freshGame } from '../testing/freshGame';
import { HUB_ROLE_STATE, HubMoods } from './hubMoods';

const FRAME = 1 / 60;
let game: ReturnType<typeof freshGame>;
let moods: HubMoods;
const needs: unknown[] = [];
const played = vi.fn();
const avatar = { playAnimation: played, playFaceAnimation: vi.fn() };

/** Plays on for some seconds and tells the moods that came, in order. */
function moodsOf(seconds: number): number[] {
  const seen: number[] = [];
  for (let passed = 0; passed < seconds; passed += FRAME) {
    game.wait(FRAME);
    moods.update();
    const mood = moods.getCurState();
    if (mood !== seen.at(-1)) seen.push(mood);
  }
  return seen;
}
const GAUGES = [mgrEating, mgrLearn, mgrWork, mgrDance];
const setGauge = (gauge: (typeof GAUGES)[number], amount: number) =>
  vi.spyOn(gauge, 'getProgress').mockReturnValue(amount);
const { idle, hungry, learn, interacting } = HUB_ROLE_STATE;

beforeEach(() => {
  game = freshGame([]);
  for (const gauge of GAUGES) setGauge(gauge, 1000);
  played.mockClear();
  needs.length = 0;
  // `showNeed` brings no argument, so the need is read from the moods at the moment of the call.
  moods = new HubMoods(avatar as unknown as RoleAvatar, () => needs.push(moods.need));
  moods.setNextState(idle);
});

test('an empty gauge shows every other five seconds; hunger before all others', () => {
  setGauge(mgrEating, 0.1);
  setGauge(mgrLearn, 0);
  setGauge(mgrDance, 0);
  // Idle from 0 to 5, hungry to 10, idle to 15, then hungry again. A gauge of exactly 0.1 already
  // counts as empty.
  expect(moodsOf(19)).toEqual([idle, hungry, idle, hungry]);
  setGauge(mgrEating, 0.2);
  // The second hunger lasts until 20, idle until 25, and then learning comes, as 0.2 is no longer
  // empty. Learning goes before dancing because it is asked first.
  expect(moodsOf(7)).toEqual([hungry, idle, learn]);
  expect(needs).toEqual(['eating', 'eating', 'learn']);
});

test('without needs and dances she stays as she is; a wish to dance ends at once', () => {
  expect(moodsOf(12)).toEqual([idle]);
  // 0.9 lies above the limit of 0.8, so idle chooses freestyle, which asks for idle again as it
  // begins.
  toolsState.chance = () => 0.9;
  moods.setNextState(HUB_ROLE_STATE.freestyle);
  expect(moodsOf(6)).toEqual([HUB_ROLE_STATE.freestyle, idle, HUB_ROLE_STATE.freestyle, idle]);
});

test('a poke is answered with another reaction each time', () => {
  const pokes = game.hear('MSG_CLICK_ROLE');
  moodsOf(0.1);
  const rows = mgrCfg.get_from_click_feedback_db(1)!;
  const answers: string[] = [];
  // The first poke takes row 0 whatever the chance. After that the last row is left out: from 0
  // the choice is 1 or 2 and a share of 0 gives 1, while from 2 it is 0 or 1 and 0.999 gives 1.
  for (const share of [0.999, 0, 0, 0.999, 0.999]) {
    toolsState.chance = () => share;
    moods.answerPoke(1);
    answers.push(played.mock.lastCall![0]);
  }
  const numbers = answers.map((id) => rows.findIndex(({ animationId }) => animationId === id));
  expect(numbers).toEqual([0, 1, 0, 2, 1]);
  expect(pokes).toHaveLength(5);
  expect(pokes[0]).toEqual({ pos: 1 });
  expect(moodsOf(0.1)).toEqual([interacting]);
  // The fourth argument is the callback for the end of the animation. Calling it by hand ends the
  // reaction and lets her return to idle.
  played.mock.lastCall![3]();
  expect(moodsOf(0.1)).toEqual([idle]);
});
