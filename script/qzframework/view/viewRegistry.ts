import type { ViewBase } from './viewBase';

type ViewClass = abstract new (context?: any) => ViewBase;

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
