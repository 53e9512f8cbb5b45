import type { Image, Label, Node2D, stage, Texture2D } from '../../engine/2d';
import type {
  Camera,
  DirectionLight,
  Node3D,
  RenderTarget,
  Scene3D,
  SkinnedMeshRenderer,
  SpotLight,
  TrailRenderer,
} from '../../engine/3d';

/** What the runtime needs of the drawing libraries beyond the nodes that it is given. */
interface Drawing {
  stage: Pick<typeof stage, 'width' | 'height' | 'pointers' | 'clientScaleX' | 'clientScaleY' | 'on' | 'off'>;
  Node2D: typeof Node2D;
  Texture2D: typeof Texture2D;
  Image: typeof Image;
  Label: typeof Label;
  /** What everything on the screen hangs on. */
  root2D: Node2D;
  Node3D: typeof Node3D;
  Scene3D: typeof Scene3D;
  RenderTarget: typeof RenderTarget;
  SkinnedMeshRenderer: typeof SkinnedMeshRenderer;
  Camera: typeof Camera;
  DirectionLight: typeof DirectionLight;
  SpotLight: typeof SpotLight;
  TrailRenderer: typeof TrailRenderer;
  /** Where the director shows single models; empty until its layers stand. */
  root3D: Node3D | null;
}

/**
 * The page's start fills this in. Managers and rules therefore load and run without the drawing
 * libraries, in Node too; tests put in what they need.
 */
export const drawing = {} as Drawing;

export function useDrawing(parts: Partial<Drawing>): void {
  Object.assign(drawing, parts);
}
