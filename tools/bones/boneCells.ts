/*
 * Turns part ids and model nodes into rows of button lists. An entry brings both its data and the
 * callback for a pick, so a cell here just hands the id or node back to whoever built the list.
 * Node rows also carry the model, since their colour is looked up by model id and route.
 */
import type { Node3D } from '../../engine/3d';
import { mgrMaterial } from '../../game/avatar/material/mgrMaterial';
import { mgrCfg } from '../../script/qzframework';
import { ButtonCell, knownColor } from '../common/buttonCell';
import { partsOfType } from '../common/rows';
import { generateRoute } from './boneEdit';

export interface ClothingEntry {
  partId: number;
  fOnClickPart: (partId: number) => void;
}

/**
 * The entries share the one callback, and a type without parts gives an empty list.
 */
export const clothingEntries = (type: number, fOnClickPart: ClothingEntry['fOnClickPart']): ClothingEntry[] =>
  partsOfType(type).map(({ id }) => ({ partId: id, fOnClickPart }));

export class vEditorDynamicBonePart extends ButtonCell<ClothingEntry> {
  override sourceName = 'node/vEditorDynamicBonePart';

  protected override textOf({ partId }: ClothingEntry): string {
    return `${partId}:${mgrCfg.get_from_part_db(partId, 'name')}`;
  }
  protected override onPick({ partId, fOnClickPart }: ClothingEntry): void {
    fOnClickPart(partId);
  }
}

export interface NodeEntry {
  node: Node3D;
  model: Node3D;
  onClickNode: (node: Node3D) => void;
}

/** Green when something swings below the node. */
export class vEditorDynamicBoneChild extends ButtonCell<NodeEntry> {
  override sourceName = 'node/vEditorDynamicBoneChild';

  protected override textOf({ node }: NodeEntry): string {
    return node.name;
  }
  protected override colorOf({ node, model }: NodeEntry): string {
    // The route has to start at the same model whose id is passed: a node toufa right below it is
    // looked up as "/toufa".
    return knownColor(mgrMaterial.hasDynamicBone(model.__modelId!, generateRoute(node, model)));
  }
  protected override onPick({ node, onClickNode }: NodeEntry): void {
    onClickNode(node);
  }
}
