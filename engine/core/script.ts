import type { Listener } from './events';
import { Dispatcher } from './events';
import { frame } from './frame';
import { isShown, type SceneNode } from './sceneNode';

/** Events of the whole stage, sent by the 2D layer: `press` and `click` with {stageX, stageY}. */
export const stageEvents = new Dispatcher();

interface Point {
  stageX: number;
  stageY: number;
}

/**
 * A behaviour attached to a node. Its hooks run while the node is shown: all starts of a step before the
 * first update of that step, in the order in which the scripts woke.
 */
export class Script<Owner extends SceneNode = SceneNode> {
  owner!: Owner;
  destroyed = false;
  /** Set by the engine once `onStart` has run. */
  started = false;
  private switchedOn = true;

  get enabled(): boolean {
    return this.switchedOn;
  }
  set enabled(on: boolean) {
    if (on === this.switchedOn) return;
    this.switchedOn = on;
    if (on) this.onEnable();
    else this.onDisable();
  }

  onAwake(): void {}
  onEnable(): void {}
  onStart(): void {}
  onUpdate(): void {}
  onLateUpdate(): void {}
  onDisable(): void {}
  onDestroy(): void {}

  /** Pointer hooks of the owner (2D nodes), heard only where a script overrides them. */
  onPress(_point: Point): void {}
  onRelease(_point: Point): void {}
  onOut(_point: Point): void {}
  onClick(_point: Point): void {}
  /** Any press or click on the stage, also one that a node takes. */
  onStagePress(_x: number, _y: number): void {}
  onStageClick(_x: number, _y: number): void {}

  /** Takes the script off its node. */
  destroy(): void {
    if (this.destroyed) return;
    this.destroyed = true;
    const scripts = (this.owner as unknown as ScriptHolder).scripts;
    const index = scripts.indexOf(this);
    if (index >= 0) scripts.splice(index, 1);
    removePointerHooks(this);
    if (this.switchedOn) this.onDisable();
    this.onDestroy();
    active.delete(this);
  }
}

export type ScriptClass<T extends Script = Script> = new () => T;

/** What a node offers so that scripts can live on it. */
export interface ScriptHolder extends SceneNode {
  readonly scripts: Script[];
  on?(name: string, owner: unknown, listener: Listener): void;
  off?(name: string, owner: unknown, listener: Listener): void;
}

const active = new Set<Script>();

type PointerHook = 'onPress' | 'onRelease' | 'onOut' | 'onClick' | 'onStagePress' | 'onStageClick';

/** Runs a hook with a script as `this`, unless the script is switched off. */
const hears = (hook: PointerHook) =>
  function (this: Script, point: Point): void {
    if (!this.enabled) return;
    if (hook === 'onStagePress' || hook === 'onStageClick') {
      if (isShown(this.owner)) this[hook](point.stageX, point.stageY);
    } else this[hook](point);
  };

const OWNER_HOOKS: [event: string, PointerHook, (this: Script, point: Point) => void][] = [
  ['press', 'onPress', hears('onPress')],
  ['release', 'onRelease', hears('onRelease')],
  ['out', 'onOut', hears('onOut')],
  ['click', 'onClick', hears('onClick')],
];
const STAGE_HOOKS: typeof OWNER_HOOKS = [
  ['press', 'onStagePress', hears('onStagePress')],
  ['click', 'onStageClick', hears('onStageClick')],
];

/** Nodes take touches only while somebody listens, so only hooks that a script overrides are attached. */
function addPointerHooks(script: Script): void {
  const owner = script.owner as ScriptHolder;
  for (const [event, hook, listener] of OWNER_HOOKS) {
    if (script[hook] !== Script.prototype[hook]) owner.on?.(event, script, listener);
  }
  for (const [event, hook, listener] of STAGE_HOOKS) {
    if (script[hook] !== Script.prototype[hook]) stageEvents.on(event, script, listener);
  }
}

function removePointerHooks(script: Script): void {
  const owner = script.owner as ScriptHolder;
  for (const [event, , listener] of OWNER_HOOKS) owner.off?.(event, script, listener);
  for (const [event, , listener] of STAGE_HOOKS) stageEvents.off(event, script, listener);
}

/** Puts a new script on a node and wakes it. `fields` are set before it wakes. */
export function attachScript<T extends Script>(
  node: ScriptHolder,
  scriptClass: ScriptClass<T>,
  fields?: Partial<T>,
): T {
  const script = new scriptClass();
  script.owner = node;
  if (fields) Object.assign(script, fields);
  node.scripts.push(script);
  addPointerHooks(script);
  script.onAwake();
  // Scripts that it attached while waking have woken before it and start before it.
  if (!script.destroyed) active.add(script);
  if (script.enabled) script.onEnable();
  return script;
}

/** The first script of a class, or of one derived from it. */
export function findScript<T>(
  node: ScriptHolder,
  scriptClass: abstract new (...args: never[]) => T,
): T | null {
  return (node.scripts.find((script) => script instanceof scriptClass) as T | undefined) ?? null;
}

/** Called by a node that is destroyed. */
export function destroyScripts(node: ScriptHolder): void {
  for (const script of [...node.scripts]) script.destroy();
}

const classes = new Map<string, ScriptClass>();

/** Gives a script class the name by which scene files ask for it. */
export function registerClass(name: string, scriptClass: ScriptClass): void {
  classes.set(name, scriptClass);
}

export function classByName(name: string): ScriptClass | null {
  return classes.get(name) ?? null;
}

let running: Script[] = [];

function runHook(hook: 'onStart' | 'onUpdate' | 'onLateUpdate'): void {
  for (const script of running) {
    if (script.destroyed || !script.enabled) continue;
    if (hook === 'onStart') {
      if (script.started) continue;
      script.started = true;
    }
    try {
      script[hook]();
    } catch (error) {
      console.error(`${script.constructor.name}.${hook} failed on "${script.owner.name}"`, error);
    }
  }
}

frame.on('update', () => {
  running = [];
  for (const script of active) if (isShown(script.owner)) running.push(script);
  runHook('onStart');
  runHook('onUpdate');
});
frame.on('lateUpdate', () => runHook('onLateUpdate'));
