import type { Node2D } from '../../../engine/2d';

/** Nearly all are a ViewBase; what is drawn by code alone need not be. */
type ViewClass = abstract new (context?: any) => Node2D;

const views = new Map<string, ViewClass>();

/** All views by name, so that whoever opens one need not know its class. A view's name is its class's name. */
export class require {
  static requireModule(moduleName: string): any {
    return views.get(moduleName);
  }
}

export function registerViews(classes: Record<string, ViewClass>): void {
  for (const [name, view] of Object.entries(classes)) views.set(name, view);
}
