import { readFileSync } from 'node:fs';
import { vi } from 'vitest';
import { stage } from '../../engine/2d';
import { BoxCollider, MeshRenderer, Node3D, StandardMaterial } from '../../engine/3d';
import { mgrCfg, mgrLoader, toolsState, unactive3dObjectRayCheck } from '../../script/qzframework';
import { mgrDirector, mgrTip, type SceneBase } from '../../script/qzframework/view';
import { managers } from '../managers';
import { freshDanceFloor } from './freshDanceFloor';

interface SavedNode {
  name: string;
  mesh?: number;
  translation?: [number, number, number];
  children?: number[];
}

/** The named nodes of a saved set, in their places and with a plain material, but without shapes. */
function readSet(path: string): Node3D {
  const file = readFileSync(path);
  const { nodes, scenes }: { nodes: SavedNode[]; scenes: { nodes: number[] }[] } = JSON.parse(
    file.toString('utf8', 20, 20 + file.readUInt32LE(12)),
  );
  const make = ({ name, mesh, translation = [0, 0, 0], children = [] }: SavedNode): Node3D => {
    const node = Object.assign(new Node3D(), { name });
    node.transform.setLocalPosition(...translation);
    if (mesh !== undefined) node.addComponent(MeshRenderer).sharedMaterials = [new StandardMaterial()];
    for (const child of children) node.addChild(make(nodes[child]));
    return node;
  };
  return make({ name: '', children: scenes[0].nodes });
}

/** A fresh dance floor on which hub, room and dance hall open too, with the places of their real sets. */
export function freshScenes() {
  const { mgrEating, mgrWork, mgrLearn, mgrShop, mgrSign, mgrTask, mgrAchievement, mgrBubbleGame } = managers;
  const game = freshDanceFloor([
    mgrEating,
    mgrWork,
    mgrLearn,
    mgrShop,
    mgrAchievement,
    mgrTask,
    mgrSign,
    mgrBubbleGame,
  ]);
  vi.mocked(mgrLoader.getModeWithModeId).mockImplementation((modelId) => {
    const { modelPath = '', modelName } = mgrCfg.get_from_model_db(modelId) ?? {};
    return modelPath.endsWith('/map/') ? readSet(`${modelPath}${modelName}.glb`) : new Node3D();
  });
  vi.spyOn(mgrTip, 'isAllGotItemTipDisplayed').mockReturnValue(true);
  // A 3D scene is named after the clock, which begins anew in each test.
  for (const check of Object.values(toolsState.rayCheckInfo))
    if (check) unactive3dObjectRayCheck(check.scene);
  const closeDialogs = () => {
    for (const dialog of [...mgrDirector.get2DDialogLayer().children]) dialog.destroy();
  };
  return {
    ...game,
    /** Opens a scene, waits until she has arrived, and puts away what it offers her. */
    arrive<Scene>(...opening: Parameters<typeof game.openScene>): Scene {
      const scene = game.openScene<Scene>(...opening);
      game.wait(5);
      closeDialogs();
      return scene;
    },
    /** A finger comes down in the middle of the stage, where the 3D thing of this name stands. */
    tap(scene: SceneBase, name: string): void {
      const collider = Object.assign(new Node3D(), { name }).addComponent(BoxCollider);
      const point = collider.owner.transform.position;
      vi.spyOn(scene.scene3DBack!.physics, 'rayCast').mockReturnValueOnce({
        collider,
        owner: collider.owner,
        point,
        distance: 1,
      });
      stage.pointers.press(1, stage.width / 2, stage.height / 2);
      stage.pointers.release(1, stage.width / 2, stage.height / 2);
      game.wait(1);
    },
  };
}
