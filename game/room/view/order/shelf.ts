import { mgrCfg, rowsOf, sortArrayByField } from '../../../../script/qzframework';
import { PartType } from '../../../avatar/partType';
import { isOwned } from '../../../wardrobe/mgrPart';

/** Nodes of the tags on the shelf, and what each stands for. */
export const SHELF_TAGS: Record<string, PartType> = {
  HeadDec: PartType.headDec,
  Hair: PartType.hair,
  EarDec: PartType.earDec,
  Cloth: PartType.dress,
  ShoeAndSock: PartType.shoeAndSock,
  NeckDec: PartType.neckDec,
  HandDec: PartType.handDec,
  BackDec: PartType.backDec,
};

/** The player's own parts of a type, those with few stars first. What she wears under nothing is not lent. */
export function partsOnShelf(type: PartType): { partId: number; level: number }[] {
  const defaultPartId = mgrCfg.get_from_part_type_db(type, 'defaultPartId');
  const parts = rowsOf('part_db')
    .filter((part) => part.type === type && part.id !== defaultPartId && isOwned(part.id))
    .map(({ id, level }) => ({ partId: id, level }));
  return sortArrayByField(parts, 'level');
}
