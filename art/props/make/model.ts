/*
 * Shapes a prop in memory and writes it as a glTF model. buildProp gathers the pieces into one
 * mesh, then thins, lights and bends it and adds the face, still in centimetres; writeProp turns
 * the result into nodes, skin and animations in metres. The joints pass between them, listing each
 * bone's parent and absolute place, and a parent has to come before its children. A prop without
 * bones goes through the same skinning and is then stripped to a plain mesh.
 */
import {
  type Accessor,
  type Document,
  Document as GltfDocument,
  Logger,
  type Node,
} from '@gltf-transform/core';
import { prune } from '@gltf-transform/functions';
import { palette } from '../../heroine/make/colors';
import { skinnedMesh } from '../../heroine/make/glb';
import type { Mesh } from '../../heroine/make/mesh';
import { saveModel } from '../../heroine/make/saveModel';
import type { Joints } from '../../heroine/make/skeleton';
import { smooth, subtract, type Vec } from '../../math';
import colors from '../data/colors.json' with { type: 'json' };
import { Face } from './face';
import type { PropData } from './kinds';
import { paintLight } from './light';
import { quaternion, restFace, tracksOf } from './motion';
import { makeAll, mendNormals, type Shapes } from './pieces';
import { addPicture, strip } from './strip';

const METRE = 100;
const ROOT = 'root';

export interface Built {
  mesh: Mesh;
  joints: Joints;
}

/** Shapes a prop: its pieces, the light on them, and its face. */
export async function buildProp(data: PropData, shapes: Shapes): Promise<Built> {
  const paint = palette('rose', { ...colors, ...data.colors });
  const joints: Joints = {};
  for (const [name, [parent, ...at]] of Object.entries(data.bones ?? {})) joints[name] = { parent, at };
  const { detail = 1 } = data;
  const mesh = await makeAll(data.pieces, { paint, bone: data.bones?.body ? 'body' : ROOT, shapes, detail });
  if (data.strip) mesh.append(strip(data.strip, paint));
  mendNormals(mesh);
  // detail multiplies both columns and rows, so the budget grows with its square: 900 at detail
  // 1.5 becomes 2025.
  if (!data.ordered) await mesh.simplify(Math.round((data.triangles ?? 900) * detail ** 2));
  paintLight(mesh, data.light ?? 'soft');
  if (data.bend) bend(mesh, data.bend);
  // Comes last so that the face is neither thinned nor darkened, while cheeks can blend into the
  // lit colours of the body.
  if (data.face) {
    const face = new Face(mesh, data.face, paint);
    mesh.append(face.mesh);
    // Needs a bone called top in data.bones, since writeProp looks the parent up.
    for (const [name, at] of Object.entries(face.bones)) joints[name] = { parent: 'top', at };
  }
  return { mesh, joints };
}

/**
 * Shares out only what body carries, and the sum stays the same. For a bend from 10 to 30, a
 * vertex at height 15 lies a quarter of the way, so top gets about 0.16 and body 0.84.
 */
function bend(mesh: Mesh, [from, to]: [number, number]): void {
  mesh.weights = mesh.weights.map((weights, i) =>
    weights.flatMap(([bone, share]): [string, number][] => {
      if (bone !== 'body') return [[bone, share]];
      const top = smooth(from, to, mesh.positions[i][1]);
      return [
        ['body', share * (1 - top)],
        ['top', share * top],
      ];
    }),
  );
}

