import * as fontkit from 'fontkit';
import sharp from 'sharp';
import { readData, writeRes } from './files';
import { gatherFont } from './fontSource';
import { pack } from './pack';
import { colour } from './palette';
import { drawSvg, PIXELS_PER_UNIT } from './picture';

type BitmapFont = {
  /** Another name for a font of this list. */
  like?: string;
  family: string;
  /** The fill, when it is not the family's light colour: a font that the code tints must be white. */
  fill?: string;
  size: number;
  stroke: number;
  /** Characters that look like themselves: SIGNS unless told otherwise. */
  signs?: string;
  /** Letters that stand for a whole word, its size beside the figures, and their own colour families. */
  words?: Record<string, string>;
  wordSize?: number;
  families?: Record<string, string>;
  /** Degrees by which every picture is turned. */
  turn?: number;
  use: string;
};

const SIGNS = '0123456789.,+-×%';
const MARGIN = 1;
/** Heights as parts of the font size: a line, and the figures that stand in its middle. */
const LINE = 1;
const FIGURE = 0.71;

const fonts = readData<Record<string, BitmapFont>>('bitmapFonts.json');
const allText = Object.values(fonts)
  .map(({ signs = SIGNS, words = {} }) => signs + Object.values(words).join(''))
  .join('');
const outlines = fontkit.create(
  await gatherFont('text', 900, [...new Set(allText)].join('')),
) as fontkit.Font;

async function buildFont(name: string, font: BitmapFont): Promise<void> {
  const signs = [...(font.signs ?? SIGNS)].map((sign) => ({ sign, text: sign, size: font.size }));
  const words = Object.entries(font.words ?? {}).map(([sign, text]) => ({
    sign,
    text,
    size: font.size * (font.wordSize ?? 1),
  }));
  const glyphs = await Promise.all(
    [...signs, ...words].map(({ sign, text, size }) => drawGlyph(sign, text, size, font)),
  );
  const boxes = glyphs.map(({ width, height }) => ({
    width: width + 2 * MARGIN,
    height: height + 2 * MARGIN,
  }));
  const area = boxes.reduce((sum, box) => sum + box.width * box.height, 0);
  const sheetWidth = Math.ceil(Math.max(Math.sqrt(area) * 1.2, ...boxes.map((box) => box.width)));
  const { places, height: sheetHeight } = pack(boxes, sheetWidth, 4096);
  const layers = glyphs.map(({ png }, index) => ({
    input: png,
    left: places[index]!.x + MARGIN,
    top: places[index]!.y + MARGIN,
  }));
  const background = { r: 0, g: 0, b: 0, alpha: 0 };
  const picture = await sharp({ create: { width: sheetWidth, height: sheetHeight, channels: 4, background } })
    .composite(layers)
    .webp({ quality: 82, alphaQuality: 80, smartSubsample: true, effort: 6 })
    .toBuffer();
  writeRes(`font/${name}.webp`, picture);

  const size = font.size * PIXELS_PER_UNIT;
  // the base is the line's own foot: the game's text renderer moves every line down by what lies below it
  const lines = [
    `info face="${name}" size=${size} bold=1 italic=0 charset="" unicode=1 stretchH=100 smooth=1 aa=1 padding=0,0,0,0 spacing=0,0`,
    `common lineHeight=${Math.round(size * LINE)} base=${Math.round(size * LINE)} scaleW=${sheetWidth} scaleH=${sheetHeight} pages=1 packed=0`,
    `page id=0 file="${name}.webp"`,
    `chars count=${glyphs.length}`,
    ...glyphs.map(
      (glyph, index) =>
        `char id=${glyph.id} x=${layers[index].left} y=${layers[index].top} width=${glyph.width} height=${glyph.height} xoffset=${glyph.left} yoffset=${glyph.top} xadvance=${glyph.advance} page=0 chnl=15`,
    ),
  ];
  const text = `${lines.join('\n')}\n`;
  writeRes(`font/${name}.fnt`, text);
  for (const [other, { like }] of Object.entries(fonts)) {
    if (like === name) writeRes(`font/${other}.fnt`, text.replace(`face="${name}"`, `face="${other}"`));
  }
  console.log(`font ${name}: ${sheetWidth}x${sheetHeight}, ${(picture.length / 1000).toFixed(0)} kB`);
}

