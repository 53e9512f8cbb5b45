import { mgrGuide } from '../../../script/qzframework/view';
import { type SynthetiseItemData, vSynthetiseItem } from './vSynthetiseItem';

export interface OwnedActionData extends SynthetiseItemData {
  bShowLevel: boolean;
}

/** An action of the player's in the dance editor's list. */
export class vSynthetiseItemSelect extends vSynthetiseItem<OwnedActionData> {
  override sourceName = 'node/vSynthetiseItemSelect';

  constructor() {
    super();
    this.size(94, 94);
    this.anchorX = 0;
    this.anchorY = 0;
  }

  override refresh(): void {
    super.refresh();
    if (!this.data?.bShowLevel) this.spriteLevelTip.visible = false;
    mgrGuide.registerGuideNode(`vDanceEditorScene.item${this.actionId}`, this);
  }

  protected override onClickAction(): void {
    const { actionId } = this;
    super.onClickAction();
    this.sendMsg('MSG_GUIDE_EVENT', { id: `vDanceEditorScene.clickItem${actionId}` });
  }
}
