/*
 * Plays the falling notes of the rhythm game on two roads and checks how touches are judged.
 * `beforeEach` gives the manager a fixed game row, bare nodes for models and one hand node for
 * each road. A test places a note with `noteAt`, sends touches with `finger`, lets time pass with
 * `game.wait` and reads the outcome from the scene. Notes fall 5 units a second, so waiting times
 * translate directly into heights.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Node2D, stage } from '../../engine/2d';
import { Node3D } from '../../engine/3d';
import { mgrCfg, mgrLoader } from '../../script/qzframework';
import { mgrGuide } from '../../script/qzframework/view';
import { freshGame } from '../testing/freshGame';
import { MUSIC_NOTE_TYPE } from './danceEnums';
import { MusicManager } from './musicManager';

const { CLICK, SLIDER, PRESS, DOUBLE_CLICK } = MUSIC_NOTE_TYPE;
const SPEED = 5;
const MARK_Y = 800;

/** Tells what the game asks it to show. */
class Scene extends Node2D {
  /**
   * The manager writes score and combo here; a test may also preset them.
   */
  score = 0;
  comboCount = 0;
  told: string[] = [];
  refreshScore(): void {}
  playComboEffect(): void {}
  /**
   * Each entry joins the judgement with its road, 1 for left and 2 for right.
   */
  playLeftMiss = () => this.told.push('miss1');
  playRightMiss = () => this.told.push('miss2');
  playLeftGood = () => this.told.push('good1');
  playRightGood = () => this.told.push('good2');
  playLeftPerfect = () => this.told.push('perfect1');
  playRightPerfect = () => this.told.push('perfect2');
}

let game: ReturnType<typeof freshGame>;
let scene: Scene;
let manager: MusicManager;
let hands: Node2D[];

beforeEach(() => {
  game = freshGame([]);
  vi.spyOn(mgrLoader.Pool, 'getModel').mockImplementation(() => new Node3D());
  // The second weight is what a perfect pays and the third what a good one pays: 100 and 50.
  const weights = [1, 100, 50];
  const row = { id: 1, danceId: 5, duration: 0.5, speed: SPEED / 10 };
  vi.spyOn(mgrCfg, 'get_from_dance_upgame_game_db').mockReturnValue({
    ...row,
    pointWeight: weights,
    pressWeight: weights,
    slidWeight: weights,
    doublePointWeight: weights,
  });
  scene = stage.root.addChild(new Scene());
  manager = scene.addScript(MusicManager);
  const layer = new Node3D();
  // Turns stage pixels into scene units, a hundred to one with y upwards, so the mark at 800 lies
  // at -8. `noteAt` relies on the same scale.
  manager.setAddChild2SceneFun((node, { x, y }) => {
    layer.addChild(node).transform.setLocalPosition(x / 100, -y / 100, 0);
  });
  hands = [1, 2].map((road) => {
    manager.setRoadBornPoint(road, scene.addChild(new Node2D()).pos(road * 100, 0));
    const hand = scene.addChild(new Node2D()).pos(road * 100, MARK_Y);
    manager.setRoadOperation(road, hand);
    return hand;
  });
  manager.upgradeGameId = 1;
});

afterEach(() => scene.destroy());

/**
 * Fingers are told apart by `id`; a test with several at once has to pass different ones.
 */
const finger = (road: number, event: string, stageX = 100, id = 1) =>
  hands[road - 1].event(event, { id, stageX, stageY: 0 });

/** A note of a kind that stands so far above its mark, alone on the roads. */
function noteAt(type: MUSIC_NOTE_TYPE, height: number, road = 1) {
  // Keeps the manager from sending notes of its own, which would mix with the placed one.
  manager.bStop = true;
  manager.generatorMusicByType(type, type === DOUBLE_CLICK ? [1, 2] : [road]);
  const note = manager.allMusicNotes[road].at(-1)!;
  note.transform.localPositionY = height - MARK_Y / 100;
  return note;
}

// Height counts on both sides of the mark: 0.25 above is still perfect, 0.39 above or below is
// just good.
test.each([
  [0.25, 'perfect1', 100],
  [-0.1, 'perfect1', 100],
  [0.39, 'good1', 50],
  [-0.39, 'good1', 50],
])('a tap on a note %s above its mark: %s', (height, told, score) => {
  noteAt(CLICK, height);
  finger(1, 'press');
  game.wait(0.1);
  expect(scene).toMatchObject({ told: [told], score, comboCount: 1 });
});

test('a tap too early does nothing, and a note that nobody taps is missed below its mark', () => {
  noteAt(CLICK, 0.75);
  scene.comboCount = 9;
  finger(1, 'press');
  // The note has come down by 0.5 to about 0.25, where a fresh tap would be perfect, but a finger
  // resting since the early tap does not count.
  game.wait(0.1);
  expect(scene.told).toEqual([]);
  game.wait(0.3);
  expect(scene.told).toEqual(['miss1']);
  expect(scene.comboCount).toBe(0);
  expect(manager.allMusicNotes[1]).toEqual([]);
});

