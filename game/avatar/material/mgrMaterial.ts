import {
  type AnimationClip,
  type Animator,
  type Material,
  MeshRenderer,
  type Node3D,
  ShaderRegistry,
  type ShaderVariant,
} from '../../../engine/3d';
import { loader } from '../../../engine/core';
import { Const, findChild, keepInFile, mgrCfg, mgrLoader, Timer } from '../../../script/qzframework';
import { mgrTip } from '../../../script/qzframework/view';
import { BoneManager } from './boneManager';
import { cartoonMaterialFrom, defaultMaterialInfo, type materialInfo } from './materialInfo';

/** How the chains below one node of a model swing. The editor saves changed numbers as text. */
export interface dynamicBoneInfo {
  /** "/" and the names of the nodes from the model's root on, joined by "/". */
  route: string;
  cr: number;
  df: number | string;
  dl: number | string;
  c1s: number | string;
  c2s: number | string;
  c3s: number | string;
  c4s: number | string;
  c5s: number | string;
  c6s: number | string;
  gravity: { x: number; y: number; z: number };
}

export const COMPILE_LIST = 'res/cfg/shaderCompile.json';

type Callback = (() => void) | null;

/** The tables of material and swing values by model id, and what is done with them. */
export class mgrMaterial {
  /** Model id -> name of a child with a mesh -> record of each material slot. */
  static materialInfos: Record<string, Record<string, (materialInfo | null)[]>> = {};
  static dynamicBoneInfos: Record<string, dynamicBoneInfo[]> = {};

  static setMaterialInfos(infos: typeof mgrMaterial.materialInfos | null): void {
    mgrMaterial.materialInfos = infos ?? {};
  }

  static setDynamicBoneInfos(infos: typeof mgrMaterial.dynamicBoneInfos | null): void {
    mgrMaterial.dynamicBoneInfos = infos ?? {};
  }

  // ---- materials

  private static slots(modelId: string, skinName: string): (materialInfo | null)[] {
    mgrMaterial.materialInfos[modelId] ??= {};
    mgrMaterial.materialInfos[modelId][skinName] ??= [];
    return mgrMaterial.materialInfos[modelId][skinName];
  }

  /** The record of a slot. `bFixWidthDefault` makes one where there is none. */
  static getMaterial(
    modelId: string,
    skinName: string,
    index: number,
    bFixWidthDefault = false,
  ): materialInfo | null {
    const slots = mgrMaterial.slots(modelId, skinName);
    if (!slots[index] && bFixWidthDefault) slots[index] = mgrMaterial.getDefaultCartonMateril();
    return slots[index] ?? null;
  }

  static setMaterial(modelId: string, skinName: string, index: number, info: materialInfo): void {
    mgrMaterial.slots(modelId, skinName)[index] = info;
  }

  static getDefaultCartonMateril(): materialInfo {
    return defaultMaterialInfo();
  }

  /** Gives a model's direct children the toon materials that the table has for them. */
  static setCartonShader(model: Node3D | null | undefined, modelId: string): (Material | null)[] {
    return (model?.children ?? []).flatMap((child) => {
      const renderer = child.getComponent(MeshRenderer);
      return renderer ? mgrMaterial.__setCartonMaterial(renderer, modelId, child.name) : [];
    });
  }

  static __setCartonMaterial(
    renderer: MeshRenderer,
    modelId: string,
    skinName: string,
    bFixWidthDefault = false,
  ): (Material | null)[] {
    renderer.sharedMaterials = renderer.sharedMaterials.map((old, index) => {
      const info = mgrMaterial.getMaterial(modelId, skinName, index, bFixWidthDefault);
      return info ? cartoonMaterialFrom(info, old) : old;
    });
    return renderer.sharedMaterials;
  }

  // ---- swinging chains

  /** The record of a route; a new one is added where there is none. */
  static getDynamicBone(modelId: string, route: string): dynamicBoneInfo {
    mgrMaterial.dynamicBoneInfos[modelId] ??= [];
    const infos = mgrMaterial.dynamicBoneInfos[modelId];
    let info = infos.find((other) => other.route === route);
    if (!info) {
      const sizes = { c1s: 0.05, c2s: 0.05, c3s: 0.05, c4s: 0.05, c5s: 0.05, c6s: 0.05 };
      info = { route, cr: 0.05, df: 0.3, dl: 0.01, ...sizes, gravity: { x: 0, y: -0.02, z: 0 } };
      infos.push(info);
    }
    return info;
  }

  static setDynamicBone(modelId: string, info: dynamicBoneInfo): void {
    mgrMaterial.dynamicBoneInfos[modelId] ??= [];
    const infos = mgrMaterial.dynamicBoneInfos[modelId];
    const index = infos.findIndex((other) => other.route === info.route);
    if (index < 0) infos.push(info);
    else infos[index] = info;
  }

