import type { SceneNodeData, Template } from './sceneFile';

let templates: Record<string, Template> = {};

export function useTemplates(all: Record<string, Template>): void {
  templates = all;
}

type Values = Record<string, unknown>;

/** Members of a using node that are instructions to the template, not members of its root. */
const INSTRUCTIONS = new Set(['use', 'parts', 'part', 'if', 'children']);

/**
 * Puts values in the place of "$name". A text that is nothing else becomes the value itself; in a list, the
 * members of a value that is a list.
 */
function fillIn(value: unknown, values: Values): unknown {
  if (typeof value === 'string') {
    const whole = /^\$([a-zA-Z]+)$/.exec(value);
    if (whole && whole[1] in values) return values[whole[1]];
    return value.replace(/\$([a-zA-Z]+)/g, (text, name) => (name in values ? String(values[name]) : text));
  }
  if (Array.isArray(value)) {
    return value.flatMap((each) => {
      const filled = fillIn(each, values);
      return typeof each === 'string' ? filled : [filled];
    });
  }
  if (typeof value === 'object' && value !== null) {
    return Object.fromEntries(Object.entries(value).map(([key, each]) => [key, fillIn(each, values)]));
  }
  return value;
}

function changeParts(
  node: SceneNodeData,
  parts: NonNullable<SceneNodeData['parts']>,
  used: Set<string>,
): SceneNodeData {
  const children = node.children?.flatMap((child) => {
    const change = child.part === undefined ? undefined : parts[child.part];
    if (change !== undefined) used.add(child.part!);
    return change === null ? [] : [changeParts({ ...child, ...change }, parts, used)];
  });
  return children ? { ...node, children } : node;
}

/** Replaces a node that uses a template by what the template makes of it. Other nodes come back as they are. */
export function expand(node: SceneNodeData, complain: (text: string) => void, depth = 0): SceneNodeData {
  if (node.use === undefined) return node;
  const template = templates[node.use];
  if (!template || depth > 8) {
    complain(template ? `template "${node.use}" uses itself` : `there is no template "${node.use}"`);
    return { ...node, use: undefined };
  }
  const params = template.params ?? {};
  const values: Values = { ...params, ...node, children: node.children ?? [] };
  let made = fillIn(template.node, values) as SceneNodeData;
  if (node.parts) {
    const used = new Set<string>();
    made = changeParts(made, node.parts, used);
    for (const part in node.parts)
      if (!used.has(part)) complain(`template "${node.use}" has no part "${part}"`);
  }
  for (const [key, value] of Object.entries(node)) {
    if (!INSTRUCTIONS.has(key) && !(key in params)) made[key] = value;
  }
  return expand(made, complain, depth + 1);
}
