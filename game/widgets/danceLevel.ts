import type { Image, Node2D } from '../../engine/2d';
import { loadImg, mgrCfg } from '../../script/qzframework';

/** The five lit stars of a badge that a view has bound, as the template `danceLevel` names them. */
export const starsOf = (view: object, name: string): Node2D[] =>
  [1, 2, 3, 4, 5].map((star) => (view as Record<string, Node2D>)[`${name}${star}`]);

/** Shows the badge of a dance level. Beyond the last level it stays as it is. */
export function showDanceLevel(icon: Image, stars: readonly Node2D[], level: number): void {
  const row = mgrCfg.get_from_dance_level_db(level);
  if (!row) return;
  loadImg(icon, row.levelIcon);
  for (const [index, star] of stars.entries()) star.visible = index < row.star;
}
