import type { Image } from '../../../../engine/2d';
import { loadImg, mgrCfg } from '../../../../script/qzframework';
import { CellView } from '../../../../script/qzframework/view';
import { vStarLevelItem } from '../../../widgets/vStarLevelItem';

/** Scale of the stars for each point of the cell's width: five of them just fit. */
const STAR_SCALE = 0.007;

/** Cell of the order game: a piece of clothing and its stars. The file names the picture `CC_imageIcon`. */
export abstract class PartCell<Data extends { partId: number }> extends CellView<Data> {
  imageIcon!: Image;

  private stars: vStarLevelItem | null = null;

  constructor(size: number) {
    super(size, size);
  }

  override onOpened(): void {
    this.stars = this.nodeResource!.addChild(new vStarLevelItem());
    this.stars.scale(STAR_SCALE * this.width).pos(this.width / 2, this.height * 0.9);
    this.stars.touchEnabled = false;
    super.onOpened();
  }

  protected show({ partId }: Data): void {
    const part = mgrCfg.get_from_part_db(partId);
    if (!part) return;
    loadImg(this.imageIcon, part.icon);
    this.stars?.fillByData(part.level);
  }
}
