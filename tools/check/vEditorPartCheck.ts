import type { Node2D } from '../../engine/2d';
import type { Node3D } from '../../engine/3d';
import { PartType } from '../../game/avatar/partType';
import { mgrCfg } from '../../script/qzframework';
import { SceneBase } from '../../script/qzframework/view';
import { type ClothingEntry, vEditorDynamicBonePart } from '../bones/boneCells';
import { onDrag } from '../common/dragModel';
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
    const hair = mgrCfg.getDbAndSortByField('part_db', 'id').filter(({ type }) => type === PartType.hair);
    const fOnClickPart = () => this.onClickPart();
    listIn<ClothingEntry>(this.boxList, vEditorDynamicBonePart, ROWS).setDatas(
      hair.map(({ id }) => ({ partId: id, fOnClickPart })),
    );
    onDrag(this.boxBg, (dx) => this.partMode?.transform.rotate({ x: 0, y: dx, z: 0 }));
  }

  private onClickPart(): void {
    this.partMode?.destroy();
    this.partMode = null;
  }
}