/** Where the figures stand, so that they lie in the middle of the line. */
const baseline = (size: number) => size * (LINE / 2 + FIGURE / 2);

/**
 * One sign as a sweet: a soft foot, a dark rim, a lip below and light from above.
 * All measures are pixels from the pen's place on the upper edge of the line.
 */
async function drawGlyph(sign: string, text: string, units: number, font: BitmapFont) {
  const size = units * PIXELS_PER_UNIT;
  const line = font.size * PIXELS_PER_UNIT * LINE;
  const rim = font.stroke * PIXELS_PER_UNIT * (units / font.size) ** 0.5;
  const run = outlines.layout(text);
  const scale = size / outlines.unitsPerEm;
  const advance = run.advanceWidth * scale;
  const edge = Math.ceil(rim + size * 0.1 + (font.turn ? size * 0.15 : 0));
  const width = Math.ceil(advance) + 2 * edge;
  const height = Math.ceil(line) + 2 * edge;
  const foot = text.length > 1 ? line / 2 + size * 0.38 : baseline(size);
  const family = font.families?.[sign] ?? font.family;
  const light = colour(font.fill ?? `${family}.light`);
  const lip = Math.max(2, size * 0.035);
  /** Rims may overlap a little; each sign stands in the middle of its own width. */
  const gap = rim * 0.35;
  const strokeWidth = (rim / scale).toFixed(1);
  let pen = 0;
  const shapes = run.glyphs.map((glyph, index) => {
    const place = `translate(${edge + pen * scale} ${edge + foot}) scale(${scale} ${-scale})`;
    pen += run.positions[index].xAdvance;
    return `<path transform="${place}" d="${glyph.path.toSVG()}"/>`;
  });
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" width="${width}" height="${height}">
    <defs>
      <g id="shape">${shapes.join('')}</g>
      <clipPath id="inside">${shapes.join('')}</clipPath>
      <linearGradient id="fill" gradientUnits="userSpaceOnUse" x1="0" x2="0" y1="${outlines.unitsPerEm * FIGURE}" y2="0">
        <stop offset="0" stop-color="#fff"/><stop offset=".42" stop-color="#fff"/><stop offset="1" stop-color="${light}"/>
      </linearGradient>
    </defs>
    <g transform="rotate(${font.turn ?? 0} ${width / 2} ${height / 2})">
      <g transform="translate(0 ${size * 0.05})" opacity=".2" fill="${colour('ink')}" stroke="${colour('ink')}" stroke-width="${strokeWidth}" stroke-linejoin="round"><use xlink:href="#shape"/></g>
      <g fill="${colour(`${family}.stroke`)}" stroke="${colour(`${family}.stroke`)}" stroke-width="${strokeWidth}" stroke-linejoin="round"><use xlink:href="#shape"/></g>
      <use xlink:href="#shape" fill="${font.fill === 'white' ? '#E4E4EC' : colour(`${family}.body`)}"/>
      <g clip-path="url(#inside)"><use xlink:href="#shape" y="${-lip}" fill="url(#fill)"/></g>
    </g>
  </svg>`;
  const { data, info } = await sharp(await drawSvg(svg, 1))
    .trim({ background: '#00000000', threshold: 0 })
    .toBuffer({ resolveWithObject: true });
  return {
    id: sign.codePointAt(0)!,
    png: data,
    width: info.width,
    height: info.height,
    left: Math.round((advance + gap - info.width) / 2),
    top: -edge - (info.trimOffsetTop ?? 0),
    advance: Math.round(advance + gap),
  };
}

for (const [name, font] of Object.entries(fonts)) if (!font.like) await buildFont(name, font);
