/*
 * Lets the player build a dance from her actions and shows it on the heroine. `curDanceActionIds`
 * is the state behind it all: `putAction` and `removeAction` change it, the row's tiles read it
 * through callbacks, and `startDance` composes the template from it. A dance ends in `finishDance`
 * when it runs out, or straight in `endDance` when the player stops it. Previews of ready-made
 * dances have a player of their own and leave the row alone. Both ways lead back through `rest` to
 * `compose`.
 */
import type { Node2D } from '../../../engine/2d';
import { Tween } from '../../../engine/core';
import {
  AD_EVENT_ID,
  ANIMATION_ID,
  CameraFollow,
  CustomTween,
  mgrCfg,
  mgrSound,
  random,
  rowsOf,
  type ScaleButton,
  Timer,
} from '../../../script/qzframework';
import {
  mgrDirector,
  mgrGuide,
  mgrTip,
  nodeNames,
  type Point,
  SceneBase,
  type WayBack,
} from '../../../script/qzframework/view';
import type { RoleAvatar } from '../../avatar/roleAvatar';
import { DancePlayer } from '../../dance/dancePlayer';
import type { DanceTemplate } from '../../dance/danceTemplate';
import { mgrDance } from '../../dance/mgrDance';
import { mgrAd } from '../../platform/mgrAd';
import { mgrSdk } from '../../platform/mgrSdk';
import { offerRecording, recordVideo } from '../../platform/recordVideo';
import { offerOtherGame } from '../../platform/view/vJumpOtherGameNode';
import { ERankSceneTag } from '../../rankings/rankSceneTag';
import { composeDance, type DanceSetting, drawSetting, PLAIN_SETTING } from '../danceComposer';
import { mgrDanceEditor } from '../mgrDanceEditor';
import { BagPhoto } from './bagPhoto';
import { addDancer, DANCE_STAGE_MODELS, waitForDancer } from './danceStage';
import { EditorControls } from './editorControls';
import { OwnedActions } from './ownedActions';
import { FREE_PLACE, PlayRow } from './playRow';
import { vSynthetiseItem } from './vSynthetiseItem';

const FREE_EFFECT = AD_EVENT_ID.VIDEO.ad_free_use_dance_effect;
const FIRST_GUIDE = 1801;
const STATIS_OPEN = 7000;
const STATIS_DANCE = 7020;
const STAGE_NAME = '10009';
const MUSIC = 1;

const FOV = 45;
/**
 * The usual lerp value, which makes the camera glide to a new place instead of jumping.
 */
const CAMERA_SHARE = 0.05;
const CAMERA = {
  above: { distance: 6, endRotation: { x: -38.34, y: 0, z: 0 }, offset: { x: 0, y: 0.25, z: 0 } },
  editing: { distance: 4.8, endRotation: { x: -13.34, y: 0, z: 0 }, offset: { x: 0, y: 0.25, z: 0 } },
  dancing: { distance: 3.75, endRotation: { x: -9.34, y: 0, z: 0 }, offset: { x: 0, y: 0.8, z: 0 } },
};

const FLY_MS = 500;
const FLYER_Z = 1000;

