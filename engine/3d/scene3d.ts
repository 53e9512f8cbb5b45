import { Box2, type Object3D, Scene, type WebGLRenderer, WebGLRenderTarget } from 'three';
import { type Node2D, ScenePicture, stage } from '../2d';
import { Rectangle } from '../2d/pixi';
import type { DrawnTexture } from '../2d/scenePicture';
import { frame, isShown } from '../core';
import { renderHost } from '../renderHost';
import { Camera, CameraClear, type CameraHost } from './camera';
import { easel } from './easel';
import { useGpu } from './gpu';
import { DirectionLight, SpotLight } from './lights';
import { Color, Vector2, Vector3 } from './math';
import { MeshRenderer, startDraw } from './meshRenderer';
import { Node3D } from './node3d';
import { particleBox } from './particleBox';
import type { ParticleHost } from './particles';
import { Physics } from './physics';
import type { ParticleLayer } from './quarks';
import { StillParts } from './stillParts';
import type { AnyTexture } from './texture';
import { SHARED_UNIFORMS } from './uniforms';
import { noteDrawn, releaseUnused, variantOf } from './variants';

const scenes = new Set<Scene3D>();
const AHEAD = new Vector3(0, 0, -1);
const WHITE = new Color(1, 1, 1);
const BLACK = new Color(0, 0, 0);
const WHOLE_VIEW = new Box2(new Vector2(-1, -1), new Vector2(1, 1));

/**
 * Most pixels for a stage unit. On a phone that is still two for a point, each of four samples, and it takes half the
 * memory that the interface's resolution would. Particles are soft anyway.
 */
const MODEL_RESOLUTION = 1.4;
const PARTICLE_RESOLUTION = 1;

/** What the drawing library draws: parts are put in just before each draw. */
const drawn = new Scene();
drawn.matrixWorldAutoUpdate = false;

/** The active nodes that matter for a picture. */
interface Contents {
  cameras: Camera[];
  suns: DirectionLight[];
  spots: SpotLight[];
  renderers: MeshRenderer[];
}

/** A 3D scene as a node of the 2D tree. What it leaves free shows the nodes behind it. */
export class Scene3D extends ScenePicture implements CameraHost, ParticleHost {
  readonly root = new Node3D();
  readonly physics = new Physics(this.root);
  /** Values for all shaders of the scene, by their names ("u_SpotLight.color"). */
  readonly shaderValues = new Map<string, unknown>();
  /** Defines for all shaders of the scene. */
  readonly defines = new Set<string>();
  /** Meshes choose from these by `lightmapIndex`. Pictures of the 2D side are taken too. */
  lightmaps: readonly AnyTexture[] = [];
  /** Made when the first particles are shown. Only for the engine. */
  particles: ParticleLayer | null = null;
  private picture: WebGLRenderTarget | null = null;
  /** Only for the engine. */
  readonly still = new StillParts();
  /** False while it has shown nothing but particles over the interface. Where there was a model, others will follow. */
  private hasHadModels = false;
  /** Set while the scene's own picture is drawn. */
  private underWay: { contents: Contents; target: WebGLRenderTarget } | null = null;

  constructor() {
    super();
    this.root.host = this;
    this.touchEnabled = false;
    scenes.add(this);
  }

  /** Adds a 3D node to the scene, or a 2D node over its picture. */
  override addChild<T>(child: T): T {
    if (child instanceof Node3D) return this.root.addChild(child);
    return super.addChild(child as T & Node2D);
  }

  get viewWidth(): number {
    return this.width * stage.clientScaleX;
  }
  get viewHeight(): number {
    return this.height * stage.clientScaleY;
  }

  /** Without a size of its own a scene fills the stage. */
  protected override contentWidth(): number {
    return stage.width;
  }
  protected override contentHeight(): number {
    return stage.height;
  }

  protected drawPicture(resolution: number): DrawnTexture | null {
    const gpu = useGpu();
    const contents = this.findContents();
    const isEmpty = contents.renderers.length === 0 && !this.particles?.drawn.length;
    if (!gpu || isEmpty || contents.cameras.length === 0) return null;
    this.hasHadModels ||=
      contents.renderers.length > 0 || contents.cameras.some((camera) => !camera.orthographic);
    const scale = Math.min(resolution, this.hasHadModels ? MODEL_RESOLUTION : PARTICLE_RESOLUTION);
    const [width, height] = [Math.round(this.width * scale), Math.round(this.height * scale)];
    if (width < 1 || height < 1) return null;
    this.picture ??= new WebGLRenderTarget(width, height, { depthBuffer: false });
    this.picture.setSize(width, height);
    const seen = this.hasHadModels
      ? new Rectangle(0, 0, width, height)
      : this.particleArea(contents.cameras, width, height);
    if (seen.width < 1 || seen.height < 1) return null;
    // A pixel more, because the edge's pixels are blended with their neighbours.
    this.picture.scissor.set(seen.x - 1, seen.y - 1, seen.width + 2, seen.height + 2);
    this.picture.scissorTest = !this.hasHadModels;
    // Particles alone need neither depth nor smoothed edges.
    const target = this.hasHadModels ? easel.setUp(gpu, width, height) : this.picture;
    gpu.setRenderTarget(target);
    gpu.setClearColor(0x000000, 0);
    // Of depth each camera takes care itself, and four samples a pixel are much to clear twice.
    gpu.clear(
      true,
      contents.cameras.some(({ clearFlag }) => clearFlag === CameraClear.nothing),
      false,
    );
    this.underWay = { contents, target };
    try {
      for (const camera of contents.cameras) camera.render();
      if (target !== this.picture) easel.finish(gpu, this.picture);
    } finally {
      this.underWay = null;
      gpu.setRenderTarget(null);
    }
    const { __webglTexture } = gpu.properties.get(this.picture.texture) as { __webglTexture?: WebGLTexture };
    return __webglTexture ? { texture: __webglTexture, width, height, seen } : null;
  }

