import type { Mesh } from '../../heroine/make/mesh';
import { clamp, dot, lerp, unit, type Vec } from '../../math';

/** From the upper left, before the thing: as the sets and the heroine are lit. */
const SUN = unit([-0.35, 0.75, 0.55]);
/** Shadows blush into lilac, like hers. */
const SHADE: Vec = [0.8, 0.72, 0.93];
const FOOT: Vec = [0.84, 0.74, 0.9];

/** How strongly the sun's side is told from the other one; `round` also lets its middle shine. */
const STRENGTH = { soft: 0.45, round: 0.8, full: 1, none: 0 };
const SHINE = 0.22;

/**
 * Paints light into the colours: a darker foot, and a side that looks away from the sun. `soft` is for models that
 * the game lights itself, `full` for those that it shows as they are, `round` for those that also stand with their
 * back to the game's sun.
 */
export function paintLight(mesh: Mesh, light: keyof typeof STRENGTH): void {
  if (light === 'none') return;
  const heights = mesh.positions.map((p) => p[1]);
  const [low, high] = [Math.min(...heights), Math.max(...heights)];
  mesh.colors = mesh.colors.map((color, i) => {
    const foot = clamp(0.4 - (0.8 * (heights[i] - low)) / (high - low || 1)) * 0.8;
    const away = clamp(0.62 - dot(mesh.normals[i], SUN) * 0.75) * STRENGTH[light];
    const shine = light === 'round' ? SHINE * clamp((dot(mesh.normals[i], SUN) - 0.55) / 0.45) ** 1.5 : 0;
    return color.map((value, k) =>
      k === 3 ? value : lerp(value * lerp(1, FOOT[k], foot) * lerp(1, SHADE[k], away), 1, shine),
    );
  });
}
