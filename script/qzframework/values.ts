/** Lower-case name of a value's kind; "array" for lists, "object" for records and instances. */
export function getType(value: unknown): string {
  if (value === null) return 'null';
  return Array.isArray(value) ? 'array' : typeof value;
}

/** Number of entries of a list or record whose value is not missing, null, false, 0, NaN or empty. */
export function length(value: unknown): number {
  if (typeof value !== 'object' || value === null) return 0;
  let count = 0;
  for (const key in value) if ((value as Record<string, unknown>)[key]) count++;
  return count;
}

export function clamp(value: number, lower: number, upper: number): number {
  return Math.min(Math.max(value, lower), upper);
}

/** Deep copy of lists and records (instances become plain records); other values are shared. */
export function clone<T>(value: T): T {
  if (Array.isArray(value)) return value.map(clone) as T;
  if (getType(value) !== 'object') return value;
  const fields = Object.entries(value as object).map(([key, field]) => [key, clone(field)]);
  return Object.fromEntries(fields) as T;
}

/** Writes a value to the log so that a developer can read it. */
export function dump(value: unknown, label = ''): void {
  const seen = new Set<unknown>();
  const text = JSON.stringify(
    value,
    (_key, field) => {
      if (typeof field === 'function') return '(function)';
      if (typeof field !== 'object' || field === null) return field;
      if (seen.has(field)) return '(shown above)';
      seen.add(field);
      return field;
    },
    2,
  );
  console.log(label ? `${label}: ${text}` : text);
}

/** The value of a JSON text; null when it is none. */
export function parseJson(text: string | null | undefined): unknown {
  try {
    return JSON.parse(text ?? 'null');
  } catch {
    return null;
  }
}
