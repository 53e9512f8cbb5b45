/*
 * Lends the engine's 2D nodes to the SDK's debug panel. What panelNodes creates is a wrapper
 * around a node; the panel moves, fills and nests wrappers, and the methods here take the real
 * node out again by a cast. So what is handed to addChild or addToStage must have been made by
 * this host. A wrapper keeps its own corner and scale, because the node's x and y shift as it
 * grows about its centre.
 */
import { Box, Image, Input, Label, List, type Node2D, type PointerInfo, stage } from '../../../engine/2d';
import { Tween } from '../../../engine/core';
import type { LabelStyle, PanelHost, PanelNode, PointerEventName } from '../../../sdk';

/** One of the game's nodes as the debug panel sees it: placed by its corner, growing about its centre. */
class NodeOnPanel<N extends Node2D = Node2D> implements PanelNode {
  private left = 0;
  private top = 0;
  private factor = 1;

  constructor(
    readonly node: N,
    private readonly fillColor?: string,
  ) {
    this.fill();
  }

  get x(): number {
    return this.left;
  }
  set x(x: number) {
    this.left = x;
    this.arrange();
  }
  get y(): number {
    return this.top;
  }
  set y(y: number) {
    this.top = y;
    this.arrange();
  }
  get width(): number {
    return this.node.width;
  }
  set width(width: number) {
    this.node.width = width;
    this.fill();
  }
  get height(): number {
    return this.node.height;
  }
  set height(height: number) {
    this.node.height = height;
    this.fill();
  }
  get alpha(): number {
    return this.node.alpha;
  }
  set alpha(alpha: number) {
    this.node.alpha = alpha;
  }
  get scale(): number {
    return this.factor;
  }
  set scale(scale: number) {
    this.factor = scale;
    this.arrange();
  }
  /** Ends the tweens of a node that is gone. */
  get destroyed(): boolean {
    return this.node.destroyed;
  }

  addChild(child: PanelNode): void {
    this.node.addChild((child as NodeOnPanel).node);
  }

  destroy(): void {
    this.node.destroy();
  }

  on(event: PointerEventName, listener: (x: number, y: number) => void): void {
    // Listeners get stage coordinates, so a drag measures the same however the node is placed or
    // scaled.
    this.node.on(event, this, ({ stageX, stageY }: PointerInfo) => listener(stageX, stageY));
  }

  private arrange(): void {
    this.node.scaleX = this.factor;
    this.node.scaleY = this.factor;
    // The corner moves by half of what the scale takes away, which keeps the centre still. A width
    // of 100 at left 20 and scale 0.5 gives x = 20 + 50 / 2 = 45, and the centre stays at 70.
    this.node.x = this.left + (this.node.width * (1 - this.factor)) / 2;
    this.node.y = this.top + (this.node.height * (1 - this.factor)) / 2;
  }

  private fill(): void {
    if (!this.fillColor) return;
    // Cleared first, or a resized node would keep its earlier rectangle beneath the new one.
    this.node.graphics.clear().rect(0, 0, this.width, this.height, this.fillColor);
  }
}

const takeTouch = () => {};

/** Longer texts are drawn in pieces: the picture of a label has a greatest height. */
const PIECE_LENGTH = 1000;

/**
 * Data have words as long as a page. They are cut into pieces that nearly fill a line, so that each ends one, and
 * never before a sign that may not begin a line.
 */
function breakWords(text: string, fontSize: number, width: number): string {
  // A sign is counted as 0.7 of the font size: width 300 at size 20 gives 21. The width must hold
  // at least one sign, since {1,0} is no valid pattern.
  const most = Math.floor(width / (fontSize * 0.7));
  // The first lookahead leaves runs of up to `most` signs whole. With 21, a run of 50 letters
  // becomes 21, 21 and 8. Where a forbidden sign would follow, the match backs up to a shorter
  // piece.
  const piece = `(?=[!-~]{${most + 1}})[!-~]{1,${most}}(?![,.!?:;)%~])`;
  return text.replace(new RegExp(piece, 'g'), '$& ');
}

/** A text as long as it likes. */
class LabelOnPanel extends NodeOnPanel<Box> {
  private content = '';
  private look: LabelStyle;

  constructor(text: string, look: LabelStyle) {
    super(new Box());
    // Must stand before the text is set, because that setter draws at once with this look.
    this.look = look;
    this.text = text;
  }

