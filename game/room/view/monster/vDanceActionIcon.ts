import type { Image, Label, Node2D } from '../../../../engine/2d';
import { loadImg, mgrCfg, type ScaleButton } from '../../../../script/qzframework';
import { ViewBase } from '../../../../script/qzframework/view';

export interface DanceActionIconData {
  danceActionId: number;
  fightValue: number;
  fOnClick(danceActionId: number): void;
  /** Whether a friend dances it already. */
  fIsSelected(danceActionId: number): boolean;
}

/** A dance action in the bag. */
export class vDanceActionIcon extends ViewBase {
  override sourceName = 'node/vDanceActionIcon';
  override exportNodeNames = ['CC_buttonBg', 'CC_imageIcon', 'CC_labelPower', 'CC_spriteSelect'];
  buttonBg!: ScaleButton;
  imageIcon!: Image;
  labelPower!: Label;
  spriteSelect!: Node2D;
  private data: DanceActionIconData | null = null;

  constructor() {
    super({});
    this.size(108, 146);
    this.anchorX = 0;
    this.anchorY = 0;
  }

  override onOpened(): void {
    this.buttonBg.fOnClick = () => this.data?.fOnClick(this.data.danceActionId);
    this.refresh();
    this.registerListeners({ MSG_REFRESH_DANCE_ACTION_ICON: () => this.refresh() });
  }

  override fillByData(data: DanceActionIconData): void {
    this.data = data;
    if (this.bResLoaded) this.refresh();
  }

  private refresh(): void {
    if (!this.data) return;
    const { danceActionId, fightValue, fIsSelected } = this.data;
    loadImg(this.imageIcon, mgrCfg.get_from_dance_action_db(danceActionId, 'icon'));
    this.labelPower.text = String(fightValue);
    this.spriteSelect.visible = fIsSelected(danceActionId);
  }
}
