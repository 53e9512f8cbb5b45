/** True for an object of keys and values, as JSON gives them: no list, no date, no class of its own. */
export function isPlainObject(value: unknown): value is Record<string, unknown> {
  if (value === null || typeof value !== 'object') return false;
  const prototype = Object.getPrototypeOf(value);
  return prototype === Object.prototype || prototype === null;
}

/** What a JSON text holds; undefined for any other text. */
export function parseJson(text: unknown): unknown {
  try {
    return JSON.parse(String(text));
  } catch {
    return undefined;
  }
}

/** The object that a JSON text holds; an empty one for any other text. */
export function parseRecord(text: unknown): Record<string, unknown> {
  const value = parseJson(text);
  return isPlainObject(value) ? value : {};
}
