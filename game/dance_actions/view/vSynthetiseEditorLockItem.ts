import type { Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import { CustomTween, mgrCfg, type ScaleButton } from '../../../script/qzframework';
import { CellView, mgrTip, stagePointOf } from '../../../script/qzframework/view';
import { mgrDanceEditor } from '../mgrDanceEditor';
import { vSynthetiseItem } from './vSynthetiseItem';

/** A place of the composing row. It counts from 0, but as a slot of the tables from 1. */
export interface PlayPlaceData {
  index: number;
  /** 0 while the place is empty. */
  fGetActionId(index: number): number;
  fOnClose(index: number): void;
  fOnClickAction(index: number): void;
  bThisCanAdUnlock: boolean;
  fOnAdUnlock(slot: number): void;
  fIsShowClose(): boolean;
}

/**
 * Seven fit the row, so that a beginner sees her first locked place. The place lies at the foot of the cell; above it
 * is room for a finger on the tile's cross.
 */
const CELL = { width: 77, height: 122 };
const TILE_SCALE = 1.06;
const GROW_MS = 300;
const BLINK_MS = 500;
const CURSOR_Z = 100;

export class vSynthetiseEditorLockItem extends CellView<PlayPlaceData> {
  override sourceName = 'node/vSynthetiseEditorLockItem';
  override exportNodeNames = ['CC_buttonLock', 'CC_spriteLock', 'CC_spriteAdUnlock', 'CC_spriteCursor'];
  buttonLock!: ScaleButton;
  spriteLock!: Node2D;
  spriteAdUnlock!: Node2D;
  spriteCursor!: Node2D;
  private tile: vSynthetiseItem | null = null;

  constructor() {
    super(CELL.width, CELL.height);
  }

  get index(): number {
    return this.data?.index ?? -1;
  }

  /** Whether it can be seen, with its tile. */
  get isReady(): boolean {
    return Boolean(this.tile?.bResLoaded);
  }

  override onOpened(): void {
    this.spriteCursor.alpha = 0;
    this.buttonLock.fOnClick = () => this.onClickPlace();
    this.registerListeners({
      MSG_EDITOR_PLAYING_ACTION: ({ index }) => this.showCursor(index === this.index),
      MSG_PLAY_LIST_DANCE_ACTION_POP: (pop) => {
        if (pop.index !== this.index || !this.tile) return;
        const { tile } = this;
        tile.shrink();
        pop.callback(stagePointOf(tile), () => tile.grow(GROW_MS));
      },
    });
    super.onOpened();
  }

  protected show({
    index,
    bThisCanAdUnlock,
    fGetActionId,
    fIsShowClose,
    fOnClose,
    fOnClickAction,
  }: PlayPlaceData): void {
    const bClosed = !mgrDanceEditor.isUnlocked(index + 1);
    this.buttonLock.enabled = bClosed;
    this.spriteLock.visible = bClosed && !bThisCanAdUnlock;
    this.spriteAdUnlock.visible = bClosed && bThisCanAdUnlock;
    const tile = this.tile ?? this.addTile();
    const actionId = fGetActionId(index);
    this.showTile(actionId > 0);
    tile.fillByData({
      index,
      actionId,
      bShowClose: fIsShowClose(),
      fOnClickClose: () => {
        fOnClose(index);
        this.showTile(fGetActionId(index) > 0);
      },
      fOnClickAction: () => {
        fOnClickAction(index);
      },
    });
  }

  /** A tile covers its place, which takes no touch meanwhile. */
  private showTile(bShown: boolean): void {
    this.tile!.visible = bShown;
    this.buttonLock.__node.touchEnabled = !bShown;
  }

  private addTile(): vSynthetiseItem {
    const { x, y } = this.buttonLock.__node;
    this.tile = this.nodeResource!.addChild(new vSynthetiseItem()).pos(x, y).scale(TILE_SCALE);
    return this.tile;
  }

  private onClickPlace(): void {
    const slot = this.index + 1;
    if (this.spriteAdUnlock.visible) this.data!.fOnAdUnlock(slot);
    else if (!mgrDanceEditor.isUnlocked(slot))
      mgrTip.showMsgTip(`${mgrCfg.get_from_custom_play_pos_db(slot, 'reqBaseLevel')}级解锁!`);
  }

  /** It blinks while this place's action is danced. */
  private showCursor(bBlinks: boolean): void {
    const cursor = this.spriteCursor;
    if (!bBlinks) {
      CustomTween.to(cursor, { alpha: 0 }, BLINK_MS).start();
      return;
    }
    cursor.zOrder = CURSOR_Z;
    cursor.alpha = 0;
    CustomTween.to(cursor, { alpha: 1 }, BLINK_MS, Ease.sineOut)
      .to({ alpha: 0 }, BLINK_MS, Ease.sineIn)
      .start(0);
  }
}