/** The player puts her dance actions into a row, and the heroine dances it. */
export class vDanceEditorScene extends SceneBase<WayBack> {
  override sourceName = 'scene/vDanceEditorScene';
  override exportNodeNames = nodeNames(`
    CC_buttonBack CC_imageEditorContainer CC_boxEditorList CC_buttonEditorType1 CC_buttonEditorType2
    CC_buttonEditorType3 CC_buttonEditorPlay CC_spritePause CC_imageDancePlayList CC_boxDancePlayList
    CC_buttonRank CC_buttonChallenge CC_buttonBuildin CC_spriteJumpOtherGame
  `);
  buttonBack!: ScaleButton;
  imageEditorContainer!: Node2D;
  boxEditorList!: Node2D;
  buttonEditorType1!: ScaleButton;
  buttonEditorType2!: ScaleButton;
  buttonEditorType3!: ScaleButton;
  buttonEditorPlay!: ScaleButton;
  spritePause!: Node2D;
  imageDancePlayList!: Node2D;
  boxDancePlayList!: Node2D;
  buttonRank!: ScaleButton;
  buttonChallenge!: ScaleButton;
  buttonBuildin!: ScaleButton;
  spriteJumpOtherGame!: Node2D;
  /**
   * Counts the tabs from 1.
   */
  curSelectedEditorType = 1;
  /** By place of the row; 0 where it is empty. Never gets shorter. */
  curDanceActionIds: number[] = [];
  /**
   * True from `startDance` to `endDance`. A preview does not set it.
   */
  bPlaying = false;
  /**
   * Whether the row has been filled once; from then on a refresh is enough.
   */
  bSeted = false;
  private avatar!: RoleAvatar;
  private controls!: EditorControls;
  private ownedActions!: OwnedActions;
  private playRow!: PlayRow;
  /**
   * Set only while a composed dance runs; `isBusy` relies on that.
   */
  private dancePlayer: DancePlayer | null = null;
  /**
   * Set only while a ready-made dance is previewed. The play button then means stop.
   */
  private previewDancePlayer: DancePlayer | null = null;
  private photo: BagPhoto | null = null;

  override getPreLoadModelIds(): string[] {
    return DANCE_STAGE_MODELS;
  }

  override getPreLoadAnimationIds(): string[] {
    return [ANIMATION_ID.idle, ANIMATION_ID.pratice_idle, ANIMATION_ID.face.weixiao];
  }

  override onOpened(): void {
    this.avatar = addDancer(this);
    this.ownedActions = new OwnedActions(this.boxEditorList, this.tabs, (actionId, from) =>
      this.putAction(actionId, from),
    );
    this.playRow = new PlayRow(this.boxDancePlayList);
    this.controls = new EditorControls(this);
    // With a lerp value of 1 the camera takes the whole way in one step, and the update called by
    // hand does it at once. The glide to the editing place later starts from here.
    this.aimCamera('above', 1);
    this.cameraFollow.onLateUpdate();
    offerOtherGame(this, this.spriteJumpOtherGame, 'jump_icon_dance_editor');
    this.bindButtons();
    this.selectFamily(1);
    this.refreshRow();
    this.registerListeners({
      MSG_PREVIEW_DANCE: ({ id }) => this.preview(id),
      MSG_AD_EVENT_SUCCESSD: ({ adEventId, userData }) => {
        // Videos for other offers send the same message.
        if (adEventId !== FREE_PLACE) return;
        mgrDanceEditor.unlockPos(Number(userData.willUnlockIndex));
        this.refreshRow();
      },
    });
    mgrSdk.statisCommonEvent(STATIS_OPEN);
    mgrSdk.statisOnStageStart(STAGE_NAME);
  }

  /**
   * Holds `endCallback` back until the dancer is ready and then the tiles of both the row and the
   * action list. Controls and guide start after it, so they do not run on a scene that is still
   * waiting.
   */
  override customWait(endCallback: () => void): void {
    const show = () => {
      endCallback();
      this.compose();
      this.startGuide();
    };
    const areTilesReady = () => this.playRow.isReady && this.ownedActions.isReady;
    waitForDancer(this, this.avatar, () => Timer.callWhen(areTilesReady, show, this));
  }

  override isBusy(): boolean {
    return this.dancePlayer !== null;
  }

  override onClosed(): void {
    // Leaving in the middle of a dance must end its player too, before the scene itself closes.
    this.dancePlayer?.destroy();
    this.previewDancePlayer?.destroy();
    super.onClosed();
  }

  private get cameraFollow(): CameraFollow {
    return this.cameraBack.getScript(CameraFollow)!;
  }

