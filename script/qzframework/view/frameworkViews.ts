/*
 * Gathers the framework's views under their class names in one record, and makes the same names
 * known to the type of the view registry.
 */
import { DialogBase } from './dialogBase';
import { vGuideMaskDialog } from './vGuideMaskDialog';
import { vGuideTipNode } from './vGuideTipNode';
import { vItemTip } from './vItemTip';
import { SceneBase } from './viewBase';
import { vMsgTip } from './vMsgTip';
import { vPromptDialog } from './vPromptDialog';
import { vSettingDialog } from './vSettingDialog';
import { vTopBar } from './vTopBar';
import { vWarpSceneNode } from './vWarpSceneNode';
import { vWarpSceneNodeWhite } from './vWarpSceneNodeWhite';

/** The views that every screen uses, and the two bases. */
export const frameworkViews = {
  SceneBase,
  DialogBase,
  vGuideMaskDialog,
  vGuideTipNode,
  vItemTip,
  vMsgTip,
  vPromptDialog,
  vSettingDialog,
  vTopBar,
  vWarpSceneNode,
  vWarpSceneNodeWhite,
};

type FrameworkViews = typeof frameworkViews;
/**
 * Merges types only and does nothing at run time. As the type is derived from the record, a new
 * entry there is enough.
 */
declare module './viewRegistry' {
  interface Views extends FrameworkViews {}
}
