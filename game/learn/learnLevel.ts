import type { Image, Node2D } from '../../engine/2d';
import { mgrCfg } from '../../script/qzframework/cfg/mgrCfg';
import { loadImg } from '../../script/qzframework/tools/images';

/** Shows the badge of a level of learning, a template `danceLevel`. */
export function showLearnLevel(icon: Image, stars: readonly Node2D[], level: number): void {
  const row = mgrCfg.get_from_learn_level_db(level)!;
  loadImg(icon, row.icon);
  for (const [index, star] of stars.entries()) star.visible = index < row.star;
}
