/** A named look of texts. Colours are "#rrggbb" or names of the colour table. */
export interface NamedTextStyle {
  font: string;
  weight?: number;
  size: number;
  colour: string;
  stroke?: string;
  strokeWidth?: number;
}

export interface StyleSheet {
  colours: Record<string, string>;
  text: Record<string, NamedTextStyle>;
}

let sheet: StyleSheet = { colours: {}, text: {} };

export function useStyles(styles: StyleSheet): void {
  sheet = styles;
}

export const textStyle = (name: string): NamedTextStyle | null => sheet.text[name] ?? null;

/** A colour of the table by its name ("ink", "rose.body"), or the text itself. */
export const colourOf = (name: string): string => sheet.colours[name] ?? name;
