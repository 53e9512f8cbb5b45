import { buildScene, loadFontGroup, type Node2D, type SceneFile, stage } from '../../engine/2d';

let shown: Node2D | null = null;

/** Runs in the page of examples.ts: shows a scene above all else. */
export async function show(file: SceneFile, title: string): Promise<void> {
  await loadFontGroup('game');
  shown?.destroy();
  shown = stage.root.addChild(buildScene(file, title));
  shown.zOrder = 99999;
}
