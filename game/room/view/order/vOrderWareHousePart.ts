import { CustomTween, mgrSound, type ScaleButton } from '../../../../script/qzframework';
import type { Point } from '../../../../script/qzframework/view';
import { PartCell } from './partCell';

export interface WareHousePartData {
  partId: number;
  level: number;
  /** Whether the customer wants it; `stagePoint` is the middle of the cell. */
  fOnClick(partId: number, stagePoint: Point): boolean;
}

const WRONG_SOUND = 113;
const SWING = 8;

/** A piece of the heroine's clothes on the shelf. A tap packs it, if it is wanted. */
export class vOrderWareHousePart extends PartCell<WareHousePartData> {
  override sourceName = 'node/vOrderWareHousePart';
  override exportNodeNames = ['CC_imageIcon', 'CC_buttonBg'];
  buttonBg!: ScaleButton;

  constructor() {
    super(100);
  }

  override onOpened(): void {
    super.onOpened();
    this.buttonBg.fOnClick = () => this.onTouchBg();
  }

  private onTouchBg(): void {
    if (!this.data || this.data.fOnClick(this.data.partId, this.localToStage({ x: 50, y: 50 }))) return;
    mgrSound.play(WRONG_SOUND);
    new CustomTween(this.nodeResource!)
      .to({ rotation: SWING }, 100)
      .to({ rotation: -SWING }, 200)
      .to({ rotation: SWING }, 200)
      .to({ rotation: 0 }, 100)
      .start();
  }
}
