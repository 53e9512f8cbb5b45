import { type Image, type Label, type Node2D, stage } from '../../../engine/2d';
import {
  clamp,
  loadImg,
  mgrCfg,
  type QZProgressBar,
  registerTouchHander,
  type ScaleButton,
  Timer,
} from '../../../script/qzframework';
import { CellView, mgrTip, nodeNames } from '../../../script/qzframework/view';
import { mgrPart } from '../mgrPart';

const WIDTH = 333;
const SMALLEST = 0.8;
const FRAME = 0.016;

export interface BookCardData {
  /** 0: a blank card at an end of the book. */
  suitId: number;
  fOnClick?(suitId: number): void;
  fOnObtainReward?(suitId: number): void;
}

/** A suit in the collection book; the nearer to the middle, the larger. */
export class vIllustrateBookCard extends CellView<BookCardData> {
  override sourceName = 'node/vIllustrateBookCard';
  override exportNodeNames = nodeNames(`
    CC_spritePerson CC_progressBar CC_labelProgress CC_buttonReward CC_labelRewardAmount CC_spriteGeted
    CC_buttonComment CC_labelCommentAmount
  `);
  spritePerson!: Image;
  progressBar!: QZProgressBar;
  labelProgress!: Label;
  buttonReward!: ScaleButton;
  labelRewardAmount!: Label;
  spriteGeted!: Node2D;
  buttonComment!: ScaleButton;
  labelCommentAmount!: Label;

  constructor() {
    super(WIDTH, 680);
  }

  override onOpened(): void {
    const open = () => this.data?.fOnClick?.(this.data.suitId);
    registerTouchHander(this.spritePerson, (touch) => {
      if (touch.isClick) open();
    });
    this.buttonComment.fOnClick = open;
    this.buttonReward.fOnClick = () => this.data?.fOnObtainReward?.(this.data.suitId);
    super.onOpened();
    Timer.callLoop(FRAME, () => this.growInTheMiddle(), this);
  }

  protected show({ suitId }: BookCardData): void {
    const suit = mgrCfg.get_from_suit_db(suitId);
    this.nodeResource!.visible = suit !== undefined;
    if (!suit) return;
    loadImg(this.spritePerson, suit.icon);
    const [owned, total] = mgrPart.getSuitProgress(suitId);
    this.progressBar.progress = owned / total;
    this.labelProgress.text = `${owned}/${total}`;
    this.labelRewardAmount.text = `x${suit.collectionRewards[0]?.[1] ?? 0}`;
    const bTaken = mgrPart.isSuitRewardGeted(suitId);
    mgrTip.showBadgeWithNumber(this.buttonReward.__node, owned >= total && !bTaken ? 1 : 0);
    this.spriteGeted.visible = bTaken;
    this.labelCommentAmount.text = String(mgrPart.getBarrageCount(suitId));
  }

  private growInTheMiddle(): void {
    const content = this.nodeResource!;
    const half = stage.width / 2;
    const { x } = content.localToStage({ x: content.width / 2, y: 0 });
    const fromMiddle = Math.abs(x - half);
    content.scale(1 - (1 - SMALLEST) * Math.min(1, fromMiddle / half));
    // Only an edge of the next card would show, behind the arrow: a card's width away it has gone.
    content.alpha = clamp(3 * (1 - fromMiddle / WIDTH), 0, 1);
    content.touchEnabled = content.alpha > 0.5;
  }
}
