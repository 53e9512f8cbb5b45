/*
 * Shows a monster's health as a number and a bar, full at first, and animates both down when blow
 * is called. Both go through show, which keeps them in step. A blow that comes before the
 * resources are loaded is held back until onOpened.
 */
import type { Label } from '../../../../engine/2d';
import { CustomTween, mgrCfg, mgrLoader, type QZProgressBar } from '../../../../script/qzframework';
import { ViewBase } from '../../../../script/qzframework/view';

/** How much dancing a monster still needs, above its head. */
export class vMonsterBloodBar extends ViewBase<{ monsterId: number }> {
  override sourceName = 'node/vMonsterBloodBar';
  override exportNodeNames = ['CC_labelPower', 'CC_progressBarPower'];
  labelPower!: Label;
  progressBarPower!: QZProgressBar;
  /** Asked for before the bar had loaded. */
  private waitingBlow: Parameters<vMonsterBloodBar['blow']> | null = null;

  private get health(): number {
    return mgrCfg.get_from_monster_db(this.context.monsterId)!.health;
  }

  override onOpened(): void {
    mgrLoader.loadFont('fightFactor', this.labelPower);
    this.show(this.health);
    if (this.waitingBlow) this.blow(...this.waitingBlow);
  }

  private show(power: number): void {
    // Rounded up, so 0.4 still reads 1 and 0 appears only when nothing is left.
    this.labelPower.text = String(Math.ceil(power));
    this.progressBarPower.progress = power / this.health;
  }

  /** Counts down by what the dance is worth. */
  blow(attack: number, duration: number, callback?: () => void): void {
    if (!this.bResLoaded) {
      // One slot only: a second early call replaces the first, callback included.
      this.waitingBlow = [attack, duration, callback];
      return;
    }
    // Counts from full health, not from where the bar stands: with health 100, an attack of 30
    // ends at 70 and one of 130 stops at 0.
    const { health } = this;
    CustomTween.actionFloat(this, health, Math.max(0, health - attack), duration, (power) => this.show(power))
      .callback(() => callback?.())
      .start();
  }
}
