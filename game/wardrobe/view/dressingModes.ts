/*
 * Settles what the dress-up panel does when it opens, when an outfit is confirmed and when she
 * goes back, for each of three occasions. A mode holds the panel and works on its avatar, camera
 * and buttons. A commission leaves as soon as it is confirmed, whereas the contest and free wear
 * keep the panel up for a show first. The modes also report to the statistics, and two of them
 * start and stop the video recording.
 */
import type { Camera } from '../../../engine/3d';
import { ANIMATION_ID, mgrCfg, mgrSound, Timer } from '../../../script/qzframework';
import { mgrDirector, mgrGuide } from '../../../script/qzframework/view';
import { hasSeenAll } from '../../economy/hasSeenAll';
import { mgrPlayer } from '../../economy/mgrPlayer';
import { mgrSdk } from '../../platform/mgrSdk';
import { offerRecording, recordVideo } from '../../platform/recordVideo';
import { HARD_CHAPTER, mgrStage } from '../mgrStage';
import { aimCamera, PHOTO_LOOK, showType, WHOLE_BODY } from './roomCamera';
import type { vRoomDialog } from './vRoomDialog';

const FREE_WEAR_STAGE = '10008';
const STATIS_OPEN = 8000;
const STATIS_CAMERA = 8001;
const OPEN_SOUND = 213;
const SURE_SOUND = 214;
const CAMERA_GUIDE = 1601;

/** What she dresses for says what the panel adds to dressing, and where she goes from there. */
export abstract class DressingMode {
  constructor(protected readonly panel: vRoomDialog) {}

  abstract open(): void;
  /** Her outfit has been confirmed and saved. */
  abstract confirm(): void;
  /** She leaves without keeping it. */
  abstract goBack(): void;
}

/** For a commission, whose result follows. */
export class CommissionMode extends DressingMode {
  constructor(
    panel: vRoomDialog,
    private readonly stageId: number,
  ) {
    super(panel);
  }

  private get statis(): string | undefined {
    // An empty entry in the table becomes undefined, and then neither start nor end is reported.
    return mgrCfg.get_from_stage_db(this.stageId, 'statisEventIdJoin') || undefined;
  }

  open(): void {
    const { panel, statis } = this;
    if (mgrStage.calcChapterIdByStageId(this.stageId) === HARD_CHAPTER)
      Timer.callLater(
        0.1,
        () => panel.sendMsg('MSG_GUIDE_EVENT', { id: 'vArenaScene.clickChallenge' }),
        panel,
      );
    recordVideo('start');
    if (statis) mgrSdk.statisOnStageStart(statis);
  }

  confirm(): void {
    // The panel can go first because the stage id is kept in the mode, not read from the panel.
    this.panel.destroy();
    mgrDirector.warpSceneWidthEffect('vStageNormalSettlementScene', { stageId: this.stageId });
  }

  goBack(): void {
    const { panel, statis } = this;
    panel.destroy();
    mgrDirector.warpSceneWidthEffect('vHubScene');
    // Going back reports 0 for a commission, while free wear reports 1 both on confirming and on
    // going back.
    if (statis) mgrSdk.statisOnStageEnd(statis, 0);
    recordVideo('stop');
  }
}

/** For the weekly contest. */
export class ContestMode extends DressingMode {
  open(): void {
    mgrSdk.statisCommonEvent(STATIS_OPEN);
    // A player who has not chosen a name is asked for one, but only once `hasSeenAll` holds.
    if (!mgrPlayer.bRenamePlayerName)
      Timer.callWhen(hasSeenAll, () => mgrDirector.openDialog('vIntitleDialog'), this.panel);
  }

  confirm(): void {
    const { panel } = this;
    aimCamera(panel.cameraFollow, WHOLE_BODY);
    panel.fadeOutButton();
    // The mode does not leave from here; the panel stays up for the animation and carries on from
    // there.
    panel.playJoinAnimation();
  }

