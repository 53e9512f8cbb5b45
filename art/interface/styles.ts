/*
 * Flattens the design tokens into one table of names, with text styles resolved to plain values
 * and colour families spread into dotted names, then writes it out.
 */
import { writeTable } from './files';
import { colour, type TextStyle, tokens } from './palette';

/** Writes the text styles and colours that scene files and views use by name. */
export function writeStyles(): void {
  const text = Object.entries(tokens.text).map(([name, style]) => [name, resolve(style)]);
  // A plain colour keeps its name; a family becomes one entry per shade, so honey with a shade
  // light gives honey.light.
  const families = Object.entries(tokens.colour).flatMap(([name, value]) =>
    typeof value === 'string'
      ? [[name, value]]
      : Object.entries(value).map(([shade, shadeValue]) => [`${name}.${shade}`, shadeValue]),
  );
  writeTable('ui/styles.json', { colours: Object.fromEntries(families), text: Object.fromEntries(text) });
}

function resolve(style: TextStyle) {
  return {
    font: tokens.fonts[style.font ?? 'text'],
    weight: style.weight ?? 400,
    size: style.size,
    colour: colour(style.colour),
    stroke: style.stroke && colour(style.stroke),
    strokeWidth: style.strokeWidth,
  };
}
