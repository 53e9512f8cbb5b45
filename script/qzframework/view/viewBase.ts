import { buildScene, Image, type Node2D, type SceneFile } from '../../../engine/2d';
import { QZCheckBox } from '../component/QZCheckBox';
import { QZProgressBar } from '../component/QZProgressBar';
import { ScaleButton } from '../component/ScaleButton';
import { mgrLoader } from '../mgrLoader';
import type { ListenerMap, Message } from '../msgHandler';
import { isOwnerAlive, Timer } from '../timer';
import { toolsState } from '../tools/state';
import { GivingWay } from './givingWay';
import { ViewScenes } from './viewScenes';

/** What every view can be handed by its opener, beside the fields that are its own. */
export interface ViewContext {
  /** Keeps the view's interstitial away. */
  bDisableInt?: boolean;
  /** Called once, when the view has opened and can be seen. The director puts its own in. */
  fOnLoadingFinished?: () => void;
  /** Called by a dialog when it has closed. */
  fOnClose?: () => void;
  /** Added by the director before it announces the view. */
  viewName?: string;
  zIndex?: number;
}

/** A view as the director announces it. */
export type OpenedView = ViewContext & { viewName: string; zIndex: number };

/** A long list for `exportNodeNames`, written as one text. */
export const nodeNames = (text: string): string[] => text.trim().split(/\s+/);

/** Seconds until the derived class's constructor has named its file for sure. */
const BEFORE_LOADING = 0.016;
const POLL = 0.001;

/** A fault in one view must not keep the player from all others: it is logged, and the view goes on. */
function guarded(view: ViewBase, hook: string, run: () => void): boolean {
  try {
    run();
    return true;
  } catch (error) {
    console.error(`${view.constructor.name}.${hook} failed`, error);
    return false;
  }
}

/**
 * Base of everything with a scene file: loads the file that the view names, binds its nodes to the view's
 * members, waits for the pictures and what else the view wants beforehand, and opens it.
 *
 * Give a view a parent in the step that makes it: a view without one never opens.
 */
export class ViewBase<Context extends object = object> extends ViewScenes {
  /** The scene file, below res/ and without its ending; null: the view has none. */
  sourceName: string | null = null;
  /** Nodes of the file that become members: "CC_labelName" is bound to `labelName`. */
  exportNodeNames: readonly string[] | null = null;
  readonly context: Context & ViewContext;
  private __bLoaded = false;
  private givingWay: GivingWay | null = null;
  /** The line of the stage below which an advert lies over the view. */
  private floor = Number.POSITIVE_INFINITY;

  constructor(context?: Context & ViewContext) {
    super();
    this.context = context ?? ({} as Context);
    this.anchorX = 0.5;
    this.anchorY = 0.5;
    Timer.callLater(BEFORE_LOADING, () => this.load());
  }

  // ---- hooks

  /** Models to load before the view opens. */
  getPreLoadModelIds(): readonly string[] {
    return [];
  }

  getPreLoadAnimationIds(): readonly string[] {
    return [];
  }

  /** The view has loaded: read the context, set the buttons' `fOnClick`, fill texts, register listeners. */
  onOpened(): void {}

  /** Keeps the view unseen until `endCallback` is called. */
  customWait(endCallback: () => void): void {
    endCallback();
  }

  /** The view is being destroyed. Overrides call this one too. */
  onClosed(): void {
    this.releaseScenes();
    toolsState.timeScale = 1;
  }

  onDestroy(): void {}

  /**
   * Whether she is in the middle of something here that an advert would spoil: a dance, a clock, a drag. Dialogs ask
   * this also while the view is still on its way.
   */
  isBusy(): boolean {
    return false;
  }

  /** Whether that goes on without the network, and beneath whatever covers it. Then the prompt about the network waits. */
  runsOn(): boolean {
    return this.isBusy();
  }

  // ---- messages

  /** The handlers are not bound here: give closures. They hear until the view is destroyed. */
  registerListeners(listeners: ListenerMap): void {
    this.msgHander.registerListeners(listeners);
    this.msgHander.startProcMsg();
  }

  sendMsg(...message: Message): void {
    this.msgHander.sendMsg(...message);
  }

