/*
 * Shows how a fight for a monster ended, on top of what SettlementDialog does. The fight comes in
 * through the context; its monsterId selects the consolation, and together with bWin it decides
 * what showMonster draws.
 */
import type { Label, Node2D } from '../../../../engine/2d';
import { mgrCfg } from '../../../../script/qzframework';
import { mgrGuide } from '../../../../script/qzframework/view';
import { toRewards } from '../../../economy/rewardBoxes';
import type { MonsterFight } from '../../mgrWork';
import { SETTLEMENT_NODES, SettlementDialog } from '../settlementDialog';
import { MONSTER_FACTS, showMonster } from './monsterFacts';

/** Whether the monster is happy now, and what it leaves. */
export class vMonsterSettlementDialog extends SettlementDialog<{ fight: MonsterFight }> {
  override sourceName = 'dialog/vMonsterSettlementDialog';
  override exportNodeNames = SETTLEMENT_NODES.concat(MONSTER_FACTS);
  labelName!: Label;
  spriteMonster!: Node2D;
  labelPower!: Label;
  protected readonly job = 'monster';

  private get fight(): MonsterFight {
    return this.context.fight;
  }

  /**
   * Looked up from the monster's failedReward on each read; the monster must exist in the table.
   */
  protected get consolation() {
    return toRewards(mgrCfg.get_from_monster_db(this.fight.monsterId)!.failedReward);
  }

  override onOpened(): void {
    super.onOpened();
    mgrGuide.registerGuideNode('vMonsterSettlementDialog.buttonSure', this.buttonClaim.__node);
  }

  protected showWork(): void {
    showMonster(this, this.fight, this.context.bWin);
  }

  protected override claim(): void {
    // The claim itself runs first; only then does the guide hear of the click.
    super.claim();
    this.sendMsg('MSG_GUIDE_EVENT', { id: 'vMonsterSettlementDialog.clickButtonSure' });
  }
}
