import type { Node2D } from '../../engine/2d';
import type { Node3D } from '../../engine/3d';
import { PartType } from '../../game/avatar/partType';
import { SceneBase } from '../../script/qzframework/view';
import { type ClothingEntry, clothingEntries, vEditorDynamicBonePart } from '../bones/boneCells';
import { dragTurns } from '../common/dragModel';
import { listIn } from '../common/listIn';

const ROWS = 10;

/** Lists the hair styles. A model that whoever opens the scene puts into `partMode` can be turned by a finger. */
export class vEditorPartCheck extends SceneBase {
  override sourceName = 'scene/vEditorPartCheck';
  override exportNodeNames = ['CC_boxList', 'CC_boxBg'];
  boxList!: Node2D;
  boxBg!: Node2D;
  partMode: Node3D | null = null;

  override onOpened(): void {
    const parts = clothingEntries(PartType.hair, () => this.onClickPart());
    listIn<ClothingEntry>(this.boxList, vEditorDynamicBonePart, ROWS).setDatas(parts);
    dragTurns(this.boxBg, () => this.partMode);
  }

  private onClickPart(): void {
    this.partMode?.destroy();
    this.partMode = null;
  }
}
