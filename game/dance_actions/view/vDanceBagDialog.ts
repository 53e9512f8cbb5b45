/*
 * Lists the bags of `dance_bag_db` and gives each cell the callbacks for its buttons. `fillData`
 * builds the cells' data, on opening and again after a deletion. Whether a bag is open or full is
 * not part of that data: the cells ask `mgrDanceEditor` when they are shown. A watched video comes
 * back as a message, which unlocks the bag and refreshes the list.
 */
import type { Node2D } from '../../../engine/2d';
import { AD_EVENT_ID, rowsOf, type ScaleButton } from '../../../script/qzframework';
import { DialogBase, mgrDirector, mgrTip, ReuseList } from '../../../script/qzframework/view';
import { mgrAd } from '../../platform/mgrAd';
import { mgrSdk } from '../../platform/mgrSdk';
import { offerFirst } from '../../platform/view/videoOffer';
import { mgrDanceEditor } from '../mgrDanceEditor';
import { type DanceBagItemData, vDanceBagItem } from './vDanceBagItem';

const { ad_free_unlock_dance_bag: FREE_BAG } = AD_EVENT_ID.VIDEO;
const ROWS = 10;
const SPACE = 10;
const STATIS = { open: 1000, play: 1001, go: 1002 };

/** The player's own dances: to see again on the hub's stage, or to delete. */
export class vDanceBagDialog extends DialogBase {
  override sourceName = 'dialog/vDanceBagDialog';
  override exportNodeNames = ['CC_buttonClose', 'CC_boxList'];
  buttonClose!: ScaleButton;
  boxList!: Node2D;
  private list!: ReuseList<DanceBagItemData>;

  override onOpened(): void {
    this.buttonClose.fOnClick = () => this.closeDialog();
    this.list = this.boxList.addChild(new ReuseList<DanceBagItemData>(1, 0, ROWS));
    this.list.size(this.boxList.width, this.boxList.height);
    this.list.setItemClass(vDanceBagItem);
    this.list.setSpaceY(SPACE);
    this.list.setVerticalMoveEnable(true);
    this.fillData();
    // Comes after `fillData`, so that the list has its rows before it is scrolled.
    this.showNewest();
    this.registerListeners({
      MSG_AD_EVENT_SUCCESSD: ({ adEventId, userData }) => {
        if (adEventId !== FREE_BAG) return;
        // `bagId` is what `fAdUnlock` handed to `triggerAdEvent`; it comes back with the success
        // message.
        mgrDanceEditor.unlockBagId(Number(userData.bagId));
        this.list.refresh();
      },
    });
    mgrSdk.statisCommonEvent(STATIS.open);
  }

  override onAnimationFinished(): void {
    mgrTip.showJumpOtherGameBanner(this, 'dance_bag_dialog');
  }

  /** A new dance takes the last free bag, which may lie far down the list. */
  private showNewest(): void {
    // Called just with ids from `getPhotoDatas`, hence the `!`.
    const savedAt = (bagId: number) => mgrDanceEditor.getPhotoData(bagId)!.timesnap;
    const [newest] = mgrDanceEditor.getPhotoDatas().sort((a, b) => savedAt(b) - savedAt(a));
    // Bag ids count from 1 and rows from 0, so bag 12 is at row 11. This needs table ids without
    // gaps. With no saved dance the list stays at its start.
    if (newest) this.list.scrollTo(newest - 1);
  }

  /** The first closed bag can be opened by a video. */
  private fillData(): void {
    const bagIds = rowsOf('dance_bag_db').map(({ id }) => id);
    const offered = offerFirst(FREE_BAG, bagIds, (bagId) => !mgrDanceEditor.bagIsUnlock(bagId));
    const bags = bagIds.map((bagId) => ({
      bagId,
      bAdUnlock: bagId === offered,
      fOnDelete: () => {
        // Delete first, then rebuild: the new data makes the cell show its bag as empty.
        mgrDanceEditor.deleteBagData(bagId);
        this.fillData();
      },
      fOnPlay: () => {
        this.closeDialog();
        this.sendMsg('MSG_PLAY_CUSTOM_DANCE', { bagId });
        mgrSdk.statisCommonEvent(STATIS.play);
      },
      fOnGo: () => {
        this.closeDialog();
        mgrDirector.warpSceneWidthEffect('vSynthetiseScene');
        mgrSdk.statisCommonEvent(STATIS.go);
      },
      fAdUnlock: () => mgrAd.triggerAdEvent(FREE_BAG, { bagId }, true),
    }));
    this.list.setDatas(bags);
  }
}
