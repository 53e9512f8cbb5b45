import type { Group, Material, Mesh, Object3D, Vector3 } from 'three';
import { MeshoptDecoder } from 'three/addons/libs/meshopt_decoder.module.js';
import { GLTFLoader } from 'three/addons/loaders/GLTFLoader.js';
import { toon } from './toon';

const loader = new GLTFLoader().setMeshoptDecoder(MeshoptDecoder);
/** The face lies on the head without depth of its own, and glass lets both show through. */
const DRAWN_LATE: Record<string, number> = { face: 5, glass: 6 };

/** A model with its nodes by their names in the file, shaded as in the game. */
export async function loadFigure(
  address: string,
  light: Vector3,
): Promise<{ group: Group; nodes: Map<string, Object3D> }> {
  const { scene, parser } = await loader.loadAsync(address);
  const nodes = new Map<string, Object3D>();
  for (const [node, source] of parser.associations)
    if ((node as Object3D).isObject3D && source?.nodes !== undefined)
      nodes.set(parser.json.nodes[source.nodes].name, node as Object3D);
  scene.traverse((node) => {
    const mesh = node as Mesh;
    if (!mesh.isMesh) return;
    const surface = (mesh.material as Material).name;
    mesh.geometry.setAttribute('tone', mesh.geometry.getAttribute('color'));
    mesh.material = toon(surface, light);
    mesh.frustumCulled = false;
    mesh.renderOrder = DRAWN_LATE[surface] ?? 0;
  });
  return { group: scene, nodes };
}
