import type { Node2D } from '../../../engine/2d';
import { Const, type ScaleButton } from '../../../script/qzframework';
import { DialogBase } from '../../../script/qzframework/view';
import { mgrSdk } from '../mgrSdk';
import type { JumpEntry } from '../otherGames';
import { gameGrid } from './gameGrid';
import { vRewardMoreGameItem } from './vRewardMoreGameItem';

/** Games that bring diamonds when the player tries them. */
export class vRewardMoreGame extends DialogBase {
  override sourceName = 'dialog/vRewardMoreGame';
  override exportNodeNames = ['CC_buttonClose', 'CC_boxList'];
  buttonClose!: ScaleButton;
  boxList!: Node2D;
  private bFilled = false;

  override onOpened(): void {
    this.buttonClose.fOnClick = () => this.closeDialog();
    this.registerListeners({
      MSG_ON_OPEN_JUMP_RESULT: ({ type, jumpInfo }) => {
        if (type === 'reward' && !this.bFilled) this.fill(jumpInfo);
      },
    });
    mgrSdk.openJump(Const.gameIndex, 'reward');
  }

  private fill(games: JumpEntry[]): void {
    this.bFilled = true;
    const visit = (game: JumpEntry) => this.visit(game);
    gameGrid(this.boxList, vRewardMoreGameItem, 20, 15).setDatas(games.map((game) => ({ game, visit })));
  }

  /** What the visit brings is paid when the platform says so. */
  private visit({ index, gameId }: JumpEntry): void {
    mgrSdk.jumpOtherGame(index, 'reward', JSON.stringify({ jumpGameIndex: index || gameId }));
    this.closeDialog();
  }
}
