import { readFileSync } from 'node:fs';
import { add, type Vec } from '../../math';
import type { SetData, SetFile, SetNode } from './kinds';
import type { Finished } from './patch';
import { build, type Props } from './place';

/** A patch and whose it is. */
export interface Patch extends Finished {
  node: SetNode;
  file: string;
  /** Number of its light map. */
  map: number;
  /** Blocks and reflects light, but is not written. */
  only: boolean;
}

export const readData = <T>(name: string): T =>
  JSON.parse(readFileSync(new URL(`../data/${name}.json`, import.meta.url), 'utf8')) as T;

export interface Scene {
  data: SetData;
  patches: Patch[];
}

/** Where a node's own frame begins, in the set. */
export const origins = new WeakMap<SetNode, Vec>();

/** Builds everything that stands in a set, and what only takes part in its light. */
export function buildScene(name: string): Scene {
  const props = readData<Props>('props');
  const data = readData<SetData>(name);
  const patches: Patch[] = [];
  const visit = (node: SetNode, file: string, from: Vec, only: boolean) => {
    const at = add(from, node.at ?? [0, 0, 0]);
    origins.set(node, at);
    for (const made of build(node.pieces ?? [], props, at)) {
      if (node.occlude === false) made.look = { ...made.look, noshadow: 1 };
      patches.push({ ...made, node, file, map: node.map ?? 0, only });
    }
    for (const child of node.children ?? []) visit(child, file, at, only);
  };
  const addFile = (id: string, file: SetFile, only: boolean) => {
    for (const node of file.nodes) visit(node, id, [0, 0, 0], only);
  };
  for (const [other, id] of data.include ?? []) addFile(id, readData<SetData>(other).files[id], true);
  for (const [id, file] of Object.entries(data.files)) addFile(id, file, file.only ?? false);
  return { data, patches };
}
