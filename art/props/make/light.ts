import { clamp, dot, lerp, unit, type Vec } from '../../heroine/make/math';
import type { Mesh } from '../../heroine/make/mesh';

/** From the upper left, before the thing: as the sets and the heroine are lit. */
const SUN = unit([-0.35, 0.75, 0.55]);
/** Shadows blush into lilac, like hers. */
const SHADE: Vec = [0.8, 0.72, 0.93];
const FOOT: Vec = [0.84, 0.74, 0.9];

/** How strongly the sun's side is told from the other one. */
const STRENGTH = { soft: 0.45, full: 1, none: 0 };

/**
 * Paints light into the colours: a darker foot, and a side that looks away from the sun. `soft` is for models that
 * the game lights itself, `full` for those that it shows as they are.
 */
export function paintLight(mesh: Mesh, light: keyof typeof STRENGTH): void {
  if (light === 'none') return;
  const heights = mesh.positions.map((p) => p[1]);
  const [low, high] = [Math.min(...heights), Math.max(...heights)];
  mesh.colors = mesh.colors.map((color, i) => {
    const foot = clamp(0.4 - (0.8 * (heights[i] - low)) / (high - low || 1)) * 0.8;
    const away = clamp(0.62 - dot(mesh.normals[i], SUN) * 0.75) * STRENGTH[light];
    return color.map((value, k) =>
      k === 3 ? value : value * lerp(1, FOOT[k], foot) * lerp(1, SHADE[k], away),
    );
  });
}
