/*
 * Arranges the editor's panel, row and buttons, and slides them between their homes and places
 * further out. The constructor does the whole layout, remembers it in homes and shifts the nodes
 * away, so slideIn can follow at once. Touches are restricted by slideOut and allowed again by
 * slideIn. The play button takes no part in the slides and is faded by a method of its own.
 */
import type { Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import { CustomTween, Layout, type ScaleButton } from '../../../script/qzframework';
import { mgrDirector, type Point } from '../../../script/qzframework/view';
import { pinBackButton } from '../../widgets/backButton';

const SLIDE_MS = 500;
const FADE_MS = 300;
const OUTSIDE = 200;
const PANEL_OUTSIDE = 500;
/** How far the row goes down into the panel's place while she dances. */
const ROW_INSET = 50;
const ROW_OUTSIDE = 200;
const MARGIN = 10;
const RANK_MARGIN = 20;
const OTHER_GAME_MARGIN = 60;

interface ControlNodes {
  buttonBack: ScaleButton;
  imageEditorContainer: Node2D;
  imageDancePlayList: Node2D;
  buttonEditorPlay: ScaleButton;
  spritePause: Node2D;
  buttonRank: ScaleButton;
  buttonChallenge: ScaleButton;
  buttonBuildin: ScaleButton;
  spriteJumpOtherGame: Node2D;
}

type Way = { x?: number; y?: number };

/** Panel, row and buttons around the heroine: they come for composing, and leave for a dance. */
export class EditorControls {
  private readonly homes = new Map<Node2D, Point>();

  constructor(private readonly nodes: ControlNodes) {
    const { width, height } = mgrDirector;
    const { imageEditorContainer: panel, imageDancePlayList: row } = nodes;
    const [back, play, rank] = [nodes.buttonBack, nodes.buttonEditorPlay, nodes.buttonRank].map(
      ({ __node }) => __node,
    );
    pinBackButton(back);
    Layout.widget(0.5, height, panel, { x: 0.5, y: 1 });
    Layout.widget(0.5, -1, row, { x: 0.5, y: 0 });
    // The panel already has its final y here. The play button follows only after the row, because
    // it stands on the row in turn.
    standOn(row, panel);
    Layout.widget(width - MARGIN, -1, play, { x: 1, y: 0 });
    standOn(play, row);
    Layout.widget(RANK_MARGIN, -1, rank, { x: 0, y: 0 });
    Layout.widget(OTHER_GAME_MARGIN, -1, nodes.spriteJumpOtherGame, { x: 1, y: 0 });
    for (const node of this.right) Layout.widget(width - MARGIN, -1, node, { x: 1, y: 0 });
    // Taken while the nodes still stand where they belong; the shifts below would otherwise be
    // remembered as homes.
    for (const node of [back, panel, row, ...this.left, ...this.right])
      this.homes.set(node, { x: node.x, y: node.y });
    panel.y += PANEL_OUTSIDE;
    row.y += PANEL_OUTSIDE;
    for (const node of this.left) node.x -= OUTSIDE;
    for (const node of this.right) node.x += OUTSIDE;
  }

  /**
   * The constructor uses this too, which works because a parameter property is set before the
   * constructor's body runs.
   */
  private get left(): Node2D[] {
    return [this.nodes.buttonRank.__node, this.nodes.spriteJumpOtherGame];
  }

  private get right(): Node2D[] {
    return [this.nodes.buttonChallenge.__node, this.nodes.buttonBuildin.__node];
  }

  /** To a node's home, or as far beside it. */
  private slide(node: Node2D, { x = 0, y = 0 }: Way = {}): void {
    // The offset is added to the home and not to the present position, so calling slideOut twice
    // leads to the same place.
    const home = this.homes.get(node)!;
    CustomTween.to(node, { x: home.x + x, y: home.y + y }, SLIDE_MS, Ease.sineOut).start();
  }

  slideIn(): void {
    for (const node of this.homes.keys()) {
      node.touchEnabled = true;
      this.slide(node);
    }
    this.nodes.spritePause.visible = false;
  }

  /** The row stays in sight, but for a dance that isn't the player's. Nothing else can be pressed on its way out. */
  slideOut(bWithRow: boolean): void {
    const { imageEditorContainer: panel, imageDancePlayList: row, buttonBack } = this.nodes;
    // Goes through all sliding nodes, so without the row none of them stays touchable, and with it
    // the row alone does.
    for (const node of this.homes.keys()) node.touchEnabled = bWithRow && node === row;
    this.slide(buttonBack.__node, { x: -OUTSIDE });
    this.slide(panel, { y: PANEL_OUTSIDE });
    // With a panel 300 high the row moves down by 250 to stay in sight, or by 500 to go.
    this.slide(row, { y: panel.height + (bWithRow ? -ROW_INSET : ROW_OUTSIDE) });
    for (const node of this.left) this.slide(node, { x: -OUTSIDE });
    for (const node of this.right) this.slide(node, { x: OUTSIDE });
    this.nodes.spritePause.visible = true;
  }

  /** The button shows while there is something to play. */
  fadePlayButton(bShown: boolean): void {
    CustomTween.to(this.nodes.buttonEditorPlay.__node, { alpha: bShown ? 1 : 0 }, FADE_MS).start();
  }
}

const topOf = (node: Node2D) => node.y - node.pivotY;

function standOn(node: Node2D, ground: Node2D): void {
  // The y of a node is that of its pivot, hence the correction on both sides. A ground top of 900,
  // a height of 120 and a pivotY of 60 give 840, so the node reaches from 780 to 900.
  node.y = topOf(ground) - node.height + node.pivotY;
}
