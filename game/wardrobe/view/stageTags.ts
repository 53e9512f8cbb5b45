import { Image, Label, type Node2D } from '../../../engine/2d';
import { layoutH, loadImg, mgrCfg } from '../../../script/qzframework';
import { mgrStage } from '../mgrStage';

const CHIP = 'ui/kit/chip.png';
const CHIP_HEIGHT = 44;
const ICON = 34;
const MARGIN = 10;
const SPACE = 8;

/** Shows the styles that a commission wants, as pictures with their names, in the middle of a box. */
export function addStageTags(box: Node2D, stageId: number): void {
  for (const { index, icon } of mgrStage.getRecommendTagsByStageId(stageId)) {
    const chip = box.addChild(new Image());
    chip.skin = CHIP;
    const name = chip.addChild(new Label());
    name.useStyle('body_bold');
    name.text = mgrCfg.get_from_part_tag_db(index + 1, 'name') ?? '';
    chip.size(MARGIN + ICON + 4 + name.width + MARGIN + 4, CHIP_HEIGHT);
    chip.y = (box.height - CHIP_HEIGHT) / 2;
    name.pos(MARGIN + ICON + 4, (CHIP_HEIGHT - name.height) / 2 - 1);
    const picture = chip.addChild(new Image());
    picture.size(ICON, ICON);
    picture.pos(MARGIN, (CHIP_HEIGHT - ICON) / 2);
    loadImg(picture, icon);
  }
  layoutH(box, SPACE);
}
