/*
 * Draws one cell in a list of dance actions: its icon, its fight value and a selection mark. The
 * cell holds no selection state; it asks the fIsSelected callback of its data on each draw. A
 * change made elsewhere therefore appears once MSG_REFRESH_DANCE_ACTION_ICON makes it refresh.
 */
import type { Image, Label, Node2D } from '../../../../engine/2d';
import { loadImg, mgrCfg, type ScaleButton } from '../../../../script/qzframework';
import { CellView } from '../../../../script/qzframework/view';

export interface DanceActionIconData {
  danceActionId: number;
  fightValue: number;
  fOnClick(danceActionId: number): void;
  /** Whether a friend dances it already. */
  fIsSelected(danceActionId: number): boolean;
}

/** A dance action in the bag. */
export class vDanceActionIcon extends CellView<DanceActionIconData> {
  override sourceName = 'node/vDanceActionIcon';
  override exportNodeNames = ['CC_buttonBg', 'CC_imageIcon', 'CC_labelPower', 'CC_spriteSelect'];
  buttonBg!: ScaleButton;
  imageIcon!: Image;
  labelPower!: Label;
  spriteSelect!: Node2D;

  constructor() {
    super(108, 146);
  }

  override onOpened(): void {
    // Reads the data at the moment of the tap, so the id is that of the action now in the cell;
    // without data a tap does nothing.
    this.buttonBg.fOnClick = () => this.data?.fOnClick(this.data.danceActionId);
    super.onOpened();
    this.registerListeners({ MSG_REFRESH_DANCE_ACTION_ICON: () => this.refresh() });
  }

  protected show({ danceActionId, fightValue, fIsSelected }: DanceActionIconData): void {
    loadImg(this.imageIcon, mgrCfg.get_from_dance_action_db(danceActionId, 'icon'));
    this.labelPower.text = String(fightValue);
    this.spriteSelect.visible = fIsSelected(danceActionId);
  }
}
