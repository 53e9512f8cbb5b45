/** The data files that belong to the editors inside the game. Whoever writes one does it with `editorFileText`. */
export const EDITOR_FILES = {
  dances: 'res/cfg/danceInfo.json',
  materials: 'res/cfg/materialInfo.json',
  chains: 'res/cfg/dynamicBoneInfo.json',
  shaders: 'res/cfg/shaderCompile.json',
};

const isObject = (value: unknown): value is object => typeof value === 'object' && value !== null;
const lines = (texts: string[]) => `\n${texts.join(',\n')}\n`;

const membersOf = (value: object) =>
  Object.entries(value).map(([name, member]) => `${JSON.stringify(name)}:${entryText(member)}`);

/** A dance, a model or a shader variant: all on one line, but for its lists of records. */
function entryText(value: unknown): string {
  if (!isObject(value)) return JSON.stringify(value);
  if (!Array.isArray(value)) return `{${membersOf(value).join(',')}}`;
  if (!value.some(isObject)) return JSON.stringify(value);
  return `[${lines(value.map((record) => JSON.stringify(record)))}]`;
}

/** JSON with one record a line (a step, a material slot, a chain), so that one edit is one line of a diff. */
export function editorFileText(table: object): string {
  return Array.isArray(table) ? `[${lines(table.map(entryText))}]\n` : `{${lines(membersOf(table))}}\n`;
}
