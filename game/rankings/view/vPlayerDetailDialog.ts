import type { Image, Label, Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import {
  CameraFollow,
  CustomTween,
  Layout,
  MODEL_ID,
  random,
  registerTouchHander,
  type ScaleButton,
} from '../../../script/qzframework';
import { DialogBase, mgrDirector, mgrTip, ReuseList } from '../../../script/qzframework/view';
import { addGroundShadow } from '../../avatar/groundShadow';
import { RoleAvatar } from '../../avatar/roleAvatar';
import { turnByDrag } from '../../avatar/turnByDrag';
import { pinBackButton } from '../../widgets/backButton';
import { BarrageManager } from '../../widgets/barrageManager';
import { type Comment, drawComment, showComment } from '../../widgets/comment';
import { type DetailPartData, vPlayerDetailPart } from '../../widgets/vPlayerDetailPart';
import { strikePose } from '../poses';
import type { RankedPlayer } from './rankTabs';

const MOST_PARTS = 10;
const CHOICES = [1, 2, 3] as const;
const ENTRANCE = 500;
const SLIDE = 300;
const HIDDEN = 300;
const LOADING = 'vPlayerDetailDialog_loadingAvatar';

/** Somebody from a board: what she wears, and what others say about it. */
export class vPlayerDetailDialog extends DialogBase<{ player: RankedPlayer }> {
  override sourceName = 'dialog/vPlayerDetailDialog';
  override exportNodeNames = `
    CC_spriteTitle CC_labelTitle CC_boxBarrage CC_boxComment CC_buttonComment1 CC_buttonComment2 CC_buttonComment3
    CC_labelComment1 CC_labelComment2 CC_labelComment3 CC_imageImoge1 CC_imageImoge2 CC_imageImoge3 CC_boxBottom
    CC_boxPartList CC_spriteBarrageInputArena CC_buttonBack
  `
    .trim()
    .split(/\s+/);
  spriteTitle!: Node2D;
  labelTitle!: Label;
  boxBarrage!: Node2D;
  boxComment!: Node2D;
  buttonComment1!: ScaleButton;
  buttonComment2!: ScaleButton;
  buttonComment3!: ScaleButton;
  labelComment1!: Label;
  labelComment2!: Label;
  labelComment3!: Label;
  imageImoge1!: Image;
  imageImoge2!: Image;
  imageImoge3!: Image;
  boxBottom!: Node2D;
  boxPartList!: Node2D;
  spriteBarrageInputArena!: Node2D;
  buttonBack!: ScaleButton;
  private avatar!: RoleAvatar;
  private barrageManager!: BarrageManager;
  private barrageDatas: Comment[] = [];
  private bInputing = false;
  private commentHome = 0;

  override onOpened(): void {
    this.buttonBack.fOnClick = () => this.closeDialog(true);
    registerTouchHander(this.spriteBarrageInputArena, ({ isClick }) => {
      if (isClick) this.toggleComments();
    });
    for (const n of CHOICES) this[`buttonComment${n}`].fOnClick = () => this.sendComment(n - 1);
    this.showFigure();
    this.layOut();
    this.fillData();
    this.add3DEffectAtBack(MODEL_ID.effect.e_phb_glow);
  }

  /** Boards keep outfits under two names. */
  private get partIds(): number[] {
    const { data, partIds } = this.context.player;
    return data ?? partIds ?? [];
  }

  private showFigure(): void {
    this.initScene3DBack();
    const avatar = this.scene3DBack!.addChild(new RoleAvatar());
    this.avatar = avatar;
    addGroundShadow(this, avatar);
    turnByDrag(this.nodeResource!, avatar);
    Object.assign(this.cameraBack.getScript(CameraFollow)!, {
      distance: 5.25,
      offset: { x: 0, y: 0.65, z: 0 },
      endRotation: { x: -6, y: 0, z: 0 },
      fov: 30,
      lerpValue: 1,
    });
    avatar.fillByPartIds(this.partIds);
    avatar.transform.setLocalPosition(1000, 1, 1);
    mgrTip.showLoadingTip(LOADING);
    avatar.registerLoadEndCallback(() => {
      mgrTip.hideLoadingTip(LOADING);
      avatar.transform.setLocalPosition(0, 0, 0);
      strikePose(avatar, random(3), 0.05);
    });
  }

  override onClosed(): void {
    super.onClosed();
    // She may still be loading, and nobody would take the blocker away.
    mgrTip.hideLoadingTip(LOADING);
  }

  private layOut(): void {
    const { spriteTitle, boxComment, boxBottom } = this;
    const back = this.buttonBack.__node;
    Layout.widget(mgrDirector.width / 2 + 20, 100, spriteTitle, { x: 0.5, y: 1 });
    pinBackButton(back);
    this.commentHome = boxComment.y;
    boxComment.y += HIDDEN;
    CustomTween.from(boxBottom, { y: boxBottom.y + 500 }, ENTRANCE, Ease.backOut).start();
    CustomTween.from(spriteTitle, { y: spriteTitle.y - 768 }, ENTRANCE, Ease.backOut).start();
    CustomTween.from(back, { x: back.x - 200 }, ENTRANCE, Ease.backOut).start();
  }

  private fillData(): void {
    this.labelTitle.text = this.context.player.name;
    this.barrageManager = this.boxBarrage.addScript(BarrageManager);
    const list = this.boxPartList.addChild(new ReuseList<DetailPartData>(0, 1, MOST_PARTS));
    list.size(this.boxPartList.width, this.boxPartList.height);
    list.setItemClass(vPlayerDetailPart);
    list.setHorizontalMoveEnable(true);
    const fOnRouter = () => this.closeDialog();
    list.setDatas(this.partIds.map((partId) => ({ partId, fOnRouter })));
  }

  // ---- the player's comment

  private toggleComments(): void {
    if (!this.bInputing) this.offerComments();
    this.showComments(!this.bInputing);
  }

  private showComments(bShown: boolean): void {
    this.bInputing = bShown;
    CustomTween.to(this.boxComment, { y: this.commentHome + (bShown ? 0 : HIDDEN) }, SLIDE).start();
  }

  private offerComments(): void {
    this.barrageDatas = CHOICES.map(drawComment);
    for (const n of CHOICES)
      showComment(this.barrageDatas[n - 1], this[`labelComment${n}`], this[`imageImoge${n}`]);
  }

  private sendComment(index: number): void {
    if (!this.bInputing) return;
    const { contentId, colorId, imogeId } = this.barrageDatas[index];
    this.barrageManager.sendBarrage(contentId, colorId, imogeId, true);
    this.showComments(false);
    this.sendMsg('MSG_COMMENT_OTHER_PLAYER');
  }
}