  get text(): string {
    return this.content;
  }
  set text(text: string) {
    this.content = text;
    this.draw();
  }
  get color(): string {
    return this.look.color;
  }
  set color(color: string) {
    // A copy, so that the style object the caller passed in stays as it was.
    this.look = { ...this.look, color };
    this.draw();
  }

  private draw(): void {
    // Walks a copy of the children, as destroying one may take it out of the list being walked.
    for (const piece of [...this.node.children]) piece.destroy();
    let [width, height] = [this.look.wrapWidth ?? 0, 0];
    // 2500 signs make pieces of 1000, 1000 and 500, stacked by height. An empty text leaves no
    // piece and a height of 0.
    for (let start = 0; start < this.content.length; start += PIECE_LENGTH) {
      const piece = this.node.addChild(makeLabel(this.content.slice(start, start + PIECE_LENGTH), this.look));
      piece.y = height;
      height += piece.height;
      width = Math.max(width, piece.width);
    }
    this.node.size(width, height);
  }
}

function makeLabel(text: string, { fontSize, color, wrapWidth, centered }: LabelStyle): Label {
  const label = new Label();
  label.fontSize = fontSize;
  label.color = color;
  if (wrapWidth) {
    label.width = wrapWidth;
    label.wordWrap = true;
  }
  if (centered) label.align = 'center';
  label.text = wrapWidth ? breakWords(text, fontSize, wrapWidth) : text;
  return label;
}

class InputOnPanel extends NodeOnPanel<Input> {
  get text(): string {
    return this.node.text;
  }
  set text(text: string) {
    this.node.text = text;
  }
}

/**
 * Keeps the wrappers themselves, so that stageChild gives back the one that knows its corner and
 * scale.
 */
const added = new Map<string, PanelNode>();

/** The game's 2D nodes for the hidden debug panel of the SDK layer. */
export const panelNodes: PanelHost = {
  get stageWidth() {
    return stage.width;
  },
  get stageHeight() {
    return stage.height;
  },
  stageChild: (name) => added.get(name) ?? null,
  addToStage(name, node, zOrder) {
    const child = (node as NodeOnPanel).node;
    child.name = name;
    child.zOrder = zOrder;
    stage.root.addChild(child);
    added.set(name, node);
  },
  onStageClick: (listener) =>
    stage.on('click', listener, ({ stageX, stageY }: PointerInfo) => listener(stageX, stageY)),

  createBox(width, height, color) {
    // Sized before it is wrapped, because the wrapper paints its background in the constructor.
    const box = new NodeOnPanel(new Box().size(width, height), color);
    if (color) box.on('press', takeTouch);
    return box;
  },
  createLabel: (text, look) => new LabelOnPanel(text, look),
  createImage(path, width, height, corner) {
    const image = new Image();
    image.sizeGrid = [corner, corner, corner, corner].join();
    image.skin = path;
    image.size(width, height);
    const node = new NodeOnPanel(image);
    node.on('press', takeTouch);
    return node;
  },
  createInput(width, height, fontSize, onInput) {
    const input = new Input();
    input.size(width, height);
    input.fontSize = fontSize;
    input.color = '#000000';
    input.on('input', input, () => onInput(input.text));
    return new InputOnPanel(input);
  },
  createList({ width, height, rowHeight, gap, rowCount, createRow, fillRow }) {
    // Declared in here because the list makes its rows without arguments; the class takes the
    // sizes and createRow from this call.
    class Row extends Box {
      readonly content = createRow() as NodeOnPanel;
      constructor() {
        super();
        this.size(width, rowHeight);
        this.addChild(this.content.node);
      }
    }
    const list = new List<number>();
    list.itemClass = Row;
    list.renderHandler = (row: Row, index) => fillRow(row.content, index);
    list.spaceY = gap;
    list.dragging = true;
    list.wheel = true;
    list.size(width, height);
    // The list holds bare row numbers, 0 to rowCount - 1. The data stay with the panel, which
    // looks them up by index in fillRow.
    list.array = [...Array(rowCount).keys()];
    return new NodeOnPanel(list);
  },
  // Runs on the wrapper, not on the node, so that each new x or scale passes through the setters
  // and is arranged about the centre.
  tween: (node, to, milliseconds, done) => Tween.to(node, to, milliseconds, undefined, done),
};
