/*
 * Draws a card for one suit, with its pieces counted and its score for a given stage, and offers
 * the helpers behind those figures. The ready dialog uses the same helpers to choose which suits
 * get a card and to compute the power, so card and total agree.
 */
import type { Image, Label, Node2D } from '../../../../engine/2d';
import { loadImg, mgrCfg, type ScaleButton } from '../../../../script/qzframework';
import { CellView, mgrGuide } from '../../../../script/qzframework/view';
import { isOwned } from '../../../wardrobe/mgrPart';
import { mgrStage } from '../../../wardrobe/mgrStage';

export interface SuitCardData {
  suitId: number;
  /** The monster's taste. */
  stageId: number;
  fOnClick(suitId: number): void;
  fIsSelected(suitId: number): boolean;
}

/**
 * An unknown suit has no pieces rather than failing, so the owned ones are empty too.
 */
const partsOf = (suitId: number) => mgrCfg.get_from_suit_db(suitId)?.partIds ?? [];

export const ownedPartsOf = (suitId: number) => partsOf(suitId).filter(isOwned);

/** What a monster thinks of the pieces that she has of a suit. */
export const scoreOfSuit = (suitId: number, stageId: number) =>
  Math.floor(mgrStage.calcScore(stageId, ownedPartsOf(suitId)));

/** A suit to dance in. */
export class vMonsterSuitCard extends CellView<SuitCardData> {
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

  constructor() {
    super(190, 356);
  }

  override onOpened(): void {
    // Takes the suit from the data present at the tap; an empty cell ignores it.
    this.buttonBg.fOnClick = () => this.data?.fOnClick(this.data.suitId);
    mgrGuide.registerGuideNode('vMonsterReadyDialog.suit1', this.buttonBg.__node);
    super.onOpened();
  }

  protected show({ suitId, stageId, fIsSelected }: SuitCardData): void {
    // Unlike partsOf, this needs the suit to be in the table.
    const { icon, artName } = mgrCfg.get_from_suit_db(suitId)!;
    loadImg(this.imageSuit, icon);
    loadImg(this.imageName, artName);
    // Owned pieces before all pieces: four of six read "4/6". The score below counts the owned
    // ones alone.
    this.labelCount.text = `${ownedPartsOf(suitId).length}/${partsOf(suitId).length}`;
    this.labelPower.text = String(scoreOfSuit(suitId, stageId));
    this.spriteSelect.visible = fIsSelected(suitId);
  }
}
