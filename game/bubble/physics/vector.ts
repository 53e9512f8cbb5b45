export interface Vector {
  x: number;
  y: number;
}

export const vector = (x: number, y: number): Vector => ({ x, y });
export const add = (a: Vector, b: Vector): Vector => vector(a.x + b.x, a.y + b.y);
export const subtract = (a: Vector, b: Vector): Vector => vector(a.x - b.x, a.y - b.y);
export const times = (a: Vector, factor: number): Vector => vector(a.x * factor, a.y * factor);
export const dot = (a: Vector, b: Vector): number => a.x * b.x + a.y * b.y;
export const lengthOf = (a: Vector): number => Math.hypot(a.x, a.y);
/** How far the vectors are from being parallel: the area between them. */
export const crossLength = (a: Vector, b: Vector): number => Math.abs(a.x * b.y - a.y * b.x);
/** The zero vector stays zero. */
export const normalise = (a: Vector): Vector => times(a, 1 / (lengthOf(a) || 1));
