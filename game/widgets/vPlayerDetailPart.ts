/*
 * Shows one part in a list cell: its picture, its stars, and a tag when the player owns at least
 * one. A tap opens the item's detail dialog and hands it the data's `fOnRouter`.
 */
import type { Image, Node2D } from '../../engine/2d';
import { loadImg, mgrCfg, type ScaleButton } from '../../script/qzframework';
import { CellView, mgrTip } from '../../script/qzframework/view';
import { mgrPlayer } from '../economy/mgrPlayer';
import { vStarLevelItem } from './vStarLevelItem';

const STAR_SCALE = 0.7;

export interface DetailPartData {
  partId: number;
  /** The player goes where the part can be had. */
  fOnRouter(): void;
}

/** Cell of a list of what somebody wears. */
export class vPlayerDetailPart extends CellView<DetailPartData> {
  override sourceName = 'node/vPlayerDetailPart';
  override exportNodeNames = ['CC_buttonBg', 'CC_imageIcon', 'CC_boxStar', 'CC_spriteTagHaved'];
  buttonBg!: ScaleButton;
  imageIcon!: Image;
  boxStar!: Node2D;
  spriteTagHaved!: Node2D;
  private stars: vStarLevelItem | null = null;

  constructor() {
    super(122, 124);
  }

  override onOpened(): void {
    this.buttonBg.fOnClick = () => {
      if (this.data) mgrTip.showItemDetailDialog(this.data.partId, false, this.data.fOnRouter);
    };
    super.onOpened();
  }

  protected show({ partId }: DetailPartData): void {
    loadImg(this.imageIcon, mgrCfg.get_from_part_db(partId, 'icon'));
    // The star view is made at the first `show` and kept; later data only changes its level, so a
    // reused cell doesn't pile up rows of stars.
    if (!this.stars) {
      this.stars = this.boxStar.addChild(new vStarLevelItem({}));
      this.stars.scale(STAR_SCALE);
      this.stars.pos(this.boxStar.width / 2, this.boxStar.height / 2);
    }
    // A part without a level passes 0, and `vStarLevelItem` then hides its stars, as no index is
    // below 0.
    this.stars.fillByData(mgrCfg.get_from_part_db(partId, 'level') ?? 0);
    this.spriteTagHaved.visible = mgrPlayer.getItemAmount(partId) > 0;
  }
}
