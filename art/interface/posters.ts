/*
 * Makes one poster for each entry in monsters, writes it as a WebP file and returns a record of
 * the files with their sizes. The wish is turned into letter paths once and reused, while paper,
 * portrait and text are drawn anew for each.
 */
import sharp from 'sharp';
import { writeRes } from './files';
import { letters } from './lettering';
import { monsters } from './people/monsters';
import { drawSvg } from './picture';
import type { OwnFile } from './places';
import { flower } from './places/nature';
import { Sketch } from './sketch';

const WIDTH = 300;
const HEIGHT = 400;

/** The bills that the monsters put up themselves, very politely: they would like to see a dance. */
export async function buildPosters(): Promise<Record<string, OwnFile>> {
  const wish = await letters('text', 900, '想看一支舞', 34);
  const files: Record<string, OwnFile> = {};
  for (const [name, draw] of Object.entries(monsters)) {
    const poster = new Sketch(WIDTH, HEIGHT);
    poster.fill(`M0 0H${WIDTH}V${HEIGHT}H0Z`, '{honey.lip}');
    poster.fill(`M9 9H${WIDTH - 9}V${HEIGHT - 9}H9Z`, poster.fade(['#FFFDF4', '#FFE9CF']));
    poster.line(`M20 20H${WIDTH - 20}V${HEIGHT - 20}H20Z`, '{rose.body}', 4, { 'stroke-dasharray': '2 12' });
    poster.glow(WIDTH / 2, 170, 150, 150, '#FFC4D8', 0.8);
    const portrait = new Sketch(500, 600);
    draw(portrait);
    // The portrait goes in as a whole SVG, 240 by 288 after scaling, which leaves 30 free on both
    // sides. Its ids cannot clash with the poster's, because the count in Sketch runs on across
    // drawings.
    poster.group({ transform: 'translate(30 28) scale(.48)' }, () => poster.add(portrait.toString()));
    // Half of what the text leaves free: letters adding up to 170 would start at 65.
    let pen = (WIDTH - wish.reduce((sum, letter) => sum + letter.width, 0)) / 2;
    for (const { path, width } of wish) {
      poster.fill(path, '{ink}', { transform: `translate(${pen} 362)` });
      pen += width;
    }
    flower(poster, 40, 42, 8, '{rose.body}');
    flower(poster, WIDTH - 40, 42, 8, '{lilac.body}');
    const key = `poster/${name}`;
    writeRes(
      `${key}.webp`,
      await sharp(await drawSvg(poster.toString(), 1))
        .webp({ quality: 76 })
        .toBuffer(),
    );
    // The key ends in .png although the file it points to is WebP.
    files[`${key}.png`] = { file: `res/${key}.webp`, width: WIDTH, height: HEIGHT };
  }
  return files;
}