/** Writes a prop as a model: one node that holds the bones, if it has any, and then its mesh. */
export async function writeProp(file: string, id: string, data: PropData, built: Built): Promise<number> {
  const document = new GltfDocument().setLogger(new Logger(Logger.Verbosity.WARN));
  document.createBuffer();
  const model = document.createNode(id);
  document.createScene(id).addChild(model);
  if (data.collider) {
    const [width, height, depth] = data.collider;
    const middle = (data.colliderY ?? 0) + height / 2;
    model.setExtras({
      collider: { size: [width / METRE, height / METRE, depth / METRE], center: [0, middle / METRE, 0] },
    });
  }
  const size = data.size ?? 1;
  const root = document.createNode(ROOT).setScale([size, size, size]);
  const nodes: Record<string, Node> = { [ROOT]: root };
  const joints: Joints = { [ROOT]: { parent: '', at: [0, 0, 0] }, ...built.joints };
  for (const [name, { parent, at }] of Object.entries(built.joints)) {
    // glTF wants a place relative to the parent: a bone at height 50 cm on a parent at 20 becomes
    // 0.3 m.
    nodes[name] = document.createNode(name).setTranslation(metres(subtract(at, joints[parent].at)));
    nodes[parent].addChild(nodes[name]);
    const [size, turn] = [restFace[`${name}.size`], restFace[`${name}.turn`]];
    if (size) nodes[name].setScale(size as [number, number, number]);
    if (turn) nodes[name].setRotation(quaternion(turn) as [number, number, number, number]);
  }
  const skin = skinnedMesh(
    document,
    { name: 'mesh', surface: data.surface ?? 'cloth', mesh: built.mesh },
    joints,
    nodes,
  );
  // A skinned mesh ignores the transform of its own node, so size works through the root bone;
  // without bones it goes on the mesh node.
  if (data.bones) {
    model.addChild(root).addChild(skin);
    addMotions(document, data, joints, nodes);
  } else model.addChild(withoutBones(document, skin).setScale([size, size, size]));
  if (data.strip?.picture) await addPicture(document, skin);
  for (const [name, at] of Object.entries(data.points ?? {}))
    model.addChild(document.createNode(name).setTranslation(metres(at)));
  // keepLeaves keeps the empty nodes made from points, which pruning would otherwise remove.
  await document.transform(prune({ keepLeaves: true, keepExtras: true }));
  return saveModel(document, file, { position: 13, level: 'high', ordered: data.ordered });
}

const metres = (p: Vec): [number, number, number] => [p[0] / METRE, p[1] / METRE, p[2] / METRE];

/**
 * Removes the joint and weight attributes along with the skin; the first primitive must have both,
 * or this throws.
 */
function withoutBones(document: Document, node: Node): Node {
  const [primitive] = node.getMesh()!.listPrimitives();
  for (const name of ['JOINTS_0', 'WEIGHTS_0']) primitive.getAttribute(name)!.dispose();
  for (const skin of document.getRoot().listSkins()) skin.dispose();
  return node;
}

function addMotions(document: Document, data: PropData, joints: Joints, nodes: Record<string, Node>): void {
  const [buffer] = document.getRoot().listBuffers();
  const accessor = (type: 'SCALAR' | 'VEC3' | 'VEC4', values: number[]) =>
    document.createAccessor().setType(type).setArray(new Float32Array(values)).setBuffer(buffer);
  for (const [name, motion] of Object.entries(data.motions ?? {})) {
    const animation = document.createAnimation(name).setExtras({ loop: motion.loop ?? false });
    const inputs = new Map<number, Accessor>();
    for (const { bone, path, times, values } of tracksOf(motion, new Set(Object.keys(joints)))) {
      // The root's parent is no joint, so its rest place falls back to the origin.
      const rest = metres(subtract(joints[bone].at, joints[joints[bone].parent]?.at ?? [0, 0, 0]));
      // A channel replaces the node's translation, so moves, given in centimetres from the rest
      // place, get that place added: 5 cm on a rest of 0.3 m gives 0.35 m.
      const full = path === 'translation' ? values.map((v) => metres(v).map((m, k) => m + rest[k])) : values;
      const input = inputs.get(times.length) ?? accessor('SCALAR', times);
      inputs.set(times.length, input);
      const sampler = document
        .createAnimationSampler()
        .setInput(input)
        .setOutput(accessor(path === 'rotation' ? 'VEC4' : 'VEC3', full.flat()))
        .setInterpolation('LINEAR');
      const channel = document.createAnimationChannel().setTargetNode(nodes[bone]).setTargetPath(path);
      animation.addSampler(sampler).addChannel(channel.setSampler(sampler));
    }
  }
}
