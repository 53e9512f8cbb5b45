import { frame } from '../core/frame';
import { fontVersion, isBitmapFont, onFontArrived } from './fonts';
import { Node2D } from './node2d';
import { BitmapFontManager, BitmapText, DOMAdapter, fontStringFromTextStyle, Text, TextStyle } from './pixi';
import { type NamedTextStyle, textStyle } from './textStyles';
import { wrapText } from './textWrap';

type Align = 'left' | 'center' | 'right';
type Valign = 'top' | 'middle' | 'bottom';
type Overflow = 'visible' | 'hidden' | 'scroll';

const DEFAULT_FONT = 'TwPunct, TwText, TwFirst, TwMore, sans-serif';
/** Room between lines, as a share of the font size, where no leading is set. */
const LINE_GAP = 0.3;
/** Texts with `fit` shrink no further than this. */
const LEAST_FIT = 0.8;
const SCROLL_MARGIN = 10;

/** Labels whose text must be laid out before the next drawing. */
const stale = new Set<Label>();

let context: { font: string; measureText(text: string): { width: number } } | null = null;
const widths = new Map<string, number>();

function widthOf(text: string, font: string): number {
  const key = `${fontVersion()}|${font}|${text}`;
  let width = widths.get(key);
  if (width === undefined) {
    context ??= DOMAdapter.get().createCanvas(1, 1).getContext('2d') as unknown as NonNullable<
      typeof context
    >;
    context.font = font;
    width = context.measureText(text).width;
    if (widths.size > 5000) widths.clear();
    widths.set(key, width);
  }
  return width;
}

/** A text. Its size is measured at once when asked for; with a set size, align and valign place it inside. */
export class Label extends Node2D {
  private drawn: Text | BitmapText | null = null;
  private content = '';
  private fontName = DEFAULT_FONT;
  private readonly look = new TextStyle({ fontSize: 26, fontWeight: '700', fill: '#5E2750' });
  private sizeWanted = 26;
  private strokeWanted = 0;
  private strokeLook = '#ffffff';
  private alignment: Align = 'left';
  private verticalAlignment: Valign = 'top';
  private wraps = false;
  private lead: number | null = null;
  private fits = false;
  private overflowing: Overflow = 'visible';
  private scrollPlaceX = 0;
  private scrollPlaceY = 0;
  private clip: Node2D | null = null;
  private measuredWidth = 0;
  private measuredHeight = 0;
  private measuredFonts = -1;

  constructor(text: string | number = '') {
    super();
    this.text = text;
  }

  get text(): string {
    return this.content;
  }
  set text(text: string | number) {
    const wanted = text === null || text === undefined ? '' : String(text);
    if (wanted === this.content) return;
    this.content = wanted;
    this.changed();
  }

