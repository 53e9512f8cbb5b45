/*
 * Plays the real stage files headless to prove that stages 1 to 10 can be won and are laid out
 * sensibly. build sets up a fresh game and a BubbleStage at a given screen size, flight shoots its
 * ball with the real physics and records the places, and target turns the last place into a bubble
 * number. The tests share one global stage and the game managers, so build clears both each time.
 * Shots skip the slingshot and BubbleStage.play, so the tests pop bubbles themselves.
 */
import { readFileSync } from 'node:fs';
import { beforeAll, describe, expect, test, vi } from 'vitest';
import {
  buildScene,
  Image,
  Node2D,
  type SceneNodeData,
  stage,
  useStyles,
  useTemplates,
} from '../../engine/2d';
import { frame } from '../../engine/core';
import { mgrCfg, mgrLoader, nodeDistance, useDrawing } from '../../script/qzframework';
import { ViewBase } from '../../script/qzframework/view';
import { mgrPlayer } from '../economy/mgrPlayer';
import { freshGame } from '../testing/freshGame';
import { mgrBubbleGame } from './mgrBubbleGame';
import { ColliderCircular } from './physics/colliders';
import { Physics2dManager } from './physics/physics2dManager';
import { type Vector, vector } from './physics/vector';
import { BALL_HOME, launchBall, type Pull } from './shot';
import { BubbleStage } from './view/bubbleStage';

const readJson = (path: string) => JSON.parse(readFileSync(path, 'utf8'));
const STAGES = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10];
/**
 * Ends the flight of a ball that neither hits a bubble nor falls out.
 */
const FLIGHT = 240;
/**
 * Measured in the stage file's space, like node.y, whereas the limit of 175 below is in screen
 * space.
 */
const FACE_END = 425;
/** All pulls that a patient player may try. */
const PULLS: Pull[] = [];
for (let degrees = -75; degrees <= 75; degrees += 3)
  for (const length of [77, 90, 102, 115, 127]) {
    // 0 degrees gives the way (0, 1): the grip hangs straight down and the ball flies straight up.
    const turn = (degrees * Math.PI) / 180;
    PULLS.push({ way: vector(Math.sin(turn), Math.cos(turn)), length });
  }

beforeAll(() => {
  useTemplates(readJson('res/ui/templates.json'));
  useStyles(readJson('res/ui/styles.json'));
  useDrawing({ stage, root2D: stage.root, Node2D, Image });
});

function build(stageId: number, width: number, height: number, more: SceneNodeData[] = []): BubbleStage {
  freshGame([mgrPlayer, mgrBubbleGame]);
  vi.spyOn(mgrLoader, 'Load2dRes').mockImplementation(() => {});
  // There is a row for the first obstacle only; a second one finds none and falls back to an
  // elasticity of 1.
  vi.spyOn(mgrCfg, 'get_from_bubble_stage_obstacle_db').mockReturnValue([
    { id: stageId, elasticity: 0.5 },
  ] as never);
  // Must come before the BubbleStage, whose constructor asks mgrBubbleGame for rewards and blood.
  mgrBubbleGame.unlockStageId(stageId);
  for (const left of [...stage.root.children]) left.destroy();
  stage.root.size(width, height);
  const file = readJson(`res/node/vBubbleStage${stageId}.json`);
  const root = stage.root.addChild(buildScene({ ...file, children: [...file.children, ...more] }));
  // Centres the 768 x 1280 layout. At 576 x 1024 it sits at (-96, -128), so 96 units are cut off
  // at each side.
  root.pos((width - 768) / 2, (height - 1280) / 2);
  const view = new ViewBase();
  // The callback is not called either, so the stage collects no idle effects.
  vi.spyOn(view, 'add3DEffectAtFront').mockImplementation(() => {});
  const built = new BubbleStage(stageId, root, view, { released() {}, shot() {}, hit() {} });
  frame.step();
  return built;
}

