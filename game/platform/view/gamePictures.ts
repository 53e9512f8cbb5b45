import { Image } from '../../../engine/2d';
import { loadAdImg, ScaleButton } from '../../../script/qzframework';
import { ReuseListItem } from '../../../script/qzframework/view';
import type { InterPushEntry } from '../mgrChannel';
import { mgrSdk } from '../mgrSdk';
import type { JumpEntry, JumpKind } from '../otherGames';

/** The picture of another game. A tap goes there. */
export class GamePicture extends ReuseListItem {
  private gameIndex = '';
  private readonly picture = this.addChild(new Image());

  /** The picture may be larger than its cell, which is as large as the space between cells asks for. */
  constructor(width: number, height: number, kind: JumpKind, scale = 1) {
    super();
    this.size(width, height);
    this.picture.size(width * scale, height * scale).pos(width / 2, height / 2);
    this.picture.anchorX = 0.5;
    this.picture.anchorY = 0.5;
    this.picture.addScript(ScaleButton).fOnClick = () => {
      if (this.gameIndex) mgrSdk.jumpOtherGame(this.gameIndex, kind);
    };
  }

  show(gameIndex: string, url: string): void {
    this.gameIndex = gameIndex;
    loadAdImg(this.picture, url);
  }
}

/** A game in the drawer at the side. */
export class vJumpOtherGameItem extends GamePicture {
  constructor() {
    super(74.4, 96, 'list');
  }

  override fillByData({ gameId, url }: InterPushEntry): void {
    this.show(gameId, url);
  }
}

/** A game in the strip at the foot of a dialog. */
export class vJumpOtherGameBannerItem extends GamePicture {
  constructor() {
    super(74.4, 96, 'list');
  }

  override fillByData({ index, url }: JumpEntry): void {
    this.show(index, url);
  }
}

/** A game in the dialog of all games. */
export class vMoreGameItem extends GamePicture {
  constructor() {
    super(124, 160, 'list', 1.08);
  }

  override fillByData({ index, url }: JumpEntry): void {
    this.show(index, url);
  }
}
