import type { Image, Node2D } from '../../engine/2d';
import { loadImg, mgrCfg, type ScaleButton } from '../../script/qzframework';
import { mgrTip, ViewBase } from '../../script/qzframework/view';
import { mgrPlayer } from '../economy/mgrPlayer';
import { vStarLevelItem } from './vStarLevelItem';

const STAR_SCALE = 0.7;

export interface DetailPartData {
  partId: number;
  /** The player goes where the part can be had. */
  fOnRouter(): void;
}

/** Cell of a list of what somebody wears. */
export class vPlayerDetailPart extends ViewBase {
  override sourceName = 'node/vPlayerDetailPart';
  override exportNodeNames = ['CC_buttonBg', 'CC_imageIcon', 'CC_boxStar', 'CC_spriteTagHaved'];
  buttonBg!: ScaleButton;
  imageIcon!: Image;
  boxStar!: Node2D;
  spriteTagHaved!: Node2D;
  private data: DetailPartData | null = null;
  private stars: vStarLevelItem | null = null;

  constructor() {
    super({});
    this.size(122, 124);
    this.anchorX = 0;
    this.anchorY = 0;
  }

  override onOpened(): void {
    this.buttonBg.fOnClick = () => {
      if (this.data) mgrTip.showItemDetailDialog(this.data.partId, false, this.data.fOnRouter);
    };
    this.refresh();
  }

  override fillByData(data: DetailPartData): void {
    this.data = data;
    if (this.bResLoaded) this.refresh();
  }

  private refresh(): void {
    if (!this.data) return;
    const { partId } = this.data;
    loadImg(this.imageIcon, mgrCfg.get_from_part_db(partId, 'icon'));
    if (!this.stars) {
      this.stars = this.boxStar.addChild(new vStarLevelItem({}));
      this.stars.scale(STAR_SCALE);
      this.stars.pos(this.boxStar.width / 2, this.boxStar.height / 2);
    }
    this.stars.fillByData(mgrCfg.get_from_part_db(partId, 'level') ?? 0);
    this.spriteTagHaved.visible = mgrPlayer.getItemAmount(partId) > 0;
  }
}