/** Where the ball is after each frame, until it hits a bubble or falls out. */
function flight(built: BubbleStage, pull: Pull, frames = FLIGHT): Vector[] {
  const { ball } = built;
  const physics = built.root.getScript(Physics2dManager)!;
  const places: Vector[] = [];
  ball.pos = BALL_HOME;
  launchBall(ball, pull);
  // Runs at least once, so the list is never empty and target can rely on its last place.
  do {
    physics.onUpdate();
    places.push(ball.pos);
  } while (places.length < frames && !built.bubbleAt(ball.pos) && ball.pos.y < 1280);
  return places;
}

const target = (built: BubbleStage, pull: Pull) => built.bubbleAt(flight(built, pull).at(-1)!);

// The walls follow the screen's edges, so the same pull can bounce differently on the two sizes.
describe.each([
  ['small phone', 576, 1024],
  ['tablet', 768, 1280],
])('on a %s', (_device, width, height) => {
  test.each(STAGES)('stage %i can be won', (stageId) => {
    const built = build(stageId, width, height);
    let shots = 0;
    let pull = 0;
    // There are 51 angles with 5 lengths each, 255 pulls. As 97 shares no factor with 255, the
    // steps try each pull once before the search gives up.
    for (let misses = 0; built.remaining.length > 0 && misses < PULLS.length; misses++) {
      const number = target(built, PULLS[pull]);
      if (number === undefined) {
        // Far from the last one, so that the search does not crawl along one gap.
        pull = (pull + 97) % PULLS.length;
        continue;
      }
      // The loop's increment makes this 0. The pull stays the same, as it may hit again.
      misses = -1;
      shots++;
      // Numbers begin at 1, the manager's indices at 0. A bubble that needs more hits stays in the
      // map.
      if (mgrBubbleGame.attackBubble(number - 1)) built.bubbles.set(number, null);
    }
    expect(built.remaining).toEqual([]);
    expect(shots).toBeLessThanOrEqual(15);
  });

  test('bubbles stand apart, in view, and away from the waiting ball', () => {
    for (const stageId of STAGES) {
      const nodes = build(stageId, width, height).remaining.map(([, { node }]) => node);
      for (const [index, node] of nodes.entries()) {
        const { x, y } = node.localToStage({ x: 0, y: 0 });
        // The smaller of the gaps to the left and right edges.
        expect(Math.min(x, width - x - node.width), `stage ${stageId}, ${node.name}`).toBeGreaterThan(0);
        // Bars and progress are above.
        expect(y, `stage ${stageId}, ${node.name}`).toBeGreaterThan(175);
        // The machine has its face above its door.
        expect(node.y - node.height / 2, `stage ${stageId}, ${node.name}`).toBeGreaterThan(FACE_END);
        expect(nodeDistance(node, BALL_HOME)).toBeGreaterThan(170);
        // Only earlier nodes are compared, so each pair is checked once.
        for (const other of nodes.slice(0, index)) expect(nodeDistance(node, other)).toBeGreaterThan(104);
      }
    }
  });
});

test('a ball bounces off the obstacles of a stage, as springy as the table says', () => {
  const round = { name: 'obstacle1', w: 80, h: 80, anchor: 0.5, x: 384, y: 760 };
  const box = { name: 'obstacle2', w: 200, h: 30, anchor: 0.5, x: 384, y: 800 };
  const straightUp = { way: vector(0, 1), length: 127 };
  // y grows downwards, so the highest place has the smallest y.
  const highest = (built: BubbleStage) => Math.min(...flight(built, straightUp, 60).map(({ y }) => y));
  expect(highest(build(1, 576, 1024))).toBeLessThan(620);
  const built = build(1, 576, 1024, [round, box]);
  // The box's lower edge is at 800 + 15 = 815, and a ball of radius 20 touches it with its middle
  // at 835.
  expect(highest(built)).toBeGreaterThan(830);
  // The constructor gives obstacles their colliders before it adds the walls, so these two come
  // first.
  const colliders = built.root.getScript(Physics2dManager)!.allColliders.slice(0, 2);
  expect(colliders.map(({ elasticity }) => elasticity)).toEqual([0.5, 1]);
  // Equal width and height make a circle, anything else a box.
  expect(colliders.map((collider) => collider instanceof ColliderCircular)).toEqual([true, false]);
});