  private aimCamera(place: keyof typeof CAMERA, lerpValue = CAMERA_SHARE): void {
    // Writes just the fields of the chosen preset into the follow script. Called without a lerp
    // value it also sets the gliding one again, which undoes the 1 of the opening.
    Object.assign(this.cameraFollow, CAMERA[place], { fov: FOV, lerpValue });
  }

  private get tabs(): ScaleButton[] {
    return [this.buttonEditorType1, this.buttonEditorType2, this.buttonEditorType3];
  }

  /** Everything comes that the player composes with. */
  private compose(): void {
    // Runs after loading and again after each dance or preview, through `rest`.
    this.ownedActions.grow();
    this.controls.slideIn();
    this.aimCamera('editing');
    this.controls.fadePlayButton(this.hasActions());
  }

  private startGuide(): void {
    mgrGuide.startGuide(FIRST_GUIDE);
    const nodes = {
      page2: this.buttonEditorType2,
      page3: this.buttonEditorType3,
      buttonPlay: this.buttonEditorPlay,
      buttonBack: this.buttonBack,
    };
    for (const [name, { __node }] of Object.entries(nodes))
      mgrGuide.registerGuideNode(`vDanceEditorScene.${name}`, __node);
  }

  private sendGuide(event: string): void {
    this.sendMsg('MSG_GUIDE_EVENT', { id: `vDanceEditorScene.${event}` });
  }

  private bindButtons(): void {
    // Without a scene to return to, the back button leads to the hub.
    const backSceneName = this.context.backSceneName ?? 'vHubScene';
    this.buttonBack.fOnClick = () => {
      this.sendGuide('clickButtonBack');
      mgrSdk.statisOnStageEnd(STAGE_NAME, 1, '');
      mgrDirector.warpSceneWidthEffect(backSceneName);
    };
    this.buttonBuildin.fOnClick = () => mgrDirector.openDialog('vDanceBuildInDialog', {}, true);
    this.buttonChallenge.fOnClick = () =>
      mgrDirector.warpSceneWidthEffect('vDanceChallengeScene', { backSceneName: 'vDanceEditorScene' });
    this.buttonRank.fOnClick = () =>
      mgrDirector.warpSceneWidthEffect('vRankScene', { tag: ERankSceneTag.dance });
    this.buttonEditorPlay.fOnClick = () => this.onClickPlay();
    for (const [i, tab] of this.tabs.entries()) {
      const type = i + 1;
      tab.fOnClick = () => {
        // The first tab is open from the start and sends no guide event; the others send
        // `clickPage2` and `clickPage3`.
        if (type > 1) this.sendGuide(`clickPage${type}`);
        this.selectFamily(type);
      };
    }
  }

  // ---- the player's actions

  private selectFamily(type: number): void {
    this.curSelectedEditorType = type;
    this.ownedActions.show(type);
  }

  /** Into the first free place. The heroine shows it while its tile flies there. */
  private putAction(actionId: number, from: Point): void {
    // Table slots count from 1, places of the array from 0: slot 3 is place 2. A place past the
    // array's end reads as undefined and so counts as empty.
    const free = rowsOf('custom_play_pos_db').find(
      ({ id }) => !this.curDanceActionIds[id - 1] && mgrDanceEditor.isUnlocked(id),
    );
    if (!free) {
      mgrTip.showMsgTip('已使用完所有的空格!');
      return;
    }
    const place = free.id - 1;
    // Fills skipped places with 0, so that the array has no holes. With [4101], slots 2 and 3
    // locked and slot 4 free, it grows to [4101, 0, 0] before place 3 is set.
    while (this.curDanceActionIds.length < place) this.curDanceActionIds.push(0);
    this.curDanceActionIds[place] = actionId;
    this.refreshRow();
    // The row is refreshed and laid out before the message below, because the answering cell
    // reports the stage point of its tile.
    this.playRow.layOut(place);
    this.playAction(place);
    // The cell with this index shrinks its own tile and calls back with the goal. When the flyer
    // lands, `arrived` lets that tile grow.
    this.sendMsg('MSG_PLAY_LIST_DANCE_ACTION_POP', {
      index: place,
      callback: (goal: Point, arrived: () => void) => this.flyTile(actionId, from, goal, arrived),
    });
  }

