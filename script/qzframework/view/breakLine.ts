/** Breaks a text of two rows where a sentence ends: that reads better than a long row and the last word. */
export function breakLine(text: string, row: number): string {
  if (text.length <= row || text.length > 2 * row || text.includes('\n')) return text;
  const fitsBothRows = (end: number) => end <= row && text.length - end <= row;
  const endsAfter = (signs: RegExp) =>
    [...text.matchAll(signs)].map((match) => match.index + match[0].length).filter(fitsBothRows);
  const sentences = endsAfter(/[。！？…]+(?=.)/g);
  const ends = sentences.length > 0 ? sentences : endsAfter(/([，：]+|, )(?=.)/g);
  if (ends.length === 0) return text;
  const middle = text.length / 2;
  const best = ends.reduce((a, b) => (Math.abs(b - middle) < Math.abs(a - middle) ? b : a));
  return `${text.slice(0, best)}\n${text.slice(best)}`;
}