  goBack(): void {
    this.panel.destroy();
    mgrDirector.warpSceneWidthEffect('vPvpScene');
  }
}

/** For herself, with a camera for the photo on her wall. */
export class FreeWearMode extends DressingMode {
  open(): void {
    const { buttonCamera } = this.panel;
    // Asked before `startGuide` below, so the guide started here cannot silence the sound.
    if (!mgrGuide.isGuiding()) mgrSound.play(OPEN_SOUND);
    mgrSdk.statisOnStageStart(FREE_WEAR_STAGE);
    buttonCamera.__node.visible = true;
    buttonCamera.fOnClick = () => this.onTouchButtonCamera();
    // Registered before the guide starts, so that the guide can find the button.
    mgrGuide.registerGuideNode('vRoomDialog.buttonCamera', buttonCamera.__node);
    mgrGuide.startGuide(CAMERA_GUIDE);
    recordVideo('start');
    mgrSdk.statisCommonEvent(STATIS_OPEN);
  }

  confirm(): void {
    const { panel } = this;
    const { avatar, cameraFollow } = panel;
    aimCamera(cameraFollow, WHOLE_BODY);
    mgrSound.play(SURE_SOUND);
    panel.fadeOutButton();
    avatar.playFaceAnimation(ANIMATION_ID.face.jiesuan);
    // After the show, leaving hangs on the callback of this offer.
    const offerVideo = () => offerRecording(cameraFollow.owner as Camera, () => this.leave());
    const rest = () => {
      // She may have gone back during the show, and then no offer must follow.
      if (panel.destroyed) return;
      avatar.playAnimation(ANIMATION_ID.idle);
      Timer.callLater(1, offerVideo, panel);
    };
    avatar.perform(ANIMATION_ID.stage_show, { ended: rest });
    panel.sendMsg('MSG_FREE_WEAR');
    mgrSdk.statisOnStageEnd(FREE_WEAR_STAGE, 1);
  }

  private leave(): void {
    const { panel } = this;
    // Both going back and the end of the recording offer lead here. Whichever comes second finds
    // the panel gone and stops, so the next scene is asked for once.
    if (panel.destroyed) return;
    const { backSceneName, backSceneContext, fOnClose } = panel.context;
    panel.destroy();
    // A named scene wins over `fOnClose`. With neither, the panel just closes and the scene
    // beneath stays.
    if (backSceneName) mgrDirector.warpSceneWidthEffect(backSceneName, backSceneContext);
    else fOnClose?.();
  }

  goBack(): void {
    this.leave();
    mgrSdk.statisOnStageEnd(FREE_WEAR_STAGE, 1);
    recordVideo('stop');
  }

  // ---- photo

  private onTouchButtonCamera(): void {
    const { panel } = this;
    // The button can still be hit while it slides out.
    if (panel.bConfirmed) return;
    const { avatar, cameraFollow } = panel;
    aimCamera(cameraFollow, PHOTO_LOOK);
    panel.fadeOutButton();
    const fOnClose = () => this.returnFromPhoto();
    mgrDirector.openDialog('vTakePhotoDialog', { avatar, cameraFollow, fOnClose });
    panel.sendMsg('MSG_TAKE_A_PHOTO');
    panel.sendMsg('MSG_GUIDE_EVENT', { id: 'vRoomDialog.clickButtonCamera' });
    mgrSdk.statisCommonEvent(STATIS_CAMERA);
  }

  private returnFromPhoto(): void {
    const { panel } = this;
    // The photo dialog can outlast the panel, whose buttons and camera must then be left alone.
    if (panel.destroyed) return;
    panel.fadeInButton();
    showType(panel.cameraFollow);
    panel.avatar.playAnimation(ANIMATION_ID.idle);
    panel.avatar.playFaceAnimation(ANIMATION_ID.face.weixiao);
  }
}
