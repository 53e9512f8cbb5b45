/**
 * What the debug panel needs of the game's 2D nodes. The game hands in its own with `setPanelHost` before it
 * starts the SDK; without them the panel stays away and everything else works.
 *
 * Sizes and places are design units, y grows downwards, a node's place is its top left corner in its parent.
 */
export interface PanelNode {
  x: number;
  y: number;
  width: number;
  height: number;
  alpha: number;
  /** Grows and shrinks the node about its own centre. */
  scale: number;
  /** Later children lie above earlier ones. */
  addChild(child: PanelNode): void;
  /** Removes the node with everything on it; its tweens end. */
  destroy(): void;
  /**
   * Listens to the pointer at a stage position. A node that listens, or is filled, keeps the touch from what
   * lies beneath; its ancestors hear it too. "out" comes when the pointer leaves the node.
   */
  on(event: PointerEventName, listener: (x: number, y: number) => void): void;
}

export type PointerEventName = 'press' | 'move' | 'release' | 'out' | 'click';

/** Width and height are those of the text, known as soon as it is set. */
export interface PanelLabel extends PanelNode {
  text: string;
  color: string;
}

export interface PanelInput extends PanelNode {
  text: string;
}

export interface LabelStyle {
  fontSize: number;
  color: string;
  /** Wraps the text at this width, which is then the label's own; without it the text is one line. */
  wrapWidth?: number;
  centered?: boolean;
}

export interface ListOptions {
  width: number;
  height: number;
  rowHeight: number;
  gap: number;
  rowCount: number;
  /** Makes one of the few rows that are on screen; `fillRow` is called each time it shows another entry. */
  createRow(): PanelNode;
  fillRow(row: PanelNode, index: number): void;
}

export interface PanelHost {
  readonly stageWidth: number;
  readonly stageHeight: number;
  /** The stage's child of that name, or null. */
  stageChild(name: string): PanelNode | null;
  addToStage(name: string, node: PanelNode, zOrder: number): void;
  /** Hears every click on the stage, whichever node takes it. */
  onStageClick(listener: (x: number, y: number) => void): void;
  /** A rectangle, filled when it has a colour ("#rrggbbaa"). */
  createBox(width: number, height: number, color?: string): PanelNode;
  createLabel(text: string, style: LabelStyle): PanelLabel;
  /** A picture stretched between its corners, each `corner` wide and high. */
  createImage(path: string, width: number, height: number, corner: number): PanelNode;
  /** A line of text to type in, black on nothing; `onInput` gets the whole text after each key. */
  createInput(width: number, height: number, fontSize: number, onInput: (text: string) => void): PanelInput;
  createList(options: ListOptions): PanelNode;
  /** Moves and fades a node evenly; ends without a call when the node is destroyed. */
  tween(node: PanelNode, to: { y?: number; alpha?: number }, milliseconds: number, done: () => void): void;
}

let current: PanelHost | null = null;

export function setPanelHost(panelHost: PanelHost | null): void {
  current = panelHost;
}

export function getPanelHost(): PanelHost | null {
  return current;
}
