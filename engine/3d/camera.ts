import { OrthographicCamera, PerspectiveCamera } from 'three';
import { Matrix4, Ray, Vector3, Vector4 } from './math';
import { Node3D } from './node3d';
import type { RenderTarget } from './renderTarget';

export const CameraClear = { solidColor: 1, depthOnly: 2, nothing: 3 } as const;

/** What a camera needs of the scene that it hangs in. */
export interface CameraHost {
  /** Size of the scene's picture in page pixels. */
  readonly viewWidth: number;
  readonly viewHeight: number;
  /** Draws what the camera sees, into its target or into the scene's picture. */
  drawCamera(camera: Camera): void;
}

/** Without a scene a camera sees the upright stage. */
const NO_HOST: CameraHost = { viewWidth: 768, viewHeight: 1280, drawCamera: () => {} };

/** Looks along its node's -z. Points of the screen are page pixels from the top left corner of the scene. */
export class Camera extends Node3D {
  /** Degrees from top to bottom. */
  fieldOfView = 60;
  nearPlane = 0.1;
  farPlane = 100;
  orthographic = false;
  /** World units from top to bottom of an orthographic view. */
  orthographicVerticalSize = 10;
  clearFlag: number = CameraClear.depthOnly;
  clearColor = new Vector4(0, 0, 0, 0);
  /** One bit a layer. */
  cullingMask = -1;
  /** Lower ones draw first. */
  renderingOrder = 0;
  /** Draws into this instead of the scene's picture. */
  renderTarget: RenderTarget | null = null;

  private readonly perspectiveView = new PerspectiveCamera();
  private readonly orthographicView = new OrthographicCamera();

  /** Draws now. The scene calls it for each frame; code may put another function in its place. */
  render(): void {
    this.sceneHost.drawCamera(this);
  }

  private get sceneHost(): CameraHost {
    let root: Node3D = this;
    while (root.parent) root = root.parent;
    return (root.host as unknown as CameraHost | null) ?? NO_HOST;
  }

  private get aspect(): number {
    const size = this.renderTarget;
    const { viewWidth, viewHeight } = this.sceneHost;
    return size ? size.width / size.height : viewWidth / viewHeight || 1;
  }

  /** The drawing library's camera with this one's place and values. Only for the engine. */
  get view(): PerspectiveCamera | OrthographicCamera {
    const view = this.orthographic ? this.orthographicView : this.perspectiveView;
    view.near = this.nearPlane;
    view.far = this.farPlane;
    if (view instanceof PerspectiveCamera) {
      view.fov = this.fieldOfView;
      view.aspect = this.aspect;
    } else {
      view.top = this.orthographicVerticalSize / 2;
      view.bottom = -view.top;
      view.right = view.top * this.aspect;
      view.left = -view.right;
    }
    view.updateProjectionMatrix();
    view.matrixAutoUpdate = false;
    view.matrixWorldAutoUpdate = false;
    // A scaled node must not scale what its camera sees.
    view.matrixWorld.compose(this.transform.position, this.transform.rotation, ONE);
    view.matrixWorldInverse.copy(view.matrixWorld).invert();
    return view;
  }

  get projectionViewMatrix(): Matrix4 {
    const { view } = this;
    return new Matrix4().multiplyMatrices(view.projectionMatrix, view.matrixWorldInverse);
  }

  /** Page pixels and the depth (0 near, 1 far) of a world point; beyond 1 for points behind the camera. */
  worldToScreen(point: Vector3): Vector3 {
    const { x, y, z, w } = new Vector4(point.x, point.y, point.z, 1).applyMatrix4(this.projectionViewMatrix);
    const { viewWidth, viewHeight } = this.sceneHost;
    const k = w || 1e-6;
    return new Vector3((x / k / 2 + 0.5) * viewWidth, (0.5 - y / k / 2) * viewHeight, z / k / 2 + 0.5);
  }

  /** The ray from the camera through a point of the screen. */
  screenPointToRay(x: number, y: number, out = new Ray()): Ray {
    const { viewWidth, viewHeight } = this.sceneHost;
    const inverse = this.projectionViewMatrix.invert();
    const [px, py] = [(x / viewWidth) * 2 - 1, 1 - (y / viewHeight) * 2];
    out.origin.set(px, py, -1).applyMatrix4(inverse);
    out.direction.set(px, py, 1).applyMatrix4(inverse).sub(out.origin).normalize();
    return out;
  }

  /** The world point under a point of the screen that lies on the plane with the given z. */
  screenToPlane(x: number, y: number, planeZ = 0): Vector3 {
    const { origin, direction } = this.screenPointToRay(x, y);
    const reach = direction.z === 0 ? 0 : (planeZ - origin.z) / direction.z;
    return origin.addScaledVector(direction, reach);
  }

  protected override copyFrom(original: this): void {
    super.copyFrom(original);
    for (const key of PLAIN) Object.assign(this, { [key]: original[key] });
    this.clearColor = original.clearColor.clone();
  }
}

const ONE = new Vector3(1, 1, 1);
const PLAIN = [
  'fieldOfView',
  'nearPlane',
  'farPlane',
  'orthographic',
  'orthographicVerticalSize',
  'clearFlag',
  'cullingMask',
  'renderingOrder',
  'renderTarget',
] as const;
