import { MeshRenderer, type Node3D, Vector4 } from '../../engine/3d';
import type { CartoonMaterial } from '../../game/avatar/material/cartoonMaterial';
import { type materialInfo, materialProperty } from '../../game/avatar/material/materialInfo';
import { mgrMaterial } from '../../game/avatar/material/mgrMaterial';
import type { Rgb } from '../common/colorRules';
import { type ColorField, type NumberField, SLIDERS } from './materialTables';

/** What a slider gives at its right end is this much less than 1. */
const STEP = 0.01;

const rounded = (value: number) => Number(value.toFixed(2));

/** The value at a share of a slider's way. Widths of the outline run from below 0: its middle is none. */
export function valueAt(field: NumberField, share: number): number {
  const value = rounded(Math.max(0, share - STEP));
  return field === 'outlineWidth' ? (value - 0.5) / 10 : value;
}

/** Children of a model that have a look of their own. */
export const skinsOf = (model: Node3D): Node3D[] =>
  model.children.filter((child) => child.getComponent(MeshRenderer));

/** What is on the table: the toon material that a slot wears now, and the record that keeps its values. */
interface Slot {
  material: CartoonMaterial;
  info: materialInfo;
}

/**
 * What is chosen in the material editor, and what its controls do to the material and to its record in the game's
 * own table. Without a slot the controls do nothing.
 */
export class MaterialEdit {
  curModel: Node3D | null = null;
  modelId: string | null = null;
  skinName: string | null = null;
  operationRenderer: MeshRenderer | null = null;
  /** Stays when another skin or model is chosen. */
  operateMaterialIndex: number | null = null;
  private slot: Slot | null = null;

  get operatingMaterial(): CartoonMaterial | null {
    return this.slot?.material ?? null;
  }
  get operatingMaterialData(): materialInfo | null {
    return this.slot?.info ?? null;
  }

  endSelection(): void {
    this.curModel = null;
    this.modelId = null;
    this.skinName = null;
    this.operationRenderer = null;
    this.slot = null;
  }

  selectModel(model: Node3D, modelId: string): void {
    this.endSelection();
    this.curModel = model;
    this.modelId = modelId;
  }

  /** Gives each slot of a skin a new material from its record, and a record to those without; false: no such skin. */
  selectSkin(skinName: string): boolean {
    const { curModel, modelId } = this;
    const renderer = curModel?.getChildByName(skinName)?.getComponent(MeshRenderer);
    if (!renderer || !modelId) return false;
    const wasBound = this.slot !== null && renderer.sharedMaterials.includes(this.slot.material);
    this.skinName = skinName;
    this.operationRenderer = renderer;
    mgrMaterial.__setCartonMaterial(renderer, modelId, skinName, true);
    // The controls go on with what shows now.
    if (wasBound) this.takeSlot();
    return true;
  }

  /** Binds the controls to a slot; its record takes the values that the material really has. */
  selectSlot(index: number): boolean {
    if (!this.operationRenderer) return false;
    this.operateMaterialIndex = index;
    if (!this.takeSlot()) return false;
    for (const [, field] of SLIDERS) {
      const value = this.numberOf(field);
      this.setNumber(field, field === 'outlineWidth' ? value : rounded(value));
    }
    return true;
  }

  private takeSlot(): boolean {
    const { modelId, skinName, operateMaterialIndex: index, operationRenderer } = this;
    const material = operationRenderer!.sharedMaterials[index!] as CartoonMaterial | undefined;
    this.slot = material
      ? { material, info: mgrMaterial.getMaterial(modelId!, skinName!, index!, true)! }
      : null;
    return this.slot !== null;
  }

  // ---- values

  numberOf(field: NumberField): number {
    return this.slot!.material[materialProperty(field)] as number;
  }

  setNumber(field: NumberField, value: number): void {
    if (!this.slot) return;
    const { material, info } = this.slot;
    (material as any)[materialProperty(field)] = value;
    info[field] = value;
  }

  /** Whole numbers from 0 to 255. */
  colorOf(field: ColorField): Rgb {
    const { x, y, z } = this.slot!.material[materialProperty(field)] as Vector4;
    return { r: Math.round(x * 255), g: Math.round(y * 255), b: Math.round(z * 255) };
  }

  setColor(field: ColorField, { r, g, b }: Rgb): void {
    if (!this.slot) return;
    const color: [number, number, number, number] = [r / 255, g / 255, b / 255, 1];
    (this.slot.material as any)[materialProperty(field)] = new Vector4(...color);
    this.slot.info[field] = color;
  }

  setMode(mode: number): void {
    if (!this.slot) return;
    this.slot.material.renderMode = mode;
    this.slot.info.renderMode = mode;
  }

  /** Takes the whole number at the start of a text; without one the queue stays. The record keeps the queue. */
  setQueue(text: string): void {
    if (!this.slot) return;
    const { material, info } = this.slot;
    material.renderQueue = Number.parseInt(text, 10) || material.renderQueue;
    info.renderMode = material.renderQueue;
  }

  // ---- copy and paste

  /** The record under the chosen place; undefined when no skin is chosen. */
  copy(): materialInfo | null | undefined {
    const { modelId, skinName, operateMaterialIndex: index } = this;
    if (!modelId || !skinName) return undefined;
    return index === null ? null : structuredClone(mgrMaterial.getMaterial(modelId, skinName, index));
  }

  paste(info: materialInfo | null | undefined): boolean {
    const { modelId, skinName, operateMaterialIndex: index } = this;
    if (!modelId || !skinName || !info || index === null) return false;
    mgrMaterial.setMaterial(modelId, skinName, index, structuredClone(info));
    return true;
  }
}
