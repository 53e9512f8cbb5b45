/*
 * Adds a tick to the clothing cell and keeps no state of its own: whether the part is packed is
 * asked of the dialog at each show().
 */
import type { Node2D } from '../../../../engine/2d';
import { PartCell } from './partCell';

export interface NeedPartData {
  partId: number;
  fIsFinished(partId: number): boolean;
}

/** What a customer wants; ticked once it is packed. */
export class vOrderNeedPart extends PartCell<NeedPartData> {
  override sourceName = 'node/vOrderNeedPart';
  override exportNodeNames = ['CC_imageIcon', 'CC_spriteFinished'];
  spriteFinished!: Node2D;

  constructor() {
    super(66);
  }

  override onOpened(): void {
    super.onOpened();
    // Keeps the tick above the stars, which super.onOpened() has just added.
    this.spriteFinished.zOrder = 1;
    // The game dialog sends this after noting the part, so the refresh already finds it packed.
    this.registerListeners({ MSG_REFRESH_ORDER_NEED_PART: () => this.refresh() });
  }

  protected override show(data: NeedPartData): void {
    super.show(data);
    this.spriteFinished.visible = data.fIsFinished(data.partId);
  }
}