test('a held note pays five times; a finger that was down already makes it good', () => {
  finger(2, 'press');
  noteAt(PRESS, 1, 2);
  // One unit at 5 a second takes 0.2 s, so the note has just reached the mark.
  game.wait(0.2);
  expect(scene.told).toEqual(['good2']);
  // The trail is four long: a fifth of it takes 0.16 s.
  game.wait(0.8);
  expect(scene.told).toHaveLength(5);
  expect(scene.score).toBe(250);
  expect(manager.allMusicNotes[2]).toEqual([]);
});

test('a held note that is let go is missed, and what it paid stays', () => {
  noteAt(PRESS, 0);
  finger(1, 'press');
  // Pays at once, then after 0.16 and 0.32 s: three times 100 before the finger leaves.
  game.wait(0.4);
  finger(1, 'out');
  game.wait(0.1);
  expect(scene).toMatchObject({ told: ['perfect1', 'perfect1', 'perfect1', 'miss1'], score: 300 });
});

test('a hold that nobody pressed gives way at the next touch', () => {
  noteAt(PRESS, 0);
  // The head is one unit below the mark, yet nothing is told: an untouched hold waits for a touch
  // or its end.
  game.wait(0.2);
  expect(scene.told).toEqual([]);
  finger(1, 'press');
  game.wait(0.1);
  expect(scene.told).toEqual(['miss1']);
});

// The finger has to go right: 60 is far enough, 40 is not, and 60 to the left is a miss. The swipe
// completes the note, and the tap on the mark makes it perfect.
test.each([
  [60, 'perfect1'],
  [-60, 'miss1'],
  [40, 'miss1'],
])('a swipe by %s after the tap: %s', (way, told) => {
  noteAt(SLIDER, 0);
  finger(1, 'press', 100);
  game.wait(0.1);
  finger(1, 'move', 100 + way);
  game.wait(0.3);
  expect(scene.told).toEqual([told]);
});

test('a note over both roads needs two fingers, which need not come in the same instant', () => {
  noteAt(DOUBLE_CLICK, 0.1);
  finger(1, 'press', 100, 1);
  game.wait(0.03);
  finger(2, 'press', 200, 2);
  game.wait(0.05);
  // The pair pays 100 together, not for each road, but raises the combo by two.
  expect(scene).toMatchObject({ told: ['perfect1', 'perfect2'], score: 100, comboCount: 2 });
  noteAt(DOUBLE_CLICK, 0);
  // Finger 2 still rests on the right road from before; without a new tap there, both halves are
  // missed.
  finger(1, 'press', 100, 3);
  game.wait(0.2);
  expect(scene.told.slice(2)).toEqual(['miss1', 'miss2']);
});

test('two fingers on one road: it is held until both are up', () => {
  finger(1, 'press', 100, 1);
  finger(1, 'press', 100, 2);
  game.wait(0.1);
  finger(1, 'release', 100, 1);
  expect(manager.allOperations[1]).toHaveLength(1);
  finger(1, 'release', 100, 2);
  expect(manager.allOperations[1]).toEqual([]);
});

test('first a tap on the left, then a hold on the right; the last note ends the game', () => {
  const kinds = () =>
    [1, 2].flatMap((road) => manager.allMusicNotes[road].map((note) => note.constructor.name));
  // The first note comes almost at once and the next after the row's 0.5 s, so 0.64 s in all shows
  // exactly two.
  game.wait(0.04);
  expect(kinds()).toEqual(['MuiscNoteClick']);
  game.wait(0.6);
  expect(kinds()).toEqual(['MuiscNoteClick', 'MusicNotePress']);
  const ended = vi.fn();
  manager.stop(ended);
  manager.pause();
  // From 0 to 800 a note needs 8 / 5 = 1.6 s. Nine seconds without a miss show that the pause
  // holds the notes still.
  game.wait(9);
  expect(scene.told).toEqual([]);
  manager.resume();
  game.wait(9);
  expect(scene.told).toEqual(['miss1', 'miss2']);
  expect(ended).toHaveBeenCalledTimes(1);
});

test('the tutorial stops the game on the mark, and the tap that it asks for counts', () => {
  vi.spyOn(mgrGuide, 'isGuiding').mockReturnValue(true);
  vi.spyOn(mgrGuide, 'isFinished').mockReturnValue(false);
  // Pausing here imitates the guide, which halts the game while it points at the hand.
  const shown = vi.spyOn(mgrGuide, 'registerGuideNode').mockImplementation(() => manager.pause());
  noteAt(CLICK, 0.5);
  finger(1, 'press');
  game.wait(1);
  expect(shown.mock.calls[0][1]).toBe(hands[0]);
  expect(scene.told).toEqual([]);
  mgrGuide.bStartGuide = true;
  const done = game.hear('MSG_GUIDE_EVENT');
  // Moving is not the tap that the guide waits for, so no guide event may go out.
  finger(1, 'move', 100, 2);
  expect(done).toEqual([]);
  finger(1, 'press', 100, 2);
  mgrGuide.bStartGuide = false;
  // The tap came during the pause and is judged only now, with the note still on its mark.
  manager.resume();
  game.wait(0.1);
  expect(scene.told).toEqual(['perfect1']);
});