  private flyTile(actionId: number, from: Point, goal: Point, arrived: () => void): void {
    const root = this.nodeResource!;
    // A copy goes in, so the caller's point stays untouched even if the conversion writes into its
    // argument.
    const start = root.stageToLocal({ ...from });
    const flyer = root.addChild(new vSynthetiseItem()).pos(start.x, start.y);
    // The flyer crosses other tiles and must not catch their touches.
    flyer.touchEnabled = false;
    flyer.zOrder = FLYER_Z;
    flyer.fillByData({ index: 0, actionId, bShowClose: false });
    CustomTween.jumpTo(flyer, goal, 0.5, FLY_MS, () => {
      // The flyer goes first, so that it does not lie over the growing tile.
      flyer.destroy();
      arrived();
    });
  }

  // ---- the row

  private hasActions(): boolean {
    // Looks at the values, not the length, since removed actions leave zeros behind.
    return this.curDanceActionIds.some((id) => id > 0);
  }

  private refreshRow(): void {
    if (this.bSeted) this.playRow.refresh();
    else {
      this.bSeted = true;
      // These callbacks read the current array and `bPlaying` whenever they are called. That is
      // why later changes need a refresh and no new data.
      this.playRow.fill({
        fGetActionId: (index) => this.curDanceActionIds[index] ?? 0,
        fOnClose: (index) => this.removeAction(index),
        fOnClickAction: (index) => {
          // An action played alone would break into the animation of the running dance.
          if (!this.bPlaying) this.playAction(index);
        },
        fIsShowClose: () => !this.bPlaying,
      });
    }
    this.controls.fadePlayButton(this.hasActions());
  }

  private removeAction(index: number): void {
    if (this.bPlaying) return;
    // The place is emptied, not cut out, so the other actions keep theirs: [4101, 4201] becomes
    // [0, 4201]. The next action put in takes place 0 again.
    this.curDanceActionIds[index] = 0;
    this.refreshRow();
  }

  /** One place's action alone. */
  private playAction(index: number): void {
    // No place has the index -1, so this message makes the cursors fade.
    const end = () => this.sendMsg('MSG_EDITOR_PLAYING_ACTION', { index: -1 });
    this.playRow.scrollTowards(index);
    this.sendMsg('MSG_EDITOR_PLAYING_ACTION', { index });
    const action = mgrCfg.get_from_dance_action_db(this.curDanceActionIds[index] ?? 0);
    if (action) this.avatar.playAnimation(action.animationId, action.fadeFactor, null, end);
    else end();
  }

  // ---- the whole dance

  private onClickPlay(): void {
    if (mgrGuide.isGuiding()) this.buttonEditorPlay.__node.visible = false;
    // Checked before all else: during a preview a press just ends it and does not start the
    // player's own dance.
    if (this.previewDancePlayer) {
      this.endPreview();
      return;
    }
    this.sendMsg('MSG_DANCE_EDITOR_FINISHED');
    this.sendGuide('clickButtonPlay');
    if (!this.hasActions()) return;
    // A stopped dance skips `finishDance`, so no photo is taken from it and no saving is offered.
    if (this.bPlaying) {
      this.endDance();
      recordVideo('stop');
      return;
    }
    const fNormalStart = () => this.startDance(PLAIN_SETTING);
    // The setting is drawn only when the player really starts with effects.
    const fEffectStart = () => this.startDance(drawSetting(this.curDanceActionIds));
    // If no video can be shown there is nothing to choose, and the dance starts plainly.
    if (!mgrAd.preCheckCanTriggerAdEvent(FREE_EFFECT)) fNormalStart();
    else mgrDirector.openDialog('vMusicEffectCameraSelectDialog', { fNormalStart, fEffectStart });
  }