  /** Font families, separated by commas, or the name of a loaded bitmap font. */
  get font(): string {
    return this.fontName;
  }
  set font(name: string) {
    this.fontName = name;
    this.changed();
  }
  get fontSize(): number {
    return this.sizeWanted;
  }
  set fontSize(size: number) {
    this.sizeWanted = size;
    this.changed();
  }
  get color(): string {
    return this.look.fill as string;
  }
  set color(color: string) {
    this.look.fill = color;
    this.changed();
  }
  /** Width of the outline; half of it shows. */
  get stroke(): number {
    return this.strokeWanted;
  }
  set stroke(width: number) {
    this.strokeWanted = width;
    this.changed();
  }
  get strokeColor(): string {
    return this.strokeLook;
  }
  set strokeColor(color: string) {
    this.strokeLook = color;
    this.changed();
  }
  get bold(): boolean {
    return Number(this.look.fontWeight) > 700;
  }
  set bold(bold: boolean) {
    this.weight = bold ? 900 : 700;
  }
  get weight(): number {
    return Number(this.look.fontWeight);
  }
  set weight(weight: number) {
    this.look.fontWeight = String(weight) as TextStyle['fontWeight'];
    this.changed();
  }
  get italic(): boolean {
    return this.look.fontStyle === 'italic';
  }
  set italic(italic: boolean) {
    this.look.fontStyle = italic ? 'italic' : 'normal';
    this.changed();
  }
  get align(): Align {
    return this.alignment;
  }
  set align(align: Align) {
    this.alignment = align;
    this.changed();
  }
  get valign(): Valign {
    return this.verticalAlignment;
  }
  set valign(valign: Valign) {
    this.verticalAlignment = valign;
    this.changed();
  }
  /** Breaks lines at the label's width. */
  get wordWrap(): boolean {
    return this.wraps;
  }
  set wordWrap(wrap: boolean) {
    this.wraps = wrap;
    this.changed();
  }
  /** Room between lines. */
  get leading(): number {
    return this.lead ?? this.sizeWanted * LINE_GAP;
  }
  set leading(leading: number) {
    this.lead = leading;
    this.changed();
  }
  /** Shrinks a text that is too long for the label, down to 80 %. */
  get fit(): boolean {
    return this.fits;
  }
  set fit(fit: boolean) {
    this.fits = fit;
    this.changed();
  }
  /** What happens to text beyond a set size: 'scroll' also keeps a margin and obeys scrollX and scrollY. */
  get overflow(): Overflow {
    return this.overflowing;
  }
  set overflow(overflow: Overflow) {
    this.overflowing = overflow;
    this.changed();
  }
  get scrollX(): number {
    return this.scrollPlaceX;
  }
  set scrollX(x: number) {
    this.scrollPlaceX = x;
    this.changed();
  }
  get scrollY(): number {
    return this.scrollPlaceY;
  }
  set scrollY(y: number) {
    this.scrollPlaceY = y;
    this.changed();
  }
  /** Size of the text itself, whatever the label's size. */
  get textWidth(): number {
    this.layOut();
    return this.measuredWidth;
  }
  get textHeight(): number {
    this.layOut();
    return this.measuredHeight;
  }

  /** Takes on a named look of the style sheet. */
  useStyle(name: string): this {
    const style: NamedTextStyle | null = textStyle(name);
    if (!style) {
      console.warn(`label "${this.name || this.content}": there is no text style "${name}"`);
      return this;
    }
    this.fontName = style.font;
    this.weight = style.weight ?? 700;
    this.sizeWanted = style.size;
    this.look.fill = style.colour;
    this.strokeWanted = style.strokeWidth ?? 0;
    this.strokeLook = style.stroke ?? '#ffffff';
    return this;
  }

  protected override contentWidth(): number {
    return this.textWidth;
  }
  protected override contentHeight(): number {
    return this.textHeight;
  }

  private changed(): void {
    this.measuredFonts = -1;
    if (this.displayed) stale.add(this);
  }

  protected override displayChanged(): void {
    if (this.displayed && this.measuredFonts !== fontVersion()) stale.add(this);
  }

  protected override sizeChanged(): void {
    if (this.wraps || this.fits) this.changed();
    else if (this.drawn) this.placeDrawn();
    super.sizeChanged();
  }

  /** Lays the text out if anything has changed since. */
  layOut(): void {
    if (this.measuredFonts === fontVersion() || this.destroyed) return;
    this.measuredFonts = fontVersion();
    stale.delete(this);
    const before = this.measuredWidth + this.measuredHeight * 1e5;
    const drawn = this.renew();
    let size = this.sizeWanted;
    this.measure(drawn, size);
    while (this.fits && size > this.sizeWanted * LEAST_FIT && this.isTooLong()) {
      size = Math.max(size * 0.95, this.sizeWanted * LEAST_FIT);
      this.measure(drawn, size);
    }
    this.placeDrawn();
    if (before !== this.measuredWidth + this.measuredHeight * 1e5) super.sizeChanged();
  }

  private isTooLong(): boolean {
    const tooWide = this.hasOwnWidth && this.measuredWidth > this.width + this.strokeWanted;
    return tooWide || (this.wraps && this.hasOwnHeight && this.measuredHeight > this.height);
  }

