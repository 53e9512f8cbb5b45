import type { Node2D, PointerInfo } from '../../engine/2d';
import { Node3D } from '../../engine/3d';
import {
  delta,
  mgrCfg,
  mgrSound,
  RoundTableProbability,
  type Row,
  random,
  Script2DEvent,
  Timer,
} from '../../script/qzframework';
import { mgrGuide, type Point } from '../../script/qzframework/view';
import { comboTierOf } from './comboTiers';
import { MUSIC_NOTE_TYPE, MUSIC_OPERATION } from './danceEnums';
import type { MusicNote, Operations, ScorePair } from './musicNote';
import { MuiscNoteClick, MusicNoteDoubleClick, MusicNotePress, MusicNoteSlider } from './musicNotes';

const { CLICK, PRESS, SLIDER, DOUBLE_CLICK } = MUSIC_NOTE_TYPE;
const { click, press, left_slider, right_slider } = MUSIC_OPERATION;
const ROADS = [1, 2];
/**
 * A tap or a swipe counts for three frames, 0.05 s, for two fingers never come down in the same instant. In the frame
 * in which its timer runs out it no longer does.
 */
const OPERATION_SECONDS = 0.06;
const SWIPE = 50;
const LAYER_SPEED = 10;
const GUIDE_TAP = 301;
const GUIDE_HOLD = 302;
const DEBUG_KEY = 'c';
export const HIT_SOUNDS = { perfect: 123, good: 124 };

const NOTES = {
  [CLICK]: MuiscNoteClick,
  [PRESS]: MusicNotePress,
  [SLIDER]: MusicNoteSlider,
  [DOUBLE_CLICK]: MusicNoteDoubleClick,
};

/** What a scene offers to the rhythm game that it adds to itself. */
export interface RhythmScene {
  score: number;
  refreshScore(): void;
  /** Setting it sends MSG_MUSIC_NOTE_FORCE_REFRESH when the looks of the notes change. */
  comboCount: number;
  playComboEffect(): void;
  playLeftMiss(): void;
  playRightMiss(): void;
  playLeftGood(): void;
  playRightGood(): void;
  playLeftPerfect(): void;
  playRightPerfect(): void;
}

type PlaceInFront = (node: Node3D, stagePoint: Point) => void;

/**
 * The rhythm game: sends notes down two roads and lets them judge what the fingers do. It doesn't listen to the music:
 * the numbers of its table row bring the notes onto the beat.
 */
export class MusicManager extends Script2DEvent {
  readonly allMusicNotes: Record<number, MusicNote[]> = { 1: [], 2: [] };
  readonly allOperations: Operations = {};
  readonly bornPoint: Record<number, Node3D> = {};
  readonly checkPoints: Record<number, Node3D> = {};
  leftHand!: Node2D;
  rightHand!: Node2D;
  upgradeGameId = 0;
  bStop = false;
  bPause = false;
  /** Seconds until a road may take another note. */
  readonly unlockIntervals: Record<number, number> = { 1: 0, 2: 0 };
  /** Shortest and longest pause after a note. */
  readonly idleTimes: Record<number, [number, number]> = { 1: [0.25, 0.25], 2: [0.25, 0.25] };
  nextNoteInterval = 0;
  nextNoteDuration = 0.5;
  musicNoteIndex = 0;
  curNeedGenerateMusicNote: { type: MUSIC_NOTE_TYPE; musicRoads: number[] } | null = null;
  private endCallback: (() => void) | null = null;
  private addChild2Scene!: PlaceInFront;

  private get scene(): RhythmScene {
    return this.owner as Node2D & RhythmScene;
  }

  private get game(): Row<'dance_upgame_game_db'> {
    return mgrCfg.get_from_dance_upgame_game_db(this.upgradeGameId)!;
  }

  // ---- set-up by the scene

  setAddChild2SceneFun(place: PlaceInFront): void {
    this.addChild2Scene = place;
  }

  setRoadBornPoint(road: number, node: Node2D): void {
    this.bornPoint[road] = this.newAnchor(node);
  }

  setRoadOperation(road: number, node: Node2D): void {
    if (road === 1) this.leftHand = node;
    else this.rightHand = node;
    this.checkPoints[road] = this.newAnchor(node);
    this.listenToFingers(road, node);
  }

  private newAnchor(node: Node2D): Node3D {
    const anchor = new Node3D();
    this.addChild2Scene(anchor, node.localToStage({ x: node.width / 2, y: node.height / 2 }));
    return anchor;
  }

