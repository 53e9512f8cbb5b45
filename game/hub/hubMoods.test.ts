import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Node2D, stage } from '../../engine/2d';
import { BoxCollider, Node3D } from '../../engine/3d';
import { mgrCfg, toolsState } from '../../script/qzframework';
import { DialogBase, mgrDirector } from '../../script/qzframework/view';
import { DancePlayer } from '../dance/dancePlayer';
import { mgrDance } from '../dance/mgrDance';
import { mgrDanceEditor } from '../dance_actions/mgrDanceEditor';
import { mgrLearn } from '../quiz/mgrLearn';
import { mgrEating } from '../room/mgrEating';
import { mgrWork } from '../room/mgrWork';
import { freshGame } from '../testing/freshGame';
import { HUB_ROLE_STATE, HubMoods } from './hubMoods';

class Hub extends HubMoods {
  start = () => this.startMoods();
}

const FRAME = 1 / 60;
let game: ReturnType<typeof freshGame>;
let hub: Hub;
const played = vi.fn();

/** Plays on for some seconds and tells the moods that came, in order. */
function moodsOf(seconds: number): number[] {
  const moods: number[] = [];
  for (let passed = 0; passed < seconds; passed += FRAME) {
    game.wait(FRAME);
    hub.roleStManager.update();
    const mood = hub.roleStManager.getCurState();
    if (mood !== moods.at(-1)) moods.push(mood);
  }
  return moods;
}
const GAUGES = [mgrEating, mgrLearn, mgrWork, mgrDance];
const setGauge = (gauge: (typeof GAUGES)[number], amount: number) =>
  vi.spyOn(gauge, 'getProgress').mockReturnValue(amount);
const touch = (name: string) =>
  hub.onRaycastResult({
    succeeded: true,
    collider: Object.assign(new Node3D(), { name }).addComponent(BoxCollider),
    point: null,
  });
const { idle, hungry, learn, interacting, inCustomDance } = HUB_ROLE_STATE;

beforeEach(() => {
  game = freshGame([]);
  for (const gauge of GAUGES) setGauge(gauge, 1000);
  vi.spyOn(mgrDirector, 'warpSceneWidthEffect');
  hub = stage.root.addChild(new Hub());
  const bubble = () => hub.addChild(new Node2D());
  Object.assign(hub, {
    avatar: { playAnimation: played, playFaceAnimation: vi.fn(), removeAllLinkModel: vi.fn() },
    imagePaopao1: bubble(),
    imagePaopao2: bubble(),
    imagePaopao3: bubble(),
    buttonTipIcon: { __node: null },
  });
  played.mockClear();
  hub.start();
});
afterEach(() => {
  hub.destroy();
  mgrDanceEditor.bagData = {};
  DialogBase.ShowingDialog.length = 0;
});
afterAll(() => vi.restoreAllMocks());

test('an empty gauge shows every other five seconds; hunger before all others', () => {
  setGauge(mgrEating, 0.1);
  setGauge(mgrLearn, 0);
  setGauge(mgrDance, 0);
  expect(moodsOf(19)).toEqual([idle, hungry, idle, hungry]);
  hub.onTouchButtonTipIcon();
  expect(mgrDirector.warpSceneWidthEffect).toHaveBeenCalledWith('vMergeScene', { sceneName: 'eating' });
  setGauge(mgrEating, 0.2);
  expect(moodsOf(7)).toEqual([hungry, idle, learn]);
});

test('the bubble grows in three steps and goes in reverse', () => {
  setGauge(mgrEating, 0);
  moodsOf(5.1);
  const shown = () =>
    [hub.imagePaopao1, hub.imagePaopao2, hub.imagePaopao3].map(({ scaleX }) => scaleX > 0.5);
  const seen = [0.4, 0.5, 0.5, 2.5, 0.7, 0.25, 0.35].map((seconds) => {
    moodsOf(seconds);
    return shown().filter(Boolean).length;
  });
  expect(seen).toEqual([1, 2, 3, 3, 2, 1, 0]);
});

test('without needs and dances she stays as she is; a wish to dance ends at once', () => {
  expect(moodsOf(12)).toEqual([idle]);
  toolsState.chance = () => 0.9;
  hub.roleStManager.setNextState(HUB_ROLE_STATE.freestyle);
  expect(moodsOf(6)).toEqual([HUB_ROLE_STATE.freestyle, idle, HUB_ROLE_STATE.freestyle, idle]);
});

test('a poke is answered with another reaction each time, unless a dialog is open', () => {
  const pokes = game.hear('MSG_CLICK_ROLE');
  moodsOf(0.1);
  const rows = mgrCfg.get_from_click_feedback_db(1)!;
  const answers: string[] = [];
  for (const share of [0.999, 0, 0, 0.999, 0.999]) {
    toolsState.chance = () => share;
    touch('Click_head');
    answers.push(played.mock.lastCall![0]);
  }
  const numbers = answers.map((id) => rows.findIndex(({ animationId }) => animationId === id));
  expect(numbers).toEqual([0, 1, 0, 2, 1]);
  expect([pokes.length, pokes[0], moodsOf(0.1)]).toEqual([5, { pos: 1 }, [interacting]]);
  played.mock.lastCall![3]();
  expect(moodsOf(0.1)).toEqual([idle]);
  touch('dimian');
  DialogBase.ShowingDialog.push('vShopDialog');
  touch('Click_foot');
  expect(pokes).toHaveLength(5);
});

test('a saved dance is danced to its end; a new one or the end of the hub stops it', () => {
  const play = vi.spyOn(DancePlayer.prototype, 'play').mockImplementation(() => {});
  const destroy = vi.spyOn(DancePlayer.prototype, 'destroy').mockImplementation(() => {});
  const danceTemplate = { id: 1, name: '', danceAnis: [] };
  mgrDanceEditor.bagData = { 7: { photoKey: '', timesnap: 0, danceTemplate, musicId: 5 } };
  const follow = { onLateUpdate: () => {} };
  Object.assign(hub, { cameraBack: { getScript: () => follow } });
  hub.onMsgPlayCustomDance({ bagId: 8 });
  expect(moodsOf(0.1)).toEqual([idle]);
  hub.onMsgPlayCustomDance({ bagId: 7 });
  hub.onMsgPlayCustomDance({ bagId: 7 });
  expect([destroy.mock.calls.length, moodsOf(9)]).toEqual([1, [inCustomDance]]);
  play.mock.lastCall![0]!();
  expect([destroy.mock.calls.length, moodsOf(0.1)]).toEqual([2, [idle]]);
  hub.onMsgPlayCustomDance({ bagId: 7 });
  hub.destroy();
  expect(destroy.mock.contexts).toEqual(play.mock.contexts);
});
