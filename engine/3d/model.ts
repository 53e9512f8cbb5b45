import { gunzipSync } from 'fflate';
import { Object3D, Texture } from 'three';
import { MeshoptDecoder } from 'three/examples/jsm/libs/meshopt_decoder.module.js';
import { GLTFLoader, type GLTFLoaderPlugin, type GLTFParser } from 'three/examples/jsm/loaders/GLTFLoader.js';
import { fetchFile, loader } from '../core';
import { Animator } from './animator';
import { BoxCollider } from './collider';
import { buildEffect } from './effect';
import { type Material, StandardMaterial } from './material';
import { Matrix4, Vector4 } from './math';
import { MeshRenderer, SkinnedMeshRenderer } from './meshRenderer';
import { readAnimations } from './modelClips';
import { Node3D } from './node3d';
import { BlendFactor, BlendMode, CullMode, RenderQueue } from './renderState';
import { BONE_LIMIT } from './shaderText';
import { usePlainly } from './texture';

/** A piece of a file's JSON, as the format describes it. */
type GltfJson = GLTFParser['json'];

/** The parts of a glTF file's JSON that models use. */
interface GltfNode {
  name?: string;
  children?: number[];
  mesh?: number;
  skin?: number;
  extras?: GltfJson;
  translation?: [number, number, number];
  rotation?: [number, number, number, number];
  scale?: [number, number, number];
  matrix?: number[];
}

const gltf = new GLTFLoader().setMeshoptDecoder(MeshoptDecoder);
/** Without a page there are no pictures; everything else of a model works. */
const hasPage = typeof document !== 'undefined';

// The library only decodes; trees and materials are made here. So it is told that nodes and clips are empty.
gltf.register(
  (parser) =>
    ({
      name: 'decodeOnly',
      loadNode: async () => new Object3D(),
      loadAnimation: async () => null,
      loadTexture: hasPage ? null : async () => new Texture(),
      parser,
    }) as unknown as GLTFLoaderPlugin,
);

function buildMaterials(parser: GLTFParser): Promise<StandardMaterial[]> {
  return Promise.all(
    (parser.json.materials ?? []).map(async (definition: GltfJson) => {
      const material = new StandardMaterial();
      material.name = definition.name ?? '';
      if (definition.doubleSided) material.cull = CullMode.off;
      if (definition.alphaMode === 'MASK') {
        material.alphaTest = true;
        material.renderQueue = RenderQueue.alphaTest;
      } else if (definition.alphaMode === 'BLEND') {
        material.renderQueue = RenderQueue.transparent;
        material.blend = BlendMode.all;
        material.blendSrc = BlendFactor.sourceAlpha;
        material.blendDst = BlendFactor.oneMinusSourceAlpha;
        material.depthWrite = false;
      }
      const surface = definition.pbrMetallicRoughness ?? {};
      if (surface.baseColorFactor) material.albedoColor = new Vector4(...surface.baseColorFactor);
      const map = surface.baseColorTexture;
      if (!map) return material;
      const tiling = map.extensions?.KHR_texture_transform;
      const texture: Texture | null = await parser.getDependency('texture', map.index);
      if (texture) material.albedoTexture = usePlainly(texture, Boolean(tiling));
      if (tiling) {
        const [sx, sy] = tiling.scale ?? [1, 1];
        const [x, y] = tiling.offset ?? [0, 0];
        material.tilingOffset = new Vector4(sx, sy, x, 1 - sy - y);
      }
      return material;
    }),
  );
}

class ModelBuilder {
  private readonly nodes: Node3D[] = [];
  private readonly json: {
    nodes: GltfNode[];
    meshes: GltfJson[];
    skins: GltfJson[];
    scenes: GltfJson[];
    scene?: number;
  };

  constructor(
    private readonly parser: GLTFParser,
    private readonly path: string,
  ) {
    this.json = parser.json;
  }

  async build(): Promise<Node3D> {
    const { json, parser } = this;
    for (const definition of json.nodes ?? []) this.nodes.push(this.buildNode(definition));
    json.nodes?.forEach((definition, i) => {
      for (const child of definition.children ?? []) this.nodes[i].addChild(this.nodes[child]);
    });
    const materials = await buildMaterials(parser);
    await Promise.all((json.nodes ?? []).map((definition, i) => this.addRenderer(definition, i, materials)));
    const root = this.findRoot();
    this.foldPackedMeshes(root);
    root.forEachNode(addCollider);
    const animator = root.addComponent(Animator);
    for (const [name, clip] of await readAnimations(parser)) animator.addState(name, clip);
    return root;
  }

  private buildNode(definition: GltfNode): Node3D {
    const node = new Node3D();
    node.name = definition.name ?? '';
    node.extras = definition.extras ?? {};
    const { transform } = node;
    if (definition.matrix) {
      const { localPosition: place, localRotation: turn, localScale: size } = transform;
      new Matrix4().fromArray(definition.matrix).decompose(place, turn, size);
      transform.localPosition = place;
      transform.localRotation = turn;
      transform.localScale = size;
    }
    if (definition.translation) transform.setLocalPosition(...definition.translation);
    if (definition.rotation) transform.setLocalRotation(...definition.rotation);
    if (definition.scale) transform.setLocalScale(...definition.scale);
    return node;
  }

