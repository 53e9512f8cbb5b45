import type { Node2D } from '../../engine/2d';
import { CustomTween } from '../../script/qzframework';
import { mgrTip } from '../../script/qzframework/view';

const MOVE_MS = 200;
/** The strip's clear rim and a button's shadow may share this much. */
const OVERLAP = 16;

/**
 * Shows the strip of other games in a dialog, where its switch is on. The strip's place is fixed, so the dialog's
 * board moves up until its lowest button is clear of it.
 */
export function showStripBelow(dialog: Node2D, board: Node2D, button: Node2D, switchName: string): void {
  if (!mgrTip.showJumpOtherGameBanner(dialog, switchName)) return;
  const strip = dialog.getChildByName('vJumpOtherGameBanner')!;
  const top = strip.localToStage({ x: 0, y: OVERLAP }).y;
  const covered = button.localToStage({ x: 0, y: button.height }).y - top;
  if (covered > 0) CustomTween.to(board, { y: board.y - covered }, MOVE_MS).start();
}
