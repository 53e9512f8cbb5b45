import { mgrDirector } from '../../script/qzframework/view';

/** Lets the developer pick one of some rows, which show their ids unless `textOf` says otherwise. */
export function pickId<Row extends { id: string | number }>(
  rows: readonly Row[],
  fOnClick: (id: Row['id']) => void,
  textOf = (row: Row): string | number => row.id,
): void {
  const datas = rows.map((row) => ({ text: textOf(row), data: row.id, fOnClick }));
  mgrDirector.openDialog('vEditorSelectDialog', { datas });
}