  override onStart(): void {
    this.registerListeners({
      MSG_DEBUG_KEY_DOWN: (key: string) => this.holdAll(key, [press, click, left_slider, right_slider]),
      MSG_DEBUG_KEY_UP: (key: string) => this.holdAll(key, []),
    });
  }

  /** A developer's key that hits every note. */
  private holdAll(key: string, operations: MUSIC_OPERATION[]): void {
    if (key === DEBUG_KEY) for (const road of ROADS) this.allOperations[road] = [...operations];
  }

  // ---- fingers

  private listenToFingers(road: number, node: Node2D): void {
    const touching = new Set<number>();
    /** The fingers that count, and where each came down; null once it has swiped. */
    const fingers = new Map<number, number | null>();
    const hear = (event: string, act: (finger: PointerInfo, bAskedFor: boolean) => void) =>
      node.on(event, this, (finger: PointerInfo) => {
        // A mouse also moves over the road while no button is down.
        if (event === 'press') touching.add(finger.id);
        else if (!touching.has(finger.id)) return;
        // The step of the tutorial that asks for this touch ends with it.
        const bAskedFor = mgrGuide.bStartGuide;
        this.sendMsg('MSG_GUIDE_EVENT', { id: 'vDanceUpgradeGameScene.finishOneOperate' });
        this.sendMsg('MSG_RESUME_DANCE_UPGRADE_GAME');
        act(finger, bAskedFor);
      });
    const lift = ({ id }: PointerInfo) => {
      touching.delete(id);
      if (fingers.delete(id)) this.remove(road, press);
    };
    hear('press', ({ id, stageX }, bAskedFor) => {
      if (this.isLearning && !bAskedFor) return;
      fingers.set(id, stageX);
      this.allOperations[road] ??= [];
      this.allOperations[road].push(press);
      this.addShortly(road, click, node);
    });
    hear('move', ({ id, stageX }) => {
      const start = fingers.get(id) ?? null;
      if (start === null || Math.abs(stageX - start) <= SWIPE) return;
      fingers.set(id, null);
      this.addShortly(road, stageX > start ? right_slider : left_slider, node);
    });
    hear('release', lift);
    hear('out', lift);
  }

  private get isLearning(): boolean {
    return mgrGuide.isGuiding() && !(mgrGuide.isFinished(GUIDE_TAP) && mgrGuide.isFinished(GUIDE_HOLD));
  }

  private addShortly(road: number, operation: MUSIC_OPERATION, node: Node2D): void {
    this.allOperations[road]!.push(operation);
    Timer.callLater(OPERATION_SECONDS, () => this.remove(road, operation), node);
  }

  private remove(road: number, operation: MUSIC_OPERATION): void {
    const operations = this.allOperations[road]!;
    const index = operations.indexOf(operation);
    if (index >= 0) operations.splice(index, 1);
  }

  // ---- frames

  override onUpdate(): void {
    if (this.bPause) return;
    if (!this.bStop) this.generateMusicNote();
    for (const road of ROADS) this.runRoad(road);
    if (ROADS.some((road) => this.allMusicNotes[road].length > 0)) return;
    const end = this.endCallback;
    this.endCallback = null;
    end?.();
  }

  private runRoad(road: number): void {
    const notes = this.allMusicNotes[road];
    for (const note of notes) {
      note.checkOperation(this.allOperations);
      if (!note.bCanDestory) note.update();
      if (mgrGuide.isGuiding()) this.teach(note);
    }
    for (const note of notes.filter(({ bCanDestory }) => bCanDestory)) note.destroy();
    this.allMusicNotes[road] = notes.filter(({ bCanDestory }) => !bCanDestory);
  }

  /** The first tap and the first hold stop the game on their marks until the player has done it. */
  private teach(note: MusicNote): void {
    if (!note.preCheckOperation()) return;
    if (note instanceof MuiscNoteClick && !mgrGuide.isFinished(GUIDE_TAP))
      mgrGuide.registerGuideNode('vDanceUpgradeGameScene.buttonLeft', this.leftHand);
    else if (note instanceof MusicNotePress && !mgrGuide.isFinished(GUIDE_HOLD))
      mgrGuide.registerGuideNode('vDanceUpgradeGameScene.buttonRight', this.rightHand);
    else return;
    this.sendMsg('MSG_PAUSE_DANCE_UPGRADE_GAME');
  }

  /** No more notes; calls back once, when the last one is gone. */
  stop(endCallback: () => void): void {
    this.bStop = true;
    this.endCallback = endCallback;
  }

  pause(): void {
    this.bPause = true;
  }

  resume(): void {
    this.bPause = false;
  }

  // ---- new notes

