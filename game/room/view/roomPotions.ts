/*
 * Binds the two potion buttons to the gauges they act on and keeps their counts up to date. The
 * constructor builds one list of entries from the nodes it is given, and clicks, `refresh` and the
 * video message all work from that list. A potion thus needs only one entry to take part in all
 * three.
 */
import type { Label, Node2D } from '../../../engine/2d';
import { Const, CustomTween, type ScaleButton } from '../../../script/qzframework';
import type { PotionResult } from '../../needs/interactionGauge';
import {
  isPotionVideo,
  onTouchPotionButton,
  type PotionButton,
  showPotionCount,
} from '../../needs/view/potionButton';
import type { AdEventSuccessData } from '../../platform/mgrAd';
import { mgrEating } from '../mgrEating';
import { mgrWork } from '../mgrWork';

interface PotionNodes {
  buttonEatingPotion: ScaleButton;
  spriteEatingPotionCountBg: Node2D;
  labelEatingPotionCount: Label;
  buttonWorkPotion: ScaleButton;
  spriteWorkPotionCountBg: Node2D;
  labelWorkPotionCount: Label;
}

/**
 * Adds the optional flag to `drink`, so that a drink paid for by a video can be told from one out
 * of stock.
 */
interface RoomPotion extends PotionButton {
  drink: (bFromVideo?: boolean) => PotionResult;
}

/** The potions against hunger, at the table, and to go on working, at the counter. */
export class RoomPotions {
  private readonly potions: RoomPotion[];

  constructor(nodes: PotionNodes) {
    this.potions = [
      {
        potionId: Const.ITEM_ID_INTERACTION_ENERGY,
        button: nodes.buttonEatingPotion,
        countBg: nodes.spriteEatingPotionCountBg,
        count: nodes.labelEatingPotionCount,
        // The flag is passed on as it comes; a call without it hands `undefined` to the manager.
        drink: (bFromVideo) => mgrEating.addProgress(bFromVideo),
      },
      {
        potionId: Const.ITEM_ID_INTERACTION_WORK,
        button: nodes.buttonWorkPotion,
        countBg: nodes.spriteWorkPotionCountBg,
        count: nodes.labelWorkPotionCount,
        drink: (bFromVideo) => mgrWork.reduceProgress(bFromVideo),
      },
    ];
    for (const potion of this.potions) {
      potion.button.fOnClick = () => onTouchPotionButton(potion);
      CustomTween.heartBeat(potion.countBg);
    }
  }

  refresh(): void {
    for (const potion of this.potions) showPotionCount(potion);
  }

  /** She drinks what a video gave. Videos for other potions belong to those who asked for them. */
  onMsgAdSucceeded(video: AdEventSuccessData): void {
    // The message is compared with each potion's id, and a video that matches neither changes
    // nothing here.
    for (const { potionId, drink } of this.potions) if (isPotionVideo(video, potionId)) drink(true);
  }
}
