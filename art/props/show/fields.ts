/*
 * Renders views one after another into a single canvas, filled row by row from the top left.
 */
import { LinearSRGBColorSpace, type PerspectiveCamera, type Scene, WebGLRenderer } from 'three';

/** Draws each view into its own field of one picture; returns it as a PNG address. */
export async function drawFields<View>(
  { cell: [width, height], columns, views }: { cell: [number, number]; columns: number; views: View[] },
  stage: (view: View, shape: number) => Promise<{ scene: Scene; camera: PerspectiveCamera }>,
): Promise<string> {
  const rows = Math.ceil(views.length / columns);
  const canvas = document.createElement('canvas');
  // The buffer has to outlast the waits for each stage, or earlier fields could be gone by the
  // time the picture is read.
  const renderer = new WebGLRenderer({ canvas, antialias: true, alpha: true, preserveDrawingBuffer: true });
  renderer.outputColorSpace = LinearSRGBColorSpace;
  renderer.setSize(width * columns, height * rows, false);
  renderer.setScissorTest(true);
  for (const [i, view] of views.entries()) {
    const { scene, camera } = await stage(view, width / height);
    // WebGL counts from the bottom: of two rows, the first begins one height up.
    const [left, bottom] = [width * (i % columns), height * (rows - 1 - Math.floor(i / columns))];
    renderer.setViewport(left, bottom, width, height);
    // Keeps the clearing before each render inside its own field.
    renderer.setScissor(left, bottom, width, height);
    renderer.render(scene, camera);
  }
  const picture = canvas.toDataURL('image/png');
  renderer.dispose();
  renderer.forceContextLoss();
  return picture;
}
