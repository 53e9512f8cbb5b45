import { type Label, type Node2D, stage } from '../../../engine/2d';
import { clamp, type Row, type ScaleButton } from '../../../script/qzframework';
import { mgrDirector, ReuseList, SceneBase, type WayBack } from '../../../script/qzframework/view';
import { mgrAd } from '../../platform/mgrAd';
import { mgrSdk } from '../../platform/mgrSdk';
import { pinBackButton } from '../../widgets/backButton';
import { mgrPart } from '../mgrPart';
import { type BookCardData, vIllustrateBookCard } from './vIllustrateBookCard';

const DOUBLE_REWARD = 'ad_suit_double_diamond';
const STAGE_NAME = '10003';
const STATIS_OPEN = 3000;
const MOST_CARDS = 10;
/** Height of the awning with the name below it. */
const ABOVE_CARDS = 214;
const LARGEST = 1.12;
const BLANK: BookCardData = { suitId: 0 };

/** The collection book: a card for each suit. */
export class vIllustrateScene extends SceneBase<WayBack & { suitId?: number }> {
  override sourceName = 'scene/vIllustrateScene';
  override exportNodeNames = [
    'CC_buttonClose',
    'CC_labelSuitName',
    'CC_boxList',
    'CC_buttonLeft',
    'CC_buttonRight',
  ];
  buttonClose!: ScaleButton;
  labelSuitName!: Label;
  boxList!: Node2D;
  buttonLeft!: ScaleButton;
  buttonRight!: ScaleButton;
  private suits: Row<'suit_db'>[] = [];
  private page = 0;
  private reuseList!: ReuseList<BookCardData>;

  override onOpened(): void {
    pinBackButton(this.buttonClose.__node);
    this.buttonClose.fOnClick = () => this.goBack();
    this.buttonLeft.fOnClick = () => this.turn(-1);
    this.buttonRight.fOnClick = () => this.turn(1);
    this.suits = mgrPart.getSuitDatas();
    this.buildList();
    this.page = Math.max(
      this.suits.findIndex(({ id }) => id === this.context.suitId),
      0,
    );
    this.reuseList.scrollTo(this.page);
    this.refreshPage();
    // A suit's missing piece leads to the shop, which opens over the book.
    this.registerListeners({ MSG_SHOP_BUY_SUCCESSED: () => this.reuseList.refresh() });
    mgrSdk.statisCommonEvent(STATIS_OPEN);
    mgrSdk.statisOnStageStart(STAGE_NAME);
  }

  private buildList(): void {
    const { width, height } = this.boxList;
    // A tall phone has room for a larger girl.
    this.boxList.scale(clamp((stage.height - ABOVE_CARDS) / height, 1, LARGEST));
    this.reuseList = this.boxList.addChild(new ReuseList<BookCardData>(0, 1, MOST_CARDS));
    this.reuseList.size(width, height);
    this.reuseList.setItemClass(vIllustrateBookCard);
    this.reuseList.setHorizontalMoveEnable(true);
    // Only the arrows turn the pages.
    this.reuseList.setTouchEnable(false);
    const fOnClick = (suitId: number) => this.openSuit(suitId);
    const fOnObtainReward = (suitId: number) => this.obtainReward(suitId);
    const cards = this.suits.map(({ id }) => ({ suitId: id, fOnClick, fOnObtainReward }));
    this.reuseList.setDatas([BLANK, ...cards, BLANK]);
  }

  private turn(by: number): void {
    this.page = clamp(this.page + by, 0, this.suits.length - 1);
    this.reuseList.tweenTo(this.page);
    this.refreshPage();
  }

  private refreshPage(): void {
    this.labelSuitName.text = this.suits[this.page]?.name ?? '';
    this.buttonLeft.__node.visible = this.page > 0;
    this.buttonRight.__node.visible = this.page < this.suits.length - 1;
  }

  private openSuit(suitId: number): void {
    const fOnClose = () => this.reuseList.refresh();
    mgrDirector.openDialog('vSuitPreviewDialog', { suitId, fOnClose }, true);
  }

  private obtainReward(suitId: number): void {
    if (!mgrPart.canObtainSuitReward(suitId)) return;
    const fOnClose = () => this.reuseList.refresh();
    if (mgrAd.preCheckCanTriggerAdEvent(DOUBLE_REWARD)) {
      mgrDirector.openDialog('vDoubleGotItemDialog', { suitId, fOnClose });
      return;
    }
    mgrPart.obtainSuitReward(suitId);
    this.reuseList.refresh();
  }

  private goBack(): void {
    const { backSceneName = 'vHubScene', backSceneContext } = this.context;
    mgrDirector.open2DScene(backSceneName, backSceneContext);
    mgrSdk.statisOnStageEnd(STAGE_NAME, 1);
  }
}
