import { Image, Label } from '../../../engine/2d';
import { loadImg } from '../../../script/qzframework';
import type { PinyinRow } from '../questions';

interface Look {
  fontSize: number;
  color: string;
  /** Seen beyond the letter. */
  outline?: number;
}

const OUTLINE_COLOUR = '#508dd7';
const DARK = '#5b5984';

/** How texts look on the question board. */
export const LOOK = {
  board: { fontSize: 30, color: '#ffffff', outline: 2 },
  large: { fontSize: 50, color: '#ffffff', outline: 2 },
  count: { fontSize: 40, color: '#ffffff', outline: 4 },
  dark: { fontSize: 30, color: DARK },
  side: { fontSize: 20, color: '#ff0000' },
} satisfies Record<string, Look>;

/** A text that stands on its middle. */
export function createText(text: unknown, { fontSize, color, outline = 0 }: Look = LOOK.board): Label {
  const label = new Label(String(text));
  // A stroke runs along the letter's edge: half of it lies inside.
  Object.assign(label, { fontSize, color, weight: 900, stroke: outline * 2, strokeColor: OUTLINE_COLOUR });
  return Object.assign(label, { anchorX: 0.5, anchorY: 0.5 });
}

export function createPicture(path: string | undefined, size: number): Image {
  const picture = new Image().size(size, size) as Image;
  loadImg(picture, path);
  return picture;
}

const TONES: Record<string, string> = {
  a: 'āáǎà',
  o: 'ōóǒò',
  e: 'ēéěè',
  i: 'īíǐì',
  u: 'ūúǔù',
  ü: 'ǖǘǚǜ',
};

/** Pinyin with its tone over the first letter of the second part. */
export function pinyinOf({ pinyin_p1, pinyin_p2, pinyin_p3 }: PinyinRow): string {
  const vowel = pinyin_p2.charAt(0);
  return pinyin_p1 + (TONES[vowel]?.charAt(pinyin_p3 - 1) || vowel) + pinyin_p2.slice(1);
}

export function createPinyin(row: PinyinRow, fontSize = LOOK.dark.fontSize, color = DARK): Label {
  return Object.assign(createText(pinyinOf(row), { fontSize, color }), { leading: 0 });
}
