import { type Label, type Node2D, type PointerInfo, stage } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import { Const, CustomTween, isContain, mgrSound } from '../../../script/qzframework';
import { add, lengthOf, normalise, subtract, times, type Vector, vector } from '../physics/vector';
import { type Pull, pullTo, REST, strengthOf } from '../shot';

const SOUND_SHOT = 116;

interface Events {
  /** Pays for the shot that begins; false: there is none. */
  pay(): boolean;
  /** The finger has let go. */
  released(): void;
  /** The grip has sprung back: the ball leaves. */
  shoot(pull: Pull): void;
}

/** What the player pulls: the cannon, its grip, and the ball on show with the number of free shots. */
export class Slingshot {
  readonly grip: Node2D;
  readonly shownBall: Node2D;
  private readonly turret: Node2D;
  private readonly freeShots: Label;
  private isArmed = false;
  /** The one that pulls. */
  private finger: number | null = null;

  /** `area` is the node of the stage file that takes the touches. */
  constructor(
    readonly area: Node2D,
    private readonly events: Events,
  ) {
    this.turret = area.getChildByName('paotai')!;
    this.grip = area.getChildByName('operatePod')!;
    this.shownBall = area.getChildByName('fakePaodan')!;
    this.freeShots = this.shownBall.getChildAt(0) as Label;
    area.on('press', this, this.onPress);
    area.on('move', this, this.onMove);
    area.on('release', this, this.onLetGo);
    area.on('out', this, this.onLetGo);
  }

  /** No finger pulls, and no ball flies. */
  get isAtRest(): boolean {
    return this.isArmed && this.finger === null;
  }

  showFreeShots(left: number): void {
    this.freeShots.text = left > 0 ? String(left) : '';
  }

  /** Ready for the next shot. */
  arm(): void {
    this.isArmed = true;
    CustomTween.to(this.shownBall, { scaleX: 1, scaleY: 1 }, 200, Ease.backOut).start();
  }

  /** Other fingers, and one that comes while the ball flies, neither pay nor pull. */
  private onPress({ id }: PointerInfo): void {
    if (!this.isArmed || this.finger !== null || !this.events.pay()) return;
    this.finger = id;
    // The tutorial's mask leaves only a small hole: a finger that pulls out of it must not lose the grip.
    stage.pointers.hold(id, this.area);
  }

  private onMove({ id, stageX: x, stageY: y }: PointerInfo): void {
    if (id !== this.finger) return;
    if (isContain(this.area, { x, y })) this.follow(this.area.stageToLocal({ x, y }));
    else this.release();
  }

  private onLetGo({ id }: PointerInfo): void {
    if (id === this.finger) this.release();
  }

  private get middle(): Vector {
    return vector(this.turret.x, this.turret.y);
  }

  private get pull(): Pull {
    const away = subtract(this.grip, this.middle);
    return { way: normalise(away), length: lengthOf(away) };
  }

  private placeGrip({ way, length }: Pull): Vector {
    return add(this.middle, times(way, length));
  }

  private follow(finger: Vector): void {
    const pull = pullTo(subtract(finger, this.middle));
    if (!pull) return;
    const angle = -Math.atan2(pull.way.x, pull.way.y) * Const.RADIAN2EULAR;
    this.turret.rotation = angle;
    this.grip.rotation = angle;
    const { x, y } = this.placeGrip(pull);
    this.grip.pos(x, y);
    const strength = strengthOf(pull);
    this.turret.scale(1 + 0.2 * strength, 1 - 0.1 * strength);
  }

  private release(): void {
    const { pull } = this;
    this.finger = null;
    this.isArmed = false;
    this.events.released();
    mgrSound.play(SOUND_SHOT);
    CustomTween.to(this.turret, { scaleX: 1, scaleY: 1 }, 100, Ease.backOut).start();
    const { x, y } = this.placeGrip({ way: pull.way, length: REST.length });
    CustomTween.to(this.grip, { x, y }, 50)
      .callback(() => {
        this.shownBall.scale(0);
        this.events.shoot(pull);
      })
      .start();
  }
}
