import type { Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import {
  ANIMATION_ID,
  CustomTween,
  Layout,
  mgrCfg,
  type Row,
  rowsOf,
  type ScaleButton,
} from '../../../script/qzframework';
import { nodeNames } from '../../../script/qzframework/view';
import { turnByDrag } from '../../avatar/turnByDrag';
import { CHOICES, ENTRANCE_MS, OUTFIT_NODES, OutfitDialog } from '../../widgets/outfitDialog';
import { mgrPart } from '../mgrPart';

const BLINK_MS = 300;
const CROSS_FADE = 0.1;

/** The heroine in a whole suit, its pieces, and what others say about it. Arrows lead through all suits. */
export class vSuitPreviewDialog extends OutfitDialog<{ suitId: number; page?: number }> {
  override sourceName = 'scene/vSuitPreviewDialog';
  override exportNodeNames = [
    ...OUTFIT_NODES,
    ...nodeNames(`
      CC_spriteBg CC_buttonLeft CC_buttonRight CC_imageCommentSelected1 CC_imageCommentSelected2
      CC_imageCommentSelected3 CC_labelCommentSelected1 CC_labelCommentSelected2 CC_labelCommentSelected3
      CC_imageImogeSelected1 CC_imageImogeSelected2 CC_imageImogeSelected3
    `),
  ];
  spriteBg!: Node2D;
  buttonLeft!: ScaleButton;
  buttonRight!: ScaleButton;
  protected readonly loadingName = 'vSuitPreviewScene_loadingAvatar';

  override onOpened(): void {
    super.onOpened();
    this.buttonLeft.fOnClick = () => this.flip(-1);
    this.buttonRight.fOnClick = () => this.flip(1);
    turnByDrag(this.spriteBg, this.avatar);
    this.fillData();
    this.fadeIn();
  }

  private get suit(): Row<'suit_db'> {
    return mgrCfg.get_from_suit_db(this.context.suitId)!;
  }

  private fillData(): void {
    this.showOutfit(this.suit.name, this.suit.partIds);
  }

  private fadeIn(): void {
    const { spriteTitle } = this;
    Layout.widget(-1, 100, spriteTitle, { x: 0.5, y: 1 });
    CustomTween.from(spriteTitle, { y: spriteTitle.y - 300 }, ENTRANCE_MS, Ease.backOut).start();
    for (const [{ __node: arrow }, inward] of [
      [this.buttonLeft, 50],
      [this.buttonRight, -50],
    ] as const) {
      // Leafing on would end the tween and leave the arrow where it is.
      arrow.touchEnabled = false;
      CustomTween.from(arrow, { alpha: 0, x: arrow.x + inward }, ENTRANCE_MS)
        .callback(() => {
          arrow.touchEnabled = true;
        })
        .start();
    }
  }

  /** To the next suit, from the last to the first. */
  private flip(by: number): void {
    const suitIds = rowsOf('suit_db').map(({ id }) => id);
    const next = suitIds.indexOf(this.context.suitId) + by;
    this.context.suitId = suitIds.at(next % suitIds.length)!;
    this.fillData();
    for (const { __node } of [this.buttonLeft, this.buttonRight])
      CustomTween.to(__node, { alpha: 0 }, BLINK_MS).to({ alpha: 1, scaleX: 1, scaleY: 1 }, BLINK_MS).start();
  }

  protected strikePose(): void {
    this.avatar.playAnimation(this.suit.showAnimationId, CROSS_FADE);
    this.avatar.playFaceAnimation(ANIMATION_ID.face.kaixin);
  }

  /** Here each choice has a second, marked face, which stays hidden. */
  protected override offerComments(): void {
    super.offerComments();
    for (const n of CHOICES)
      this.fillChoice(n, this.member(`labelCommentSelected${n}`), this.member(`imageImogeSelected${n}`));
  }

  protected onCommented(): void {
    mgrPart.addBarragetCount(this.context.suitId);
    this.sendMsg('MSG_COMMENT_SUIT');
  }
}
