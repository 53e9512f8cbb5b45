import type { Node2D } from '../../../engine/2d';
import { Const } from '../../../script/qzframework';
import { ViewBase, type ViewContext } from '../../../script/qzframework/view';
import { mgrSdk } from '../mgrSdk';
import type { JumpEntry } from '../otherGames';
import { vJumpOtherGameBannerItem } from './gamePictures';
import { GameStrip } from './gameStrip';

/** A strip of other games at the foot of a dialog. It is not seen until the platform has sent them. */
export class vJumpOtherGameBanner extends ViewBase {
  override sourceName = 'node/vJumpOtherGameBanner';
  override exportNodeNames = ['CC_boxList'];
  boxList!: Node2D;
  private strip: GameStrip<JumpEntry> | null = null;

  constructor(context?: ViewContext) {
    super(context);
    // Its host places it before the scene file is there.
    this.size(576, 150);
    this.visible = false;
  }

  override onOpened(): void {
    this.registerListeners({
      MSG_ON_OPEN_JUMP_RESULT: ({ type, jumpInfo }) => {
        if (type === 'list') this.fill(jumpInfo);
      },
    });
    mgrSdk.openJump(Const.gameIndex, 'list');
  }

  private fill(games: JumpEntry[]): void {
    this.visible = games.length > 0;
    this.strip ??= new GameStrip(this.boxList, false, vJumpOtherGameBannerItem);
    this.strip.showGames(games);
  }
}
