import type { Image, Label, Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import {
  ANIMATION_ID,
  CameraFollow,
  CustomTween,
  Layout,
  loadImg,
  mgrCfg,
  type ScaleButton,
} from '../../../script/qzframework';
import { DialogBase, mgrTip } from '../../../script/qzframework/view';
import { addGroundShadow } from '../../avatar/groundShadow';
import { RoleAvatar } from '../../avatar/roleAvatar';
import { mgrPlayer } from '../../economy/mgrPlayer';
import { vStarLevelItem } from '../../widgets/vStarLevelItem';
import { mgrAd } from '../mgrAd';
import { type Extraction, mgrAdExtract } from '../mgrAdExtract';
import { restFromOffers } from '../unaskedOffers';
import { reportOffer } from './videoOffer';

const SLOTS = [1, 2, 3, 4, 5, 6, 7, 8];
const slotNames = (n: number) =>
  ['buttonIcon', 'spriteSelected', 'spriteStarLevel', 'spritePartIcon', 'imageHaved'].map(
    (name) => `CC_${name}${n}`,
  );

const BEHIND = -1000;
const HEAD_LINE = 54;
const AWAY = 1000;
const APPEAR_MS = 300;
const SLOT_MS = 200;
const BUTTON_MS = 2200;
const LOOK = {
  distance: 5.56,
  endRotation: { x: -8, y: 0, z: 0 },
  offset: { x: 0, y: 0.7, z: 0 },
  fov: 30,
  lerpValue: 0.5,
};

/** A video wins one of the pieces that the player misses of a suit. The heroine shows it whole. */
export class vAdFreeExtractDialog extends DialogBase {
  override sourceName = 'dialog/vAdFreeExtractDialog';
  override exportNodeNames = ['CC_spriteBg', 'CC_buttonClose', 'CC_labelSuitName', 'CC_buttonAd'].concat(
    SLOTS.flatMap(slotNames),
  );
  spriteBg!: Node2D;
  buttonClose!: ScaleButton;
  labelSuitName!: Label;
  buttonAd!: ScaleButton;
  private readonly suit = mgrCfg.get_from_ad_suit_db(mgrAdExtract.getCurIndex());
  private won: Extraction | undefined;

  /** A node of the slot with that index. */
  private slot<Member = Node2D>(name: string, index: number): Member {
    return (this as unknown as Record<string, Member>)[`${name}${index + 1}`];
  }

  override onOpened(): void {
    const { suit } = this;
    this.buttonClose.fOnClick = () => this.closeDialog();
    if (!suit) return;
    reportOffer(suit.adEventId);
    this.buttonAd.fOnClick = () => mgrAd.triggerAdEvent(suit.adEventId, null, true);
    this.registerListeners({
      MSG_AD_EVENT_SUCCESSD: ({ adEventId }) => {
        if (adEventId === suit.adEventId && !this.won && !this.__bClosing) this.draw();
      },
      MSG_AD_EXTRACT_EFFECT: ({ index }) => this.flash(index),
      MSG_AD_EXTRACT_EFFECT_END: ({ index }) => this.finish(index),
    });
    this.labelSuitName.text = mgrCfg.get_from_suit_db(suit.suitId, 'name') ?? '';
    // Clear of a tall phone's notch.
    for (const node of [this.labelSuitName.parent!, this.buttonClose.__node])
      Layout.widget(-1, HEAD_LINE, node, { x: 0, y: 0.5 });
    this.spriteBg.zOrder = BEHIND;
    // Tall hair stands before the ribbon, uncut.
    this.labelSuitName.parent!.zOrder = BEHIND + 1;
    for (const n of SLOTS) this.fillSlot(n - 1, suit.partIds[n - 1]);
    this.appear(this.buttonAd.__node, BUTTON_MS);
    this.dressUp(suit.partIds, mgrCfg.get_from_suit_db(suit.suitId, 'showAnimationId'));
  }

  /** What was won is hers already; here she is shown it, also when she didn't wait for the lights to stop. */
  override onClosed(): void {
    super.onClosed();
    if (this.won) mgrTip.addGotItemTip(this.won.partId, 1);
    else restFromOffers();
  }

  private fillSlot(index: number, partId?: number): void {
    const node = this.slot<ScaleButton>('buttonIcon', index).__node;
    node.visible = Boolean(partId);
    const part = mgrCfg.get_from_part_db(partId ?? 0);
    if (!part) return;
    loadImg(this.slot<Image>('spritePartIcon', index), part.icon);
    this.slot('spriteSelected', index).alpha = 0;
    this.slot('imageHaved', index).visible = mgrPlayer.getItemAmount(part.id) > 0;
    const stars = this.slot('spriteStarLevel', index).addChild(new vStarLevelItem());
    stars.scale(0.7);
    stars.fillByData(part.level);
    this.appear(node, index * SLOT_MS);
  }

  private appear(node: Node2D, after: number): void {
    node.alpha = 0;
    node.scale(0.1);
    node.touchEnabled = false;
    CustomTween.delayTime(node, after)
      .to({ alpha: 1, scaleX: 1, scaleY: 1 }, APPEAR_MS, Ease.backOut)
      .callback(() => {
        node.touchEnabled = true;
      })
      .start();
  }

  private dressUp(partIds: number[], showAnimationId = ''): void {
    this.initScene3DBack();
    Object.assign(this.cameraBack.getScript(CameraFollow)!, LOOK);
    const avatar = this.scene3DBack!.addChild(new RoleAvatar());
    addGroundShadow(this, avatar);
    avatar.fillByPartIds(partIds);
    avatar.transform.localPositionX = AWAY;
    avatar.registerLoadEndCallback(() => {
      avatar.transform.localPositionX = 0;
      avatar.playAnimation(showAnimationId);
      avatar.playFaceAnimation(ANIMATION_ID.face.kaixin);
    });
  }

  // ---- the draw

  /** The lights run over all that she misses, slower and slower, and then on to what she has won. */
  private draw(): void {
    this.won = mgrAdExtract.extract();
    restFromOffers();
    if (!this.won) return;
    this.buttonAd.__node.visible = false;
    const { candidates, winner } = this.won;
    const run = new CustomTween(this);
    for (const way of [candidates, candidates.slice(0, candidates.indexOf(winner))]) {
      for (const [step, index] of way.entries())
        run.delayTime(step * 100).callback(() => this.sendMsg('MSG_AD_EXTRACT_EFFECT', { index }));
    }
    run
      .delayTime(200)
      .callback(() => this.sendMsg('MSG_AD_EXTRACT_EFFECT_END', { index: winner }))
      .start();
  }

  private flash(index: number): void {
    CustomTween.to(this.slot('spriteSelected', index), { alpha: 1 }, 50)
      .delayTime(200)
      .to({ alpha: 0 }, 300)
      .start();
  }

  private finish(index: number): void {
    CustomTween.to(this.slot('spriteSelected', index), { alpha: 1 }, 100)
      .to({ alpha: 0 }, 100)
      .repeat(4)
      .to({ alpha: 1 }, 100)
      .callback(() => this.closeDialog())
      .start();
  }
}
