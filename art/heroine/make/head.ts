/*
 * Builds the skull as rings from the front pole (+z) to the back one, joined into a closed
 * surface, then adds one ear and its mirrored copy.
 */
import { add, scale, TURN, unit } from '../../math';
import data from '../data/head.json' with { type: 'json' };
import { charm } from './charm';
import type { Paint } from './colors';
import { Mesh, type Weights } from './mesh';
import { centre, normalAt, radius, shadingNormal } from './skull';

const SEGMENTS = 48;
const RINGS = 19;
export const onHead: Weights = [['Bip001 Head', 1]];

/** Her bare head with ears: rings around the nose axis, closer together in front. */
export function headMesh(paint: Paint): Mesh {
  const mesh = new Mesh();
  const skin = paint('@skin');
  const rows: number[][] = [];
  for (let i = 0; i <= RINGS; i++) {
    const u = i / RINGS;
    // The factors add up to 1, so the last ring lands on the back pole; the first step is about
    // 6.8 degrees, the last 14.4.
    const polar = (0.72 * u + 0.28 * u ** 3) * Math.PI;
    const pole = i === 0 || i === RINGS;
    const row: number[] = [];
    for (let j = 0; j < (pole ? 1 : SEGMENTS); j++) {
      const turn = (j / SEGMENTS) * TURN;
      const d = unit([Math.sin(polar) * Math.cos(turn), Math.sin(polar) * Math.sin(turn), Math.cos(polar)]);
      const p = scale(d, radius(d, 1));
      row.push(mesh.vertex(add(centre, p), shadingNormal(normalAt(d, data.shadeBumps), p), skin, onHead));
    }
    // `grid` pairs rows by index, so a pole repeats its one vertex; `clean` drops the triangles
    // this leaves without area.
    rows.push(pole ? Array(SEGMENTS).fill(row[0]) : row);
  }
  mesh.grid(rows, { closed: true, flip: true });
  const ear = charm(
    'ear',
    paint,
    { at: data.ear.at, normal: data.ear.normal, size: data.ear.size, roll: data.ear.roll },
    onHead,
  );
  return mesh.append(ear).append(ear.mirrored()).clean();
}
