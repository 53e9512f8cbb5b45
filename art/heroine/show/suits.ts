import { readFileSync } from 'node:fs';
import { parseCsv } from '../../../dev/tables/csv';

export const BARE = ['zq_shenti', 'zq_lian'];
/** Hair, dress and shoes that she wears where a suit has none. */
const FIRST = ['11000', '12000', '13000'];

/** All parts that she wears in a suit, by the suit's id. */
export function suits(): Record<string, string[]> {
  const [, heads, , ...rows] = parseCsv(
    readFileSync(new URL('../../../res/cfg/tables/suit_db.csv', import.meta.url), 'utf8'),
  );
  return Object.fromEntries(
    rows.map((row) => {
      const ids = (JSON.parse(row[heads.indexOf('partIds')]) as number[]).map(String);
      const first = FIRST.filter((id) => !ids.some((other) => other[1] === id[1]));
      return [row[0], [...first, ...ids]];
    }),
  );
}
