import type { Label, Node2D } from '../../../engine/2d';
import { CustomTween, formatTime, type ScaleButton, Timer } from '../../../script/qzframework';
import { DialogBase, mgrGuide, mgrTip, type Point } from '../../../script/qzframework/view';

const FLY_MS = 500;

export const PREVIEW_NODES = [
  'CC_spriteBg',
  'CC_boxOffer',
  'CC_boxWait',
  'CC_labelWait',
  'CC_buttonSure',
  'CC_buttonSkip',
  'CC_buttonClose',
];

interface PreviewContext {
  /** The point of the stage that it comes from. */
  wPos: Point;
  sureCallback(): void;
  cancleCallback(): void;
}

/**
 * What waits at the counter, an order or a monster: it flies out of the thing that was tapped. While there is nothing
 * to do it shows how long that will last, and turns by itself when something comes.
 */
export abstract class PreviewDialog extends DialogBase<PreviewContext> {
  spriteBg!: Node2D;
  boxOffer!: Node2D;
  boxWait!: Node2D;
  labelWait!: Label;
  buttonSure!: ScaleButton;
  buttonSkip!: ScaleButton;
  buttonClose!: ScaleButton;

  /** The tutorial's names: of the button, and of its being pressed. */
  protected abstract readonly guideNames: { button: string; click: string };
  /** The remote switch of the banner of other games. */
  protected abstract readonly bannerSwitch: string;

  protected abstract secondsLeft(): number;
  protected abstract showOffer(): void;
  /** There is nothing to do here: somewhere else there is. */
  protected abstract goElsewhere(): void;

  override onOpened(): void {
    this.buttonSure.fOnClick = () => this.accept();
    this.buttonSkip.fOnClick = () => this.goElsewhere();
    this.buttonClose.fOnClick = () => this.cancel();
    mgrGuide.registerGuideNode(this.guideNames.button, this.buttonSure.__node);
    this.fillData();
    Timer.callLoop(1, () => this.fillData(), this);
    this.flyIn();
  }

  private fillData(): void {
    const seconds = this.secondsLeft();
    this.boxWait.visible = seconds > 0;
    this.boxOffer.visible = seconds <= 0;
    if (seconds > 0) this.labelWait.text = formatTime(Math.floor(seconds), '%H:%M:%S');
    else this.showOffer();
  }

  private flyIn(): void {
    const { spriteBg } = this;
    const parent = spriteBg.parent!;
    const home = parent.localToStage({ x: spriteBg.x, y: spriteBg.y });
    const start = parent.stageToLocal({ x: this.context.wPos.x, y: this.context.wPos.y });
    spriteBg.pos(start.x, start.y).scale(0);
    CustomTween.jumpTo(spriteBg, home, 1, FLY_MS, () =>
      mgrTip.showJumpOtherGameBanner(this, this.bannerSwitch),
    );
  }

  private accept(): void {
    this.closeDialog();
    this.context.sureCallback();
    this.sendMsg('MSG_GUIDE_EVENT', { id: this.guideNames.click });
  }

  protected cancel(): void {
    this.closeDialog();
    this.context.cancleCallback();
  }
}
