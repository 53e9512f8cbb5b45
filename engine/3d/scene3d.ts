import { Scene, type WebGLRenderer, WebGLRenderTarget } from 'three';
import { ScenePicture, stage } from '../2d';
import { frame, isShown } from '../core';
import { Camera, CameraClear, type CameraHost } from './camera';
import { useGpu } from './gpu';
import { DirectionLight, SpotLight } from './lights';
import { Color, Vector3 } from './math';
import { type DrawnPart, MeshRenderer, startDraw } from './meshRenderer';
import { Node3D } from './node3d';
import type { ParticleHost } from './particles';
import { Physics } from './physics';
import type { ParticleLayer } from './quarks';
import type { AnyTexture } from './texture';
import { SHARED_UNIFORMS } from './uniforms';
import { variantOf } from './variants';

const scenes = new Set<Scene3D>();
const DEFAULT_SUN = new Vector3(0, 0, -1);
const drawn = new Scene();
drawn.matrixWorldAutoUpdate = false;

/** A 3D scene as a node of the 2D tree. What it leaves free shows the nodes behind it. */
export class Scene3D extends ScenePicture implements CameraHost, ParticleHost {
  readonly root = new Node3D();
  readonly physics = new Physics(this.root);
  /** Values for all shaders of the scene, by their names ("u_SpotLight.color"). */
  readonly shaderValues = new Map<string, unknown>();
  /** Defines for all shaders of the scene. */
  readonly defines = new Set<string>();
  /** Made when the first particles are shown. Only for the engine. */
  particles: ParticleLayer | null = null;
  private maps: AnyTexture[] = [];
  private picture: WebGLRenderTarget | null = null;
  private isDrawing = false;

  constructor() {
    super();
    this.root.host = this;
    scenes.add(this);
    this.touchEnabled = false;
  }

  /** Meshes choose from these by `lightmapIndex`. Pictures of the 2D side are taken too. */
  get lightmaps(): AnyTexture[] {
    return this.maps;
  }
  set lightmaps(maps: readonly AnyTexture[]) {
    this.maps = [...maps];
  }

  /** Adds a 3D node to the scene, or a 2D node over its picture. */
  override addChild<T>(child: T): T {
    if (child instanceof Node3D) return this.root.addChild(child);
    return super.addChild(child as any);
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

  protected drawPicture(width: number, height: number): WebGLTexture | null {
    const gpu = useGpu();
    const cameras = this.activeNodes(Camera).sort((a, b) => a.renderingOrder - b.renderingOrder);
    if (!gpu || cameras.length === 0) return null;
    this.picture ??= new WebGLRenderTarget(width, height, { samples: 4, generateMipmaps: false });
    this.picture.setSize(width, height);
    gpu.setRenderTarget(this.picture);
    gpu.setClearColor(0x000000, 0);
    gpu.clear();
    this.isDrawing = true;
    try {
      for (const camera of cameras) camera.render();
    } finally {
      this.isDrawing = false;
      gpu.setRenderTarget(null);
    }
    return (
      (gpu.properties.get(this.picture.texture) as { __webglTexture?: WebGLTexture }).__webglTexture ?? null
    );
  }

  drawCamera(camera: Camera): void {
    const target = camera.renderTarget?.target ?? (this.isDrawing ? this.picture : null);
    const gpu = useGpu();
    if (!target || !gpu) return;
    const before = gpu.getRenderTarget();
    gpu.setRenderTarget(target);
    this.clear(gpu, camera);
    this.fillSceneValues(camera);
    const { view } = camera;
    startDraw(view);
    drawn.children = [...this.collectParts(camera), ...(this.particles?.drawn ?? [])];
    gpu.render(drawn, view);
    gpu.setRenderTarget(before);
  }

  private clear(gpu: WebGLRenderer, camera: Camera): void {
    const { clearFlag, clearColor } = camera;
    // A target of its own holds the last picture, which nobody wants to see through this one.
    const wipes = clearFlag === CameraClear.solidColor || camera.renderTarget !== null;
    if (clearFlag === CameraClear.nothing) return;
    const isSolid = clearFlag === CameraClear.solidColor;
    gpu.setClearColor(new Color(clearColor.x, clearColor.y, clearColor.z), isSolid ? clearColor.w : 0);
    gpu.clear(wipes, true, false);
  }

  private collectParts(camera: Camera): DrawnPart[] {
    const parts: DrawnPart[] = [];
    const sceneDefines = this.sceneDefines();
    const visit = (node: Node3D) => {
      if (!node.active) return;
      if (camera.cullingMask & (1 << node.layer)) {
        for (const renderer of node.components) {
          if (!(renderer instanceof MeshRenderer) || !renderer.enabled) continue;
          renderer.prepare(camera);
          renderer.visitParts(this.maps, (part, material, defines) => {
            const variant = variantOf(material, defines + sceneDefines);
            if (!variant) return;
            part.material = variant;
            part.renderOrder = material.renderQueue;
            parts.push(part);
          });
        }
      }
      for (const child of node.children) visit(child);
    };
    visit(this.root);
    return parts;
  }

  private sceneDefines(): string {
    const spot = this.activeNodes(SpotLight).length > 0 ? ' SPOTLIGHT' : '';
    return `${spot} ${[...this.defines].join(' ')}`;
  }

  private fillSceneValues(camera: Camera): void {
    const sun = this.activeNodes(DirectionLight)[0];
    const spot = this.activeNodes(SpotLight)[0];
    const color = sun ? sun.color.clone().multiplyScalar(sun.intensity) : new Color(1, 1, 1);
    SHARED_UNIFORMS.set('u_SunLight.color', color);
    SHARED_UNIFORMS.set('u_SunLight.direction', sun?.transform.forward ?? DEFAULT_SUN);
    SHARED_UNIFORMS.set('u_SpotLight.color', spot?.color ?? new Color(0, 0, 0));
    SHARED_UNIFORMS.set('u_SpotLight.position', spot?.transform.position ?? DEFAULT_SUN);
    SHARED_UNIFORMS.set('u_SpotLight.direction', spot?.transform.forward ?? DEFAULT_SUN);
    SHARED_UNIFORMS.set('u_SpotLight.range', spot?.range ?? 0);
    SHARED_UNIFORMS.set('u_SpotLight.spot', spot?.spotAngle ?? 0);
    SHARED_UNIFORMS.set('u_CameraPos', camera.transform.position);
    SHARED_UNIFORMS.set('u_Time', frame.time / 1000);
    for (const [name, value] of this.shaderValues) SHARED_UNIFORMS.set(name, value);
  }

  private activeNodes<T extends Node3D>(type: new () => T): T[] {
    const found: T[] = [];
    const visit = (node: Node3D) => {
      if (!node.active) return;
      if (node instanceof type) found.push(node);
      for (const child of node.children) visit(child);
    };
    visit(this.root);
    return found;
  }

  protected override releaseContent(): void {
    super.releaseContent();
    scenes.delete(this);
    this.root.destroy();
    this.picture?.dispose();
    this.particles?.destroy();
  }
}

frame.on('animate', () => {
  for (const scene of scenes) if (isShown(scene)) scene.particles?.update(frame.delta / 1000);
});
