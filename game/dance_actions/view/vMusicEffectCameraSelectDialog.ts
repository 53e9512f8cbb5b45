/*
 * Offers two ways to start a composed dance and calls the matching callback of its context. The
 * plain start follows the press at once. The start with effects waits for the message that the
 * video was watched, and the dialog stays open until then.
 */
import { AD_EVENT_ID, random, type ScaleButton } from '../../../script/qzframework';
import { DialogBase, nodeNames } from '../../../script/qzframework/view';
import { mgrAd } from '../../platform/mgrAd';

const { ad_free_use_dance_effect: FREE_EFFECT } = AD_EVENT_ID.VIDEO;
const PICTURES = [1, 2, 3, 4, 5, 6];

interface StartContext {
  fNormalStart(): void;
  fEffectStart(): void;
}

/** A composed dance begins plainly or, for a video, with music, effect and camera moves of its own. */
export class vMusicEffectCameraSelectDialog extends DialogBase<StartContext> {
  override sourceName = 'dialog/vMusicEffectCameraSelectDialog';
  override exportNodeNames = nodeNames(`
    CC_spriteBg CC_spriteTitle CC_spriteAdP1 CC_spriteAdP2 CC_spriteAdP3 CC_spriteAdP4 CC_spriteAdP5
    CC_spriteAdP6 CC_buttonAdStart CC_spriteNormalP1 CC_buttonStart
  `);
  buttonAdStart!: ScaleButton;
  buttonStart!: ScaleButton;

  override onOpened(): void {
    // One of the six pictures is drawn anew at each opening; the loop hides the other five.
    const shown = random(1, PICTURES.length);
    for (const n of PICTURES) this.member(`spriteAdP${n}`).visible = n === shown;
    this.buttonAdStart.fOnClick = () => mgrAd.triggerAdEvent(FREE_EFFECT, null, true);
    this.buttonStart.fOnClick = () => {
      // Closing first also marks the dialog as closing, which the listener below checks.
      this.closeDialog();
      this.context.fNormalStart();
    };
    this.registerListeners({
      MSG_AD_EVENT_SUCCESSD: ({ adEventId }) => {
        // A success that arrives after the plain start must not begin a second dance over the
        // first.
        if (adEventId !== FREE_EFFECT || this.__bClosing) return;
        this.closeDialog(true);
        this.context.fEffectStart();
      },
    });
  }
}
