/*
 * Supplies the cells for the lists of the material editor: buttons for models and skins, plain
 * texts for slots. A cell turns its entry into a text and passes a click to the callback that the
 * entry carries, so the choice itself is kept elsewhere.
 */
import { mgrMaterial } from '../../game/avatar/material/mgrMaterial';
import { ButtonCell, knownColor } from '../common/buttonCell';
import { TextCell } from '../common/textCell';

/** A model, or, with a skin's name, one of the meshes of a model. */
export interface PartEntry {
  modelId: string;
  fOnClickModel?: (modelId: string) => void;
  skinName?: string;
  fOnClickSkinName?: (skinName: string) => void;
}

/** Green when the table of materials has something for it. */
export class vEditorCartonMaterialPart extends ButtonCell<PartEntry> {
  override sourceName = 'node/vEditorCartonMaterialPart';

  protected override textOf({ modelId, skinName }: PartEntry): string {
    return skinName ?? modelId;
  }
  protected override colorOf({ modelId, skinName }: PartEntry): string {
    const skins = mgrMaterial.materialInfos[modelId];
    // Without a skinName the model's own entry counts. With one, a model that is missing from the
    // table gives false as well.
    return knownColor(Boolean(skinName === undefined ? skins : skins?.[skinName]));
  }
  protected override onPick({ modelId, fOnClickModel, skinName, fOnClickSkinName }: PartEntry): void {
    // The callback for models comes first, so an entry for a skin has to leave it out.
    if (fOnClickModel) fOnClickModel(modelId);
    else fOnClickSkinName?.(skinName!);
  }
}

export interface SlotEntry {
  index: number;
  name: string;
  fOnClick: (index: number) => void;
}

export class vCartonMaterial extends TextCell<SlotEntry> {
  constructor() {
    super(124, 20);
  }
  protected override textOf({ name }: SlotEntry): string {
    return name;
  }
  protected override onPick({ index, fOnClick }: SlotEntry): void {
    fOnClick(index);
  }
}
