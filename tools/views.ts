import { vEditorDynamicBone } from './bones/vEditorDynamicBone';
import { vEditorColorDialog } from './common/vEditorColorDialog';
import { vEditorSelectDialog } from './common/vEditorSelectDialog';
import { vEditorDanceActionEditor } from './dance/vEditorDanceActionEditor';
import { vCartonShaderDemo } from './material/vCartonShaderDemo';

/** Every view of the developers' tools. Put yours in: it is opened by its class's name. */
export const views = {
  vCartonShaderDemo,
  vEditorColorDialog,
  vEditorDanceActionEditor,
  vEditorDynamicBone,
  vEditorSelectDialog,
};
