import { Image, type Node2D, stage } from '../../../engine/2d';
import type { Node3D } from '../../../engine/3d';
import { Ease } from '../../../engine/core';
import {
  CustomTween,
  Layout,
  loadImg,
  MODEL_ID,
  mgrCfg,
  mgrLoader,
  mgrSound,
  nodeDistance,
  random,
  Timer,
} from '../../../script/qzframework';
import type { ViewBase } from '../../../script/qzframework/view';
import { mgrBubbleGame } from '../mgrBubbleGame';
import { ColliderBox, ColliderCircular } from '../physics/colliders';
import { Physics2dManager } from '../physics/physics2dManager';
import { RigibodyCircular } from '../physics/rigibodyCircular';
import type { Vector } from '../physics/vector';
import { BALL_HOME, BALL_SIZE, launchBall, parkBall } from '../shot';
import { Slingshot } from './slingshot';
import { Trail } from './trail';

const HIT_DISTANCE = 70;
/** A ball that is lower has left the stage. */
const LOWEST = 1280;
const MOST_BOW = 200;
const WALL = 10;
const ICON = 92;
const SOUND_HIT = 117;
const SOUND_POP = 118;
/** Sound of the first pop in a stage; the next ones are higher. */
const FIRST_NOTE = 251;
const NOTES = 5;
const EFFECT_SECONDS = 2;
/** Seconds between a pop and its reward. */
const REWARD_DELAY = 0.5;
const { effect: EFFECT } = MODEL_ID;
const IDLE_EFFECTS = ['', EFFECT.eff_ui_bubble_blue, EFFECT.eff_ui_bubble_green, EFFECT.eff_ui_bubble_purple];

/** Pictures by the hits that a bubble takes in all, then by those that are left. */
const SKINS: Record<number, Record<number, string>> = {
  1: { 1: 'res/ui/bubble/bubble01.png' },
  2: { 2: 'res/ui/bubble/bubble02.png', 1: 'res/ui/bubble/bubble02_1.png' },
  3: {
    3: 'res/ui/bubble/bubble03.png',
    2: 'res/ui/bubble/button03_1.png',
    1: 'res/ui/bubble/button03_2.png',
  },
};

interface Bubble {
  node: Image;
  /** Its place in the stage's rewards. */
  index: number;
}

interface Events {
  /** A finger has let the slingshot go. */
  released(): void;
  /** The ball flies. */
  shot(): void;
  hit(): void;
}

const numberIn = (name: string) => Number(/\d+/.exec(name)?.[0]);

/** What happens in a stage: the ball, what it bounces off, and the bubbles. */
export class BubbleStage {
  readonly slingshot: Slingshot;
  readonly ball: RigibodyCircular;
  private readonly trail = new Trail();
  /** By their numbers, which begin at 1; null once a bubble has popped. */
  readonly bubbles = new Map<number, Bubble | null>();
  private readonly idleEffects: Node3D[] = [];

  /** `root` holds what the stage's file names; `view` lends its place for effects. */
  constructor(
    stageId: number,
    readonly root: Node2D,
    private readonly view: ViewBase,
    private readonly events: Events,
  ) {
    for (const child of root.children) {
      if (child.name.includes('bg')) child.visible = false;
      else if (child.name.includes('obstacle')) addObstacle(child, stageId);
      else if (child.name.includes('part')) this.addBubble(child as Image);
    }
    this.refreshBubbles();
    const ball = root.getChildByName('ball')!.size(BALL_SIZE, BALL_SIZE);
    this.ball = ball.addScript(RigibodyCircular);
    parkBall(this.ball);
    this.addWalls();
    root.addScript(Physics2dManager);
    root.addChild(this.trail);
    this.slingshot = new Slingshot(root.getChildByName('shootPoint')!, {
      pay: () => mgrBubbleGame.launch(),
      released: () => events.released(),
      shoot: (pull) => {
        launchBall(this.ball, pull);
        events.shot();
      },
    });
  }

  private addBubble(node: Image): void {
    const number = numberIn(node.name);
    const icon = node.addChild(new Image()).size(ICON, ICON);
    icon.anchorX = icon.anchorY = 0.5;
    icon.pos(node.width / 2, node.height / 2);
    const { itemId } = mgrBubbleGame.getStageRewards()[number - 1];
    loadImg(icon, mgrCfg.get_from_item_template_db(itemId, 'icon'));
    sway(icon, number);
    this.bubbles.set(number, { node, index: number - 1 });
  }

  /** Above and beside the screen; below it is open. */
  private addWalls(): void {
    const { width, height } = stage;
    const addWall = (w: number, h: number, x: number, y: number) => {
      const wall = this.root.addChild(new Image()).size(w, h);
      wall.anchorX = wall.anchorY = 0.5;
      Layout.widget(x, y, wall, { x, y });
      wall.addScript(ColliderBox);
    };
    addWall(width, WALL, 0.5, 0);
    addWall(WALL, height, 0, 0.5);
    addWall(WALL, height, 1, 0.5);
  }

