/**
 * The format of scene files (res/scene, res/dialog, res/node, res/editor) and of their templates.
 *
 * A scene file is `{"size": [w, h], "children": [node, ...]}`; without a size it is as large as the stage. A node's
 * place is that of its anchor (its top left corner where none is given), or its distances to the parent's edges,
 * which hold for every size of the parent.
 */
import type { Edges } from './edges';

export interface SceneFile {
  size?: [number, number];
  children: SceneNodeData[];
}

export interface SceneNodeData extends Edges {
  /** Guessed where absent: Label with a text, Image with a picture, else Box. */
  type?: 'Box' | 'Image' | 'Label' | 'Input' | 'List' | 'Panel' | 'Skeleton2D';
  name?: string;
  x?: number;
  y?: number;
  w?: number;
  h?: number;
  /** Share of the size, one number or two. */
  anchor?: number | [number, number];
  pivot?: [number, number];
  scale?: number | [number, number];
  rotation?: number;
  alpha?: number;
  visible?: boolean;
  z?: number;
  /** False: the node and its children let touches through. */
  touch?: boolean;
  /** Where it takes touches, if not in its own box: x, y, w, h. */
  hit?: [number, number, number, number];
  /** Name of the node in this file whose drawing cuts this one. */
  mask?: string;
  scripts?: ({ class: string } & Record<string, unknown>)[];
  children?: SceneNodeData[];

  /** Picture of the interface kit: res/ui/kit/PIECE.png. */
  piece?: string;
  /** Path of a picture below res/. */
  skin?: string;
  /** A plain area of a colour. */
  fill?: string;
  slice?: [number, number, number, number];
  tile?: 'x' | 'y' | 'xy';
  tint?: string;
  /** Light that adds to what lies below it, or that of a lamp, which brightens it without a haze. */
  blend?: 'add' | 'lamp';

  text?: string | number;
  /** A text style of res/ui/styles.json; what follows overrides it. */
  style?: string;
  font?: string;
  size?: number;
  weight?: number;
  color?: string;
  stroke?: string;
  strokeWidth?: number;
  italic?: boolean;
  align?: 'left' | 'center' | 'right';
  valign?: 'top' | 'middle' | 'bottom';
  wrap?: boolean;
  leading?: number;
  fit?: boolean;
  overflow?: 'visible' | 'hidden' | 'scroll';

  /** Inputs. */
  prompt?: string;
  maxChars?: number;
  password?: boolean;

  /** Panels: a finger scrolls what is longer than the panel. */
  dragging?: boolean;

  /** Lists. */
  repeatX?: number;
  repeatY?: number;
  spaceX?: number;
  spaceY?: number;

  /** Skeletons: file, and the animation that plays at first. */
  skeleton?: string;
  play?: string;

  /** A template of res/ui/templates.json; the node's other members are its parameters or override its root. */
  use?: string;
  /** Changes to the template's marked parts: members to set, or null to leave the part out. */
  parts?: Record<string, Partial<SceneNodeData> | null>;
  /** In templates: the name by which `parts` reaches this node. */
  part?: string;
  /** In templates: the node is left out when this is empty, 0 or false. */
  if?: unknown;
  [parameter: string]: unknown;
}

export interface Template {
  /** What it is for, and its parameters in words. */
  about?: string;
  /** Parameters with their defaults. */
  params?: Record<string, unknown>;
  node: SceneNodeData;
}
