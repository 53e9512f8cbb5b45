/*
 * Lets the player drag dance-action tiles between the places of a board, merge or swap them, and
 * hand them to the heroine. Pointer events on one touch area become a single drag: a press picks
 * up the tile, moves carry it, and a release decides between dancing, merging, swapping and
 * gliding home. Levels come from mgrMerge; the tiles show them and are refilled by family and
 * place. The array of tiles is kept in place order, so a swap changes both the array and each
 * tile's soilIndex. Flights and merges end later, and check that their family is still on show
 * before they reveal a tile.
 */
import { Image, type Label, type Node2D, type PointerInfo } from '../../../engine/2d';
import { Ease, Tween } from '../../../engine/core';
import {
  CustomTween,
  isContain,
  loadImg,
  MODEL_ID,
  mgrCfg,
  mgrLoader,
  mgrSound,
  Timer,
  time,
} from '../../../script/qzframework';
import type { Point, ViewBase } from '../../../script/qzframework/view';
import { mgrMerge, soilId } from '../mgrMerge';
import { vSynthetiseItem } from './vSynthetiseItem';

/** Where a finger can do something, and what the player's doings lead to. */
export interface BoardParts {
  /** Holds places and tiles. */
  panel: Node2D;
  /**
   * Pointer events are heard here, and their stage coordinates are compared with the places and
   * the heroine.
   */
  touchArea: Node2D;
  /** Each has a child "lock". */
  places: readonly Node2D[];
  /**
   * In the order of places: entry 0 belongs to place 1.
   */
  unlockLabels: readonly Label[];
  heroine: Node2D;
  /** A tile was dropped on the heroine. */
  onDance(index: number): void;
  /**
   * The index is the place that was merged onto. Called while the twins still move, about half a
   * second before the new tile grows.
   */
  onMerged(index: number, bNew: boolean): void;
  /**
   * Closed and empty places are reported too; a click beside all places isn't.
   */
  onTap(index: number): void;
}

const TILE_SCALE = 1.45;
const GLIDE_MS = 150;
const GROW_MS = 300;
const FLY_MS = 500;
const FLIGHT_HEIGHT = 300;
const STEP_PICTURE = 'res/ui/merge/art41.png';
const STEP_SIZE = 76.5;

/** Two that merge part, and meet again. */
const TWIN_WAY = 30;
const TWIN_MS = 250;
/**
 * Equals the twins' whole way, 250 ms out and 250 ms back, so the new tile appears as they meet.
 * Change it together with TWIN_MS.
 */
const MERGE_SECONDS = 0.5;
const BORN_MS = 150;
const TWIN_Z = 10000;
const MERGE_SOUND = 118;

const HINT_SECONDS = 2;
const HINT_EVERY = 0.1;

interface Drag {
  pointerId: number;
  tile: vSynthetiseItem;
}

const middle = (a: Point, b: Point) => ({ x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 });

/** The places of one family of dance actions, and their tiles under the player's finger. */
export class ActionBoard {
  type = 0;
  /** By place. */
  private readonly tiles: vSynthetiseItem[];
  /**
   * Two spare tiles for the merge animation, with index 0 because no place has it. Each merge uses
   * them again, and they stay out of the tiles array, so locks and hints pass them by.
   */
  private readonly twins: readonly [vSynthetiseItem, vSynthetiseItem];
  /**
   * Null while no tile is held. The drag belongs to the pointer that began it; other fingers
   * neither move nor drop the tile.
   */
  private drag: Drag | null = null;
  /**
   * Time of the last press, move or release, or of the last hint.
   */
  private lastTouch = -1;

  constructor(
    private readonly view: ViewBase,
    private readonly parts: BoardParts,
  ) {
    const { panel, places, touchArea } = parts;
    this.tiles = places.map((place, i) => this.addTile(i + 1, place));
    this.twins = [this.addTile(0, panel), this.addTile(0, panel)];
    for (const twin of this.twins) Object.assign(twin, { zOrder: TWIN_Z, visible: false });
    touchArea.on('press', this, (pointer: PointerInfo) => this.onPress(pointer));
    touchArea.on('move', this, (pointer: PointerInfo) => this.onMove(pointer));
    touchArea.on('release', this, (pointer: PointerInfo) => this.onRelease(pointer));
    // Leaving the area counts as letting go at that point. If a release follows, it finds no drag
    // left to drop.
    touchArea.on('out', this, (pointer: PointerInfo) => this.onRelease(pointer));
    touchArea.on('click', this, ({ stageX, stageY }: PointerInfo) => {
      const index = this.placeAt({ x: stageX, y: stageY });
      if (index) parts.onTap(index);
    });
  }

  private addTile(index: number, { x, y }: Point): vSynthetiseItem {
    const tile = this.parts.panel.addChild(new vSynthetiseItem());
    tile.pos(x, y).scale(TILE_SCALE);
    // A tile must not take the pointer from touchArea, whose handlers do all the dragging.
    tile.touchEnabled = false;
    tile.fillByData({ index, actionId: 0, bShowClose: false });
    return tile;
  }

