/** The page that draws sets through the game's cameras, with her in them. Driven by sheet.ts. */
import {
  Euler,
  LinearFilter,
  type Material,
  MathUtils,
  type Mesh,
  NoColorSpace,
  type Object3D,
  PerspectiveCamera,
  Quaternion,
  Scene,
  ShaderMaterial,
  type Texture,
  TextureLoader,
  Vector3,
} from 'three';
import { MeshoptDecoder } from 'three/addons/libs/meshopt_decoder.module.js';
import { GLTFLoader } from 'three/addons/loaders/GLTFLoader.js';
import { decodeClip } from '../../../engine/clipFile';
import { loadFigure } from '../../heroine/show/figure';
import { drawFields } from '../../props/show/fields';
import { dressForFight } from '../../props/show/fight';

export interface SetView {
  /** Files below `model`, and the light map of each. */
  files: [file: string, lightmap: string][];
  /**
   * Applies to the set alone; the camera, her and the props keep the numbers given here.
   */
  scale?: number;
  /** Field of view, position, and rotation about x and y in degrees. */
  camera: number[];
  /** Where she stands, how she is turned, and the clip that she is in. */
  her?: { at: number[]; turn?: number; clip?: string; time?: number };
  /** Further models below `model`, lit like her. */
  props?: { model: string; at: number[]; turn?: number }[];
}

export interface SetOrder {
  /** Address of the folder that holds `model` and `lightmap`. */
  folder: string;
  cell: [number, number];
  columns: number;
  views: SetView[];
}

const loader = new GLTFLoader().setMeshoptDecoder(MeshoptDecoder);
/**
 * One vector for all pictures: draw writes the direction anew before stage hands it to loadFigure
 * for her and the props.
 */
const light = new Vector3();

/**
 * The shader multiplies stored values and writes them out as they are, so three mustn't convert
 * colours first. Rows stay unflipped because glTF counts its coordinates from the top, and without
 * mipmaps the filter must be one that reads none.
 */
function plain<T extends Texture>(texture: T): T {
  texture.colorSpace = NoColorSpace;
  texture.generateMipmaps = false;
  texture.minFilter = LinearFilter;
  texture.flipY = false;
  texture.needsUpdate = true;
  return texture;
}

/**
 * Three declares position, uv and the matrices for a ShaderMaterial, but uv1 has to be declared
 * here.
 */
const VERTEX = `
attribute vec2 uv1;
varying vec2 vColor, vLight;
void main() {
  vColor = uv; vLight = uv1;
  gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
}`;

/** Maps are baked so that full white is two thirds of what they can hold. */
const FRAGMENT = `
varying vec2 vColor, vLight;
uniform sampler2D colors, light;
void main() {
  vec4 color = texture2D(colors, vColor);
  gl_FragColor = vec4(color.rgb * texture2D(light, vLight).rgb * 1.5, color.a);
}`;

async function loadSet(folder: string, [file, lightmap]: [string, string]): Promise<Object3D> {
  const { scene } = await loader.loadAsync(`${folder}/model/${file}.glb`);
  // Climbs from a mesh to the nearest node that carries a light map number, taking 0 if there is
  // none. The number replaces the # of the name: 2 turns Lightmap3-# into Lightmap3-2, while
  // Lightmap1-0 stays as it is.
  const map = async (node: Object3D) => {
    let at: Object3D | null = node;
    while (at && typeof at.userData.lightmap !== 'number') at = at.parent;
    const name = lightmap.replace('#', String(at?.userData.lightmap ?? 0));
    return plain(await new TextureLoader().loadAsync(`${folder}/lightmap/${name}_comp_light.webp`));
  };
  // Collected first, since traverse wouldn't wait for the maps that load below.
  const meshes: Mesh[] = [];
  scene.traverse((node) => {
    if ((node as Mesh).isMesh) meshes.push(node as Mesh);
  });
  for (const mesh of meshes) {
    const old = mesh.material as Material & { map: Texture };
    mesh.material = new ShaderMaterial({
      vertexShader: VERTEX,
      fragmentShader: FRAGMENT,
      uniforms: { colors: { value: plain(old.map) }, light: { value: await map(mesh) } },
      transparent: old.transparent,
      depthWrite: !old.transparent,
    });
    // Among transparent things a higher order is drawn later, whatever the distance.
    mesh.renderOrder = old.transparent ? 3 : 0;
  }
  return scene;
}

async function addHer(
  scene: Scene,
  { at, turn = 0, clip = 'idle-idle_01', time = 0 }: NonNullable<SetView['her']>,
) {
  // Decoded once, then posed onto each of the five parts, which bring nodes of their own.
  const motion = decodeClip(await (await fetch(`/res/clip/${clip}.json`)).json());
  for (const part of ['zq_shenti', 'zq_lian', 'p11001', 'p12001', 'p13001']) {
    const { group: figure, nodes } = await loadFigure(`/res/model/heroine/${part}.glb`, light);
    // Takes the nearest key without blending, and the last one for times past the end: with 31
    // keys in 1 s, time 0.5 gives key 15. Each track has its own count, at four numbers a key for
    // rotations and three for positions.
    const frame = (count: number) => Math.min(count - 1, Math.round((time / motion.seconds) * (count - 1)));
    for (const [name, values] of Object.entries(motion.rotations))
      nodes.get(name)?.quaternion.copy(new Quaternion().fromArray(values, frame(values.length / 4) * 4));
    for (const [name, values] of Object.entries(motion.positions))
      nodes.get(name)?.position.fromArray(values, frame(values.length / 3) * 3);
    figure.position.fromArray(at);
    figure.rotation.y = MathUtils.degToRad(turn);
    scene.add(figure);
  }
}

async function stage(folder: string, view: SetView): Promise<Scene> {
  const scene = new Scene();
  for (const file of view.files) {
    const set = await loadSet(folder, file);
    set.scale.setScalar(view.scale ?? 1);
    scene.add(set);
  }
  if (view.her) await addHer(scene, view.her);
  for (const { model, at, turn = 0 } of view.props ?? []) {
    const { group: prop } = await loadFigure(`/res/model/${model}.glb`, light);
    if (model.startsWith('monster/')) dressForFight(prop);
    prop.position.fromArray(at);
    prop.rotation.y = MathUtils.degToRad(turn);
    scene.add(prop);
  }
  return scene;
}

const draw = (order: SetOrder) =>
  drawFields(order, async (view, shape) => {
    const [fov, x, y, z, tilt, turn] = view.camera;
    const camera = new PerspectiveCamera(fov, shape, 0.1, 100);
    camera.position.set(x, y, z);
    // YXZ turns about the upright axis and tilts about the camera's own sideways axis, so the
    // horizon stays level.
    camera.setRotationFromEuler(new Euler(MathUtils.degToRad(tilt), MathUtils.degToRad(turn), 0, 'YXZ'));
    camera.updateMatrixWorld();
    // The direction is fixed in the world and brought into the camera's view here. This reads
    // matrixWorldInverse, which the update above has just refreshed; before that it would lack the
    // rotation.
    light.set(0.32, 0.5, 0.9).normalize().transformDirection(camera.matrixWorldInverse);
    return { scene: await stage(order.folder, view), camera };
  });

Object.assign(window, { draw });
