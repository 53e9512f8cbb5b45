import { Node2D } from '../../../engine/2d';
import type { Point } from '../../../script/qzframework/view';
import { createText, LOOK } from './boardText';

interface Side {
  from: Point;
  to: Point;
  length: number;
  /** From the middle of the side to the upper left corner of its number. */
  label?: Point;
}

const LINE = { color: '#000000', width: 3 };
/** Share of the board that a shape fills. */
const FILL = 0.75;

/** Draws the sides, with their lengths above all lines. */
function drawSides(area: Node2D, sides: readonly Side[]): void {
  const lines = area.addChild(new Node2D()).size(area.width, area.height);
  for (const { from, to, length, label = { x: 0, y: 0 } } of sides) {
    lines.graphics.line(from.x, from.y, to.x, to.y, LINE.color, LINE.width);
    const text = area.addChild(createText(length, LOOK.side));
    text.anchorX = 0;
    text.anchorY = 0;
    text.pos((from.x + to.x) / 2 + label.x, (from.y + to.y) / 2 + label.y);
  }
}

/** Units of the board for one unit of a shape. */
const scaleFor = ({ width, height }: Node2D, across: number, up: number) =>
  FILL * Math.min(width / across, height / up);

/** Lower left corner of a shape in the middle of the board. */
const cornerOf = ({ width, height }: Node2D, across: number, up: number): Point => ({
  x: width / 2 - across / 2,
  y: height / 2 + up / 2,
});

/** Its right angle lies at the lower left. */
export function drawTriangle(area: Node2D, base: number, height: number, longSide: number): void {
  const scale = scaleFor(area, base, height);
  const corner = cornerOf(area, base * scale, height * scale);
  const right = { x: corner.x + base * scale, y: corner.y };
  const top = { x: corner.x, y: corner.y - height * scale };
  drawSides(area, [
    { from: corner, to: right, length: base },
    { from: right, to: top, length: longSide, label: { x: 0, y: -20 } },
    { from: top, to: corner, length: height },
  ]);
}

export function drawRectangle(area: Node2D, width: number, height: number): void {
  const scale = scaleFor(area, width, height);
  const corner = cornerOf(area, width * scale, height * scale);
  const right = { x: corner.x + width * scale, y: corner.y };
  const topRight = { x: right.x, y: corner.y - height * scale };
  const top = { x: corner.x, y: topRight.y };
  drawSides(area, [
    { from: corner, to: right, length: width },
    { from: right, to: topRight, length: height },
    { from: topRight, to: top, length: width },
    { from: top, to: corner, length: height },
  ]);
}

/** It leans to the right; its height stands below the upper left corner. */
export function drawParallelogram(area: Node2D, base: number, side: number, height: number): void {
  const leanUnits = Math.sqrt(side ** 2 - height ** 2);
  const scale = scaleFor(area, base + leanUnits, height);
  const lean = scale * leanUnits;
  const corner = cornerOf(area, base * scale + lean, height * scale);
  const right = { x: corner.x + base * scale, y: corner.y };
  const topRight = { x: right.x + lean, y: corner.y - height * scale };
  const top = { x: corner.x + lean, y: topRight.y };
  drawSides(area, [
    { from: corner, to: right, length: base, label: { x: 0, y: 5 } },
    { from: right, to: topRight, length: side, label: { x: 5, y: 0 } },
    { from: topRight, to: top, length: base, label: { x: 0, y: -25 } },
    { from: top, to: corner, length: side, label: { x: -35, y: 0 } },
    { from: top, to: { x: top.x, y: corner.y }, length: height, label: { x: 5, y: 0 } },
  ]);
}