  private async addRenderer(definition: GltfNode, index: number, materials: Material[]): Promise<void> {
    if (definition.mesh === undefined) return;
    const mesh = this.json.meshes[definition.mesh];
    const shapes = await this.parser.loadGeometries(mesh.primitives);
    const node = this.nodes[index];
    const isSkinned = definition.skin !== undefined;
    const renderer = node.addComponent(isSkinned ? SkinnedMeshRenderer : MeshRenderer);
    renderer.setShapes(shapes, mesh.extras?.targetNames ?? mesh.primitives[0].targets?.map(String));
    renderer.sharedMaterials = mesh.primitives.map(
      (primitive: { material: number }) => materials[primitive.material] ?? new StandardMaterial(),
    );
    // Only meshes with coordinates of their own for it lie on a light map.
    if (shapes[0].attributes.uv1) {
      const lightmap = lightmapOf(node);
      if (typeof lightmap === 'number') renderer.lightmapIndex = lightmap;
      else renderer.ownLightmap = await fetchLightmap(lightmap);
    }
    if (renderer instanceof SkinnedMeshRenderer) await this.addBones(renderer, definition.skin!);
  }

  private async addBones(renderer: SkinnedMeshRenderer, skinIndex: number): Promise<void> {
    const skin = this.json.skins[skinIndex];
    if (skin.joints.length > BONE_LIMIT)
      throw new Error(`a mesh uses ${skin.joints.length} bones, at most ${BONE_LIMIT} are possible`);
    renderer.bones = skin.joints.map((joint: number) => this.nodes[joint]);
    const binds = await this.parser.getDependency('accessor', skin.inverseBindMatrices);
    renderer.inverseBinds = renderer.bones.map((_, i) => new Matrix4().fromArray(binds.array, i * 16));
  }

  /** A file with one plain root node gives that node; otherwise a new node holds the file's roots. */
  private findRoot(): Node3D {
    const scene = this.json.scenes?.[this.json.scene ?? 0];
    const roots: Node3D[] = (scene?.nodes ?? []).map((i: number) => this.nodes[i]);
    if (roots.length === 1 && roots[0].components.length === 0 && roots[0].numChildren > 0) return roots[0];
    const root = new Node3D();
    root.name = scene?.name || nameOf(this.path);
    for (const node of roots) root.addChild(node);
    return root;
  }

  /**
   * Packing moves the mesh of a node with children into a nameless child with a scale of its own. The game looks
   * for it on the named node, so it goes back there.
   */
  private foldPackedMeshes(root: Node3D): void {
    root.forEachNode((node) => {
      const packed = node.children.find((child) => child.name === '' && child.numChildren === 0);
      const renderer = packed?.getComponent(MeshRenderer);
      if (!packed || !renderer || node.getComponent(MeshRenderer) || node === root) return;
      const { localPosition, localRotation, localScale } = packed.transform;
      const moved = node.addComponent(renderer.constructor as typeof MeshRenderer);
      moved.copyFrom(renderer, (bone) => bone);
      moved.offset = new Matrix4().compose(localPosition, localRotation, localScale);
      packed.destroy();
    });
  }
}

/** The file's name without folders and ending. */
const nameOf = (path: string) => path.replace(/^.*\//, '').replace(/\.\w+$/, '');

/** Meshes lie on the light map that they or a node above them name: one of the scene's by number, or a file. */
function lightmapOf(node: Node3D): number | string {
  for (let at: Node3D | null = node; at; at = at.parent)
    if ('lightmap' in at.extras) return at.extras.lightmap;
  return 0;
}

/** A model without its light would keep the wrong one: it is not there before its light map is. */
async function fetchLightmap(path: string): Promise<Texture | null> {
  const texture = await loader.promise<Texture>(path, 'texture3d');
  if (!texture && hasPage) throw new Error(`its light map ${path} did not load`);
  return texture;
}

function addCollider(node: Node3D): void {
  const wish = node.extras.collider;
  if (!wish) return;
  const collider = node.addComponent(BoxCollider);
  if (wish.size) {
    collider.size.fromArray(wish.size);
    collider.center.fromArray(wish.center ?? [0, 0, 0]);
    return;
  }
  // Without measures the collider is the box around the node's own mesh.
  const renderer = node.getComponent(MeshRenderer);
  const shape = renderer?.shapes[0];
  if (!renderer || !shape) return;
  shape.computeBoundingBox();
  const box = shape.boundingBox!.clone();
  if (renderer.offset) box.applyMatrix4(renderer.offset);
  box.getSize(collider.size);
  box.getCenter(collider.center);
}

/** Makes a model of a glb file's bytes: a template, to be cloned for use. */
export async function parseModel(bytes: ArrayBuffer, path: string): Promise<Node3D> {
  const file = await gltf.parseAsync(bytes, '');
  return new ModelBuilder(file.parser, path).build();
}

/** The built site stores models compressed, as few web servers would do it on the way. */
function unpacked(bytes: ArrayBuffer): ArrayBuffer {
  const file = new Uint8Array(bytes);
  const isPacked = file[0] === 0x1f && file[1] === 0x8b;
  return isPacked ? gunzipSync(file).buffer : bytes;
}

async function fetchModel(address: string, path: string): Promise<Node3D> {
  const response = await fetchFile(address);
  if (/\.json($|\?)/.test(address)) return buildEffect(await response.json(), nameOf(path));
  return parseModel(unpacked(await response.arrayBuffer()), path);
}

/** An effect is an ornament: the game goes on without it. Everything else is waited for. */
function emptyEffect(path: string): Node3D | null {
  if (!path.startsWith('res/effect/')) return null;
  const node = new Node3D();
  node.name = nameOf(path);
  node.addComponent(Animator);
  return node;
}

loader.register('model', fetchModel, emptyEffect);
loader.register('scene3d', fetchModel);
