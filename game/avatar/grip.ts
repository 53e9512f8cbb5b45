/** How her right fingers are turned (x, y, z, w) when they close around what she holds. */
export const GRIP = [0, 0, 0.682, 0.731] as const;
