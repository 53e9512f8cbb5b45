import { clamp, Manager, mgrCfg, type Row, time } from '../../script/qzframework';
import { mgrPlayer } from '../economy/mgrPlayer';
import { mgrSdk } from '../platform/mgrSdk';
import type { FatigueManager } from './fatigueManager';

/** Her needs, by the names that contexts use. */
export const NEEDS = ['eating', 'work', 'learn', 'dance'] as const;
export type Need = (typeof NEEDS)[number];

/** The manager of each need. They stand in the features above and enter themselves when they are initialised. */
export const gauges = {} as Record<Exclude<Need, 'eating'>, typeof FatigueManager> & {
  eating: typeof InteractionGauge & {
    addProgress(): PotionResult;
    reduceProgressByOther(units: number): void;
  };
};

type GaugeTable = 'eat_config_db' | 'work_config_db' | 'dance_config_db' | 'learn_config_db';

/** Of a potion: 2 there is none, 1 she doesn't need it, nothing: she has drunk it. */
export type PotionResult = 2 | 1 | undefined;

export interface PotionRule {
  /** Whether it would be wasted, by the share of the full gauge. */
  isWasted(share: number): boolean;
  /** 1 fills the gauge, -1 empties it. */
  direction: 1 | -1;
  useReason: string;
  /** When the potion of an advert is kept for later. */
  advertReason: string;
  statisticsId: number;
}

/**
 * A need of hers: a gauge from 0 up to `totalProgress` that falls with time. It is brought up to date whenever
 * somebody reads it; no timer runs. Each owner keeps its gauge in its own member of the save record.
 */
export class InteractionGauge extends Manager {
  static progress = 0;
  static lastRefreshTime = 0;

  protected static readonly need: Need;
  protected static readonly gaugeTable: GaugeTable;
  protected static readonly potionRule: PotionRule;

  static override __init(): void {
    super.__init();
    Object.assign(gauges, { [this.need]: this });
  }

  protected static get config(): Row<'eat_config_db'> {
    return mgrCfg.get(this.gaugeTable, 1)!;
  }

  /**
   * The gauge now, in units. Only whole units fall, and the rest of the time since the last look is dropped: the
   * tables take units so small that it doesn't matter.
   */
  static getProgress(bRefresh = false): number {
    const now = time();
    const fallen = Math.floor(this.config.consumeProgressPerSecond * (now - this.lastRefreshTime));
    this.progress = Math.max(0, this.progress - Math.max(0, fallen));
    this.lastRefreshTime = now;
    this.saveRecord();
    if (bRefresh) this.sendMsg('MSG_INTERACTION_PROGRESS_REFRESH');
    return this.progress;
  }

  /** The same in percent; the eating potion may lift it above 100. */
  static getPercent(): number {
    return (this.getProgress() / this.config.totalProgress) * 100;
  }

  /** Percent as the bar shows them. */
  static getShownPercent(): number {
    return Math.round(this.getPercent());
  }

  /** Moves the gauge, but not below 0; saves and tells it. */
  protected static changeProgress(change: number, highest = Number.POSITIVE_INFINITY): void {
    this.progress = clamp(this.progress + change, 0, highest);
    this.saveRecord();
    this.sendMsg('MSG_INTERACTION_PROGRESS_REFRESH');
  }

  /** A potion that an advert has paid for takes effect at once, or goes to the others if it would be wasted. */
  protected static drinkPotion(bIngoreConsume: boolean): PotionResult {
    const { reduceConsumeItemId: potion, reduceProgressEveryTime, totalProgress } = this.config;
    const { isWasted, direction, useReason, advertReason, statisticsId } = this.potionRule;
    if (!bIngoreConsume && mgrPlayer.getItemAmount(potion) <= 0) return 2;
    if (isWasted(this.getProgress() / totalProgress)) {
      if (bIngoreConsume) mgrPlayer.addItemAmount(potion, 1, advertReason);
      return 1;
    }
    mgrPlayer.addItemAmount(potion, -1, useReason);
    this.changeProgress(direction * reduceProgressEveryTime);
    mgrSdk.statisCommonEvent(statisticsId);
    return undefined;
  }
}
