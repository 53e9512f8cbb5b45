/*
 * Plays whole stages in the real scene, with touches, ball positions and time driven by hand.
 * `open` starts the scene and keeps it in `scene`; the helpers after it work on that scene's
 * slingshot, ball and bubbles, so they need a stage that has already been built. Progress, play
 * count and items sit in the managers and outlast a destroyed scene, which is why some tests can
 * leave and come back. Time moves through `game.wait`, so a touch or a moved ball shows its effect
 * in the frames that follow.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { type Node2D, stage } from '../../../engine/2d';
import { Const, mgrCfg } from '../../../script/qzframework';
import { mgrDirector, SceneBase } from '../../../script/qzframework/view';
import { mgrPlayer } from '../../economy/mgrPlayer';
import { mgrRole } from '../../economy/mgrRole';
import { mgrShop } from '../../economy/mgrShop';
import { freshStage, press } from '../../testing/freshStage';
import { mgrPart } from '../../wardrobe/mgrPart';
import { mgrBubbleGame } from '../mgrBubbleGame';
import { vector } from '../physics/vector';
import { BALL_HOME } from '../shot';
import { bubbleStageViews } from './bubbleStageViews';
import { E_BUBBLE_GAME_STATE as STATE, vBubbleGame } from './vBubbleGame';

const FINGER = 1;
const GOLD = Const.ITEM_ID_GOLD;
/** Seconds until the first shot: the banner of a new stage, and the bubbles' way to their places. */
const BANNER = 4.2;
const FLY_IN = 2.2;
let game: ReturnType<typeof freshStage>;
let scene: vBubbleGame;

function open(): void {
  // Some tests open this scene again after destroying it by hand, so the name of the one shown
  // before is cleared first.
  SceneBase.showingSceneName = null;
  mgrDirector.open2DScene('vBubbleGame');
  game.wait(0.2);
  // Goes depth first through the children and takes the first vBubbleGame; undefined if there is
  // none.
  const find = (node: Node2D): Node2D | undefined =>
    node instanceof vBubbleGame ? node : node.children.map(find).find(Boolean);
  scene = find(stage.root) as vBubbleGame;
}

const state = () => scene.machine.getCurState();
/** A touch, as far from the slingshot's middle as given. */
const point = (x: number, y: number) => scene.stage!.slingshot.area.localToStage({ x: 240 + x, y: 164 + y });
const touch = (kind: 'press' | 'move' | 'release', x: number, y: number, finger = FINGER) => {
  const at = point(x, y);
  stage.pointers[kind](finger, at.x, at.y);
};
/**
 * No time passes between the three touches, so the caller has to wait afterwards for the ball to
 * fly.
 */
const shoot = (x: number, y: number) => {
  touch('press', 0, 0);
  touch('move', x, y);
  touch('release', x, y);
};
/** Lets the ball hit what stands there. */
const hit = (part: number) => {
  // The part must still be there. No shot is needed, as the ball's place is enough for a hit, and
  // 0.05 s holds about three of the scene's ticks of 0.016 s.
  const { x, y } = scene.stage!.bubbles.get(part)!.node;
  scene.stage!.ball.pos = vector(x, y);
  game.wait(0.05);
};

beforeEach(() => {
  game = freshStage([mgrPlayer, mgrPart, mgrRole, mgrBubbleGame], { vBubbleGame, ...bubbleStageViews });
});

// Some tests have destroyed their scene by then, so a second destroy has to do no harm.
afterEach(() => scene.destroy());

