/*
 * Draws one bag in one of three states: full (picture, play, delete), open but empty (go), or
 * closed (lock, and the video button if this bag is the offered one). `show` works the state out
 * from `mgrDanceEditor`, and clicks go to the callbacks in the cell's data.
 */
import type { Image, Node2D } from '../../../engine/2d';
import type { ScaleButton } from '../../../script/qzframework';
import { CellView } from '../../../script/qzframework/view';
import { mgrDanceEditor } from '../mgrDanceEditor';

export interface DanceBagItemData {
  bagId: number;
  /** A video opens it. */
  bAdUnlock: boolean;
  fOnDelete(bagId: number): void;
  fOnPlay(bagId: number): void;
  fOnGo(bagId: number): void;
  fAdUnlock(bagId: number): void;
}

/** A bag: its dance, or what can be done to fill it. */
export class vDanceBagItem extends CellView<DanceBagItemData> {
  override sourceName = 'node/vDanceBagItem';
  override exportNodeNames = [
    'CC_imagePic',
    'CC_buttonPlay',
    'CC_buttonDelete',
    'CC_spriteLock',
    'CC_buttonGo',
    'CC_buttonAdUnlock',
  ];
  imagePic!: Image;
  buttonPlay!: ScaleButton;
  buttonDelete!: ScaleButton;
  spriteLock!: Node2D;
  buttonGo!: ScaleButton;
  buttonAdUnlock!: ScaleButton;

  constructor() {
    super(326, 204);
  }

  override onOpened(): void {
    // `this.data` is read at the click, not kept from the opening, because the list hands a reused
    // cell other bags. A cell without data ignores the click.
    this.buttonPlay.fOnClick = () => this.data?.fOnPlay(this.data.bagId);
    this.buttonDelete.fOnClick = () => this.data?.fOnDelete(this.data.bagId);
    this.buttonGo.fOnClick = () => this.data?.fOnGo(this.data.bagId);
    this.buttonAdUnlock.fOnClick = () => this.data?.fAdUnlock(this.data.bagId);
    super.onOpened();
  }

  protected show({ bagId, bAdUnlock }: DanceBagItemData): void {
    const bOpen = mgrDanceEditor.bagIsUnlock(bagId);
    // Full implies open, so the three states exclude each other.
    const bFull = bOpen && mgrDanceEditor.getPhotoData(bagId) !== undefined;
    // Null also wipes the picture that a reused cell still has from its former bag.
    this.imagePic.texture = (bFull && mgrDanceEditor.getTextureByBagId(bagId)) || null;
    this.spriteLock.visible = !bOpen;
    this.buttonPlay.__node.visible = bFull;
    this.buttonDelete.__node.visible = bFull;
    this.buttonGo.__node.visible = bOpen && !bFull;
    this.buttonAdUnlock.__node.visible = !bOpen && bAdUnlock;
  }
}
