import type { Image, Label } from '../../engine/2d';
import { layoutH, loadImg, mgrCfg, pickOne, random, rowsOf } from '../../script/qzframework';

/** Something to say about an outfit: row ids. `imogeId` 0 is no picture. */
export interface Comment {
  contentId: number;
  imogeId: number;
  colorId: number;
}

const PICTURE_CHANCE = 0.5;
const COLOUR_CHANCE = 0.5;
const PLAIN_COLOUR = 1;

/** Draws a row's id; each has the same chance. */
function drawId(table: 'barrage_db' | 'barrage_color_db' | 'imoge_db'): number {
  return pickOne(rowsOf(table))?.id ?? 0;
}

/** What the player may say. */
export const drawComment = (): Comment => ({
  contentId: drawId('barrage_db'),
  imogeId: drawId('imoge_db'),
  colorId: drawId('barrage_color_db'),
});

/** What somebody else says: half of them without a picture, half in plain colours. */
export const drawOthersComment = (): Comment => ({
  imogeId: random() < PICTURE_CHANCE ? drawId('imoge_db') : 0,
  contentId: drawId('barrage_db'),
  colorId: random() < COLOUR_CHANCE ? drawId('barrage_color_db') : PLAIN_COLOUR,
});

/** Shows a comment that she may choose: its words, and its picture beside them. */
export function showComment({ contentId, imogeId }: Comment, label: Label, picture: Image): void {
  label.text = mgrCfg.get_from_barrage_db(contentId, 'content') ?? '';
  loadImg(picture, mgrCfg.get_from_imoge_db(imogeId, 'icon'));
  layoutH(label.parent!);
}
