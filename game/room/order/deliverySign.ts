/*
 * Slides a sign in from the right and out again, and lets small pictures fly to it. `show` makes
 * the node that `playBoxFly` aims at, so before `show` and after `hide` a flight is silently
 * skipped. Every picture is a node of its own that removes itself at the end of its path.
 */
import { Image } from '../../../engine/2d';
import { MODEL_ID } from '../../../script/qzframework/cfg/ids';
import { CustomTween } from '../../../script/qzframework/customTween';
import { Layout } from '../../../script/qzframework/layout';
import { random } from '../../../script/qzframework/tools/collections';
import { loadImg } from '../../../script/qzframework/tools/images';
import type { Point } from '../../../script/qzframework/view/viewModels';
import type { RoomStage } from '../roomStage';

const PICTURE = 'res/ui/work/order/art11.png';
const SIZE = [210, 85] as const;
const TOP = 150;
/**
 * More than the sign's width: its anchor is the right edge, so after the shift its left edge lies
 * 90 beyond its home.
 */
const OUTSIDE = 300;
const SLIDE_MS = 500;

const MOST_ICONS = 7;
const ICON_SIZE = 30;
const FLY_MS = 500;

const middle = (a: Point, b: Point): Point => ({ x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 });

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
    // Must follow the layout, since the offset is taken from the final `x`.
    CustomTween.from(sign, { x: sign.x + OUTSIDE }, SLIDE_MS).start();
  }

  hide(): void {
    const sign = this.expressNode;
    // Forgotten before it has slid out: a `show` meanwhile makes its own sign, and the callback
    // destroys only this one.
    this.expressNode = null;
    if (!sign) return;
    CustomTween.to(sign, { x: sign.x + OUTSIDE }, SLIDE_MS)
      .callback(() => sign.destroy())
      .start();
  }

  /** Pictures jump out of a point of the stage, take a breath, and fly to the sign. */
  playBoxFly(url: string, amount: number, wPos: Point): void {
    const sign = this.expressNode;
    const root = this.room.nodeResource!;
    if (!sign) return;
    // The pictures are children of the root, so both ends are converted to its coordinates.
    const start = root.stageToLocal({ x: wPos.x, y: wPos.y });
    const end = root.stageToLocal(sign.localToStage({ x: 50, y: sign.height / 2 }));
    for (let i = 0; i < Math.min(amount, MOST_ICONS); i++) this.fly(url, start, end);
  }

  private fly(url: string, start: Point, end: Point): void {
    const icon = this.room.nodeResource!.addChild(new Image());
    icon.size(ICON_SIZE, ICON_SIZE);
    icon.anchorX = 0.5;
    icon.anchorY = 0.5;
    icon.zOrder = 1000;
    icon.pos(start.x, start.y);
    loadImg(icon, url);
    this.room.add3DEffectAtFront(MODEL_ID.effect.eff_ui_star_trail, icon);

    const rest = { x: start.x + random(-100, 100), y: start.y + random(100, 130) };
    // The control point lies 200 above the middle: from (0, 0) to a rest at (40, 120) it is (20,
    // -140), so the picture leaps up before it drops.
    const rise = middle(start, rest);
    rise.y -= 200;
    const bow = middle(rest, end);
    bow.x += random(-200, 200);
    const fade = () => CustomTween.to(icon, { scaleX: 0.5, scaleY: 0.5, alpha: 0.5 }, FLY_MS).start();
    new CustomTween(icon)
      .bezierCurveMotion(start, rise, rest, FLY_MS)
      .bezierCurveMotion(rest, { x: rest.x, y: rest.y - 30 }, rest, 300)
      .delayTime(300)
      .callback(fade)
      .bezierCurveMotion(rest, bow, end, FLY_MS)
      .callback(() => icon.destroy())
      .start();
  }
}
