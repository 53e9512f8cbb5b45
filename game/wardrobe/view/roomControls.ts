import type { Label, Node2D } from '../../../engine/2d';
import {
  ANIMATION_ID,
  type CameraFollow,
  CustomTween,
  Layout,
  type QZProgressBar,
  type ScaleButton,
} from '../../../script/qzframework';
import {
  DialogBase,
  mgrDirector,
  nodeNames,
  type SceneName,
  type WayBack,
} from '../../../script/qzframework/view';
import { PartType } from '../../avatar/partType';
import type { RoleAvatar } from '../../avatar/roleAvatar';
import { offerOtherGame } from '../../platform/view/vJumpOtherGameNode';
import type { Contest } from './contestJoin';
import { showType } from './roomCamera';

/** What the room hands to the panel. */
export interface RoomDialogContext {
  avatar: RoleAvatar;
  cameraFollow: CameraFollow;
  /** A commission to dress for. */
  stageId?: number;
  /** Dressing for the weekly contest. */
  bJoin?: boolean;
  contest: Contest;
  /** Where free wear returns to; without it, to what the room did before. */
  backSceneName?: SceneName;
  backSceneContext?: WayBack;
}

export interface Tab {
  type: PartType;
  /** Ends of the names of its button and of the list's title. */
  button: string;
  title: string;
  /** What she does when such a piece is put on. */
  pose: string;
  /** Name within the tutorial. */
  guide?: string;
}

const { hair, dress, shoeAndSock, headDec, earDec, neckDec, handDec, backDec } = PartType;
const { room } = ANIMATION_ID;
export const TABS: readonly Tab[] = [
  { type: hair, button: 'Hair', title: 'Hair', pose: room.hair, guide: 'Hair' },
  { type: dress, button: 'Dress', title: 'Dress', pose: room.dress, guide: 'Dress' },
  { type: shoeAndSock, button: 'SockAndShoe', title: 'SockAndShoe', pose: room.shoe, guide: 'Shoe' },
  { type: headDec, button: 'HeadDec', title: 'HeadDec', pose: room.headDec },
  { type: earDec, button: 'EarDec', title: 'EarDec', pose: room.earDec },
  { type: neckDec, button: 'NeckDec', title: 'NeckDec', pose: room.neckDec },
  { type: handDec, button: 'HandDec', title: 'HandDec', pose: room.handDec },
  { type: backDec, button: 'Back', title: 'BackDec', pose: room.backDec },
];

const OUTSIDE = 300;
const SLIDE = 300;
const FIRST_SLIDE = 500;
const TALL_SCREEN_OFFSET = 75;
const SLOW_MOVE = 20;
/** Degrees by which she turns to show what can't be seen from the front. */
const TURNS: Partial<Record<PartType, number>> = { [earDec]: -40, [backDec]: 150 };
const TURN = 600;

/** The controls around the heroine while she dresses: they slide in and out, and a finger on her turns her. */
export class RoomControls extends DialogBase<RoomDialogContext> {
  override sourceName = 'dialog/vRoomDialog';
  override exportNodeNames = nodeNames(`
    CC_buttonTypeHeadDec CC_buttonTypeHair CC_buttonTypeEarDec CC_buttonTypeDress CC_buttonTypeSockAndShoe
    CC_buttonTypeNeckDec CC_buttonTypeHandDec CC_buttonTypeBack CC_spriteHairTag CC_spriteDressTag
    CC_spriteSockAndShoeTag CC_spriteHeadDecTag CC_spriteEarDecTag CC_spriteNeckDecTag CC_spriteHandDecTag
    CC_spriteBackDecTag CC_boxOperation CC_spriteStageTag CC_boxStageTagList CC_spriteTypeBg CC_buttonSummit
    CC_buttonReset CC_buttonCamera CC_boxPartContainer CC_boxPartList CC_spriteTargetScoreBg
    CC_progressBarTargeScore CC_labelTargeScore CC_spriteEmpty CC_labelTM1 CC_labelTM2 CC_labelTM3
    CC_labelTM4 CC_labelTM5 CC_labelTM6 CC_boxLike CC_spriteLike CC_labelLikeCount CC_spriteJumpOtherGame
    CC_boxBesideList
  `);
  boxOperation!: Node2D;
  /** Where she stands while the list is out. */
  boxBesideList!: Node2D;
  spriteStageTag!: Node2D;
  boxStageTagList!: Node2D;
  spriteTypeBg!: Node2D;
  buttonSummit!: ScaleButton;
  buttonReset!: ScaleButton;
  buttonCamera!: ScaleButton;
  boxPartContainer!: Node2D;
  boxPartList!: Node2D;
  spriteTargetScoreBg!: Node2D;
  progressBarTargeScore!: QZProgressBar;
  labelTargeScore!: Label;
  spriteEmpty!: Node2D;
  boxLike!: Node2D;
  labelLikeCount!: Label;
  spriteJumpOtherGame!: Node2D;

