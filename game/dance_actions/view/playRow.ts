import type { Node2D } from '../../../engine/2d';
import { AD_EVENT_ID, rowsOf } from '../../../script/qzframework';
import { ReuseList } from '../../../script/qzframework/view';
import { mgrAd } from '../../platform/mgrAd';
import { offerFirst } from '../../platform/view/videoOffer';
import { mgrDanceEditor } from '../mgrDanceEditor';
import { type PlayPlaceData, vSynthetiseEditorLockItem } from './vSynthetiseEditorLockItem';

export const FREE_PLACE = AD_EVENT_ID.VIDEO.ad_unlock_editor_pos;
const COLUMNS = 15;
/** Places that stand before the one that is danced. */
const PLACES_BEFORE = 4;

/** What the row asks and tells. */
type Composition = Pick<PlayPlaceData, 'fGetActionId' | 'fOnClose' | 'fOnClickAction' | 'fIsShowClose'>;

/** The row of places that a dance is composed in. */
export class PlayRow {
  private readonly list: ReuseList<PlayPlaceData>;

  constructor(box: Node2D) {
    this.list = box.addChild(new ReuseList<PlayPlaceData>(0, 1, COLUMNS));
    this.list.size(box.width, box.height);
    this.list.setItemClass(vSynthetiseEditorLockItem);
    this.list.setHorizontalMoveEnable(true);
  }

  /** The first closed place can be opened by a video. */
  fill(composition: Composition): void {
    const places = rowsOf('custom_play_pos_db');
    const offered = offerFirst(FREE_PLACE, places, ({ id }) => !mgrDanceEditor.isUnlocked(id));
    this.list.setDatas(
      places.map((place) => ({
        ...composition,
        index: place.id - 1,
        bThisCanAdUnlock: place === offered,
        fOnAdUnlock: (slot) => mgrAd.triggerAdEvent(FREE_PLACE, { willUnlockIndex: slot }, true),
      })),
    );
    this.list.scrollTo(0);
  }

  refresh(): void {
    this.list.refresh();
  }

  private get cells(): vSynthetiseEditorLockItem[] {
    return this.list.getAllCells() as vSynthetiseEditorLockItem[];
  }

  get isReady(): boolean {
    return this.cells.every(({ isReady }) => isReady);
  }

  /** A tile can only fly to a place that is laid out. */
  layOut(place: number): void {
    if (!this.cells.some(({ index }) => index === place)) this.list.scrollTo(place - PLACES_BEFORE);
  }

  scrollTowards(place: number): void {
    this.list.tweenTo(Math.max(place - PLACES_BEFORE, 0));
  }
}
