export type { Edges } from './edges';
export { Graphics2D } from './graphics';
export { type HitArea, Node2D, type Rect } from './node2d';
export { ScenePicture } from './scenePicture';
export { Texture2D, textureOf } from './texture';
