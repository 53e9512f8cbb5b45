import type { QZEvent } from '../core/QZEventDispatcher';

/** One element of the debug panel as a service describes it. Without a type it is a line break. */
export interface PanelItem {
  type?: 'label' | 'labelArea' | 'button' | 'inputBox' | 'newLine';
  name?: string;
  text?: string;
  width?: number;
  height?: number;
  onClick?: () => void;
  onTextChanged?: (text: string) => void;
}

/** One row of a picker dialog. */
export interface PickerEntry {
  text: string;
  value: unknown;
}

export const newLine = (): PanelItem => ({ type: 'newLine' });
export const label = (text: string, name?: string): PanelItem => ({ type: 'label', text, name });
export const labelArea = (text: string, name?: string): PanelItem => ({ type: 'labelArea', text, name });
export const button = (text: string, onClick: () => void, name?: string): PanelItem => ({
  type: 'button',
  text,
  onClick,
  name,
});

/** Adds a service's section to those gathered so far and lets the gathering go on. */
export function appendSection(event: QZEvent, section: PanelItem[]): void {
  const items = (event.getReturnValue() as PanelItem[] | null) ?? [];
  items.push(...section);
  event.setReturnValue(items, true);
}

/** "[key] = [value]" for each entry, keys in ascending order. */
export function entryLines(
  map: Record<string, unknown>,
  show: (key: string, value: unknown) => string,
): string {
  return Object.keys(map)
    .sort()
    .map((key) => show(key, map[key]))
    .join('');
}
