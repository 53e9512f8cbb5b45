/*
 * Lays out the hub for the size of the screen and plays its opening animation. The constructor
 * does the still part: it places the nodes, notes where they belong and then moves or shrinks them
 * out of sight. fadeIn later brings them back to the noted places in three waves. The hub's nodes
 * have to exist before the constructor runs, and until fadeIn is called the hub's bars stay
 * outside.
 */
import type { Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import { CustomTween, Layout, type ScaleButton, Timer } from '../../../script/qzframework';
import { mgrDirector } from '../../../script/qzframework/view';
import { HUB_BUTTONS } from './hubButtons';
import type { vHubScene } from './vHubScene';

const OUTSIDE = 300;
const SIDE_MARGIN = 10;
const TOP_ROW_Y = 100;
const SLIDE = 500;
const WIDEST_TILE = 132;
const TILE_SPACE = 8;
const POP = 300;
const TURN = 100;

type Home = [node: Node2D, axis: 'x' | 'y', home: number];

/** Gives the hub's bars and buttons their places, sends them out of sight, and lets them come in. */
export class HubEntrance {
  /** Where what slides in belongs: first wave, last wave. */
  private readonly homes: [Home[], Home[]];
  /**
   * Buttons that grow from nothing. Those with the same turn start together.
   */
  private readonly popping: { node: Node2D; turn: number }[] = [];

  constructor(private readonly hub: vHubScene) {
    // Has to come first, as widget goes through this list. A button without a turn is left out and
    // stays visible from the start.
    for (const [name, { turn }] of Object.entries(HUB_BUTTONS))
      if (turn !== undefined) this.popping.push({ node: hub.member<ScaleButton>(name).__node, turn });
    this.spreadTiles();
    this.widget();

    const { topBar, spriteBottom, boxRightList } = hub;
    const [level, bottle] = [hub.buttonLevel.__node, hub.buttonBottle.__node];
    // Noted after widget has placed the nodes and before they are pushed out: any earlier they
    // would return to unplaced positions, any later they would stay outside.
    this.homes = [
      [topBar, spriteBottom, level].map((node): Home => [node, 'y', node.y]),
      [bottle, boxRightList].map((node): Home => [node, 'x', node.x]),
    ];
    for (const { node } of this.popping) node.scale(0);
    topBar.y -= OUTSIDE;
    level.y -= OUTSIDE;
    spriteBottom.y += OUTSIDE;
    bottle.x -= OUTSIDE;
    boxRightList.x += OUTSIDE;
  }

  /** The tiles of the bottom bar share its width. */
  private spreadTiles(): void {
    const row = this.hub.buttonInteraction.__node.parent!;
    // Hidden tiles count as well. A row of 750 with 5 tiles gives each a share of 150 and the full
    // width of 132, with x at 75, 225 and so on; with 6 tiles the share is 125 and the width 117.
    const room = row.width / row.numChildren;
    for (const [index, tile] of row.children.entries()) {
      tile.width = Math.min(WIDEST_TILE, room - TILE_SPACE);
      tile.x = room * (index + 0.5);
    }
  }

  private widget(): void {
    const { hub } = this;
    const { width, height } = mgrDirector;
    Layout.widget(0.5, TOP_ROW_Y, hub.boxTopButtonLayout, { x: 0.5, y: 0 });
    Layout.widget(0, -1, hub.buttonBottle.__node, { x: 0, y: 0.5 });
    Layout.widget(0.5, 20, hub.topBar, { x: 0.5, y: 0 });
    Layout.widget(0, 0, hub.buttonLevel.__node, { x: 0, y: 0 });
    Layout.widget(60, -1, hub.spriteJumpOtherGame, { x: 1, y: 0 });
    Layout.widget(width - 20, TOP_ROW_Y, hub.boxRightList, { x: 1, y: 0 });
    Layout.widget(0.5, height, hub.spriteBottom, { x: 0.5, y: 1 });
    for (const { node } of this.popping) {
      // A button inside another container moves along with that container; only direct children of
      // the root are pinned to the nearer side.
      if (node.parent !== hub.nodeResource) continue;
      if (node.x < width / 2) Layout.widget(SIDE_MARGIN, -1, node, { x: 0, y: 0.5 });
      else Layout.widget(width - SIDE_MARGIN, -1, node, { x: 1, y: 0.5 });
    }
  }

  /** Bars first, then the buttons one after another, then jar and list. */
  fadeIn(): void {
    const slide = (homes: Home[]) => {
      for (const [node, axis, home] of homes)
        CustomTween.to(node, { [axis]: home }, SLIDE, Ease.backOut).start();
    };
    const [first, last] = this.homes;
    slide(first);
    const pop = () => {
      for (const { node, turn } of this.popping)
        CustomTween.delayTime(node, turn * TURN)
          .to({ scaleX: 1, scaleY: 1 }, POP, Ease.backOut)
          .start();
      // Counts from the start of the popping. With a highest turn of 5 the last wave starts after
      // 600 ms, while the button that came last, started at 500 ms, is still growing. Tweens take
      // milliseconds and Timer takes seconds, hence the division.
      const turns = 1 + Math.max(...this.popping.map(({ turn }) => turn));
      Timer.callLater((turns * TURN) / 1000, () => slide(last), this.hub);
    };
    Timer.callLater(SLIDE / 1000, pop, this.hub);
  }
}