  lockRoad(road: number, seconds: number): void {
    this.unlockIntervals[road] += seconds;
  }

  roadEnable(road: number): boolean {
    return this.unlockIntervals[road] <= 0;
  }

  private generateMusicNote(): void {
    for (const road of ROADS) this.unlockIntervals[road] = Math.max(0, this.unlockIntervals[road] - delta());
    this.nextNoteDuration = this.game.duration;
    const waiting = this.curNeedGenerateMusicNote;
    if (!waiting) {
      this.drawNote();
      return;
    }
    this.nextNoteInterval -= delta();
    if (this.nextNoteInterval > 0) return;
    this.nextNoteInterval = this.nextNoteDuration;
    // The road still has a note: this one waits for the next turn.
    if (!waiting.musicRoads.every((road) => this.roadEnable(road))) return;
    this.curNeedGenerateMusicNote = null;
    this.generatorMusicByType(waiting.type, waiting.musicRoads);
  }

  private drawNote(): void {
    const { doublePointWeight, pressWeight, slidWeight, pointWeight } = this.game;
    const kinds = [
      { type: DOUBLE_CLICK, weight: doublePointWeight[0] },
      { type: PRESS, weight: pressWeight[0] },
      { type: SLIDER, weight: slidWeight[0] },
      { type: CLICK, weight: pointWeight[0] },
    ];
    const type = RoundTableProbability(kinds, 'weight')?.type ?? CLICK;
    const road = random() > 0.5 ? 1 : 2;
    this.musicNoteIndex++;
    // The first two are those that the tutorial explains.
    if (this.musicNoteIndex === 1) this.curNeedGenerateMusicNote = { type: CLICK, musicRoads: [1] };
    else if (this.musicNoteIndex === 2) this.curNeedGenerateMusicNote = { type: PRESS, musicRoads: [2] };
    else this.curNeedGenerateMusicNote = { type, musicRoads: type === DOUBLE_CLICK ? ROADS : [road] };
  }

  generatorMusicByType(type: MUSIC_NOTE_TYPE, roads: number[]): void {
    const [road, otherRoad] = roads;
    const note = new NOTES[type](this);
    this.addChild2Scene(note, { x: 0, y: 0 });
    const noteSeconds = note.create(road, otherRoad);
    this.allMusicNotes[road].push(note);
    const [shortest, longest] = this.idleTimes[road];
    const idle = shortest + (longest - shortest) * random();
    for (const taken of roads) this.lockRoad(taken, idle + noteSeconds);
  }

  // ---- what notes ask and tell

  /** Negative: notes fall. */
  getSpeed(): number {
    return -LAYER_SPEED * this.game.speed;
  }

  getBornPoint(road: number): Node3D {
    return this.bornPoint[road];
  }

  getCheckPoint(road: number): Node3D {
    return this.checkPoints[road];
  }

  getClickScores(): ScorePair {
    return scoresOf(this.game.pointWeight);
  }
  getPressScores(): ScorePair {
    return scoresOf(this.game.pressWeight);
  }
  getSlidScores(): ScorePair {
    return scoresOf(this.game.slidWeight);
  }
  getDoubleClickScores(): ScorePair {
    return scoresOf(this.game.doublePointWeight);
  }

  getModelIdByTypeAndIndex(type: MUSIC_NOTE_TYPE, index = 1): string {
    const { models } = comboTierOf(this.scene.comboCount);
    const looks = {
      [CLICK]: [models.click],
      [PRESS]: [models.pressHead, models.trail, models.pressTrail],
      [SLIDER]: [models.slider_right, models.slider_left],
      [DOUBLE_CLICK]: [models.doubleClick, models.link, models.doubleClick],
    };
    return looks[type][index - 1];
  }

  addScore(points: number): void {
    this.scene.score += points;
    this.scene.refreshScore();
  }

  playPerfect(road: number): void {
    this.scene.comboCount++;
    this.scene.playComboEffect();
    if (road === 1) this.scene.playLeftPerfect();
    else this.scene.playRightPerfect();
    mgrSound.play(HIT_SOUNDS.perfect);
  }

  playGood(road: number): void {
    this.scene.comboCount++;
    this.scene.playComboEffect();
    if (road === 1) this.scene.playLeftGood();
    else this.scene.playRightGood();
    mgrSound.play(HIT_SOUNDS.good);
  }

  playMiss(road: number): void {
    if (road === 1) this.scene.playLeftMiss();
    else this.scene.playRightMiss();
    this.scene.comboCount = 0;
    this.scene.playComboEffect();
  }
}

const scoresOf = ([, perfect, good]: [number, number, number]): ScorePair => [perfect, good];
