import type { Node2D } from '../../../engine/2d';
import {
  ANIMATION_ID,
  CameraFollow,
  CustomTween,
  type Extendable,
  MODEL_ID,
  mgrCfg,
  mgrLoader,
  mgrSound,
  type Row,
  Timer,
  time,
} from '../../../script/qzframework';
import type { ViewBase } from '../../../script/qzframework/view';
import { addShowStage, waitForLight } from '../../avatar/hubStage';
import { RoleAvatar } from '../../avatar/roleAvatar';
import { mgrPart } from '../../wardrobe/mgrPart';
import { showCountdown } from '../../widgets/countdown';
import { DancePlayer } from '../dancePlayer';
import type { DanceTemplate } from '../danceTemplate';
import { mgrDance } from '../mgrDance';
import { MusicKeeper } from '../musicKeeper';
import { HIT_SOUNDS, MusicManager } from '../musicManager';
import { CLEAR, withRhythmShow } from './rhythmShow';

const VIEWS = {
  // A narrow angle, so that she fills the room between the roads.
  dance: { fov: 48, distance: 4.25, endRotation: { x: -15, y: 0, z: 0 }, offset: { x: 0, y: 0.5, z: 0 } },
  // She stands whole on the left, between the result's title and its rewards.
  end: { fov: 60, distance: 3.05, endRotation: { x: -7, y: -18, z: 0 }, offset: { x: 0.24, y: 0.62, z: 0 } },
};
const CAMERA_SHARE = 0.02;
/** Seconds from the step that opens the window to the first note; the tables count on it. */
const COUNTDOWN = 2;
const READY_SOUND = 201;
/** Seconds after which the dance begins without its music rather than not at all. */
const LONGEST_WAIT = 10;

/**
 * Makes a view the scene of a rhythm game: the heroine dances on the stage, and between two steps of her dance notes
 * fall for the player. The view says what is special about its game, and what follows.
 */
