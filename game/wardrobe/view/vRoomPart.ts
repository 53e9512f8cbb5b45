import type { Image, Node2D } from '../../../engine/2d';
import { layoutH, loadImg, mgrCfg, type ScaleButton } from '../../../script/qzframework';
import { CellView, mgrGuide, nodeNames } from '../../../script/qzframework/view';
import { mgrAd } from '../../platform/mgrAd';
import { addPartTags } from '../../widgets/partTags';
import { vStarLevelItem } from '../../widgets/vStarLevelItem';
import { isOwned, mgrPart } from '../mgrPart';
import type { ListedPart } from '../roomParts';

export const TRIAL_EVENT = 'stage_try';
const TAG_SIZE = 20;
const TAG_SPACE = 5;
const STAR_SCALE = 0.7;
/** There are four colours of worth, and five stars. */
const MOST_WORTH = 4;

/** A piece of clothing in the list, and what the panel knows of it. */
export interface RoomPartData extends ListedPart {
  fOnClickPart(partId: number): void;
  fIsSelected(partId: number): boolean;
  fIsRecommend(partId: number): boolean;
  fIsTry(partId: number): boolean;
}

/** Cell of the dress-up list. */
export class vRoomPart extends CellView<RoomPartData> {
  override sourceName = 'node/vRoomPart';
  override exportNodeNames = nodeNames(`
    CC_buttonBg CC_ImageIcon CC_boxTagLayout CC_spriteSelected CC_spriteTry CC_spriteAdTag
    CC_spriteRecommend CC_spriteNew CC_spriteStarLevel CC_spriteWindow CC_spriteMark
  `);
  buttonBg!: ScaleButton;
  ImageIcon!: Image;
  boxTagLayout!: Node2D;
  spriteSelected!: Node2D;
  spriteTry!: Node2D;
  spriteAdTag!: Node2D;
  spriteRecommend!: Node2D;
  spriteNew!: Node2D;
  spriteStarLevel!: Node2D;
  spriteWindow!: Image;
  spriteMark!: Node2D;
  private stars: vStarLevelItem | null = null;

  constructor() {
    super(150, 180);
  }

  override onOpened(): void {
    this.buttonBg.fOnClick = () => this.onTouchBg();
    super.onOpened();
  }

  protected show({ partId, fIsSelected, fIsRecommend, fIsTry }: RoomPartData): void {
    const part = mgrCfg.get_from_part_db(partId)!;
    loadImg(this.ImageIcon, part.icon);
    for (const tag of [...this.boxTagLayout.children]) tag.destroy();
    addPartTags(this.boxTagLayout, partId, TAG_SIZE);
    layoutH(this.boxTagLayout, TAG_SPACE);
    this.spriteWindow.skin = `ui/kit/window_${Math.min(part.level, MOST_WORTH)}.png`;
    this.spriteSelected.visible = fIsSelected(partId);
    this.spriteMark.visible = this.spriteSelected.visible;
    if (!this.stars) {
      this.stars = this.spriteStarLevel.addChild(new vStarLevelItem({}));
      this.stars.scale(STAR_SCALE);
    }
    this.stars.fillByData(part.level);
    this.spriteRecommend.visible = fIsRecommend(partId);
    const bOwned = isOwned(partId);
    this.spriteAdTag.visible = !bOwned && !fIsTry(partId) && mgrAd.preCheckCanTriggerAdEvent(TRIAL_EVENT);
    this.spriteNew.visible = mgrPart.isNewPart(partId);
    this.spriteTry.visible = !bOwned;
    mgrGuide.registerGuideNode(`vRoomDialog.part${partId}`, this);
  }

  private onTouchBg(): void {
    if (!this.data) return;
    const { partId, fOnClickPart } = this.data;
    fOnClickPart(partId);
    mgrPart.deleteNewPart(partId);
    this.sendMsg('MSG_GUIDE_EVENT', { id: `vRoomDialog.clickPart${partId}` });
  }
}
