import { attachScript, destroyScripts, findScript, type SceneNode, Script } from '../core';
import type { Component, NodeMap } from './component';
import { Transform } from './transform';

type AnyClass<T> = new () => T;

/** A node of a 3D scene. Bones, models, cameras and lights are all nodes. */
export class Node3D implements SceneNode {
  readonly isSceneNode = true as const;
  name = '';
  parent: Node3D | null = null;
  readonly children: Node3D[] = [];
  /** False hides the node and all below it and stops their scripts. Bones pose their mesh all the same. */
  active = true;
  /** 0 to 31; cameras choose by `cullingMask`. */
  layer = 0;
  isStatic = false;
  destroyed = false;
  /** The 2D node that shows this tree; only the root of a scene has one. */
  host: SceneNode | null = null;
  readonly transform: Transform = new Transform(this);
  readonly components: Component[] = [];
  readonly scripts: Script[] = [];
  /** What the model file says about the node beside its shape; its reader knows the form. */
  // biome-ignore lint/suspicious/noExplicitAny: it comes from a file
  extras: Record<string, any> = {};
  /** Id of the model that this is a copy of; kept by the model pool. */
  __modelId?: string;

  get numChildren(): number {
    return this.children.length;
  }

  /** Adds a node as the last child; it keeps its place relative to its parent. */
  addChild<T extends Node3D>(child: T): T {
    for (let node: Node3D | null = this; node; node = node.parent)
      if (node === child) throw new Error(`"${child.name}" can't hang below itself`);
    child.removeSelf();
    this.children.push(child);
    child.parent = this;
    child.transform.markStale();
    return child;
  }

  removeSelf(): this {
    const siblings = this.parent?.children;
    if (siblings) {
      siblings.splice(siblings.indexOf(this), 1);
      this.parent = null;
      this.transform.markStale();
    }
    return this;
  }

  removeChild(child: Node3D): void {
    if (child.parent === this) child.removeSelf();
  }

  getChildAt(index: number): Node3D | null {
    return this.children[index] ?? null;
  }

  getChildByName(name: string): Node3D | null {
    return this.children.find((child) => child.name === name) ?? null;
  }

  /** The first node of that name in this tree, parents before their children. */
  findNode(name: string): Node3D | null {
    if (this.name === name) return this;
    for (const child of this.children) {
      const found = child.findNode(name);
      if (found) return found;
    }
    return null;
  }

  /** Calls back for this node and every one below it, parents first. */
  forEachNode(visit: (node: Node3D) => void): void {
    visit(this);
    for (const child of this.children) child.forEachNode(visit);
  }

  addScript<T extends Script>(scriptClass: AnyClass<T>): T {
    return attachScript(this, scriptClass);
  }

  getScript<T extends Script>(scriptClass: abstract new (...args: never[]) => T): T | null {
    return findScript(this, scriptClass);
  }

  /** Adds an engine component or a script. */
  addComponent<T extends Component | Script>(type: AnyClass<T>): T {
    if (type.prototype instanceof Script) return this.addScript(type as AnyClass<T & Script>);
    const component = new type() as Component;
    component.owner = this;
    this.components.push(component);
    component.onAttached();
    return component as T;
  }

  /** The node's component or script of a class, or of one derived from it. */
  getComponent<T extends Component | Script>(type: abstract new (...args: never[]) => T): T | null {
    const found: unknown = this.components.find((component) => component instanceof type);
    return (found as T | undefined) ?? findScript(this, type);
  }

  /** A copy of the whole tree. Materials and shapes are shared; scripts start anew. */
  clone(): Node3D {
    const copies = new Map<Node3D, Node3D>();
    const root = this.cloneNodes(copies);
    const find: NodeMap = (original) => copies.get(original) ?? original;
    // Children first: an animator gathers the shapes below it when it comes.
    for (const [original, copy] of [...copies].reverse()) {
      for (const component of original.components)
        copy.addComponent(component.constructor as AnyClass<Component>).copyFrom(component, find);
    }
    for (const [original, copy] of copies)
      for (const script of original.scripts) copy.addScript(script.constructor as AnyClass<Script>);
    return root;
  }

  private cloneNodes(copies: Map<Node3D, Node3D>): Node3D {
    const copy = new (this.constructor as AnyClass<Node3D>)();
    copies.set(this, copy);
    copy.copyFrom(this);
    for (const child of this.children) copy.addChild(child.cloneNodes(copies));
    return copy;
  }

  /** Takes over this node's own values, without children and components. */
  protected copyFrom(original: Node3D): void {
    this.name = original.name;
    this.active = original.active;
    this.layer = original.layer;
    this.isStatic = original.isStatic;
    this.extras = original.extras;
    this.transform.copyLocal(original.transform);
  }

  /** Ends the node. Its children end with it, unless they are to be left without a parent. */
  destroy(destroyChildren = true): void {
    if (this.destroyed) return;
    for (const child of [...this.children]) {
      if (destroyChildren) child.destroy();
      else child.removeSelf();
    }
    this.destroyed = true;
    destroyScripts(this);
    for (const component of [...this.components]) component.destroy();
    this.removeSelf();
  }
}
