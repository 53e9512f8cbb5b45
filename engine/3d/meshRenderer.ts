import { type BufferGeometry, Mesh, type RawShaderMaterial, type WebGLRenderer } from 'three';
import type { Camera } from './camera';
import { Component, type NodeMap } from './component';
import type { Ball, Material } from './material';
import { Matrix4, type Vector4 } from './math';
import type { Node3D } from './node3d';
import { type AnyTexture, drawnValue } from './texture';
import { SHARED_UNIFORMS } from './uniforms';

const world = SHARED_UNIFORMS.get('u_WorldMat');
const projection = SHARED_UNIFORMS.get('u_MvpMatrix');
const lightMap = SHARED_UNIFORMS.get('u_LightMap');
const lightMapScaleOffset = SHARED_UNIFORMS.get('u_LightmapScaleOffset');
const boneMatrices = SHARED_UNIFORMS.get('u_Bones');

const IDENTITY = new Matrix4();
const viewProjection = new Matrix4();
const mvp = new Matrix4();
let lastMaterial: unknown = null;

/** Called before each camera draws: nothing of the last draw holds any more. */
export function startDraw(camera: { projectionMatrix: Matrix4; matrixWorldInverse: Matrix4 }): void {
  viewProjection.multiplyMatrices(camera.projectionMatrix, camera.matrixWorldInverse);
  lastMaterial = null;
}

/** One material slot of a renderer, as the drawing library sees it. */
export class DrawnPart extends Mesh<BufferGeometry, RawShaderMaterial> {
  /** Where alone its look changes. */
  spot: Ball | null = null;
  /** The part of the picture, in pixels, to which it is drawn now; null: anywhere. */
  frame: Vector4 | null = null;

  constructor(
    readonly renderer: MeshRenderer,
    geometry: BufferGeometry,
  ) {
    super(geometry, undefined);
    this.matrixAutoUpdate = false;
    this.matrixWorldAutoUpdate = false;
    this.frustumCulled = false;
    if (renderer.morphWeights.length > 0) this.morphTargetInfluences = renderer.morphWeights;
  }

  /** Whether its shape can change without the node. */
  get bends(): boolean {
    return this.renderer instanceof SkinnedMeshRenderer || this.renderer.morphWeights.length > 0;
  }

  override onBeforeRender = (
    gpu: WebGLRenderer,
    _scene: unknown,
    _camera: unknown,
    _shape: unknown,
    drawn: unknown,
  ) => {
    this.renderer.fillUniforms();
    if (this.frame) gpu.state.scissor(this.frame);
    gpu.state.setScissorTest(this.frame !== null);
    // In a frame it lies on its own picture, which has one depth for a whole pixel of a slanting surface.
    this.material.polygonOffsetUnits = this.frame ? -400 : 0;
    this.material.polygonOffset = this.frame !== null || this.material.polygonOffsetFactor !== 0;
    // The library hands values over when the material changes; two parts in a row with one material need a word.
    if (drawn === lastMaterial) (drawn as RawShaderMaterial).uniformsNeedUpdate = true;
    lastMaterial = drawn;
  };

  override onAfterRender = (gpu: WebGLRenderer) => gpu.state.setScissorTest(false);
}

/** Draws a shape that doesn't bend. Each part of the shape has its own material slot. */
export class MeshRenderer extends Component {
  enabled = true;
  /** Which of the scene's light maps lies on the mesh; -1 for none. */
  lightmapIndex = -1;
  /** A light map of the model's own, in place of the scene's. */
  ownLightmap: AnyTexture | null = null;
  /** Where the mesh's piece of the light map lies: scale x, y and offset x, y. Null uses its coordinates as they are. */
  lightmapScaleOffset: Vector4 | null = null;
  /** Place of the shape relative to the node, for shapes that were moved when their file was packed. */
  offset: Matrix4 | null = null;
  /** Weights of the face's shapes, by index into `morphNames`. */
  morphWeights: number[] = [];
  morphNames: string[] = [];
  private geometries: BufferGeometry[] = [];
  private materials: (Material | null)[] = [];
  private parts: DrawnPart[] = [];
  private featureKeys: string[] = [];
  /** Only for the engine. */
  drawnLightMap: unknown = null;

  get shapes(): readonly BufferGeometry[] {
    return this.geometries;
  }

  /** Gives the renderer its shape: one geometry a material slot. */
  setShapes(geometries: readonly BufferGeometry[], morphNames: string[] = []): void {
    this.geometries = [...geometries];
    this.morphNames = morphNames;
    this.morphWeights = morphNames.map(() => 0);
    this.parts = [];
    this.featureKeys = geometries.map((geometry) => this.featuresOf(geometry));
  }

  get sharedMaterials(): (Material | null)[] {
    return [...this.materials];
  }
  set sharedMaterials(materials: readonly (Material | null)[]) {
    this.materials = [...materials];
  }

