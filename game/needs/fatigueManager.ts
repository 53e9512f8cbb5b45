import { mgrCfg, type Row } from '../../script/qzframework';
import { gauges, InteractionGauge, type PotionResult, type PotionRule } from './interactionGauge';

const RESTED = 0.2;
/** Percent. */
const EXHAUSTED = 100;

export const fatiguePotion = (advertReason: string, statisticsId: number): PotionRule => ({
  isWasted: (share) => share <= RESTED,
  direction: -1,
  useReason: '降低饱腹度',
  advertReason,
  statisticsId,
});

/** How tired she is of work, dancing or learning. Doing it tires her and makes her hungry; time and a potion help. */
export class FatigueManager extends InteractionGauge {
  declare protected static readonly gaugeTable: 'work_config_db' | 'dance_config_db' | 'learn_config_db';

  protected static override get config(): Row<'dance_config_db'> {
    return mgrCfg.get(this.gaugeTable, 1)!;
  }

  /** The last answer may go beyond full, but a record that was saved with a larger scale must not tire her for days. */
  static override getProgress(bRefresh = false): number {
    const { totalProgress, addProgressEveryTime } = this.config;
    this.progress = Math.min(this.progress, totalProgress + addProgressEveryTime);
    return super.getProgress(bRefresh);
  }

  static reduceProgress(bIgnoreConsume = false): PotionResult {
    return this.drinkPotion(bIgnoreConsume);
  }

  /** Whether she has to rest: what the player reads counts, or a second's rest would do. */
  static isExhausted(): boolean {
    return this.getShownPercent() >= EXHAUSTED;
  }

  /** Whether she has eaten enough to begin. */
  static isEnergyEnough(): boolean {
    return this.config.reduceEnergyEveryTime <= gauges.eating.getProgress();
  }

  protected static spendEnergy(): void {
    gauges.eating.reduceProgressByOther(this.config.reduceEnergyEveryTime);
  }

  /** Saves too. */
  protected static growTired(): void {
    this.changeProgress(this.config.addProgressEveryTime, this.config.totalProgress);
  }
}
