import { brotliDecompressSync } from 'node:zlib';

/**
 * The characters that a font file (woff2) draws. Its tables lie in one compressed block, in the order of the
 * directory before it; the first known table, `cmap`, maps characters to glyphs.
 */
const HEADER_LENGTH = 48;
const [CMAP, GLYF, LOCA, OTHER_TAG] = [0, 10, 11, 63];

export function fontCharacters(file: Buffer): Set<number> {
  if (file.toString('latin1', 0, 4) !== 'wOF2') throw new Error('not a woff2 font');
  let at = HEADER_LENGTH;
  const readLength = () => {
    let value = 0;
    for (;;) {
      const byte = file[at++]!;
      value = value * 128 + (byte & 127);
      if (byte < 128) return value;
    }
  };
  let offset = 0;
  let cmapAt = -1;
  for (let count = file.readUInt16BE(12); count > 0; count--) {
    const flags = file[at++]!;
    const tag = flags & 63;
    if (tag === OTHER_TAG) at += 4;
    const length = readLength();
    // Outlines are transformed unless they say otherwise, all else only if it says so.
    const transformed = tag === GLYF || tag === LOCA ? flags >> 6 === 0 : flags >> 6 !== 0;
    if (tag === CMAP) cmapAt = offset;
    offset += transformed ? readLength() : length;
  }
  const start = at;
  return readCmap(brotliDecompressSync(file.subarray(start, start + file.readUInt32BE(20))).subarray(cmapAt));
}

function readCmap(cmap: Buffer): Set<number> {
  const characters = new Set<number>();
  for (let index = 0; index < cmap.readUInt16BE(2); index++) {
    const table = cmap.subarray(cmap.readUInt32BE(8 + index * 8));
    const format = table.readUInt16BE(0);
    if (format === 12) {
      for (let group = 0; group < table.readUInt32BE(12); group++) {
        const last = table.readUInt32BE(20 + group * 12);
        for (let code = table.readUInt32BE(16 + group * 12); code <= last; code++) characters.add(code);
      }
    } else if (format === 4) {
      const segments = table.readUInt16BE(6) / 2;
      for (let segment = 0; segment < segments; segment++) {
        const last = table.readUInt16BE(14 + segment * 2);
        const first = table.readUInt16BE(16 + (segments + segment) * 2);
        for (let code = first; code <= last && code < 0xffff; code++) characters.add(code);
      }
    }
  }
  return characters;
}
