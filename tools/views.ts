import { vEditorColorDialog } from './common/vEditorColorDialog';
import { vEditorSelectDialog } from './common/vEditorSelectDialog';

/** Every view of the developers' tools. Put yours in: it is opened by its class's name. */
export const views = {
  vEditorColorDialog,
  vEditorSelectDialog,
};
