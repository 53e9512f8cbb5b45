/*
 * Opens on one player of a board and shows her name, her outfit on an avatar that can be turned by
 * dragging, and a title and back button that slide in. Most of the work is left to the base
 * dialog; the pose and the message about a comment are supplied here for it to call.
 */
import { Ease } from '../../../engine/core';
import { ANIMATION_ID, CustomTween, Layout, pickOne } from '../../../script/qzframework';
import { mgrDirector } from '../../../script/qzframework/view';
import { turnByDrag } from '../../avatar/turnByDrag';
import { ENTRANCE_MS, OUTFIT_NODES, OutfitDialog } from '../../widgets/outfitDialog';

/** A row of any board: some keep the outfit as `data`, the others as `partIds`. */
interface ShownPlayer {
  name: string;
  data?: number[];
  partIds?: number[];
}

const { rank, face } = ANIMATION_ID;
const POSES = [
  { body: rank.show01, face: face.phb01 },
  { body: rank.show02, face: face.phb02 },
  { body: rank.show03, face: face.phb03 },
];
const CROSS_FADE = 0.05;

/** Somebody from a board: what she wears, and what others say about it. */
export class vPlayerDetailDialog extends OutfitDialog<{ player: ShownPlayer }> {
  override sourceName = 'dialog/vPlayerDetailDialog';
  override exportNodeNames = OUTFIT_NODES;
  protected readonly loadingName = 'vPlayerDetailDailog_loadingAvatar';

  override onOpened(): void {
    super.onOpened();
    turnByDrag(this.nodeResource!, this.avatar);
    const { name, data, partIds = [] } = this.context.player;
    // If a row has both fields, data wins; if it has neither, the outfit is an empty list.
    this.showOutfit(name, data ?? partIds);
    this.slideIn();
  }

  private slideIn(): void {
    const { spriteTitle } = this;
    const back = this.buttonBack.__node;
    // The title has to be laid out first, because the tween ends at the place the node has now and
    // starts 768 above it.
    Layout.widget(mgrDirector.width / 2 + 20, 100, spriteTitle, { x: 0.5, y: 1 });
    CustomTween.from(spriteTitle, { y: spriteTitle.y - 768 }, ENTRANCE_MS, Ease.backOut).start();
    CustomTween.from(back, { x: back.x - 200 }, ENTRANCE_MS, Ease.backOut).start();
  }

  protected strikePose(): void {
    // Body and face are picked as a pair, so that they belong to the same pose.
    const { body, face } = pickOne(POSES);
    this.avatar.playAnimation(body, CROSS_FADE);
    this.avatar.playFaceAnimation(face);
  }

  protected onCommented(): void {
    this.sendMsg('MSG_COMMENT_OTHER_PLAYER');
  }
}
