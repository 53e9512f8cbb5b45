import type { Image, Node2D } from '../../../engine/2d';
import { loadImg, mgrCfg } from '../../../script/qzframework';

/** Shows the badge of a level of learning, a template `danceLevel`. */
export function showLearnLevel(icon: Image, stars: readonly Node2D[], level: number): void {
  const row = mgrCfg.get_from_learn_level_db(level)!;
  loadImg(icon, row.icon);
  for (const [index, star] of stars.entries()) star.visible = index < row.star;
}