  avatar!: RoleAvatar;
  cameraFollow!: CameraFollow;

  private readonly homes = new Map<Node2D, number>();
  /** Where each control is, or is going. */
  private readonly goals = new Map<Node2D, number>();
  /** Degrees that the panel has turned her, beside what a finger did. */
  private readonly turn = { now: 0, goal: 0 };

  override onClosed(): void {
    super.onClosed();
    if (this.turn.now !== 0 && !this.avatar.destroyed) this.setTurn(0);
  }

  protected tabButton({ button }: Tab): ScaleButton {
    return this.member(`buttonType${button}`);
  }

  protected tabTitle({ title }: Tab): Node2D {
    return this.member(`sprite${title}Tag`);
  }

  protected get barrageLabels(): Label[] {
    return [1, 2, 3, 4, 5, 6].map((n) => this.member<Label>(`labelTM${n}`));
  }

  private get leftButtons(): Node2D[] {
    return [this.buttonReset, this.buttonSummit, this.buttonCamera].map(({ __node }) => __node);
  }

  private get rightPanels(): Node2D[] {
    return [this.spriteTypeBg, this.boxPartContainer];
  }

  protected fadeIn(): void {
    const { width } = mgrDirector;
    const lower = mgrDirector.isDeviceOverHeight() ? TALL_SCREEN_OFFSET : 0;
    Layout.widget(0.5, 10 + lower, this.spriteStageTag, { x: 0.5, y: 0 });
    Layout.widget(width, 0.5, this.boxPartContainer, { x: 1, y: 0.5 });
    Layout.widget(width, 0.5, this.spriteTypeBg, { x: 0.95, y: 0.5 });
    for (const node of this.leftButtons) Layout.widget(10, -1, node, { x: 0, y: 0.5 });
    for (const node of [...this.leftButtons, ...this.rightPanels]) this.homes.set(node, node.x);
    for (const node of this.leftButtons) node.x -= OUTSIDE;
    for (const node of this.rightPanels) node.x += OUTSIDE;
    for (const node of [...this.leftButtons, this.spriteTypeBg]) this.slide(node, 0, FIRST_SLIDE);
    this.boxLike.visible = false;
    for (const label of this.barrageLabels) label.visible = false;
    showType(this.cameraFollow);
    offerOtherGame(this, this.spriteJumpOtherGame, 'jump_icon_free_wear');
  }

  /** Moves a control to so far beside its home. */
  private slide(node: Node2D, offset: number, duration = SLIDE): void {
    const x = this.homes.get(node)! + offset;
    // Every touch asks anew: what is on its way must not slow down.
    if (this.goals.get(node) === x) return;
    this.goals.set(node, x);
    CustomTween.to(node, { x }, duration).start();
  }

  /** Turns her so that a type of clothes shows, or back to the front: no camera can stand behind her. */
  protected turnFor(type?: PartType): void {
    const goal = (type && TURNS[type]) || 0;
    if (goal === this.turn.goal) return;
    this.turn.goal = goal;
    CustomTween.actionFloat(this.boxOperation, this.turn.now, goal, TURN, (angle) =>
      this.setTurn(angle),
    ).start();
  }

  private setTurn(angle: number): void {
    this.avatar.transform.rotate({ x: 0, y: angle - this.turn.now, z: 0 });
    this.turn.now = angle;
  }

  fadeOutButton(): void {
    this.turnFor();
    for (const node of this.leftButtons) this.slide(node, -OUTSIDE);
    for (const node of this.rightPanels) this.slide(node, OUTSIDE);
  }

  fadeInButton(): void {
    for (const node of this.leftButtons) this.slide(node, 0);
    this.showTabs();
  }

  protected showTabs(): void {
    this.turnFor();
    this.slide(this.boxPartContainer, OUTSIDE);
    this.slide(this.spriteTypeBg, 0);
  }

  protected showList(): void {
    this.slide(this.boxPartContainer, 0);
    this.slide(this.spriteTypeBg, OUTSIDE);
  }

  /** A finger on the heroine puts the list away. */
  protected onTouchSpriteBg(dx: number, dy: number): void {
    if (Math.abs(dx) >= SLOW_MOVE || Math.abs(dy) >= SLOW_MOVE) return;
    this.showTabs();
    showType(this.cameraFollow);
    this.sendMsg('MSG_GUIDE_EVENT', { id: 'vRoomDialog.clickCenterBoard' });
  }

  protected showChoice(bShown: boolean): void {
    const buttons = [this.buttonSummit, this.buttonReset].map(({ __node }) => __node);
    for (const node of [...buttons, ...this.rightPanels]) node.visible = bShown;
  }

  playSettlementAnimationNormal(): void {
    this.showChoice(false);
  }
}
