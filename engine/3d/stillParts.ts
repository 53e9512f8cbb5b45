import {
  AlwaysDepth,
  type Camera,
  DepthTexture,
  GLSL3,
  Mesh,
  NoBlending,
  type Object3D,
  PlaneGeometry,
  RawShaderMaterial,
  Scene,
  UnsignedIntType,
  type WebGLRenderer,
  WebGLRenderTarget,
} from 'three';
import { easel } from './easel';
import { type Ball, spots } from './material';
import { Matrix4, Vector4 } from './math';
import { DrawnPart } from './meshRenderer';
import { ShaderRegistry } from './shaderRegistry';

/** Frames that a part must stand before it counts as still. */
const STEADY_FRAMES = 10;
/** A camera that glides into its place takes seconds over the last hair's breadth: this moves nothing by a quarter pixel. */
const SAME_VIEW = 2e-4;
/** Corners of triangles. A few shapes are drawn sooner than a picture of them. */
const WORTHWHILE = 15_000;

/** A picture over the whole scene that hides and is hidden as the parts would be that it shows. */
const sheet = new Mesh(
  new PlaneGeometry(2, 2),
  new RawShaderMaterial({
    name: 'still parts',
    glslVersion: GLSL3,
    uniforms: { u_Colors: { value: null }, u_Depths: { value: null } },
    vertexShader: `
in vec3 position;
void main() {
  gl_Position = vec4(position.xy, 0.0, 1.0);
}`,
    fragmentShader: `
precision highp float;
uniform sampler2D u_Colors;
uniform highp sampler2D u_Depths;
out vec4 outColor;
void main() {
  ivec2 pixel = ivec2(gl_FragCoord.xy);
  outColor = texelFetch(u_Colors, pixel, 0);
  float depth = texelFetch(u_Depths, pixel, 0).r;
  // One depth stands for a whole pixel of a slanting surface: light that lies flat on it must not drown.
  gl_FragDepth = depth + min(fwidth(depth), 2e-5);
}`,
    blending: NoBlending,
    depthFunc: AlwaysDepth,
  }),
);
sheet.frustumCulled = false;
sheet.renderOrder = Number.NEGATIVE_INFINITY;

const painting = new Scene();
painting.matrixWorldAutoUpdate = false;

/** What a part looked like when it last changed, and for how many frames it has been so. */
interface Sight {
  values: unknown[];
  frames: number;
}

/**
 * Most of a scene is a set that stands still behind one who moves. What has not changed for some frames is painted
 * once, with its depth, and from then on that picture is drawn in place of its shapes. Where a shadow moves over them,
 * they are drawn once more over the picture, which has no shadow.
 */
export class StillParts {
  private readonly sights = new WeakMap<DrawnPart, Sight>();
  private readonly lastView = new Matrix4();
  private picture: WebGLRenderTarget | null = null;
  private painted: Object3D[] = [];

  /** To be called before a camera draws these parts on the easel: answers what it has to draw in their place. */
  replace(gpu: WebGLRenderer, camera: Camera, parts: Object3D[]): Object3D[] {
    const still = this.findStill(camera, parts);
    if (!isWorthwhile(still)) {
      this.forget();
      return parts;
    }
    const { z: width, w: height } = gpu.getRenderTarget()!.viewport;
    const isSame = still.length === this.painted.length && still.every((part, i) => part === this.painted[i]);
    if (!isSame || this.picture?.width !== width || this.picture.height !== height)
      this.paint(gpu, camera, still);
    const { uniforms } = sheet.material;
    uniforms.u_Colors.value = this.picture!.texture;
    uniforms.u_Depths.value = this.picture!.depthTexture;
    sheet.material.uniformsNeedUpdate = true;
    for (const part of still) part.frame = part.spot && frameOf(part.spot, this.lastView, width, height);
    return [
      sheet,
      ...parts.filter((part) => !still.includes(part as DrawnPart) || (part as DrawnPart).frame),
    ];
  }

  /** The picture is lost, or shows what is no longer so. */
  forget(): void {
    this.painted = [];
    this.picture?.dispose();
    this.picture = null;
  }