  /** Those that have not popped, in the order of their numbers. */
  get remaining(): [number: number, bubble: Bubble][] {
    return [...this.bubbles]
      .filter((entry): entry is [number, Bubble] => entry[1] !== null)
      .sort(([a], [b]) => a - b);
  }

  /** Shows each bubble as many hits strong as it is. */
  private refreshBubbles(): void {
    for (const effect of this.idleEffects.splice(0)) mgrLoader.Pool.recoverModel(effect);
    for (const [number, { node, index }] of this.remaining) {
      const blood = mgrBubbleGame.getBlood(index);
      if (blood <= 0) {
        node.destroy();
        this.bubbles.set(number, null);
        continue;
      }
      node.skin = SKINS[mgrBubbleGame.getMaxBlood(index)][blood];
      this.view.add3DEffectAtFront(IDLE_EFFECTS[blood], node, 0, 1, (effect) =>
        this.idleEffects.push(effect),
      );
    }
  }

  /** The bubbles come out of the machine, each in a bow of its own. */
  flyIn(): void {
    const { width, height } = stage;
    const start = { x: width / 2, y: height / 2 };
    for (const [, { node }] of this.remaining) {
      const end = node.localToStage({ x: node.width / 2, y: node.height / 2 });
      const bow = {
        x: (start.x + end.x) / 2 + random(-MOST_BOW, MOST_BOW),
        y: (start.y + end.y) / 2 + random(-MOST_BOW, MOST_BOW),
      };
      node.scale(0);
      CustomTween.bezierCurveMotion(start, bow, end, node, 500, true).start();
      CustomTween.to(node, { scaleX: 1, scaleY: 1 }, 500).start();
    }
  }

  // ---- the game

  /** The ball is back, and the next shot may begin. */
  arm(): void {
    parkBall(this.ball);
    this.trail.wipe();
    this.ball.pos = BALL_HOME;
    this.ball.owner.visible = true;
    this.slingshot.arm();
  }

  bubbleAt(place: Vector): number | undefined {
    return this.remaining.find(([, { node }]) => nodeDistance(place, node) <= HIT_DISTANCE)?.[0];
  }

  /** Runs every frame; false when no bubble is left. */
  play(): boolean {
    const { ball } = this;
    const hit = this.bubbleAt(ball.pos);
    if (hit !== undefined) {
      this.hit(hit);
      return true;
    }
    if (this.remaining.length === 0) return false;
    if (ball.pos.y > LOWEST) this.arm();
    else if (ball.bFrozen) this.takeBack();
    else if (ball.g > 0) this.trail.extend(ball.pos);
    return true;
  }

  private hit(number: number): void {
    const { node, index } = this.bubbles.get(number)!;
    const bPopped = mgrBubbleGame.attackBubble(index);
    const middle = node.localToStage({ x: node.width / 2, y: node.height / 2 });
    if (bPopped) {
      this.view.add3DEffectAtFront(EFFECT.eff_ui_bubble_boom, middle, EFFECT_SECONDS);
      node.destroy();
      this.bubbles.set(number, null);
      this.playPop();
      // Not the view's timer: the reward comes also when she has left by then.
      Timer.callLater(REWARD_DELAY, () => mgrBubbleGame.getReward(index));
    } else {
      mgrSound.play(SOUND_HIT);
      this.view.add3DEffectAtFront(EFFECT.eff_ui_bubble_hit, middle, EFFECT_SECONDS);
      CustomTween.to(node, { scaleX: 0.5, scaleY: 0.5 }, 100)
        .callback(() => this.refreshBubbles())
        .to({ scaleX: 1, scaleY: 1 }, 100)
        .start();
    }
    // A shot that is paid after the last pop would never fly.
    if (this.remaining.length > 0) this.arm();
    this.events.hit();
  }

  /** Each pop of a stage sounds higher than the one before. */
  private playPop(): void {
    mgrSound.play(SOUND_POP);
    const [popped] = mgrBubbleGame.getStageProgress();
    const note = FIRST_NOTE + Math.min(popped, NOTES) - 1;
    Timer.callLater(0.12, () => mgrSound.play(note), this.view);
  }

  /** A ball that has come to rest somewhere goes home. */
  private takeBack(): void {
    const { ball } = this;
    parkBall(ball);
    CustomTween.to(ball.owner, { scaleX: 0, scaleY: 0 }, 100)
      .callback(() => {
        ball.owner.scale(1);
        this.arm();
      })
      .start();
  }
}

function addObstacle(node: Node2D, stageId: number): void {
  const isRound = node.width === node.height;
  const collider = isRound ? node.addScript(ColliderCircular) : node.addScript(ColliderBox);
  const row = mgrCfg.get_from_bubble_stage_obstacle_db(stageId)?.[numberIn(node.name) - 1];
  collider.elasticity = row?.elasticity ?? 1;
}

/** What a bubble holds rocks in it, each in its own time. */
function sway(icon: Node2D, number: number): void {
  const time = 900 + (number % 4) * 130;
  icon.rotation = number % 2 ? -7 : 7;
  CustomTween.to(icon, { rotation: -icon.rotation }, time, Ease.sineOut)
    .to({ rotation: icon.rotation }, time, Ease.sineOut)
    .start(0);
}
