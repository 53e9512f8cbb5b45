/** Reads comma-separated text: cells may stand in double quotes, where a doubled quote means one. */
export function parseCsv(text: string): string[][] {
  // Blank lines are not kept here, so the row number in an error counts only the rows kept so far.
  const rows: string[][] = [];
  let row: string[] = [];
  // A leading byte order mark would otherwise become part of the first cell.
  let at = text.charCodeAt(0) === 0xfeff ? 1 : 0;
  while (at < text.length) {
    let cell = '';
    if (text[at] === '"') {
      at++;
      for (;;) {
        const quote = text.indexOf('"', at);
        if (quote < 0) throw new Error(`row ${rows.length + 1}: a quoted cell never ends`);
        cell += text.slice(at, quote);
        at = quote + 1;
        if (text[at] !== '"') break;
        cell += '"';
        at++;
      }
    } else {
      const start = at;
      while (at < text.length && text[at] !== ',' && text[at] !== '\n' && text[at] !== '\r') at++;
      cell = text.slice(start, at);
    }
    row.push(cell);
    if (text[at] === ',') {
      at++;
      // A comma that ends the text still opens one more cell, so "a," gives "a" and "".
      if (at < text.length) continue;
      row.push('');
    } else if (text[at] === '\r' || text[at] === '\n' || at >= text.length) {
      at += text.startsWith('\r\n', at) ? 2 : 1;
    } else {
      throw new Error(`row ${rows.length + 1}: text after a closing quote`);
    }
    // A blank line reads as one empty cell and is dropped, while "," stays as two.
    if (row.length > 1 || row[0] !== '') rows.push(row);
    row = [];
  }
  return rows;
}
