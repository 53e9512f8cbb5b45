/*
 * Picks clips by use and parts by type, filtering the whole table at each call.
 */
import { rowsOf } from '../../script/qzframework';

export type ClipUse = 'bDance' | 'bPose' | 'bIdle' | 'bFace';

export const clipsFor = (use: ClipUse) => rowsOf('animation_db').filter((clip) => clip[use]);

export const partsOfType = (type: number) => rowsOf('part_db').filter((part) => part.type === type);
