/*
 * Each class here is one kind of note: a tap, a tap with a swipe, a held press, and a tap on both
 * roads. The driver calls create once, then checkOperation before update in each frame, so fingers
 * are judged before the note moves on. Once bCanDestory is set, by the last payment or by miss,
 * update is skipped and the driver destroys the note in that same frame. The slider and the press
 * carry a state from frame to frame because they are judged in steps; the other two settle
 * everything in one call.
 */
import { Vector2 } from '../../engine/3d';
import { delta, random, time } from '../../script/qzframework';
import type { MusicMaterial } from '../avatar/material/musicMaterial';
import {
  MUSIC_EVALUATE,
  MUSIC_NOTE_TYPE,
  MUSIC_OPERATION,
  PRESS_NOTE_STATE,
  SLIDER_STATE,
} from './danceEnums';
import { MusicNote, type Operations } from './musicNote';

/** Seconds for which a short note keeps its road. */
const SHORT_LOCK = 0.1;
const { none } = MUSIC_EVALUATE;

/** Tap it on its mark. */
export class MuiscNoteClick extends MusicNote {
  protected readonly type = MUSIC_NOTE_TYPE.CLICK;

  override create(road: number): number {
    this.start(road, this.manager.getClickScores());
    this.addLook(1);
    return SHORT_LOCK;
  }

  override update(): void {
    this.fall();
    if (this.height < -this.checkGoodRange) this.miss(this.musicRoad);
  }

  override checkOperation(operations: Operations): void {
    // The tap is read, not taken out of the list. As it stays there for a few frames, one made
    // just before the note comes within 0.4 of its mark can still hit.
    if (!operations[this.musicRoad]?.includes(MUSIC_OPERATION.click)) return;
    const evaluate = this.evaluateHere();
    if (evaluate === none) return;
    this.bCanDestory = true;
    this.pay(evaluate, this.musicRoad);
  }
}

/** Tap it on its mark, then swipe towards the middle at once. */
export class MusicNoteSlider extends MusicNote {
  protected readonly type = MUSIC_NOTE_TYPE.SLIDER;
  private static readonly longestPause = 0.2;
  state = SLIDER_STATE.watting;
  evaluate = none;
  pressTime = 0;

  override create(road: number): number {
    this.start(road, this.manager.getSlidScores());
    this.addLook(road);
    return SHORT_LOCK;
  }

  /** The arrow has the number of its road. */
  protected override get looks(): number[] {
    // The inherited numbering would call the single child look 1, so on road 2 a change of combo
    // tier would turn the left arrow into a right one.
    return [this.musicRoad];
  }

  override preCheckOperation(): boolean {
    return false;
  }

  override update(): void {
    if (this.state === SLIDER_STATE.press) {
      // While it waits for the swipe the note stays where it was tapped. A swipe seen in the frame
      // in which the pause runs out still pays, since checkOperation came first.
      if (time() - this.pressTime > MusicNoteSlider.longestPause) this.miss(this.musicRoad);
      return;
    }
    this.fall();
    if (this.height < -this.checkGoodRange) this.miss(this.musicRoad);
  }

  override checkOperation(operations: Operations): void {
    const own = operations[this.musicRoad];
    if (!own) return;
    if (this.state === SLIDER_STATE.press) {
      const swipe = this.musicRoad === 1 ? MUSIC_OPERATION.right_slider : MUSIC_OPERATION.left_slider;
      if (!own.includes(swipe)) return;
      this.bCanDestory = true;
      this.pay(this.evaluate, this.musicRoad);
      return;
    }
    if (!own.includes(MUSIC_OPERATION.click)) return;
    // The tap fixes the verdict and the swipe cashes it: a perfect tap stays perfect however late
    // in the pause the swipe comes. A tap out of reach changes no state, so the note falls on.
    this.evaluate = this.evaluateHere();
    if (this.evaluate === none) return;
    this.pressTime = time();
    this.state = SLIDER_STATE.press;
  }
}

/** Press it on its mark and hold until its trail has run in: it pays five times on the way. */
export class MusicNotePress extends MusicNote {
  protected readonly type = MUSIC_NOTE_TYPE.PRESS;
  state = PRESS_NOTE_STATE.waiting;
  evaluate = none;
  /** Length of the trail, and what of it has still to run in. */
  originRoadLen = 0;
  roadLen = 0;
  /** Payments so far; the press is the first. */
  curScoreIndex = 1;
  /** How much of the trail ran in while it was held. */
  curScoreLen = 0;

