/*
 * Builds the stage of a rhythm game on top of any view class and runs the game from opening to
 * result. Once the avatar has loaded, the music starts, the dance begins on a bar, and the dance
 * player's operation window opens the countdown, after which a MusicManager is added and sends
 * notes. That manager reports back through score, comboCount and the play methods, and a change of
 * combo tier goes out as a message to which both the notes and this view listen. When the window
 * closes the last notes run out; when the dance ends, settle hands over to the concrete game.
 */
import type { Label, Node2D } from '../../engine/2d';
import { Ease, sound } from '../../engine/core';
import type { Row } from '../../script/qzframework/cfg/accessors';
import { ANIMATION_ID, MODEL_ID } from '../../script/qzframework/cfg/ids';
import { mgrCfg } from '../../script/qzframework/cfg/mgrCfg';
import { CameraFollow } from '../../script/qzframework/component/CameraFollow';
import { CustomTween } from '../../script/qzframework/customTween';
import { mgrLoader } from '../../script/qzframework/mgrLoader';
import { mgrSound } from '../../script/qzframework/mgrSound';
import { Timer } from '../../script/qzframework/timer';
import { delta } from '../../script/qzframework/tools/clock';
import { registerTouchHander } from '../../script/qzframework/tools/touch';
import { mgrDirector } from '../../script/qzframework/view/mgrDirector';
import type { ViewBase } from '../../script/qzframework/view/viewBase';
import { RoleAvatar } from '../avatar/roleAvatar';
import { addShowStage, waitForLight } from '../wardrobe/hubStage';
import { mgrPart } from '../wardrobe/mgrPart';
import { DancePlayer } from './dancePlayer';
import type { DanceTemplate } from './danceTemplate';
import { mgrDance } from './mgrDance';
import { MusicManager, type RhythmScene } from './musicManager';

type Side = 'Left' | 'Right';
const SIDES = ['Left', 'Right'] as const;

/** What a combo looks like, the highest first. */
const TIERS = [
  { from: 50, marker: 'Yellow', font: 'combo_yellow', hit: MODEL_ID.effect.eff_ui_hit_yellow },
  { from: 20, marker: 'Green', font: 'combo_green', hit: MODEL_ID.effect.eff_ui_hit_green },
  { from: 0, marker: 'Blue', font: 'combo_blue', hit: MODEL_ID.effect.eff_ui_hit_blue },
] as const;
/**
 * Takes the first row that the combo reaches, so TIERS must stay in falling order: 49 gives Green,
 * 50 gives Yellow. The row from 0 makes the search succeed for any count that isn't negative.
 */
const tierOf = (combo: number) => TIERS.find(({ from }) => combo >= from)!;

const ROAD_GLOWS = {
  Blue: MODEL_ID.effect.eff_ui_yinfu_blue,
  Green: MODEL_ID.effect.eff_ui_yinfu_green,
  Yellow: MODEL_ID.effect.eff_ui_yinfu_yellow,
};

/** The marks' place: a share of the width from each side, and units above the foot of the stage. */
const MARK_SIDE = 0.2;
const MARK_FOOT = 150;
/** Notes begin this share of the height above the stage. Its upper end is far away: they are drawn lower. */
const BORN_ABOVE = 0.05;
/** The roads' pictures reach from the foot of the stage to this share of its height. */
const ROAD_HEIGHT = 0.7915;
/** Fingers count from this share of the height down, each on its half of the stage. */
const TOUCH_TOP = 0.45;

const COUNT_MS = 500;
/**
 * Used both as a tween's target and, through Object.assign, to make nodes transparent at once.
 */
const CLEAR = { alpha: 0 };

/**
 * The keys are those of CameraFollow, since a view is copied onto it with Object.assign.
 */
