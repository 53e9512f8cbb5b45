/** The page that draws props, each in its own field of the picture. Driven by sheet.ts. */
import {
  AnimationMixer,
  Color,
  DoubleSide,
  LinearSRGBColorSpace,
  type Material,
  type Mesh,
  MeshBasicMaterial,
  NoColorSpace,
  PerspectiveCamera,
  Scene,
  Vector3,
  WebGLRenderer,
} from 'three';
import { MeshoptDecoder } from 'three/addons/libs/meshopt_decoder.module.js';
import { GLTFLoader } from 'three/addons/loaders/GLTFLoader.js';
import { toon } from '../../heroine/show/toon';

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
}

export interface PropOrder {
  cell: [number, number];
  columns: number;
  views: PropView[];
  transparent?: boolean;
}

const FIELD_OF_VIEW = 24;
const loader = new GLTFLoader().setMeshoptDecoder(MeshoptDecoder);
const light = new Vector3();

async function stage(view: PropView): Promise<Scene> {
  const scene = new Scene();
  const { scene: model, animations } = await loader.loadAsync(`/res/model/${view.model}.glb`);
  model.traverse((node) => {
    const mesh = node as Mesh;
    if (!mesh.isMesh) return;
    const old = mesh.material as MeshBasicMaterial;
    if (old.map) old.map.colorSpace = NoColorSpace;
    if (view.plain)
      mesh.material = new MeshBasicMaterial({
        vertexColors: true,
        map: old.map,
        side: DoubleSide,
        transparent: true,
      });
    else {
      mesh.geometry.setAttribute('tone', mesh.geometry.getAttribute('color'));
      mesh.material = toon((mesh.material as Material).name, light);
    }
    mesh.frustumCulled = false;
  });
  const clip = animations.find(({ name }) => name === view.clip);
  if (clip) {
    const mixer = new AnimationMixer(model);
    mixer.clipAction(clip).play();
    mixer.setTime(Math.min(view.time ?? 0, clip.duration - 0.001));
  }
  model.rotation.y = ((view.yaw ?? 0) * Math.PI) / 180;
  scene.add(model);
  return scene;
}

async function draw(order: PropOrder): Promise<string> {
  const [width, height] = order.cell;
  const rows = Math.ceil(order.views.length / order.columns);
  const canvas = document.createElement('canvas');
  const renderer = new WebGLRenderer({ canvas, antialias: true, alpha: true, preserveDrawingBuffer: true });
  renderer.outputColorSpace = LinearSRGBColorSpace;
  renderer.setSize(width * order.columns, height * rows, false);
  renderer.setScissorTest(true);
  for (const [i, view] of order.views.entries()) {
    const scene = await stage(view);
    scene.background = order.transparent ? null : new Color().setStyle('#ffeedd', LinearSRGBColorSpace);
    const camera = new PerspectiveCamera(FIELD_OF_VIEW, width / height, 0.02, 50);
    const far = view.tall / 2 / Math.tan((FIELD_OF_VIEW * Math.PI) / 360);
    const tilt = ((view.tilt ?? 8) * Math.PI) / 180;
    camera.position.set(0, view.look + far * Math.sin(tilt), far * Math.cos(tilt));
    camera.lookAt(0, view.look, 0);
    camera.updateMatrixWorld();
    light.set(0.32, 0.5, 0.9).normalize().transformDirection(camera.matrixWorldInverse);
    const [left, bottom] = [width * (i % order.columns), height * (rows - 1 - Math.floor(i / order.columns))];
    renderer.setViewport(left, bottom, width, height);
    renderer.setScissor(left, bottom, width, height);
    renderer.render(scene, camera);
  }
  const picture = canvas.toDataURL('image/png');
  renderer.dispose();
  renderer.forceContextLoss();
  return picture;
}

Object.assign(window, { draw });
