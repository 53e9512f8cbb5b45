/*
 * Packs one file of a lit set into a binary glTF. The file's patches give the colours of a
 * palette, then a writer walks the tree of nodes and turns the patches of each into meshes with
 * two sets of texture coordinates, one for colour and one for the light map. Nodes are matched by
 * identity, so they must be the very objects that buildScene visited. Reordering, quantizing and
 * compression come last, once the document is complete.
 */
import {
  type Document,
  Document as GltfDocument,
  type Scene as GltfScene,
  Logger,
  type Material,
  type Node,
  NodeIO,
} from '@gltf-transform/core';
import { ALL_EXTENSIONS, EXTMeshoptCompression, EXTTextureWebP } from '@gltf-transform/extensions';
import { quantize, reorder } from '@gltf-transform/functions';
import { MeshoptDecoder, MeshoptEncoder } from 'meshoptimizer';
import { scale, subtract, type Vec } from '../../math';
import { type Chart, pixelOf, WHITE } from './charts';
import type { SetFile, SetNode } from './kinds';
import { Palette } from './palette';
import { origins, type Patch } from './scene';

export interface Lit {
  patches: Patch[];
  /**
   * A patch without a chart is given full light from the white corner.
   */
  chartOf: (patch: Patch) => Chart | undefined;
  /** Side of a light map in pixels, and how many there are. */
  mapSize: number;
  maps: number;
  /**
   * Looked up by the picture name of a node; the bytes must be WebP, as they are labelled so
   * unseen.
   */
  pictures: Record<string, Buffer>;
}

/** Writes one file of a set; returns its bytes. */
export async function writeFile(id: string, file: SetFile, lit: Lit): Promise<Uint8Array> {
  // The encoder is WebAssembly and can't be used by reorder before it has loaded.
  await MeshoptEncoder.ready;
  const document = new GltfDocument().setLogger(new Logger(Logger.Verbosity.WARN));
  document.createBuffer();
  document.createExtension(EXTTextureWebP).setRequired(true);
  const own = lit.patches.filter((patch) => patch.file === id);
  // Nodes with a picture take their colour from it, so they need no place in the palette.
  const colors = own.flatMap((patch) =>
    patch.node.picture ? [] : patch.triangles.map(({ color }) => color),
  );
  const palette = new Palette(new Set(colors));
  const writer = new Writer(document, palette, await palette.picture(), lit, file.scale ?? 1, own);
  const scene = document.createScene(id);
  const root = file.root ? document.createNode(file.root).setExtras({ ...file.extras }) : undefined;
  if (root) scene.addChild(root);
  for (const node of file.nodes) writer.add(node, root ?? scene);

  await document.transform(
    reorder({ encoder: MeshoptEncoder, target: 'size' }),
    quantize({ quantizePosition: 14, quantizeTexcoord: 14, quantizeNormal: 8 }),
  );
  // This method packs numbers that are already quantized, so quantize has to run first.
  document
    .createExtension(EXTMeshoptCompression)
    .setRequired(true)
    .setEncoderOptions({ method: EXTMeshoptCompression.EncoderMethod.QUANTIZE });
  return new NodeIO()
    .registerExtensions(ALL_EXTENSIONS)
    .registerDependencies({ 'meshopt.encoder': MeshoptEncoder, 'meshopt.decoder': MeshoptDecoder })
    .writeBinary(document);
}

class Writer {
  private readonly materials = new Map<string, Material>();

  constructor(
    private readonly document: Document,
    private readonly palette: Palette,
    private readonly paletteFile: Buffer,
    private readonly lit: Lit,
    private readonly size: number,
    private readonly patches: Patch[],
  ) {}

  /**
   * Unless the node blends as a whole, its clear patches go to a second node beside it. The first
   * node is made even without patches, because children and extras hang on it.
   */
  add(node: SetNode, parent: Node | GltfScene): void {
    const patches = this.patches.filter((patch) => patch.node === node);
    const [solid, clear] = node.blend
      ? [patches, []]
      : [patches.filter(({ look }) => !look.alpha), patches.filter(({ look }) => look.alpha)];
    const target = this.addNode(node, node.name, solid, parent);
    // Spreading the present extras first keeps the lightmap number that addNode may have set.
    target.setExtras({ ...target.getExtras(), ...node.extras });
    for (const child of node.children ?? []) this.add(child, target);
    // what is blended can't be drawn in one go with what is solid
    if (clear.length) this.addNode(node, `${node.name}_glow`, clear, parent);
  }