  override create(road: number): number {
    this.scoreStageCount = 5;
    this.start(road, this.manager.getPressScores());
    this.originRoadLen = 3 + 2 * random();
    this.roadLen = this.originRoadLen;
    for (const index of [1, 2, 3]) this.addLook(index);
    this.layTrail();
    // The road stays taken while the trail runs in. With a trail of 4 and a table speed of 1 that
    // is 4 / 10 + 0.1 = 0.5 s; the speed is negative, hence the absolute value.
    return Math.abs(this.originRoadLen / this.speed) + SHORT_LOCK;
  }

  private layTrail(): void {
    const [, trail, tail] = this.childs;
    // The trail is stretched about its middle, so it must sit at half its length to reach from the
    // head to the tail.
    trail.transform.localPositionY = this.roadLen / 2;
    trail.transform.localScaleY = this.roadLen;
    tail.transform.localPositionY = this.roadLen;
  }

  override update(): void {
    // The head falls until it is just below the mark and then rests; from there on the trail
    // shortens instead, by the same way per frame.
    if (this.height >= 0) {
      this.fall();
      return;
    }
    const way = Math.abs(this.speed * delta());
    this.roadLen = Math.max(0, this.roadLen - way);
    this.layTrail();
    if (this.state === PRESS_NOTE_STATE.press) this.hold(way);
    else if (this.state === PRESS_NOTE_STATE.miss) {
      if (this.roadLen === 0) this.miss(this.musicRoad);
    } else if (this.originRoadLen - this.roadLen > this.checkGoodRange) this.state = PRESS_NOTE_STATE.miss;
  }

  private hold(way: number): void {
    this.curScoreLen += way;
    // The press was payment one, so with a trail of 4 the others come at 0.8, 1.6, 2.4 and 3.2
    // held. The fifth ends the note with a fifth of the trail to spare, which is why a slightly
    // late press can still earn them all.
    if (this.curScoreLen < (this.curScoreIndex / this.scoreStageCount) * this.originRoadLen) return;
    this.curScoreIndex++;
    this.bCanDestory = this.curScoreIndex === this.scoreStageCount;
    this.pay(this.evaluate, this.musicRoad);
  }

  override checkOperation(operations: Operations): void {
    const own = operations[this.musicRoad] ?? [];
    const bTouched = own.length > 0;
    // The list has one press for each finger that is down, so lifting one of two fingers doesn't
    // let go.
    const bPressed = own.includes(MUSIC_OPERATION.press);
    const bLetGo = this.state === PRESS_NOTE_STATE.press && !bPressed;
    // A missed one gives way as soon as the road is touched again.
    if (bLetGo || (this.state === PRESS_NOTE_STATE.miss && bTouched)) {
      this.state = PRESS_NOTE_STATE.miss;
      this.miss(this.musicRoad);
      return;
    }
    if (this.state !== PRESS_NOTE_STATE.waiting || !bPressed) return;
    this.evaluate = this.evaluateHere();
    if (this.evaluate === none) return;
    this.state = PRESS_NOTE_STATE.press;
    this.pay(this.evaluate, this.musicRoad);
  }
}

/** Tap both roads together. It pays once and cheers twice. */
export class MusicNoteDoubleClick extends MusicNote {
  protected readonly type = MUSIC_NOTE_TYPE.DOUBLE_CLICK;
  musicRoadOther = 0;

  override create(road: number, otherRoad: number): number {
    this.start(road, this.manager.getDoubleClickScores());
    this.musicRoadOther = otherRoad;
    const other = this.manager.getBornPoint(otherRoad).transform.position;
    const distance = other.x - this.transform.position.x;
    this.addLook(1);
    const link = this.addLook(2);
    link.transform.localPositionX = distance / 2;
    link.transform.localScaleX = distance;
    this.addLook(3).transform.localPositionX = distance;
    return SHORT_LOCK;
  }

  protected override materialOf(index: number): Partial<MusicMaterial> {
    return index === 2 ? { uvSpeed: new Vector2(1, 1) } : {};
  }

  override update(): void {
    this.fall();
    if (this.height < -this.checkGoodRange) this.miss(this.musicRoad, this.musicRoadOther);
  }

  override checkOperation(operations: Operations): void {
    const roads = [this.musicRoad, this.musicRoadOther];
    // Both taps must be in the lists in the same frame; their short life there is all the
    // tolerance that two fingers get.
    if (!roads.every((road) => operations[road]?.includes(MUSIC_OPERATION.click))) return;
    const evaluate = this.evaluateHere();
    if (evaluate === none) return;
    this.bCanDestory = true;
    // Cheering on two roads raises the combo by two, though the score is added once.
    this.pay(evaluate, ...roads);
  }
}
