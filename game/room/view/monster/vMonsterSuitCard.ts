import type { Image, Label, Node2D } from '../../../../engine/2d';
import { loadImg, mgrCfg, type ScaleButton } from '../../../../script/qzframework';
import { mgrGuide, ViewBase } from '../../../../script/qzframework/view';
import { isOwned } from '../../../wardrobe/mgrPart';
import { mgrStage } from '../../../wardrobe/mgrStage';

export interface SuitCardData {
  suitId: number;
  /** The monster's taste. */
  stageId: number;
  fOnClick(suitId: number): void;
  fIsSelected(suitId: number): boolean;
}

const partsOf = (suitId: number) => mgrCfg.get_from_suit_db(suitId)?.partIds ?? [];

export const ownedPartsOf = (suitId: number) => partsOf(suitId).filter(isOwned);

/** What a monster thinks of the pieces that she has of a suit. */
export const scoreOfSuit = (suitId: number, stageId: number) =>
  Math.floor(mgrStage.calcScore(stageId, ownedPartsOf(suitId)));

/** A suit to dance in. */
export class vMonsterSuitCard extends ViewBase {
  override sourceName = 'node/vMonsterSuitCard';
  override exportNodeNames = [
    'CC_buttonBg',
    'CC_imageSuit',
    'CC_imageName',
    'CC_labelCount',
    'CC_labelPower',
    'CC_spriteSelect',
  ];
  buttonBg!: ScaleButton;
  imageSuit!: Image;
  imageName!: Image;
  labelCount!: Label;
  labelPower!: Label;
  spriteSelect!: Node2D;
  private data: SuitCardData | null = null;

  constructor() {
    super({});
    this.size(190, 356);
    this.anchorX = 0;
    this.anchorY = 0;
  }

  override onOpened(): void {
    this.buttonBg.fOnClick = () => this.data?.fOnClick(this.data.suitId);
    mgrGuide.registerGuideNode('vMonsterReadyDialog.suit1', this.buttonBg.__node);
    this.refresh();
  }

  override fillByData(data: SuitCardData): void {
    this.data = data;
    if (this.bResLoaded) this.refresh();
  }

  private refresh(): void {
    if (!this.data) return;
    const { suitId, stageId, fIsSelected } = this.data;
    const { icon, artName } = mgrCfg.get_from_suit_db(suitId)!;
    loadImg(this.imageSuit, icon);
    loadImg(this.imageName, artName);
    this.labelCount.text = `${ownedPartsOf(suitId).length}/${partsOf(suitId).length}`;
    this.labelPower.text = String(scoreOfSuit(suitId, stageId));
    this.spriteSelect.visible = fIsSelected(suitId);
  }
}
