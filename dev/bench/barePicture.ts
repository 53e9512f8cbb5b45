/*
 * Builds the shared content of the comparison directly on pixi.js, tween.js and three, with nodes
 * on one canvas and the heroine on another. Everything is loaded and set up before the picture is
 * handed out, so a frame only moves and draws. Each frame advances a time of its own by a fixed
 * step, which both the tweens and the animation mixers follow, so the movement depends on the
 * number of frames and not on the clock.
 */
import { Group, Tween } from '@tweenjs/tween.js';
import { Container, Sprite, Text, Texture, WebGLRenderer } from 'pixi.js';
import {
  AnimationClip,
  AnimationMixer,
  LinearSRGBColorSpace,
  type Mesh,
  MeshBasicMaterial,
  type MeshStandardMaterial,
  PerspectiveCamera,
  PropertyBinding,
  QuaternionKeyframeTrack,
  Scene,
  WebGLRenderer as ThreeRenderer,
  VectorKeyframeTrack,
} from 'three';
import { MeshoptDecoder } from 'three/examples/jsm/libs/meshopt_decoder.module.js';
import { GLTFLoader } from 'three/examples/jsm/loaders/GLTFLoader.js';
import { type Clip, decodeClip } from '../../engine/clipFile';
import { camera, clip, HEIGHT, MOVE, models, type Picture, pictures, places, textOf, WIDTH } from './content';
import { finish } from './timing';

/**
 * Milliseconds, as the tweens want them; the mixers get the same step in seconds.
 */
const STEP = 1000 / 60;

async function loadTexture(path: string): Promise<Texture> {
  const response = await fetch(`/res/${path}`);
  return Texture.from(await createImageBitmap(await response.blob()));
}

/**
 * Nodes are added in the order of their places, which is also the order in which they are painted.
 * The tweens go into the caller's group and move only when that is updated.
 */
async function makeNodes(tweens: Group): Promise<Container> {
  const root = new Container();
  const textures = await Promise.all(pictures.map(loadTexture));
  for (const [i, { x, y, size, isText, moves }] of places.entries()) {
    const node = isText
      ? new Text({ text: textOf(i), style: { fontFamily: 'sans-serif', fontSize: 18, fill: '#ffffff' } })
      : new Sprite({ texture: textures[i % textures.length], width: size, height: size });
    root.addChild(node).position.set(x, y);
    // Started at 0 because the group is updated with the picture's own time, which begins there;
    // the default would be the page's clock. At 60 steps a second the 60 seconds last 3600 frames,
    // after which the nodes stand still.
    if (moves) tweens.add(new Tween(node).to({ y: y + MOVE.by }, MOVE.ms).start(0));
  }
  return root;
}

function toThree({ rotations, positions, seconds }: Clip): AnimationClip {
  // Spreads the keys evenly from 0 to the end: 31 keys over 3 seconds lie 0.1 apart. A single key
  // divides by 1 instead of 0 and gets time 0, not NaN.
  const times = (count: number) => Array.from({ length: count }, (_, i) => (i / (count - 1 || 1)) * seconds);
  // GLTFLoader cleans node names in the same way, so without this a name with a dot or a space
  // would not find its node.
  const target = (name: string, property: string) => `${PropertyBinding.sanitizeNodeName(name)}.${property}`;
  return new AnimationClip('dance', seconds, [
    ...Object.entries(rotations).map(
      ([name, values]) =>
        new QuaternionKeyframeTrack(target(name, 'quaternion'), times(values.length / 4), [...values]),
    ),
    ...Object.entries(positions).map(
      ([name, values]) =>
        new VectorKeyframeTrack(target(name, 'position'), times(values.length / 3), [...values]),
    ),
  ]);
}

/**
 * Each model gets a mixer of its own, since a mixer looks for the named nodes below its root. All
 * play one clip and are moved by equal steps, which keeps the parts of the heroine together.
 */
async function addHeroine(scene: Scene): Promise<AnimationMixer[]> {
  const movement = toThree(decodeClip(await (await fetch(`/${clip}.json`)).json()));
  const files = new GLTFLoader().setMeshoptDecoder(MeshoptDecoder);
  return Promise.all(
    models.map(async (path) => {
      const model = (await files.loadAsync(`/${path}.glb`)).scene;
      scene.add(model);
      model.traverse((part) => {
        const mesh = part as Mesh;
        if (!mesh.isMesh) return;
        const { map, vertexColors, side } = mesh.material as MeshStandardMaterial;
        // The scene has no lights, in which a standard material would come out black; the basic
        // one shows texture and vertex colours as they are.
        mesh.material = new MeshBasicMaterial({ map, vertexColors, side });
        // Keeps each mesh drawn in every frame, wherever its bounds lie.
        mesh.frustumCulled = false;
      });
      const mixer = new AnimationMixer(model);
      mixer.clipAction(movement).play();
      return mixer;
    }),
  );
}

/** The same picture drawn with the libraries alone, each on a canvas of its own. */
export async function barePicture(
  canvas2D: HTMLCanvasElement,
  canvas3D: HTMLCanvasElement,
): Promise<Picture> {
  // A window 144 wide gives 0.25, so both canvases are drawn at 144 by 256 pixels while positions
  // still count in 576 by 1024.
  const resolution = window.innerWidth / WIDTH;
  const renderer2D = new WebGLRenderer();
  await renderer2D.init({ canvas: canvas2D, width: WIDTH, height: HEIGHT, resolution });
  const renderer3D = new ThreeRenderer({ canvas: canvas3D, alpha: true, antialias: true });
  renderer3D.outputColorSpace = LinearSRGBColorSpace;
  renderer3D.setSize(WIDTH * resolution, HEIGHT * resolution);
  const tweens = new Group();
  const nodes = await makeNodes(tweens);
  const scene = new Scene();
  const view = new PerspectiveCamera(camera.fieldOfView, WIDTH / HEIGHT, 0.1, 100);
  view.position.set(camera.x, camera.y, camera.z);
  const mixers = await addHeroine(scene);
  let time = 0;
  return {
    frame() {
      time += STEP;
      // The tweens take the time reached so far, the mixers below only what has been added to it.
      tweens.update(time);
      for (const mixer of mixers) mixer.update(STEP / 1000);
      renderer2D.render(nodes);
      renderer3D.render(scene, view);
    },
    // Two canvases mean two graphics contexts, and each has to be waited for.
    finish() {
      finish(renderer2D.gl);
      finish(renderer3D.getContext());
    },
  };
}
