import { Image, type Node2D } from '../../engine/2d';
import { loadImg } from '../../script/qzframework';
import { mgrPart } from '../wardrobe/mgrPart';

/** Puts pictures of the styles that a piece of clothing is best at into a box that lays them out. */
export function addPartTags(box: Node2D, partId: number, size: number): void {
  for (const { icon } of mgrPart.getRecommendTagsByPartId(partId)) {
    const tag = box.addChild(new Image());
    tag.size(size, size);
    tag.anchorX = 0.5;
    tag.anchorY = 0.5;
    tag.y = box.height / 2;
    loadImg(tag, icon);
  }
}
