import type { Node2D } from '../../../engine/2d';
import { CustomTween, type ScaleButton } from '../../../script/qzframework';
import { ViewBase, type ViewContext } from '../../../script/qzframework/view';
import { mgrChannel } from '../mgrChannel';
import { vJumpOtherGameItem } from './gamePictures';
import { GameStrip } from './gameStrip';

const WAY = 115;
const MOVE_MS = 300;

/** A drawer of other games at the left edge. Only its handle stands out until it is pulled. */
export class vJumpOtherDrag extends ViewBase {
  override sourceName = 'node/vJumpOtherDrag';
  override exportNodeNames = ['CC_boxList', 'CC_buttonOpen'];
  boxList!: Node2D;
  buttonOpen!: ScaleButton;
  private home: number | null = null;
  private bOpen = false;

  constructor(context?: ViewContext) {
    super(context);
    // Its host places it before the scene file is there.
    this.size(183, 576);
    this.anchorX = 0;
  }

  override onOpened(): void {
    const strip = new GameStrip(this.boxList, true, vJumpOtherGameItem);
    strip.showGames(mgrChannel.getInterPushConfig());
    this.buttonOpen.fOnClick = () => this.pull();
  }

  private pull(): void {
    this.home ??= this.x;
    this.bOpen = !this.bOpen;
    CustomTween.to(this, { x: this.home + (this.bOpen ? WAY : 0) }, MOVE_MS).start();
    const arrow = this.buttonOpen.__node.getChildByName('arrow');
    if (arrow) arrow.scaleX = this.bOpen ? -1 : 1;
  }
}
