import { mgrCfg, type Row, rowsOf } from '../../script/qzframework';

/** Walks go by ascending part type. */
export type ByType<Value> = Record<number, Value>;

export const partOf = (partId: number) => mgrCfg.get_from_part_db(partId)!;

export const partTypes = () => rowsOf('part_type_db');

export const defaultPartIds = () => partTypes().flatMap(({ defaultPartId }) => defaultPartId || []);

/** Whether a part hangs on one node of the body instead of having the body's skeleton. */
export function linkPointOf(part: Row<'part_db'>): string {
  return part.assignLinkPoint || mgrCfg.get_from_part_type_db(part.type)?.linkPoint || '';
}
