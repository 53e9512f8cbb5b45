import { stageEvents } from '../core/script';
import { hitTest } from './hitTest';
import type { Node2D } from './node2d';

/** What listeners of pointer events get. */
export interface PointerInfo {
  /** The finger, or the mouse. */
  id: number;
  stageX: number;
  stageY: number;
  /** The topmost node that takes the touch; null beside all. */
  target: Node2D | null;
  /** Keeps the event from the ancestors of the node that hears it now. */
  stop(): void;
}

/** A finger may shake this far (stage units) and still be where it was pressed, also if a button shrinks below it. */
const SHAKE = 12;

class Info implements PointerInfo {
  stopped = false;
  constructor(
    readonly id: number,
    readonly stageX: number,
    readonly stageY: number,
    readonly target: Node2D | null,
  ) {}
  stop(): void {
    this.stopped = true;
  }
}

interface Pointer {
  id: number;
  x: number;
  y: number;
  /** The touched node and its ancestors, innermost first. */
  path: Node2D[];
  /** The same at the press; null while nothing is pressed. */
  pressed: Node2D[] | null;
  pressX: number;
  pressY: number;
  /** Left the place of the press. */
  strayed: boolean;
  /** A node that took the whole touch, to drag. */
  holder: Node2D | null;
  /** Whether lifting the finger still makes a click. */
  mayClick: boolean;
}

function pathOf(node: Node2D | null): Node2D[] {
  const path: Node2D[] = [];
  for (let each = node; each; each = each.parent) path.push(each);
  return path;
}

function send(node: Node2D, name: string, info: Info): void {
  if (node.destroyed) return;
  try {
    node.event(name, info);
  } catch (error) {
    console.error(`a ${name} listener of "${node.name}" failed`, error);
  }
}

function sendToStage(name: string, info: PointerInfo): void {
  try {
    stageEvents.event(name, info);
  } catch (error) {
    console.error(`a ${name} listener of the stage failed`, error);
  }
}

/**
 * Turns touches into events of nodes. Press, move, release and click go to the topmost listening node and on to
 * its ancestors; `out` goes to every node that the pointer has left. Each finger has its own way.
 */
export class Pointers {
  private readonly pointers = new Map<number, Pointer>();

  constructor(private readonly root: Node2D) {}

  press(id: number, x: number, y: number): void {
    if (this.pointers.get(id)?.pressed) this.cancel(id);
    const pointer = this.at(id, x, y);
    sendToStage('touch', new Info(id, x, y, null));
    this.enter(pointer, pathOf(hitTest(this.root, x, y)));
    pointer.pressed = pointer.path;
    pointer.pressX = x;
    pointer.pressY = y;
    pointer.strayed = false;
    pointer.holder = null;
    pointer.mayClick = true;
    this.bubble('press', pointer, pointer.path);
  }

  move(id: number, x: number, y: number): void {
    const pointer = this.at(id, x, y);
    this.follow(pointer);
    this.bubble('move', pointer, pointer.path);
  }

  /** `lifted`: the finger is gone; a mouse stays over the node. */
  release(id: number, x: number, y: number, lifted = true): void {
    const known = this.pointers.get(id);
    if (!known) return;
    const pointer = this.at(id, x, y);
    this.follow(pointer);
    const { pressed, path, holder } = pointer;
    pointer.pressed = null;
    pointer.holder = null;
    if (lifted) this.pointers.delete(id);
    this.bubble('release', pointer, path);
    if (!pressed || holder || !pointer.mayClick) return;
    const clicked = pressed.findIndex((node) => path.includes(node) && node.displayed);
    this.bubble('click', pointer, clicked < 0 ? [] : pressed.slice(clicked));
  }

  /** The touch ended without a release: a call came in, the page was hidden. */
  cancel(id: number): void {
    const pointer = this.pointers.get(id);
    if (!pointer) return;
    this.pointers.delete(id);
    this.enter(pointer, []);
  }

  cancelAll(): void {
    for (const id of [...this.pointers.keys()]) this.cancel(id);
  }

  /** Fingers that are down, but for one, make no click when they are lifted: the screen has changed under them. */
  dropClicks(keptId?: number): void {
    for (const pointer of this.pointers.values())
      if (pointer.pressed && pointer.id !== keptId) pointer.mayClick = false;
  }

  isPressed(id: number): boolean {
    return Boolean(this.pointers.get(id)?.pressed);
  }

  /**
   * Gives a node the rest of a touch: what lies on it hears `out` and no click follows. Lists do so when a
   * finger begins to drag them.
   */
  hold(id: number, holder: Node2D): void {
    const pointer = this.pointers.get(id);
    if (!pointer?.pressed || pointer.holder) return;
    pointer.holder = holder;
    this.enter(pointer, pathOf(holder));
  }

  /** Whether another node than this one drags with the finger. */
  isHeldByOther(id: number, node: Node2D): boolean {
    const holder = this.pointers.get(id)?.holder;
    return Boolean(holder && holder !== node);
  }

  private at(id: number, x: number, y: number): Pointer {
    let pointer = this.pointers.get(id);
    if (!pointer) {
      pointer = {
        id,
        x,
        y,
        path: [],
        pressed: null,
        pressX: x,
        pressY: y,
        strayed: false,
        holder: null,
        mayClick: false,
      };
      this.pointers.set(id, pointer);
    }
    pointer.x = x;
    pointer.y = y;
    return pointer;
  }

  private follow(pointer: Pointer): void {
    const { x, y, pressed, holder } = pointer;
    if (holder?.displayed) return;
    if (pressed && !pointer.strayed) {
      pointer.strayed = Math.hypot(x - pointer.pressX, y - pointer.pressY) > SHAKE;
      if (!pointer.strayed && pressed[0]?.displayed) return;
    }
    this.enter(pointer, pathOf(hitTest(this.root, x, y)));
  }

  private enter(pointer: Pointer, path: Node2D[]): void {
    const left = pointer.path;
    pointer.path = path;
    if (left.length === 0 || left[0] === path[0]) return;
    const info = new Info(pointer.id, pointer.x, pointer.y, path[0] ?? null);
    for (const node of left) if (!path.includes(node)) send(node, 'out', info);
  }

  private bubble(name: string, pointer: Pointer, path: Node2D[]): void {
    const info = new Info(pointer.id, pointer.x, pointer.y, path[0] ?? null);
    for (const node of path) {
      send(node, name, info);
      if (info.stopped) break;
    }
    sendToStage(name, info);
  }
}
