import type { SceneNode } from '../core/sceneNode';
import { attachScript, destroyScripts, findScript, type Script, type ScriptClass } from '../core/script';
import { type Edges, placeOnEdges } from './edges';
import { Graphics2D } from './graphics';
import { Listened } from './listened';
import { Container } from './pixi';
import { nodeToParent, type Point, parentToNode } from './transform';

export interface Rect {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** Where a node takes touches: in one of `hits`, unless in one of `unhits`, which let them through to what lies beneath. */
export interface HitArea {
  hits: Rect[];
  unhits: Rect[];
}

/**
 * A node of the 2D tree. Its position is that of its pivot; width and height are unscaled.
 * Children keep the order in which they were added; they are drawn by z-order, equals in that order.
 */
export class Node2D extends Listened implements SceneNode {
  readonly isSceneNode = true;
  readonly isStageRoot: boolean = false;
  name = '';
  parent: Node2D | null = null;
  destroyed = false;
  readonly children: Node2D[] = [];
  readonly scripts: Script[] = [];
  /** False: neither the node nor what hangs on it takes touches. */
  touchEnabled = true;
  hitArea: HitArea | null = null;
  /** True for nodes that cut what hangs on them to their own box. */
  readonly cutsContent: boolean = false;
  /** True while the node hangs on the stage (hidden or not). */
  displayed = false;
  /** What PixiJS draws for this node. Only for the engine. */
  readonly pixi = new Container();

  /** Drawn things of the node itself; they lie below its children. */
  private ownDrawn = 0;
  private givenWidth = Number.NaN;
  private givenHeight = Number.NaN;
  private anchorAtX = Number.NaN;
  private anchorAtY = Number.NaN;
  private order = 0;
  private edgeDistances: Edges | null = null;
  private drawing: Graphics2D | null = null;
  private maskNode: Node2D | null = null;
  /** Set while edges place the node, so that its new size doesn't place it again. */
  private placing = false;

  // ---- place and look

  get x(): number {
    return this.pixi.position.x;
  }
  set x(x: number) {
    this.pixi.position.x = x;
  }
  get y(): number {
    return this.pixi.position.y;
  }
  set y(y: number) {
    this.pixi.position.y = y;
  }
  /** Sets the position and returns the node, for chains. */
  pos(x: number, y: number): this {
    this.pixi.position.set(x, y);
    return this;
  }
  get scaleX(): number {
    return this.pixi.scale.x;
  }
  set scaleX(scale: number) {
    this.pixi.scale.x = scale;
  }
  get scaleY(): number {
    return this.pixi.scale.y;
  }
  set scaleY(scale: number) {
    this.pixi.scale.y = scale;
  }
  /** Sets both scales and returns the node, for chains. */
  scale(x: number, y = x): this {
    this.pixi.scale.set(x, y);
    return this;
  }
  /** Degrees, clockwise. */
  get rotation(): number {
    return this.pixi.angle;
  }
  set rotation(degrees: number) {
    this.pixi.angle = degrees;
  }
  get alpha(): number {
    return this.pixi.alpha;
  }
  set alpha(alpha: number) {
    this.pixi.alpha = alpha;
  }
  get visible(): boolean {
    return this.pixi.visible;
  }
  set visible(visible: boolean) {
    this.pixi.visible = visible;
  }

  /** Unscaled size; until one is set, that of the node's own content. */
  get width(): number {
    return Number.isNaN(this.givenWidth) ? this.contentWidth() : this.givenWidth;
  }
  set width(width: number) {
    if (width === this.givenWidth) return;
    this.givenWidth = width;
    this.sizeChanged();
  }
  get height(): number {
    return Number.isNaN(this.givenHeight) ? this.contentHeight() : this.givenHeight;
  }
  set height(height: number) {
    if (height === this.givenHeight) return;
    this.givenHeight = height;
    this.sizeChanged();
  }
  size(width: number, height: number): this {
    if (width === this.givenWidth && height === this.givenHeight) return this;
    this.givenWidth = width;
    this.givenHeight = height;
    this.sizeChanged();
    return this;
  }
  /** Whether a size was set, so that the content's own doesn't count. */
  get hasOwnWidth(): boolean {
    return !Number.isNaN(this.givenWidth);
  }
  get hasOwnHeight(): boolean {
    return !Number.isNaN(this.givenHeight);
  }

