export { Animator, type AnimatorState } from './animator';
export { Camera, CameraClear } from './camera';
export { AnimationClip } from './clip';
export { BoxCollider } from './collider';
export { Component } from './component';
export { buildEffect } from './effect';
export type { Curve, EffectNode, ParticleSpec, Range, TrailSpec } from './effectFile';
export { DirectionLight, SpotLight } from './lights';
export { type Ball, isTiled, Material, StandardMaterial } from './material';
export { Color, Matrix4, Quaternion, Ray, Vector2, Vector3, Vector4 } from './math';
export { MeshRenderer, SkinnedMeshRenderer } from './meshRenderer';
export { parseModel } from './model';
export { Node3D } from './node3d';
export { Particles } from './particles';
export { Physics, type RayHit } from './physics';
export { BlendFactor, BlendMode, CullMode, DepthTest, RenderQueue } from './renderState';
export { RenderTarget } from './renderTarget';
export { Scene3D } from './scene3d';
export { ShaderRegistry, type ShaderSource, type ShaderVariant, type UniformLevel } from './shaderRegistry';
export {
  BONE_LIMIT,
  LIGHT_MAP_FRAGMENT,
  LIGHT_MAP_VERTEX,
  SURFACE_FRAGMENT,
  SURFACE_VERTEX,
  TILING,
} from './shaderText';
export { type AnyTexture, drawnValue, Texture, TextureCube } from './texture';
export { TrailRenderer } from './trail';
export { Transform } from './transform';
