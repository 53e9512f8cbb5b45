import { mgrDirector } from '../../script/qzframework/view';
import type { PickEntry } from './vEditorSelectDialog';

/** Lets the developer pick one of some ids. */
export function pickId<Id extends string | number>(ids: readonly Id[], fOnClick: (id: Id) => void): void {
  const datas = ids.map((id): PickEntry<Id> => ({ text: id, data: id, fOnClick }));
  mgrDirector.openDialog('vEditorSelectDialog', { datas });
}