describe('the slingshot', () => {
  beforeEach(() => {
    mgrBubbleGame.unlockStageId(1);
    open();
    game.wait(FLY_IN);
    expect(state()).toBe(STATE.gaming);
  });

  // The grip stays between 77 and 127 from the middle, and the strength is its share of that way:
  // (102 - 77) / (127 - 77) = 0.5. A pull of 40 is held at 77 and gives the lowest speed, one of
  // 150 is held at 127 and gives the highest.
  test.each([
    [40, 77, 0],
    [102, 102, 0.5],
    [150, 127, 1],
  ])('pulled by %i holds its grip at %i and shoots at %f of its strength', (pull, length, strength) => {
    const { gravity, minSpeed, maxSpeed } = mgrCfg.get_from_bubble_config_db(1)!;
    const speed = minSpeed + strength * (maxSpeed - minSpeed);
    touch('press', 0, 0);
    touch('move', 0, pull);
    const { grip } = scene.stage!.slingshot;
    expect(grip.y - 164).toBeCloseTo(length);
    const { ball } = scene.stage!;
    const shots = game.hear('MSG_PLAY_BUBBLE_GAME');
    touch('release', 0, pull);
    // Goes on by single frames, so that the speed is read right after the shot. The gravity / 50
    // below allows for 0.02 s of weight, a little more than one frame of 1/60 s. Up is negative,
    // hence the minus signs.
    while (shots.length === 0) game.wait(1 / 60);
    expect(ball.speed.x).toBeCloseTo(0);
    // Its weight has slowed it for one frame at most.
    expect(-ball.speed.y).toBeGreaterThan(speed - gravity / 50);
    expect(-ball.speed.y).toBeLessThanOrEqual(speed + 0.001);
  });

  // Finger 2 presses while finger 1 holds the ball, then again when it has been let go, and finger
  // 3 follows 0.2 s later. None of these presses may pay for a shot.
  test('takes one payment a shot, whatever other fingers do', () => {
    touch('press', 0, 0);
    touch('press', 20, 0, 2);
    touch('move', 0, 120);
    touch('release', 0, 120);
    touch('press', 0, 0, 2);
    game.wait(0.2);
    touch('press', 0, 0, 3);
    expect(mgrBubbleGame.todayPlayCount).toBe(1);
  });

  test('only gives a tip when a shot cannot be paid, and works again when it can', () => {
    const tip = vi.spyOn(mgrShop, 'tipItemNotEnough').mockImplementation(() => {});
    // Sets the shots used to the number of free ones, so the next shot costs gold, and she is left
    // with none.
    [, mgrBubbleGame.todayPlayCount] = mgrBubbleGame.getDailyFreeCount();
    const gold = mgrPlayer.getItemAmount(GOLD);
    mgrPlayer.addItemAmount(GOLD, -gold, '');
    shoot(0, 120);
    game.wait(0.2);
    expect(tip).toHaveBeenCalledOnce();
    expect(scene.stage!.ball.pos).toEqual(BALL_HOME);
    expect(scene.labelPrice.text).toBe(String(mgrBubbleGame.getPrice()));
    expect(scene.imagePriceCoin.visible).toBe(true);
    // Exactly the price, so one paid shot leaves 0.
    mgrPlayer.addItemAmount(GOLD, mgrBubbleGame.getPrice(), '');
    shoot(0, 120);
    game.wait(0.2);
    expect(scene.stage!.ball.pos).not.toEqual(BALL_HOME);
    expect(mgrPlayer.getItemAmount(GOLD)).toBe(0);
  });

  test('gets its ball back when that has fallen out, and when it has come to rest', () => {
    const { ball } = scene.stage!;
    shoot(100, 40);
    game.wait(0.2);
    // A ball at this place counts as fallen out, and is home again within 0.05 s.
    ball.pos = vector(384, 1281);
    game.wait(0.05);
    expect(ball.pos).toEqual(BALL_HOME);
    shoot(100, 40);
    game.wait(0.2);
    // Makes the ball look as if it had long stopped moving. Its return gets 0.4 s here, and its
    // scale must be back at 1 by then. Neither return adds a payment: the count stays at the two
    // shots.
    ball.frozenCount = 10_000;
    ball.enabled = false;
    game.wait(0.4);
    expect(ball.pos).toEqual(BALL_HOME);
    expect(ball.owner.scaleX).toBe(1);
    expect(mgrBubbleGame.todayPlayCount).toBe(2);
  });

  test('hits within 70 units, one bubble at a time, the lower number first', () => {
    const { bubbles, ball } = scene.stage!;
    const first = bubbles.get(1)!.node;
    bubbles.get(2)!.node.pos(first.x, first.y + 30);
    // This point is 70 from bubble 1 and 100 from bubble 2, so bubble 2 cannot blur the result.
    // Exactly 70 still counts.
    expect(scene.stage!.bubbleAt(vector(first.x, first.y - 70))).toBe(1);
    expect(scene.stage!.bubbleAt(vector(first.x, first.y - 70.01))).toBeUndefined();
    // Now both bubbles are in reach, at 0 and 30 units.
    ball.pos = vector(first.x, first.y);
    game.wait(0.05);
    expect(bubbles.get(1)).toBeNull();
    expect(bubbles.get(2)).not.toBeNull();
    expect(mgrBubbleGame.getStageProgress()).toEqual([1, 5]);
  });
});

