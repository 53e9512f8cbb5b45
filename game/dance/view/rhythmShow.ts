/*
 * Draws and animates the playing field of a rhythm game on top of any view. A game calls setUpShow
 * first, which lays everything out and leaves it transparent, and later fades in playNodes. From
 * then on the driver reports through score, comboCount and the play methods. A change of combo
 * tier goes by message: the comboCount setter sends it, and onTierChanged recolours the markers
 * and numbers and, above the lowest tier, celebrates.
 */
import type { Label, Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import {
  CustomTween,
  type Extendable,
  MODEL_ID,
  mgrLoader,
  mgrSound,
  registerTouchHander,
} from '../../../script/qzframework';
import { mgrDirector, nodeNames, type ViewBase } from '../../../script/qzframework/view';
import { COMBO_TIERS, comboTierOf } from '../comboTiers';
import type { RhythmScene } from '../musicManager';

type Side = 'Left' | 'Right';
const SIDES = ['Left', 'Right'] as const;

/** The marks' place: a share of the width from each side, and units above the foot of the stage. */
const MARK_SIDE = 0.2;
const MARK_FOOT = 150;
/** The roads' pictures reach from the foot of the stage to this share of its height. */
const ROAD_HEIGHT = 0.7915;
/** Fingers count from this share of the height down, each on its half of the stage. */
const TOUCH_TOP = 0.45;

const COUNT_MS = 500;
/**
 * One target for both uses: assigned at once during set-up, or reached by a tween when something
 * fades out.
 */
export const CLEAR = { alpha: 0 };

/**
 * The size is the scale to which a hit swells before it settles at 1. A miss has none, because
 * showMiss uses a fixed 1.2.
 */
const VERDICTS = {
  miss: { text: 'm' },
  good: { text: 'g', size: 1.3 },
  perfect: { text: 'p', size: 1.6 },
};

/**
 * The six coloured markers have no field below; markerOf finds them by name.
 */
export const RHYTHM_NODES = nodeNames(`
  CC_spriteMask CC_spriteRoadLeft CC_spriteRoadRight CC_spriteOperationLeft CC_spriteOperationRight
  CC_spriteGeneratePoint1 CC_spriteGeneratePoint2 CC_spriteLeftBlue CC_spriteLeftGreen CC_spriteLeftYellow
  CC_spriteRightBlue CC_spriteRightGreen CC_spriteRightYellow CC_labelScore CC_boxCombo CC_labelComboCount
  CC_labelCombo CC_labelEvaluateLeft CC_labelEvaluateRight CC_spriteReady CC_spriteGo CC_boxComboShow
  CC_labelComboCountShow CC_labelComboShow
`);

/** Gives a view what the player sees of a rhythm game: roads and marks, score, combo and verdicts. */
export function withRhythmShow<Base extends Extendable<ViewBase>>(base: Base) {
  // Stays abstract because each game has to bring its own pair of tier sounds.
  abstract class RhythmShow extends base implements RhythmScene {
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
    /**
     * Change it through comboCount: writing here directly would skip the message, the new colours
     * and the sound.
     */
    _comboCount = 0;

    /** Sounds of a combo of 20 and of 50. */
    abstract readonly tierSounds: readonly [number, number];
    /** What comes with the game's first note, beside what every game has. */
    get shownWithNotes(): Node2D[] {
      // A game that overrides this has its extra nodes hidden and faded in with the rest, since
      // playNodes includes them.
      return [];
    }

    get showModelIds(): string[] {
      // The set drops note models that more than one entry names, so each is listed once.
      return [
        ...new Set(COMBO_TIERS.flatMap(({ models }) => Object.values(models))),
        ...COMBO_TIERS.flatMap(({ hit, glow }) => [hit, glow]),
        MODEL_ID.effect.eff_ui_hit_baoji,
      ];
    }

    // ---- set-up

    /** Puts everything in its place, unseen. */
    setUpShow(): void {
      this.layOutRoads();
      this.setFonts();
      for (const side of SIDES) {
        // Each tier's marker gets its glow once, here; a later change of tier only switches the
        // alpha of the markers.
        for (const { marker, glow } of COMBO_TIERS)
          this.add3DEffectAtFront(glow, this.markerOf(side, marker));
      }
      this.boxComboShow.visible = false;
      // Sets the fonts of the first tier, but also lights its markers. Therefore hideMarkers has
      // to come after it, or they would show before the game begins.
      this.showTier();
      const { spriteMask, spriteReady, spriteGo, boxCombo } = this;
      for (const node of [spriteMask, spriteReady, spriteGo, boxCombo, ...this.playNodes])
        Object.assign(node, CLEAR);
      this.hideMarkers();
      this.registerListeners({ MSG_MUSIC_NOTE_FORCE_REFRESH: () => this.onTierChanged() });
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

    markerOf(side: Side, marker: (typeof COMBO_TIERS)[number]['marker']): Node2D {
      // Side and marker make up the node's name: Left and Blue lead to spriteLeftBlue. A new
      // marker in the tiers therefore needs a node for either side.
      return this.member(`sprite${side}${marker}`);
    }

    verdictOf(side: Side): Label {
      return side === 'Left' ? this.labelEvaluateLeft : this.labelEvaluateRight;
    }

    layOutRoads(): void {
      // On a stage 640 wide and 1136 high the marks stand at x 128 and 512, both at y 986.
      const { width, height } = mgrDirector;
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
        // One screen above the mark, so that a note falls equally long on every phone.
        born.pos(x, y - height);
        // At a height of 1000 the road is 791.5 high and starts at 208.5, so its foot meets the
        // foot of the stage. Each road takes half the width.
        road.size(width / 2, height * ROAD_HEIGHT).pos(start, height * (1 - ROAD_HEIGHT));
        this.verdictOf(side).pos(x, y - 150);
        for (const { marker } of COMBO_TIERS) this.markerOf(side, marker).pos(x, y);
        // A child's thumb need not find the mark: its half of the screen will do.
        const corner = { x: start - x + hand.width / 2, y: height * TOUCH_TOP - y + hand.height / 2 };
        // Given in the hand's own coordinates, whose origin is its top left corner while x and y
        // are its middle. With x 128 and a hand 100 wide, the left half starts at 0 - 128 + 50 =
        // -78, which is the edge of the stage.
        const hit = { ...corner, width: width / 2, height: height * (1 - TOUCH_TOP) };
        hand.hitArea = { hits: [hit], unhits: [] };
        registerTouchHander(hand, ({ isBegin, isEnd, isCancel }) => {
          // Moves give null and start no tween. The picture inside is scaled and not the hand,
          // because the touch area would shrink together with the hand.
          const size = isBegin ? 0.88 : isEnd || isCancel ? 1 : null;
          if (size) CustomTween.to(hand.getChildAt(0)!, { scaleX: size, scaleY: size }, 60).start();
        });
      }
    }

    setFonts(): void {
      mgrLoader.loadFont('musicScore', this.labelScore);
      for (const side of SIDES) mgrLoader.loadFont('musicEvaluate', this.verdictOf(side));
    }

    // ---- what the driver tells

    refreshScore(): void {
      // Rounded up, so the label shows whole numbers while it counts: 99.2 appears as 100.
      const show = (value: number) => {
        this.labelScore.text = String(Math.ceil(value));
      };
      // Counting starts from the number on the label, not from the previous score, so a hit during
      // a running count goes on from what the player sees.
      const shown = Number(this.labelScore.text);
      CustomTween.actionFloat(this.labelScore, shown, this.score, COUNT_MS, show).start();
    }

    get comboCount(): number {
      return this._comboCount;
    }
    set comboCount(count: number) {
      // The old tier has to be taken before the count is overwritten.
      const before = comboTierOf(this._comboCount);
      // Stored before the message goes out, because onTierChanged reads the tier from comboCount
      // again.
      this._comboCount = count;
      const now = comboTierOf(count);
      if (now === before) return;
      this.sendMsg('MSG_MUSIC_NOTE_FORCE_REFRESH');
      const [small, great] = this.tierSounds;
      // The first entry of the tiers is the highest one and gets the second sound. Going from 19
      // to 20 plays the small cheer and from 49 to 50 the great one, while a fall from 50 to 0
      // changes the colours without a sound.
      const cheer = now === COMBO_TIERS[0] ? great : small;
      if (now.from > before.from) mgrSound.play(cheer);
    }

    playComboEffect(): void {
      const { boxCombo, comboCount } = this;
      // A single hit is no combo yet: the box appears at 2 and vanishes as soon as the count is
      // back at 1 or 0.
      boxCombo.alpha = comboCount > 1 ? 1 : 0;
      if (comboCount <= 1) return;
      this.labelComboCount.text = String(comboCount);
      // Back to normal size first, since a quick second hit may come while the box is still
      // swollen.
      boxCombo.scale(1);
      CustomTween.to(boxCombo, { scaleX: 1.2, scaleY: 1.2 }, 200).to({ scaleX: 1, scaleY: 1 }, 200).start();
    }

    hideMarkers(): void {
      for (const side of SIDES) for (const { marker } of COMBO_TIERS) this.markerOf(side, marker).alpha = 0;
    }

    /** Marks and numbers take the colour of the combo. */
    showTier(): void {
      const { marker, font } = comboTierOf(this.comboCount);
      // All markers go dark before the current one is lit, so that no two colours lie on the same
      // mark.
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
      const { from } = comboTierOf(this.comboCount);
      // The lowest tier begins at 0 and is reached by losing a combo, which changes the colours
      // but calls for no celebration.
      if (from === 0) return;
      const { boxComboShow } = this;
      // The threshold is shown and not the count itself, so the number is the one the tier begins
      // with.
      this.labelComboCountShow.text = String(from);
      this.add3DEffectAtFront(
        MODEL_ID.effect.eff_ui_hit_baoji,
        boxComboShow.localToStage({ x: boxComboShow.width / 2, y: boxComboShow.height / 2 }),
        2,
      );
      boxComboShow.visible = true;
      boxComboShow.alpha = 1;
      boxComboShow.scale(0.5);
      CustomTween.to(boxComboShow, { scaleX: 1.5, scaleY: 1.5 }, 500, Ease.backOut)
        .to({ scaleX: 2, scaleY: 2, alpha: 0 }, 250)
        .callback(() => {
          // Taken out of the drawing when it has faded; the next celebration turns it on again and
          // resets alpha and scale.
          boxComboShow.visible = false;
        })
        .start();
    }

    /**
     * The driver has one method for each side and verdict. These six only choose the arguments for
     * showMiss and showHit.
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

    /**
     * Puts the label back to a small, opaque start and returns it for the tween. The reset is
     * needed because the last verdict on this side left it transparent, and either tilted after a
     * miss or flattened to no height after a hit.
     */
    startVerdict(side: Side, verdict: keyof typeof VERDICTS, rotation: number): Label {
      const label = this.verdictOf(side);
      label.text = VERDICTS[verdict].text;
      label.alpha = 1;
      label.rotation = rotation;
      return label.scale(0.2);
    }

    /**
     * Lasts 600 ms in all: it swells, settles, waits, swings upright and tilts back as it fades.
     */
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
      // Lasts 500 ms, and ends by stretching wide while its height goes to zero.
      CustomTween.to(this.startVerdict(side, verdict, 0), { scaleX: size, scaleY: size }, 100)
        .to({ scaleX: 1, scaleY: 1 }, 100)
        .delayTime(200)
        .to({ scaleX: 1.5, scaleY: 0, alpha: 0 }, 100)
        .start();
      // The sparks take the tier that holds at this moment, so their colour follows whatever count
      // the driver has set before the call.
      const { marker, hit } = comboTierOf(this.comboCount);
      this.add3DEffectAtFront(hit, this.markerOf(side, marker), 1);
    }
  }
  return RhythmShow;
}
