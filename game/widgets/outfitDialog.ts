import type { Image, Label, Node2D } from '../../engine/2d';
import { Ease } from '../../engine/core';
import {
  CameraFollow,
  CustomTween,
  Layout,
  layoutH,
  MODEL_ID,
  registerTouchHander,
  type ScaleButton,
} from '../../script/qzframework';
import { DialogBase, mgrTip, nodeNames, ReuseList } from '../../script/qzframework/view';
import { addGroundShadow } from '../avatar/groundShadow';
import { RoleAvatar } from '../avatar/roleAvatar';
import { pinBackButton } from './backButton';
import { BarrageManager, type Comment, drawComment, showComment } from './barrageManager';
import { type DetailPartData, vPlayerDetailPart } from './vPlayerDetailPart';

export const CHOICES = [1, 2, 3] as const;
export const ENTRANCE_MS = 500;
const SLIDE_MS = 300;
/** How far below their places things wait. */
const BELOW = { comments: 300, bottom: 500 };
const OUT_OF_VIEW = 1000;
const MOST_PARTS = 10;
/** Between the backdrop and the 3D scene with her in it. */
const BEHIND_HER = -1.2;
/** Right below the title: a tall hat would hide comments that pass lower. */
const COMMENTS_Y = 116;

/** The nodes that the base binds; the template `outfitPanel` has those at the foot. */
export const OUTFIT_NODES = nodeNames(`
  CC_spriteTitle CC_labelTitle CC_buttonBack CC_boxBarrage CC_boxBottom CC_boxPartList CC_spriteBarrageInputArena
  CC_boxComment CC_buttonComment1 CC_buttonComment2 CC_buttonComment3 CC_labelComment1 CC_labelComment2
  CC_labelComment3 CC_imageImoge1 CC_imageImoge2 CC_imageImoge3
`);

/** Shows an outfit on a figure, its pieces in a strip, and comments, to which the player may add one of three. */
export abstract class OutfitDialog<Context extends object> extends DialogBase<Context> {
  spriteTitle!: Node2D;
  labelTitle!: Label;
  buttonBack!: ScaleButton;
  boxBarrage!: Node2D;
  boxBottom!: Node2D;
  boxPartList!: Node2D;
  spriteBarrageInputArena!: Node2D;
  boxComment!: Node2D;
  avatar!: RoleAvatar;
  private reuseList!: ReuseList<DetailPartData>;
  private barrageManager: BarrageManager | null = null;
  /** The comments on offer. */
  private barrageDatas: Comment[] = [];
  private bInputing = false;
  private commentHome = 0;

  /** Name of the blocker while the figure's clothes load. */
  protected abstract readonly loadingName: string;

  /** The figure is dressed and in view. */
  protected abstract strikePose(): void;
  /** The player has sent a comment. */
  protected abstract onCommented(): void;

  override onOpened(): void {
    this.buttonBack.fOnClick = () => this.closeDialog(true);
    pinBackButton(this.buttonBack.__node);
    this.buildFigure();
    this.buildPartList();
    this.buildCommentBar();
    this.boxBarrage.zOrder = BEHIND_HER;
    Layout.widget(-1, COMMENTS_Y, this.boxBarrage);
    const { boxBottom } = this;
    CustomTween.from(boxBottom, { y: boxBottom.y + BELOW.bottom }, ENTRANCE_MS, Ease.backOut).start();
  }

  override onClosed(): void {
    super.onClosed();
    // She may still be loading, and nobody would take the blocker away.
    mgrTip.hideLoadingTip(this.loadingName);
  }

  private buildFigure(): void {
    this.initScene3DBack();
    this.avatar = this.scene3DBack!.addChild(new RoleAvatar());
    addGroundShadow(this, this.avatar);
    // Her feet stand on the backdrop's dais, and the tallest hat stays below the title.
    Object.assign(this.cameraBack.getScript(CameraFollow)!, {
      distance: 6.15,
      offset: { x: 0, y: 0.665, z: 0 },
      endRotation: { x: -6, y: 0, z: 0 },
      fov: 30,
      lerpValue: 1,
    });
    this.add3DEffectAtBack(MODEL_ID.effect.e_phb_glow);
  }

  private buildPartList(): void {
    const { boxPartList } = this;
    this.reuseList = boxPartList.addChild(new ReuseList<DetailPartData>(0, 1, MOST_PARTS));
    this.reuseList.size(boxPartList.width, boxPartList.height);
    this.reuseList.setItemClass(vPlayerDetailPart);
    this.reuseList.setHorizontalMoveEnable(true);
  }

  // ---- the outfit

  /** Everything begins anew: clothes, pieces and comments. */
  protected showOutfit(title: string, partIds: readonly number[]): void {
    this.labelTitle.text = title;
    this.barrageManager?.destroy();
    for (const comment of [...this.boxBarrage.children]) comment.destroy();
    this.barrageManager = this.boxBarrage.addScript(BarrageManager);
    const fOnRouter = () => this.closeDialog();
    this.reuseList.setDatas(partIds.map((partId) => ({ partId, fOnRouter })));
    this.reuseList.scrollTo(0);
    this.dress(partIds);
  }

  private dress(partIds: readonly number[]): void {
    const { avatar } = this;
    avatar.transform.setLocalPosition(OUT_OF_VIEW, 0, 0);
    mgrTip.showLoadingTip(this.loadingName);
    const show = () => {
      mgrTip.hideLoadingTip(this.loadingName);
      avatar.transform.setLocalPosition(0, 0, 0);
      this.strikePose();
    };
    // What is still loading of the last outfit could not be taken off.
    avatar.registerAllLoadEndCallback(() => {
      avatar.clear();
      avatar.fillByPartIds(partIds);
      avatar.registerLoadEndCallback(show);
    });
  }

  // ---- the player's comment

  private buildCommentBar(): void {
    registerTouchHander(this.spriteBarrageInputArena, ({ isClick }) => {
      if (!isClick) return;
      if (!this.bInputing) this.offerComments();
      this.slideCommentBar(!this.bInputing);
    });
    for (const n of CHOICES)
      this.member<ScaleButton>(`buttonComment${n}`).fOnClick = () => this.sendComment(n - 1);
    this.commentHome = this.boxComment.y;
    this.boxComment.y += BELOW.comments;
    this.boxComment.visible = false;
  }

  private slideCommentBar(bOpen: boolean): void {
    const { boxComment } = this;
    this.bInputing = bOpen;
    boxComment.visible = true;
    // The choices take the place of the pieces, so that they cover nothing of her.
    this.boxPartList.visible = !bOpen;
    CustomTween.to(boxComment, { y: this.commentHome + (bOpen ? 0 : BELOW.comments) }, SLIDE_MS)
      .callback(() => {
        boxComment.visible = bOpen;
      })
      .start();
  }

  protected offerComments(): void {
    this.barrageDatas = CHOICES.map(drawComment);
    for (const n of CHOICES)
      this.fillChoice(n, this.member(`labelComment${n}`), this.member(`imageImoge${n}`));
  }

  protected fillChoice(n: number, label: Label, picture: Image): void {
    showComment(this.barrageDatas[n - 1], label, picture);
    layoutH(label.parent!);
  }

  /** One for each opening of the bar. */
  private sendComment(dataIndex: number): void {
    if (!this.bInputing) return;
    const { contentId, colorId, imogeId } = this.barrageDatas[dataIndex];
    this.barrageManager?.sendBarrage(contentId, colorId, imogeId, true);
    this.slideCommentBar(false);
    this.onCommented();
  }
}
