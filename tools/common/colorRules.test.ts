/*
 * Checks the colour rules at their corners and midpoints: the hue strip, the shade square and the
 * byte layout of the pixels.
 */
import { expect, it } from 'vitest';
import { colorText, hueAt, limited, pixelsOf, shadeAt } from './colorRules';

const RED = { r: 255, g: 0, b: 0 };
const BLUE = { r: 0, g: 0, b: 255 };

it('runs once round the colour wheel', () => {
  // At 25 of 300 the hue is halfway through the first of six bands of 50, so green is 127.5,
  // rounded down to 7f.
  const hues = [0, 25, 50, 150, 200, 300].map((y) => colorText(hueAt(y, 300)));
  expect(hues).toEqual(['#ff0000', '#ff7f00', '#ffff00', '#00ffff', '#0000ff', '#ff0000']);
  expect(hueAt(-1, 300)).toEqual({ r: 0, g: 0, b: 0, a: 0 });
});

it('shades a hue from white to black, and stays a colour outside the square', () => {
  const shade = (hue: typeof RED, x: number, y: number) => colorText(limited(shadeAt(hue, x, y, 200, 200)));
  expect(shade(RED, 0, 0)).toBe('#ffffff');
  expect(shade(RED, 200, 0)).toBe('#ff0000');
  expect(shade(RED, 100, 100)).toBe('#7f3f3f');
  expect(shade(RED, 200, 200)).toBe('#000000');
  // Up and left of the square the raw red is 308 and the raw blue 280; `limited` brings both back
  // to 255.
  expect(shade(BLUE, -20, -20)).toBe('#ffffff');
  expect(shade(BLUE, 250, 100)).toBe('#00007f');
});

it('draws both edges', () => {
  const pixels = pixelsOf(2, 1, (x, y) => ({ r: x, g: y, b: 0 }));
  expect(pixels).toHaveLength(3 * 2 * 4);
  expect([...pixels.slice(-4)]).toEqual([2, 1, 0, 255]);
});
