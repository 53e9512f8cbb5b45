import { mgrCfg } from './cfg/mgrCfg';
import { Const } from './const';
import { drawing } from './drawing';
import { Timer } from './timer';

/** What the dialogs of a got item or piece take. */
export interface GotItemContext
  extends Pick<GotItemTipData, 'itemId' | 'amount' | 'amountSteps' | 'orderOfQueue' | 'bFromAd'> {
  /** The point of the stage that it comes from. */
  wPos?: { x: number; y: number };
  bCanShareVideo?: boolean;
  fOnClose?: () => void;
}

/** What opens or shows the presentations; the manager of tips gives it. */
export interface GotItemPresenter {
  openDialog(name: 'vGotPartDialog' | 'vGotItemDialog', context: GotItemContext): unknown;
  showItemTip(itemId: number, amount: number): void;
  showGotItemEffect(itemId: number, amount: number, stagePoint: { x: number; y: number }): void;
}

export interface GotItemTipData {
  itemId: number;
  /** Below 0 it is a loss. */
  amount: number;
  amountSteps?: unknown[];
  /** Its fields go to the dialog; its `fOnClose` runs when the dialog has closed. */
  customerContext?: Partial<GotItemContext> | null;
  /** Number of tips ahead of this one when it was added to the default queue. */
  orderOfQueue?: number;
  bFromAd?: boolean;
}

/** Items with an id below 100 are bookkeeping and get no presentation, except these. */
const SHOWN_BELOW_100 = new Set<number>([
  Const.ITEM_ID_WISHPOOL_EXCHANGE,
  Const.ITEM_ID_ENERGY,
  Const.ITEM_ID_GARDEN_WATER,
  Const.ITEM_ID_GARDEN_FERTILIZER,
  Const.ITEM_ID_GOLD,
  Const.ITEM_ID_DIAMONDS,
  Const.ITEM_ID_SYNTHETISE_MAT,
]);
const FIRST_ALWAYS_SHOWN = 100;
const LOSS_SECONDS = 0.5;
const EFFECT_SECONDS = 2;

/**
 * Presents what the player gets and loses, one thing after another: a dialog for a gain, a small tip for a
 * loss, a flight to the counter for experience. Groups have queues of their own beside the default one.
 */
export class GotItemQueues {
  /** The default queue is the first; others are reused when they are empty. */
  readonly gotItemQueues: GotItemTipData[][] = [[]];
  /** Indices of the queues that present something now. */
  readonly gotItemDialogShowingFlags = new Set<number>();

  constructor(private readonly presenter: GotItemPresenter) {}

  get defaultGotItemQueue(): GotItemTipData[] {
    return this.gotItemQueues[0];
  }

  /** Adds a tip behind those that wait. */
  add(tip: GotItemTipData): void {
    const orderOfQueue = this.defaultGotItemQueue.length + (this.gotItemDialogShowingFlags.has(0) ? 1 : 0);
    this.defaultGotItemQueue.push({ ...tip, orderOfQueue });
    this._tryShowGotItemDialog();
  }

  /** Adds a tip that comes next, before those that wait. */
  insert(tip: GotItemTipData): void {
    this.defaultGotItemQueue.unshift(tip);
    this._tryShowGotItemDialog();
  }

  /** Adds tips that are presented in order, beside the default queue. */
  addGroup(tips: readonly GotItemTipData[]): void {
    let queue = this.gotItemQueues.find((each, index) => index > 0 && each.length === 0);
    if (!queue) {
      queue = [];
      this.gotItemQueues.push(queue);
    }
    queue.push(...tips);
    this._tryShowGotItemDialog();
  }

  get isAllDisplayed(): boolean {
    return (
      this.gotItemDialogShowingFlags.size === 0 && this.gotItemQueues.every((queue) => queue.length === 0)
    );
  }

  /** Starts the next presentation of every queue that is free. */
  _tryShowGotItemDialog(): void {
    for (const [index, queue] of this.gotItemQueues.entries()) {
      if (this.gotItemDialogShowingFlags.has(index)) continue;
      const tip = queue.shift();
      if (!tip) continue;
      this.gotItemDialogShowingFlags.add(index);
      const { itemId, amount } = tip;
      if (amount < 0) {
        this.presenter.showItemTip(itemId, amount);
        Timer.callLater(LOSS_SECONDS, () => this.goOn(index));
      } else if (itemId === Const.ITEM_ID_INTERACTION_EXP) {
        const { width, height } = drawing.stage;
        this.presenter.showGotItemEffect(itemId, amount, { x: width / 2, y: (height * 3) / 5 });
        Timer.callLater(EFFECT_SECONDS, () => this.goOn(index));
        return;
      } else if (itemId < FIRST_ALWAYS_SHOWN && !SHOWN_BELOW_100.has(itemId)) {
        this.goOn(index);
        return;
      } else this.openDialog(index, tip);
    }
  }

  private goOn(index: number): void {
    this.gotItemDialogShowingFlags.delete(index);
    this._tryShowGotItemDialog();
  }

  private openDialog(index: number, tip: GotItemTipData): void {
    const { customerContext, bFromAd, orderOfQueue, itemId, amount, amountSteps } = tip;
    const name = mgrCfg.get_from_part_db(itemId) ? 'vGotPartDialog' : 'vGotItemDialog';
    this.presenter.openDialog(name, {
      ...customerContext,
      bFromAd,
      orderOfQueue,
      itemId,
      amount,
      amountSteps,
      fOnClose: () => {
        this.gotItemDialogShowingFlags.delete(index);
        try {
          customerContext?.fOnClose?.();
        } finally {
          this._tryShowGotItemDialog();
        }
      },
    });
  }
}
