import { views as gameViews } from '../../game/views';
import { DialogBase } from '../../script/qzframework/view/dialogBase';
import { frameworkViews } from '../../script/qzframework/view/frameworkViews';
import { SceneBase, type ViewBase } from '../../script/qzframework/view/viewBase';
import { vLoadingScene } from '../../script/start/vLoadingScene';
import { views as toolViews } from '../../tools/views';
import type { Source } from './code';
import { type Finding, missing } from './finding';
import { readText } from './resources';
import type { SceneContent } from './scenes';

type Views = Record<string, new (context: object) => object>;

/** What the game opens by name. */
export const registeredViews = { ...frameworkViews, ...gameViews, ...toolViews } as Views;
export const allViews: Views = { ...registeredViews, vLoadingScene };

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
      if (count > 1) found.push(`${name}: res/${sourceName}.json has ${count} nodes "${node}"`);
    }
  }
  return found;
}

/** The types of members that are bound to nodes. */
const NODE = /^(Node2D|Image|Label|Input|ScaleButton|QZProgressBar|QZCheckBox)$/;

/** A node that a view declares as a member and forgets to bind would be missing only when the view opens. */
export function checkMembers(code: Source[], views: Views): Finding[] {
  return Object.entries(views).flatMap(([name, View]) => {
    const start = new RegExp(`^export class ${name}\\b`, 'm');
    const source = code.find(({ text }) => start.test(text));
    if (!source) return [];
    const [body] = source.text.slice(source.text.search(start)).split('\n}\n', 1);
    const bound = new Set((new View({}) as Partial<ViewBase>).exportNodeNames);
    return [...body.matchAll(/^ {2}(\w+)!: (\w+);/gm)]
      .filter(([, member, type]) => NODE.test(type) && !bound.has(`CC_${member}`))
      .map(([, member]) => `${source.path}: ${member} is declared, but exportNodeNames lacks CC_${member}`);
  });
}

const SCREENS = 'dev/screens/list.ts';

/** Pictures and browser tests reach a scene or dialog by the way that the list of screens knows. */
export function checkScreens(views: Views): Finding[] {
  const list = readText(SCREENS);
  return Object.entries(views).flatMap(([name, { prototype }]) => {
    const isScreen = prototype instanceof SceneBase || prototype instanceof DialogBase;
    // A cell of a list can be a dialog by its class.
    if (name.endsWith('Item')) return [];
    return isScreen && !new RegExp(`\\b${name}\\b`).test(list) ? `${name}: ${SCREENS} has no way to it` : [];
  });
}