  private addNode(node: SetNode, name: string, patches: Patch[], parent: Node | GltfScene): Node {
    // The place is relative to the parent, so node.at is used here and not the origin in the set.
    const target = this.document
      .createNode(name)
      .setTranslation(scale(node.at ?? [0, 0, 0], this.size) as [number, number, number]);
    parent.addChild(target);
    if (!patches.length) return target;
    const mesh = this.document.createMesh(node.name);
    for (const isClear of [false, true]) {
      const part = patches.filter(({ look }) => Boolean(look.alpha) === isClear);
      if (part.length) mesh.addPrimitive(this.primitive(node, part, isClear));
    }
    if (this.lit.maps > 1) target.setExtras({ lightmap: node.map ?? 0 });
    return target.setMesh(mesh);
  }

  private primitive(node: SetNode, patches: Patch[], isClear: boolean) {
    const positions: number[] = [];
    const normals: number[] = [];
    const colors: number[] = [];
    const light: number[] = [];
    const indices: number[] = [];
    // Points arrive in the frame of the set. A node at x = 2 inside one at x = 3 has its origin at
    // 5, so a point at 5.5 is written as 0.5 times the size.
    const origin = origins.get(node)!;
    for (const patch of patches) {
      // corners are doubled where colours meet
      const known = new Map<string, number>();
      for (const { corners, color, ramp } of patch.triangles)
        corners.forEach((corner, k) => {
          // Corners whose ramps agree to three decimals share a vertex: 0.5001 and 0.5004 both
          // read 0.500, and the first one met sets the colour.
          const key = `${corner} ${color} ${ramp[k].toFixed(3)}`;
          let index = known.get(key);
          if (index === undefined) {
            index = positions.length / 3;
            known.set(key, index);
            positions.push(...scale(subtract(patch.points[corner], origin), this.size));
            normals.push(...patch.normals[corner]);
            const [s, t] = patch.spots[corner];
            // Spots count upwards, while glTF counts pictures from the top, hence 1 - t.
            colors.push(...(node.picture ? [s, 1 - t] : this.palette.uv(color, ramp[k])));
            light.push(...this.lightSpot(patch, patch.spots[corner]));
          }
          indices.push(index);
        });
    }
    const [buffer] = this.document.getRoot().listBuffers();
    const accessor = (type: 'SCALAR' | 'VEC2' | 'VEC3', numbers: Float32Array | Uint16Array | Uint32Array) =>
      this.document.createAccessor().setType(type).setArray(numbers).setBuffer(buffer);
    // Up to 65535 vertices the highest index is 65534, which fits 16 bits and leaves out 65535, a
    // value glTF reserves.
    const Indices = positions.length / 3 > 65535 ? Uint32Array : Uint16Array;
    const primitive = this.document
      .createPrimitive()
      .setIndices(accessor('SCALAR', new Indices(indices)))
      .setAttribute('POSITION', accessor('VEC3', new Float32Array(positions)))
      .setAttribute('TEXCOORD_0', accessor('VEC2', new Float32Array(colors)))
      .setAttribute('TEXCOORD_1', accessor('VEC2', new Float32Array(light)))
      .setMaterial(this.material(node.picture, isClear));
    if (node.normals) primitive.setAttribute('NORMAL', accessor('VEC3', new Float32Array(normals)));
    return primitive;
  }

  private lightSpot(patch: Patch, spot: Vec): Vec {
    const chart = this.lit.chartOf(patch);
    // Without a chart every corner lands in the middle of the white square, well away from its
    // edges, where filtering could mix in other pixels.
    const pixel = chart ? pixelOf(chart, spot) : [WHITE / 2, WHITE / 2];
    return pixel.map((value) => value / this.lit.mapSize);
  }

  private material(picture: string | undefined, isClear: boolean): Material {
    const name = picture ? `picture_${picture}` : isClear ? 'glass' : 'set';
    let material = this.materials.get(name);
    if (!material) {
      const image = picture ? this.lit.pictures[picture] : this.paletteFile;
      const label = picture ?? 'palette';
      // The materials "set" and "glass" both find the one palette texture by its label, so its
      // image is stored once.
      const texture =
        this.document
          .getRoot()
          .listTextures()
          .find((other) => other.getName() === label) ??
        this.document.createTexture(label).setImage(image).setMimeType('image/webp');
      // glTF takes a missing metallic factor as 1, so it has to be set to 0.
      material = this.document
        .createMaterial(name)
        .setBaseColorTexture(texture)
        .setMetallicFactor(0)
        .setAlphaMode(isClear ? 'BLEND' : 'OPAQUE');
      this.materials.set(name, material);
    }
    return material;
  }
}
