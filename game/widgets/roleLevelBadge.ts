/*
 * Copies the heroine's level into a label and her level progress into a bar, once for each call;
 * nothing here listens for later changes, so a new level needs another call.
 */
import type { Label } from '../../engine/2d';
import { mgrLoader, QZPROGRESSBAR_STYLE, type QZProgressBar } from '../../script/qzframework';
import { mgrRole } from '../economy/mgrRole';

/** Fills a scene's badge with the heroine's level. */
export function showRoleLevel(view: { labelLevel: Label; progressBarLevel: QZProgressBar }): void {
  const { labelLevel, progressBarLevel } = view;
  mgrLoader.loadFont('level', labelLevel);
  labelLevel.text = String(mgrRole.level);
  progressBarLevel.barName = progressBarLevel.__node.name;
  progressBarLevel.style = QZPROGRESSBAR_STYLE.ver;
  progressBarLevel.progress = mgrRole.levelProgress;
}
