/**
 * Draws clips as sheets of pictures: npm run clips:sheet -- [part of the names] [degrees from the side] [close|film].
 * A film shows 24 moments of each clip in place of eight.
 */
import { mkdirSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { encodeClip } from '../../engine/clipFile';
import { inStudio } from '../heroine/show/studio';
import { bodyClips, clipIds, makeClip } from './clips';
import type { SheetOrder } from './sheetPage';

/**
 * Without a third argument kind stays undefined, which gives eight moments a clip and, for body
 * clips, the framing of the whole figure.
 */
const [wanted = '', yaw = '0', kind] = process.argv.slice(2);
const ROWS = 3;
const OUTFIT = ['zq_shenti', 'zq_lian', 'p11001', 'p12001', 'p13001'];

/** Eight moments; of a movement on beats, where its poses are reached. */
function onBeats(id: string): number[] {
  const body = bodyClips[id];
  if (!body) return [0.25, 0.7, 1.15, 1.6, 2.1, 2.6, 3.1, 3.8];
  const { beats, bpm, loop } = body;
  // A loop ends where it began, so it is sampled from 0 and its end is left out. Any other
  // movement leaves out its start and shows its final pose. With 8 beats at 120 bpm, which take 4
  // seconds, that is 0 to 3.5 against 0.5 to 4.
  return Array.from({ length: 8 }, (_, i) => ((i + (loop ? 0 : 1)) * beats * 60) / bpm / 8);
}

interface Row {
  id: string;
  times: number[];
}

function rowsOf(id: string): Row[] {
  if (kind !== 'film') return [{ id, times: onBeats(id) }];
  const { seconds } = makeClip(id);
  const times = Array.from({ length: 24 }, (_, i) => (i * seconds) / 24);
  // Three rows of eight match ROWS, so each film fills exactly one sheet.
  return [0, 8, 16].map((from) => ({ id, times: times.slice(from, from + 8) }));
}

const inSheets = (ids: string[]): Row[][] => {
  const rows = ids.flatMap(rowsOf);
  return Array.from({ length: Math.ceil(rows.length / ROWS) }, (_, i) =>
    rows.slice(i * ROWS, (i + 1) * ROWS),
  );
};

const names = clipIds.filter((id) => id.includes(wanted));
const idle = encodeClip(makeClip('idle-idle_01'));
const folder = `${process.env.CLIP_SHEETS ?? `${tmpdir()}/clip-sheets`}/`;
mkdirSync(folder, { recursive: true });

await inStudio<SheetOrder>(async (draw) => {
  // The first clip of a sheet decides the framing of all its rows, so body clips and the others
  // are cut into sheets separately.
  for (const rows of [
    ...inSheets(names.filter((id) => bodyClips[id])),
    ...inSheets(names.filter((id) => !bodyClips[id])),
  ]) {
    const first = rows[0].id;
    const order: SheetOrder = {
      models: OUTFIT,
      rows: rows.map(({ id, times }) => {
        const clip = encodeClip(makeClip(id));
        // A clip without a body entry goes to the face, and the idle moves the body under it.
        return { ...(bodyClips[id] ? { body: clip } : { body: idle, face: clip }), yaw: Number(yaw), times };
      }),
      cell: [196, 260],
      ...(!bodyClips[first]
        ? { look: 1.42, tall: 0.42 }
        : kind === 'close'
          ? { look: 1.26, tall: 0.9 }
          : { look: 0.92, tall: 2 }),
    };
    const file = `${folder}${first}.png`;
    writeFileSync(file, await draw(order));
    // A film has the same id in three rows; the set prints it once.
    console.log(file, ...new Set(rows.map(({ id }) => id)));
  }
}, 'clips/sheetPage.ts');