test('a stage is announced, played, left, taken up again, won and followed by the next', () => {
  open();
  expect(state()).toBe(STATE.unlock);
  expect(mgrBubbleGame.getCurStageId()).toBe(1);
  game.wait(BANNER + FLY_IN);
  expect(state()).toBe(STATE.gaming);
  hit(2);
  hit(4);
  // The manager keeps bubbles 2 and 4 as popped, so the new scene skips the announcement and
  // starts at ready with the other three.
  scene.destroy();
  open();
  expect(state()).toBe(STATE.ready);
  game.wait(FLY_IN);
  expect(scene.stage!.remaining.map(([number]) => number)).toEqual([1, 3, 5]);
  for (const part of [1, 3, 5]) hit(part);
  expect(state()).toBe(STATE.settlement);
  game.wait(2);
  const missing = mgrBubbleGame
    .getStageRewards()
    .filter(({ itemId }) => mgrPlayer.getItemAmount(itemId) === 0);
  expect(missing).toEqual([]);
  press(scene.buttonContinue);
  press(scene.buttonContinue);
  game.wait(0.5);
  expect(state()).toBe(STATE.unlock);
  expect(mgrBubbleGame.getCurStageId()).toBe(2);
});

test('no shot is paid once the last bubble has popped', () => {
  mgrBubbleGame.unlockStageId(1);
  open();
  game.wait(FLY_IN);
  for (const part of [1, 2, 3, 4]) hit(part);
  const { ball, bubbles } = scene.stage!;
  shoot(0, 120);
  game.wait(0.1);
  const { x, y } = bubbles.get(5)!.node;
  ball.pos = vector(x, y);
  // Stops at the frame in which the bubble goes, so the press comes as early as it can after the
  // last pop. The count of 1 is the shot above.
  while (bubbles.get(5)) game.wait(1 / 60);
  touch('press', 0, 0);
  expect(mgrBubbleGame.todayPlayCount).toBe(1);
});

test('a reward comes half a second after its pop, also when she has left by then', () => {
  mgrBubbleGame.unlockStageId(1);
  open();
  game.wait(FLY_IN);
  const [{ itemId }] = mgrBubbleGame.getStageRewards();
  hit(1);
  scene.destroy();
  // `hit` has already used 0.05 s, so this makes about 0.45 s since the pop, and the next wait
  // about 0.6 s.
  game.wait(0.4);
  expect(mgrPlayer.getItemAmount(itemId)).toBe(0);
  game.wait(0.15);
  expect(mgrPlayer.getItemAmount(itemId)).toBe(1);
});

test('a bubble of three hits shows how many are left', () => {
  mgrBubbleGame.unlockStageId(6);
  open();
  game.wait(FLY_IN);
  const { node } = scene.stage!.bubbles.get(1)!;
  const skins = [node.skin];
  for (let hits = 0; hits < 2; hits++) {
    hit(1);
    game.wait(0.3);
    skins.push(node.skin);
  }
  expect(skins.map((skin) => skin.split('/').at(-1))).toEqual([
    'bubble03.png',
    'button03_1.png',
    'button03_2.png',
  ]);
  hit(1);
  expect(node.destroyed).toBe(true);
});

test('after the last stage there is a kind word, and on every later visit', () => {
  for (let stageId = 1; stageId <= 10; stageId++) mgrBubbleGame.unlockStageId(stageId);
  mgrBubbleGame.attackBubble(0);
  open();
  game.wait(FLY_IN);
  // Pops the rest through the manager while no time passes, so the scene is destroyed before it
  // can notice the win. The call is repeated until it returns true, as a bubble may need several
  // hits.
  for (const { index } of scene.stage!.remaining.map(([, bubble]) => bubble))
    while (!mgrBubbleGame.attackBubble(index));
  scene.destroy();
  // A stage that was won and not left by its button is won again at once.
  open();
  game.wait(FLY_IN + 2);
  expect(state()).toBe(STATE.settlement);
  press(scene.buttonContinue);
  game.wait(1);
  expect(state()).toBe(STATE.willOpen);
  expect(scene.spriteAllFinishedTip.visible).toBe(true);
  scene.destroy();
  open();
  expect(state()).toBe(STATE.willOpen);
});
