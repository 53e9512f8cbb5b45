/** The page of shading.test.ts: a sheet in one of the game's materials, and what the graphics card makes of it. */
import { BufferAttribute, BufferGeometry, CubeTexture, DataTexture, LinearFilter, type Texture } from 'three';
import { stage, startEngine } from '../engine/2d';
import {
  Camera,
  DirectionLight,
  MeshRenderer,
  Node3D,
  RenderTarget,
  Scene3D,
  SpotLight,
  Vector2,
  Vector3,
  Vector4,
} from '../engine/3d';
import { BurnMaterial } from '../game/avatar/material/burnMaterial';
import { CartoonMaterial } from '../game/avatar/material/cartoonMaterial';
import { LightMapMaterial } from '../game/avatar/material/lightMapMaterial';
import { MusicMaterial } from '../game/avatar/material/musicMaterial';
import { ReflectionMaterial } from '../game/avatar/material/reflectionMaterial';

const MATERIALS = {
  toon: CartoonMaterial,
  set: LightMapMaterial,
  mirror: ReflectionMaterial,
  note: MusicMaterial,
  burn: BurnMaterial,
};

export interface Shot {
  material: keyof typeof MATERIALS;
  /** Members of the material: numbers, vectors, or the names of textures. */
  values?: Record<string, number | number[] | string>;
  /** The sheet: grey and upright before the camera, 6 m wide, unless said otherwise. */
  normal?: number[];
  color?: number[];
  at?: number[];
  half?: number;
  isFloor?: boolean;
  /** Brightness of sun and spot light, the spot's radius, a baked light, and the time in seconds. */
  sun?: number;
  spot?: { color: number; range: number };
  baked?: number[];
  time?: number;
  /** Place of a camera that looks at the sheet in perspective. */
  eye?: number[];
}

const SIZE = 101;
const FACE = 64;
const CORNERS = [-1, 1, -1, -1, 1, 1, 1, 1, -1, -1, 1, -1];

await startEngine({ canvas: document.querySelector('canvas')!, width: 200, height: 200 });
for (const Kind of Object.values(MATERIALS)) Kind.initShader();

const plain = <T extends Texture>(texture: T): T =>
  Object.assign(texture, { generateMipmaps: false, flipY: false, needsUpdate: true });
const row = (...reds: number[]) =>
  new Uint8Array(reds.flatMap((red) => [red * 255, red * 255, red * 255, 255]));

/** A side of the mirrored room: red and green tell the place on it, blue which side it is. */
function side(number: number): DataTexture {
  const pixels = Array.from({ length: FACE ** 2 }, (_, i) => {
    const place = [(i % FACE) + 0.5, Math.floor(i / FACE) + 0.5].map((v) => (v / FACE) * 255);
    return [...place, number * 40, 255];
  });
  const texture = plain(new DataTexture(new Uint8Array(pixels.flat()), FACE, FACE));
  return Object.assign(texture, { minFilter: LinearFilter, magFilter: LinearFilter });
}
const TEXTURES: Record<string, Texture> = {
  strip: plain(new DataTexture(row(0.1, 0.3, 0.5, 0.7), 4, 1)),
  column: plain(new DataTexture(row(0.2, 0.8), 1, 2)),
  grey: plain(new DataTexture(row(0.5), 1, 1)),
  room: Object.assign(plain(new CubeTexture([0, 1, 2, 3, 4, 5].map(side))), {
    minFilter: LinearFilter,
  }),
};

function memberOf(value: number | number[] | string): unknown {
  if (typeof value === 'string') return TEXTURES[value];
  if (typeof value === 'number') return value;
  return new { 2: Vector2, 3: Vector3, 4: Vector4 }[value.length as 2 | 3 | 4](
    ...(value as [number, number, number, number]),
  );
}

function sheet({ normal = [0, 0, 1], color = [0.5, 0.5, 0.5, 1], half = 3, isFloor }: Shot): BufferGeometry {
  const corners = [0, 1, 2, 3, 4, 5].map((i) => CORNERS.slice(i * 2, i * 2 + 2));
  const attributes = {
    position: corners.map(([x, y]) => (isFloor ? [x * half, 0, -y * half] : [x * half, y * half, 0])),
    normal: corners.map(() => normal),
    uv: corners.map(([x, y]) => [(x + 1) / 2, (1 - y) / 2]),
    color: corners.map(() => color),
  };
  const geometry = new BufferGeometry();
  for (const [name, values] of Object.entries(attributes))
    geometry.setAttribute(name, new BufferAttribute(new Float32Array(values.flat()), values[0].length));
  return geometry;
}

/** The colour in the middle of the picture, and where the middle of what it shows lies, from -1 to 1. */
function shoot(shot: Shot): { color: number[]; place: number[] } {
  const { material: kind, values = {}, at = [0, 0, 0], sun = 1, spot, baked, time, eye } = shot;
  const scene = stage.root.addChild(new Scene3D());
  const renderer = scene.addChild(new Node3D()).addComponent(MeshRenderer);
  const [x, y, z] = at;
  renderer.owner.transform.setLocalPosition(x, y, z);
  renderer.setShapes([sheet(shot)]);
  const material = new MATERIALS[kind]();
  for (const [name, value] of Object.entries(values)) Object.assign(material, { [name]: memberOf(value) });
  renderer.sharedMaterial = material;
  if (baked) renderer.ownLightmap = plain(new DataTexture(new Uint8Array(baked.map((v) => v * 255)), 1, 1));
  const light = scene.addChild(new DirectionLight());
  light.color.setRGB(sun, sun, sun);
  light.transform.setLocalRotationEuler(0, 0, 0);
  if (spot) {
    scene.addChild(new SpotLight());
    scene.shaderValues.set('u_SpotLight.color', new Vector3().setScalar(spot.color));
    scene.shaderValues.set('u_SpotLight.range', spot.range);
    scene.shaderValues.set('u_SpotLight.position', new Vector3());
  }
  if (time !== undefined) scene.shaderValues.set('u_Time', time);

  const camera = scene.addChild(new Camera());
  camera.orthographic = !eye;
  camera.orthographicVerticalSize = 2;
  // Notes are warped by where they lie in the picture, so the camera stays.
  camera.transform.setLocalPosition(
    ...((eye ?? [kind === 'note' ? 0 : x, 0, 5]) as [number, number, number]),
  );
  if (eye) camera.transform.lookAt(new Vector3(x, y, z));
  camera.renderTarget = new RenderTarget(SIZE, SIZE);
  camera.render();
  const pixels = camera.renderTarget.readPixels();
  scene.destroy();
  const middle = (SIZE ** 2 - 1) / 2;
  const shown = Array.from({ length: SIZE ** 2 }, (_, i) => i).filter((i) => pixels[i * 4 + 3] > 100);
  const mean = (part: (i: number) => number) => shown.reduce((sum, i) => sum + part(i), 0) / shown.length;
  const place = [mean((i) => i % SIZE), SIZE - 1 - mean((i) => Math.floor(i / SIZE))];
  return {
    color: [...pixels.slice(middle * 4, middle * 4 + 4)].map((v) => v / 255),
    place: place.map((v) => ((v + 0.5) / SIZE) * 2 - 1),
  };
}

Object.assign(window, { shoot });
