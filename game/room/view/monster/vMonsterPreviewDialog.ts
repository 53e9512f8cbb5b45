/*
 * Fills the hooks of PreviewDialog for the current monster: the seconds left, the facts shown, and
 * what happens when the player goes elsewhere or cancels. Opening also reports a statistics event
 * and starts a video recording, which has to be ended on the way out.
 */
import type { Image, Label, Node2D } from '../../../../engine/2d';
import { mgrDirector } from '../../../../script/qzframework/view';
import { mgrSdk } from '../../../platform/mgrSdk';
import { recordVideo } from '../../../platform/recordVideo';
import { mgrWork } from '../../mgrWork';
import { PREVIEW_NODES, PreviewDialog } from '../previewDialog';
import { MONSTER_FACTS, showMonster } from './monsterFacts';

const STATIS_OPEN = 6060;

/** The monster of the poster: it would like to see a dance. */
export class vMonsterPreviewDialog extends PreviewDialog {
  override sourceName = 'dialog/vMonsterPreviewDialog';
  override exportNodeNames = PREVIEW_NODES.concat(MONSTER_FACTS);
  labelName!: Label;
  spriteMonster!: Node2D;
  labelPower!: Label;
  imageReward!: Image;
  labelReward!: Label;
  protected readonly bannerSwitch = 'monster_preview_dialog';
  protected readonly guideNames = {
    button: 'vMonsterPreviewDialog.buttonSure',
    click: 'vMonsterPreviewDialog.clickButtonSure',
  };

  override onOpened(): void {
    super.onOpened();
    mgrSdk.statisCommonEvent(STATIS_OPEN);
    recordVideo('start');
  }

  protected secondsLeft(): number {
    return mgrWork.getMonsterCd();
  }

  protected showOffer(): void {
    // The same helper draws the settlement dialog, which passes a whole fight and its result; here
    // there is no result yet, so the third argument is left out.
    showMonster(this, { monsterId: mgrWork.getCurMonsterId(), bSpecial: false });
  }

  protected goElsewhere(): void {
    // Ends the recording begun in onOpened; cancel does the same, so neither way out leaves it
    // running.
    recordVideo('stop');
    mgrDirector.warpSceneWidthEffect('vDanceScene');
    this.closeDialog();
  }

  protected override cancel(): void {
    recordVideo('stop');
    super.cancel();
  }
}
