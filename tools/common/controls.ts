import type { Label, Node2D } from '../../engine/2d';
import type { ViewBase } from '../../script/qzframework/view';

/** The key with which every editor saves. */
export const SAVE_KEY = 'ctrl_number_1';

/** What keys do while a view is open, by their descriptions. */
export function onKeys(view: ViewBase, actions: Record<string, () => void>): void {
  view.registerListeners({ MSG_DEBUG_KEY_DOWN: (key) => actions[key]?.() });
}

/** Ids and numbers may be of any length: the text is made as small as it takes. */
export function writeWithin(label: Label, text: string | number, fontSize: number, width: number): void {
  label.fontSize = fontSize;
  label.text = text;
  if (label.textWidth > width) label.fontSize *= width / label.textWidth;
}

/** A node of a view's scene file, for controls that stand in a table and have no member each. */
export const nodeOf = <Kind extends Node2D = Node2D>(view: ViewBase, name: string): Kind =>
  view.getAllChildList(view).find((node) => node.name === name) as Kind;
