/*
 * Paints the hue strip and the shade square pixel by pixel into textures, and turns touches on
 * them into colours. A click on the strip sets `mainColor` and redraws the square; a drag of the
 * handle sets `curColor`, shows it and passes it to the listener. `drawn` keeps the current
 * texture of each node, so that it can be freed when it is replaced or the dialog closes.
 */
import { type Label, type Node2D, Texture2D } from '../../engine/2d';
import { registerTouchHander, type ScaleButton } from '../../script/qzframework';
import { DialogBase, type Point } from '../../script/qzframework/view';
import { colorText, hueAt, limited, pixelsOf, type Rgb, shadeAt } from './colorRules';

const SWATCH_RADIUS = 15;

/** Picks a colour: a hue from the strip, its shade from the square. `colorChange` hears each one at once. */
export class vEditorColorDialog extends DialogBase<{ colorChange?(color: Rgb): void }> {
  override sourceName = 'dialog/vEditorColorDialog';
  override exportNodeNames = [
    'CC_spriteSide',
    'CC_spriteMain',
    'CC_spriteMainHandle',
    'CC_spriteColor',
    'CC_labelColor',
    'CC_buttonClose',
  ];
  spriteSide!: Node2D;
  spriteMain!: Node2D;
  spriteMainHandle!: Node2D;
  spriteColor!: Node2D;
  labelColor!: Label;
  buttonClose!: ScaleButton;

  /** The hue of the square. */
  mainColor: Rgb = hueAt(0, 1);
  curColor: Rgb = this.mainColor;
  private readonly drawn = new Map<Node2D, Texture2D>();

  /** What is being coloured has to be seen. */
  override isShowShadow(): boolean {
    return false;
  }

  override onOpened(): void {
    const { spriteSide, spriteMainHandle } = this;
    this.buttonClose.fOnClick = () => this.closeDialog(true);
    this.draw(spriteSide, (_x, y) => hueAt(y, spriteSide.height));
    this.drawSquare();
    this.showColor();

    registerTouchHander(spriteSide, (touch) => {
      // Only the square follows this click: `curColor` stays as it is until the handle is next
      // touched.
      if (!touch.isClick) return;
      this.mainColor = hueAt(spriteSide.stageToLocal({ ...touch.pos }).y, spriteSide.height);
      this.drawSquare();
    });
    let bDragging = false;
    registerTouchHander(spriteMainHandle, (touch) => {
      if (touch.isBegin) bDragging = true;
      if (touch.isEnd) bDragging = false;
      // The flag is set before this line, so the first touch picks a colour too; it is cleared
      // before it as well, so the release does not.
      if (bDragging) this.pick(touch.pos);
    });
  }

  override onClosed(): void {
    super.onClosed();
    for (const texture of this.drawn.values()) texture.destroy();
  }

  private pick(pos: Point): void {
    const { x, y } = this.spriteMain.stageToLocal({ ...pos });
    // The finger may leave the square, where channels run past 0 to 255. `colorText` relies on the
    // limit: 308 would be written as three hex digits, 134.
    this.curColor = limited(this.shadeAt(x, y));
    this.showColor();
    this.context.colorChange?.(this.curColor);
  }

  private shadeAt(x: number, y: number): Rgb {
    return shadeAt(this.mainColor, x, y, this.spriteMain.width, this.spriteMain.height);
  }

  private drawSquare(): void {
    this.draw(this.spriteMain, (x, y) => this.shadeAt(x, y));
  }

  private draw(node: Node2D, colorAt: (x: number, y: number) => Rgb): void {
    const { width, height } = node;
    // `pixelsOf` includes the last column and row, so a node of 200 by 200 needs a texture of 201
    // by 201.
    const texture = Texture2D.fromPixels(pixelsOf(width, height, colorAt), width + 1, height + 1);
    node.graphics.clear().texture(texture);
    // The old texture goes only after the node has been drawn with the new one, so the node is not
    // left with a destroyed texture.
    this.drawn.get(node)?.destroy();
    this.drawn.set(node, texture);
  }

  private showColor(): void {
    const { spriteColor } = this;
    const text = colorText(this.curColor);
    this.labelColor.text = text;
    spriteColor.graphics.clear().circle(spriteColor.width / 2, spriteColor.height / 2, SWATCH_RADIUS, text);
  }
}