  get isReady(): boolean {
    return [...this.tiles, ...this.twins].every((tile) => tile.bResLoaded);
  }

  get isDragging(): boolean {
    return this.drag !== null;
  }

  /** Places count from 1. */
  tileAt(index: number): vSynthetiseItem {
    return this.tiles[index - 1];
  }

  private isOpen(index: number): boolean {
    return mgrMerge.isSoilUnlock(this.type, index);
  }

  private levelAt(index: number): number {
    return mgrMerge.getLevelByTypeIndex(this.type, index);
  }

  // ---- contents

  showType(type: number): void {
    // Set first, since locks and contents below are looked up by it, and flights and merges under
    // way compare it with the family they began in.
    this.type = type;
    if (this.drag) this.glideHome(this.letGo());
    for (const twin of this.twins) twin.visible = false;
    this.refreshLocks();
    for (const tile of this.tiles) {
      this.fill(tile);
      if (tile.bResLoaded) tile.rest();
    }
  }

  refreshLocks(): void {
    for (const [i, place] of this.parts.places.entries()) {
      const isOpen = this.isOpen(i + 1);
      place.getChildByName('lock')!.visible = !isOpen;
      this.parts.unlockLabels[i].text =
        `${mgrCfg.get_from_soil_db(soilId(this.type, i + 1), 'reqBaseLevel')}级解锁`;
      this.tiles[i].visible = isOpen;
    }
  }

  private fill(tile: vSynthetiseItem): void {
    const index = tile.soilIndex;
    const actionId = mgrMerge.getPartIdByTypeLevel(this.type, this.levelAt(index));
    tile.fillByData({ index, actionId, bShowClose: false });
  }

  /** A new action lies on its place unseen until its flight or merge ends. The player may take it up before. */
  private bear(tile: vSynthetiseItem, ms: number): void {
    if (this.drag?.tile !== tile) tile.grow(ms);
  }

  /** All tiles come out of nothing. */
  enter(after: number): void {
    for (const tile of this.tiles) tile.grow(GROW_MS, after);
  }

  /** A new action flies from a node of the panel to its place. */
  bring(index: number, from: Node2D, arrived: (tile: vSynthetiseItem) => void): void {
    // Kept for the landing: if another family is on show by then, the tile isn't grown, but the
    // callback is still called.
    const { type } = this;
    const tile = this.tileAt(index);
    tile.shrink();
    tile.visible = true;
    this.fill(tile);
    const end = this.parts.places[index - 1];
    const picture = this.parts.panel.addChild(new Image());
    picture.size(STEP_SIZE, STEP_SIZE).pos(from.x, from.y);
    picture.anchorX = 0.5;
    picture.anchorY = 0.5;
    picture.zOrder = TWIN_Z;
    loadImg(picture, STEP_PICTURE);
    this.view.add3DEffectAtFront(MODEL_ID.effect.eff_ui_star_trail, picture);
    // Control point of the curve, 300 above the middle of the way. From (100, 800) to (300, 600)
    // the middle is (200, 700) and the point (200, 400).
    const top = middle(from, end);
    top.y -= FLIGHT_HEIGHT;
    CustomTween.bezierCurveMotion(from, top, end, picture, FLY_MS)
      .callback(() => {
        picture.destroy();
        if (type === this.type) this.bear(tile, GROW_MS);
        arrived(tile);
      })
      .start();
  }

  // ---- the finger

  private placeAt(point: Point): number {
    // Beside all places findIndex gives -1, so 0 means none, and the third place gives 3. Callers
    // can therefore test the result for truth.
    return this.parts.places.findIndex((place) => isContain(place, point)) + 1;
  }

  private onPress({ id, stageX, stageY }: PointerInfo): void {
    this.lastTouch = time();
    const finger = { x: stageX, y: stageY };
    const index = this.placeAt(finger);
    if (this.drag || !index) return;
    const tile = this.tileAt(index);
    this.drag = { pointerId: id, tile };
    // Stops tweens that still run on the tile, such as a glide home, which would pull it away from
    // the finger.
    Tween.clear(tile);
    this.carry(tile, finger);
    // Raises the held tile by one step; letGo takes that step back, so the two have to stay
    // paired.
    tile.zOrder++;
    tile.lift(true);
    // It may be on its way to the heroine, who should dance it at once.
    const clip = mgrCfg.get_from_dance_action_db(tile.actionId, 'animationId');
    if (clip) mgrLoader.batchLoadResources([], [clip], () => {});
  }

  private onMove({ id, stageX, stageY }: PointerInfo): void {
    this.lastTouch = time();
    if (this.drag?.pointerId === id) this.carry(this.drag.tile, { x: stageX, y: stageY });
  }

  private onRelease({ id, stageX, stageY }: PointerInfo): void {
    this.lastTouch = time();
    if (this.drag?.pointerId !== id) return;
    this.drop(this.letGo(), { x: stageX, y: stageY });
  }

  /**
   * Ends the drag before anything is decided about the tile. Call it only while there is a drag.
   */
  private letGo(): vSynthetiseItem {
    const { tile } = this.drag!;
    this.drag = null;
    tile.zOrder--;
    tile.lift(false);
    return tile;
  }