  private startDance({ danceId, musicId, effectId }: DanceSetting): void {
    recordVideo('start');
    mgrSdk.statisCommonEvent(STATIS_DANCE, '1');
    this.controls.slideOut(true);
    this.aimCamera('dancing');
    // Must be set before the refresh, which asks `bPlaying` whether the tiles show their crosses.
    this.bPlaying = true;
    this.refreshRow();
    this.photo = new BagPhoto(this, random() * this.curDanceActionIds.length);
    mgrSound.play(musicId);
    const base = mgrDance.getDanceInfoByName(mgrCfg.get_from_dance_db(danceId, 'editorDanceId') ?? '');
    // Stands in when the tables name no template, so `composeDance` gets a base in either case.
    const empty = { id: 0, name: '', danceAnis: [] };
    const danceTemplate = composeDance(base ?? empty, this.curDanceActionIds, effectId);
    this.dancePlayer = new DancePlayer(this.avatar, this.cameraFollow, danceTemplate);
    // Called when the dance reaches its end. The same template and music that were danced go on to
    // the save dialog.
    this.dancePlayer.play(() => this.finishDance(danceTemplate, musicId));
  }

  private finishDance(danceTemplate: DanceTemplate, musicId: number): void {
    // Must come before `endDance`, which cancels the photo.
    const texture2d = this.photo!.finish();
    this.endDance();
    mgrSdk.statisCommonEvent(STATIS_DANCE, '2');
    offerRecording(this.cameraBack, () =>
      mgrDirector.openDialog('vDanceEditorSaveDialog', { texture2d, danceTemplate, musicId }),
    );
  }

  /**
   * Shared by a finished and a stopped dance. The player is destroyed and forgotten before `rest`
   * gives the avatar her idle animation, so that the two do not compete for her.
   */
  private endDance(): void {
    this.photo?.cancel();
    this.dancePlayer?.destroy();
    this.dancePlayer = null;
    this.rest();
    this.avatar.playFaceAnimation(ANIMATION_ID.face.weixiao);
    // Again before the refresh, so that the crosses come back.
    this.bPlaying = false;
    this.refreshRow();
    mgrSound.play(MUSIC);
  }

  /** She stands as she does while the player composes. */
  private rest(): void {
    // Undoes what a dance may leave on the avatar: linked models and a changed speed.
    this.avatar.removeAllLinkModel();
    this.avatar.timeScale = 1;
    this.avatar.playAnimation(ANIMATION_ID.pratice_idle);
    this.compose();
  }

  // ---- a dance of others

  private preview(id: number): void {
    const row = mgrCfg.get_from_dance_preview_db(id);
    const dance = mgrCfg.get_from_dance_db(row?.danceId ?? 0);
    const danceTemplate = mgrDance.getDanceInfoByName(dance?.editorDanceId ?? '');
    // All lookups come first, so an id that leads to no dance changes nothing on the stage.
    if (!row || !dance || !danceTemplate) return;
    this.controls.slideOut(false);
    this.aimCamera('dancing');
    const play = this.buttonEditorPlay.__node;
    // A running fade would go on changing the alpha. The button has to be fully visible even over
    // an empty row, as it is what ends the preview.
    Tween.clear(play);
    play.alpha = 1;
    mgrSound.play(dance.musicSoundId);
    mgrSdk.statisCommonEvent(row.staticPoint, '1');
    this.previewDancePlayer = new DancePlayer(this.avatar, this.cameraFollow, danceTemplate);
    this.previewDancePlayer.play(() => {
      // Sent only when the preview runs to its end; a press on the button goes straight to
      // `endPreview`.
      mgrSdk.statisCommonEvent(row.staticPoint, '2');
      this.endPreview();
    });
  }

  private endPreview(): void {
    this.previewDancePlayer?.destroy();
    // From here on the play button starts the player's own dance again.
    this.previewDancePlayer = null;
    this.rest();
  }
}
