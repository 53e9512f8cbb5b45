import { mgrCfg, type Row, type TableName } from '../../script/qzframework';

/** All rows in the table's order: by rising id where the ids are numbers. */
export const rowsOf = <Name extends TableName>(table: Name): Row<Name>[] =>
  Object.values(mgrCfg.getDb(table) ?? {});

export type ClipUse = 'bDance' | 'bPose' | 'bIdle' | 'bFace';

export const clipsFor = (use: ClipUse) => rowsOf('animation_db').filter((clip) => clip[use]);

export const partsOfType = (type: number) => rowsOf('part_db').filter((part) => part.type === type);