const VIEWS = {
  dance: { distance: 4.25, endRotation: { x: -15, y: 0, z: 0 }, offset: { x: 0, y: 0.5, z: 0 } },
  end: { distance: 2.35, endRotation: { x: -7, y: -18, z: 0 }, offset: { x: 0.4, y: 0.8, z: 0 } },
};
const CAMERA_SHARE = 0.02;
/** Seconds that she needs from being asked to her first movement. */
const FIRST_STEP = 0.11;
/** Seconds after which she dances without music. */
const LONGEST_WAIT = 3;

/**
 * The size is the scale to which a hit swells before it settles at 1; a miss has its own movement
 * in showMiss and needs none.
 */
const VERDICTS = {
  miss: { text: 'm' },
  good: { text: 'g', size: 1.3 },
  perfect: { text: 'p', size: 1.6 },
};

/**
 * A game that overrides exportNodeNames has to keep these names in its list, because the code
 * below uses the nodes without checking that they are there.
 */
export const RHYTHM_NODES = [
  'CC_spriteMask',
  'CC_spriteRoadLeft',
  'CC_spriteRoadRight',
  'CC_spriteOperationLeft',
  'CC_spriteOperationRight',
  'CC_spriteGeneratePoint1',
  'CC_spriteGeneratePoint2',
  'CC_spriteLeftBlue',
  'CC_spriteLeftGreen',
  'CC_spriteLeftYellow',
  'CC_spriteRightBlue',
  'CC_spriteRightGreen',
  'CC_spriteRightYellow',
  'CC_labelScore',
  'CC_boxCombo',
  'CC_labelComboCount',
  'CC_labelCombo',
  'CC_labelEvaluateLeft',
  'CC_labelEvaluateRight',
  'CC_spriteReady',
  'CC_spriteGo',
  'CC_boxComboShow',
  'CC_labelComboCountShow',
  'CC_labelComboShow',
];

/**
 * Makes a view the scene of a rhythm game: the heroine dances on the stage, and between two steps of her dance notes
 * fall for the player. The view says what is special about its game, and what follows.
 */
