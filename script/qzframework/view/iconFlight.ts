import { Image } from '../../../engine/2d';
import { MODEL_ID } from '../cfg/ids';
import { CustomTween } from '../customTween';
import { random } from '../tools/collections';
import { loadImg } from '../tools/images';
import type { ViewBase } from './viewBase';
import type { Point } from './viewModels';

const SIZE = 30;
const IN_FRONT = 1000;
const MOST_ICONS = 7;
const FLY_MS = 500;
const REST_MS = 300;

/** Both points are stage points. */
export interface IconFlight {
  picture: string;
  amount: number;
  from: Point;
  to: Point;
  /** How far it falls at first, from and to. */
  fall?: [number, number];
  /** How much of it is left to see when it arrives. */
  endAlpha?: number;
  /** Hears each icon. */
  onLanded?: () => void;
}

const middle = (a: Point, b: Point): Point => ({ x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 });

/** Icons spring out of a point, hop, and fly to another with a trail: at most seven, however many there are. */
export function flyIcons(view: ViewBase, flight: IconFlight): void {
  for (let i = 0; i < Math.min(flight.amount, MOST_ICONS); i++) flyIcon(view, flight);
}

function flyIcon(view: ViewBase, flight: IconFlight): void {
  const { picture, from, to, fall = [100, 130], endAlpha = 1, onLanded } = flight;
  const parent = view.nodeResource!;
  const [start, end] = [from, to].map(({ x, y }) => parent.stageToLocal({ x, y }));
  const icon = parent.addChild(new Image()).size(SIZE, SIZE).pos(start.x, start.y);
  Object.assign(icon, { anchorX: 0.5, anchorY: 0.5, zOrder: IN_FRONT });
  loadImg(icon, picture);
  view.add3DEffectAtFront(MODEL_ID.effect.eff_ui_star_trail, icon);

  const rest = { x: start.x + random(-100, 100), y: start.y + random(...fall) };
  const rise = middle(start, rest);
  rise.y -= 200;
  const bow = middle(rest, end);
  bow.x += random(-200, 200);
  // A curve leaves size and alpha to others.
  const fade = () => CustomTween.to(icon, { scaleX: 0.5, scaleY: 0.5, alpha: endAlpha }, FLY_MS).start();
  const land = () => {
    icon.destroy();
    onLanded?.();
  };
  new CustomTween(icon)
    .bezierCurveMotion(start, rise, rest, FLY_MS)
    .bezierCurveMotion(rest, { x: rest.x, y: rest.y - 30 }, rest, REST_MS)
    .delayTime(REST_MS)
    .callback(fade)
    .bezierCurveMotion(rest, bow, end, FLY_MS)
    .callback(land)
    .start();
}
