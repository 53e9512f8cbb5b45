import { Image, Label } from '../../../engine/2d';
import { loadImg } from '../../../script/qzframework';
import type { PinyinRow } from '../questions';

interface Look {
  fontSize: number;
  color: string;
}

const INK = '#5e2750';

/** How texts look on the question board: dark and large, for someone who is learning to read. */
export const LOOK = {
  board: { fontSize: 46, color: INK },
  large: { fontSize: 76, color: INK },
  pinyin: { fontSize: 34, color: INK },
  side: { fontSize: 22, color: '#d6204e' },
} satisfies Record<string, Look>;

/** A text that stands on its middle. */
export function createText(text: unknown, { fontSize, color }: Look = LOOK.board): Label {
  const label = new Label(String(text));
  return Object.assign(label, { fontSize, color, weight: 900, anchorX: 0.5, anchorY: 0.5 });
}

export function createPicture(path: string | undefined, size: number): Image {
  const picture = new Image().size(size, size);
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
function pinyinOf({ pinyin_p1, pinyin_p2, pinyin_p3 }: PinyinRow): string {
  const vowel = pinyin_p2.charAt(0);
  return pinyin_p1 + (TONES[vowel]?.charAt(pinyin_p3 - 1) || vowel) + pinyin_p2.slice(1);
}

export function createPinyin(row: PinyinRow, fontSize = LOOK.pinyin.fontSize, color = INK): Label {
  return Object.assign(createText(pinyinOf(row), { fontSize, color }), { leading: 0 });
}