  get sharedMaterial(): Material | null {
    return this.materials[0] ?? null;
  }
  set sharedMaterial(material: Material | null) {
    this.materials[0] = material;
  }

  setMorphWeight(name: string, weight: number): void {
    const index = this.morphNames.indexOf(name);
    if (index >= 0) this.morphWeights[index] = weight;
  }

  override copyFrom(original: this, _nodes: NodeMap): void {
    this.setShapes(original.geometries, original.morphNames);
    this.sharedMaterials = original.materials;
    this.enabled = original.enabled;
    this.lightmapIndex = original.lightmapIndex;
    this.ownLightmap = original.ownLightmap;
    this.lightmapScaleOffset = original.lightmapScaleOffset;
    this.offset = original.offset;
  }

  /** Defines that the shape itself asks for. */
  protected featuresOf(geometry: BufferGeometry): string {
    const features: string[] = [];
    if (geometry.attributes.color) features.push('COLOR');
    if (geometry.attributes.uv1) features.push('UV1');
    const morphs = geometry.morphAttributes.position?.length ?? 0;
    // Position, normal and colour of a morph lie side by side in one texture.
    const stride = geometry.morphAttributes.color ? 3 : geometry.morphAttributes.normal ? 2 : 1;
    if (morphs > 0) features.push(`MORPH_COUNT=${morphs}`, `MORPH_STRIDE=${stride}`);
    return features.join(' ');
  }

  /** Called before the renderer is drawn by a camera. */
  prepare(_camera: Camera): void {}

  /** The parts to draw now, each with its material and the defines that the engine switches for it. */
  visitParts(
    lightmaps: readonly AnyTexture[],
    visit: (part: DrawnPart, material: Material, defines: string) => void,
  ): void {
    const wanted = this.ownLightmap ?? lightmaps[this.lightmapIndex];
    this.drawnLightMap = drawnValue(wanted);
    // A set that flashes up without its shadows looks worse than one that comes a moment later.
    if (wanted && this.drawnLightMap === undefined) return;
    let defines = '';
    if (this.drawnLightMap)
      defines = this.lightmapScaleOffset ? 'LIGHTMAP SCALEOFFSETLIGHTINGMAPUV ' : 'LIGHTMAP ';
    for (let i = 0; i < this.geometries.length; i++) {
      const material = this.materials[i];
      if (!material) continue;
      this.parts[i] ??= new DrawnPart(this, this.geometries[i]);
      this.place(this.parts[i].matrixWorld);
      visit(this.parts[i], material, defines + this.featureKeys[i]);
    }
  }

  /** Where the shape stands in the world. */
  place(out: Matrix4): Matrix4 {
    out.copy(this.owner.transform.worldMatrix);
    return this.offset ? out.multiply(this.offset) : out;
  }

  /** Fills the values that change from one drawn node to the next. */
  fillUniforms(): void {
    const matrix = this.parts.find(Boolean)?.matrixWorld ?? IDENTITY;
    this.fillPlace(matrix);
    lightMap.value = this.drawnLightMap;
    lightMapScaleOffset.value = this.lightmapScaleOffset;
  }

  protected fillPlace(matrix: Matrix4): void {
    world.value = matrix;
    projection.value = mvp.multiplyMatrices(viewProjection, matrix);
  }
}

/** Draws a shape that its bones bend, also when the bones' nodes are inactive. */
export class SkinnedMeshRenderer extends MeshRenderer {
  bones: Node3D[] = [];
  /** From the shape's space to each bone's, at rest. */
  inverseBinds: Matrix4[] = [];
  private matrices = new Float32Array(0);

  override copyFrom(original: this, nodes: NodeMap): void {
    this.bones = original.bones.map(nodes);
    this.inverseBinds = original.inverseBinds;
    super.copyFrom(original, nodes);
  }

  protected override featuresOf(geometry: BufferGeometry): string {
    return `BONE ${super.featuresOf(geometry)}`;
  }

  /** The bones place every vertex in the world themselves; this serves sorting and mirrored figures. */
  override place(out: Matrix4): Matrix4 {
    return out.copy((this.bones[0] ?? this.owner).transform.worldMatrix);
  }

  protected override fillPlace(): void {
    super.fillPlace(IDENTITY);
    if (this.matrices.length !== this.bones.length * 16)
      this.matrices = new Float32Array(this.bones.length * 16);
    for (let i = 0; i < this.bones.length; i++) {
      mvpOfBone.multiplyMatrices(this.bones[i].transform.worldMatrix, this.inverseBinds[i]);
      mvpOfBone.toArray(this.matrices, i * 16);
    }
    boneMatrices.value = this.matrices;
  }
}

const mvpOfBone = new Matrix4();
