import type { Image, Label, Node2D } from '../../../../engine/2d';
import { loadAdImg, mgrCfg } from '../../../../script/qzframework';
import { type Reward, toRewards } from '../../../economy/rewardBoxes';
import type { MonsterFight } from '../../mgrWork';
import { showReward } from '../counter';

/** Nodes of the template `monsterFacts`, and the ribbon that shows the name. */
export const MONSTER_FACTS = [
  'CC_labelName',
  'CC_spriteMonster',
  'CC_labelPower',
  'CC_imageReward',
  'CC_labelReward',
];

export interface MonsterFacts {
  labelName: Label;
  spriteMonster: Node2D;
  labelPower: Label;
  imageReward: Image;
  labelReward: Label;
}

/** What a monster gives when it has been made happy. */
function prizeOf({ monsterId, bSpecial }: MonsterFight): Reward[] {
  const monster = mgrCfg.get_from_monster_db(monsterId)!;
  return toRewards(bSpecial ? monster.specialReward : monster.successfulReward);
}

/** Beside each monster's portrait lies one on which it laughs. */
export const happyPictureOf = (taskPic: string) => taskPic.replace('.png', '_happy.png');

export function showMonster(view: MonsterFacts, fight: MonsterFight, isHappy = false): void {
  const { name, taskPic, health } = mgrCfg.get_from_monster_db(fight.monsterId)!;
  view.labelName.text = name;
  loadAdImg(view.spriteMonster, isHappy ? happyPictureOf(taskPic) : taskPic);
  view.labelPower.text = String(health);
  showReward(view, prizeOf(fight)[0]);
}
