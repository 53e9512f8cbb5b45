/*
 * Shows the photo of a finished dance and stores photo, template and music together if the player
 * presses save. Closing the dialog stores nothing. All it needs arrives in the context, from the
 * editor scene.
 */
import type { Image, Texture2D } from '../../../engine/2d';
import type { ScaleButton } from '../../../script/qzframework';
import { DialogBase, mgrGuide, mgrTip } from '../../../script/qzframework/view';
import type { DanceTemplate } from '../../dance/danceTemplate';
import { mgrDanceEditor } from '../mgrDanceEditor';

interface DanceContext {
  texture2d: Texture2D;
  danceTemplate: DanceTemplate;
  musicId: number;
}

/** Asks whether a dance that was just danced is worth a bag. */
export class vDanceEditorSaveDialog extends DialogBase<DanceContext> {
  override sourceName = 'dialog/vDanceEditorSaveDialog';
  override exportNodeNames = ['CC_buttonClose', 'CC_buttonSave', 'CC_imageIcon'];
  buttonClose!: ScaleButton;
  buttonSave!: ScaleButton;
  imageIcon!: Image;

  override onOpened(): void {
    this.imageIcon.texture = this.context.texture2d;
    // Registered under the scene's name although the button belongs to this dialog, so guide steps
    // must use that name.
    mgrGuide.registerGuideNode('vDanceEditorScene.buttonSave', this.buttonSave.__node);
    this.buttonClose.fOnClick = () => this.closeDialog();
    this.buttonSave.fOnClick = () => this.save();
  }

  private save(): void {
    // Taken out of the context before the dialog closes, so saving does not lean on it afterwards.
    const { texture2d: photo, danceTemplate, musicId } = this.context;
    this.sendMsg('MSG_GUIDE_EVENT', { id: 'vDanceEditorScene.clickButtonSave' });
    this.closeDialog();
    // The tip appears only if the save reports success.
    if (mgrDanceEditor.saveBagDataAuto({ photo, danceTemplate, musicId })) mgrTip.showMsgTip('保存成功!');
  }
}
