/** Signs that never begin a line, and those that never end one. */
const CLOSING = '，。！？：；、）》」』”’…,.!?:;)%~～·';
const OPENING = '（《「『“‘(';

const isWide = (sign: string): boolean => sign.codePointAt(0)! >= 0x2e80;

/** Cuts a text into pieces between which a line may end: single Chinese signs, whole words of other scripts. */
function breakable(text: string): string[] {
  const pieces: string[] = [];
  let glued = false;
  for (const sign of text) {
    const last = pieces.at(-1);
    const before = last?.at(-1) ?? ' ';
    const joins =
      glued || CLOSING.includes(sign) || sign === ' ' || !(isWide(sign) || isWide(before) || before === ' ');
    if (last !== undefined && joins) pieces[pieces.length - 1] += sign;
    else pieces.push(sign);
    glued = OPENING.includes(sign);
  }
  return pieces;
}

/** Breaks a text into lines of a width; `measure` tells how wide a piece is. */
export function wrapText(text: string, width: number, measure: (piece: string) => number): string {
  const wrapped = text.split('\n').map((paragraph) => {
    const lines = [''];
    let used = 0;
    for (const piece of breakable(paragraph)) {
      if (used > 0 && used + measure(piece.trimEnd()) > width) {
        lines.push('');
        used = 0;
      }
      lines[lines.length - 1] += piece;
      used += measure(piece);
    }
    return lines.map((line) => line.trimEnd()).join('\n');
  });
  return wrapped.join('\n');
}