  /** Whether a tile may be dropped on a place: both are open, and the tutorial doesn't mind. */
  private mayMeet({ soilIndex }: vSynthetiseItem, target: number): boolean {
    // A press doesn't ask whether its place is open, so the tile's own place is checked here as
    // well as the target. Target 0 means that the finger was over no place.
    if (!target || target === soilIndex || !this.isOpen(target) || !this.isOpen(soilIndex)) return false;
    return !mgrMerge.isBarredByGuide(soilIndex, target);
  }

  private carry(tile: vSynthetiseItem, finger: Point): void {
    const { x, y } = this.parts.panel.stageToLocal({ ...finger });
    tile.pos(x, y);
  }

  private drop(tile: vSynthetiseItem, point: Point): void {
    // The heroine comes first: where she overlaps a place, the drop counts as a dance. The tile
    // keeps its place and grows there again instead of gliding back.
    if (isContain(this.parts.heroine, point)) {
      this.putHome(tile);
      tile.grow(GROW_MS);
      this.parts.onDance(tile.soilIndex);
      return;
    }
    const target = this.placeAt(point);
    if (!this.mayMeet(tile, target)) {
      this.glideHome(tile);
      return;
    }
    // Read before the merge refills the tile, since the twins must show the action that was
    // merged, not what replaces it.
    const { soilIndex, actionId } = tile;
    const [bMerged, bNew] = mgrMerge.mergeItem(this.type, soilIndex, target);
    if (bMerged) this.merge(tile, this.tileAt(target), actionId, bNew);
    else this.swap(tile, this.tileAt(target));
  }

  // ---- moves

  private putHome(tile: vSynthetiseItem): void {
    const { x, y } = this.parts.places[tile.soilIndex - 1];
    tile.pos(x, y);
  }

  private glideHome(tile: vSynthetiseItem): void {
    const { x, y } = this.parts.places[tile.soilIndex - 1];
    CustomTween.to(tile, { x, y }, GLIDE_MS, Ease.sineOut).start();
  }

  private swap(tile: vSynthetiseItem, other: vSynthetiseItem): void {
    // The index must change before glideHome, which takes its goal from it. If the tiles of places
    // 2 and 5 trade, entries 1 and 4 of the array are exchanged too, which keeps tileAt right.
    [tile.soilIndex, other.soilIndex] = [other.soilIndex, tile.soilIndex];
    for (const each of [tile, other]) {
      this.tiles[each.soilIndex - 1] = each;
      this.glideHome(each);
    }
  }

  private merge(tile: vSynthetiseItem, target: vSynthetiseItem, actionId: number, bNew: boolean): void {
    const { type } = this;
    // The levels have already changed in mergeItem, so both tiles can be filled with the new state
    // at once; the target stays shrunk until the twins have met.
    this.fill(tile);
    this.putHome(tile);
    target.shrink();
    this.fill(target);
    const { x, y } = this.parts.places[target.soilIndex - 1];
    for (const [twin, way] of [
      [this.twins[0], TWIN_WAY],
      [this.twins[1], -TWIN_WAY],
    ] as const) {
      twin.fillByData({ index: 0, actionId, bShowClose: false });
      twin.visible = true;
      twin.pos(x, y);
      CustomTween.to(twin, { x: x + way }, TWIN_MS, Ease.sineOut)
        .to({ x }, TWIN_MS, Ease.sineIn)
        .callback(() => {
          twin.visible = false;
        })
        .start();
    }
    const appear = () => {
      // With another family on show, the tile already stands for something else, and sound, effect
      // and growth would be out of place.
      if (type !== this.type) return;
      mgrSound.play(MERGE_SOUND);
      this.view.add3DEffectAtFront(MODEL_ID.effect.eff_ui_hecheng_hit, target, 2);
      this.bear(target, BORN_MS);
    };
    Timer.callLater(MERGE_SECONDS, appear, this.view);
    this.parts.onMerged(target.soilIndex, bNew);
  }

  // ---- hints

  /** Whenever the player does nothing for a while, the lowest pair says that it could merge. */
  startHints(): void {
    Timer.callLoop(HINT_EVERY, () => this.hint(), this.view);
  }

  /**
   * Called on every tick, but does nothing until HINT_SECONDS have gone by without a touch.
   * Setting lastTouch then spaces further hints by the same time.
   */
  private hint(): void {
    if (this.drag || time() - this.lastTouch < HINT_SECONDS) return;
    this.lastTouch = time();
    // A new action that still flies can't be seen on its place yet.
    const levels = this.tiles.map((tile) => (tile.isGone ? 0 : this.levelAt(tile.soilIndex)));
    // Keeps each level that already occurred earlier in the list. Levels 3, 1, 3, 1, 0 leave 3 and
    // 1, so places 2 and 4 pulse for level 1. Without a pair Math.min gives Infinity, which no
    // level equals.
    const pairs = levels.filter((level, i) => level > 0 && levels.indexOf(level) !== i);
    const lowest = Math.min(...pairs);
    for (const [i, tile] of this.tiles.entries()) if (levels[i] === lowest) tile.pulse();
  }
}
