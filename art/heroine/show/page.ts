/** The page that draws her: dressed figures in poses, each in its own field of the picture. Driven by studio.ts. */
import {
  Box3,
  Color,
  Group,
  LinearSRGBColorSpace,
  Matrix4,
  type Mesh,
  type Object3D,
  PerspectiveCamera,
  Quaternion,
  Scene,
  Vector3,
  WebGLRenderer,
} from 'three';
import { type Clip, type ClipFile, decodeClip } from '../../../engine/clipFile';
import { GRIP } from '../../../game/avatar/grip';
import { loadFigure } from './figure';
import { Swinging } from './swinging';

export interface View {
  /** Model ids, or paths of other files. */
  models: string[];
  /** A clip of res/clip, or a clip itself, and the moment in seconds. */
  clip?: string | ClipFile;
  time?: number;
  /** Weights of the face's morph targets. */
  face?: Record<string, number>;
  /** Degrees that she turns; the camera looks along -z from `tilt` degrees above. */
  yaw?: number;
  tilt?: number;
  /** Any other turn of the models: degrees about x, y and z. */
  turn?: number[];
  /** Point in the middle and the height seen, in metres. */
  look?: number[];
  tall?: number;
  /** Without these, the picture shows the whole model of this number, but no more than `tall` of it from the top. */
  fit?: number | 'all';
  /** Fit only her left half: earrings hang far apart. */
  half?: boolean;
  /** Light from the camera: so near, the edges of shadows would show the triangles. */
  frontLit?: boolean;
}

export interface Order {
  cell: [number, number];
  columns: number;
  views: View[];
  transparent?: boolean;
}

interface Part {
  group: Group;
  nodes: Map<string, Object3D>;
}

const FIELD_OF_VIEW = 20;
const light = new Vector3();

const load = (model: string): Promise<Part> =>
  loadFigure(model.startsWith('/') ? model : `/res/model/heroine/${model}.glb`, light);

/** Closes her right hand around what she holds. */
function grip(parts: Part[]): void {
  if (!parts.some(({ group }) => group.getObjectByName('held'))) return;
  for (const { nodes } of parts) nodes.get('Bip001 R Finger0')?.quaternion.set(...GRIP);
}

const clips = new Map<string, Clip>();
async function readClip(name: string): Promise<Clip> {
  let clip = clips.get(name);
  if (!clip) {
    clip = decodeClip(await (await fetch(`/res/clip/${name}.json`)).json());
    clips.set(name, clip);
  }
  return clip;
}

function pose(parts: Part[], clip: Clip, time: number): void {
  const at = (values: Float32Array, size: number): [number, number, number] => {
    const place = (Math.max(0, time) / clip.seconds) * (values.length / size - 1);
    const i = Math.min(Math.floor(place), values.length / size - 1);
    return [i * size, Math.min(i + 1, values.length / size - 1) * size, place - i];
  };
  const next = new Quaternion();
  for (const { nodes } of parts) {
    for (const [name, values] of Object.entries(clip.rotations)) {
      const [a, b, t] = at(values, 4);
      nodes.get(name)?.quaternion.fromArray(values, a).slerp(next.fromArray(values, b), t);
    }
    for (const [name, values] of Object.entries(clip.positions)) {
      const [a, b, t] = at(values, 3);
      nodes.get(name)?.position.fromArray(values, a).lerp(new Vector3().fromArray(values, b), t);
    }
  }
}

function express(parts: Part[], weights: Record<string, number>): void {
  for (const { group } of parts)
    group.traverse((node) => {
      const { morphTargetDictionary: names, morphTargetInfluences: values } = node as Mesh;
      if (names && values)
        for (const [name, weight] of Object.entries(weights)) if (name in names) values[names[name]] = weight;
    });
}