  /** The drawn text of the kind that the font needs. */
  private renew(): Text | BitmapText {
    const Kind = isBitmapFont(this.fontName) ? BitmapText : Text;
    if (this.drawn?.constructor === Kind) return this.drawn;
    this.dropDrawn();
    // Bitmap fonts bring their own colours.
    const style = Kind === Text ? this.look : new TextStyle({ fill: '#ffffff' });
    this.drawn = new Kind({ style });
    this.addDrawn(this.drawn, 0);
    return this.drawn;
  }

  private measure(drawn: Text | BitmapText, size: number): void {
    const look = drawn.style;
    const stroke = drawn instanceof Text ? (this.strokeWanted * size) / this.sizeWanted : 0;
    look.fontFamily = this.fontName;
    look.fontSize = size;
    look.leading = this.lead ?? size * LINE_GAP;
    look.align = this.alignment;
    look.stroke = stroke > 0 ? { color: this.strokeLook, width: stroke, join: 'round' } : null!;
    // Accents, tails and outlines reach beyond the measured box; a bitmap font would only be moved by it.
    look.padding = drawn instanceof Text ? Math.ceil(size * 0.25 + stroke / 2) : 0;
    // A font that has come since has the same name, so PixiJS would keep its picture in the stand-in font.
    look.update();
    drawn.text = this.broken();
    if (drawn instanceof BitmapText) {
      const layout = BitmapFontManager.measureText(drawn.text, look);
      this.measuredWidth = layout.width * layout.scale;
      this.measuredHeight = layout.height * layout.scale;
    } else {
      const { bounds } = drawn;
      this.measuredWidth = this.content ? bounds.width : 0;
      this.measuredHeight = bounds.height;
    }
  }

  private broken(): string {
    if (!this.wraps || !this.hasOwnWidth) return this.content;
    const font = fontStringFromTextStyle(this.look);
    const room = this.width - this.strokeWanted - 2 * this.margin;
    return wrapText(this.content, room, (piece) => widthOf(piece, font));
  }

  private get margin(): number {
    return this.overflowing === 'scroll' ? SCROLL_MARGIN : 0;
  }

  private placeDrawn(): void {
    const { drawn, margin } = this;
    if (!drawn) return;
    const spareX = this.width - this.measuredWidth - 2 * margin;
    const spareY = this.height - this.measuredHeight - 2 * margin;
    const shareX = { left: 0, center: 0.5, right: 1 }[this.alignment];
    const shareY = { top: 0, middle: 0.5, bottom: 1 }[this.verticalAlignment];
    // PixiJS leaves half of the leading free above the first line.
    const lift = drawn instanceof Text ? this.look.leading / 2 : 0;
    const x = margin + spareX * shareX - this.scrollPlaceX;
    drawn.position.set(x, margin + spareY * shareY - this.scrollPlaceY - lift);
    this.cutToSize();
  }

  private cutToSize(): void {
    if (this.overflowing === 'visible') {
      if (this.clip) this.mask = null;
      this.clip = null;
      return;
    }
    if (!this.clip) {
      this.clip = new Node2D();
      this.mask = this.clip;
    }
    this.clip.graphics.clear().rect(0, 0, this.width, this.height, '#ffffff');
  }

  private dropDrawn(): void {
    if (!this.drawn) return;
    this.removeDrawn(this.drawn);
    this.drawn.destroy();
    this.drawn = null;
  }

  protected override releaseContent(): void {
    stale.delete(this);
    this.dropDrawn();
  }
}

frame.on('draw', () => {
  for (const label of stale) label.layOut();
});

/** Texts that are on the stage when a font comes are laid out again. */
export function refreshTexts(root: Node2D): void {
  onFontArrived(() => markTexts(root));
}

function markTexts(node: Node2D): void {
  if (node instanceof Label) stale.add(node);
  for (const child of node.children) markTexts(child);
}
