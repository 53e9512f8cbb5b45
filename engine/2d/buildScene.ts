/*
 * Turns the plain data of a scene file into a tree of nodes. The root takes the file's size or the
 * stage's, and a Builder adds the children depth first: it fills in templates, picks a class, sets
 * what belongs to that class and then what all nodes share. Masks are given by name, so they wait
 * until the whole tree stands. An unknown type, mask or script costs a warning with the file's
 * name, and building goes on.
 */
import { classByName } from '../core/script';
import { Box } from './box';
import type { Edges } from './edges';
import { Image } from './image';
import { Input } from './input';
import { Label } from './label';
import { List } from './list';
import type { Node2D } from './node2d';
import { Panel } from './panel';
import type { SceneFile, SceneNodeData } from './sceneFile';
import { Skeleton2D } from './skeleton';
import { stage } from './stage';
import { expand } from './templates';
import { colourOf } from './textStyles';
import { Texture2D } from './texture';

type Type = NonNullable<SceneNodeData['type']>;

/**
 * As a Record over Type, this fails to compile when a type is added without a way to make it.
 */
const create: Record<Type, () => Node2D> = {
  Box: () => new Box(),
  Image: () => new Image(),
  Label: () => new Label(),
  Input: () => new Input(),
  List: () => new List(),
  Panel: () => new Panel(),
  Skeleton2D: () => new Skeleton2D(),
};

const EDGES = ['left', 'right', 'top', 'bottom', 'centerX', 'centerY'] as const;

/**
 * A given type wins. Without one, even an empty text makes a Label, also when a piece stands
 * beside it; inputs, lists, panels and skeletons must name their type.
 */
function typeOf(data: SceneNodeData): Type {
  if (data.type) return data.type;
  if (data.text !== undefined) return 'Label';
  return data.piece || data.skin || data.fill ? 'Image' : 'Box';
}

const pair = (value: number | [number, number]): [number, number] =>
  Array.isArray(value) ? value : [value, value];

/**
 * An edge of 0 counts as set. Null means that the data names no edge and no widths.
 */
function edgesOf(data: SceneNodeData): Edges | null {
  const edges: Edges = {};
  let isHung = false;
  for (const edge of EDGES) {
    if (data[edge] === undefined) continue;
    edges[edge] = data[edge];
    isHung = true;
  }
  if (data.widths) {
    // The first width stays whatever it is, the others only if they are no wider than w: with w
    // 400, [500, 300, 450] becomes [500, 300]. Without w all stay.
    edges.widths = data.widths.filter((width, i) => i === 0 || width <= (data.w ?? width));
    isHung = true;
  }
  return isHung ? edges : null;
}

function fillImage(image: Image, data: SceneNodeData): void {
  if (data.slice) image.sizeGrid = data.slice.join(',');
  if (data.tile) image.tile = data.tile;
  // A fill goes before a piece, and a piece before a skin. The fill colours a white texture
  // through the tint, so a tint in the same data replaces its colour.
  if (data.fill) {
    image.texture = Texture2D.white;
    image.tint = colourOf(data.fill);
  } else if (data.piece) image.skin = `ui/kit/${data.piece}.png`;
  else if (data.skin) image.skin = data.skin;
  if (data.tint) image.tint = colourOf(data.tint);
  if (data.blend === 'add') image.glows = true;
  if (data.blend === 'lamp') image.shine();
}

function fillLabel(label: Label, data: SceneNodeData): void {
  // The style comes first so that the single values below can override it.
  if (data.style) label.useStyle(data.style);
  if (data.font) label.font = data.font;
  if (data.size) label.fontSize = data.size;
  if (data.weight) label.weight = data.weight;
  if (data.color) label.color = colourOf(data.color);
  if (data.stroke) label.strokeColor = colourOf(data.stroke);
  // Compared with undefined, so that a width of 0 can take away the stroke of a style.
  if (data.strokeWidth !== undefined) label.stroke = data.strokeWidth;
  if (data.italic) label.italic = true;
  if (data.align) label.align = data.align;
  if (data.valign) label.valign = data.valign;
  if (data.wrap) label.wordWrap = true;
  if (data.leading !== undefined) label.leading = data.leading;
  if (data.fit) label.fit = true;
  if (data.overflow) label.overflow = data.overflow;
  if (data.text !== undefined) label.text = data.text;
}

function fillInput(input: Input, { text, color, prompt, maxChars, password, ...look }: SceneNodeData): void {
  // The label gets the look without text and colour, which go through the input itself. This must
  // run before the next line, which falls back to the colour the style gave the label.
  fillLabel(input.label, look);
  input.color = color ? colourOf(color) : input.label.color;
  input.prompt = prompt ?? '';
  input.maxChars = maxChars ?? 0;
  input.password = password ?? false;
  input.text = text ?? '';
}

