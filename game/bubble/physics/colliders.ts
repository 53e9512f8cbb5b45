import type { Node2D } from '../../../engine/2d';
import { Script2dEvent } from '../../../script/qzframework';
import type { RigibodyCircular } from './rigibodyCircular';
import { crossLength, dot, lengthOf, subtract, type Vector, vector } from './vector';

/** A line with its two ends: y = A x + B. */
interface Edge {
  /** Infinite for a vertical line, whose `B` means nothing. */
  A: number;
  B: number;
  p1: Vector;
  p2: Vector;
}

function edgeBetween(p1: Vector, p2: Vector): Edge {
  const A = (p1.y - p2.y) / (p1.x - p2.x);
  return { A, B: p1.y - A * p1.x, p1, p2 };
}

const isVertical = ({ p1, p2 }: Edge) => p1.x === p2.x;

const reaches = ({ p1, p2 }: Edge, axis: 'x' | 'y', value: number) =>
  Math.min(p1[axis], p2[axis]) <= value && value <= Math.max(p1[axis], p2[axis]);

/** Where two segments cross, judged along one axis only: along y if one of them is vertical, else along x. */
export function calcCrossPoint(line1: Edge, line2: Edge): Vector | null {
  const [upright1, upright2] = [isVertical(line1), isVertical(line2)];
  if ((upright1 && upright2) || line2.A - line1.A === 0) return null;
  let point: Vector;
  if (upright1) point = vector(line1.p1.x, line2.A * line1.p1.x + line2.B);
  else if (upright2) point = vector(line2.p1.x, line1.A * line2.p1.x + line1.B);
  else {
    const x = (line1.B - line2.B) / (line2.A - line1.A);
    point = vector(x, line1.A * x + line1.B);
  }
  const axis = upright1 || upright2 ? 'y' : 'x';
  return reaches(line1, axis, point[axis]) && reaches(line2, axis, point[axis]) ? point : null;
}

/** From a point to the endless line through an edge. */
export function calcDistancePoint2Line(point: Vector, { p1, p2 }: Edge): number {
  return crossLength(subtract(p1, point), subtract(p2, point)) / lengthOf(subtract(p2, p1));
}

/** Something that never moves and that balls bounce off. Places are those of the common parent's space. */
export class ColliderBase extends Script2dEvent {
  declare owner: Node2D;
  /** Share of the speed towards it that a bounce keeps. */
  elasticity = 1;
  /** Only bodies of the same group touch it. */
  group = 0;
  bStatic = true;

  get pos(): Vector {
    return vector(this.owner.x, this.owner.y);
  }

  /** The gap to a body; 0 or less is contact. */
  distance(_body: RigibodyCircular): number {
    return 0;
  }

  /** From the collider towards the body, of any length. */
  calcNormalDir(_body: RigibodyCircular): Vector {
    return vector(0, 0);
  }
}

/** As wide as its node, whose pivot is the middle. */
export class ColliderCircular extends ColliderBase {
  get radius(): number {
    return this.owner.width / 2;
  }

  override distance(body: RigibodyCircular): number {
    return lengthOf(subtract(this.pos, body.pos)) - this.radius - body.radius;
  }

  override calcNormalDir(body: RigibodyCircular): Vector {
    return subtract(body.pos, this.pos);
  }
}

/** The box of its node, turned with it. The node's pivot lies inside. */
export class ColliderBox extends ColliderBase {
  /** The edges of a box that doesn't move, once they have been needed. */
  staticGolbalFourLines: Edge[] = [];

  getFourPointsBeforeRotation(): Vector[] {
    const { width, height } = this.owner;
    return [vector(0, 0), vector(width, 0), vector(width, height), vector(0, height)];
  }

  getFourPointsAfterRotation(): Vector[] {
    const { owner } = this;
    return this.getFourPointsBeforeRotation().map((corner) =>
      owner.parent!.stageToLocal(owner.localToStage(corner)),
    );
  }

  getFourLines(): Edge[] {
    if (this.bStatic && this.staticGolbalFourLines.length > 0) return this.staticGolbalFourLines;
    const corners = this.getFourPointsAfterRotation();
    const lines = corners.map((corner, index) => edgeBetween(corner, corners[(index + 1) % 4]));
    if (this.bStatic) this.staticGolbalFourLines = lines;
    return lines;
  }

  /** The edge between the middle of the box and the body; none while the body's middle is inside. */
  getCrossLine(body: RigibodyCircular): Edge | undefined {
    const line = edgeBetween(this.pos, body.pos);
    return this.getFourLines().find((edge) => calcCrossPoint(line, edge));
  }

  override calcNormalDir(body: RigibodyCircular, edge = this.getCrossLine(body)): Vector {
    if (!edge) return vector(0, 1);
    const along = subtract(edge.p1, edge.p2);
    const slope = along.x / along.y;
    const [first, second] =
      along.y === 0 ? [vector(0, 1), vector(0, -1)] : [vector(1, -slope), vector(-1, slope)];
    return dot(subtract(body.pos, this.pos), first) > 0 ? first : second;
  }

  override distance(body: RigibodyCircular): number {
    const edge = this.getCrossLine(body);
    if (!edge) return 0;
    const normal = this.calcNormalDir(body, edge);
    const a = subtract(edge.p1, body.pos);
    const b = subtract(edge.p2, body.pos);
    const isBeside = Math.min(dot(a, normal), dot(b, normal)) >= dot(a, b);
    const gap = isBeside ? calcDistancePoint2Line(body.pos, edge) : Math.min(lengthOf(a), lengthOf(b));
    return gap - body.radius;
  }
}
