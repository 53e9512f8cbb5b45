/** Values of the six render states of a material, and of its place in the drawing order. */
export const CullMode = { off: 0, front: 1, back: 2 } as const;
export const BlendMode = { off: 0, all: 1 } as const;
export const BlendFactor = {
  zero: 0,
  one: 1,
  sourceColor: 2,
  oneMinusSourceColor: 3,
  destinationColor: 4,
  oneMinusDestinationColor: 5,
  sourceAlpha: 6,
  oneMinusSourceAlpha: 7,
  destinationAlpha: 8,
  oneMinusDestinationAlpha: 9,
} as const;
export const DepthTest = {
  off: 0,
  never: 1,
  less: 2,
  equal: 3,
  lessEqual: 4,
  greater: 5,
  notEqual: 6,
  greaterEqual: 7,
  always: 8,
} as const;

/** Lower numbers are drawn first; from `transparent` on, far before near. */
export const RenderQueue = { opaque: 2000, alphaTest: 2450, transparent: 3000 } as const;
