/*
 * Shows the owned actions of one family in a scrolling list and passes a picked one on through a
 * callback. A call of show filters the action table, fills the list and marks the tab; isReady and
 * grow then work on the cells of that list.
 */
import type { Node2D } from '../../../engine/2d';
import { rowsOf, type ScaleButton } from '../../../script/qzframework';
import { type Point, ReuseList } from '../../../script/qzframework/view';
import { mgrPlayer } from '../../economy/mgrPlayer';
import { type OwnedActionData, vSynthetiseItemSelect } from './vSynthetiseItemSelect';

const LINES = 2;
const COLUMNS = 30;
const SPACE = { x: 10, y: 20 };
/**
 * EditorControls slides its panel for 500 ms; the cells wait 200 ms longer.
 */
const CELLS_AFTER_MS = 700;
const CELL_MS = 300;

/** The actions that the player has, one family at a time. */
export class OwnedActions {
  private readonly list: ReuseList<OwnedActionData>;

  constructor(
    box: Node2D,
    private readonly tabs: readonly ScaleButton[],
    private readonly onPick: (actionId: number, from: Point) => void,
  ) {
    this.list = box.addChild(new ReuseList<OwnedActionData>(0, LINES, COLUMNS));
    this.list.size(box.width, box.height);
    this.list.setItemClass(vSynthetiseItemSelect);
    this.list.setSpaceX(SPACE.x);
    this.list.setSpaceY(SPACE.y);
    this.list.setHorizontalMoveEnable(true);
  }

  /** Families count from 1, as their tabs do. */
  show(family: number): void {
    const owned = rowsOf('dance_action_db').filter(
      ({ id, type }) => type === family && mgrPlayer.getItemAmount(id) > 0,
    );
    this.list.setDatas(
      owned.map(({ id }) => ({
        index: 0,
        actionId: id,
        bShowClose: false,
        bShowLevel: true,
        // The cell's index is dropped, as it is 0 for all of them; the action's id tells them
        // apart.
        fOnClickAction: (actionId, _index, from) => this.onPick(actionId, from),
      })),
    );
    this.list.scrollTo(0);
    // The first child of a tab serves as its mark: family 2 shows that of the tab at index 1 and
    // hides the others.
    for (const [i, tab] of this.tabs.entries()) tab.__node.getChildAt(0)!.visible = i + 1 === family;
  }

  private get cells(): vSynthetiseItemSelect[] {
    return this.list.getAllCells() as vSynthetiseItemSelect[];
  }

  get isReady(): boolean {
    // True for an empty list, so a family without owned actions holds nothing up.
    return this.cells.every(({ bResLoaded }) => bResLoaded);
  }

  /** Once the panel that they lie on has come. */
  grow(): void {
    for (const cell of this.cells) cell.grow(CELL_MS, CELLS_AFTER_MS);
  }
}
