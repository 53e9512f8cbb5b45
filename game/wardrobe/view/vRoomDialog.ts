import type { Camera } from '../../../engine/3d';
import { ANIMATION_ID, mgrCfg, mgrSound, Timer } from '../../../script/qzframework';
import { mgrDirector, mgrGuide, mgrTip } from '../../../script/qzframework/view';
import { mgrPlayer } from '../../economy/mgrPlayer';
import { mgrSdk } from '../../platform/mgrSdk';
import { offerRecording, recordVideo } from '../../platform/recordVideo';
import { mgrPart } from '../mgrPart';
import { HARD_CHAPTER, mgrStage } from '../mgrStage';
import { enterContest, flyComments, throwStreamers } from './contestJoin';
import { aimCamera, PHOTO_LOOK, showType, WHOLE_BODY } from './roomCamera';
import { RoomPanel } from './roomPanel';

const FREE_WEAR_STAGE = '10008';
const STATIS_OPEN = 8000;
const STATIS_CAMERA = 8001;
const OPEN_SOUND = 213;
const SURE_SOUND = 214;
const JOINED_SOUND = 120;
const CAMERA_GUIDE = 1601;
const SAVING = 'vRoomDialog_saving';

/** Dresses her: for herself, for a commission, or for the weekly contest. */
export class vRoomDialog extends RoomPanel {
  /** A confirmed outfit is on its way; a second tap must not enter it again. */
  private bConfirmed = false;

  protected override openMode(): void {
    if (this.stageId) this.openForStage(this.stageId);
    else if (this.isFreeWear) this.openFreeWear();
    else {
      mgrSdk.statisCommonEvent(STATIS_OPEN);
      if (!mgrPlayer.bRenamePlayerName) mgrDirector.openDialog('vIntitleDialog');
    }
  }

  private openForStage(stageId: number): void {
    if (mgrStage.calcChapterIdByStageId(stageId) === HARD_CHAPTER)
      Timer.callLater(0.1, () => this.tellGuide('vArenaScene.clickChallenge'), this);
    recordVideo('start');
    const { stageStatis } = this;
    if (stageStatis) mgrSdk.statisOnStageStart(stageStatis);
  }

  private openFreeWear(): void {
    if (!mgrGuide.isGuiding()) mgrSound.play(OPEN_SOUND);
    mgrSdk.statisOnStageStart(FREE_WEAR_STAGE);
    this.buttonCamera.__node.visible = true;
    this.buttonCamera.fOnClick = () => this.onTouchButtonCamera();
    mgrGuide.registerGuideNode('vRoomDialog.buttonCamera', this.buttonCamera.__node);
    mgrGuide.startGuide(CAMERA_GUIDE);
    recordVideo('start');
    mgrSdk.statisCommonEvent(STATIS_OPEN);
  }

  private get stageStatis(): string | undefined {
    return mgrCfg.get_from_stage_db(this.stageId ?? 0, 'statisEventIdJoin') || undefined;
  }

  private tellGuide(id: string): void {
    this.sendMsg('MSG_GUIDE_EVENT', { id });
  }

  override onClosed(): void {
    super.onClosed();
    mgrTip.hideLoadingTip(SAVING);
  }

  // ---- confirming

  override onTouchButtonSure(): void {
    if (this.bConfirmed) return;
    this.bConfirmed = true;
    if (!this.avatar.bLoading) {
      this.confirm();
      return;
    }
    // A piece that is still loading belongs to the outfit.
    mgrTip.showLoadingTip(SAVING);
    this.avatar.registerAllLoadEndCallback(() => {
      mgrTip.hideLoadingTip(SAVING);
      if (!this.destroyed) this.confirm();
    });
  }

  private confirm(): void {
    mgrPart.setLastClothes(this.avatar.getPartIds());
    if (this.stageId) {
      const { stageId } = this;
      this.destroy();
      mgrDirector.warpSceneWidthEffect('vStageNormalSettlementScene', { stageId });
    } else {
      aimCamera(this.cameraFollow, WHOLE_BODY);
      if (this.isFreeWear) this.showOutfit();
      else {
        this.fadeOutButton();
        this.playJoinAnimation();
      }
    }
    this.tellGuide('vRoomScene.clickButtonSummit');
  }

  private showOutfit(): void {
    mgrSound.play(SURE_SOUND);
    this.fadeOutButton();
    this.avatar.playFaceAnimation(ANIMATION_ID.face.jiesuan);
    const rest = () => {
      if (this.destroyed) return;
      this.avatar.playAnimation(ANIMATION_ID.idle);
      Timer.callLater(1, () => this.offerVideo(), this);
    };
    this.avatar.perform(ANIMATION_ID.stage_show, { ended: rest });
    this.sendMsg('MSG_FREE_WEAR');
    mgrSdk.statisOnStageEnd(FREE_WEAR_STAGE, 1);
  }

  private offerVideo(): void {
    offerRecording(this.cameraFollow.owner as Camera, () => this.leaveFreeWear());
  }

  private leaveFreeWear(): void {
    if (this.destroyed) return;
    const { backSceneName, backSceneContext, fOnClose } = this.context;
    this.destroy();
    if (backSceneName) mgrDirector.warpSceneWidthEffect(backSceneName, backSceneContext);
    else fOnClose?.();
  }

  playJoinAnimation(): void {
    throwStreamers(this);
    enterContest(this.context.contest, this.avatar.getPartIds(), this.boxLike, this.labelLikeCount);
    flyComments(this.barrageLabels);
    const leave = () => {
      if (this.destroyed) return;
      mgrSound.play(JOINED_SOUND);
      mgrDirector.warpSceneWidthEffect('vPvpScene');
      this.destroy();
    };
    this.avatar.perform(ANIMATION_ID.PVP.JOINSHOW, { mixFactor: 0.02, ended: leave });
  }

  // ---- going back: the outfit is not kept

  override onTouchButtonBack(): void {
    const { stageStatis } = this;
    if (this.stageId) {
      this.destroy();
      mgrDirector.warpSceneWidthEffect('vHubScene');
      if (stageStatis) mgrSdk.statisOnStageEnd(stageStatis, 0);
      recordVideo('stop');
    } else if (this.isFreeWear) {
      this.leaveFreeWear();
      mgrSdk.statisOnStageEnd(FREE_WEAR_STAGE, 1);
      recordVideo('stop');
    } else {
      this.destroy();
      mgrDirector.warpSceneWidthEffect('vPvpScene');
    }
    this.tellGuide('vRoomScene.clickButtonBack');
  }

  // ---- photo

  private onTouchButtonCamera(): void {
    // The button can still be hit while it slides out.
    if (this.bConfirmed) return;
    const { avatar, cameraFollow } = this;
    aimCamera(cameraFollow, PHOTO_LOOK);
    this.fadeOutButton();
    const fOnClose = () => this.returnFromPhoto();
    mgrDirector.openDialog('vTakePhotoDialog', { avatar, cameraFollow, fOnClose });
    this.sendMsg('MSG_TAKE_A_PHOTO');
    this.tellGuide('vRoomDialog.clickButtonCamera');
    mgrSdk.statisCommonEvent(STATIS_CAMERA);
  }

  private returnFromPhoto(): void {
    if (this.destroyed) return;
    this.fadeInButton();
    showType(this.cameraFollow);
    this.avatar.playAnimation(ANIMATION_ID.idle);
    this.avatar.playFaceAnimation(ANIMATION_ID.face.weixiao);
  }
}
