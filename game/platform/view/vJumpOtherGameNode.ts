import type { Node2D } from '../../../engine/2d';
import { Const, CustomTween, MODEL_ID, MsgHandler } from '../../../script/qzframework';
import type { ViewBase } from '../../../script/qzframework/view';
import { mgrChannel } from '../mgrChannel';
import { mgrSdk } from '../mgrSdk';
import { GamePicture } from './gamePictures';

/** Another game's picture on a scene. It shakes itself now and then, and then shows the next game. */
export class vJumpOtherGameNode extends GamePicture {
  private readonly msgHander = new MsgHandler();

  constructor() {
    super(62, 80, 'single');
    this.anchorX = 0.5;
    this.anchorY = 0.5;
    this.on('display', this, () => this.pos(this.parent!.width / 2, this.parent!.height / 2));
    this.msgHander.registerListeners({
      MSG_ON_OPEN_JUMP_RESULT: ({ type, jumpInfo: [game] }) => {
        if (type === 'single' && game) this.show(game.index, game.url);
      },
    });
    this.msgHander.startProcMsg();
    this.askForGame();
    new CustomTween(this)
      .delayTime(1000)
      .to({ rotation: 5 }, 100)
      .to({ rotation: -5 }, 200)
      .to({ rotation: 5 }, 200)
      .to({ rotation: 0 }, 100)
      .delayTime(1000)
      .callback(() => {
        if (this.visible && this.parent?.visible) this.askForGame();
      })
      .start(0);
  }

  override destroy(destroyChildren = true): void {
    this.msgHander.stopProcMsg();
    super.destroy(destroyChildren);
  }

  private askForGame(): void {
    mgrSdk.openJump(Const.gameIndex, 'single');
  }
}

/** Shows another game at a place of a view, if the platform and its remote switch want that. */
export function offerOtherGame(view: ViewBase, place: Node2D, remoteSwitch: string): void {
  if (!mgrChannel.canGameInterPushIcon(remoteSwitch)) return;
  place.addChild(new vJumpOtherGameNode());
  addStars(view, place);
}

/** The offer comes and goes with the scene's buttons. Its stars end with each leaving. */
export function showOtherGame(view: ViewBase, place: Node2D, isShown: boolean): void {
  if (place.visible === isShown) return;
  place.visible = isShown;
  if (isShown && place.children.length > 0) addStars(view, place);
}

const addStars = (view: ViewBase, place: Node2D): void =>
  view.add3DEffectAtFront(MODEL_ID.effect.eff_ui_star_loop, place);