export function withRhythmGame<Base extends new (...args: any[]) => ViewBase>(base: Base) {
  abstract class RhythmGame extends base implements RhythmScene {
    override exportNodeNames: readonly string[] = RHYTHM_NODES;
    spriteMask!: Node2D;
    spriteRoadLeft!: Node2D;
    spriteRoadRight!: Node2D;
    spriteOperationLeft!: Node2D;
    spriteOperationRight!: Node2D;
    spriteGeneratePoint1!: Node2D;
    spriteGeneratePoint2!: Node2D;
    labelScore!: Label;
    boxCombo!: Node2D;
    labelComboCount!: Label;
    labelCombo!: Label;
    labelEvaluateLeft!: Label;
    labelEvaluateRight!: Label;
    spriteReady!: Node2D;
    spriteGo!: Node2D;
    boxComboShow!: Node2D;
    labelComboCountShow!: Label;
    labelComboShow!: Label;

    score = 0;
    avatar!: RoleAvatar;
    cameraFollow!: CameraFollow;
    dancePlayer: DancePlayer | null = null;
    musicManager: MusicManager | null = null;
    /**
     * Behind the accessor comboCount. Writing to it directly would skip the message and the sound
     * of a new tier.
     */
    _comboCount = 0;
    bWindowClosed = false;

    // ---- what differs from game to game

    /** Sounds of a combo of 20 and of 50. */
    abstract readonly tierSounds: readonly [number, number];
    /** Effects on the words of the countdown. */
    readonly countdownEffects: readonly string[] = [];
    /** What comes with the game's first note, beside what every game has. */
    get shownWithNotes(): Node2D[] {
      // Read anew at opening, at the first note and at the end of the dance, so it should give the
      // same nodes each time: they are cleared, faded in and faded out through it.
      return [];
    }
    isReadySaid(): boolean {
      return true;
    }
    /**
     * Runs on the chosen bar, just before the first step is played.
     */
    onDanceStart(): void {}
    /**
     * Runs when the dance player is already gone, but before the score fades and the camera moves
     * in.
     */
    onDanceEnd(): void {}
    abstract settle(): void;

    // ---- data

    get gameId(): number {
      // The context may name a game; without one, or with 0, the game of the current dance level
      // is taken. Game, dance and template are then looked up one from the other, and each row has
      // to exist.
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
      const { musicNote1, musicNote2, musicNote3, effect } = MODEL_ID;
      // The notes of all three sets are loaded beforehand, because a new combo tier swaps the
      // models of notes that are already falling. The Set drops ids that the sets share.
      return [
        MODEL_ID.map01_01,
        ...new Set([musicNote1, musicNote2, musicNote3].flatMap((models) => Object.values(models))),
        ...TIERS.map(({ hit }) => hit),
        ...Object.values(ROAD_GLOWS),
        effect.eff_ui_hit_baoji,
        ...this.countdownEffects,
      ];
    }

    override getPreLoadAnimationIds(): readonly string[] {
      const [first, second] = this.danceTemplate.danceAnis;
      // A dance may have fewer than two animations; the filter removes the gaps.
      return [ANIMATION_ID.idle, first?.animationId, second?.animationId].filter(Boolean);
    }

    // ---- set-up

    override onOpened(): void {
      // The marks need their places before the glows are put on them.
      this.layOutRoads();
      this.setFonts();
      for (const side of SIDES) {
        for (const { marker } of TIERS)
          this.add3DEffectAtFront(ROAD_GLOWS[marker], this.markerOf(side, marker));
      }
      this.boxComboShow.visible = false;
      this.showTier();
      this.buildStage();
      const { spriteMask, spriteReady, spriteGo, boxCombo } = this;
      for (const node of [spriteMask, spriteReady, spriteGo, boxCombo, ...this.playNodes])
        Object.assign(node, CLEAR);
      // showTier has just lit the marks of the lowest tier. They stay dark until startNotes calls
      // it again.
      this.hideMarkers();
      this.registerListeners({ MSG_MUSIC_NOTE_FORCE_REFRESH: () => this.onTierChanged() });
      this.avatar.registerAllLoadEndCallback(() => this.startGame());
    }

    override customWait(endCallback: () => void): void {
      // Needs the avatar, so buildStage must have run before.
      this.avatar.registerLoadEndCallback(() => waitForLight(this, endCallback));
    }

    get playNodes(): Node2D[] {
      const { spriteRoadLeft, spriteRoadRight, spriteOperationLeft, spriteOperationRight, labelScore } = this;
      return [
        spriteRoadLeft,
        spriteRoadRight,
        spriteOperationLeft,
        spriteOperationRight,
        labelScore,
        ...this.shownWithNotes,
      ];
    }

    markerOf(side: Side, marker: (typeof TIERS)[number]['marker']): Node2D {
      // The name is put together at run time, as in spriteLeftBlue for Left and Blue. The compiler
      // can't check it: a renamed node or marker shows up here as undefined.
      return (this as unknown as Record<string, Node2D>)[`sprite${side}${marker}`];
    }

    verdictOf(side: Side): Label {
      return side === 'Left' ? this.labelEvaluateLeft : this.labelEvaluateRight;
    }

    layOutRoads(): void {
      const { width, height } = mgrDirector;
      // On a stage of 720 by 1280 the marks lie at y = 1130, the left one at x = 144 and the right
      // one at x = 576. Notes are born at the same x and y = -64, so they come straight down.
      const y = height - MARK_FOOT;
      const roads = {
        Left: [this.spriteOperationLeft, this.spriteGeneratePoint1, this.spriteRoadLeft],
        Right: [this.spriteOperationRight, this.spriteGeneratePoint2, this.spriteRoadRight],
      };
      for (const side of SIDES) {
        const start = side === 'Left' ? 0 : width / 2;
        const x = side === 'Left' ? width * MARK_SIDE : width * (1 - MARK_SIDE);
        const [hand, born, road] = roads[side];
        hand.pos(x, y);
        born.pos(x, -height * BORN_ABOVE);
        road.size(width / 2, height * ROAD_HEIGHT).pos(start, height * (1 - ROAD_HEIGHT));
        this.verdictOf(side).pos(x, y - 150);
        for (const { marker } of TIERS) this.markerOf(side, marker).pos(x, y);
        // A child's thumb need not find the mark: its half of the screen will do.
        const corner = { x: start - x + hand.width / 2, y: height * TOUCH_TOP - y + hand.height / 2 };
        const hit = { ...corner, width: width / 2, height: height * (1 - TOUCH_TOP) };
        hand.hitArea = { hits: [hit], unhits: [] };
        registerTouchHander(hand, ({ isBegin, isEnd, isCancel }) => {
          // Moves give null and leave the picture alone. The child shrinks rather than the hand,
          // whose scale would shrink the hit area with it.
          const size = isBegin ? 0.88 : isEnd || isCancel ? 1 : null;
          if (size) CustomTween.to(hand.getChildAt(0)!, { scaleX: size, scaleY: size }, 60).start();
        });
      }
    }

    setFonts(): void {
      mgrLoader.loadFont('musicScore', this.labelScore);
      for (const side of SIDES) mgrLoader.loadFont('musicEvaluate', this.verdictOf(side));
    }

    buildStage(): void {
      this.initScene3DBack();
      // The back scene has to be initialised first: the avatar goes into it, and its camera
      // carries the CameraFollow that is set up below.
      this.avatar = this.scene3DBack!.addChild(new RoleAvatar());
      this.avatar.fillByPartIds(mgrPart.getLastClothes());
      this.avatar.playAnimation(ANIMATION_ID.idle, 0);
      addShowStage(this, this.avatar);
      this.cameraFollow = this.cameraBack.getScript(CameraFollow)!;
      Object.assign(this.cameraFollow, VIEWS.dance, { lerpValue: CAMERA_SHARE });
    }

    // ---- the dance

    startGame(): void {
      // The music must be started before withNextBar, which reads its position to find the bar.
      mgrSound.play(this.dance.musicSoundId);
      const player = new DancePlayer(this.avatar, this.cameraFollow, this.danceTemplate);
      this.dancePlayer = player;
      // Both callbacks are registered before play, so the window can't open or close unheard.
      player.registerOperationStartCallback(() => this.countDown());
      player.registerOperationEndCallback(() => this.closeWindow());
      this.withNextBar(() => {
        this.onDanceStart();
        player.play(() => this.endDance());
      });
    }

    /** Her steps are made for the bars of the music. */
    withNextBar(begin: () => void): void {
      const { bpm, meter } = this.dance;
      // Seconds in a bar: at 120 beats a minute and 4 beats a bar, 60 / 120 * 4 = 2.
      const bar = (60 / bpm) * meter;
      let waited = 0;
      Timer.callLoop(
        0.016,
        (timer) => {
          waited += delta();
          const { musicTime } = sound;
          // She is asked a little early so that her first movement falls on the bar. With bars of
          // 2 s this holds from 1.89 s up to 2.11 s of the music. The span of 0.22 s is wide
          // enough that a few slow frames don't skip it. While there is no music time, only the
          // longest wait ends the loop.
          const isDue = musicTime !== null && (musicTime + FIRST_STEP) % bar < 2 * FIRST_STEP;
          if (!isDue && waited < LONGEST_WAIT) return;
          // Stopped first, so that begin runs once.
          timer.stop();
          begin();
        },
        this,
      );
    }

    countDown(): void {
      if (this.isReadySaid()) mgrSound.play(201);
      // The words take 250 + 800 + 200 and 250 + 300 + 200 ms, so the notes start about two
      // seconds after the window opens. A game without countdownEffects passes undefined, and
      // flash then shows the bare word.
      this.flash(this.spriteReady, 800, this.countdownEffects[0], () =>
        this.flash(this.spriteGo, 300, this.countdownEffects[1], () => this.startNotes()),
      );
    }

    /** A word flies in, stays, and folds away. */
    flash(word: Node2D, ms: number, effect: string | undefined, done: () => void): void {
      word.scale(3);
      word.alpha = 0.5;
      CustomTween.to(word, { scaleX: 1, scaleY: 1, alpha: 1 }, 250)
        .callback(() => effect && this.add3DEffectAtFront(effect, word, 3))
        .delayTime(ms)
        .to({ scaleX: 2, scaleY: 0, alpha: 0 }, 200)
        .callback(done)
        .start();
    }

    startNotes(): void {
      // A dance whose window was shorter than the countdown has no notes.
      if (this.bWindowClosed) return;
      this.showTier();
      for (const node of this.playNodes) CustomTween.to(node, { alpha: 1 }, 300).start();
      CustomTween.to(this.spriteMask, { alpha: 0.3 }, 300).start();
      const manager = this.addScript(MusicManager);
      // This has to come before the four calls below, which use it at once to put their anchors
      // into the scene.
      manager.setAddChild2SceneFun((node, point) => this.add3DEffectAtFront(node, point));
      manager.setRoadBornPoint(1, this.spriteGeneratePoint1);
      manager.setRoadBornPoint(2, this.spriteGeneratePoint2);
      manager.setRoadOperation(1, this.spriteOperationLeft);
      manager.setRoadOperation(2, this.spriteOperationRight);
      // The manager looks up its table row by this id whenever it draws a note or asks for speed
      // and scores, so it must be set before its first frame.
      manager.upgradeGameId = this.gameId;
      this.musicManager = manager;
    }

    /** No more notes come; the roads go with the last one. */
    closeWindow(): void {
      // Set before anything else, for a countdown that is still running reads it when it gets to
      // startNotes. In that case there is no manager yet and nothing to stop.
      this.bWindowClosed = true;
      CustomTween.to(this.spriteMask, CLEAR, 300).start();
      // The mask fades at once, but marks, roads and hands wait for this callback, so the last
      // notes can still be played.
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
      this.dancePlayer?.destroy();
      // Cleared so that onClosed doesn't destroy the player a second time.
      this.dancePlayer = null;
      this.onDanceEnd();
      // The result shows them once more.
      for (const node of [this.labelScore, this.boxCombo, ...this.shownWithNotes])
        CustomTween.to(node, CLEAR, 300).start();
      Object.assign(this.cameraFollow, VIEWS.end, { lerpValue: CAMERA_SHARE });
      this.avatar.playAnimation(ANIMATION_ID.idle);
      // Comes last, when the dance is cleaned up and the camera is on its way to the closing view.
      this.settle();
    }

    override onClosed(): void {
      // For a view that is closed in the middle of the dance.
      this.dancePlayer?.destroy();
      super.onClosed();
    }

    // ---- what the driver tells

    refreshScore(): void {
      const show = (value: number) => {
        this.labelScore.text = String(Math.ceil(value));
      };
      // Counts on from the number on the label, not from the previous score, so a hit within the
      // half second of the last one causes no jump. An empty label counts as 0.
      const shown = Number(this.labelScore.text);
      CustomTween.actionFloat(this.labelScore, shown, this.score, COUNT_MS, show).start();
    }

    get comboCount(): number {
      return this._comboCount;
    }
    set comboCount(count: number) {
      const before = tierOf(this._comboCount);
      // Stored before the message goes out, because the notes and onTierChanged read the new count
      // to choose their looks.
      this._comboCount = count;
      const now = tierOf(count);
      // tierOf returns the rows of TIERS themselves, so comparing them by identity is enough.
      if (now === before) return;
      this.sendMsg('MSG_MUSIC_NOTE_FORCE_REFRESH');
      // Going from 19 to 20 plays the first sound and from 49 to 50 the second. A miss at 50 falls
      // back to Blue: the looks change, but silently.
      if (now.from > before.from) mgrSound.play(this.tierSounds[now.from === 20 ? 0 : 1]);
    }

    playComboEffect(): void {
      const { boxCombo, comboCount } = this;
      // A single hit is no combo yet: the box appears at 2, and a miss, which sets the count to 0
      // first, hides it here.
      boxCombo.alpha = comboCount > 1 ? 1 : 0;
      if (comboCount <= 1) return;
      this.labelComboCount.text = String(comboCount);
      boxCombo.scale(1);
      CustomTween.to(boxCombo, { scaleX: 1.2, scaleY: 1.2 }, 200).to({ scaleX: 1, scaleY: 1 }, 200).start();
    }

    hideMarkers(): void {
      for (const side of SIDES) for (const { marker } of TIERS) this.markerOf(side, marker).alpha = 0;
    }

    /** Marks and numbers take the colour of the combo. */
    showTier(): void {
      const { marker, font } = tierOf(this.comboCount);
      this.hideMarkers();
      for (const side of SIDES) this.markerOf(side, marker).alpha = 1;
      for (const label of [
        this.labelCombo,
        this.labelComboCount,
        this.labelComboShow,
        this.labelComboCountShow,
      ])
        mgrLoader.loadFont(font, label);
    }

    onTierChanged(): void {
      this.showTier();
      const { from } = tierOf(this.comboCount);
      // The combo was lost; the colours have changed back and there is nothing to celebrate.
      if (from === 0) return;
      const { boxComboShow } = this;
      // Shows the threshold, 20 or 50, and not the running count.
      this.labelComboCountShow.text = String(from);
      this.add3DEffectAtFront(
        MODEL_ID.effect.eff_ui_hit_baoji,
        boxComboShow.localToStage({ x: boxComboShow.width / 2, y: boxComboShow.height / 2 }),
        2,
      );
      // The previous run left the box hidden, transparent and enlarged, so all three are set back.
      boxComboShow.visible = true;
      boxComboShow.alpha = 1;
      boxComboShow.scale(0.5);
      CustomTween.to(boxComboShow, { scaleX: 1.5, scaleY: 1.5 }, 500, Ease.backOut)
        .to({ scaleX: 2, scaleY: 2, alpha: 0 }, 250)
        .callback(() => {
          boxComboShow.visible = false;
        })
        .start();
    }

    /**
     * The manager picks among these six by road: 1 is Left, 2 is Right.
     */
    playLeftMiss(): void {
      this.showMiss('Left');
    }
    playRightMiss(): void {
      this.showMiss('Right');
    }
    playLeftGood(): void {
      this.showHit('Left', 'good');
    }
    playRightGood(): void {
      this.showHit('Right', 'good');
    }
    playLeftPerfect(): void {
      this.showHit('Left', 'perfect');
    }
    playRightPerfect(): void {
      this.showHit('Right', 'perfect');
    }

    startVerdict(side: Side, verdict: keyof typeof VERDICTS, rotation: number): Label {
      const label = this.verdictOf(side);
      label.text = VERDICTS[verdict].text;
      // An earlier verdict may have left the label transparent, tilted or folded flat, so each one
      // starts from a full reset.
      label.alpha = 1;
      label.rotation = rotation;
      return label.scale(0.2);
    }

    showMiss(side: Side): void {
      CustomTween.to(this.startVerdict(side, 'miss', -5), { scaleX: 1.2, scaleY: 1.2 }, 100)
        .to({ scaleX: 1, scaleY: 1 }, 100)
        .delayTime(100)
        .to({ rotation: 0 }, 100)
        .to({ rotation: -5, alpha: 0 }, 200)
        .start();
    }

    showHit(side: Side, verdict: 'good' | 'perfect'): void {
      const { size } = VERDICTS[verdict];
      CustomTween.to(this.startVerdict(side, verdict, 0), { scaleX: size, scaleY: size }, 100)
        .to({ scaleX: 1, scaleY: 1 }, 100)
        .delayTime(200)
        .to({ scaleX: 1.5, scaleY: 0, alpha: 0 }, 100)
        .start();
      // The driver has already raised the combo, so the twentieth hit itself bursts in green.
      const { marker, hit } = tierOf(this.comboCount);
      this.add3DEffectAtFront(hit, this.markerOf(side, marker), 1);
    }
  }
  // Still abstract: a concrete view has to supply tierSounds and settle.
  return RhythmGame;
}
