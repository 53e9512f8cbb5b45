/*
 * Shows a ready-made dance with its name, its icon and a counter of the steps the player owns. The
 * counter joins three sources: the table rows lead to a dance template, and the player's items
 * tell which of its steps are owned. A click passes the row's id to the dialog.
 */
import type { Image, Label } from '../../../engine/2d';
import { loadImg, mgrCfg, type ScaleButton } from '../../../script/qzframework';
import { CellView } from '../../../script/qzframework/view';
import { mgrDance } from '../../dance/mgrDance';
import { mgrPlayer } from '../../economy/mgrPlayer';

export interface DanceBuildItemData {
  /** A row of `dance_preview_db`. */
  id: number;
  fOnClick(id: number): void;
}

/** A dance to look at, and how many of its steps the player has. */
export class vDanceBuildItem extends CellView<DanceBuildItemData> {
  override sourceName = 'node/vDanceBuildItem';
  override exportNodeNames = ['CC_imageIcon', 'CC_buttonPlay', 'CC_labelName', 'CC_labelProgess'];
  imageIcon!: Image;
  buttonPlay!: ScaleButton;
  labelName!: Label;
  labelProgess!: Label;

  constructor() {
    super(184, 354);
  }

  override onOpened(): void {
    this.buttonPlay.fOnClick = () => this.data?.fOnClick(this.data.id);
    super.onOpened();
  }

  protected show(data: DanceBuildItemData): void {
    const row = mgrCfg.get_from_dance_preview_db(data.id);
    if (!row) return;
    this.labelName.text = row.name;
    loadImg(this.imageIcon, row.icon);
    const template = mgrCfg.get_from_dance_db(row.danceId, 'editorDanceId') ?? '';
    // Without a template there are no steps, and the counter reads 0/0.
    const steps = mgrDance.getDanceInfoByName(template)?.danceAnis ?? [];
    // Steps are counted, not different actions: for the steps A, B, A a player who owns just A
    // sees 2/3. How many she has of A makes no difference.
    const owned = steps.filter(
      ({ animationId }) => mgrPlayer.getItemAmount(mgrDance.animationId2danceId[animationId] ?? 0) > 0,
    );
    this.labelProgess.text = `${owned.length}/${steps.length}`;
  }
}
