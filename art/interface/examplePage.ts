import { buildScene, loadFontGroup, type Node2D, type SceneFile, stage } from '../../engine/2d';
import { landStars } from '../../script/qzframework/view/kit';

let shown: Node2D | null = null;

function find(root: Node2D, name: string): Node2D | null {
  if (root.name === name) return root;
  for (const child of root.children) {
    const found = find(child, name);
    if (found) return found;
  }
  return null;
}

/** Runs in the page of examples.ts: shows a scene above all else. */
export async function show(file: SceneFile, title: string): Promise<void> {
  await loadFontGroup('game');
  shown?.destroy();
  shown = stage.root.addChild(buildScene(file, title));
  shown.zOrder = 99999;
  const stars = find(shown, 'CC_boxStars');
  if (stars && title === 'result') landStars(stars, 2);
}
