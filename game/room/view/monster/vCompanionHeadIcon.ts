import type { Image, Label, Node2D } from '../../../../engine/2d';
import { loadImg, mgrCfg, type ScaleButton } from '../../../../script/qzframework';
import { ViewBase } from '../../../../script/qzframework/view';
import { mgrRole } from '../../../economy/mgrRole';

export interface CompanionData {
  roleId: number;
  fOnClick(roleId: number): void;
  fIsSelected(roleId: number): boolean;
}

/** A friend who dances along, from some level on. */
export class vCompanionHeadIcon extends ViewBase {
  override sourceName = 'node/vCompanionHeadIcon';
  override exportNodeNames = [
    'CC_buttonBg',
    'CC_imageIcon',
    'CC_spriteSelect',
    'CC_spriteLock',
    'CC_labelLevel',
  ];
  buttonBg!: ScaleButton;
  imageIcon!: Image;
  spriteSelect!: Node2D;
  spriteLock!: Node2D;
  labelLevel!: Label;
  private data: CompanionData | null = null;

  constructor() {
    super({});
    this.size(108, 108);
    this.anchorX = 0;
    this.anchorY = 0;
  }

  override onOpened(): void {
    this.buttonBg.fOnClick = () => this.data?.fOnClick(this.data.roleId);
    this.refresh();
  }

  override fillByData(data: CompanionData): void {
    this.data = data;
    if (this.bResLoaded) this.refresh();
  }

  private refresh(): void {
    if (!this.data) return;
    const { headIcon, unlockLevel } = mgrCfg.get_from_companion_db(this.data.roleId)!;
    loadImg(this.imageIcon, headIcon);
    this.spriteSelect.visible = this.data.fIsSelected(this.data.roleId);
    this.spriteLock.visible = mgrRole.level < unlockLevel;
    this.imageIcon.alpha = this.spriteLock.visible ? 0.5 : 1;
    this.labelLevel.text = `${unlockLevel}级`;
  }
}
