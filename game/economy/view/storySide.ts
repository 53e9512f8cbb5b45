import type { Image, Label, Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import { CustomTween, loadImg, mgrLoader, QZSkeleton, type Row } from '../../../script/qzframework';
import { breakLine } from '../../../script/qzframework/view';
import { scaled } from './motion';

/** Letters in a row of the bubble. */
const ROW = 13;
export const MOVE_MS = 300;
const BEFORE_BUBBLE_MS = 100;
const BOB = 15;
const BOB_MS = 500;

/** What of the story's scene belongs to the speaker of one side. */
interface SideNodes {
  role: Image;
  bubble: Node2D;
  content: Label;
  name: Label;
  shadow: Node2D;
  star: Node2D;
}

/** One side of a story: the portrait comes in, the bubble opens, and both leave again. */
export class StorySide {
  private readonly restX: number;
  /** What is said on this side now. */
  private line: Row<'movie_db'> | null = null;

  /** `edge` is where the portrait rests with its outer edge, `hiddenX` where it waits. */
  constructor(
    private readonly nodes: SideNodes,
    edge: { left: number } | { right: number },
    private readonly hiddenX: number,
  ) {
    const { role, bubble, shadow, star } = nodes;
    this.restX = 'left' in edge ? edge.left + role.pivotX : edge.right - role.width + role.pivotX;
    role.visible = false;
    bubble.visible = false;
    CustomTween.to(star, { y: star.y - BOB }, BOB_MS, Ease.sineIn)
      .to({ y: star.y }, BOB_MS, Ease.sineOut)
      .start(0);
    CustomTween.scaleForever(shadow, 0.6, 1, BOB_MS);
  }

  show(line: Row<'movie_db'>): void {
    this.line = line;
    this.showPortrait(line);
    this.inviteTap(true);
    const { bubble, content, name } = this.nodes;
    name.text = line.name;
    content.text = breakLine(line.content, ROW);
    bubble.visible = true;
    bubble.scale(0);
    CustomTween.delayTime(bubble, BEFORE_BUBBLE_MS).to(scaled(1), MOVE_MS, Ease.backOut).start();
  }

  /** The bouncing star says that a tap leads on. */
  inviteTap(bInvites: boolean): void {
    for (const node of [this.nodes.star, this.nodes.shadow]) node.visible = bInvites;
  }

  leave(): void {
    this.line = null;
    CustomTween.to(this.nodes.bubble, scaled(0), MOVE_MS).start();
    CustomTween.to(this.nodes.role, { x: this.hiddenX }, MOVE_MS).start();
  }

  private showPortrait(line: Row<'movie_db'>): void {
    const { rolePic, spineId, bFlip, animation, scale } = line;
    const { role } = this.nodes;
    for (const figure of [...role.children]) figure.destroy();
    if (!rolePic && !spineId) return;
    role.graphics.clear();
    role.x = this.hiddenX;
    role.visible = true;
    // On a slow network a portrait may come when its line is over, and would hide who speaks then.
    const isSaid = () => this.line === line;
    const comeIn = () => {
      if (!isSaid()) return;
      role.scale(scale);
      CustomTween.to(role, { x: this.restX }, MOVE_MS, Ease.backOut).start();
    };
    if (rolePic)
      mgrLoader.Load2dRes(rolePic, 'texture', role, () => {
        if (isSaid()) loadImg(role, rolePic, true, comeIn);
      });
    // An unknown or damaged figure leaves the speaker unseen, and the story goes on.
    const figure = spineId ? QZSkeleton.create(String(spineId), () => comeIn()) : null;
    if (!figure) return;
    role.addChild(figure).pos(role.width / 2, role.height);
    if (bFlip) figure.scaleX = -1;
    figure.playAnimation(animation);
  }
}
