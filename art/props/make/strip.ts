import type { Document, Node } from '@gltf-transform/core';
import { KHRTextureTransform } from '@gltf-transform/extensions';
import sharp from 'sharp';
import type { Paint } from '../../heroine/make/colors';
import { Mesh, type Weights } from '../../heroine/make/mesh';
import { steps } from '../../math';
import type { StripData } from './kinds';

const WEIGHTS: Weights = [['root', 1]];

/** A flat band of length 1 m round its middle: the game stretches it to the length that it needs. */
export function strip(data: StripData, paint: Paint): Mesh {
  const mesh = new Mesh();
  const half = data.width / 2;
  const rows = steps(-50, 50, data.steps).map((along) =>
    data.across.map(([share, color]) => {
      const [x, y] = data.along === 'x' ? [along, share * half] : [share * half, along];
      return mesh.vertex([x, y, 0], [0, 0, 1], paint(color), WEIGHTS);
    }),
  );
  mesh.grid(rows, { flip: data.along === 'x' });
  return mesh;
}

const FRAMES = 4;
const [WIDTH, HEIGHT] = [256, 64];
const HEARTS = 6;
/** The band lies between two lanes and becomes about this much longer. */
const STRETCH = 2.6;

/** Four frames, one above the other: hearts of light that wander along a cord. */
function linkPicture(): Promise<Buffer> {
  const heart = 'M0 7C-9 0 -7 -8 -3 -8C-1 -8 0 -6 0 -5C0 -6 1 -8 3 -8C7 -8 9 0 0 7Z';
  const apart = WIDTH / HEARTS;
  const frames = Array.from({ length: FRAMES }, (_, frame) => {
    const top = (FRAMES - 1 - frame) * HEIGHT;
    const hearts = steps(-1, HEARTS, HEARTS + 1).map((i) => {
      const x = (i + frame / FRAMES) * apart;
      return `<path transform="translate(${x} ${top + HEIGHT / 2}) scale(${2.2 / STRETCH} 2.2)" d="${heart}" fill="#fff"/>`;
    });
    return `<svg x="0" y="${top}" width="${WIDTH}" height="${HEIGHT}" viewBox="0 ${top} ${WIDTH} ${HEIGHT}">
      <rect y="${top + 14}" width="${WIDTH}" height="36" fill="#fff" opacity=".6"/>
      <rect y="${top + 20}" width="${WIDTH}" height="24" fill="#FF85B0"/>${hearts.join('')}</svg>`;
  });
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${WIDTH}" height="${HEIGHT * FRAMES}">${frames.join('')}</svg>`;
  return sharp(Buffer.from(svg)).webp({ quality: 90, alphaQuality: 90 }).toBuffer();
}

/** Lays the picture on a band that runs along x; the game shows one frame after the other. */
export async function addPicture(document: Document, node: Node): Promise<void> {
  const [primitive] = node.getMesh()!.listPrimitives();
  const places = primitive.getAttribute('POSITION')!;
  const points = Array.from({ length: places.getCount() }, (_, i) => places.getElement(i, [0, 0, 0]));
  const height = Math.max(...points.map(([, y]) => y));
  const uv = points.map(([x, y]) => [x + 0.5, 0.5 - y / height / 2]);
  const [buffer] = document.getRoot().listBuffers();
  primitive.setAttribute(
    'TEXCOORD_0',
    document.createAccessor().setType('VEC2').setArray(new Float32Array(uv.flat())).setBuffer(buffer),
  );
  const texture = document
    .createTexture('link')
    .setMimeType('image/webp')
    .setImage(await linkPicture());
  const material = primitive.getMaterial()!.setBaseColorTexture(texture).setAlphaMode('BLEND');
  const frame = document
    .createExtension(KHRTextureTransform)
    .createTransform()
    .setScale([1, 1 / FRAMES])
    .setOffset([0, 1 - 1 / FRAMES]);
  material.getBaseColorTextureInfo()!.setExtension('KHR_texture_transform', frame);
}