function fillList(list: List, data: SceneNodeData): void {
  list.repeatX = data.repeatX ?? 1;
  list.repeatY = data.repeatY ?? 1;
  list.spaceX = data.spaceX ?? 0;
  list.spaceY = data.spaceY ?? 0;
}

function fillSkeleton(skeleton: Skeleton2D, data: SceneNodeData): void {
  if (data.play) skeleton.play(data.play);
  if (data.skeleton) skeleton.load(data.skeleton);
}

function fillNode(node: Node2D, data: SceneNodeData): void {
  if (data.name) node.name = data.name;
  if (data.w !== undefined) node.width = data.w;
  if (data.h !== undefined) node.height = data.h;
  if (data.pivot) [node.pivotX, node.pivotY] = data.pivot;
  // Anchors are shares of the size: 0.5 with a width of 10 gives a pivotX of 5.
  if (data.anchor !== undefined) [node.anchorX, node.anchorY] = pair(data.anchor);
  if (data.scale !== undefined) [node.scaleX, node.scaleY] = pair(data.scale);
  if (data.x !== undefined) node.x = data.x;
  if (data.y !== undefined) node.y = data.y;
  if (data.rotation) node.rotation = data.rotation;
  if (data.alpha !== undefined) node.alpha = data.alpha;
  if (data.visible === false) node.visible = false;
  if (data.z) node.zOrder = data.z;
  if (data.touch === false) node.touchEnabled = false;
  if (data.hit) {
    const [x, y, width, height] = data.hit;
    node.hitArea = { hits: [{ x, y, width, height }], unhits: [] };
  }
}

class Builder {
  private readonly masks: [Node2D, string][] = [];
  private readonly byName = new Map<string, Node2D>();

  constructor(private readonly fileName: string) {}

  build(root: Node2D, children: SceneNodeData[]): void {
    for (const child of children) this.add(root, child);
    // Only now are all names known, so a mask may stand later in the file than the node that wants
    // it.
    for (const [node, name] of this.masks) {
      const mask = this.byName.get(name);
      if (mask) node.mask = mask;
      else this.complain(`"${node.name}" wants the mask "${name}", which is not there`);
    }
  }

  private add(parent: Node2D, source: SceneNodeData): void {
    // Templates come first, since they can supply the type, the condition and everything else read
    // below.
    const data = expand(source, this.complain);
    // A condition that is there but empty, 0 or undefined drops the node with all its children; a
    // node without one is kept.
    if ('if' in data && !data.if) return;
    const make = create[typeOf(data)];
    if (!make) this.complain(`node "${data.name}" has the unknown type "${data.type}"`);
    // Data can hold a type that the compiler never saw. A Box takes its place, so that the
    // children still appear.
    const node = make ? make() : new Box();
    if (node instanceof Image) fillImage(node, data);
    if (node instanceof Label) fillLabel(node, data);
    if (node instanceof Input) fillInput(node, data);
    if (node instanceof List) fillList(node, data);
    if (node instanceof Skeleton2D) fillSkeleton(node, data);
    if (node instanceof Panel) node.dragging = data.dragging === true;
    // Runs after the fills above, so that w and h from the file are set later than the picture.
    fillNode(node, data);
    parent.addChild(node);
    // The node has its size and its parent by now, and a place from the right or bottom depends on
    // both.
    node.edges = edgesOf(data);
    // The first node of a name keeps it, parents before their children, and masks find that one.
    if (node.name && !this.byName.has(node.name)) this.byName.set(node.name, node);
    if (data.mask) this.masks.push([node, data.mask]);
    for (const child of data.children ?? []) this.add(node, child);
    // Scripts are attached when the node's own children stand, but before its later siblings and
    // before any mask is set.
    for (const { class: className, ...fields } of data.scripts ?? []) this.attach(node, className, fields);
  }

  private attach(node: Node2D, className: string, fields: Record<string, unknown>): void {
    const scriptClass = classByName(className);
    if (scriptClass) node.addScript(scriptClass, fields);
    else this.complain(`"${node.name}" wants the script "${className}", which is not registered`);
  }

  /**
   * An arrow function, because expand gets it as a bare function and `this` would be lost
   * otherwise.
   */
  private readonly complain = (text: string): void => {
    console.warn(`scene file ${this.fileName}: ${text}`);
  };
}

/** Makes a node tree from a scene file; the file can be used many times. `fileName` stands in messages. */
export function buildScene(file: SceneFile, fileName = 'without a name'): Node2D {
  const root = new Box();
  const [width, height] = file.size ?? [stage.width, stage.height];
  root.size(width, height);
  // Each call has its own Builder, so names and masks of one scene never reach another.
  new Builder(fileName).build(root, file.children ?? []);
  return root;
}
