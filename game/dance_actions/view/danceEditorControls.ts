/*
 * Base scene of the dance editor, which lays out its panel, row, lists and buttons and moves them
 * in and out together with the camera. The two lists are built by addLists, and the getters for
 * their cells rely on it. The layout in widget places the nodes, stores the positions in homes and
 * then shifts most of them off the screen. Both slideIn and slideOut reckon from homes, so widget
 * has to run before either. A subclass decides through hasActions whether the play button shows.
 */
import type { Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import { CameraFollow, CustomTween, Layout, type ScaleButton } from '../../../script/qzframework';
import { mgrDirector, nodeNames, ReuseList, SceneBase, type WayBack } from '../../../script/qzframework/view';
import { pinBackButton } from '../../widgets/backButton';
import { type PlayPlaceData, vSynthetiseEditorLockItem } from './vSynthetiseEditorLockItem';
import { type OwnedActionData, vSynthetiseItemSelect } from './vSynthetiseItemSelect';

const SLIDE_MS = 500;
const FADE_MS = 300;
/**
 * The cells start to grow 200 ms after the panel has finished its slide of 500 ms.
 */
const CELLS_AFTER_MS = SLIDE_MS + 200;
const CELL_MS = 300;
const OUTSIDE = 200;
const PANEL_OUTSIDE = 500;
/** How far the row goes down into the panel's place while she dances. */
const ROW_INSET = 50;
const ROW_OUTSIDE = 200;
const MARGIN = 10;
const RANK_MARGIN = 20;

const FOV = 45;
/**
 * The pose before the first slideIn. Afterwards the scene changes between the two poses below.
 */
const ABOVE = { distance: 6, endRotation: { x: -38.34, y: 0, z: 0 }, offset: { x: 0, y: 0.25, z: 0 } };
const EDITING = { distance: 4.8, endRotation: { x: -13.34, y: 0, z: 0 }, offset: { x: 0, y: 0.25, z: 0 } };
const DANCING = { distance: 3.75, endRotation: { x: -9.34, y: 0, z: 0 }, offset: { x: 0, y: 0.8, z: 0 } };
/**
 * Handed over as lerpValue for the later poses, so that the camera eases towards them, whereas
 * widget uses 1 to be there at once.
 */
const CAMERA_SHARE = 0.05;

type Way = { x?: number; y?: number };

/** Everything on the dance editor's screen but the heroine: it stands there for composing, and leaves for a dance. */
export abstract class DanceEditorControls extends SceneBase<WayBack> {
  override sourceName = 'scene/vDanceEditorScene';
  override exportNodeNames = nodeNames(`
    CC_buttonBack CC_imageEditorContainer CC_boxEditorList CC_buttonEditorType1 CC_buttonEditorType2
    CC_buttonEditorType3 CC_buttonEditorPlay CC_spritePause CC_imageDancePlayList CC_boxDancePlayList
    CC_buttonRank CC_buttonChallenge CC_buttonBuildin CC_spriteJumpOtherGame
  `);
  buttonBack!: ScaleButton;
  imageEditorContainer!: Node2D;
  boxEditorList!: Node2D;
  buttonEditorType1!: ScaleButton;
  buttonEditorType2!: ScaleButton;
  buttonEditorType3!: ScaleButton;
  buttonEditorPlay!: ScaleButton;
  spritePause!: Node2D;
  imageDancePlayList!: Node2D;
  boxDancePlayList!: Node2D;
  buttonRank!: ScaleButton;
  buttonChallenge!: ScaleButton;
  buttonBuildin!: ScaleButton;
  spriteJumpOtherGame!: Node2D;
  protected playRow!: ReuseList<PlayPlaceData>;
  protected ownedList!: ReuseList<OwnedActionData>;
  /**
   * Resting place of each node that slides. The play button has no entry: it keeps its position
   * and is only faded.
   */
  private readonly homes = new Map<Node2D, { x: number; y: number }>();

  protected get tabs(): ScaleButton[] {
    return [this.buttonEditorType1, this.buttonEditorType2, this.buttonEditorType3];
  }

  protected get cameraFollow(): CameraFollow {
    return this.cameraBack.getScript(CameraFollow)!;
  }

  protected addLists(): void {
    const { boxDancePlayList: rowBox, boxEditorList: ownedBox } = this;
    this.playRow = rowBox.addChild(new ReuseList<PlayPlaceData>(0, 1, 15));
    this.playRow.size(rowBox.width, rowBox.height);
    this.playRow.setItemClass(vSynthetiseEditorLockItem);
    this.playRow.setHorizontalMoveEnable(true);
    this.ownedList = ownedBox.addChild(new ReuseList<OwnedActionData>(0, 2, 30));
    this.ownedList.size(ownedBox.width, ownedBox.height);
    this.ownedList.setItemClass(vSynthetiseItemSelect);
    this.ownedList.setSpaceX(10);
    this.ownedList.setSpaceY(20);
    this.ownedList.setHorizontalMoveEnable(true);
  }

  protected get playPlaces(): vSynthetiseEditorLockItem[] {
    return this.playRow.getAllCells() as vSynthetiseEditorLockItem[];
  }

  private get ownedCells(): vSynthetiseItemSelect[] {
    return this.ownedList.getAllCells() as vSynthetiseItemSelect[];
  }

  /**
   * An empty list counts as ready, so the answer means something only after the lists have been
   * filled.
   */
  protected get areCellsReady(): boolean {
    return (
      this.playPlaces.every(({ isReady }) => isReady) && this.ownedCells.every((cell) => cell.bResLoaded)
    );
  }

  // ---- places

  protected widget(): void {
    const { width, height } = mgrDirector;
    const { imageEditorContainer: panel, imageDancePlayList: row } = this;
    const [back, play, rank] = [this.buttonBack, this.buttonEditorPlay, this.buttonRank].map(
      ({ __node }) => __node,
    );
    const right = [this.buttonChallenge.__node, this.buttonBuildin.__node];
    pinBackButton(back);
    Layout.widget(0.5, height, panel, { x: 0.5, y: 1 });
    Layout.widget(0.5, -1, row, { x: 0.5, y: 0 });
    const topOf = (node: Node2D) => node.y - node.pivotY;
    // Sets the node's lower edge on the ground's upper edge. With the ground's top at 1000, a node
    // 200 high with pivotY 100 gets y = 1000 - 200 + 100 = 900 and covers 800 to 1000.
    const standOn = (node: Node2D, ground: Node2D) => {
      node.y = topOf(ground) - node.height + node.pivotY;
    };
    // Built from the bottom up: the row needs the panel's final y, and the play button needs the
    // row's.
    standOn(row, panel);
    Layout.widget(width - MARGIN, -1, play, { x: 1, y: 0 });
    standOn(play, row);
    Layout.widget(RANK_MARGIN, -1, rank, { x: 0, y: 0 });
    for (const node of right) Layout.widget(width - MARGIN, -1, node, { x: 1, y: 0 });
    // Must come before the shifts below, or the positions off the screen would become the homes.
    for (const node of [back, panel, row, rank, ...right]) this.homes.set(node, { x: node.x, y: node.y });
    panel.y += PANEL_OUTSIDE;
    row.y += PANEL_OUTSIDE;
    rank.x -= OUTSIDE;
    for (const node of right) node.x += OUTSIDE;
    Object.assign(this.cameraFollow, ABOVE, { fov: FOV, lerpValue: 1 });
    // Applies the starting pose now instead of waiting for the next update, so the camera doesn't
    // begin from wherever it stood.
    this.cameraFollow.onLateUpdate();
  }

  /** To a node's home, or as far beside it. */
  private slide(node: Node2D, { x = 0, y = 0 }: Way = {}): void {
    // Goals are counted from the home, not from where the node is, so a repeated or interrupted
    // slide doesn't add up. A node without an entry in homes would fail here.
    const home = this.homes.get(node)!;
    CustomTween.to(node, { x: home.x + x, y: home.y + y }, SLIDE_MS, Ease.sineOut).start();
  }

  /** For composing. */
  protected slideIn(): void {
    for (const cell of this.ownedCells) cell.grow(CELL_MS, CELLS_AFTER_MS);
    for (const node of this.homes.keys()) this.slide(node);
    this.spritePause.visible = false;
    Object.assign(this.cameraFollow, EDITING, { lerpValue: CAMERA_SHARE });
    this.fadePlayButton();
  }

  /** For a dance. The row stays in sight, but for that of a dance that isn't the player's. */
  protected slideOut(bWithRow: boolean): void {
    const panel = this.imageEditorContainer;
    this.slide(this.buttonBack.__node, { x: -OUTSIDE });
    this.slide(panel, { y: PANEL_OUTSIDE });
    // At home the row stands on the panel's top. With a panel 400 high it goes down by 350, so
    // that its lower edge stops 50 above where the panel's lower edge was, or by 600 to end 200
    // below it.
    this.slide(this.imageDancePlayList, { y: panel.height + (bWithRow ? -ROW_INSET : ROW_OUTSIDE) });
    this.slide(this.buttonRank.__node, { x: -OUTSIDE });
    for (const { __node } of [this.buttonChallenge, this.buttonBuildin]) this.slide(__node, { x: OUTSIDE });
    this.spritePause.visible = true;
    Object.assign(this.cameraFollow, DANCING, { fov: FOV, lerpValue: CAMERA_SHARE });
  }

  /** The button shows while there is something to play. */
  protected fadePlayButton(): void {
    // Asked anew at each call, so this has to be called again when the first action is added or
    // the last one removed.
    const alpha = this.hasActions() ? 1 : 0;
    CustomTween.to(this.buttonEditorPlay.__node, { alpha }, FADE_MS).start();
  }

  /**
   * Whether the composition holds something to play. As slideIn asks too, a subclass must be able
   * to answer by then.
   */
  protected abstract hasActions(): boolean;
}
