import { Image, Label, type Node2D } from '../../engine/2d';
import {
  delta,
  layoutH,
  loadImg,
  mgrCfg,
  pickOne,
  random,
  rowsOf,
  Script2DEvent,
} from '../../script/qzframework';

/** Something to say about an outfit: row ids. `imogeId` 0 is no picture. */
export interface Comment {
  contentId: number;
  imogeId: number;
  colorId: number;
}

/** A comment on its way: text and picture in a bubble that only the player's own shows. */
interface Barrage {
  root: Image;
  label: Label;
  picture: Image;
}

const HEIGHT = 53;
const FONT_SIZE = 30;
/** Half of a stroke lies under the letters. */
const STROKE = 7;
const LINE = 36;
const PICTURE = 30;
const PADDING = 40;
const SPACE = 5;

const STEP = 3;
const GONE = -768;
const PLAIN_COLOUR = 1;
const OWN_BUBBLE = 'res/ui/rank/self.png';

export const drawComment = (): Comment => ({
  contentId: pickOne(rowsOf('barrage_db')).id,
  imogeId: pickOne(rowsOf('imoge_db')).id,
  colorId: pickOne(rowsOf('barrage_color_db')).id,
});

/** Writes a comment's words and loads its picture. */
export function showComment(
  { contentId, imogeId }: Omit<Comment, 'colorId'>,
  label: Label,
  picture: Image,
): void {
  const icon = mgrCfg.get_from_imoge_db(imogeId, 'icon');
  label.text = mgrCfg.get_from_barrage_db(contentId, 'content') ?? '';
  picture.visible = Boolean(icon);
  loadImg(picture, icon);
}

/** Lets comments cross its node from the right to the left, a new one every half second. */
export class BarrageManager extends Script2DEvent {
  declare owner: Node2D;
  /** Chances that somebody else's comment has a picture, and a colour. */
  imogeRatio = 0.5;
  colorRatio = 0.5;
  interval = 0.5;
  nextBarrageLeft = -1;
  readonly activeBarrages: Barrage[] = [];
  readonly barragesPool: Barrage[] = [];

  override onUpdate(): void {
    if (this.nextBarrageLeft <= 0) {
      this.nextBarrageLeft = this.interval;
      this.sendOthersComment();
    } else this.nextBarrageLeft -= delta();
    this.move();
  }

  private sendOthersComment(): void {
    const { contentId, colorId, imogeId } = drawComment();
    const hasPicture = random() < this.imogeRatio;
    const hasColour = random() < this.colorRatio;
    this.sendBarrage(contentId, hasColour ? colorId : PLAIN_COLOUR, hasPicture ? imogeId : 0);
  }

  private move(): void {
    const { activeBarrages } = this;
    for (let index = activeBarrages.length - 1; index >= 0; index--) {
      const { root } = activeBarrages[index];
      root.x -= STEP;
      if (root.x < GONE) this.barragesPool.push(...activeBarrages.splice(index, 1));
    }
  }

  sendBarrage(contentId: number, colorId: number, imogeId: number, bSelf = false): void {
    const barrage = this.barragesPool.shift() ?? this.createBarrage();
    const { root, label, picture } = barrage;
    const colour = mgrCfg.get_from_barrage_color_db(colorId);
    showComment({ contentId, imogeId }, label, picture);
    label.color = colour?.color ?? '#FFFFFF';
    label.strokeColor = colour?.outlineColor ?? '#000000';
    root.width = PICTURE + label.width + PADDING;
    root.skin = bSelf ? OWN_BUBBLE : '';
    root.zOrder = bSelf ? 1 : 0;
    layoutH(root, SPACE);
    root.pos(this.owner.width + root.width / 2, this.drawHeight());
    this.activeBarrages.push(barrage);
  }

  /** Any line on which no other comment is still coming in: two on top of each other can't be read. */
  private drawHeight(): number {
    const box = this.owner;
    const lines = Array.from({ length: Math.floor(box.height / LINE) + 1 }, (_, line) => line * LINE);
    const entering = this.activeBarrages.filter(({ root }) => root.x + root.width / 2 > box.width);
    const free = lines.filter((y) => entering.every(({ root }) => root.y !== y));
    return pickOne(free.length > 0 ? free : lines);
  }

  private createBarrage(): Barrage {
    const root = this.owner.addChild(new Image()).size(100, HEIGHT);
    const label = root.addChild(new Label());
    label.useStyle('body_bold');
    Object.assign(label, { fontSize: FONT_SIZE, stroke: STROKE });
    const picture = root.addChild(new Image()).size(PICTURE, PICTURE);
    for (const node of [root, label, picture]) Object.assign(node, { anchorX: 0.5, anchorY: 0.5 });
    for (const node of [label, picture]) node.y = HEIGHT / 2;
    return { root, label, picture };
  }
}
