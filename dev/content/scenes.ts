/*
 * Reads the scene files below a few folders and gathers their node names and texts, noting
 * pictures, skeletons, styles and masks that lead nowhere. The resulting map is keyed by file
 * path; the check of bubble stages takes it and looks its files up by the same paths, so
 * `readScenes` has to run first.
 */
import type { SceneFile, SceneNodeData, Template } from '../../engine/2d/sceneFile';
import { expand, useTemplates } from '../../engine/2d/templates';
import type { StyleSheet } from '../../engine/2d/textStyles';
import { rowsOf } from '../../script/qzframework/cfg/rows';
import { type Finding, missing } from './finding';
import { fileExists, filesBelow, pictureExists, readJson } from './resources';

/** What one scene file holds, with its templates filled in. */
export interface SceneContent {
  path: string;
  names: string[];
  texts: string[];
}

const FOLDERS = ['res/scene', 'res/dialog', 'res/node', 'res/editor'];

/** Reads all scene files, and finds pictures, styles, masks and templates that aren't there. */
export function readScenes(): { scenes: Map<string, SceneContent>; found: Finding[] } {
  const found: Finding[] = [];
  // Without the file there are no styles, and each node that names one is reported.
  const styles = fileExists('res/ui/styles.json') ? readJson<StyleSheet>('res/ui/styles.json').text : {};
  // Must come before the first `expand`, which fills nodes in from these templates.
  useTemplates(
    fileExists('res/ui/templates.json') ? readJson<Record<string, Template>>('res/ui/templates.json') : {},
  );
  const scenes = new Map<string, SceneContent>();
  for (const path of FOLDERS.flatMap((folder) => filesBelow(folder, '.json'))) {
    const scene: SceneContent = { path, names: [], texts: [] };
    // Held back until the whole tree is visited, as a mask may be named before its node is
    // reached.
    const masks: string[] = [];
    const visit = (data: SceneNodeData) => {
      const node = expand(data, (complaint) => found.push(`${path}: ${complaint}`));
      const where = `${path}, ${node.name ?? node.type ?? 'a node'}`;
      if (node.name) scene.names.push(node.name);
      if (node.mask) masks.push(node.mask);
      for (const text of [node.text, node.prompt]) if (text) scene.texts.push(String(text));
      for (const picture of [node.piece && `res/ui/kit/${node.piece}.png`, node.skin]) {
        // A picture called none is drawn as none.
        if (picture && picture !== 'none' && !pictureExists(picture)) found.push(missing(picture, where));
      }
      if (node.skeleton && !fileExists(node.skeleton)) found.push(missing(node.skeleton, where));
      if (node.style && !styles[node.style]) found.push(`${where}: there is no text style "${node.style}"`);
      for (const child of node.children ?? []) visit(child);
    };
    // A file that can't be read or parsed becomes a finding, and the other files are still
    // checked.
    try {
      for (const child of readJson<SceneFile>(path).children) visit(child);
    } catch (error) {
      found.push(`${path}: ${error}`);
    }
    for (const mask of masks) {
      if (!scene.names.includes(mask)) found.push(`${path}: there is no node "${mask}" for a mask`);
    }
    scenes.set(path, scene);
  }
  return { scenes, found };
}

/** Each reward of a bubble stage hangs on a node of its scene file: part1, part2 and so on. */
export function checkBubbleStages(scenes: Map<string, SceneContent>): Finding[] {
  return rowsOf('bubble_stage_db').flatMap(({ id, rewards }) => {
    const path = `res/node/vBubbleStage${id}.json`;
    // A file that wasn't read gives undefined, one without places gives 0, so the two are reported
    // differently.
    const places = scenes.get(path)?.names.filter((name) => /^part\d+$/.test(name)).length;
    if (places === undefined) return missing(path, `bubble_stage_db ${id}`);
    if (places === rewards.length) return [];
    return `${path}: ${places} places for ${rewards.length} rewards`;
  });
}
