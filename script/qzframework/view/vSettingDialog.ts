import type { Label, Node2D } from '../../../engine/2d';
import { mgrCfg } from '../cfg/mgrCfg';
import type { QZProgressBar } from '../component/QZProgressBar';
import type { ScaleButton } from '../component/ScaleButton';
import { mgrLoader } from '../mgrLoader';
import { mgrSound } from '../mgrSound';
import { registerTouchHander } from '../tools/touch';
import { DialogBase } from './dialogBase';
import { showSwitch } from './kit';
import { mgrDirector } from './mgrDirector';
import { mgrTip } from './mgrTip';
import { neighbours } from './neighbours';
import { swingGesture } from './swingGesture';

const ROUTER = 'settingDialog';
const SWING = 100;
const SWINGS = 6;

const progressText = (progress: readonly number[]) => progress.join('/');

/** How far the heroine has come, and the switches for sound and recording. */
export class vSettingDialog extends DialogBase {
  override sourceName = 'dialog/vSettingDialog';
  override exportNodeNames = [
    'CC_buttonClose',
    'CC_labelLevel',
    'CC_progressBarExp',
    'CC_labelExp',
    'CC_spriteBottleBg',
    'CC_labelOutput',
    'CC_spriteRankBg',
    'CC_labelRank',
    'CC_spriteRartBg',
    'CC_labelRart',
    'CC_spriteDanceBg',
    'CC_labelDance',
    'CC_boxMusic',
    'CC_buttonSwitchMusic',
    'CC_spriteOpenMusic',
    'CC_spriteCloseMusic',
    'CC_boxEffect',
    'CC_buttonSwitchEffect',
    'CC_spriteOpenEffect',
    'CC_spriteCloseEffect',
    'CC_boxRecord',
    'CC_buttonSwitchRecord',
    'CC_spriteOpenRecord',
    'CC_spriteCloseRecord',
  ];
  buttonClose!: ScaleButton;
  labelLevel!: Label;
  progressBarExp!: QZProgressBar;
  labelExp!: Label;
  labelOutput!: Label;
  labelRank!: Label;
  labelRart!: Label;
  labelDance!: Label;
  buttonSwitchMusic!: ScaleButton;
  spriteOpenMusic!: Node2D;
  spriteCloseMusic!: Node2D;
  buttonSwitchEffect!: ScaleButton;
  spriteOpenEffect!: Node2D;
  spriteCloseEffect!: Node2D;
  boxRecord!: Node2D;
  buttonSwitchRecord!: ScaleButton;
  spriteOpenRecord!: Node2D;
  spriteCloseRecord!: Node2D;

  override onOpened(): void {
    this.buttonClose.fOnClick = () => this.closeDialog();
    this.buttonSwitchMusic.fOnClick = () => {
      if (mgrSound.getMusicVolmue() > 0) mgrSound.pauseMusic(ROUTER);
      else mgrSound.resumeMusic(ROUTER);
      this.fillData();
    };
    this.buttonSwitchEffect.fOnClick = () => {
      if (mgrSound.getEffectVolume() > 0) mgrSound.pauseEffect(ROUTER);
      else mgrSound.resumeEffect(ROUTER);
      this.fillData();
    };
    this.buttonSwitchRecord.fOnClick = () => {
      const { mgrChannel } = neighbours;
      mgrChannel.setUserOpenVideoRecord(!mgrChannel.getUserOpenVideoRecord());
      this.fillData();
    };
    mgrLoader.loadFont('setting_level', this.labelLevel);
    this.fillData();
    registerTouchHander(
      this,
      swingGesture(SWING, SWINGS, () => mgrDirector.openDialog('vDebugDialog')),
    );
  }

  override onAnimationFinished(): void {
    mgrTip.showJumpOtherGameBanner(this, 'setting_dialog');
  }

  private fillData(): void {
    const { mgrChannel, mgrRole, mgrPart, mgrDance, mgrOfflineLevelRank } = neighbours;
    this.boxRecord.visible = mgrChannel.haveVideoRecord();
    showSwitch(this.spriteOpenRecord, this.spriteCloseRecord, mgrChannel.getUserOpenVideoRecord());
    showSwitch(this.spriteOpenMusic, this.spriteCloseMusic, mgrSound.getMusicVolmue() === 1);
    showSwitch(this.spriteOpenEffect, this.spriteCloseEffect, mgrSound.getEffectVolume() === 1);

    const level = mgrRole.level;
    const progress = mgrRole.levelProgress;
    const { upgradeExp = 0, unitOutput = 0 } = mgrCfg.get_from_role_level_db(level) ?? {};
    this.labelLevel.text = String(level);
    this.labelExp.text = `${Math.floor(upgradeExp * progress)}/${upgradeExp}`;
    this.progressBarExp.progress = progress;
    this.labelOutput.text = String(unitOutput);
    // Her row has the rank 0 until the board has been shown once.
    this.labelRank.text = String(mgrOfflineLevelRank.getOwnData()?.rank || '9999+');
    this.labelRart.text = progressText(mgrPart.getCollectionProgress());
    this.labelDance.text = progressText(mgrDance.getCollectionProgress());
  }
}