  /** True from just before `onOpened` on. */
  get bResLoaded(): boolean {
    return this.__bLoaded;
  }

  /** Keeps what she reads and presses above an advert at the foot of the screen; `floor` is its upper edge. */
  giveWay(floor: number): void {
    this.floor = Math.min(this.floor, floor);
    this.givingWay?.stayAbove(this.floor);
  }

  override destroy(destroyChild = true): void {
    if (this.destroyed) return;
    this.msgHander.stopProcMsg();
    guarded(this, 'onClosed', () => this.onClosed());
    super.destroy(destroyChild);
  }

  // ---- opening

  private load(): void {
    if (this.destroyed) return;
    if (this.sourceName) {
      const use = (file: SceneFile) => this.build(file);
      mgrLoader.Load2dRes<SceneFile>(this.sourceName, 'prefab', this, use);
      return;
    }
    Timer.callLater(POLL, () => {
      if (this.destroyed) return;
      this.__bLoaded = true;
      guarded(this, 'onOpened', () => this.onOpened());
      this.context.fOnLoadingFinished?.();
    });
  }

  private build(file: SceneFile): void {
    const root = buildScene(file, this.sourceName!);
    const { width, height } = root;
    this.nodeResource = root;
    this.size(width, height);
    root.anchorX = 0.5;
    root.anchorY = 0.5;
    root.alpha = 0;
    // What can't be seen yet can't be pressed either.
    root.touchEnabled = false;
    this.addChild(root).pos(width / 2, height / 2);

    const all = this.getAllChildList(root);
    for (const name of this.exportNodeNames ?? []) {
      if (!this.findNodeInChildren(all, name)) console.warn(`没有找到节点: ${name}`);
    }
    const waitForPictures = (timer: Timer) => {
      if (!this.isAllChildResLoaded(all)) return;
      timer.stop();
      this.isAllExtraResourceLoaded(() => this.open(root));
    };
    Timer.callLoop(POLL, waitForPictures, this);
  }

  /** Every descendant, each before its own children. */
  getAllChildList(root: Node2D): Node2D[] {
    return root.children.flatMap((child) => [child, ...this.getAllChildList(child)]);
  }

  /** Binds the first node of that name; a script where the name tells of a button, a bar or a check box. */
  findNodeInChildren(allChilds: readonly Node2D[], name: string): boolean {
    const node = allChilds.find((child) => child.name === name);
    if (!node) return false;
    let member: unknown = node;
    if (name.includes('_button')) member = node.addScript(ScaleButton);
    else if (/_progressbar/i.test(name)) member = node.addScript(QZProgressBar);
    else if (/_checkbox/i.test(name)) member = node.addScript(QZCheckBox);
    Object.assign(this, { [name.replace('CC_', '')]: member });
    return true;
  }

  /** A bound member whose name is put together, as those of numbered nodes are. */
  member<Member = Node2D>(name: string): Member {
    return Reflect.get(this, name) as Member;
  }

  isAllChildResLoaded(allChilds: readonly Node2D[]): boolean {
    return allChilds.every((node) => !(node instanceof Image) || node.ready);
  }

  isAllExtraResourceLoaded(callback: () => void): void {
    const open = () => {
      if (isOwnerAlive(this)) callback();
    };
    mgrLoader.batchLoadResources(this.getPreLoadModelIds(), this.getPreLoadAnimationIds(), open, this);
  }

  private open(root: Node2D): void {
    this.__bLoaded = true;
    this.givingWay = new GivingWay(root);
    guarded(this, 'onOpened', () => this.onOpened());
    this.givingWay.stayAbove(this.floor);
    let bShown = false;
    const show = () => {
      if (bShown || this.destroyed) return;
      bShown = true;
      root.alpha = 1;
      root.touchEnabled = true;
      this.context.fOnLoadingFinished?.();
    };
    if (!guarded(this, 'customWait', () => this.customWait(show))) show();
  }
}

/** Base of the full screens, of which one shows at a time. */
export class SceneBase<Context extends object = object> extends ViewBase<Context> {
  /** The scene that shows or is being opened. Only the director sets it. */
  static showingSceneName: string | null = null;
}
