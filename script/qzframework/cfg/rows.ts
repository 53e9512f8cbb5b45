import type { Row } from './accessors';
import { mgrCfg } from './mgrCfg';
import type { TableName } from './tasks';

/** A new list of a table's rows, in the order of their keys. */
export function rowsOf<Name extends TableName>(table: Name): Row<Name>[] {
  return Object.values(mgrCfg.getDb(table) ?? {}).flat() as Row<Name>[];
}