  get pivotX(): number {
    return this.pixi.pivot.x;
  }
  /** Takes the place of an anchor that points elsewhere. */
  set pivotX(x: number) {
    this.pixi.pivot.x = x;
    if (Math.abs(this.anchorAtX * this.width - x) > 0.01) this.anchorAtX = Number.NaN;
  }
  get pivotY(): number {
    return this.pixi.pivot.y;
  }
  set pivotY(y: number) {
    this.pixi.pivot.y = y;
    if (Math.abs(this.anchorAtY * this.height - y) > 0.01) this.anchorAtY = Number.NaN;
  }
  /** The pivot as a share of the size, kept when the size changes; NaN while unset. */
  get anchorX(): number {
    return this.anchorAtX;
  }
  set anchorX(share: number) {
    this.anchorAtX = share;
    if (!Number.isNaN(share)) this.pixi.pivot.x = share * this.width;
  }
  get anchorY(): number {
    return this.anchorAtY;
  }
  set anchorY(share: number) {
    this.anchorAtY = share;
    if (!Number.isNaN(share)) this.pixi.pivot.y = share * this.height;
  }

  /** Distances to the parent's edges; null lets go of them. */
  get edges(): Edges | null {
    return this.edgeDistances;
  }
  set edges(edges: Edges | null) {
    this.edgeDistances = edges;
    this.place();
  }

  /** Size of the node's own content; subclasses with content know it. */
  protected contentWidth(): number {
    return 0;
  }
  protected contentHeight(): number {
    return 0;
  }

  /** To be called when the node's size has changed, by setting or by its content. */
  protected sizeChanged(): void {
    if (!Number.isNaN(this.anchorAtX)) this.pixi.pivot.x = this.anchorAtX * this.width;
    if (!Number.isNaN(this.anchorAtY)) this.pixi.pivot.y = this.anchorAtY * this.height;
    this.place();
    for (const child of this.children) child.place();
    if (this.events.hasListener('resize')) this.events.event('resize');
  }

  private place(): void {
    if (!this.edgeDistances || this.placing) return;
    this.placing = true;
    placeOnEdges(this, this.edgeDistances);
    this.placing = false;
  }

  // ---- tree

  get numChildren(): number {
    return this.children.length;
  }

  addChild<T extends Node2D>(child: T): T {
    return this.addChildAt(child, this.children.length);
  }

  addChildAt<T extends Node2D>(child: T, index: number): T {
    if (this.destroyed || child.destroyed) return child;
    if (child.parent === this) {
      this.setChildIndex(child, Math.min(index, this.children.length - 1));
      return child;
    }
    child.removeSelf();
    child.parent = this;
    this.children.splice(index, 0, child);
    this.pixi.addChild(child.pixi);
    this.sortDrawn();
    child.place();
    if (this.displayed) child.setDisplayed(true);
    return child;
  }

  getChildAt(index: number): Node2D | null {
    return this.children[index] ?? null;
  }

  getChildByName(name: string): Node2D | null {
    return this.children.find((child) => child.name === name) ?? null;
  }

  setChildIndex(child: Node2D, index: number): void {
    const from = this.children.indexOf(child);
    if (from < 0 || from === index) return;
    this.children.splice(from, 1);
    this.children.splice(index, 0, child);
    this.sortDrawn();
  }

  removeSelf(): this {
    this.parent?.removeChild(this);
    return this;
  }

  removeChild(child: Node2D): void {
    const index = this.children.indexOf(child);
    if (index < 0) return;
    this.children.splice(index, 1);
    child.parent = null;
    this.pixi.removeChild(child.pixi);
    if (child.displayed) child.setDisplayed(false);
  }

  removeChildren(): void {
    for (const child of [...this.children]) this.removeChild(child);
  }

  /** Lower ones are drawn first; 0 at first. */
  get zOrder(): number {
    return this.order;
  }
  set zOrder(order: number) {
    if (order === this.order) return;
    this.order = order;
    this.parent?.sortDrawn();
  }

