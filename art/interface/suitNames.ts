/*
 * Draws each suit's name as an outlined picture for the suits atlas. The text becomes letter
 * outlines, which are laid side by side and painted in three passes from back to front. The sketch
 * is as wide as its text and ends up as a PNG.
 */
import { iconGroups } from './kit';
import { letters } from './lettering';
import { drawSvg, type Picture } from './picture';
import { Sketch } from './sketch';

const SIZE = 46;
const HEIGHT = 68;
const EDGE = 10;

/** The name of each suit in festive letters. */
export function loadSuitNames(): Promise<Picture[]> {
  return Promise.all(
    Object.entries(iconGroups['suit']!).map(async ([id, { zh }]) => {
      const text = await letters('title', 400, zh, SIZE);
      const width = Math.ceil(text.reduce((sum, letter) => sum + letter.width, 2 * EDGE));
      const sketch = new Sketch(width, HEIGHT);
      const each = (draw: (path: string, place: { transform: string }) => void) => {
        let pen = EDGE;
        for (const letter of text) {
          draw(letter.path, { transform: `translate(${pen} ${HEIGHT - 18})` });
          pen += letter.width;
        }
      };
      const stroke = (colour: string, strokeWidth: number) => ({
        stroke: colour,
        'stroke-width': strokeWidth,
        'stroke-linejoin': 'round',
      });
      // Strokes straddle the outline, so 17 reaches 8.5 outwards, inside the margin of 10, and the
      // rose stroke of 9 painted over it leaves a white rim 4 wide.
      each((path, place) => sketch.fill(path, '#fff', { ...place, ...stroke('#fff', 17) }));
      each((path, place) => sketch.fill(path, '{rose.stroke}', { ...place, ...stroke('{rose.stroke}', 9) }));
      const fill = sketch.fadeBetween(-SIZE * 0.8, 4, ['#FFFFFF', '{honey.light}']);
      each((path, place) => sketch.fill(path, fill, place));
      return {
        key: `ui/suit/${id}_name.png`,
        atlas: 'suits',
        width,
        height: HEIGHT,
        png: await drawSvg(sketch.toString()),
      };
    }),
  );
}
