import type { Object3D, ShaderMaterial } from 'three';

/** In a fight monsters wear a material that can dissolve: it has no shine of its own and hardly any shadow. */
export function dressForFight(monster: Object3D): void {
  monster.traverse((node) => {
    const uniforms = (node as unknown as { material?: ShaderMaterial }).material?.uniforms;
    if (!uniforms) return;
    uniforms.tint.value = 0.22;
    uniforms.rim.value = uniforms.gloss.value = 0;
  });
}