  /** The children from the lowest to the topmost. */
  childrenAsDrawn(): readonly Node2D[] {
    const { children } = this;
    for (let i = 1; i < children.length; i++) {
      if (children[i].order < children[i - 1].order) return [...children].sort((a, b) => a.order - b.order);
    }
    return children;
  }

  private sortDrawn(): void {
    const drawn = this.childrenAsDrawn();
    for (let i = 0; i < drawn.length; i++) {
      const index = i + this.ownDrawn;
      if (this.pixi.children[index] !== drawn[i].pixi) this.pixi.setChildIndex(drawn[i].pixi, index);
    }
  }

  /** Adds something drawn to the node itself, above what it has and below its children. */
  protected addDrawn(drawn: Container, index = this.ownDrawn): void {
    this.pixi.addChildAt(drawn, index);
    this.ownDrawn++;
  }

  protected removeDrawn(drawn: Container): void {
    this.pixi.removeChild(drawn);
    this.ownDrawn--;
  }

  private setDisplayed(displayed: boolean): void {
    if (this.displayed === displayed) return;
    this.displayed = displayed;
    this.displayChanged();
    for (const child of [...this.children]) if (child.parent === this) child.setDisplayed(displayed);
    this.events.event(displayed ? 'display' : 'undisplay');
  }

  /** For subclasses that work only while they hang on the stage. */
  protected displayChanged(): void {}

  /**
   * Ends the node: each descendant's `destroy` runs, then the scripts' hooks. With `destroyChildren` false the
   * children are only let go. A destroyed node may still be read and written; nothing comes of it.
   */
  destroy(destroyChildren = true): void {
    if (this.destroyed) return;
    this.destroyed = true;
    for (const child of [...this.children]) {
      if (destroyChildren) child.destroy(true);
      else this.removeChild(child);
    }
    destroyScripts(this);
    this.removeSelf();
    this.events.offAll();
    this.mask = null;
    this.drawing?.destroy();
    this.drawing = null;
    this.releaseContent();
  }

  /** Frees what the node itself draws. Called once, at the end of `destroy`. */
  protected releaseContent(): void {}

  // ---- drawing

  /** Vector and picture drawing on this node, above its own picture and below its children. */
  get graphics(): Graphics2D {
    if (!this.drawing) {
      this.drawing = new Graphics2D();
      if (!this.destroyed) this.addDrawn(this.drawing.pixi);
    }
    return this.drawing;
  }

  /** The drawing, if there is one: asking doesn't make it. */
  get drawnGraphics(): Graphics2D | null {
    return this.drawing;
  }

  /**
   * The node shows only where the mask's drawing covers it. A mask that has no parent lies in this node's own
   * space; one from the tree keeps its place there and is no longer seen itself.
   */
  get mask(): Node2D | null {
    return this.maskNode;
  }
  set mask(mask: Node2D | null) {
    if (mask === this.maskNode) return;
    const old = this.maskNode;
    this.pixi.mask = null;
    if (old && old.pixi.parent === this.pixi && old.parent !== this) this.removeDrawn(old.pixi);
    this.maskNode = mask;
    if (!mask || this.destroyed) return;
    if (!mask.parent) this.addDrawn(mask.pixi, 0);
    this.pixi.mask = mask.pixi;
  }

  // ---- coordinates

  /** Turns a point of this node into one of the stage, in place. */
  localToStage(point: Point): Point {
    for (let node: Node2D | null = this; node && !node.isStageRoot; node = node.parent)
      nodeToParent(node, point);
    return point;
  }

  /** Turns a point of the stage into one of this node, in place. */
  stageToLocal(point: Point): Point {
    if (this.isStageRoot) return point;
    this.parent?.stageToLocal(point);
    return parentToNode(this, point);
  }

  // ---- scripts

  addScript<T extends Script>(scriptClass: ScriptClass<T>, fields?: Partial<T>): T {
    return attachScript(this, scriptClass, fields);
  }
  getScript<T>(scriptClass: abstract new (...args: never[]) => T): T | null {
    return findScript(this, scriptClass);
  }
}
