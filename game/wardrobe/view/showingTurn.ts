import type { Node2D } from '../../../engine/2d';
import { CustomTween } from '../../../script/qzframework';
import { PartType } from '../../avatar/partType';
import type { RoleAvatar } from '../../avatar/roleAvatar';

/** Degrees by which she turns to show what can't be seen from the front. */
const TURNS: Partial<Record<PartType, number>> = { [PartType.earDec]: -40, [PartType.backDec]: 150 };
const TURN = 600;

/** Turns her so that a type of clothes shows: no camera can stand behind her. What a finger turned stays. */
export class ShowingTurn {
  private now = 0;
  private goal = 0;

  /** The turn lasts no longer than `panel`. */
  constructor(
    private readonly avatar: RoleAvatar,
    private readonly panel: Node2D,
  ) {}

  /** Without a type she turns back to the front. */
  show(type?: PartType): void {
    const goal = (type && TURNS[type]) || 0;
    if (goal === this.goal) return;
    this.goal = goal;
    CustomTween.actionFloat(this.panel, this.now, goal, TURN, (angle) => this.set(angle)).start();
  }

  private set(angle: number): void {
    this.avatar.transform.rotate({ x: 0, y: angle - this.now, z: 0 });
    this.now = angle;
  }

  /** At once, for whoever has her next. */
  end(): void {
    if (this.now !== 0 && !this.avatar.destroyed) this.set(0);
  }
}
