import type { Vec } from '../../math';
import palettes from '../data/palettes.json' with { type: 'json' };

/** Looks up a colour: `#rrggbb`, `#rrggbbaa`, `@name` of the palette, or `@nameaa` with an alpha. */
export type Paint = (name: string) => Vec;

function parse(hex: string): Vec {
  const channels = hex
    .slice(1)
    .match(/../g)!
    .map((pair) => Number.parseInt(pair, 16) / 255);
  return channels.length > 3 ? channels : [...channels, 1];
}

/** Colours of a part: its own ones first, then those of its palette, then the first palette's. */
export function palette(name = 'rose', own: Record<string, string> = {}): Paint {
  const named = (palettes as Record<string, Record<string, string>>)[name];
  if (!named) throw new Error(`There is no palette "${name}"`);
  const colors: Record<string, string> = { ...palettes.rose, ...named, ...own };
  const known = new Map<string, Vec>();
  const find = (text: string): Vec => {
    if (!text.startsWith('@')) return parse(text);
    const key = text.slice(1);
    if (key in colors) return find(colors[key]);
    const [base, alpha] = [key.slice(0, -2), key.slice(-2)];
    if (base in colors && /^[0-9a-f]{2}$/.test(alpha))
      return [...find(colors[base]).slice(0, 3), Number.parseInt(alpha, 16) / 255];
    throw new Error(`There is no colour "${text}"`);
  };
  return (text) => {
    const color = known.get(text) ?? find(text);
    known.set(text, color);
    return color;
  };
}

/** Darkens a colour for a fold; red and blue fall less than green, so that white does not turn to metal. */
export const folded = (color: Vec, depth: number): Vec => [
  color[0] * (1 - 0.8 * depth),
  color[1] * (1 - depth),
  color[2] * (1 - 0.35 * depth),
  color[3],
];
