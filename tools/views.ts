/*
 * Gathers the tools' view classes in one object and adds the same names and types to the
 * framework's `Views` interface. The type is derived from the object, so a new entry there needs
 * no second edit below.
 */
import { vEditorDynamicBoneChild, vEditorDynamicBonePart } from './bones/boneCells';
import { vEditorDynamicBone } from './bones/vEditorDynamicBone';
import { vEditorPartCheck } from './check/vEditorPartCheck';
import { vEditorSpineCheckScene } from './check/vEditorSpineCheckScene';
import { vEditorStagePassCheck } from './check/vEditorStagePassCheck';
import { vEditorColorDialog } from './common/vEditorColorDialog';
import { vEditorSelectDialog } from './common/vEditorSelectDialog';
import { vEditorDanceActionEditor } from './dance/vEditorDanceActionEditor';
import { vEditorCartonMaterialPart } from './material/materialCells';
import { vCartonShaderDemo } from './material/vCartonShaderDemo';
import { vDebugDialog } from './panel/vDebugDialog';
import { vTestDialog } from './panel/vTestDialog';
import { vTestReuseListItem } from './panel/vTestReuseListItem';

/** Every view of the developers' tools. Put yours in: it is opened by its class's name. */
export const views = {
  vCartonShaderDemo,
  vDebugDialog,
  vEditorCartonMaterialPart,
  vEditorColorDialog,
  vEditorDanceActionEditor,
  vEditorDynamicBone,
  vEditorDynamicBoneChild,
  vEditorDynamicBonePart,
  vEditorPartCheck,
  vEditorSelectDialog,
  vEditorSpineCheckScene,
  vEditorStagePassCheck,
  vTestDialog,
  vTestReuseListItem,
};

/**
 * An interface can extend a named type but not a bare `typeof` expression, hence this alias.
 */
type ToolViews = typeof views;
declare module '../script/qzframework/view/viewRegistry' {
  // Merges with the `Views` of that module instead of replacing it. This is for the compiler alone
  // and registers nothing at run time.
  interface Views extends ToolViews {}
}