  /** The pixels in which particles show: sparkles at one button needn't be laid over the whole screen. */
  private particleArea(cameras: Camera[], width: number, height: number): Rectangle {
    const box = new Box2();
    for (const camera of cameras) box.union(particleBox(this.particles!.drawn, camera.projectionViewMatrix));
    box.intersect(WHOLE_VIEW);
    if (box.isEmpty()) return new Rectangle();
    const [left, right] = [box.min.x, box.max.x].map((x) => (x / 2 + 0.5) * width);
    const [bottom, top] = [box.min.y, box.max.y].map((y) => (y / 2 + 0.5) * height);
    return new Rectangle(left, bottom, right - left, top - bottom).ceil();
  }

  drawCamera(camera: Camera): void {
    const target = camera.renderTarget?.target ?? this.underWay?.target;
    const gpu = useGpu();
    if (!target || !gpu) return;
    const contents = this.underWay?.contents ?? this.findContents();
    const before = gpu.getRenderTarget();
    gpu.setRenderTarget(target);
    clear(gpu, camera);
    this.fillSceneValues(camera, contents);
    const { view } = camera;
    startDraw(view);
    const parts = this.partsFor(camera, contents);
    const isOnEasel = target === this.underWay?.target && target !== this.picture;
    drawn.children =
      isOnEasel && contents.cameras.length === 1 ? this.still.replace(gpu, view, parts) : parts;
    gpu.render(drawn, view);
    gpu.setRenderTarget(before);
  }

  private findContents(): Contents {
    const found: Contents = { cameras: [], suns: [], spots: [], renderers: [] };
    const visit = (node: Node3D) => {
      if (!node.active) return;
      if (node instanceof Camera) found.cameras.push(node);
      else if (node instanceof DirectionLight) found.suns.push(node);
      else if (node instanceof SpotLight) found.spots.push(node);
      for (const component of node.components)
        if (component instanceof MeshRenderer && component.enabled) found.renderers.push(component);
      for (const child of node.children) visit(child);
    };
    visit(this.root);
    found.cameras.sort((a, b) => a.renderingOrder - b.renderingOrder);
    return found;
  }

  private partsFor(camera: Camera, { renderers, spots }: Contents): Object3D[] {
    const parts: Object3D[] = [];
    const sceneDefines = `${spots.length > 0 ? ' SPOTLIGHT' : ''} ${[...this.defines].join(' ')}`;
    for (const renderer of renderers) {
      if (!(camera.cullingMask & (1 << renderer.owner.layer))) continue;
      renderer.prepare(camera);
      renderer.visitParts(this.lightmaps, (part, material, defines) => {
        const variant = variantOf(material, defines + sceneDefines);
        if (!variant) return;
        noteDrawn(variant);
        part.material = variant;
        part.renderOrder = material.renderQueue;
        part.spot = material.spot;
        part.frame = null;
        parts.push(part);
      });
    }
    if (this.particles) parts.push(...this.particles.drawn);
    return parts;
  }

  private fillSceneValues(camera: Camera, { suns: [sun], spots: [spot] }: Contents): void {
    const values: Record<string, unknown> = {
      'u_SunLight.color': sun ? sun.color.clone().multiplyScalar(sun.intensity) : WHITE,
      'u_SunLight.direction': sun?.transform.forward ?? AHEAD,
      'u_SpotLight.color': spot?.color ?? BLACK,
      'u_SpotLight.position': spot?.transform.position ?? AHEAD,
      'u_SpotLight.direction': spot?.transform.forward ?? AHEAD,
      'u_SpotLight.range': spot?.range ?? 0,
      'u_SpotLight.spot': spot?.spotAngle ?? 0,
      u_CameraPos: camera.transform.position,
      u_Time: frame.time / 1000,
    };
    for (const name in values) SHARED_UNIFORMS.set(name, values[name]);
    for (const [name, value] of this.shaderValues) SHARED_UNIFORMS.set(name, value);
  }

  protected override releaseContent(): void {
    super.releaseContent();
    scenes.delete(this);
    this.root.destroy();
    this.picture?.dispose();
    this.still.forget();
    this.particles?.destroy();
    releaseUnused();
  }
}

function clear(gpu: WebGLRenderer, { clearFlag, clearColor, renderTarget }: Camera): void {
  if (clearFlag === CameraClear.nothing) return;
  const isSolid = clearFlag === CameraClear.solidColor;
  gpu.setClearColor(new Color(clearColor.x, clearColor.y, clearColor.z), isSolid ? clearColor.w : 0);
  // A target of its own still holds the last picture, which nobody wants to see through this one.
  gpu.clear(isSolid || renderTarget !== null, true, false);
}

renderHost.onRestored(() => {
  for (const scene of scenes) scene.still.forget();
});

frame.on('animate', () => {
  for (const scene of scenes) if (isShown(scene)) scene.particles?.update(frame.delta / 1000);
});
