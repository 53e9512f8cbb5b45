import { Image, Label, type Node2D } from '../../engine/2d';
import { delta, layoutH, loadImg, mgrCfg, random, Script2DEvent } from '../../script/qzframework';
import { drawOthersComment } from './comment';

/** A comment on its way: text and picture in a bubble that only the player's own shows. */
interface Barrage {
  root: Image;
  label: Label;
  picture: Image;
}

const HEIGHT = 53;
const PICTURE = 30;
const PADDING = 40;
const SPACE = 5;
const STEP = 3;
const GONE = -768;
const OWN_BUBBLE = 'ui/rank/self.png';

/** Lets comments cross its node from the right to the left, a new one every half second. */
export class BarrageManager extends Script2DEvent {
  interval = 0.5;
  nextBarrageLeft = -1;
  readonly activeBarrages: Barrage[] = [];
  readonly barragesPool: Barrage[] = [];

  override onUpdate(): void {
    if (this.nextBarrageLeft <= 0) {
      this.nextBarrageLeft = this.interval;
      const { contentId, colorId, imogeId } = drawOthersComment();
      this.sendBarrage(contentId, colorId, imogeId);
    } else this.nextBarrageLeft -= delta();
    this.move();
  }

  private move(): void {
    for (const barrage of [...this.activeBarrages]) {
      barrage.root.x -= STEP;
      if (barrage.root.x >= GONE) continue;
      this.activeBarrages.splice(this.activeBarrages.indexOf(barrage), 1);
      this.barragesPool.push(barrage);
    }
  }

  sendBarrage(contentId: number, colorId: number, imogeId: number, bSelf = false): void {
    const barrage = this.barragesPool.shift() ?? this.createBarrage();
    const { root, label, picture } = barrage;
    const colour = mgrCfg.get_from_barrage_color_db(colorId);
    label.text = mgrCfg.get_from_barrage_db(contentId, 'content') ?? '';
    label.color = colour?.color ?? '#FFFFFF';
    label.strokeColor = colour?.outlineColor ?? '#000000';
    const icon = mgrCfg.get_from_imoge_db(imogeId, 'icon');
    picture.visible = Boolean(icon);
    loadImg(picture, icon);
    root.width = PICTURE + label.width + PADDING;
    root.skin = bSelf ? OWN_BUBBLE : '';
    layoutH(root, SPACE);
    const box = this.owner as Node2D;
    root.pos(box.width + root.width / 2, random() * box.height);
    this.activeBarrages.push(barrage);
  }

  private createBarrage(): Barrage {
    const root = (this.owner as Node2D).addChild(new Image());
    root.size(100, HEIGHT);
    const label = root.addChild(new Label());
    label.useStyle('body_bold');
    Object.assign(label, { fontSize: PICTURE, stroke: 2 });
    const picture = root.addChild(new Image());
    picture.size(PICTURE, PICTURE);
    for (const node of [root, label, picture]) Object.assign(node, { anchorX: 0.5, anchorY: 0.5 });
    for (const node of [label, picture]) node.y = HEIGHT / 2;
    return { root, label, picture };
  }
}