  private findStill(camera: Camera, parts: Object3D[]): DrawnPart[] {
    const view = new Matrix4().multiplyMatrices(camera.projectionMatrix, camera.matrixWorldInverse);
    const hasMoved = view.elements.some(
      (value, i) => Math.abs(value - this.lastView.elements[i]) > SAME_VIEW,
    );
    if (hasMoved) this.lastView.copy(view);
    return parts.filter((part) => {
      if (!(part instanceof DrawnPart) || part.bends || part.material.transparent) return false;
      // Glass can't be drawn over itself.
      if (part.spot && part.material.blending !== NoBlending) return false;
      const values = valuesOf(part);
      const sight = this.sights.get(part);
      if (hasMoved || !sight || values.some((value, i) => value !== sight.values[i])) {
        this.sights.set(part, { values, frames: 0 });
        return false;
      }
      return ++sight.frames >= STEADY_FRAMES;
    }) as DrawnPart[];
  }

  private paint(gpu: WebGLRenderer, camera: Camera, still: DrawnPart[]): void {
    const target = gpu.getRenderTarget()!;
    const { z: width, w: height } = target.viewport;
    this.picture ??= new WebGLRenderTarget(width, height, {
      depthTexture: new DepthTexture(width, height, UnsignedIntType),
    });
    this.picture.setSize(width, height);
    painting.children = still;
    spots.hidden = true;
    gpu.render(painting, camera);
    // The easel's depth has four samples a pixel, which not every card can turn into one.
    gpu.setRenderTarget(this.picture);
    gpu.clear(false, true, false);
    gpu.render(painting, camera);
    spots.hidden = false;
    easel.finish(gpu, this.picture);
    gpu.setRenderTarget(target);
    this.painted = still;
  }
}

/** The rectangle of the picture, in pixels, outside of which a ball in the world doesn't show; null: it shows nowhere. */
function frameOf({ center, radius }: Ball, view: Matrix4, width: number, height: number): Vector4 | null {
  let [left, low, right, high] = [1, 1, -1, -1];
  for (let corner = 0; corner < 8; corner++) {
    const [x, y, z] = [1, 2, 4].map((bit) => (corner & bit ? radius : -radius));
    const point = new Vector4(center.x + x, center.y + y, center.z + z, 1).applyMatrix4(view);
    if (point.w <= 0) return new Vector4(0, 0, width, height);
    left = Math.min(left, point.x / point.w);
    right = Math.max(right, point.x / point.w);
    low = Math.min(low, point.y / point.w);
    high = Math.max(high, point.y / point.w);
  }
  const pixel = (place: number, size: number) =>
    Math.round((Math.min(1, Math.max(-1, place)) / 2 + 0.5) * size);
  const [x, y] = [pixel(left, width), pixel(low, height)];
  const [across, up] = [pixel(right, width) - x, pixel(high, height) - y];
  return across > 0 && up > 0 ? new Vector4(x, y, across, up) : null;
}

const isWorthwhile = (parts: DrawnPart[]) =>
  parts.reduce((sum, { geometry }) => sum + (geometry.index?.count ?? 0), 0) >= WORTHWHILE;

/** All that decides on how a part looks, but for the camera. */
function valuesOf({ material, matrixWorld, renderer }: DrawnPart): unknown[] {
  const values: unknown[] = [material, renderer.drawnLightMap];
  addNumbers(matrixWorld, values);
  for (const [name, level] of Object.entries(ShaderRegistry.get(material.name)!.uniforms)) {
    if (level === 'material' || level === 'scene')
      addNumbers(material.uniforms[name.split('.')[0]].value, values);
  }
  return values;
}

/** Vectors are often changed in place, so their numbers count. */
function addNumbers(value: unknown, out: unknown[]): void {
  if (typeof (value as Matrix4 | null)?.toArray === 'function')
    (value as Matrix4).toArray(out as number[], out.length);
  else if (value?.constructor === Object) for (const member of Object.values(value)) addNumbers(member, out);
  else out.push(value);
}
