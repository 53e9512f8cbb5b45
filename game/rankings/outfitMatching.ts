import { mgrCfg, pickOne } from '../../script/qzframework';
import { PartType } from '../avatar/partType';
import type { mgrPart } from '../wardrobe/mgrPart';

/** Whose part is worth waiting for, first to last. */
const PRIORITY = [
  PartType.dress,
  PartType.hair,
  PartType.backDec,
  PartType.face,
  PartType.neckDec,
  PartType.headDec,
  PartType.handDec,
  PartType.earDec,
  PartType.shoeAndSock,
];

/**
 * An outfit that shows at once: at most one of its parts, the most striking one, still has to be loaded. The
 * others that are not in memory give way to parts of their type that are.
 */
export function matchLoadedParts(
  partIds: readonly number[],
  loaded: ReturnType<typeof mgrPart.getAllLoadedPartIds>,
): number[] {
  const parts = partIds
    .map((partId) => ({ partId, type: mgrCfg.get_from_part_db(partId, 'type') }))
    .filter((part): part is { partId: number; type: number } => part.type !== undefined)
    .sort((a, b) => PRIORITY.indexOf(a.type) - PRIORITY.indexOf(b.type) || a.partId - b.partId);
  let bWaiting = false;
  const matched: number[] = [];
  for (const { partId, type } of parts) {
    const { hash = {}, array = [] } = loaded[type] ?? {};
    if (hash[partId]) matched.push(partId);
    else if (!bWaiting) {
      bWaiting = true;
      matched.push(partId);
    } else if (array.length > 0) matched.push(pickOne(array));
  }
  return matched;
}
