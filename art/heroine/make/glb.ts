/*
 * Builds a glTF document from a model's layers and saves it as a file. The shared bones and the
 * model's own joints become a tree of nodes first, because the skins, the morph targets' meshes
 * and the idle clip are then attached to those nodes by name. Positions arrive in centimetres, are
 * reshaped by the growth functions and are divided by 100 only when they are written. Joints carry
 * no rest rotation, which both the node offsets and the inverse bind matrices depend on.
 */
import { type Accessor, Document, Logger, type Node } from '@gltf-transform/core';
import { subtract, type Vec } from '../../math';
import type { Track } from './idle';
import { type Mesh, strongest } from './mesh';
import { carriedBy, grown, grownLayer } from './proportions';
import { saveModel } from './saveModel';
import { bones, type Joints } from './skeleton';

/** How the toon shader treats a surface. */
export type Surface = 'skin' | 'face' | 'hair' | 'cloth' | 'shiny' | 'glass';

export interface Layer {
  name: string;
  surface: Surface;
  mesh: Mesh;
  /** Position of every vertex in each expression. */
  morphs?: Record<string, Vec[]>;
  /** Triangles are drawn in this very order. */
  ordered?: boolean;
}

export interface Model {
  id: string;
  layers: Layer[];
  /** Bones and points beyond the common ones. */
  joints?: Joints;
  /** The bone that carries all of it, for things with a shape of their own. */
  carrier?: string;
  /** The model's own endless clip "idle". */
  idle?: Track[];
}

/**
 * Model units in one metre, the unit of glTF.
 */
const METRE = 100;
/** Boxes (m) around the points of her body that feel taps. */
const TOUCHED: Record<string, [number, number, number]> = {
  Click_head: [0.36, 0.4, 0.36],
  Click_body: [0.42, 0.5, 0.36],
  Click_foot: [0.42, 0.94, 0.36],
};
/**
 * Surfaces not listed here are drawn from both sides.
 */
const singleSided = new Set<Surface>(['skin']);

/** Writes a model: first the skeleton, then one skinned mesh for each layer. Returns the size in bytes. */
export async function writeModel(file: string, model: Model): Promise<number> {
  const document = new Document().setLogger(new Logger(Logger.Verbosity.WARN));
  // Has to come before any accessor, since the helpers below take the first buffer of the
  // document.
  document.createBuffer();
  const scene = document.createScene(model.id);
  // The common bones always go through `grown`; only the model's own joints and its layers follow
  // the carrier when there is one.
  const place = model.carrier ? carriedBy(bones[model.carrier].at) : grown;
  const joints: Joints = {};
  for (const [name, { parent, at }] of Object.entries(bones)) joints[name] = { parent, at: grown(at) };
  for (const [name, { parent, at }] of Object.entries(model.joints ?? {}))
    joints[name] = { parent, at: place(at) };
  const root = document.createNode('root');
  scene.addChild(root);
  const nodes: Record<string, Node> = { root };
  // Parents must be listed before their children, as a child is hung on a node that already
  // exists.
  for (const [name, { parent, at }] of Object.entries(joints)) {
    // Node translations are relative to the parent: a joint at height 130 under one at 100 gets
    // 0.3. The root has no entry among the joints and counts as the origin.
    const offset = subtract(at, joints[parent]?.at ?? [0, 0, 0]).map((v) => v / METRE);
    nodes[name] = document.createNode(name).setTranslation(offset as [number, number, number]);
    nodes[parent].addChild(nodes[name]);
    if (TOUCHED[name]) nodes[name].setExtras({ collider: { size: TOUCHED[name] } });
  }
  // Layers get the same `place` as the model's own joints, so that the mesh and those joints stay
  // aligned.
  for (const layer of model.layers)
    scene.addChild(skinnedMesh(document, grownLayer(layer, place), joints, nodes));
  if (model.idle) addClip(document, 'idle', model.idle, nodes);

  // One ordered layer sets the option for the whole file.
  const ordered = model.layers.some((layer) => layer.ordered);
  return saveModel(document, file, { position: 14, level: 'medium', ordered });
}

function addClip(document: Document, name: string, tracks: Track[], nodes: Record<string, Node>): void {
  const clip = document.createAnimation(name);
  const accessor = (type: 'SCALAR' | 'VEC4', values: number[]) =>
    document
      .createAccessor()
      .setType(type)
      .setArray(new Float32Array(values))
      .setBuffer(document.getRoot().listBuffers()[0]);
  // Each track turns one node. Its rotations are quaternions laid flat, four numbers for each
  // entry in `times`.
  for (const { node, times, rotations } of tracks) {
    const sampler = document
      .createAnimationSampler()
      .setInput(accessor('SCALAR', times))
      .setOutput(accessor('VEC4', rotations));
    const channel = document
      .createAnimationChannel()
      .setTargetNode(nodes[node])
      .setTargetPath('rotation')
      .setSampler(sampler);
    clip.addSampler(sampler).addChannel(channel);
  }
}

