import { MeshRenderer, type Node3D, Vector4 } from '../../engine/3d';
import type { CartoonMaterial } from '../../game/avatar/material/cartoonMaterial';
import {
  COLOR_PROPERTIES,
  type ColorField,
  type materialInfo,
  NUMBER_PROPERTIES,
  type NumberField,
} from '../../game/avatar/material/materialInfo';
import { mgrMaterial } from '../../game/avatar/material/mgrMaterial';
import type { Rgb } from '../common/colorRules';
import { SLIDERS } from './materialTables';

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
  /** What the controls are bound to: the material that a slot wears now, and the record that keeps its values. */
  operatingMaterial: CartoonMaterial | null = null;
  operatingMaterialData: materialInfo | null = null;

  endSelection(): void {
    this.curModel = null;
    this.modelId = null;
    this.skinName = null;
    this.operationRenderer = null;
    this.operatingMaterial = null;
    this.operatingMaterialData = null;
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
    const boundAt = this.operatingMaterial ? renderer.sharedMaterials.indexOf(this.operatingMaterial) : -1;
    this.skinName = skinName;
    this.operationRenderer = renderer;
    mgrMaterial.__setCartonMaterial(renderer, modelId, skinName, true);
    // The controls go on with what shows now.
    if (boundAt >= 0) this.takeSlot(renderer, boundAt);
    return true;
  }

  /** Binds the controls to a slot; its record takes the values that the material really has. */
  selectSlot(index: number): boolean {
    if (!this.operationRenderer) return false;
    this.operateMaterialIndex = index;
    this.takeSlot(this.operationRenderer, index);
    for (const [, field] of SLIDERS) {
      const value = this.numberOf(field);
      this.setNumber(field, field === 'outlineWidth' ? value : rounded(value));
    }
    return true;
  }

  private takeSlot(renderer: MeshRenderer, index: number): void {
    this.operatingMaterial = renderer.sharedMaterials[index] as CartoonMaterial;
    this.operatingMaterialData = mgrMaterial.getMaterial(this.modelId!, this.skinName!, index, true);
  }

  // ---- values

  private change(write: (material: CartoonMaterial, info: materialInfo) => void): void {
    const { operatingMaterial: material, operatingMaterialData: info } = this;
    if (material && info) write(material, info);
  }

  numberOf(field: NumberField): number {
    return this.operatingMaterial![NUMBER_PROPERTIES[field]];
  }

  setNumber(field: NumberField, value: number): void {
    this.change((material, info) => {
      material[NUMBER_PROPERTIES[field]] = value;
      info[field] = value;
    });
  }

  colorOf(field: ColorField): Rgb {
    const { x, y, z } = this.operatingMaterial![COLOR_PROPERTIES[field]];
    return { r: Math.round(x * 255), g: Math.round(y * 255), b: Math.round(z * 255) };
  }

  setColor(field: ColorField, { r, g, b }: Rgb): void {
    const color = [r / 255, g / 255, b / 255, 1] as const;
    this.change((material, info) => {
      material[COLOR_PROPERTIES[field]] = new Vector4(...color);
      info[field] = [...color];
    });
  }

  setMode(mode: number): void {
    this.change((material, info) => {
      material.renderMode = mode;
      info.renderMode = mode;
    });
  }

  /** Takes the whole number at the start of a text; without one the queue stays. The record keeps the queue. */
  setQueue(text: string): void {
    this.change((material, info) => {
      material.renderQueue = Number.parseInt(text, 10) || material.renderQueue;
      info.renderMode = material.renderQueue;
    });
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
