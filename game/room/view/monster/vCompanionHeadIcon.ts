/*
 * Shows a friend's head in a list cell, with the mark of being chosen, the lock and the level
 * needed. The list's owner passes in both callbacks with the data; the choice is asked for only in
 * show, so a change is seen once the cell is shown again.
 */
import type { Image, Label, Node2D } from '../../../../engine/2d';
import { loadImg, mgrCfg, type ScaleButton } from '../../../../script/qzframework';
import { CellView } from '../../../../script/qzframework/view';
import { mgrRole } from '../../../economy/mgrRole';

export interface CompanionData {
  roleId: number;
  fOnClick(roleId: number): void;
  fIsSelected(roleId: number): boolean;
}

/** A friend who dances along, from some level on. */
export class vCompanionHeadIcon extends CellView<CompanionData> {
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

  constructor() {
    super(108, 108);
  }

  override onOpened(): void {
    // Reads the data at the time of the press, so a cell that has been given another friend
    // reports that one. A locked friend is reported too.
    this.buttonBg.fOnClick = () => this.data?.fOnClick(this.data.roleId);
    super.onOpened();
  }

  protected show(data: CompanionData): void {
    const { headIcon, unlockLevel } = mgrCfg.get_from_companion_db(data.roleId)!;
    loadImg(this.imageIcon, headIcon);
    this.spriteSelect.visible = data.fIsSelected(data.roleId);
    // Open from the very level on: with an unlock level of 5, a player at 4 sees the lock and one
    // at 5 does not.
    this.spriteLock.visible = mgrRole.level < unlockLevel;
    this.imageIcon.alpha = this.spriteLock.visible ? 0.5 : 1;
    this.labelLevel.text = `${unlockLevel}级`;
  }
}
