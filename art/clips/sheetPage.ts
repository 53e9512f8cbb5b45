/** The page that draws clips: the dressed heroine at several moments of each. Driven by sheet.ts. */
import {
  Color,
  CylinderGeometry,
  LinearSRGBColorSpace,
  Mesh,
  MeshBasicMaterial,
  type Object3D,
  PerspectiveCamera,
  Quaternion,
  Scene,
  Vector3,
  WebGLRenderer,
} from 'three';
import { type Clip, type ClipFile, decodeClip } from '../../engine/clipFile';
import { loadFigure } from '../heroine/show/figure';
import { Springs } from './sheetSprings';

export interface SheetOrder {
  models: string[];
  /**
   * The times must ascend, because draw plays each row forward once. Every row needs as many as
   * the first, which sets the width of the canvas.
   */
  rows: { body?: ClipFile; face?: ClipFile; yaw: number; times: number[] }[];
  cell: [number, number];
  /** Height of the point looked at, and how much is seen, both in metres. */
  look: number;
  tall: number;
}

interface Part {
  nodes: Map<string, Object3D>;
  face?: Mesh;
}

const STEP = 1 / 60;
/** It goes with the camera: she shall look well from all sides. */
const light = new Vector3(0.32, 0.5, 0.9).normalize();

async function loadPart(url: string, scene: Scene): Promise<Part> {
  const { group, nodes } = await loadFigure(url, light);
  const part: Part = { nodes };
  // If several meshes of a model have morph targets, the last one visited becomes the face.
  group.traverse((node) => {
    if ((node as Mesh).morphTargetDictionary) part.face = node as Mesh;
  });
  scene.add(group);
  return part;
}

/**
 * Finds the two keys around a share of the clip, and how far it is from one to the other. The keys
 * are evenly spaced, with size numbers each. Five keys at share 0.6 give at = 2.4, so keys 2 and 3
 * with 0.4 between them. At share 1 the pair is the last two keys with 1, and a single key is
 * paired with itself.
 */
function sample(values: Float32Array, size: number, share: number): [number[], number[], number] {
  const last = values.length / size - 1;
  const at = share * last;
  const i = Math.max(0, Math.min(last - 1, Math.floor(at)));
  const read = (k: number): number[] => Array.from(values.subarray(k * size, (k + 1) * size));
  return [read(i), read(Math.min(last, i + 1)), at - i];
}

function pose(part: Part, clip: Clip, share: number): void {
  for (const [name, values] of Object.entries(clip.rotations)) {
    const [a, b, u] = sample(values, 4, share);
    // The whole clip goes to every part, so names that a part has no node for are passed over.
    part.nodes.get(name)?.quaternion.fromArray(a).slerp(new Quaternion().fromArray(b), u);
  }
  for (const [name, values] of Object.entries(clip.positions)) {
    const [a, b, u] = sample(values, 3, share);
    part.nodes.get(name)?.position.fromArray(a.map((v, i) => v + (b[i] - v) * u));
  }
}

function express(part: Part, clip: Clip, share: number): void {
  const { face } = part;
  if (!face?.morphTargetDictionary || !face.morphTargetInfluences) return;
  // Morphs that this clip doesn't name would otherwise keep the strength an earlier row gave them.
  face.morphTargetInfluences.fill(0);
  for (const [name, values] of Object.entries(clip.morphs)) {
    const [a, b, u] = sample(values, 1, share);
    const target = face.morphTargetDictionary[name];
    if (target !== undefined) face.morphTargetInfluences[target] = a[0] + (b[0] - a[0]) * u;
  }
}

/**
 * Times before the start hold the first pose and times past the end the last one; nothing loops
 * here.
 */
const shareOf = (time: number, { seconds }: Clip): number => Math.min(1, Math.max(0, time / seconds));

async function draw(order: SheetOrder): Promise<string> {
  const [width, height] = order.cell;
  const canvas = document.createElement('canvas');
  // The cells are drawn one after another and read out together at the end, so the buffer has to
  // outlast each render.
  const renderer = new WebGLRenderer({ canvas, antialias: true, preserveDrawingBuffer: true });
  renderer.outputColorSpace = LinearSRGBColorSpace;
  renderer.setSize(width * order.rows[0].times.length, height * order.rows.length, false);
  // Each render clears before it draws; the scissor keeps that to its own cell, so finished ones
  // survive.
  renderer.setScissorTest(true);
  const scene = new Scene();
  scene.background = new Color().setStyle('#e3e4f6', LinearSRGBColorSpace);
  const parts = await Promise.all(
    order.models.map((model) => loadPart(`/res/model/heroine/${model}.glb`, scene)),
  );
  const springs = new Springs(parts.map(({ nodes }) => nodes));
  const food = new Mesh(
    new CylinderGeometry(0.015, 0.05, 0.07, 12),
    new MeshBasicMaterial({ color: 0xffb020 }),
  );
  // The distance at which a view of 24 degrees is exactly tall high at the point looked at: for 2
  // metres, 1 / tan 12°, about 4.7 metres.
  const far = order.tall / 2 / Math.tan((12 * Math.PI) / 180);
  const camera = new PerspectiveCamera(24, width / height, far * 0.6, far * 1.8);

  order.rows.forEach((row, line) => {
    const body = row.body && decodeClip(row.body);
    const face = row.face && decodeClip(row.face);
    const angle = (row.yaw * Math.PI) / 180;
    camera.position.set(Math.sin(angle) * far, order.look + far * 0.06, Math.cos(angle) * far);
    camera.lookAt(0, order.look, 0);
    food.removeFromParent();
    for (const hand of ['FoodLeft', 'FoodRight'])
      if (body?.rotations[hand]) parts[0].nodes.get(hand)!.add(food);
    // Hair and cloth must not carry their swing over from the row before.
    springs.reset();
    let shown = 0;
    // The 0.6 seconds before the start are about 36 steps in the first pose, in which the springs
    // settle before anything is drawn.
    for (let time = -0.6; shown < row.times.length; time += STEP) {
      for (const part of parts) {
        if (body) pose(part, body, shareOf(time, body));
        if (face) express(part, face, shareOf(time, face));
      }
      // The springs read joints in world space, so the new pose has to reach the matrices first.
      scene.updateMatrixWorld(true);
      springs.step();
      if (time < row.times[shown]) continue;
      // WebGL counts y from the bottom, so the first row gets the highest offset: 520 with three
      // rows of 260.
      const y = height * (order.rows.length - 1 - line);
      renderer.setViewport(width * shown, y, width, height);
      renderer.setScissor(width * shown, y, width, height);
      renderer.render(scene, camera);
      shown++;
    }
  });
  const picture = canvas.toDataURL('image/png');
  renderer.dispose();
  // Gives the context back at once, as browsers keep only a limited number alive.
  renderer.forceContextLoss();
  return picture;
}

// Names in a module are not global, so draw is put on the window to be callable from outside.
Object.assign(window, { draw });
