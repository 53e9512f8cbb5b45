/*
 * Draws one place of a friend: its style, lock, bonus and the dance action put there. The action
 * is not part of the data but fetched through fGetDanceActionId on each draw, so
 * MSG_DANCE_CONTAINER_REFRESH is enough to show a new distribution.
 */
import type { Image, Label, Node2D } from '../../../../engine/2d';
import { loadImg, mgrCfg } from '../../../../script/qzframework';
import { CellView, nodeNames } from '../../../../script/qzframework/view';
import { mgrRole } from '../../../economy/mgrRole';

export interface DanceContainerData {
  danceContainerId: number;
  /** 0: none. */
  fGetDanceActionId(danceContainerId: number): number;
}

/** A place for one of a friend's dance actions; its colour says which family fits. */
export class vDanceContainerItem extends CellView<DanceContainerData> {
  override sourceName = 'node/vDanceContainerItem';
  override exportNodeNames = nodeNames(`
    CC_spriteStyle1 CC_spriteStyle2 CC_spriteStyle3 CC_imageIconBg CC_imageIcon CC_spriteBonus CC_labelBonus
    CC_spriteLock CC_labelLevel
  `);
  spriteStyle1!: Node2D;
  spriteStyle2!: Node2D;
  spriteStyle3!: Node2D;
  imageIconBg!: Image;
  imageIcon!: Image;
  spriteBonus!: Node2D;
  labelBonus!: Label;
  spriteLock!: Node2D;
  labelLevel!: Label;

  constructor() {
    super(90, 90);
  }

  override onOpened(): void {
    super.onOpened();
    this.registerListeners({ MSG_DANCE_CONTAINER_REFRESH: () => this.refresh() });
  }

  protected show({ danceContainerId, fGetDanceActionId }: DanceContainerData): void {
    const { danceType, unlockLevel, additionPersent } = mgrCfg.get_from_dance_container_db(danceContainerId)!;
    const styles = [this.spriteStyle1, this.spriteStyle2, this.spriteStyle3];
    // Types count from 1 and the array from 0: danceType 2 shows spriteStyle2 alone, and a type
    // outside 1 to 3 hides all three.
    for (const [index, style] of styles.entries()) style.visible = index + 1 === danceType;
    const bLocked = mgrRole.level < unlockLevel;
    this.spriteLock.visible = bLocked;
    this.labelLevel.text = `${unlockLevel}级`;
    // A factor, not a percentage: 1.15 reads "15%", rounded because 1.15 * 100 falls just short of
    // 115 in floating point. A factor of 1 or less hides the bonus.
    this.spriteBonus.visible = additionPersent > 1;
    this.labelBonus.text = `${Math.round(additionPersent * 100 - 100)}%`;
    // A locked place looks up 0, the same id that stands for an empty one, so whatever is assigned
    // to it isn't drawn.
    const action = mgrCfg.get_from_dance_action_db(bLocked ? 0 : fGetDanceActionId(danceContainerId));
    this.imageIconBg.visible = action !== undefined;
    this.imageIcon.visible = action !== undefined;
    loadImg(this.imageIconBg, action?.bgIcon);
    loadImg(this.imageIcon, action?.icon);
  }
}
