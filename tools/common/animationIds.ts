import { mgrCfg } from '../../script/qzframework';

/** The clips that the table marks for one use, in its order. */
export function animationIds(use: 'bDance' | 'bPose' | 'bIdle' | 'bFace'): string[] {
  const ids: string[] = [];
  mgrCfg.forDb_from_animation_db((_key, row) => {
    if (row[use]) ids.push(row.id);
  });
  return ids;
}
