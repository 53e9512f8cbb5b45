import { readData } from './files';

type Family = { light: string; body: string; lip: string; stroke: string };
export type TextStyle = {
  font?: 'play';
  weight?: number;
  size: number;
  colour: string;
  stroke?: string;
  strokeWidth?: number;
  use?: string;
};
type Tokens = {
  colour: Record<string, string | Family>;
  fonts: { text: string; play: string };
  text: Record<string, TextStyle>;
};

export const tokens = readData<Tokens>('tokens.json');

/** A colour by its name in tokens.json ("ink", "rose.body"), or the colour itself. */
export function colour(name: string): string {
  if (name.startsWith('#')) return name;
  const [family, shade] = name.split('.');
  const entry = tokens.colour[family];
  const value = typeof entry === 'string' ? entry : entry?.[shade as keyof Family];
  if (!value) throw new Error(`tokens.json has no colour "${name}"`);
  return value;
}

/** Drawings name their colours in braces. {family.body} takes the family that the caller chooses. */
export function paint(svg: string, family = ''): string {
  return svg.replace(/\{([a-zA-Z.]+)\}/g, (_, name: string) =>
    colour(name.replace(/^family\./, `${family}.`)),
  );
}
