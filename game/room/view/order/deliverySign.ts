import { Image } from '../../../../engine/2d';
import { CustomTween, Layout, loadImg } from '../../../../script/qzframework';
import { flyIcons, type Point } from '../../../../script/qzframework/view';
import type { RoomStage } from '../roomStage';

const PICTURE = 'res/ui/work/order/art11.png';
const SIZE = [210, 85] as const;
const TOP = 150;
const OUTSIDE = 300;
const SLIDE_MS = 500;

/** The sign of the delivery service, to which packed boxes fly. */
export class DeliverySign {
  private expressNode: Image | null = null;

  constructor(private readonly room: RoomStage) {}

  show(): void {
    this.expressNode?.destroy();
    const sign = this.room.nodeResource!.addChild(new Image());
    this.expressNode = sign;
    sign.size(...SIZE);
    sign.anchorX = 1;
    sign.anchorY = 0.5;
    loadImg(sign, PICTURE);
    Layout.widget(1, TOP, sign, { x: 1, y: 0.5 });
    CustomTween.from(sign, { x: sign.x + OUTSIDE }, SLIDE_MS).start();
  }

  hide(): void {
    const sign = this.expressNode;
    this.expressNode = null;
    if (!sign) return;
    CustomTween.to(sign, { x: sign.x + OUTSIDE }, SLIDE_MS)
      .callback(() => sign.destroy())
      .start();
  }

  /** Pictures jump out of a point of the stage, take a breath, and fly to the sign. */
  playBoxFly(picture: string, amount: number, from: Point): void {
    const sign = this.expressNode;
    if (!sign) return;
    const to = sign.localToStage({ x: 50, y: sign.height / 2 });
    flyIcons(this.room, { picture, amount, from, to, endAlpha: 0.5 });
  }
}