export function withRhythmGame<Base extends Extendable<ViewBase<{ gameId?: number }>>>(base: Base) {
  abstract class RhythmGame extends withRhythmShow(base) {
    avatar!: RoleAvatar;
    cameraFollow!: CameraFollow;
    dancePlayer: DancePlayer | null = null;
    musicManager: MusicManager | null = null;
    musicKeeper: MusicKeeper | null = null;
    bWindowClosed = false;

    // ---- what differs from game to game

    /** Effects on the words of the countdown. */
    readonly countdownEffects: readonly string[] = [];
    isReadySaid(): boolean {
      return true;
    }
    onDanceStart(): void {}
    onDanceEnd(): void {}
    abstract settle(): void;

    override isBusy(): boolean {
      return this.dancePlayer !== null;
    }

    // ---- data

    get gameId(): number {
      return this.context.gameId || mgrCfg.get_from_dance_level_db(mgrDance.relevel)!.upgradeGameId;
    }
    get gameData(): Row<'dance_upgame_game_db'> {
      return mgrCfg.get_from_dance_upgame_game_db(this.gameId)!;
    }
    get dance(): Row<'dance_db'> {
      return mgrCfg.get_from_dance_db(this.gameData.danceId)!;
    }
    get danceTemplate(): DanceTemplate {
      return mgrDance.getDanceInfoByName(this.dance.editorDanceId)!;
    }

    override getPreLoadModelIds(): readonly string[] {
      return [MODEL_ID.map01_01, ...this.showModelIds, ...this.countdownEffects];
    }

    override getPreLoadAnimationIds(): readonly string[] {
      const [first, second] = this.danceTemplate.danceAnis;
      return [ANIMATION_ID.idle, first?.animationId, second?.animationId].filter(Boolean);
    }

    // ---- set-up

    override onOpened(): void {
      this.setUpShow();
      this.buildStage();
      mgrSound.fetchEffects([READY_SOUND, HIT_SOUNDS.perfect, HIT_SOUNDS.good, ...this.tierSounds]);
    }

    /** The dance begins when the curtain opens: with her, her stage and her music. */
    override customWait(endCallback: () => void): void {
      const show = () => {
        endCallback();
        this.avatar.registerAllLoadEndCallback(() => this.startGame());
      };
      this.waitForMusic(() => this.avatar.registerLoadEndCallback(() => waitForLight(this, show)));
    }

    waitForMusic(done: () => void): void {
      let bReady = false;
      mgrSound.prepareMusic(this.dance.musicSoundId, () => {
        bReady = true;
      });
      const end = time() + LONGEST_WAIT;
      if (bReady) done();
      else Timer.callWhen(() => bReady || time() >= end, done, this);
    }

    buildStage(): void {
      this.initScene3DBack();
      this.avatar = this.scene3DBack!.addChild(new RoleAvatar());
      this.avatar.fillByPartIds(mgrPart.getLastClothes());
      this.avatar.playAnimation(ANIMATION_ID.idle, 0);
      addShowStage(this, this.avatar);
      this.cameraFollow = this.cameraBack.getScript(CameraFollow)!;
      Object.assign(this.cameraFollow, VIEWS.dance, { lerpValue: CAMERA_SHARE });
    }

    // ---- the dance

    startGame(): void {
      this.fetchSteps();
      const player = new DancePlayer(this.avatar, this.cameraFollow, this.danceTemplate);
      this.dancePlayer = player;
      player.registerAniPlayBeginCallback((_animationId, index) => {
        if (index === 0) this.startMusic();
      });
      player.registerOperationStartCallback(() => this.countDown());
      player.registerOperationEndCallback(() => this.closeWindow());
      this.onDanceStart();
      player.play(() => this.endDance());
    }

    /** All of them now: where the network goes later, asking for one would bring the prompt over the notes. */
    private fetchSteps(): void {
      const steps = this.danceTemplate.danceAnis;
      const effectIds = steps.flatMap(({ effects }) => effects.map(({ effectId }) => effectId));
      const clips = steps.flatMap(({ animationId, faceAnimationId }) => [animationId, faceAnimationId ?? '']);
      mgrLoader.batchLoadResources(effectIds, clips.filter(Boolean), () => {}, this);
    }

    /** With her first movement: the tables bring dance and notes onto the beat from there. */
    startMusic(): void {
      mgrSound.playAnew(this.dance.musicSoundId);
      this.musicKeeper = new MusicKeeper(this);
    }

    countDown(): void {
      if (this.isReadySaid()) mgrSound.play(READY_SOUND);
      const standing = (word: Node2D, index: number) => {
        const effect = this.countdownEffects[index];
        if (effect) this.add3DEffectAtFront(effect, word, 3);
      };
      showCountdown(this.spriteReady, this.spriteGo, { standing });
      Timer.callLater(COUNTDOWN, () => this.startNotes(), this);
    }

    startNotes(): void {
      // A dance whose window was shorter than the countdown has no notes.
      if (this.bWindowClosed) return;
      this.showTier();
      for (const node of this.playNodes) CustomTween.to(node, { alpha: 1 }, 300).start();
      CustomTween.to(this.spriteMask, { alpha: 0.3 }, 300).start();
      const manager = this.addScript(MusicManager);
      manager.setAddChild2SceneFun((node, point) => this.add3DEffectAtFront(node, point));
      manager.setRoadBornPoint(1, this.spriteGeneratePoint1);
      manager.setRoadBornPoint(2, this.spriteGeneratePoint2);
      manager.setRoadOperation(1, this.spriteOperationLeft);
      manager.setRoadOperation(2, this.spriteOperationRight);
      manager.upgradeGameId = this.gameId;
      this.musicManager = manager;
    }

    /** No more notes come; the roads go with the last one. */
    closeWindow(): void {
      this.bWindowClosed = true;
      CustomTween.to(this.spriteMask, CLEAR, 300).start();
      this.musicManager?.stop(() => {
        this.hideMarkers();
        for (const node of [this.spriteRoadLeft, this.spriteRoadRight])
          CustomTween.to(node, CLEAR, 500).start();
        for (const hand of [this.spriteOperationLeft, this.spriteOperationRight]) {
          CustomTween.to(hand, CLEAR, 500)
            .callback(() => {
              hand.visible = false;
            })
            .start();
        }
      });
    }

    endDance(): void {
      this.musicKeeper?.stop();
      this.dancePlayer?.destroy();
      this.dancePlayer = null;
      this.onDanceEnd();
      // The result shows them once more.
      for (const node of [this.labelScore, this.boxCombo, ...this.shownWithNotes])
        CustomTween.to(node, CLEAR, 300).start();
      Object.assign(this.cameraFollow, VIEWS.end, { lerpValue: CAMERA_SHARE });
      this.avatar.playAnimation(ANIMATION_ID.idle);
      this.settle();
    }

    override onClosed(): void {
      this.musicKeeper?.stop();
      this.dancePlayer?.destroy();
      super.onClosed();
    }
  }
  return RhythmGame;
}