  static hasDynamicBone(modelId: string, route: string): boolean {
    return mgrMaterial.dynamicBoneInfos[modelId]?.some((info) => info.route === route) ?? false;
  }

  static removeDynamicBone(modelId: string, route: string): void {
    mgrMaterial.dynamicBoneInfos[modelId] ??= [];
    const infos = mgrMaterial.dynamicBoneInfos[modelId];
    const index = infos.findIndex((info) => info.route === route);
    if (index >= 0) infos.splice(index, 1);
  }

  /** Lets a model's chains swing as the table says; false when it has nothing for the model. */
  static useDynamicBone(model: Node3D, modelId: string): boolean {
    const infos = mgrMaterial.dynamicBoneInfos[modelId] ?? [];
    for (const info of infos) {
      const node = findChild(model, info.route);
      const manager = node.getComponent(BoneManager) ?? node.addComponent(BoneManager);
      manager.onStarted = () => applyBoneInfo(manager, info);
    }
    return infos.length > 0;
  }

  // ---- clips of models that are not the heroine

  /**
   * Plays a state of the animator, or a clip of the tables, which becomes one. The looping clip that plays already
   * is left alone and calls nothing back. A clip that isn't there is skipped, so that nobody waits for its end.
   */
  static playAnimation(
    animator: Animator,
    animationId: string,
    mixFactor = 0.1,
    loadEndCallback?: Callback,
    playEndCallback?: Callback,
  ): void {
    const start = () => startClip(animator, animationId, mixFactor, loadEndCallback, playEndCallback);
    if (animator.hasState(animationId)) {
      const { currentState } = animator;
      if (currentState?.name !== animationId || !currentState.clip.loop) start();
      return;
    }
    fetchState(animator, animationId, animator, start, () => {
      loadEndCallback?.();
      playEndCallback?.();
    });
  }

  // ---- shaders

  /**
   * Compiles what the list names, so that no effect waits for it when it is first seen. Recording begins with it, so a
   * list that is saved later holds all of this one, and what was drawn since.
   */
  static precompileShader(callback: () => void): void {
    mgrMaterial.enableShaderDebugMode();
    mgrLoader.Load2dRes<ShaderVariant[]>(COMPILE_LIST, 'json', mgrMaterial, (list) => {
      for (const variant of list) ShaderRegistry.compile(variant);
      callback();
    });
  }

  static enableShaderDebugMode(): void {
    ShaderRegistry.debugMode = true;
  }

  static disableShaderDebugMode(): void {
    ShaderRegistry.debugMode = false;
  }

  /** Saves the variants compiled so far as the new list, through the developers' save server. */
  static recordShaderCompileInfo(): void {
    const list = [...ShaderRegistry.recorded];
    if (Const.GlobalRouter) {
      mgrTip.showMsgTip('shader 预编译信息存档!');
      console.log('shader存档数据!', list);
    }
    keepInFile(COMPILE_LIST, list, (text) => mgrTip.showMsgTip(text));
  }
}

function applyBoneInfo(manager: BoneManager, info: dynamicBoneInfo): void {
  manager.setDisplacementFactor(info.df);
  manager.setMaxDisplacement(info.dl);
  manager.setCollider1Size(info.c1s);
  manager.setCollider2Size(info.c2s);
  manager.setCollider3Size(info.c3s);
  manager.setCollider4Size(info.c4s);
  manager.setCollider5Size(info.c5s);
  manager.setCollider6Size(info.c6s);
  manager.setColliderHair(0);
  manager.setGravity(info.gravity);
}

function startClip(
  animator: Animator,
  name: string,
  mixFactor: number,
  loadEndCallback?: Callback,
  playEndCallback?: Callback,
): void {
  startState(animator, name, mixFactor);
  loadEndCallback?.();
  const seconds = animator.getClip(name)?.duration ?? 0;
  Timer.callLater(seconds, () => playEndCallback?.(), animator.owner);
}

/**
 * Fetches a clip of the tables and makes it a state of the animator. Of several requests under way for one clip the
 * first to arrive counts, and none once its owner is gone. A clip that isn't there is skipped, so that nobody waits for
 * its end for ever.
 */
export function fetchState(
  animator: Animator,
  animationId: string,
  owner: { destroyed: boolean },
  arrived: () => void,
  skip: () => void,
): void {
  const add = (clip: AnimationClip | null) => {
    if (owner.destroyed || animator.hasState(animationId)) return;
    if (!clip) {
      console.warn(`[error]:找不到动画:${animationId}`);
      skip();
      return;
    }
    animator.addState(animationId, clip);
    arrived();
  };
  const path = mgrCfg.get_from_animation_db(animationId, 'path');
  if (path) loader.load(path, 'clip', add);
  else add(null);
}

/** Starts a state of an animator: at once, or blending in. */
export function startState(animator: Animator, name: string, mixFactor: number): void {
  if (mixFactor === 0) animator.play(name);
  else animator.crossFade(name, mixFactor);
}
