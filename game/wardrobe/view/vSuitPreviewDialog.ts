import type { Label, Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import {
  ANIMATION_ID,
  CameraFollow,
  CustomTween,
  Layout,
  MODEL_ID,
  mgrCfg,
  type Row,
  registerTouchHander,
  rowsOf,
  type ScaleButton,
} from '../../../script/qzframework';
import { DialogBase, mgrTip, nodeNames, ReuseList } from '../../../script/qzframework/view';
import { addGroundShadow } from '../../avatar/groundShadow';
import { RoleAvatar } from '../../avatar/roleAvatar';
import { turnByDrag } from '../../avatar/turnByDrag';
import { pinBackButton } from '../../widgets/backButton';
import { BarrageManager } from '../../widgets/barrageManager';
import { type Comment, drawComment, showComment } from '../../widgets/comment';
import { type DetailPartData, vPlayerDetailPart } from '../../widgets/vPlayerDetailPart';
import { mgrPart } from '../mgrPart';

const MOST_PARTS = 10;
const BOX_LIFT = 300;
const SLIDE = 300;
const FADE_IN = 500;
const LOADING = 'vSuitPreviewScene_loadingAvatar';
const OFFERS = [1, 2, 3] as const;

/** The heroine in a whole suit, its pieces, and what others say about it. */
export class vSuitPreviewDialog extends DialogBase<{ suitId: number; page?: number }> {
  override sourceName = 'scene/vSuitPreviewDialog';
  override exportNodeNames = nodeNames(`
    CC_spriteBg CC_spriteTitle CC_labelTitle CC_buttonBack CC_buttonLeft CC_buttonRight CC_boxBarrage
    CC_boxComment CC_buttonComment1 CC_labelComment1 CC_imageImoge1 CC_imageCommentSelected1
    CC_imageImogeSelected1 CC_labelCommentSelected1 CC_buttonComment2 CC_labelComment2 CC_imageImoge2
    CC_imageCommentSelected2 CC_imageImogeSelected2 CC_labelCommentSelected2 CC_buttonComment3
    CC_labelComment3 CC_imageImoge3 CC_imageCommentSelected3 CC_imageImogeSelected3 CC_labelCommentSelected3
    CC_boxBottom CC_boxPartList CC_spriteBarrageInputArena
  `);
  spriteBg!: Node2D;
  spriteTitle!: Node2D;
  labelTitle!: Label;
  buttonBack!: ScaleButton;
  buttonLeft!: ScaleButton;
  buttonRight!: ScaleButton;
  boxBarrage!: Node2D;
  boxComment!: Node2D;
  boxBottom!: Node2D;
  boxPartList!: Node2D;
  spriteBarrageInputArena!: Node2D;
  private avatar!: RoleAvatar;
  private reuseList!: ReuseList<DetailPartData>;
  private stream: BarrageManager | null = null;
  private offered: Comment[] = [];
  private bCommenting = false;
  private commentHome = 0;

  override onOpened(): void {
    this.buttonBack.fOnClick = () => this.closeDialog(true);
    this.buttonLeft.fOnClick = () => this.flip(-1);
    this.buttonRight.fOnClick = () => this.flip(1);
    registerTouchHander(this.spriteBarrageInputArena, (touch) => {
      if (touch.isClick) this.toggleComments();
    });
    for (const n of OFFERS)
      this.member<ScaleButton>(`buttonComment${n}`).fOnClick = () => this.sendComment(n - 1);
    this.buildUi();
    this.fillData();
    this.fadeIn();
    this.add3DEffectAtBack(MODEL_ID.effect.e_phb_glow);
  }

  private buildUi(): void {
    this.initScene3DBack();
    this.avatar = this.scene3DBack!.addChild(new RoleAvatar());
    addGroundShadow(this, this.avatar);
    turnByDrag(this.spriteBg, this.avatar);
    this.spriteBg.zOrder = -2;
    Object.assign(this.cameraBack.getScript(CameraFollow)!, {
      distance: 5.55,
      offset: { x: 0, y: 0.6, z: 0 },
      endRotation: { x: -6, y: 0, z: 0 },
      fov: 30,
      lerpValue: 1,
    });

    this.reuseList = this.boxPartList.addChild(new ReuseList<DetailPartData>(0, 1, MOST_PARTS));
    this.reuseList.size(this.boxPartList.width, this.boxPartList.height);
    this.reuseList.setItemClass(vPlayerDetailPart);
    this.reuseList.setHorizontalMoveEnable(true);
  }

  private fillData(): void {
    const suit = mgrCfg.get_from_suit_db(this.context.suitId);
    if (!suit) return;
    this.stream?.destroy();
    for (const comment of [...this.boxBarrage.children]) comment.destroy();
    this.stream = this.boxBarrage.addScript(BarrageManager);

    this.dress(suit);
    this.labelTitle.text = suit.name;
    const fOnRouter = () => this.closeDialog(true);
    this.reuseList.setDatas(suit.partIds.map((partId) => ({ partId, fOnRouter })));
    this.reuseList.scrollTo(0);
  }

  private dress({ partIds, showAnimationId }: Row<'suit_db'>): void {
    const { avatar } = this;
    avatar.transform.setLocalPosition(1000, 0, 0);
    mgrTip.showLoadingTip(LOADING);
    const show = () => {
      mgrTip.hideLoadingTip(LOADING);
      avatar.transform.setLocalPosition(0, 0, 0);
      avatar.playAnimation(showAnimationId);
      avatar.playFaceAnimation(ANIMATION_ID.face.kaixin);
    };
    // What is still loading of the last suit could not be taken off.
    avatar.registerAllLoadEndCallback(() => {
      avatar.clear();
      avatar.fillByPartIds(partIds);
      avatar.registerLoadEndCallback(show);
    });
  }

  override onClosed(): void {
    super.onClosed();
    this.stream?.destroy();
    // She may still be loading, and nobody would take the blocker away.
    mgrTip.hideLoadingTip(LOADING);
  }

  private fadeIn(): void {
    pinBackButton(this.buttonBack.__node);
    const { spriteTitle, boxBottom, boxComment } = this;
    Layout.widget(-1, 16, spriteTitle);
    CustomTween.from(spriteTitle, { y: spriteTitle.y - 300 }, FADE_IN, Ease.backOut).start();
    const [left, right] = [this.buttonLeft.__node, this.buttonRight.__node];
    CustomTween.from(left, { alpha: 0, x: left.x + 50 }, FADE_IN).start();
    CustomTween.from(right, { alpha: 0, x: right.x - 50 }, FADE_IN).start();
    this.commentHome = boxComment.y;
    boxComment.y += BOX_LIFT;
    CustomTween.from(boxBottom, { y: boxBottom.y + 500 }, FADE_IN, Ease.backOut).start();
  }

  /** To the next suit, from the last to the first. */
  private flip(by: number): void {
    const suitIds = rowsOf('suit_db').map(({ id }) => id);
    const next = suitIds.indexOf(this.context.suitId) + by;
    this.context.suitId = suitIds.at(next % suitIds.length)!;
    this.fillData();
    for (const { __node } of [this.buttonLeft, this.buttonRight])
      CustomTween.to(__node, { alpha: 0 }, SLIDE).to({ alpha: 1 }, SLIDE).start();
  }

  // ---- comments

  private toggleComments(): void {
    if (!this.bCommenting) this.offerComments();
    this.showComments(!this.bCommenting);
  }

  private showComments(bShown: boolean): void {
    this.bCommenting = bShown;
    CustomTween.to(this.boxComment, { y: this.commentHome + (bShown ? 0 : BOX_LIFT) }, SLIDE).start();
  }

  private offerComments(): void {
    this.offered = OFFERS.map(drawComment);
    for (const n of OFFERS) {
      this.member(`imageCommentSelected${n}`).visible = false;
      for (const mark of ['', 'Selected'])
        showComment(
          this.offered[n - 1],
          this.member(`labelComment${mark}${n}`),
          this.member(`imageImoge${mark}${n}`),
        );
    }
  }

  private sendComment(index: number): void {
    const comment = this.offered[index];
    if (!comment || !this.bCommenting) return;
    for (const n of OFFERS) this.member(`imageCommentSelected${n}`).visible = false;
    this.stream?.sendBarrage(comment.contentId, comment.colorId, comment.imogeId, true);
    this.showComments(false);
    mgrPart.addBarragetCount(this.context.suitId);
    this.sendMsg('MSG_COMMENT_SUIT');
  }
}