async function figure(view: View): Promise<Group> {
  const parts = await Promise.all(view.models.map(load));
  const group = new Group();
  for (const part of parts) group.add(part.group);
  for (const [i, { nodes }] of parts.entries()) {
    const id = view.models[i].replace(/^.*\/|\.glb$/g, '');
    const hidden = parts.some((hat) => hat.nodes.has('Closed') && !hat.nodes.has(`Opening_${id}`));
    if (hidden && nodes.has('above')) nodes.get('above')!.visible = false;
  }
  if (view.face) express(parts, view.face);
  if (view.clip) {
    const clip = typeof view.clip === 'string' ? await readClip(view.clip) : decodeClip(view.clip);
    const time = view.time ?? 0;
    const swinging = new Swinging(parts.map(({ nodes }) => nodes));
    for (let t = time - 0.8; t <= time + 1e-6; t += 1 / 60) {
      pose(parts, clip, t);
      grip(parts);
      group.updateMatrixWorld(true);
      swinging.step();
    }
  }
  const [x, y, z] = (view.turn ?? [0, view.yaw ?? 0, 0]).map((degrees) => (degrees * Math.PI) / 180);
  group.rotation.set(x, y, z, 'ZYX');
  return group;
}

/** Where to look, and how much to show, to have a model fill the picture. */
function frame(
  model: Object3D,
  tilt: number,
  half = false,
  most = Number.POSITIVE_INFINITY,
): { look: number[]; tall: number } {
  const box = new Box3();
  const point = new Vector3();
  const camera = new Matrix4().makeRotationX(tilt);
  model.traverse((node) => {
    const mesh = node as Mesh;
    if (!mesh.isMesh) return;
    for (let i = 0; i < mesh.geometry.getAttribute('position').count; i++) {
      mesh.getVertexPosition(i, point);
      if (!half || point.x > 0) box.expandByPoint(point.applyMatrix4(mesh.matrixWorld).applyMatrix4(camera));
    }
  });
  const size = box.getSize(new Vector3());
  const middle = box.getCenter(new Vector3());
  const tall = Math.min(Math.max(size.x, size.y), most);
  if (size.y > tall) middle.y = box.max.y - tall / 2;
  // things in front of the middle look bigger, so leave them room
  return { look: middle.applyMatrix4(camera.invert()).toArray(), tall: tall * 1.06 + size.z * 0.12 };
}

async function draw(order: Order): Promise<string> {
  const [width, height] = order.cell;
  const rows = Math.ceil(order.views.length / order.columns);
  const canvas = document.createElement('canvas');
  const renderer = new WebGLRenderer({ canvas, antialias: true, alpha: true, preserveDrawingBuffer: true });
  renderer.outputColorSpace = LinearSRGBColorSpace;
  renderer.setSize(width * order.columns, height * rows, false);
  renderer.setScissorTest(true);
  for (const [i, view] of order.views.entries()) {
    const scene = new Scene();
    scene.background = order.transparent ? null : new Color().setStyle('#e3e4f6', LinearSRGBColorSpace);
    const models = await figure(view);
    scene.add(models);
    scene.updateMatrixWorld(true);
    const camera = new PerspectiveCamera(FIELD_OF_VIEW, width / height, 0.1, 50);
    const tilt = ((view.tilt ?? 0) * Math.PI) / 180;
    const { look, tall } =
      view.fit === undefined
        ? { look: view.look ?? [0, 0.84, 0], tall: view.tall ?? 1.8 }
        : frame(view.fit === 'all' ? models : models.children[view.fit], tilt, view.half, view.tall);
    const far = tall / 2 / Math.tan((FIELD_OF_VIEW * Math.PI) / 360);
    const [x, y, z] = look;
    camera.position.set(x, y + far * Math.sin(tilt), z + far * Math.cos(tilt));
    camera.lookAt(x, y, z);
    camera.updateMatrixWorld();
    if (view.frontLit) light.set(0, 0.08, 1).normalize();
    else light.set(0.32, 0.5, 0.9).normalize().transformDirection(camera.matrixWorldInverse);
    const [left, bottom] = [width * (i % order.columns), height * (rows - 1 - Math.floor(i / order.columns))];
    renderer.setViewport(left, bottom, width, height);
    renderer.setScissor(left, bottom, width, height);
    renderer.render(scene, camera);
    scene.traverse((node) => (node as Mesh).geometry?.dispose());
  }
  const picture = canvas.toDataURL('image/png');
  renderer.dispose();
  renderer.forceContextLoss();
  return picture;
}

Object.assign(window, { draw });
