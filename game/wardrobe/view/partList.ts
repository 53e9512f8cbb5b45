import type { Node2D } from '../../../engine/2d';
import { mgrCfg, mgrLoader } from '../../../script/qzframework';
import { mgrGuide, ReuseList } from '../../../script/qzframework/view';
import type { PartType } from '../../avatar/partType';
import { mgrAd } from '../../platform/mgrAd';
import { reportOffer } from '../../platform/view/videoOffer';
import { mgrStage } from '../mgrStage';
import { canTryMore, listParts } from '../roomParts';
import { type RoomPartData, TRIAL_EVENT, vRoomPart } from './vRoomPart';

const ROW_SPACE = -10;
const MOST_ROWS = 10;

/** What she dresses for, and what becomes of a piece that is tapped. */
interface Wearer extends Pick<RoomPartData, 'fOnClickPart' | 'fIsSelected'> {
  /** The commission that she dresses for. */
  stageId?: number;
  /** True in free wear. */
  bFree: boolean;
}

/** The list of the clothes of one type that she may choose from. */
export class PartList extends ReuseList<RoomPartData> {
  selectedType: PartType | null = null;
  /** Tried on through an advert, while the panel lives. */
  readonly tryPartIds: number[] = [];

  /** Fills the box; `spriteEmpty` shows when there is nothing to choose from. */
  constructor(
    boxPartList: Node2D,
    private readonly spriteEmpty: Node2D,
    private readonly wearer: Wearer,
  ) {
    super(1, 0, MOST_ROWS);
    boxPartList.addChild(this);
    this.size(boxPartList.width, boxPartList.height);
    this.setItemClass(vRoomPart);
    this.setSpaceY(ROW_SPACE);
    this.setVerticalMoveEnable(!mgrGuide.isGuiding());
  }

  showType(type: PartType): void {
    const bSame = type === this.selectedType;
    this.selectedType = type;
    const { tryPartIds } = this;
    const { stageId, bFree, fOnClickPart, fIsSelected } = this.wearer;
    const bTrials = mgrAd.preCheckCanTriggerAdEvent(TRIAL_EVENT) && canTryMore(tryPartIds);
    if (stageId && bTrials)
      for (const _part of mgrStage.getRecommendPartByStageAndType(stageId, type)) reportOffer(TRIAL_EVENT);
    const listed = listParts({ type, stageId, bFree, tryPartIds, bTrials });
    this.spriteEmpty.visible = listed.length === 0;
    if (!bSame) this.setScroll(0);
    const fIsRecommend = (partId: number) => this.isRecommmend(partId);
    const fIsTry = (partId: number) => this.isTry(partId);
    this.setDatas(listed.map((part) => ({ ...part, fOnClickPart, fIsSelected, fIsRecommend, fIsTry })));
    // What she sees she will tap: it should be there when she does.
    for (const { partId } of listed)
      for (const modelId of mgrCfg.get_from_part_db(partId)!.modelId)
        mgrLoader.loadModeWithModeId(modelId, () => {}, this);
  }

  /** After the player has got new clothes, or may try on others. */
  rebuild(): void {
    if (this.selectedType) this.showType(this.selectedType);
  }

  /** Whether it is among the best for the commission. */
  isRecommmend(partId: number): boolean {
    const { stageId } = this.wearer;
    const type = mgrCfg.get_from_part_db(partId, 'type');
    if (!stageId || !type) return false;
    return mgrStage.getRecommendPartByStageAndType(stageId, type).some((best) => best.partId === partId);
  }

  isTry(partId: number): boolean {
    return this.tryPartIds.includes(partId);
  }
}