export function skinnedMesh(
  document: Document,
  layer: Layer,
  joints: Joints,
  nodes: Record<string, Node>,
): Node {
  const { mesh, name } = layer;
  const count = mesh.positions.length;
  const buffer = document.getRoot().listBuffers()[0];
  const accessor = (
    type: 'SCALAR' | 'VEC3' | 'VEC4' | 'MAT4',
    array: Float32Array | Uint8Array | Uint16Array,
    normalized = false,
  ): Accessor =>
    document.createAccessor().setType(type).setArray(array).setNormalized(normalized).setBuffer(buffer);

  // The skin lists only bones that this layer uses, in order of first use. A vertex stores the
  // position in this list, which one byte limits to 256 bones.
  const used: string[] = [];
  const boneIndices = new Uint8Array(count * 4);
  const shares = new Float32Array(count * 4);
  for (const [vertex, weights] of mesh.weights.entries())
    for (const [k, [bone, share]] of strongest(weights).entries()) {
      if (!nodes[bone]) throw new Error(`${name}: there is no bone "${bone}"`);
      if (!used.includes(bone)) used.push(bone);
      // Each vertex owns four slots: the second bone of vertex 2 goes to slot 9. More than four
      // weights would run into the next vertex; slots left over stay at bone 0 with share 0.
      boneIndices[vertex * 4 + k] = used.indexOf(bone);
      shares[vertex * 4 + k] = share;
    }
  const metres = (points: Vec[]) => new Float32Array(points.flat().map((v) => v / METRE));
  // Clamped before rounding, because a byte array would wrap values over 255 around. A channel of
  // 0.5 becomes 128, and 1.2 becomes 255.
  const bytes = mesh.colors.flatMap((color) =>
    color.map((v) => Math.round(Math.min(1, Math.max(0, v)) * 255)),
  );
  // The indices have 16 bits and glTF reserves the highest value, so a layer can hold at most
  // 65,535 vertices. Colours need four channels to fit VEC4.
  const primitive = document
    .createPrimitive()
    .setAttribute('POSITION', accessor('VEC3', metres(mesh.positions)))
    .setAttribute('NORMAL', accessor('VEC3', new Float32Array(mesh.normals.flat())))
    .setAttribute('COLOR_0', accessor('VEC4', new Uint8Array(bytes), true))
    .setAttribute('JOINTS_0', accessor('VEC4', boneIndices))
    .setAttribute('WEIGHTS_0', accessor('VEC4', shares))
    .setIndices(accessor('SCALAR', new Uint16Array(mesh.triangles)))
    .setMaterial(document.createMaterial(layer.surface).setDoubleSided(!singleSided.has(layer.surface)));
  const shape = document.createMesh(name).addPrimitive(primitive);
  if (layer.morphs) {
    const names = Object.keys(layer.morphs);
    for (const [morph, points] of Object.entries(layer.morphs)) {
      // glTF wants offsets from the base mesh, while the layer holds full positions. Each list
      // must therefore have the vertices of the mesh in the same order.
      const moves = metres(points.map((p, i) => subtract(p, mesh.positions[i])));
      primitive.addTarget(
        document.createPrimitiveTarget(morph).setAttribute('POSITION', accessor('VEC3', moves)),
      );
    }
    // The names stand in the order in which the targets were added, and the zero weights make the
    // model start neutral.
    shape.setExtras({ targetNames: names }).setWeights(names.map(() => 0));
  }
  // Matrices column by column, with the translation in the last four numbers. As no joint is
  // rotated at rest, undoing its position is enough: a height of 120 gives -1.2.
  const inverseBinds = used.flatMap((bone) => [
    1,
    0,
    0,
    0,
    0,
    1,
    0,
    0,
    0,
    0,
    1,
    0,
    ...joints[bone].at.map((v) => -v / METRE),
    1,
  ]);
  const skin = document
    .createSkin()
    .setInverseBindMatrices(accessor('MAT4', new Float32Array(inverseBinds)))
    .setSkeleton(nodes.root);
  // The same order as the matrices and the stored bone indices; changing one of the three alone
  // would tie vertices to the wrong bones.
  for (const bone of used) skin.addJoint(nodes[bone]);
  return document.createNode(name).setMesh(shape).setSkin(skin);
}
