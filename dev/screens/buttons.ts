import { type Node2D, stage } from '../../engine/2d';
import { hitTest } from '../../engine/2d/hitTest';
import { QZCheckBox, ScaleButton } from '../../script/qzframework';
import { chainOf } from '../../script/qzframework/tools/touch';
import { DialogBase, mgrDirector, ReuseListItem } from '../../script/qzframework/view';
import { descendants, wait } from './steps';

/** Where a finger comes down on a button, in shares of its size. */
const AIMS = [
  [0.5, 0.5],
  [0.25, 0.3],
  [0.75, 0.3],
  [0.25, 0.7],
  [0.75, 0.7],
];
/** Page points that a child's finger needs. */
const SMALLEST = 40;
const ADVERT_SLOT = 'CC_spriteNativeEmbed';

const nameOf = (node: Node2D) =>
  chainOf(node)
    .map((each) => each.name)
    .filter((name) => /^(CC_|v[A-Z])/.test(name))
    .slice(0, 2)
    .reverse()
    .join('/');

const isTarget = (node: Node2D) =>
  node.getScript(ScaleButton)?.enabled || node.getScript(QZCheckBox)?.enabled || node.name === ADVERT_SLOT;

/**
 * The buttons that she sees and may press: those of the topmost dialog and of what lies over it, or all where no
 * dialog covers the scene.
 */
function liveButtons(): Node2D[] {
  const all = descendants(mgrDirector.get2DLayer());
  const covers = (node: Node2D) =>
    node instanceof DialogBase && (node.__dialogMask?.visible || node.name === 'vGuideMaskDialog');
  const top = all.findLastIndex(covers);
  const isLive = (node: Node2D) =>
    isTarget(node) && chainOf(node).every((each) => each.touchEnabled && each.scaleX !== 0);
  return all.slice(Math.max(top, 0)).filter(isLive);
}

/** A row of a list, or a card, may carry a smaller button: both can be pressed. */
function carries(button: Node2D, other: Node2D): boolean {
  const cellOf = (node: Node2D) => chainOf(node).find((each) => each instanceof ReuseListItem);
  const cell = cellOf(button)!;
  const area = (node: Node2D) => node.width * node.height;
  const isWholeCell = area(button) > area(cell) * 0.75;
  return cell === cellOf(other) && isWholeCell && Boolean(isTarget(other)) && area(other) < area(button) / 3;
}

/** Whether a point of the stage shows a node: it is on the stage, and no list has scrolled it away. */
function shows(node: Node2D, point: { x: number; y: number }): boolean {
  const windows = [stage.root, ...chainOf(node).filter((each) => each.cutsContent)];
  return windows.every((window) => {
    const { x, y } = window.stageToLocal({ ...point });
    return x >= 0 && x < window.width && y >= 0 && y < window.height;
  });
}

/** Buttons that another node keeps from being pressed, a line each. */
export function coveredButtons(): string[] {
  return liveButtons().flatMap((button) => {
    const points = AIMS.map(([x, y]) => button.localToStage({ x: x * button.width, y: y * button.height }));
    const hits = points.filter((point) => shows(button, point)).map(({ x, y }) => hitTest(stage.root, x, y));
    const other = hits.find((hit) => hit && !chainOf(hit).includes(button) && !carries(button, hit));
    return other ? [`${nameOf(button)} lies under ${nameOf(other)}`] : [];
  });
}

/** Buttons too small for a finger, with their sizes. */
function smallNow(): Map<string, number> {
  const sizes = liveButtons().flatMap((button) => {
    const middle = button.localToStage({ x: button.width / 2, y: button.height / 2 });
    const areas = button.hitArea?.hits ?? [button];
    const across = (x: number, y: number) => {
      const [from, to] = [button.localToStage({ x: 0, y: 0 }), button.localToStage({ x, y })];
      return Math.round(Math.hypot(to.x - from.x, to.y - from.y) * stage.clientScaleX);
    };
    const size = Math.max(...areas.map(({ width, height }) => Math.min(across(width, 0), across(0, height))));
    return shows(button, middle) && size < SMALLEST ? [[nameOf(button), size] as const] : [];
  });
  return new Map(sizes);
}

/** Buttons that stay too small for a finger, a line each. One that pops up or leaves is small for half a second only. */
export async function smallButtons(): Promise<string[]> {
  const before = smallNow();
  if (before.size > 0) await wait(0.6)();
  return [...smallNow()].flatMap(([name, size]) => (before.has(name) ? `${name} has ${size} points` : []));
}
