/*
 * Reads the running game into a Screen: where she is, what can be touched, where the tutorial
 * points, and what looks broken. look draws first, then hands one Screen to the walks over the
 * stage and the save, which add their targets and flaws to it. Flaws are gathered and not thrown,
 * so one look can report several. Nothing is tapped here; spots are given in stage coordinates for
 * others to use.
 */
import { Label, Node2D, stage } from '../../../engine/2d';
import { hitTest } from '../../../engine/2d/hitTest';
import { BoxCollider, type Node3D } from '../../../engine/3d';
import { frame } from '../../../engine/core';
import { mgrPlayer } from '../../../game/economy/mgrPlayer';
import { ConvertToScreenPos, mgrRecord } from '../../../script/qzframework';
import { mgrDirector, mgrGuide, ViewBase } from '../../../script/qzframework/view';
import { pageHandle } from '../../../script/start/pageHandle';
import type { Finding } from '../plan';

/** A point of the stage, and what stands there: "vHubScene/CC_buttonShop". */
export interface Spot {
  name: string;
  x: number;
  y: number;
  /**
   * Set for targets of the 2D stage; 3D things and the finger's spots come without it.
   */
  node?: Node2D;
}

export interface Screen {
  scene: string | null;
  dialogs: string[];
  /** The step of the tutorial. */
  step: number | null;
  /** What its finger shows: one spot to tap, or two to drag between. */
  finger: Spot[];
  /** All that takes a touch. */
  targets: Spot[];
  /**
   * Class names of the views met on the walk, besides "stage" for what lies outside them.
   */
  views: Set<string>;
  flaws: [kind: Finding['kind'], text: string][];
}

/**
 * Traces of a failed value or an unfilled placeholder, as in "Level undefined" or "%d left". It
 * also matches inside longer words.
 */
const BAD_WORDS = /NaN|undefined|null|Infinity|\[object|%[sd]/;

/**
 * The left and top edges belong to the stage, the right and bottom ones do not: with a width of
 * 640, x = 640 is outside.
 */
const isOnStage = ({ x, y }: { x: number; y: number }) =>
  x >= 0 && y >= 0 && x < stage.width && y < stage.height;
/**
 * The same share goes for both sides: 0.2 of a node of 100 by 40 is its point (20, 8).
 */
export const pointOf = (node: Node2D, share = 0.5) =>
  node.localToStage({ x: node.width * share, y: node.height * share });

/** A point at which a finger reaches the node; none when it is covered or beside the screen. */
const reach = (node: Node2D) =>
  [0.5, 0.2, 0.8]
    .map((share) => pointOf(node, share))
    .find((point) => isOnStage(point) && hitTest(stage.root, point.x, point.y) === node);

function visit(node: Node2D, above: string, screen: Screen): void {
  // A hidden node hides its children too, so the whole branch is left out.
  if (!node.visible) return;
  const view = node instanceof ViewBase ? node.constructor.name : above;
  screen.views.add(view);
  const name = () => `${view}/${node.name || node.parent?.name || ''}`;
  if (node instanceof Label && node.alpha > 0 && BAD_WORDS.test(node.text))
    screen.flaws.push(['bad label', `${name()} shows "${node.text}"`]);
  // False if the node takes no touch, undefined if no point of it can be reached; neither makes a
  // target.
  const point = node.listensToPointer && reach(node);
  if (point) screen.targets.push({ name: name(), x: point.x, y: point.y, node });
  for (const child of node.children) if (child instanceof Node2D) visit(child, view, screen);
}

function things3D(): Spot[] {
  const scene = mgrDirector.get2DSceneLayer().children[0];
  if (!(scene instanceof ViewBase) || !scene.scene3DBack) return [];
  // An inactive node takes all below it out of the list.
  const within = (node: Node3D): Node3D[] => (node.active ? [node, ...node.children.flatMap(within)] : []);
  return within(scene.scene3DBack.root)
    .filter((node) => node.getComponent(BoxCollider))
    .map((node) => {
      // Cloned, because applyMatrix4 changes the vector it is called on, and that would shift the
      // collider itself.
      const middle = node.getComponent(BoxCollider)!.center.clone().applyMatrix4(node.transform.worldMatrix);
      const { x, y } = ConvertToScreenPos(scene.cameraBack, middle);
      return { name: `3D/${node.name}`, x, y };
    })
    .filter(isOnStage);
}

/**
 * A target may be missing or already destroyed, so the answer has none, one or two spots, with the
 * start of a drag first.
 */
function finger(): Spot[] {
  const mask = mgrGuide.guideMaskDialog;
  if (!mask?.visible || mask.alpha === 0) return [];
  return [mask.context.target, mask.context.dragTarget]
    .filter((node): node is Node2D => node !== null && !node.destroyed)
    .map((node) => ({ ...pointOf(node), name: 'the finger' }));
}

function inspectSave(value: unknown, path: string, screen: Screen): void {
  // A bad key comes from a bad index, such as record.player.items.undefined, and is reported even
  // if its value is fine.
  if (/\.(NaN|undefined|null)$/.test(path)) screen.flaws.push(['bad save', `there is a key ${path}`]);
  if (value instanceof Object) {
    for (const [key, member] of Object.entries(value)) inspectSave(member, `${path}.${key}`, screen);
    return;
  }
  // Long texts are photos.
  const isBadText = typeof value === 'string' && value.length < 200 && BAD_WORDS.test(value);
  // NaN and Infinity must be caught in the living record, since JSON would write them as null.
  if (isBadText || (typeof value === 'number' && !Number.isFinite(value)))
    screen.flaws.push(['bad save', `${path} is ${value}`]);
}

export function look(): Screen {
  // Labels take their size when they are drawn.
  frame.run('draw');
  const screen: Screen = {
    scene: pageHandle.scene(),
    dialogs: pageHandle.dialogs(),
    step: mgrGuide.curExecutingGuideId,
    finger: finger(),
    targets: [],
    views: new Set(),
    flaws: [],
  };
  visit(stage.root, 'stage', screen);
  // With a dialog open, things in the 3D scene are not offered as targets.
  if (screen.dialogs.length === 0) screen.targets.push(...things3D());
  // Zero is a good amount; -1, 2.5 and anything beyond the safe integers are not.
  for (const [id, amount] of Object.entries(mgrPlayer.items))
    if (!Number.isSafeInteger(amount) || amount < 0)
      screen.flaws.push(['bad amount', `item ${id} is ${amount}`]);
  inspectSave(mgrRecord.record, 'record', screen);
  return screen;
}

/**
 * Gives, for example, "vHubScene > vSignDialog (step 3)"; a step of null or 0 is left out.
 */
export const describe = ({ scene, dialogs, step }: Screen): string =>
  [scene ?? 'a change of scenes', ...dialogs].join(' > ') + (step ? ` (step ${step})` : '');
