import sharp from 'sharp';
import { writeRes } from '../interface/files';
import { colour } from '../interface/palette';
import { drawSvg } from '../interface/picture';
import { makeSticker } from '../interface/sticker';

/**
 * Icons of the friendly games next door, in the order in which the game lists them, and the two pieces of the
 * developers' panel. The icons come in two sets, to try out which one is liked better.
 */
const FRIENDS: [emoji: string, family: string, dye?: string][] = [
  ['1f950', 'honey'],
  ['1f984', 'lilac'],
  ['26f8-fe0f', 'sky'],
  ['1f337', 'mint'],
  ['26f5', 'sky'],
  ['1f3b6', 'lilac', 'rose'],
  ['1f3e1', 'mint'],
  ['1f36f', 'honey'],
  ['1f41a', 'rose'],
  ['1f3ee', 'rose'],
];
const ICON = 160;

const svg = (width: number, height: number, body: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">${body}</svg>`;

/** A sweet of the family's colour: the first set with a lip below, the second with rays behind the picture. */
function background(family: string, withRays: boolean): string {
  const [light, body, lip] = ['light', 'body', 'lip'].map((tone) => colour(`${family}.${tone}`));
  const rays = Array.from({ length: 12 }, (_, i) => {
    const at = (turn: number) => `${80 + 130 * Math.cos(turn)},${80 + 130 * Math.sin(turn)}`;
    const turn = (i * Math.PI) / 6;
    return `<path d="M80,80 L${at(turn)} L${at(turn + Math.PI / 12)} Z" fill="${light}" opacity=".6"/>`;
  });
  return svg(
    ICON,
    ICON,
    `<defs><clipPath id="c"><rect x="8" y="8" width="144" height="138" rx="36"/></clipPath></defs>
    <rect x="2" y="2" width="156" height="156" rx="42" fill="#fff"/>
    <rect x="8" y="8" width="144" height="144" rx="36" fill="${lip}"/>
    <g clip-path="url(#c)"><rect width="160" height="160" fill="${body}"/>
    ${withRays ? rays.join('') : `<ellipse cx="80" cy="24" rx="96" ry="44" fill="${light}"/>`}</g>`,
  );
}

for (const [i, [emoji, family, dye]] of FRIENDS.entries()) {
  const sticker = await makeSticker(`${emoji}.webp`, 116, { dye });
  for (const [folder, withRays] of [
    ['jump_games', false],
    ['jump_games2', true],
  ] as const) {
    const icon = await sharp(await drawSvg(background(family, withRays), 1))
      .composite([{ input: sticker, left: 22, top: 18 }])
      .png({ palette: true, quality: 90 })
      .toBuffer();
    writeRes(`h5_games_res/common/${folder}/${String(i + 1).padStart(2, '0')}.png`, icon);
  }
}

const paper = `<rect width="120" height="120" rx="36" fill="${colour('rose.body')}"/>
  <rect x="6" y="6" width="108" height="108" rx="30" fill="${colour('page')}"/>`;
const sweet = `<rect width="84" height="56" rx="28" fill="#fff"/>
  <rect x="3" y="3" width="78" height="50" rx="25" fill="${colour('rose.lip')}"/>
  <rect x="3" y="3" width="78" height="45" rx="22.5" fill="${colour('rose.body')}"/>`;
writeRes('_qzsdk_ui/bg_01.png', await drawSvg(svg(120, 120, paper), 1));
writeRes('_qzsdk_ui/btn_01.png', await drawSvg(svg(84, 56, sweet), 1));
