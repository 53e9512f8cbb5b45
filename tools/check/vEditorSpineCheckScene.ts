/*
 * Lists the rows of `spine_db`, shows the figure whose id is clicked, and plays the animations
 * clicked in a second list. `onOpened` has to run first: it makes `animationList`, which each
 * click on a figure fills anew. `spine` holds the one figure on show; a new click replaces it, and
 * the animation cells act on whatever it holds at that moment.
 */
import type { Node2D } from '../../engine/2d';
import { mgrCfg, QZSkeleton, rowsOf } from '../../script/qzframework';
import { mgrDirector, type ReuseList, SceneBase } from '../../script/qzframework/view';
import { listIn } from '../common/listIn';
import { TextCell } from '../common/textCell';

const ROWS = 20;
const CELL_WIDTH = 124;
/** The columns l1 to l12: the names of a figure's animations, up to the first that is empty. */
const ANIMATIONS = Array.from({ length: 12 }, (_, i) => `l${i + 1}` as 'l1');

interface SpineEntry {
  spineId: string;
  onClickSpine: (spineId: string) => void;
}

class vEditorSpineItem extends TextCell<SpineEntry> {
  constructor() {
    super(CELL_WIDTH);
  }
  protected override textOf({ spineId }: SpineEntry): string {
    return spineId;
  }
  protected override onPick({ spineId, onClickSpine }: SpineEntry): void {
    onClickSpine(spineId);
  }
}

interface AnimationEntry {
  animationId: string;
  onClickAnimation: (animationId: string) => void;
}

class vEditorAnimationItem extends TextCell<AnimationEntry> {
  constructor() {
    super(CELL_WIDTH);
  }
  protected override textOf({ animationId }: AnimationEntry): string {
    return animationId;
  }
  protected override onPick({ animationId, onClickAnimation }: AnimationEntry): void {
    onClickAnimation(animationId);
  }
}

/** Plays the 2D figures of the table, and each of their animations. */
export class vEditorSpineCheckScene extends SceneBase {
  override sourceName = 'scene/vEditorSpineCheckScene';
  override exportNodeNames = ['CC_boxSpineList', 'CC_boxAnimationList'];
  boxSpineList!: Node2D;
  boxAnimationList!: Node2D;
  spine: QZSkeleton | null = null;
  private animationList!: ReuseList<AnimationEntry>;

  override onOpened(): void {
    this.animationList = listIn(this.boxAnimationList, vEditorAnimationItem, ROWS);
    const onClickSpine = (spineId: string) => this.onClickSpine(spineId);
    const spines = rowsOf('spine_db').map(({ id }) => ({ spineId: id, onClickSpine }));
    listIn<SpineEntry>(this.boxSpineList, vEditorSpineItem, ROWS).setDatas(spines);
  }

  private onClickSpine(spineId: string): void {
    const row = mgrCfg.get_from_spine_db(spineId)!;
    const names = ANIMATIONS.map((column) => row[column]);
    // With `idle`, `walk` and then an empty column, `end` is 2 and two names are listed; names
    // after the gap are left out. When all twelve are filled, `findIndex` gives -1, which must not
    // reach `slice`, as it would cut off the last name.
    const end = names.findIndex((name) => !name);
    // Only one figure is kept: without this the former one would stay on the stage behind the new
    // one.
    this.spine?.destroy();
    this.spine = QZSkeleton.create(spineId)!;
    // Beneath the lists, which lie higher in the file.
    this.nodeResource!.addChild(this.spine).pos(mgrDirector.width / 2, mgrDirector.height);
    const onClickAnimation = (name: string) => this.spine?.playAnimation(name);
    this.animationList.setDatas(
      names.slice(0, end < 0 ? undefined : end).map((animationId) => ({ animationId, onClickAnimation })),
    );
  }
}
