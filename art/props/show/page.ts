/** The page that draws props, each in its own field of the picture. Driven by sheet.ts. */
import {
  AnimationMixer,
  Color,
  DoubleSide,
  LinearSRGBColorSpace,
  type Material,
  MathUtils,
  type Mesh,
  MeshBasicMaterial,
  NoColorSpace,
  PerspectiveCamera,
  Scene,
  Vector3,
} from 'three';
import { MeshoptDecoder } from 'three/addons/libs/meshopt_decoder.module.js';
import { GLTFLoader } from 'three/addons/loaders/GLTFLoader.js';
import { toon } from '../../heroine/show/toon';
import { drawFields } from './fields';
import { dressForFight } from './fight';

export interface PropView {
  /** Path below res/model. */
  model: string;
  clip?: string;
  time?: number;
  yaw?: number;
  tilt?: number;
  /** Height of the middle and the height seen, in metres. */
  look: number;
  tall: number;
  /** Without light, as the game shows models that it gives no material of its own. */
  plain?: boolean;
  /** Where the sun stands, seen by the camera. */
  sun?: number[];
}

export interface PropOrder {
  cell: [number, number];
  columns: number;
  views: PropView[];
}

const FIELD_OF_VIEW = 24;
const SUN = [0.32, 0.5, 0.9];
const loader = new GLTFLoader().setMeshoptDecoder(MeshoptDecoder);
/**
 * One vector for all views: stage hands it to toon, and draw fills it afterwards. Views therefore
 * have to be staged and rendered strictly in turn.
 */
const light = new Vector3();

async function stage(view: PropView): Promise<Scene> {
  const scene = new Scene();
  const { scene: model, animations } = await loader.loadAsync(`/res/model/${view.model}.glb`);
  model.traverse((node) => {
    const mesh = node as Mesh;
    if (!mesh.isMesh) return;
    const old = mesh.material as MeshBasicMaterial;
    // Keeps texture colours as they are stored; the renderer's linear output doesn't convert them
    // either.
    if (old.map) old.map.colorSpace = NoColorSpace;
    if (view.plain)
      mesh.material = new MeshBasicMaterial({
        vertexColors: true,
        map: old.map,
        side: DoubleSide,
        transparent: true,
      });
    else {
      // The same colours under a second name, for the toon material.
      mesh.geometry.setAttribute('tone', mesh.geometry.getAttribute('color'));
      mesh.material = toon((mesh.material as Material).name, light);
    }
    // Clips can carry a mesh out of the bounds of its rest pose, and it would vanish.
    mesh.frustumCulled = false;
  });
  if (view.model.startsWith('monster/')) dressForFight(model);
  // A name that the model lacks leaves it in its rest pose.
  const clip = animations.find(({ name }) => name === view.clip);
  if (clip) {
    const mixer = new AnimationMixer(model);
    mixer.clipAction(clip).play();
    // At its full length a repeating clip is back at its start, so a clip of 0.6 s stops at 0.599.
    mixer.setTime(Math.min(view.time ?? 0, clip.duration - 0.001));
  }
  model.rotation.y = ((view.yaw ?? 0) * Math.PI) / 180;
  scene.add(model);
  return scene;
}

function cameraOf({ look, tall, tilt = 8 }: PropView, shape: number): PerspectiveCamera {
  const camera = new PerspectiveCamera(FIELD_OF_VIEW, shape, 0.02, 50);
  // The distance from which tall just fills the field: 2 m need about 4.7 m.
  const far = tall / 2 / Math.tan(MathUtils.degToRad(FIELD_OF_VIEW / 2));
  const angle = MathUtils.degToRad(tilt);
  camera.position.set(0, look + far * Math.sin(angle), far * Math.cos(angle));
  camera.lookAt(0, look, 0);
  // Rendering would do this too late: draw needs the inverse matrix for the light before that.
  camera.updateMatrixWorld();
  return camera;
}

const draw = (order: PropOrder) =>
  drawFields(order, async (view, shape) => {
    const scene = await stage(view);
    scene.background = new Color().setStyle('#ffeedd', LinearSRGBColorSpace);
    const camera = cameraOf(view, shape);
    // Turns the sun's direction from the world's axes into those of the camera, so the camera has
    // to be placed first.
    light
      .fromArray(view.sun ?? SUN)
      .normalize()
      .transformDirection(camera.matrixWorldInverse);
    return { scene, camera };
  });

// Names in a module aren't global; on the window, whoever drives the page can reach draw.
Object.assign(window, { draw });
