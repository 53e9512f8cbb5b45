import type { Image } from '../../../../engine/2d';
import { loadImg, mgrCfg } from '../../../../script/qzframework';
import { ViewBase } from '../../../../script/qzframework/view';
import { vStarLevelItem } from '../../../widgets/vStarLevelItem';

/** Scale of the stars for each point of the cell's width: five of them just fit. */
const STAR_SCALE = 0.007;

/** Cell of the order game: a piece of clothing and its stars. The file names the picture `CC_imageIcon`. */
export abstract class PartCell<Data extends { partId: number }> extends ViewBase {
  imageIcon!: Image;
  protected data: Data | null = null;
  private stars: vStarLevelItem | null = null;

  constructor(size: number) {
    super({});
    this.size(size, size);
    this.anchorX = 0;
    this.anchorY = 0;
  }

  override onOpened(): void {
    this.stars = this.nodeResource!.addChild(new vStarLevelItem());
    this.stars.scale(STAR_SCALE * this.width).pos(this.width / 2, this.height * 0.9);
    this.stars.touchEnabled = false;
    this.refresh();
  }

  override fillByData(data: Data): void {
    this.data = data;
    if (this.bResLoaded) this.refresh();
  }

  protected refresh(): void {
    const part = mgrCfg.get_from_part_db(this.data?.partId ?? 0);
    if (!part) return;
    loadImg(this.imageIcon, part.icon);
    this.stars?.fillByData(part.level);
  }
}
