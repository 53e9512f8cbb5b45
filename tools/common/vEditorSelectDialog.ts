import type { Node2D } from '../../engine/2d';
import type { ScaleButton } from '../../script/qzframework';
import { DialogBase } from '../../script/qzframework/view';
import { listIn } from './listIn';
import { TextCell } from './textCell';

/** A row to pick from: a click calls `fOnClick` with `data`, then the dialog closes. */
export interface PickEntry {
  text: string | number;
  data: unknown;
  fOnClick(data: unknown): void;
  /** Put in by the dialog. */
  closeDialog?: () => void;
}

class vEditorSelectItem extends TextCell<PickEntry> {
  constructor() {
    super(395);
  }

  protected override textOf({ text }: PickEntry): string | number {
    return text;
  }

  protected override onPick(entry: PickEntry): void {
    entry.fOnClick(entry.data);
    entry.closeDialog?.();
  }
}

/** Lets a developer pick one of many texts. */
export class vEditorSelectDialog extends DialogBase<{ datas: PickEntry[] }> {
  override sourceName = 'editor/vEditorSelectDialog';
  override exportNodeNames = ['CC_boxList', 'CC_buttonClose'];
  boxList!: Node2D;
  buttonClose!: ScaleButton;

  override onOpened(): void {
    const { datas } = this.context;
    const closeDialog = () => this.closeDialog();
    for (const entry of datas) entry.closeDialog = closeDialog;
    listIn<PickEntry>(this.boxList, vEditorSelectItem, 100).setDatas(datas);
    this.buttonClose.fOnClick = closeDialog;
  }
}
