import { clamp, dot, mix, unit, type Vec } from '../../heroine/make/math';
import type { Mesh } from '../../heroine/make/mesh';

/** From the upper left, before the thing: as the sets and the heroine are lit. */
const SUN = unit([-0.35, 0.75, 0.55]);
/** Shadows blush into lilac, like hers. */
const SHADE: Vec = [0.8, 0.72, 0.93];
const FOOT: Vec = [0.84, 0.74, 0.9];

/**
 * Paints light into the colours. `soft` darkens only towards the foot; `full` also shades what looks away from
 * the sun, for models that the game shows without any light.
 */
export function paintLight(mesh: Mesh, light: 'soft' | 'full' | 'none'): void {
  if (light === 'none') return;
  const heights = mesh.positions.map((p) => p[1]);
  const [low, high] = [Math.min(...heights), Math.max(...heights)];
  mesh.colors = mesh.colors.map((color, i) => {
    const up = (heights[i] - low) / (high - low || 1);
    const under = clamp(-mesh.normals[i][1] * 0.7 + 0.15) * (light === 'soft' ? 0.5 : 0);
    const foot = clamp(0.4 - up * 0.8) * 0.8 + under * 0.5;
    const sun = light === 'full' ? clamp(0.62 - dot(mesh.normals[i], SUN) * 0.75) : 0;
    const shaded = color
      .slice(0, 3)
      .map((c, k) => c * mix([1, 1, 1], FOOT, foot)[k] * mix([1, 1, 1], SHADE, sun)[k]);
    return [...shaded, color[3]];
  });
}
