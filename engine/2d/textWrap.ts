/** Signs that never begin a line, and those that never end one. */
const CLOSING = '，。！？：；、）》」』”’…,.!?:;)%~～·';
const OPENING = '（《「『“‘(';
/** Pieces that a line must have to give one away. */
const SHORTEST_GIVER = 5;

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

/** A Chinese sign that would stand alone on the last line gets the one before it, if that line can spare it. */
function keepCompany(lines: string[][]): void {
  const [before, last] = lines.slice(-2);
  if (last?.length !== 1 || before.length < SHORTEST_GIVER) return;
  if (isWide(last[0]) && isWide(before.at(-1)!)) last.unshift(before.pop()!);
}

/** Breaks a text into lines of a width; `measure` tells how wide a piece is. */
export function wrapText(text: string, width: number, measure: (piece: string) => number): string {
  const wrapped = text.split('\n').map((paragraph) => {
    const lines: string[][] = [[]];
    let used = 0;
    for (const piece of breakable(paragraph)) {
      if (used > 0 && used + measure(piece.trimEnd()) > width) {
        lines.push([]);
        used = 0;
      }
      lines.at(-1)!.push(piece);
      used += measure(piece);
    }
    keepCompany(lines);
    return lines.map((line) => line.join('').trimEnd()).join('\n');
  });
  return wrapped.join('\n');
}
