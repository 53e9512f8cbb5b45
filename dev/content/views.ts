import { views as gameViews } from '../../game/views';
import { frameworkViews } from '../../script/qzframework/view/frameworkViews';
import type { ViewBase } from '../../script/qzframework/view/viewBase';
import { vLoadingScene } from '../../script/start/vLoadingScene';
import { views as toolViews } from '../../tools/views';
import { type Finding, fault, missing } from './finding';
import type { SceneContent } from './scenes';

type Views = Record<string, new (context: object) => object>;

export const allViews = { ...frameworkViews, vLoadingScene, ...gameViews, ...toolViews } as Views;

/** Every node that a view binds by name must stand in its scene file, once. */
export function checkViews(scenes: Map<string, SceneContent>, views: Views): Finding[] {
  const found: Finding[] = [];
  for (const [name, View] of Object.entries(views)) {
    // Nothing loads yet: no frame passes here.
    const { sourceName, exportNodeNames } = new View({}) as Partial<ViewBase>;
    if (!sourceName) continue;
    const scene = scenes.get(`res/${sourceName}.json`);
    if (!scene) {
      found.push(missing(`res/${sourceName}.json`, name));
      continue;
    }
    for (const node of exportNodeNames ?? []) {
      const count = scene.names.filter((other) => other === node).length;
      if (count === 0) found.push(missing(`${sourceName} ${node}`, name));
      if (count > 1) found.push(fault(`${name}: res/${sourceName}.json has ${count} nodes "${node}"`));
    }
  }
  return found;
}
