/*
 * Sends her to another activity, either the one named by the context or the first whose gauge has
 * run empty. For learning, work and dancing an empty gauge means that she is rested; for eating it
 * means hunger. The choice is made once on opening, and the picture, the text and the go button
 * all follow it.
 */
import type { Image, Label, Node2D } from '../../../engine/2d';
import type { ScaleButton } from '../../../script/qzframework';
import { DialogBase } from '../../../script/qzframework/view';
import { NATIVE_NODES, type NativeBlock, startNativeBlock } from '../../platform/view/nativeBlock';
import { goToNeed } from '../goToNeed';
import { gauges, NEEDS, type Need } from '../interactionGauge';

const EMBED = 'em_skip_tip';
/** An empty gauge, in units. */
const EMPTY = 0.5;

/**
 * Not a mere look: `getProgress` lets the passed time fall off and saves. Time takes whole units
 * only, so a fraction can remain; 0.4 counts as empty, 1 doesn't.
 */
const isEmpty = (need: Need) => gauges[need].getProgress() <= EMPTY;

/** She has had enough of this, or is too hungry for it: where to now? */
export class vInteractionMostTipDialog extends DialogBase<{ willGoName?: Need }> implements NativeBlock {
  override sourceName = 'dialog/vInteractionMostTipDialog';
  override exportNodeNames = [
    'CC_labelContent',
    'CC_buttonGo',
    'CC_buttonClose',
    'CC_spriteEating',
    'CC_spriteLearn',
    'CC_spriteWork',
    'CC_spriteDance',
  ].concat(NATIVE_NODES);
  labelContent!: Label;
  buttonGo!: ScaleButton;
  buttonClose!: ScaleButton;
  spriteEating!: Node2D;
  spriteLearn!: Node2D;
  spriteWork!: Node2D;
  spriteDance!: Node2D;
  spriteNativeEmbed!: Node2D;
  spriteNativeIcon!: Image;
  labelNativeTitle!: Label;
  labelNativeDesc!: Label;
  labelNativeGo!: Label;

  /** Whether there is something that she hasn't done for long. Hunger alone doesn't count. */
  static canShow(): boolean {
    return (['learn', 'work', 'dance'] as const).some(isEmpty);
  }

  override onOpened(): void {
    const { willGoName } = this.context;
    // A named need wins even if its gauge isn't empty, as when she is sent to eat below 20
    // percent. Otherwise the order decides: with learning at 12 units and work and dancing at 0,
    // it is work. Eating comes last, and with nothing empty `need` is undefined.
    const need = willGoName ?? (['learn', 'work', 'dance', 'eating'] as const).find(isEmpty);
    const pictures: Record<Need, Node2D> = {
      eating: this.spriteEating,
      learn: this.spriteLearn,
      work: this.spriteWork,
      dance: this.spriteDance,
    };
    // Without a need this hides all four pictures.
    for (const each of NEEDS) pictures[each].visible = each === need;
    if (need) {
      this.labelContent.text = need === 'eating' ? '体力不足，先去吃饭补充体力吧！' : '去其他地方看看吧!';
    }
    this.buttonClose.fOnClick = () => this.closeDialog();
    // Without a need the button merely closes the dialog.
    this.buttonGo.fOnClick = () => {
      if (need) goToNeed(need);
      this.closeDialog();
    };
    startNativeBlock(this, EMBED);
  }
}
