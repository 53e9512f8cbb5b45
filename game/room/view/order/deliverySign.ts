import { Image } from '../../../../engine/2d';
import { CustomTween, Layout, loadImg } from '../../../../script/qzframework';
import { flyIcons, type Point, type ViewBase } from '../../../../script/qzframework/view';

const PICTURE = 'res/ui/work/order/art11.png';
const SIZE = [210, 85] as const;
const TOP = 150;
const OUTSIDE = 300;
const SLIDE_MS = 500;

/** The sign of the delivery service, to which packed boxes fly. */
export class DeliverySign {
  private expressNode: Image | null = null;

  constructor(private readonly view: ViewBase) {}

  show(): void {
    this.expressNode?.destroy();
    const sign = this.view.nodeResource!.addChild(new Image());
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
    flyIcons(this.view, { picture, amount, from, to, endAlpha: 0.5 });
  }
}
