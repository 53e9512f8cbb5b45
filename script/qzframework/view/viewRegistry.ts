import type { Node2D } from '../../../engine/2d';
import type { ViewContext } from './viewBase';

/**
 * Every view's class by its name. Each list of views adds itself (`frameworkViews.ts`, `game/views.ts`,
 * `tools/views.ts`), so that this layer need not know the features.
 */
// biome-ignore lint/suspicious/noEmptyInterface: the lists of views fill it.
export interface Views {}

export type ViewName = keyof Views;
export type DialogName = {
  [Name in ViewName]: Views[Name] extends { curZIndex: number } ? Name : never;
}[ViewName];
/** The dance exam and one editor are built as dialogs and opened as scenes: their names say so. */
export type SceneName = {
  [Name in ViewName]: Views[Name] extends { showingSceneName: unknown }
    ? Name
    : Extract<Name, `${string}${'Scene' | 'Editor'}`>;
}[ViewName];

/** What a view takes: the type that it gives its base, as in `extends DialogBase<{ suitId: number }>`. */
export type ContextOf<Name extends ViewName> = Views[Name] extends { prototype: { context: infer Context } }
  ? Context & ViewContext
  : ViewContext;

/** The context as an argument, which may be left out where none of its fields is needed. */
export type ContextArg<Name extends ViewName> =
  object extends ContextOf<Name> ? [context?: ContextOf<Name>] : [context: ContextOf<Name>];

/** Where the back button of a scene leads; to the hub when nothing is said. */
export interface WayBack {
  backSceneName?: SceneName;
  backSceneContext?: WayBack;
}

/** Nearly all are a ViewBase; what is drawn by code alone need not be. */
export type ViewClass = new (context?: never) => Node2D;

const views = new Map<string, ViewClass>();

/** All views by name, so that whoever opens one need not know its class. A view's name is its class's name. */
export class require {
  static requireModule<Name extends ViewName>(moduleName: Name): Views[Name];
  /** For names that a table or a developer gives. */
  static requireModule(moduleName: string): ViewClass | undefined;
  static requireModule(moduleName: string): ViewClass | undefined {
    return views.get(moduleName);
  }
}

export function registerViews(classes: Record<string, ViewClass>): void {
  for (const [name, view] of Object.entries(classes)) views.set(name, view);
}

/** Makes a view by its name. */
export function newView<Name extends ViewName>(name: Name, ...[context]: ContextArg<Name>) {
  const View = require.requireModule(name) as new (context: unknown) => Node2D;
  return new View(context ?? {}) as Views[Name]['prototype'];
}
